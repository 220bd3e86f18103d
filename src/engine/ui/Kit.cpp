/*
 * Builds and styles the nodes of screens in code: layout boxes, painted plates, texts, veils and
 * short animations. The helpers add or reuse the components they need, and many hand the node back
 * so that calls can be nested, as stroke does with pin, plate and box. All veils share one colour
 * and one handle at file level: colorVeils only notes the new target, and each Veil works out the
 * blend for itself in its late frame. Where a component is fetched with GetComponent and used
 * unchecked, the node must already have it.
 */
#include "engine/ui/Kit.h"

#include "engine/Clock.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenArea.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Skin.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine::kit {
namespace {

// The colour of all veils, which passes over to a new one.
struct {
    Color from = kDusk, to = kDusk;
    double changed = 0;  // when it was given the new one
} gVeils;

Color veilColor() {
    constexpr double kPassing = .3;  // seconds
    float share = float(std::clamp((Clock::unscaledTime() - gVeils.changed) / kPassing, 0., 1.));
    auto& [from, to, changed] = gVeils;
    return {std::lerp(from.r, to.r, share), std::lerp(from.g, to.g, share), std::lerp(from.b, to.b, share), 1};
}

Handle<Node> gVeilBehindPages;

class Veil : public Image {
public:
    // Set anew each frame, so that a veil follows both a colour in passing and the coming or going
    // of the veil behind the pages, without being told of either.
    void OnLateFrame() override {
        constexpr float kDark = .88f;
        SetColor(faded(veilColor(), isReplaced() ? 0 : kDark));
    }

private:
    // Two veils on top of each other would darken the picture twice. This one gives way only once
    // the other is fully there, since during its fade the ground would shine through. The veil
    // behind the pages must leave itself out, or it would vanish as soon as it had faded in.
    bool isReplaced() const {
        Node* other = gVeilBehindPages.get();  // has a GroupAlpha, since the background fades it in and out
        return other && other != &node() && other->activeInHierarchy() && other->GetComponent<GroupAlpha>()->alpha() == 1;
    }
};

// The icon above the words of an empty list. A list without such words has none.
class MissingIcon : public Graphic {
public:
    // Only the pointer is kept, and CopyFrom hands on the same one, so the text must outlive this
    // component and its copies.
    const char* icon = nullptr;
    // The parent must have a Label. Its words are looked up at each drawing, so the icon comes and
    // goes with them.
    void Draw(DrawList& list) const override {
        auto* words = node().parent()->GetComponent<Label>();
        if (!words->text().empty()) list.icon(icon, node().rect(), mColor);
    }
    void CopyFrom(const Component& other) override {
        Graphic::CopyFrom(other);
        icon = static_cast<const MissingIcon&>(other).icon;
    }
};

class GrowsIn : public Component {
public:
    // The first scale is set here and not left to OnFrame, or the node could be seen at its full
    // size before it starts to grow. Each time it's enabled, it grows again.
    void OnEnable() override {
        mSeconds = 0;
        grow(node(), mSeconds);
    }
    void OnFrame() override {
        // The time runs on after the growing has ended, and grow then sets a scale of 1 in each
        // frame. Any other scale given to the node is overwritten while this component runs.
        mSeconds += Clock::deltaTime();
        grow(node(), mSeconds);
    }

private:
    float mSeconds = 0;
};

}  // namespace

Node& box(Node& parent, const char* name) { return *Node::Create(name, &parent); }

// Preferred and flexible sizes are replaced on every call. The least size is touched only if at
// least one of its two values is 0 or more; otherwise an earlier one stays.
LayoutElement& room(Node& node, const Room& wanted) {
    auto* element = node.GetOrAddComponent<LayoutElement>();
    element->SetPreferred({wanted.width, wanted.height});
    if (wanted.minWidth >= 0 || wanted.minHeight >= 0) element->SetMin({wanted.minWidth, wanted.minHeight});
    element->SetFlexible({wanted.growX, wanted.growY});
    return *element;
}

Image& paint(Node& node, Color color, const Shape& shape) {
    auto* image = node.GetOrAddComponent<Image>();
    image->SetColor(color);
    image->SetShape(shape);
    return *image;
}

Node& write(Node& parent, const char* name, const TextStyle& style) {
    Node* node = Node::Create(name, &parent);
    node->AddComponent<Label>()->SetStyle(style);
    return *node;
}

Node& stretched(Node& parent, const char* name, float inset) {
    Node* node = Node::Create(name, &parent);
    node->Fill(inset);
    return *node;
}

// The corner is both anchor and pivot, so the offset runs from a corner of the parent to the same
// corner of the node. An axis whose size is 0 or less is as long as its content: window passes
// {718, 0} and gets a fixed width and a fitted height.
Node& dock(Node& node, Vec2 corner, Vec2 offset, Vec2 size) {
    node.SetAnchorMin(corner);
    node.SetAnchorMax(corner);
    node.SetPivot(corner);
    node.SetAnchoredPosition(offset);
    node.SetSizeDelta(size);
    // With both sizes given, a fitter that the node already has is left as it is. Whoever docks
    // such a node has to turn the fitter off first, as board does.
    if (size.x > 0 && size.y > 0) return node;
    auto* fitter = node.GetOrAddComponent<ContentSizeFitter>();
    fitter->horizontal = size.x <= 0;
    fitter->vertical = size.y <= 0;
    return node;
}

Node& pin(Node& node, Vec2 at, Vec2 size) {
    // The pivot has to be set after dock, which puts it at the same place as the anchor. In the
    // middle, it lets stroke place and turn the line about its centre.
    dock(node, at, {}, size).SetPivot({.5f, .5f});
    return node;
}

Node& stroke(Node& parent, Vec2 from, Vec2 to, Color color, float width) {
    Vec2 way = to - from;  // the line is longer than this by its width: its round ends lie around the two points
    // From {0, 0} to {30, 40} with a width of 4, the way is 50 long: the plate gets 54 by 4 and a
    // radius of 2, its middle comes to {15, 20}, and it's turned by about 53 degrees. Two equal
    // points give a round dot. The width must be above 0, or dock would add a fitter.
    Node& made = pin(plate(box(parent, "Stroke"), color, width / 2), {}, {way.length() + width, width});
    made.SetAnchoredPosition(from + way * .5f);
    made.SetLocalEulerAngles({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>});
    return made;
}

Node& board(const ElementBase& scroll, Vec2 size) {
    auto* rect = scroll.node()->GetComponent<ScrollRect>();
    rect->horizontal = true;
    rect->movementType = ScrollRect::Movement::Clamped;
    rect->viewport()->GetComponent<Mask>()->SetBleed(0);  // the sheet is cut off at the edges of the window
    Node& sheet = *rect->content();
    // The fitter and the layout group would size the sheet and line up its children by themselves.
    // Both are off, so that the given size holds and what lies on the board can be placed freely.
    sheet.GetComponent<ContentSizeFitter>()->SetEnabled(false);
    sheet.GetComponent<VerticalLayoutGroup>()->SetEnabled(false);
    return dock(sheet, {0, 1}, {}, size);
}

Node& card(Node& node) {
    paint(node, kWhite, {.radius = kRound, .shadow = 6});
    return node;
}

void veil(Node& root) {
    Node& ground = stretched(root, "Veil");
    ground.SetSiblingIndex(0);
    // Comes before paint, which asks for an Image and is to find this one. The other way round,
    // paint would add a plain Image first.
    ground.AddComponent<Veil>();
    constexpr Color kFoot = {.32f, .33f, .36f, .78f};  // makes the veil darker towards the lower edge
    paint(ground, kDusk, {.foot = kFoot}).SetCatchesRays(false);
}

void veilBehindPages(Node& picture) {
    veil(picture);
    gVeilBehindPages = picture.Find("Veil");
}

void colorVeils(Color color) {
    // The passage starts from the colour seen at this moment, so a change in the middle of another
    // one doesn't jump. Giving the same target again changes nothing and doesn't start the passage
    // anew.
    if (color != gVeils.to) gVeils = {veilColor(), color, Clock::unscaledTime()};
}

Node& page(Node& root) {
    Node& all = stretched(root, "scaller");
    all.AddComponent<ScreenArea>();
    return column(all, {.x = kMargin, .y = kMargin}, kGap, TextAlign::UpperLeft);
}

Node& titleLine(Node& page, const ElementBase& title, float size) {
    Node& line = row(box(skin::headline(page)));
    room(line, {.growX = 1});
    say(title, size, kWhite, kLeft);
    room(*title.node(), {.width = 200, .growX = 1});
    return put(line, title);
}

Node& plate(Node& node, Color color, float radius) {
    auto* image = node.GetOrAddComponent<Image>();
    image->SetColor(color);
    image->SetShape({.radius = radius});
    image->SetCatchesRays(false);
    return node;
}

Node& row(Node& node, LayoutGroup::Padding padding, float spacing, TextAlign align) {
    arrange<HorizontalLayoutGroup>(node, padding, spacing, align);
    return node;
}

Node& column(Node& node, LayoutGroup::Padding padding, float spacing, TextAlign align) {
    arrange<VerticalLayoutGroup>(node, padding, spacing, align);
    return node;
}

Node& window(Node& root) {
    root.GetOrAddComponent<Image>()->SetColor(faded(kNight, .5f));
    constexpr Vec2 kSize = {718, 0};  // as high as what it holds
    Node& sheet = dock(box(root, "Sheet"), {.5f, .5f}, {}, kSize);
    skin::frame(sheet, kDeep);
    return column(sheet, {.x = 20, .y = 20}, 16);
}

TextStyle text(float size, Color color, TextAlign align, bool bold) {
    return {.font = bold ? "design-bold" : "design-demibold",
        .size = size,
        .style = bold ? FontStyle::Bold : FontStyle::Normal,
        .color = color,
        .align = align};
}

static Label& labelOf(const ElementBase& element) { return *element.node()->GetComponent<Label>(); }

constexpr float kReadable = 18;  // the least size that can be read on a small phone, in canvas units

void say(const ElementBase& label, float size, Color color, TextAlign align, bool bold) {
    TextStyle style = text(size, color, align, bold);
    style.bestFit = true;
    // A size of 40 may shrink to 32. At 20, a fifth less would be 16, so it stops at 18. At 14 the
    // least size is 14 too, so that it doesn't exceed the greatest.
    style.minSize = std::min(size, std::max(size * .8f, kReadable));  // a fifth smaller at most, and still readable
    style.maxSize = size;
    labelOf(label).SetStyle(style);
}

void shout(const ElementBase& label, float size, Color color) {
    using Gradation = TextEffects::Gradation;
    // Must come before outline, which takes its width from the size in the label's style.
    say(label, size);
    outline(label);
    labelOf(label).effects().gradation = {.type = Gradation::Vertical, .from = color, .offset = .2f};  // upwards, to white
    labelOf(label).effects().italic = {.targetAngle = 80, .widthScale = .92f};  // at 90 degrees, letters are upright
}

void outline(const ElementBase& label, Color color) {
    // A twentieth of the letter size within limits: 2 at a size of 40, but 1.5 at 20 and 3 at 80.
    float width = std::clamp(labelOf(label).style().size / 20, 1.5f, 3.f);
    labelOf(label).effects().outline = {color, {width, width}};
}

void face(Node& node, const char* icon, float size) {
    node.GetComponent<Image>()->SetColor(kPlate);
    node.GetComponent<Image>()->SetShape({.radius = 16, .icon = icon, .iconShare = .46f, .iconColor = kWhite});
    // Inactive children are searched too, so that a second call still finds the label that the
    // first one has hidden.
    node.GetComponentInChildren<Label>(Node::kWithInactive)->SetActive(false);
    room(node, {.width = size, .height = size, .minWidth = size, .minHeight = size});
}

void sized(const ElementBase& element, float width, float height) {
    room(*element.node(), {.width = width, .height = height, .minWidth = width, .minHeight = height});
}

void setIcon(Node& control, const char* icon) {
    for (auto& child : control.children()) {
        auto* image = child->GetComponent<Image>();
        // Only direct children that already show an icon get the new one, so a plain background
        // keeps its look. The rest of the shape is kept.
        if (!image || !image->shape().icon) continue;
        auto shape = image->shape();
        shape.icon = icon;
        image->SetShape(shape);
    }
}

void crest(const ElementBase& emblem, float size) {
    sized(emblem, size, size);
    emblem.node()->GetComponent<RawImage>()->SetShape(
        {.fill = kNothing, .icon = "shield", .iconShare = .86f, .iconColor = kGold});
}

void sayEmpty(Node& label, const char* icon, bool onDark) {
    constexpr float kIcon = 96;
    // How high the words begin, as a share of the height. A list on a light ground is low, so the icon above the words needs a larger
    // share there.
    float wordsBegin = onDark ? .7f : .45f;
    label.GetComponent<Label>()->SetStyle(text(28, onDark ? kSoft : kFaint, TextAlign::UpperCenter));
    label.SetAnchorMin({0, 0});
    label.SetAnchorMax({1, wordsBegin});
    label.SetOffsetMin({kMargin, 0});
    label.SetOffsetMax({-kMargin, 0});
    auto* sign = dock(box(label, "Icon"), {.5f, 1}, {0, 20}, {kIcon, kIcon}).AddComponent<MissingIcon>();
    // dock has left the pivot at the upper edge, from which the icon would hang down into the
    // words. With the pivot at its foot, it stands 20 above them.
    sign->node().SetPivot({.5f, 0});
    sign->icon = icon;
    sign->SetColor(faded(onDark ? kSoft : kOff, .5f));
    sign->SetCatchesRays(false);
}

void hide(const ElementBase& element) { element.node()->SetActive(false); }

void grow(Node& part, float seconds) {
    constexpr float kGrowing = .35f;    // seconds
    constexpr float kOvershoot = 1.7f;  // the more, the further it grows beyond its size before it comes back
    float t = std::clamp(seconds / kGrowing, 0.f, 1.f) - 1;  // from -1 to 0
    constexpr float kLeast = .001f;                          // at a scale of 0, no place within the part could be worked out
    // A cubic that runs from 0 to 1 and overshoots: at t = -1 it gives 1 - 2.7 + 1.7 = 0, which
    // kLeast raises, and at t = 0 it gives 1. The peak of about 1.1 comes near t = -.42, some .2
    // seconds after the start.
    float scale = std::max(1 + (kOvershoot + 1) * t * t * t + kOvershoot * t * t, kLeast);
    part.SetLocalScale({scale, scale, 1});
}

void growsIn(Node& node) { node.AddComponent<GrowsIn>(); }

Ref<AnimatorController> popUpAnimation(float seconds, bool widens) {
    constexpr float kComing = .18f, kGoing = .25f;  // seconds

    auto clip = New<Clip>();
    clip->name = "Pop";
    clip->length = seconds;
    clip->events = {{seconds, "OnAnimEnd"}};

    // Here share is how much of the clip has passed. With 2 seconds, at a share of .045, half of
    // kComing is over: the alpha is .5, toCome is .25 and the scale 1.125. Going only fades and
    // leaves the scale at 1. A clip shorter than .43 seconds starts to go before it has fully
    // come, so its alpha stays below 1.
    clip->pose = unbound([seconds, widens](Node& node, float share) {
        float in = std::min(share * seconds / kComing, 1.f);
        float out = std::min((1 - share) * seconds / kGoing, 1.f);
        float toCome = (1 - in) * (1 - in);
        node.GetComponent<GroupAlpha>()->SetAlpha(std::min(in, out));
        if (widens) node.SetLocalScale({1 - .4f * toCome, 1, 1});
        else node.SetLocalScale({1 + .5f * toCome, 1 + .5f * toCome, 1});
    });

    auto made = New<AnimatorController>();
    made->states = {clip};
    return made;
}

void fades(Node& node) {
    node.GetOrAddComponent<GroupAlpha>();
    node.GetOrAddComponent<Animator>()->SetController(AnimatorController::standIn());  // whose clips "In" and "Out" fade
}

void popsUp(Node& node, float seconds, bool widens) {
    // The pose of the clip sets the alpha unchecked, so the GroupAlpha has to be there before the
    // animation plays.
    node.GetOrAddComponent<GroupAlpha>();
    node.GetOrAddComponent<Animator>()->SetController(popUpAnimation(seconds, widens));
}

}  // namespace engine::kit
