#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "engine/space/Motion.h"
#include "match/cutscene/SceneProps.h"

#include <list>
#include <optional>

class Camera;
class MatchModelUtil;

// Plays a staged scene on the match's own models: entrance, goal, card, substitution, the end. It chooses neither the scene
// nor the players: for each scene its owner calls AssignSceneActor(), then LoadScene() and PlayScene().
class MEventScenePlayer : public Component {
public:
    using Role = SCENE_ACTORTYPE_ID;
    enum EXEC_STATE { INIT, DOWNLOADING, DL_OK, READY, PLAYING };  // READY: a scene is loaded
    static constexpr const char* kMotionPackage = "ch_bdy_basemodel_sc";
    static constexpr const char* kConfetti = "eff_match_confetti.prefab";

    Routine DownloadScene();  // fetches what all scenes share; a scene does without what can't be fetched

    void AssignSceneActor(Role role, MatchModelUtil* model);
    void ClearSceneActors();                               // sends the players away; referee and ball stay
    const SceneActorAssign* GetSceneSettings(int scn_id);  // nullptr when there is no such scene

    void LoadScene(int scn_id);
    void PlayScene(const Callback<>& on_finish = {});        // the trophy scene loops, and never finishes
    void SetScenePosition(float x, float z, float rot = 0);  // metres on the pitch; degrees
    void SetSkip();   // ends the scene with the next frame; the trophy scene goes on to its loop
    void StopPlay();  // the scene stays loaded, and its callback is not called
    void UnloadScene();

    EXEC_STATE state() const { return m_state; }
    int sceneId() const { return m_current_scn_assign.scene_id; }
    float playTime() const { return m_current_playtime; }
    MatchModelUtil* actor(Role role) const { return m_actors[size_t(role)].model.get(); }
    Camera& camera() const { return *m_scene_camera; }

    int m_play_speed = 1;
    bool m_pause_flag = false;
    String m_trophy_name;

    // For a viewer of scenes.
    bool m_dbg_player_flag = false;      // a scene that ends begins again, and calls back each time
    bool m_is_end_winning_play = false;  // the trophy scene rests at its end

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    struct EventSceneActor {
        Handle<MatchModelUtil> model;
        Ref<engine::Motion> clip, face_clip;
        bool was_active = false;     // when the scene began
        std::list<SceneHand> hands;  // no vector, since a SceneHand can't be moved
    };
    void LoadActor(Role role);
    void LoadCeremony();
    float AddMotionClip();  // shows the actors, and returns how many seconds the scene lasts
    void SampleAnim();
    void SetBallRotationActive(bool is_active);
    void SampleCamera();
    void RemoveMotionClip();

    EXEC_STATE m_state = INIT;
    std::array<EventSceneActor, size_t(Role::NUM)> m_actors;
    SceneActorAssign m_current_scn_assign;
    std::list<SceneActorAssign> mSettings;  // for each scene that was asked for; a list, since pointers into it must stay valid
    std::optional<SceneCards> m_cards;
    Handle<Node> mStage, m_trophy_obj, m_stairs_obj;  // the camera and the stairs stand on the stage
    Handle<Camera> m_scene_camera;
    float m_current_playtime = 0;  // seconds
    float m_max_playtime = 0;      // seconds that the scene lasts
    bool m_stop_cam = false;       // whether the camera rests while the people go on
    Callback<> m_on_finish;
};
