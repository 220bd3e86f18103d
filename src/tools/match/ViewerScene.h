#pragma once

#include "engine/ui/Visual.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchPlayer.h"
#include "shell/scene/Base.h"

class Camera;
class MatchStadium;

namespace Palvo::Scenes {

// A camera that flies around a point: a finger on this node turns the view, and the wheel or a pinch brings it nearer.
class ViewerCamera : public engine::Visual {
public:
    void Init(Node& world);
    struct Pose {
        Vec3 target;
        Vec3 angles;         // degrees
        float distance = 0;  // metres
    };
    void SetPose(const Pose& pose);
    void ResetCamera();  // leads back to the last SetPose
    Camera& camera() const { return *mCamera; }

    bool Catches(Vec2) const override { return true; }
    void OnDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    void moveNearer(float metres);
    Handle<Camera> mCamera;
    Pose mPose;          // as it was last set, before a finger moved the camera
    float mPinched = 0;  // how far the fingers have parted since they came down or last rested
};

// What the viewers of the match share: a world with a camera, dummies to put into it, and a panel. The way back leads to
// MatchDebugTop.
class ViewerScene : public Palvo::Scene::Base {
protected:
    virtual Routine InitDownload() = 0;  // the panel waits until it has ended
    virtual void OnGUI() = 0;

    Routine LoadDummies();  // loads their models, skins and kits, and the ball
    Routine LoadStadium();
    static constexpr bool kHome = true, kAway = false;
    MatchLook dummyLook(bool isHome, bool isGk = false) const;
    MatchPlayer& addPlayer(bool isHome, bool isGk = false);
    MatchUmpire& addUmpire();
    MatchBall& addBall();
    void lookThrough(Camera* camera);               // shows the world with this camera
    static constexpr Camera* kOwnCamera = nullptr;  // the viewer's

    void OnDestroyScene() override;

    Handle<Node> mWorld;
    Handle<ViewerCamera> mViewerCamera;
    Handle<MatchStadium> mStadium;
    float mPanelHeight = .3f;  // the share of the screen that the panel takes

private:
    void _OnStartScene() override;
    void OnBack2PreviousScene() override;
    Routine load();
    void drawPanel();
    bool mIsLoadEnd = false;
};

}  // namespace Palvo::Scenes
