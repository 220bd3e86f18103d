#include "engine/device/Webcam.h"

#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/Settings.h"

#include <fcntl.h>
#include <libv4l2.h>
#include <linux/videodev2.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <unistd.h>

#include <utility>

namespace engine {

constexpr std::string_view kCameras = "/dev/video";
constexpr int kMostCameras = 16;
constexpr int kWaitMilliseconds = 100;      // for a picture that the camera has not taken yet
constexpr int64_t kLargestFile = 64 << 20;  // bytes of a picture that stands in for a camera

// One camera has several devices, of which some only describe it.
static bool takesPictures(const std::string& path) {
    int file = ::open(path.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
    if (file < 0) return false;
    v4l2_capability can = {};
    bool isKnown = ioctl(file, VIDIOC_QUERYCAP, &can) == 0;
    close(file);
    bool tellsOfDevice = can.capabilities & V4L2_CAP_DEVICE_CAPS;  // and not only of the whole camera
    uint32_t abilities = tellsOfDevice ? can.device_caps : can.capabilities;
    return isKnown && abilities & V4L2_CAP_VIDEO_CAPTURE;
}

std::vector<std::string> Webcam::sources() {
    std::vector<std::string> all;
    if (String picture = Settings::Get(kPictureSetting); !picture.empty()) all.emplace_back(picture);
    for (int i = 0; i < kMostCameras; ++i)
        if (std::string path = std::string(kCameras) + std::to_string(i); takesPictures(path)) all.push_back(path);
    return all;
}

bool Webcam::isPicture(const std::string& source) { return !source.starts_with(kCameras); }

Webcam::Webcam(const std::string& source, int width, int height, int rate)
    : mSource(source), mWidth(width), mHeight(height), mRate(rate) {}

Webcam::~Webcam() {
    if (mFile >= 0) v4l2_close(mFile);
}

// The library converts whatever the camera sends.
bool Webcam::open() {
    mFile = v4l2_open(mSource.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
    if (mFile < 0) return false;

    v4l2_format format = {.type = V4L2_BUF_TYPE_VIDEO_CAPTURE};
    auto& pixels = format.fmt.pix;
    pixels = {.width = uint32_t(mWidth), .height = uint32_t(mHeight), .pixelformat = V4L2_PIX_FMT_RGB24};
    bool isSet = v4l2_ioctl(mFile, VIDIOC_S_FMT, &format) >= 0;  // which also writes into `format` what the camera has chosen
    if (!isSet || pixels.pixelformat != V4L2_PIX_FMT_RGB24) {
        v4l2_close(std::exchange(mFile, -1));  // a file that stays open would pass for a camera that can be read
        return false;
    }

    mWidth = int(pixels.width);
    mHeight = int(pixels.height);
    mRowBytes = std::max(int(pixels.bytesperline), mWidth * 3);
    mRgb.resize(size_t(mRowBytes) * size_t(mHeight));

    v4l2_streamparm stream = {.type = V4L2_BUF_TYPE_VIDEO_CAPTURE};
    stream.parm.capture.timeperframe = {1, uint32_t(mRate)};
    v4l2_ioctl(mFile, VIDIOC_S_PARM, &stream);  // not every camera lets the rate be chosen
    return true;
}

Webcam::Result Webcam::read(Frame& frame) {
    if (isPicture(mSource)) return readPicture(frame);
    if (mFile < 0 && !open()) return Result::Failed;

    pollfd ready = {mFile, POLLIN};
    poll(&ready, 1, kWaitMilliseconds);
    ssize_t count = v4l2_read(mFile, mRgb.data(), mRgb.size());
    if (count < 0 && errno != EAGAIN && errno != EINTR) return Result::Failed;
    if (count < ssize_t(mRgb.size())) return Result::Nothing;

    constexpr uint8_t kOpaque = 255;
    frame = {mWidth, mHeight, std::vector<uint8_t>(size_t(mWidth) * size_t(mHeight) * 4, kOpaque)};
    for (int y = 0; y < mHeight; ++y)
        for (int x = 0; x < mWidth; ++x)
            std::copy_n(&mRgb[size_t(y * mRowBytes + x * 3)], 3, &frame.rgba[size_t(y * mWidth + x) * 4]);
    return Result::Read;
}

Webcam::Result Webcam::readPicture(Frame& frame) const {
    int64_t size = files::size(mSource);
    auto bytes = size > 0 && size <= kLargestFile ? files::read(mSource) : std::nullopt;
    auto picture = bytes ? Texture::fromFile(*bytes) : nullptr;
    if (!picture) return Result::Failed;
    frame = {picture->width(), picture->height(), Graphics::pixels(*picture)};

    // A camera sees nothing transparent, so what is transparent in the picture turns black.
    for (size_t i = 0; i < frame.rgba.size(); i += 4) {
        uint8_t* pixel = &frame.rgba[i];
        for (int color = 0; color < 3; ++color) pixel[color] = uint8_t(pixel[color] * pixel[3] / 255);
        pixel[3] = 255;
    }
    return Result::Read;
}

}  // namespace engine
