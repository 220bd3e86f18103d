/*
 * Builds and sends changes to the model's active deck: its game plans and its line-up. A plan goes
 * from CopyOfGamePlan through SetSubstitution to ValidateChangesBeforeRequest, while
 * SendMemberAdded works out a list and hands it to SendMemberChange. Both senders pass their
 * request to the scene as a job, store the reply in the model before anything else happens, and
 * leave refusals to AfterRefusal.
 */
#include "scenes/organization/DeckEdits.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/ResCode.h"
#include "api/Team.h"
#include "engine/T.h"
#include "model/squad/DeckCall.h"
#include "model/squad/OrganizationModel.h"
#include "shell/scene/Base.h"

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using namespace HttpRequest::Team;
using OrganizationTop::DisplayMode, OrganizationTop::Squad;
using Palvo::Scene::JobOptions;
using PALVO::Server::Define::GameDef;

static constexpr int kChanges = 5;  // the most changes that a game plan can have

// Types of changes.
static constexpr int kNoChange = 0;
static constexpr int kSubstitution = 1;  // one player comes on for another

Array<int> FinalLimitCodes() {
    return {ResCode::PVPCS_ENTRY_POWER_LIMIT_OVER_MAX, ResCode::PVPCS_ENTRY_POWER_LIMIT_OVER_MIN,
        ResCode::PVPCS_ENTRY_POWER_LIMIT_OVER_MIN_MAX, ResCode::PVPCS_ENTRY_PL_RARITY_STAMEN_BENCH_LIMIT_OVER,
        ResCode::PVPCS_ENTRY_PL_COUNTRY_STAMEN_LIMIT_OVER};
}

JobOptions AfterRefusal(Palvo::Scene::Base& scene, DisplayMode mode, Array<int> stayAfter) {
    if (RulesOf(mode).squad != Squad::Final) return {.ignoreResCode = stayAfter};
    stayAfter.addAll(FinalLimitCodes());  // without this, these refusals would lead home
    return {.onError = [&scene] { scene.Back2PreviousScene(); }, .ignoreResCode = stayAfter};
}

// ---- Game plans

GamePlanRef CopyOfGamePlan(const OrganizationModel& model, int type) {
    // Edits go to a clone, so the model keeps its plan until a reply replaces it. A deck without a
    // plan of this type gets a new one. Either is filled up to five entries, because the request
    // reads indexes 0 to 4 whatever is set.
    auto* stored = model.ActiveDeck()->gameplan_list.find([&](auto& plan) { return plan->gp_type == type; });
    GamePlanRef plan = stored ? clone(*stored) : New<SSvGamePlan>();
    plan->gp_type = type;
    while (plan->types.size() < kChanges) plan->types.add(kNoChange);
    while (plan->puids.size() < kChanges) plan->puids.add(Array<int64_t>(2));
    return plan;
}

void SetSubstitution(const GamePlanRef& plan, int number, int64_t off, int64_t on) {
    // Numbers count from 1 and indexes from 0, so change 3 is written to index 2. The plan must
    // already have that entry, as one from CopyOfGamePlan does.
    plan->types[number - 1] = kSubstitution;
    plan->puids[number - 1] = {off, on};
}

bool ValidateChanges(const GamePlanRef& plan) {
    Array<int64_t> taken(0);
    for (int i = 0; i < plan->types.size(); ++i) {
        // Players left in an entry that is no substitution don't count.
        if (plan->types[i] != kSubstitution) continue;
        auto players = plan->puids.get(i);
        // With substitutions {5, 9} and {9, 7}, the second finds 9 in `taken` and the plan is
        // invalid. A uid of 0 is no player, so several unfilled changes don't clash.
        if (players.find([&](int64_t uid) { return uid && taken.contains(uid); })) return false;
        taken.addAll(players);
    }
    return true;
}

void ValidateChangesBeforeRequest(Palvo::Scene::Base& scene, const Ref<OrganizationModel>& model, const GamePlanRef& plan,
    int preSceneNum, const Callback<>& onSuccess) {
    if (!ValidateChanges(plan)) return Palvo::Scene::Base::QuickDialog(T("gameplan_invalid_request"));
    // Nothing is sent here, and `onSuccess` isn't called, just as after an invalid plan.
    if (model->mDisplayMode == DisplayMode::PvPRoomResult) return;  // a team of a private room is only looked at

    auto off = [&](int i) { return plan->puids.get(i).get(0); };
    auto on = [&](int i) { return plan->puids.get(i).get(1); };
    auto& types = plan->types;
    // clang-format off
    auto request = DeckCall<TeamGamePlanSetRequest>(model->mDisplayMode, {
        .deck_idx = model->ActiveDeck()->deck_idx, .type = plan->gp_type, .is_active = plan->f_act, .timing = plan->timing,
        .form_id = plan->form_id, .pos_type = plan->pos_type, .u_ids = plan->change_player_uids,
        .change1 = types.get(0), .out_uid1 = off(0), .in_uid1 = on(0),
        .change2 = types.get(1), .out_uid2 = off(1), .in_uid2 = on(1),
        .change3 = types.get(2), .out_uid3 = off(2), .in_uid3 = on(2),
        .change4 = types.get(3), .out_uid4 = off(3), .in_uid4 = on(3),
        .change5 = types.get(4), .out_uid5 = off(4), .in_uid5 = on(4),
        .pre_scene = preSceneNum});
    // clang-format on

    scene.AddIndependentJob(
        request,
        [model, onSuccess](auto reply) {
            // The model comes first, so that `onSuccess` already finds the new state in it.
            model->SetResponse(reply);
            onSuccess();
        },
        AfterRefusal(scene, model->mDisplayMode));
}

// ---- The line-up

void SendMemberChange(Palvo::Scene::Base& scene, const Ref<OrganizationModel>& model, const Array<int64_t>& uIds, int posType) {
    DisplayMode mode = model->mDisplayMode;
    // Refusals that another choice of players can cure; which ones apply depends on the kind of
    // squad.
    Array<int> mendable = {ResCode::TEAM_SAME_PLAYER_GROUP_IN_ORDER};
    if (RulesOf(mode).squad == Squad::Club) mendable.add(ResCode::TEAM_ORDER_IN_TRAINING_PLAYER_LIMIT);
    if (RulesOf(mode).squad == Squad::Nurture) mendable.add(ResCode::NURTURE_NO_NURTURE_PLAYER_IN_ORDER);

    int deck = model->ActiveDeck()->deck_idx;
    auto request = DeckCall<TeamOrderSetRequest>(mode, {.active_deck_idx = deck,
                                                           .change_deck_idx = deck,
                                                           .u_ids = uIds,
                                                           .pos_type = posType,
                                                           .pre_scene = OrganizationTop::GetPreSceneNum(model->mSceneMode)});

    scene.AddIndependentJob(
        request,
        [&scene, model](auto reply) {
            model->SetResponse(reply);
            scene.Back2PreviousScene();
        },
        AfterRefusal(scene, mode, mendable));
}

void SendMemberAdded(Palvo::Scene::Base& scene, const Ref<OrganizationModel>& model, int64_t uid) {
    // Works on a copy, so that the model's list stays as it is if the bench is full or the server
    // refuses.
    auto members = model->ActiveDeck()->player_uid_list.copy();
    // A uid of 0 marks a free place. Adding 7 to {11, 0, 12} gives {11, 7, 12}; adding it to {11,
    // 12} gives {11, 12, 7}.
    if (int free = members.indexOf(0); free >= 0) members[free] = uid;
    else members.add(uid);
    // Measured after the player is added: filling a gap leaves the size alone, and only an
    // appended player can exceed the limit.
    bool wasFull = members.size() > GameDef::POS_IDX_B_19;  // the last place on the bench
    if (wasFull) return Palvo::Scene::Base::QuickDialog(T("organization_player_list_bench_full"));
    SendMemberChange(scene, model, members);
}

// Both replacements happen in one pass, so the second can't undo the first. Exchanging 1 and 3 in
// {1, 2, 3} gives {3, 2, 1}; exchanging 1 and a reserve 9 gives {9, 2, 3}.
Array<int64_t> Exchanged(const Array<int64_t>& uIds, int64_t one, int64_t other) {
    return uIds.map([&](int64_t uid) {
        if (uid == one) return other;
        if (uid == other) return one;
        return uid;
    });
}

}  // namespace Palvo::Scenes::Organization
