// The part of World that makes, opens and saves accounts.
#include "api/Home.h"
#include "common/AppSettings.h"
#include "common/Digest.h"
#include "common/RecordJson.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Fixture.h"

#include <openssl/rand.h>

namespace sandbox {

// Count it up when a saved Account or Career would no longer work. A new field or a feature's record needs no new version.
constexpr int kVersion = 3;

constexpr const char* kNotSaved = "データを保存できませんでした。ディスクの空き容量と、書き込みできるかを確認してください。";

static String randomText(size_t length) {
    std::string bytes(length / 2, 0);
    bool good = RAND_bytes(reinterpret_cast<uint8_t*>(bytes.data()), int(bytes.size())) == 1;
    return good ? digest::toHex(bytes) : throw std::runtime_error("no random bytes");
}

std::string World::pathOf(const String& account) const { return mFolder + "/" + std::string(account) + ".json"; }

Ref<Account> World::newAccount() {
    auto account = New<Account>();
    beginAccount(*account, master(), now());
    account->version = kVersion;
    account->day = today();
    return account;
}

void World::create() {
    mOpen = {newAccount()};
    played = nullptr;
    (*this)->account_id = randomText(14);
    (*this)->uuid = randomText(32);
    (*this)->transfer_id = randomText(10);
}

// None when the file is damaged.
template <class Record>
static Ref<Record> parsed(const std::string& text) {
    try {
        auto record = wire::fromJson<Record>(text);
        return record->account_id.empty() || record->uuid.empty() ? nullptr : record;
    } catch (const std::exception&) {
        return nullptr;
    }
}

Ref<Account> World::read(const std::string& path, const std::string& text) {
    auto identity = parsed<Identity>(text);
    if (!identity) return nullptr;
    if (identity->version == kVersion) {
        auto account = parsed<Account>(text);
        return account && account->main_career ? account : nullptr;
    }
    std::string backup = path + ".v" + std::to_string(identity->version);
    if (!files::write(backup, text)) refuse("DATA_NOT_EXIST", sentence(kNotSaved, backup));
    logWarning("an account of another version begins anew; the old one is kept as ", backup);
    auto account = newAccount();
    identity->version = kVersion;
    copySameFields(*identity, *account);
    return account;
}

bool World::open(const String& id) {
    if (mOpen.account && (*this)->account_id == id) return true;
    std::string path = pathOf(id);
    if (!files::isPlainName(id) || !files::exists(path)) return false;
    std::string text = files::read(path).value_or("");
    auto account = read(path, text);
    if (!account) {
        logWarning("damaged account: ", path);
        refuse("UUID_CHECK_FAILURE", sentence("セーブデータが壊れています。", path));
    }
    mOpen = {account, text};
    played = nullptr;
    return true;
}

static String secureIdOf(const String& account) {
    return String(digest::toHex(digest::md5((account + account + Palvo::Base::ConstParam::s_LOGIN_DIGEST_SALT()).view())))
        .upper();
}

void World::identify(const String& account, const String& uuid, const String& secureId) {
    if (secureId != secureIdOf(account)) refuse("SECURE_ID_CHECK_FAILURE", "アカウントを確認できませんでした。");
    if (!open(account) || (*this)->uuid != uuid) refuse("UUID_CHECK_FAILURE", "アカウントを確認できませんでした。");
}

// The account that fits, of all that are stored.
static Ref<Identity> findAccount(const std::string& folder, const std::function<bool(const Identity&)>& fits) {
    for (auto& name : files::list(folder)) {
        if (!name.endsWith(".json")) continue;
        auto identity = parsed<Identity>(files::read(folder + "/" + std::string(name)).value_or(""));
        if (identity && fits(*identity)) return identity;
    }
    return nullptr;
}

void World::identify(const String& uuid, const String& secureId) {
    auto account = findAccount(mFolder, [&](auto& one) { return one.uuid == uuid; });
    identify(account ? account->account_id : "", uuid, secureId);
}

bool World::takeOver(const String& transferId, const String& password) {
    auto account = findAccount(mFolder, [&](auto& one) { return one.transfer_id == transferId; });
    return account && account->transfer_password && account->transfer_password == password && open(account->account_id);
}

bool World::takeOver(const String& outsideLogin) {
    auto account = findAccount(mFolder, [&](auto& one) { return one.outside_logins.contains(outsideLogin); });
    return account && open(account->account_id);
}

// A session names its account.
bool World::resume(const String& session) {
    return open(session.substr(0, std::max(0, session.indexOf("-")))) && (*this)->session == session;
}

void World::signIn() {
    (*this)->session = (*this)->account_id + "-" + randomText(32);
    cookie = (*this)->session;
}

void World::save() {
    if (!mOpen.account) return;
    storeStates();
    std::string text = wire::toJson(**this), path = pathOf((*this)->account_id);
    if (text == mOpen.onDisk) return;
    if (!files::write(path, text)) refuse("DATA_NOT_EXIST", sentence(kNotSaved, path));
    mOpen.onDisk = std::move(text);
}

void World::transact(Mode mode, const std::function<void()>& change) {
    storeStates();
    Open before{clone(mOpen.account), mOpen.onDisk};
    Ref<Played> playedBefore = played;
    mMode = mode;
    mMoment = now() - mAhead;  // a match takes a while, and no day or event may end meanwhile
    try {
        change();
        mMode = Mode::Main;
        mMoment = 0;
        save();
    } catch (...) {
        mMode = Mode::Main;
        mMoment = 0;
        mOpen = std::move(before);
        played = playedBefore;
        cookie.clear();
        throw;
    }
}

}  // namespace sandbox
