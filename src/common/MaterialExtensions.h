#pragma once

#include "engine/space/Material.h"

// Sets a choice of a material, and its shader may read it in either of two forms: the property itself is the number of the
// answer, and each answer has a keyword ("PROPERTY_ANSWER"), which is 1 if it was chosen and else 0.
namespace MaterialExtensions {

void SetEnumPropertyWithKeyword(Material& material, const String& propName, int value, const Array<String>& answers);
void SetTogglePropertyWithKeyword(Material& material, const String& propName, bool isOnParam);

}  // namespace MaterialExtensions
