// Who stands where in the formation that a game plan changes to. Nothing is stored before the decision.
#include "api/Deck.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/squad/TempDeck.h"
#include "scenes/organization/DeckEdits.h"
#include "scenes/strategy/DeckScreen.h"
#include "scenes/strategy/GamePlans.h"
#include "scenes/strategy/PitchView.h"
#include "ui/Sound.h"
#include "widgets/EvalRader.h"

namespace Palvo::Scenes::GamePlanFormationPlayerSelect {
namespace {

using namespace HttpRequest;
using namespace Strategy;
using Organization::Field;

struct View : PitchView {
    ELEMENT(Organization::EvalRader, mEvalRader);
    ELEMENT(PlayerPreview, mBaseInfo);
    ELEMENT(PlayerPreview, mSelectInfo);
    ELEMENT(Button, mDicisionButtonPi, text("gameplan_formation_dicision"), filled);
    void Dress() override;
};

class Scene : public DeckScreen<Builder, View> {
    Organization::GamePlanRef gamePlan() const { return Organization::CopyOfGamePlan(*model(), mBuilder->mGamePlanType); }
    Field::Formation chosenFormation() const { return ExtGetFormationBase(mBuilder->mFomationId, kStarters); }

    void Show() override {
        // Until the plan has a placement of its own, that of the deck is shown.
        mUids = gamePlan()->change_player_uids;
        if (mUids.size() != kStarters) mUids = model()->WorkingDeck()->GetUidList();
        mUids.resize(kStarters);

        mView->mTitleTxt->SetText(T("gameplan_placement_title", chosenFormation()->name));
        mView->mExplanationText->SetText(T("gameplan_select_pl_text"));
        mView->mField->mIconLongPress = mView->mField->mIconClick =
            bind(this, [this](Field::Icon& icon) { OpenPlayer(icon.GetDetailData()); });
        mView->mField->mIconDrag = bind(this, &Scene::IconDrag);
        mView->mSwitchBtnPi->onClick = bind(this, [this] { mView->mField->SwitchDisplay(); });
        mView->mDicisionButtonPi->onClick = bind(this, &Scene::DicisionClick);
        OpenEvaluationOnTap(*mView->mEvalRader, model());
        constexpr bool kIconsFallIn = true;
        LayOut(kIconsFallIn);
    }

    // The deck in the plan's formation, with these players. One who has left the deck leaves his place free.
    Ref<TempDeck> deckWith(const Array<int64_t>& uids) const {
        constexpr int kSameTactics = 0;
        TempDeck changed = model()->WorkingDeck()->With(mBuilder->mFomationId, kSameTactics);
        Field::Cards players(0);
        for (int place = 1; place <= kStarters; ++place)
            if (auto player = changed.GetPlayerDetail(uids[place - 1])) players.add(changed.CardAt(place, player));

        auto trial = shallowCopy(changed.ssvDeck);  // a record of its own, so that the deck itself stays as it is
        trial->player_uid_list = uids.map([&](int64_t uid) { return changed.GetPlayerDetail(uid) ? uid : 0; });
        trial->player_detail_list = players;
        return New<TempDeck>(trial, players);
    }

    void LayOut(bool iconsFall = false) {
        auto placed = deckWith(mUids);
        auto [graph, score] = placed->CalcTeamEvalGraph();
        mView->mEvalRader->SetupTeam(graph, score);
        mView->mField->SetPositionWithFormationBase(placed->GetFieldDetails(), chosenFormation(),
            {.isNoReactWhenEmpty = true, .drops = iconsFall, .kits = model()->mUniformSettingGroup});
    }

    // The goalkeeper stays in his goal.
    static bool CanSwap(const Field::Icon& icon, const Field::Icon* over) {
        return over && icon.GetDetailData()->pos_idx > 1 && over->GetDetailData()->pos_idx > 1;
    }

    Array<int64_t> Swapped(const Field::Icon& one, const Field::Icon& other) const {
        auto uids = mUids.copy();
        std::swap(uids[one.GetDetailData()->pos_idx - 1], uids[other.GetDetailData()->pos_idx - 1]);
        return uids;
    }

    void IconDrag(Field::Icon& icon, Field::DragState state, Field::Icon* over) {
        bool ends = state == Field::DragState::End;
        if (!CanSwap(icon, over)) over = nullptr;

        // During a drag, one panel shows the player in the hand, and the other one the player below him.
        if (state != Field::DragState::Dragging)
            mView->mBaseInfo->SetPlayer(ends ? nullptr : icon.GetDetailData(), mBuilder->mFomationId, model());
        Preview(icon, ends ? nullptr : over);
        if (!ends || !over) return;

        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP);
        mUids = Swapped(icon, *over);
        LayOut();
    }

    void Preview(const Field::Icon& icon, Field::Icon* over) {
        if (over == mTmpSwapTo.get()) return;
        mTmpSwapTo = over;
        mView->mSelectInfo->SetPlayer(over ? over->GetDetailData() : nullptr, mBuilder->mFomationId, model());
        if (!over) return mView->mEvalRader->EndComparison();
        auto [graph, score] = deckWith(Swapped(icon, *over))->CalcTeamEvalGraph();
        mView->mEvalRader->Comparison(graph, score);
    }

    void DicisionClick() {
        auto plan = gamePlan();
        plan->f_act = 1;  // switches the plan on
        plan->form_id = mBuilder->mFomationId;
        plan->pos_type = 0;  // the plan changes the formation, and not only positions within it
        plan->change_player_uids = deckWith(mUids)->GetUidList();
        plan->change_player_uids.resize(kStarters);

        // Sends the plan, if it is valid.
        Organization::ValidateChangesBeforeRequest(*this, model(), plan, GamePlan::kNoPreScene, bind(this, [this] {
            auto plans = Onward<GamePlan::Builder>();
            plans->mSelectPlanType = mBuilder->mGamePlanType;
            plans->ChangeScene();
        }));
    }

    Array<int64_t> mUids;            // by place
    Handle<Field::Icon> mTmpSwapTo;  // the player under the one who is dragged, while the radar shows their exchange
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& all = DressTop();
    Node& comparison = row(card(box(all)), {.x = 10, .y = 10}, 8);
    put(comparison, mEvalRader, mBaseInfo, mSelectInfo);
    room(*mEvalRader.node(), {.width = 220, .height = 200, .minWidth = 220, .minHeight = 200, .growX = 1, .growY = 0});
    DressPitch(all);
    buttonRow(all, {&mSwitchBtnPi, &mDicisionButtonPi});
}

SCREEN("Prefabs/Organization/game_plan_replacing_players", .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::GamePlanFormationPlayerSelect
