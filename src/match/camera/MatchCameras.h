#pragma once

#include "engine/Callback.h"
#include "engine/space/Material.h"
#include "match/camera/CameraSet.h"
#include "match/camera/Trackers.h"
#include "matchcore/Codes.h"

class MatchManager;
class MatchUIController;

// The vision mixer of a 3D match: says which camera is live, and what all of them follow. The cameras stand below its node.
class MatchCameras : public Component {
public:
    // Also the priorities of requests: one that is lower than the present mode changes nothing.
    enum MatchCameraSystemMode : int { DynamicCamera, ConstantCamera, UnchangeableCamera };

    void Init(MatchManager& match, MatchUIController& hud);  // makes the cameras; the default one is live

    void RequestCameraChange(int priority, CAMERA_TYPE target);
    void ExecCameraChange(CAMERA_TYPE target);                                          // whatever the mode
    void ChangeCameraSystemMode(MatchCameraSystemMode mode, CAMERA_TYPE default_type);  // also asks for the new default camera
    void RequestCameraChange_HistoryFirst();                                            // when the match begins
    void RequestCameraChange_History();                                                 // when a playset begins
    void RequestCameraChange_Restart();  // for the restart that `m_req_restart_cam_change` names
    void RequestCameraChange_Replay(MTC_OUTOFPLAY_ID kind);
    void RequestCameraChange_Halftime() { RequestCameraChange(DynamicCamera, CAMERA_TYPE::CENTER_L); }
    void ChangeDynamicCamera();     // in the dynamic mode: to the camera that suits where the ball will go
    void UpdateCameraLivingTime();  // the live camera's time begins now, with the present step
    void OnCameraChangeFixDyn();    // goes on to the next camera of the button's round
    void OnChangeMatchCameraBtn();  // the button was tapped: does the same, but not during a digest or a replay

    // A staged scene films with a camera of its own. Without one, the live camera films again.
    void SetSceneCamera(Camera* camera);
    Camera* camera() const;  // the camera that draws
    MatchCameraBase* cameraOf(CAMERA_TYPE type) const;
    Callback<Camera*> onCameraChange;

    void PlayCameraSEByState();                        // the stadium sounds as from the camera that the user has chosen
    void PlayDynamicCameraSE();                        // the stadium sounds as from the dynamic cameras
    void CheckChangeCameraZoomInDigest();              // the stadium sounds as from near by; not while a digest skips ahead
    void CheckCameraModeFromZoom(CAMERA_TYPE target);  // after a set piece, the stadium sounds as usual again

    void SetCameraLookatPos(Node* target);  // all cameras look at the target
    void SetCameraMovePos(Node* target);    // the trackers go along with the target
    void PlayerCameraResetPos();  // puts the trackers beside their target at once, and lets all cameras look at the ball
    void SetReplayCameraLookatPos(float x, float z);
    void SetReplayCameraLookatTrans(Node* target);
    // The live camera looks at the target of a skill until both have run out: the frames of the skill, and those of its motion.
    void SetSkillCameraFrame(Node* target, int frames);
    void SetSkillCameraMotionFrame(int frames);
    static bool IsCameraMoveTgtChange_BallKick(CAMERA_TYPE type);  // whether trackers go on with the ball when it is kicked

    void SetGrass(const Ref<Material>& grass);
    void SetPostProcessActive(bool isActive, bool vignette);

    void OnFrame() override;
    void OnDestroy() override;

    MatchCameraSystemMode m_SystemMode = ConstantCamera;
    CAMERA_TYPE m_default_camera_type = CAMERA_TYPE::CONSTANT_LONG;  // live when nothing asks for another one
    CAMERA_TYPE m_current_camera_type = CAMERA_TYPE::CONSTANT_LONG;  // live now, unless a staged scene has its own
    // Set while the ball is out of play. The camera changes once the restart or the replay has begun.
    MTC_RESTART_ID m_req_restart_cam_change = MTC_RESTART_INVALID;
    MTC_OUTOFPLAY_ID m_req_replay_cam_change = MTC_OUTOFPLAY_INVALID;
    bool m_is_replay_playset_start = false;  // whether the replay has begun, so that its camera may come

private:
    void setSystemMode(MatchCameraSystemMode mode, CAMERA_TYPE default_type);
    int GetCurrentPlayingStep() const;
    CAMERA_TYPE restartCamera() const;
    Node* ball() const;
    void goLive();               // lets camera() draw, with the settings of this match
    CAMERA_TYPE aimAtOffside();  // returns the camera that shows the offence
    void catchUp();
    void trackKicker();

    MatchManager* mMatch = nullptr;
    Handle<MatchUIController> mHud;
    std::vector<Handle<MatchCameraBase>> m_cam_list;        // each at its CAMERA_TYPE
    std::vector<Handle<MatchCameraBase>> m_cam_founded;     // all that the stadium has, also those without a type
    std::vector<Handle<ObjectActorTracker>> m_pl_cam_list;  // the trackers: cameras that go along with somebody
    Handle<MatchCameraBase> m_current_normal_cam;
    Handle<Camera> m_event_scene_cam;
    Handle<Node> m_lookat_tgt_of_replay_camera;
    Ref<Material> m_grass;
    bool mPostProcess = false;                              // whether PostEffects grades the picture
    bool mVignette = false;                                 // whether the corners of the picture are darker
    CAMERA_TYPE m_last_camera_type = CAMERA_TYPE::INVALID;  // the last one that was requested, for whatever reason
    CAMERA_TYPE m_last_dynamic_cam = CAMERA_TYPE::INVALID;  // the last one that was chosen by where the ball goes
    int m_last_cam_chg_hist_step = -1;                      // the step in which the live camera's time began
    int m_cam_duration = 0;                                 // for how many steps it is to stay live
};
