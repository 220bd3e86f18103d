#pragma once

#include "chara3d/FaceDetector.h"
#include "common/ThreadPool.h"
#include "engine/ui.h"

namespace Palvo::Scene {
class Base;
}

namespace Palvo::Scenes::RorizIrodi {

// Shows what the camera sees, with a box and marks on each face. Camera and detector work on other threads.
class Viewfinder : public RawImage {
public:
    using Detector = Base::PhotoVantu::FaceDetector;
    using Faces = std::vector<Detector::Face>;
    enum class State { Starting, Ready, NoModel, NoCamera, BadPicture };

    static void LoadModel(Palvo::Scene::Base& scene);  // to be called in Load() of each screen that has one
    static const char* KeyOf(State state);             // the key of the text that tells the state

    Callback<> mOnChanged;  // called when its state or its picture has changed
    State state() const { return mState; }
    const Faces& faces() const { return mFaces; }

    void PlayCamera();
    void StopCamera();  // the last picture stays in sight
    void ChangeCamera();
    // Stops the camera, and searches its last picture again in full size. Gives the marks of the first face, or none.
    engine::WaitForValue<std::vector<Vec2>> Shoot();
    void Flash();  // shows that a photo was taken

    void OnStart() override;
    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    // One look through the camera: its picture, and the faces in it.
    struct Look {
        engine::Webcam::Result result = engine::Webcam::Result::Failed;
        engine::Webcam::Frame frame;
        Faces faces;
    };
    using SharedLook = std::shared_ptr<const Look>;
    static SharedLook look(engine::Webcam& camera, Detector& detector, bool isStill);
    void Take(const SharedLook& look);  // shows what was seen, or says that it failed
    void SetState(State state);

    State mState = State::Starting;
    bool mIsPlaying = true;
    bool mIsStill = false;     // whether a picture file stands in for the camera
    bool mWantsFrame = false;  // whether another picture is to be read; of a picture file, one is enough
    int mSource = 0;           // counts on with each change of the camera, also beyond the last one
    String mDroppedPicture;    // the dropped picture file and its last change, as they were when the camera was opened
    std::optional<RORUR::Thread::AsyncResult<std::shared_ptr<Detector>>> mLoading;
    std::optional<RORUR::Thread::AsyncResult<SharedLook>> mLooking;
    std::shared_ptr<Detector> mDetector;
    std::shared_ptr<engine::Webcam> mCamera;
    SharedLook mLast;  // the one that is shown
    Faces mFaces;
    double mShotAt = -1;  // when the picture flashed last, in seconds
};

}  // namespace Palvo::Scenes::RorizIrodi
