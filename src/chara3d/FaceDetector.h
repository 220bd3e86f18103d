#pragma once

#include "engine/Geometry.h"
#include "engine/device/Webcam.h"

#include <memory>

namespace Palvo::Base::PhotoVantu {

// Finds the faces in a picture, and 68 marks on each. Any thread may use it.
class FaceDetector {
public:
    static constexpr const char* kModel = "face_landmarks.dat";  // the name of a file on the bundle host
    // Reads the bytes of that file, which takes about a second. None when they are damaged.
    static std::shared_ptr<FaceDetector> load(const std::string& modelBytes);

    // Places are in pixels, from the upper left corner.
    struct Face {
        Rect box;
        std::vector<Vec2> marks;
    };
    virtual std::vector<Face> detect(const engine::Webcam::Frame& frame) = 0;  // the surest face first
    virtual ~FaceDetector() = default;
};

}  // namespace Palvo::Base::PhotoVantu
