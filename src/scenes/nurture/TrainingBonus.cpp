// After a hard match that was won, the trainee learns one of three things.
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/nurture/Lessons.h"
#include "widgets/LitSign.h"

namespace Palvo::Scenes::StarChallenge::TrainingMatch::SpecialBonus {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_special_bonus_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(Node, mChoice);
    ELEMENT(Label, mInfoTxt, text("event_starchallenge_special_bonus_info"), in(mChoice));
    ELEMENT(MultiIconAbility[3], mRewardItem, in(mChoice));
    ELEMENT(Label, mAnnotationTxt, text("event_starchallenge_special_bonus_annotation"), note, in(mChoice));
    ELEMENT(Label, mAnnotationTxt2, text("event_starchallenge_special_bonus_annotation2"), note, in(mChoice));
    ELEMENT(Button, mOKButton, text("common_ok"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadBackgroundAndMusic(*this);
        AddJob(EventNurtureCellNormalMatchLearnSelectRequest::Create(), [this](auto reply) { mResponse = reply; });
    }

    void Show() override {
        mView->mSign->Set("gift", palette::kGold);
        mView->mOKButton->onClick = bind(this, &Scene::OnOKCallback);
        SetPrizeIcon();

        // Without anything to choose, the page goes on by itself.
        if (mResponse->special_bonus_list.empty()) LeadOn(*mView, [] { ToBoard(); });
        else PlayFanfare();
    }

    // Draws the choice anew from mSelectReward. Show calls it with nothing chosen, and each tap on
    // a lesson calls it again, which moves the mark and turns the OK button on.
    void SetPrizeIcon() {
        // OnOKCallback reads mSelectReward without a check, so the button must stay off until
        // there is a choice.
        mView->mOKButton->SetInteractable(bool(mSelectReward));
        FillSlots(mView->mRewardItem, mResponse->special_bonus_list,
            bind(this, [this](MultiIconAbility& icon, SSvEventNurtureLearnData& data) {
                // The tap comes after this callback has returned, so it holds a Lesson of its own
                // and not the reference `data`.
                ShowLesson(icon, &data, bind(this, [this, lesson = Lesson(&data)] {
                    mSelectReward = lesson;
                    SetPrizeIcon();
                }));
                // Compares addresses, not contents: two offers that read the same still aren't
                // both marked.
                icon.SetChosen(&data == mSelectReward.get());
            }));
    }

    // If a kind of lesson has no free slot, the reply lists those slots: the new lesson must replace one of them.
    void OnOKCallback() {
        Array<Array<Lesson>> fullSlots = {
            mResponse->overwrite_ability_list, mResponse->overwrite_activeskill_list, mResponse->overwrite_passiveskill_list};
        auto page = New<Overwrite::Builder>();
        page->mSceneType = Overwrite::SceneType::Match;
        page->mSelect = mSelectReward;
        // The order of fullSlots must follow d_type: 1 takes the abilities at index 0, 2 the
        // active skills at index 1, and 3 the passive skills at index 2.
        page->mOverwriteList = fullSlots.get(mSelectReward->d_type - 1);  // kinds count from 1
        // With slots to choose from, the Overwrite page gets the lesson and the list, and this
        // page sends no request.
        if (page->mOverwriteList) return page->ChangeScene();

        // No slot has to be given up, so the lesson's base_id is sent at once, and the board
        // follows when the request is done.
        AddIndependentJob(EventNurtureCellNormalMatchLearnExecRequest::Create({.id = mSelectReward->base_id}), [] { ToBoard(); });
    }

    Ref<EventNurtureCellNormalMatchLearnSelectResponse> mResponse;
    Lesson mSelectReward;
};

SCREEN(
    "Prefabs/EventStarChallenge/win_star_challenge_reward_choice", .top = Header::StarChallenge, .footer = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::TrainingMatch::SpecialBonus
