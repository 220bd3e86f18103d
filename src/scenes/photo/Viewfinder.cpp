#include "scenes/photo/Viewfinder.h"

#include "chara3d/PhotoFace.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Settings.h"
#include "engine/ui/Palette.h"
#include "framework/ab/Manager.h"
#include "shell/scene/Base.h"

namespace Palvo::Scenes::RorizIrodi {

using Base::PhotoVantu::scaled, engine::Webcam, RORUR::Thread::ThreadPool;
using Bundles = RORUR::Ab::Manager;

constexpr int kWidth = 640, kHeight = 480;
constexpr int kRate = 30;          // pictures a second
constexpr float kStillSide = 800;  // the longer side of a picture file, in pixels. Faces are found down to a tenth of it

void Viewfinder::LoadModel(Palvo::Scene::Base& scene) { scene.AddJob(Detector::kModel); }

const char* Viewfinder::KeyOf(State state) {
    constexpr const char* kKeys[] = {"take_photo_starting", "take_photo_message", "take_photo_error_model",
        "take_photo_error_camera", "take_photo_error_picture"};
    return kKeys[int(state)];
}

// Runs on a worker and takes the model away from its caller: to free so much memory takes longer than a frame.
static std::shared_ptr<Viewfinder::Detector> detectorOf(std::shared_ptr<const std::string> model) {
    return model ? Viewfinder::Detector::load(*model) : nullptr;
}

void Viewfinder::OnStart() {
    auto data = Bundles::GetData(Detector::kModel);
    mLoading = ThreadPool::Invoke([model = data ? data->bytes : nullptr]() mutable { return detectorOf(std::move(model)); });
    Bundles::Unload(data);
}

void Viewfinder::SetState(State state) {
    mState = state;
    if (state != State::Ready) {
        mLast = nullptr;
        mFaces.clear();
        SetTexture(nullptr);
    }
    mOnChanged();
}

// The picture file that was dropped on the window, to stand in for a camera. With the time of its last change, since a better
// version of it may have the same name.
static String droppedPicture() {
    String path = Settings::Get(Webcam::kPictureSetting);
    return path.empty() ? path : path + Format::text(" {0}", files::changed(std::string(path)));
}

void Viewfinder::PlayCamera() {
    StopCamera();
    mIsPlaying = true;
    if (!mDetector) return;  // OnFrame() calls again as soon as there is one
    mDroppedPicture = droppedPicture();
    auto sources = Webcam::sources();
    if (sources.empty()) return SetState(State::NoCamera);
    auto& source = sources[size_t(mSource) % sources.size()];
    mCamera = std::make_shared<Webcam>(source, kWidth, kHeight, kRate);
    mIsStill = Webcam::isPicture(source);
    mWantsFrame = true;
}

void Viewfinder::StopCamera() {
    mIsPlaying = mWantsFrame = false;
    mCamera = nullptr;
}

void Viewfinder::ChangeCamera() {
    ++mSource;
    PlayCamera();
}

void Viewfinder::OnFrame() {
    if (mLoading && mLoading->isCompleted()) {
        auto loaded = std::exchange(mLoading, std::nullopt);
        mDetector = loaded->result();
        if (mDetector) PlayCamera();
        else SetState(State::NoModel);
    }

    if (mDetector && mIsPlaying && droppedPicture() != mDroppedPicture) {
        mSource = 0;  // the dropped picture, if there is one: it comes before the cameras
        PlayCamera();
    }

    if (mLooking && mLooking->isCompleted()) {
        auto looked = std::exchange(mLooking, std::nullopt);
        auto seen = looked->result();
        // A camera that has been opened meanwhile wants a picture of its own already.
        bool isFromClosedCamera = !mIsPlaying || !mCamera || mWantsFrame;
        if (!isFromClosedCamera) Take(seen);
    }

    // While time stands still, an unattended run waits for all workers to be idle. So none gets anything to do then.
    if (mLooking || !mWantsFrame || Clock::deltaTime() <= 0) return;
    mWantsFrame = false;
    mLooking = ThreadPool::Invoke(
        [camera = mCamera, detector = mDetector, isStill = mIsStill] { return look(*camera, *detector, isStill); });
}

static Webcam::Frame turnedRight(const Webcam::Frame& frame) {
    constexpr size_t kBytes = 4;  // of a pixel
    Webcam::Frame made{frame.height, frame.width, frame.rgba};
    for (int y = 0; y < made.height; ++y)
        for (int x = 0; x < made.width; ++x) {
            // The lowest row becomes the left column.
            size_t from = size_t((frame.height - 1 - x) * frame.width + y);
            size_t to = size_t(y * made.width + x);
            std::copy_n(&frame.rgba[from * kBytes], kBytes, &made.rgba[to * kBytes]);
        }
    return made;
}

// Phones store a photo as their sensor lay, perhaps on its side. If there is no face in any direction, the picture stays as it
// was.
static Viewfinder::Faces turnToFaces(Webcam::Frame& frame, Viewfinder::Detector& detector) {
    for (int turns = 0; turns < 4; ++turns) {
        if (auto faces = detector.detect(frame); !faces.empty()) return faces;
        frame = turnedRight(frame);
    }
    return {};
}

Viewfinder::SharedLook Viewfinder::look(Webcam& camera, Detector& detector, bool isStill) {
    auto seen = std::make_shared<Look>();
    auto& frame = seen->frame;
    seen->result = camera.read(frame);
    if (seen->result != Webcam::Result::Read) return seen;

    if (isStill) {
        frame = scaled(frame, kStillSide / float(std::max(frame.width, frame.height)));
        seen->faces = turnToFaces(frame, detector);
        return seen;
    }

    // A moving picture is searched at half its size, to keep up with it.
    constexpr float kShrink = 2;
    seen->faces = detector.detect(scaled(frame, 1 / kShrink));
    for (auto& [box, marks] : seen->faces) {
        box = {box.x * kShrink, box.y * kShrink, box.width * kShrink, box.height * kShrink};
        for (Vec2& mark : marks) mark = mark * kShrink;
    }
    return seen;
}

void Viewfinder::Take(const SharedLook& seen) {
    bool hasThrown = !seen;  // a worker that throws gives no look
    if (hasThrown || seen->result == Webcam::Result::Failed) {
        mCamera = nullptr;
        logWarning(mIsStill ? "the picture can't be read" : "the camera doesn't answer");
        return SetState(mIsStill ? State::BadPicture : State::NoCamera);
    }
    mWantsFrame = !mIsStill;
    if (seen->result == Webcam::Result::Nothing) return;  // the camera has no new picture yet
    mLast = seen;
    mFaces = seen->faces;
    SetTexture(engine::Texture::fromPixels(seen->frame.width, seen->frame.height, seen->frame.rgba.data()));
    SetState(State::Ready);
}

engine::WaitForValue<std::vector<Vec2>> Viewfinder::Shoot() {
    StopCamera();
    auto search = ThreadPool::Invoke([detector = mDetector, last = mLast] {
        Faces found = last ? detector->detect(last->frame) : Faces();
        return found.empty() ? std::vector<Vec2>() : found[0].marks;
    });
    return {until([search] { return search.isCompleted(); }), [search] { return search.result(); }};
}

void Viewfinder::Flash() { mShotAt = Clock::time(); }

void Viewfinder::Draw(engine::DrawList& list) const {
    using namespace palette;
    constexpr float kDot = 5, kIcon = 140, kRound = 14;
    constexpr float kBoxRound = 6, kBoxLine = 3;
    constexpr Color kBox = {1, 0, 0, 1}, kMark = {0, 1, 0, 1};
    Rect area = node().rect();
    Vec2 middle = area.center();
    list.fill(area, kNight, kRound);
    if (!texture()) return list.icon("camera", {middle.x - kIcon / 2, middle.y - kIcon / 2, kIcon, kIcon}, faded(kSoft, .4f));

    Vec2 size = {float(texture()->width()), float(texture()->height())};
    float scale = std::min(area.width / size.x, area.height / size.y);
    size = size * scale;
    Rect shown = {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
    list.picture(texture(), shown, {0, 0, 1, 1}, kWhite);

    // Faces are measured from the top of the picture, the screen from its bottom.
    list.pushClip(shown);
    auto placeOf = [&](Vec2 pixel) { return Vec2{shown.x + pixel.x * scale, shown.y + size.y - pixel.y * scale}; };
    for (auto& [box, marks] : mFaces) {
        for (Vec2 mark : marks) list.fill({placeOf(mark).x - kDot / 2, placeOf(mark).y - kDot / 2, kDot, kDot}, kMark, kDot / 2);
        Vec2 corner = placeOf({box.x, box.y + box.height});
        list.border({corner.x, corner.y, box.width * scale, box.height * scale}, kBox, kBoxRound, kBoxLine);
    }
    list.popClip();

    constexpr double kFlash = .4;
    double sinceShot = Clock::time() - mShotAt;
    if (mShotAt >= 0 && sinceShot < kFlash) list.fill(shown, faded(kWhite, float(1 - sinceShot / kFlash)));
}

}  // namespace Palvo::Scenes::RorizIrodi
