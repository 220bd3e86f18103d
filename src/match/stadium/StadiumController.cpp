/*
 * Runs what moves in a loaded stadium: the crowd, the advertising boards and the goal nets. It
 * finds the parts by the names of their nodes, puts pictures and colors on their materials, and
 * animates them by writing shader values each frame. The nets are cloths gathered when the
 * controller is created; they are simulated while the ball is near and for a short time after,
 * which UpdateSolverActive() decides with a countdown kept by OnFrame(). Smaller helpers apply
 * stored camera and grass settings and join several pictures into one for the boards.
 */
#include "match/stadium/StadiumController.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/space/Camera.h"
#include "matchcore/Pitch.h"

#include <algorithm>

using engine::Texture;

namespace {

constexpr float kStandingTime = .3f;                  // seconds in which the crowd stands up
constexpr float kBoardTime = 9;                       // seconds for which a board shows a picture
constexpr float kBoardChange = .6f;                   // seconds in which the picture changes
constexpr float kNetHeight = 2.5f, kNetReach = 4.5f;  // metres: a ball that is no higher and no further off moves a net

// Looks at direct children only. A null parent gives an empty list, so callers can pass on the
// result of Find() untested.
std::vector<Node*> childrenWith(const Node* parent, const char* word) {
    std::vector<Node*> found;
    if (!parent) return found;
    for (auto& child : parent->children())
        if (child->name().contains(word)) found.push_back(child.get());
    return found;
}

// A node without a renderer and empty material slots are passed over, so callers needn't test for
// either.
void forMaterials(const Node& node, auto change) {
    if (auto* renderer = node.GetComponent<MeshRenderer>())
        for (auto& material : renderer->materials)
            if (material) change(*material);
}

// The color is set even if a picture is missing. Picture and mask go on only as a pair, since a
// mask that belongs to another picture wouldn't fit.
void dress(const Node& section, const Ref<Texture>& picture, const Ref<Texture>& mask, Color color) {
    forMaterials(section, [&](Material& material) {
        material.SetColor("_Color", color);
        if (!picture || !mask) return;
        picture->repeats = mask->repeats = true;
        material.SetTexture("_MainTex", picture);
        material.SetTexture("_Mask", mask);
    });
}

// Each board changes from one picture to the other, and its neighbours change the other way round.
void paper(const Handle<MeshRenderer>& band, Ref<Texture> first, Ref<Texture> second) {
    // The swap also happens for an empty material slot, so the alternation depends on the slot's
    // place: slots 0 and 2 begin with the same picture, slot 1 with the other.
    if (!band) return;
    for (auto& material : band->materials) {
        if (material && first) material->SetTexture(StadiumController::m_STADIUM_BILLBOARD_TEX_NAME_1, first);
        if (material && second) material->SetTexture(StadiumController::m_STADIUM_BILLBOARD_TEX_NAME_2, second);
        std::swap(first, second);
    }
}

// The first child of a net marks the middle of its goal.
Vec3 measuringPoint(const Cloth& net) {
    // A net without children is measured from its own position.
    const Node* mark = net.node().child(0);
    return mark ? mark->position() : net.node().position();
}

}  // namespace

void AudienceAnim::OnFrame() {
    mTime += Clock::deltaTime();
    // Moves a step toward the goal each frame and stops at 0 or 1. With frames of 0.03 seconds a
    // step is 0.1, so standing up takes ten; a goal that changes halfway turns the movement round
    // from where it is.
    mStanding = std::clamp(mStanding + (goal ? 1 : -1) * Clock::deltaTime() / kStandingTime, 0.f, 1.f);
    forMaterials(node(), [this](Material& material) {
        material.SetFloat("_Time", mTime);
        material.SetFloat("_Stand", mStanding);
    });
}

void BillboardAnim::Sample(float time) {
    constexpr float kRound = 2 * kBoardTime;  // seconds in which both pictures are up once
    // Wrapping the time keeps it small, so adding a frame's time to it doesn't lose precision in a
    // long match.
    mTime = std::fmod(time, kRound);

    // The second picture is up in the middle half of a round.
    float fromMiddle = std::abs(mTime - kBoardTime);
    float toChange = kBoardTime / 2 - fromMiddle;                      // seconds; below 0 while the first picture is up
    // The change is centered on the quarter points of the round. At 4.2 seconds toChange is -0.3
    // and the roll 0, at 4.5 it is 0.5, and at 4.8 it is 1; from 13.2 to 13.8 it goes back to 0.
    float roll = std::clamp(toChange / kBoardChange + .5f, 0.f, 1.f);  // 0 for the first picture, 1 for the second
    forMaterials(node(), [roll](Material& material) { material.SetFloat("_Roll", roll); });
}

void BillboardAnim::OnFrame() { Sample(mTime + Clock::deltaTime()); }

void StadiumController::OnCreate() {
    // Cloths added below this node later aren't in the list and so wouldn't be switched or given a
    // ball.
    for (Cloth* net : node().GetComponentsInChildren<Cloth>(Node::kWithInactive)) m_goal_coli_solver.push_back(net);
    ForceDisableSolver();
}

void StadiumController::OnFrame() {
    // Only counts; the nets are switched off by the next UpdateSolverActive() that finds the time
    // is up.
    if (m_net_yure_ending) m_net_yure_ending_time += Clock::deltaTime();
}

// Tries the numbers 0 to 9 and takes the first node that exists, as the number differs between
// stadiums.
Node* StadiumController::findNumbered(const char* form) const {
    for (int i = 0; i < 10; ++i)
        if (Node* found = node().Find(Format::text(form, i).view())) return found;
    return nullptr;
}

Ref<Material> StadiumController::GetStadiumGrass() const {
    Node* pitch = findNumbered("bg_cmn_pitch_{0:D2}");
    Node* grass = pitch ? pitch->Find("grass") : nullptr;
    auto* renderer = grass ? grass->GetComponent<MeshRenderer>() : nullptr;
    // Null if any link of the chain is missing, so the caller must test it.
    return renderer && !renderer->materials.empty() ? renderer->materials[0] : nullptr;
}

// ---- Crowd and boards

void StadiumController::ScanBillboardAnim() {
    // Cleared first, so that scanning again doesn't list a band twice.
    m_billboard_anim.clear();
    for (Node* band : childrenWith(&node(), "bg_cmn_billboard"))
        m_billboard_anim.push_back(band->GetOrAddComponent<BillboardAnim>());
}

void StadiumController::ScanAudienceAnim(int stg_id) {
    m_audience_anim.clear();
    // Flags sway with the people. They are part of the meshes of the seats, which are called "sheet".
    for (auto [group, word] : {std::pair{"bg_stg_{0:D3}_ad", "bg_audience"}, {"bg_stg_{0:D3}_xx", "bg_cmn_sheet"}})
        for (Node* section : childrenWith(node().Find(Format::text(group, stg_id).view()), word))
            m_audience_anim.push_back(section->GetOrAddComponent<AudienceAnim>());
}

void StadiumController::SetActiveBillboardAnim(bool isEnable) {
    for (auto& anim : m_billboard_anim) {
        // At time 0 the roll is 0, so the boards stop on their first picture and go on from there
        // when switched on again.
        if (!isEnable) anim->Sample(0);  // or a board could stop in the middle of a change
        anim->SetEnabled(isEnable);
    }
}

void StadiumController::SetActiveAudienceAnim(bool isEnable) {
    for (auto& anim : m_audience_anim) anim->SetEnabled(isEnable);
}

void StadiumController::setGoal(const Crowds& anim_list, bool value) {
    // Only sets the target; AudienceAnim::OnFrame() does the moving.
    for (auto& anim : anim_list) anim->goal = value;
}

void StadiumController::RepaperAudience(int stg_id, const Supporters& home, const Supporters& away, bool is_middle_home) {
    Node* people = node().Find(Format::text("bg_stg_{0:D3}_ad", stg_id).view());
    Node* seats = node().Find(Format::text("bg_stg_{0:D3}_xx", stg_id).view());
    m_audience_hm.clear();
    m_audience_aw.clear();
    // The middle stands join the list of the team they are given to, so they also stand up and sit
    // down with it.
    for (auto [section, isHome] : {std::pair{"hm", true}, {"aw", false}, {"mi", is_middle_home}}) {
        const Supporters& whose = isHome ? home : away;
        for (Node* crowd : childrenWith(people, (std::string("bg_audience_") + section).c_str())) {
            dress(*crowd, whose.audience, whose.audienceMask, whose.color);
            (isHome ? m_audience_hm : m_audience_aw).push_back(crowd->GetOrAddComponent<AudienceAnim>());
        }
        // The seats get the team's look but aren't put in its list, so they don't take part in
        // standing up.
        for (Node* sheet : childrenWith(seats, (std::string("bg_cmn_sheet_") + section).c_str()))
            dress(*sheet, whose.sheet, whose.sheetMask, whose.color);
    }
}

void StadiumController::RepaperBillBoard(const Picture& mainTexture1, const Picture& mainTexture2, int stg_id) {
    // Must come before the search below, while the handles still point to the bands that hold the
    // old pictures.
    DestoryBillboardtex();
    Node* main = node().Find("bg_cmn_billboard_xx");
    if (!main) main = findNumbered("bg_cmn_billboard_{0:D2}");
    if (main) m_billboard = main->GetComponent<MeshRenderer>();
    if (Node* upper = node().Find(Format::text("bg_stg_{0:D3}_bl", stg_id).view()))
        m_billboard_2f = upper->GetComponent<MeshRenderer>();

    // The two tiers begin with different pictures.
    paper(m_billboard, mainTexture2, mainTexture1);
    // So the first board below starts with mainTexture2 and the first one above with mainTexture1.
    paper(m_billboard_2f, mainTexture1, mainTexture2);
}

// Only the materials hold the pictures, so this frees them.
void StadiumController::DestoryBillboardtex() {
    for (auto& band : {m_billboard, m_billboard_2f}) {
        if (!band) continue;
        forMaterials(band->node(), [](Material& material) {
            material.SetTexture(m_STADIUM_BILLBOARD_TEX_NAME_1, nullptr);
            material.SetTexture(m_STADIUM_BILLBOARD_TEX_NAME_2, nullptr);
        });
    }
}

// ---- Nets

void StadiumController::SetBallColisionToSolver(const std::vector<SphereCollider*>& ball_coli, SphereCollider* coli_b) {
    // Null balls are dropped, while coli_b may be null and then each pair has a single sphere.
    // Every net gets the same list, and an empty one leaves them without a ball.
    std::vector<Cloth::Pair> pairs;
    for (SphereCollider* collider : ball_coli)
        if (collider) pairs.push_back({collider, coli_b});
    for (auto& net : m_goal_coli_solver) net->sphereColliders = pairs;
}

// Has to be called again and again, as a net is switched off over several calls: the first one
// with the ball away starts the countdown, and a later one ends the simulation. This lets the net
// swing to rest instead of freezing. All nets share one countdown, and a ball near any of them
// sets it back.
void StadiumController::UpdateSolverActive(Vec3 ball_pos) {
    // The absolute value covers the goals at both ends.
    bool isBehindGoalLine = std::abs(ball_pos.z) > Pitch::PALVO_PITCH_Z;
    bool canTouchNet = isBehindGoalLine && ball_pos.y < kNetHeight;
    for (auto& net : m_goal_coli_solver) {
        if (canTouchNet && (measuringPoint(*net) - ball_pos).length() < kNetReach) {
            net->SetEnabled(true);
            m_net_yure_ending = false;
            m_net_yure_ending_time = 0;
        } else if (net->enabled()) {
            if (!m_net_yure_ending) m_net_yure_ending = true;
            else if (m_net_yure_ending_time >= m_NET_YURE_DURATION) net->SetEnabled(false);
        }
    }
}

void StadiumController::EnableZevoriPlaySolver() {
    // Doesn't ask where the ball is. A later UpdateSolverActive() with the ball far away would
    // start the countdown for these nets, too.
    for (auto& net : m_goal_coli_solver) net->SetEnabled(true);
}

void StadiumController::ForceDisableSolver() {
    // The countdown is cleared as well, or the next one would start with time already used up.
    m_net_yure_ending = false;
    m_net_yure_ending_time = 0;
    for (auto& net : m_goal_coli_solver) net->SetEnabled(false);
}

void StudiumGoalnetReset::OnEnable() {
    // The search by name is done only while no controller is known; after that the handle is kept.
    if (!m_stadium_ctrl) {
        Node* root = Node::FindActive("root");
        if (root) m_stadium_ctrl = root->GetComponent<StadiumController>();
    }
    if (!m_stadium_ctrl) return;
    m_stadium_ctrl->ForceDisableSolver();  // a net that is switched off comes to rest
    m_stadium_ctrl->EnableZevoriPlaySolver();
}

void StadiumCameraInfo::SyncCamera(Camera& camera) const {
    camera.node().SetPosition(m_position);
    camera.node().SetEulerAngles(m_rotation);
    camera.fieldOfView = float(m_field_of_view);
}

void StadiumCameraInfo::SyncGrass(Material& grass) const {
    // Values for which the grass shader has no property are skipped.
    for (auto [name, value] : {std::pair{"_Near", m_grass_near}, {"_Far", m_grass_far}, {"_RimPower", m_grass_rim_power}})
        if (grass.HasProperty(name)) grass.SetFloat(name, value);
}

Ref<Texture> MatchBillboardTextureMaker::MakeBillboardTexture(
    const std::vector<Ref<Texture>>& LocalTexList, int img_count_x, int img_count_y) {
    // Each cell is as large as the widest and the tallest tile need. Smaller tiles aren't scaled:
    // they sit in the upper left corner of their cell.
    int width = 0, height = 0;
    for (auto& tile : LocalTexList) {
        if (!tile) continue;
        width = std::max(width, tile->width());
        height = std::max(height, tile->height());
    }
    // With no usable tile there is nothing to measure, so the caller gets null, which paper()
    // leaves out.
    if (!width || !height || img_count_x < 1 || img_count_y < 1) return nullptr;

    constexpr int kPixel = 4;  // bytes
    ptrdiff_t stride = ptrdiff_t(img_count_x) * width * kPixel;
    // Starts out as zeros, which remain wherever a tile is missing or smaller than its cell.
    std::vector<uint8_t> all(size_t(stride * img_count_y * height));
    // Tiles beyond the grid are ignored.
    int tiles = std::min(int(LocalTexList.size()), img_count_x * img_count_y);
    for (int i = 0; i < tiles; ++i) {
        auto& tile = LocalTexList[size_t(i)];
        std::vector<uint8_t> pixels = tile ? engine::Graphics::pixels(*tile) : std::vector<uint8_t>();
        if (pixels.empty()) continue;
        int column = i % img_count_x;
        int row = i / img_count_x;
        // With two columns of 256 by 128 pixels the stride is 2048 bytes. Tile 3 is in column 1,
        // row 1, so it begins at 2048 * 128 + 256 * 4 = 263168.
        auto cell = all.begin() + stride * row * height + ptrdiff_t(column) * width * kPixel;  // its upper left corner
        ptrdiff_t tileStride = ptrdiff_t(tile->width()) * kPixel;
        // Copied line by line, because a line of the tile is shorter than one of the whole
        // picture.
        for (int y = 0; y < tile->height(); ++y) std::copy_n(pixels.begin() + y * tileStride, tileStride, cell + y * stride);
    }

    auto made = Texture::fromPixels(img_count_x * width, img_count_y * height, all.data());
    made->repeats = true;
    return made;
}
