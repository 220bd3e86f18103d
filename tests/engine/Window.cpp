/*
 * Plays the person at the window. The helpers put events on SDL's own queue, where they lie until
 * the next engine::Window::frame takes them in, so a test pushes, runs a frame and then looks at
 * Input, a field or a log. tap and loseFocus run that frame themselves; mouse, compose, type and
 * press don't, which lets a test put several events into one frame. For the input method tests,
 * the order in the queue is the very thing under test.
 */
#include "engine/Window.h"

#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <csignal>
#include <cstring>

namespace {

struct View : Component {
    ELEMENT(Button, mOkBtn, filled);
    ELEMENT(InputField, mNameInput);
};

struct Form : Component {
    ELEMENT(InputField, mNameInput);
    ELEMENT(InputField, mTownInput);
};

void mouse(uint32_t type, int x, int y) {
    SDL_Event event{};
    event.type = type;
    (type == SDL_MOUSEMOTION ? event.motion.x : event.button.x) = x;
    (type == SDL_MOUSEMOTION ? event.motion.y : event.button.y) = y;
    if (type != SDL_MOUSEMOTION) event.button.button = SDL_BUTTON_LEFT;
    SDL_PushEvent(&event);
}

// Begins and ends within one frame.
void tap(const Component& what) {
    int width, height;
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
    const Node& node = what.node();
    // The one scale, taken from the height, turns canvas units into window units for both axes.
    // The canvas counts y from the bottom and SDL from the top: in a window 667 high, a place 27
    // up is sent as 640.
    Vec2 place = (node.world() * Vec3(node.rect().center())).xy() * (float(height) / Canvas::screen().y);
    for (uint32_t type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) mouse(type, int(place.x), height - int(place.y));
    engine::Window::frame(0);
}

void compose(const char* letters) {
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    strcpy(event.edit.text, letters);
    SDL_PushEvent(&event);
}

void type(const char* letters) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    strcpy(event.text.text, letters);
    SDL_PushEvent(&event);
}

// The keycode is what the layout writes, and the scancode is where the key lies. The tests of
// shortcuts set them apart on purpose; where the place doesn't matter, it stays unknown.
void press(SDL_Keycode key, SDL_Scancode place = SDL_SCANCODE_UNKNOWN, uint16_t with = KMOD_NONE) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym = {.scancode = place, .sym = key, .mod = with};
    SDL_PushEvent(&event);
}

void loseFocus() {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&event);
    engine::Window::frame(0);
}

}  // namespace

TEST(Window, passesOnWhatPeopleDo) {
    ASSERT_TRUE(engine::Window::open(375, 667));
    EXPECT_EQ(Canvas::screen(), Canvas::kUsual);
    auto* view = CreateFromTemplate<View>("view", Look::Page);
    int clicks = 0;
    view->mOkBtn->onClick = bind(view, [&clicks] { ++clicks; });
    engine::Window::frame(1);

    // The button is as wide as the page and lies at its lower edge.
    for (uint32_t type : {SDL_MOUSEMOTION, SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) mouse(type, 180, 640);
    SDL_Event event{};
    event.type = SDL_KEYUP;
    event.key.keysym.sym = SDLK_ESCAPE;
    SDL_PushEvent(&event);
    engine::Window::frame(0);
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(Input::pressed(Key::Back));
    EXPECT_TRUE(engine::Window::frame(0));
    EXPECT_FALSE(Input::pressed(Key::Back));

    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 1334, 750);
    engine::Window::frame(0);
    engine::Window::frame(0);
    // The height stays the usual 1334 and the width follows the window's shape: 1334 * 1334 / 750
    // is about 2372.7.
    EXPECT_NEAR(Canvas::screen().x, 2372.7, 1);
    EXPECT_EQ(Canvas::screen().y, Canvas::kUsual.y);

    event = {};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
    EXPECT_FALSE(engine::Window::frame(0));
}

TEST(Window, opensAsLargeAsItFits) {
    ASSERT_TRUE(engine::Window::open(750, 1334));
    SDL_Rect room;
    ASSERT_EQ(SDL_GetDisplayUsableBounds(0, &room), 0);
    ASSERT_LT(room.h, 1334) << "the window fits this display as it is, so this test would find nothing";
    Vec2 size = engine::Window::size();
    EXPECT_LT(size.y, float(room.h));
    EXPECT_GT(size.y, float(room.h) * .8f);
    EXPECT_NEAR(size.x / size.y, 750. / 1334, .01);
}

TEST(Window, pausesTheGameWhileItIsPutAway) {
    static std::string log;
    struct Sleeper : Component {
        void OnPause(bool paused) override { log += paused ? "asleep " : "awake "; }
    };
    ASSERT_TRUE(engine::Window::open(375, 667));
    Node::Create("sleeper")->AddComponent<Sleeper>();

    // When a maximised window comes back, some desktops have SDL tell only that it is shown, and not that it was restored.
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
    engine::Window::frame(0);
    EXPECT_TRUE(engine::Window::isMinimised());
    SDL_ShowWindow(SDL_GL_GetCurrentWindow());
    engine::Window::frame(0);
    EXPECT_EQ(log, "asleep awake ");
}

TEST(Window, holdsNothingWhenItComesBack) {
    ASSERT_TRUE(engine::Window::open(375, 667));
    // No release is sent in this test: hiding the window has to let go of the button by itself.
    mouse(SDL_MOUSEBUTTONDOWN, 180, 640);
    engine::Window::frame(0);
    ASSERT_EQ(Input::touches().size(), 1);
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
    engine::Window::frame(0);
    SDL_ShowWindow(SDL_GL_GetCurrentWindow());
    for (int i = 0; i < 2; ++i) engine::Window::frame(0);  // what was let go is listed for one frame
    EXPECT_TRUE(Input::touches().empty()) << "while one finger stays, the game takes no other";
    mouse(SDL_MOUSEMOTION, 180, 600);
    engine::Window::frame(0);
    EXPECT_TRUE(Input::touches().empty()) << "a list would follow the mouse";
}

TEST(Window, leavesOutPicturesOnlyOfAMatchThatIsHeldUp) {
    static int drawn = 0;
    static bool isMatch = false;
    struct Picture : Canvas {
        void OnFrame() override {
            if (isMatch) engine::Window::LeaveOutIfLate();
        }
        void Draw(engine::DrawList&) const override { ++drawn; }
    };
    ASSERT_TRUE(engine::Window::open(375, 667));
    Node::Create("picture")->AddComponent<Picture>();
    Clock::SetTargetFrameRate(1000);
    Clock::setByHand(0);  // each frame now takes as long as the one before it, which is no time at first

    auto drawnOf = [](int frames) {
        drawn = 0;
        for (int i = 0; i < frames; ++i) engine::Window::frameWhenDue();
        return drawn;
    };
    isMatch = true;
    EXPECT_EQ(drawnOf(8), 8);

    isMatch = false;
    // At 1000 frames a second a frame has one millisecond, so a whole second makes the game very
    // late. Outside a match the picture doesn't call LeaveOutIfLate, and all eight frames are
    // still drawn.
    engine::advanceClocks(1);
    EXPECT_EQ(drawnOf(8), 8);

    isMatch = true;
    EXPECT_EQ(drawnOf(1), 1) << "it makes up for what was before the match";
    EXPECT_EQ(drawnOf(8), 2) << "one of four, however late it is";
}

TEST(Window, whatAnInputMethodComposesIsTypedWhereItWasBegun) {
    ASSERT_TRUE(engine::Window::open(375, 667));
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    engine::Window::frame(1);

    tap(*form->mNameInput);
    compose("ゆない");
    // The tap takes the focus away from an open word. The word has to go into the field it was
    // begun in and then be forgotten, or the loss of focus below would type it into the second
    // one.
    tap(*form->mTownInput);
    EXPECT_EQ(form->mNameInput->text(), "ゆない");
    loseFocus();
    EXPECT_TRUE(form->mTownInput->text().empty()) << "it came along";

    compose("てっど");
    loseFocus();
    EXPECT_EQ(form->mTownInput->text(), "てっど");
    tap(*form->mNameInput);
    EXPECT_EQ(form->mTownInput->text(), "てっど") << "typed twice";

    compose("あめ");
    type("あめ");
    loseFocus();
    EXPECT_EQ(form->mNameInput->text(), "ゆないあめ") << "typed twice";
}

TEST(Window, aWordThatAKeyEndsInAnInputMethodIsTypedBeforeTheKey) {
    ASSERT_TRUE(engine::Window::open(375, 667));
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    engine::Window::frame(1);
    tap(*form->mNameInput);

    // The events of a frame come in this order, however many letters were typed in it.
    press(SDLK_SPACE);
    type(" ");
    // The space and its key are ahead of both syllables in the queue, yet the space belongs behind
    // them: the key ended the word, so the word goes in first.
    for (const char* syllable : {"한", "국"}) {
        compose("");
        type(syllable);
    }
    compose("서");
    engine::Window::frame(0);
    // Home finishes the open syllable. If the caret moved first, 서 would stand in front of 한국
    // instead of behind the space.
    press(SDLK_HOME);
    compose("");
    type("서");
    engine::Window::frame(0);
    EXPECT_EQ(form->mNameInput->text(), "한국 서");

    // In Vietnamese, a word comes right behind the key that has ended it.
    SDL_SetClipboardText("-");
    compose("việt");
    engine::Window::frame(0);
    // Home has left the caret at the front. Both key events come before the word, but the paste
    // has to wait for it, which gives việt and then the dash.
    press(SDLK_LCTRL, SDL_SCANCODE_LCTRL, KMOD_LCTRL);
    press(SDLK_v, SDL_SCANCODE_V, KMOD_LCTRL);
    type("việt");
    compose("");
    engine::Window::frame(0);
    EXPECT_EQ(form->mNameInput->text(), "việt-한국 서");

    // A long text comes in pieces.
    press(SDLK_LSHIFT);
    for (const char* piece : {"ゆ", "き"}) type(piece);
    engine::Window::frame(0);
    EXPECT_EQ(form->mNameInput->text(), "việt-ゆき한국 서");
}

TEST(Window, anInputMethodThatGoesOnDoesNotTypeItsLastWordAgain) {
    ASSERT_TRUE(engine::Window::open(375, 667));
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    engine::Window::frame(1);
    tap(*form->mNameInput);
    compose("서울");
    tap(*form->mTownInput);

    // The tap has typed the word already, and now the input method sends it late. It must be
    // dropped, or it would stand twice in the first field or come along into the second.
    compose("");
    type("서울");
    engine::Window::frame(0);
    EXPECT_EQ(form->mNameInput->text(), "서울");
    EXPECT_TRUE(form->mTownInput->text().empty());

    compose("서울");
    type("서울");
    engine::Window::frame(0);
    EXPECT_EQ(form->mTownInput->text(), "서울") << "it is typed there, too";

    // A key may type the same.
    compose("n");
    tap(*form->mNameInput);
    SDL_StartTextInput();  // which a window with the focus does by itself
    // A key press ahead of the text marks it as new typing, so n is taken though the word just
    // ended was the same.
    press(SDLK_n);
    type("n");
    engine::Window::frame(0);
    EXPECT_EQ(form->mNameInput->text(), "서울n");
}

TEST(Window, knowsTheKeysForAllAndPasteOnEveryLayout) {
    ASSERT_TRUE(engine::Window::open(375, 667));
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    engine::Window::frame(1);
    tap(*form->mNameInput);

    auto pressWithCtrl = [](SDL_Keycode letter, SDL_Scancode place) {
        press(letter, place, KMOD_LCTRL);
        if (letter == U'ф') type("ф");  // which the key does in spite of Ctrl if there is no other layout
        engine::Window::frame(0);
    };
    SDL_SetClipboardText("Львів");
    struct Layout {
        const char* name;
        SDL_Keycode a, v;
        SDL_Scancode placeOfA;
    };
    // A Latin letter decides by itself, wherever its key lies: the French a is in the place of Q.
    // Where the key writes no Latin letter, as with ф, the place decides. Had choosing all failed,
    // Київ would still stand beside the pasted word.
    for (auto [name, a, v, placeOfA] : {Layout{"French", 'a', 'v', SDL_SCANCODE_Q}, {"Ukrainian", U'ф', U'м', SDL_SCANCODE_A}}) {
        type("Київ");
        pressWithCtrl(a, placeOfA);
        pressWithCtrl(v, SDL_SCANCODE_V);
        EXPECT_EQ(form->mNameInput->text(), "Львів") << name;
    }
    pressWithCtrl('q', SDL_SCANCODE_A);
    pressWithCtrl('v', SDL_SCANCODE_V);
    EXPECT_EQ(form->mNameInput->text(), "ЛьвівЛьвів") << "a French Ctrl+Q has chosen all";
}

TEST(Window, thatNobodySeesLeavesTheGameToCtrlC) {
    engine::Window::openUnseen(375, 667);
    ASSERT_TRUE(engine::Window::savePicture(files::cacheFolder() + "/look.png"));
    // std::signal returns the handler it replaces, so this call also tells what was set before it.
    EXPECT_EQ(std::signal(SIGINT, SIG_DFL), SIG_DFL) << "a handler would keep the signal";
}

TEST(Window, endsInOrderWithItsTerminal) {
    for (bool isByNohup : {true, false}) {
        // nohup starts a program with SIGHUP ignored, and open has to find it so; hence this is
        // set before it. In the other round the default would end the test itself at the first
        // raise, so open must have put in a handler, and the next frame returns false.
        std::signal(SIGHUP, isByNohup ? SIG_IGN : SIG_DFL);
        ASSERT_TRUE(engine::Window::open(375, 667));
        for (int i = 0; i < 2; ++i) std::raise(SIGHUP);  // from the shell, and then from the system
        EXPECT_EQ(engine::Window::frame(0), isByNohup);
    }
}
