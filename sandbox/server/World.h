#pragma once

#include "api/Account.h"
#include "api/Career.h"
#include "api/Prize.h"
#include "engine/Format.h"
#include "sandbox/master/Master.h"
#include "sandbox/server/Refusal.h"
#include "sandbox/server/host/Words.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

namespace sandbox {

struct Played;
enum class Deed : int;

enum class Mode { Main, Second };  // the two careers of an account

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;

// All that the server knows: the master data, the time, and one account at a time, that of whoever called last.
// `world->title_id` is a field of Account.api, `world.career().players` one of Career.api.
class World {
public:
    using Prize = Palvo::HttpRequest::SSvPrize;

    explicit World(const std::string& folder);

    Account* operator->() const { return mOpen.account.operator->(); }
    Account& operator*() const { return *mOpen.account; }
    bool hasAccount() const { return bool(mOpen.account); }  // developers' calls come without one
    Mode mode() const { return mMode; }                      // the career that the present call is about; Main between calls
    Career& career() { return career(mMode); }
    Career& career(Mode mode);
    // An id that nothing else in the account has: the two careers count from different numbers.
    int64_t newUid() { return ++career().last_uid; }

    // A feature's own record, of the account or of the current career. `begin` fills it on first use.
    template <class Saved>
    using Begin = void (*)(World&, Saved&);
    template <class Saved>
    Saved& ofAccount(Begin<Saved> begin = nullptr) {
        return stateIn<Saved>((*this)->features, begin);
    }
    template <class Saved>
    Saved& ofCareer(Begin<Saved> begin = nullptr) {
        return stateIn<Saved>(career().features, begin);
    }

    const Master& master();
    // A document of the master data in the language of this client, as gzip; `type` is 1 to 5.
    const std::string& packedMaster(int type);

    int language() const { return mLanguage; }  // the language of the client whose call is being answered
    void setLanguage(int language) { mLanguage = language; }
    // sentence() and say() give a text in the language of this client. It is never translated again, so it isn't to be saved.
    // sentence() adds a line below the text, as it stands.
    String sentence(const String& japanese, const String& line) const;
    // say() puts the values into the text, and translates those that are words.
    template <class... Values>
    String say(const String& japanese, const Values&... values) const {
        return verbatim(Format::text(translated(japanese, language()), inLanguage(values)...));
    }

    double now() const;  // in seconds since 1970
    int today() const;   // in days since 1970, as Japan counts them
    void advance(double seconds) { mAhead += seconds; }
    // For tests: while the clocks are stopped, only advance() moves the time of any world. They stop at noon in Japan, or a day could
    // end during a test by chance.
    static void stopClocks();
    static void startClocks();
    void catchUp();  // brings account and career up to now; runs before each call
    // Seconds since a stored moment. A moment that lies ahead, because the clock has been put back, is changed to now: nobody is
    // to wait for it.
    double since(double& moment) const;
    // Moves a span of time that would begin ahead because the clock has been put back: it begins now, and lasts as long as
    // before.
    void followClock(double& begin, double& end) const;

    Ref<Palvo::HttpRequest::SSvPlayerDetail> player(int64_t uniqId);  // refuses when he is not in the squad
    void did(Deed deed, int count = 1);                               // tells missions and whoever else counts
    // In rules/Energy.cpp: money and energy at this moment, for a reply.
    Ref<Palvo::HttpRequest::SSvResourceInfo> resource();

    // ---- rules/Prizes.cpp, which has a row for each type of prize

    // How much the user has of something that is counted, such as money or an item, by the type and id that it has as a prize.
    int& amount(int type, int id = 0);
    void give(const Prize& prize);
    void give(const Array<Ref<Prize>>& prizes);
    void pay(int type, int id, int num);  // refuses when the user has less
    void pay(const Array<Ref<Prize>>& prices);

    // ---- Accounts.cpp

    void create();  // makes a new account, with a new club
    // False when there is no such account, or when it is lost. Doesn't check whose account it is: the caller must have done that.
    bool open(const String& account);
    void identify(const String& account, const String& uuid, const String& secureId);  // opens the account, or refuses
    void identify(const String& uuid, const String& secureId);        // finds the account by its uuid, or refuses
    bool takeOver(const String& transferId, const String& password);  // opens another account that is stored here
    bool takeOver(const String& outsideLogin);  // opens the account that goes with a login elsewhere, such as "facebook 0a1b"
    bool resume(const String& session);         // opens the account that has logged in with this session
    void signIn();                              // begins a new session, and ends the one before it

    // What became of a club that can't be opened any more and where it lies, in words for its player; none when all is well.
    String noticeOfLoss(const String& account, const String& secureId);
    // Puts a new club in the place of a lost one, and keeps what is left of that.
    void beginAgain(const String& account, const String& uuid);

    // Runs a change and saves it. If either throws, nothing has changed, in memory or on disk.
    void transact(Mode mode, const std::function<void()>& change);

    // A folder for what is too large to be saved with the account at every call.
    std::string folder() const { return folderOf((*this)->account_id); }

    // What the last match has left behind; forgotten with the server, or when somebody else calls.
    Ref<Played> played;

    std::string root;    // the address of the server itself
    std::string pages;   // the address of its web pages, which a browser can open too
    std::string cookie;  // goes with the reply to the call that signs in

private:
    template <class Value>
    auto inLanguage(const Value& value) const {
        if constexpr (std::is_convertible_v<Value, String>) return translated(value, language());
        else return value;
    }

    // A feature's record is kept as JSON, so that no shared header knows it, and read when first asked for.
    struct LiveState {
        Ref<FeatureState> stored;
        Ref<wire::Record> record;
    };
    // The account of whoever called last.
    struct Open {
        Ref<Account> account;
        std::string savedText;  // what the account's file holds
        std::vector<LiveState> states;
    };

    template <class Saved>
    Saved& stateIn(Array<Ref<FeatureState>>& features, Begin<Saved> begin) {
        static const wire::Table& table = Saved().GetTable();
        auto [record, isNew] = stateIn(features, table);
        if (isNew && begin) begin(*this, static_cast<Saved&>(*record));
        return static_cast<Saved&>(*record);
    }
    // The record, and whether it is new.
    std::pair<wire::Record*, bool> stateIn(Array<Ref<FeatureState>>& features, const wire::Table& table);
    void storeStates();

    // ---- Accounts.cpp
    std::string fileOf(const String& account) const;
    std::string folderOf(const String& account) const { return mFolder + "/" + std::string(account); }
    Ref<Account> newAccount();
    Ref<Identity> remainsOf(const String& account) const;  // whose a lost club was; none if not even that is left
    static void checkSecureId(const String& account, const String& secureId);
    void save();

    std::string mFolder;
    std::optional<Master> mMaster;
    std::map<std::pair<int, int>, std::string> mPackedMaster;  // for each language and type
    Open mOpen;
    Mode mMode = Mode::Main;
    int mLanguage = 0;
    double mMoment = 0;  // when the call came that is being answered, without mAhead; 0 between calls
    double mAhead = 0;   // how far this clock is ahead of that of the system
};

}  // namespace sandbox
