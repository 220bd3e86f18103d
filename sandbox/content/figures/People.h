#pragma once

#include "engine/Format.h"
#include "engine/space/Model.h"
#include "sandbox/content/Brush.h"
#include "sandbox/content/figures/Clay.h"

// What people are made of: bones, faces, clothes and hair.
namespace content {

// ---- Skeleton.cpp

// The skeleton that all people share, and where its bones stand when somebody 1.8 m tall looks along z.
// clang-format off
enum Bone : uint8_t {
    Bip, Spine, Spine1, Head, LShoulder, LUpperArm, LForearm, LHand, RShoulder, RUpperArm, RForearm, RHand,
    LThigh, LCalf, LFoot, RThigh, RCalf, RFoot, kBones
};
// clang-format on
struct BoneRow {
    const char* name;
    int parent;
    Vec3 place;
};
extern const BoneRow kSkeleton[kBones];

// The moving parts of a face, below the head bone.
enum FacePart : uint8_t { Skull, LLid, RLid, LBrow, RBrow, Lip, Jaw, LCorner, RCorner, kFaceParts };
struct FaceRow {
    const char* name;
    Vec3 place;
};
extern const FaceRow kFace[kFaceParts];

Color skinColor(int index);  // a colour of the palette, as it looks in the light

// ---- Head.cpp

struct Face {
    int skin = 1;                                             // its number in the palette
    float jaw = 0, nose = 0, cheeks = 0, brow = 0, eyes = 0;  // -1 to 1: from slight to strong
    Color iris = Color::hex(0x5B3A22), hair = Color::hex(0x2A1D16);
    enum Beard : uint8_t { Shaved, Moustache, Goatee, ChinStrap } beard = Shaved;
    float frown = 0;  // from -1, gentle, to 1, fierce
    bool female = false, old = false;
    bool bare = false;  // whether eyes and mouth are missing
};
// Makes the face that belongs to an id, always the same. The hundreds of the id are the skin.
Face faceOf(int id);  // in Figures.cpp

// Faces, hair and accessories are modelled at natural size. They hang on the node "Skull" below the head bone. It stretches
// them, so that heads are as large as on the cards.
inline constexpr Vec3 kSkullPlace = {0, -.06f, 0};         // where that node lies, seen from the head bone
inline constexpr Vec3 kSkullSize = {1.56f, 1.31f, 1.38f};  // by how much it stretches them
// A skull without hair, at natural size.
inline constexpr Vec3 kSkullMiddle = {0, .146f, -.014f}, kSkullRadii = {.0755f, .093f, .098f};
inline constexpr float kLidTravel = .028f;  // how far the bones of the lids move when the eyes close
// Where on the picture of the face a place of the head is painted. `isBehind`: whether that place is at its back.
Vec2 onFace(Vec3 place, bool isBehind);
void paintFace(Brush& brush, const Face& face);  // paints a square picture
std::string paintFace(const Face& face);         // the same picture as a JPEG file
Clay headShape(const Face& face);
// `levels` of detail, from near to far. What lies under `hair` is left out; without it, the head can have any hair.
Ref<engine::Model> makeFace(
    const Face& face, const String& name, const Ref<engine::Texture>& skin, int levels = 3, const Clay* hair = nullptr);

// ---- Body.cpp

enum class Outfit : uint8_t { Kit, Suit, Tuxedo, Track, Dress, Casual };
struct Body {
    Outfit outfit = Outfit::Kit;
    float bulk = 0;       // from -1 for the slimmest to 1 for the stoutest
    float shoulders = 0;  // their width, from -1 to 1
    bool female = false;
    // The colours of what is worn on the chest, of the trousers, and of a shirt below a jacket.
    Color top = Color::hex(0x27324A), trousers = Color::hex(0xF2F2EE), shirt = Color::hex(0x9C2733);
};

inline constexpr Body kManager = {.outfit = Outfit::Suit,
    .bulk = .2f,
    .top = Color::hex(0x27324A),
    .trousers = Color::hex(0x27324A),
    .shirt = Color::hex(0xF4F4F2)};

Ref<engine::Model> makeBody(const Body& body, const String& name);

// ---- Hair.cpp

void paintStrands(Brush& brush);             // red where hair shines, green where it is darker
Color strandColor(Color hair, Color paint);  // of hair with this colour, where paintStrands() has left this paint

// Players have several levels of detail, from near to far; portraits have a finer one. Guests are the people of stories, who are
// never far away. Heads from photos have bumps of their own, and a natural hairline.
enum class HairOf : uint8_t { Player, Guest, Closeup, Photo };
constexpr int kGuestLevels = 2;         // how many levels of face and hair a guest has
inline constexpr int kHairStyles = 14;  // they count from 0
Clay hairShape(int style, HairOf whom = HairOf::Player);
// What lies in `head` is left out; without it, the hair suits any head.
Ref<engine::Model> makeHair(
    int style, const String& name, const Ref<engine::Texture>& strands, HairOf whom = HairOf::Player, const Clay* head = nullptr);
struct PhotoHair {
    int part;   // its id in the master data
    int style;  // counts from 1, where hairShape() and makeHair() count from 0
};
// What a player who is made from a photo can choose from.
inline constexpr PhotoHair kPhotoHair[] = {{1001, 5}, {1002, 3}, {1003, 1}, {1004, 7}, {2001, 6}, {2002, 12}, {2003, 13}};

enum Accessory { NoAccessory, Glasses, Headband };
Ref<engine::Model> makeAccessory(Accessory which, const String& name);  // in Figures.cpp
Ref<engine::Model> makePhotoHead();                                     // in Photo.cpp: a photo is laid on this head

}  // namespace content
