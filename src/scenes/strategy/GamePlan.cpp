// The game plans of a deck, one at a time. What a plan does is stored by its editors. Whether it is on is stored here, when the
// user pages on or leaves.
#include "api/Deck.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "framework/scene/Manager.h"
#include "scenes/organization/DeckEdits.h"
#include "scenes/strategy/DeckScreen.h"
#include "scenes/strategy/FormationIcon.h"
#include "scenes/strategy/GamePlans.h"
#include "ui/Afterimage.h"
#include "widgets/CursorSet.h"
#include "widgets/TwoWaySwitch.h"
#include "widgets/pitch/Field.h"

namespace Palvo::Scenes::GamePlan {
namespace {

using namespace HttpRequest;
using namespace Strategy;
using namespace engine::kit;
using Formation::FormationIcon;
using Organization::FieldPlayerIcon;

// The titles of the types, from GAMEPLAN_TYPE_MATCH_ALL on.
constexpr const char* kTitles[] = {"gameplan_dev_type_all", "gameplan_dev_type_behind", "gameplan_dev_type_within",
    "gameplan_dev_type_diff", "gameplan_dev_type_even"};
constexpr int kTypes = int(std::size(kTitles));

// Substitutions whose players the server chooses, from GAMEPLAN_PCHANGE_TYPE_OFF_TO_DEF on. Two of them share each picture.
constexpr struct {
    const char *name, *icon;
    Color color;
} kRules[] = {
    {"gameplan_select_attack", "battery-quarter", Color::hex(0xC90000)},  // a defender comes on for an attacker
    {"gameplan_select_defense", "line-chart", Color::hex(0x00A39D)},      // an attacker comes on for a defender
    {"gameplan_select_tired", "battery-quarter", Color::hex(0xC90000)},
    {"gameplan_select_training", "line-chart", Color::hex(0x00A39D)},
};

// The sides of a TwoWaySwitch that switches a plan.
constexpr int kOffSide = 0, kOnSide = 1;

// One of the substitutions.
struct Pattern : Component, OwnLook {
    ELEMENT(Label, mNum);
    ELEMENT(Node, mPlanned);
    ELEMENT(Node, mPair);
    ELEMENT(FieldPlayerIcon, mBeforeIcon);
    ELEMENT(FieldPlayerIcon, mAfterIcon);
    ELEMENT(Image, mChangedPriority);  // the picture of a rule, by which the server chooses the players
    ELEMENT(Label, mPriorityText);     // the words for that rule
    ELEMENT(Label, mEmptyObj, text("gameplan_not_set"));
    ELEMENT(Button, mButton, text("gameplan_change_setting"));

    void Setup(const OrganizationModel& model, int type, const Array<int64_t>& players) {
        bool hasPlayers = type == GameDef::GAMEPLAN_PCHANGE_TYPE_USER_SELECT;
        bool hasRule = IsChange(type) && !hasPlayers;
        mEmptyObj->SetActive(!IsChange(type));
        mPlanned->SetActive(IsChange(type));
        mPair->SetActive(hasPlayers);
        mChangedPriority->SetActive(hasRule);
        mPriorityText->SetActive(hasRule);

        if (hasPlayers) {
            SetIcon(*mBeforeIcon, model, players.get(0));
            SetIcon(*mAfterIcon, model, players.get(1));
        } else if (hasRule) {
            auto& rule = kRules[type - GameDef::GAMEPLAN_PCHANGE_TYPE_OFF_TO_DEF];
            mChangedPriority->SetShape({.icon = rule.icon, .iconShare = .9f, .iconColor = rule.color});
            mPriorityText->SetText(T(rule.name));
            mPriorityText->SetColor(rule.color);
        }
    }

    static void SetIcon(FieldPlayerIcon& icon, const OrganizationModel& model, int64_t uid) {
        auto player = model.GetDetailData(uid);
        if (!player) return icon.SetActive(false);
        icon.UpdateContents({.mDetail = player, .mExtraInfo = Organization::Field::ExtraOf(model, player)});
        icon.SetTouchable(false);
    }
    void Dress() override;
};

// The plan to which an arrow leads: its title, and whether it is on.
struct Neighbour : Component, OwnLook {
    ELEMENT(Label, mTtlTxt);
    ELEMENT(Shared::TwoWaySwitch, mSwitch);

    void Show(const OrganizationModel& model, int type) {
        mTtlTxt->SetText(T(kTitles[type - 1]));
        mSwitch->SetOffAndOn(T("gameplan_dev_off"), T("gameplan_dev_on"));
        mSwitch->SetSide(Organization::CopyOfGamePlan(model, type)->f_act == 1 ? kOnSide : kOffSide);
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt, text("gameplan_title"));
    ELEMENT(Button, mLftArrowBtnPi);
    ELEMENT(Label, mTtlTxt);
    ELEMENT(Button, mRgtArrowBtnPi);
    ELEMENT(Shared::CursorSet, mCursor);
    ELEMENT(Shared::TwoWaySwitch, mSwitch);
    ELEMENT(Neighbour, mPrevious);
    ELEMENT(Neighbour, mNext);
    ELEMENT(ScrollRect, mContents);
    ELEMENT(Label, mTimingTitle, text("gameplan_timing_title"));
    ELEMENT(Node, mTiming);
    ELEMENT(Label, mSelectTimingName);
    ELEMENT(Label, mTimingEmpty, text("gameplan_not_set"));
    ELEMENT(Button, mTimingBtn, text("gameplan_change_setting"));
    ELEMENT(Label, mFormationTitle, text("gameplan_formation_title"));
    ELEMENT(Node, mFormation);
    ELEMENT(Node, mBefore);
    ELEMENT(FormationIcon, mBeforeIcon);
    ELEMENT(FormationIcon, mAfterIcon);
    ELEMENT(Label, mFormationEmpty, text("gameplan_not_set"));
    ELEMENT(Button, mFormationBtn, text("gameplan_change_setting"));
    ELEMENT(Label, mPlayerTitle, text("gameplan_player_select_title"));
    ELEMENT(Pattern[kChanges], mPlayerChange);
    void Dress() override;
};

class Scene : public DeckScreen<Builder, View> {
    static constexpr int kOneBack = kTypes - 1;  // since the first type follows the last one
    int& planType() const { return mBuilder->mSelectPlanType; }
    int typeAfter(int steps) const { return (planType() - 1 + steps) % kTypes + 1; }
    Organization::GamePlanRef gamePlan() const { return Organization::CopyOfGamePlan(*model(), planType()); }

    void Load() override {
        Util::SceneStack::AggregationLoop(Builder::kSceneId);  // the editors lead here anew, which must not lengthen the way back
        DeckScreen::Load();
    }

    // In place of DeckScreen's, which would also add a footer if the builder asks for one. This screen never has it.
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.top = Header::NoTop; }

    void Show() override {
        planType() = std::clamp(planType(), 1, kTypes);
        mView->mCursor->CreateCursor(kTypes);
        mView->mSwitch->SetOffAndOn(T("gameplan_dev_off"), T("gameplan_dev_on"));
        mView->mSwitch->mOnChosen = bind(this, [this](int side) { DevelopSwitch(side == kOnSide); });
        mView->mLftArrowBtnPi->onClick = bind(this, [this] { OnClickArrow(kOneBack); });
        mView->mRgtArrowBtnPi->onClick = bind(this, [this] { OnClickArrow(1); });
        mView->mTimingBtn->onClick = bind(this, &Scene::TimingClick);
        mView->mFormationBtn->onClick = bind(this, &Scene::FormationClick);
        for (int i = 0; i < kChanges; ++i) {
            mView->mPlayerChange[i]->mNum->SetText(Format::number(int64_t(i + 1)));
            mView->mPlayerChange[i]->mButton->onClick = bind(this, [this, i] { PlayerChangeClick(i + 1); });
        }
        RefreshView();
        if (mBuilder->mScrollerNorPos >= 0) mView->mContents->SetNormalizedPosition({0, mBuilder->mScrollerNorPos});
    }

    void OnStopControl() override {
        if (mView) mBuilder->mScrollerNorPos = mView->mContents->normalizedPosition().y;
        DeckScreen::OnStopControl();
    }

    void RefreshView() {
        auto plan = gamePlan();
        bool hasTiming = IsTiming(plan->timing);
        bool hasFormation = plan->form_id || plan->pos_type;
        mView->mTtlTxt->SetText(T(kTitles[planType() - 1]));
        mView->mCursor->SetCursor(planType() - 1);
        mView->mPrevious->Show(*model(), typeAfter(kOneBack));
        mView->mNext->Show(*model(), typeAfter(1));
        DevelopSwitch(plan->f_act == 1);

        mView->mTimingEmpty->SetActive(!hasTiming);
        mView->mTiming->SetActive(hasTiming);
        if (hasTiming) mView->mSelectTimingName->SetText(T(kTimings[plan->timing - 1]));

        mView->mFormationEmpty->SetActive(!hasFormation);
        mView->mFormation->SetActive(hasFormation);
        mView->mBefore->SetActive(!plan->pos_type);  // a plan that only changes positions keeps the formation
        mView->mBeforeIcon->UpdateContents(deck()->formation_id);
        if (plan->pos_type) mView->mAfterIcon->ShowPositionSet(plan->pos_type);
        else mView->mAfterIcon->UpdateContents(plan->form_id);

        for (int i = 0; i < kChanges; ++i) mView->mPlayerChange[i]->Setup(*model(), plan->types[i], plan->puids[i]);
    }

    // ---- The switch

    bool IsOn() const { return mView->mSwitch->side() == kOnSide; }

    // Shows the plan as on or off. Nothing is stored yet.
    void DevelopSwitch(bool isOn) {
        mView->mSwitch->SetSide(isOn ? kOnSide : kOffSide);
        mView->mContents->content()->GetComponent<GroupAlpha>()->SetAlpha(isOn ? 1 : .8f);
    }

    // Stores the switch, if the user has changed it, and goes on. A plan that is on must say when it begins, and what it changes.
    void CheckPlanChange(const Callback<>& then) {
        if (model()->mDisplayMode == OrganizationTop::DisplayMode::PvPRoomResult) return then();  // that deck is only looked at

        auto plan = gamePlan();
        bool doesSomething = plan->form_id || plan->pos_type || plan->types.find(IsChange);
        if (IsOn() && !(IsTiming(plan->timing) && doesSomething))
            return QuickDialog(
                Format::text("{0}\n\n<color=red>{1}</color>", T("gameplan_warning_msg1"), T("gameplan_warning_msg2")));

        bool wasOn = plan->f_act == 1;
        if (IsOn() == wasOn) return then();

        // When the server refuses the plan, the user is led off this screen. Leaving it asks here once more, and must not
        // send the same plan again.
        if (mIsSent) return then();
        plan->f_act = IsOn();

        // The next call sends the plan only if it is valid. Otherwise it shows a message.
        mIsSent = Organization::ValidateChanges(plan);
        Organization::ValidateChangesBeforeRequest(*this, model(), plan, kNoPreScene, bind(this, [this, then] {
            mIsSent = false;
            then();
        }));
    }

    void OnClickArrow(int step) {
        CheckPlanChange(bind(this, [this, step] {
            DaskExtensions::DissolveScreen({mView->mContents.node()});
            planType() = typeAfter(step);
            RefreshView();
            mView->mContents->SetNormalizedPosition({0, 1});  // to the top
        }));
    }

    void OnBack2PreviousScene() override {
        CheckPlanChange(bind(this, [this] { DeckScreen::OnBack2PreviousScene(); }));
    }
    void OnBeforeChangeScene(const Callback<>& change) override { CheckPlanChange(change); }

    // ---- The editors

    void TimingClick() {
        auto window = New<GamePlanTimingSelect::Builder>();
        window->mModel = model();
        window->mGamePlanType = planType();
        window->mCloseCb = bind(this, &Scene::RefreshView);
        window->AddScene();
    }

    void FormationClick() {
        auto choice = Onward<Formation::Builder>();
        choice->mType = Formation::FormationDisplayType::GamePlanSet;
        choice->mGamePlanType = planType();
        choice->mEnableGlobalMenu = false;
        choice->ChangeScene();
    }

    void PlayerChangeClick(int slot) {
        auto window = New<GamePlanChangeTypeSelect::Builder>();
        window->mModel = model();
        window->mGamePlanType = planType();
        window->mIdx = slot;
        window->mPreSceneNum = mBuilder->mPreSceneNum;
        window->mCloseCb = bind(this, &Scene::RefreshView);
        window->AddScene();
    }

    bool mIsSent = false;  // whether the plan has been sent, until the server accepts it
};

// ---- Looks

constexpr Vec2 kButton = {160, 68};

Node& sign(Node& parent, const char* icon, Color color, float size = 44) {
    Node& made = box(parent, "Sign");
    room(made, {.width = size, .height = size, .minWidth = size, .minHeight = size});
    paint(made, kNothing, {.icon = icon, .iconShare = .9f, .iconColor = color}).SetCatchesRays(false);
    return made;
}

// Fills a line of a section: what is planned, or that nothing is, and the button that changes it. Returns the row for what is
// planned.
Node& settingLine(
    Node& line, const engine::ElementBase& plan, const engine::ElementBase& empty, const engine::ElementBase& button) {
    put(line, plan, empty, button);
    Node& planned = row(*plan.node(), {}, 12, kLeft);
    room(planned, {.width = 300, .growX = 1});
    say(empty, 26, kOff, kLeft);
    room(*empty.node(), {.width = 300, .growX = 1});
    sized(button, kButton.x, kButton.y);
    return planned;
}

Node& section(Node& parent, const engine::ElementBase& title) {
    say(title, 22, kFaint, kLeft);
    Node& made = card(box(parent));
    column(made, {.left = 18, .right = 14, .top = 10, .bottom = 12}, 6);
    return put(made, title);
}

void Pattern::Dress() {
    row(plate(node(), kPanel), {.left = 12, .right = 8, .y = 6}, 12);
    say(mNum, 30, kFaint);
    sized(mNum, 36, 44);
    Node& planned = settingLine(node(), mPlanned, mEmptyObj, mButton);
    Node& pair = put(row(*mPair.node()), mBeforeIcon);
    sign(pair, "arrow-right", kGold);
    put(pair, mAfterIcon);
    for (auto* icon : {&mBeforeIcon, &mAfterIcon}) sized(*icon, FieldPlayerIcon::kSize.x, FieldPlayerIcon::kSize.y);
    put(planned, mPair, mChangedPriority, mPriorityText);
    sized(mChangedPriority, 48, 48);
    mChangedPriority->SetColor(kNothing);  // only its icon is seen
    say(mPriorityText, 26, kInk, kLeft);
    room(*mPriorityText.node(), {.width = 300, .growX = 1});
}

void Neighbour::Dress() {
    constexpr float kScale = .5f;
    constexpr Vec2 kSwitch = {280, 66};
    column(node(), {}, 4, kCenter);
    GroupAlpha& groupAlpha = *node().GetOrAddComponent<GroupAlpha>();
    groupAlpha.SetAlpha(.6f);
    groupAlpha.SetBlocksRays(false);  // its switch only shows a state, and can't be tapped
    say(mTtlTxt, 17, kInk);
    room(*mTtlTxt.node(), {.height = 24});

    Node& place = put(box(node()), mSwitch);
    room(place, {.width = kSwitch.x * kScale, .height = kSwitch.y * kScale});
    pin(*mSwitch.node(), {.5f, .5f}, kSwitch).SetLocalScale({kScale, kScale, 1});
}

void View::Dress() {
    Node& all = titledPage(node(), mTitleTxt);
    Node& pager = column(card(box(all)), {.x = 14, .y = 12}, 6);
    put(row(box(pager)), mLftArrowBtnPi, mTtlTxt, mRgtArrowBtnPi);
    put(row(box(pager)), mPrevious, mCursor, mNext);
    put(pager, mSwitch);
    face(mLftArrowBtnPi, "chevron-left");
    face(mRgtArrowBtnPi, "chevron-right");
    say(mTtlTxt, 34, kInk);
    room(*mTtlTxt.node(), {.width = 300, .growX = 1});

    for (auto* neighbour : {&mPrevious, &mNext}) sized(*neighbour, 200, 62);

    put(all, mContents);
    fillRest(mContents);
    Node& sections = *mContents->content();
    sections.GetComponent<LayoutGroup>()->SetPadding({});
    sections.GetOrAddComponent<GroupAlpha>();  // with which DevelopSwitch() makes them paler

    Node& timingSection = section(sections, mTimingTitle);
    Node& timing = settingLine(row(box(timingSection)), mTiming, mTimingEmpty, mTimingBtn);
    sign(timing, "clock-o", kAccent);
    put(timing, mSelectTimingName);
    say(mSelectTimingName, 28, kInk, kLeft);
    room(*mSelectTimingName.node(), {.width = 300, .growX = 1});

    Node& formationSection = section(sections, mFormationTitle);
    Node& formation = settingLine(row(box(formationSection)), mFormation, mFormationEmpty, mFormationBtn);
    Node& before = put(row(*mBefore.node()), mBeforeIcon);
    sign(before, "arrow-right", kGold);
    put(formation, mBefore, mAfterIcon);

    Node& players = section(sections, mPlayerTitle);
    for (auto& pattern : mPlayerChange) put(players, pattern);
}

SCREEN("Prefabs/Organization/organization_game_plan_top", .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::GamePlan
