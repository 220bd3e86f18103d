#pragma once

#include "match/actors/MatchHumanModelUtil.h"
#include "matchcore/Codes.h"

#include <array>

class MatchBall;
class MatchManager_Core;
class MatchPlayer;
struct PLAYER_DATA;

namespace Palvo::HttpRequest {
struct SMpMatchHeader;
}

// Everybody who is seen in a 3D match, and the ball: loads them, dresses them and changes them when the line-up does.
// All models stand below its node.
class MatchCast : public Component {
public:
    using Header = Palvo::HttpRequest::SMpMatchHeader;

    // The next three are called in this order, once the core knows the teams.
    void Init(MatchManager_Core& match, const Ref<Header>& header, Palvo::STADIUM_SHADER_TYPE stadium_type);
    Routine PrepareModelMaterials();
    Routine LoadMatchModels();

    MatchPlayer* player(MTC_TEAM_SIDE side, int ridx) const;  // nullptr outside the eleven
    MatchBall* ball() const { return m_ball.get(); }
    MatchUmpire* umpire() const { return m_umpire_model.get(); }
    MatchPlayer* extra() const { return m_extra_model.get(); }  // plays the substitute in his scene

    // Makes the model look like that player of the squad.
    void SetPlayerModel(MatchPlayer* model, MTC_TEAM_SIDE side, int pidx, bool is_gk);
    void TransformPlayerModelToGKUniform(MTC_TEAM_SIDE side, int ridx);
    // Players and ball. The referee and the extra player are only seen in staged scenes, which show them themselves.
    void SetAllModelActive(bool isActive);
    void ClearAllModelFlip();  // lets no motion be mirrored any more

private:
    static constexpr int kSkins = 7;
    Array<String> modelNames() const;
    MatchLook lookOf(const PLAYER_DATA& data, bool is_gk) const;
    void giveSkin(MatchLook& look, int color) const;
    template <class T>
    T* makeModel(const String& name);
    void Init_BallModel();
    void Init_PlayerModel(MTC_TEAM_SIDE side, int ridx);
    void Init_UmpireModel();

    MatchManager_Core* mMatch = nullptr;
    Ref<Header> mHeader;
    Palvo::STADIUM_SHADER_TYPE m_stadium_type = Palvo::STADIUM_SHADER_TYPE::DAY;  // how the models are lit
    Ref<Material> m_skin_materials[kSkins], m_face_materials[kSkins];
    Ref<Palvo::KitMaterials> mKits[2][2];  // for each team: the kit of its field players, and that of its keeper

    std::array<std::array<Handle<MatchPlayer>, 11>, 2> m_player_model;
    Handle<MatchBall> m_ball;
    Handle<MatchUmpire> m_umpire_model;
    Handle<MatchPlayer> m_extra_model;
};
