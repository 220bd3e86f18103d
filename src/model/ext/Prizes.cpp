/*
 * Turns a prize, given as a type and an id, into texts, an icon tag, a help page or a dialog kind,
 * and tells whether a cost can be paid. Names and descriptions come from one table that maps a
 * type to lookup functions, and most other answers build on these or on small tables of their own.
 * ToUIDialogType sorts a cost into kinds, and HasEnuf relies on that sorting to choose between the
 * user's money and the item count that the caller hands in. No state is kept between calls.
 */
#include "model/ext/Prizes.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/MasterItem.h"
#include "api/MasterTown.h"
#include "api/Prize.h"
#include "engine/Log.h"
#include "engine/T.h"
#include "framework/ConstUrl.h"
#include "model/Context.h"
#include "model/IconTag.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {
namespace {

// How the name and the description of a prize type are found. A type that isn't in the table has neither.
struct PrizeTexts {
    int type;
    // Either pointer may be null, so it has to be tested before the call, as GetPrizeName and
    // GetPrizeInfo do.
    String (*name)(int id);
    String (*info)(int id);
};
// The pointer type picks the overload that takes an id where a function such as GetItemName also
// takes a prize. Lambdas fit in as long as they capture nothing. A new type needs a row here to
// get a name, and an info function to keep GetPrizeInfo from logging a warning.
constexpr PrizeTexts kTexts[] = {
    {GameDef::PRIZE_TYPE_ITEM, GetItemName, GetItemInfo},
    {GameDef::PRIZE_TYPE_CP, [](int) { return T("common_cp"); }, [](int) { return T("common_cp_info"); }},
    {GameDef::PRIZE_TYPE_COIN, [](int) { return T("common_coin"); }, [](int) { return T("common_coin_info"); }},
    {GameDef::PRIZE_TYPE_ZIZAV_COIN, [](int) { return T("common_coin"); }, [](int) { return T("common_coin_info"); }},
    {GameDef::PRIZE_TYPE_TOWN_TILE, GetTownTileName, GetItemInfo},  // buildings are described among the items
    {GameDef::PRIZE_TYPE_TENANT, GetStadiumTenantName, GetStadiumTenantInfo},
    {GameDef::PRIZE_TYPE_EQUIPMENT, GetClubhouseEquipmentName, GetClubhouseEquipmentInfo},
    {GameDef::PRIZE_TYPE_FAN_SERVICE_POINT, [](int) { return T("common_fan_service_point"); }, nullptr},
    {GameDef::PRIZE_TYPE_HEADCOACH, GetHeadcoachName, GetHeadcoachInfo},
    {GameDef::PRIZE_TYPE_USER_TITLE, GetUserTitleName, GetUserTitleInfo},
    {GameDef::PRIZE_TYPE_EMBLEM, GetEmblemName, GetEmblemInfo},
    {GameDef::PRIZE_TYPE_UNIFORM_SET, GetUniformSetName, GetUniformSetInfo},
    {GameDef::PRIZE_TYPE_CLUBHOUSE_BACKGROUND, GetClubhouseBackgroundName, GetClubhouseBackgroundInfo},
};

// Hands out a copy, and for an unknown type one with two null pointers, so callers test only the
// function they want and not the row.
PrizeTexts textsOf(int type) {
    auto* texts = std::find_if(std::begin(kTexts), std::end(kTexts), [&](auto& one) { return one.type == type; });
    return texts == std::end(kTexts) ? PrizeTexts{type, nullptr, nullptr} : *texts;
}

}  // namespace

// ---- Names and descriptions

String GetPrizeName(int type, int id) {
    // There is no master data for players, and so no name.
    if (type == GameDef::PRIZE_TYPE_CHARACTER || type == GameDef::PRIZE_TYPE_PLAYER_OFFER)
        logWarning("SSvPlayerBaseベースデータは存在しません");
    // Both types above lack a row in the table, so after the warning they still end with an empty
    // name. Other types without a row get the same result, but nothing is logged.
    auto name = textsOf(type).name;
    return name ? name(id) : "";
}

// A missing row and a row with a null info function are treated alike: a warning with the type,
// then an empty text. Fan service points go this way, since their row has only a name.
String GetPrizeInfo(int type, int id) {
    if (auto info = textsOf(type).info) return info(id);
    logWarning("SSvExtのGetPrizeInfoに「", type, "」に対応する処理を実装してください");
    return "";
}

String GetPrizeName(const Ref<SSvPrize>& prize) { return prize ? GetPrizeName(prize->type, prize->id) : ""; }
String GetPrizeInfo(const Ref<SSvPrize>& prize) { return prize ? GetPrizeInfo(prize->type, prize->id) : ""; }
// A null prize is looked up as id 0 here, where GetPrizeName returns an empty text without a
// lookup.
String GetItemName(const Ref<SSvPrize>& prize) { return GetItemName(prize ? prize->id : 0); }
String GetItemInfo(const Ref<SSvPrize>& prize) { return GetItemInfo(prize ? prize->id : 0); }

// The number goes into the text as it is, whereas GetItemIconTagWithNum passes it through
// LocalizedNumberFormat first. A null prize counts as 0 pieces.
static String withNum(const String& name, const Ref<SSvPrize>& prize) {
    return T("common_item_name_with_num", name, prize ? prize->num : 0);
}
String GetItemNameWithNum(const Ref<SSvPrize>& prize) { return withNum(GetItemName(prize), prize); }
String GetPrizeNameWithNum(const Ref<SSvPrize>& prize) { return withNum(GetPrizeName(prize), prize); }

String ToLbl(const Ref<SSvPrize>& prize) {
    constexpr std::pair<int, const char*> kLabels[] = {
        {GameDef::PRIZE_TYPE_CHARACTER, "game_def_prize_type_character"},
        {GameDef::PRIZE_TYPE_CP, "game_def_prize_type_cp"},
        {GameDef::PRIZE_TYPE_COIN, "game_def_prize_type_material"},
        {GameDef::PRIZE_TYPE_ZIZAV_COIN, "game_def_prize_type_material"},
        {GameDef::PRIZE_TYPE_TOWN_TILE, "game_def_prize_type_town_tile"},
        {GameDef::PRIZE_TYPE_TENANT, "game_def_prize_type_tenant"},
        {GameDef::PRIZE_TYPE_EQUIPMENT, "game_def_prize_type_equipment"},
        {GameDef::PRIZE_TYPE_PLAYER_OFFER, "game_def_prize_type_player_offer"},
        {GameDef::PRIZE_TYPE_FAN_SERVICE_POINT, "game_def_prize_type_fan_service_point"},
    };

    int type = prize ? prize->type : 0;
    // An item without a name falls through to the labels, and since PRIZE_TYPE_ITEM has no row
    // there, it ends with the text for "none". So do emblems, user titles and other types that
    // kLabels lacks.
    String item = type == GameDef::PRIZE_TYPE_ITEM ? GetItemName(prize) : "";
    if (!item.empty()) return item;
    for (auto [own, label] : kLabels)
        if (own == type) return T(label);
    return T("game_def_prize_type_none");
}

// A template because the rows come from three different tables; it needs only get(id) and a
// help_url in the row. `missing` is a format text whose {0} becomes the id.
template <class Rows>
static String helpPage(const Rows& rows, int id, const char* missing) {
    auto row = rows.get(id);
    if (!row) logWarning(Format::text(missing, id));
    // A row without a page of its own gives an empty string and no warning; only an unknown id is
    // logged.
    return row && !row->help_url.empty() ? Base::ConstUrl::s_HELP_ITEM_DETAIL_URL + row->help_url : String();
}

String UrlItemGet(int type, int id) {
    switch (type) {
        case GameDef::PRIZE_TYPE_ITEM: return helpPage(BaseData::Item(), id, "// アイテム(id:{0})は存在しません");
        case GameDef::PRIZE_TYPE_TENANT:
            return helpPage(BaseData::StadiumTenant(), id, "// スタジアム設備(id:{0})は存在しません");
        case GameDef::PRIZE_TYPE_EQUIPMENT:
            return helpPage(BaseData::ClubhouseEquipment(), id, "// クラブハウス設備(id:{0})は存在しません");
    }
    return nullptr;
}

// ---- In tutorials

String GetItemInfoTuto(int itemId) {
    auto item = GetItem(itemId);
    if (!item) return "";
    return item->info_tuto.empty() ? item->info : item->info_tuto;
}

String GetPrizeInfoTuto(int type, int id) {
    // Town tiles count as items here for the same reason as in kTexts: their descriptions are
    // found by item id.
    bool isItem = type == GameDef::PRIZE_TYPE_ITEM || type == GameDef::PRIZE_TYPE_TOWN_TILE;
    return isItem ? GetItemInfoTuto(id) : GetPrizeInfo(type, id);
}

Array<String> GetTutorialInfo(const Array<Ref<SSvPrizeDialogCell>>& cells) {
    if (cells.empty()) return nullptr;
    // Keeps one text per cell, empty where the cell or its prize is null, so an index into the
    // cells fits the texts too.
    return cells.map(
        [](auto& cell) { return cell && cell->prize ? GetPrizeInfoTuto(cell->prize->type, cell->prize->id) : String(""); });
}

// ---- Icons

String GetItemIconTag(const Ref<SSvPrize>& prize) {
    using Scenes::Shared::IconTag::Type;
    constexpr struct {
        int type, id;
        Type icon;
    } kIcons[] = {
        // id 0: any
        {GameDef::PRIZE_TYPE_ITEM, ItemDef::RING_ARENA, Type::ring_10010045},
        {GameDef::PRIZE_TYPE_ITEM, ItemDef::COIN_SP_BRONZE, Type::medal_bronze},
        {GameDef::PRIZE_TYPE_ITEM, ItemDef::COIN_SP_SILVER, Type::medal_silver},
        {GameDef::PRIZE_TYPE_ITEM, ItemDef::COIN_SP_GOLD, Type::medal_gold},
        {GameDef::PRIZE_TYPE_ITEM, ItemDef::TROPHY_BRONZE, Type::trophy_bronze},
        {GameDef::PRIZE_TYPE_ITEM, ItemDef::TROPHY_SILVER, Type::trophy_silver},
        {GameDef::PRIZE_TYPE_ITEM, ItemDef::TROPHY_GOLD, Type::trophy_gold},
        {GameDef::PRIZE_TYPE_ITEM, ItemDef::TROPHY_PLATINUM, Type::trophy_platinum},
        {GameDef::PRIZE_TYPE_CP, 0, Type::cp},
        {GameDef::PRIZE_TYPE_COIN, 0, Type::coin},
        {GameDef::PRIZE_TYPE_FAN_SERVICE_POINT, 0, Type::megaphone},
        {GameDef::PRIZE_TYPE_ZIZAV_COIN, 0, Type::z_money},
    };

    // A coin prize with id 7 matches its row because that row has id 0, while an item has to match
    // in type and id. An item that isn't listed, or a null prize, gets no tag.
    for (auto& icon : kIcons)
        if (prize && icon.type == prize->type && (!icon.id || icon.id == prize->id))
            return Scenes::Shared::IconTag::Get(icon.icon);
    return "";
}

String GetItemIconTagWithNum(const Ref<SSvPrize>& prize) {
    String tag = GetItemIconTag(prize);
    return T("common_item_name_with_num", tag.empty() ? GetPrizeName(prize) : tag, LocalizedNumberFormat(prize ? prize->num : 0));
}

int GetPrizeIconId(const Ref<SSvPrize>& prize) {
    bool isPaidCurrency = prize && prize->type == GameDef::PRIZE_TYPE_CP;
    return isPaidCurrency ? 1 : 0;
}

// ---- Is there enough?

Scenes::Dialog::Resource ToUIDialogType(const Ref<SSvPrize>& prize) {
    using enum Scenes::Dialog::Resource;
    int type = prize ? prize->type : 0;
    if (type == GameDef::PRIZE_TYPE_ZIZAV_COIN) return ZMoney;
    if (type == GameDef::PRIZE_TYPE_CP) return CP;
    // Past this line the type is PRIZE_TYPE_ITEM, which the use of prize->id as an item id below
    // depends on.
    if (type != GameDef::PRIZE_TYPE_ITEM) return Coin;  // a cost is money or an item

    auto item = GetItem(prize->id);
    // An item that the master data doesn't know is handled as category 0.
    switch (item ? item->category : 0) {
        case GameDef::ITEM_CATEGORY_LOANDEAL_TICKET: return TicketLoandeal;
        case GameDef::ITEM_CATEGORY_HEADCOACH_OFFER: return TicketManagerSelect;
        case GameDef::ITEM_CATEGORY_PLAYER_SYNONYM_TICKET: return NicknameTrainer;
    }
    return TicketGacha;  // stands for any other item
}

bool HasEnuf(const Ref<SSvPrize>& prize, const Ref<SSvPrize>& ownedItem) {
    using enum Scenes::Dialog::Resource;
    if (!prize) return true;
    auto& money = Context::GetResourceInfo();
    auto kind = ToUIDialogType(prize);
    // `ownedItem` counts only if it is the very thing that is asked for. With a cost of 5 and 3
    // owned the answer is no; with another item, or none, 0 is compared with 5.
    bool isSame = ownedItem && ownedItem->type == prize->type && ownedItem->id == prize->id;
    int owned = isSame ? ownedItem->num : 0;
    // This and the next line come after the item count because they replace it: for money,
    // `ownedItem` has no say. Without resource info the user counts as having 0.
    if (kind == Coin || kind == ZMoney) owned = money ? money->coin : 0;  // the money of the current career
    if (kind == CP) owned = money ? money->cp : 0;
    return owned >= prize->num;
}

bool IsPrizeTypeCoin(int type) { return type == GameDef::PRIZE_TYPE_COIN || type == GameDef::PRIZE_TYPE_ZIZAV_COIN; }
bool IsPrizeTypeCoin(const Ref<SSvPrize>& prize) { return prize && IsPrizeTypeCoin(prize->type); }

// Accepts just one of the two coin types at a time, depending on the mode, where IsPrizeTypeCoin
// accepts both.
bool IsPrizeTypeCoinInMode(int type) {
    return type == (GameMode::isMainCareer() ? GameDef::PRIZE_TYPE_COIN : GameDef::PRIZE_TYPE_ZIZAV_COIN);
}

Array<Ref<SSvPrize>> ConvertSSvPrize(const Array<Ref<SSvPrizeDialogCell>>& cells) {
    // A null cell leaves a null entry, so the prizes keep the positions of their cells.
    return cells.isNone() ? nullptr : cells.map([](auto& cell) { return cell ? cell->prize : nullptr; });
}

// A null prize gets a cell too, with nothing in it; GetTutorialInfo and ConvertSSvPrize both cope
// with such a cell.
Array<Ref<SSvPrizeDialogCell>> PrizeCellsOf(const Array<Ref<SSvPrize>>& prizes) {
    return prizes.map([](auto& prize) {
        auto cell = New<SSvPrizeDialogCell>();
        cell->prize = prize;
        return cell;
    });
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
