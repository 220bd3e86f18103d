#include "scenes/match/ResultPanels.h"

#include "api/MasterPlayer.h"
#include "api/MatchModel.h"
#include "api/MatchTeam.h"
#include "engine/Format.h"
#include "engine/T.h"
#include "engine/ui/Palette.h"
#include "model/ext/Lookups.h"
#include "model/features/MatchModels.h"
#include "shell/match/MatchUtil.h"

namespace Palvo::Scenes::MatchResult {

using namespace HttpRequest;

void ManOftheMatch::Set(const MatchResultModel& match) {
    constexpr int kHome = 1;
    auto& best = match.momPlayer;
    SetActive(bool(best));
    if (!best) return;
    bool isHome = best->team_side == kHome, isNational = ShowsFlags(match.sceneMode);
    auto& scores = isHome ? match.playerScoreListHome : match.playerScoreListAway;
    auto* score = scores.find([&](auto& one) { return one->pos_id == best->pos_id && one->pos_idx == best->pos_idx; });
    auto nickname = GetNickname(best->synonym_id);
    mEmblemPi->SetInfo((isHome ? match.teamInfoHome : match.teamInfoAway)->emblem_country_id, isNational);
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

}  // namespace Palvo::Scenes::MatchResult
