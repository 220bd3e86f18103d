#include "shell/Legal.h"

#include "common/AppSettings.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "shell/Webview.h"

namespace Palvo::Legal {

using Base::ConstUrl;
using Build = Base::AppSettings::Manager;

// In Japan the game server names them, elsewhere the consent flow.
static void show(const String& japanese, const String& other) {
    if (Build::Instance()->destination() == Build::JAPAN) Webview::Show(japanese);
    else if (Context::mGDPROnline) Webview::Show(other);
    else Webview::ShowFile(other);
}

void ShowTermsOfUse() { show(ConstUrl::s_AGREEMENT_URL, Context::mGDPRTermsOfUseURL); }
void ShowPhotoTerms() { show(ConstUrl::s_RORIZIRODI_AGREEMENT_URL, Context::mGDPRMugwenFaceTermsOfUseURL); }
void ShowPrivacyPolicy() { show(ConstUrl::s_PRIVACY_POLICY_URL, Context::mGDPRPrivacyPolicyURL); }

Array<String> CpNotice() {
    if (Build::Instance()->destination() != Build::JAPAN) return Array<String>(0);
    return {Context2::GetVKQLawText(0) + "\n" + Context2::GetVKQLawText(1)};
}

}  // namespace Palvo::Legal
