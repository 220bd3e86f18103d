#include "chara3d/PhotoFace.h"

#include "engine/Format.h"
#include "engine/space/Model.h"
#include "framework/ab/Manager.h"

#include <opencv2/imgproc.hpp>

namespace Palvo::Base::PhotoVantu {
namespace {

using engine::Texture;

constexpr int kJawRight = 3, kJawLeft = 13;

// Red, green, blue and alpha; the first row is the top one.
cv::Mat imageOf(Texture& texture) {
    auto pixels = engine::Graphics::pixels(texture);
    return pixels.empty() ? cv::Mat::zeros(texture.height(), texture.width(), CV_8UC4)
                          : cv::Mat(texture.height(), texture.width(), CV_8UC4, pixels.data()).clone();
}
cv::Mat imageOf(Texture& texture, cv::Size size) {
    cv::Mat scaled;
    cv::resize(imageOf(texture), scaled, size);
    return scaled;
}
Ref<Texture> textureOf(const cv::Mat& image) { return Texture::fromPixels(image.cols, image.rows, image.data); }

// With the jaw from 0, 0 to 1, 0: neither size nor tilt of the photo count.
Marks upright(const Marks& marks) {
    Vec2 from = marks[kJawRight], jaw = marks[kJawLeft] - from;
    float square = jaw.x * jaw.x + jaw.y * jaw.y;
    Marks made;
    for (Vec2 mark : marks) {
        Vec2 d = mark - from;
        made.push_back(Vec2{jaw.x * d.x + jaw.y * d.y, jaw.x * d.y - jaw.y * d.x} * (1 / square));
    }
    return made;
}

// Bends a sheet like thin metal, so that some places go where they should.
class Spline {
public:
    Spline(const Marks& from, const Marks& to) : mFrom(from) {
        constexpr float kStiff = .25f;
        auto n = int(from.size());
        cv::Mat rows = cv::Mat::zeros(n + 3, n + 3, CV_64F), goals = cv::Mat::zeros(n + 3, 2, CV_64F);
        for (int i = 0; i < n; ++i) {
            for (int j = 0; j < n; ++j) rows.at<double>(i, j) = i == j ? kStiff : pull(from[size_t(i)] - from[size_t(j)]);
            const double line[] = {1, from[size_t(i)].x, from[size_t(i)].y};
            for (int k = 0; k < 3; ++k) rows.at<double>(i, n + k) = rows.at<double>(n + k, i) = line[k];
            goals.at<double>(i, 0) = to[size_t(i)].x, goals.at<double>(i, 1) = to[size_t(i)].y;
        }
        cv::solve(rows, goals, mParts, cv::DECOMP_SVD);
    }
    cv::Vec2f operator()(Vec2 p) const {
        auto n = int(mFrom.size());
        cv::Vec2d sum = part(n) + part(n + 1) * double(p.x) + part(n + 2) * double(p.y);
        for (int i = 0; i < n; ++i) sum += part(i) * pull(p - mFrom[size_t(i)]);
        return {float(sum[0]), float(sum[1])};
    }

private:
    cv::Vec2d part(int i) const { return {mParts.at<double>(i, 0), mParts.at<double>(i, 1)}; }
    static double pull(Vec2 d) {
        double square = double(d.x) * d.x + double(d.y) * d.y;
        return square > 0 ? square * std::log(square) : 0;
    }
    Marks mFrom;
    cv::Mat mParts;
};

cv::Mat reds(const cv::Mat& image) {
    cv::Mat counts;
    const int channel = 0, bins = 256;
    const float range[] = {0, 256}, *ranges = range;
    cv::calcHist(&image, 1, &channel, {}, counts, 1, &bins, &ranges);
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

cv::Mat toneTable(const Tone& tone) {
    double lightness = through(tone.brightness, .5f, 1, 2), steepness = through(tone.contrast, 1, 5, 15);
    cv::Mat table(1, 256, CV_8U);
    for (int i = 0; i < 256; ++i) {
        auto bright = int(std::pow(i / 255., 1 / lightness) * 255);
        table.at<uint8_t>(i) = uint8_t(255 / (std::exp((bright - 128) * steepness / -255) + 1));
    }
    return table;
}

void shift(cv::Mat& image, const Tone& tone) {
    int hue = int(between(tone.hue, -.05f, .05f) * 255), saturation = int(between(tone.saturation, -.15f, .15f) * 255);
    cv::cvtColor(image, image, cv::COLOR_RGB2HSV_FULL);
    image.forEach<cv::Vec3b>([=](cv::Vec3b& p, const int*) {
        p[0] = uint8_t(p[0] + hue);
        p[1] = cv::saturate_cast<uint8_t>(p[1] + saturation);
    });
    cv::cvtColor(image, image, cv::COLOR_HSV2RGB_FULL);
}

}  // namespace

Ref<Pattern> Pattern::load() {
    auto data = RORUR::Ab::Manager::GetData("photo_face");
    if (!data || !data->asset) return nullptr;
    auto made = New<Pattern>();
    for (auto& line : String(data->asset->find("marks")->bytes).split("\n")) {
        auto words = line.split(" ");
        auto number = [&](int i) { return float(Format::toWhole(words[i]).value_or(0)); };
        if (words.size() == 5) made->marks.push_back({{number(0), number(1)}, Vec2{number(2), number(3)} * .001f, number(4) > 0});
    }
    auto model = data->asset->load<engine::Model>("head");
    made->head = model->surfaces[0].mesh;
    for (int bone : model->surfaces[0].bones) made->bones.push_back(model->parts[size_t(bone)].position);
    for (int i = 0; auto skin = data->asset->load<Texture>(std::string(Format::text("skin_{0}", i))); ++i)
        made->skins.push_back(skin);
    made->mask = data->asset->load<Texture>("mask");
    made->iconMask = data->asset->load<Texture>("icon_mask");
    return made;
}

Marks guessMarks(const Pattern& pattern, Vec2 eye, Vec2 otherEye, Vec2 mouth) {
    constexpr Vec2 kEye = {241, 203}, kOther = {343, 203}, kMouth = {293, 320};  // where the marks of the pattern have them
    const cv::Point2f from[] = {{kEye.x, kEye.y}, {kOther.x, kOther.y}, {kMouth.x, kMouth.y}},
                      to[] = {{eye.x, eye.y}, {otherEye.x, otherEye.y}, {mouth.x, mouth.y}};
    cv::Mat way = cv::getAffineTransform(from, to);
    auto row = [&](int i, Vec2 p) {
        return float(way.at<double>(i, 0) * p.x + way.at<double>(i, 1) * p.y + way.at<double>(i, 2));
    };
    Marks made;
    for (auto& mark : pattern.marks) made.push_back({row(0, mark.place), row(1, mark.place)});
    return made;
}

std::array<float, 6> featureValues(const Marks& marks) {
    Marks m = upright(marks);
    auto far = [&](size_t a, size_t b) { return (m[a] - m[b]).length(); };
    Vec2 right = m[0] - m[8], left = m[16] - m[8];
    float jaw = (right.x * left.x + right.y * left.y) / (right.length() * left.length());
    return {jaw, far(31, 35), far(27, 34), far(39, 42), far(17, 26), far(48, 54)};
}

Ref<engine::Mesh> shapeHead(const Pattern& pattern, const Marks& marks) {
    Marks usual;
    for (auto& mark : pattern.marks) usual.push_back(mark.place);
    Marks s = upright(usual), q = upright(marks);
    std::vector<Vec3> moves = {{}};
    std::vector<size_t> jaw;
    for (size_t i = 0; i < pattern.marks.size(); ++i) {
        if (i == kJawRight || i == kJawLeft) jaw.push_back(moves.size());
        if (pattern.marks[i].pulls) moves.push_back(Vec3(s[i] - q[i]));  // the head looks back at the camera
    }
    float width = (pattern.bones[jaw[1]].xy() - pattern.bones[jaw[0]].xy()).length();
    auto made = New<engine::Mesh>(*pattern.head);
    for (auto& vertex : made->vertices) {
        for (int i = 0; i < 4; ++i)
            vertex.place = vertex.place + moves[vertex.bones[i]] * (width * float(vertex.weights[i]) / 255);
        std::fill_n(vertex.bones, 4, uint8_t(0));
    }
    made->binds.clear();
    return made;
}

Ref<Texture> layOnSkin(const Pattern& pattern, Texture& photo, const Marks& marks) {
    cv::Mat image = imageOf(photo), made;
    float size = float(pattern.skins[0]->width());
    Marks from, to;
    for (size_t i = 0; i < marks.size(); ++i) {
        auto& mark = pattern.marks[i];
        if (mark.pulls) {
            from.push_back({mark.uv.x, 1 - mark.uv.y});
            to.push_back(marks[i]);
        }
    }
    Spline spline(from, to);
    constexpr int kCoarse = 64;  // a sheet bends softly: between these, it is flat enough
    cv::Mat coarse(kCoarse, kCoarse, CV_32FC2), fine;
    for (int y = 0; y < kCoarse; ++y)
        for (int x = 0; x < kCoarse; ++x)
            coarse.at<cv::Vec2f>(y, x) = spline(Vec2{float(x) + .5f, float(y) + .5f} * (1.f / kCoarse));
    cv::resize(coarse, fine, cv::Size(int(size), int(size)), 0, 0, cv::INTER_CUBIC);
    cv::remap(image, made, fine, {}, cv::INTER_CUBIC, cv::BORDER_CONSTANT, {0, 0, 0, 255});
    return textureOf(made);
}

int likestSkin(const Pattern& pattern, Texture& shot) {
    cv::Mat own = reds(imageOf(shot));
    std::vector<double> strange;
    for (auto& skin : pattern.skins) strange.push_back(cv::compareHist(own, reds(imageOf(*skin)), cv::HISTCMP_CHISQR));
    return int(std::min_element(strange.begin(), strange.end()) - strange.begin());
}

Ref<Texture> blend(const Pattern& pattern, Texture& shot, int skin, const Tone& tone) {
    cv::Mat made = imageOf(*pattern.skins[size_t(skin)]), face = imageOf(shot, made.size()),
            mask = imageOf(*pattern.mask, made.size());
    cv::cvtColor(face, face, cv::COLOR_RGBA2RGB);
    cv::LUT(face, toneTable(tone), face);
    shift(face, tone);
    made.forEach<cv::Vec4b>([&](cv::Vec4b& p, const int* at) {
        float share = float(mask.at<cv::Vec4b>(at[0], at[1])[0]) / 255;
        auto& shown = face.at<cv::Vec3b>(at[0], at[1]);
        for (int i = 0; i < 3; ++i) p[i] = uint8_t((1 - share) * float(p[i]) + share * float(shown[i]));
    });
    return textureOf(made);
}

Ref<Texture> cutIcon(const Pattern& pattern, Texture& picture) {
    cv::Mat mask = imageOf(*pattern.iconMask), made = imageOf(picture, mask.size());
    made.forEach<cv::Vec4b>(
        [&](cv::Vec4b& p, const int* at) { p[3] = uint8_t(p[3] * mask.at<cv::Vec4b>(at[0], at[1])[0] / 255); });
    return textureOf(made);
}

}  // namespace Palvo::Base::PhotoVantu
