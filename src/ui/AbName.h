#pragma once

#include "engine/Array.h"
#include "engine/String.h"

// How the files of the bundle host are called. Each function gives the name of a file or, if the host doesn't have it, that of
// the usual file of its kind.
namespace AbName {

String GetAbNameOrDefault(const String& name, const String& usual, bool warns = true);

// AbNames.inc has the names that follow a simple form, one in each line. These macros declare their functions.
// clang-format off
#define BY_ID(Group, Name, form, usual) namespace Group { String Name(int id); }
#define BY_NAME(Group, Name, form, usual) namespace Group { String Name(const String& name = {}); }
#define SINGLE(Group, Name, file, usual) namespace Group { String Name(); }
#define FIXED(Group, Name, file) namespace Group { String Name(); }
// clang-format on
#include "ui/AbNames.inc"

namespace Icon {

String Buff(int type);
String HomeBg(int id, int type);  // the icon of a clubhouse background; type 1 stands for the special ones
String RoomMatch(int entrants);
String PlayerFace_S(int playerId, int dataType);
// The part of the shirt that has one of the pattern's colours, in white. It is laid over the shirt. "" when there is no such
// colour. Colour 0 has the same part in all patterns.
String PlayerShirt(const String& pattern, int color);
String PlayStyle(int id);
String Item(int prizeType, int id);
String ItemUserTitle(int id);
String Tennant(int id);
String Equipment(int id);
String TicketSmallIcon(int itemId);

}  // namespace Icon

// What people are put together from.
namespace Model {

String Body(int id);
String Secratry(int id);  // the model of a secretary has its face and hair
String Face(int id);
String Hair(int id);
String Acce(int id);  // "" for ids below 1
String SkinMat(int color);
String FaceMat(int color);

}  // namespace Model

// The parts that a photo-made player can be given.
namespace ModelEdit {
String Hair(int partId);
String Acce(int partId);
String HairDefault_M();  // "" when there is none
String HairDefault_F();
}  // namespace ModelEdit

// The pictures of the parts that a photo-made player can be given.
namespace Rorizirodi {
String Accessory(int partId);
String HairStyle(int partId);
namespace PressTakePhoto {
String BG(int rarity);  // the room in which a photo-made player is shown to the press
}
namespace BGM {
inline constexpr const char* PressTakePhoto = "bgm_drama_normal";
}
}  // namespace Rorizirodi

namespace ClubEdit {
String UniformSet(int id, bool warns = true);
}

namespace EventStarChallenge {
String Bg(const String& name = {});  // without a name, that of the running event
}

namespace NpcArenaEvent {
enum BgType : int { Normal = 1, Fever, FeverEnd, SpecialMatch };
String Bg(int type);  // a BgType
}  // namespace NpcArenaEvent

namespace PlayerDetail::Rank {
String AbilityViewAttr(int viewAttr);  // the band behind a special ability of this kind
}

namespace Town {
String FunService(int level);  // the picture of fan events
}

namespace Match {
String GetSkillEffectName_EffectId(int effect_id);
String GetSkillEffectName2D_EffectId(int effect_id);
String GetPitch_PitchId(const String& pitch);
String MatchBillboardSponsorTex(int id);
String MatchBillboardSponsorTex(const String& board_name);
String MatchZevoriPlayPrefab(int id);
String MatchEventSceneConfigPrefab(int id);                  // a scene that is staged during a match, such as an injury
String MatchEventSceneHandModelPrefab(int shape, int side);  // `side` 0 is the left hand; none when there is no such model
}  // namespace Match

namespace Motion {
String Show(int playerId, int posId);  // a player's own motion, or that of his position; "" when there is none
String Banner3DPlayerMotion(int index);
String GachaBanner3DPlayerMotion(int index, const String& key);
}  // namespace Motion

namespace Drama {
String Trophy(int64_t id);
}  // namespace Drama

namespace Home {
String Bg(int id, int type);  // a clubhouse background; type 1 stands for the special ones
String Bg();                  // the background that the club has chosen
Array<String> BgEff(int id);  // what moves over a background; only 5, 6 and 7 have something
}  // namespace Home

// Cue sheets.
namespace SE {
inline constexpr const char *Town = "se_town", *MatchResult = "se_match_result", *Photo = "se_photo", *Personnel = "se_personnel",
                            *StarChallenge = "se_star_challenge", *Match = "se_match";
}
namespace BGM {
inline constexpr const char *PvP = "bgm_pvp_1", *TROVEX = "bgm_pvp_2", *StarChallenge = "bgm_star_challenge";
String MainFromClubHouse();  // the music that the club has chosen
}  // namespace BGM
}  // namespace AbName
