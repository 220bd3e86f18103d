#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// A camera of this computer, or a picture file in its place. Opening and reading take time: use it on a worker.
class Webcam {
public:
    // Names a picture that stands in for a camera. A picture file that is dropped on the window sets it too.
    static constexpr const char* kPictureSetting = "camera.picture";
    static std::vector<std::string> sources();  // first that picture, if there is one, then the cameras
    static bool isPicture(const std::string& source);

    struct Frame {
        int width = 0, height = 0;
        std::vector<uint8_t> rgba;  // rows from the top
    };
    enum class Result { Read, Nothing, Failed };

    Webcam(const std::string& source, int width, int height, int rate);  // a camera takes the nearest size and rate that it has
    Webcam(const Webcam&) = delete;
    ~Webcam();
    Result read(Frame& frame);  // waits a moment for a new frame

private:
    bool open();
    Result readPicture(Frame& frame) const;

    std::string mSource;
    int mWidth, mHeight, mRate, mRowBytes = 0, mFile = -1;
    std::vector<uint8_t> mRgb;
};

}  // namespace engine
