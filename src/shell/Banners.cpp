/*
 * Turns a banner's action type into one step: a page in the Webview, a survey through openUrl(),
 * or a change of scene. The type decides which field counts: action_param completes both
 * addresses, action_val1 picks the event whose ranking is shown, and an invitation reads neither.
 * Other types do nothing.
 */
#include "shell/Banners.h"

#include "api/GameDef.h"
#include "api/Menu.h"
#include "engine/device/Device.h"
#include "framework/ConstUrl.h"
#include "model/open/Friends.h"
#include "model/open/Pvp.h"
#include "shell/Webview.h"

using PALVO::Server::Define::GameDef;

namespace Palvo::Scenes::Shared {

void ExecActType(const HttpRequest::SSvBanner& banner) {
    switch (banner.action_type) {
    case GameDef::BANNER_ACTION_TYPE_WEBVIEW: return Webview::Show(Base::ConstUrl::s_NOTICE_DETAIL_URL + banner.action_param);
    case GameDef::BANNER_ACTION_TYPE_ENQUETE: return void(engine::openUrl(Base::ConstUrl::s_ENQUETE_URL + "?" + banner.action_param));
    case GameDef::BANNER_ACTION_TYPE_EVENT_RESULT: {
        auto ranking = New<ArenaEventRankingInfo::Builder>();
        ranking->event_id = banner.action_val1;
        return ranking->ChangeScene();
    }
    case GameDef::BANNER_ACTION_TYPE_INVITE: return New<FriendTop::Builder>()->ChangeScene();
    default: return;
    }
}

}  // namespace Palvo::Scenes::Shared
