/*
 * Chooses the home request that is due and brings its reply into the one class that the home
 * screen reads. GetGameGuide then picks a guide from that result.
 */
#include "model/HomeResponse.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/Menu.h"
#include "api/Tutorial.h"
#include "api/ZIzavTutorial.h"
#include "model/AutoScheduling.h"
#include "model/ReplyModel.h"
#include "model/Tutorial.h"

namespace Palvo::Scenes::HomeTop {

using namespace HttpRequest;
using AutoScheduling::AutoStatus, AutoScheduling::Kind;

Ref<RORUR::Http::Request> CreateHomeRequest() {
    // The tutorials come first, so the mode matters only when neither is running.
    if (Base::Tutorial::Manager::IsTutorial()) return Tutorial::TutorialV3HomeRequest::Create();
    if (Base::Tutorial::ZIzav::Manager::IsTutorial()) return ZIzavTutorial::ZIzavTutorialHomeRequest::Create();

    bool isAutoMode = AutoScheduling::CurrentMode(Kind::League) == AutoStatus::KLD_LEAGUE;
    return ByMode<Common::HomeRequest>::Create(isAutoMode);
}

Ref<HomeResponseBase> ToHome(const Ref<RORUR::Http::Response>& reply) {
    auto home = reply.as<HomeResponseBase>();
    // Another kind of reply is copied into a new home record, field by field where the names
    // agree.
    if (!home) home = ReplyAs<HomeResponseBase>(reply);
    if (!home->club_info) home->club_info = New<SSvClubInfo>();
    return home;
}

Ref<SSvGameGuide> GetGameGuide(const HomeResponseBase& home) {
    // The order is the priority: the first guide with a skit wins, and one without a skit is
    // passed over.
    for (auto& guide : {home.guide_tuto_mission, home.guide_home, home.guide_scout, home.guide_hr, home.guide_town,
             home.guide_pvp, home.guide_zizav, home.guide_event, home.guide_gacha})
        if (guide && guide->skit) return guide;
    return nullptr;
}

}  // namespace Palvo::Scenes::HomeTop
