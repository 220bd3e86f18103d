// The national team awakens: the question, and the result.
#include "model/open/Growth.h"

#include "api/MasterMatch.h"
#include "api/MatchSpNational.h"
#include "api/Prize.h"
#include "api/Views.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/open/Dialog.h"
#include "model/squad/OrganizationModel.h"
#include "scenes/development/CostPanel.h"
#include "scenes/development/GrowthViews.h"
#include "scenes/development/ResultStage.h"
#include "shell/scene/Screen.h"
#include "widgets/Change.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes {
namespace {

using namespace HttpRequest;

// What an awakening asks for and brings, by the awakening level before it. The team must have reached its highest level.
constexpr struct {
    // The level that the team must have reached, and the highest level it can reach once the step
    // is taken. Each row's highestLevel equals the nextHighestLevel of the row before it, 40 here,
    // so a new row has to carry that chain on.
    int highestLevel, nextHighestLevel;
    const char *requirement, *question;
} kSteps[] = {
    {30, 40, "awake_dialog_request_lv_thirty", "awake_dialog_confirm_awake1"},
    {40, 50, "awake_dialog_request_lv_forty", "awake_dialog_confirm_awake2"},
};
// The table sets the limit: two rows allow the steps from awakening levels 0 and 1, and level 2 is
// the last one. The star displays take their total from here too.
constexpr int kMostAwakenings = int(std::size(kSteps));

// Whether another awakening can follow this level.
bool hasNextStep(int awakeLevel) { return awakeLevel >= 0 && awakeLevel < kMostAwakenings; }

// What the step from this awakening level brings.
struct Step : Component {
    // Shown on both screens, the question and the result, so a change to the rows below alters
    // both.
    ELEMENT(StarChange, mStars, span(1));
    ELEMENT(Shared::Change, mLevelLimit, span(1));

    void Show(int awakeLevel) {
        // The stars are set before the check below, so they are given a value for whatever level
        // comes in. From level 0 they go from 0 to 1, out of 2.
        mStars->Set(awakeLevel, awakeLevel + 1, kMostAwakenings);
        // SetActive runs with true or false, so the row also comes back if Show is called again
        // with a level that has a step.
        mLevelLimit->SetActive(hasNextStep(awakeLevel));
        if (!hasNextStep(awakeLevel)) return;
        // Indexes kSteps, which the return above keeps within its bounds. Level 0 gives 30 and 40,
        // level 1 gives 40 and 50.
        mLevelLimit->Set(T("awake_dialog_limit_level"), T("awake_dialog_level", kSteps[awakeLevel].highestLevel),
            T("awake_dialog_level", kSteps[awakeLevel].nextHighestLevel));
    }
};

// The flag before and after the step: both are the same.
struct Flags : Component, OwnLook {
    // Both flags get the same country from the scene; the change itself is told by the stars and
    // the level limit in Step.
    ELEMENT(Shared::Emblem, mFlagBeforePi);
    ELEMENT(Image, mArrow);
    ELEMENT(Shared::Emblem, mFlagAfterPi);
    void Dress() override;
};

// The flag of a nation on the stage, over its stars.
struct FlagStage : Component, OwnLook {
    ELEMENT(ResultStage, m3dModelViewport);
    ELEMENT(Shared::Emblem, mFlagPi);
    ELEMENT(Shared::AwakeStarList, mFlagStar);
    void Dress() override;
};

}  // namespace

namespace NationalAwakening {
namespace {

// Rows that share a line do so by their spans; the wayOut button is the one that closes without
// awakening.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("national_awakening_title"));
    ELEMENT(Flags, mFlags, span(1));
    ELEMENT(Step, mStep);
    ELEMENT(Label, mRequestAwakeLevelTxt);
    ELEMENT(CostPanel, mCost);
    ELEMENT(Button, m_btnOKPi, text("awake_dialog_awake"), filled);
    ELEMENT(Button, m_btnCancelPi, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->m_btnCancelPi->onClick = bind(this, &Scene::Close);
        auto& team = *mBuilder->mModel->Data;
        // A copy, which the click handler below also takes by value, so the question asked belongs
        // to the level that was shown.
        int level = team.country->awake_level;
        mView->mFlags->mFlagBeforePi->SetFlag(team.country->country);
        mView->mFlags->mFlagAfterPi->SetFlag(team.country->country);
        mView->mStep->Show(level);

        // hasNextStep has to come first: it guards the index into kSteps. At awakening level 0 a
        // team of level 29 fails here and one of level 30 passes.
        bool hasLevel = hasNextStep(level) && team.country->level >= kSteps[level].highestLevel;
        mView->mRequestAwakeLevelTxt->SetColor(palette::kBad);
        // The demand is written only when a step exists and the team's level is too low. A team at
        // the last awakening level gets no text, as kSteps has no row to name.
        if (hasNextStep(level) && !hasLevel)
            mView->mRequestAwakeLevelTxt->SetText(T(kSteps[level].requirement, kSteps[level].highestLevel));

        auto group = BaseData::MatchSpNationalAwake().get(team.country->awake_group_id);
        // The price is looked up by nation group and then by awakening level. Either lookup may
        // find nothing, and the cost panel is then hidden.
        auto row = group ? group->level_list.get(level) : nullptr;
        mView->mCost->SetActive(bool(row));
        // Stays false without a price row, so a missing row leaves the button disabled instead of
        // making the step free.
        bool canPay = false;
        if (row) {
            CostPanel::Owned owned = {Context::GetResourceInfo()->coin, team.item_list};
            canPay = mView->mCost->Set(owned, row->need_coin, row->need_prize_list);  // shows the price, too
        }
        // Both conditions are needed: enough coins and items do not help a team below the level,
        // nor the other way round.
        mView->m_btnOKPi->SetInteractable(hasLevel && canPay);
        mView->m_btnOKPi->onClick = bind(this, [this, level] { Awaken(level); });
    }

    // Runs as a coroutine: it waits for the answer, then for the reply, and nothing is sent if the
    // user declines. It indexes kSteps without a check of its own, relying on the button being
    // enabled only when hasLevel holds, which implies a row for this level.
    Routine Awaken(int level) {
        if (!co_await Confirm(Dialog::ArgumentType1(T(kSteps[level].question)))) co_return;
        // The reply goes into the model before the result scene is built, because that scene reads
        // the awakening level from the same model.
        mBuilder->mModel->SetResponse(co_await Job(MatchSpNational::MatchSpNationalTeamAwakeRequest::Create(), {.stays = true}));
        auto result = New<NationalAwakeningResult::Builder>();
        result->mModel = mBuilder->mModel;
        result->AddScene();
        // Comes last, after the result scene has been added with the model it needs.
        Close();
    }
};

SCREEN("Prefabs/SpecialMatch/win_representative_awakening")

}  // namespace
}  // namespace NationalAwakening

namespace NationalAwakeningResult {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("national_awakening_done"), triumph);
    ELEMENT(FlagStage, mStage, span(1));
    ELEMENT(Label, mAwakeLeveltxt, text("awake_dialog_awake_level"), note);
    ELEMENT(Step, mStep);
    ELEMENT(Button, mBtnClosedPi, text("awake_dialog_close_btn"), wayOut);
};

class Scene : public Screen<Builder, View> {
    static constexpr auto kNobody = nullptr;  // a flag takes the place of a player

    // Load and Play below are both given the empty figure, so the stage is prepared for the same
    // thing that it later plays.
    void Load() override { ResultStage::Load(*this, kNobody); }

    void Show() override {
        mView->mBtnClosedPi->onClick = bind(this, &Scene::Close);
        auto& country = *mBuilder->mModel->Data->country;
        mView->mStage->mFlagPi->SetFlag(country.country);
        // The level is already the new one here, since the model took in the reply before this
        // scene was added.
        mView->mStage->mFlagStar->Init(country.awake_level, kMostAwakenings);
        mView->mStage->m3dModelViewport->Play(kNobody, ResultStage::Effect::Awakening);
        // Step counts from the level before. After the first awakening the level is 1, so Show(0)
        // gives stars 0 to 1 and the limits 30 to 40.
        mView->mStep->Show(country.awake_level - 1);  // the step that has just been taken
    }
};

SCREEN("Prefabs/SpecialMatch/win_representative_awakening_production")

}  // namespace
}  // namespace NationalAwakeningResult

// ---- Looks

using namespace engine::kit;

void Flags::Dress() {
    constexpr float kFlag = 110, kArrow = 56;
    row(node(), {}, kMargin);
    room(node(), {.width = 1, .growX = 1});
    put(node(), mFlagBeforePi, mArrow, mFlagAfterPi);

    crest(mFlagBeforePi, kFlag);
    crest(mFlagAfterPi, kFlag);
    Shared::Change::PaintArrow(*mArrow.node());
    sized(mArrow, kArrow, kArrow);
}

void FlagStage::Dress() {
    room(node(), {.width = 1, .height = 400, .growX = 1});
    // The stage fills the whole element, and the flag and stars are pinned within the same area.
    m3dModelViewport.node()->Fill();
    // Anchors are fractions of the element. At a height of 400, .58 and .16 put the flag at 232
    // and the stars at 64, counted upwards.
    pin(*mFlagPi.node(), {.5f, .58f}, {240, 240});
    pin(*mFlagStar.node(), {.5f, .16f}, {140, 64});
}

}  // namespace Palvo::Scenes
