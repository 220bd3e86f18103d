/*
 * Builds a person from a MatchLook and keeps his level of detail and his shadow up to date.
 * InitializeHumanModel() replaces missing parts, dresses the figure and, until a skeleton is
 * found, looks for one and ties the animation and the shadow to it. From then on the hips tell
 * where he is.
 */
#include "match/actors/MatchHumanModelUtil.h"

#include "chara3d/CharaModelBinder.h"
#include "engine/space/Model.h"
#include "framework/ab/Manager.h"
#include "match/actors/MatchLodCtrl.h"

using Palvo::Figure;

// If the screen shows 10 m of height where he stands, he takes 1.2 / 10 = .12 of it, which is LOD1
// in the table for high-end devices.
constexpr float kLodHeight = 1.2f;     // metres; how much of the screen they take decides about the level of detail
constexpr float kShadowRadius = .45f;  // metres

static void fallBack(String& name, const char* usual) {
    // An empty name stays empty; only a named model that can't be had is replaced.
    if (!name.empty() && !RORUR::Ab::Manager::LoadAsset<engine::Model>(name)) name = usual;
}

void MatchLook::applyTo(Figure& figure) const {
    figure.Change(parts);
    figure.SetHairColor(hair_color);
    figure.SetSkin(skin, face);
    figure.SetLight(light);
    if (kit) figure.Wear(*kit, uniform_number);
}

void MatchHumanModelUtil::OnCreate() {
    CreateShadow(kShadowRadius);
    mFigure = node().AddComponent<Figure>();
}

void MatchHumanModelUtil::InitializeHumanModel(const MatchLook& look) {
    mLook = look;
    fallBack(mLook.parts.body, s_DEFAULT_BODY_MODEL);
    fallBack(mLook.parts.face, s_DEFAULT_HEAD_MODEL);
    fallBack(mLook.parts.hair, s_DEFAULT_HAIR_MODEL);
    mLook.applyTo(*mFigure);
    if (!m_bip) InitSkeleton();
    // Somebody new on the same skeleton must not go on with the motion of the one before.
    resetMotion();
}

void MatchHumanModelUtil::InitSkeleton() {
    m_bip = ModelExtensions::GetPlayerBip(mFigure->Body());
    if (!m_bip) return;

    // The shadow that the body brings along gives way to MatchShadow, which follows the hips.
    if (Node* shadow = mFigure->Body()->Find("shadow")) shadow->DestroyNow();
    SetModelAnim(mFigure->Body());
    Shadow()->SetTgtPos(m_bip.get());
}

void MatchHumanModelUtil::ChangeUniform(const Ref<Palvo::KitMaterials>& kit, bool is_gk) {
    mLook.kit = kit;
    mLook.parts.isGK = is_gk;
    mFigure->SetGloves(is_gk);
    if (kit) mFigure->Wear(*kit, mLook.uniform_number);
}

void MatchHumanModelUtil::SetLODLevel(int level) {
    if (level != mFigure->level()) mFigure->ShowLevel(level);
}

Vec3 MatchHumanModelUtil::GetBipPos() const { return m_bip ? m_bip->position() : node().position(); }

void MatchHumanModelUtil::OnLateFrame() {
    // Measured at the hips, since in a scene the clip may carry the body metres away from its
    // node.
    if (!m_is_scene_playing) SetLODLevel(MatchLodCtrl::GetLevel(GetBipPos(), kLodHeight));
    Shadow()->UpdateShadowDraw();
}
