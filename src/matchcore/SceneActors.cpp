/*
 * Looks up a built-in scene in a fixed table and unfolds its row into a full assignment with a
 * place for each role. A row's position gives its id, so the order of the table is part of its
 * meaning. Rows name just what differs from the defaults of their types. The lookup spreads these
 * short lists over the roles: first flags and faces, then hands, and last the cards. The result is
 * a copy of its own, so changing it leaves later lookups untouched.
 */
#include "matchcore/SceneActors.h"

#include "engine/Log.h"

#include <algorithm>
#include <iterator>

namespace {

using enum SCENE_ACTORTYPE_ID;
using enum HAND_SIDE;
using enum ACTOR_HAND_SHAPE;
// These enums can't be opened with using enum like the three above: each has its own NONE, a name
// that SCENE_ACTORTYPE_ID already brings in. A row that needs another face needs a further
// constant here.
constexpr FACIAL_MOTION IDLE = FACIAL_MOTION::IDLE, HAPPY = FACIAL_MOTION::HAPPY, SAD = FACIAL_MOTION::SAD;
constexpr FACIAL_MOTION ANGRY = FACIAL_MOTION::ANGRY, PAINFUL = FACIAL_MOTION::PAINFUL, TALKING = FACIAL_MOTION::TALKING;
constexpr CARD_TYPE YERROW = CARD_TYPE::YERROW, RED = CARD_TYPE::RED;

// An entry can be as short as {UMP}, which means that role with the face TALKING. In
// sce_card_001_01 the list {{UMP}, {SB1, SAD}} gives UMP the face TALKING and SB1 the face SAD.
struct Cast {
    SCENE_ACTORTYPE_ID role = CAM;  // entries that a row leaves out stand for the camera, which always takes part
    FACIAL_MOTION face = TALKING;
};

// One change of one hand. Closing and opening again takes two entries: in sce_goal_002_01 the
// right hand of MN1 becomes a FIST at 3.27 and ORIGINAL at 3.77. Rows sort by hand and then by
// time, so the whole list needn't run forward: sce_goal_005_01 has the left hand at 2.57 before
// the right one at 1.97.
struct Hand {
    SCENE_ACTORTYPE_ID role = CAM;  // the camera has no hands: this entry isn't used
    HAND_SIDE side = LEFT_HAND;
    ACTOR_HAND_SHAPE shape = ORIGINAL;
    float time = 0;  // seconds since the scene began
};

// The table fills these fields by position, so their order must match the values there. A row may
// leave out fields at its end but can't skip one in the middle: sce_end_001_03 sets the view to 75
// and must first write {} for hands and cards. The array lengths are limits, and a fifth hand
// entry or a third card won't compile.
struct Row {
    const char* name;
    ScenePlayPos place;
    Cast cast[13];
    Hand hands[4];
    CARD_INFO cards[2];
    float view = kUsualView;
};

// In the names, donyu is an introduction, chng a substitution, inju an injury, and ipkk players who stand in a row.
constexpr Row kRows[] = {
    // name, place, who takes part with which face, hands, cards, view
    {"sce_card_001_01", {-2.0625f, -5.7717805f, 0}, {{UMP}, {SB1, SAD}}, {}, {{YERROW, 1.67f}}},
    {"sce_card_002_01", {-2.0625f, -5.7717805f, -30}, {{UMP}, {SB1}}, {}, {{YERROW, 1.67f}}},
    {"sce_card_003_01", {-2.0625f, -5.7717805f, -60}, {{UMP, ANGRY}, {SB1}}},
    {"sce_card_005_01", {-2.0625f, -5.7717805f, -90}, {{UMP, ANGRY}, {SB1}}, {}, {{YERROW, 1.67f}, {RED, 3.37f}}},
    {"sce_card_006_01", {-2.0625f, -5.7717805f, -120}, {{UMP}, {SB1, ANGRY}}, {}, {{YERROW, 1.67f}, {RED, 3.37f}}},
    {"sce_card_007_01", {-2.0625f, -5.7717805f, -150}, {{UMP, IDLE}, {SB1}}, {}, {{RED, 1.67f}}},
    {"sce_card_008_01", {-2.0625f, -5.7717805f, -180}, {{UMP}, {SB1}}, {}, {{RED, 1.67f}}},
    {"sce_donyu_001_01", {-5.15625f, 2.5094697f, 0}, {{BAL}, {MN1}, {MN2}, {SB1}, {SB2}}},
    {"sce_donyu_002_01", {-2.0625f, 3.5132575f, -30}, {{BAL}, {MN1}, {MN2}, {SB1}}},
    {"sce_donyu_003_01", {0, 10.037879f, 0}, {{BAL}, {MN1}, {MN2}, {SB1}, {SB2}, {SB3}}},
    {"sce_donyu_004_01", {6.1875f, -3.0113637f, 0}, {{MN1}, {MN2}, {SB1}, {SB2}}},
    {"sce_donyu_005_01", {2.578125f, 7.026515f, -90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}}},
    {"sce_chng_001_01", {17.789062f, -0.50189394f, 270}, {{MN1}, {MN2}}},
    {"sce_chng_001_02", {17.789062f, -0.50189394f, 270}, {{MN1}, {MN2}}},
    {"sce_chng_001_03", {17.789062f, -0.50189394f, 270}, {{MN1}}},
    {"sce_end_001_01", {0, 9.034091f, -90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}}},
    {"sce_end_001_02", {-4.640625f, 3.0113637f, -90}, {{MN1}, {MN2}, {SB1}, {SB2}}},
    {"sce_end_001_03", {0, 4.5170455f, -90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}}, {}, {}, 75},
    {"sce_end_001_04", {0, 4.5170455f, -90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}}},
    {"sce_end_002_01", {0, 6.0227275f, -90}, {{MN1}, {MN2}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_002_02", {0, 6.0227275f, -90}, {{MN1}, {MN2}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_002_03", {0, 6.0227275f, -90}, {{MN1}, {SB1}, {SB2}, {SB3}, {SB4}}},
    {"sce_end_003_01", {-6.1875f, 4.0151515f, -90}, {{MN1}, {SB1}, {SB2}, {SB3}, {SB4}}},
    {"sce_end_003_02", {8.25f, 8.030303f, -90}, {{MN1}, {MN2}, {MN3}}},
    {"sce_end_003_03", {-5.15625f, 4.0151515f, -90}, {{MN1}, {MN2}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_004_01", {-6.1875f, 0, -45}, {{MN1}, {SB1}, {SB2}}},
    {"sce_end_004_02", {-4.640625f, 7.528409f, 90}, {{MN1}, {MN2}, {SB1}, {SB2}}},
    {"sce_end_004_03", {0, 8.030303f, -90}, {{MN1}, {MN2}, {SB1}, {SB2}}},
    {"sce_end_005_01", {0.6703125f, 2.1079545f, 45}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_005_02", {2.0625f, 8.532197f, -90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_005_03", {0.4640625f, 0.75284094f, -65}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_006_01", {0.515625f, 7.779356f, -80}, {{MN1}, {MN2}, {SB1}, {SB2}}},
    {"sce_end_006_02", {0.515625f, 7.779356f, -80}, {{MN1}, {MN2}, {SB1}, {SB2}}},
    {"sce_end_006_03", {0.515625f, 7.779356f, -80}, {{MN1}, {SB1}, {SB2}}},
    {"sce_end_007_01", {-0.515625f, 7.779356f, -80}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_007_02", {-0.4125f, 0.75284094f, -67}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_007_03", {0.309375f, 0.8532197f, -90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_008_01", {2.0625f, 4.0151515f, 30}, {{MN1}, {SB1}, {SB2}, {SB3}, {SB4}}},
    {"sce_end_008_02", {0, 8.28125f, -90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}}},
    {"sce_end_008_03", {3.609375f, 5.0189395f, -90}, {{MN1}, {MN2}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_009_01", {-0.20625f, 0.5520833f, -78}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_009_02", {0.4640625f, 0.6524621f, -104}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_end_009_03", {-0.4125f, 0.50189394f, -88}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_enter_001_01", {0.515625f, -7.528409f, 91}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_enter_001_02", {0, -0.50189394f, 92}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_enter_001_03", {0.515625f, -3.7140152f, -270}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_enter_002_01", {0, -7.528409f, 90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_enter_002_02", {-6.0328126f, -4.0151515f, -90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_enter_002_03", {-6.0328126f, -5.5208335f, -90}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_goal_002_01", {-2.0625f, 12.647727f, 0},
        {{BAL}, {MN1, HAPPY}, {SB1}, {SB2}, {SB3}, {W1}, {W2}, {W3}, {W4}, {L1}, {L2}, {L3}, {L4}},
        {{MN1, RIGHT_HAND, FIST, 3.27f}, {MN1, RIGHT_HAND, ORIGINAL, 3.77f}}},
    {"sce_goal_003_01", {-11.34375f, 6.524621f, -90}, {{MN1, HAPPY}, {SB1, HAPPY}, {SB2}, {W1}, {W2}, {GK, SAD}, {L1}, {L2}},
        {{MN1, RIGHT_HAND, FIST, 3.27f}}},
    {"sce_goal_004_01", {-6.4453125f, 8.783144f, -40},
        {{MN1, HAPPY}, {SB1}, {SB2}, {W1}, {W2}, {W3}, {W4}, {GK, SAD}, {L1}, {L2}, {L3}, {L4}},
        {{MN1, LEFT_HAND, FIST, 4.77f}, {MN1, RIGHT_HAND, FIST, 4.77f}}},
    {"sce_goal_005_01", {-10.3125f, 9.034091f, -55}, {{MN1}, {SB1}, {SB2}, {W1}, {W2}, {W3}, {W4}, {L1}, {L2}, {L3}, {L4}},
        {{MN1, LEFT_HAND, FIST, 2.57f}, {MN1, RIGHT_HAND, FIST, 1.97f}, {MN1, RIGHT_HAND, ORIGINAL, 2.63f}}},
    {"sce_goal_006_01", {0, 4.0151515f, 0}, {{MN1, HAPPY}, {SB1, HAPPY}, {SB2}, {W1}, {W2}, {W3}, {GK}, {L1}, {L2}, {L3}, {L4}},
        {{MN1, LEFT_HAND, FIST, 0.63f}, {MN1, LEFT_HAND, ORIGINAL, 1.67f}, {MN1, RIGHT_HAND, FIST, 1.67f},
            {MN1, RIGHT_HAND, ORIGINAL, 3}}},
    {"sce_goal_007_01", {-0.8765625f, -0.30113637f, -28}, {{MN1, HAPPY}, {MN2, HAPPY}, {MN3}, {SB1}, {SB2}},
        {{MN1, LEFT_HAND, FIST, 1}, {MN1, LEFT_HAND, ORIGINAL, 2.73f}, {MN1, RIGHT_HAND, FIST, 1},
            {MN1, RIGHT_HAND, ORIGINAL, 2.73f}}},
    {"sce_goal_008_01", {-4.125f, 13.049242f, -30},
        {{MN1, HAPPY}, {SB1, HAPPY}, {SB2, HAPPY}, {W1}, {W2}, {W3}, {W4}, {L1}, {L2}, {L3}, {L4}},
        {{MN1, LEFT_HAND, FIST, 1}, {MN1, LEFT_HAND, ORIGINAL, 3}, {MN1, RIGHT_HAND, FIST, 1}, {MN1, RIGHT_HAND, ORIGINAL, 3}}},
    {"sce_goal_009_01", {-1.03125f, 10.539773f, -55},
        {{MN1, HAPPY}, {SB1}, {SB2}, {SB3}, {W1}, {W2}, {W3}, {W4}, {L1}, {L2}, {L3}},
        {{MN1, LEFT_HAND, ONE_FINGER, 3.93f}, {MN1, RIGHT_HAND, FIST, 3.27f}, {MN1, RIGHT_HAND, ORIGINAL, 4.03f}}},
    {"sce_goal_010_01", {-2.68125f, 7.929924f, -80}, {{MN1, HAPPY}, {MN2, HAPPY}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_goal_011_01", {0.7734375f, -2.7604167f, 45},
        {{MN1, HAPPY}, {MN2, HAPPY}, {SB1}, {SB2}, {W1}, {W2}, {W3}, {W4}, {GK}, {L1}, {L2}, {L3}, {L4}}},
    {"sce_goal_012_01", {-11.6015625f, 6.273674f, 0}, {{MN1, HAPPY}, {SB1}, {SB2}, {SB3}},
        {{MN1, LEFT_HAND, FIST, 0.5f}, {MN1, LEFT_HAND, ORIGINAL, 1.9f}, {MN1, RIGHT_HAND, FIST, 0.5f},
            {MN1, RIGHT_HAND, ORIGINAL, 1.9f}}},
    {"sce_goal_013_01", {-0.7734375f, -1.65625f, 0}, {{MN1, HAPPY}, {MN2, HAPPY}, {MN3}, {SB1}, {SB2}, {L1}, {L2}, {L3}}},
    {"sce_inju_001_01", {-3.609375f, -3.5132575f, 0}, {{MN1, PAINFUL}, {SB1}, {SB2, SAD}}},
    {"sce_inju_002_01", {-3.609375f, -3.5132575f, 0}, {{MN1, PAINFUL}, {SB1}, {SB2, SAD}}},
    {"sce_ipkk_001_01", {0, 9.034091f, 0}, {{BAL}, {MN1}, {SB1}, {SB2}, {SB3}, {SB4}}},
    {"sce_ipkk_002_01", {0, 0.20075758f, 0}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}, {SB3}}},
    {"sce_ipkk_003_01", {0, 0, 0}, {{MN1}, {MN2}, {MN3}, {SB1}, {SB2}}},
    {"sce_ipkk_004_01", {0, 10.037879f, 0}, {{MN1}, {SB1}, {SB2}}},
    {"sce_stadium_001_01", {0, 0, 0}},
    {"sce_stadium_001_02", {0, 0, 0}},
    {"sce_stadium_001_03", {0, 0, 0}},
    {"sce_stadium_001_04", {0, 0, 0}},
    {"sce_stadium_001_05", {0, 0, 0}},
    {"sce_stadium_002_01", {0, 0, 0}},
    {"sce_stadium_002_02", {0, 0, 0}},
    {"sce_stadium_002_03", {0, 0, 0}},
    {"sce_stadium_002_04", {0, 0, 0}},
    {"sce_stadium_002_05", {0, 0, 0}},
    {"sce_stadium_003_01", {0, 0, 0}},
    {"sce_stadium_003_02", {0, 0, 0}},
    {"sce_stadium_003_03", {0, 0, 0}},
    {"sce_stadium_003_04", {0, 0, 0}},
    {"sce_stadium_003_05", {0, 0, 0}},
    {"sce_stadium_004_01", {0, 0, 0}},
    {"sce_stadium_004_02", {0, 0, 0}},
    {"sce_stadium_004_03", {0, 0, 0}},
    {"sce_stadium_004_04", {0, 0, 0}},
    {"sce_stadium_004_05", {0, 0, 0}},
    {"sce_stand_001_01", {-5.671875f, -3.8645833f, -89}, {{MN1, HAPPY}, {MN2}, {SB1, HAPPY}, {SB2}}},
    {"sce_stand_001_02", {-5.671875f, 3.8645833f, -90}, {{MN1, HAPPY}, {MN2}, {SB1, HAPPY}, {SB2}}},
    {"sce_stand_001_03", {-6.0328126f, -5.5208335f, -90}, {{MN1, HAPPY}, {MN2}, {SB1, HAPPY}, {SB2}}},
    {"sce_stand_002_01", {-6.0328126f, -2.5094697f, -50}, {{MN1, HAPPY}, {MN2}, {SB1, HAPPY}, {SB2}}},
    {"sce_stand_002_02", {-6.0328126f, -4.0151515f, -90}, {{MN1, HAPPY}, {MN2}, {SB1, HAPPY}, {SB2}}},
    {"sce_stand_002_03", {-6.0328126f, -5.5208335f, -90}, {{MN1, HAPPY}, {MN2}, {SB1, HAPPY}, {SB2}}},
};
// Adding or removing a row without changing kBuiltInScenes fails to build. A changed order goes
// unnoticed, though: a row put in the middle would shift the ids of those after it. kTrophyScene,
// for instance, is 18 and so means the eighteenth row, sce_end_001_03.
static_assert(std::size(kRows) == kBuiltInScenes);

}  // namespace

// For an unknown id the assignment comes back as it was made, with scene_id still 0, which no
// built-in scene has, so a caller can tell the two cases apart.
SceneActorAssign GetSceneActorAssignFlag(int scene_id) {
    SceneActorAssign made;
    if (scene_id < 1 || scene_id > int(std::size(kRows))) {
        logWarning("MEventScenePlayer::GetSceneActorAssign : SCENE ID [", scene_id, "] has not been defined for the process !");
        return made;
    }

    // Ids count from 1 and the array from 0, so id 1 takes the first row, sce_card_001_01, and id
    // 93 the last, sce_stand_002_03.
    const Row& row = kRows[scene_id - 1];
    made.scene_id = scene_id;
    made.scene_name = row.name;
    // The angle is passed on as written, not wrapped. The table uses both 90 and -270 for the same
    // direction, so comparing the plain numbers isn't enough.
    made.scene_play_pos = row.place;
    // A row has no field for use_cam_inerest and use_scalex_as_fov, so both stay false for
    // built-in scenes.
    made.camera_fov = row.view;

    // Entries left at CAM just set the camera's flag again, so the loop needn't know how many a
    // row filled in.
    for (const Cast& cast : row.cast) {
        made.actor(cast.role).assign_flag = true;
        // Entries for the ball and the camera carry the default TALKING too. Without this check
        // they would get that face instead of keeping NONE.
        if (cast.role != CAM && cast.role != BAL) made.actor(cast.role).actor_face = cast.face;
    }

    // Appending keeps the order of the row, and with it the time order within each hand. It
    // doesn't set assign_flag, so a role with hands must be in the cast as well.
    for (const Hand& hand : row.hands)
        if (hand.role != CAM) made.actor(hand.role).hand.push_back({hand.side, hand.shape, hand.time});

    // std::copy checks no bounds, so a longer list in Row needs a longer array in
    // SceneActorAssign. Unused places are copied too: sce_card_001_01 gives YERROW at 1.67 and
    // then NONE.
    std::copy(std::begin(row.cards), std::end(row.cards), made.card.begin());
    return made;
}
