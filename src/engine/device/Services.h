#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "engine/Map.h"
#include "engine/device/Device.h"

// What a phone has and this computer hasn't. Each `answered` is called once.
namespace engine {

// Who has logged in with an outside service, or why nobody has.
struct OutsideUser {
    String id;
    String token;  // proves to the game server who he is
    String code;   // with which the game server can revoke the login
    String error;
};

// The login of one outside service. Whoever is logged in already is the answer at once; others are asked on a screen of the
// service's own.
class OutsideLogin {
public:
    // `covered` is called with true when that screen hides the game, and with false when it is gone.
    virtual void logIn(const Callback<OutsideUser>& answered, const Callback<bool>& covered) = 0;

protected:
    ~OutsideLogin() = default;
};

// Where players tell others of the game.
class SocialNetwork {
public:
    struct Answer {
        bool isSent = false;
        String error;  // none when the user has cancelled
        int code = 0;
    };
    virtual void logIn(const Callback<OutsideUser>& answered) = 0;
    // `picture` is the address of a file, "file://…", or none.
    virtual void post(const OutsideUser& user, const String& text, const Array<String>& tags, const String& picture,
        const Callback<Answer>& answered) = 0;
    virtual void logOut() = 0;

protected:
    ~SocialNetwork() = default;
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
    virtual void report(const String& id, double percent) = 0;  // how much of an achievement is reached
    virtual void show() = 0;                                    // opens the service's own list of achievements

protected:
    ~GamesService() = default;
};

// Counts what players do, for the makers of the game.
class Counter {
public:
    virtual void start(const String& app, const String& key) = 0;
    virtual void count(const String& event, const Map<String, String>& values) = 0;
    virtual String deviceId() = 0;
    virtual void setUser(const String& id) = 0;

protected:
    ~Counter() = default;
};

// Takes the payments, and keeps each until it is consumed, also while the game is closed. The results of calls come later, as
// messages to the components of the node that `start` names. Their texts are records of api/Store.api, escaped as in addresses:
//   SetupFinishedMessage SetupFailedMessage                     after start
//   UpdateProductListMessage                                    after askForProducts
//   PurchasedMessage FailedMessage DeferredMessage              after buy; a deferred one may be paid for days later
//   RestoreMessage PurchaseDetectedMessage                      at any time, and when the game comes back, if asksOnResume
class Store {
public:
    virtual void start(const String& node, bool asksOnResume) = 0;
    virtual void askForProducts(const Array<String>& ids, const Array<String>& subscriptions) = 0;
    virtual bool buy(const String& productId, const String& account) = 0;  // false when the purchase could not even begin
    virtual Array<String> transactions() = 0;                              // paid for and not yet consumed
    virtual String transaction(const String& id) = 0;                      // the text that proves the payment, or none
    virtual void consume(const String& id) = 0;

protected:
    ~Store() = default;
};

// Brings messages of the game's makers. Each time the device gets a token for them, the service sends "OnDeviceTokenReceived" to
// the components of a node.
class PushService {
public:
    virtual void requestDeviceToken(const String& node) = 0;
    virtual void registDevice(const String& token, const String& appId, const String& secretKey, const String& account) = 0;

protected:
    ~PushService() = default;
};

class Vibrator {
public:
    virtual bool hasStrengths() = 0;
    // Timings are milliseconds, still and moving in turn; strengths are 0 to 255. At the end it starts again from the index
    // `repeat`, until it is cancelled; -1: it plays once.
    virtual void vibrate(const Array<int64_t>& timings, const Array<int>& strengths, int repeat) = 0;
    virtual void cancel() = 0;

protected:
    ~Vibrator() = default;
};

}  // namespace engine
