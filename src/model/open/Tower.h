#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

#include <optional>

namespace Palvo::HttpRequest {
struct SSvPrizeDialog;
struct SSvScheEnRecoveryInfo;
struct SSvSkitDialog;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Event {
struct EventTrialTowerPrizeInfoResponse;
struct SSvEventAreaChipInfo;
struct SSvEventTrialStage;
struct SSvTowerCompInfo;
}  // namespace Palvo::HttpRequest::Event

// The tower and the trial tower.
namespace Palvo::Scenes {

// Tells the stories that are due around a match, and then leads on. Without a story it leads on at once, and no page opens.
template <Open::Id id>
struct StoryInterval : Page<id> {
    int64_t mDramaUniqId = -1;  // names the story; below 1 there is none
    Callback<> mChangeSceneCb;
    bool hasStory() const { return mDramaUniqId >= 1; }
    void ChangeScene() override {
        if (hasStory()) Page<id>::ChangeScene();
        else mChangeSceneCb();
    }
    void ChangeSceneNoReturn() {  // isn't virtual: on an Open::Builder, it opens the page in any case
        if (hasStory()) Page<id>::ChangeSceneNoReturn();
        else mChangeSceneCb();
    }
};

// Tells the stories that are due before a match. The way back from the match passes this page over.
template <Open::Id id>
struct PreMatchInterval : Page<id> {
    int64_t mDramaUniqId = -1;  // names the story; below 1 there is none
    Ref<Open::Builder> mMatchTopBuilder;
    bool hasStory() const { return mDramaUniqId >= 1; }
    void ChangeScene() override {
        if (hasStory()) Page<id>::ChangeScene();
        else mMatchTopBuilder->ChangeScene();
    }
};

// The opponent of one stage, and the ways to play him.
template <Open::Id id>
struct StagePage : Page<id> {
    Ref<HttpRequest::SSvScheEnRecoveryInfo> mRecoveryInfo;
    bool mIsBlockAutoProgress = false, mIsBlockAutoRepeat = false;  // until the user has played enough matches himself
};

// ---- The tower

namespace EventTower {
namespace Top {
enum class TabType { Normal, Hard, VeryHard };
struct Builder : Page<"EventTower.Top"> {
    std::optional<TabType> mTabType;  // kept while an area's map is open
};
}  // namespace Top

namespace AreaMap {
struct Builder : Page<"EventTower.AreaMap"> {
    int mAreaId = 0;
};
}  // namespace AreaMap

namespace FightingTeam {
struct Builder : StagePage<"EventTower.FightingTeam"> {
    int mAreaId = 0;
    Ref<HttpRequest::Event::SSvEventAreaChipInfo> mChipInfo;  // the stage, as it stands on the map
    String mBgName;
    bool mIsSideWay = true;  // the stage lies beside the way to the final
    Array<String> mFeverTimeNotifications;
};
}  // namespace FightingTeam

namespace MatchTop::Interval {
using Builder = PreMatchInterval<"EventTower.MatchTop.Interval">;
}
namespace MatchEnd::Interval {
using Builder = StoryInterval<"EventTower.MatchEnd.Interval">;
}

// A story announces that an area has been conquered.
namespace ClearResult {
struct Builder : Overlay<"EventTower.ClearResult"> {
    Ref<HttpRequest::SSvSkitDialog> mSkitDialog;
    Callback<> mClosedCb;
};
}  // namespace ClearResult
}  // namespace EventTower

// The tower tells that all missions of a stage, all stars of an area, or all areas of a level have been won.
namespace TDEventMissionComplete {
struct Builder : Overlay<"TDEventMissionComplete"> {
    Ref<HttpRequest::Event::SSvTowerCompInfo> mCompInfo;
    Callback<> mOnCloseClickedCb;  // called once the window has gone
};
}  // namespace TDEventMissionComplete

// What the tower hands over for stars and conquered areas.
namespace TDEventItemGet {
struct Builder : Overlay<"TDEventItemGet"> {
    Ref<HttpRequest::SSvPrizeDialog> mPrizeDialog;
    Callback<> mOnCloseClickedCb;  // called once the window has gone
};
}  // namespace TDEventItemGet

// What a locked stage asks for.
namespace UnlockStage {
struct MissionUnlockInfo {
    bool isLock = true;
    String MissionText;
};
struct Builder : Overlay<"UnlockStage"> {
    Array<MissionUnlockInfo> mMissionUnlockInfo;
    Callback<> mOnCloseClickedCb;  // called once the window has gone
};
}  // namespace UnlockStage

// ---- The trial tower

namespace EventTrialTower {
namespace Top {
struct Builder : Page<"EventTrialTower.Top"> {
    // What is found again on the way back.
    bool isShowDialogFlag = false;  // the list of rewards was open
    int mFocusStageNo = 0;
};

// Announces a stage whose first win brings a prize of its own.
namespace SpecialStage {
struct Builder : Overlay<"EventTrialTower.Top.SpecialStage"> {
    Callback<> mCloseCb;  // called once the window has gone
};
}  // namespace SpecialStage

// The club has won all stages, up to the top.
namespace AllStageComplete {
struct Builder : Overlay<"EventTrialTower.Top.AllStageComplete"> {
    int mLastStageNumber = 0;
    Callback<> mOnCloseClickedCb;  // called once the window has gone
};
}  // namespace AllStageComplete
}  // namespace Top

namespace Detail {
struct Builder : StagePage<"EventTrialTower.Detail"> {
    Ref<HttpRequest::Event::SSvEventTrialStage> mEventCellData;
};
}  // namespace Detail

namespace RewardList {
struct Builder : Overlay<"EventTrialTower.RewardList"> {
    Ref<HttpRequest::Event::EventTrialTowerPrizeInfoResponse> mRespCache;
};
}  // namespace RewardList

// The user says how the game climbs the trial tower by itself.
namespace AutoSetting {
struct Builder : Overlay<"EventTrialTower.AutoSetting"> {
    Callback<> mButtonOk;  // called once OK has stored the settings
};
}  // namespace AutoSetting

namespace MatchTop::Interval {
using Builder = PreMatchInterval<"EventTrialTower.MatchTop.Interval">;
}
namespace MatchEnd::Interval {
using Builder = StoryInterval<"EventTrialTower.MatchEnd.Interval">;
}
}  // namespace EventTrialTower

}  // namespace Palvo::Scenes
