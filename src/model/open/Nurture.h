#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"
#include "model/open/ScrollPosSnapshot.h"

#include <optional>

namespace Palvo {
class UniformSetting;
}
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvSkitInfo;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::EventNurture {
struct EventNurtureCellChallengeLearnSelectResponse;
struct EventNurtureCellRandomExecResponse;
struct EventNurtureIntroPlayerListResponse;
struct EventNurtureMapMoveExecResponse;
struct EventNurtureMapViewResponse;
struct SSvEventNurtureCellChallengeInfo;
struct SSvEventNurtureCellLearnInfo;
struct SSvEventNurtureLearnData;
struct SSvEventNurtureMapCell;
struct SSvEventNurtureReachMission;
struct SSvEventNurtureResultInfo;
}  // namespace Palvo::HttpRequest::EventNurture

// The star challenge, in which a young player is trained. The screens that follow its matches stand in Match.h.
namespace Palvo::Scenes::StarChallenge {

using Player = Ref<HttpRequest::SSvPlayerDetail>;
using Skit = Ref<HttpRequest::SSvSkitInfo>;
using Lesson = Ref<HttpRequest::EventNurture::SSvEventNurtureLearnData>;     // an ability, a skill or a buff
using Offer = Ref<HttpRequest::EventNurture::SSvEventNurtureCellLearnInfo>;  // a lesson and its price

namespace Top {
struct Builder : Page<"StarChallenge.Top"> {};
}  // namespace Top

// ---- Companions: players of the club who play the trainee's matches with him

// What a list of players is for: to choose companions, to look at them (Confirm), or to pick some for a card that brings rest
// (Recovery) or time together (CoopUp). PlayerAll lists all players of the club.
enum class ListType { None, Companion, Confirm, Recovery, CoopUp, PlayerAll };
enum class TabType { FW, MF, DF, GK, All };

namespace CompanionSelect {
struct Builder : Page<"StarChallenge.CompanionSelect"> {
    ListType mViewMode = ListType::Companion;
    TabType mTab = TabType::FW;
    Ref<ListPlace> mScrollerSnapshot = New<ListPlace>();
    Array<int64_t> mRecoveryPickedList = Array<int64_t>(0);
    bool mIsRecoveryConfirmOpened = false;  // the companions have recovered: coming back here leads on to the board
};
namespace PlayerList {
struct Builder : Page<"StarChallenge.CompanionSelect.PlayerList"> {
    Ref<HttpRequest::EventNurture::EventNurtureIntroPlayerListResponse> mResponse;
    TabType mInitTab = TabType::FW;
    Ref<ListPlace> mScrollPosSnapshot = New<ListPlace>();
    Array<int64_t> mCachedDItemList = Array<int64_t>(0);  // the players who are picked, but not yet sent
};
}  // namespace PlayerList
namespace ManagerList {
struct Builder : Page<"StarChallenge.CompanionSelect.ManagerList"> {
    String mBgName = "";
    Ref<ListPlace> mScrollPosSnapshot = New<ListPlace>();
};
}  // namespace ManagerList
namespace AutoSelect {
// The preference that says whether all companions are chosen anew (1), or only the missing ones (0).
inline constexpr const char* AUTO_SELECT_KEY = "starchallenge_autoselect_is_reset";
struct Builder : Overlay<"StarChallenge.CompanionSelect.AutoSelect"> {
    Callback<int> mRefreshCb;  // called with 1 for "by ability", with 2 for "the deck first"
};
}  // namespace AutoSelect
}  // namespace CompanionSelect

// ---- The board

// Asks for the day's board, and tells the story that comes before it.
namespace MainInterval {
struct Builder : Page<"StarChallenge.MainInterval"> {};
}  // namespace MainInterval

namespace Main {
struct Builder : Page<"StarChallenge.Main"> {
    Ref<HttpRequest::EventNurture::EventNurtureMapViewResponse> mResponce;  // none: MainInterval fetches it first
    bool mRestartAutoSettingDialog = false;  // the user comes back from a page of AutoSettingDialog, which opens again

    const char* sceneId() const override { return mResponce ? kSceneId : MainInterval::Builder::kSceneId; }
};
// Celebrates how many days of training have passed.
namespace Days {
struct Builder : Overlay<"StarChallenge.Main.Days"> {
    Player mPlayerDetail;
    int mDays = 0;
    Callback<> mCloseCb;
};
}  // namespace Days
namespace MissionReward {
struct Builder : Overlay<"StarChallenge.Main.MissionReward"> {
    Ref<HttpRequest::EventNurture::SSvEventNurtureReachMission> mReachMission;
    Callback<> mCb;
};
}  // namespace MissionReward
namespace AutoSettingDialog {
struct Builder : Overlay<"StarChallenge.Main.AutoSettingDialog"> {
    Callback<> mRestartCbFlg;  // called when the user opens one of its pages
    Callback<> mCloseCbFlg;    // called when he closes the window
};
// Which cards are preferred while the run goes on by itself, and at which it stops.
namespace SelectCardSetting {
struct Builder : Page<"StarChallenge.Main.AutoSettingDialog.SelectCardSetting"> {};
}  // namespace SelectCardSetting
namespace StopCardSetting {
struct Builder : Page<"StarChallenge.Main.AutoSettingDialog.StopCardSetting"> {};
}  // namespace StopCardSetting
}  // namespace AutoSettingDialog
}  // namespace Main

// Shows the card that is played.
namespace MainCardTap {
struct Builder : Overlay<"StarChallenge.MainCardTap"> {
    Ref<HttpRequest::EventNurture::SSvEventNurtureMapCell> mCardInfo;
    Ref<HttpRequest::EventNurture::EventNurtureMapMoveExecResponse> mRespInfo;
    Callback<> mButtonCallBack;  // called when the window has closed
};
}  // namespace MainCardTap

// Explains all kinds of cards.
namespace EventGuide {
struct Builder : Overlay<"StarChallenge.EventGuide"> {};
}  // namespace EventGuide

// Says how the days so far have made the player grow.
namespace NationalMatch::SpecialBonus {
enum class RewardType { Evolution, RarityUp, LimitBreak };
struct Builder : Overlay<"StarChallenge.NationalMatch.SpecialBonus"> {
    RewardType mType = RewardType::Evolution;
    int mDays = 0;
    Callback<> mCb;
};
}  // namespace NationalMatch::SpecialBonus

// ---- The cards of the board

namespace Recovery::Dialog {
// In how many matches a player may still play, before the recovery and after it.
struct Playable {
    int64_t uid = 0;
    int cur_num = 0, new_num = 0;
};
struct Builder : Overlay<"StarChallenge.Recovery.Dialog"> {
    Array<Player> mPlayerDetailList;    // the players before the recovery
    Array<Player> mRecoveryDetailList;  // the same players after it
    Array<Playable> mPlayableList;
};
}  // namespace Recovery::Dialog

// Players have spent time together, and know each other better.
namespace Cooperation::Dialog {
struct Builder : Overlay<"StarChallenge.Cooperation.Dialog"> {
    Array<Player> mplayer_list;
};
}  // namespace Cooperation::Dialog

// The players are in better shape.
namespace Toneup::Dialog {
struct Builder : Overlay<"StarChallenge.Toneup.Dialog"> {
    // Whether the run was left at this window and goes on with it. No board lies below then, so the window is a page.
    bool mIsResumed = false;

    bool isOverlay() const override { return !mIsResumed; }
};
}  // namespace Toneup::Dialog

// Opens twice: first it tells a story that ends in a question, then what came of the answer.
namespace RandomEvent {
struct Builder : Page<"StarChallenge.RandomEvent"> {
    Skit mSkit;  // none: the screen asks the server for it
    Player mPlayerDetail;
    Ref<HttpRequest::EventNurture::EventNurtureCellRandomExecResponse> mExecResponse;
};
}  // namespace RandomEvent

// A card offers lessons for points.
namespace AbilityGetEvent {
namespace EventSelect {
enum class AbilityType { Ability, Skill, PlayStyleBuff };
struct Builder : Page<"StarChallenge.AbilityGetEvent.EventSelect"> {
    AbilityType mAbilityType = AbilityType::Ability;
};
}  // namespace EventSelect
namespace ConfirmDialog {
struct Builder : Overlay<"StarChallenge.AbilityGetEvent.ConfirmDialog"> {
    Offer mInfo;
    int mPosPt = 0;  // the points that the user has
    Callback<> mOnClickConfirm;
};
}  // namespace ConfirmDialog
}  // namespace AbilityGetEvent

// The trainee has found his play style, or has learnt something.
namespace EventSkillObtain {
struct InfoPlaystyle {
    int playstyle_id = 0, playstyle_master_lv = 0;
    bool wasLimitBreak = false;  // whether he has had a limit break, which gives the style another name
};
struct Builder : Overlay<"StarChallenge.EventSkillObtain"> {
    std::optional<InfoPlaystyle> mInfoPlaystyle;  // either this is set or the lesson
    Lesson mMultiAbilityInfo;
    Callback<> mOnOkClicked;
};
}  // namespace EventSkillObtain

namespace TrainingMatch {
// The opponents of a training match, and what can be won against them.
namespace FightingTeam {
struct Builder : Page<"StarChallenge.TrainingMatch.FightingTeam"> {};
}  // namespace FightingTeam

// The trainee has no free slot for what he has learnt: the user chooses what it replaces.
namespace Overwrite {
enum class SceneType { Match, Learn };  // the bonus of a match, or a lesson that was paid for on a card
struct Builder : Page<"StarChallenge.TrainingMatch.Overwrite"> {
    SceneType mSceneType = SceneType::Learn;
    int d_type = 0;  // the kind of lesson, an EVENT_NURTURE_LEARN_TYPE
    // The new lesson, and those that it can replace. If they are left out, the screen asks the server for them.
    Lesson mSelect;
    Array<Lesson> mOverwriteList;
};
namespace ConfirmDialog {
struct Builder : Overlay<"StarChallenge.TrainingMatch.Overwrite.ConfirmDialog"> {
    Lesson mSelect, mOverwrite;
    Callback<bool> mDialogClose;  // called with whether the user agrees
};
}  // namespace ConfirmDialog
}  // namespace Overwrite
}  // namespace TrainingMatch

// A match against a club of the user's choice, for an ability.
namespace ChallengeMatch {
namespace ClubSelect {
struct Builder : Page<"StarChallenge.ChallengeMatch.ClubSelect"> {
    int nurturePt = 0;
};
}  // namespace ClubSelect
namespace ConfirmDialog {
struct Builder : Overlay<"StarChallenge.ChallengeMatch.ConfirmDialog"> {
    Ref<HttpRequest::EventNurture::SSvEventNurtureCellChallengeInfo> mInfo;
    int mPosPt = 0;  // the points that the user has
    Callback<> mOnClickConfirm;
};
}  // namespace ConfirmDialog
// The trainee has no free slot for what the challenge has taught him: the user chooses what it replaces.
namespace Overwrite {
struct Builder : Page<"StarChallenge.ChallengeMatch.Overwrite"> {
    // None: the screen asks the server for it.
    Ref<HttpRequest::EventNurture::EventNurtureCellChallengeLearnSelectResponse> mBuilderResponse;
};
}  // namespace Overwrite
}  // namespace ChallengeMatch

// ---- Points, and the end of a run

namespace EventPlayerPointAssignment {
// FINAL: the run is over, and this is the last chance. INOPERABLE: only to look at.
enum class PT_ASSIGN_DISPLAY_MODE { NORMAL, FINAL, INOPERABLE };
struct Builder : Page<"StarChallenge.EventPlayerPointAssignment"> {
    PT_ASSIGN_DISPLAY_MODE mDiaplayMode = PT_ASSIGN_DISPLAY_MODE::NORMAL;
    int mSelectedTabIndex = 0;
};
}  // namespace EventPlayerPointAssignment

// Sums up the days of a run, and leads on to EndStarChallenge.
namespace Result {
struct Builder : Page<"StarChallenge.Result"> {
    Ref<HttpRequest::EventNurture::SSvEventNurtureResultInfo> mResultInfo;
};
}  // namespace Result

// Ends the run on the server, and tells its last story.
namespace EndStarChallenge {
struct Builder : Page<"StarChallenge.EndStarChallenge"> {
    bool mIsSkipOutroMapEndReq = false;  // the server has ended the run already
    Skit mSkit;                          // the story that is told; counts only when the server has ended the run
};
}  // namespace EndStarChallenge

// Celebrates that the trainee joins the club.
namespace EventPlayerFinalAnim {
struct Builder : Overlay<"StarChallenge.EventPlayerFinalAnim"> {
    Callback<> mOnFinish;
};
}  // namespace EventPlayerFinalAnim

}  // namespace Palvo::Scenes::StarChallenge
