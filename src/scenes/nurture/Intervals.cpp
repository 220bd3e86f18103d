// Screens that show nothing themselves: before each day's board, after a match of the national team, and at the end of a run.
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/features/MatchModels.h"
#include "model/open/Dialog.h"
#include "model/open/Match.h"
#include "scenes/nurture/AutoCards.h"
#include "scenes/nurture/Run.h"
#include "shell/auto/Flow.h"

namespace Palvo::Scenes::StarChallenge {

namespace MainInterval {
namespace {

class Scene : public Screen<Builder, EmptyView> {
    void Load() override {
        AddJob(EventNurtureMapViewRequest::Create(PreferredCards()), [this](auto reply) {
            if (reply->resource) Context::SetResourceInfo(reply->resource);
            Context2::SetStarChallengeHeaderInfo(reply->header_info);
            Context2::SetStarChallengeUniform(reply->uniform);
            AutoScheduling::SetServerDelay(AutoScheduling::AutoStatus::EVENT_STAR, float(reply->auto_delay) / 1000);
            mBoard->mResponce = reply;
        });
    }

    void Show() override {
        mView->onInitHeader = {};  // the bars stay in place from one day to the next

        LeadOn(*mView, unbound([board = mBoard] {
            Skit story = std::exchange(board->mResponce->skit, nullptr);  // the board keeps the reply, but not the story
            Tell(story, unbound([board] { board->ChangeSceneNoReturn(); }));
        }));
    }

    Ref<Main::Builder> mBoard = New<Main::Builder>();
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_interval", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace MainInterval

namespace NationalMatch::Result {
namespace {

class Scene : public Screen<Builder, EmptyView> {
    void Show() override { mView->StartRoutine(TellBonus()); }

    Routine TellBonus() {
        constexpr int kNationalBonus = 4;  // a value of mSpecialbonusType: for a player who has played for his country
        auto match = mBuilder->mModel;
        co_await nextFrame();  // another screen opens only when Show() has ended
        if (match->mSpecialbonusType == kNationalBonus) {
            PlayFanfare();
            auto reward = Scenes::Dialog::ArgumentType21(match->mDialogTitle, match->mDialogInfo);
            co_await Confirm(reward);
        }
        Tell(match->mSkit, [] { ToBoard(); });
    }

    Routine CoAutoScheduling() override { co_await AutoScheduling::AcceptMessage(); }
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_national_result", .top = Header::StarChallenge, .footer = false, .back = false)

}  // namespace
}  // namespace NationalMatch::Result

namespace EndStarChallenge {
namespace {

void toLastPoints() {
    auto page = New<EventPlayerPointAssignment::Builder>();
    page->mDiaplayMode = EventPlayerPointAssignment::PT_ASSIGN_DISPLAY_MODE::FINAL;
    page->ChangeSceneNoReturn();
}

class Scene : public Screen<Builder, EmptyView> {
    bool hasRunEnded() const { return mBuilder->mIsSkipOutroMapEndReq; }

    void Load() override {
        LoadBackgroundAndMusic(*this);
        if (hasRunEnded()) return;
        AddJob(EventNurtureOutroMapEndExecRequest::Create(), [this](auto reply) {
            mBuilder->mIsSkipOutroMapEndReq = true;
            mBuilder->mSkit = reply->skit;
        });
    }

    void Show() override {
        LeadOn(*mView, unbound([skit = mBuilder->mSkit] { Tell(skit, [] { toLastPoints(); }); }));
    }
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_end", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace EndStarChallenge

}  // namespace Palvo::Scenes::StarChallenge
