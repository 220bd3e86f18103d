// Samples: what each screen of the championship needs to be opened on its own. For a new account the championship takes entries,
// and the extended one is in its final.
#include "model/open/Championship.h"
#include "api/Championship.h"
#include "api/MatchTeam.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace HttpRequest::PvPChampionship;
using namespace Scenes::MatchPvP::TROVEX;

// A made-up drama gets this as its event_emblem_id, since neither result drama below reads an
// event emblem from a reply.
constexpr int kEmblem = 20000001;  // a cup, for the championship

// Entries are read from cs_info and the final from cs_extend_info, two fields of the same kind of
// reply. Mixing the two helpers up would pair an event with the wrong stage.
static Ref<SSvPvPCSInfo> championship() { return fetch(PvPArena::PvPTopRequest::Create())->cs_info; }
static Ref<SSvPvPCSInfo> extendedChampionship() { return fetch(PvPArena::PvPTopRequest::Create())->cs_extend_info; }
static Ref<PvPCSFinalTournamentListResponse> groups() {
    // The list is asked for by event id, so one call of groups() makes two requests in a row: the
    // top first, then the tournaments.
    return fetch(PvPCSFinalTournamentListRequest::Create(extendedChampionship()->event_id));
}

// ---- Entry

SAMPLE(Entry::DivisionSelectDialog::Builder) { builder.mTrovexInfo = championship(); }

SAMPLE(Entry::ConfirmDialog::Builder) {
    builder.mTrovexInfo = championship();
    // Index 1 is the second division, so the reply has to list at least two.
    builder.mEntryDivisionInfo = builder.mTrovexInfo->entry_division_info[1];  // any of them
}

SAMPLE(Entry::ResultDialog::Builder) {
    auto info = championship();
    // The dialog gets the cs_info that answers the entry request, not the one fetched before it.
    // The earlier info only supplies the event id and the id of the first division.
    builder.mTrovexInfo =
        fetch(PvpCsEntryRequest::Create(info->event_id, info->entry_division_info[0]->division_info->id))->cs_info;
}

SAMPLE(LimitOverDialog::Builder) {
    auto info = championship();
    // Relies on the divisions being listed with the strictest limit last. Both limit fields come
    // from this one record, so they describe the same division.
    auto strictest = info->entry_division_info.last();
    builder.mDivisionInfo = strictest->division_info;
    builder.mLimitOverInfo = strictest->limit_over_info;
    builder.mSquad = {info->cur_team_evaluation, info->cur_team_power, info->flag_graph_change};
}

// ---- The final

template <class Builder>
static void fillForFinal(Builder& top) {
    // A template, because the two top pages only need to have members of these names. OverallInfo
    // calls its type mType and so sets its fields itself.
    top.mEventId = extendedChampionship()->event_id;
    top.mSectionType = Final;
}
SAMPLE(Top::Builder) { fillForFinal(builder); }
SAMPLE(ExtendTop::Builder) { fillForFinal(builder); }

SAMPLE(OverallInfo::Builder) {
    builder.mType = OverallInfo::FinalT;
    builder.mEventId = extendedChampionship()->event_id;
    builder.mIsTrovexExtend = true;
}

template <class Builder>
static void fillForGroup(Builder& page) {
    page.mEventId = extendedChampionship()->event_id;
    page.mDivisionInfo = groups()->tournament_divinfo_list[0]->division_info;
}

// Returns the team's group, which also names the prizes.
template <class Builder>
static Ref<PvPCSFinalVoteTournamentResponse> fillForTeam(Builder& window) {
    // Everything below comes from one reply, so the team and the vote info, both at index 0,
    // belong to the same group. Both lists need at least one entry.
    auto group = fetch(PvPCSFinalVoteTournamentRequest::Create({.event_id = extendedChampionship()->event_id}));
    window.mTrovexInfo = group->cs_info;
    window.mDialogTitle = group->cs_info->section_name;
    window.mTeam = group->join_team_list[0];
    window.mVoteInfo = group->vote_info_list[0];
    return group;
}

SAMPLE(Support::Top::Builder) { builder.mEventId = extendedChampionship()->event_id; }
SAMPLE(Support::Tournament::Builder) { fillForGroup(builder); }
SAMPLE(Support::TeamDetailDialog::Builder) {
    // The call fills the four common fields first, and its return value then supplies the prizes
    // without another request.
    builder.mPrizes = fillForTeam(builder)->champ_prize_list;
    builder.mIsVoteTerm = 1;
}

SAMPLE(Watch::DivisionSelectDialog::Builder) {
    builder.mTrovexInfo = extendedChampionship();
    builder.mTournamentInfos = groups()->tournament_divinfo_list;
}
SAMPLE(Watch::TournamentSelectDialog::Builder) {
    builder.mTrovexInfo = extendedChampionship();
    builder.mTournamentInfo = groups()->tournament_divinfo_list[0];
}
SAMPLE(Watch::Tournament::Builder) {
    fillForGroup(builder);
    // fillForGroup has to run before this line, because the name is read from the mDivisionInfo
    // that it sets.
    builder.mTournamentName = builder.mDivisionInfo->name;
    builder.mIsTrovexExtend = true;
}
SAMPLE(Watch::TeamDetailDialog::Builder) { fillForTeam(builder); }

// ---- Results

SAMPLE(ResultDrama::Builder) { builder.mEventId = extendedChampionship()->event_id; }
SAMPLE(Support::ResultDrama::Builder) { builder.mEventId = extendedChampionship()->event_id; }

SAMPLE(ResultDrama::Effect::Builder) {
    constexpr int kVictory = 2;  // one of the results that are staged as a victory
    // The builder and the local name refer to the same new object, so the fields set through news
    // reach the drama.
    auto news = builder.mSkitPvPCSInfo = New<SSvSkitPvPCSInfo>();
    news->event_emblem_id = kEmblem;
    news->result_type = kVictory;
    news->phase = extendedChampionship()->section_name;
    news->result = T("event_arena_support_winner");
}

SAMPLE(Support::ResultDrama::Effect::Builder) {
    auto news = builder.mSkitPvPCSFinalVoteResult = New<SSvSkitPvPCSFinalVoteResult>();
    auto tournament = groups()->tournament_divinfo_list[0]->tournament_info_list[0];
    news->tournament_title = tournament->tournament_title;
    news->team_name = tournament->team_name;
    news->emblem_id = tournament->emblem_id;
    news->event_emblem_id = kEmblem;
}

}  // namespace Palvo::Samples
