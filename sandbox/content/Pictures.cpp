// Says how each picture is drawn, and packs it as a bundle.
#include "engine/Bundle.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Names.h"
#include "sandbox/content/Painters.h"

#include <stdexcept>

namespace content {
namespace {

constexpr int kScreenWidth = 750, kScreenHeight = 1334;
constexpr float kSide = .8f;  // for wide screens: how far a background goes on at either side, as a share of its width

// An emblem or a kit must look the same as a prize and when the club has it. So the prize rolls the dice of the other picture.
void emblemPrize(Brush& brush, Dice&, std::string_view name) {
    Dice same(Format::text("club_emblem_l{0:D8}.png", numberIn(name)));
    emblem(brush, same, name);
}

void kitPrize(Brush& brush, Dice&, std::string_view name) {
    Dice same(Format::text("icon_edit_set_{0}.png", numberIn(name)));
    kit(brush, same, name);
}

// The view from a clubhouse, with what falls from its sky: nothing, snow or confetti, by the number in its name.
void terracePrize(Brush& brush, Dice&, std::string_view name) {
    constexpr int kSnow = 3, kConfetti = 4;
    int number = numberIn(name);
    int pieces = number >= kSnow ? 26 : 0;
    Dice same(Format::text("icon_special_home_{0}.png", number));

    brush.rect(.06f, .05f, .88f, .88f, .2f).shadow(.04f);
    brush.fill(kWhite);
    brush.rect(.09f, .08f, .82f, .82f, .17f).clip();
    clubhouse(brush, same, name);

    for (int i = 0; i < pieces; ++i) {
        float x = same.between(.1f, .9f);
        float y = same.between(.1f, .9f);
        if (number >= kConfetti) brush.rect(x, y, .05f, .03f).fill(same.pick(kStrong));
        else brush.circle(x, y, .018f).fill(kWhite);
    }
    brush.unclip();
}

template <auto kPaint>
void rounded(Brush& brush, Dice& dice, std::string_view name) {
    brush.rect(0, 0, 1, brush.height(), .02f).clip();
    kPaint(brush, dice, name);
    brush.unclip();
}

// The first row that a picture's name begins with says how it is painted.
constexpr Kind kKinds[] = {
    // begin, paint, width and height, isOpaque, side
    {"bg_match_room", lockers, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_match_friend", town, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_match", night, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_event", night, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_tower", night, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_drama_", night, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_drama", office, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_lockerroom", lockers, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_before", lockers, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_human", office, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_interview", office, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_scout_premium", night, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_premium", desk, kScreenWidth, kScreenHeight, true, kSide},
    {"desk_", deskThing, 240, 240},
    {"bg_home", clubhouse, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_special_home", clubhouse, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_town_1", townMap, 1440, 2040, true},
    {"bg_town", town, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_study", town, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_organization", pitch, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_training", pitch, kScreenWidth, kScreenHeight, true, kSide},
    {"tutorial_pickup", night, kScreenWidth, kScreenHeight, true, kSide},
    {"bg_", plain, kScreenWidth, kScreenHeight, true, kSide},
    {"tower_area", town, 600, 700, true},
    {"match_pitch", matchPitch, 680, 1050, true},
    {"lawn", pitch, 680, 1050, true},
    {"club_emblem_l20000001", cup, 200, 200},  // of a championship's winner
    {"club_emblem", emblem, 200, 200},
    {"emblem00", emblem, 200, 200},
    {"cup_emblem", cup, 200, 200},
    {"event_emblem", cup, 200, 200},
    {"league_emblem", league, 200, 200},
    {"icon_division", division, 160, 160},
    {"base_division", division, 160, 160},
    {"icon_nflag", flag, 150, 100},
    {"iconbg_nflag", flag, 300, 200, true},
    {"icon_ph_region", region, 600, 400},
    {"accessory_ic", wear, 240, 240},
    {"icon_edit_shirts", shirt, 160, 160},
    {"tex_ch_sht", shirt, 160, 160},
    {"icon_edit_pants", pants, 160, 160},
    {"tex_ch_pnt", pants, 160, 160},
    {"icon_edit_socks", socks, 160, 160},
    {"tex_ch_sox", socks, 160, 160},
    {"icon_edit_set", kit, 160, 160},
    {"item_ic_uniformset", kitPrize, 160, 160},
    {"item_ic_emblem", emblemPrize, 160, 160},
    {"item_ic_pack", gems, 160, 160},
    {"item_ic_1.", terracePrize, 160, 160},
    {"item_ic_2.", terracePrize, 160, 160},
    {"item_ic_3.", terracePrize, 160, 160},
    {"item_ic_4.", terracePrize, 160, 160},
    {"item_ic_5.", terracePrize, 160, 160},
    {"icon_formation", formation, 140, 160},
    {"icon_player_list_base", card, 360, 480},
    {"icon_hc_list_base", card, 360, 480},
    {"icon_player_orga_base", card, 236, 204},
    {"event_card", boardCard, 360, 480},
    {"rarity_flame", card, 160, 160},
    {"player_blackpanel_orga", shade, 236, 204},
    {"player_blackpanel", shade, 180, 240},
    {"ability_rank", band, 200, 48},
    {"ability_no_rank", [](Brush&, Dice&, std::string_view) {}, 200, 48},
    {"skill_rank_band", band, 320, 56},
    {"chain_skill_rank_band", band, 320, 56},
    {"characteristic_band", band, 320, 56},
    {"btn_chainskill", badge, 64, 64},
    {"stadium_", stadium, 864, 672},
    {"popup_stadium", stadium, 432, 336},
    {"clubhouse_", clubhouseBuilding, 624, 528},
    {"popup_clubhouse", clubhouseBuilding, 390, 330},
    {"world_map", worldMap, 804, 420},
    {"icon_home", clubhouse, 160, 160, true},
    {"icon_special_home", clubhouse, 160, 160, true},
    {"fun_lv", fanSquare, 360, 312},
    {"icon_playstyle", badge, 120, 120},
    {"playstyle_icon", badge, 120, 120},
    {"ability_icon", badge, 120, 120},
    {"starchallenge_emblem", badge, 200, 200},
    {"banner_championship_tall", banner, 640, 640, true},
    {"banner_", rounded<banner>, 640, 200},
    {"sponsor_", rounded<banner>, 640, 200},
    {"gacha_banner", rounded<gachaBanner>, 800, 250},
    {"event_scout", banner, 640, 240, true},
    {"animationbanner_0000000_name", playerName, 640, 240},
    {"animationbanner_0000001_name", playerName, 640, 240},
    {"animationbanner", night, 640, 520, true},
    {"division_panel", divisionName, 480, 64},
    {"first_month", banner, 480, 320, true},
    {"sheet_clubhouse", clubhouse, 660, 660, true},
    {"sheet_night", night, 660, 660, true},
    {"sheet_town", town, 660, 660, true},
    {"panel_", rounded<banner>, 710, 300},
    {"tutorial_", banner, 480, 320, true},
    {"", item, 160, 160},
};

}  // namespace

// A picture with words on it is made in each language. The English one is also for languages that the game doesn't have.
void packPictures(const std::string& list, std::span<const Kind> kinds, const std::string& folder) {
    // English, Japanese and Chinese, as Brush::language counts them, and their folders.
    constexpr std::pair<int, const char*> kLanguages[] = {{1, "/"}, {0, "/ja/"}, {2, "/zh_hant/"}};
    for (auto& name : readNames(list)) {
        auto kind = std::ranges::find_if(kinds, [&](auto& one) { return name.starts_with(one.begin); });
        if (kind == kinds.end()) continue;

        for (auto& [language, place] : kLanguages) {
            Brush brush(kind->width, kind->height, kind->side);
            brush.language = language;
            Dice dice(name);
            kind->paint(brush, dice, name);

            std::string bytes = kind->isOpaque ? brush.jpeg() : brush.png();
            std::string bundle = engine::Bundle::pack({{name, engine::AssetKind::Picture, bytes}});
            if (!files::write(folder + place + name, bundle)) throw std::runtime_error(name);
            if (!brush.hasWords) break;  // the first one is then for all languages
        }
    }
}

void makePictures(const std::string& folder) { packPictures("sandbox/content/pictures.txt", kKinds, folder); }

}  // namespace content
