#include "scenes/start/TitleLogo.h"

#include "engine/Draw.h"
#include "engine/ui.h"
#include "engine/ui/Animator.h"

#include <cmath>

namespace Palvo::Scenes::Title {
namespace {

constexpr Vec2 kNameBox = {690, 200}, kRibbon = {560, 56};
constexpr Color kInk = Color::hex(0x071433), kSnow = Color::hex(0xFFFFFF), kIce = Color::hex(0x9CC9FF);
constexpr Color kBright = Color::hex(0xFFE28A), kGold = Color::hex(0xF0A21A);

TextLayout typeset(const char* key, float size, Vec2 box) {
    TextStyle style;
    style.color = kSnow;
    style.size = style.maxSize = size;
    style.bestFit = true;
    style.wrap = false;
    style.style = FontStyle::BoldAndItalic;
    return engine::layoutText(T(key), style, box);
}

// The logo arrives from the front: large at first, and ever more slowly.
Ref<AnimatorController> flight() {
    auto clip = New<Clip>();
    clip->name = "Arrive";
    clip->length = 1.2f;
    clip->pose = [](Node& node, float share) {
        // The share of the way that is left. There is none after five eighths of the time.
        float left = std::pow(1 - std::min(share * 1.6f, 1.f), 3.f);
        node.SetLocalScale({1 + left * 1.5f, 1 + left * 1.5f, 1});
    };
    auto made = New<AnimatorController>();
    made->states = {clip};
    return made;
}

}  // namespace

void TitleLogo::OnCreate() {
    mName = typeset("title_logo_name", 190, kNameBox);
    mSubtitle = typeset("title_logo_subtitle", 34, kRibbon);
    node().GetOrAddComponent<Animator>()->SetController(flight());
}

float TitleLogo::progress() const { return node().GetComponent<Animator>()->state().normalizedTime; }
void TitleLogo::Arrive() {
    constexpr float kAtEnd = 1;
    node().GetComponent<Animator>()->Play("Arrive", kAtEnd);
}

void TitleLogo::Draw(engine::DrawList& list) const {
    // A ball in golden rings.
    Vec2 middle = node().rect().center();
    Vec2 crest = middle + Vec2{0, 95};
    auto around = [&](float size) -> Rect { return {crest.x - size / 2, crest.y - size / 2, size, size}; };
    constexpr float kShadow = 240, kBlur = 50;
    list.shadow(around(kShadow), {0, 0, 0, .6f}, kShadow / 2, kBlur);
    for (auto [size, color] : {std::pair{250.f, kInk}, {236.f, kGold}, {222.f, kBright}, {210.f, kInk}})
        list.fill(around(size), color, size / 2);
    list.icon("futbol-o", around(196), kSnow);

    // The name. Copies of it all around, in a dark colour, make its outline, which is thicker below.
    Vec2 corner = middle - kNameBox * .5f - Vec2{0, 50};
    for (int i = 0; i < 16; ++i) {
        float turn = float(i) * float(M_PI) / 8;
        list.text(mName, corner + Vec2{std::cos(turn) * 8, std::sin(turn) * 8 - 4}, kInk);
    }
    for (auto& glyph : mName.glyphs) {
        Rect r = glyph.place;
        r.x += corner.x;
        r.y += corner.y;
        list.glyph(glyph, {{r.x, r.y}, {r.x, r.top()}, {r.right(), r.top()}, {r.right(), r.y}}, {kIce, kSnow, kSnow, kIce});
    }

    // The subtitle, on a slanting ribbon, which has colours and no texture.
    constexpr float kSlant = 18;  // how far the upper edge lies to the right of the lower one
    Vec2 left = middle - Vec2{kRibbon.x / 2, 190};
    list.quad(nullptr,
        {left, left + Vec2{kSlant, kRibbon.y}, left + Vec2{kRibbon.x + kSlant, kRibbon.y}, left + Vec2{kRibbon.x, 0}}, {},
        {kGold, kBright, kBright, kGold});
    list.text(mSubtitle, left + Vec2{kSlant / 2, 0}, kInk);
}

}  // namespace Palvo::Scenes::Title
