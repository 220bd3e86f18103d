#include "engine/ui/Skin.h"

#include "engine/ui/Label.h"
#include "engine/ui/Pieces.h"

#include <algorithm>

namespace engine::skin {
namespace {

constexpr auto kLeft = TextAlign::MiddleLeft, kCenter = TextAlign::MiddleCenter;
const Shape kEdge = {.radius = kRound, .border = 2, .borderColor = kBlue};
const Shape kField = {.radius = kRound, .border = 2, .borderColor = kLine};

}  // namespace

TextStyle text(float size, Color color, TextAlign align, bool bold) {
    TextStyle style;
    style.size = size, style.color = color, style.align = align;
    style.style = bold ? FontStyle::Bold : FontStyle::Normal;
    return style;
}

const Place kCard = {text(30, kInk, kLeft, true), text(28, kInk, kLeft), text(26, kFaint, kLeft), text(28, kInk, kLeft)};
const Place kWindow = {
    text(34, kInk, kCenter, true), text(28, kInk, kCenter), text(26, kFaint, kLeft), text(28, kInk, kLeft), kPale, kBlue, 72, 2};
const Place kRow = {text(28, kInk, kLeft, true), text(24, kFaint, kLeft), text(24, kFaint, kLeft), text(26, kInk, kLeft)};
const Place kCell = {text(24, kInk, kCenter, true), text(24, kInk, kCenter), text(22, kFaint, kLeft), text(24, kInk, kLeft)};
const Place kBar = {text(28, kWhite, kLeft, true), text(26, kWhite, kLeft), text(24, kTrough, kLeft), text(26, kWhite, kLeft),
    kNothing, kGold, 56, 3, true};
const Place kTopBar = {text(28, kWhite, kLeft, true), text(24, kWhite, kLeft, true), text(24, kTrough, kLeft),
    text(24, kWhite, kLeft), kNothing, kGold, 56, 3, true};
const Place kPoster = {text(44, kWhite, kCenter, true), text(24, kWhite, kCenter), text(22, kTrough, kCenter),
    text(24, kWhite, kCenter), kNothing, kGold, 56, 3, true};

void attach(const Parts& parts, std::string_view name, Node& node) {
    for (auto& part : parts)
        if (part.element->name() == name) part.element->bind(&node);
}

LayoutElement& room(Node& node, float width, float height, float flexibleWidth, float flexibleHeight) {
    auto* element = node.GetOrAddComponent<LayoutElement>();
    element->SetPreferred({width, height});
    element->SetFlexible({flexibleWidth, flexibleHeight});
    return *element;
}

Image& paint(Node& node, Color color, const Shape& shape) {
    auto* image = node.AddComponent<Image>();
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

void card(Node& node) { paint(node, kWhite, kField); }

// A text that gives way, then breaks, before it is cut.
static TextStyle caption(Color color) {
    TextStyle style = text(26, color, kCenter, true);
    style.bestFit = true, style.minSize = 18, style.maxSize = 26;
    return style;
}

void button(Node& node, const Parts& parts, bool filled) {
    paint(node, filled ? kBlue : kWhite, kEdge);
    arrange<HorizontalLayoutGroup>(node, {16, 16, 6, 6});
    room(node, -1, kControl, 1).SetMin({-1, kControl});
    Node& label = write(node, "Text", caption(filled ? kWhite : kBlue));
    room(label, -1, -1, 1, 1);
    attach(parts, "mTargetGraphic", node);
    attach(parts, "mLabel", label);
}

static Node& mark(Node& parent, const char* icon, float size, Color color) {
    Node* node = Node::Create("Icon", &parent);
    paint(*node, kNothing, {.icon = icon, .iconShare = 1, .iconColor = color}).SetCatchesRays(false);
    room(*node, size, size, -1, 0);
    return *node;
}

void tile(Node& node, const Parts& parts, std::string_view name, const Place& place) {
    bool bar = place.dark;
    const char* icon = iconOf(name);
    paint(node, bar ? kNothing : kWhite, bar ? Shape() : kField);
    arrange<VerticalLayoutGroup>(node, {4, 4, 10, 10}, 6, kCenter);
    room(node, icon ? 72 : -1, bar ? -1 : 130, 1, 1);
    Node& on = stretched(node, "On");
    paint(on, bar ? Color{1, 1, 1, .14f} : kPale, {.radius = bar ? 0 : kRound}).SetCatchesRays(false);
    on.AddComponent<LayoutElement>()->SetIgnoreLayout(true);
    on.SetActive(false);
    if (icon) mark(node, icon, 42, bar ? kWhite : kBlue);
    TextStyle style = text(20, bar ? kWhite : kBlue, kCenter, !bar);
    style.bestFit = true, style.minSize = 14, style.maxSize = icon ? 20 : 26;
    attach(parts, "mLabel", write(node, "Text", style));
    attach(parts, "mCheckmark", on);
    attach(parts, "mTargetGraphic", node);
}

void pill(Node& node, const Parts& parts) {
    paint(node, {1, 1, 1, .14f}, {.radius = kRound});
    arrange<HorizontalLayoutGroup>(node, {12, 12, 0, 0}, 0, kCenter);
    room(node, -1, 72);
    TextStyle style = text(24, kWhite, kCenter, true);
    style.wrap = false;
    attach(parts, "mLabel", write(node, "Text", style));
    attach(parts, "mTargetGraphic", node);
}

// A line with words between what begins and ends it.
static Node& line(Node& node, const Parts& parts, Color ground = kWhite) {
    paint(node, ground, kField);
    arrange<HorizontalLayoutGroup>(node, {24, 24, 6, 6}, 20, kLeft);
    room(node, -1, kControl, 1).SetMin({-1, kControl});
    attach(parts, "mTargetGraphic", node);
    return node;
}

static void words(Node& node, const Parts& parts, Color color = kInk) {
    Node& label = write(node, "Text", text(28, color, kLeft, true));
    room(label, -1, -1, 1, 1);
    attach(parts, "mLabel", label);
}

void entry(Node& node, const Parts& parts, std::string_view name, bool filled) {
    line(node, parts, filled ? kBlue : kWhite);
    if (const char* icon = iconOf(name)) mark(node, icon, 36, filled ? kWhite : kBlue);
    words(node, parts, filled ? kWhite : kInk);
    mark(node, "chevron-right", 22, filled ? kWhite : kFaint);
}

void tick(Node& node, const Parts& parts) {
    Node& box = mark(line(node, parts), "square-o", 40, kFaint);
    Node& on = stretched(box, "On");
    paint(on, kWhite, {.icon = "check-square", .iconShare = 1, .iconColor = kBlue}).SetCatchesRays(false);
    attach(parts, "mCheckmark", on);
    words(node, parts);
}

void toggle(Node& node, const Parts& parts) {
    Node& on = stretched(node, "On");
    paint(on, kPale, kEdge).SetCatchesRays(false);
    on.AddComponent<LayoutElement>()->SetIgnoreLayout(true);
    attach(parts, "mCheckmark", on);
    button(node, parts, false);
}

void dropDown(Node& node, const Parts& parts) {
    paint(node, kWhite, kField);
    arrange<HorizontalLayoutGroup>(node, {16, 16, 6, 6});
    room(node, 240, kControl, 1);
    Node& label = write(node, "Text", text(28, kInk, kLeft));
    room(label, -1, -1, 1, 1);
    mark(node, "chevron-down", 24, kFaint);
    attach(parts, "mTargetGraphic", node);
    attach(parts, "mLabel", label);
}

void gauge(Node& node, const Parts& parts) {
    room(node, 200, 22, 1);
    paint(node, kTrough, {.radius = 11}).SetCatchesRays(false);
    Node& fill = stretched(node, "Fill");
    paint(fill, kBlue, {.radius = 11}).SetCatchesRays(false);
    attach(parts, "mFill", fill);
}

void slider(Node& node, const Parts& parts) {
    room(node, 200, 64, 1);
    Node& area = stretched(node, "Area", 20);
    Node& track = stretched(area, "Track");
    track.SetAnchorMin({0, .5f});
    track.SetAnchorMax({1, .5f});
    track.SetSizeDelta({0, 10});
    paint(track, kTrough, {.radius = 5});
    Node& fill = stretched(track, "Fill");
    paint(fill, kBlue, {.radius = 5}).SetCatchesRays(false);
    Node* handle = Node::Create("Handle", &area);
    handle->SetSizeDelta({40, 40});
    paint(*handle, kWhite, {.radius = 20, .border = 2, .shadow = 6, .borderColor = kBlue});
    attach(parts, "mArea", area);
    attach(parts, "mFill", fill);
    attach(parts, "mHandle", *handle);
    attach(parts, "mTargetGraphic", *handle);
}

Node& inputField(Node& node, const Parts& parts) {
    paint(node, kWhite, kField);
    room(node, 300, kControl, 1);
    TextStyle style = text(28, kInk, kLeft);
    style.rich = false;
    Node &label = write(node, "Text", style), &hint = write(node, "Placeholder", text(28, kFaint, kLeft));
    label.Fill(16);
    hint.Fill(16);
    attach(parts, "mLabel", label);
    attach(parts, "mPlaceholder", hint);
    attach(parts, "mTargetGraphic", node);
    return hint;
}

void picture(Node& node, Graphic& graphic, std::string_view name, const Place& place) {
    const char* icon = iconOf(name);
    Shape tile = {.radius = kRound, .fill = place.tile, .icon = icon ? icon : "picture-o", .iconColor = place.icon};
    if (auto* image = dynamic_cast<Image*>(&graphic)) image->SetShape(tile);
    if (auto* image = dynamic_cast<RawImage*>(&graphic)) image->SetShape(tile);
    room(node, place.picture, place.picture);
}

Node& scroll(Node& node, const Parts& parts) {
    Node& window = stretched(node, "Viewport");
    window.AddComponent<Mask>();
    Node* content = Node::Create("Content", &window);
    content->SetPivot({.5f, 1});
    content->SetAnchorMin({0, 1});
    content->SetAnchorMax({1, 1});
    attach(parts, "mViewport", window);
    attach(parts, "mContent", *content);
    return *content;
}

}  // namespace engine::skin
