// The vote for the winner of the final: whom the user supports, and what that would bring.
#include "api/Championship.h"
#include "api/PvPChampionship.h"
#include "engine/device/Device.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "framework/scene/Manager.h"
#include "model/ext/Numbers.h"
#include "model/open/Dialog.h"
#include "scenes/championship/Divisions.h"
#include "scenes/championship/OtherDivisionCell.h"
#include "scenes/championship/Sections.h"
#include "scenes/pvp/Panels.h"
#include "scenes/pvp/TimedScreen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::Support::Top {
namespace {

using namespace HttpRequest::PvPChampionship;

// The club that the user backs, or why there is none.
struct Vote : Component, OwnLook {
    ELEMENT(Shared::Emblem, mTeamEmblemPi);
    ELEMENT(Label, mTeamNameTxt);
    ELEMENT(Label, mSupportMsgTxt);

    void Show(const SSvPvPCSFinalVotePlatinumDivisionInfo& vote) {
        bool hasVoted = HasVoted(vote.vote_type);
        mTeamEmblemPi->SetActive(hasVoted);
        mTeamNameTxt->SetActive(hasVoted);
        if (hasVoted) mTeamEmblemPi->SetInfo(vote.emblem_id);
        mTeamNameTxt->SetText(vote.team_name);
        mSupportMsgTxt->SetText(vote.message);
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(EventBanner, mEvent, top);
    ELEMENT(DivisionInfo, mDivisionInfo);
    ELEMENT(Vote, mVote);
    ELEMENT(Node, mRewardGBObj);
    ELEMENT(Label, mWinPrizeLblTxt, text("event_arena_support_cheering_team_win_reward"), in(mRewardGBObj));
    ELEMENT(Label, mWinPrizeNumTxt, in(mRewardGBObj));
    ELEMENT(Button, mWatchBtnPi, text("pvp_event_watch_btn"), icon("eye"), entry, body);
    ELEMENT(Button, mWatchTROVEXHistoryBtnPi, text("trovex_top_btn_history_site"), icon("history"), entry, body);
    ELEMENT(Button, mSupportBtnPi, bottom, span(1), filled);
};

class Scene : public TimedScreen<Builder, View> {
    void Load() override {
        // After a vote, the user comes here once more. The way back then leaves out the screens in between.
        Util::SceneStack::AggregationLoop(Builder::kSceneId);
        AddJobLoadBgmNPlay(AbName::BGM::PvP);
        AddJob(PvPCSFinalVoteTopRequest::Create(mBuilder->mEventId), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        mView->mSupportBtnPi->onClick = bind(this, &Scene::OnClickSupport);
        mView->mWatchBtnPi->onClick = bind(this, [this] { ChooseToWatch(*this, mBuilder->mEventId); });
        mView->mWatchTROVEXHistoryBtnPi->onClick = [] { engine::openUrl(Palvo::Base::ConstUrl::s_TROVEX_HISTORY_URL); };
        ShowUI();
        ValidateHomeFlg(mResponseCache->home_flg);  // if it leads home, the page is still seen under the message
    }

    Routine Reload() override {
        auto reply = co_await Job(PvPCSFinalVoteTopRequest::Create(mBuilder->mEventId), {.stays = true});
        if (!ValidateHomeFlg(reply->home_flg)) co_return;
        mResponseCache = reply;
        ShowUI();
    }

    void ShowUI() {
        auto& vote = *mResponseCache->platinum_info;
        bool isPlayoff = mResponseCache->cs_info->section_type == Playoff;  // the vote only begins with the final
        mView->mEvent->Show(*mResponseCache->cs_info, RefreshCallback());
        mView->mDivisionInfo->Set(vote.division_info);
        mView->mDivisionInfo->mLimitValTxt->SetText(vote.tournament_title);  // in place of the division's limits
        mView->mVote->Show(vote);
        mView->mRewardGBObj->SetActive(!isPlayoff);
        mView->mWinPrizeNumTxt->SetText(Dialog::IconTag(Dialog::Resource::CP) + LocalizedNumberFormat(vote.prize));
        int voteType = vote.vote_type ? vote.vote_type : VoteOpen;  // before the vote, the button has the words of an open one
        mView->mSupportBtnPi->SetText(isPlayoff ? T("event_arena_support_playoff_button") : StatusText(voteType));
    }

    void OnClickSupport() {
        auto bracket = New<Tournament::Builder>();
        bracket->mEventId = mBuilder->mEventId;
        bracket->mDivisionInfo = mResponseCache->platinum_info->division_info;
        bracket->mGroupIdx = mResponseCache->platinum_info->group_idx;
        bracket->ChangeScene();
    }

    Ref<PvPCSFinalVoteTopResponse> mResponseCache;
};

// ---- Looks

void Vote::Dress() {
    using namespace engine::kit;
    row(plate(node()), {.x = kMargin, .y = kGap}, kMargin);
    crest(mTeamEmblemPi, 100);

    Node& words = column(box(node()), {}, 4, kLeft);
    put(words, mTeamNameTxt, mSupportMsgTxt);
    room(words, {.width = 0, .growX = 1});
    say(mTeamNameTxt, 34, kGold, kLeft);
    mSupportMsgTxt->SetStyle(text(26, kWhite, kLeft));
}

SCREEN("Prefabs/MatchPvP/pvp_trovex_support_top", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Support::Top
