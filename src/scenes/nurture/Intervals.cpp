// Two screens that show nothing themselves: the one before each day's board, and the one that closes a run.
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "scenes/nurture/AutoCards.h"
#include "scenes/nurture/Run.h"

namespace Palvo::Scenes::StarChallenge {

namespace MainInterval {
namespace {

class Scene : public Screen<Builder, EmptyView> {
    void Load() override {
        AddJob(EventNurtureMapViewRequest::Create(WishedCards()), [this](auto reply) {
            if (reply->resource) Context::SetResourceInfo(reply->resource);
            Context2::SetStarChallengeHeaderInfo(reply->header_info);
            Context2::SetStarChallengeUniform(reply->uniform);
            AutoScheduling::ServerDelay(AutoScheduling::AutoStatus::EVENT_STAR) = float(reply->auto_delay) / 1000;
            mBoard->mResponce = reply;
        });
    }

    void Show() override {
        if (!mBoard->mResponce) return;
        LeadOn(*mView, unbound([board = mBoard] {
            Tell(std::exchange(board->mResponce->skit, nullptr), unbound([board] { board->ChangeSceneNoReturn(); }));
        }));
    }

    Ref<Main::Builder> mBoard = New<Main::Builder>();
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_interval", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace MainInterval

namespace EndStarChallenge {
namespace {

void toLastPoints() {
    auto page = New<EventPlayerPointAssignment::Builder>();
    page->mDiaplayMode = EventPlayerPointAssignment::PT_ASSIGN_DISPLAY_MODE::FINAL;
    page->ChangeSceneNoReturn();
}

class Scene : public Screen<Builder, EmptyView> {
    void Load() override {
        LoadSetting(*this);
        if (mBuilder->mIsSkipOutroMapEndReq) return;
        AddJob(EventNurtureOutroMapEndExecRequest::Create(), [this](auto reply) {
            mBuilder->mIsSkipOutroMapEndReq = true;
            mBuilder->mSkit = reply->skit;
        });
    }

    void Show() override {
        if (mBuilder->mIsSkipOutroMapEndReq)
            LeadOn(*mView, unbound([skit = mBuilder->mSkit] { Tell(skit, [] { toLastPoints(); }); }));
    }
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_end", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace EndStarChallenge

}  // namespace Palvo::Scenes::StarChallenge
