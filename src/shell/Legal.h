#pragma once

#include "engine/Array.h"

// Pages that users agree to.
namespace Palvo::Legal {

// `button` is what the button that leaves the page says; none stands for "Close".
void ShowTermsOfUse(const String& button = {});
void ShowPhotoTerms(const String& button = {});  // the terms for players that are made from photos
void ShowPrivacyPolicy(const String& button = {});

Array<String> CpNotice();  // what the law wants said before paid currency is spent; outside of Japan, nothing

}  // namespace Palvo::Legal
