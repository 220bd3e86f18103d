#include "engine/Window.h"

#include <SDL.h>
#include <SDL_syswm.h>  // in a file of its own, since its X11 has a global Window, too

#include <chrono>

// Under X11, the desktop itself is asked to bring the window up. SDL would wait for ever for one on another workspace, and on some
// desktops it would make one small that was maximised before it was minimised.
static bool askDesktop(SDL_Window* window) {
    SDL_SysWMinfo about;
    SDL_VERSION(&about.version);
    bool isOnX11 = SDL_GetWindowWMInfo(window, &about) && about.subsystem == SDL_SYSWM_X11;
    if (!isOnX11) return false;

    constexpr long kByTheUser = 2;  // he has opened a link; some desktops refuse what a program wants by itself
    // GNOME changes to the window's workspace only if it is told when the user wanted that. The X server counts by this clock, too.
    auto now = std::chrono::steady_clock::now().time_since_epoch();
    Display* display = about.info.x11.display;
    XEvent message{};
    message.xclient.type = ClientMessage;
    message.xclient.window = about.info.x11.window;
    message.xclient.message_type = XInternAtom(display, "_NET_ACTIVE_WINDOW", False);
    message.xclient.format = 32;
    message.xclient.data.l[0] = kByTheUser;
    message.xclient.data.l[1] = std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
    XSendEvent(display, DefaultRootWindow(display), False, SubstructureRedirectMask | SubstructureNotifyMask, &message);
    XFlush(display);
    return true;
}

void engine::Window::raise() {
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    if (window && !askDesktop(window)) SDL_RaiseWindow(window);
}
