#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// A camera of this computer, or a picture file in its place. Opening and reading take time: use it on a worker.
class Webcam {
public:
    static constexpr const char* kPictureSetting = "camera.picture";  // also set by a file that is dropped on the window
    static std::vector<std::string> sources();                        // the picture, if there is one, then the cameras
    static bool isPicture(const std::string& source);

    struct Frame {
        int width = 0, height = 0;
        std::vector<uint8_t> rgba;  // rows from the top
    };
    enum class Result { Read, Nothing, Failed };

    Webcam(const std::string& source, int width, int height, int rate);  // a camera takes the nearest that it can
    Webcam(const Webcam&) = delete;
    ~Webcam();
    Result read(Frame& frame);  // waits a moment for a new one

private:
    bool open();
    Result readPicture(Frame& frame) const;

    std::string mSource;
    int mWidth, mHeight, mRate, mRowBytes = 0, mFile = -1;
    std::vector<uint8_t> mRgb;
};

}  // namespace engine
