#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"

namespace engine {

// Who has logged in with an outside service, or why nobody has.
struct OutsideUser {
    String id, token, code, error;
};

enum class OutsideService { Facebook, Twitter, Apple };

// The login of one of them. It gives whoever is logged in already, or asks on a screen of its own; it answers once.
class OutsideLogin {
public:
    virtual void logIn(const Callback<OutsideUser>& answered, const Callback<bool>& covered) = 0;   // does its screen hide the game

protected:
    ~OutsideLogin() = default;
};

struct Achievement {
    String id;
    bool completed = false;
};

// The platform's service for players of games.
class GamesService {
public:
    virtual void activate() = 0;
    virtual void logIn(const Callback<bool>& answered) = 0;
    virtual bool isLoggedIn() const = 0;
    virtual void logOut() = 0;
    virtual void load(const Callback<Array<Achievement>>& answered) = 0;
    virtual void report(const String& id, double percent) = 0;
    virtual void show() = 0;

protected:
    ~GamesService() = default;
};

// What the system around the game does for it; none is what it hasn't. Tests put a device of their own in its place.
class Device {
public:
    virtual ~Device() = default;
    virtual bool openAddress(const String& address);      // in the browser, which is started without a shell
    virtual OutsideLogin* outsideLogin(OutsideService) { return nullptr; }
    virtual GamesService* games() { return nullptr; }

    static Device& get();
    static void replace(Device* device);                  // none: this computer again
};

// Opens a web page. Addresses come from the server: anything but http and https is refused.
bool openUrl(const String& address);

}  // namespace engine
