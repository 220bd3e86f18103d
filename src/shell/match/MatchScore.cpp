/*
 * Shows the two teams of a match with their crests, colours and ranks, and between them the score,
 * or a "versus" before the match is played. The overloads of Show for the two models only gather
 * data into a Builder; the one that takes a Builder decides what is visible. In the arrays of
 * paired elements, 0 is home and 1 is away. Dress builds the layout, and Enlarge changes sizes and
 * colours that Dress has set, so it has to come later.
 */
#include "shell/match/MatchScore.h"

#include "api/ColorDef.h"
#include "api/League.h"
#include "api/MatchTeam.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "model/features/MatchModels.h"
#include "shell/match/MatchUtil.h"
#include "ui/Tween.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"
#include "widgets/Signs.h"

WIDGET(Palvo::Scenes::MatchResult::MatchScore)

namespace Palvo::Scenes::MatchResult {

using namespace HttpRequest;
using MatchTop::GameEvent;
using Shared::Match::SceneMode;
using enum SceneMode;

// A rank of 0 hides the whole element, an old rank of 0 only the sign for up or down. So Set(3, 5)
// shows the third place with the sign, and Set(3, 0) shows it without.
void Rank::Set(int rank, int rankOld) {
    SetActive(rank > 0);
    mRankText->SetText(T("league_top_rank", LanguageExtentions::ConvertNumberToOrderFormat(rank)));
    mUpDownSp->Set(rank, rankOld);
    mUpDownSp->SetActive(rankOld > 0);
}

void Rank::SetColor(Color color) { mRankText->SetColor(color); }

void Rank::Dress() {
    using namespace engine::kit;
    arrange<HorizontalLayoutGroup>(node(), {}, 4, TextAlign::MiddleCenter);
    mRankText->SetStyle(text(24, kFaint, TextAlign::MiddleCenter, kBold));
    room(*mUpDownSp.node(), {.width = 28, .height = 28});
}

// ---- What is known of a match

namespace {

// Leaves out goals and ranks, as each model has them in a different place. The callers add them.
MatchScore::Side sideOf(const SSvMatchTeam& team) {
    return {.name = team.name, .emblem = team.emblem_country_id, .color = team.team_color};
}

// The rank of a team before the match: from one of several tables, from the only one, or 0 where matches have no table.
int rankOf(const MatchTopModel& match, const SSvMatchTeam& team) {
    // Stays null where no table is searched, which gives the rank 0 and so hides the rank.
    Ref<SSvLeagueTeamRanking> row;
    switch (match.sceneMode) {
        case SpClubLeague:
        case SpClubFinalLeague:
        case SpNationalLeague:
        case SpNationalFinalLeague:
        case DEvazadZevazaQualify:
            row = Shared::MatchUtil::GetLeagueTeamRanking(match.multiLeagueRankingList, team.is_own, team.npc_team_id);
            break;
        // These modes are listed so that they don't reach the default case, where a game event of
        // League would make them search teamRankingList.
        case SpClubFinalCup:
        case SpNationalFinalCup:
        case EventTower:
        case NpcArenaDaily:
        case NpcArenaEvent:
        case EventTrialTower: break;
        default: {
            // The Challenge Cup (LoserLeague) has a table, whatever its match is opened as.
            bool hasTable = match.sceneMode == LoserLeague || match.gameEvent == GameEvent::League;
            if (hasTable) row = Shared::MatchUtil::GetLeagueTeamRanking(match.teamRankingList, team.is_own, team.npc_team_id);
        }
    }

    return row ? row->rank : 0;
}

}  // namespace

// The goals keep the defaults of Side, as they are only shown once isPlayed is true.
void MatchScore::Show(const MatchTopModel& match) {
    Builder shown = {.home = sideOf(*match.teamInfoHome),
        .away = sideOf(*match.teamInfoAway),
        .isPlayed = false,
        .event = match.gameEvent,
        .mode = match.sceneMode,
        .notices = match.notifications};
    shown.home.rank = rankOf(match, *match.teamInfoHome);
    shown.away.rank = rankOf(match, *match.teamInfoAway);
    Show(shown);
}

// Passes no notices, since those are shown only before a match.
void MatchScore::Show(const MatchResultModel& match) {
    Builder shown = {.home = sideOf(*match.teamInfoHome),
        .away = sideOf(*match.teamInfoAway),
        .isPlayed = true,
        .event = match.gameEvent,
        .mode = match.sceneMode};

    auto addResult = [&](Side& side, const SSvMatchTeam& team, const SSvMatchResultTeamStats& stats) {
        side.goals = stats.goal;
        side.goalsPk = stats.goal_pk;
        // Here the ranks come with the team itself, so no table is searched. For other events they
        // keep the defaults of Side.
        if (match.gameEvent == GameEvent::League) {
            side.rank = team.rank;
            side.rankOld = team.rank_old;
        }
    };
    addResult(shown.home, *match.teamInfoHome, *match.teamStatsHome);
    addResult(shown.away, *match.teamInfoAway, *match.teamStatsAway);

    Show(shown);
}

// ---- How it is shown

void MatchScore::Show(const Builder& match) {
    const Side* sides[] = {&match.home, &match.away};
    bool isPvp = match.mode == PvPArena || match.mode == PvPCSQualifyPre || match.mode == PvPCSQualifyLast ||
                 match.mode == PvPFriend || match.mode == PvPEventCCT;
    // The notices take the place of the ranks: when they show, showsRanks below is false.
    bool hasNotices = match.mode == EventTower && !match.isPlayed && !match.notices.empty();
    bool isPvpResult = isPvp && match.isPlayed;  // shows the ranks, if it knows any, in a cup as well
    // A cup match in PvPArena has no ranks before it is played, but may show them in its result. A
    // cup match outside the PvP modes shows none at either time.
    bool showsRanks = !hasNotices && (match.event != GameEvent::Cup || isPvpResult);
    bool showsOldRanks = match.isPlayed && match.event != GameEvent::Star;  // in the star challenge, nobody moves up or down

    for (int i : {0, 1}) {
        mEmblemPI[i]->SetInfo(sides[i]->emblem, ShowsFlags(match.mode));
        mIcon[i]->SetActive(match.mode == PvPEventCCT);
        mTeamName[i]->SetText(sides[i]->name);
        mImage[i]->SetColor(ColorDef::GetUniformColor(sides[i]->color));
        // Hiding works through zeros. The result of a star challenge with rank 4 and old rank 6
        // becomes Set(4, 0): the rank without a sign.
        mRank[i]->Set(showsRanks ? sides[i]->rank : 0, showsOldRanks ? sides[i]->rankOld : 0);
    }

    mScoreLabel->SetText(
        match.isPlayed ? T("league_result_game_score", match.home.goals, match.away.goals) : T("league_top_versus"));

    // A match of a league has no shoot-out, unless it is played against another user.
    bool mayHavePk = match.isPlayed && (match.event != GameEvent::League || isPvp);
    bool isDraw = match.home.goals == match.away.goals;
    // A 1:1 with 4:3 on penalties shows the second score. A 2:1 doesn't, nor does a 1:1 with 0:0
    // on penalties, which counts as no shoot-out.
    bool hasPk = mayHavePk && isDraw && (match.home.goalsPk > 0 || match.away.goalsPk > 0);
    mPKScoreLabel->SetActive(hasPk);
    mPKScoreLabel->SetText(
        T("league_result_pk_label") + " " + T("league_result_game_score", match.home.goalsPk, match.away.goalsPk));

    mFeverTime->SetActive(hasNotices);
    mFeverTime->SetText(String::join("\n", match.notices));
}

// Overrides what Show has decided, until the next Show. True also brings back a rank that was
// hidden because it is 0.
void MatchScore::SetActiveRankPanel(bool isActive) {
    for (auto& rank : mRank) rank->SetActive(isActive);
}

void MatchScore::Enter() {
    constexpr Vec3 kNear = {1.8f, 1.8f, 1}, kThere = {1, 1, 1};
    constexpr float kFlight = .25f;  // seconds that a part takes to its place
    constexpr float kStep = .12f;    // seconds from the start of one part to that of the next
    float delay = 0;
    for (Node* part : {&mEmblemPI[0]->node(), &mEmblemPI[1]->node(), &mScoreLabel->node()}) {
        TweenScale::Get(*part, "Enter", kNear, kThere).FromTo(kNear, kThere, kFlight, delay, TweenBase::EaseType::BackOut);
        // Fades in within half the flight, so that the part is fully visible while it still
        // shrinks.
        TweenAlpha::Get(*part, "Enter", 0, 1).FromTo(0, 1, kFlight / 2, delay);
        delay += kStep;
    }
}

// Half of the bar's height of 8, which makes its ends round. Enlarge sets the shape anew and needs
// the same value.
static constexpr float kBarRound = 4;  // the radius at the ends of a team's colour bar

// The three boxes ask for 230, 174 and 230 in width, besides gaps and margins, and can shrink to
// 120, 150 and 120. Spare width goes to the sides, as the middle doesn't grow.
void MatchScore::Dress() {
    using namespace engine::kit;
    constexpr float kEmblem = 96, kIcon = 36, kSide = 230;
    card(node());
    row(node(), {.x = kMargin, .y = 16}, 4);

    Node& home = column(box(node(), "Home"), {}, 6);
    Node& middle = column(box(node(), "Score"), {}, 6);
    Node& away = column(box(node(), "Away"), {}, 6);

    for (int i : {0, 1}) {
        Node& side = i ? away : home;
        // Both sides are equally high, so that the crests stand level.
        room(side, {.width = kSide, .minWidth = 120, .growX = 1, .growY = 0});
        Node& crest = put(row(box(side, "Crest")), mEmblemPI[i], mIcon[i]);
        // The row takes the full width of its side, as the sign of the cup event is docked to the
        // row's edge, not to that of the crest.
        room(crest, {.growX = 1});
        sized(mEmblemPI[i], kEmblem, kEmblem);

        // The sign of a cup event stands at the outer edge, so that the crest stays in the middle.
        constexpr Vec2 kNoOffset = {};
        // Left for home and right for away, at half the height.
        Vec2 outerEdge = {i ? 1.f : 0.f, .5f};
        // Without SetIgnoreLayout, the row would give the sign a place of its own beside the
        // crest.
        dock(*mIcon[i].node(), outerEdge, kNoOffset, {kIcon, kIcon}).GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
        paint(*mIcon[i].node(), kNothing, {.icon = "trophy", .iconShare = 1, .iconColor = kGold});
        put(row(box(side, "Strip")), mImage[i]);
        mImage[i]->SetShape({.radius = kBarRound});
        sized(mImage[i], kEmblem, 8);
        put(side, mTeamName[i], mRank[i]);
        mTeamName[i]->SetStyle(text(26, kInk, kCenter, kBold));
    }

    put(middle, mScoreLabel, mPKScoreLabel, mFeverTime);
    say(mScoreLabel, 64, kInk);
    say(mPKScoreLabel, 22, kInk);
    mFeverTime->SetStyle(text(22, kFaint, kCenter, kBold));
    room(middle, {.width = 174, .minWidth = 150, .growX = 0});
}

// Only the colour of the score is up to the caller. The boxes and their order stay as Dress made
// them.
void MatchScore::Enlarge(Color scoreColor) {
    using namespace engine::kit;
    constexpr float kEmblem = 120;
    plate(node(), kNothing);
    for (int i : {0, 1}) {
        // The crest grows from 96 to 120, while the colour bar below keeps its width of 96.
        sized(mEmblemPI[i], kEmblem, kEmblem);
        mImage[i]->SetShape({.radius = kBarRound, .border = 1, .borderColor = kTeamEdge});
        mTeamName[i]->SetColor(kWhite);
        mRank[i]->SetColor(kSoft);
    }
    shout(mScoreLabel, 72, scoreColor);
    say(mPKScoreLabel, 22, kGold);
    mFeverTime->SetColor(kSoft);
}

}  // namespace Palvo::Scenes::MatchResult
