/*
 * Opens the detail screens for players, managers, wear, nicknames, abilities and formation combos.
 * A null argument opens nothing; otherwise a builder is filled and started, with ChangeScene() for
 * players and managers and AddScene() for the rest. The opener for a full player record also reads
 * two globals that SetPlayersShown() fills, so a list must call that first if its kits and
 * ownership are to reach the screen.
 */
#include "model/open/Details.h"
#include "model/open/Development.h"
#include "model/open/HumanResource.h"
#include "model/open/Strategy.h"
#include "model/open/Wear.h"

#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "model/ClManagerData.h"
#include "model/ClWearData.h"
#include "model/Context2.h"
#include "model/ext/Lookups.h"
#include "model/ext/Policy.h"

namespace Palvo::Open {

using namespace Scenes;
using namespace HttpRequest;
using namespace HttpRequest::Common;

Array<Ref<SSvPlayerDetail>> playersShown;

namespace {
// What SetPlayersShown() was told last. The list may have sorted playersShown anew since then, or cleared it.
struct Squad {
    Array<Ref<SSvPlayerDetail>> players;
    UniformSettingGroup kits;
    bool isOwn;
};
// Empty until the first SetPlayersShown(); Detail() tests for that before it reads the squad.
std::optional<Squad> gSquad;
}  // namespace

// Replaces list, kits and ownership together, so that the kits of one squad are not paired with
// the players of another.
void SetPlayersShown(const Array<Ref<SSvPlayerDetail>>& players, const UniformSettingGroup& kits, bool areOwn) {
    playersShown = players;
    gSquad = {players, kits, areOwn};
}

void Detail(const Ref<SSvPlayerDetail>& player) {
    if (!player) return;
    auto builder = New<AthleteDevelopmentTop2pt2::Builder>();
    builder->mPlayerDetail = player;
    if (playersShown) builder->mPlayerDetailList = playersShown.copy();  // the hub puts changed players into its own list
    // The club's own kits are the starting value. They give way to the squad's only if the player
    // is in the list that was told last; for anyone else, mOwnPlayer also keeps the builder's
    // default.
    builder->mUniformSettingGroup = UniformSettingGroup(Context2::GetClubUniform());
    if (gSquad && gSquad->players.contains(player)) {
        builder->mUniformSettingGroup = gSquad->kits;
        builder->mOwnPlayer = gSquad->isOwn;
    }
    builder->ChangeScene();
}

// Passes default-made kits on; the null check happens in the overload it calls.
void Detail(const Ref<SSvPlayerDetailDisplay>& player) { Detail(player, UniformSettingGroup()); }

void Detail(const Ref<SSvPlayerDetailDisplay>& player, const UniformSettingGroup& kits) {
    if (!player) return;
    auto builder = New<AthleteDevelopmentTop2pt2::DetailDisplayBuilder>();
    builder->mPlayerDetailDisp = player;
    builder->mUniformSettingGroup = kits;
    builder->ChangeScene();
}

void Detail(const Ref<ClManagerData>& manager, bool asAssistant) {
    // A manager without his master record is turned away as well, just like null.
    if (!manager || !manager->ManagerBase) return;
    constexpr int kManagerTab = 0, kAssistantTab = 1;
    auto builder = New<ManagerDetail::Builder>();
    builder->mManagerData = manager;
    builder->mSelectedTabIdx = asAssistant ? kAssistantTab : kManagerTab;
    builder->ChangeScene();
}

void Detail(const Ref<ClWearData>& wear) {
    if (!wear) return;
    auto builder = New<Wear::Detail::Builder>();
    builder->mWearData = wear;
    builder->AddScene();
}

void Detail(const Ref<SSvPlayerSynonymLineupBase>& nickname) {
    if (!nickname) return;
    auto builder = New<AthleteDevelopment::Nickname::DetailDialog::Builder>();
    auto& abilities = nickname->ability_list;
    builder->mTitle = nickname->name;
    // The sizes are checked one by one: with one ability only mAbility1Base is set, with none
    // neither is, and a third or later one is ignored.
    if (abilities.size() > 0) builder->mAbility1Base = GetAbilityBaseFromId(abilities[0]);
    if (abilities.size() > 1) builder->mAbility2Base = GetAbilityBaseFromId(abilities[1]);
    builder->mSkillBase = GetSkill(nickname->skill_id);
    builder->AddScene();
}

// An ability that stands for a group of others has a window of its own.
void Detail(const Ref<SSvHeadcoachAbilityBase>& ability, int managerId) {
    if (!ability) return;
    constexpr int kManagersOwn = 0;  // not one of those that a policy gives
    // An ordinary ability goes to the plain window, and managerId is dropped, since only the
    // essence window takes it.
    if (!IsEssenceAbility(ability->ability_id)) return AbilityDetail(ability, kManagersOwn);

    auto builder = New<AthleteDevEssenceAbilityDetails::Builder>();
    builder->mManagerAbility = ability;
    builder->mManagerId = managerId;
    builder->AddScene();
}

// Detail() passes 0 here for an ability of the manager's own; a caller showing one that a policy
// gives passes that policy ability's id.
void AbilityDetail(const Ref<SSvHeadcoachAbilityBase>& ability, int policyAbilityId) {
    if (!ability) return;
    auto builder = New<AthleteDevAbilityDetails::Builder>();
    builder->mManagerAbility = ability;
    builder->mPolicyAbilityId = policyAbilityId;
    builder->AddScene();
}

void Detail(const Ref<SSvFormationComboBase>& combo, int managerId) {
    if (!combo) return;
    auto builder = New<FormationComboDetail::Builder>();
    builder->mHeadcoachId = managerId;
    builder->mFormationComboBase = combo;
    builder->AddScene();
}

// Shows the combo as active without asking for a manager. Formation and tactics are copied from
// the combo's own requirements, so the two current values match what it needs, and mForceActiveAll
// is set on top of that.
void DetailInForce(const Ref<SSvFormationComboBase>& combo) {
    if (!combo) return;
    auto builder = New<FormationComboDetail::Builder>();
    builder->mFormationComboBase = combo;
    builder->mCurrentFormationType = combo->need_formation_type;
    builder->mCurrentTacticsId = combo->need_tactics_id;
    builder->mForceActiveAll = true;
    builder->AddScene();
}

}  // namespace Palvo::Open
