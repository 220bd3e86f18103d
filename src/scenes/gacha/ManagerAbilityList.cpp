/*
 * Fills a panel with a manager's tactics, first formation combo and abilities. SetContent() can
 * run again for another manager on the same panel, so each part is either overwritten or hidden.
 * Abilities are split in two: a policy goes to a pair of its own, while all others share a row of
 * cloned pairs that grows on demand and is never cut back.
 */
#include "scenes/gacha/ManagerAbilityList.h"

#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/ext/Policy.h"

namespace Palvo::Scenes::Gacha {

using namespace HttpRequest;
using namespace HttpRequest::Common;
using namespace engine::kit;

void ManagerAbilityList::SetContent(const SSvHeadcoachBase& manager) {
    FillSlots(mTacticIcon, manager.tactics_list,
        [](TacticIcon& icon, SSvHeadcoachTactics& tactics) { icon.UpdateIcon(Ref(&tactics)); });
    // Only the first combo is shown; combo stays null when the manager has none.
    auto combo = manager.formation_combo_list.empty() ? nullptr : ExtGetFormationComboBase(manager.formation_combo_list[0]);
    mFComboIcon->UpdateContents(combo, manager.headcoach_id);
    // The empty text clears the name left by the manager shown before.
    mFComboTxtScroll->Set(combo ? combo->name : String(""));
    DisplayAbilityList(manager);
}

void ManagerAbilityList::DisplayAbilityList(const SSvHeadcoachBase& manager) {
    constexpr int kInPair = ManagerAbilityPair::AbilityNum;
    auto all = manager.ability_list.map([](int id) { return GetManagerAbilityBaseFromId(id); });
    // Ids that yield no ability are dropped here, so they leave no gap among the slots.
    auto plain = all.where([](auto& ability) { return ability && !IsPolicy(ability); });
    auto policy = all.where([](auto& ability) { return ability && IsPolicy(ability); }).get(0);

    mPolicyAbilityPair->SetActive(bool(policy));
    if (policy) {
        mPolicyAbilityPair->mAbilityPis[0]->SetManagerPolicyAbi(policy, policy->val_1);
        mPolicyAbilityPair->mAbilityPis[1]->SetManagerPolicyAbi(policy, policy->val_2);
    }

    while (int(mAbilityParents.size()) * kInPair < plain.size()) mAbilityParents.push_back(mAbilityPair.Clone());
    // Five plain abilities need three pairs, as two hold only four. In the third, next is 4: its
    // first slot shows the last ability and its second is hidden.
    int next = 0;
    for (auto& pair : mAbilityParents) {
        pair->SetActive(next < plain.size());  // a manager before him may have needed more pairs
        for (auto& slot : pair->mAbilityPis) {
            bool isUsed = next < plain.size();
            slot->SetActive(isUsed);
            if (isUsed) slot->SetManager(plain[next], manager.headcoach_id);
            ++next;
        }
    }
}

// ---- Looks

void ManagerAbilityPair::Dress() {
    // Two slots of 339 and the gap of 8 make up exactly these 686, so change the three together.
    room(row(node(), {}, 8, kLeft), {.width = 686, .growX = 1});
    for (int i = 0; i < AbilityNum; ++i) room(*mAbilityPis[i].node(), {.width = 339, .growX = 0});
}

void ManagerAbilityList::Dress() {
    column(plate(node()), {.top = 10, .bottom = 12, .x = 12}, 6, TextAlign::UpperLeft);
    Node& tactics = row(box(node()), {}, 10, kLeft);
    put(tactics, mTacticIcon[0], mTacticIcon[1], mFComboIcon, mFComboTxtScroll);
    tactics.SetSiblingIndex(1);  // right below their title
    for (int i = 0; i < 2; ++i) sized(mTacticIcon[i], 68, 68);
    sized(mFComboIcon, 60, 68);
    room(*mFComboTxtScroll.node(), {.width = 300, .growX = 1});
    mFComboTxtScroll->SetStyle(text(26, kWhite, kLeft, kBold));
    say(mTacticTtlTxt, 22, kGold, kLeft);
    say(mAbilityTtlTxt, 22, kGold, kLeft);
    node().AddComponent<GroupAlpha>()->SetBlocksRays(false);  // swipes go on to the stage
}

}  // namespace Palvo::Scenes::Gacha
