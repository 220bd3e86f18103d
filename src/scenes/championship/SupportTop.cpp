// The vote for the winner of the final: whom the user supports, and what that would bring.
#include "api/Championship.h"
#include "api/PvPChampionship.h"
#include "engine/device/Device.h"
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

struct View : DaskExtensions::ViewBase {
    ELEMENT(EventBanner, mEvent, top);
    ELEMENT(DivisionInfo, mDivisionInfo);
    ELEMENT(Node, mVote);
    ELEMENT(Shared::Emblem, mTeamEmblemPi, span(.18f), tall(100), in(mVote));
    ELEMENT(Label, mTeamNameTxt, heading, span(.78f), in(mVote));
    ELEMENT(Label, mSupportMsgTxt, in(mVote));
    ELEMENT(Node, mRewardGBObj);
    ELEMENT(Label, mWinPrizeLblTxt, text("event_arena_support_cheering_team_win_reward"), in(mRewardGBObj));
    ELEMENT(Label, mWinPrizeNumTxt, in(mRewardGBObj));
    ELEMENT(Button, mWatchBtnPi, text("pvp_event_watch_btn"), icon("eye"), entry, body);
    ELEMENT(Button, mWatchTROVEXHistoryBtnPi, text("trovex_top_btn_history_site"), icon("history"), entry, body);
    ELEMENT(Button, mSupportBtnPi, bottom, span(1), filled);
};

class Scene : public TimedScreen<Builder, View> {
    void Load() override {
        Util::SceneStack::AggregationLoop(Builder::kSceneId);
        AddJobLoadBgmNPlay(AbName::BGM::PvP);
        AddJob(PvPCSFinalVoteTopRequest::Create(mBuilder->mEventId), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        mView->mSupportBtnPi->onClick = bind(this, &Scene::OnClickSupport);
        mView->mWatchBtnPi->onClick = bind(this, [this] { ChooseToWatch(*this, mBuilder->mEventId, false); });
        mView->mWatchTROVEXHistoryBtnPi->onClick = [] { engine::openUrl(Palvo::Base::ConstUrl::s_TROVEX_HISTORY_URL); };
        ShowUI();
        ValidateHomeFlg(mResponseCache->home_flg);
    }

    Routine Reload() override {
        auto reply = co_await Job(PvPCSFinalVoteTopRequest::Create(mBuilder->mEventId), {.stays = true});
        if (!ValidateHomeFlg(reply->home_flg)) co_return;
        mResponseCache = reply;
        ShowUI();
    }

    void ShowUI() {
        auto& vote = *mResponseCache->platinum_info;
        bool isPlayoff = mResponseCache->cs_info->section_type == Playoff;
        bool hasVoted = HasVoted(vote.vote_type);
        mView->mEvent->Show(*mResponseCache->cs_info, RefreshCallback());
        mView->mDivisionInfo->Set(vote.division_info);
        mView->mDivisionInfo->mLimitValTxt->SetText(vote.tournament_title);
        mView->mTeamEmblemPi->SetActive(hasVoted);
        mView->mTeamNameTxt->SetActive(hasVoted);
        if (hasVoted) mView->mTeamEmblemPi->SetInfo(vote.emblem_id);
        mView->mTeamNameTxt->SetText(vote.team_name);
        mView->mSupportMsgTxt->SetText(vote.message);
        mView->mRewardGBObj->SetActive(!isPlayoff);
        mView->mWinPrizeNumTxt->SetText(Dialog::IconTag(Dialog::Resource::CP) + LocalizedNumberFormat(vote.prize));
        mView->mSupportBtnPi->SetText(
            isPlayoff ? T("event_arena_support_playoff_button") : StatusText(std::max<int>(vote.vote_type, VoteOpen)));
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

SCREEN("Prefabs/MatchPvP/pvp_trovex_support_top", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Support::Top
