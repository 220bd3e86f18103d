#include "sandbox/server/rules/Photo.h"

#include "api/Common.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strategy.h"
#include "sandbox/server/rules/Wear.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr const char* kCampaignBanner = "banner_photo";
constexpr int kPhotoMenu = GameDef::MENU_LOCK_TYPE_DUMMY_18;  // the client has no other name for it

static void begin(World&, SavedPhoto& saved) {
    saved.energy = kMostPhotoEnergy;
    saved.slots = {0};  // one is open, and nobody is in it
    saved.players = Array<Ref<SSvPlayerDetail>>(0);
}

SavedPhoto& photosOf(World& world) {
    auto& saved = world.ofAccount<SavedPhoto>(begin);
    if (saved.energy < kMostPhotoEnergy) {
        // How many points have come back. The number is below 0 after the clock was put back: then the energy stays, and
        // `energy_at` goes back as well, or the next point would only come once the clock had caught up with it.
        double points = std::floor((world.now() - saved.energy_at) / kPhotoEnergySeconds);
        saved.energy_at += points * kPhotoEnergySeconds;
        saved.energy += int(std::clamp<double>(points, 0, kMostPhotoEnergy - saved.energy));
    }
    // A player who has left the squad, such as one who has become a head coach, leaves his slot too.
    for (auto& uniqId : saved.slots)
        if (!world.career(Mode::Main).players.find([&](auto& player) { return player->uniq_id == uniqId; })) uniqId = 0;
    return saved;
}

// A campaign fills the first days of each week.
double photoCampaignEnd(World& world) {
    constexpr int kDaysAfter = 4;
    double end = endOfPeriod(world, kWeek) - kDaysAfter * kDay;
    return isOpen(world, kPhotoMenu) && world.now() < end ? end : 0;
}

// A notice waits until it is read. Whoever read this one after its campaign would spend his photo point on a usual player.
static void withdrawNotice(World& world) {
    world->notices = world->notices.where([](auto& notice) { return notice->img_name != kCampaignBanner; });
}

static void announceCampaign(World& world) {
    if (!photoCampaignEnd(world)) return withdrawNotice(world);

    constexpr int kFirstNotice = 1100;
    int campaign = periodOf(world, kWeek);
    int& announced = photosOf(world).campaign;
    if (announced == campaign) return;  // week 0 counts as announced: home has enough to tell then
    announced = campaign;

    auto notice = New<SSvNoticeDialog>();
    notice->notice_dialog_id = kFirstNotice + campaign;
    notice->img_name = kCampaignBanner;
    notice->dest_type = GameDef::DESTINATION_TYPE_RORIZIRODI_TOP;
    notice->dest_button_msg = "見に行く";

    withdrawNotice(world);  // that of an earlier campaign
    world->notices.add(notice);
}

static void showAtHome(World& world, Common::HomeResponse& home) {
    if (world.mode() == Mode::Main) home.campaign_end_ts = photoCampaignEnd(world);
}

// The measures of a face choose a player of the catalogue, who lends the photo player his abilities.
Ref<SSvPlayerDetail> playerOfFace(World& world, const Array<float>& measures, int itemId) {
    constexpr int kMeasures = 6;
    constexpr float kTooLarge = 10;  // for any measure of a face
    // What is said of him, by his position.
    constexpr const char* kComments[] = {"どんなシュートも見逃さない目をしている。", "当たり負けしない、頼もしい顔つきだ。",
        "ピッチ全体を見渡す、知的な顔立ちだ。", "ゴールを狙う、鋭い目をしている。"};
    auto isWrong = [](float value) { return !(std::abs(value) < kTooLarge); };  // also true for what isn't a number
    if (measures.size() != kMeasures || measures.find(isWrong))
        refuse("RORIZIRODI_EDIT_ERROR", "この写真からは選手を作れません。");

    uint32_t seed = 0;
    for (float value : measures) seed = seed * 31 + uint32_t(std::lround(std::abs(value) * 100));

    int leastRarity = photoCampaignEnd(world) ? GameDef::RARITY_SR : GameDef::RARITY_HN;
    int position = itemId ? world.master().item(itemId).val1 : 0;  // the item may be for one position; 0: any
    auto ids = catalogue().where(
        [&](int id) { return rarityOf(id) >= leastRarity && (!position || playerOf(world.master(), id)->pos_id == position); });
    auto player = playerOf(world.master(), ids[int(seed % uint32_t(ids.size()))]);

    player->d_type = GameDef::PLAYER_DATA_TYPE_EDIT;
    player->retire_type = GameDef::RETIRE_PLAYER_TYPE_PHOTO;
    // Only the abilities are lent: the user gives him a name and looks.
    player->name = player->s_name = player->career = "";
    player->is_disp_career = player->club = player->body_id = player->hair_id = player->face_id = 0;

    constexpr int kBlackHair = 4;
    player->hair_color = kBlackHair;
    player->pl_comment = kComments[player->pos_id - 1];
    return player;
}

void enterPhotoPlayer(World& world, int64_t uniqId, int slot) {
    auto& saved = photosOf(world);
    Career& career = world.career();
    auto* found = saved.players.find([&](auto& player) { return player->uniq_id == uniqId; });
    if (!found) refuse("RORIZIRODI_EDIT_PLAYER_DATA_NOT_EXIST", "この選手は在籍していません。");
    if (slot < 0 || slot >= saved.slots.size() || saved.slots[slot])
        refuse("RORIZIRODI_SLOT_SET_NO_EMPTY", "登録枠に空きがありません。");
    requireRoom(career, "RORIZIRODI_SLOT_SET_TEAM_PLAYER_LIMIT_OVER");

    auto player = *found;
    saved.players.remove(player);
    saved.slots[slot] = uniqId;
    join(career, player);
}

void withdrawPhotoPlayer(World& world, int slot) {
    auto& saved = photosOf(world);
    int64_t uniqId = saved.slots.get(slot);
    if (!uniqId) refuse("RORIZIRODI_SLOT_RESET_ALREADY_EMPTY", "この登録枠には選手がいません。");
    auto player = world.player(uniqId);
    if (player->is_loan) refuse("RORIZIRODI_SLOT_RESET_IN_LOANDEAL", "留学中の選手です。");
    refuseIfInDecks(world, uniqId, "RORIZIRODI_SLOT_RESET_IN_DECK_ORDER");

    for (auto& piece : player->wears.copy())  // a copy: takeOff() changes the list
        if (!piece.empty()) takeOff(world, piece[0]);
    int lock = std::exchange(player->f_lock, 0);  // the lock guards against losing a player, and this one isn't lost
    useUp(world, uniqId);                         // takes him out of the squad
    player->f_lock = lock;
    saved.slots[slot] = 0;
    saved.players.add(player);
}

FEATURE(.catchUp = announceCampaign, .showAtHome = showAtHome)

}  // namespace sandbox
