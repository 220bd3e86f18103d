/*
 * Moves lists by finger, wheel, speed or call and checks which rows are then to be seen. A case
 * usually builds a Numbers, which makes the page and holds the items: show fills the list and
 * waits until it has faded in, while fill leaves the frames to the case. drag feeds in touches,
 * settle runs frames, and seen turns the visible rows into text such as "3 4 5 ". When items
 * change, the case changes its array first and then tells the list with ItemInserted, ItemRemoved
 * or Refresh, or fills it again.
 */
#include "engine/Loop.h"
#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

struct Row : Component {
    ELEMENT(Label, mNameTxt);
};
struct Page : Component {
    ELEMENT(List<Row>, mList, text("sample_nobody"));
};
struct Choice : Component {
    ELEMENT(Button, mChoiceBtn, say("?"));
};
struct Choices : Component {
    ELEMENT(List<Choice>, mList);
};
struct Shelf : Component {
    ELEMENT(List<Row>, mList, across(3));
};
struct Shelves : Component {
    ELEMENT(List<Shelf>, mShelves);
};

// A page with a list of so many numbers.
struct Numbers {
    explicit Numbers(int count) : page(*CreateFromTemplate<Page>("numbers", Look::Page)) {
        for (int i = 0; i < count; ++i) items.add(i);
    }
    // Showing the items again is more than a refresh: new rows are made while the old ones still
    // fade out. focus is the item at which the list opens.
    void fill(int focus = 0) {
        page.mList.Show(items, unbound([](Row& row, int& i) { row.mNameTxt->SetText(Format::text("{0}", i)); }), focus);
    }
    void show(int focus = 0) {
        fill(focus);
        settle(20);
    }
    // What a person sees in the window, from its start.
    std::string seen() {
        Node& window = *list().scroll()->viewport();
        std::vector<std::pair<float, std::string>> rows;
        for (auto* label : list().scroll()->content()->GetComponentsInChildren<Label>()) {
            Rect area = label->node().boundsIn(window);
            Rect all = window.rect();
            // A row counts as seen even when only a part of it lies in the window, so the first
            // and the last one may be cut off.
            if (area.top() < all.y || area.y > all.top() || area.right() < all.x || area.x > all.right()) continue;
            // y grows upwards, so this is the distance from the top plus the one from the left.
            // One of the two is the same for all rows of a simple list, and sorting gives the
            // reading order for both directions.
            rows.emplace_back(std::round(all.top() - area.top() + area.x), label->text());
        }
        std::sort(rows.begin(), rows.end());
        std::string all;
        for (auto& row : rows) all += row.second + " ";
        return all;
    }
    ListView& list() { return *page.mList; }
    // One at a time, from left to right.
    void layAcross(bool loops) {
        list().across = 1;
        list().loops = loops;
        list().stop = ListView::Stop::Start;
    }
    // Moves the right edge of the window inwards; a negative amount makes it wider.
    void narrow(float by) {
        Node& window = *list().scroll()->viewport();
        window.SetOffsetMax(window.offsetMax() - Vec2{by, 0});
    }
    Page& page;
    Array<int> items{Array<int>(0)};
};

std::string numbers(int from, int to) {
    std::string all;
    for (; from <= to; ++from) all += std::to_string(from) + " ";
    return all;
}

// Touches, moves by an equal part in each frame and lets go. Fewer frames make a faster swipe, and
// 0 frames with equal ends make a tap.
void drag(Vec2 from, Vec2 to, int frames) {
    Input::touch(0, Touch::Began, from);
    settle(1);
    for (int i = 1; i <= frames; ++i) {
        Input::touch(0, Touch::Moved, from + (to - from) * (float(i) / float(frames)));
        settle(1);
    }
    Input::touch(0, Touch::Ended, to);
    settle(1);
}

}  // namespace

TEST(List, showsTheRightItemsInTheFrameOfAFling) {
    Numbers numbers(10000);
    numbers.show();
    std::string start = numbers.seen();
    // Each number is followed by one space, so counting the spaces gives the number of rows.
    // Starting from 0, they must follow each other without a gap.
    EXPECT_EQ(start, ::numbers(0, int(std::count(start.begin(), start.end(), ' ')) - 1));
    numbers.list().scroll()->SetVelocity({0, 100000});  // several windows a frame
    for (int i = 0, last = 0; i < 30; ++i) {
        settle(1);
        std::string seen = numbers.seen();
        int first = std::stoi(seen);
        // Checked after each single frame, since rows that are filled one frame late would show up
        // only here.
        EXPECT_EQ(seen, ::numbers(first, first + int(std::count(seen.begin(), seen.end(), ' ')) - 1));
        EXPECT_GT(first, std::exchange(last, first));
    }
    // Rows are used again: of 10000 items fewer than 20 have a node.
    EXPECT_LT(numbers.list().scroll()->content()->childCount(), 20);
}

TEST(List, isOnlyStoppedByATapWhileItRolls) {
    auto* page = CreateFromTemplate<Choices>("choices", Look::Page);
    Array<int> items(0);
    items.resize(100);
    int clicks = 0;
    page->mList.Show(
        items, unbound([&clicks](Choice& row, int&) { row.mChoiceBtn->onClick = unbound([&clicks] { ++clicks; }); }));
    settle(20);

    ScrollRect& scroll = *page->mList->scroll();
    Vec2 middle = (scroll.node().world() * Vec3(scroll.node().rect().center())).xy();
    scroll.SetVelocity({0, 2000});
    settle(5);
    // A touch on the rolling list only stops it. The finger lands on a button, but that must not
    // count as a click.
    drag(middle, middle, 0);
    float stopped = scroll.content()->anchoredPosition().y;
    settle(10);
    EXPECT_EQ(scroll.content()->anchoredPosition().y, stopped);
    EXPECT_EQ(clicks, 0);

    drag(middle, middle, 0);
    EXPECT_EQ(clicks, 1) << "the same place can be tapped once the list stands still";

    page->mList->ScrollTo(99);
    // Clamped, the list can't go beyond its end, so the speed given next leads nowhere. A tap
    // there has to count although the speed isn't 0.
    scroll.movementType = ScrollRect::Movement::Clamped;
    settle(5);
    scroll.SetVelocity({0, 2000});
    settle(5);
    drag(middle, middle, 0);
    EXPECT_EQ(clicks, 2) << "at its end it stands still, whatever speed it has left";
}

TEST(List, comesToRestAtAnItem) {
    Numbers numbers(50);
    numbers.list().stop = ListView::Stop::Start;
    numbers.show();
    drag({300, 500}, {300, 720}, 8);
    settle(90);
    // The list rests exactly at an item, so its offset divided by the item's index is the distance
    // from one row to the next.
    float pitch = numbers.list().scroll()->content()->anchoredPosition().y / float(numbers.list().currIdx());
    EXPECT_EQ(numbers.list().currIdx(), 3);
    EXPECT_EQ(numbers.seen().substr(0, 4), "3 4 ");
    numbers.list().LerpForward();
    EXPECT_TRUE(numbers.list().IsScroll());
    settle(60);
    EXPECT_FALSE(numbers.list().IsScroll());
    // Compared exactly: the movement has to end on the item and not just close to it.
    EXPECT_EQ(numbers.list().scroll()->content()->anchoredPosition().y, 4 * pitch);

    Input::scroll({300, 500}, {0, -1});
    settle(60);
    EXPECT_EQ(numbers.list().currIdx(), 5) << "a notch of the wheel is an item";

    // An index beyond the last item leads to the end. The end lies between two stops, so one step
    // back from there has to move the list visibly.
    numbers.list().LerpToIndex(999);
    settle(90);
    EXPECT_NEAR(numbers.list().normalizedPosition(), 1, 1e-5f);
    numbers.list().LerpBackward();
    settle(90);
    EXPECT_LT(numbers.list().normalizedPosition(), 1) << "the end counts as one stop";
}

TEST(List, keepsAnItemInItsMiddle) {
    Numbers numbers(6);
    numbers.list().stop = ListView::Stop::Center;
    numbers.list().glide = {Vec3Lerp::Sigmoid, 6, 1.5f, .85f, 150};
    numbers.show(4);
    Node& window = *numbers.list().scroll()->viewport();
    auto middle = [&](int item) {
        // How far the middle of the item lies from the middle of the window; 0 when it is centred.
        return numbers.page.mList.row(item)->node().boundsIn(window).center().y - window.rect().center().y;
    };
    EXPECT_NEAR(middle(4), 0, .01f);
    EXPECT_EQ(numbers.list().currIdx(), 4);

    drag({300, 400}, {300, 1200}, 5);
    // No frames are left for gliding here, so the finger itself was held back at the last item,
    // however far it went.
    EXPECT_NEAR(middle(5), 0, .01f) << "the last one is as far as it goes";
    drag({300, 700}, {300, 600}, 5);
    settle(90);
    EXPECT_NEAR(middle(numbers.list().currIdx()), 0, .01f);
    EXPECT_LT(numbers.list().currIdx(), 5);

    // An index below 0 leads to the first item, which can reach the middle too.
    numbers.list().LerpToIndex(-3);
    settle(90);
    EXPECT_NEAR(middle(0), 0, .01f);
}

TEST(List, goesRoundBySelf) {
    Numbers numbers(3);
    ListView& list = numbers.list();
    numbers.layAcross(true);
    list.autoScroll = 3;
    numbers.show();
    settle(60);  // halfway between two steps

    std::string seen;
    for (int i = 0; i < 7; ++i) {
        // Each entry is what is seen and the index the list reports, so both have to go round
        // together: after 2 comes 0. The 180 frames in between are the 3 seconds of one step.
        seen += numbers.seen() + std::to_string(list.currIdx()) + ", ";
        settle(180);
    }
    EXPECT_EQ(seen, "0 0, 1 1, 2 2, 0 0, 1 1, 2 2, 0 0, ");
    // After six steps forward the content is still near its start, so going round puts it back
    // instead of letting the offset grow for ever.
    EXPECT_LT(list.scroll()->content()->anchoredPosition().x, 1);
    EXPECT_GT(list.scroll()->content()->anchoredPosition().x, -3000) << "it doesn't run away";

    list.autoScroll = 0;
    settle(100);
    drag({200, 500}, {400, 500}, 5);
    settle(90);
    // One digit and one space: after a drag by hand the list again rests with a single item in
    // sight.
    EXPECT_EQ(numbers.seen().size(), 2);
}

TEST(List, staysAtItsItemWhenTheWindowGetsWiderOrNarrower) {
    for (bool loops : {false, true})
        for (bool isOnItsWay : {false, true}) {
            Numbers numbers(5);
            ListView& list = numbers.list();
            numbers.layAcross(loops);
            numbers.show(2);
            // First 200 narrower, then 300 wider, so the second change leaves the window wider
            // than it was at first.
            for (float narrower : {200.f, -300.f}) {
                if (isOnItsWay) list.LerpForward();
                settle(2);
                // Read before the window changes. A list on its way has to arrive at the item that
                // was current then, whatever the new width does to the offsets.
                std::string expected = std::to_string(list.currIdx()) + " ";
                numbers.narrow(narrower);
                settle(20);
                EXPECT_EQ(numbers.seen(), expected) << (loops ? "going round" : "from end to end");
            }
        }
}

TEST(List, goesOnForwardOnceTheWindowHasGotNarrower) {
    Numbers numbers(5);
    ListView& list = numbers.list();
    numbers.layAcross(true);
    numbers.show(4);
    numbers.narrow(300);
    settle(2);
    list.LerpForward();
    std::string last, way;
    for (int i = 0; i < 60; ++i) {
        settle(1);
        std::string seen = numbers.seen();
        // Only changes are written down, so the text tells the way and not the number of frames.
        if (std::exchange(last, seen) != seen) way += seen + "| ";
    }
    // From the last item over the seam to the first. Anything else in between would mean that the
    // list ran back or jumped.
    EXPECT_EQ(way, "4 | 4 0 | 0 | ");
}

TEST(List, comesToRestAtAnItemWhenTheWindowGetsNarrowerDuringAFling) {
    for (auto stop : {ListView::Stop::Start, ListView::Stop::Center}) {
        Numbers numbers(60);
        ListView& list = numbers.list();
        list.stop = stop;
        list.glide = {Vec3Lerp::Sigmoid, 6, 1.5f, .85f, 150};
        numbers.show(4);
        drag({300, 300}, {300, 900}, 5);
        // The item reached when the finger lets go. The fling may lead further on, but the new
        // width must not throw the list back behind it.
        int reached = list.currIdx();
        EXPECT_GT(reached, 4);
        numbers.narrow(200);
        settle(120);
        EXPECT_GE(list.currIdx(), reached);
        // A row exists only for items near the window, so none here means that the reported item
        // is not where the list stands.
        ASSERT_TRUE(list.row(list.currIdx())) << "it rests elsewhere";
        // Measured after the change. For both kinds of stop, item n rests at n times the row
        // height with its spacing.
        float pitch = numbers.page.mList.row(list.currIdx())->node().rect().height + list.spacing;
        EXPECT_NEAR(list.scroll()->content()->anchoredPosition().y, float(list.currIdx()) * pitch, .1f);
    }
}

TEST(List, staysWhereItWasLeft) {
    // Lives longer than the first page, which is how the position gets from one list to the next.
    auto place = New<ListPlace>();
    {
        Numbers numbers(200);
        numbers.show();
        // A place that nobody has left yet doesn't move the list.
        numbers.list().Keep(place);
        EXPECT_EQ(numbers.seen().substr(0, 2), "0 ");
        numbers.list().ScrollTo(120);
        settle(1);
        numbers.page.node().Destroy();
        settle(1);
    }

    Numbers numbers(200);
    numbers.show();
    numbers.list().Keep(place);
    EXPECT_EQ(std::stoi(numbers.seen()), 120);
    // Items that went while nobody looked.
    numbers.items.removeAt(100, 100);
    // Only 100 items are left and the list stood at 120, so it has to move back until its end
    // fills the window.
    numbers.list().Refresh();
    std::string seen = numbers.seen();
    EXPECT_TRUE(seen.ends_with(" 99 ")) << seen;

    settle(1);
    place->item = 7;
    // The place already belongs to item 7, so the list stays where it is. Another item, 40, is led
    // to, and -1 asks for none and changes nothing.
    numbers.list().Keep(place, 7);
    EXPECT_EQ(numbers.seen(), seen);
    numbers.list().Keep(place, 40);
    EXPECT_EQ(std::stoi(numbers.seen()), 40);
    numbers.list().Keep(place, -1);
    EXPECT_EQ(std::stoi(numbers.seen()), 40);
}

TEST(List, staysAtItsStartOrEndWhenTheWindowGetsLower) {
    Numbers numbers(50);
    for (bool atEnd : {false, true}) {
        numbers.show(atEnd ? 49 : 0);
        Node& viewport = *numbers.list().scroll()->viewport();
        float height = viewport.rect().height;
        // Raises the lower edge by 100, which makes the window lower while its top stays. A list
        // at its end has to follow that edge, one at its start must not.
        viewport.SetOffsetMin(viewport.offsetMin() + Vec2{0, 100});
        settle(2);
        EXPECT_EQ(viewport.rect().height, height - 100);
        std::string seen = numbers.seen();
        EXPECT_TRUE(atEnd ? seen.ends_with(" 49 ") : seen.starts_with("0 ")) << seen;
    }
}

TEST(List, opensAtItsItemAlsoWhenTheWindowGetsLower) {
    Numbers numbers(5);
    numbers.show();
    numbers.fill();
    // All five items fit at this moment, so ScrollTo has nowhere to go yet. The wish has to be
    // kept until the window has shrunk and item 4 would be out of sight.
    numbers.list().Keep(New<ListPlace>());
    numbers.list().ScrollTo(4);
    Node& viewport = *numbers.list().scroll()->viewport();
    // Adds all but 100 of the height to the lower edge, so 100 remain.
    viewport.SetOffsetMin(viewport.offsetMin() + Vec2{0, viewport.rect().height - 100});
    settle(2);
    EXPECT_TRUE(numbers.seen().ends_with("4 ")) << numbers.seen();
}

TEST(List, showsNewItemsOnceTheOldRowsHaveFadedOut) {
    Numbers numbers(3);
    numbers.show();
    ListView& list = numbers.list();
    // Taken before the list is filled again, since row(0) gives the new row afterwards.
    Node* old = static_cast<Row*>(list.row(0))->mNameTxt.node();
    numbers.fill();
    Node* fresh = static_cast<Row*>(list.row(0))->mNameTxt.node();

    auto opacityOf = [&](Node* node) {
        // Fading may be done at any level, so the opacities from the label up to the window are
        // multiplied.
        float all = 1;
        for (Node* n = node; n != list.scroll()->viewport(); n = n->parent())
            if (auto* group = n->GetComponent<GroupAlpha>()) all *= group->alpha();
        return all;
    };
    auto touched = [&] {
        // Looks at the topmost thing under the middle of the new row and asks whether it belongs
        // to the list's window.
        return Canvas::hits((fresh->world() * Vec3(fresh->rect().center())).xy())[0]->isBelow(*list.scroll()->viewport());
    };
    settle(9);
    EXPECT_NEAR(opacityOf(old), .5f, .1f);
    EXPECT_EQ(opacityOf(fresh), 0);
    // A row that is fading out no longer stands for an item, even though it can still be seen.
    EXPECT_EQ(list.indexOf(*old), -1);
    EXPECT_FALSE(touched()) << "a tap would open what nobody sees";

    // Filled again in the middle of the fade. The rows from the first refill were never seen, so
    // only the oldest ones are still fading, and the newest have to wait for them.
    numbers.fill();
    fresh = static_cast<Row*>(list.row(0))->mNameTxt.node();
    settle(5);
    EXPECT_EQ(opacityOf(fresh), 0) << "the old rows are still there";
    settle(15);
    EXPECT_EQ(opacityOf(fresh), 1);
    EXPECT_TRUE(touched());
}

TEST(List, doesNotFadeInWhereSomethingElseLeadsOverToIt) {
    Numbers numbers(3);
    numbers.list().SetActive(false);
    numbers.fill();
    settle(1);
    // The list is filled while it is hidden and appears from within the loop, right after
    // SkipFades. One frame later it has to be fully visible.
    engine::Loop::post([&] {
        ListView::SkipFades();
        numbers.list().SetActive(true);
    });
    settle(1);
    EXPECT_EQ(numbers.list().scroll()->content()->GetComponent<GroupAlpha>()->alpha(), 1);
}

TEST(List, comesBackIntoSightWithNewItemsOnly) {
    Numbers numbers(3);
    numbers.show();
    ListView& list = numbers.list();
    // Counts the rows below the whole window and so also those that are fading out, which seen
    // could not tell from the new ones.
    auto rows = [&] { return list.scroll()->viewport()->GetComponentsInChildren<Row>().size(); };
    size_t all = rows();

    // The first round refills before the list is hidden, the second after it has come back. In
    // both, the old rows have to go at once instead of going on with their fade.
    bool isRefilledUnseen = false;
    for (int round = 0; round < 2; ++round, isRefilledUnseen = true) {
        if (!isRefilledUnseen) numbers.fill();  // the last rows are leaving
        list.SetActive(false);
        list.SetActive(true);
        if (isRefilledUnseen) numbers.fill();
        settle(1);
        EXPECT_EQ(rows(), all) << "old rows are seen again";
        settle(20);
        EXPECT_TRUE(numbers.seen().starts_with("0 1 2 "));
    }
}

TEST(List, keepsItsRowsUnderAFingerWhenOthersComeBeforeThem) {
    Numbers numbers(100);
    numbers.show(30);
    Vec2 from = {300, 500}, to = {300, 520};
    Input::touch(0, Touch::Began, from);
    settle(1);
    // Goes 30 up and then back to 20, which is enough for the touch to count as a drag that holds
    // the list.
    for (Vec2 at : {from + Vec2{0, 30}, to}) {
        Input::touch(0, Touch::Moved, at);
        settle(1);
    }
    std::string seen = numbers.seen();
    numbers.items.insert(0, -1);
    // The list is held, so its offset has to grow by the new row for the same numbers to stay
    // under the finger. The further move by 1 must not undo that.
    numbers.list().ItemInserted(0);
    Input::touch(0, Touch::Moved, to + Vec2{0, 1});
    settle(10);
    EXPECT_EQ(numbers.seen(), seen);

    Input::touch(0, Touch::Ended, to);
    settle(1);
    numbers.items.insert(0, -2);
    numbers.list().ItemInserted(0);
    // With the finger gone, the next new item makes the list travel to its start, where both new
    // ones are then seen.
    settle(120);
    EXPECT_TRUE(numbers.seen().starts_with("-2 -1 0 ")) << "it leads to the newest one";
}

TEST(List, keepsUpWithItemsThatComeQuickly) {
    Numbers numbers(20);
    numbers.show();
    for (int i = 1; i <= 60; ++i) {
        numbers.items.insert(0, -i);
        numbers.list().ItemInserted(0);
        // Three frames are too few for a full movement, so each new item arrives while the list is
        // still busy with the last.
        settle(3);
    }

    settle(20);
    EXPECT_TRUE(numbers.seen().starts_with("-60 ")) << numbers.seen();
}

TEST(List, isFoundWhereItWasLeftUnderEachTab) {
    Numbers numbers(50);
    numbers.show();
    Ref<ListPlace> places[] = {New<ListPlace>(), New<ListPlace>()};
    // Stands in the middle of an item, so a list that kept only whole items would be found out.
    places[0]->position = 7.5f;
    numbers.list().Keep(places[0]);
    settle(5);
    std::string left = numbers.seen();

    // The tab is changed by filling the list again and giving it the other place, which has no
    // position yet and so begins at 0.
    numbers.fill();
    numbers.list().Keep(places[1]);
    settle(5);
    EXPECT_TRUE(numbers.seen().starts_with("0 1 ")) << numbers.seen();
    numbers.fill();
    numbers.list().Keep(places[0]);
    // Right at once and again 60 frames later, so neither the first layout nor the fade may move
    // the list.
    EXPECT_EQ(numbers.seen(), left);
    settle(60);
    EXPECT_EQ(numbers.seen(), left);
    // Coming back must not change the kept position either, or each change of tab would move it a
    // little.
    EXPECT_FLOAT_EQ(places[0]->position, 7.5f);
}

TEST(List, saysThatThereIsNothingOnceTheOldRowsHaveFadedOut) {
    Numbers numbers(3);
    numbers.show();
    numbers.items = Array<int>(0);
    numbers.fill();
    Node* empty = numbers.list().node().FindBelow("Empty");
    // The note is switched on at once but stays clear: after 9 frames the old rows are still
    // fading, and 20 frames later it has its full opacity.
    ASSERT_TRUE(empty->active());
    settle(9);
    EXPECT_EQ(empty->GetComponent<GroupAlpha>()->alpha(), 0);
    settle(20);
    EXPECT_EQ(empty->GetComponent<GroupAlpha>()->alpha(), 1);
}

TEST(List, thatFittedUntilNowBeginsWithItsFirstItem) {
    Numbers numbers(5);
    numbers.show();
    Node& content = *numbers.list().scroll()->content();
    content.SetAnchoredPosition(content.anchoredPosition() + Vec2{0, .0001f});  // as layout leaves it
    // While all items fit, the list is at its start and at its end at the same time. Once the
    // window is only 100 high it has to choose the start, and the tiny offset must not count as
    // having been scrolled.
    Node& viewport = *numbers.list().scroll()->viewport();
    viewport.SetOffsetMin(viewport.offsetMin() + Vec2{0, viewport.rect().height - 100});
    settle(2);
    EXPECT_TRUE(numbers.seen().starts_with("0 ")) << numbers.seen();
}

TEST(List, closesTheGapThatAnItemLeaves) {
    Numbers numbers(100);
    numbers.show();
    auto remove = [&](int index) {
        numbers.items.removeAt(index);
        // The index is the one the item had before it was removed, and the array has already lost
        // it.
        numbers.list().ItemRemoved(index);
    };
    // Gives the lower edge of the row, measured from the window, with y growing upwards.
    auto top = [&](int item) { return numbers.page.mList.row(item)->node().boundsIn(*numbers.list().scroll()->viewport()).y; };
    float second = top(1);
    float third = top(2);

    remove(1);
    settle(9);
    EXPECT_NE(numbers.seen().find(" 1 "), std::string::npos) << "the row is on its way out";
    // Item 1 is now the one that was third. It keeps its old place until the removed row has
    // faded.
    EXPECT_FLOAT_EQ(top(1), third);
    drag({300, 500}, {300, 700}, 4);
    // The drag ends while the gap is still closing, and the list has to ignore it.
    EXPECT_EQ(numbers.list().normalizedPosition(), 0) << "nobody can touch it";

    settle(12);
    EXPECT_EQ(numbers.seen().substr(0, 6), "0 2 3 ");
    // On its way from the third place to the second. The second lies higher and so has the greater
    // y.
    EXPECT_GT(top(1), third);
    EXPECT_LT(top(1), second);

    settle(15);
    EXPECT_FLOAT_EQ(top(1), second);

    numbers.list().ScrollTo(99);
    // Of the 99 items left, index 98 is the last one, the number 99. Here no row moves up; the
    // list has to move back to its new end.
    remove(98);
    settle(100);
    EXPECT_TRUE(numbers.seen().ends_with(" 97 98 ")) << numbers.seen();
    numbers.items.insert(0, -1);
    numbers.list().ItemInserted(0);
    settle(100);
    EXPECT_EQ(numbers.seen().substr(0, 7), "-1 0 2 ");

    // Leaves only the first item. Removing that one as well has to bring up the text for an empty
    // list.
    numbers.items.removeAt(1, numbers.items.size() - 1);
    numbers.list().Refresh();
    remove(0);
    settle(60);
    EXPECT_EQ(shown("Empty"), "選手がいません");
}

TEST(List, leavesDragsAcrossToTheOneAround) {
    auto* page = CreateFromTemplate<Shelves>("shelves", Look::Page);
    Array<int> items(0);
    items.resize(30);
    page->mShelves.Show(items, bind(page, [&items](Shelf& shelf, int&) {
        shelf.mList.Show(items, unbound([](Row& row, int& i) { row.mNameTxt->SetText(Format::text("{0}", i)); }));
    }));
    settle(20);

    ScrollRect& outer = *page->mShelves->scroll();
    ScrollRect& inner = *page->mShelves.row(3)->mList->scroll();
    // Without inertia the contents move only as far as the finger takes them, so the distances can
    // be compared exactly.
    outer.inertia = inner.inertia = false;
    // Returns how far each of the two has moved and puts both back for the next drag. x is turned
    // round because the content goes left when the finger does.
    auto moved = [&] {
        Vec2 all = {-inner.content()->anchoredPosition().x, outer.content()->anchoredPosition().y};
        inner.content()->SetAnchoredPosition({0, 0});
        page->mShelves->ScrollTo(0);
        return all;
    };

    Vec2 at = (inner.node().world() * Vec3(inner.node().rect().center())).xy();
    outer.SetVelocity({0, 50});
    Input::touch(0, Touch::Began, at);
    settle(1);
    EXPECT_EQ(outer.velocity(), Vec2()) << "a finger on a shelf stops the page as well";
    Input::touch(0, Touch::Ended, at);
    settle(1);
    moved();

    drag(at, at + Vec2{-200, 40}, 20);
    // The first 20 of the 200 are spent on finding out the direction. After that one list gets the
    // whole movement and the other nothing, although the finger also went 40 the other way.
    EXPECT_EQ(moved(), (Vec2{180, 0}));
    drag(at, at + Vec2{-40, 200}, 20);
    EXPECT_EQ(moved(), (Vec2{0, 180}));

    // Swept across, it lets go; slowly, it doesn't.
    outer.SetEnabled(false);
    inner.leavesSwipes = true;
    // The same way, mostly upwards, at 10 a frame and then at about 50. With the outer list off,
    // the slow one still moves the shelf sideways, while the fast one counts as a swipe that the
    // shelf leaves alone.
    drag(at, at + Vec2{-60, 200}, 20);
    EXPECT_GT(moved().x, 50);
    drag(at, at + Vec2{-60, 200}, 4);
    EXPECT_LT(moved().x, 20);
}

TEST(List, goesSidewaysTheWayInWhichPeopleScroll) {
    auto* page = CreateFromTemplate<Shelf>("shelf", Look::Page);
    Array<int> items(0);
    items.resize(30);
    page->mList.Show(items, unbound([](Row&, int&) {}));
    settle(20);

    ScrollRect& area = *page->mList->scroll();
    Vec2 at = (area.node().world() * Vec3(area.node().rect().center())).xy();
    for (Vec2 notches : {Vec2{1, 0}, Vec2{0, -1}}) {  // to the right; and down, since most wheels turn only one way
        // Put back before each turn of the wheel, so that the second direction has to move the
        // list by itself.
        area.content()->SetAnchoredPosition({0, 0});
        Input::scroll(at, notches);
        settle(1);
        EXPECT_LT(area.content()->anchoredPosition().x, 0) << "what lies on the right comes into sight";
    }
}
