#pragma once

#include "engine/Draw.h"
#include "engine/device/Webcam.h"

#include <array>

namespace engine {
class Mesh;
}

// From a photo and 68 marks on a face in it, in the usual order (jaw, brows, nose, eyes, lips): the shape of a head and the
// picture of its skin.
namespace Palvo::Base::PhotoVantu {

// Where the marks lie in a photo, in pixels from its upper left corner.
using Marks = std::vector<Vec2>;

// What all heads are made from. It comes with the program.
struct Pattern : Object {
    // What the pattern knows of one of the marks.
    struct Mark {
        Vec2 place;  // in the photo that the head was modelled from
        Vec2 uv;     // the same place on the picture of the skin
        bool pulls;  // whether the head is bent until this mark lies where the photo of the user has it
    };
    std::vector<Mark> marks;
    Ref<engine::Mesh> head;  // hangs on a first bone, which never moves, and on one for each mark that pulls
    std::vector<Vec3> bones;
    std::vector<Ref<engine::Texture>> skins;
    Ref<engine::Texture> mask, iconMask;  // red where the photo is to be seen

    static Ref<Pattern> load();               // none when its file can't be read
    static Ref<engine::Mesh> sourceMesh();    // the only part of the pattern that is needed to show a stored head
    static Ref<engine::Texture> reference();  // a drawing of a face that shows where the marks lie
};

// The cosine of the jaw's angle, and then lengths in widths of the jaw: nose width, nose length, eye distance, brow length and
// mouth length.
std::array<float, 6> featureValues(const Marks& marks);
// The head of the pattern, bent to the shape of this face.
Ref<engine::Mesh> shapeHead(const Pattern& pattern, const Marks& marks);

// The photo, pulled so that its face lies where the skin has one. The functions below call this picture a shot.
Ref<engine::Texture> layOnSkin(const Pattern& pattern, engine::Texture& photo, const Marks& marks);
// The number of the skin whose colour comes closest to that of the shot.
int likestSkin(const Pattern& pattern, engine::Texture& shot);

// Each from -10 to 10.
struct Tone {
    int brightness = 0, contrast = 0, hue = 0, saturation = 0;
};
// The skin of this number with the face of the shot, in this tone.
Ref<engine::Texture> blend(const Pattern& pattern, engine::Texture& shot, int skin, const Tone& tone);
// What the icon mask leaves of a picture.
Ref<engine::Texture> cutIcon(const Pattern& pattern, engine::Texture& picture);

engine::Webcam::Frame scaled(const engine::Webcam::Frame& frame, float factor);
// Puts the picture before the middle of the background.
Ref<engine::Texture> combine(engine::Texture& picture, engine::Texture& background);

}  // namespace Palvo::Base::PhotoVantu
