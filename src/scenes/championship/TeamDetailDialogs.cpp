// One team of a bracket: its record, its line-up and, where users vote for the winner, a button to vote for it.
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "api/PvPChampionship.h"
#include "engine/ui/Kit.h"
#include "model/open/Dialog.h"
#include "scenes/championship/Bracket.h"
#include "scenes/championship/Sections.h"
#include "scenes/pvp/Modes.h"
#include "scenes/pvp/Panels.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchPvP::TROVEX {
namespace {

struct TeamName : Component, OwnLook {
    ELEMENT(Shared::Emblem, mTeamEmblemPi);
    ELEMENT(Label, mTeamName);
    ELEMENT(Label, mRankTxt);
    ELEMENT(Shared::Emblem, mCountryImgPi);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mDivisionTxt, heading);
    ELEMENT(TeamName, mTeam);
    ELEMENT(MatchScoreTable, mTeamScore);
    ELEMENT(Button, mOrgBtnPi, text("support_team_organization"), icon("users"), entry, body);
    ELEMENT(Node, mVote);
    ELEMENT(Label, mRewardLblTxt, text("event_arena_support_cheering_team_win_reward"), in(mVote));
    ELEMENT(Label, mRewordNum, in(mVote));
    ELEMENT(Label, mSupportLblTxt, text("support_team_total_support"), in(mVote));
    ELEMENT(Label, mSupportNum, in(mVote));
    ELEMENT(Label, mMsgTxt, text("support_team_warning"), note, in(mVote));
    ELEMENT(Button, mCloseBtnPi, text("common_close"), wayOut);
    ELEMENT(Button, mSupportBtnPi, text("event_arena_support_support"), filled);
};

// The part that both dialogs share. kMode is fixed at compile time and decides whether the vote is
// shown and which kind of line-up page opens. The using line is needed because the base depends on
// a template parameter, so its members aren't found by their bare names.
template <class Builder, SceneMode kMode>
class TeamScene : public Screen<Builder, View> {
protected:
    using Screen<Builder, View>::mBuilder, Screen<Builder, View>::mView;

    // The builder must bring mTeam and mVoteInfo: both are dereferenced at once, without a test
    // for null.
    void Show() override {
        const SSvMatchJoinTeam& team = *mBuilder->mTeam;
        const PvPCSFinalVoteInfo& record = *mBuilder->mVoteInfo;
        View& view = *mView;

        view.mDivisionTxt->SetText(mBuilder->mDialogTitle);
        view.mTeam->mTeamEmblemPi->SetInfo(team.emblem_country_id);
        view.mTeam->mCountryImgPi->SetFlag(team.country_id);
        view.mTeam->mTeamName->SetText(team.team_name);
        view.mTeam->mRankTxt->SetText(RankOf(mBuilder->mVoteInfo));
        // The table gets its numbers by position: points, won, drawn, lost, difference, goals. The
        // top page of a section passes them in the same order.
        view.mTeamScore->Show(
            {record.points, record.win_num, record.draw_num, record.lose_num, record.total_diff, record.total_goal});

        // Prize, total of votes and warning are all children of mVote, so one call hides them
        // together. The button lies outside that node and needs its own call.
        view.mVote->SetActive(kMode == SceneMode::PvPCSSupport);
        view.mSupportBtnPi->SetActive(kMode == SceneMode::PvPCSSupport);

        view.mCloseBtnPi->onClick = bind(this, [this] { this->Close(); });
        // Captures the builder and not the dialog, since everything the line-up page needs is in
        // there.
        view.mOrgBtnPi->onClick = unbound([from = mBuilder] {
            auto lineUp = EntrantOf(kMode, *from->mTeam);
            lineUp->mOpDeckInfo = from->mOpDeckInfo;
            lineUp->mTotalVoteNum = from->mVoteInfo->total_vote_num;
            lineUp->ChangeScene();
        });
    }

    // Tells whoever opened the dialog before the base class leads back, in both modes.
    void OnBack2PreviousScene() override {
        mBuilder->mOnClose();
        Screen<Builder, View>::OnBack2PreviousScene();
    }
};

}  // namespace

namespace Support::TeamDetailDialog {
namespace {

class Scene : public TeamScene<Builder, SceneMode::PvPCSSupport> {
    // The base has to run first: it fills the common part and shows the vote, and this adds only
    // what the voting dialog has on top.
    void Show() override {
        TeamScene::Show();
        // Only the first prize is shown. Without one, the label is left as it is.
        if (auto prize = mBuilder->mPrizes.get(0))
            mView->mRewordNum->SetText(Dialog::IconTag(Dialog::Resource::CP) + Format::text("{0}", prize->num));
        mView->mSupportNum->SetText(Format::text("{0}", mBuilder->mVoteInfo->total_vote_num));
        // Both conditions must hold: during the voting term, a mIsInvalidVote of 1 still disables
        // the button, and any other value leaves it usable.
        mView->mSupportBtnPi->SetInteractable(mBuilder->mIsVoteTerm && mBuilder->mIsInvalidVote != 1);
        mView->mSupportBtnPi->onClick =
            bind(this, [this] { QuickDialog2Btn(T("support_team_confirm"), bind(this, &Scene::OnClickSupportExec)); });
    }

    // Whether the server takes the vote or refuses it, the top page follows and tells how things stand.
    void OnClickSupportExec() {
        // The event id is copied into toTop, so the callback doesn't depend on this dialog when
        // the reply comes. division_info must be set, as its id goes into the request.
        const SSvPvPCSInfo& info = *mBuilder->mTrovexInfo;
        auto toTop = [eventId = info.event_id] { SupportTopOf(eventId)->ChangeScene(); };
        // The server finds the team by event, division, group and index within the group, not by a
        // team id. Each confirmed tap sends one vote.
        auto vote = PvPChampionship::PvPCSFinalVoteExecRequest::Create({.event_id = info.event_id,
            .division = info.division_info->id,
            .group_idx = mBuilder->mGroupIdx,
            .team_idx = mBuilder->mVoteInfo->team_idx,
            .vote_num = 1});
        // A refusal by the server's rules takes the same way as success, and its error code is
        // ignored.
        AddIndependentJob(vote, toTop, {.onLogicError = [toTop](int) { toTop(); }});
    }
};

SCREEN("Prefabs/MatchPvP/win_trovex_support")

}  // namespace
}  // namespace Support::TeamDetailDialog

namespace Watch::TeamDetailDialog {
namespace {
using Scene = TeamScene<Builder, SceneMode::PvPCSWatch>;
SCREEN("Prefabs/MatchPvP/win_trovex_team_score")
}  // namespace
}  // namespace Watch::TeamDetailDialog

// ---- Looks

void TeamName::Dress() {
    using namespace engine::kit;
    row(plate(node(), kNavy), {.x = kMargin, .y = kGap}, kMargin);
    crest(mTeamEmblemPi, 120);

    Node& words = column(box(node()), {}, 6, kLeft);
    put(words, mTeamName, mRankTxt);
    // Starting from width 0 and growing, the words take just the room that the crest and the flag
    // leave over, however long the team's name is.
    room(words, {.width = 0, .growX = 1});
    put(node(), mCountryImgPi);
    sized(mCountryImgPi, 72, 48);
    say(mTeamName, 36, kWhite, kLeft);
    say(mRankTxt, 26, kGold, kLeft);
}

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
