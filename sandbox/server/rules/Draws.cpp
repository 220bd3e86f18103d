/*
 * Turns weighted chance into people and prizes for the club. Draws run on a seed kept in the
 * account's save, so each pick follows from the state that the one before it left behind. A
 * received person is first compared with what the club has or has had, because adding him changes
 * that answer; then he joins, waits as a present, improves as an assistant or becomes medals. The
 * results carry what happened for the reply, and two small builders supply the banner and buttons.
 */
#include "sandbox/server/rules/Draws.h"

#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Assistants.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"

#include <numeric>
#include <random>

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

// Real randomness enters only here; from then on pickByWeight() derives each seed from the last.
static void begin(World&, SavedGacha& saved) {
    saved.seed = std::random_device()();
    saved.known_players = Array<int>(0);
}

SavedGacha& drawsOf(World& world) { return world.ofAccount<SavedGacha>(begin); }

int pickByWeight(World& world, const std::vector<int>& weights) {
    // 64 bits less 12 leave 52, within the 53 that a double holds exactly.
    constexpr int kDroppedBits = 12;  // what is left is exact as a number of JSON
    auto& saved = drawsOf(world);

    // The first number is the seed of the next draw, and the second one decides this draw.
    std::mt19937_64 source(uint64_t(saved.seed));
    saved.seed = int64_t(source() >> kDroppedBits);
    // With all weights at 0 this would divide by zero. The sum is an int, so the weights together
    // must fit in one.
    int left = int(source() % uint64_t(std::accumulate(weights.begin(), weights.end(), 0)));

    int index = 0;
    // Weights 50, 30, 20 and left = 65: 65 passes the 50 and leaves 15, which is below 30, so
    // index 1 is returned. An entry of weight 0 is always stepped over.
    while (left >= weights[size_t(index)]) {
        left -= weights[size_t(index)];
        ++index;
    }
    return index;
}

// ---- Players

static bool holdsPlayer(World& world, int id) {
    auto isHe = [&](auto& player) { return player->d_id == id; };
    return world.career().players.find(isHe) || world.career().storages.find([&](auto& one) { return one->players.find(isHe); });
}

// Someone who was received once stays known after he has left the club. The second test covers
// players who came by another way than receivePlayer().
bool isNewPlayer(World& world, int id) { return !drawsOf(world).known_players.contains(id) && !holdsPlayer(world, id); }

Ref<SSvGachaPrizeResult> receivePlayer(World& world, int id) {
    auto result = New<SSvGachaPrizeResult>();
    auto card = playerOf(world.master(), id);
    nameAsInClub(world.career(), *card);
    // Must be asked before the id is added below, or nobody would ever be new.
    result->is_new = isNewPlayer(world, id);

    auto& known = drawsOf(world).known_players;
    if (!known.contains(id)) known.add(id);

    // Only the squad counts here, not the storage.
    if (world.career().players.size() < kMostPlayers) {
        result->player = sign(world, card);
        return result;
    }
    present(world, prizeOf(GameDef::PRIZE_TYPE_PLAYER, id, 1), card->name, "チームがいっぱいでした");
    result->player_inbox = card;
    return result;
}

Ref<SSvGachaPrizeResult> receiveDrawnPlayer(World& world, int id) {
    constexpr int kLeastKept = 4;  // stars: such a player is wanted twice, for a limit break
    // A player still waiting in the present box isn't held, so drawing him again brings a second
    // card instead of a medal.
    if (rarityOf(id) >= kLeastKept || !holdsPlayer(world, id)) return receivePlayer(world, id);
    auto result = New<SSvGachaPrizeResult>();
    result->ring_player = New<SSvGachaRing>();
    result->ring_player->player = playerOf(world.master(), id);
    nameAsInClub(world.career(), *result->ring_player->player);
    result->ring_player->prize_list = {prizeOf(GameDef::PRIZE_TYPE_ITEM, ItemDef::COIN_SP_BRONZE, 1)};
    world.give(result->ring_player->prize_list);
    return result;
}

// ---- Managers

Ref<SSvHeadcoach> heldHeadcoach(World& world, int id) {
    auto* held = world.career().headcoaches.find([&](auto& coach) { return coach->id == id; });
    return held ? *held : nullptr;
}

Ref<SSvGachaPrizeResultHeadcoach> receiveHeadcoach(World& world, int id) {
    auto& row = world.master().headcoach(id);
    auto result = New<SSvGachaPrizeResultHeadcoach>();

    result->is_new = !heldHeadcoach(world, id);
    if (result->is_new) world.give(*prizeOf(GameDef::PRIZE_TYPE_HEADCOACH, id, 1));

    // Looked up again, since a new coach is in the list only after the gift above.
    auto coach = heldHeadcoach(world, id);
    auto& assistant = *coach->assistant;
    result->pre_level = assistant.ac_lv;

    bool isAgain = !result->is_new;
    // With a highest level of 5, a repeat at level 4 raises him to 5 without a medal; the next
    // repeat gives only the medal.
    bool canGetBetter = assistant.ac_lv < row.ac_max_lv;
    if (isAgain && canGetBetter) ++assistant.ac_lv;
    if (isAgain && !canGetBetter) {
        int medal = ItemDef::COIN_SP_BRONZE;
        if (row.rarity == 4) medal = ItemDef::COIN_SP_SILVER;
        if (row.rarity >= 5) medal = ItemDef::COIN_SP_GOLD;
        result->prize_list = {prizeOf(GameDef::PRIZE_TYPE_ITEM, medal, 1)};
        world.give(result->prize_list);
    }

    describeAssistant(*coach, world.master(), world.career().players);
    result->headcoach = clone(coach);  // a copy: the same coach may come again in this draw
    return result;
}

// ---- What all offers have

Ref<SSvBanner> gachaBanner(const String& picture) {
    auto banner = New<SSvBanner>();
    banner->image = picture;
    banner->action_type = GameDef::BANNER_ACTION_TYPE_WEBVIEW;
    banner->action_param = "draws";
    return banner;
}

Ref<SSvGachaButtonInfo> drawButton(int gachaId, int pointType, int pointId, int price, int draws) {
    auto button = New<SSvGachaButtonInfo>();
    button->gacha_id = gachaId;
    button->point_type = pointType;
    button->point_id = pointId;
    button->point = price;
    button->is_multi = draws > 1;
    button->multi_num = draws;
    button->button_name = Format::text("{0}回引く", draws);
    button->gacha_message = draws > 1 ? Format::text("{0}連スカウト", draws) : String("スカウト1回");
    return button;
}

}  // namespace sandbox
