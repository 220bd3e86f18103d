/*
 * Gives bare nodes the look of buttons, tiles, fields, sliders and the like. The builders paint a
 * node, tell the layout what room it wants, add child nodes for icons, words and handles, and pass
 * these through attach() to the elements of the control that will work with them. Nothing is kept
 * here between calls: the shapes and places are constants, and what a control shows later is up to
 * its own component. The component has to be on the node before those builders run that go through
 * paintControl(). currentGround() also serves controls that are long finished, from
 * Captioned::SetCurrent().
 */
#include "engine/ui/Skin.h"

#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"

#include <algorithm>

namespace engine::skin {
namespace {

constexpr Color kLit = Color::hex(0x4A90FF);  // the upper edge of what is filled
const Shape kFilled = {
    .radius = kRound, .border = 2, .shadow = 8, .borderColor = Color::hex(0x8DB9FF), .foot = {.5f, .62f, .82f}};
const Shape kIrreversible = {
    .radius = kRound, .border = 2, .shadow = 8, .borderColor = Color::hex(0xF7A1A9), .foot = {.78f, .62f, .62f}};
const Shape kPlain = {.radius = kRound, .border = 2, .shadow = 5, .borderColor = kLine, .foot = {.88f, .92f, .98f}};
const Shape kChosen = {.radius = kRound, .border = 4, .borderColor = kGold};
const Shape kField = {.radius = kRound, .border = 2, .borderColor = kLine};

// The frame of a title goes when the title is empty or hidden.
class TitleFrame : public Visual {
public:
    // Worked out afresh at each call, so nothing has to tell the frame when the title changes.
    float alpha() const override { return Layout::width(node()).preferred > 0 ? 1 : 0; }
};

}  // namespace

// A window has room for two controls side by side.
static Place inWindow(Place place) {
    place.inRow = 2;
    return place;
}

// `dark` is more than a colour: tile() goes by it to drop its card and to take its height from the
// bar.
static Place onDark(Place place) {
    place.emptyPicture = kNothing;
    place.emptyPictureIcon = kGold;
    place.pictureSize = 56;
    place.dark = true;
    return place;
}

// How a title, a text, a caption and a value look in each place.
const Place kPage = {text(30, kWhite, kLeft, kBold), text(28, kWhite, kLeft), text(26, kSoft, kLeft), text(28, kWhite, kLeft)};
const Place kCard = {text(30, kInk, kLeft, kBold), text(28, kInk, kLeft), text(26, kFaint, kLeft), text(28, kInk, kLeft)};
const Place kWindow =
    inWindow({text(30, kInk, kLeft, kBold), text(26, kInk, kLeft), text(26, kFaint, kLeft), text(28, kInk, kLeft)});
const Place kQuestion =
    inWindow({text(34, kInk, kCenter, kBold), text(28, kInk, kCenter), text(26, kFaint, kLeft), text(28, kInk, kLeft)});
const Place kRow = {text(28, kInk, kLeft, kBold), text(24, kFaint, kLeft), text(24, kFaint, kLeft), text(26, kInk, kLeft)};
const Place kCell = {text(24, kInk, kCenter, kBold), text(24, kInk, kCenter), text(22, kFaint, kLeft), text(24, kInk, kLeft)};
const Place kBar =
    onDark({text(28, kWhite, kLeft, kBold), text(26, kWhite, kLeft), text(24, kTrough, kLeft), text(26, kWhite, kLeft)});
const Place kTopBar =
    onDark({text(28, kWhite, kLeft, kBold), text(24, kWhite, kLeft, kBold), text(24, kTrough, kLeft), text(24, kWhite, kLeft)});
const Place kPoster =
    onDark({text(44, kWhite, kCenter, kBold), text(24, kWhite, kCenter), text(22, kTrough, kCenter), text(24, kWhite, kCenter)});

// The names are those of the members declared with ELEMENT, such as mLabel. A name that no part
// has is passed over silently, so a builder can offer a node to controls that have no use for it;
// but after a member is renamed, its element stays unbound without any message unless the string
// here changes too.
void attach(const Parts& parts, std::string_view name, Node& node) {
    for (auto& part : parts)
        if (part.element->name() == name) part.element->bind(&node);
}

// The words on a button. Long ones get smaller, then take a second line, before they are cut.
static TextStyle buttonWords(Color color) {
    // 26 is both the usual and the largest size, so the words can only shrink from it, down to 18.
    TextStyle style = text(26, color, kCenter, kBold);
    style.bestFit = true;
    style.minSize = 18;
    style.maxSize = 26;
    return style;
}

// Goes to the end of the parent's children, so in a row the order of the calls decides the place:
// before the words for an icon, after them for an arrow. It catches no rays, so that a finger on
// it meets the control and not the icon.
static Node& addIcon(Node& parent, const char* icon, float size, Color color) {
    Node* node = Node::Create("Icon", &parent);
    paint(*node, kNothing, {.icon = icon, .iconShare = 1, .iconColor = color}).SetCatchesRays(false);
    room(*node, {.width = size, .height = size, .growY = 0});
    return *node;
}

static void paintControl(Node& node, Weight weight) {
    // Grey rather than faded while it is switched off. Else nobody could read blue words on a page, or white ones in a window.
    // Each colour here is multiplied with the one painted, and makes a grey of it.
    Color off;
    // For a filled control, kLit is 74, 144, 255; times 1, .75, .5 that gives about 74, 108, 128,
    // a dull blue grey. The fourth number is the alpha, which Selectable::Begin() applies to the
    // whole control, words included.
    if (weight == Weight::Plain) {
        paint(node, kWhite, kPlain);
        off = {.8f, .82f, .85f, .82f};
    } else if (weight == Weight::Filled) {
        paint(node, kLit, kFilled);
        off = {1, .75f, .5f, .8f};
    } else {
        paint(node, kBad, kIrreversible);
        off = {.5f, 1, 1, .8f};
    }
    // The node must have its Selectable by now, as the result isn't checked. This replaces all
    // colours of the control: those not named here return to the defaults in Colors, such as .8
    // grey while pressed.
    node.GetComponent<Selectable>()->SetColors({.disabled = off});
}

void button(Node& node, const Parts& parts, const char* icon, Weight weight) {
    // Whatever isn't Plain has a coloured ground and needs white words; Plain is white itself, so
    // its words take the accent.
    bool filled = weight != Weight::Plain;
    paintControl(node, weight);
    arrange<HorizontalLayoutGroup>(node, {.x = 16, .y = 6}, kGap, kCenter);
    room(node, {.height = kControl, .minHeight = kControl, .growX = 1});
    if (icon) addIcon(node, icon, 32, filled ? kWhite : kAccent);
    Node& label = write(node, "Text", buttonWords(filled ? kWhite : kAccent));
    // Beside an icon, the label is only as wide as its words, so that both together stand in the middle.
    room(label, {.growX = icon ? kUnasked : 1.f, .growY = 1});
    attach(parts, "mTargetGraphic", node);
    attach(parts, "mLabel", label);
}

void tile(Node& node, const Parts& parts, const char* icon, const Place& place) {
    bool inBar = place.dark;
    paint(node, inBar ? kNothing : kWhite, inBar ? Shape() : kPlain);
    arrange<VerticalLayoutGroup>(node, {.x = 4, .y = 10}, 6, kCenter);
    float width = icon ? 72 : kUnasked;
    float height = inBar ? kUnasked : 130;  // in a bar, a tile is as high as the bar
    room(node, {.width = width, .height = height, .growX = 1, .growY = 1});

    // Lies behind the icon and the words, as it is made before them, and is kept out of the
    // column, where it would take up a place of its own. Toggle::show() switches it on; for a
    // control without mCheckmark it stays hidden.
    Node& on = stretched(node, "On");
    paint(on, inBar ? faded(kWhite, .14f) : kCream, inBar ? Shape() : kChosen).SetCatchesRays(false);
    on.AddComponent<LayoutElement>()->SetIgnoreLayout(true);
    on.SetActive(false);

    if (icon) addIcon(node, icon, inBar ? 42 : 56, inBar ? kWhite : kAccent);

    float size = inBar ? 20 : 22;
    TextStyle style = text(size, inBar ? kWhite : kInk, kCenter, inBar ? kRegular : kBold);
    style.bestFit = true;
    style.minSize = 14;
    style.maxSize = icon ? size : 26;  // without an icon, there is room for larger words

    attach(parts, "mLabel", write(node, "Text", style));
    attach(parts, "mCheckmark", on);
    attach(parts, "mTargetGraphic", node);
}

void pill(Node& node, const Parts& parts) {
    // The colours of the Selectable stay as they are here, so by default a pill that is switched
    // off fades to an alpha of .4 instead of turning grey.
    paint(node, {1, 1, 1, .14f}, {.radius = kRound});
    arrange<HorizontalLayoutGroup>(node, {.x = 12}, 0, kCenter);
    room(node, {.height = 72});
    TextStyle style = text(24, kWhite, kCenter, kBold);
    style.wrap = false;
    attach(parts, "mLabel", write(node, "Text", style));
    attach(parts, "mTargetGraphic", node);
}

// A control that takes a whole line: its icon or box, its words and its arrow stand side by side.
static void line(Node& node, const Parts& parts, Weight weight) {
    paintControl(node, weight);
    arrange<HorizontalLayoutGroup>(node, {.x = 24, .y = 6}, 20, kLeft);
    room(node, {.height = kControl, .minHeight = kControl, .growX = 1});
    attach(parts, "mTargetGraphic", node);
}

static void words(Node& node, const Parts& parts, Color color = kInk) {
    Node& label = write(node, "Text", text(28, color, kLeft, kBold));
    // The words take all the width that the icons leave, which pushes the arrow of entry() to the
    // far end of the line.
    room(label, {.growX = 1, .growY = 1});
    attach(parts, "mLabel", label);
}

void entry(Node& node, const Parts& parts, const char* icon, Weight weight) {
    bool filled = weight != Weight::Plain;
    line(node, parts, weight);
    if (icon) addIcon(node, icon, 36, filled ? kWhite : kAccent);
    words(node, parts, filled ? kWhite : kInk);
    addIcon(node, "chevron-right", 22, filled ? kWhite : kFaint);
}

void tick(Node& node, const Parts& parts) {
    line(node, parts, Weight::Plain);
    Node& box = addIcon(node, "square-o", 40, kFaint);
    // A child of the box that covers it: the empty box always stays, and the ticked one comes and
    // goes above it. It needn't be hidden here, since Toggle::show() sets it when the toggle is
    // enabled.
    Node& on = stretched(box, "On");
    paint(on, kNothing, {.icon = "check-square", .iconShare = 1, .iconColor = kAccent}).SetCatchesRays(false);
    attach(parts, "mCheckmark", on);
    words(node, parts);
}

// Makes a new node at each call, so the caller has to keep the result, as Captioned does in
// mCurrentGround.
Node& currentGround(Node& control) {
    Node& ground = stretched(control, "On");
    // SetCurrent() calls this when the control has its words already. At the end of the children,
    // the ground would cover them.
    ground.SetSiblingIndex(0);
    paint(ground, kCream, kChosen).SetCatchesRays(false);
    ground.AddComponent<LayoutElement>()->SetIgnoreLayout(true);
    return ground;
}

void toggle(Node& node, const Parts& parts) {
    // A toggle that is on thus looks just like a button that is current.
    attach(parts, "mCheckmark", currentGround(node));
    button(node, parts, nullptr, Weight::Plain);
}

void dropDown(Node& node, const Parts& parts) {
    paint(node, kWhite, kField);
    arrange<HorizontalLayoutGroup>(node, {.x = 16, .y = 6});
    room(node, {.width = 240, .height = kControl, .growX = 1});
    Node& label = write(node, "Text", text(28, kInk, kLeft));
    room(label, {.growX = 1, .growY = 1});
    addIcon(node, "chevron-down", 24, kFaint);
    attach(parts, "mTargetGraphic", node);
    attach(parts, "mLabel", label);
}

void gauge(Node& node, const Parts& parts) {
    room(node, {.width = 200, .height = 22, .growX = 1});
    // The radius is half the height of 22, which makes the ends round.
    paint(node, kTrough, {.radius = 11}).SetCatchesRays(false);
    Node& fill = stretched(node, "Fill");
    paint(fill, kLit, {.radius = 11, .foot = kFilled.foot}).SetCatchesRays(false);
    attach(parts, "mFill", fill);
}

void slider(Node& node, const Parts& parts) {
    room(node, {.width = 200, .height = 64, .growX = 1});
    // In a slider 200 wide, the area goes from 20 to 180. A handle with its centre at the left end
    // then covers 0 to 40, and so stays within the node.
    Node& area = stretched(node, "Area", 20);  // half a handle less at each end, where the handle would hang over

    Node& track = stretched(area, "Track");
    // Both anchors lie at half the height, so the track is as wide as the area and exactly 10
    // high, however high the slider gets.
    track.SetAnchorMin({0, .5f});
    track.SetAnchorMax({1, .5f});
    track.SetSizeDelta({0, 10});
    paint(track, kTrough, {.radius = 5});

    Node& fill = stretched(track, "Fill");
    paint(fill, kAccent, {.radius = 5}).SetCatchesRays(false);

    Node* handle = Node::Create("Handle", &area);
    handle->SetSizeDelta({40, 40});
    paint(*handle, kWhite, {.radius = 20, .border = 2, .shadow = 6, .borderColor = kAccent});

    attach(parts, "mArea", area);
    attach(parts, "mFill", fill);
    attach(parts, "mHandle", *handle);
    // The handle is the target graphic too, so only it takes on the tint of a press; the alpha of
    // a state still fades the whole slider.
    attach(parts, "mTargetGraphic", *handle);
}

Node& inputField(Node& node, const Parts& parts) {
    paint(node, kWhite, kField);
    room(node, {.width = 300, .height = kControl, .growX = 1});
    // A long text keeps to its line: its letters get smaller, and what is still too long is cut off.
    TextStyle style = text(28, kInk, kLeft);
    style.rich = false;
    style.wrap = false;
    style.bestFit = true;
    style.minSize = 18;
    style.maxSize = style.size;
    Node& label = write(node, "Text", style);
    label.AddComponent<Mask>();

    Node& hint = write(node, "Placeholder", text(28, kFaint, kLeft));
    // No layout group arranges this node, so both texts are placed by hand. They get the same
    // offsets, so that typed words begin where the hint began: in a field 300 wide, each has 268.
    for (Node* words : {&label, &hint}) {
        words->Fill();
        words->SetOffsetMin({16, 0});
        words->SetOffsetMax({-16, 0});
    }
    attach(parts, "mLabel", label);
    attach(parts, "mPlaceholder", hint);
    attach(parts, "mTargetGraphic", node);
    return hint;
}

void picture(Node& node, Graphic& graphic, const char* icon, const Place& place) {
    Shape empty = {
        .radius = kRound, .fill = place.emptyPicture, .icon = icon ? icon : "picture-o", .iconColor = place.emptyPictureIcon};
    // The graphic may be of either kind, and each has its own SetShape(). Any other kind gets only
    // its size.
    if (auto* image = dynamic_cast<Image*>(&graphic)) image->SetShape(empty);
    if (auto* image = dynamic_cast<RawImage*>(&graphic)) image->SetShape(empty);
    room(node, {.width = place.pictureSize, .height = place.pictureSize});
}

Node& headline(Node& page) {
    constexpr Vec2 kBarSize = {8, 34};
    constexpr float kToTitle = 14;  // from the bar
    // The title starts at 8 + 14 = 22 from the left, which leaves the bar its place within the
    // padding.
    Node& made = column(box(page, "Headline"), {.left = kBarSize.x + kToTitle, .y = 2}, kGap, kLeft);
    made.AddComponent<TitleFrame>();
    Node& bar = plate(box(made, "Bar"), kGold, 4);
    // Outside the layout, the bar neither pushes the title down nor is moved by the column; dock()
    // alone places it.
    bar.AddComponent<LayoutElement>()->SetIgnoreLayout(true);
    constexpr Vec2 kLeftEdge = {0, .5f}, kNoOffset = {};
    dock(bar, kLeftEdge, kNoOffset, kBarSize);
    return made;
}

Node& ribbon(Node& window) { return column(box(window, "Ribbon"), {.x = kMargin, .y = kGap}); }

Image& frame(Node& window, Color color, Color foot) {
    return paint(window, color, {.radius = 28, .border = 2, .shadow = 24, .borderColor = kEdge, .foot = foot});
}

Node& scroll(Node& node, const Parts& parts) {
    Node& window = stretched(node, "Viewport");
    window.AddComponent<Mask>()->SetBleed(kGap);  // for shadows and badges at its edges
    // Has to be a direct child of the viewport: ScrollRect compares its local position with the
    // viewport's rect.
    Node* content = Node::Create("Content", &window);
    // Pivot and anchors hold the content by its upper edge, across the full width. When rows are
    // added it grows downwards, and what is on the screen stays where it is.
    content->SetPivot({.5f, 1});
    content->SetAnchorMin({0, 1});
    content->SetAnchorMax({1, 1});
    attach(parts, "mViewport", window);
    attach(parts, "mContent", *content);
    return *content;
}

}  // namespace engine::skin
