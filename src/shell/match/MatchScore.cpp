#include "shell/match/MatchScore.h"

#include "api/ColorDef.h"
#include "api/League.h"
#include "api/MatchTeam.h"
#include "engine/T.h"
#include "engine/ui/Label.h"
#include "engine/ui/Skin.h"
#include "model/features/MatchModels.h"
#include "shell/match/MatchUtil.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"
#include "widgets/Signs.h"

WIDGET(Palvo::Scenes::MatchResult::MatchScore)

namespace Palvo::Scenes::MatchResult {

using namespace HttpRequest;
using MatchTop::GameEvent;
using Shared::Match::SceneMode;
using enum SceneMode;

void Rank::Set(int rank, int rankOld) {
    SetActive(rank > 0);
    mRankText->SetText(T("league_top_rank", LanguageExtentions::ConvertNumberToOrderFormat(rank)));
    mUpDownSp->Set(rank, rankOld);
    mUpDownSp->SetActive(rankOld > 0);
}

void Rank::Dress() {
    using namespace engine::skin;
    arrange<HorizontalLayoutGroup>(node(), {}, 4, TextAlign::MiddleCenter);
    mRankText->SetStyle(text(24, kFaint, TextAlign::MiddleCenter, true));
    room(*mUpDownSp.node(), 28, 28);
}

// ---- What is known of a match

namespace {

bool isNational(SceneMode mode) { return (mode >= SpNationalLeague && mode <= SpNationalFinalCup) || mode == StarNationalMatch; }

MatchScore::Side sideOf(const SSvMatchTeam& team) { return {team.name, team.emblem_country_id, team.team_color}; }

int rankOf(const MatchTopModel& match, const SSvMatchTeam& team) {
    Ref<SSvLeagueTeamRanking> row;
    switch (match.sceneMode) {
        case SpClubLeague:
        case SpClubFinalLeague:
        case SpNationalLeague:
        case SpNationalFinalLeague:
        case DEvazadZevazaQualify:
            row = Shared::MatchUtil::GetLeagueTeamRanking(match.multiLeagueRankingList, team.is_own, team.npc_team_id);
            break;
        case SpClubFinalCup:
        case SpNationalFinalCup:
        case EventTower:
        case NpcArenaDaily:
        case NpcArenaEvent:
        case EventTrialTower: break;
        default:
            if (match.sceneMode != LoserLeague && match.gameEvent != GameEvent::League) break;
            row = Shared::MatchUtil::GetLeagueTeamRanking(match.teamRankingList, team.is_own, team.npc_team_id);
    }
    return row ? row->rank : 0;
}

}  // namespace

void MatchScore::Show(const MatchTopModel& match) {
    Builder shown{
        sideOf(*match.teamInfoHome), sideOf(*match.teamInfoAway), false, match.gameEvent, match.sceneMode, match.notifications};
    shown.home.rank = rankOf(match, *match.teamInfoHome);
    shown.away.rank = rankOf(match, *match.teamInfoAway);
    Show(shown);
}

void MatchScore::Show(const MatchResultModel& match) {
    Builder shown{sideOf(*match.teamInfoHome), sideOf(*match.teamInfoAway), true, match.gameEvent, match.sceneMode, {}};
    auto played = [&](Side& side, const SSvMatchTeam& team, const SSvMatchResultTeamStats& stats) {
        side.goals = stats.goal, side.goalsPk = stats.goal_pk;
        if (match.gameEvent == GameEvent::League) side.rank = team.rank, side.rankOld = team.rank_old;
    };
    played(shown.home, *match.teamInfoHome, *match.teamStatsHome);
    played(shown.away, *match.teamInfoAway, *match.teamStatsAway);
    Show(shown);
}

// ---- How it is shown

void MatchScore::Show(const Builder& match) {
    const Side* sides[] = {&match.home, &match.away};
    bool isPvp = match.mode == PvPArena || match.mode == PvPCSQualifyPre || match.mode == PvPCSQualifyLast ||
                 match.mode == PvPFriend || match.mode == PvPEventCCT;
    bool hasRanks = match.event != GameEvent::Cup || (isPvp && match.isPlayed);
    bool hasNotices = match.mode == EventTower && !match.isPlayed && !match.notices.empty();
    for (int i : {0, 1}) {
        mEmblemPI[i]->SetInfo(sides[i]->emblem, isNational(match.mode));
        mTeamName[i]->SetText(sides[i]->name);
        mImage[i]->SetColor(ColorDef::GetUniformColor(sides[i]->color));
        mRank[i]->Set(hasRanks && !hasNotices ? sides[i]->rank : 0,
            match.isPlayed && match.event != GameEvent::Star ? sides[i]->rankOld : 0);
    }
    mScoreLabel->SetText(
        match.isPlayed ? T("league_result_game_score", match.home.goals, match.away.goals) : T("league_top_versus"));
    // A league has no shoot-out.
    bool hasPk = match.isPlayed && match.home.goals == match.away.goals && (match.home.goalsPk > 0 || match.away.goalsPk > 0) &&
                 (match.event != GameEvent::League || isPvp);
    mPKScoreLabel->SetActive(hasPk);
    mPKScoreLabel->SetText(
        T("league_result_pk_label") + " " + T("league_result_game_score", match.home.goalsPk, match.away.goalsPk));
    mFeverTime->SetActive(hasNotices);
    mFeverTime->SetText(String::join("\n", match.notices));
}

void MatchScore::SetActiveRankPanel(bool isActive) {
    for (auto& rank : mRank) rank->SetActive(isActive);
}

void MatchScore::Dress() {
    using namespace engine::skin;
    constexpr float kEmblem = 96, kSide = 230;
    constexpr auto kMiddle = TextAlign::MiddleCenter, kUpper = TextAlign::UpperCenter;
    auto column = [this](const char* name) -> Node& {
        Node* made = Node::Create(name, &node());
        arrange<VerticalLayoutGroup>(*made, {}, 6, kUpper);
        return *made;
    };
    auto say = [](const engine::ElementBase& label, float size, Color color) {
        label.node()->GetComponent<Label>()->SetStyle(text(size, color, TextAlign::MiddleCenter, true));
    };
    card(node());
    arrange<HorizontalLayoutGroup>(node(), {kGap, kGap, 16, 16}, 4, kMiddle);
    Node &home = column("Home"), &middle = column("Score"), &away = column("Away");
    for (int i : {0, 1}) {
        Node& side = i ? away : home;
        room(side, kSide, -1, 1).SetMin({120, -1});
        Node* crest = Node::Create("Crest", &side);
        arrange<HorizontalLayoutGroup>(*crest, {}, 0, kMiddle);
        mEmblemPI[i].node()->SetParent(crest);
        room(*mEmblemPI[i].node(), kEmblem, kEmblem).SetMin({kEmblem, kEmblem});
        Node* strip = Node::Create("Strip", &side);
        arrange<HorizontalLayoutGroup>(*strip, {}, 0, kMiddle);
        mImage[i].node()->SetParent(strip);
        mImage[i].node()->GetComponent<Image>()->SetShape({.radius = 4});
        room(*mImage[i].node(), kEmblem, 8).SetMin({kEmblem, 8});
        mTeamName[i].node()->SetParent(&side), mRank[i].node()->SetParent(&side);
        say(mTeamName[i], 26, kInk);
    }
    for (auto* label : {&mScoreLabel, &mPKScoreLabel, &mFeverTime}) label->node()->SetParent(&middle);
    say(mScoreLabel, 64, kInk), say(mPKScoreLabel, 26, kBlue), say(mFeverTime, 22, kFaint);
    room(middle, 190, -1, 0).SetMin({150, -1});
}

}  // namespace Palvo::Scenes::MatchResult
