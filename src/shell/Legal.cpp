#include "shell/Legal.h"

#include "common/AppSettings.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "shell/Webview.h"

namespace Palvo::Legal {

using Base::ConstUrl;
using Build = Base::AppSettings::Manager;

// In Japan the game server names the pages. Elsewhere they were found, on the web or among the app's documents, when the user
// was asked for his consent.
static void show(const String& japanese, const String& other, const String& button) {
    Webview::Options options = {.button_text = button};
    if (Build::Instance()->destination() == Build::JAPAN) Webview::Show(japanese, {}, options);
    else if (Context::mGDPROnline) Webview::Show(other, {}, options);
    else Webview::ShowFile(other, {}, options);
}

void ShowTermsOfUse(const String& button) { show(ConstUrl::s_AGREEMENT_URL, Context::mGDPRTermsOfUseURL, button); }
void ShowPhotoTerms(const String& button) {
    show(ConstUrl::s_RORIZIRODI_AGREEMENT_URL, Context::mGDPRMugwenFaceTermsOfUseURL, button);
}
void ShowPrivacyPolicy(const String& button) { show(ConstUrl::s_PRIVACY_POLICY_URL, Context::mGDPRPrivacyPolicyURL, button); }

Array<String> CpNotice() {
    if (Build::Instance()->destination() != Build::JAPAN) return Array<String>(0);
    return {Context2::GetVKQLawText(0) + "\n" + Context2::GetVKQLawText(1)};
}

}  // namespace Palvo::Legal
