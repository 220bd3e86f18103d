#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"
#include "match/cutscene/MatchEventActorAssign.h"
#include "match/director/MatchPlans.h"
#include "matchcore/SceneActors.h"

#include <optional>

class Camera;
class MatchCast;
class MatchManager;
class MatchSoundController;
class MatchStadium;
class MatchUIController;
class MEventScenePlayer;
struct PLAYER_DATA;
struct TEAM_DATA;

// The staged scenes of a 3D match: which one is shown when, with whom, and what the HUD says meanwhile. Requests wait in a
// playlist; the match is held while one plays. No scene changes how the match goes on.
class MatchEventScenes : public Component {
public:
    // The scene with the lowest type plays first.
    enum EVENT_TYPE { INVALID, MATCH_START, GOAL, INJURY, CARD, SUBSTITUTION, MATCH_END };
    struct EventScenePlayList {  // one entry of the playlist
        EVENT_TYPE type = INVALID;
        int req_scene = 0;
        Callback<> on_start, on_end;    // on_start assigns the actors
        std::optional<Vec3> scene_pos;  // where it is played; without it, the scene has a place of its own
    };

    void Init(MatchManager& match, MatchCast& cast, MatchStadium& stadium, MatchUIController& hud, MatchSoundController& sound);
    Routine DownloadScenes();  // fetches all that this match may need; call it once MatchCast has its models
    MEventScenePlayer& scenePlayer() const { return *m_scene_player; }

    void RequestScenePlay(const EventScenePlayList& request);
    bool IsRequestingScenePlay() const { return !m_event_scene_playlist.empty(); }
    Routine PlayEventScene();  // plays the first scene of the playlist
    void SkipScene();
    Callback<> m_OnPlayEventSceneEnd;  // called once, after the next scene
    Callback<Camera*> onCamera;        // gets the camera of the scene, and nullptr when the usual one takes over again
    Callback<> onBegin;                // called when a scene of the playlist begins

    // All functions with `on_finish` call it when their scene is over, or at once when there is none.

    // ---- MatchEventScenes.cpp: before the kick-off, and goals. The functions above are in that file too.
    void StartEnterEventScene();  // plays the entrance, both line-ups and the face-off; then the match starts
    void RequestGoalScenePlay(const MTC_OutOfPlayInfo& goal, const Callback<>& on_finish);

    // ---- StoppageScenes.cpp: injuries, cards and substitutions
    void PlayInjurySceneIfExist(const MTC_OutOfPlayInfo& foul, const Callback<>& on_finish);
    void PlayCardSceneIfExist(const MTC_OutOfPlayInfo& foul, const Callback<>& on_finish);
    // Changes the line-up and the models. Within a half, a scene shows the change; at its beginning there is none.
    void execChangePlayerIfExist(int step, bool isWithinHalf, const Callback<>& on_finish);

    // ---- EndScenes.cpp: after the last whistle
    Routine EndPerformance();      // shows the joy or the sorrow of the user's team
    Routine WinningPerformance();  // shows the trophy until the user goes on

    // Returns one of the scorer's own scenes, or 0. `draw` is the lot that decides, from 0 to 100.
    static int DrawGoalPerformance(const PLAYER_DATA& scorer, float draw);
    static int GetDefaultGoalScene(int step, bool isBehind);  // `isBehind`: the scorer's team is behind even after this goal
    // Returns the places of six who are still on the pitch. Without a team, these are the first six.
    static std::array<int, 6> SelectEndScenePlayer(const TEAM_DATA* team);

private:
    using Role = SCENE_ACTORTYPE_ID;
    void OnBeforePlayEventScene();
    void AssignSceneActor(Role role, MTC_TEAM_SIDE side, int ridx);
    void AssignSceneActor(Role role, const MatchEventActorAssign::SelectionData* selection);
    // Gives these roles to the first of the eleven.
    void AssignSceneActors(std::initializer_list<Role> roles, MTC_TEAM_SIDE side);
    void AssignPlayerToScene(int scene_id, const MTC_MatchPlayerIndex& main);  // gives all roles; the scene is about `main`
    MTC_TEAM_SIDE teamOf(const MTC_MatchPlayerIndex& player) const;
    int chooseGoalScene(const MTC_OutOfPlayInfo& goal);

    void ShowLineUp(MTC_TEAM_SIDE side);
    void ShowFaceOff();

    bool comesOnAsKeeper(const SubstitutionDetail& change) const;
    // A koutai is a substitution. The first of these lists them on the HUD, the second carries them out.
    void OnBeforeKoutaiEvent(const SubstitutionHistStep& changes);
    void OnFinishKoutaiEvent(const SubstitutionHistStep& changes, int step, const Callback<>& on_finish);
    void InstConfetti();

    MatchManager* mMatch = nullptr;
    Handle<MatchCast> mCast;
    Handle<MatchStadium> mStadium;
    Handle<MatchUIController> mHud;
    Handle<MatchSoundController> mSound;
    Handle<MEventScenePlayer> m_scene_player;
    std::vector<EventScenePlayList> m_event_scene_playlist;
};
