// What the device is to remind of while the game is closed.
#include "api/HumanRsrc.h"
#include "api/SavedReminders.h"
#include "api/Town.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Photo.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Town.h"
#include "sandbox/server/rules/TransferTraining.h"

#include <ctime>

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

#define TYPE(name) GameDef::NOTIFICATION_MESSAGE_TYPE_##name

// Each function that ends in "At" returns the time for its reminder.
constexpr double kNever = 0;
constexpr int kStadium = 0, kClubhouse = 1;  // their places among the town's tiles

double energyFullAt(World& world) {
    auto& wallet = *world.career().resource;
    int missing = wallet.sche_en_max - wallet.sche_en;
    return missing > 0 ? world.career().energy_at + double(missing) * wallet.sche_en_recovery_sec : kNever;
}

double photoEnergyFullAt(World& world) {
    auto& photos = photosOf(world);
    int missing = kMostPhotoEnergy - photos.energy;
    return missing > 0 ? photos.energy_at + double(missing) * kPhotoEnergySeconds : kNever;
}

enum BuildingWork { kExtended, kNew };
template <int kTile, BuildingWork kKind>
double builtAt(World& world) {
    auto& town = savedTown(world);
    auto& tile = *town.tiles[kTile];
    auto* work = town.works.find([&](auto& one) { return one->tile_uniq_id == tile.uniq_id; });
    // What is only extended remains the same kind of tile.
    BuildingWork kind = tile.fin_tile_id == tile.cur_tile_id ? kExtended : kNew;
    return work && kind == kKind ? (*work)->sche_end_tm : kNever;
}

// When the next player comes back from his training abroad.
double traineeBackAt(World& world) {
    double next = kNever;
    for (auto& slot : transferSlotsOf(world))
        if (slot->player_uniq_id && slot->end_tm > world.now() && (!next || slot->end_tm < next)) next = slot->end_tm;
    return next;
}

// The first nine o'clock from a moment on, by the player's own clock. In the nights when clocks are changed, it comes an hour
// earlier or later, which mktime knows.
double morningAfter(double time) {
    constexpr int kMorning = 9;
    auto moment = std::time_t(time);
    std::tm morning;
    tzset();  // the computer may be in another zone than when the game started
    localtime_r(&moment, &morning);

    morning.tm_hour = kMorning;
    morning.tm_min = morning.tm_sec = 0;
    morning.tm_isdst = -1;  // for mktime to find out

    std::tm sameDay = morning;  // a copy, since mktime changes it
    if (mktime(&sameDay) < moment) ++morning.tm_mday;
    return double(mktime(&morning));
}

// The next morning on which a pass has begun its last `secondsLeft`. Nobody wants to hear of it at night.
double morningOfPass(World& world, double secondsLeft) {
    double next = kNever;
    for (auto& pass : shopOf(world).passes) {
        double morning = morningAfter(pass->until - secondsLeft);
        if (morning > world.now() && (!next || morning < next)) next = morning;
    }
    return next;
}

// When the exchange shop sells an item for limit breaks again that the user has bought up.
double limitBreakSoldAgainAt(World& world) {
    for (auto& good : marketTables().goods) {
        auto& market = rowOf(marketTables().markets, &MarketRow::id, good->market_id);
        if (!market.days || !good->stock || good->item->type != GameDef::PRIZE_TYPE_ITEM) continue;
        if (world.master().item(good->item->id).category != GameDef::ITEM_CATEGORY_PLAYER_BREAKTHROUGH) continue;
        if (soldOf(world, *good).count >= good->stock) return endOfPeriod(world, market.days);
    }
    return kNever;
}

// All types, in their order from 1: before the client sets the reminders of a list, it cancels types 1 to the list's length.
constexpr struct {
    int type;
    int SavedReminders::*isWanted;
    double (*due)(World&);
    const char* text;  // {0} in it is the next midnight in Japan, when events and passes end
} kReminders[] = {
    {TYPE(MAIN), &SavedReminders::main, [](World& world) { return double(eventTermOf(world).end) - 3 * kHour; },
        "今週のイベントは{0}までです。報酬の受け取り忘れはありませんか？"},
    {TYPE(ACTION), &SavedReminders::action, energyFullAt, "行動力が満タンになりました。選手たちがロッカールームで待っています！"},
    {TYPE(RORIZIRODI), &SavedReminders::rorizirodi, photoEnergyFullAt, "フォト選手をまた作れます。"},
    {TYPE(BUILD_STADIUM_BUILD), &SavedReminders::build, builtAt<kStadium, kNew>, "新しいスタジアムが完成しました！"},
    {TYPE(BUILD_STADIUM_LEVELUP), &SavedReminders::build, builtAt<kStadium, kExtended>, "スタジアムの増築が終わりました！"},
    {TYPE(BUILD_CLUBHOUSE_BUILD), &SavedReminders::build, builtAt<kClubhouse, kNew>, "新しいクラブハウスが完成しました！"},
    {TYPE(BUILD_CLUBHOUSE_LEVELUP), &SavedReminders::build, builtAt<kClubhouse, kExtended>, "クラブハウスの増築が終わりました！"},
    {TYPE(TRANSFERS), &SavedReminders::tranfers, traineeBackAt, "留学に出ていた選手が帰ってきました！"},
    {TYPE(PREMIUM_PASS_DEADLINE), &SavedReminders::premium_pass, [](World& world) { return morningOfPass(world, kDay); },
        "パスの期限は{0}です。"},
    {TYPE(PREMIUM_PASS_EXPIRED), &SavedReminders::premium_pass, [](World& world) { return morningOfPass(world, 0); },
        "パスの期限が切れました。"},
    {TYPE(BREAKTHROUGH_ITEM), &SavedReminders::breakthrough_item, limitBreakSoldAgainAt,
        "限界突破の書が交換所に再入荷しました！"},
};
// The first two are sent in both careers. The others belong to the main one, and aren't touched while the second is played.
constexpr int kOfBothCareers = 2;

void remind(World& world, wire::Record& reply) {
    // Some replies bring reminders, always in a field of this name, an Array<Ref<SSvNotification>>.
    auto* field = reply.GetTable().find("notification");
    if (!field) return;

    auto& wishes = world.ofAccount<SavedReminders>();  // `main` switches all reminders
    Array<Ref<SSvNotification>> all(0);
    for (auto& row : kReminders) {
        if (world.mode() == Mode::Second && all.size() == kOfBothCareers) break;
        double due = wishes.main && wishes.*row.isWanted ? row.due(world) : kNever;
        all.add(New<SSvNotification>());
        all.last()->msg_type = row.type;
        all.last()->time = due > world.now() ? due : kNever;  // a reminder that isn't due takes back an older one

        // As a date, the end is still true when the computer has slept and tells of it later. The - 1 is for a reminder that comes at
        // the end itself, as it may on the day when clocks are put back.
        double midnight = double(beginOfDay(dayAt(due - 1) + 1));
        all.last()->msg = world.say(row.text, localDateText(midnight, "yyyy/MM/dd HH:mm"));
    }
    *static_cast<Array<Ref<SSvNotification>>*>(field->in(reply)) = all;
}

}  // namespace

FEATURE(.addToReply = remind)

}  // namespace sandbox
