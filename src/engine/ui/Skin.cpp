#include "engine/ui/Skin.h"

#include "engine/ui/Label.h"
#include "engine/ui/Pieces.h"

#include <algorithm>

namespace engine::skin {
namespace {

constexpr auto kLeft = TextAlign::MiddleLeft, kCenter = TextAlign::MiddleCenter;
const Shape kEdge = {.radius = kRound, .border = 2, .borderColor = kBlue};
const Shape kField = {.radius = kRound, .border = 2, .borderColor = kLine};

// What an element's name speaks of, and a picture for it.
constexpr std::pair<const char*, const char*> kIcons[] = {
    {"storage", "archive"}, {"money", "money"}, {"coin", "money"}, {"price", "money"}, {"salary", "money"},
    {"stone", "diamond"}, {"gem", "diamond"}, {"diamond", "diamond"}, {"ticket", "ticket"}, {"present", "gift"},
    {"reward", "gift"}, {"prize", "gift"}, {"item", "cube"}, {"player", "user"}, {"manager", "user"},
    {"coach", "user"}, {"face", "user"}, {"user", "user"}, {"chara", "user"}, {"team", "users"}, {"member", "users"},
    {"club", "shield"}, {"emblem", "shield"}, {"rank", "trophy"}, {"league", "trophy"}, {"cup", "trophy"},
    {"medal", "trophy"}, {"lock", "lock"}, {"new", "star"}, {"star", "star"}, {"check", "check"}, {"select", "check"},
    {"clear", "check"}, {"comp", "check"}, {"calendar", "calendar"}, {"schedule", "calendar"}, {"time", "clock-o"},
    {"limit", "clock-o"}, {"stamina", "bolt"}, {"injury", "medkit"}, {"match", "futbol-o"}, {"ball", "futbol-o"},
    {"photo", "camera"}, {"flag", "flag"}, {"nation", "flag"}, {"wear", "suitcase"}, {"uniform", "suitcase"},
    {"tactic", "sitemap"}, {"formation", "sitemap"}, {"info", "info"}, {"help", "question"},
    {"mission", "check-square-o"}, {"panel", "th"}, {"notice", "bullhorn"}, {"banner", "bullhorn"},
    {"room", "comments"}, {"pvp", "bolt"}, {"exchange", "exchange"}, {"grow", "line-chart"}, {"train", "line-chart"},
    {"skill", "magic"}, {"ability", "magic"}, {"setting", "cog"}, {"option", "cog"}, {"home", "home"},
    {"menu", "bars"}, {"scout", "user-plus"}, {"event", "calendar"}, {"arrow", "arrow-right"},
    {"back", "chevron-left"}, {"next", "chevron-right"}, {"prev", "chevron-left"}, {"sort", "sort-amount-desc"},
    {"search", "search"}, {"edit", "pencil"}, {"share", "share-alt"}, {"sound", "volume-up"}, {"mail", "envelope"},
    {"message", "comment"}, {"shop", "shopping-cart"}, {"gauge", "tachometer"}, {"spin", "refresh"},
    {"load", "refresh"}, {"first", "angle-double-left"}, {"last", "angle-double-right"},
};

}  // namespace

TextStyle text(float size, Color color, TextAlign align, bool bold) {
    TextStyle style;
    style.size = size, style.color = color, style.align = align;
    style.style = bold ? FontStyle::Bold : FontStyle::Normal;
    return style;
}

const Place kCard = {text(30, kInk, kLeft, true), text(28, kInk, kLeft), text(26, kFaint, kLeft), text(28, kInk, kLeft)};
const Place kWindow = {text(34, kInk, kCenter, true), text(28, kInk, kCenter), text(26, kFaint, kLeft), text(28, kInk, kLeft), kPale, kBlue, 72, 2};
const Place kRow = {text(28, kInk, kLeft, true), text(24, kFaint, kLeft), text(24, kFaint, kLeft), text(26, kInk, kLeft)};
const Place kCell = {text(24, kInk, kCenter, true), text(24, kInk, kCenter), text(22, kFaint, kLeft), text(24, kInk, kLeft)};
const Place kBar = {text(28, kWhite, kLeft, true), text(26, kWhite, kLeft), text(24, kTrough, kLeft), text(26, kWhite, kLeft), kNothing, kGold, 56};

void attach(const Parts& parts, std::string_view name, Node& node) {
    for (auto& part : parts) if (part.element->name() == name) part.element->bind(&node);
}

const char* iconOf(std::string_view name) {
    for (auto& [word, icon] : kIcons) if (speaksOf(name, word)) return icon;
    return nullptr;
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
    room(node, -1, kControl, 1);
    Node& label = write(node, "Text", caption(filled ? kWhite : kBlue));
    room(label, -1, -1, 1, 1);
    attach(parts, "mTargetGraphic", node);
    attach(parts, "mLabel", label);
}

void tile(Node& node, const Parts& parts, std::string_view name, const Place& place) {
    bool bar = &place == &kBar;
    const char* icon = iconOf(name);
    paint(node, bar ? kNothing : kWhite, bar ? Shape() : kField);
    arrange<VerticalLayoutGroup>(node, {4, 4, 10, 10}, 6, kCenter);
    room(node, icon ? 72 : -1, bar ? -1 : 130, 1, 1);
    Node& on = stretched(node, "On");
    paint(on, bar ? Color{1, 1, 1, .14f} : kPale, {.radius = bar ? 0 : kRound}).SetCatchesRays(false);
    on.AddComponent<LayoutElement>()->SetIgnoreLayout(true);
    on.SetActive(false);
    if (icon) {
        Node* mark = Node::Create("Icon", &node);
        paint(*mark, kNothing, {.icon = icon, .iconShare = 1, .iconColor = bar ? kWhite : kBlue}).SetCatchesRays(false);
        room(*mark, 42, 42, -1, 0);
    }
    TextStyle style = text(20, bar ? kWhite : kBlue, kCenter, !bar);
    style.bestFit = true, style.minSize = 14, style.maxSize = icon ? 20 : 26;
    attach(parts, "mLabel", write(node, "Text", style));
    attach(parts, "mCheckmark", on);
    attach(parts, "mTargetGraphic", node);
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
    Node* arrow = Node::Create("Arrow", &node);
    paint(*arrow, kNothing, {.icon = "chevron-down", .iconShare = 1, .iconColor = kFaint}).SetCatchesRays(false);
    room(*arrow, 24, 24);
    attach(parts, "mTargetGraphic", node);
    attach(parts, "mLabel", label);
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
    Shape tile = {.radius = kRound, .icon = icon ? icon : "picture-o", .iconColor = place.icon};
    graphic.SetColor(place.tile);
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
