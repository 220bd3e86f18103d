#pragma once

#include "engine/String.h"

// How the files of the bundle host are called. One that the host doesn't have gives way to the usual one of its kind.
namespace AbName {

String GetAbNameOrDefault(const String& name, const String& usual, bool warns = true);

// Pictures that go by a number alone.
#define AB_ICONS(ICON)                                                                                     \
    ICON(AgentFace_S, "agent_ic_s_{0:D5}.png", "agent_ic_s_0000.png")                                      \
    ICON(ArenaDivisionIcon, "icon_division{0:D2}.png", "icon_division00.png")                              \
    ICON(ComboFormation, "icon_formation_combo{0:D3}.png", "icon_formation_combo001.png")                  \
    ICON(Cup, "cup_emblem_l{0:D8}.png", "cup_emblem_l10200014.png")                                        \
    ICON(DEvazad, "league_emblem_l{0:D8}.png", "league_emblem_l10900001.png")                              \
    ICON(Emblem, "club_emblem_l{0:D8}.png", "emblem00.png")                                                \
    ICON(FanService, "icon_fanservice_{0}.png", "icon_fanservice.png")                                     \
    ICON(Formation, "icon_formation{0:D3}.png", "icon_formation001.png")                                   \
    ICON(FormationRarity, "rarity_flame{0:D2}.png", "rarity_flame00.png")                                  \
    ICON(ItemCLubhouseBgSet, "item_ic_{0}.png", "item_ic_00.png")                                          \
    ICON(ItemEmblem, "item_ic_emblem_{0}.png", "item_ic_00.png")                                           \
    ICON(ItemUniformSet, "item_ic_uniformset_{0}.png", "item_ic_00.png")                                   \
    ICON(League, "league_emblem_l{0:D8}.png", "league_emblem_l10100011.png")                               \
    ICON(ManagerBgFlag, "iconbg_nflag_{0:D4}.png", "iconbg_nflag_0001.png")                                \
    ICON(ManagerFace_S, "manager_ic_s_{0:D8}.png", "manager_ic_s_0000.png")                                \
    ICON(NationalFlag, "icon_nflag_{0:D4}.png", "icon_nflag_0001.png")                                     \
    ICON(SpClub, "cup_emblem_l{0:D8}.png", "cup_emblem_l10300003.png")                                     \
    ICON(SpNational, "cup_emblem_l{0:D8}.png", "cup_emblem_l10300002.png")                                 \
    ICON(StarIconDay, "icon_starchallenge_mission_days_{0}.png", "icon_starchallenge_mission_days_10.png") \
    ICON(TrovexEmblem, "event_emblem_l{0}.png", "event_emblem_l20000001.png")                              \
    ICON(Wear, "accessory_ic_{0:D8}.png", "accessory_ic_00000000.png")

namespace Icon {

#define ICON(Name, form, usual) String Name(int id);
AB_ICONS(ICON)
#undef ICON

String PngImg(const String& name);  // "" when there is none
String PlayerFace_S(int playerId, int dataType);
String PlayStyle(int id);
String Item(int prizeType, int id);
String ItemUserTitle(int id);
String Tennant(int id);
String Equipment(int id);
String TicketSmallIcon(int itemId);
String SponsorBanner(const String& name);

}  // namespace Icon

// What people are put together from.
namespace Model {

String Body(int id);
String Secratry(int id);  // whose models have their face and hair
String Face(int id);
String Hair(int id);
String Acce(int id);  // "" for ids below 1
String SkinMat(int color);

}  // namespace Model

// The parts that a photo-made player can be given.
namespace ModelEdit {
String Hair(int partId);
String Acce(int partId);
}  // namespace ModelEdit

namespace Match {
String MatchZevoriPlayPrefab(int id);
String MatchEventSceneConfigPrefab(int id);
String MatchEventSceneHandModelPrefab(int shape, int side);  // 0 is the left hand; none when there is no such model
}  // namespace Match

namespace Motion {
String Show(int playerId, int posId);  // a player's own, or that of his position; "" when there is none
String Banner3DPlayerMotion(int index);
String GachaBanner3DPlayerMotion(int index, const String& key);
}  // namespace Motion

namespace Drama {
String MonthBg(const String& name);
String Trophy(int64_t id);
}  // namespace Drama

namespace Home {
String Bg(int clubhouseBgType, int bgType);
String Bg();  // that the club has chosen
}  // namespace Home
namespace BGM {
String MainFromClubHouse();  // that the club has chosen
}
}  // namespace AbName
