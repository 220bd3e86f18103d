#pragma once

#include "chara3d/Figure.h"
#include "chara3d/KitMaterials.h"
#include "match/actors/MatchModelUtil.h"

// How somebody on the pitch looks. Kit, skin and face are shared with everybody who has the same.
struct MatchLook {
    Palvo::Figure::Parts parts;
    Ref<Palvo::KitMaterials> kit;
    Ref<Material> skin, face;
    int hair_color = 0;       // 0 for the colour that the picture of the hair has
    int uniform_number = -1;  // -1 for none
    Palvo::STADIUM_SHADER_TYPE light = Palvo::STADIUM_SHADER_TYPE::DAY;

    void applyTo(Palvo::Figure& figure) const;  // changes all but the skeleton
};

// A player or the referee: put together from loaded models, dressed, and drawn with as much detail as his size asks for.
class MatchHumanModelUtil : public MatchModelUtil {
public:
    static constexpr const char *s_DEFAULT_BODY_MODEL = "ch_bdy_1000000.prefab",
                                *s_DEFAULT_HEAD_MODEL = "ch_fce_1000004501.prefab",
                                *s_DEFAULT_HAIR_MODEL = "ch_hir_0000100.prefab";
    static inline bool m_is_scene_playing = false;  // during a staged scene, everybody keeps his level of detail

    // Makes him somebody, or somebody else on the same skeleton. A part that isn't loaded gives way to the default one.
    void InitializeHumanModel(const MatchLook& look);
    void ChangeUniform(const Ref<Palvo::KitMaterials>& kit, bool is_gk);
    void SetLODLevel(int level);

    const MatchLook& look() const { return mLook; }
    Palvo::Figure& figure() const { return *mFigure; }
    Node* bip() const { return m_bip.get(); }  // his hips, below which all other bones hang
    Vec3 GetBipPos() const;

    void OnCreate() override;
    void OnLateFrame() override;

private:
    void InitSkeleton();
    MatchLook mLook;
    Handle<Palvo::Figure> mFigure;
    Handle<Node> m_bip;
};

class MatchUmpire : public MatchHumanModelUtil {
public:
    static constexpr const char *kBody = "ch_bdy_umpire.prefab", *kFace = "ch_fce_umpire.prefab", *kHair = "ch_hir_umpire.prefab";
};
