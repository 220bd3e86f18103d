/*
 * Writes a choice as the property's number and as upper-case keyword floats, together in one call.
 */
#include "common/MaterialExtensions.h"

void MaterialExtensions::SetEnumPropertyWithKeyword(
    Material& material, const String& propName, int value, const Array<String>& answers) {
    material.SetFloat(propName, float(value));
    // Value 1 of Off and On sets _MODE_OFF to 0 and _MODE_ON to 1 for "_Mode"; a value out of
    // range clears all.
    for (int i = 0; i < answers.size(); ++i) material.SetFloat((propName + "_" + answers[i]).upper(), i == value);
}

void MaterialExtensions::SetTogglePropertyWithKeyword(Material& material, const String& propName, bool isOnParam) {
    material.SetFloat(propName, isOnParam);
    material.SetFloat(propName.upper() + "_ON", isOnParam);
}
