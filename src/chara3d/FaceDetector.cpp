/*
 * Finds faces with dlib: a frontal face detector gives the boxes, and a shape predictor, read from
 * the model's bytes, sets the marks in each box. load() hands out a detector only once its model
 * has been read and checked.
 */
#include "chara3d/FaceDetector.h"

#include <dlib/image_processing/frontal_face_detector.h>
#include <dlib/image_processing/shape_predictor.h>

#include <istream>
#include <mutex>
#include <streambuf>

namespace Palvo::Base::PhotoVantu {
namespace {

constexpr int kMarks = 68;

// Lets a stream read bytes where they lie.
struct BytesBuffer : std::streambuf {
    // The bytes aren't copied, so they must outlive the buffer. The cast is needed because setg()
    // takes non-const pointers; the stream only reads.
    explicit BytesBuffer(const std::string& bytes) {
        char* begin = const_cast<char*>(bytes.data());
        setg(begin, begin, begin + bytes.size());
    }
};

class DlibDetector : public FaceDetector {
public:
    bool read(const std::string& modelBytes) {
        BytesBuffer buffer(modelBytes);
        std::istream stream(&buffer);
        try {
            deserialize(mPredictor, stream);
        } catch (const std::exception&) {
            return false;
        }
        // detect() asks for marks 0 to 67 of each shape, so a model with another count is refused
        // here.
        return mPredictor.num_parts() == kMarks;
    }

    std::vector<Face> detect(const engine::Webcam::Frame& frame) override {
        dlib::array2d<uint8_t> grey(frame.height, frame.width);
        const uint8_t* pixel = frame.rgba.data();
        for (auto& value : grey) {
            // Four bytes make a pixel, and alpha is ignored: 30, 60, 90, 255 becomes 60.
            value = uint8_t((pixel[0] + pixel[1] + pixel[2]) / 3);
            pixel += 4;
        }

        // The grey picture belongs to this call alone, so it is made before the lock, and threads
        // don't wait for each other's conversion.
        std::lock_guard lock(mMutex);
        std::vector<Face> faces;
        for (auto& box : mFinder(grey)) {  // gives the surest face first
            Face face{{float(box.left()), float(box.top()), float(box.width()), float(box.height())}};
            auto shape = mPredictor(grey, box);
            for (int i = 0; i < kMarks; ++i) face.marks.push_back({float(shape.part(i).x()), float(shape.part(i).y())});
            faces.push_back(face);
        }

        return faces;
    }

private:
    std::mutex mMutex;  // lets only one thread at a time use mFinder
    dlib::frontal_face_detector mFinder = dlib::get_frontal_face_detector();
    dlib::shape_predictor mPredictor;
};

}  // namespace

std::shared_ptr<FaceDetector> FaceDetector::load(const std::string& modelBytes) {
    auto made = std::make_shared<DlibDetector>();
    return made->read(modelBytes) ? made : nullptr;
}

}  // namespace Palvo::Base::PhotoVantu
