// The places of the outfield players, in plan A or B. Drags change only the working deck, until the user saves them.
#include "api/Deck.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/Context2.h"
#include "model/ext/Assistant.h"
#include "model/squad/DeckCall.h"
#include "model/squad/TempDeck.h"
#include "scenes/strategy/DeckScreen.h"
#include "scenes/strategy/PitchView.h"
#include "widgets/EvalRader.h"
#include "widgets/TwoWaySwitch.h"
#include "widgets/pitch/FormationEyeCatch.h"

namespace Palvo::Scenes::PositionEdit {
namespace {

using namespace HttpRequest;
using namespace Strategy;
using Organization::Field;
using PositionEditDialog::PosDialogType;

struct View : PitchView {
    ELEMENT(Organization::EvalRader, mEvalRader);
    ELEMENT(PlayerPreview, mInfoPanel);
    ELEMENT(Label, mActivationObj);
    ELEMENT(Shared::TwoWaySwitch, mPosType);
    ELEMENT(Button, mResetBtnPi, text("position_edit_reset"));
    ELEMENT(Button, mDecideButtonPi, text("dialog_decide"), filled);
    ELEMENT(Organization::FormationEyeCatch, mCombinationEyeCatch);
    ELEMENT(Organization::FormationEyeCatch, mAreaEyeCatch);
    void Dress() override;
};

class Scene : public DeckScreen<Builder, View> {
    int editedPlan() const { return mBuilder->mPosArrayType; }
    int planOnServer() const { return Context2::conv_Server_pos_type(editedPlan()); }  // the server's number of the edited plan
    Ref<TempDeck> workingDeck() const { return model()->WorkingDeck(); }

    void Show() override {
        if (HasOnePlan(model()->mDisplayMode)) mBuilder->mPosArrayType = Field::PlanOf(deck());
        Field& field = *mView->mField;
        constexpr bool kHasFlames = true;  // around play styles that have burst
        field.InitEffect(!kHasFlames);
        mView->mTitleTxt->SetText(T("position_edit_pos_ab"));
        mView->mExplanationText->SetText(T("position_edit_move_player"));

        field.mIconClick = bind(this, [this](Field::Icon& icon) { Select(&icon == mSelectIcon.get() ? nullptr : &icon); });
        field.mIconLongPress = [] {};  // whoever holds a player here wants to move him; the card above opens his details
        field.mIconDrag = bind(this, &Scene::IconDrag);
        // A tap beside the players hides the details only. The player stays chosen, until the next tap on him.
        field.mFieldClick = bind(this, [this] { ShowDetailsOf(nullptr); });

        mView->mSwitchBtnPi->onClick = bind(this, [this] { mView->mField->SwitchDisplay(); });
        mView->mDecideButtonPi->onClick = bind(this, [this] { Ask(PosDialogType::Save, bind(this, &Scene::CallBack_Save)); });
        mView->mResetBtnPi->onClick = bind(this, [this] { Ask(PosDialogType::Reset, bind(this, &Scene::CallBack_Reset)); });

        mView->mPosType->SetActive(!HasOnePlan(model()->mDisplayMode));
        mView->mPosType->SetTexts("A", "B");
        mView->mPosType->mDissolves = false;  // the players slide
        mView->mPosType->mOnChosen = bind(this, [this] { AfterDiscarding(bind(this, &Scene::SetPosArrayType)); });

        OpenEvaluationOnTap(*mView->mEvalRader, model());

        // With the places that the user hasn't saved: he may be coming back from a player's details.
        ShowDeck({.drops = true});  // the icons fall into their places
        mView->mCombinationEyeCatch->SetupSummary(
            ExtExtractCombinationInfo(workingDeck()->GetFieldDetails(), deck()->tactics_id));
        // All abilities show whom they reach. Those for areas are also named.
        auto areaAbilities = field.ShowReach();
        mView->mAreaEyeCatch->SetupSummary(areaAbilities);
        Explain();
    }

    // Drops what the user hasn't saved, and shows the deck as the server has it.
    void UpdateView(const Field::Look& look = {.slides = true}) {
        workingDeck()->PosList = deck()->pos_list;
        ShowDeck(look);
    }

    void ShowDeck(const Field::Look& look) {
        mView->mEvalRader->SetupTeam(team_evaluation(deck()), deck()->team_grade_score, deck()->flag_graph_change);
        mView->mPosType->SetSide(editedPlan());
        LayOut(look);
    }

    void LayOut(Field::Look look = {}) {
        look.bench = false;
        look.isNoReactWhenEmpty = true;
        look.posArrayType = editedPlan();
        mView->mField->UpdatePosition(deck(), model(), look);
        mView->mDecideButtonPi->SetInteractable(IsChanged());
        if (mView->mInfoPanel.node()->active()) ShowDetailsOf(mSelectIcon.get());
        ShowReach(mSelectIcon.get());
    }

    bool IsChanged() const {
        auto stored = deck()->pos_list.get(editedPlan());
        auto tried = workingDeck()->PosList.get(editedPlan());
        auto same = [](auto& one, auto& other) { return one->pos_x == other->pos_x && one->pos_y == other->pos_y; };
        bool areBothThere = stored.size() == tried.size();  // one of the decks may lack this plan
        return areBothThere && !std::equal(stored.begin(), stored.end(), tried.begin(), same);
    }

    // ---- The pitch

    void Select(Field::Icon* icon) {
        mSelectIcon = icon;
        ShowDetailsOf(icon);
        ShowReach(icon);
    }

    void ShowDetailsOf(Field::Icon* icon) {
        auto player = icon ? icon->GetDetailData() : nullptr;
        for (auto* one : mView->mField->Starters()) one->SetCursor(one == icon);
        mView->mInfoPanel->SetPlayer(player, deck()->formation_id, model());
        mView->mActivationObj->SetActive(hasAbility(player));
        mView->mField->ShowMoveArea(icon);
    }

    // Whether he has an ability for a combination or an area that counts with the deck's tactics.
    bool hasAbility(const Field::Card& player) const {
        int tactics = deck()->tactics_id;
        bool hasCombination = bool(ExtGetValidCombinationAbilityBase(player, tactics));
        bool hasAreaAbility = ExtGetAreaAbility(player, tactics, ExtGetValidAreaAbilityBase(player));
        return hasCombination || hasAreaAbility;
    }

    // A combination ability is active wherever its owner stands, an area ability only while he stands in one of its areas.
    void ShowReach(Field::Icon* icon) {
        mView->mField->ShowReach(icon);
        bool isActive = icon && (icon->HasMark(Field::Icon::CombinationHolder) || icon->HasMark(Field::Icon::AreaHolder));
        // Without words, the label keeps its room, so that nothing moves during a drag.
        mView->mActivationObj->SetText(isActive ? T("organization_top_role_cap_ability") : String(""));
    }

    void IconDrag(Field::Icon& icon, Field::DragState state) {
        if (state == Field::DragState::Begin) return Select(&icon);
        Ref<SSvPosition> cell;  // where he is held now: CanMove() finds it, whether he may stay there or not
        bool isAllowed = mView->mField->CanMove(icon, cell, editedPlan());
        if (state == Field::DragState::End) {
            if (isAllowed) workingDeck()->PositionEdit(icon.GetDetailData()->uniq_id, cell, editedPlan());
            return LayOut();
        }
        mView->mField->ShowMoveArea(&icon, isAllowed);
        std::pair held(cell->pos_x, cell->pos_y);
        bool hasMoved = mHeldCell != held;
        mHeldCell = held;
        if (hasMoved) ShowReach(&icon);
    }

    // ---- Keeping and dropping changes

    void Ask(PosDialogType type, const Callback<>& ok) {
        auto question = New<PositionEditDialog::Builder>();
        question->mDialogType = type;
        question->mPosAB = editedPlan();
        question->mBackSceneCb = ok;
        question->AddScene();
    }

    void CallBack_Save() {
        auto places = workingDeck()->PosList.get(editedPlan()).copy();
        places.removeAt(0);  // the goalkeeper's
        Save(places);
    }

    void Save(const Field::Places& outfield) {
        using Request = Team::TeamPositionEditRequest;
        Send({New<Request>(Request::Fields{.deck_idx = deck()->deck_idx,
                  .fpos_x_arr = outfield.map([](auto& cell) { return cell->pos_x; }),
                  .fpos_y_arr = outfield.map([](auto& cell) { return cell->pos_y; }),
                  .pos_type = planOnServer()}),
            bind(this, [this] { UpdateView(); })});
    }

    // The second career, which has one plan only, can't ask the server to reset it. So the formation's usual places are saved; it has
    // none for the goalkeeper.
    void CallBack_Reset() {
        constexpr int kUsual = 0;
        if (HasOnePlan(model()->mDisplayMode))
            return Save(workingDeck()->GetFormation()->pos_xy_list.map([](auto& place) { return place->pos_list[kUsual]; }));
        Send({New<Team::TeamPositionResetRequest>(deck()->deck_idx, planOnServer()), bind(this, [this] { UpdateView(); })});
    }

    // Shows the other plan.
    void SetPosArrayType() {
        mBuilder->mPosArrayType = editedPlan() == 1 ? 0 : 1;
        UpdateView();
    }

    void AfterDiscarding(const Callback<>& then) {
        if (!IsChanged()) return then();
        Ask(PosDialogType::Dell, bind(this, [this, then] {
            UpdateView();
            then();
        }));
    }

    void OnBack2PreviousScene() override {
        AfterDiscarding(bind(this, [this] { DeckScreen::OnBack2PreviousScene(); }));
    }
    void OnBeforeChangeScene(const Callback<>& change) override { AfterDiscarding(change); }

    Handle<Field::Icon> mSelectIcon;
    std::pair<int, int> mHeldCell;  // the cell over which the dragged player was last
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& all = DressTop(&mPosType);
    room(*mPosType.node(), {.width = 220, .growX = 0});

    Node& summary = row(card(box(all)), {.x = 10, .y = 10});
    put(summary, mEvalRader, mInfoPanel, mActivationObj);
    room(*mEvalRader.node(), {.width = 220, .height = 200, .minWidth = 220, .minHeight = 200, .growX = 1, .growY = 0});

    mActivationObj->SetStyle(text(22, kBonus, kCenter, kBold));
    room(*mActivationObj.node(), {.width = 190});
    hide(mActivationObj);

    DressPitch(all);
    buttonRow(all, {&mSwitchBtnPi, &mResetBtnPi, &mDecideButtonPi});
    BringToFront({&mCombinationEyeCatch, &mAreaEyeCatch});
    mAreaEyeCatch.node()->SetAnchoredPosition({0, -120});  // below the other banner
}

SCREEN("Prefabs/Organization/position_edit")

}  // namespace
}  // namespace Palvo::Scenes::PositionEdit
