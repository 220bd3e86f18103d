#pragma once

#include "sandbox/content/figures/People.h"

// How bodies are built, below their clothes.
namespace content {

inline Vec3 restPlace(int bone) { return kSkeleton[bone].place; }  // in a body as it is modelled
inline Vec3 between(int a, int b, float share) { return restPlace(a) + (restPlace(b) - restPlace(a)) * share; }

// The bones of one side of the body.
struct Limbs {
    int shoulder, arm, forearm, hand, thigh, calf, foot;
    float sign;  // of x on this side: -1 on the left, 1 on the right
};
inline constexpr Limbs kSides[] = {{LShoulder, LUpperArm, LForearm, LHand, LThigh, LCalf, LFoot, -1},
    {RShoulder, RUpperArm, RForearm, RHand, RThigh, RCalf, RFoot, 1}};

inline constexpr bool kWithoutHips = false;  // for clothes that hang down from the waist
// `wider` is how many metres the flesh, or the cloth on it, stands off from a usual body.
Clay trunk(const Body& body, float wider = 0, bool hasHips = true);
Clay arms(const Body& body, float wider = 0);
Clay legs(const Body& body, float wider = 0);
Clay neck(const Body& body);
// A ring where the cloth meets the neck. It reaches `tall` metres up from there, and as many down.
void addCollar(Sculptor& to, const Clay& cloth, float radius, float tall, const Dress& dress);
Clay shoes();
enum Finger { LittleFinger = 1, RingFinger = 2, MiddleFinger = 4, Forefinger = 8, Thumb = 16, kAllFingers = 31 };
// A hand whose wrist is at 0, 0, 0. It is `thicker` metres thicker than usual, and fingers that `stretched` leaves out are closed.
Clay hand(const Limbs& side, float thicker, int stretched = kAllFingers);

// ---- Body.cpp: bodies are put together from clothes

// Adds meshes and materials to a body's model.
class Dresser {
public:
    Dresser(const Body& body, engine::Model& model, const String& name);
    int addMaterial(const char* name, const char* shader, Color color);                           // returns its number
    void addMesh(const String& name, const Ref<engine::Mesh>& mesh, std::vector<int> materials);  // all bones move it
    // `form` is what their parts are called, with {0} for the side and {1} for the level of detail.
    void addHands(const char* form, int level, float thicker, int material);
    Clay flesh;  // the body below all clothes: what lies over it moves with its bones

    const Body& body;
    engine::Model& model;

private:
    // Numbers of parts of the model.
    int mFirstBone = 0;
    int mMeshParent = 0;  // the meshes hang below it
};

void dressForPitch(Dresser& dresser);   // in Kit.cpp
void dressForOffice(Dresser& dresser);  // in Office.cpp

// ---- Functions for the fields of a Dress

inline Vec2 plain(Vec3, int) { return {.5f, .5f}; }                      // `uv` of a material that has one colour and no picture
inline int frontOrBack(Vec3, Vec3 normal) { return int(normal.z < 0); }  // `piece`: 0 for the front, 1 for the back

}  // namespace content
