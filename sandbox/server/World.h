#pragma once

#include "api/Account.h"

#include <string>

namespace sandbox {

// All that the server knows: one account at a time, that of whoever called last. `world->coin` is kept between runs.
class World {
public:
    explicit World(const std::string& folder) : mFolder(folder) {}
    ~World() { save(); }

    void create();                           // a new account, with a new club
    bool open(const String& account);        // false: there is none
    bool resume(const String& session);      // the account that logged in with it
    void signIn();                           // a new session; the one before it ends
    void save();

    bool isOpen() const { return bool(mAccount); }
    Account* operator->() const { return mAccount.operator->(); }
    double now() const;

    std::string root;                        // the server's own address
    std::string cookie;                      // for the reply to the call that signs in

private:
    std::string pathOf(const String& account) const;

    std::string mFolder;
    Ref<Account> mAccount;
    std::string mSaved;
};

}  // namespace sandbox
