// What the trainee has gained from a challenge that was won.
#include "api/HumanRsrc.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/nurture/Lessons.h"
#include "shell/auto/Flow.h"
#include "widgets/LitSign.h"
#include "widgets/StudyAbroadResult.h"

namespace Palvo::Scenes::StarChallenge::ChallengeMatch::SpecialBonus {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_special_trial_bonus_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(PlayerDetailTop::StudyAbroadResult, mRewardView);
    ELEMENT(Label, mInfoTxt, text("event_starchallenge_special_trial_bonus_text"));
    ELEMENT(Button, mOKButton, text("common_ok"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadBackgroundAndMusic(*this);
        // A run that is resumed here has no match before it: the server tells the bonus again.
        if (!mBuilder->mModel)
            AddJob(EventNurtureCellChallengeLearnSelectRequest::Create(), [this](auto reply) { mResponse = reply; });
    }

    // Whether the bonus must replace an earlier one, since there is no place left for it.
    bool isOverwriteRequired() const { return mResponse ? mResponse->is_overwrite : mBuilder->mModel->mOverwrite; }

    void Show() override {
        mView->mSign->Set("trophy", palette::kGold);
        mView->mRewardView->Show(mResponse ? BonusOf(*mResponse) : BonusOf(*mBuilder->mModel),
            T("event_starchallenge_special_trial_bonus_subtext"), kInStarChallenge);
        mView->mOKButton->onClick = bind(this, &Scene::Close);
        SetBackKeyType(Normal);  // the device's own back key closes the screen, though the header has no button for it
        PlayFanfare();
    }

    void OnBack2PreviousScene() override {
        if (!isOverwriteRequired()) return ToBoard();
        auto page = New<Overwrite::Builder>();
        page->mBuilderResponse = mResponse;  // without it, that page asks the server
        QuickDialog(T("event_starchallenge_special_trial_over"), unbound([page] { page->ChangeSceneNoReturn(); }));
    }

    Routine CoAutoScheduling() override {
        co_await AutoScheduling::Tap(mView->mOKButton);
        if (isOverwriteRequired()) co_await AutoScheduling::AcceptMessage();
    }

    // Only in a run that is resumed here. Right after a match, the builder's model has the bonus.
    Ref<EventNurtureCellChallengeLearnSelectResponse> mResponse;
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_getspecialreward", .top = Header::StarChallenge, .footer = false,
    .back = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::ChallengeMatch::SpecialBonus
