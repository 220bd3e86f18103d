#include "engine/Window.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Loop.h"
#include "engine/Settings.h"
#include "engine/device/Device.h"
#include "engine/device/Webcam.h"
#include "engine/space/Camera.h"
#include "engine/space/Quality.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenArea.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <thread>

namespace engine {
namespace {

constexpr bool kInWindow = true, kUnseen = false;
bool gSeen = false, gMinimised = false;
Vec2 gNative = Canvas::kUsual;  // pixels of the window
Vec2 gShare = {1, 1};           // how large the picture is, as a share of the window's width and height

bool gMayBeLeftOut = false;  // whether this frame needs no picture
bool gIsLate = false;        // whether it is left out then, to make up for a delay

bool canDraw() { return Graphics::size() != Vec2(); }

// `x` and `y` go from 0 to 1, and y counts downwards.
Vec2 onCanvas(float x, float y) { return Canvas::screen() * Vec2{x, 1 - y}; }

Vec2 mouseOnCanvas(int x, int y) {
    int width, height;
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
    return onCanvas(float(x) / float(width), float(y) / float(height));
}

// By SDL's number of a mouse button: the finger that the button stands for while it is held, or 0.
int gButtons[4] = {};

void onMouse(const SDL_MouseButtonEvent& event) {
    bool isFinger = event.which == SDL_TOUCH_MOUSEID;  // SDL tells of each finger a second time, as a mouse
    if (isFinger || event.button > SDL_BUTTON_RIGHT) return;
    bool down = event.type == SDL_MOUSEBUTTONDOWN;
    constexpr int kFingers[] = {0, LeftButton, MiddleButton, RightButton};  // by SDL's numbers
    int& held = gButtons[event.button];
    // With Alt, the left button counts as a fourth one, which the developers' viewers use.
    bool isWithAlt = event.button == SDL_BUTTON_LEFT && SDL_GetModState() & KMOD_ALT;
    if (down) held = isWithAlt ? int(AltButton) : kFingers[event.button];
    if (!held) return;  // it is let go here, but was pressed elsewhere
    Input::touch(held, down ? Touch::Began : Touch::Ended, mouseOnCanvas(event.x, event.y));
    if (!down) held = 0;
}

void onMouse(const SDL_MouseMotionEvent& event) {
    if (event.which == SDL_TOUCH_MOUSEID) return;
    for (int held : gButtons)
        if (held) Input::touch(held, Touch::Moved, mouseOnCanvas(event.x, event.y));
}

// For a window that comes back: nobody has told which fingers and buttons were lifted meanwhile. One that seemed to stay would keep all
// others from pressing anything.
void liftAll() {
    for (const Touch& touch : Input::touches()) Input::touch(touch.id, Touch::Cancelled, touch.position);
    std::ranges::fill(gButtons, 0);
}

void resize(Vec2 native) {
    gNative = native;
    Vec2 size = Window::size();
    if (canDraw()) Graphics::resize(int(size.x), int(size.y));
    Canvas::SetWindow(size);
}

void resize() {
    int width, height;
    SDL_GL_GetDrawableSize(SDL_GL_GetCurrentWindow(), &width, &height);
    resize({float(width), float(height)});
}

void paste() {
    char* text = SDL_GetClipboardText();
    Input::type(text);
    SDL_free(text);
}

// Takes away the text that SDL tells of right behind a key.
void skipText() {
    SDL_Event next{};
    SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT);
    if (next.type == SDL_TEXTINPUT) SDL_PeepEvents(&next, 1, SDL_GETEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT);
}

// Escape, which leads back, works when it is let go. All other keys work when they are pressed, and repeat while they are held.
void onKey(const SDL_KeyboardEvent& event) {
    constexpr std::pair<int, Key> kKeys[] = {{SDLK_BACKSPACE, Key::Erase}, {SDLK_DELETE, Key::Delete}, {SDLK_RETURN, Key::Enter},
        {SDLK_KP_ENTER, Key::Enter}, {SDLK_LEFT, Key::Left}, {SDLK_RIGHT, Key::Right}, {SDLK_HOME, Key::Home},
        {SDLK_END, Key::End}};

    SDL_Keycode key = event.keysym.sym;
    bool down = event.type == SDL_KEYDOWN;
    if (!down && (key == SDLK_ESCAPE || key == SDLK_AC_BACK)) Input::key(Key::Back);
    if (!down) return;
    for (auto [theirs, ours] : kKeys)
        if (key == theirs) Input::key(ours);

    if (!(event.keysym.mod & KMOD_CTRL)) return;
    // Some layouts, such as the Ukrainian one, have no Latin letters. There a key is known by its place.
    bool isLatin = key < 0x80;
    SDL_Scancode place = event.keysym.scancode;
    if (isLatin ? key == SDLK_a : place == SDL_SCANCODE_A) Input::key(Key::All);
    if (isLatin ? key == SDLK_v : place == SDL_SCANCODE_V) paste();

    // If there is no other layout, SDL tells of the letter as a text, too.
    bool isLetter = !(key & SDLK_SCANCODE_MASK);
    if (isLetter && !isLatin) skipText();
}

std::string gComposed;  // what the input method is composing
std::string gStopped;   // what it was composing when it was last stopped

void compose(const char* text, int caret, int chosen) {
    gComposed = text;
    if (!gComposed.empty()) gStopped.clear();
    Input::compose({text, caret, chosen});
}

void type(const char* text) {
    gComposed.clear();  // nothing is being composed any more, which not every input method says
    // Korean and Vietnamese input methods type their last word once more when they go on after a stop.
    bool isRepeated = text == std::exchange(gStopped, "");
    if (!isRepeated) Input::type(text);
}

// SDL tells of all keys of a frame, each with the text that it types itself, before it tells of the words that come from the input method.
// But a key may have ended such a word. So the words are typed here, before the keys.
void typeWords() {
    auto stays = [](void* data, SDL_Event* event) {
        uint32_t& before = *static_cast<uint32_t*>(data);
        // Right behind a key comes its own text, or a Vietnamese word that it has ended.
        bool isBehindKey = before == SDL_KEYDOWN || before == SDL_TEXTINPUT;
        bool isWord = event->type == SDL_TEXTINPUT && (!isBehindKey || event->text.text == gComposed);
        if (isWord) type(event->text.text);
        else before = event->type;
        return int(!isWord);
    };
    uint32_t before = SDL_KEYDOWN;  // the type of the last event that has stayed
    SDL_FilterEvents(stays, &before);
    if (SDL_IsTextInputActive()) gStopped.clear();  // a word that is typed once more comes before the next key
}

// The input method gets no more keys.
void stopInputMethod() {
    gStopped = std::exchange(gComposed, "");
    SDL_StopTextInput();
}

// What was being composed counts as typed. If somebody still types, the input method starts afresh with the next frame.
void finishComposing() {
    if (gComposed.empty()) return;
    Input::type(gComposed);
    stopInputMethod();
}

// Lets the input method work while somebody types, and tells it where the caret is: it shows its candidates there.
void serveInputMethod() {
    bool isTyping = Input::isTyping() && SDL_GetKeyboardFocus();
    if (isTyping && !SDL_IsTextInputActive()) SDL_StartTextInput();
    if (!isTyping && SDL_IsTextInputActive()) stopInputMethod();
    if (!isTyping) return;

    int width, height;
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
    Vec2 screen = Canvas::screen();
    float scale = float(height) / screen.y;
    Rect caret = Input::caret();
    SDL_Rect place = {int(caret.x * scale), int((screen.y - caret.top()) * scale), 1, int(caret.height * scale)};

    static SDL_Rect told;
    if (SDL_RectEquals(&place, &told)) return;
    told = place;
    SDL_SetTextInputRect(&place);
}

void onWindow(uint8_t event) {
    if (event == SDL_WINDOWEVENT_SIZE_CHANGED) resize();
    if (event == SDL_WINDOWEVENT_FOCUS_LOST) finishComposing();  // some input methods would forget it, and others type it later
    if (event == SDL_WINDOWEVENT_FOCUS_GAINED || event == SDL_WINDOWEVENT_FOCUS_LOST)
        Loop::focus(event == SDL_WINDOWEVENT_FOCUS_GAINED);
    // While a button is held, SDL follows the mouse beyond the window, but not if it was pressed before the window got the focus. The
    // press that brings the window to the front may be such a one. This lets SDL look again, or it could miss that the button is let go.
    if (event == SDL_WINDOWEVENT_FOCUS_GAINED) SDL_CaptureMouse(SDL_FALSE);

    // Asked after each event, since SDL doesn't always tell when a window that was maximised comes back.
    bool isMinimised = SDL_GetWindowFlags(SDL_GL_GetCurrentWindow()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
    if (isMinimised == gMinimised) return;
    gMinimised = isMinimised;
    Loop::pause(gMinimised);
    // Only now: Loop::pause() has brought a dragged player back, who would else be dropped on another one.
    if (!gMinimised) liftAll();
}

void onEvent(const SDL_Event& event) {
    bool isPress = event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN;
    if (isPress) finishComposing();  // first, since the press may be on a button that uses the text, or move the caret

    auto& finger = event.tfinger;
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: onMouse(event.button); break;
        case SDL_MOUSEMOTION: onMouse(event.motion); break;
        case SDL_FINGERDOWN: Input::touch(int(finger.fingerId), Touch::Began, onCanvas(finger.x, finger.y)); break;
        case SDL_FINGERMOTION: Input::touch(int(finger.fingerId), Touch::Moved, onCanvas(finger.x, finger.y)); break;
        case SDL_FINGERUP: Input::touch(int(finger.fingerId), Touch::Ended, onCanvas(finger.x, finger.y)); break;
        case SDL_MOUSEWHEEL:
            Input::scroll(mouseOnCanvas(event.wheel.mouseX, event.wheel.mouseY), {event.wheel.preciseX, event.wheel.preciseY});
            break;

        case SDL_KEYDOWN: typeWords(); [[fallthrough]];
        case SDL_KEYUP: onKey(event.key); break;
        case SDL_TEXTINPUT: type(event.text.text); break;
        case SDL_TEXTEDITING: compose(event.edit.text, event.edit.start, event.edit.length); break;
        case SDL_TEXTEDITING_EXT:
            compose(event.editExt.text, event.editExt.start, event.editExt.length);
            SDL_free(event.editExt.text);
            break;

        case SDL_DROPFILE:  // a picture that the game is to see in place of a camera
            Settings::Set(Webcam::kPictureSetting, event.drop.file);
            SDL_free(event.drop.file);
            break;
        case SDL_WINDOWEVENT: onWindow(event.window.event); break;
        case SDL_QUIT: Loop::quit(); break;
        default: break;
    }
}

// Draws what there is to see. Returns whether there is a 3D picture below the user interface.
bool paint() {
    static DrawList list;
    list.clear(Canvas::pixelsPerUnit());
    Vec2 screen = Canvas::screen();
    bool isInSpace = drawSpace();
    if (!isInSpace) Graphics::clear(palette::kNavy);

    // A software driver is slow with what reaches far beyond the picture.
    list.pushClip({0, 0, screen.x, screen.y});  // until the next clear()
    Canvas::draw(list);
    Graphics::draw(list, screen);
    return isInSpace;
}

void draw() {
    Layout::settle();

    constexpr int kMostLeftOut = 3;
    static int leftOut = 0;  // pictures in a row
    bool isLeftOut = gMayBeLeftOut && gIsLate && leftOut < kMostLeftOut;
    leftOut = isLeftOut ? leftOut + 1 : 0;
    if (!gSeen || gMinimised || isLeftOut) return;

    double start = Clock::realTime();
    bool isInSpace = paint();
    if (isInSpace && Quality::current().software) {
        Graphics::finish();  // here, since `present` also waits for the display
        Quality::current().Follow(float(Clock::realTime() - start));
    }
    Graphics::present();
}

void connectLoop(Vec2 pixels) {
    resize(pixels);
    Loop::phases = {Input::dispatch, Animator::advance, draw};
}

// SDL turns SIGTERM into an event, by which the game ends in order. Closing the terminal that it was started in is to do the same.
void endWithTerminal() {
    std::signal(SIGPIPE, SIG_IGN);                                    // the log may go to a program that ends with the terminal
    bool outlivesTerminal = std::signal(SIGHUP, SIG_IGN) == SIG_IGN;  // as `nohup` wants it
    if (outlivesTerminal) return;
    std::signal(SIGHUP, [](int) {
        // The shell sends one, and the system another, which would end the programs that the game still starts.
        std::signal(SIGHUP, SIG_IGN);
        std::raise(SIGTERM);
    });
}

}  // namespace

bool Window::open(int width, int height) {
    gSeen = Graphics::open(width, height, kInWindow);
    if (!gSeen) return false;
    endWithTerminal();
    connectLoop(Graphics::size());
    return true;
}

void Window::openUnseen(int width, int height) { connectLoop({float(width), float(height)}); }

bool Window::frame(float dt) {
    SDL_Event event;
    while (gSeen && SDL_PollEvent(&event)) onEvent(event);
    SetSafeArea(Device::get().safeArea());
    Loop::frame(dt);
    if (gSeen) serveInputMethod();
    return !Loop::quitting();
}

bool Window::frameWhenDue() {
    static double last = Clock::realTime();  // when the frame before began; before the first one, no time has passed
    static double due = last;                // when that frame was to begin
    due = nextFrameTime(due, Clock::realTime());
    std::this_thread::sleep_for(std::chrono::duration<double>(due - Clock::realTime()));

    // Only frames that may be left out make up for a delay, and not for one from before them, as by a loading.
    double now = Clock::realTime();
    bool isNextDue = nextFrameTime(due, now) <= now;
    bool canCatchUp = std::exchange(gMayBeLeftOut, false);
    gIsLate = isNextDue && canCatchUp;
    if (isNextDue && !canCatchUp) due = now;
    return frame(float(now - std::exchange(last, now)));
}

void Window::LeaveOutIfLate() { gMayBeLeftOut = true; }

bool Window::isSeen() { return gSeen; }
bool Window::isMinimised() { return gMinimised; }

bool Window::isHeld(char letter) { return gSeen && SDL_GetKeyboardState(nullptr)[SDL_GetScancodeFromKey(letter)]; }

// Draws what there is to see, also without a window: frames draw nothing then.
static bool paintAnyway() {
    if (!canDraw() && !Graphics::open(int(Window::size().x), int(Window::size().y), kUnseen)) return false;
    paint();
    return true;
}

// The game itself asks for this picture, to let it fade away. Where nobody can see that, nothing is opened for it.
Ref<Texture> Window::picture() {
    if (!gSeen && canDraw()) paint();  // frames draw nothing without a window
    return Graphics::copy();
}

bool Window::saveStrip(const std::string& path, int count, const std::function<void()>& goOn) {
    for (int i = 0; i < count; ++i) {
        if (i > 0) goOn();
        if (!paintAnyway()) return false;
        Graphics::addToStrip();
    }
    return Graphics::saveStrip(path);
}

bool Window::savePicture(const std::string& path, const Rect& part) {
    if (!paintAnyway()) return false;
    float scale = Canvas::pixelsPerUnit();
    return Graphics::savePicture(path, {part.x * scale, part.y * scale, part.width * scale, part.height * scale});
}

Vec2 Window::nativeSize() { return gNative; }
Vec2 Window::size() { return {std::round(gNative.x * gShare.x), std::round(gNative.y * gShare.y)}; }

void Window::SetResolution(int width, int height) {
    gShare = {float(width) / gNative.x, float(height) / gNative.y};
    resize(gNative);
}

void Window::SetUpsideDown(bool allowed) {
    SDL_SetHint(SDL_HINT_ORIENTATIONS, allowed ? "Portrait PortraitUpsideDown" : "Portrait");
}

}  // namespace engine
