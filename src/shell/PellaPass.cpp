#include "shell/PellaPass.h"

#include "api/FwBrelo.h"
#include "api/FwNorrow.h"
#include "api/ResCode.h"
#include "common/AppSettings.h"
#include "engine/Log.h"
#include "framework/CustomScheme.h"
#include "model/Context2.h"
#include "shell/connection/Http.h"
#include "shell/login/Util.h"

namespace RORUR::PellaPass {

using namespace HttpRequest::Norrow;
using HttpRequest::Brelo::BreloRewardRequest;
using Common::NativePlugin::CustomScheme;
namespace Context2 = Palvo::Context2;

// A service of the makers that rewards a player who has come by one of its links.
struct Service {
    String (*scheme)();  // how its links begin
    Ref<Http::Request> (*claim)(const String& link);
    String (*message)(const Ref<Http::Response>& reply);
    bool (*isHopeless)(int code);  // the server will never take this link
    String* info;                  // where the message about a reward is kept
    bool isDue = false, isBusy = false;
};

namespace {

template <class Request>
Ref<Http::Request> claim(const String& link) {
    return Request::Create({.url_scheme = link, .platform = Login::kPlatform, .pella_id = ""});
}

template <class Request>
String message(const Ref<Http::Response>& reply) {
    return reply.as<typename Request::Response>()->info_msg;
}

bool isHopelessInvite(int code) {
    using Code = CommonResCode;
    return code >= Code::NORROW_SERVER_PARAMETER_NG && code <= Code::NORROW_REWARD_INVITE_MAX &&
           code != Code::NORROW_REWARD_GIFTBOX_FULL;
}

Service gServices[] = {
    {[] { return Palvo::Base::AppSettings::Manager::Instance()->norrow_schema(); }, claim<NorrowRewardRequest>,
        message<NorrowRewardRequest>, isHopelessInvite, &Context2::m_NorrowInfo},
    {[] { return String("palvo.brelo"); }, claim<BreloRewardRequest>, message<BreloRewardRequest>, [](int) { return false; },
        &Context2::m_BreloInfo},
};

}  // namespace

void Manager::StartInitialize() {
    mIsStarted = true;
    OnPause(false);  // the first claims are due as if the game had come back to the front
}

void Manager::OnPause(bool paused) {
    if (paused || !mIsStarted) return;
    for (Service& service : gServices)
        if (!service.isBusy) service.isDue = true;  // a busy one goes on by itself after the reply
}

void Manager::OnFrame() {
    if (!CustomScheme::IsReady()) return;
    for (Service& service : gServices)
        if (std::exchange(service.isDue, false)) Claim(service);
}

void Manager::Claim(Service& service) {
    String link = CustomScheme::FindURLScheme(service.scheme());
    if (!link) return;
    service.isBusy = true;
    Palvo::Connection::Http::Request(service.claim(link), [&service, link](auto& reply, int code, const String& msg) {
        service.isBusy = false;
        if (code != 0) logInfo("no reward: ", code, " ", msg);
        else if (String text = service.message(reply); !text.empty()) *service.info = text;

        bool mayWorkLater = code != 0 && !service.isHopeless(code);
        if (mayWorkLater) return;
        CustomScheme::EraseURLScheme(link);
        service.isDue = true;  // there may be another link
    });
}

void Norrow::Manager::RequestInviteUrl(const Callback<String>& answered) {
    Palvo::Connection::Http::Request(NorrowInviteRequest::Create(), [answered](auto& reply, int, const String&) {
        auto invite = reply.template as<NorrowInviteResponse>();
        answered(invite ? invite->invite_url : String());
    });
}

}  // namespace RORUR::PellaPass
