/*
 * Builds and styles the nodes of the HUD. The layout functions change a node in place and return
 * it, so that calls nest: window() makes a node with box(), places it with dock(), paints it with
 * plate() and hands it back as a column(). say(), face() and crest() reach for components that
 * must already be on the element's node. popUp() builds an animation in code, and popsUp()
 * attaches it together with the GroupAlpha that its pose needs.
 */
#include "match/hud/Kit.h"

#include "engine/ui/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"

#include <algorithm>

namespace hud {

Node& box(Node& parent, const char* name) { return *Node::Create(name, &parent); }

Node& dock(Node& node, Vec2 corner, Vec2 offset, Vec2 size) {
    node.SetAnchorMin(corner);
    node.SetAnchorMax(corner);
    node.SetPivot(corner);
    node.SetAnchoredPosition(offset);
    node.SetSizeDelta(size);
    if (size.x > 0 && size.y > 0) return node;
    // An axis without a size is measured from the content: window() passes {718, 0}, so its sheet
    // stays 718 wide while its height follows what it holds.
    auto* fitter = node.GetOrAddComponent<ContentSizeFitter>();
    fitter->horizontal = size.x <= 0, fitter->vertical = size.y <= 0;
    return node;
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
    root.GetOrAddComponent<Image>()->SetColor({.02f, .05f, .1f, .5f});
    Node& sheet = dock(box(root, "Sheet"), {.5f, .5f}, {}, {718, 0});
    // plate() turns ray catching off, so the sheet has to turn it on again to stop touches.
    plate(sheet, kDeep, 20).GetComponent<Image>()->SetCatchesRays(true);
    return column(sheet, {20, 20, 20, 20}, 16);
}

void say(const engine::ElementBase& label, float size, Color color, TextAlign align, bool bold) {
    TextStyle style = text(size, color, align, bold);
    // Words that are too long shrink instead of wrapping, down to 60 percent: a size of 30 may
    // become 18.
    style.bestFit = true, style.minSize = size * .6f, style.maxSize = size, style.wrap = false;
    label.node()->GetComponent<Label>()->SetStyle(style);
}

void face(const engine::ElementBase& button, const char* icon, float size) {
    Node& node = *button.node();
    node.GetComponent<Image>()->SetColor(kNight);
    node.GetComponent<Image>()->SetShape({.radius = 16, .icon = icon, .iconShare = .46f, .iconColor = kWhite});
    // `true` also finds a label that is already hidden, so face() can be called again on the same
    // button to change its icon.
    node.GetComponentInChildren<Label>(true)->SetActive(false);
    room(node, size, size).SetMin({size, size});
}

void sized(const engine::ElementBase& element, float width, float height) {
    room(*element.node(), width, height).SetMin({width, height});
}
void crest(const engine::ElementBase& emblem, float size) {
    sized(emblem, size, size);
    emblem.node()->GetComponent<RawImage>()->SetShape({.fill = kNothing, .icon = "shield", .iconShare = .86f, .iconColor = kSun});
}

void hide(const engine::ElementBase& element) { element.node()->SetActive(false); }

Ref<AnimatorController> popUp(float seconds, bool slides) {
    auto clip = New<Clip>();
    clip->name = "Pop";
    clip->length = seconds;
    clip->events = {{seconds, "OnAnimEnd"}};
    clip->pose = unbound([seconds, slides](Node& node, float share) {
        // `share` runs from 0 to 1, so share * seconds is the time gone by. The node fades in over
        // .18 seconds and out over the last .25; a clip shorter than .43 never gets fully opaque.
        // After .09 seconds `in` is .5 and `left` is .25: a width of .9 when it slides, else a
        // scale of 1.125 on its way down from 1.5 to 1.
        float in = std::min(share * seconds / .18f, 1.f), out = std::min((1 - share) * seconds / .25f, 1.f);
        float left = (1 - in) * (1 - in);
        node.GetComponent<GroupAlpha>()->SetAlpha(std::min(in, out));
        if (slides) node.SetLocalScale({1 - .4f * left, 1, 1});
        else node.SetLocalScale({1 + .5f * left, 1 + .5f * left, 1});
    });
    auto made = New<AnimatorController>();
    made->states = {clip};
    return made;
}

void fades(Node& node) {
    node.GetOrAddComponent<GroupAlpha>();
    node.GetOrAddComponent<Animator>()->SetController(AnimatorController::standIn());
}

void popsUp(Node& node, float seconds, bool slides) {
    node.GetOrAddComponent<GroupAlpha>();
    node.GetOrAddComponent<Animator>()->SetController(popUp(seconds, slides));
}

}  // namespace hud
