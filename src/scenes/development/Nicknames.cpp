/*
 * Holds what the nickname scenes share: the player's panel, the item count and price text, and the
 * steps that follow learning a nickname. The count comes from the menu reply and feeds the price,
 * so callers pass the same number to both. Present shows the result first and decides when that
 * scene closes: a player without a nickname has the new one saved straight away, while one who has
 * a nickname is sent to choose between the two.
 */
#include "scenes/development/Nicknames.h"

#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/UniformSetting.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "shell/scene/Base.h"
#include "widgets/NicknameIcon.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname {

using namespace HttpRequest;

void PlayerInfo::Set(const Ref<SSvPlayerDetail>& player) {
    mPlayerIcon->PopulateData(player);
    mPosDiagram->Set(player);
    mNicknameIcon->UpdateContents(player->syn_id);
    // The hint takes its cue from the lookup and not from the id, so it also appears when an id
    // has no entry.
    mEmptyTxt->SetActive(!GetNickname(player));
}

int OwnedOf(const Grow::TeamPlayerSynonymMenuResponse& menu, const SSvPrize& item) {
    return HaveItemNum(menu.item_list, item.type, item.id);
}

String CostText(const SSvPrize& item, int owned) {
    // Red only below the price: with 3 needed, 2 owned is red and 3 is not. Callers enable their
    // buttons by the matching test, owned >= num.
    return owned < item.num ? LocalizedNumberFormat4RedCost(item.num) : LocalizedNumberFormat4Cost(item.num);
}

void Present(Palvo::Scene::Base& scene, const Ref<Grow::TeamPlayerSynonymExecResponse>& learnt,
    const Ref<SSvPlayerDetail>& player, const UniformSettingGroup& kits, const Callback<>& kept, Choice choice) {
    auto result = New<Result::Builder>();
    result->mNicknameId = learnt->result_synonym_id;
    result->mAfterDetail = player;
    result->mUniformSetting = kits.GetDefaultOrGk(player->pd_id);
    // Runs when the result scene is left, so everything it needs is captured by value, apart from
    // the calling scene, which is held by pointer and to which the callback is bound.
    result->mCloseCb = bind(&scene, [scene = &scene, learnt, player, kept, choice] {
        // Looks at the detail that the caller passed in, which must still show the state before
        // learning. A detail with the new nickname already in it would lead to the choice.
        if (player->syn_id == 0) {
            constexpr bool kDiscards = true;
            auto request = Grow::TeamPlayerSynonymSetRequest::Create(player->uniq_id, !kDiscards);
            // kept is called after the request is done, and only on this path; the choice between
            // two nicknames does not use it.
            return scene->AddIndependentJob(request, [kept] { kept(); });
        }

        auto page = New<Overwrite::Builder>();
        page->mResponseCache = learnt;
        page->mPlayerDetail = player;
        // LeadsBack keeps the calling scene to return to; otherwise the choice takes its place.
        if (choice == Choice::LeadsBack) page->ChangeScene();
        else page->ChangeSceneNoReturn();
    });
    result->AddScene();
}

// ---- Looks

void PlayerInfo::Dress() {
    using namespace engine::kit;
    row(plate(node(), kRaised), {.x = 14, .y = 12}, 14);
    put(node(), mPlayerIcon, mPosDiagram);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    sized(mPlayerIcon, 144, 192);
    sized(mPosDiagram, 150, 180);

    // The label, nickname and hint form a column of their own beside the icon and diagram. It
    // grows to take the width that those two fixed sizes leave.
    Node& words = column(box(node()), {}, 12, kLeft);
    put(words, mLblTxt, mNicknameIcon, mEmptyTxt);
    room(words, {.width = 1, .growX = 1});
    say(mLblTxt, 28, kSoft, kLeft);
    say(mNicknameIcon, 28, kInk, kLeft);
    say(mEmptyTxt, 24, kSoft, kLeft, kRegular);
}

}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname
