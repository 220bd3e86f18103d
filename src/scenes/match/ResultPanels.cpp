#include "scenes/match/ResultPanels.h"

#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MatchModel.h"
#include "api/MatchTeam.h"
#include "engine/Format.h"
#include "engine/Map.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Palette.h"
#include "engine/ui/Table.h"
#include "model/ext/Lookups.h"
#include "model/features/MatchModels.h"
#include "scenes/match/ResultFlow.h"
#include "shell/match/MatchUtil.h"
#include "ui/Moves.h"

namespace Palvo::Scenes::MatchResult {

using namespace HttpRequest;

void ManOftheMatch::Set(const MatchResultModel& match) {
    constexpr int kHome = 1;
    auto& best = match.momPlayer;
    SetActive(bool(best));
    if (!best) return;
    bool isHome = best->team_side == kHome;
    bool isNational = ShowsFlags(match.sceneMode);
    auto& scores = isHome ? match.playerScoreListHome : match.playerScoreListAway;
    auto* score = scores.find([&](auto& one) { return one->pos_id == best->pos_id && one->pos_idx == best->pos_idx; });
    auto nickname = GetNickname(best->synonym_id);
    auto& team = isHome ? match.teamInfoHome : match.teamInfoAway;
    mEmblemPi->SetInfo(team->emblem_country_id, isNational, team->is_emblem_outline == 1);
    mNameTxt->SetText((nickname ? nickname->name + " " : String("")) + (score ? (*score)->name : best->name));
    mPosIconPi->SetPosDetail(best->pos_id);
    mEvalPtTxt->SetText(score ? Format::text("{0:f1}", float((*score)->score) / 10) : String(""));
}

void ResultHistoryCell::SetHistory(const SSvMatchResultHistory& event) {
    mTimeTxt->SetText(T("league_result_time", event.time));
    mHomeTxt->SetText(event.team_side == 1 ? event.name : String(" "));
    mAwayTxt->SetText(event.team_side == 2 ? event.name : String(" "));
    mHomeSp->Set(event.team_side == 1 ? event.type : 0);
    mAwaySp->Set(event.team_side == 2 ? event.type : 0);
    (event.team_side == 1 ? mAwaySp : mHomeSp)->SetColor(palette::kNothing);  // only keeps the columns in line
}

void ResultHistory::Show(const Array<Ref<SSvMatchResultHistory>>& history) {
    mNoItemWarningGo->SetActive(history.empty());
    for (auto& event : history) mPrefabGo.Clone()->SetHistory(*event);
}

// ---- How it has ended

void ResultEffect::Announce(int outcome) {
    constexpr const char* kWords[] = {"league_result_win", "league_result_lose", "league_result_draw"};
    constexpr float kDelay = .2f;
    if (outcome < Won || outcome > Drawn) return;
    for (int i = 0; i < mWords.size(); ++i) {
        mWords[i]->SetText(T(kWords[i]));
        mWords[i]->SetActive(i + Won == outcome);
    }
    DaskExtensions::AlphaIn(node(), kDelay);
}

void Scorers::Set(const Array<Ref<HttpRequest::SSvMatchResultHistory>>& history) {
    using PALVO::Server::Define::GameDef;
    auto goals = history.where([](auto& event) {
        return event->type == GameDef::MATCH_PLAYHISTORY_TYPE_GOAL && event->phase != GameDef::MATCH_PLAYHISTORY_PHASE_PKMATCH;
    });
    SetActive(!goals.empty());
    for (int side : {0, 1}) {
        Map<String, String> minutes;
        for (auto& goal : goals)
            if (goal->team_side == side + 1)
                minutes[goal->name] = minutes[goal->name] + " " + T("league_result_time", goal->time);
        Array<String> lines(0);
        for (auto& [name, times] : minutes) lines.add(name + times);
        mNames[side]->SetText(lines.empty() ? String(" ") : String::join("\n", lines));
    }
}

void ResultStage::Show(const MatchResultModel& match, bool announcesOutcome) {
    ShowDifficulty(*mDifficultLbl, match);
    mMatchTtlTxt->SetText(Shared::MatchUtil::GetMatchName(match));

    mResultEffect->SetActive(false);
    if (announcesOutcome) mResultEffect->Announce(match.matchResult);

    mMatchScore->Show(match);
    if (IsPvP(match.sceneMode)) mMatchScore->SetActiveRankPanel(false);
    mScorers->Set(match.historyList);
}

// ---- Looks

constexpr float kSign = 36, kTime = 84, kColumnGap = 8;

void ResultHistoryTitles::Dress() {
    using namespace engine::kit;
    tableRow(node(),
        {{.element = mHomeLblTxt, .align = kLeft}, {mTimeLblTxt, kTime + 2 * (kSign + kColumnGap)},
            {.element = mAwayLblTxt, .align = kRight}},
        kHeadings);
}

void ResultHistoryCell::Dress() {
    using namespace engine::kit;
    tableRow(node(), {{.element = mHomeTxt, .align = kLeft}, {mHomeSp, kSign}, {mTimeTxt, kTime}, {mAwaySp, kSign},
                         {.element = mAwayTxt, .align = kRight}});
    sized(mHomeSp, kSign, kSign);
    sized(mAwaySp, kSign, kSign);
}

void ResultEffect::Dress() {
    using namespace engine::kit;
    const Color colors[] = {kGold, kAccent, kSoft};
    column(node());
    for (int i = 0; i < mWords.size(); ++i) {
        shout(mWords[i], 104, colors[i]);
        room(*mWords[i].node(), {.height = 124, .minHeight = 124, .growX = 1});
    }
}

void ResultStage::Dress() {
    using namespace engine::kit;
    column(plate(node()), {.top = 12, .bottom = 16}, 2);
    put(row(box(node())), mDifficultLbl, mMatchTtlTxt);
    put(column(box(node()), {}, 2), mResultEffect, mMatchScore, mScorers);
    mMatchTtlTxt->SetStyle(text(26, kSoft, kCenter, kBold));
    mMatchScore->Enlarge(kSoft);
}

void Scorers::Dress() {
    using namespace engine::kit;
    row(node(), {.x = kMargin}, kMargin, TextAlign::UpperCenter);
    for (int side : {0, 1}) {
        mNames[side]->SetStyle(text(26, kWhite, side ? TextAlign::UpperRight : TextAlign::UpperLeft, kBold));
        room(*mNames[side].node(), {.minWidth = 100, .growX = 1, .growY = 1});
    }
}

}  // namespace Palvo::Scenes::MatchResult
