#pragma once

// Pages that users agree to.
namespace Palvo::Legal {

void ShowTermsOfUse();
void ShowPhotoTerms();  // of players that are made from photos
void ShowPrivacyPolicy();

}  // namespace Palvo::Legal
