#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
namespace Common {
struct SSvFormationComboNeedPlayer;
struct SSvGoalPerformanceBase;
struct SSvIconFrameBase;
struct SSvNurtureNeedPointBase;
struct SSvPlayerCombinationBase;
struct SSvPlayerCombinationGrade;
struct SSvPlayerExp;
struct SSvPlayerExpBase;
struct SSvPlayerPlaystyleBase;
struct SSvPlayerPlaystyleKeymanBase;
struct SSvPlayerSkillBase;
}  // namespace Common
namespace Team {
struct TeamPlayerListResponse;
}

// What the master data say of players.
inline namespace SSvExt {

// ---- Play styles

// The first play style of the group that is needed.
Ref<Common::SSvPlayerPlaystyleBase> ExtGetPlayStyle(const Ref<Common::SSvFormationComboNeedPlayer>& need);
// `wasLimitBreak`: whether the player has had a limit break, which gives his style another name.
String PlayStyleName(const Ref<Common::SSvPlayerPlaystyleBase>& style, bool wasLimitBreak);
String PlayStyleName(const Ref<SSvPlayerDetail>& card);
String PlayStyleName(const Ref<SSvPlayerDetailDisplay>& card);
String PlayStyleGroupName(const Ref<Common::SSvPlayerPlaystyleBase>& style);
String PlayStyleGroupName(const Ref<SSvPlayerDetail>& card);
String PlayStyleGroupName(const Ref<SSvPlayerDetailDisplay>& card);
int GetBase3_Posid(int playstyleId);  // goalkeeper, defender, midfielder, forward: 1 to 4; 0 without such a style
// `type`: 0 for the attack, 1 for the defence.
Ref<Common::SSvPlayerPlaystyleKeymanBase> ExtGetKeymanInfoBase(const Ref<SSvPlayerDetail>& card, int type);

// ---- Experience

int GetPlayerLevel(int rarity, int exp);
Ref<Common::SSvPlayerExp> GetPlayerExp(int rarity, int level);
Ref<Common::SSvPlayerExp> GetPlayerExp(const Ref<Common::SSvPlayerExpBase>& base, int level);

// ---- Skills. `target`: at whom an effect is aimed, a PLAYER_SKILL_TARGET_… number.

Ref<Common::SSvPlayerSkillBase> GetSkillByGroupIdAndLevel(int groupId, int level);
String GetSkillName(int skillId);
bool GetSkill_Buff_Debuff_Type(int skillId, int target);  // whether one of its effects is aimed at `target`
bool GetSkill_HP_UP(int skillId, int target);             // whether one of its first three effects gives `target` stamina

// ---- How players get on together, and how they look

Ref<Common::SSvPlayerCombinationGrade> GetCombinationGrade(float score);
Ref<Common::SSvPlayerCombinationBase> GetCombinationBase(int person, int other);     // by their g_id, in either order
Array<Ref<Common::SSvGoalPerformanceBase>> ExtGetGoalPerformanceBase(int playerId);  // how he may celebrate a goal
// What the star challenge asks for to raise a parameter of this type. `settingId` names the price list that the server uses.
Array<Ref<Common::SSvNurtureNeedPointBase>> ExtGetNurtureNeedPointBase(int settingId, int paramType);
// The frame of a card: with `frameId` 0, that of its rarity. `category` is 1 for players and 2 for managers. There are frames for
// managers whose combo has a bonus for players of a country or a club.
Ref<Common::SSvIconFrameBase> GetIconFrameBase(int category, int frameId, int rarity, int country, bool bonusClubTeam);

// ---- The reply with the player list, which both careers use

// How much the user has of the money that a player of this career costs.
int PosCoin(const Ref<Team::TeamPlayerListResponse>& list, bool isZIzavPlayer);
// Players who can't be sold, such as those of a championship's squad.
Array<int64_t> KeptPlayers(const Ref<Team::TeamPlayerListResponse>& list);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
