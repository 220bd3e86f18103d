#include "match/camera/CameraSet.h"

#include "engine/space/Vectors.h"
#include "match/camera/FollowCameras.h"
#include "match/camera/Rails.h"
#include "match/camera/Trackers.h"
#include "match/stadium/StadiumController.h"

namespace {

enum Rig : uint8_t {
    Fixed,     // neither moves nor turns
    Tripod,    // stands at its place, and turns after the ball
    Wire,      // goes with the ball along and across the pitch
    Rail,      // goes with the ball only along the pitch
    Dolly,     // runs along the touch line
    GoalRail,  // slides behind a goal
    Spider,    // over the line between both goals; on the ball's -z side if `place.z` is negative, otherwise on its +z side

    // From here on, all are trackers.
    Tracker,  // behind a player, looking where he plays
    Replay,   // a Tracker that begins facing the ball
    Penalty,  // a Tracker that begins facing the goal
};

struct Row {
    const char* name;
    int duration;
    Rig rig;
    Vec3 place;  // metres from the centre spot, while the ball lies there; for trackers, from the player
    float zoom;  // how many metres it shows from bottom to top; for trackers, the field of view in degrees

    // How high on the screen it keeps the ball: 0 is the lower edge, and 1 the upper one. A fixed camera keeps the centre spot there.
    // Spiders and trackers don't go by it.
    float targetHeight = .5f;
};

// An upright screen sees little to the sides, so most look along the pitch, and the same way. A match begins with CONSTANT_LONG,
// and the camera button goes on to the other constant ones. CORNER_… stand at the corners of the pitch; a corner kick is shown by
// CK_L and CK_R. CONSTANT_TOP shows what lies between two highlights, so fast that the picture must not move: all of the pitch,
// between the score and the commentary.
// clang-format off
constexpr Row kCameras[] = {
    // name          steps  rig       place             zoom  targetHeight
    {"FULL",            4, Wire,     {0, 16, -19},     29},
    {"CORNER_LF1",      4, Tripod,   {-20, 8, -31},    18},
    {"CORNER_RF1",      4, Tripod,   {20, 8, -31},     18},
    {"CORNER_LF2",      4, Tripod,   {-20, 8, 31},     18},
    {"CORNER_RF2",      4, Tripod,   {20, 8, 31},      18},
    {"SIDE_L",          4, Dolly,    {-21, 9, -11},    14},
    {"SIDE_R",          4, Dolly,    {21, 9, -11},     14},
    {"PENALTY_1",       4, GoalRail, {0, 8, -37},      17},
    {"PENALTY_2",       4, GoalRail, {0, 8, 37},       17},
    {"CENTER_L",        4, Rail,     {-17, 11, -15},   19},
    {"CENTER_R",        4, Rail,     {17, 10, -15},    17},
    {"SPIDER_1",        3, Spider,   {0, 10, 14},      21},
    {"SPIDER_2",        3, Spider,   {0, 10, -14},     21},
    {"CRANE_1",         3, Tripod,   {-9, 13, -37},    20},
    {"CRANE_2",         3, Tripod,   {9, 13, 37},      20},
    {"CONSTANT_TOP",    4, Fixed,    {0, 60, -16},     70,   .6f},
    {"CONSTANT_LONG",   4, Wire,     {0, 12, -18},     24},
    {"CONSTANT_MID",    4, Wire,     {0, 7.5f, -14},   16},
    {"CONSTANT_SPIDER", 4, Spider,   {0, 14, -16},     26},
    {"PL_TRACKER",      2, Tracker,  {0, 4.2f, -6.5f}, 62},
    {"KICK_OFF",        1, Tripod,   {-7, 4.2f, -12},  12},
    {"REPLAY",          2, Replay,   {0, 4.2f, -6.5f}, 62},
    {"GK",              1, Wire,     {0, 11, -13},     19},
    {"CK",              1, Rail,     {0, 9, -2},       21,   .72f},
    {"FK",              1, Wire,     {-3, 7, -13},     15},
    {"PK_INPLAY",       3, Penalty,  {0, 5.2f, -8},    52},
    {"PK_BATTLE",       1, Penalty,  {0, 4.6f, -7.5f}, 50},
    {"THROW_IN",        1, Wire,     {0, 6, -11},      14},
    {"REPLAY_OFFSIDE",  1, Rail,     {-22, 13, 0},     24},
    {"CK_L",            1, Rail,     {-12, 9, 0},      22,   .72f},
    {"CK_R",            1, Rail,     {12, 9, 0},       22,   .72f},
};
// clang-format on
static_assert(std::size(kCameras) == size_t(CAMERA_TYPE::MAX));

// Rigs go with the ball in midfield and fall behind near the ends, so that no camera gets into a stand.
constexpr float kRigDepth = 21.5f;  // metres from the centre: rigs go no further along the pitch
constexpr float kRigWidth = 12;     // metres from the centre: rigs go no further across the pitch
constexpr float kBallDepth = 34;    // where along the pitch the ball is when a rig gets to kRigDepth
constexpr float kBallWidth = 20;    // where across the pitch the ball is when a rig gets to kRigWidth
constexpr float kDeepestAim = 23;   // metres from the centre: from a wire, cameras look no further, or they would show the stand
constexpr float kRigFollow = .09f, kFollow = .2f;  // shares of the way to the target that rigs and cameras go in each frame
constexpr float kSkillZoom = 6.5f;                 // metres from bottom to top

void addRig(const Row& row, Node& rig, Node& eye) {
    eye.SetLocalPosition(row.place);

    // When the ball is 1 / m_Z_POS_MAX_rvs metres from the centre, a rig is m_Z_POS_MAX metres from it. The same holds for X.
    if (row.rig == Wire) {
        auto* wire = rig.AddComponent<MatchSpiderSimple>();  // not the rig that is called Spider here
        wire->m_follow_factor = kRigFollow;
        wire->m_move_area = 1;  // no area but a factor: the rig goes the whole way to its place
        wire->m_Z_POS_MAX = kRigDepth;
        wire->m_Z_POS_MAX_rvs = 1 / kBallDepth;
        wire->m_X_POS_MAX = kRigWidth;
        wire->m_X_POS_MAX_rvs = 1 / kBallWidth;
    } else if (row.rig == Rail) {
        auto* rail = rig.AddComponent<MatchRailSimple>();
        rail->m_follow_factor = kRigFollow;
        rail->m_Z_POS_MAX = kRigDepth;
        rail->m_Z_POS_MAX_rvs = 1 / kBallDepth;
    } else if (row.rig == GoalRail) {
        auto* rail = rig.AddComponent<MatchRailGoalnet>();
        rail->m_follow_factor = kRigFollow;
        rail->m_base_height_y = 0;      // the camera has its height from row.place
        rail->m_additive_height_y = 3;  // metres that the rig rises while the ball is at the halfway line
    }
}

MatchCameraBase* addFixed(const Row& row, Node& eye) {
    eye.SetLocalPosition(row.place);
    return eye.AddComponent<MatchCameraBase>();
}

MatchCameraBase* addSpot(const Row& row, Node& rig, Node& eye) {
    addRig(row, rig, eye);
    auto* spot = eye.AddComponent<MatchCameraSpot>();
    spot->m_is_zoom = true;
    spot->m_goal_area = true;  // zooms when the ball is in a goal, too

    // It begins with the normal zoom, goes a little nearer in a penalty area, and more at a goal.
    spot->m_zoom_factor = spot->m_zoom_normal = row.zoom;
    spot->m_zoom_penality = row.zoom * .92f;
    spot->m_zoom_goal = row.zoom * .75f;
    spot->m_zoom_skill = kSkillZoom;

    if (row.rig == Wire) spot->m_Z_POS_MAX = kDeepestAim;  // how far out it looks, not how far it goes
    spot->m_follow_factor = spot->m_follow_normal = spot->m_follow_penality = spot->m_follow_goal = kFollow;
    spot->m_follow_skill = .25f;
    return spot;
}

// The rig keeps up with the ball. The camera rides on it, some way towards -z.
MatchCameraBase* addDolly(const Row& row, Node& rig, Node& eye) {
    rig.SetLocalPosition({row.place.x, row.place.y, 0});
    eye.SetLocalPosition({0, 0, row.place.z});
    auto* dolly = rig.AddComponent<MatchRailCamera>();
    dolly->m_zoom = row.zoom;
    dolly->m_follow_factor = kFollow;
    dolly->m_foward_hosei = 1;  // metres that the rig keeps ahead of the ball
    dolly->m_V_MAX = .4f;       // metres a frame
    return dolly;
}

MatchCameraBase* addSpider(const Row& row, Node& eye) {
    eye.SetLocalPosition(row.place);
    auto* spider = eye.AddComponent<MatchCameraSpider2>();
    spider->m_reverse = row.place.z < 0;

    // In each 1/30 second, the camera goes about a ninth of the way to its place, and makes a quarter of its turn to the ball.
    spider->m_move_speed = 3.5f;
    spider->m_rot_speed = 70;

    spider->m_distance_min = std::abs(row.place.z);
    spider->m_distance_max = spider->m_distance_min + .5f;
    spider->m_pos_z_max = 16;       // metres from the centre: it goes no further with the ball
    spider->m_pos_z_max_plus = 12;  // metres that it may hang beyond m_Z_POS_MAX, which keeps its usual value
    spider->m_pos_y_min = row.place.y - 2;
    spider->m_pos_y_max = row.place.y + 2;

    spider->m_zoom_factor = spider->m_zoom_normal = row.zoom;  // it begins with the normal zoom
    spider->m_zoom_skill = kSkillZoom;
    spider->m_follow_normal = .12f;

    return spider;
}

MatchCameraBase* addTracker(const Row& row, Node& rig, Node& eye) {
    constexpr Vec3 kAim = {0, .6f, 2.5f};  // where the camera aims, as seen from the player: low, and some way before him
    ObjectActorTracker* tracker = row.rig == Replay    ? rig.AddComponent<MatchReplayCamera>()
                                  : row.rig == Penalty ? rig.AddComponent<MatchPkCamera>()
                                                       : rig.AddComponent<ObjectActorTracker>();

    Vec3 aim = engine::anglesOf(kAim - row.place);
    eye.SetLocalPosition(row.place);
    eye.SetLocalEulerAngles(aim);

    // The further off the target is, the narrower is the view, and the less does the camera look down.
    auto* zoom = rig.AddComponent<MatchCameraZoomParam>();
    zoom->m_dist_near = 2;
    zoom->m_dist_far = 18;
    zoom->m_fov_near = row.zoom;
    zoom->m_fov_far = row.zoom * .8f;
    zoom->m_local_rot_near = aim;
    zoom->m_local_rot_far = {aim.x * .65f, 0, 0};

    tracker->m_zoom_param = zoom;

    // At a penalty the camera hardly turns, so that the goal stays in sight.
    tracker->m_rot_hokan_ratio = row.rig == Penalty ? .003f : row.rig == Replay ? .12f : .08f;
    if (row.rig == Replay) tracker->m_max_rot_per_frame = 10;  // a scorer may turn round just before he shoots
    return tracker;
}

}  // namespace

MatchCameraBase* MakeMatchCamera(CAMERA_TYPE type, Node& parent) {
    const Row& row = kCameras[int(type)];
    Node& rig = *Node::Create(row.name, &parent);
    Node& eye = *Node::Create("Camera", &rig);
    bool tracks = row.rig >= Tracker;
    MatchCameraBase* made = tracks              ? addTracker(row, rig, eye)
                            : row.rig == Fixed  ? addFixed(row, eye)
                            : row.rig == Dolly  ? addDolly(row, rig, eye)
                            : row.rig == Spider ? addSpider(row, eye)
                                                : addSpot(row, rig, eye);

    made->m_cam = eye.AddComponent<Camera>();
    made->m_cam->SetEnabled(false);
    made->m_target_height = row.targetHeight;

    // The angle of view before the camera follows anything. Trackers have `zoom` in degrees; for others, `zoom` metres fill it.
    made->m_cam->fieldOfView = tracks ? row.zoom : row.zoom * engine::kDegreesPerRadian / row.place.length();

    // Most aim straight at the centre spot. A fixed camera aims a little short of it, and so has the spot at targetHeight.
    float metresShort = row.rig == Fixed ? (row.targetHeight - .5f) * row.zoom : 0;
    Vec3 aim = {0, 1, -metresShort};  // a metre above the grass
    if (!tracks) eye.SetEulerAngles(engine::anglesOf(aim - eye.position()));

    auto* info = eye.AddComponent<StadiumCameraInfo>();
    info->m_position = eye.position();
    info->m_rotation = eye.eulerAngles();
    info->m_field_of_view = int(made->m_cam->fieldOfView);

    // Between these distances, the grass pales towards the horizon.
    info->m_grass_near = row.place.length() / 2;
    info->m_grass_far = info->m_grass_near + 40;
    info->m_grass_rim_power = 1.5f;
    return made;
}

int GetCameraDuration(CAMERA_TYPE type) { return size_t(type) < std::size(kCameras) ? kCameras[int(type)].duration : 1; }
