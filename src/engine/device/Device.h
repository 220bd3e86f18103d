#pragma once

#include "engine/Geometry.h"
#include "engine/String.h"

template <class... A>
class Callback;

namespace engine {

class Counter;
class GamesService;
class OutsideLogin;
class PushService;
class SocialNetwork;
class Store;
class Vibrator;
enum class OutsideService { Facebook, Twitter, Apple };

// What the system around the game does for it. This computer does what it can; a service that it hasn't is none. Tests put
// a device of their own in its place.
class Device {
public:
    virtual ~Device() = default;
    static Device& get();
    static void replace(Device* device);  // none: this computer again

    virtual bool openAddress(const String& address);              // in the browser, which is started without a shell
    virtual bool openOwnSettings() { return false; }              // the system's page about this game
    virtual bool copy(const String& text);                        // for pasting elsewhere
    virtual bool share(const String& /*text*/) { return false; }  // with whomever the user chooses
    virtual String keepPicture(const String& path);               // a copy among the user's own; where, or none
    virtual String locale();                                      // that its owner likes best: "ja", "en_US", "zh_TW"
    virtual void keepAwake(bool on);
    virtual Rect safeArea() { return {0, 0, 1, 1}; }  // shares of the screen that nothing covers
    virtual bool turnsScreen() { return false; }      // its owner lets the picture turn with it
    virtual void askForReview(const String& /*title*/, const String& /*message*/, const String& /*yes*/, const String& /*no*/,
        const String& /*address*/) {}
    virtual void askForCamera(const Callback<bool>& answered);
    virtual int cameraStatus() { return 0; }  // why it may not be used

    // Shows a message at its time, whatever the user does then. A new one takes the place of the same id.
    virtual void remind(int id, const String& message, int64_t unixMilliseconds);
    virtual void forget(int id);

    virtual Counter* advertising() { return nullptr; }  // learns which advertisement brought the player
    virtual Counter* analytics() { return nullptr; }
    virtual GamesService* games() { return nullptr; }
    virtual OutsideLogin* outsideLogin(OutsideService) { return nullptr; }
    virtual PushService* push() { return nullptr; }
    virtual SocialNetwork* socialNetwork() { return nullptr; }
    virtual Store* store() { return nullptr; }
    virtual Vibrator* vibrator() { return nullptr; }
};

// Opens a web page. Addresses come from the server: anything but http and https is refused.
bool openUrl(const String& address);

}  // namespace engine
