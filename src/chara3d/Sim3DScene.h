#pragma once

#include "engine/space/Camera.h"
#include "engine/ui/Graphic.h"

namespace Palvo::Base::Sim3D {

class Sim3DChara;
struct MdlSetting;

// A window of a screen onto a small stage with a camera and a light of its own. What is on the stage lies where the element
// does: over what comes before it in the view, and under what comes after.
//
//     ELEMENT(Sim3D::Sim3DScene, m3dModelViewport, tall(700), span(1));
class Sim3DScene : public RawImage {
public:
    // Cheering, which is the whole body, and the frames that begin with From have room for raised arms. The arms of a Doll hang down.
    enum Frame : uint8_t { WholeBody, UpperBody, Head, FromKnees, Face, FromWaist, Doll, Cheering };
    void SetFrame(Frame frame);  // how much of a person is seen
    // Puts a figure in the middle. Whoever attaches a second one moves it afterwards.
    void Attach(Component& figure);
    void Clear();                                        // destroys all that is on the stage
    void SetStill(bool isStill) { mIsStill = isStill; }  // what is seen stays as it is, which costs no work
    Vec2 size() const { return mSize; }                  // in pixels; the texture may be smaller
    // What is seen now, apart from the screen; the background is clear.
    Ref<engine::Texture> Shoot(int width, int height, Frame frame) const;

    Camera* m_RenderCamera() const { return mCamera.get(); }
    Light* m_DirectionalLight() const { return mLight.get(); }
    Node* m_AttachTransform() const { return mAttach.get(); }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override { OnLateFrame(); }  // a new scene may miss the first OnLateFrame, and is drawn all the same
    void OnLateFrame() override;
    void OnDestroy() override;
    void Draw(engine::DrawList& list) const override;

    bool isEmpty() const;

private:
    bool resize();
    void fitTexture();
    void hold(const Rect& part);  // takes a new texture, for this part of the scene

    Handle<Node> mStage, mAttach;
    Handle<Camera> mCamera;
    Handle<Light> mLight;
    Frame mFrame = WholeBody;
    Vec2 mSize;
    Rect mHeld;  // the part of the scene that the texture holds, in pixels
    bool mIsStill = false, mWasEmpty = true;
};

// Puts a new person on a stage, where he fades in.
Sim3DChara* Present(Sim3DScene& stage, const Ref<MdlSetting>& who, float seconds = .7f);

}  // namespace Palvo::Base::Sim3D
