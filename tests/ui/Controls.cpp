/*
 * Tests the small controls that screens are built from: counters, slow texts, pages, held buttons,
 * badges and locks. Most tests build a View, take one control from it and drive it with frames of
 * a fixed length or with touches. Callbacks append to a string, so one comparison checks what
 * happened, how often and in which order.
 */
#include "engine/Loop.h"
#include "engine/ui.h"
#include "model/open/Dialog.h"
#include "tests/Screens.h"
#include "ui/BadgeObj.h"
#include "ui/Buttons.h"
#include "ui/LimitTimeCounter.h"
#include "ui/PageControl.h"
#include "ui/PressAndHold.h"
#include "ui/TextWithDisplaySpeed.h"

#include <gtest/gtest.h>

namespace {

// One template with the controls under test; press and usable find them by the names given here.
struct View : Component {
    ELEMENT(Label, mTitleTxt, say("title"));
    ELEMENT(BadgeObj, mBadge);
    ELEMENT(LimitTimeCounter, mTimeTxt);
    ELEMENT(PageControl, mPages);
    ELEMENT(TextWithDisplaySpeed, mMessageTxt);
    ELEMENT(LockableButton, mLockBtn, say("lock"));
    ELEMENT(ToggleNoReactIsOn, mTgl, say("toggle"));
    ELEMENT(Button, mMinusBtn, say("minus"));
    ELEMENT(Button, mPlusBtn, say("plus"));
};

View& view() { return *CreateFromTemplate<View>("view", Look::Dialog); }

}  // namespace

TEST(Controls, countDownWholeSeconds) {
    auto& counter = *view().mTimeTxt;
    counter.DefaultText = "-";
    counter.TimeTextReplace = "in [time] s";
    std::string seen;
    // The callback starts the counter again from within its own end, which must not be lost when
    // the first run is cleared away.
    counter.SetRemainTime(2.5f, bind(&counter, [&] { counter.SetRemainTime(1); }));
    // The text is read every .4 s and rounds up: 2.5 and 2.1 read as 3, 1.7 as 2 and .1 as 1. The
    // first run ends in the frame at 2.6 s, and the new second lasts until 3.6 s, when the default
    // text appears.
    for (int i = 0; i < 12; ++i) {
        seen += std::string(counter.text()) + ", ";
        engine::Loop::frame(.2f);
        engine::Loop::frame(.2f);
    }
    EXPECT_EQ(seen, "in 3 s, in 3 s, in 2 s, in 2 s, in 1 s, in 1 s, in 1 s, in 1 s, in 1 s, -, -, -, ");

    bool up = false;
    // With no time left the callback comes from within the call, without a frame.
    counter.SetRemainTime(0, bind(&counter, [&] { up = true; }));
    EXPECT_TRUE(up);
}

TEST(Controls, revealTextsLetterByLetter) {
    auto& text = *view().mMessageTxt;
    std::string finished;
    text.RegistFinishCb(bind(&text, [&] { finished += "end"; }));
    text.RegistAnimCb(bind(&text, [&](bool on) { finished += on ? "arrow " : "none "; }));
    engine::Loop::frame(0);

    auto type = [&](const char* words, int frames) {
        std::string seen;
        // Cleared before SetText, because an immediate text calls back from inside it.
        finished = "";
        text.SetText(words);
        for (int i = 0; i < frames; ++i) {
            engine::Loop::frame(.025f);
            seen += std::string(text.text()) + "|";
        }
        return seen + finished;
    };

    // A letter comes with each frame, and the callback for the arrow runs before the one for the
    // end.
    EXPECT_EQ(type("ab", 3), "a|ab|ab|arrow end");
    // The full stop stays the last letter for four frames before the next one comes.
    EXPECT_EQ(type("a.監b", 8), "a|a.|a.|a.|a.|a.監|a.監b|a.監b|arrow end") << "it holds at the end of a sentence";
    // A marked passage comes whole, as if it were one letter, so no half of a mark is ever seen.
    // Three frames do not finish this text, hence no callbacks at the end.
    EXPECT_EQ(type("<b>go</b> on", 3), "<b>go</b>|<b>go</b> |<b>go</b> o|");
    EXPECT_EQ(type("[cus icon=icon_coin]<b>go</b>!", 1), "[cus icon=icon_coin]<b>go</b>|") << "one mark after the other";

    text.immidiate = true;
    // No frame runs here: text and callbacks are complete when SetText returns.
    EXPECT_EQ(type("whole", 0), "arrow end");
    EXPECT_EQ(text.text(), "whole");
}

TEST(Controls, keepRevealedLettersInTheirPlaces) {
    Node* box = Node::Create("box");
    box->SetSizeDelta({400, 200});
    auto& text = *box->AddComponent<TextWithDisplaySpeed>();
    text.SetText("這裡可以請球探找球員、聘請經紀人和租借球員，先從球探開始。");
    engine::Loop::frame(0);

    Array<TextLayout> moments;
    // Keeps the layout of each frame until the text is whole.
    while (!text.IsFinished) {
        engine::Loop::frame(.025f);
        moments.add(text.said());
    }

    const TextLayout& whole = text.layout();
    // With a single line no letter could jump to the next one, and the comparison would prove
    // nothing.
    ASSERT_GT(whole.lines, 1);
    // Glyph by glyph, each partial text must lie where the whole text puts it, so that a word does
    // not start on one line and move to the next as it grows.
    for (const TextLayout& moment : moments)
        for (int i = 0; i < moment.glyphs.size(); ++i) EXPECT_EQ(moment.glyphs[i].place, whole.glyphs[i].place);
}

TEST(Controls, turnPagesOneAtATime) {
    auto& pages = *view().mPages;
    std::string shownPages;
    Callback<> done;
    auto show = [&](int page, const Callback<>& then) {
        shownPages += std::to_string(page);
        // The callback is kept instead of called, so a page counts as loading until the test calls
        // done.
        done = then;
    };
    pages.Setup(bind(&pages, show), "p[num]", 3, 9);
    // Pages count from 0 and their text from 1, so the last page, 3, reads p4 and has no next.
    EXPECT_EQ(shown("mTxtPage"), "p4");
    EXPECT_FALSE(usable("mBtnPageNext"));

    press("mBtnPagePrev");
    press("mBtnPagePrev");
    // The 3 comes from Setup and the 2 from the first press.
    EXPECT_EQ(shownPages, "32") << "the second press comes before the page is there";
    done();
    press("mBtnPageFirst");
    done();
    EXPECT_FALSE(usable("mBtnPagePrev"));

    press("mBtnPageLast");
    EXPECT_EQ(shownPages, "3203");

    pages.Setup({}, "", -3, 0);
    // A negative number of the last page becomes 0.
    EXPECT_EQ(pages.LastPageIndex(), 0);
}

TEST(Controls, repeatWhileHeld) {
    auto* hold = Node::Create("hold")->AddComponent<PressAndHold>();
    hold->CLICK_SPEED_DEF = 2;
    hold->CLICK_SPEED_MIN = .25f;
    engine::Loop::frame(0);
    std::string seen;
    hold->SetPressInfo(true, bind(hold, [&] { seen += "x"; }), bind(hold, [&] { seen += "once "; }));
    for (int i = 0; i < 38; ++i) {
        // A space marks each half second, so the five at the start show that nothing happens for
        // two seconds. Then the single callback comes once, just before the first repeat, and
        // later repeats follow each other faster.
        if (i % 4 == 0) seen += " ";
        engine::Loop::frame(.125f);
    }
    EXPECT_EQ(seen, "     once x  x xx x x");

    hold->ClearHold();
    engine::Loop::frame(9);
    // The string still has its 21 characters: even nine seconds bring no repeat after ClearHold.
    EXPECT_EQ(seen.size(), 21);
}

TEST(Controls, countExactlyAsLongAsTheyAreHeld) {
    constexpr int kMost = 8;
    View& page = view();
    int number = 1;
    auto add = [&](int step) {
        number += step;
        // Reaching 8 switches the button off under the finger, which has to end the hold.
        page.mPlusBtn->SetInteractable(number < kMost);
    };
    auto* holder = page.node().AddComponent<PressAndHold>();
    holder->Repeat(*page.mMinusBtn, bind(&page, [&] { add(-1); }));
    holder->Repeat(*page.mPlusBtn, bind(&page, [&] { add(1); }));
    settle();
    auto hold = [](Button& button, int frames) {
        Vec2 at = (button.node().world() * Vec3(button.node().rect().center())).xy();
        Input::touch(0, Touch::Began, at);
        settle(frames);
        Input::touch(0, Touch::Ended, at);
    };

    hold(*page.mPlusBtn, 40);
    int reached = number;
    EXPECT_GT(reached, 1);
    settle();
    EXPECT_EQ(number, reached) << "letting go is no tap";
    press("mPlusBtn");
    EXPECT_EQ(number, reached + 1);

    hold(*page.mPlusBtn, 90);
    settle();
    EXPECT_EQ(number, kMost);
    press("mMinusBtn");
    // The step down switches the plus button on again, so a hold that had survived would count up
    // and miss 7.
    EXPECT_EQ(number, kMost - 1) << "the hold has ended with the range";
}

TEST(Controls, saySomethingOnlyWhenThereIsSomething) {
    auto& badge = *view().mBadge;
    const struct {
        bool attention;
        int count;
        const char* text;
    } cases[] = {{false, 0, ""}, {false, -1, ""}, {false, 7, "7"}, {false, 150, "99"}, {true, 5, "！"}, {true, 0, "！"}};
    for (auto& c : cases) {
        badge.Set(c.attention, c.count);
        EXPECT_EQ(badge.text(), c.text);
        EXPECT_EQ(badge.Active(), *c.text != 0);
    }
}

TEST(Controls, tellWhyTheyAreLocked) {
    open(Palvo::Scenes::Dialog::ArgumentType4("first"));
    press("OK");

    auto& v = view();
    int clicked = 0;
    v.mLockBtn->Open(bind(&v, [&] { ++clicked; }));
    press("mLockBtn");

    v.mLockBtn->Lock("at rank 5");
    press("mLockBtn");
    EXPECT_EQ(clicked, 1);
    // The locked button opened a dialog with the reason and did not call its callback, so clicked
    // is still 1.
    EXPECT_EQ(current(), "Dialog");
    EXPECT_EQ(shown("at rank 5"), "at rank 5");

    v.mLockBtn->Open({});
    v.mLockBtn->SetInteractable(false);
    // Being locked is a state of its own, apart from being interactable.
    EXPECT_FALSE(v.mLockBtn->isLocked()) << "switched off for another reason";

    int asked = 0;
    v.mTgl->SetOnClick(bind(&v, [&] { ++asked; }));
    PointerEvent event;
    v.mTgl->OnPointerClick(event);
    EXPECT_EQ(asked, 1);
    // The toggle passes the click on but does not switch itself; that is left to whoever set the
    // callback.
    EXPECT_FALSE(v.mTgl->isOn());
}
