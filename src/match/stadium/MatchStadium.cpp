/*
 * Brings a stadium's model and pictures in as asset packages and fits them to the two teams in the
 * match header. SetStadiumName() settles the number and name on which the later steps depend,
 * LoadMatchStadium() builds the model and puts a StadiumController on its root, and DressStadium()
 * hands that controller the pictures. Calls about the crowd, boards and nets are mostly passed on
 * to it once it has been tested for. Package names collect in mLoaded, which UnloadStadium() works
 * off at the end.
 */
#include "match/stadium/MatchStadium.h"

#include "api/ColorDef.h"
#include "api/MasterTown.h"
#include "api/Replay.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/space/Camera.h"
#include "engine/space/Model.h"
#include "framework/ab/Manager.h"
#include "match/AbPackage.h"
#include "match/actors/MatchBall.h"
#include "match/effects/MatchEffect.h"
#include "matchcore/Pitch.h"
#include "model/ext/Lookups.h"
#include "ui/AbName.h"

using engine::Texture, RORUR::Ab::Manager;
using Team = Ref<Palvo::HttpRequest::SMpTeamInfo>;

namespace {

// Both the lowest number allowed and the stadium to fall back on.
constexpr int kFirstStadium = 100;

String nameOf(int stadium_id) { return Format::text("bg_stg_{0:D5}", stadium_id); }

// An unknown sponsor still yields a name, so the list of boards keeps its length and the places in
// SPONSOR_TEX stay right.
String boardOf(int sponsor_id) {
    auto sponsor = Palvo::HttpRequest::ExtGetSponsor(sponsor_id);
    return AbName::Match::MatchBillboardSponsorTex(sponsor ? sponsor->board_name : String());
}

// A missing team, or one without edited data, gets uniform color number 0.
Color colorOf(const Team& team) { return ColorDef::GetUniformColor(team && team->team_edit ? team->team_edit->uni_color1 : 0); }

// A repeated call finds the collider that is already on the node. Without a node the result is
// null, which SetBallColisionToSolver() accepts.
SphereCollider* colliderOn(Node* node) {
    if (!node) return nullptr;
    auto* collider = node->GetOrAddComponent<SphereCollider>();
    collider->radius = Pitch::kBallRadius;
    return collider;
}

// Adds one entry for each name, in the same order, because the callers pick pictures by position.
// Call it only once load() has finished for these names.
std::vector<Ref<Texture>> picturesOf(const Array<String>& names) {
    std::vector<Ref<Texture>> all;
    for (auto& name : names) all.push_back(Manager::LoadAsset<Texture>(name));
    return all;
}

}  // namespace

void MatchStadium::SetStadiumName(int stadium_id) {
    // Numbers below 100 are raised to it, so stageIndex() can't be negative. For example, 0
    // becomes 100 with index 0, while 301 stays, with index 2 and night.
    m_stadium_id = std::max(stadium_id, kFirstStadium);
    m_stadium_name = nameOf(m_stadium_id);

    // The numbers that end in 01 are those of stadiums at night.
    m_stadium_type = m_stadium_id % 100 == 1 ? Palvo::STADIUM_SHADER_TYPE::NIGHT : Palvo::STADIUM_SHADER_TYPE::DAY;
}

Routine MatchStadium::load(Array<String> names) {
    // Two teams may have the same sponsor. LoadAbPackages() loads its board once, so it is noted once, too.
    for (auto& name : names)
        if (!mLoaded.contains(name)) mLoaded.add(name);
    // The names are noted before this wait, so an unload that comes in the middle of it covers
    // them too.
    co_await LoadAbPackages(names);
}

Routine MatchStadium::LoadMatchStadium() {
    // The fallback goes through SetStadiumName() so that number, name and day or night change
    // together. Otherwise stageIndex() would look for the crowd of another stadium in this model.
    if (!Manager::GetData(m_stadium_name)) {
        logWarning("there is no stadium ", m_stadium_name);
        SetStadiumName(kFirstStadium);
    }
    Array<String> names = {m_stadium_name};
    co_await load(names);
    auto model = Manager::LoadAsset<engine::Model>(m_stadium_name);
    Node* root = model ? model->Instantiate(&node()) : nullptr;
    if (!root || root->name() != "root") co_return;  // by this name the nets find the controller
    if (Node* sun = root->Find("sun")) sun->AddComponent<Light>()->intensity = .9f;
    // StadiumController::OnCreate() gathers the cloths below the root, so the nets must have
    // theirs before the controller is added.
    for (auto* renderer : root->GetComponentsInChildren<MeshRenderer>())
        if (renderer->node().name().contains("goalnet")) renderer->node().AddComponent<Cloth>();
    m_stadium_ctrl = root->AddComponent<StadiumController>();
    m_grass = m_stadium_ctrl->GetStadiumGrass();
}

// From 86 the stands are FULL, from 41 to 85 MANY, and up to 40 FEW.
MatchStadium::AUDIENCE_TEX MatchStadium::DensityOf(int audience_density) {
    constexpr int kFull = 86, kMany = 41;  // percent of the seats
    return audience_density >= kFull ? FULL : audience_density >= kMany ? MANY : FEW;
}

Routine MatchStadium::DressStadium(Ref<Header> header) {
    // The files of the crowd are pictures of the people and of the seats, which are called "sheet".
    Array<String> crowd, boards;
    // A density of 60 is MANY, which is 1, so the files with 02 in their names are taken.
    int density = DensityOf(header->audience_density) + 1;  // as the files count it
    // SetAudienceTextures() reads these by index: people, their mask, seats, their mask.
    for (const char* form : {"tex_bg_cmn_audience_{0:D2}_alp.psd", "tex_bg_cmn_audience_{0:D2}_msk.psd",
             "tex_bg_cmn_sheet_{0:D2}_dif.psd", "tex_bg_cmn_sheet_{0:D2}_msk.psd"})
        crowd.add(Format::text(form, density));

    // In the order of SPONSOR_TEX.
    for (int logo = TAVLO_LOGO_1; logo <= TAVLO_LOGO_4; ++logo) boards.add(AbName::Match::MatchBillboardSponsorTex(logo));
    // A missing team counts as sponsor 0 instead of being left out, which would shift the boards
    // behind it.
    for (auto& team : {header->team_home, header->team_away}) boards.add(boardOf(team ? team->main_sponsor : 0));
    boards.add(boardOf(header->collabo_sponsor));

    co_await load(crowd);
    co_await load(boards);
    // Tested after both waits, so that it tells whether there is a controller now, not when the
    // dressing began.
    if (!m_stadium_ctrl) co_return;

    SetAudienceTextures(*header, picturesOf(crowd));
    SetBillboardTextures(*header, picturesOf(boards));
    m_stadium_ctrl->ScanBillboardAnim();
    // Sections that RepaperAudience() has given an AudienceAnim keep it here, so the one switched
    // on and off is also the one told to stand up.
    m_stadium_ctrl->ScanAudienceAnim(stageIndex());
}

void MatchStadium::SetAudienceTextures(const Header& header, const Pictures& pictures) {
    // Both teams share the same four pictures; only the color tells their fans apart.
    auto supportersOf = [&](const Team& team) {
        return StadiumController::Supporters{.audience = pictures[0],
            .audienceMask = pictures[1],
            .sheet = pictures[2],
            .sheetMask = pictures[3],
            .color = colorOf(team)};
    };
    // The fans of one team also fill the stands in the middle: those along the sides.
    constexpr int kHomeCrowd = 0;
    // Any value other than 0 gives the middle to the away team.
    bool isMiddleHome = header.audience_homeaway == kHomeCrowd;
    m_stadium_ctrl->RepaperAudience(stageIndex(), supportersOf(header.team_home), supportersOf(header.team_away), isMiddleHome);
}

void MatchStadium::SetBillboardTextures(const Header& header, const Pictures& pictures) {
    // Needs the picture as well as the number, or the logos would give way to an empty tile.
    bool collaborates = header.collabo_sponsor > 0 && pictures[SPONSOR_COLLABO];

    // Four boards make one picture: a sponsor beside a logo, and below them another such pair.
    constexpr int kColumns = 2, kRows = 2;
    // The tiles are listed row by row. The first picture has the home sponsor and logo 1 above the
    // away sponsor and logo 2; the second swaps the sponsors, so both are seen whichever picture
    // is up. A collaboration takes the place of the logos, not of the sponsors.
    auto compose = [&](SPONSOR_TEX first, SPONSOR_TEX logo, SPONSOR_TEX second, SPONSOR_TEX otherLogo) {
        if (collaborates) logo = otherLogo = SPONSOR_COLLABO;
        return MatchBillboardTextureMaker::MakeBillboardTexture(
            {pictures[first], pictures[logo], pictures[second], pictures[otherLogo]}, kColumns, kRows);
    };
    m_stadium_ctrl->RepaperBillBoard(compose(SPONSOR_HOME, TAVLO_LOGO_1, SPONSOR_AWAY, TAVLO_LOGO_2),
        compose(SPONSOR_AWAY, TAVLO_LOGO_3, SPONSOR_HOME, TAVLO_LOGO_4), stageIndex());
}

void MatchStadium::SetMatchBallToStadiumCloth(MatchBall* ball) {
    // Without a ball both colliders are null, which leaves the nets with nothing to push them.
    SetZevoriBallToStadiumCloth(ball ? ball->m_trans_ball_model.get() : nullptr, ball);
}

void MatchStadium::SetZevoriBallToStadiumCloth(Node* scene_ball, MatchBall* ball) {
    if (m_stadium_ctrl)
        m_stadium_ctrl->SetBallColisionToSolver(
            {colliderOn(scene_ball)}, colliderOn(ball ? ball->m_latest_ball_coli.get() : nullptr));
}

void MatchStadium::ShowPitchOnly() {
    Node* pitch = node().FindBelow("bg_cmn_pitch_00");
    // If the pitch isn't found, nothing is hidden. Only the renderers are switched off, so the
    // nodes and their other components remain.
    for (auto* renderer : node().GetComponentsInChildren<MeshRenderer>(Node::kWithInactive))
        if (pitch && !renderer->node().isBelow(*pitch)) renderer->SetEnabled(false);
}

void MatchStadium::SetActiveStadiumAnim(bool isActive) {
    // Reaches just the parts that the two scans in DressStadium() have collected.
    if (!m_stadium_ctrl) return;
    m_stadium_ctrl->SetActiveBillboardAnim(isActive);
    m_stadium_ctrl->SetActiveAudienceAnim(isActive);
}

void MatchStadium::SetEnableStadiumAnim(bool isEnable) {
    // Searches the nodes instead of asking the controller, so it needs no scan before it.
    for (auto* anim : node().GetComponentsInChildren<AudienceAnim>(Node::kWithInactive)) anim->SetEnabled(isEnable);
}

// Leaves the other team's fans as they are; AudienceSitdown() is what brings both back.
void MatchStadium::AudienceStandup(MTC_TEAM_SIDE side) {
    if (m_stadium_ctrl && side == MTC_TEAM_SIDE_HOME) m_stadium_ctrl->StandupAudienceHm();
    if (m_stadium_ctrl && side == MTC_TEAM_SIDE_AWAY) m_stadium_ctrl->StandupAudienceAw();
}

void MatchStadium::AudienceSitdown() {
    if (!m_stadium_ctrl) return;
    m_stadium_ctrl->SitdownAudienceHm();
    m_stadium_ctrl->SitdownAudienceAw();
}

void MatchStadium::ResetStadium3DEffs() {
    MatchEffect::DestroyAllInstancesFromList(MatchEffect::ALL);
    if (m_stadium_ctrl) m_stadium_ctrl->ForceDisableSolver();
}

void MatchStadium::UnloadStadium() {
    // The list is emptied before the loop, so OnDestroy() after an explicit unload doesn't release
    // the packages twice.
    for (auto& name : std::exchange(mLoaded, {})) UnloadAbPackage(name);
    m_grass = nullptr;
    if (!m_stadium_ctrl) return;
    m_stadium_ctrl->DestoryBillboardtex();
    m_stadium_ctrl->node().Destroy();
}
