// The bracket of one group: to vote for one of its teams, or only to watch.
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/PvPChampionship.h"
#include "framework/scene/Manager.h"
#include "scenes/championship/Bracket.h"
#include "scenes/pvp/Modes.h"
#include "scenes/pvp/TimedScreen.h"
#include "shell/Webview.h"
#include "widgets/Banner.h"

namespace Palvo::Scenes::MatchPvP::TROVEX {
namespace {

using namespace HttpRequest::PvPChampionship;

// Both scenes below share this view, so it has parts that one of them hides: the voting scene uses
// neither mRadio2BtnPi nor the play-off list.
struct View : DaskExtensions::ViewBase {
    ELEMENT(SectionTitle, mSection, top);
    ELEMENT(Shared::Banner, mImgBanner, top, span(.5f), tall(108));
    ELEMENT(Button, mInfoBtnPi, text("trovex_info_btn"), top, span(.46f));
    ELEMENT(Shared::RadioBtn, mRadio2BtnPi, top);
    ELEMENT(TournamentList64, mPlayoffTournamentList);
    ELEMENT(TournamentList64, mTournamentList);
    ELEMENT(Button, mAllWatchBtnPi, text("support_tournament_all_watch"), filled);
};

// Holds what voting and watching have in common. Load asks for the group and Show draws it through
// UpdateView, where the derived scene sets its own buttons and then calls ShowGroup. ShowGroup
// reads teams() and bracketView() anew, so data or tab must be changed first and drawn afterwards.
// The builder carries what has to last beyond one visit, such as the open window and the place in
// the bracket.
template <class Builder, class Request>
class GroupScene : public TimedScreen<Builder, View> {
protected:
    using Screen = TimedScreen<Builder, View>;
    using Screen::mBuilder, Screen::mView;

    static constexpr int kNoTeam = -1;  // for mDialogTeamIdx

    // The two travel together because a cell needs both: the team from one list and its vote info
    // from the other, matched by team_idx.
    struct Teams {
        TournamentList::Builder bracket;
        VoteInfos voteInfos;
    };
    // Built from mResponseCache at each call, so the caller gets the data of the latest reply. An
    // override has to agree with bracketView(), or teams of one bracket would land in the list of
    // the other.
    virtual Teams teams() const {
        return {{mResponseCache->join_team_list, mResponseCache->tournament_result_list}, mResponseCache->vote_info_list};
    }
    // ShowGroup compares the address of the result with mPlayoffTournamentList, so an override
    // must return one of the two lists of the view itself.
    virtual TournamentList64& bracketView() const { return *mView->mTournamentList; }
    virtual void UpdateView() = 0;
    virtual void OnClickWatch(const TournamentList::NodeData& node) = 0;
    virtual void OpenDialog(const JoinTeam& team, const Ref<PvPCSFinalVoteInfo>& voteInfo) = 0;

    template <class Call>
    Ref<Call> groupRequest() const {
        return Call::Create(
            {.event_id = mBuilder->mEventId, .division = mBuilder->mDivisionInfo->id, .group_idx = mBuilder->mGroupIdx});
    }

    void Load() override {
        // If the user has come here in a circle, the way back leaves out the screens in between.
        Util::SceneStack::AggregationLoop(Builder::kSceneId);
        // Show dereferences the reply without a test, so it must have arrived by then.
        this->AddJob(groupRequest<Request>(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        // Stands before any use of the lists. If it fails, nothing is drawn, and a window noted in
        // mDialogTeamIdx stays noted.
        if (!this->ValidateFirstReply(mResponseCache->home_flg)) return;
        mView->mAllWatchBtnPi->onClick = bind(this, [this] { OpenResults(); });
        UpdateView();

        // Opens the window that was open when the user left.
        int teamIdx = std::exchange(mBuilder->mDialogTeamIdx, kNoTeam);
        // The exchange has already cleared the note, and PrepareWindow sets it again. If team 5
        // was noted but has since left the bracket, OnClickCell opens nothing and the note stays
        // at -1.
        if (teamIdx != kNoTeam) OnClickCell(teamIdx);
    }

    // Puts the new reply in place of the old one as a whole, but only once it has passed the
    // check; until then the cached data stays as it is.
    Routine Reload() override {
        auto reply = co_await this->Job(groupRequest<Request>());
        if (!ValidateHomeFlg(reply->home_flg)) co_return;
        mResponseCache = reply;
        UpdateView();
    }

    Routine OpenResults() {
        auto reply = co_await this->Job(groupRequest<PvPCSFinalTournamentAllReadRequest>());
        if (!ValidateHomeFlg(reply->home_flg)) co_return;
        // Merged field by field, unlike in Reload: whatever TakeResults doesn't copy keeps its
        // earlier value.
        TakeResults(*reply);
        UpdateView();
    }

    // Leaves result_open_flag as it was, so that the button which opens the results stays.
    virtual void TakeResults(const PvPCSFinalTournamentAllReadResponse& reply) {
        mResponseCache->cs_info = reply.cs_info;
        mResponseCache->banner = reply.banner;
        mResponseCache->join_team_list = reply.join_team_list;
        mResponseCache->tournament_result_list = reply.tournament_result_list;
        mResponseCache->vote_info_list = reply.vote_info_list;
        mResponseCache->home_flg = reply.home_flg;
    }

    void OnNextScene() override {
        // mView is tested first, so a scene that is left before it has a view neither reads the
        // reply nor calls bracketView(), which dereferences the view.
        bool hasBracket = mView && mResponseCache->home_flg != 1;  // not if the server has sent the user home
        if (hasBracket) KeepPlace(bracketView(), *mBuilder);
        Screen::OnNextScene();
    }

    // Everything is off by default, so a scene names only what it wants to have.
    struct Extras {
        String tournamentName = {};  // stands above the bracket
        bool hasBanner = false;
        bool marksVote = false;  // shows which team the user has voted for
    };
    // Runs again after each reply and each change of tab. Parts that may be absent are therefore
    // switched both on and off here, so that nothing is left over from the last drawing.
    void ShowGroup(const Extras& extras) {
        // A null banner hides the info button as well, since the button takes its path from the
        // banner.
        auto banner = extras.hasBanner ? mResponseCache->banner : nullptr;
        mView->mSection->ShowCountDown(*mResponseCache->cs_info, this->RefreshCallback());
        mView->mImgBanner->SetActive(bool(banner));
        mView->mInfoBtnPi->SetActive(bool(banner));
        if (banner) {
            mView->mImgBanner->Set(banner);
            // The path is copied out of the banner, so the handler needs neither the scene nor the
            // cached reply.
            mView->mInfoBtnPi->onClick = unbound([path = banner->action_param] { Webview::ShowNotice(path); });
        }

        Teams shown = teams();
        shown.bracket.mOnClickWatch = bind(this, [this](const TournamentList::NodeData& node) { OnClickWatch(node); });
        // The bracket may ask for a button after ShowGroup has returned, so the callback keeps its
        // own copies of extras and infos.
        shown.bracket.mGetTeamBtnArg = bind(this, [this, extras, infos = shown.voteInfos](const JoinTeam& team) {
            return ButtonOf(team, VoteInfoOf(infos, team->team_idx), extras.marksVote);
        });

        // Of the two brackets, only one is seen.
        bool isPlayoff = &bracketView() == mView->mPlayoffTournamentList.get();
        // The default bracketView() returns mTournamentList, so in the voting scene isPlayoff is
        // false and the play-off list stays hidden.
        mView->mPlayoffTournamentList->SetActive(isPlayoff);
        mView->mTournamentList->SetActive(!isPlayoff);
        ShowBracket(bracketView(), shown.bracket, *mBuilder, extras.tournamentName);
    }

    // voteInfo may be null for a team without an entry among the votes. Such a team gets no mark,
    // and a click on it opens nothing, because OnClickCell asks for the info too.
    TournamentList::TeamBtnArg ButtonOf(const JoinTeam& team, const Ref<PvPCSFinalVoteInfo>& voteInfo, bool marksVote) {
        bool isMarked = marksVote && voteInfo && voteInfo->is_vote == 1;
        // Passes on only the index. OnClickCell looks the team up again, so the window gets the
        // data that is current at the click.
        Callback<> click = bind(this, [this, team] { OnClickCell(team->team_idx); });
        return {.mRankStr = RankOf(voteInfo), .mIsSupported = isMarked, .mOnClick = click};
    }

    // A team that is no longer in the bracket has no window.
    void OnClickCell(int teamIdx) {
        // Reached from a cell and from Show. The search goes through teams(), so while watching,
        // the open tab decides which list counts.
        Teams shown = teams();
        auto* team = shown.bracket.teams.find([teamIdx](auto& one) { return one->team_idx == teamIdx; });
        auto voteInfo = VoteInfoOf(shown.voteInfos, teamIdx);
        // team points into the list held by shown, so shown has to live until this call is over.
        if (team && voteInfo) OpenDialog(*team, voteInfo);
    }

    // Makes the window of a team, and notes that it is open.
    template <class Window>
    Ref<Window> PrepareWindow(const String& title, const JoinTeam& team, const Ref<PvPCSFinalVoteInfo>& voteInfo) {
        // Fills in what both scenes give to a window. The caller adds its own fields and only then
        // calls AddScene.
        auto window = New<Window>();
        window->mDialogTitle = title;
        window->mTrovexInfo = mResponseCache->cs_info;
        window->mTeam = team;
        window->mVoteInfo = voteInfo;
        window->mGroupIdx = mBuilder->mGroupIdx;
        window->mOpDeckInfo = mResponseCache->opponent_deck_info;
        // Only closing clears the note. If the user leaves for another scene with the window open,
        // the index stays in the builder, and Show opens the window again.
        window->mOnClose = unbound([page = mBuilder] { page->mDialogTeamIdx = kNoTeam; });
        mBuilder->mDialogTeamIdx = team->team_idx;
        return window;
    }

    // Its type follows Request, so code in this template may read only fields that the responses
    // of both scenes have.
    Ref<typename Request::Response> mResponseCache;
};

}  // namespace

namespace Support::Tournament {
namespace {

class Scene : public GroupScene<Builder, PvPCSFinalVoteTournamentRequest> {
    void Load() override {
        // Queues the request that fills mResponseCache, so an override of Load can't do without
        // it.
        GroupScene::Load();
        AddJobLoadBgmNPlay(MusicOf(SceneMode::PvPCSSupport));
    }

    void UpdateView() override {
        mView->mRadio2BtnPi->SetActive(false);
        mView->mAllWatchBtnPi->SetActive(mResponseCache->result_open_flag == 1);
        ShowGroup({.hasBanner = true, .marksVote = true});
    }

    void OnClickWatch(const TournamentList::NodeData& node) override {
        auto match = MatchOf(node, SceneMode::PvPCSSupport, mBuilder->mDivisionInfo, mBuilder->mGroupIdx);
        // MatchOf is given the division and the group but not the event, so the event has to be
        // added before the change of scene.
        match->mEventId = mBuilder->mEventId;
        match->ChangeScene();
    }

    // The three fields added here are handed to the windows, so a window opened after the results
    // matches the new reply. The fields info and flag_invalid_vote keep their earlier values.
    void TakeResults(const PvPCSFinalTournamentAllReadResponse& reply) override {
        GroupScene::TakeResults(reply);
        mResponseCache->champ_prize_list = reply.champ_prize_list;
        mResponseCache->is_vote_term = reply.is_vote_term;
        mResponseCache->opponent_deck_info = reply.opponent_deck_info;
    }

    void OpenDialog(const JoinTeam& team, const Ref<PvPCSFinalVoteInfo>& voteInfo) override {
        auto window = PrepareWindow<TeamDetailDialog::Builder>(mResponseCache->info, team, voteInfo);
        window->mPrizes = mResponseCache->champ_prize_list;
        window->mIsVoteTerm = mResponseCache->is_vote_term;
        window->mIsInvalidVote = mResponseCache->flag_invalid_vote;
        window->AddScene();
    }
};

SCREEN("Prefabs/Match/match_former_information_PvP_trovex", .footer = false)

}  // namespace
}  // namespace Support::Tournament

namespace Watch::Tournament {
namespace {

// mInitTournamentTab in the builder decides between play-off and final throughout: teams() picks
// the data by it, bracketView() the list and OnClickWatch the event. A change of the tab must be
// followed by UpdateView, or clicks would search a bracket other than the one on screen.
class Scene : public GroupScene<Builder, PvPCSFinalTournamentRequest> {
    // The play-off is a section of the championship, and later a tab beside the final.
    bool isPlayoffSection() const { return mResponseCache->cs_info->section_type == SectionType::Playoff; }
    // Also false for Max, when no tab has been chosen, so UpdateView settles the tab before
    // ShowGroup relies on this.
    bool showsPlayoff() const { return mBuilder->mInitTournamentTab == TabType::Playoff; }

    void Load() override {
        GroupScene::Load();
        AddJobLoadBgmNPlay(MusicOf(SceneMode::PvPCSWatch, mBuilder->mIsTrovexExtend));
    }

    Teams teams() const override {
        if (!showsPlayoff()) return GroupScene::teams();
        auto& reply = *mResponseCache;
        Teams shown{{reply.playoff_join_team_list, reply.playoff_tournament_result_list}, reply.playoff_vote_info_list};
        // With mIsPlayoff, the bracket marks the teams that have not reached the final. They are known once the play-off is over,
        // which the server may also tell by a negative time.
        bool isOver = !isPlayoffSection() || reply.cs_info->section_fin_tm < 0;
        // In the play-off section with section_fin_tm at 3600 this is false; with -1, or in
        // another section, it is true.
        shown.bracket.mIsPlayoff = isOver;
        shown.bracket.mPassFinalTNum = reply.playoff_pass_number;
        return shown;
    }

    void UpdateView() override {
        int& tab = mBuilder->mInitTournamentTab;  // the one that is open, also when the user comes back
        // tab refers to the field in the builder, so what is set here lasts. A tab chosen earlier
        // is kept, even if the section has changed since.
        if (tab == TabType::Max) tab = isPlayoffSection() ? TabType::Playoff : TabType::Final;  // nobody has chosen one yet
        mView->mRadio2BtnPi->SetActive(!isPlayoffSection() && !mBuilder->mIsTrovexExtend);
        mView->mRadio2BtnPi->SetBtns({T("event_grade_playoff_tournament_title"), T("event_grade_final_tournament_title")},
            bind(this, &Scene::OnSelectTab), tab);
        // Only for the final, because TakeResults renews join_team_list and its companions but
        // none of the play-off lists.
        mView->mAllWatchBtnPi->SetActive(mResponseCache->result_open_flag == 1 && !isPlayoffSection() && tab == TabType::Final);
        ShowGroup({.tournamentName = mBuilder->mTournamentName, .hasBanner = mBuilder->mIsTrovexExtend});
    }

    TournamentList64& bracketView() const override {
        return showsPlayoff() ? *mView->mPlayoffTournamentList : *mView->mTournamentList;
    }

    void OnSelectTab(int tab) {
        KeepPlace(bracketView(), *mBuilder);  // the other bracket opens at the same place when it is first seen
        // Must follow KeepPlace: bracketView() depends on this field, and the place would
        // otherwise be taken from the list that is about to open.
        mBuilder->mInitTournamentTab = tab;
        UpdateView();
    }

    void OnClickWatch(const TournamentList::NodeData& node) override {
        auto match = MatchOf(node, SceneMode::PvPCSWatch, mBuilder->mDivisionInfo, mBuilder->mGroupIdx);
        // The play-off is an event of its own. mFinalTournamentEventId below carries the event of
        // this page whichever tab is open.
        match->mEventId = showsPlayoff() ? mResponseCache->playoff_event_id : mBuilder->mEventId;
        match->mIsTrovexExtend = mBuilder->mIsTrovexExtend;
        match->mIsPlayoffInFinalT = showsPlayoff();
        match->mFinalTournamentEventId = mBuilder->mEventId;
        match->mWatchTournamentName = mBuilder->mTournamentName;
        match->ChangeScene();
    }

    void OpenDialog(const JoinTeam& team, const Ref<PvPCSFinalVoteInfo>& voteInfo) override {
        PrepareWindow<TeamDetailDialog::Builder>(mBuilder->mTournamentName, team, voteInfo)->AddScene();
    }
};

SCREEN("Prefabs/Match/match_former_information_PvP_trovex", .footer = false)

}  // namespace
}  // namespace Watch::Tournament
}  // namespace Palvo::Scenes::MatchPvP::TROVEX
