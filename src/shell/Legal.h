#pragma once

#include "engine/Array.h"

// Pages that users agree to.
namespace Palvo::Legal {

void ShowTermsOfUse();
void ShowPhotoTerms();  // the terms for players that are made from photos
void ShowPrivacyPolicy();

Array<String> CpNotice();  // what the law wants said before paid currency is spent; outside of Japan, nothing

}  // namespace Palvo::Legal
