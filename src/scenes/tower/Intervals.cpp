// The stories around a match of either tower. These screens show nothing themselves.

#include "api/Event.h"
#include "model/open/Skit.h"
#include "model/open/Tower.h"
#include "scenes/tower/StageParts.h"
#include "shell/scene/Screen.h"
#include "shell/skit/Director.h"
#include "ui/Waits.h"

namespace Palvo::Scenes {
namespace {

using namespace HttpRequest::Event;

// Names the story that comes after the one in the reply.
int64_t nextStoryOf(const EventTowerDramaPlayResponse& reply) { return reply.play_tower_drama_uniq_id; }
int64_t nextStoryOf(const EventTrialTowerDramaPlayResponse& reply) { return reply.play_trial_tower_drama_uniq_id; }

struct View : DaskExtensions::ViewBase {};

template <class Builder, class PlayRequest>
class IntervalScene : public Screen<Builder, View> {
    void Load() override {
        this->attr->nextStartAnim = false;  // the picture behind stays dark until a story or the next screen has come
    }

    void Show() override {
        this->mView->onInitHeader = {};  // the bars stay as the last screen had them
        this->mView->StartRoutine(TellAll());
    }

    Routine TellAll() {
        Builder& builder = *this->mBuilder;
        for (;;) {
            co_await until([this] { return Stage::IsInFront(*this); });  // until this page is open, and no story lies over it

            if (builder.mDramaUniqId < 1) break;
            auto reply = co_await this->Job(PlayRequest::Create(builder.mDramaUniqId));
            builder.mDramaUniqId = nextStoryOf(*reply);
            if (!reply->play_drama || !reply->play_drama->skit) continue;

            auto story = New<Drama::Argument>();
            story->skit = reply->play_drama->skit;
            mTold = reply->play_drama->uniq_id;
            // The trial tower has no call that stores an answer.
            if (std::is_same_v<PlayRequest, EventTowerDramaPlayRequest>)
                story->sendResultCb = bind(this, &IntervalScene::SaveChoice);
            story->AddScene();
        }

        // Stories before a match lead to the match, and those after it to where the screen of the result wants to go.
        if constexpr (requires { builder.mMatchTopBuilder; }) builder.mMatchTopBuilder->ChangeSceneNoReturn();
        else builder.mChangeSceneCb();
    }

    void SaveChoice(Palvo::Base::Drama::Director& director, const Callback<>& finish) {
        bool hasChosen = director.SelectChoiceResultIdx >= 1;
        if (!hasChosen) return finish();

        this->AddIndependentJob(
            EventTowerSaveChoiceRequest::Create(mTold, director.SelectChoiceResultIdx), [finish] { finish(); });
    }

    int64_t mTold = 0;  // the id of the latest story
};

}  // namespace

// `Builder` is another one in each place: model/open/Tower.h declares them.
#define INTERVAL(Place, Request)                                                                                      \
    namespace Place::Interval {                                                                                       \
    namespace {                                                                                                       \
    using Scene = IntervalScene<Builder, Request>;                                                                    \
    SCREEN("Prefabs/EventTower/interval", .top = Header::NoTop, .footer = false, .look = Look::Poster, .back = false) \
    }                                                                                                                 \
    }

INTERVAL(EventTower::MatchTop, EventTowerDramaPlayRequest)
INTERVAL(EventTower::MatchEnd, EventTowerDramaPlayRequest)
INTERVAL(EventTrialTower::MatchTop, EventTrialTowerDramaPlayRequest)
INTERVAL(EventTrialTower::MatchEnd, EventTrialTowerDramaPlayRequest)

}  // namespace Palvo::Scenes
