// Presents a player who has evolved.
#include "model/open/Growth.h"

#include "api/Player.h"
#include "api/Skit.h"
#include "model/open/Skit.h"
#include "scenes/development/GrowthViews.h"
#include "scenes/development/ResultStage.h"
#include "shell/Context.h"
#include "shell/Resource.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::EvolutionResult {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mText, text("evolve_complete"), triumph);
    ELEMENT(ResultStage, m3dModelViewport, tall(440), span(1));
    ELEMENT(CardChange, mCards);
    ELEMENT(Label, mStartChallengeText, text("evolve_star_challenge"), note);
    ELEMENT(Button, mCloseBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // The figure is prepared while the screen loads and kept in mFigure until Show plays it.
    void Load() override { mFigure = ResultStage::Load(*this, mBuilder->mAfterDetail, mBuilder->mUniformSetting); }

    void Show() override {
        // The type picks two things that belong together: the note about the star challenge and
        // the effect on the stage.
        bool isOfStarChallenge = mBuilder->mType == Builder::StarChallenge;
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
        mView->mCards->Set(mBuilder->mBeforeDetail, mBuilder->mAfterDetail);
        mView->mStartChallengeText->SetActive(isOfStarChallenge);
        mView->m3dModelViewport->Play(
            mFigure, isOfStarChallenge ? ResultStage::Effect::EventAwakening : ResultStage::Effect::Evolution);
    }

    void OnBack2PreviousScene() override {
        // First the header counts down what the evolution has cost.
        Util::Resource::PlayResourceAnim(bind(this, [this] {
            // A story takes the place of mCloseCb, which isn't called here in that case. The
            // choice is made once the animation calls back, and is handed to CloseWith.
            auto next = mBuilder->mSkit ? toStory() : mBuilder->mCloseCb;
            CloseWith(kNoResult, next);
        }));
    }

    Callback<> toStory() const {
        auto story = New<DramaSceneOneShot::Builder>();
        story->mSkit = mBuilder->mSkit;
        // Looked up before this screen closes, so that the story can lead back to the same
        // surroundings. A background is set only for the star challenge, the music in either case.
        bool isStarChallengeBehind = Context2::IsCurrentBgStarChallengeBg();
        if (isStarChallengeBehind) story->mBgAfterDrama = Context2::GetStarChallengeBg();
        story->mBgmAfterDrama = isStarChallengeBehind ? String(AbName::BGM::StarChallenge) : AbName::BGM::MainFromClubHouse();
        // The lambda holds the story itself and nothing of this scene, which is being closed.
        return unbound([story] { story->ChangeScene(); });
    }

    // Taps the button that the user has, so the automatic flow runs the same handler.
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mCloseBtnPi); }

    ResultStage::Figure mFigure;
};

SCREEN("Prefabs/AthleteDevelopment/win_evolution_result")

}  // namespace
}  // namespace Palvo::Scenes::EvolutionResult
