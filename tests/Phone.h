/*
 * Takes the place of the device and its services in a test, so nothing real is opened, posted or
 * counted. Many requests are written to `done` as text, which the test compares. Logins to outside
 * services, posts and the loading of achievements leave their callback in a field, and stay
 * unanswered until the test calls it. The login to the games service and the request for a push
 * token are answered at once.
 */
#pragma once

#include "engine/Loop.h"
#include "engine/device/Services.h"

#include <string>

// A phone with all services. It notes what it is asked to do, and answers as the test has it.
struct Phone : engine::Device,
               engine::OutsideLogin,
               engine::GamesService,
               engine::SocialNetwork,
               engine::PushService,
               engine::Counter,
               engine::Vibrator {
    Phone() { replace(this); }
    // Takes the phone out again, so the engine isn't left with a pointer to a destroyed object.
    ~Phone() override { replace(nullptr); }

    std::string done;  // what the game has asked for: "open=https://… report=a1 "
    // Empties the notes too, so each call returns what has come since the one before.
    std::string taken() { return std::exchange(done, ""); }
    bool openAddress(const String& address) override { return note("open", address); }
    bool copy(const String& text) override { return note("copy", text); }

    bool isAwake = false;  // whether the display is kept on
    void keepAwake(bool on) override { isAwake = on; }

    // Shared by outsideLogin() and socialNetwork(): the latest login replaces one that still
    // waits.
    Callback<engine::OutsideUser> login;  // waits for an answer
    Callback<bool> covered;
    OutsideLogin* outsideLogin(engine::OutsideService) override { return this; }
    void logIn(const Callback<engine::OutsideUser>& answered, const Callback<bool>& covers) override {
        login = answered;
        covered = covers;
    }

    Callback<Array<engine::Achievement>> achievements;
    bool isIn = false;
    GamesService* games() override { return this; }
    void activate() override { note("activate", ""); }
    // Sets the state and passes it on in one step, before the call returns. The type of the
    // callback tells this logIn() from that of the social network.
    void logIn(const Callback<bool>& answered) override { answered(isIn = true); }
    bool isLoggedIn() const override { return isIn; }
    void logOut() override { isIn = false; }
    void load(const Callback<Array<engine::Achievement>>& answered) override { achievements = answered; }
    // The progress is left out of the note, so a test sees only which achievement was reported.
    void report(const String& id, double) override { note("report", id); }
    void show() override { note("show", ""); }

    Callback<Answer> posted;
    std::string picture;  // the path of the one that is posted
    SocialNetwork* socialNetwork() override { return this; }
    void logIn(const Callback<engine::OutsideUser>& answered) override { login = answered; }
    void post(const engine::OutsideUser&, const String& text, const Array<String>& tags, const String& address,
        const Callback<Answer>& answered) override {
        note("post", String::join(",", {text, String::join(",", tags), address}));
        picture = std::string(address.replace("file://", ""));
        posted = answered;
    }

    PushService* push() override { return this; }
    // The answer goes to the node of this name as a message, not through a callback.
    void requestDeviceToken(const String& node) override { engine::Loop::message(node, "OnDeviceTokenReceived", "token"); }
    void registDevice(const String& token, const String&, const String&, const String& account) override {
        note("regist", token + "," + account);
    }

    // Both counters are this same object, so the notes don't tell which of them was used.
    Counter* advertising() override { return this; }
    Counter* analytics() override { return this; }
    void start(const String&, const String&) override { note("start", ""); }
    void count(const String& event, const Map<String, String>& values) override {
        // Only the values are noted, with nothing between them: "buy" with the single value "3"
        // gives "count=buy3 ".
        note("count", event + String::join("", values.values()));
    }
    String deviceId() override { return "phone"; }
    void setUser(const String& id) override { note("user", id); }

    // A test sets this to false to play a phone that vibrates without different strengths.
    bool isStrong = true;
    Vibrator* vibrator() override { return this; }
    bool hasStrengths() override { return isStrong; }
    void vibrate(const Array<int64_t>& timings, const Array<int>& strengths, int) override {
        // Timings 0 and 50 with strengths 0 and 255 give "vibrate=0,50/0,255 ". The last argument
        // isn't noted.
        note("vibrate", numbers(timings) + "/" + numbers(strengths));
    }
    void cancel() override { note("cancel", ""); }

private:
    bool note(std::string what, const String& with) {
        done += what + "=" + std::string(with) + " ";
        // Always true, so that openAddress() and copy() can return it as their success.
        return true;
    }
    template <class T>
    static String numbers(const Array<T>& all) {
        return String::join(",", all.map([](T number) { return String(std::to_string(number)); }));
    }
};
