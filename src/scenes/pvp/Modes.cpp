#include "scenes/pvp/Modes.h"

#include "api/MatchTeam.h"
#include "shell/scene/Base.h"
#include "ui/AbName.h"
#include "ui/Background.h"

namespace Palvo::Scenes::MatchPvP {
namespace {

using D = OrganizationTop::DisplayMode;

constexpr int kOnlyDeck = 1;  // the number of a team's deck where others see only one

struct Kind {
    SceneMode mode;
    const char* music;       // none: that of the clubhouse
    String (*background)();  // none: that of the screen
    D own, other;
    D entrant = other;
};

// clang-format off
constexpr Kind kKinds[] = {
    // mode                       music                background                          own team              other team             in a bracket
    {SceneMode::PvPArena,         AbName::BGM::PvP,    nullptr,                            D::PvP,               D::PvPEnemy},
    {SceneMode::PvPCSQualifyPre,  AbName::BGM::PvP,    nullptr,                            D::PvPCSQualify,      D::PvPCSQualifyEnemy},
    {SceneMode::PvPCSQualifyLast, AbName::BGM::TROVEX, nullptr,                            D::PvPCSQualify,      D::PvPCSQualifyEnemy},
    {SceneMode::PvPFriend,        nullptr,             AbName::FriendMatch::FriendMatchBG, D::PvP,               D::PvPFriendEnemy},
    {SceneMode::PvPEventCCT,      nullptr,             AbName::EventCCT::BG,               D::PvPEventCCTPlayer, D::PvPEventCCTEnemy},
    {SceneMode::PvPRoom,          nullptr,             AbName::RoomMatch::RoomMatchBG,     D::PvPRoomRegister,   D::PvPRoomResult},
    {SceneMode::PvPCSSupport,     AbName::BGM::TROVEX, nullptr,                            D::PvPCSFinal,        D::PvPCSSupport, D::PvPCSSupportTournament},
    {SceneMode::PvPCSWatch,       AbName::BGM::TROVEX, nullptr,                            D::PvPCSFinal,        D::PvPCSWatch,   D::PvPCSFinalTournament},
    {SceneMode::PvPCSPlayoff,     AbName::BGM::TROVEX, nullptr,                            D::PvPCSFinal,        D::PvPCSWatch,   D::PvPCSFinalTournament},
};
// clang-format on

// Any other mode is shown as the arena.
const Kind& kindOf(SceneMode mode) {
    auto* kind = std::ranges::find(kKinds, mode, &Kind::mode);
    return kind == std::end(kKinds) ? kKinds[0] : *kind;
}

LineUp lineUp(SceneMode mode, D display) {
    auto team = New<OrganizationTop::Builder>();
    team->mSceneMode = mode;
    team->mMode = display;
    return team;
}

}  // namespace

String MusicOf(SceneMode mode, bool isTrovexExtend) {
    const char* music = isTrovexExtend ? AbName::BGM::PvP : kindOf(mode).music;
    return music ? String(music) : AbName::BGM::MainFromClubHouse();
}

void SetBackground(Palvo::Scene::Base& scene, SceneMode mode) {
    // Also the usual one is asked for here: a match in 3D takes it away, and the fade to the result doesn't bring it back.
    auto background = kindOf(mode).background;
    scene.SetSceneBG(background ? background() : Base::BG::Manager::pictureOf(scene.sceneId->name));
}

LineUp OwnTeamOf(SceneMode mode) { return lineUp(mode, kindOf(mode).own); }

LineUp OpponentOf(SceneMode mode, const HttpRequest::SSvMatchTeam& team, int graphType) {
    auto shown = lineUp(mode, kindOf(mode).other);
    shown->mIsNpc = team.is_npc == 1;
    shown->mNpcTeamId = team.npc_team_id;
    shown->mNbpTeamName = team.name;
    shown->mActiveDeckChange = IsWatched(mode) ? kOnlyDeck : team.deck_index;
    shown->mGraphType = graphType;
    return shown;
}

LineUp EntrantOf(SceneMode mode, const HttpRequest::SSvMatchJoinTeam& team) {
    auto shown = lineUp(mode, kindOf(mode).entrant);
    shown->mIsNpc = team.is_npc == 1;
    shown->mIsOwn = team.is_own == 1;
    shown->mNpcTeamId = team.is_npc == 1 ? team.npc_team_id : team.pc_user_id;  // the field serves for users, too
    shown->mNbpTeamName = team.team_name;
    shown->mActiveDeckChange = kOnlyDeck;
    return shown;
}

}  // namespace Palvo::Scenes::MatchPvP
