// The trainee, and the points that raise his parameters. Levels are only noted until they are confirmed.
#include "api/MasterMisc.h"
#include "engine/ui/Kit.h"
#include "model/Context2.h"
#include "model/ext/Numbers.h"
#include "model/ext/ParamTexts.h"
#include "model/ext/Players.h"
#include "model/open/Dialog.h"
#include "scenes/nurture/Portrait.h"
#include "ui/PressAndHold.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::StarChallenge::EventPlayerPointAssignment {
namespace {

using enum PT_ASSIGN_DISPLAY_MODE;
namespace Hub = AthleteDevelopmentTop2pt2;

// Also the length of the array that Spend sends. Types count from 1, so type 16 goes to index 15.
constexpr int kParameters = 16;
// The order must match the labels that Show hands to the tabs, because SelectTab compares the
// index of the chosen tab with these values.
enum TAB_INDEX { EVENT_POINT, PLAY_STYLE, STATUS };

// One parameter: its value, what the next level costs, and the buttons that add levels or take them back.
class EventPtManipulateCell : public Component, public OwnLook {
public:
    // Called after each change of the levels. The scene sets it, since a level added here leaves
    // fewer points for all the other cells, and a cell doesn't redraw itself.
    Callback<> mRecalcCurrentPt;

    // Binds the cell to a parameter and drops the levels not confirmed yet. The limit stays 0 if
    // his rarity opens no row. With rows for 10, 20 and 30 levels that need rarity 1, 3 and 5, a
    // trainee of rarity 4 may reach 20.
    void SetInfo(const Ref<SSvEventNurturePtParam>& parameter, int settingId, int rarity) {
        mPtInfo = parameter;
        mUserManipulateLv = 0;
        mManipulateLimitLv = 0;
        mCostList = ExtGetNurtureNeedPointBase(settingId, parameter->param_type);  // a new array, which may be sorted

        // Of the rows that his rarity opens, the last one in the master data sets the limit. So the sorting comes afterwards.
        for (auto& row : mCostList)
            if (rarity >= row->need_rarity) mManipulateLimitLv = row->point_threshold;
        // GetPtCostNextLv takes the first row that reaches a level, and UpdateDraw takes the last
        // row as the end of the scale. Both need ascending thresholds.
        std::stable_sort(
            mCostList.begin(), mCostList.end(), [](auto& a, auto& b) { return a->point_threshold < b->point_threshold; });

        mNameTxt->SetText(GetParamNameFromType(parameter->param_type));
        auto* holder = node().GetOrAddComponent<PressAndHold>();
        holder->Repeat(*mMinusBtn, bind(this, [this] { Add(-1); }));
        holder->Repeat(*mPlusBtn, bind(this, [this] { Add(1); }));
    }

    int GetParamType() const { return mPtInfo->param_type; }
    int UserManipulateLevel() const { return mUserManipulateLv; }
    int GetParamValAdditive() const { return mPtInfo->param_add + mUserManipulateLv; }  // all levels, confirmed or not
    void ResetManipulate() { mUserManipulateLv = 0; }
    void ClearHold() { node().GetOrAddComponent<PressAndHold>()->ClearHold(); }

    // The price of the levels that are not confirmed yet.
    int GetPtCost() const {
        // Each level is priced on its own, as the added ones may lie in different rows. With 9
        // levels confirmed, 2 added, and prices of 1 up to level 10 and 2 up to level 20, levels
        // 10 and 11 cost 1 + 2 = 3.
        int cost = 0;
        for (int level = mPtInfo->param_add + 1; level <= GetParamValAdditive(); ++level) cost += GetPtCostNextLv(level);
        return cost;
    }

    // `remaining`: the points that are left; `isOff`: the parameter can only be looked at.
    void UpdateDraw(int remaining, bool isOff) {
        using namespace palette;
        int added = GetParamValAdditive();
        int cost = GetPtCostNextLv(added + 1);
        // The end of the scale is the last row of all, whatever rarity it needs. A parameter that
        // only his rarity holds back is closed but not at its end, so it still shows the price of
        // the next level, in the colour for things switched off.
        bool isAtEnd = mCostList.empty() || added >= mCostList.last()->point_threshold;
        bool isClosed = isOff || added >= mManipulateLimitLv;
        mTotalTxt->SetText(Format::text("{0}", mPtInfo->param_base + added));
        mAddTxt->SetText(Format::text("{0} +{1}", mPtInfo->param_base, added));
        mAddTxt->SetColor(mUserManipulateLv > 0 ? kBoost : kFaint);
        mTotalTxt->SetColor(mUserManipulateLv > 0 ? kBoost : kInk);
        mCostTxt->SetText(isAtEnd ? T("event_starchallenge_pt_assign_max_lv_pt_cost") : GetPtString(cost, kIsCost));
        mCostTxt->SetColor(isClosed ? kOff : remaining < cost ? kBad : kInk);

        // Levels can be taken back only as far as the confirmed ones: at 0 added levels the minus
        // button goes off.
        mMinusBtn->SetInteractable(!isOff && mUserManipulateLv > 0);
        mPlusBtn->SetInteractable(!isClosed && remaining >= cost);
    }

    void Dress() override;

private:
    // Each row has the price of the levels up to its threshold.
    int GetPtCostNextLv(int level) const {
        // With thresholds 10 and 20, level 10 takes the first row and level 11 the second. Level
        // 21 finds none and costs 0, so a price of 0 doesn't by itself mean that a level can be
        // had.
        auto* row = mCostList.find([&](auto& one) { return one->point_threshold >= level; });
        return row ? (*row)->need_nurture_point : 0;
    }

    // Checks no bounds itself. They lie in the state of the two buttons, which the callback brings
    // up to date through UpdateDraw after each step.
    void Add(int levels) {
        mUserManipulateLv += levels;
        mRecalcCurrentPt();
    }

    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mCostTxt);
    ELEMENT(Label, mTotalTxt);
    ELEMENT(Label, mAddTxt);
    ELEMENT(Button, mMinusBtn);
    ELEMENT(Button, mPlusBtn);

    Ref<SSvEventNurturePtParam> mPtInfo;
    // Sorted by threshold once SetInfo is done.
    Array<Ref<HttpRequest::Common::SSvNurtureNeedPointBase>> mCostList;
    int mUserManipulateLv = 0;   // the levels that the user has added and not confirmed yet
    int mManipulateLimitLv = 0;  // how many levels can be added in all
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(BasicInfoSection, mBasicInfo, top);
    ELEMENT(Shared::RadioBtn, mTabs, top);
    ELEMENT(Label, mCurrentPtTxt, large, top);
    ELEMENT(Label, mParamListTitleTxt, text("event_starchallenge_pt_assign_param_list_title"));
    ELEMENT(EventPtManipulateCell[kParameters], mCells, span(.5f));
    ELEMENT(Hub::AbilitySection, mAbilities);
    ELEMENT(Hub::TabPlayStyle, mPlayStyle);
    ELEMENT(Label, mCommentTxt);
    ELEMENT(Hub::TabStudyAbroad, mStudyAbroad);
    ELEMENT(Hub::TabStats, mStats);
    ELEMENT(Button, mResetBtn, text("event_starchallenge_pt_assign_btn_reset"));
    ELEMENT(Button, mConfirmBtn, filled);
};

class Scene : public Screen<Builder, View> {
    bool isMode(PT_ASSIGN_DISPLAY_MODE mode) const { return mBuilder->mDiaplayMode == mode; }

    // The final assignment has no way back: it is left by confirming, which leads on to the
    // finished player.
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = !isMode(FINAL); }

    void Load() override {
        LoadBackgroundAndMusic(*this);
        AddJob(EventNurturePlayerNurturePtMenuRequest::Create(), [this](auto reply) {
            Context2::SetStarChallengeUniform(reply->uniform);
            Take(*reply);
            mFigure = LoadTrainee(*this, mMenu->player_detail);
        });
    }

    // The header shows the points and the trainee, too.
    void Take(const wire::Record& reply) {
        // Serves both the first reply and the one after spending. The menu is updated first,
        // because the header, if there is one, is filled from it.
        copySameFields(reply, *mMenu);
        if (auto& header = Context2::GetStarChallengeHeaderInfo()) copySameFields(*mMenu, *header);
    }

    void Show() override {
        mView->mTabs->SetBtns(
            {T("athlete_dev_top_tab_star_chanllenge_pt"), T("athlete_dev_top_tab_playstyle"), T("athlete_dev_top_tab_status")},
            bind(this, &Scene::SelectTab), mBuilder->mSelectedTabIndex);
        mView->mConfirmBtn->SetText(
            T(isMode(FINAL) ? "event_starchallenge_pt_assign_btn_final_confirm" : "event_starchallenge_pt_assign_btn_confirm"));

        mView->mResetBtn->onClick = bind(this, [this] { mView->StartRoutine(Reset()); });
        mView->mConfirmBtn->onClick = bind(this, [this] { mView->StartRoutine(Spend()); });
        mView->mBasicInfo->ShowFigure(mFigure);
        Refresh();
    }

    // Runs when the page opens and again after points were spent. The cells must be filled before
    // the last two calls, which go by mCellList.
    void Refresh() {
        auto& player = mMenu->player_detail;
        bool isPlaying = !isMode(FINAL);  // the last points are given after the run
        auto shown = PortraitOf(player, mFigure, isPlaying);
        mView->mBasicInfo->PopulateData(shown);
        for (auto* tab :
            std::initializer_list<Hub::TabContents*>{mView->mAbilities, mView->mPlayStyle, mView->mStudyAbroad, mView->mStats})
            tab->SetContents(shown);
        mView->mCommentTxt->SetText(player->pl_comment);

        mCellList = Array<Handle<EventPtManipulateCell>>(0);
        for (auto& parameter : mMenu->param_list) {
            // Spend uses the type as an index, so a type outside 1 to 16 must not get a cell. The
            // cells are filled without gaps: types 3, 0 and 5 take the first two.
            if (parameter->param_type < 1 || parameter->param_type > kParameters || mCellList.size() == kParameters) continue;
            mCellList.add(mView->mCells[mCellList.size()].get());
            mCellList.last()->SetInfo(parameter, mMenu->setting_id, player->rarity);
            mCellList.last()->mRecalcCurrentPt = bind(this, &Scene::RecalcCurrentPt);
        }
        RecalcCurrentPt();
        SelectTab(mBuilder->mSelectedTabIndex);
    }

    void SelectTab(int tab) {
        // Kept in the builder, so that the Refresh after a confirmation stays on the same tab.
        mBuilder->mSelectedTabIndex = tab;
        // Cells that got no parameter stay hidden on the first tab as well.
        for (int i = 0; i < kParameters; ++i) mView->mCells[i]->SetActive(tab == EVENT_POINT && i < mCellList.size());
        for (Node* part :
            {mView->mCurrentPtTxt.node(), mView->mParamListTitleTxt.node(), mView->mResetBtn.node(), mView->mConfirmBtn.node()})
            part->SetActive(tab == EVENT_POINT);

        mView->mAbilities->SetActive(tab == PLAY_STYLE);
        mView->mPlayStyle->SetActive(tab == PLAY_STYLE);
        mView->mCommentTxt->SetActive(tab == STATUS);
        mView->mStudyAbroad->SetActive(tab == STATUS);
        mView->mStats->SetActive(tab == STATUS);
    }

    // The menu's points change only with a reply, so the price of all unconfirmed levels is taken
    // off anew each time: 50 points and cells that cost 3 and 10 leave 37.
    int GetRemainPt() const {
        int points = mMenu->nurture_pt;
        for (auto& cell : mCellList) points -= cell->GetPtCost();
        return points;
    }

    void RecalcCurrentPt() {
        int remaining = GetRemainPt();
        bool isPending = mCellList.find([](auto& cell) { return cell->UserManipulateLevel() > 0; });
        mView->mCurrentPtTxt->SetText(T("event_starchallenge_pt_assign_current_pt", GetPtString(remaining)));
        for (auto& cell : mCellList) cell->UpdateDraw(remaining, isMode(INOPERABLE));
        mView->mResetBtn->SetInteractable(isPending);
        // At the end of the run, he may confirm without adding a level, or he couldn't go on with
        // points that he can't or won't spend.
        mView->mConfirmBtn->SetInteractable(isPending || isMode(FINAL));
    }

    // A button that is still held down would go on behind the question.
    engine::WaitForValue<bool> Ask(const String& question) {
        for (auto& cell : mCellList) cell->ClearHold();
        return Confirm(Scenes::Dialog::ArgumentType5(question));
    }

    Routine Reset() {
        if (!co_await Ask(T("event_starchallenge_pt_assign_dialog_reset"))) co_return;
        // Only the unconfirmed levels go, so the server needn't be told.
        for (auto& cell : mCellList) cell->ResetManipulate();
        RecalcCurrentPt();
    }

    // The server gets each parameter's whole addition, not the difference.
    Routine Spend() {
        String question = T(isMode(FINAL) ? "event_starchallenge_pt_assign_dialog_final_confirm"
                                          : "event_starchallenge_pt_assign_dialog_confirm");
        // The question names the points that will be left after the purchase, not its price.
        if (!co_await Ask(question.replace("[pt_num]", LocalizedNumberFormat(GetRemainPt())))) co_return;

        Array<int> levels(kParameters);
        // Placed by type, not by the cell's position: type 3 with 4 confirmed levels and 2 new
        // ones puts 6 at index 2.
        for (auto& cell : mCellList) levels[cell->GetParamType() - 1] = std::max(cell->GetParamValAdditive(), 0);
        // The reply must be in the menu before Refresh, which sets up the cells from it and clears
        // their unconfirmed levels.
        Take(*co_await Job(EventNurturePlayerNurturePtUseExecRequest::Create(levels)));
        if (isMode(FINAL)) ToFinishedPlayer();
        else Refresh();
    }

    // Made at once, since Take copies into it and never creates it.
    Ref<EventNurturePlayerNurturePtMenuResponse> mMenu = New<EventNurturePlayerNurturePtMenuResponse>();
    // Only the cells in use, in the order of the parameter list. They belong to the view.
    Array<Handle<EventPtManipulateCell>> mCellList;
    Figure mFigure;
};

// ---- Looks

void EventPtManipulateCell::Dress() {
    using namespace engine::kit;
    constexpr float kNoGap = 0;
    column(card(node()), {.top = 6, .bottom = 8, .x = 10});
    put(row(box(node())), mNameTxt, mCostTxt);
    say(mNameTxt, 22, kInk, kLeft);
    room(*mNameTxt.node(), {.width = 120, .height = 30, .growX = 1});
    say(mCostTxt, 20, kInk, kRight, kRegular);
    sized(mCostTxt, 90, 30);

    Node& steps = row(box(node()));
    put(steps, mMinusBtn);
    // Made after the minus button is put in and before the plus button, so that the values stand
    // between the two.
    Node& values = column(box(steps), {}, kNoGap);
    put(values, mTotalTxt, mAddTxt);
    room(values, {.width = 100, .height = 64, .growX = 1});
    put(steps, mPlusBtn);

    say(mTotalTxt, 30, kInk);
    say(mAddTxt, 18, kFaint, kCenter, kRegular);
    face(mMinusBtn, "minus", 64);
    face(mPlusBtn, "plus", 64);
}

SCREEN("Prefabs/EventStarChallenge/star_challenge_player_point_assignment", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::EventPlayerPointAssignment
