#pragma once

#include "api/MatchModel.h"
#include "engine/Map.h"
#include "model/Model.h"
#include "model/SceneMode.h"
#include "model/UniformSetting.h"

namespace Palvo::HttpRequest::Common {
struct SSvEventMenu;
}

namespace Palvo {

using Scenes::MatchTop::GameEvent;
using Scenes::Shared::Match::SceneMode;

// What the screens around a match have to know, and the server's replies don't always say. The screen that offers the match
// sets the fields that its kind has. TE_… is about the tower of an event.
struct MatchOrigin {
    int friendTabIdx = 0;  // the tab in which a match against a friend was started
    String friendCode;
    int roomMaxNum = 0;              // how many clubs the room takes
    bool IsTrovexExtend = false;     // it belongs to the second championship
    bool IsPlayoffInFinalT = false;  // it is a playoff for places in the final
    int FinalTournamentEventId = 0;
    String WatchTournamentName;
    int TE_AreaId = 0, TE_StageId = 0, TrialTowerStageNo = 0;
    String TE_MatchTitle, TrialTowerMatchTitle;
    Ref<HttpRequest::Common::SSvEventMenu> NpcArena_EventMenu;
};

// A match that can be played, from its menu: the reply that offers it. `New<MatchTopModel>(reply, SceneMode::PvPArena)`
class MatchTopModel : public Model<MatchTopModel, HttpRequest::MatchTopData>, public MatchOrigin {
public:
    MatchTopModel(const Ref<wire::Record>& menu, SceneMode mode);
    void SetResponse(const Ref<wire::Record>& reply);  // after a change of the opponent, or of the energy for a PvP cup

    const SceneMode sceneMode;
    const GameEvent gameEvent;
    Ref<HttpRequest::SSvMatchTeam> teamInfoHome, teamInfoAway;  // for the active deck
    int64_t roomId = 0;
    int TrovexEventId = 0;
    String TE_EmblemImg, TrialTowerEmblemImg;

    bool IsShowChangeOpTeamBtn() const { return sceneMode == SceneMode::PvPArena; }
    bool IsShowNationalFlag() const {
        return sceneMode == SceneMode::PvPCSQualifyPre || sceneMode == SceneMode::PvPCSQualifyLast;
    }
    bool IsEnableNpcArenaEventFever() const { return bool(NpcArena_FeverInfo); }  // the event has fevers
    bool IsNpcArenaEventFever() const;                                            // a fever is on
    bool IsNpcArenaEventSpecial() const;
    bool IsNpcArenaEventSwitchSpecial() const;  // whether the special match has just become due
    bool IsNpcArenaEventJackpot() const;

private:
    void pickTeams();
};

// A match that was played, from its result: `New<MatchResultModel>(reply, mode, *topModel)`. The result screens hand it on
// from one to the next.
class MatchResultModel : public Model<MatchResultModel, HttpRequest::MatchResultData>, public MatchOrigin {
public:
    MatchResultModel(const Ref<wire::Record>& result, SceneMode mode, const MatchOrigin& origin = {});

    const SceneMode sceneMode;
    const GameEvent gameEvent;
    // What the user owned before the match was counted: the result screens count it up to `resourceAfter()`.
    Ref<HttpRequest::SSvResourceInfo> resourceInfo;
    UniformSettingGroup uniformSettingGroup;
    bool isCampaignBonus, winChampionShip, TE_AreaClearFlg;
    bool isShowRewardWear = false;  // whether the user has seen the gear that the match has brought

    void MatchResourceInfoSet();  // lets the header show the new money, once the screen has counted it
    void ResetTE_DramaUniqId() { TE_DramaUniqId = 0; }
    // What the user owns once all is counted, with the energy that he has bought since the match.
    Ref<HttpRequest::SSvResourceInfo> resourceAfter() const;
    bool isContinue() const { return isCupContinue != 0; }  // whether the next match of the cup follows at once

    // Each result screen has a guide for the first time, by its scene id.
    bool HasGameGuide(const String& scene) const;
    Ref<HttpRequest::SSvGameGuide> GetGameGuilde(const String& scene) const;
    void ClearGameGuilde(const String& scene) { mGameGuideDict.remove(scene); }

    bool IsEnableNpcArenaEventFever() const { return bool(NpcArena_FeverInfo); }  // the event has fevers
    bool IsNpcArenaEventFever() const;                                            // a fever is on
    bool IsNpcArenaEventFeverBefore() const;
    bool IsNpcArenaEventJackpot() const;
    bool IsNpcArenaEventJackpotBefore() const;
    bool IsNpcArenaEventSpecial() const;

private:
    int coinsBefore() const;
    void chooseFeverBackground();
    void SetStarChallengeHeaderInfo();
    Map<String, Ref<HttpRequest::SSvGameGuide>> mGameGuideDict;
};

}  // namespace Palvo
