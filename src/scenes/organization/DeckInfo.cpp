#include "scenes/organization/DeckInfo.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ClManagerData.h"
#include "model/Context.h"
#include "model/ext/Assistant.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/squad/TempDeck.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/BadgeObj.h"
#include "ui/Buttons.h"
#include "widgets/EvalRader.h"
#include "widgets/Icons.h"
#include "widgets/TeamInfos.h"

WIDGET(Palvo::Scenes::Organization::DeckInfo)
WIDGET(Palvo::Scenes::Organization::TeamInfoButtons)

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using namespace engine::kit;
using PALVO::Server::Define::GameDef;

// ---- What it tells

// What the user has set for a deck. Its values and its combo are missing, since they follow from the players.
static DeckInfo::Contents settingsOf(const Ref<SSvTeamDeckData>& deck) {
    return {.graphType = deck->flag_graph_change,
        .manager = ExtGetManagerData(deck),
        .assistant = ExtGetAssistantData(deck),
        .tactics = ExtGetTacticsBase(deck->tactics_id),
        .formation = ExtGetFormationBase(deck, kStarters)};  // as it is before anybody is sent off
}

DeckInfo::Contents DeckInfo::Of(const Ref<SSvTeamDeckData>& deck) {
    Contents contents = settingsOf(deck);
    contents.graph = team_evaluation(deck);
    contents.gradeScore = deck->team_grade_score;
    auto [combo, level] = FormationComboUtil::GetValidFormationCombo(deck);
    contents.combo = combo;
    contents.comboLv = level;
    return contents;
}

DeckInfo::Contents DeckInfo::Of(const TempDeck& deck) {
    Contents contents = settingsOf(deck.ssvDeck);
    auto [graph, score] = deck.CalcTeamEvalGraph();
    contents.graph = graph;
    contents.gradeScore = score;
    auto [combo, level] = deck.GetValidFormationCombo();
    contents.combo = combo;
    contents.comboLv = level;
    return contents;
}

// A tap on a coach changes him. Where that can't be done it shows his detail, as a long press does everywhere.
static void listen(
    ManagerDetailShield& card, DeckInfo::CoachIconState state, const Callback<>& click, const Callback<>& longPress) {
    card.mOnClick = state == DeckInfo::CanChange && click ? click : longPress;
    card.mOnLongPress = longPress;
    card.SetTouchable(bool(card.mOnClick));
}

void DeckInfo::SetSettingAttention(bool hasNews) { mTacticsBadge->Set(hasNews); }

void DeckInfo::SetHexaDisableText(const String& text) {
    mEvalRaderDisableText->SetText(text);
    mEvalRaderDisableText->SetActive(!text.empty());
    mEvalRader->SetActive(text.empty());
}

void DeckInfo::HideRader() { mEvalRader->SetActive(false); }

static void showEmpty(Palvo::Common::UI::Icon& place, const char* icon) {
    place.SetShape(
        {.radius = 12, .border = 2, .fill = kPanel, .borderColor = kLine, .icon = icon, .iconShare = .3f, .iconColor = kFaint});
}

// Lets pictures that change pass into the next ones.
void DeckInfo::leaveAfterimages(const Contents& next) {
    // Whether a coach who is shown gives way to somebody else, or to nobody.
    auto isOther = [](auto& coach, auto& other) { return coach && (!other || coach->ManagerId != other->ManagerId); };
    bool hasOtherManager = isOther(mShown.manager, next.manager);  // who also brings another combo
    const std::pair<Node*, bool> pictures[] = {
        {mManagerIcon.node(), hasOtherManager},
        {mAssistantIcon.node(), isOther(mShown.assistant, next.assistant)},
        {mTacticIcon.node(), mShown.tactics && mShown.tactics != next.tactics},
        {mFormationIcon.node(), mShown.formation && mShown.formation != next.formation},
        {mFComboIcon.node(), hasOtherManager || (mShown.combo && mShown.combo != next.combo)},
    };

    std::vector<Node*> changed;
    for (auto& [picture, changes] : pictures)
        if (changes) changed.push_back(picture);
    DaskExtensions::LeaveAfterimage(changed);
}

void DeckInfo::Show(const Contents& contents) {
    leaveAfterimages(contents);
    mShown = contents;

    mEvalRader->SetupTeam(contents.graph, contents.gradeScore, contents.graphType);
    mEvalRader->mOnClick = mOnRader;

    mManagerIcon->SetActive(mManagerIconState != Hide);
    mManagerDisableGo->SetActive(mManagerIconState == Hide);
    showEmpty(*mManagerDisableGo, "minus");
    mManagerIcon->PopulateData(contents.manager);
    listen(*mManagerIcon, mManagerIconState, mOnManager, mOnLongPressManager);
    showAssistant(contents.assistant);

    auto& tactics = contents.tactics;
    mTacticIcon->UpdateIcon(tactics ? tactics->tactics_id : int(TacticIcon::None));
    mTacticIcon->mOnClick = mOnTactics;
    if (contents.formation) mFormationIcon->Load(AbName::Icon::Formation(contents.formation->formation_type));
    mFormationIcon->mOnClick = mOnFormation;
    String formation = contents.formation ? contents.formation->name : String("");
    String tacticsName = tactics ? tactics->name : String("");
    mFormationNameTxt->SetText(Format::text("{0}  {1}", formation, tacticsName).trim());

    showCombo(contents);
    mSettingBtn->SetActive(mHasSettingBtn);
    mSettingBtn->SetInteractable(bool(mOnSetting));
    mSettingBtn->onClick = mOnSetting;
}

// In the place of a missing assistant, somebody can be chosen, unless the club may have no assistant yet.
void DeckInfo::showAssistant(const Ref<ClManagerData>& assistant) {
    bool isHidden = mAssistantIconState == Hide;
    String lock;  // the message that says why the place is locked
    if (mCheckAssistantLock && !isHidden) lock = Context::GetLockMes(GameDef::MENU_LOCK_TYPE_HEADCOACH_ASSISTANT);
    bool isLocked = !lock.empty();
    bool isThere = assistant && assistant->AssistantDetail && !isLocked && !isHidden;
    bool canChoose = mAssistantIconState == CanChange && mOnAssistant;

    // Where nothing can be tapped, as in the list of rooms, the panel is small, and a long title has no room.
    bool isReadOnly = !mHasSettingBtn && !mOnAssistant && !mOnLongPressAssistant;
    mAssistantTtlTxt->SetText(T(isReadOnly ? "organization_top_assistant_short" : "common_assistant"));
    mAssistantBadge->Set(mHasAssistantGuide && !isLocked && !isHidden);

    mAssistantIcon->SetActive(isThere);
    mAssistantEmpty->SetActive(!isThere);
    if (isThere) mAssistantIcon->PopulateData(assistant, ManagerDetailShield::AssistantCoach);
    listen(*mAssistantIcon, mAssistantIconState, mOnAssistant, mOnLongPressAssistant);

    showEmpty(*mAssistantEmpty, isLocked ? "lock" : canChoose ? "plus" : "minus");
    bool tellsWhyLocked = isLocked && (mOnAssistant || mOnLongPressAssistant);
    mAssistantEmpty->mOnClick = canChoose && !isLocked ? mOnAssistant : Callback<>();
    if (tellsWhyLocked) mAssistantEmpty->mOnClick = unbound([lock] { LockableButton::OpenLockDialog(lock); });
}

// Names the combo that is in force or, in grey, the one that the manager brings.
void DeckInfo::showCombo(const Contents& contents) {
    auto own = contents.manager ? contents.manager->FComboBase : nullptr;
    auto combo = contents.combo ? contents.combo : own;
    String name = combo ? combo->name : T("organization_top_formation_combo_none");
    if (contents.combo) name = T("organization_top_combo_name_lv", name, contents.comboLv);
    mFComboNameTxt->SetText(name);
    mFComboNameTxt->SetColor(contents.combo ? kInk : kFaint);

    mFComboIcon->UpdateContents(combo);  // hides the icon if there is no combo

    // Without a combo, a tap tells which ones other managers would bring.
    if (!combo) {
        constexpr int kNoCombo = 0;  // has a picture, too
        mFComboIcon->Load(AbName::Icon::ComboFormation(kNoCombo));
        mFComboIcon->SetActive(bool(mOnFCombo));
    }
    mFComboIcon->SetEnableDraw(bool(contents.combo));  // dim while the combo isn't in force
    // A team that hides its manager doesn't explain its combo either.
    mFComboIcon->mOnClick = mManagerIconState == Hide ? Callback<>() : mOnFCombo;
}

void DeckInfo::CompareRader(const EvaluateGraph* graph, int gradeScore) {
    if (graph) mEvalRader->Comparison(*graph, gradeScore);
    else mEvalRader->EndComparison();
}

// ---- How it looks

// A column of its own width in the row of a deck.
static Node& columnIn(Node& parent, float width, float growX = 0) {
    Node& made = column(box(parent, "Column"), {}, 6);
    room(made, {.width = width, .minWidth = width, .growX = growX});
    return made;
}

static void line(const engine::ElementBase& label, float size, Color color) {
    say(label, size, color);
    constexpr float kLineHeight = 1.4f;  // times the size of the letters
    room(*label.node(), {.height = size * kLineHeight, .growX = 1, .growY = 0});
}

static void smallWords(Button& button) {
    TextStyle style = button.label()->style();
    style.size = 22;
    style.maxSize = 22;
    style.minSize = std::min(style.minSize, 16.f);
    button.label()->SetStyle(style);
}

void DeckInfo::Dress() {
    constexpr float kCard = 108;
    constexpr float kHeight = 144;
    constexpr float kIcon = 66;
    constexpr float kIconGap = 8;
    constexpr float kNarrowRadar = 140;  // where this card lies within another one

    arrange<HorizontalLayoutGroup>(card(node()), {.left = 10, .right = 14, .y = 10}, 12, TextAlign::MiddleLeft);
    room(node(), {});  // as large as what it holds
    for (Node* radar : {mEvalRader.node(), mEvalRaderDisableText.node()})
        room(*radar, {.width = kRadar.x, .height = kRadar.y, .minWidth = kNarrowRadar, .minHeight = kRadar.y, .growX = 0});
    mEvalRaderDisableText->SetStyle(text(20, kFaint, kCenter, kBold));
    hide(mEvalRaderDisableText);

    const struct {
        Node *title, *icon, *empty;
    } coaches[] = {{mManagerTtlTxt.node(), mManagerIcon.node(), mManagerDisableGo.node()},
        {mAssistantTtlTxt.node(), mAssistantIcon.node(), mAssistantEmpty.node()}};
    for (auto& coach : coaches) {
        Node& column = columnIn(node(), kCard);
        for (Node* part : {coach.title, coach.icon, coach.empty}) part->SetParent(&column);
    }

    line(mManagerTtlTxt, 18, kFaint);
    line(mAssistantTtlTxt, 18, kFaint);
    sized(mManagerIcon, kCard, kHeight);
    sized(mManagerDisableGo, kCard, kHeight);
    sized(mAssistantIcon, kCard, kHeight);
    sized(mAssistantEmpty, kCard, kHeight);
    mAssistantBadge.node()->SetParent(mAssistantIcon.node()->parent());
    mAssistantBadge.node()->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    constexpr Vec2 kTopRight = {1, 1}, kOffset = {6, -20}, kBadge = {34, 34};
    dock(*mAssistantBadge.node(), kTopRight, kOffset, kBadge);

    constexpr float kThreeIcons = 3 * kIcon + 2 * kIconGap;  // tactics, formation and combo, side by side
    constexpr float kTakesFreeWidth = 1;
    Node& plan = columnIn(node(), kThreeIcons, kTakesFreeWidth);
    put(plan, mTacticsFormationTtlTxt);
    Node* icons = Node::Create("Icons", &plan);
    arrange<HorizontalLayoutGroup>(*icons, {}, kIconGap, TextAlign::MiddleCenter);
    for (Node* icon : {mTacticIcon.node(), mFormationIcon.node(), mFComboIcon.node()}) icon->SetParent(icons);
    sized(mTacticIcon, kIcon, kIcon);
    sized(mFormationIcon, kIcon, kIcon);
    sized(mFComboIcon, kIcon, kIcon);
    for (Node* part : {mFormationNameTxt.node(), mFComboTtlTxt.node(), mFComboNameTxt.node(), mSettingBtn.node()})
        part->SetParent(&plan);

    for (auto* title : {&mTacticsFormationTtlTxt, &mFComboTtlTxt}) line(*title, 18, kFaint);
    line(mFormationNameTxt, 20, kInk);
    line(mFComboNameTxt, 18, kInk);
    sized(mSettingBtn, 170, 48);
    smallWords(*mSettingBtn);
    put(*mSettingBtn.node(), mTacticsBadge);
}

// ---- The tabs

void TeamInfoButtons::SetDecks(int count, int deckIdx, const Callback<int>& chosen) {
    Array<String> names(0);
    for (int i = 1; i <= count; ++i) names.add(T("organization_top_deck_tab", i));
    mDeckSelect->SetActive(true);
    mDeckSelect->SetBtns(names, bind(this, [chosen](int tab) { chosen(tab + 1); }), deckIdx - 1);
    for (int i = 0; i < count; ++i) mDeckSelect->SetEnable(i, bool(chosen));

    mDeckInfo->mCheckAssistantLock = true;
    mEnTeamName->SetActive(false);

    mPresetBtn->SetActive(bool(mOnPreset));
    mCopyBtn->SetActive(bool(mOnCopy));
    mPresetBtn->onClick = mOnPreset;
    mCopyBtn->onClick = mOnCopy;
}

void TeamInfoButtons::showNational(bool isShown) {
    mSpNationalPanel->SetActive(isShown);
    if (!isShown) return;  // SetDecks() or SetEnemy() has shown the tabs or the name
    mEnTeamName->SetActive(false);
    mDeckSelect->SetActive(false);
}

void TeamInfoButtons::SetEnemy(const String& teamName) {
    mDeckInfo->mCheckAssistantLock = false;
    mDeckInfo->mHasAssistantGuide = false;
    mEnTeamName->SetText(teamName);
    mEnTeamName->SetActive(!teamName.empty());
    mDeckSelect->SetActive(false);
    mPresetBtn->SetActive(false);
    mCopyBtn->SetActive(false);
}

void TeamInfoButtons::Dress() {
    arrange<VerticalLayoutGroup>(node(), {}, 8);
    Node* tabs = Node::Create("Tabs", &node());
    arrange<HorizontalLayoutGroup>(*tabs, {}, 8, TextAlign::MiddleLeft);
    for (Node* part : {mEnTeamName.node(), mDeckSelect.node(), mPresetBtn.node(), mCopyBtn.node()}) part->SetParent(tabs);
    room(*mDeckSelect.node(), {.width = 300, .growX = 1});

    constexpr bool kAlsoInactive = true;
    for (Toggle* tab : mDeckSelect.node()->GetComponentsInChildren<Toggle>(kAlsoInactive)) {
        auto& ground = *tab->node().GetComponent<Image>();
        ground.SetColor(kWhite);
        ground.SetShape({.radius = 12, .border = 2, .borderColor = kLine});
        tab->label()->SetStyle(text(28, kAccent, TextAlign::MiddleCenter, kBold));

        // The tab of the chosen deck is golden.
        for (Image* mark : tab->node().GetComponentsInChildren<Image>(kAlsoInactive))
            if (mark != &ground) plate(mark->node(), kGold, 12);
    }

    say(mEnTeamName, 34, kWhite, kLeft);
    room(*mEnTeamName.node(), {.width = 300, .height = 48, .minHeight = 48, .growX = 1});
    for (auto* button : {&mPresetBtn, &mCopyBtn}) {
        sized(*button, 130, 64);
        smallWords(**button);
    }

    // Above the deck, which is there already.
    tabs->SetSiblingIndex(0);
    mSpNationalPanel.node()->SetSiblingIndex(1);
    hide(mSpNationalPanel);
}

}  // namespace Palvo::Scenes::Organization
