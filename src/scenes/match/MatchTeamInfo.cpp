/*
 * Fills and lays out the parts of the page before a match that describe the match and its two
 * teams. The page hands over its model or a MatchTeamInfo::Builder, and the parts copy from it
 * what they show; taps go back through callbacks or open a dialog. The panels are filled again
 * when the user changes the deck, so each setter also has to undo what the previous deck left
 * behind. MatchTeamInfo keeps its team from Show(), and the later call for tactics and formation
 * relies on it.
 */
#include "scenes/match/MatchTeamInfo.h"

#include "api/Championship.h"
#include "api/Club.h"
#include "api/ColorDef.h"
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/NpcArena.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/ext/Banners.h"
#include "model/ext/Evaluation.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "shell/match/MatchUtil.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/Tag.h"
#include "widgets/TeamInfos.h"

namespace Palvo::Scenes::MatchTop {

using namespace HttpRequest;
using enum SceneMode;

// Deck numbers count from 1: deck 2 takes kNames[1], "league_top_deck_two". A number outside 1 to
// 4 leaves the name empty instead of reading past the table.
void DeckChoice::Set(int deckIndex, const Callback<bool>& onChange) {
    constexpr const char* kNames[] = {
        "league_top_deck_one", "league_top_deck_two", "league_top_deck_three", "league_top_deck_four"};
    bool isNamed = deckIndex >= 1 && deckIndex <= int(std::size(kNames));
    mDeckNameTxt->SetText(isNamed ? T(kNames[deckIndex - 1]) : String(""));

    constexpr bool kIsNext = true;
    // The callback is captured by value, as the caller's may be a temporary that is gone by the
    // time of a tap.
    mBackBtn->onClick = unbound([onChange] { onChange(!kIsNext); });
    mNextBtn->onClick = unbound([onChange] { onChange(kIsNext); });
}

// ---- The title

void MatchTitle::Set(const MatchTopModel& match) {
    // The mode alone isn't enough: the grade is read from npcArenaInfo below, and that can be
    // null.
    bool isArena = (match.sceneMode == NpcArenaDaily || match.sceneMode == NpcArenaEvent) && match.npcArenaInfo;
    mDifficultyLbl->SetActive(isArena);
    mSpecialLbl->SetColor(ColorDef::TextColor_White);
    if (isArena) mDifficultyLbl->Show(match.npcArenaInfo->arena_grade);
    // One tag serves both cases. If an event is special and in fever at once, it says SPECIAL.
    mSpecialLbl->SetActive(match.IsNpcArenaEventFever() || match.IsNpcArenaEventSpecial());
    mSpecialLbl->SetText(match.IsNpcArenaEventSpecial() ? "SPECIAL" : "FEVER");
    mNameTxt->SetText(Shared::MatchUtil::GetMatchName(match));
    mNameTxt->SetColor(palette::kSoft);
    SetLimit(match.TrovexDivisionInfo ? match.TrovexDivisionInfo->limit_msg : String(""));
}

// An empty limit hides the line, so that it leaves no gap under the name.
void MatchTitle::SetLimit(const String& limit) {
    mLimitTxt->SetActive(!limit.empty());
    mLimitTxt->SetText(limit);
}

// Starts from the usual title and then replaces parts of it. As Set() restores text and colour on
// every call, a bonus shown for one deck doesn't linger when the next one has none.
void MatchTitle::SetPvP(const MatchTopModel& match, int place) {
    Set(match);
    if (match.sceneMode == PvPCSQualifyPre || match.sceneMode == PvPCSQualifyLast) {
        auto& division = match.TrovexDivisionInfo;
        bool hasTwoLines = match.IsTrovexExtend;  // the second championship keeps name and limit apart, as Set() shows them
        if (!division || hasTwoLines) return;
        mNameTxt->SetText(T("trovex_entry_match_title", division->name, division->limit_msg));
        // The limit is now part of the name, so the line that Set() has filled is hidden again.
        return SetLimit("");
    }

    // In the arena, the bonus for a victory is shown in place of the match's name.
    String bonus = match.bonusInfoList.get(place);
    if (bonus.empty()) return;
    mNameTxt->SetText(bonus);
    mNameTxt->SetColor(palette::kBoostOnDark);
}

// ---- What a team has

void Features::Set(const Ref<SSvMatchTeam>& team) {
    // A team may come without a buff or with an empty list. The whole button disappears then, and
    // the code below can rely on at least one ability.
    bool hasAny = team->club_buff && !team->club_buff->ability_list.empty();
    SetActive(hasAny);
    if (!hasAny) return;
    // The click holds its own reference to the team, so the dialog gets the team for which the
    // button was last set.
    mButtonObj->onClick = unbound([team] {
        auto list = New<FeatureActivationListDialog::Builder>();
        list->mMatchTeam = team;
        list->AddScene();
    });

    auto traits = ExtExtractBanderiaInfo(team->club_buff->ability_list).bandieraLists;
    // There can be abilities without such a trait. The button stays in that case, just without a
    // picture.
    mEmblem->SetActive(!traits.empty());
    if (traits.empty()) return;
    auto& first = traits[0];
    // A country id other than 0 means a flag; with 0 the trait belongs to a club and shows its
    // emblem.
    if (first.country_id) mEmblem->SetFlag(first.country_id);
    else mEmblem->SetInfo(first.emblem_id);
}

void MatchTeamInfo::Show(const Builder& builder) {
    // Has to come first: the caution signs and the keymen below are read from mTeam, not from the
    // builder.
    mTeam = builder.mTeamInfo;
    SetCautionIcon(builder);
    mRadar->mEvalRaderPi->SetupTeam(team_evaluation(mTeam), mTeam->grade_score, builder.mGraphType);
    mNationalFlagPi->SetActive(builder.mShowNationalFlag);
    if (builder.mShowNationalFlag) mNationalFlagPi->SetFlag(builder.mCountryId);
    mDegreeTxt->SetText(builder.mDegree);
    mLimitOverTxt->SetActive(builder.mIsLimitOver);
    mKeymanTxt->SetText(KeymanOf(GameDef::TEAM_KEY_MAN_TYPE_OFFENCE));
    mDefKeymanTxt->SetText(KeymanOf(GameDef::TEAM_KEY_MAN_TYPE_DEFENCE));
    mFeatures->Set(mTeam);
}

// Needs a team from Show(), which therefore has to be called before.
void MatchTeamInfo::ShowTacticsAndFormation(bool showParams, bool isDefaultDeck) {
    mTacticsInfoPi->Show(mTeam, showParams, isDefaultDeck);
    mFComboInfoPi->Show(mTeam, showParams, isDefaultDeck);
}

void MatchTeamInfo::SetCautionIcon(const Builder& builder) {
    Image* signs[] = {mRadar->mInjuryGo, mRadar->mCardGo, mRadar->mPlayerEmptyGo};  // by icon type, from 1 on
    // The panel is reused for other decks, so the signs of the previous one are cleared first.
    for (Image* sign : signs) sign->SetActive(false);

    for (auto& caution : builder.mDeckCautionIconInfos) {
        if (caution->deck_idx != mTeam->deck_index) continue;
        // Type 2, for example, lights signs[1], the card. Types outside 1 to 3 are skipped, so an
        // unknown one from the server does no harm to the array.
        for (int type : caution->icon_type_list)
            if (type >= 1 && type <= int(std::size(signs))) signs[type - 1]->SetActive(true);
    }
}

// When there are several, the last one counts.
String MatchTeamInfo::KeymanOf(int type) const {
    String name;
    for (auto& man : mTeam->keyman_list)
        if (man->type == type && !man->name.empty()) name = man->name;
    // Entries with an empty name don't count, so a team that has nothing else gets the text for no
    // keyman.
    return name.empty() ? T("league_top_no_keyman") : name;
}

// ---- Looks

void DeckChoice::Dress() {
    using namespace engine::kit;
    constexpr float kButton = 60;
    row(node(), {.x = kGap});
    face(mBackBtn, "chevron-left", kButton);
    face(mNextBtn, "chevron-right", kButton);
    say(mDeckNameTxt, 26);
    // With a width of 0 that grows, a long name can't push the arrows out of the row.
    room(*mDeckNameTxt.node(), {.width = 0, .height = kButton, .growX = 1});
}

void TeamRadar::Dress() {
    using namespace engine::kit;
    constexpr float kHeight = 160, kSign = 40, kBetween = 6;
    row(node());
    put(node(), mEvalRaderPi);
    room(*mEvalRaderPi.node(), {.height = kHeight});

    // The signs stand in the upper right corner, as the radar writes its score in the left one.
    Node& signs = box(node(), "Signs");
    // Taken out of the row's layout, the signs lie over the radar and don't narrow it.
    signs.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    // Three signs of 40 and two gaps of 6 make 132, which fits into the radar's height of 160.
    dock(signs, {1, 1}, {}, {kSign, 3 * kSign + 2 * kBetween});
    column(signs, {}, kBetween);
    put(signs, mInjuryGo, mCardGo, mPlayerEmptyGo);
    auto draw = [](auto& sign, const char* icon) {
        sized(sign, kSign, kSign);
        sign->SetColor(kNothing);
        // The signs must not swallow taps meant for the radar beneath them.
        sign->SetCatchesRays(false);
        sign->SetShape({.icon = icon, .iconShare = .8f, .iconColor = kBad});
    };
    draw(mInjuryGo, "medkit");
    draw(mCardGo, "card");
    draw(mPlayerEmptyGo, "user-times");
}

void MatchTitle::Dress() {
    using namespace engine::kit;
    column(node(), {}, 2);
    put(row(box(node())), mDifficultyLbl, mSpecialLbl, mNameTxt);
    put(row(box(node())), mLimitTxt);
    mNameTxt->SetStyle(text(26, kSoft, kCenter, kBold));
    mLimitTxt->SetStyle(text(22, kSoft, kCenter));
}

void MatchStage::Dress() {
    using namespace engine::kit;
    constexpr float kBonus = 38;  // the least height of the bonus, which would give way first where the screen is low
    column(plate(node()), {.top = 12, .bottom = 8}, 4);
    Node& teams = put(column(box(node()), {}, 4), mMatchScore);
    put(row(box(teams)), mChainWinTxt, mGiantKillingGo);
    put(column(box(node())), mBonusInfo, mDeckChoice);
    mMatchScore->Enlarge(kGold);
    say(mBonusInfo, 26, kGold);
    room(*mBonusInfo.node(), {.minHeight = kBonus});
    for (auto* notice : {&mChainWinTxt, &mGiantKillingGo}) say(*notice, 24, kInk);
    // Hidden from the start. Whoever has something to tell switches the notice on, as
    // Scene::ShowBonus() does with the bonus.
    for (Node* notice : {mChainWinTxt.node(), mGiantKillingGo.node(), mBonusInfo.node()}) notice->SetActive(false);
}

void MatchStage::KeepRoomForNotices() {
    constexpr float kTallest = 262;  // with a notice, and a team's name in two lines
    // The parent is the box that Dress() has put around score and notices, so Dress() must have
    // run before this.
    engine::kit::room(*mMatchScore.node()->parent(), {.minHeight = kTallest, .growY = 0});
}

}  // namespace Palvo::Scenes::MatchTop
