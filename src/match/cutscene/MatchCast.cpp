#include "match/cutscene/MatchCast.h"

#include "api/GameDef.h"
#include "api/Kit.h"
#include "api/Replay.h"
#include "chara3d/PhotoHead.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/space/Model.h"
#include "framework/InstanciateAsync.h"
#include "framework/ab/Manager.h"
#include "match/AbPackage.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchPlayer.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/Pitch.h"
#include "model/UniformSetting.h"
#include "ui/AbName.h"

using namespace Palvo;
using namespace Palvo::HttpRequest;
using RORUR::Ab::Manager;

namespace {

constexpr const char* kBall = "ch_cmn_ball_00.prefab";
constexpr Vec3 kOutOfSight = {-100, -100, -100};  // where models are until they are drawn for the first time
constexpr MTC_TEAM_SIDE kSides[] = {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY};

// Stands in for a photo-made player whose head is not on this device.
constexpr int kMobBody = 1000000, kMobFace = 1100000300, kMobHair = 4200600, kMobSkin = 1, kMobHairColor = 7;
constexpr int kNoAccessory = 0;

Figure::Parts partsOf(int body, int face, int hair, int acce) {
    String hairName = hair < 1 ? String("") : AbName::Model::Hair(hair);  // below 1: no hair
    return {AbName::Model::Body(body), AbName::Model::Face(face), hairName, AbName::ModelEdit::Acce(acce)};
}

Figure::Parts partsOf(const PLAYER_DATA& data) {
    // Only players who were made from a photo wear accessories.
    if (data.data_type != GameDef::PLAYER_DATA_TYPE_EDIT)
        return partsOf(data.body_model_id, data.face_model_id, data.hair_model_id, kNoAccessory);

    // The player's own head will take the place of this face.
    return {AbName::Model::Body(data.body_model_id), AbName::Model::Face(kMobFace), AbName::ModelEdit::Hair(data.hair_model_id),
        AbName::ModelEdit::Acce(data.acce_model_id)};
}

Ref<UniformSetting> kitOf(const Ref<SMpTeamInfo>& team, MTC_TEAM_SIDE side, bool is_gk) {
    constexpr int kAwaySide = 2;
    if (!team || !team->team_edit) return UniformSetting::Home();  // a side without a record of its looks wears the default kit

    // A replay has a record of its own for a club's looks, with the same fields.
    auto edit = New<SSvTeamEditInfo>();
    copySameFields(*team->team_edit, *edit);
    bool isFromPack = edit->uni_pack_id > 0;  // such a kit says itself which of the two it is
    bool isHome = isFromPack ? edit->uni_pack_side != kAwaySide : side == MTC_TEAM_SIDE_HOME;
    return New<UniformSetting>(isHome, edit, team->main_sponsor, is_gk);
}

}  // namespace

void MatchCast::Init(MatchManager_Core& match, const Ref<Header>& header, STADIUM_SHADER_TYPE stadium_type) {
    mMatch = &match;
    mHeader = header;
    m_stadium_type = stadium_type;
}

// ---- Materials

Routine MatchCast::PrepareModelMaterials() {
    Ref<UniformSetting> kits[2][2];
    Array<String> names(0);
    for (auto side : kSides) {
        auto& team = side == MTC_TEAM_SIDE_HOME ? mHeader->team_home : mHeader->team_away;
        for (bool is_gk : {false, true}) {
            auto& kit = kits[side][is_gk];
            kit = kitOf(team, side, is_gk);
            // Between them, the numbers 1 to 10 have every digit, so these are the pictures for all numbers.
            for (int number = 1; number <= 10; ++number)
                for (auto& name : KitMaterials::BundleNames(*kit, number)) names.add(name);
        }
    }
    for (int color = 0; color < kSkins; ++color) {
        names.add(AbName::Model::SkinMat(color));
        names.add(AbName::Model::FaceMat(color));
    }
    co_await LoadAbPackages(names);

    // Copies, since they are lit for this stadium, and other screens use the same materials.
    auto own = [](const String& name) {
        auto common = Manager::LoadAsset<Material>(name);
        return common ? common->Copy() : nullptr;
    };
    for (int color = 0; color < kSkins; ++color) {
        m_skin_materials[color] = own(AbName::Model::SkinMat(color));
        m_face_materials[color] = own(AbName::Model::FaceMat(color));
    }
    for (auto side : kSides)
        for (bool is_gk : {false, true}) mKits[side][is_gk] = New<KitMaterials>(kits[side][is_gk], m_stadium_type);
}

void MatchCast::giveSkin(MatchLook& look, int color) const {
    if (uint32_t(color) >= kSkins) return;
    look.skin = m_skin_materials[color];
    look.face = m_face_materials[color];
}

MatchLook MatchCast::lookOf(const PLAYER_DATA& data, bool is_gk) const {
    bool isPhoto = data.data_type == GameDef::PLAYER_DATA_TYPE_EDIT;
    MatchLook look{.parts = partsOf(data),
        .kit = mKits[data.team_side][is_gk],
        .hair_color = data.hair_color_id,
        .uniform_number = data.uni_num,
        .light = m_stadium_type};
    giveSkin(look, data.body_color_id);

    if (isPhoto) {
        auto head = New<Base::PhotoVantu::Head>();
        if (head->Load(data.uniq_id)) look.parts.head = head->GetModel();
    }
    if (isPhoto && !look.parts.head) {
        logWarning("MatchHumanModelUtil::LoadAndInstModel_Head : photovanto head texture not exist!\n");
        look.parts = partsOf(kMobBody, kMobFace, kMobHair, kNoAccessory);
        look.hair_color = kMobHairColor;
        giveSkin(look, kMobSkin);
    }

    look.parts.isGK = is_gk;
    return look;
}

// ---- Models

Array<String> MatchCast::modelNames() const {
    // The default models stand in for those that are missing.
    using Human = MatchHumanModelUtil;
    Array<String> names = {kBall, Human::s_DEFAULT_BODY_MODEL, Human::s_DEFAULT_HEAD_MODEL, Human::s_DEFAULT_HAIR_MODEL,
        MatchUmpire::kBody, MatchUmpire::kFace, MatchUmpire::kHair};
    auto add = [&](const Figure::Parts& parts) {
        for (auto& name : {parts.body, parts.face, parts.hair, parts.acce}) names.add(name);
    };
    add(partsOf(kMobBody, kMobFace, kMobHair, kNoAccessory));
    for (auto side : kSides)
        for (auto& data : mMatch->GetTeamData(side)->pldata) {
            bool isTaken = data.team_side == side;  // a place that nobody has is on no side
            if (isTaken) add(partsOf(data));
        }
    return names;
}

Routine MatchCast::LoadMatchModels() {
    co_await LoadAbPackages(modelNames());
    Init_BallModel();

    // A few models are made in each frame, so that the picture doesn't stand still.
    for (auto side : kSides)
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx)
            InstanciateAsyncManager::InstanciateRequest(bind(this, [this, side, ridx] { Init_PlayerModel(side, ridx); }));
    InstanciateAsyncManager::InstanciateRequest(bind(this, &MatchCast::Init_UmpireModel));
    co_await until(InstanciateAsyncManager::IsInstanciateAllEnded);

    m_extra_model = makeModel<MatchPlayer>("Player_Extra");  // it gets its body in a staged scene
}

template <class T>
T* MatchCast::makeModel(const String& name) {
    auto* model = Node::Create(name, &node())->AddComponent<T>();
    model->m_match_mng = mMatch;
    model->node().SetLocalPosition(kOutOfSight);
    return model;
}

void MatchCast::Init_BallModel() {
    m_ball = makeModel<MatchBall>("Match_Ball");
    m_ball->SetBallModel(kBall);
    m_ball->InitializeBall();
    m_ball->node().SetLocalPosition({0, Pitch::kBallRadius, 0});  // before kick-off, the camera looks at it
}

// An empty slot gets a model too, which stays without a body.
void MatchCast::Init_PlayerModel(MTC_TEAM_SIDE side, int ridx) {
    auto* model = makeModel<MatchPlayer>(Format::text("Player_team[{0}]_idx[{1}]", int(side), ridx));
    m_player_model[side][size_t(ridx)] = model;
    bool isKeeper = ridx == 0;  // when the match begins
    if (auto* data = mMatch->GetPlayerData_Ridx(side, ridx)) model->InitializeHumanModel(lookOf(*data, isKeeper));
}

void MatchCast::Init_UmpireModel() {
    constexpr int kUmpireSkin = 2;  // the colour of his face

    // He needs no kit, since his body comes with one.
    MatchLook look{.parts = {MatchUmpire::kBody, MatchUmpire::kFace, MatchUmpire::kHair, ""}, .light = m_stadium_type};
    giveSkin(look, kUmpireSkin);
    m_umpire_model = makeModel<MatchUmpire>("Match_Umpire");
    m_umpire_model->InitializeHumanModel(look);
    SetModelActive(umpire(), false);
}

MatchPlayer* MatchCast::player(MTC_TEAM_SIDE side, int ridx) const {
    return uint32_t(side) < 2 && uint32_t(ridx) < TEAM_DATA::kRegulars ? m_player_model[side][size_t(ridx)].get() : nullptr;
}

void MatchCast::SetPlayerModel(MatchPlayer* model, MTC_TEAM_SIDE side, int pidx, bool is_gk) {
    if (!model || uint32_t(side) >= 2 || uint32_t(pidx) >= TEAM_DATA::kPlayers) return;
    if (auto* data = mMatch->GetPlayerData_Pidx(side, pidx)) model->InitializeHumanModel(lookOf(*data, is_gk));
    else logWarning("player work data(pidx==", pidx, ") is null!\n");
}

void MatchCast::TransformPlayerModelToGKUniform(MTC_TEAM_SIDE side, int ridx) {
    constexpr bool kIsKeeper = true;
    if (auto* model = player(side, ridx)) model->ChangeUniform(mKits[side][kIsKeeper], kIsKeeper);
}

void MatchCast::SetAllModelActive(bool isActive) {
    for (auto& team : m_player_model)
        for (auto& model : team) SetModelActive(model.get(), isActive);
    SetModelActive(m_ball.get(), isActive);
    SetModelActive(m_umpire_model.get(), false);
    SetModelActive(m_extra_model.get(), false);
}

void MatchCast::ClearAllModelFlip() {
    for (auto& team : m_player_model)
        for (auto& model : team)
            if (model) model->setMotionFlip(false);
    if (m_ball) m_ball->setMotionFlip(false);
}
