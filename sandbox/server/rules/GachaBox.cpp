#include "sandbox/server/rules/GachaBox.h"

#include "sandbox/server/World.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Records.h"

#include <numeric>

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::HumanRsrc;

constexpr int kPlayer = GameDef::PRIZE_TYPE_PLAYER, kItem = GameDef::PRIZE_TYPE_ITEM;
constexpr int kMulti = 10;  // prizes in a multiple draw

// The kinds of prizes in a box, the top prize first.
constexpr struct {
    int type, id, num;  // a prize; of a player only the rarity, as `id`, since each box has other players
    int count;          // how often the full box has it
} kContents[] = {
    {kPlayer, 5, 1, 1},
    {kPlayer, 4, 1, 1},
    {kPlayer, 4, 1, 1},  // somebody else than in the row above
    {kItem, kEvolutionCrystal, 1, 1},
    {kItem, kGachaTicket, 1, 2},
    {kItem, kProofGold, 1, 4},
    {kItem, kDrink, 2, 5},
    {kItem, kNoteR, 2, 10},
    {GameDef::PRIZE_TYPE_COIN, 0, 10000, 15},
};
constexpr int kTopPrize = 0;

Array<int> fullBox() {
    Array<int> counts(0);
    for (auto& kind : kContents) counts.add(kind.count);
    return counts;
}

int sum(const Array<int>& counts) { return std::accumulate(counts.begin(), counts.end(), 0); }

// The same record as drawsOf(), but sure to have a box.
SavedGacha& boxOf(World& world) {
    if (!drawsOf(world).box_idx) openNextBox(world);
    return drawsOf(world);
}

Ref<SSvPrize> prizeAt(World& world, int place) {
    auto& kind = kContents[place];
    if (kind.type != kPlayer) return prizeOf(kind.type, kind.id, kind.num);

    // Each box has other players.
    Array<int> players = catalogue(kind.id);
    int index = boxOf(world).box_idx * int(std::size(kContents)) + place;
    return prizeOf(kPlayer, players[index % players.size()], 1);
}

Ref<SSvGachaButtonInfo> buttonFor(int draws) {
    constexpr int kTicketsPerDraw = 1;
    return drawButton(kBoxGacha, GameDef::GACHA_POINT_TYPE_TICKET, kBoxTicket, kTicketsPerDraw, draws);
}

Ref<SSvGachaBoxInfo> infoOf(World& world) {
    auto& box = boxOf(world);
    auto info = New<SSvGachaBoxInfo>();
    info->now_idx = box.box_idx;
    info->remain_item = sum(box.box_left);
    info->max_item = sum(fullBox());
    info->is_reset_btn = 1;
    info->ticket_num = world.amount(kItem, kBoxTicket);
    info->warning_text = box.box_left[kTopPrize] ? "目玉の選手がまだ残っています。" : "";
    return info;
}

// How many "draw 10" takes: no more than there are tickets and prizes left.
int multiOf(World& world) {
    int most = std::min({kMulti, world.amount(kItem, kBoxTicket), sum(boxOf(world).box_left)});
    return std::max(1, most);  // without tickets it is 1, too, and paying for it is refused
}

}  // namespace

void openNextBox(World& world) {
    ++drawsOf(world).box_idx;
    drawsOf(world).box_left = fullBox();
}

Ref<SSvGacha> describeBox(World& world) {
    auto shown = New<SSvGacha>();
    shown->gacha_id = shown->group_id = shown->disp_group_id = kBoxGacha;
    shown->gacha_type = GameDef::GACHA_TYPE_EVENT;
    shown->name = "ボックススカウト";
    shown->term_message = "常時開催";
    shown->is_exist = shown->is_box = 1;
    shown->box_info = infoOf(world);
    shown->button_list = {buttonFor(1)};
    if (int draws = multiOf(world); draws > 1) shown->button_list.add(buttonFor(draws));
    shown->banner = gachaBanner("gacha_banner_400");
    shown->small_banner = gachaBanner("gacha_banner_small_400");
    shown->gacha_top_banner_name = shown->banner->image + ".png";
    return shown;
}

void showBoxContents(World& world, GachaBoxLineupResponse& reply) {
    reply.box_info = infoOf(world);
    reply.note = "引いた賞品はボックスからなくなります。リセットすると、新しいボックスになります。";

    reply.lineup_list = New<SSvGachaBoxLineupList>();
    auto& list = *reply.lineup_list;
    list.box_idx = reply.box_info->now_idx;

    for (int place = 0; place < int(std::size(kContents)); ++place) {
        auto cell = New<SSvGachaBoxLineupCell>();
        cell->prize = prizeAt(world, place);
        cell->remain_num = boxOf(world).box_left[place];
        cell->max_num = kContents[place].count;
        if (cell->prize->type == kPlayer) cell->player = displayOf(world, cell->prize->id);
        auto& cells = cell->player ? list.player_cell_list : list.item_cell_list;
        cells.add(cell);
    }

    int remaining = reply.box_info->remain_item;
    bool canTakeAll = remaining && reply.box_info->ticket_num >= remaining;
    if (canTakeAll) {
        reply.clean_box_btn = buttonFor(remaining);
        reply.clean_box_btn->button_name = "すべて引く";
    }
}

void drawFromBox(World& world, bool isMulti, bool takesAll, GachaExecResponse& reply) {
    Array<int>& left = boxOf(world).box_left;
    int tickets = world.amount(kItem, kBoxTicket);
    int remaining = sum(left);
    if (!remaining) refuse("GACHA_BOX_EMPTY_RETRY", "ボックスが空です。リセットしてください。");
    if (takesAll && tickets < remaining) refuse("GACHA_LESS_BOX_TICKET_FOR_CLEAN", "必要なものが足りません。");

    int draws = takesAll ? remaining : isMulti ? multiOf(world) : 1;
    world.pay(kItem, kBoxTicket, draws);

    reply.result = New<SSvGachaResult>();
    for (int i = 0; i < draws; ++i) {
        int place = pickByWeight(world, {left.begin(), left.end()});
        --left[place];
        auto prize = prizeAt(world, place);
        if (prize->type == kPlayer) reply.result->result_list.add(receivePlayer(world, prize->id));
        else reply.result->prize_list.add(prize);
    }
    world.give(reply.result->prize_list);

    reply.is_remain_ticket = takesAll;  // no ticket is meant, but that these prizes are all that remained in the box
    reply.box_info = infoOf(world);
    if (reply.box_info->remain_item) reply.onemore_button = buttonFor(isMulti ? multiOf(world) : 1);
}

}  // namespace sandbox
