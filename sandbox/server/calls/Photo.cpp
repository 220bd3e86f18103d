// Players made from a photo: making one, changing him, and entering him in the squad.
#include "sandbox/server/rules/Photo.h"

#include "api/ColorDef.h"
#include "api/Rorizirodi.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Rorizirodi;

namespace sandbox {

constexpr int kTopGuide = 431, kPostGuide = 432;
constexpr int kFirstPhotoId = 9'000'000;
constexpr int64_t kNobody = 0;                             // in a slot of the squad that is still free
constexpr int kMaleBody = 1000000, kFemaleBody = 1000003;  // the two between them are men's, too

// All photo players. Those who are in the squad come first.
static Array<Ref<SSvPlayerDetail>> photoPlayersOf(World& world) {
    auto& saved = photosOf(world);
    auto entered = saved.slots.where([](int64_t uniqId) { return uniqId != kNobody; }).map([&](int64_t uniqId) {
        auto player = clone(world.player(uniqId));
        // A place in any deck tells the screen that he can't be withdrawn.
        for (auto& deck : world.career().decks)
            player->pos_idx = std::max(player->pos_idx, deck->player_uid_list.indexOf(uniqId) + 1);
        return player;
    });
    entered.addAll(saved.players);
    return entered;
}

// Fills what the reply has in common with a RorizirodiPlayerListResponse.
static void showPlayers(World& world, wire::Record& reply) {
    auto& saved = photosOf(world);

    RorizirodiPlayerListResponse list;
    list.rorizirodi_player_list = photoPlayersOf(world);
    list.cur_player_num = list.rorizirodi_player_list.size();
    list.max_player_num = kMostPhotoPlayers;
    list.cur_entry_team_num = list.cur_player_num - saved.players.size();
    list.max_entry_team_num = saved.slots.size();
    list.cur_reserve_num = world.career().players.size();
    list.max_reserve_num = kMostPlayers;
    list.item_list = world.career().items;
    list.preset_player_uid_list = playersInPresets(world).where([&](int64_t uniqId) { return saved.slots.contains(uniqId); });

    for (int price : kPhotoSlotPrices) {
        auto slot = New<SSvRorizirodiEntryTeamSlot>();
        slot->slot_idx = list.entry_team_slot_list.size();
        slot->entry_player_uniq_id = saved.slots.get(slot->slot_idx);
        slot->is_unlock = slot->slot_idx < saved.slots.size();
        slot->unlock_cp = price;
        list.entry_team_slot_list.add(slot);
    }

    copySameFields(list, reply);
}

static bool isPhotoItem(World& world, int id) { return world.master().item(id).category == GameDef::ITEM_CATEGORY_RORIZIRODI; }

static void answer(World& world, const RorizirodiMenuRequest&, RorizirodiMenuResponse& reply) {
    markMenuFound(world, GameDef::MENU_LOCK_TYPE_DUMMY_18);  // the menu of the photo players
    auto& saved = photosOf(world);
    Career& career = world.career();
    showPlayers(world, reply);
    reply.resource = world.resource();

    reply.photo_en = saved.energy;
    reply.photo_en_max = kMostPhotoEnergy;
    reply.photo_en_recovery_sec = kPhotoEnergySeconds;
    // At least 1, since with 0 the screen shows no countdown.
    if (saved.energy < kMostPhotoEnergy)
        reply.photo_en_surplus_sec = std::max(1, int(std::ceil(saved.energy_at + kPhotoEnergySeconds - world.now())));

    // Of all items, which showPlayers() has set, only these can be used for a photo.
    reply.item_list =
        career.items.where([&](auto& item) { return item->type == GameDef::PRIZE_TYPE_ITEM && isPhotoItem(world, item->id); });

    reply.emblem_id = career.club->emblem_id;
    reply.uniform = career.uniform;
    reply.bg_type_clubhouse = career.club->bg_type_clubhouse;
    reply.menu_lock_list = locksOf(world);
    reply.guide = guideOf(world, kTopGuide, "guide_photo");

    reply.campaign_end_ts = photoCampaignEnd(world);
    reply.banner_list = New<SSvBanner>();
    reply.banner_list->image = "banner_photo";
    reply.banner_list->action_type = GameDef::BANNER_ACTION_TYPE_NOT_CHANGE;
}

// ---- Making a player

// Each photo costs energy, also one that is taken again. The item is used up only when the player is kept.
static void answer(World& world, const RorizirodiPlayerCreateBeginRequest& request, RorizirodiPlayerCreateBeginResponse& reply) {
    auto& saved = photosOf(world);
    if (photoPlayersOf(world).size() >= kMostPhotoPlayers)
        refuse("RORIZIRODI_CREATE_LIMIT_OVER", "フォト選手の人数が上限に達しています。");
    if (saved.energy < 1) refuse("RORIZIRODI_LACK_EN", "フォトポイントが足りません。");
    if (request.item_id && (!isPhotoItem(world, request.item_id) || world.amount(GameDef::PRIZE_TYPE_ITEM, request.item_id) < 1))
        refuse("RORIZIRODI_EDIT_ERROR", "このアイテムは使えません。");

    if (saved.energy == kMostPhotoEnergy) saved.energy_at = world.now();  // the wait for the next point begins only now
    --saved.energy;
    saved.item_id = request.item_id;
    saved.making = playerOfFace(world, request.photo_param, request.item_id);
    reply.rorizirodi_player = saved.making;
    reply.comment = saved.making->pl_comment;
}

static bool editorOffers(World& world, int type, int id) {
    auto& group = rowOf(world.master().c4->RorizirodiEditParts, &Common::SSvRorizirodiEditParts::parts_type, type);
    return group.list.find([&](auto& part) { return part->parts_id == id; });
}

// Takes over what the request says of his looks, and refuses what the editor doesn't offer.
static void restyle(World& world, const wire::Record& request, SSvPlayerDetail& player) {
    copySameFields(request, player);
    int hairs =
        player.body_id == kFemaleBody ? GameDef::RORIZIRODI_EDIT_PARTS_TYPE_HAIR_F : GameDef::RORIZIRODI_EDIT_PARTS_TYPE_HAIR_M;

    bool isBody = player.body_id >= kMaleBody && player.body_id <= kFemaleBody;
    bool isHair = editorOffers(world, hairs, player.hair_id);
    bool isAccessory = !player.acce_id || editorOffers(world, GameDef::RORIZIRODI_EDIT_PARTS_TYPE_ACCESSORY, player.acce_id);
    bool isSkinColor = player.skin_color > 0 && player.skin_color < ColorDef::SkinCount;
    bool isHairColor = player.hair_color > 0 && player.hair_color < ColorDef::HairCount;
    if (!isBody || !isHair || !isAccessory || !isSkinColor || !isHairColor)
        refuse("RORIZIRODI_EDIT_ERROR", "この見た目は選べません。");
}

// The player who is being made, with the name and the looks that the request gives him.
template <class Request>
static Ref<SSvPlayerDetail> finishedPlayer(World& world, const Request& request) {
    auto& saved = photosOf(world);
    if (!saved.making) refuse("RORIZIRODI_EDIT_PLAYER_DATA_NOT_EXIST", "作成中の選手がいません。");
    checkName(request.name, {"RORIZIRODI_EDIT_NAME_EMPTY", "RORIZIRODI_EDIT_NAME_WITH_NGWORD"});
    checkName(request.name_s, {"RORIZIRODI_EDIT_SHORT_NAME_EMPTY", "RORIZIRODI_EDIT_SHORT_NAME_WITH_NGWORD"});
    auto player = clone(saved.making);
    restyle(world, request, *player);
    // Refuses a country that doesn't exist.
    player->country = rowOf(world.master().c1->Country, &Common::SSvCountryBase::country, request.country).country;
    player->name = verbatim(request.name);
    player->s_name = verbatim(request.name_s);
    return player;
}

static void answer(World& world, const RorizirodiPlayerCreateCheckRequest& request, RorizirodiPlayerCreateCheckResponse& reply) {
    reply.rorizirodi_player = finishedPlayer(world, request);
    reply.guide = guideOf(world, kPostGuide, "guide_photo_post");
}

static void answer(World& world, const RorizirodiPlayerCreateEndRequest& request, RorizirodiPlayerCreateEndResponse& reply) {
    auto& saved = photosOf(world);
    auto player = finishedPlayer(world, request);
    if (saved.item_id) world.pay(GameDef::PRIZE_TYPE_ITEM, saved.item_id, 1);
    player->uniq_id = world.newUid();
    // Ids that no other card has, or two players would count as one person. The remainder keeps them within an int.
    player->d_id = player->g_id = kFirstPhotoId + int(player->uniq_id % kFirstPhotoId);
    saved.players.add(player);
    saved.making = nullptr;
    reply.rorizirodi_player = player;
}

static void answer(World& world, const RorizirodiPlayerCreateCancelRequest&, RorizirodiPlayerCreateCancelResponse&) {
    photosOf(world).making = nullptr;
}

// The first post of a day brings a point.
static void answer(World& world, const RorizirodiPostSNSRequest&, RorizirodiPostSNSResponse& reply) {
    auto& saved = photosOf(world);
    reply.old_photo_en = saved.energy;
    reply.is_add = saved.energy < kMostPhotoEnergy && saved.posted_day != world.today();
    if (reply.is_add) {
        ++saved.energy;
        saved.posted_day = world.today();
    }
    reply.new_photo_en = saved.energy;
}

// ---- Those who have been kept

static void answer(World& world, const RorizirodiPlayerEditRequest& request, RorizirodiPlayerEditResponse& reply) {
    SSvPlayerDetail& player = playerAnywhere(world, request.uniq_id);
    if (player.d_type != GameDef::PLAYER_DATA_TYPE_EDIT)  // not made from a photo
        refuse("RORIZIRODI_EDIT_PLAYER_DATA_NOT_EXIST", "この選手は在籍していません。");
    restyle(world, request, player);
    reply.rorizirodi_player = &player;
}

static void answer(World& world, const RorizirodiPlayerListRequest& request, RorizirodiPlayerListResponse& reply) {
    showPlayers(world, reply);
    copySameFields(request, reply);  // how the user has filtered and sorted the list
}

static void answer(World& world, const RorizirodiSlotPlayerSetRequest& request, RorizirodiSlotPlayerSetResponse& reply) {
    if (request.uniq_id) enterPhotoPlayer(world, request.uniq_id, request.slot_idx);
    else withdrawPhotoPlayer(world, request.slot_idx);
    showPlayers(world, reply);
    copySameFields(request, reply);  // how the user has filtered and sorted the list
}

static void answer(World& world, const RorizirodiSlotUnlockRequest& request, RorizirodiSlotUnlockResponse& reply) {
    auto& slots = photosOf(world).slots;
    if (request.slot_idx < slots.size()) refuse("RORIZIRODI_EDIT_SLOT_ALREADY_UNLOCK", "この登録枠はすでに解放されています。");
    if (request.slot_idx > slots.size() || request.slot_idx >= int(std::size(kPhotoSlotPrices)))
        refuse("RORIZIRODI_EDIT_SLOT_INVALID", "先に前の登録枠を解放してください。");
    constexpr int kNoId = 0;  // money has none
    world.pay(GameDef::PRIZE_TYPE_CP, kNoId, kPhotoSlotPrices[request.slot_idx]);
    slots.add(kNobody);
    showPlayers(world, reply);
    reply.resource = world.resource();
}

ANSWERS(RorizirodiCalls)

}  // namespace sandbox
