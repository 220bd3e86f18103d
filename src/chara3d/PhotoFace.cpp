#include "chara3d/PhotoFace.h"

#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/space/Model.h"

#include <opencv2/imgproc.hpp>

namespace Palvo::Base::PhotoVantu {
namespace {

using engine::Texture;

constexpr int kJawRight = 3, kJawLeft = 13;  // the marks on both sides of the jaw

// Red, green, blue and alpha; the first row is the top one. The colours are multiplied by their alpha: in a scaled picture,
// what is clear would otherwise darken the edges of what is not.
cv::Mat imageOf(Texture& texture) {
    auto pixels = engine::Graphics::pixels(texture);
    if (pixels.empty()) return cv::Mat::zeros(texture.height(), texture.width(), CV_8UC4);
    cv::Mat made;
    cv::cvtColor(cv::Mat(texture.height(), texture.width(), CV_8UC4, pixels.data()), made, cv::COLOR_RGBA2mRGBA);
    return made;
}
cv::Mat imageOf(Texture& texture, cv::Size size) {
    cv::Mat scaled = imageOf(texture);
    if (scaled.size() != size) cv::resize(scaled, scaled, size);
    return scaled;
}
Ref<Texture> textureOf(const cv::Mat& image) { return Texture::fromPixels(image.cols, image.rows, image.data); }

// Turns and scales the marks until the jaw lies from 0, 0 to 1, 0, so that neither size nor tilt of the photo count.
Marks upright(const Marks& marks) {
    Vec2 from = marks[kJawRight];
    Vec2 jaw = marks[kJawLeft] - from;
    float square = jaw.x * jaw.x + jaw.y * jaw.y;
    Marks made;
    for (Vec2 mark : marks) {
        Vec2 d = mark - from;
        made.push_back(Vec2{jaw.x * d.x + jaw.y * d.y, jaw.x * d.y - jaw.y * d.x} * (1 / square));
    }
    return made;
}

// A thin plate spline: bends a sheet like thin metal, so that some places go where they should.
class Spline {
public:
    // Solves a system of equations. Each place has a row, which says where it goes and how all others pull at it. The last three
    // rows are for the sheet as a whole, which may also be moved, turned and stretched.
    Spline(const Marks& from, const Marks& to) : mFrom(from) {
        constexpr float kStiff = .25f;  // above 0, the sheet bends more evenly, and may miss the goals a little
        auto n = int(from.size());
        cv::Mat rows = cv::Mat::zeros(n + 3, n + 3, CV_64F);
        cv::Mat goals = cv::Mat::zeros(n + 3, 2, CV_64F);
        for (int i = 0; i < n; ++i) {
            for (int j = 0; j < n; ++j) rows.at<double>(i, j) = i == j ? kStiff : pull(from[size_t(i)] - from[size_t(j)]);
            const double asWhole[] = {1, from[size_t(i)].x, from[size_t(i)].y};
            for (int k = 0; k < 3; ++k) {
                rows.at<double>(i, n + k) = asWhole[k];
                rows.at<double>(n + k, i) = asWhole[k];
            }
            goals.at<double>(i, 0) = to[size_t(i)].x;
            goals.at<double>(i, 1) = to[size_t(i)].y;
        }
        cv::solve(rows, goals, mWeights, cv::DECOMP_LU);
    }
    cv::Vec2f operator()(Vec2 p) const {
        auto n = int(mFrom.size());
        cv::Vec2d sum = weight(n) + weight(n + 1) * double(p.x) + weight(n + 2) * double(p.y);
        for (int i = 0; i < n; ++i) sum += weight(i) * pull(p - mFrom[size_t(i)]);
        return {float(sum[0]), float(sum[1])};
    }

private:
    cv::Vec2d weight(int row) const { return {mWeights.at<double>(row, 0), mWeights.at<double>(row, 1)}; }
    static double pull(Vec2 d) {
        double square = double(d.x) * d.x + double(d.y) * d.y;
        return square > 0 ? square * std::log(square) : 0;
    }
    Marks mFrom;
    cv::Mat mWeights;  // the solution: how much each row of the equations counts
};

// How many pixels of the face have each value of red, from 0 to 255. A pixel also counts a little for the values near its own:
// otherwise a plain skin, which has few of them, would be unlike every photo.
cv::Mat countReds(const cv::Mat& image, const cv::Mat& mask) {
    cv::Mat shown, counts;
    cv::extractChannel(mask, shown, 0);
    const int channel = 0, bins = 256, near = 9;
    const float range[] = {0, 256};
    const float* ranges = range;
    cv::calcHist(&image, 1, &channel, shown, counts, 1, &bins, &ranges);
    const cv::Size alongColumn = {1, 0};  // the counts are a column; 0: as far as `near` asks for
    const double across = 1;              // changes nothing in a single column
    cv::GaussianBlur(counts, counts, alongColumn, across, near);
    return counts;
}

// ---- Tone

float between(int slider, float least, float most) {
    return least + (most - least) * (float(std::clamp(slider, -10, 10)) + 10) / 20;
}

// A curve through its values at -10, 0 and 10.
float through(int slider, float a, float b, float c) {
    float x = float(slider) / 10;
    return b + (c - a) / 2 * x + ((a + c) / 2 - b) * x * x;
}

// What becomes of each value of a colour: a gamma curve makes it brighter or darker, and then an S-shaped one adds contrast.
cv::Mat toneTable(const Tone& tone) {
    double lightness = through(tone.brightness, .5f, 1, 2);
    double steepness = through(tone.contrast, 1, 5, 15);
    cv::Mat table(1, 256, CV_8U);
    for (int i = 0; i < 256; ++i) {
        auto bright = int(std::pow(i / 255., 1 / lightness) * 255);
        table.at<uint8_t>(i) = uint8_t(255 / (std::exp((bright - 128) * steepness / -255) + 1));
    }
    return table;
}

void shiftColors(cv::Mat& image, const Tone& tone) {
    int hue = int(between(tone.hue, -.05f, .05f) * 255);
    int saturation = int(between(tone.saturation, -.15f, .15f) * 255);
    cv::cvtColor(image, image, cv::COLOR_RGB2HSV_FULL);
    image.forEach<cv::Vec3b>([=](cv::Vec3b& p, const int*) {
        // Hues go round in a circle: the remainder sees to those above 254, and the cast to those below 0.
        p[0] = uint8_t((p[0] + hue) % 255);
        p[1] = cv::saturate_cast<uint8_t>(p[1] + saturation);
    });
    cv::cvtColor(image, image, cv::COLOR_HSV2RGB_FULL);
}

// Read once and kept: a stored head is shown on any screen, without a wait.
const Ref<engine::Bundle>& bundle() {
    static auto& kept = *new Ref<engine::Bundle>;
    if (kept) return kept;
    std::string path = files::contentFolder() + "/resources/RorizIrodi/photo_face";
    if (auto bytes = files::read(path)) kept = engine::Bundle::open(std::move(*bytes));
    if (!kept) logWarning("can't read ", path);
    return kept;
}

}  // namespace

Ref<engine::Mesh> Pattern::sourceMesh() { return bundle() ? bundle()->load<engine::Model>("head")->surfaces[0].mesh : nullptr; }
Ref<Texture> Pattern::reference() { return bundle() ? bundle()->load<Texture>("reference") : nullptr; }

Ref<Pattern> Pattern::load() {
    static auto& made = *new Ref<Pattern>;
    if (made || !bundle()) return made;
    engine::Bundle& assets = *bundle();
    made = New<Pattern>();

    for (auto& line : String(assets.find("marks")->bytes).split("\n")) {
        auto words = line.split(" ");
        if (words.size() != 5) continue;
        auto number = [&](int i) { return float(Format::toWhole(words[i]).value_or(0)); };
        Vec2 place = {number(0), number(1)};
        Vec2 uv = Vec2{number(2), number(3)} * .001f;  // the file has thousandths
        bool pulls = number(4) > 0;
        made->marks.push_back({place, uv, pulls});
    }

    auto model = assets.load<engine::Model>("head");
    made->head = model->surfaces[0].mesh;
    for (int bone : model->surfaces[0].bones) made->bones.push_back(model->parts[size_t(bone)].position);

    for (int i = 0;; ++i) {
        auto skin = assets.load<Texture>(std::string(Format::text("skin_{0}", i)));
        if (!skin) break;
        made->skins.push_back(skin);
    }
    made->mask = assets.load<Texture>("mask");
    made->iconMask = assets.load<Texture>("icon_mask");
    return made;
}

std::array<float, 6> featureValues(const Marks& marks) {
    Marks m = upright(marks);
    auto distance = [&](size_t a, size_t b) { return (m[a] - m[b]).length(); };

    // From the chin to both ears.
    Vec2 right = m[0] - m[8];
    Vec2 left = m[16] - m[8];
    float jawAngle = (right.x * left.x + right.y * left.y) / (right.length() * left.length());

    float noseWidth = distance(31, 35);
    float noseLength = distance(27, 34);
    float eyeDistance = distance(39, 42);
    float browLength = distance(17, 26);
    float mouthLength = distance(48, 54);
    return {jawAngle, noseWidth, noseLength, eyeDistance, browLength, mouthLength};
}

Ref<engine::Mesh> shapeHead(const Pattern& pattern, const Marks& marks) {
    Marks usual;
    for (auto& mark : pattern.marks) usual.push_back(mark.place);
    usual = upright(usual);
    Marks own = upright(marks);

    // How far each bone moves, in widths of the jaw. The first one stays. The head looks at the camera, so its axes run against
    // those of the photo: a bone moves by `usual - own`.
    std::vector<Vec3> moves = {{}};
    std::vector<size_t> jaw;  // the bones of its two marks, which both pull
    for (size_t i = 0; i < pattern.marks.size(); ++i) {
        if (i == kJawRight || i == kJawLeft) jaw.push_back(moves.size());
        if (pattern.marks[i].pulls) moves.push_back(Vec3(usual[i] - own[i]));
    }

    float width = (pattern.bones[jaw[1]].xy() - pattern.bones[jaw[0]].xy()).length();
    auto made = New<engine::Mesh>(*pattern.head);
    for (auto& vertex : made->vertices) {
        for (int i = 0; i < 4; ++i)
            vertex.place = vertex.place + moves[vertex.bones[i]] * (width * float(vertex.weights[i]) / 255);
        std::fill_n(vertex.bones, 4, uint8_t(0));
    }

    made->binds.clear();  // the finished head has no bones any more
    return made;
}

Ref<Texture> layOnSkin(const Pattern& pattern, Texture& photo, const Marks& marks) {
    // The spline leads from the skin to the photo. Both are measured in pixels of the photo, for which its stiffness is meant.
    Vec2 photoSize = {float(photo.width()), float(photo.height())};
    Marks from, to;
    for (size_t i = 0; i < marks.size(); ++i) {
        auto& mark = pattern.marks[i];
        if (mark.pulls) {
            from.push_back(Vec2{mark.uv.x, 1 - mark.uv.y} * photoSize);
            to.push_back(marks[i]);
        }
    }
    Spline spline(from, to);

    // It bends so softly that it need not be asked for each pixel: a coarse grid of its answers is enough, and is then refined.
    constexpr int kCoarse = 128;  // rows and columns
    cv::Mat coarse(kCoarse, kCoarse, CV_32FC2), fine;
    for (int y = 0; y < kCoarse; ++y)
        for (int x = 0; x < kCoarse; ++x)
            coarse.at<cv::Vec2f>(y, x) = spline(Vec2{float(x) + .5f, float(y) + .5f} * photoSize * (1.f / kCoarse));
    int skinSize = pattern.skins[0]->width();
    cv::resize(coarse, fine, cv::Size(skinSize, skinSize), 0, 0, cv::INTER_CUBIC);

    cv::Mat made;
    const cv::Scalar black = {0, 0, 0, 255};
    cv::remap(imageOf(photo), made, fine, {}, cv::INTER_CUBIC, cv::BORDER_CONSTANT, black);
    return textureOf(made);
}

int likestSkin(const Pattern& pattern, Texture& shot) {
    cv::Mat photo = imageOf(shot);
    cv::Mat mask = imageOf(*pattern.mask, photo.size());
    cv::Mat photoReds = countReds(photo, mask);
    std::vector<double> differences;
    for (auto& skin : pattern.skins) {
        cv::Mat skinReds = countReds(imageOf(*skin, photo.size()), mask);
        differences.push_back(cv::compareHist(photoReds, skinReds, cv::HISTCMP_CHISQR_ALT));
    }
    return int(std::min_element(differences.begin(), differences.end()) - differences.begin());
}

Ref<Texture> blend(const Pattern& pattern, Texture& shot, int skin, const Tone& tone) {
    cv::Mat made = imageOf(*pattern.skins[size_t(skin)]);
    cv::Mat face = imageOf(shot, made.size());
    cv::Mat mask = imageOf(*pattern.mask, made.size());
    cv::cvtColor(face, face, cv::COLOR_RGBA2RGB);
    cv::LUT(face, toneTable(tone), face);
    shiftColors(face, tone);

    // The mask says how much of the photo is seen in each pixel.
    made.forEach<cv::Vec4b>([&](cv::Vec4b& p, const int* at) {
        float share = float(mask.at<cv::Vec4b>(at[0], at[1])[0]) / 255;
        auto& shown = face.at<cv::Vec3b>(at[0], at[1]);
        for (int i = 0; i < 3; ++i) p[i] = uint8_t((1 - share) * float(p[i]) + share * float(shown[i]));
    });
    return textureOf(made);
}

Ref<Texture> cutIcon(const Pattern& pattern, Texture& picture) {
    cv::Mat mask = imageOf(*pattern.iconMask);
    cv::Mat made = imageOf(picture, mask.size());
    cv::cvtColor(made, made, cv::COLOR_mRGBA2RGBA);
    made.forEach<cv::Vec4b>([&](cv::Vec4b& p, const int* at) {
        constexpr int kFaint = 32;
        uint8_t red = mask.at<cv::Vec4b>(at[0], at[1])[0];
        p[3] = p[3] > kFaint ? red : uint8_t(p[3] * red / 255);  // within the head, the mask alone decides
    });
    return textureOf(made);
}

engine::Webcam::Frame scaled(const engine::Webcam::Frame& frame, float factor) {
    engine::Webcam::Frame made{std::max(1, int(float(frame.width) * factor)), std::max(1, int(float(frame.height) * factor))};
    made.rgba.resize(size_t(made.width) * size_t(made.height) * 4);
    cv::Mat from(frame.height, frame.width, CV_8UC4, const_cast<uint8_t*>(frame.rgba.data()));
    cv::Mat to(made.height, made.width, CV_8UC4, made.rgba.data());
    cv::resize(from, to, to.size(), 0, 0, factor < 1 ? cv::INTER_AREA : cv::INTER_CUBIC);
    return made;
}

Ref<Texture> combine(Texture& picture, Texture& background) {
    cv::Mat front = imageOf(picture);
    cv::Mat behind = imageOf(background);

    // The largest part of the background that has the shape of the picture.
    double scale = std::min(double(behind.cols) / front.cols, double(behind.rows) / front.rows);
    cv::Size size(std::max(1, int(front.cols * scale)), std::max(1, int(front.rows * scale)));
    cv::Rect middle({(behind.cols - size.width) / 2, (behind.rows - size.height) / 2}, size);

    cv::Mat made;
    cv::resize(behind(middle), made, front.size());
    made.forEach<cv::Vec4b>([&](cv::Vec4b& p, const int* at) {
        auto& over = front.at<cv::Vec4b>(at[0], at[1]);  // multiplied by its alpha already
        p = over + p * (1 - over[3] / 255.);
    });
    return textureOf(made);
}

}  // namespace Palvo::Base::PhotoVantu
