// Draws quads and whole pictures by OpenGL, and saves what was drawn.
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/Gl.h"
#include "engine/Log.h"
#include "engine/space/Quality.h"
#include "engine/ui/Canvas.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xlib.h>
#include <png.h>

namespace engine {
namespace {

// Where cameras draw: colours and depths, perhaps with several samples a pixel.
struct SpaceBuffer {
    // In place of a number of samples: cameras draw straight on the screen's picture or on a texture, and only depths are kept here.
    static constexpr int kStraight = 0;

    unsigned frame = 0, depths = 0;
    unsigned colors = 0;         // a texture; used with one sample a pixel
    unsigned sampledColors = 0;  // a renderbuffer; used with several
    int width = 0, height = 0, samples = kStraight;
    int watchedFrames = 0;              // since shrinkUnused() last compared the room with what is used
    int usedWidth = 0, usedHeight = 0;  // of the largest picture in these frames
};

struct QuadProgram {
    unsigned id = 0;
    int scale = 0;  // the place of its uniform "scale"
};

// Everything is drawn into a picture of our own, which is then shown in the window: it is the same with and without one.
// Its first row is the top one, as in all textures.
struct Screen {
    SDL_Window* window = nullptr;
    int width = 0, height = 0;
    bool shown = true;                // whether the picture has been shown, so that the next draw begins a new one
    unsigned target = 0, colors = 0;  // the picture: a frame, and its texture
    unsigned otherTarget = 0;         // a frame for drawing on any other texture, or reading it
    SpaceBuffer forScreen, forTextures;
    QuadProgram programs[4];                        // by Graphics::Way
    unsigned unmixed = 0;                           // a sampler that mixes no neighbours
    unsigned array = 0, vertices = 0, indices = 0;  // OpenGL's vertex array, and its two buffers
    int quads = 0;                                  // how many the `indices` are enough for
} gScreen;

constexpr int kKept = 60;  // frames until the room that no 3D picture needs is given back

// Textures of the graphics card that nobody has any more: the next picture deletes them. The list itself is never deleted, since
// some textures end after everything else.
std::vector<unsigned>& forgotten() {
    static auto& all = *new std::vector<unsigned>;
    return all;
}

const char* const kVertexShader = R"(
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec2 corner;
layout(location = 3) in vec4 color;
uniform vec2 scale;
uniform sampler2D picture;
out vec4 tint;  // stays first: behind another value, a software driver would mix its colours up
out vec2 pixel;
out vec2 place;
// The next two are the same at all corners, and yet not flat: with a flat value, a software driver would draw triangles instead of
// upright rectangles, which takes much longer.
out vec2 from;
out float grey;
void main() {
    gl_Position = vec4(at.x * scale.x - 1., 1. - at.y * scale.y, 0., 1.);
    place = uv;
    // In a picture that is drawn in greys, corner.x is larger by 32768: that is the bit DrawList::Vertex::kGrey.
    from = vec2(mod(corner.x, 32768.), corner.y);
    // A software driver copies whole rows if each step is at least one pixel of the texture. The factor sees to that, in spite of
    // rounding.
    pixel = (from + uv * 1.000004) / vec2(textureSize(picture, 0));
    grey = step(32768., corner.x);
    tint = color;
})";

// Interpolation leaves `place` a little off. Without the rounding, a pixel that lies exactly on one of the texture would get a
// trace of the next.
const char* const kMixing = R"(
in vec2 place;
in vec2 from;
in float grey;
in vec4 tint;
uniform sampler2D picture;
out vec4 color;
void main() {
    vec2 at = from + round(place * 256.) / 256.;
    color = texture(picture, at / vec2(textureSize(picture, 0)));
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(.299, .587, .114))), grey);
    color *= tint;
})";

// Here and in kCopying, a software driver reads and blends whole rows at a time.
const char* const kPicking = R"(
in vec4 tint;
in vec2 pixel;
uniform sampler2D picture;
out vec4 color;
void main() { color = texture(picture, pixel) * tint; })";

const char* const kCopying = R"(
in vec2 pixel;
uniform sampler2D picture;
out vec4 color;
void main() { color = texture(picture, pixel); })";

const char* const kFilling = R"(
in vec4 tint;
out vec4 color;
void main() { color = tint; })";

std::string gTrouble;  // what has failed last, and why

// Takes back what has been opened so far, so that it can be tried in another way.
bool fail(const char* what) {
    gTrouble = std::string(what) + " " + SDL_GetError();
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    SDL_QuitSubSystem(SDL_INIT_VIDEO);  // closes the window
    gScreen = {};
    return false;
}

constexpr const char* kTitle = "PALVO";

void showIcon() {
    auto file = files::read(files::contentFolder() + "/resources/Icon/palvo.png");
    Ref<Texture> icon = file ? Texture::fromFile(*file) : nullptr;
    if (!icon) return;
    std::vector<uint8_t> pixels = Graphics::pixels(*icon);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        pixels.data(), icon->width(), icon->height(), 32, icon->width() * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(gScreen.window, surface);
    SDL_FreeSurface(surface);
}

// How much larger than usual a window is to be on this desktop. Programs that come through X11 have to see to it themselves.
float desktopScale() {
    bool isOnX11 = std::string_view(SDL_GetCurrentVideoDriver()) == "x11";
    Display* display = isOnX11 ? XOpenDisplay(nullptr) : nullptr;
    if (!display) return 1;

    // The dots that the user wants an inch of text to have. What the display really has doesn't matter.
    constexpr double kUsualDots = 96;
    const char* setting = XGetDefault(display, "Xft", "dpi");
    double dots = setting ? Format::toReal(setting).value_or(kUsualDots) : kUsualDots;
    XCloseDisplay(display);
    return std::max(1.f, float(dots / kUsualDots));
}

// A phone's height doesn't fit every desktop. This can't wait until the window is open: some desktops maximise one that is too high.
void fitToDisplay(int& width, int& height) {
    SDL_Rect room;
    bool isKnown = SDL_GetDisplayUsableBounds(0, &room) == 0;
    if (!isKnown) return;

    bool isUsual = Vec2{float(width), float(height)} == Canvas::kUsual;  // and not chosen by --size
    float wanted = isUsual ? desktopScale() : 1;
    float largest = std::min(float(room.w) / float(width), float(room.h) / float(height));

    // The window's title and frame need some of the room, too, and so does a panel that the desktop hasn't told of.
    constexpr float kWithoutFrame = .9f;
    float scale = wanted <= largest ? wanted : largest * kWithoutFrame;
    width = int(float(width) * scale);
    height = int(float(height) * scale);
}

// SDL would change size and place one after the other, and GNOME sometimes misses the second.
void resizeInMiddle(int width, int height) {
    SDL_SysWMinfo about;
    SDL_VERSION(&about.version);
    bool isOnX11 = SDL_GetWindowWMInfo(gScreen.window, &about) && about.subsystem == SDL_SYSWM_X11;
    SDL_Rect display;
    if (!isOnX11 || SDL_GetDisplayBounds(0, &display)) return;
    int x = display.x + (display.w - width) / 2;
    int y = display.y + (display.h - height) / 2;
    XMoveResizeWindow(about.info.x11.display, about.info.x11.window, x, y, unsigned(width), unsigned(height));
}

// GNOME starts X11 with the first program that wants it, and tells the desktop's scale a moment later. The window may be open by then.
void growWithDesktop() {
    // Already in the first frame, before which the window shows nothing. A scale that the user chooses later doesn't count.
    constexpr int kBetween = 30, kLast = 600;  // frames
    bool isDue = Clock::frameCount() < kLast && Clock::frameCount() % kBetween == 1;
    if (!isDue) return;

    int width, height;
    SDL_GetWindowSize(gScreen.window, &width, &height);
    constexpr float kTitle = 100;  // a title that grows takes some of the window's height
    bool isUsual = float(width) == Canvas::kUsual.x && std::abs(float(height) - Canvas::kUsual.y) < kTitle;
    if (!isUsual) return;

    height = int(Canvas::kUsual.y);
    fitToDisplay(width, height);
    if (float(width) > Canvas::kUsual.x) resizeInMiddle(width, height);
}

// What is used here of OpenGL 3.3. Some drivers have it, as on a Raspberry Pi, although they only offer 3.1.
constexpr const char* kNewerParts[] = {"GL_ARB_explicit_attrib_location", "GL_ARB_sampler_objects", "GL_ARB_texture_swizzle"};

bool openWindow(int width, int height, bool isVisible) {
    // Where there is no display, SDL would otherwise choose a driver that shows nothing.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, isVisible ? "x11,wayland,KMSDRM" : "offscreen");
    // SDL turns Ctrl+C into an event. Without a window nobody looks for events, and the game would go on.
    if (!isVisible) SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");    // only Device::keepAwake() keeps the display on
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");   // the press that brings the window to the front counts, too
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // what is being composed comes in one piece, however long it is
    SDL_SetHint(SDL_HINT_APP_NAME, kTitle);  // in the desktop's volume control, and where it tells what keeps the display on
    // By this name, desktops find the entry that has the game's name and icon.
    for (const char* variable : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"}) setenv(variable, "palvo", 1);

    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) return fail("video");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    unsigned flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (isVisible ? 0 : SDL_WINDOW_HIDDEN);
    if (isVisible) fitToDisplay(width, height);
    gScreen.window = SDL_CreateWindow(kTitle, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (!gScreen.window) return fail("window");
    if (isVisible) showIcon();

    if (!SDL_GL_CreateContext(gScreen.window)) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 1);
        if (!SDL_GL_CreateContext(gScreen.window)) return fail("OpenGL");
        SDL_ClearError();  // it was about 3.3
        for (const char* part : kNewerParts)
            if (!SDL_GL_ExtensionSupported(part)) return fail(part);
    }
    // Shows one picture for each refresh of the display, so that none is torn. A Wayland desktop sees to that by itself, and tells of
    // hardly any refreshes while nobody sees the window: waiting for them would hold up the whole game.
    SDL_GL_SetSwapInterval(getenv("WAYLAND_DISPLAY") ? 0 : 1);
    return gl.Load() || fail("functions of OpenGL");
}

// Mesa can also draw without the graphics chip.
bool openWithoutChip(int width, int height, bool isVisible) {
    constexpr const char* kSwitch = "LIBGL_ALWAYS_SOFTWARE";
    if (getenv(kSwitch)) return false;  // the user has chosen already

    std::string troubleWithChip = gTrouble;
    setenv(kSwitch, "1", 1);
    bool isOpen = openWindow(width, height, isVisible);
    unsetenv(kSwitch);  // or a browser that the game opens would do without the chip, too
    if (isOpen) logWarning("the graphics chip can't draw this: ", troubleWithChip);
    return isOpen;
}

void makePrograms() {
    const char* const fragments[] = {kMixing, kPicking, kCopying, kFilling};  // by Graphics::Way
    for (size_t way = 0; way < std::size(fragments); ++way) {
        unsigned id = gl.MakeProgram(kVertexShader, fragments[way]);
        gScreen.programs[way] = {id, gl.GetUniformLocation(id, "scale")};
    }

    gl.GenSamplers(1, &gScreen.unmixed);
    for (unsigned size : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) gl.SamplerParameteri(gScreen.unmixed, size, GL_NEAREST);
    for (unsigned side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) gl.SamplerParameteri(gScreen.unmixed, side, GL_CLAMP_TO_EDGE);
}

// Gives the bound texture room for colours. A software driver is far quicker where it stores them with blue first, as a window
// does. It does so only if GL_BGRA announces such pixels and the format leaves the number of bits open, as GL_RGBA does. A
// renderbuffer can't be told this, so what is drawn on is a texture too.
void makeRoom(int width, int height) {
    bool isSoftware = Quality::current().software;
    gl.TexImage2D(GL_TEXTURE_2D, 0, isSoftware ? GL_RGBA : GL_RGBA8, width, height, 0, isSoftware ? GL_BGRA : GL_RGBA,
        GL_UNSIGNED_BYTE, nullptr);
}

void makeBuffers(int stride) {
    gl.GenVertexArrays(1, &gScreen.array);
    gl.BindVertexArray(gScreen.array);
    gl.GenBuffers(1, &gScreen.vertices);
    gl.GenBuffers(1, &gScreen.indices);
    gl.BindBuffer(GL_ARRAY_BUFFER, gScreen.vertices);
    gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, gScreen.indices);
    // The fields of a DrawList::Vertex, by the bytes at which they begin.
    gl.VertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, stride, nullptr);
    gl.VertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, stride, reinterpret_cast<void*>(8));
    gl.VertexAttribPointer(2, 2, GL_UNSIGNED_SHORT, GL_FALSE, stride, reinterpret_cast<void*>(16));
    gl.VertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride, reinterpret_cast<void*>(20));
    for (unsigned i = 0; i < 4; ++i) gl.EnableVertexAttribArray(i);
}

// Lets the bound frame draw on a texture.
void attach(unsigned texture) { gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0); }

void makeTarget() {
    gl.GenFramebuffers(1, &gScreen.target);
    gl.GenTextures(1, &gScreen.colors);
    gl.BindTexture(GL_TEXTURE_2D, gScreen.colors);
    gl.BindFramebuffer(GL_FRAMEBUFFER, gScreen.target);
    attach(gScreen.colors);
    gl.GenFramebuffers(1, &gScreen.otherTarget);
}

void resize(SpaceBuffer& s, int width, int height, int samples) {
    s.width = width;
    s.height = height;
    s.samples = samples;
    int mostSamples = 0;
    gl.GetIntegerv(GL_MAX_SAMPLES, &mostSamples);
    int stored = samples > 1 ? std::min(mostSamples, samples) : 0;  // 0: a plain buffer, with one sample a pixel
    gl.BindFramebuffer(GL_FRAMEBUFFER, s.frame);

    // Gives a buffer its room, and lets the frame draw on it.
    auto setUp = [&](unsigned buffer, unsigned format, unsigned place) {
        gl.BindRenderbuffer(GL_RENDERBUFFER, buffer);
        gl.RenderbufferStorageMultisample(GL_RENDERBUFFER, stored, format, width, height);
        gl.FramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    constexpr unsigned kDepth = GL_DEPTH_COMPONENT32F;  // as exact as whole numbers, and quicker without a graphics card
    setUp(s.depths, kDepth, GL_DEPTH_ATTACHMENT);

    // One sample a pixel is kept in the texture, several in the renderbuffer. The one that isn't used shrinks to a single pixel.
    gl.BindTexture(GL_TEXTURE_2D, s.colors);
    if (samples == 1) makeRoom(width, height);
    else makeRoom(1, 1);
    attach(s.colors);

    if (samples > 1) {
        setUp(s.sampledColors, GL_RGBA8, GL_COLOR_ATTACHMENT0);  // the frame now draws there, and not on the texture
    } else {
        gl.BindRenderbuffer(GL_RENDERBUFFER, s.sampledColors);
        gl.RenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, 1, 1);
    }
}

// Gives back tens of megabytes that most screens don't need.
void shrinkUnused(SpaceBuffer& s) {
    ++s.watchedFrames;
    if (s.watchedFrames <= kKept) return;
    int width = std::max(1, s.usedWidth);
    int height = std::max(1, s.usedHeight);
    s.usedWidth = 0;
    s.usedHeight = 0;
    s.watchedFrames = 0;
    if (width < s.width || height < s.height) resize(s, width, height, s.samples);
}

// Binds the buffers. They grow if the picture doesn't fit.
void bindSpace(SpaceBuffer& s, Vec2 size, int samples) {
    if (!s.frame) {
        gl.GenFramebuffers(1, &s.frame);
        gl.GenTextures(1, &s.colors);
        gl.GenRenderbuffers(1, &s.sampledColors);
        gl.GenRenderbuffers(1, &s.depths);
    }
    s.usedWidth = std::max(s.usedWidth, int(size.x));
    s.usedHeight = std::max(s.usedHeight, int(size.y));
    gl.BindFramebuffer(GL_FRAMEBUFFER, s.frame);

    if (int(size.x) <= s.width && int(size.y) <= s.height && samples == s.samples) return;
    resize(s, std::max(int(size.x), s.width), std::max(int(size.y), s.height), samples);
}

void bindTarget(unsigned texture) {
    gl.BindFramebuffer(GL_FRAMEBUFFER, gScreen.otherTarget);
    attach(texture);
}

// Fills the bound frame. Black stays the colour with which others clear it.
void clearTo(Color color) {
    gl.ClearColor(color.r, color.g, color.b, color.a);
    gl.Clear(GL_COLOR_BUFFER_BIT);
    gl.ClearColor(0, 0, 0, 1);
}

// The same six corners for every quad: 0 1 2, 2 3 0.
void makeIndices(int quads) {
    if (quads <= gScreen.quads) return;
    gScreen.quads = std::max(quads, gScreen.quads * 2);
    std::vector<uint32_t> all;
    for (uint32_t i = 0; i < uint32_t(gScreen.quads) * 4; i += 4) all.insert(all.end(), {i, i + 1, i + 2, i + 2, i + 3, i});
    gl.BufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(all.size() * 4), all.data(), GL_STATIC_DRAW);
}

void beginPicture() {
    gl.BindFramebuffer(GL_FRAMEBUFFER, gScreen.target);
    gl.Viewport(0, 0, gScreen.width, gScreen.height);
    if (gScreen.shown) gl.Clear(GL_COLOR_BUFFER_BIT);
    gScreen.shown = false;
}

}  // namespace

bool Graphics::open(int width, int height, bool isVisible) {
    bool isOpen = openWindow(width, height, isVisible) || openWithoutChip(width, height, isVisible);
    if (isOpen) {
        Quality::detect();
        makePrograms();
        makeBuffers(sizeof(DrawList::Vertex));
        makeTarget();

        if (isVisible) SDL_GL_GetDrawableSize(gScreen.window, &width, &height);
        resize(width, height);

        gl.ClearColor(0, 0, 0, 1);
        gl.Enable(GL_BLEND);
        gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        gl.PixelStorei(GL_UNPACK_ALIGNMENT, 1);
        gl.PixelStorei(GL_PACK_ALIGNMENT, 1);
        isOpen = gl.CheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE || fail("target");
    }

    if (!isOpen) logWarning("can't draw here: ", gTrouble);
    return isOpen;
}

void Graphics::resize(int width, int height) {
    gScreen.width = std::max(1, width);
    gScreen.height = std::max(1, height);
    gScreen.shown = true;  // so that the next draw clears the new picture
    gl.BindTexture(GL_TEXTURE_2D, gScreen.colors);
    makeRoom(gScreen.width, gScreen.height);
}

Vec2 Graphics::size() { return {float(gScreen.width), float(gScreen.height)}; }

void Graphics::aim(Texture* target, int samples) {
    Vec2 wanted = target ? Vec2{float(target->mWidth), float(target->mHeight)} : size();
    Vec2 drawn = target ? wanted : Quality::current().sizeFor(wanted);
    bool isStraight = samples == 1 && drawn == wanted;
    if (target) use(*target);  // makes it, if it is new
    bindSpace(target ? gScreen.forTextures : gScreen.forScreen, drawn, isStraight ? SpaceBuffer::kStraight : samples);
    if (isStraight) attach(target ? target->mId : gScreen.colors);

    // A texture begins clear, the screen black.
    clearTo({0, 0, 0, target ? 0.f : 1.f});
}

void Graphics::settle(Texture* target) {
    if (!target) {
        gScreen.shown = false;  // so that it isn't cleared: the cameras have already begun it
        beginPicture();
    }
    const SpaceBuffer& space = target ? gScreen.forTextures : gScreen.forScreen;
    if (space.samples == SpaceBuffer::kStraight) return;

    if (target) bindTarget(target->mId);
    Vec2 to = target ? Vec2{float(target->mWidth), float(target->mHeight)} : size();
    Vec2 from = target ? to : Quality::current().sizeFor(to);
    gl.BindFramebuffer(GL_READ_FRAMEBUFFER, space.frame);
    gl.BlitFramebuffer(
        0, 0, int(from.x), int(from.y), 0, 0, int(to.x), int(to.y), GL_COLOR_BUFFER_BIT, from == to ? GL_NEAREST : GL_LINEAR);
}

// A software driver reads whole rows only if pixels have four bytes, so it gets masks as white pictures.
static bool isStoredAsMask(int depth) { return depth == 1 && !Quality::current().software; }

void Graphics::make(Texture& texture) {
    bool mask = isStoredAsMask(texture.mDepth);
    bool isTarget = texture.mPixels.empty();  // is drawn on, and not loaded
    gl.GenTextures(1, &texture.mId);
    gl.BindTexture(GL_TEXTURE_2D, texture.mId);
    for (unsigned side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        gl.TexParameteri(GL_TEXTURE_2D, side, texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    // Only loaded pictures get smaller copies of themselves: see use().
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, texture.mDepth == 1 || isTarget ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR);

    // The one byte that a mask has for a pixel is read as each of its colours and as its alpha.
    const int coverage[] = {GL_RED, GL_RED, GL_RED, GL_RED};
    if (mask) gl.TexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_RGBA, coverage);
    if (mask) gl.TexImage2D(GL_TEXTURE_2D, 0, GL_R8, texture.mWidth, texture.mHeight, 0, GL_RED, GL_UNSIGNED_BYTE, nullptr);
    else makeRoom(texture.mWidth, texture.mHeight);
}

void Graphics::use(Texture& texture) {
    if (!texture.mId) make(texture);
    gl.BindTexture(GL_TEXTURE_2D, texture.mId);
    int rows = texture.mChangedTo - texture.mChangedFrom;
    if (rows <= 0) return;

    const uint8_t* from = texture.mPixels.data() + size_t(texture.mChangedFrom) * size_t(texture.mWidth) * size_t(texture.mDepth);
    bool mask = isStoredAsMask(texture.mDepth);
    std::vector<uint32_t> white;
    if (texture.mDepth == 1 && !mask) {
        white.assign(from, from + rows * texture.mWidth);
        for (uint32_t& pixel : white) pixel *= 0x01010101;  // white, multiplied by its alpha
        from = reinterpret_cast<const uint8_t*>(white.data());
    }

    gl.TexSubImage2D(
        GL_TEXTURE_2D, 0, 0, texture.mChangedFrom, texture.mWidth, rows, mask ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, from);
    texture.mChangedFrom = texture.mHeight;  // the graphics card knows all rows now
    texture.mChangedTo = 0;

    if (texture.mDepth == 1) return;
    gl.GenerateMipmap(GL_TEXTURE_2D);
    texture.mPixels = std::vector<uint8_t>();  // unlike a mask, a picture never changes: one copy is enough
}

void Graphics::forget(unsigned texture) {
    if (texture) forgotten().push_back(texture);
}

void Graphics::clear(Color color) {
    gScreen.shown = false;  // so that it isn't cleared twice
    beginPicture();
    clearTo({color.r, color.g, color.b, 1});
}

void Graphics::draw(const DrawList& list, Vec2 canvas) {
    if (!gScreen.window) return;
    gl.DeleteTextures(int(forgotten().size()), forgotten().data());
    forgotten().clear();
    shrinkUnused(gScreen.forScreen);
    shrinkUnused(gScreen.forTextures);
    beginPicture();
    drawQuads(list, canvas);
}

Ref<Texture> Graphics::drawApart(const DrawList& list, Vec2 canvas) {
    if (!gScreen.window) return nullptr;

    auto target = Texture::target(gScreen.width, gScreen.height);
    use(*target);
    bindTarget(target->mId);
    gl.Viewport(0, 0, gScreen.width, gScreen.height);
    clearTo({0, 0, 0, 0});

    drawQuads(list, canvas);
    return target;
}

Ref<Texture> Graphics::copy() {
    if (!gScreen.window) return nullptr;

    auto made = Texture::target(gScreen.width, gScreen.height);
    use(*made);
    bindTarget(made->mId);
    gl.BindFramebuffer(GL_READ_FRAMEBUFFER, gScreen.target);
    gl.BlitFramebuffer(0, 0, gScreen.width, gScreen.height, 0, 0, gScreen.width, gScreen.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    return made;
}

// How the pixels of a quad get their colours. Without a graphics card, mixing takes several times as long as the other ways.
enum class Graphics::Way {
    Mixed,   // from neighbours in the texture, and the quad's own colour
    Picked,  // each from one pixel of the texture, and the quad's own colour
    Copied,  // each from one pixel of the texture
    Filled,  // all are in the quad's own colour
    Unseen,  // the texture is clear there
};

Graphics::Way Graphics::wayOf(const DrawList::Vertex* quad, const Texture& texture) {
    using Vertex = DrawList::Vertex;
    if (!Quality::current().software) return Way::Mixed;  // a graphics card mixes quickly, and would rather have few calls

    const Vertex& low = quad[0];
    const Vertex& high = quad[2];  // the opposite corner
    auto all = [quad](auto isSo) { return std::all_of(quad, quad + 4, isSo); };
    auto isWhole = [](float value) { return value == std::floor(value); };

    // Along a side, either each pixel shows the next one of the texture, or all show the middle of the same one.
    auto picks = [&](float Vertex::*onCanvas, float Vertex::*inTexture) {
        bool isSame = isWhole(low.*inTexture + .5f) && all([&](auto& v) { return v.*inTexture == low.*inTexture; });
        return all([&](auto& v) {
            float shown = std::abs(v.*inTexture - low.*inTexture);
            float drawn = std::abs(v.*onCanvas - low.*onCanvas);
            bool isNext = isWhole(v.*inTexture) && shown == drawn;
            return isWhole(v.*onCanvas) && (isSame || isNext);
        });
    };
    if (!picks(&Vertex::x, &Vertex::u) || !picks(&Vertex::y, &Vertex::v)) return Way::Mixed;

    if (texture.mDepth == 4) {
        bool isGrey = std::any_of(quad, quad + 4, [](auto& v) { return (v.left & Vertex::kGrey) != 0; });
        if (isGrey) return Way::Mixed;
        return all([](auto& v) { return v.color == 0xFFFFFFFF; }) ? Way::Copied : Way::Picked;
    }

    // The inside of a panel shows a single place of the atlas. If it is large, another draw call that only fills it is quicker.
    constexpr float kWorthACall = 4000;  // pixels
    bool isInside = low.u == high.u && low.v == high.v;
    if (!isInside || (high.x - low.x) * (high.y - low.y) < kWorthACall) return Way::Picked;
    int x = (low.left & ~Vertex::kGrey) + int(low.u);
    int y = low.top + int(low.v);
    uint8_t covered = texture.mPixels[size_t(y) * size_t(texture.mWidth) + size_t(x)];
    return covered == 255 ? Way::Filled : covered == 0 ? Way::Unseen : Way::Picked;
}

void Graphics::drawQuads(const DrawList& list, Vec2 canvas) {
    const Screen& s = gScreen;
    gl.BindVertexArray(s.array);
    gl.BindBuffer(GL_ARRAY_BUFFER, s.vertices);
    // The corners are in pixels, while OpenGL's picture is 2 wide and 2 high.
    for (const QuadProgram& program : s.programs) {
        gl.UseProgram(program.id);
        gl.Uniform2f(program.scale, 2 / (canvas.x * list.mPixels), 2 / (canvas.y * list.mPixels));
    }

    int count = int(list.mVertices.size());
    gl.BufferData(
        GL_ARRAY_BUFFER, GLsizeiptr(sizeof(DrawList::Vertex) * list.mVertices.size()), list.mVertices.data(), GL_STREAM_DRAW);
    makeIndices(count / 4);

    for (size_t i = 0; i < list.mBatches.size(); ++i) {
        Texture& texture = *list.mBatches[i].texture;
        int end = i + 1 < list.mBatches.size() ? list.mBatches[i + 1].first : count;
        use(texture);

        // One call draws all quads in a row that get their colours in the same way.
        auto way = [&](int vertex) { return wayOf(&list.mVertices[size_t(vertex)], texture); };
        for (int first = list.mBatches[i].first, next = first; first < end; first = next) {
            Way same = way(first);
            while (next < end && way(next) == same) next += 4;
            if (same == Way::Unseen) continue;

            // Blending takes the processor long, even where nothing shines through.
            bool hidesAll = same == Way::Copied && texture.mIsOpaque;
            gl.SetEnabled(GL_BLEND, !hidesAll);
            gl.UseProgram(s.programs[int(same)].id);
            gl.BindSampler(0, same == Way::Copied || same == Way::Picked ? s.unmixed : 0);
            int quads = (next - first) / 4;
            size_t firstIndex = size_t(first) / 4 * 6;
            gl.DrawElements(GL_TRIANGLES, quads * 6, GL_UNSIGNED_INT, reinterpret_cast<void*>(firstIndex * sizeof(uint32_t)));
        }
    }
    gl.BindSampler(0, 0);
    gl.Enable(GL_BLEND);
}

void Graphics::present() {
    gScreen.shown = true;
    if (!gScreen.window || SDL_GetWindowFlags(gScreen.window) & SDL_WINDOW_HIDDEN) return;
    growWithDesktop();

    int width, height;
    SDL_GL_GetDrawableSize(gScreen.window, &width, &height);
    gl.BindFramebuffer(GL_READ_FRAMEBUFFER, gScreen.target);
    gl.BindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    bool isStretched = width != gScreen.width || height != gScreen.height;
    // OpenGL counts a window's rows from the bottom. A software driver stores them from the top, so that it just copies ours.
    gl.BlitFramebuffer(
        0, 0, gScreen.width, gScreen.height, 0, height, width, 0, GL_COLOR_BUFFER_BIT, isStretched ? GL_LINEAR : GL_NEAREST);
    SDL_GL_SwapWindow(gScreen.window);
}

void Graphics::finish() { gl.Finish(); }

static std::string encode(const std::vector<uint8_t>& pixels, int width, int height, unsigned format) {
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = unsigned(width);
    image.height = unsigned(height);
    image.format = format;
    image.flags = PNG_IMAGE_FLAG_FAST;
    std::string file(PNG_IMAGE_PNG_SIZE_MAX(image), 0);
    png_alloc_size_t size = file.size();
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), 0, nullptr)) return "";
    file.resize(size);
    return file;
}

bool Graphics::savePicture(const std::string& path, const Rect& part) {
    if (!gScreen.window) return false;
    int width = part.width > 0 ? int(part.width) : gScreen.width;
    int height = part.height > 0 ? int(part.height) : gScreen.height;
    std::vector<uint8_t> pixels(size_t(width) * size_t(height) * 3);
    gl.BindFramebuffer(GL_FRAMEBUFFER, gScreen.target);
    // The first row of our picture is its top, while a Rect begins at the bottom.
    gl.ReadPixels(int(part.x), gScreen.height - int(part.y) - height, width, height, GL_RGB, GL_UNSIGNED_BYTE, pixels.data());
    files::Writer file(path);  // in place of files::write(), which would wait for the disk
    bool isSaved = file.add(encode(pixels, width, height, PNG_FORMAT_RGB)) && file.keep();
    if (!isSaved) logWarning("could not write ", path);
    return isSaved;
}

static std::vector<std::vector<uint8_t>> gStrip;  // the pictures that saveStrip() will show side by side

void Graphics::addToStrip() {
    auto& pixels = gStrip.emplace_back(size_t(gScreen.width) * size_t(gScreen.height) * 3);
    gl.BindFramebuffer(GL_FRAMEBUFFER, gScreen.target);
    gl.ReadPixels(0, 0, gScreen.width, gScreen.height, GL_RGB, GL_UNSIGNED_BYTE, pixels.data());
}

bool Graphics::saveStrip(const std::string& path) {
    constexpr size_t kColumns = 4;

    auto frames = std::exchange(gStrip, {});
    size_t nextRow = size_t(gScreen.width) * 3;  // the bytes from a pixel to the one below it
    size_t width = size_t(gScreen.width) / 2;
    size_t height = size_t(gScreen.height) / 2;
    size_t rows = (frames.size() + kColumns - 1) / kColumns;

    std::vector<uint8_t> all(kColumns * width * rows * height * 3);
    // The frames stand in rows of kColumns, at half their size: each pixel is the mean of four.
    for (size_t i = 0; i < frames.size(); ++i) {
        size_t row = i / kColumns;
        size_t column = i % kColumns;
        for (size_t y = 0; y < height; ++y) {
            uint8_t* to = &all[((row * height + y) * kColumns + column) * width * 3];
            for (size_t byte = 0; byte < width * 3; ++byte) {
                size_t pixel = byte / 3;
                size_t color = byte % 3;
                const uint8_t* from = &frames[i][2 * y * nextRow + 2 * pixel * 3 + color];
                to[byte] = uint8_t((from[0] + from[3] + from[nextRow] + from[nextRow + 3]) / 4);
            }
        }
    }

    return files::write(path, encode(all, int(kColumns * width), int(rows * height), PNG_FORMAT_RGB));
}

std::vector<uint8_t> Graphics::pixels(Texture& texture) {
    auto pixels = texture.mPixels;
    if (pixels.empty() && gScreen.window) {
        pixels.resize(size_t(texture.mWidth) * size_t(texture.mHeight) * 4);
        use(texture);
        bindTarget(texture.mId);
        gl.ReadPixels(0, 0, texture.mWidth, texture.mHeight, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    }

    // Textures keep their colours multiplied by their alpha.
    for (size_t i = 0; i < pixels.size(); i += 4) {
        int alpha = pixels[i + 3];
        if (alpha == 0 || alpha == 255) continue;
        for (size_t color = i; color < i + 3; ++color)
            pixels[color] = uint8_t(std::min(255, (pixels[color] * 255 + alpha / 2) / alpha));
    }
    return pixels;
}

std::string Graphics::png(Texture& texture) {
    auto all = pixels(texture);
    return all.empty() ? "" : png(all, texture.mWidth, texture.mHeight);
}

std::string Graphics::png(const std::vector<uint8_t>& rgba, int width, int height) {
    return encode(rgba, width, height, PNG_FORMAT_RGBA);
}

}  // namespace engine
