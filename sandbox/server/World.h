#pragma once

#include "api/Account.h"
#include "api/Prize.h"
#include "sandbox/master/Master.h"

#include <map>
#include <optional>
#include <string>

namespace sandbox {

struct Played;

// All that the server knows: one account at a time, that of whoever called last. `world->title_id` is a field of
// Account.api, kept between runs.
class World {
public:
    using Prize = Palvo::HttpRequest::SSvPrize;

    explicit World(const std::string& folder) : mFolder(folder) {}
    ~World() { save(); }

    Account* operator->() const { return mAccount.operator->(); }
    Account& operator*() const { return *mAccount; }
    const Master& master();
    const std::string& packedMaster(int type);  // a document as this client gets it, gzip
    int language() const { return mAccount ? mAccount->language : 0; }
    double now() const;  // seconds since 1970
    int today() const;   // days since 1970, in Japan

    // What is owned of anything that is counted, by type and id of a prize.
    int& amount(int type, int id = 0);
    void give(const Prize& prize);
    void pay(int type, int id, int num);                                    // refuses when there is less
    Ref<Palvo::HttpRequest::SSvResourceInfo> resource();                    // with the energy that has come back meanwhile
    Ref<Palvo::HttpRequest::SSvPlayerDetail> player(int64_t uniqId) const;  // refuses when he is none of ours

    // Accounts; only those who have proved who they are get one.
    void create();                                                                     // a new account, with a new club
    bool open(const String& account);                                                  // false: there is none
    void identify(const String& account, const String& uuid, const String& secureId);  // opens it, or refuses
    bool takeOver(const String& transferId, const String& password);                   // from another device
    bool resume(const String& session);                                                // the account that logged in with it
    void signIn();                                                                     // a new session; the one before it ends
    void save();

    // A call that is refused changes nothing.
    Ref<Account> copy() const { return clone(mAccount); }
    void restore(const Ref<Account>& account) { mAccount = account; }

    // What the last match has left behind; forgotten with the server, or when somebody else calls.
    Ref<Played> played;

    std::string root;    // the server's own address
    std::string cookie;  // for the reply to the call that signs in

private:
    std::string pathOf(const String& account) const;

    std::string mFolder;
    std::optional<Master> mMaster;
    std::map<std::pair<int, int>, std::string> mPackedMaster;  // by language and type
    Ref<Account> mAccount;
    std::string mSaved;
};

}  // namespace sandbox
