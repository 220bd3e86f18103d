/*
 * Decides which outside logins a transfer screen offers, and carries out the transfer itself,
 * which ends at the title screen when it succeeds.
 */
#include "scenes/options/Account.h"

#include "engine/Prefs.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "model/open/Start.h"
#include "shell/Header.h"
#include "shell/login/Apple.h"

namespace Palvo::Scenes {

using Base::ConstUrl;
using engine::Device, engine::OutsideService;

bool ShowLogins(Button& facebook, Button& apple) {
    bool hasFacebook = !ConstUrl::s_TRANSFER_FACEBOOK_CLOSE_FORCE && Device::get().outsideLogin(OutsideService::Facebook);
    bool hasApple = !ConstUrl::s_TRANSFER_APPLE_CLOSE_FORCE && RORUR::SignInWithApple::SignInWithAppleControl::IsEnable();
    facebook.SetActive(hasFacebook);
    // Under the restriction the Facebook button is still shown but can't be tapped, and it still
    // counts for the result.
    facebook.SetInteractable(!Context::IsGDPRRestriction());
    apple.SetActive(hasApple);
    return hasFacebook || hasApple;
}

void TakeOver(Palvo::Scene::Base& screen, const Ref<RORUR::Login::AccountTransfer>& proof, const char* message) {
    RORUR::Login::Manager::RequestAccountTransferAsync(
        proof, bind(&screen, [message](Ref<RORUR::Http::Response>, int code, String) {
            if (code != 0) return;  // the user has been told of a refusal, or has given up himself
            // The stored length belongs to a password set before the transfer, so it goes only
            // once the account has really changed.
            Prefs::DeleteKey(kPasswordLength);
            Scene::Base::QuickDialog(T(message), [] {
                Header::instance().Hide();
                New<Title::Builder>()->ChangeSceneNoReturn();
            });
        }));
}

}  // namespace Palvo::Scenes
