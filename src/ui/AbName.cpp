/*
 * Turns ids, types and master data into names of bundle files, and puts a usual file in place of
 * one that the host lacks. Many functions fill a form and hand the name to GetAbNameOrDefault,
 * which asks the bundle manager; byName and Icon::item are short ways to it. Where a name depends
 * on more than an id, a row of master data, the club or the running event is looked up first. A
 * few functions return the name they built unchecked. What is kept here between calls is the set
 * of names that warnOnce has reported.
 */
#include "ui/AbName.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/MasterItem.h"
#include "api/MasterMisc.h"
#include "api/MasterPlayer.h"
#include "api/MasterTown.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Map.h"
#include "framework/ab/Manager.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Lookups.h"

namespace AbName {

using namespace Palvo::HttpRequest;
using PALVO::Server::Define::GameDef;

static constexpr bool kWarns = true;               // of a missing file
static constexpr int kOrdinary = 0, kSpecial = 1;  // types of clubhouse backgrounds

// Each missing file is said once: lists ask again and again.
static void warnOnce(const String& name) {
    static Map<String, bool> said;
    // The insertion fails for a name that is already in the map, which ends a repeated report
    // here. The empty name is a key like the others, so it is reported once, too.
    if (!said.insert(name, true)) return;
    if (name.empty()) logWarning("AssetBundleData:取得データ名がNull or Emptyです.");
    else logWarning("AssetBundleData:", name, "は存在しません.");
}

// The usual name is returned as it is, without a check that the host has it. Callers that pass ""
// for it use this as a test of existence: an empty result means that the file is missing, and they
// can then try another name. Those for whom a missing file is normal pass !kWarns as well.
String GetAbNameOrDefault(const String& name, const String& usual, bool warns) {
    using RORUR::Ab::Manager;
    if (!name.empty() && Manager::GetData(name)) return name;
    // Before the manager is initialized, every file seems to be missing.
    if (warns && Manager::Initialized()) warnOnce(name);
    return usual;
}

// Having no name is common, and no reason to warn.
static String byName(const char* form, const String& name, const char* usual) {
    return name.empty() ? String(usual) : GetAbNameOrDefault(Format::text(form, name), usual);
}

// clang-format off
#define BY_ID(Group, Name, form, usual) String Group::Name(int id) { return GetAbNameOrDefault(Format::text(form, id), usual); }
// The header has read AbNames.inc with macros of the same names that declare the functions; these
// define them. One line there serves both, so a new name of a simple form needs no code here.
#define BY_NAME(Group, Name, form, usual) String Group::Name(const String& name) { return byName(form, name, usual); }
#define SINGLE(Group, Name, file, usual) String Group::Name() { return GetAbNameOrDefault(file, usual); }
// Doesn't ask the manager, so such a name has neither a fallback nor a warning.
#define FIXED(Group, Name, file) String Group::Name() { return file; }
// clang-format on
#include "ui/AbNames.inc"

namespace Icon {

static constexpr const char* kUsualItem = "item_ic_00.png";

static String item(const String& file) { return GetAbNameOrDefault(file, kUsualItem); }
static String item(const char* form, int id) { return item(Format::text(form, id)); }

// The 1 belongs to the form and the type is padded to six digits: type 12 gives
// ability_icon_1000012.png. The name isn't checked.
String Buff(int type) { return Format::text("ability_icon_1{0:D6}.png", type); }

String HomeBg(int id, int type) {
    const char* form = "";
    if (type == kOrdinary) form = "icon_home_lv{0}.png";
    else if (type == kSpecial) form = "icon_special_home_{0}.png";
    return GetAbNameOrDefault(Format::text(form, id), "icon_home_lv1.png");
}

String RoomMatch(int entrants) {
    // Four, eight and sixteen entrants have pictures 1, 2 and 3. Other numbers get 0, which is the
    // usual picture: 8 gives roommatch_tournament_02.png, 6 gives roommatch_tournament_00.png.
    int size = entrants == 4 ? 1 : entrants == 8 ? 2 : entrants == 16 ? 3 : 0;
    return GetAbNameOrDefault(Format::text("roommatch_tournament_{0:D2}.png", size), "roommatch_tournament_00.png");
}

String PlayerFace_S(int playerId, int dataType) {
    constexpr const char* kNobody = "player_ic_s_0000.png";
    // Players of this data type get the neutral face whatever their id is, even if the host has a
    // picture for it.
    if (dataType == GameDef::PLAYER_DATA_TYPE_ZIZAV_VIEW_MASK) return kNobody;
    return GetAbNameOrDefault(Format::text("player_icon_s_{0:D6}.png", playerId), kNobody);
}

String PlayerShirt(const String& pattern, int color) {
    // The pattern comes as the file name of its texture, and only the middle is needed:
    // tex_ch_sht_0012_dif.psd with colour 2 becomes player_shirt_0012_2.png.
    String id = pattern.replace("tex_ch_sht_", "").replace("_dif.psd", "");
    String file = color ? Format::text("player_shirt_{0}_{1}.png", id, color) : String("player_shirt.png");
    return GetAbNameOrDefault(file, "", !kWarns);
}

String PlayStyle(int id) {
    auto style = ExtGetPlayStyle(id);
    // The picture is numbered by the style's pic_id, not by the id that was passed in. An unknown
    // style leads to the usual icon.
    return GetAbNameOrDefault(style ? Format::text("icon_playstyle_{0:D7}.png", style->pic_id) : String(), "playstyle_icon.png");
}

String ItemUserTitle(int id) {
    constexpr const char* kAnyTitle = "item_ic_usertitle_80000001.png";  // for all titles without a picture of their own
    // The first of three steps: the title's own picture, then the one for all titles, then the
    // usual item. The first is tried without a warning, because titles without their own picture
    // are expected.
    String own = GetAbNameOrDefault(Format::text("item_ic_usertitle_{0:D8}.png", id), "", !kWarns);
    return own.empty() ? GetAbNameOrDefault(kAnyTitle, kUsualItem) : own;
}

String Tennant(int id) {
    auto tenant = GetStadiumTennant(id);
    int kind = tenant ? tenant->effect_type : 0;
    constexpr int kTenant = 1, kPromotion = 2;
    if (kind == kTenant) return item("item_ic_tennant_{0:D8}.png", id);
    if (kind == kPromotion) return item("item_ic_promo_{0:D8}.png", id);
    // Reached by an unknown id as well, since its kind is taken as 0.
    return kUsualItem;
}

String Equipment(int id) {
    auto equipment = GetClubHouseEquipment(id);
    int kind = equipment ? equipment->effect_type : 0;
    constexpr int kFirst = 1, kLastAbility = 10, kLast = 15;  // those after the abilities have another picture
    // Kinds 1 to 10 are abilities and 11 to 15 have the other picture; 0, which also stands for an
    // unknown id, and 16 get the usual one. The kind only selects the form, while the number in
    // the name is the id: kind 11 with id 42 gives item_ic_collabo_00000042.png.
    if (kind < kFirst || kind > kLast) return kUsualItem;
    return item(kind <= kLastAbility ? "item_ic_ability_{0:D8}.png" : "item_ic_collabo_{0:D8}.png", id);
}

String TicketSmallIcon(int itemId) {
    constexpr const char* kUsual = "icon_ticket_00000000.png";
    auto row = GetItem(itemId);
    bool hasOwnPicture = row && !row->image_small_name.empty();
    String file = hasOwnPicture ? row->image_small_name : String(kUsual);
    return GetAbNameOrDefault(file, kUsual);
}

// What `id` means depends on the prize type: a tenant, a piece of equipment, a title and so on.
// Currencies and limited offers ignore it.
String Item(int prizeType, int id) {
    switch (prizeType) {
        case GameDef::PRIZE_TYPE_CP: return item("item_ic_flame_cp.png");
        case GameDef::PRIZE_TYPE_COIN: return item("item_ic_flamemoney.png");
        case GameDef::PRIZE_TYPE_TENANT: return Tennant(id);
        case GameDef::PRIZE_TYPE_EQUIPMENT: return Equipment(id);
        case GameDef::PRIZE_TYPE_PREMIUM_PASS_ICON: return item("item_ic_montly_pass{0}.png", id);
        case GameDef::PRIZE_TYPE_USER_TITLE: return ItemUserTitle(id);
        case GameDef::PRIZE_TYPE_EMBLEM: return ItemEmblem(id);
        case GameDef::PRIZE_TYPE_UNIFORM_SET: return ItemUniformSet(id);
        case GameDef::PRIZE_TYPE_ZIZAV_COIN: return item("item_ic_flame_zmoney.png");
        // The numbers run against the rank: bronze has 4 and rainbow has 1.
        case GameDef::PRIZE_TYPE_LIMITED_OFFER_ICON_BRONZE: return item("item_ic_time_sale4.png");
        case GameDef::PRIZE_TYPE_LIMITED_OFFER_ICON_SILVER: return item("item_ic_time_sale3.png");
        case GameDef::PRIZE_TYPE_LIMITED_OFFER_ICON_GOLD: return item("item_ic_time_sale2.png");
        case GameDef::PRIZE_TYPE_LIMITED_OFFER_ICON_RAINBOW: return item("item_ic_time_sale1.png");
        case GameDef::PRIZE_TYPE_CLUBHOUSE_BACKGROUND: return ItemCLubhouseBgSet(id);
    }

    // Prize types without a case above are taken for plain items, whose picture is named in the
    // item's row. An unknown item ends at the usual picture.
    auto row = GetItem(id);
    return GetAbNameOrDefault(row ? row->image_name : String(), kUsualItem);
}

}  // namespace Icon

namespace Model {

String Body(int id) { return GetAbNameOrDefault(Format::text("ch_bdy_{0:D7}.prefab", id), "ch_bdy_1000000.prefab"); }
// Has the same form as Body and differs only in the fallback, so the two give the same name for an
// id that the host has.
String Secratry(int id) { return GetAbNameOrDefault(Format::text("ch_bdy_{0:D7}.prefab", id), "ch_bdy_4000000.prefab"); }
String Face(int id) { return GetAbNameOrDefault(Format::text("ch_fce_{0:D10}.prefab", id), "ch_fce_1000004501.prefab"); }
String Hair(int id) { return GetAbNameOrDefault(Format::text("ch_hir_{0:D7}.prefab", id), "ch_hir_0000100.prefab"); }
String Acce(int id) {
    return id < 1 ? String("") : GetAbNameOrDefault(Format::text("ch_accessary_{0:D2}.prefab", id), "ch_accessary_00.prefab");
}
// The colour is not checked against the host: 3 gives mat_ch_cmn_skin_03_dif.mat whether or not
// there is such a file.
String SkinMat(int color) { return Format::text("mat_ch_cmn_skin_{0:D2}_dif.mat", color); }
String FaceMat(int color) { return Format::text("mat_ch_cmn_face_{0:D2}_dif.mat", color); }

}  // namespace Model

namespace ModelEdit {

// Gives the name without an extension. The model functions add .prefab to it and those for
// pictures add .png, so a part's model and picture share one asset id.
static String assetOf(int partId) {
    auto part = Palvo::BaseData::RorizirodiEditPartsItem().get(partId);
    return part ? part->asset_id : String("");
}

// The first entry of a group serves as its default, so the order of the list matters.
static String firstOf(int partsType) {
    auto group = Palvo::BaseData::RorizirodiEditParts().get(partsType);
    return group && !group->list.empty() ? group->list[0]->asset_id + ".prefab" : String("");
}

String HairDefault_M() { return firstOf(GameDef::RORIZIRODI_EDIT_PARTS_TYPE_HAIR_M); }
String HairDefault_F() { return firstOf(GameDef::RORIZIRODI_EDIT_PARTS_TYPE_HAIR_F); }

String Hair(int partId) {
    String asset = assetOf(partId);
    // A part without an asset gets the first hair of the _M type, and the fixed name comes only
    // after that.
    return GetAbNameOrDefault(asset.empty() ? HairDefault_M() : asset + ".prefab", "ch_hir_0000100.prefab");
}

String Acce(int partId) {
    return partId < 1 ? String("") : GetAbNameOrDefault(assetOf(partId) + ".prefab", "ch_accessary_00.prefab");
}

}  // namespace ModelEdit

String Rorizirodi::Accessory(int partId) {
    return partId < 1 ? AccessoryOff() : GetAbNameOrDefault(ModelEdit::assetOf(partId) + ".png", AccessoryOff());
}
// Goes through byName, so a part without an asset gets the usual picture without a warning.
String Rorizirodi::HairStyle(int partId) { return byName("{0}.png", ModelEdit::assetOf(partId), "ch_hir_8000000.png"); }
String Rorizirodi::PressTakePhoto::BG(int rarity) { return Format::text("bg_interviewroom_{0:D2}.png", rarity); }

String ClubEdit::UniformSet(int id, bool warns) {
    return GetAbNameOrDefault(Format::text("icon_edit_set_{0}.png", id), "icon_edit_set_00.png", warns);
}

String EventStarChallenge::Bg(const String& name) {
    auto& event = Palvo::Context2::GetStarChallengeHeaderInfo();
    // A name that is passed in wins over that of the event. With neither, byName gives the
    // training background and doesn't warn.
    String file = name.empty() && event ? event->bg_img : name;
    return byName("{0}", file, "bg_training_01.png");
}

String NpcArenaEvent::Bg(int type) {
    constexpr const char* kUsual = "bg_match_legend.png";
    const char* file = kUsual;
    if (type == SpecialMatch) file = "bg_match_legend_specialmatch.png";
    else if (type == Fever || type == FeverEnd) file = "bg_match_legend_fever.png";
    return GetAbNameOrDefault(file, kUsual);
}

String PlayerDetail::Rank::AbilityViewAttr(int viewAttr) {
    constexpr int kOtherBands = 8;  // come before those of the special abilities
    // The kind is counted on from 8, so kind 3 gives characteristic_band11.png; the fallback is
    // the band of kind 0.
    return GetAbNameOrDefault(Format::text("characteristic_band{0}.png", kOtherBands + viewAttr), "characteristic_band8.png");
}

String Town::FunService(int level) { return Format::text("fun_lv{0}.png", level); }

namespace Match {

String GetSkillEffectName_EffectId(int effect_id) {
    return GetAbNameOrDefault(Format::text("eff_skill_{0:D5}.prefab", effect_id), "eff_skill_00001.prefab");
}
String GetSkillEffectName2D_EffectId(int effect_id) {
    return GetAbNameOrDefault(Format::text("eff_skill_ui_{0:D5}.prefab", effect_id), "eff_skill_ui_00001.prefab");
}
String GetPitch_PitchId(const String& pitch) { return GetAbNameOrDefault(pitch + ".png", "match_pitch_01.png"); }
String MatchBillboardSponsorTex(int id) {
    // The name built here isn't empty, so a missing board is reported by the other overload.
    return MatchBillboardSponsorTex(Format::text("tex_bg_cmn_billboard_{0:D8}_dif.psd", id));
}
String MatchBillboardSponsorTex(const String& board_name) {
    bool isNamed = !board_name.empty();  // only a file that was named and is missing is worth a warning
    return GetAbNameOrDefault(board_name, "tex_bg_cmn_billboard_00000000_dif.psd", isNamed);
}
String MatchZevoriPlayPrefab(int id) {
    return GetAbNameOrDefault(Format::text("tl_sce_{0:D5}.prefab", id), "tl_sce_00000.prefab");
}
String MatchEventSceneConfigPrefab(int id) {
    return GetAbNameOrDefault(Format::text("duz_ev_cfg_{0:D6}.prefab", id), "duz_ev_cfg_010000.prefab");
}
String MatchEventSceneHandModelPrefab(int shape, int side) {
    return GetAbNameOrDefault(Format::text("ch_cmn_hand{0}_{1:D2}.prefab", side ? "r" : "l", shape), {}, !kWarns);
}

}  // namespace Match

namespace Motion {

String Show(int playerId, int posId) {
    // Both steps are silent, since a player may well have no motion of his own. The player's id is
    // written without padding, the position with two digits.
    String own = GetAbNameOrDefault(Format::text("pl_motion_{0}.asset", playerId), "", !kWarns);
    return own.empty() ? GetAbNameOrDefault(Format::text("pl_motion_pos_{0:D2}.asset", posId), "", !kWarns) : own;
}

String Banner3DPlayerMotion(int index) {
    return GetAbNameOrDefault(Format::text("pl_motion_animationbanner_{0:D7}.asset", index), "", !kWarns);
}

String GachaBanner3DPlayerMotion(int index, const String& key) {
    // A key names its file directly and comes before the index. Without one the lookup is left
    // out, as only the extension would remain of the name.
    String own = key.empty() ? String("") : GetAbNameOrDefault(key + ".asset", "", !kWarns);
    return own.empty() ? GetAbNameOrDefault(Format::text("pl_motion_gachabanner_{0:D7}.asset", index), "", !kWarns) : own;
}

}  // namespace Motion

String Drama::Trophy(int64_t id) {
    return GetAbNameOrDefault(Format::text("ch_cmn_trophy_{0:D2}.prefab", id), "ch_cmn_trophy_00.prefab");
}

using Palvo::GameMode;

String Home::Bg(int id, int type) {
    // Outside the main career there is a single series of backgrounds, and the type is ignored.
    if (!GameMode::isMainCareer()) return GetAbNameOrDefault(Format::text("bg_home_j_lv{0}.png", id), "bg_home_j_lv1.png");
    const char* form = type == kSpecial ? "bg_special_home_{0}.png" : "bg_home_lv{0}.png";
    return GetAbNameOrDefault(Format::text(form, id), "bg_home_lv1.png");
}

String Home::Bg() {
    auto& club = Palvo::Context::GetClubInfo();
    if (!club) return Bg(1, kOrdinary);
    int id = club->bg_type_clubhouse;  // not a type: that is bg_type
    return Bg(id, club->bg_type);
}

Array<String> Home::BgEff(int id) {
    if (id == 5) return {"eff_damage_fire.prefab", "eff_unit_rarity_star.prefab"};
    if (id == 6 || id == 7) return {"eff_unit_rarity_star.prefab"};
    // A null array, not one without entries; callers have to allow for that.
    return nullptr;
}

String BGM::MainFromClubHouse() {
    auto& club = Palvo::Context::GetClubInfo();
    String name = GameMode::isMainCareer() ? Format::text("bgm_main_{0}", club ? club->bgm_type : 1) : String("bgm_tarnel02");
    // The host lists the cue sheet with its extension, but the name is returned without it, so
    // .cue is added for this test only.
    bool exists = !GetAbNameOrDefault(name + ".cue", "").empty();
    return exists ? name : String("bgm_main_1");
}

}  // namespace AbName
