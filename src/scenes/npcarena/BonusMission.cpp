// One arena: its team, its missions and prizes, and the ways to play it.

#include "api/Club.h"
#include "api/Prize.h"
#include "framework/ConstUrl.h"
#include "model/open/NpcArena.h"
#include "model/open/Strategy.h"
#include "scenes/npcarena/Parts.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"
#include "widgets/TeamInfos.h"

namespace Palvo::Scenes::NpcArena::BonusMission {
namespace {

using namespace HttpRequest::NpcArena;
using AutoScheduling::AutoStatus;
using Shared::Match::SceneMode;

constexpr int kAutoMessage = 4;  // the type of the long message that asks whether the game shall go on by itself

// The spans of the two auto buttons add up to .98, just under the full 1 that mMatchBtn takes for
// itself.
struct View : DaskExtensions::ViewBase {
    ELEMENT(ArenaHead, mHead, top);
    ELEMENT(FeverGaugeView, mFeverGauge, top);
    ELEMENT(Shared::FightTeamInfo, mFightTeamInfo, body);
    ELEMENT(MissionLabelsView, mMission, body);
    ELEMENT(BonusGauge, mBonusGauge, body);
    ELEMENT(Stage::PrizeRow, mMatchRewardList, body);
    ELEMENT(Template<Stage::PrizeRow>, mChkPtRewardPrefab, body);
    ELEMENT(ButtonTextMulti, mAutoBtn, bottom, span(.58f));
    ELEMENT(Button, mAutoConfigBtn, text("event_stage_auto_setting"), bottom, span(.4f));
    ELEMENT(ButtonTextMulti, mMatchBtn, bottom, span(1), filled);
};

// Load() requests the event or the daily detail, Take() brings either reply into mDetail, and
// Show() and the button handlers then read only from there. After loading, isEvent() is all that
// still tells the two kinds apart.
class Scene : public Screen<Builder, View> {
    bool isEvent() const { return mBuilder->mArenaType == StageSelect::NpcArenaType::Event; }
    SceneMode matchMode() const { return isEvent() ? SceneMode::NpcArenaEvent : SceneMode::NpcArenaDaily; }

    void Load() override {
        int id = mBuilder->mArenaId;
        if (isEvent()) AddJob(NpcArenaEventDetailRequest::Create(id), [this](auto reply) { Take(*reply, reply->event_arena); });
        else AddJob(NpcArenaDailyDetailRequest::Create(id), [this](auto reply) { Take(*reply, reply->daily_arena); });
    }

    // Both replies are kept in the form of the event's, which has all fields of the daily one.
    void Take(const wire::Record& reply, const Ref<SSvNpcArenaInfo>& arena) {
        // The arena has a different field name in each reply, event_arena or daily_arena, so a
        // copy by equal names can't carry over the daily one. It is passed in and set separately.
        copySameFields(reply, *mDetail);
        mDetail->event_arena = arena;
        // Show() and ShowMissions() dereference the gauge info without a check, so a reply that
        // has none gets an empty record here. This has to come after the copy, which fills the
        // field.
        if (!mDetail->gauge_info) mDetail->gauge_info = New<SSvNpcArenaGaugeInfo>();
        Stage::OfferEnergyInHeader(mDetail->sche_en_recovery_info);
        SetSceneBG(Background(isEvent(), mDetail->fever_info));
    }

    void Show() override {
        auto& arena = *mDetail->event_arena;
        auto& gauge = *mDetail->gauge_info;
        mView->mHead->Show(arena, mDetail->fever_info);
        mView->mFeverGauge->Show(mDetail->fever_info);
        mView->mFightTeamInfo->Show({.mTitle = arena.team_name,
            .mDescription = arena.team_description,
            .mEmblemId = arena.emblem_country_id,
            .mEmblemNationFlg = arena.emblem_country_type == Stage::kNationalFlag,
            .mTacticsId = arena.tactics_id,
            .mTeamGradeScore = arena.npc_team_score});
        ShowMissions();
        mView->mBonusGauge->Show(mDetail->gauge_prize_list, gauge.view_gauge_max_val, "npc_arena_bonus_mission_pt",
            "npc_arena_bonus_mission_remain_pt");
        mView->mBonusGauge->SetValue(gauge.view_gauge_old_val);  // as it stands now; only after a match is there a newer value
        mView->mMatchRewardList->Show(T("npc_arena_stage_prize"), arena.match_prize_list);
        ShowCheckPointRewards(mView->mChkPtRewardPrefab, mDetail->gauge_prize_list, gauge.view_gauge_max_val);
        ShowButtons();
    }

    void ShowMissions() {
        MissionLabelsView& missions = *mView->mMission;
        missions.Show(mDetail->task_list);
        missions.mWinPt->SetText(
            T("npc_arena_stage_win_point") + " " + T("npc_arena_bonus_mission_plus_pt", mDetail->event_arena->win_point));
        // A daily arena hides the rate and the info button. Their text and handler are set all the
        // same, so no second branch is needed.
        missions.mBonusRate->SetActive(isEvent());
        missions.mBonusRate->SetText(
            T("npc_arena_reward_bonus_label") + " " + T("npc_arena_bonus_mission_plus_per", mDetail->gauge_info->bonus_rate));
        missions.mBonusInfoBtn->SetActive(isEvent());
        // The handler holds its own copy of the page and uses nothing of the scene, so it needn't
        // be bound to it.
        missions.mBonusInfoBtn->onClick =
            unbound([page = mDetail->bonus_info_url] { Webview::Show(Palvo::Base::ConstUrl::s_NOTICE_DETAIL_URL + page); });
    }

    void ShowButtons() {
        // Both buttons show this one cost, and EnsureEnergy() checks the same need_sche_en. A
        // change to one must reach the other.
        String cost = T("npc_arena_bonus_mission_need_en", mDetail->sche_en_recovery_info->need_sche_en);
        mView->mMatchBtn->SetText(T("npc_arena_bonus_mission_match_btn"), cost);
        mView->mMatchBtn->onClick = bind(this, [this] {
            if (EnsureEnergy()) ToMatch();
        });
        mView->mAutoBtn->SetActive(!mDetail->is_lock_auto_event);
        mView->mAutoBtn->SetText(T("npc_arena_bonus_mission_match_autobtn"), cost);
        // Energy is checked before the question is asked. StartAuto() is only handed over as the
        // callback and doesn't check again.
        mView->mAutoBtn->onClick = bind(this, [this] {
            if (EnsureEnergy()) Stage::AskAutoPlay("auto_start_event_head", kAutoMessage, bind(this, &Scene::StartAuto));
        });
        mView->mAutoConfigBtn->onClick = bind(this, &Scene::OnClickAutoConfig);
    }

    bool EnsureEnergy() const {
        return Stage::EnsureEnergy(mDetail->sche_en_recovery_info->need_sche_en, mDetail->sche_en_recovery_info);
    }

    // Manual and automatic play both leave through here, so whatever the match needs to know about
    // the arena is set once for both.
    void ToMatch() {
        auto match = New<MatchTop::Builder>();
        match->mGameEvent = GameEvent::League;  // like all matches in towers and arenas
        match->mSceneMode = matchMode();
        match->ArenaID = mBuilder->mArenaId;
        match->SSvEventMenu = mBuilder->mSSvEventMenu;
        match->ChangeScene();
    }

    // The delay and the count of fever matches are set before ToMatch(), because that call changes
    // the scene. Both settings go to the same run, which has to fit the kind of arena.
    void StartAuto() {
        AutoStatus run = isEvent() ? AutoStatus::EVENT_MATCH : AutoStatus::EVENT_DAILY_MATCH;
        // The cast makes this a float product, so 1500 becomes 1.5 and the fraction isn't lost.
        AutoScheduling::SetServerDelay(run, float(mDetail->auto_delay) * .001f);  // from milliseconds
        // An arena may come without fever info; it then counts as having 0 fever matches.
        int feverMatches = mDetail->fever_info ? mDetail->fever_info->fever_match_cnt : 0;
        AutoScheduling::EnableAutoScheduling(run, feverMatches);
        ToMatch();
    }

    void OnClickAutoConfig() {
        auto settings = New<TowerAutoSetting::Builder>();  // arenas share the towers' window
        settings->mSceneMode = matchMode();
        // Only the presence of the fever info matters here, not whether any fever matches are left
        // in it.
        settings->mIsEnableFever = bool(mDetail->fever_info);
        settings->AddScene();
    }

    // It exists from the start because Take() copies into it. The scene owns it, not the builder,
    // so each Load() requests the details anew.
    Ref<NpcArenaEventDetailResponse> mDetail = New<NpcArenaEventDetailResponse>();
};

SCREEN("Prefabs/EventMatch/event_match_fighting_team", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::NpcArena::BonusMission
