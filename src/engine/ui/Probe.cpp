#include "engine/ui/Probe.h"

#include "engine/Font.h"
#include "engine/Format.h"
#include "engine/Markup.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Selectable.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int kFingerId = 100;  // which no real finger has
Vec2 gFingerPlace;

Vec2 centerOf(const Node& node) { return (node.world() * Vec3(node.rect().center())).xy(); }

// The node that takes the tap when somebody taps a text.
Node* controlOf(Node* node) {
    for (Node* n = node; n; n = n->parent())
        for (auto& c : n->components())
            if (c->running() && c->handles(PointerClick)) return n;
    return node;
}

// What can be read on it: one text for each line, and for each stretch between two icons.
std::vector<String> wordsOf(const Label& label) {
    std::vector<std::u32string> parts(1);
    for (const Letter& letter : readLetters(label.text(), label.style().rich, FontStyle::Normal))
        if (letter.code == '\n' || GlyphId::of(letter.shape).face == Face::Icons) parts.emplace_back();
        else parts.back() += letter.code;

    std::vector<String> words;
    for (auto& part : parts)
        if (String text = String(Format::utf8(part)).trim(); !text.empty()) words.push_back(text);
    return words;
}

bool says(const Label& label, std::string_view what) {
    if (label.text() == what) return true;
    if (!label.text().contains(what)) return false;  // spares most labels the reading of their words
    return std::ranges::count(wordsOf(label), String(what)) > 0;
}

struct Found {
    std::vector<Node*> named, written;  // by name, and by the text on them
};

void collect(Node& node, std::string_view what, Found& found) {
    auto* label = node.GetComponent<Label>();
    if (node.name() == what) found.named.push_back(&node);
    else if (label && says(*label, what)) found.written.push_back(controlOf(&node));
    for (auto& child : node.children()) {
        bool isCanvas = child->GetComponent<Canvas>();  // find() searches each canvas by itself
        if (child->activeInHierarchy() && !isCanvas) collect(*child, what, found);
    }
}

ListView* listOf(const Found& found) {
    auto* list = found.named.empty() ? nullptr : found.named[0]->GetComponentInParent<ListView>();
    return list && list->indexOf(*found.named[0]) >= 0 ? list : nullptr;
}

// In a list, `row` is a row; elsewhere, it is the number among all that were found.
Node* choose(const Found& found, int row) {
    ListView* list = listOf(found);
    for (Node* node : found.named)
        if (list && list->indexOf(*node) == row) return node;
    auto& all = found.named.empty() ? found.written : found.named;
    return !list && size_t(row) < all.size() ? all[size_t(row)] : nullptr;
}

// Scrolls whatever it lies in until it can be seen.
void reveal(Node& node) {
    for (Node* n = node.parent(); n; n = n->parent()) {
        auto* scroll = n->GetComponent<ScrollRect>();
        if (!scroll || !node.isBelow(*scroll->content())) continue;
        Rect window = scroll->viewport()->rect();
        Rect area = node.boundsIn(*scroll->viewport());

        // How much of the node lies beyond each edge of the viewport.
        float left = std::max(window.x - area.x, 0.f);
        float right = std::max(area.right() - window.right(), 0.f);
        float below = std::max(window.y - area.y, 0.f);
        float above = std::max(area.top() - window.top(), 0.f);
        Vec2 move = {left - right, below - above};

        auto* list = n->GetComponent<ListView>();
        if (move != Vec2() && list) list->ScrollTo(list->indexOf(node));  // which also ends a movement of the list's own
        else if (move != Vec2()) scroll->content()->SetAnchoredPosition(scroll->content()->anchoredPosition() + move);
    }
}

}  // namespace

Node* Probe::find(std::string_view what, int row) {
    auto canvases = Canvas::all();
    for (size_t i = canvases.size(); i--;) {  // the foremost first
        Found found;
        collect(canvases[i]->node(), what, found);
        if (Node* node = choose(found, row)) return node;

        // It may be further down in its list.
        ListView* list = listOf(found);
        if (!list || row >= list->count()) continue;
        list->ScrollTo(row);
        found = {};
        collect(canvases[i]->node(), what, found);
        if (Node* node = choose(found, row)) return node;
    }
    return nullptr;
}

std::string Probe::obstacle(Node& node) {
    reveal(node);
    constexpr Vec2 kAnywhere;  // for a group, all points are alike
    for (const Node* n = &node; n; n = n->parent())
        if (auto* group = n->GetComponent<GroupAlpha>(); group && group->running() && !group->CanBeTouched(kAnywhere))
            return "fingers go through " + std::string(n->path());

    auto hits = Canvas::hits(centerOf(node));
    if (hits.empty()) return "nothing there takes a finger";
    if (hits[0]->isBelow(node) || node.isBelow(*hits[0])) return "";
    return "it lies under " + std::string(hits[0]->path());
}

void Probe::press(Node& node) {
    gFingerPlace = centerOf(node);
    Input::touch(kFingerId, Touch::Began, gFingerPlace);
}

void Probe::release() { Input::touch(kFingerId, Touch::Ended, gFingerPlace); }

std::string Probe::text(const Node& node) {
    std::string all;
    for (auto* label : node.GetComponentsInChildren<Label>())
        if (!label->text().empty()) all += (all.empty() ? "" : " ") + std::string(label->text());
    return all;
}

std::string Probe::seen() {
    std::string all;
    for (Canvas* canvas : Canvas::all())
        for (auto* control : canvas->node().GetComponentsInChildren<Selectable>()) {
            Node& node = control->node();
            std::string words;
            for (auto* label : node.GetComponentsInChildren<Label>())
                for (const String& text : wordsOf(*label)) words += (words.empty() ? "" : ", ") + std::string(text);
            if (words.empty() && node.parent()) words = "in " + std::string(node.parent()->name());
            all += (all.empty() ? "" : "; ") + std::string(node.name()) + " (" + words + ")";
        }
    return all.empty() ? "nothing" : all;
}

}  // namespace engine
