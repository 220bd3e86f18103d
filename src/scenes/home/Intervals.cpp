// Stories on the way home, to a match, and to the review of a season.
#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/User.h"
#include "model/Context.h"
#include "model/open/Home.h"
#include "model/open/Match.h"
#include "model/open/Pvp.h"
#include "model/open/SecondCareer.h"
#include "model/open/Skit.h"
#include "shell/skit/Interval.h"

namespace Palvo::Scenes {
namespace {

using PALVO::Server::Define::GameDef;

constexpr int kNoStories = 0;

// Tells the stories that are due in this phase, and then opens the screen of this builder.
template <class Builder, int kPhase>
class Before : public Interval::Scene {
    void ReceiveArgument(const String&, const Box& arg) override { mBuilder = arg.get<Builder>(); }
    bool CheckDramaPlayType(int phase) const override { return phase == kPhase; }
    void ToNextScene() override { (mBuilder ? mBuilder : New<Builder>())->ChangeSceneNoReturn(); }

    Ref<Builder> mBuilder;
};

class HomeInterval : public Before<HomeTop::Builder, GameDef::DRAMA_PLAY_PHASE_HOME> {
    Ref<Drama::Argument> GetDramaArg(const HttpRequest::User::UserDramaPlayResponse& reply, int phase) const override {
        // Once the server has refused the review of a season, this story is skipped: it stays due, and would lead there for ever.
        if (reply.is_call_lastyear_result == 1 && GameMode::isMainCareer() && ReviewYear::Builder::isRefused) return {};
        auto story = Interval::Scene::GetDramaArg(reply, phase);
        if (reply.is_call_lastyear_result == 1) story->doneTransferSceneCb = unbound([phase] { showLastYear(phase); });
        return story;
    }

    static void showLastYear(int phase) {
        // There is a way back from the salaries of the second career, as they may also be paid later.
        if (!GameMode::isMainCareer()) return New<ZIzavYearEndPlayerRelease::Builder>()->ChangeScene();

        auto review = New<ReviewYear::Builder>();
        review->mPlayPhase = phase;
        review->ChangeSceneNoReturn();
    }
};

using MatchInterval = Before<MatchTop::Builder, GameDef::DRAMA_PLAY_PHASE_MATCH_MENU>;
using PvPInterval = Before<PvPMatchTop::Builder, kNoStories>;  // leads on at once
using ReviewInterval = Before<ReviewYear::Builder, GameDef::ZIZAV_DRAMA_PLAY_PHASE_YEAR_END_RESULT>;

SCENE_CLASS(kHome) = {"HomeInterval", []() -> Ref<RORUR::Scene::Base> { return New<HomeInterval>(); }};
SCENE_CLASS(kMatch) = {"MatchTopInterval", []() -> Ref<RORUR::Scene::Base> { return New<MatchInterval>(); }};
SCENE_CLASS(kPvP) = {"MatchPvPTopInterval", []() -> Ref<RORUR::Scene::Base> { return New<PvPInterval>(); }};
SCENE_CLASS(kReview) = {"ReviewYear.Interval", []() -> Ref<RORUR::Scene::Base> { return New<ReviewInterval>(); }};

}  // namespace
}  // namespace Palvo::Scenes
