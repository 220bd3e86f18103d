#pragma once

#include "engine/space/Material.h"

// Choices of a material. A shader may read the chosen number, or one keyword for each answer: 1 for the one that holds.
namespace MaterialExtensions {

void SetEnumPropertyWithKeyword(Material& material, const String& propName, int value, const Array<String>& answers);
void SetTogglePropertyWithKeyword(Material& material, const String& propName, bool isOnParam);

}  // namespace MaterialExtensions
