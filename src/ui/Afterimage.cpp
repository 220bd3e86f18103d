#include "ui/Afterimage.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"
#include "ui/LoadAsync.h"
#include "ui/TouchEffect.h"

#include <algorithm>
#include <cmath>

namespace DaskExtensions {
namespace {

// The old picture stays while the new ones fade in, or the ground would shine through both. New ones that fall onto it take
// longer.
constexpr float kStay = .1f, kStayBelow = .3f, kFade = .25f;  // seconds
constexpr float kPatience = .5f;  // for pictures that are still loading: nobody should read for long what was true before

struct FadingPicture : engine::Visual {
    Ref<engine::Texture> picture;  // as large as the screen
    Vec2 screen = Canvas::screen();
    Rect area;  // the part of the picture that shows something, in units of the node
    std::vector<Handle<Node>> parts;
    float secondsLeft = 0;
    float patience = kPatience;

    void OnFrame() override {
        bool isTurned = screen != Canvas::screen();  // or the window has got another size
        if (isTurned) return node().Destroy();

        patience -= Clock::deltaTime();
        if (patience > 0 && std::ranges::any_of(parts, isLoading)) return;

        secondsLeft -= Clock::deltaTime();
        if (secondsLeft <= 0) node().Destroy();
    }

    static bool isLoading(const Handle<Node>& part) {
        if (!part) return false;
        return std::ranges::any_of(part->GetComponentsInChildren<RawImage>(), [](auto* image) { return IsLoading(*image); });
    }

    float alpha() const override { return std::clamp(secondsLeft / kFade, 0.f, 1.f); }

    void Draw(engine::DrawList& list) const override {
        Matrix fromScreen = node().world().inverse();
        list.pushClip(area);  // a software driver needs time for transparent pixels, too
        list.pushTransform({fromScreen.x.xy(), fromScreen.y.xy(), fromScreen.origin.xy()});
        list.picture(picture, {0, 0, screen.x, screen.y}, {0, 0, 1, 1}, {1, 1, 1, 1});
        list.popTransform();
        list.popClip();
    }
};

Rect around(const std::vector<Node*>& parts, const Node& space) {
    constexpr float kLights = 30;  // units that lights and shadows reach beyond their parts
    Vec2 low = {INFINITY, INFINITY};
    Vec2 high = -low;
    for (Node* part : parts) {
        Rect bounds = part->boundsIn(space);
        low = {std::min(low.x, bounds.x - kLights), std::min(low.y, bounds.y - kLights)};
        high = {std::max(high.x, bounds.right() + kLights), std::max(high.y, bounds.top() + kLights)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Ref<engine::Texture> photograph(const std::vector<Node*>& parts) {
    engine::DrawList list;
    list.clear(Canvas::pixelsPerUnit());  // as finely drawn as on the screen
    for (Node* part : parts)
        if (part->activeInHierarchy()) Canvas::draw(list, *part);
    return engine::Graphics::drawApart(list, Canvas::screen());
}

}  // namespace

void LeaveAfterimage(const std::vector<Node*>& parts, Afterimage place) {
    if (std::ranges::none_of(parts, &Node::activeInHierarchy)) return;
    bool isBelow = place == Afterimage::Below;
    Node& neighbour = isBelow ? *parts.front() : *parts.back();
    Node& parent = *neighbour.parent();
    float seconds = (isBelow ? kStayBelow : kStay) + kFade;

    // While the last picture has hardly faded, nobody has seen what came after it, and no other picture is needed. One that lies
    // below begins its time anew, since something else is about to fall onto it.
    for (auto* last : parent.GetComponentsInChildren<FadingPicture>()) {
        if (!std::ranges::equal(last->parts, parts, {}, &Handle<Node>::get)) continue;
        if (last->alpha() > .5f) {
            if (isBelow) last->secondsLeft = seconds;
            return;
        }
        last->node().Destroy();
    }

    auto picture = photograph(parts);
    if (!picture) return;
    Node* made = Node::Create("Afterimage", &parent);
    made->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    made->SetSiblingIndex(neighbour.siblingIndex() + (isBelow ? 0 : 1));
    auto* image = made->AddComponent<FadingPicture>();
    image->picture = picture;
    image->area = around(parts, *made);
    image->parts.assign(parts.begin(), parts.end());
    image->secondsLeft = seconds;
}

static Handle<Node> gLast;  // shows the picture of the whole screen

float ScreenCover() { return gLast ? gLast->GetComponent<FadingPicture>()->alpha() : 0; }

void DissolveScreen(const std::vector<Node*>& awaited) {
    constexpr int kOverAll = 32766;  // only the ring where a finger comes down lies higher

    auto picture = engine::Window::picture();
    if (!picture) return;
    ListView::SkipFades();  // the new page's lists appear with the whole screen

    // What is left of the last picture, and the ring where the finger came down, are in the new one.
    if (gLast) gLast->Destroy();
    TouchEffect::End();

    gLast = Node::Create("Afterimage", Node::KeptRoot());
    gLast->Fill();
    gLast->AddComponent<Canvas>()->SetSortingOrder(kOverAll);

    auto* image = gLast->AddComponent<FadingPicture>();
    image->picture = picture;
    image->area = gLast->rect();
    image->parts.assign(awaited.begin(), awaited.end());
    image->secondsLeft = kFade;
}

}  // namespace DaskExtensions
