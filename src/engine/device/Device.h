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

// What the system around the game does for it. This computer does what it can, and returns nullptr for the services that it
// lacks. Tests put a device of their own in its place.
class Device {
public:
    virtual ~Device() = default;
    static Device& get();
    static void replace(Device* device);  // nullptr brings this computer back

    virtual bool openAddress(const String& address);              // opens it in the browser, without a shell between them
    virtual bool openOwnSettings() { return false; }              // opens the system's page about this game
    virtual bool copy(const String& text);                        // so that the user can paste it elsewhere
    virtual bool share(const String& /*text*/) { return false; }  // offers to send it to somebody
    virtual String keepPicture(const String& path);  // copies it to the user's own pictures; returns the copy's path, or none
    virtual String locale();                         // the language that the user likes best: "ja", "en_US", "zh_TW"
    virtual void keepAwake(bool on);
    virtual Rect safeArea() { return {0, 0, 1, 1}; }  // what nothing covers, as shares of the width and height of the screen
    virtual bool turnsScreen() { return false; }      // whether the picture turns when the phone is turned
    virtual void askForReview(const String& /*title*/, const String& /*message*/, const String& /*yes*/, const String& /*no*/,
        const String& /*address*/) {}
    virtual void askForCamera(const Callback<bool>& answered);  // asks the user whether the game may use the camera
    virtual int cameraStatus() { return 0; }                    // the system's own code for why the game may not use the camera

    // ---- Reminders.cpp

    // Shows a message at its time, whatever the user does then. A new reminder replaces the one with the same id.
    virtual void remind(int id, const String& message, int64_t unixMilliseconds);
    virtual void forget(int id);

    virtual Counter* advertising() { return nullptr; }  // learns through which advertisement the player has come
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
