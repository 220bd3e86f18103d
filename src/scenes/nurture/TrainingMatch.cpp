// The event's own screens around a training match, and the bonus of a national one.
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/features/MatchModels.h"
#include "model/open/Dialog.h"
#include "model/open/Match.h"
#include "scenes/nurture/Lessons.h"
#include "shell/Resource.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchRewardList.h"
#include "shell/match/Route.h"
#include "ui/AbName.h"
#include "widgets/LitSign.h"
#include "widgets/Marks.h"
#include "widgets/TeamInfos.h"

namespace Palvo::Scenes::StarChallenge {
namespace {

// One row of a mission list: a mark, the mission's name and its points. Show in MissionLabelsView
// fills it, and Dress at the end of the file lays it out.
struct MissionLabel : Component, OwnLook {
    ELEMENT(Marks, mIcon);
    ELEMENT(Label, mMissionTxt);
    ELEMENT(Label, mPointTxt);
    void Dress() override;
};

// The points of a win, and of what else is achieved with it.
struct MissionLabelsView : Component {
    ELEMENT(Label, mBonusTxt, large);
    ELEMENT(Label, mMissionTitleTxt, note);
    ELEMENT(MissionLabel[3], mMissionLabels);

    // Gives the points of those that are cleared.
    int Show(const char* title, const Array<Ref<SSvMatchTask>>& missions) {
        mMissionTitleTxt->SetText(T(title));
        FillSlots(mMissionLabels, missions, [](MissionLabel& label, SSvMatchTask& mission) {
            bool isCleared = mission.clear_flg == 1;
            // The shape of the mark changes along with its colour, so a cleared mission can be
            // told from an open one without seeing colours.
            label.mIcon->Set(isCleared ? "check-circle" : "circle-o", {1, isCleared ? palette::kWarning : palette::kOff});
            label.mMissionTxt->SetText(mission.name);
            label.mMissionTxt->SetColor(isCleared ? palette::kWarning : palette::kInk);
            // The points are written for an open mission, too; only the sum below leaves them out.
            label.mPointTxt->SetText(T("event_starchallenge_match_get_pt_value", mission.gain_val));
        });
        int points = 0;
        // Stops at the number of labels, so a fourth mission would add nothing to the sum. With
        // gains of 10, 20 and 30, of which the first and the last are cleared, the result is 40.
        for (int i = 0; i < std::min(missions.size(), mMissionLabels.size()); ++i)
            if (missions[i]->clear_flg == 1) points += missions[i]->gain_val;
        return points;
    }

    // The caller works out the points: before the match they are those of a win alone, and
    // afterwards the total that was gained.
    void ShowBonus(const char* title, int points) {
        mBonusTxt->SetText(T(title) + "  " + T("event_starchallenge_match_get_pt_value", points));
    }
};

}  // namespace

namespace TrainingMatch::FightingTeam {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::FightTeamInfo, mFightTeamInfo);
    ELEMENT(MissionLabelsView, mMissionLabels);
    ELEMENT(Shared::MatchRewardList, mMatchRewardList);
    ELEMENT(Button, mNextBtn, text("common_next"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadSetting(*this);
        AddJob(EventNurtureCellNormalMatchTopRequest::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        // The reply may lack the match. An empty info then stands in, so that the fields below can
        // be read without a check for each.
        auto info = mResponseCache->match_info ? mResponseCache->match_info : New<SSvEventNurtureCellMatchInfo>();
        mView->mFightTeamInfo->Show({.mTitle = info->team_name,
            .mDescription = info->team_description,
            .mEmblemId = info->emblem_country_id,
            .mEmblemNationFlg = info->emblem_country_type == GameDef::TEAM_SYMBOL_TYPE_FLAG,
            .mTacticsId = info->tactics_id,
            .mTeamGradeScore = info->npc_team_score});
        mView->mMissionLabels->ShowBonus("event_starchallenge_match_win_pt_title", info->win_point);
        // The sum that Show returns is dropped here, since this page comes before the match and
        // states only what can be gained.
        mView->mMissionLabels->Show("event_starchallenge_match_mission_title", mResponseCache->task_list);
        mView->mMatchRewardList->SetTitle(T("event_starchallenge_match_info_item_title"));
        mView->mMatchRewardList->Show(info->match_prize_list);
        mView->mNextBtn->onClick = bind(this, [this] {
            auto match = New<MatchTop::Builder>();
            match->mGameEvent = GameEvent::Star;
            // The mode is chosen at the tap, from the cached reply. A value of is_special other
            // than 1 gives the ordinary training match.
            match->mSceneMode = mResponseCache->is_special == 1 ? SceneMode::StarSpecialMatch : SceneMode::StarTrainingMatch;
            match->ChangeScene();
        });
    }

    // In automatic play the button is tapped as the user would do it, so both ways run the same
    // onClick.
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mNextBtn); }

    Ref<EventNurtureCellNormalMatchTopResponse> mResponseCache;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_fighting_team", .top = Header::StarChallenge, .footer = false, .players = true,
    .back = false)

}  // namespace
}  // namespace TrainingMatch::FightingTeam

namespace MatchReward {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mMatchNameTxt, heading);
    ELEMENT(MissionLabelsView, mMissionLabels);
    ELEMENT(Shared::MatchRewardList, mRewardList);
    ELEMENT(Button, mNextBtn, text("common_next"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadSe("se_match_result");
        SetSceneBG(AbName::EventStarChallenge::Bg());
    }

    void Show() override {
        MatchResultModel& match = *mBuilder->mModel;
        // Show both fills the rows and gives the sum, so it has to run before the total is worked
        // out.
        int ofMissions = mView->mMissionLabels->Show("event_starchallenge_match_mission_pt_title", match.missionList);
        // Without starMatchInfo the match doesn't count as won. This also keeps the next line from
        // reading win_point through a null reference.
        bool isWon = match.starMatchInfo && match.matchResult == GameDef::MATCH_RESULT_SINGLE_WIN;
        // A win worth 50 with 20 from missions gives 70. After any other result it is 0, even if
        // some missions are marked as cleared in the list.
        int points = isWon ? match.starMatchInfo->win_point + ofMissions : 0;
        mView->mMatchNameTxt->SetText(match.starMatchName);
        mView->mMissionLabels->ShowBonus("event_starchallenge_match_get_pt_title", points);
        mView->mRewardList->SetTitle(T("event_starchallenge_match_get_item_title"));
        mView->mRewardList->Show(match.matchPrize);
        mView->mNextBtn->onClick = bind(this, &Scene::Close);
        SetBackKeyType(Normal);
        // This is the new total and not the gain: with 100 points before and 70 gained, it becomes
        // 170. Without a gain mPoint stays 0, and CountPoints does nothing.
        if (points > 0) mPoint = Points() + points;
        mView->StartRoutine(Celebrate());
    }

    // Runs the effects one after the other: the page comes in, then the items appear, and .75
    // seconds after that the points are counted. The user can leave before the end, which is why
    // OnBack2PreviousScene calls CountPoints as well.
    Routine Celebrate() {
        constexpr float kBeforeCounting = .75f;
        co_await PlayedIn(*mView);
        mView->mRewardList->AnimeInItemIconWin();
        co_await seconds(kBeforeCounting);
        CountPoints();
    }

    // The header still has those from before the match.
    void CountPoints() {
        // The exchange sets mPoint to 0 as it hands over the total. Whichever of the two callers
        // comes first plays the animation, and the other finds nothing left to play.
        if (mPoint > 0) Util::Resource::PlayPointAnim(std::exchange(mPoint, 0));
    }

    // Leaving goes through the reward list, which is given the change of scene as a callback. The
    // points are counted first, in case Celebrate hasn't got that far.
    void OnBack2PreviousScene() override {
        CountPoints();
        mView->mRewardList->HandleNextScene(bind(this, [this] { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); }));
    }

    Routine CoAutoScheduling() override {
        // The tap has to wait until the reward list allows it; the button alone doesn't tell when
        // that is.
        co_await until([this] { return mView->mRewardList->CanAutoClickNext(); });
        co_await AutoScheduling::Tap(mView->mNextBtn);
    }

    // The total that the header is still to count up to, or 0 if there is none or it has been
    // handed on.
    int mPoint = 0;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_reward", .top = Header::StarChallenge, .footer = false, .back = false)

}  // namespace
}  // namespace MatchReward

namespace TrainingMatch::SpecialBonus {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_special_bonus_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(Node, mChoice);
    ELEMENT(Label, mInfoTxt, text("event_starchallenge_special_bonus_info"), in(mChoice));
    ELEMENT(MultiIconAbility[3], mRewardItem, in(mChoice));
    ELEMENT(Label, mAnnotationTxt, text("event_starchallenge_special_bonus_annotation"), note, in(mChoice));
    ELEMENT(Label, mAnnotationTxt2, text("event_starchallenge_special_bonus_annotation2"), note, in(mChoice));
    ELEMENT(Button, mOKButton, text("common_ok"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadSetting(*this);
        AddJob(EventNurtureCellNormalMatchLearnSelectRequest::Create(), [this](auto reply) { mResponse = reply; });
    }

    void Show() override {
        mView->mSign->Set("gift", palette::kGold);
        mView->mOKButton->onClick = bind(this, &Scene::OnOKCallback);
        SetPrizeIcon();
        // With an empty list nothing can be chosen and the OK button stays off, so the page has to
        // lead on to the board by itself.
        if (mResponse->special_bonus_list.empty()) LeadOn(*mView, [] { ToBoard(); });
        else PlayFanfare();
    }

    // Called from Show and again after every choice. FillSlots goes through the whole list each
    // time, so the mark of the earlier choice is taken away as the new one is set.
    void SetPrizeIcon() {
        mView->mOKButton->SetInteractable(bool(mSelectReward));
        FillSlots(mView->mRewardItem, mResponse->special_bonus_list,
            bind(this, [this](MultiIconAbility& icon, SSvEventNurtureLearnData& data) {
                // The tap stores its choice before it redraws; the other way round, the marks and
                // the OK button would lag one tap behind.
                ShowLesson(icon, &data, bind(this, [this, lesson = Lesson(&data)] {
                    mSelectReward = lesson;
                    SetPrizeIcon();
                }));
                // The choice is recognised by identity, so it must be the very object from the
                // reply and not a copy with the same contents.
                icon.SetChosen(&data == mSelectReward.get());
            }));
    }

    // A kind comes with its slots when none of them is free.
    void OnOKCallback() {
        // One list for each kind, in the order of d_type. A lesson with d_type 3 looks at index 2,
        // the passive skills.
        Array<Array<Lesson>> byKind = {
            mResponse->overwrite_ability_list, mResponse->overwrite_activeskill_list, mResponse->overwrite_passiveskill_list};
        auto page = New<Overwrite::Builder>();
        page->mSceneType = Overwrite::SceneType::Match;
        page->mSelect = mSelectReward;
        page->mOverwriteList = byKind.get(mSelectReward->d_type - 1);
        // Here the way parts: if a slot must be given up, the Overwrite page takes over with the
        // chosen lesson, and the request below is not sent.
        if (page->mOverwriteList) return page->ChangeScene();
        AddIndependentJob(EventNurtureCellNormalMatchLearnExecRequest::Create({.id = mSelectReward->base_id}), [] { ToBoard(); });
    }

    // Keeps the offered lessons for as long as the page lives; SetPrizeIcon reads them again at
    // each redraw.
    Ref<EventNurtureCellNormalMatchLearnSelectResponse> mResponse;
    Lesson mSelectReward;
};

SCREEN(
    "Prefabs/EventStarChallenge/win_star_challenge_reward_choice", .top = Header::StarChallenge, .footer = false, .back = false)

}  // namespace
}  // namespace TrainingMatch::SpecialBonus

namespace NationalMatch::Result {
namespace {

// The page has no elements of its own. What the user sees are the dialog and the skit that
// TellBonus starts, and the skit's end leads to the board.
class Scene : public Screen<Builder, EmptyView> {
    void Show() override { mView->StartRoutine(TellBonus()); }

    Routine TellBonus() {
        constexpr int kWithPoints = 4;
        auto match = mBuilder->mModel;
        // The routine goes on one frame later, when Show has returned.
        co_await nextFrame();
        if (match->mSpecialbonusType == kWithPoints) {
            PlayFanfare();
            // Waits for the answer, so the skit doesn't start while the dialog is open.
            co_await Confirm(Scenes::Dialog::ArgumentType21(match->mDialogTitle, match->mDialogInfo, {}));
        }
        // Reached for every bonus type; the others merely skip the fanfare and the dialog.
        Tell(match->mSkit, [] { ToBoard(); });
    }

    Routine CoAutoScheduling() override { co_await AutoScheduling::TapWindow(); }
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_national_result", .top = Header::StarChallenge, .footer = false, .back = false)

}  // namespace
}  // namespace NationalMatch::Result

// ---- Looks

void MissionLabel::Dress() {
    using namespace engine::kit;
    put(row(plate(node(), kPanel), {.x = 12, .y = 8}), mIcon, mMissionTxt, mPointTxt);
    sized(mIcon, 36, 36);
    say(mMissionTxt, 25, kInk, kLeft, false);
    // The name takes whatever width the row has to spare, while the mark and the points keep
    // theirs. So the points of all rows line up at the right.
    room(*mMissionTxt.node(), {.width = 200, .height = 40, .growX = 1});
    say(mPointTxt, 26, kInk, kRight);
    sized(mPointTxt, 130, 40);
}

}  // namespace Palvo::Scenes::StarChallenge
