// The competition around a match: all its games, how it stands, and what it pays.
#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/League.h"
#include "api/MasterMatch.h"
#include "api/MatchSpClub.h"
#include "api/MatchSpNational.h"
#include "api/MatchTeam.h"
#include "api/ZIzavMatch.h"
#include "engine/ui/Table.h"
#include "model/BaseData.h"
#include "model/ext/Numbers.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/match/RankTeamCell.h"
#include "scenes/match/RewardList.h"
#include "scenes/match/TournamentList.h"
#include "shell/match/MatchScore.h"
#include "shell/match/MatchUtil.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Words.h"
#include "widgets/CursorSet.h"
#include "widgets/Emblem.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::MatchOverallInfo {
namespace {

using namespace HttpRequest;
using MatchResult::MatchScore;
using Shared::Logo;
using PALVO::Server::Define::GameDef;
using enum SceneMode;

// Shows three tabs about one competition, fed either by the model of a match still to be played or
// by that of its result. Whichever the builder holds decides, through isPlayed(), the data, the
// title and the name of the first tab. Show() fills the content of all tabs up front, and
// SelectTab() then only switches what is active. The second tab is a table or a bracket depending
// on isCup(), which also chooses between cupId and leagueId for the logo and the rewards.
struct Competition : Component {
    ELEMENT(Logo, mIconPi);
    ELEMENT(Label, mTitleTxt);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Competition, mCompetition, top);
    ELEMENT(Shared::RadioBtn, mThreeTabBtnPi, top);
    ELEMENT(Label, mListTitle, top);
    ELEMENT(RankTitles, mRankTitles, top);
    ELEMENT(List<MatchScore>, mAllGameList, text("league_info_no_game"), icon("futbol-o"));
    ELEMENT(List<RankTeamCell>, mRankTeamList, text("league_info_no_ranking"), icon("list-ol"));
    ELEMENT(ScrollRect, mTournamentScroll);
    // Lies within the scroll view, so SelectTab() needs to switch only that parent.
    ELEMENT(TournamentList, mTournamentList, in(mTournamentScroll));
    ELEMENT(List<RewardCell>, mRewardList, icon("gift"));
};

// SelectTab() compares the number it gets from the radio buttons with these, so their order must
// stay that of the labels in Show().
enum Tab { Games, Standings, RewardTab };

class Scene : public Screen<Builder, View> {
    bool isPlayed() const { return bool(mBuilder->mResultModel); }
    // Without a result model, mTopModel is dereferenced unchecked, so the builder must carry one
    // of the two. The cast gives both branches a common type, and a reference comes out, not a
    // copy.
    const MatchModelData& data() const {
        return isPlayed() ? static_cast<const MatchModelData&>(*mBuilder->mResultModel) : *mBuilder->mTopModel;
    }
    SceneMode mode() const { return isPlayed() ? mBuilder->mResultModel->sceneMode : mBuilder->mTopModel->sceneMode; }
    GameEvent event() const { return isPlayed() ? mBuilder->mResultModel->gameEvent : mBuilder->mTopModel->gameEvent; }
    // The final cups and the crowns count as cups by their mode alone. The event is asked only in
    // the normal mode, so a cup event in LoserLeague would be treated as a league.
    bool isCup() const {
        return mode() == SpClubFinalCup || mode() == SpNationalFinalCup || mode() == DEvazadCrowns ||
               mode() == DEvazadZevazaFinalCup || (mode() == SceneMode::Normal && event() == GameEvent::Cup);
    }
    bool isNational() const { return IsSpNational(mode()); }

    void Load() override { AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }

    void Show() override {
        using Shared::MatchUtil::GetMatchName;
        mView->mCompetition->mTitleTxt->SetText(
            isPlayed() ? GetMatchName(*mBuilder->mResultModel) : GetMatchName(*mBuilder->mTopModel));
        ShowLogo();
        mView->mThreeTabBtnPi->SetBtns(
            {T(isPlayed() ? "league_info_match_result_tab" : "league_info_match_program_tab"),
                T(isCup() ? "league_info_tournament_label" : "league_info_ranking_tab"), T("league_info_reward_tab")},
            bind(this, &Scene::SelectTab));
        ShowGames();
        ShowStandings();
        ShowRewards();
        SelectTab(Games);
    }

    void SelectTab(int tab) {
        // At most one of the two is true, and neither outside the standings tab. In a league the
        // bracket, which ShowStandings() never fills there, thus stays hidden.
        bool isTable = tab == Standings && !isCup();
        bool isTree = tab == Standings && isCup();
        String title = titleOfList(tab);
        mView->mListTitle->SetText(title);
        mView->mListTitle->SetActive(!title.empty());
        mView->mAllGameList->SetActive(tab == Games);
        mView->mRankTitles->SetActive(isTable);
        mView->mRankTeamList->SetActive(isTable);
        mView->mTournamentScroll->SetActive(isTree);
        mView->mRewardList->SetActive(tab == RewardTab);
    }

    // The games need no title, and the tables of groups have the groups' names.
    String titleOfList(int tab) const {
        if (tab == RewardTab) return T("league_info_reward");
        if (tab == Games) return "";
        // The crowns also pass isCup(), so they must be asked for first, or the general label
        // would replace the name of the block.
        if (mode() == DEvazadCrowns) return data().blockName;
        if (isCup()) return T("league_info_tournament_label");
        return data().multiLeagueRankingList.empty() ? T("league_info_ranking_tab") : String("");
    }

    // The base data names the pictures of some competitions; those of the others go by the id.
    void ShowLogo() {
        Logo& logo = *mView->mCompetition->mIconPi;
        int id = isCup() ? data().cupId : data().leagueId;
        // An id without a row in the base data gives an empty name instead of a null access.
        auto emblemIn = [](const auto& row) { return row ? row->emblem_name : String(""); };

        // Must be tested before the mode: a national cup such as SpNationalFinalCup isn't Normal
        // either, and the next branch would look for its logo by id.
        if (isNational()) LoadAsync(logo, AbName::Icon::SpImgName(emblemIn(BaseData::MatchSpNationalCup().get(id))));
        else if (mode() != SceneMode::Normal) logo.SetInfo(id, logoType());
        else if (isCup()) LoadAsync(logo, AddPngSuffix(emblemIn(BaseData::MatchCup().get(id))));
        else LoadAsync(logo, AddPngSuffix(emblemIn(BaseData::MatchLeague().get(id))));
    }

    // Asked only for modes that ShowLogo() doesn't serve from the base data. A mode without a case
    // of its own, such as SpClubFinalCup, gets the logo of SpClub.
    Logo::Type logoType() const {
        switch (mode()) {
            case LoserLeague: return Logo::SpLoser;
            case DEvazad: return Logo::DEvazad;
            case DEvazadCrowns: return Logo::DEvazadCrowns;
            case DEvazadZevazaQualify:
            case DEvazadZevazaFinalCup: return Logo::DEvazadZevaza;
            default: return Logo::SpClub;
        }
    }

    // ---- The games of the day

    void ShowGames() {
        mView->mAllGameList.Show(data().matchingList, bind(this, [this](MatchScore& row, SSvMatchTeamMatching& game) {
            // Penalty goals are passed on only if the shoot-out was the last phase. Otherwise both
            // sides get 0, whatever the fields hold.
            bool hasPk = game.last_phase == GameDef::MATCH_PLAYHISTORY_PHASE_PKMATCH;
            row.Show({.home = sideOf(game.team_idx_h, game.goal_h, hasPk ? game.goal_pk_h : 0),
                .away = sideOf(game.team_idx_a, game.goal_a, hasPk ? game.goal_pk_a : 0),
                .isPlayed = isPlayed(),
                .event = event(),
                .mode = mode()});
        }));
    }

    MatchScore::Side sideOf(int place, int goals, int goalsPk) const {
        auto team = data().joinTeamList.get(place);
        // With no team at this place the whole side stays at its defaults, and the goals are
        // dropped too.
        if (!team) return {};
        MatchScore::Side side{.name = team->team_name,
            .emblem = team->emblem_country_id,
            .color = team->team_color,
            .goals = goals,
            .goalsPk = goalsPk};
        if (event() == GameEvent::League) {
            side.rank = team->rank;
            // The earlier rank is passed on only after the match; before it, 0 stands in.
            side.rankOld = isPlayed() ? team->rank_old : 0;
        }
        return side;
    }

    // ---- How it stands

    void ShowStandings() {
        if (isCup()) return ShowTournament();
        mRows = Array<RankTeam>(0);
        auto addTable = [this](const Array<Ref<SSvLeagueTeamRanking>>& teams) {
            // The place is the index within one table and starts again at 0 for the next. Two
            // groups of four teams give ten rows: a heading, places 0 to 3, a heading, places 0 to
            // 3.
            for (int place = 0; place < teams.size(); ++place) mRows.add({.team = teams[place], .place = place});
        };
        addTable(data().teamRankingList);
        for (auto& group : data().multiLeagueRankingList) {
            // Index 1 gives 'A' + 1 - 1 = 'A', and 3 gives 'C'. Only 1 to 26 lead to letters.
            char letter = char('A' + group->league_idx - 1);  // indices count from 1
            mRows.add({.group = T("league_info_team_ranking", String(std::string(1, letter)))});
            addTable(group->team_ranking_list);
        }
        engine::kit::asTable(*mView->mRankTeamList);
        // Must stay last, because the rows and the table layout have to be ready when the callback
        // shows them.
        mView->mRankTitles->Begin(bind(this, &Scene::ChangeListType));  // calls ChangeListType() at once
    }

    void ChangeListType(int columnSet) {
        // Stored before the list is touched: the row callback reads it from the scene, so a
        // refresh draws the new columns without a new callback.
        mColumnSet = columnSet;

        // Among groups, the user keeps his place in the list. A single table begins at its top again.
        bool hasGroups = !data().multiLeagueRankingList.empty();
        // On the first call the list is still empty, so grouped tables go on to Show() as well,
        // which hands over the rows.
        if (hasGroups && mView->mRankTeamList->count() > 0) return mView->mRankTeamList->Refresh();

        mView->mRankTeamList.Show(
            mRows, bind(this, [this](RankTeamCell& row, RankTeam& team) { row.Setup(team, mColumnSet, isNational()); }));
    }

    void ShowTournament() {
        // Crowns consists of blocks, of which only the club's own is shown. Some of its teams have a bye in the first round.
        bool isCrowns = mode() == DEvazadCrowns;
        auto& results = data().tournamentResults;
        mView->mTournamentList->Show({.teams = data().joinTeamList,
            .results = isCrowns ? TournamentList::BlockOf(results, data().tournamentBlockList, data().viewBlock) : results,
            .mHasSeeds = isCrowns});
    }

    // ---- What it pays

    void ShowRewards() {
        PayingCompetition competition{.mode = mode(),
            .event = event(),
            .id = isCup() ? data().cupId : data().leagueId,
            .mRanknum = data().teamRankingList.size(),
            .mIsGainFirstTopPrize = data().isGainFirstPrize == 1};
        auto& groups = data().multiLeagueRankingList;
        // With groups, the number of ranks is the size of the first group, which stands for the
        // others: two groups of 4 give 4, not 8.
        if (!groups.empty()) competition.mRanknum = groups[0]->team_ranking_list.size();

        // Some prizes are paid only once: notes which of them the club has had.
        auto noteReceivedPrizes = [&competition](auto& info) {
            // Overwrites the flag taken from data() above. Should both records below exist, the
            // national one is read last and wins.
            competition.mIsGainFirstTopPrize = info->is_gain_first_prize_fchamp == 1;
            competition.mIsGainFirstQPassPrize = info->is_gain_first_prize_qpass == 1;
        };
        if (data().spClubCupInfo) noteReceivedPrizes(data().spClubCupInfo);
        if (isNational() && data().country) {
            noteReceivedPrizes(data().country);
            competition.mCountry = data().country->country;
        }
        mView->mRewardList.Show(RewardsOf(competition), unbound([](RewardCell& row, Reward& reward) { row.Show(reward); }));
    }

    // MatchTop opens anew, and gets back the instruction and the deck that the user had chosen on it.
    void OnBack2PreviousScene() override {
        constexpr int kNoDeck = -1;
        // Null if the previous scene isn't MatchTop, for instance when the match result has opened
        // this page; then nothing is handed back.
        if (auto* before = BuilderFromPreviousScene<MatchTop::Builder>()) {
            before->mSelectedInstructionID = mBuilder->mSetPrevID;
            // Without a deck to hand back, the one that MatchTop's builder already holds is kept.
            if (mBuilder->mActiveDeckId != kNoDeck) before->mActiveDeckId = mBuilder->mActiveDeckId;
        }
        Screen::OnBack2PreviousScene();
    }

    // Kept in the scene because a single table is shown anew from them at each change of columns.
    Array<RankTeam> mRows = Array<RankTeam>(0);
    int mColumnSet = 0;  // which columns the tables show
};

SCREEN("Prefabs/Match/match_former_information", .footer = false, .menu = false, .canTopUp = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchOverallInfo
