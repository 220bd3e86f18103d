/*
 * Tests how a listener sorts touches on a control into presses, clicks, long presses, swipes and
 * drags, and when it leaves them to the list around it. The callbacks write words into gLog; touch
 * plays one gesture frame by frame, then returns the log and empties it, so each expectation
 * covers a single gesture. Where a list is involved, the offset of its content shows who got the
 * drag.
 */
#include "ui/EventListener.h"

#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

namespace {

std::string gLog;

struct Row : Component {
    ELEMENT(Button, mBtn);
};
struct Page : Component {
    ELEMENT(Button, mBtn);
    ELEMENT(Toggle, mTgl);
    ELEMENT(List<Row>, mList);
};

void log(EventListener& listener) {
    // In the order of the Swipe values, which serve as the index.
    const char* ways[] = {"up", "down", "left", "right"};
    listener.mOnClick = [] { gLog += "click "; };
    listener.mOnLongPress = [] { gLog += "long "; };
    listener.mOnLongPressSe = [](int cue) { gLog += "se" + std::to_string(cue) + " "; };
    listener.mOnPress = [](bool down) { gLog += down ? "press " : "release "; };
    listener.mOnSelect = [](bool on) { gLog += on ? "on " : "off "; };
    listener.mOnSwipe = unbound([ways](Swipe way, Vec2) { gLog += std::string(ways[int(way)]) + " "; });
}

Vec2 centerOf(Component& part) { return (part.node().world() * Vec3(part.node().rect().center())).xy(); }

// Puts a finger down, moves it by each of the steps, a frame each, and lifts it after so many frames.
std::string touch(Component& part, std::initializer_list<Vec2> steps, int held = 1) {
    Vec2 at = centerOf(part);
    Input::touch(0, Touch::Began, at);
    settle(1);
    for (Vec2 step : steps) {
        at = at + step;
        Input::touch(0, Touch::Moved, at);
        // One frame for each step, because a swipe is judged by how far the finger moves in a
        // frame as well as in all.
        settle(1);
    }
    settle(held);
    Input::touch(0, Touch::Ended, at);
    settle(1);
    return std::exchange(gLog, "");
}

}  // namespace

TEST(EventListener, tellsClicksLongPressesAndSwipesApart) {
    auto* page = CreateFromTemplate<Page>("page", Look::Page);
    page->mBtn->onClick = [] { gLog += "button "; };
    auto& listener = EventListener::Get(page->mBtn->node());
    // Asking again gives the same listener, so callbacks set in different places meet on one
    // object.
    EXPECT_EQ(&listener, &EventListener::Get(page->mBtn->node()));
    log(listener);

    Button& button = *page->mBtn;
    // Held for 28 frames it is still a click, for 40 a long press, which takes the place of the
    // click and of the button's own onClick. A shift of 8 each way does not disturb that, but 20
    // out and back ends both. A swipe needs more than 100 in all and a fast frame: five steps of
    // 29 make 145 and still count for nothing. The diagonal (60, 60) goes right, (60, -60) down.
    const struct {
        std::initializer_list<Vec2> steps;
        int held;
        const char* seen;
    } cases[] = {
        {{}, 28, "press release button click "},
        {{}, 40, "press long se2 release "},
        {{{8, 8}}, 40, "press long se2 release "},
        {{{20, 0}, {-20, 0}}, 40, "press release "},  // a drag is neither
        {{{0, 71}, {0, 30}}, 1, "press up release "},
        {{{0, 70}, {0, 30}}, 1, "press release "},      // 100 are not more than 100
        {{{0, 300}, {0, 29}}, 1, "press up release "},  // once, by its fastest frame
        {{{29, 0}, {29, 0}, {29, 0}, {29, 0}, {29, 0}}, 1, "press release "},
        {{{60, 0}, {60, 0}, {60, 0}}, 1, "press right release "},
        {{{-60, 20}, {-60, 20}}, 1, "press left release "},
        {{{60, -60}, {60, -60}}, 1, "press down release "},
        {{{60, 60}, {60, 60}}, 1, "press right release "},
    };
    for (auto& c : cases) EXPECT_EQ(touch(button, c.steps, c.held), c.seen) << &c - cases;

    button.SetInteractable(false);
    // A button that is switched off hears nothing, not even the press.
    EXPECT_EQ(touch(button, {}, 40), "");
    button.SetInteractable(true);
    // The cover has no picture yet, so the finger still reaches the button. The Image added while
    // it is down is what gets in the way, and the long press must then not come.
    Node* cover = Node::Create("cover");
    cover->Fill();
    cover->AddComponent<Canvas>()->SetSortingOrder(9);
    Input::touch(0, Touch::Began, centerOf(button));
    settle(1);
    cover->AddComponent<Image>();
    settle(40);
    EXPECT_EQ(gLog, "press ") << "something has opened over it";
}

TEST(EventListener, hearsOfTogglesThatFingersSwitch) {
    auto* page = CreateFromTemplate<Page>("page", Look::Page);
    log(EventListener::Get(page->mTgl->node()));
    EXPECT_EQ(touch(*page->mTgl, {}), "press release click on ");
    // Switching by code is silent; the log tells of fingers alone.
    page->mTgl->SetIsOn(false);
    EXPECT_EQ(gLog, "");
    EXPECT_EQ(touch(*page->mTgl, {{20, 0}}), "press release ");
    EXPECT_FALSE(page->mTgl->isOn());
}

TEST(EventListener, leavesListsTheirDrags) {
    auto* page = CreateFromTemplate<Page>("page", Look::Page);
    Array<int> items(0);
    items.resize(100);
    page->mList.Show(
        items, unbound([](Row& row, int&) { EventListener::Get(row.mBtn->node()).mOnClick = [] { gLog += "click "; }; }));
    settle(30);
    // Without inertia the offset is that of the drag alone.
    page->mList->scroll()->inertia = false;
    auto moved = [&] {
        return std::exchange(gLog, "") + std::to_string(int(page->mList->scroll()->content()->anchoredPosition().y));
    };
    Button& button = *page->mList.row(3)->mBtn;
    touch(button, {{0, 20}, {0, 20}, {0, 20}});
    // The finger moves 60 but the content 40: the first step goes into recognising the drag.
    EXPECT_EQ(moved(), "40");

    // One that drags itself, and one that does both.
    page->mList->ScrollTo(0);
    auto& listener = EventListener::Get(button.node());
    listener.mOnDrag = [](EventListener::DragState state, PointerEvent&) { gLog += std::to_string(int(state)); };
    touch(button, {{0, 20}, {0, 20}, {0, 20}});
    // A listener with mOnDrag keeps the drag to itself, so the list stays where it is.
    EXPECT_EQ(moved(), "0");
    // Naming the scroll makes the listener pass the drag on as well as report it.
    EventListener::Get(button.node(), page->mList->scroll());
    // 0 is the begin, each of the three moves gives a 1, and lifting the finger gives the 2.
    EXPECT_EQ(touch(button, {{0, 20}, {0, 20}, {0, 20}}), "01112");
    EXPECT_EQ(moved(), "40");
    // Now the list is dragged from somewhere else on the page.
    page->mList->ScrollTo(0);
    EventListener::Get(page->mTgl->node(), page->mList->scroll());
    touch(*page->mTgl, {{0, 21}, {0, 20}, {0, 20}});
    EXPECT_EQ(moved(), "40");
}
