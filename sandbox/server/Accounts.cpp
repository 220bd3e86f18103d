// The part of World that makes, opens and saves accounts.
#include "api/Home.h"
#include "common/AppSettings.h"
#include "common/Digest.h"
#include "common/RecordJson.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "sandbox/server/TwoFiles.h"
#include "sandbox/server/World.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Fixture.h"

#include <openssl/rand.h>

namespace sandbox {

// Count it up when a saved Account or Career would no longer work. A new field or a feature's record needs no new version.
constexpr int kVersion = 3;

constexpr const char* kNotSaved =
    "データを保存できませんでした。ディスクの空き容量と、書き込みできるかを確認してください。タイトル画面の「キャッシュ削除」でも、空きを増やせます。";

// In hexadecimal digits; kIdLength is that of an account's id.
constexpr size_t kIdLength = 14, kUuidLength = 32, kTransferIdLength = 10, kSessionLength = 32;

// Hexadecimal digits that nobody can guess.
static String randomText(size_t length) {
    std::string bytes(length / 2, 0);
    bool good = RAND_bytes(reinterpret_cast<uint8_t*>(bytes.data()), int(bytes.size())) == 1;
    if (!good) throw std::runtime_error("no random bytes");
    return digest::toHex(bytes);
}

// The account is stored in this file and in a ".copy" beside it. Each of the two is enough.
std::string World::fileOf(const String& account) const { return mFolder + "/" + std::string(account) + ".json"; }

Ref<Account> World::newAccount() {
    auto account = New<Account>();
    beginAccount(*account, master(), now());
    account->version = kVersion;
    account->day = today();

    // This clock runs behind, since its battery is flat. As soon as it shows a later day, it counts as right again.
    if (account->day == kFlatBatteryDay) account->put_back_from = kFlatBatteryDay + 1;

    return account;
}

void World::create() {
    mOpen = {newAccount()};
    played = nullptr;  // the last match was another club's
    mOpen.account->account_id = randomText(kIdLength);
    mOpen.account->uuid = randomText(kUuidLength);
    mOpen.account->transfer_id = randomText(kTransferIdLength);
}

// The record that a text holds; none when the text is damaged.
template <class Record>
static Ref<Record> parsed(const std::string& text) {
    try {
        auto record = wire::fromJson<Record>(text);
        return record->account_id.empty() || record->uuid.empty() ? nullptr : record;
    } catch (const std::exception&) {
        return nullptr;
    }
}

bool World::open(const String& id) {
    if (mOpen.account && mOpen.account->account_id == id) return true;
    if (!files::isPlainName(id)) return false;  // the id comes from outside, and must not lead to another folder
    for (auto& text : readTwice(fileOf(id))) {
        // The identity comes first, as every version can read it. The rest fits only the same version.
        auto identity = parsed<Identity>(text);
        if (!identity || identity->account_id != id || identity->version != kVersion) continue;

        auto account = parsed<Account>(text);
        if (!account || !account->main_career) continue;

        mOpen = {account};
        played = nullptr;  // the last match was another club's
        return true;
    }
    return false;
}

// ---- A club that can't be opened

// Reads from a club's files whose it was; none if not even that is left.
Ref<Identity> World::remainsOf(const String& id) const {
    for (auto& text : readTwice(fileOf(id)))
        if (auto identity = parsed<Identity>(text); identity && identity->account_id == id) return identity;
    return nullptr;
}

static bool isOfOtherVersion(const Ref<Identity>& remains) { return remains && remains->version != kVersion; }

// A free name beside this file or folder, under which it can be kept.
static std::string keptName(const std::string& path, const Ref<Identity>& remains) {
    std::string first = path + (isOfOtherVersion(remains) ? ".v" + std::to_string(remains->version) : ".damaged");
    std::string name = first;
    for (int i = 2; files::exists(name); ++i) name = first + "-" + std::to_string(i);
    return name;
}

String World::noticeOfLoss(const String& id, const String& secureId) {
    checkSecureId(id, secureId);
    bool isAccount = id.size() == kIdLength && Format::hexToWhole(id);
    if (!isAccount || open(id)) return {};  // a club that opens isn't lost

    // A club that is there and only can't be read isn't lost: no other one may take its place.
    bool isThere = false;
    for (auto& place : {fileOf(id), fileOf(id) + ".copy"}) {
        if (!files::exists(place)) continue;
        isThere = true;
        if (!files::read(place)) refuse("UUID_CHECK_FAILURE", sentence("クラブのデータを読み込む権限がありません。", place));
    }

    // Damaged, missing, or of another version.
    auto remains = remainsOf(id);
    const char* reason = "クラブのデータが壊れていて、開けません。このフォルダーに残ります：";
    if (!isThere) reason = "クラブのデータが、このフォルダーに見つかりません：";
    else if (isOfOtherVersion(remains)) reason = "別のバージョンのクラブなので、開けません。このフォルダーに残ります：";

    String next = translated("ログインすると、新しいクラブが始まります。", mLanguage);
    return sentence(reason, mFolder + "\n\n" + next);
}

void World::beginAgain(const String& id, const String& uuid) {
    auto remains = remainsOf(id);
    if (remains && remains->uuid != uuid) refuse("UUID_CHECK_FAILURE", "アカウントを確認できませんでした。");

    for (auto& place : {fileOf(id), fileOf(id) + ".copy"}) {
        auto bytes = files::read(place);
        if (!bytes) continue;
        std::string kept = keptName(place, remains);
        if (!files::write(kept, *bytes)) refuse("DATA_NOT_EXIST", sentence(kNotSaved, kept));
        logWarning("a new club begins; what is left of the one before is kept as ", kept);
    }

    // The lost club's past seasons make room: those of the new club will have the same names.
    std::string seasons = folderOf(id);
    if (files::exists(seasons)) {
        std::string kept = keptName(seasons, remains);
        if (!files::move(seasons, kept)) refuse("DATA_NOT_EXIST", sentence(kNotSaved, kept));
    }

    create();
    if (remains) {
        copySameFields(*remains, *mOpen.account);  // an Identity: the user can log in as before
        mOpen.account->version = kVersion;         // and not that of the lost club
    }
    mOpen.account->account_id = id;
    mOpen.account->uuid = uuid;
}

// ---- Who somebody is

// What proves that a call comes from the game: a digest of the account's id, twice, and a salt, as the client works it out.
static String secureIdOf(const String& account) {
    return String(digest::toHex(digest::md5((account + account + Palvo::Base::ConstParam::s_LOGIN_DIGEST_SALT()).view())))
        .upper();
}

void World::checkSecureId(const String& account, const String& secureId) {
    if (secureId != secureIdOf(account)) refuse("SECURE_ID_CHECK_FAILURE", "アカウントを確認できませんでした。");
}

void World::identify(const String& account, const String& uuid, const String& secureId) {
    checkSecureId(account, secureId);
    if (!open(account) || mOpen.account->uuid != uuid) refuse("UUID_CHECK_FAILURE", "アカウントを確認できませんでした。");
}

// The account that fits, of all that are stored.
static Ref<Identity> findAccount(const std::string& folder, const std::function<bool(const Identity&)>& fits) {
    for (auto& name : files::list(folder)) {
        if (!name.endsWith(".json") && !name.endsWith(".json.copy")) continue;
        auto identity = parsed<Identity>(files::readSealed(folder + "/" + std::string(name)).text);
        if (identity && fits(*identity)) return identity;
    }
    return nullptr;
}

void World::identify(const String& uuid, const String& secureId) {
    auto account = findAccount(mFolder, [&](auto& one) { return one.uuid == uuid; });
    identify(account ? account->account_id : "", uuid, secureId);  // which refuses when there is no account
}

bool World::takeOver(const String& transferId, const String& password) {
    auto account = findAccount(mFolder, [&](auto& one) { return one.transfer_id == transferId; });
    bool mayTake = account && account->transfer_password && account->transfer_password == password;
    return mayTake && open(account->account_id);
}

bool World::takeOver(const String& outsideLogin) {
    auto account = findAccount(mFolder, [&](auto& one) { return one.outside_logins.contains(outsideLogin); });
    return account && open(account->account_id);
}

// A session begins with the id of its account: "ID-…".
bool World::resume(const String& session) {
    int idLength = std::max(0, session.indexOf("-"));
    String account = session.substr(0, idLength);
    return open(account) && mOpen.account->session == session;
}

void World::signIn() {
    mOpen.account->session = mOpen.account->account_id + "-" + randomText(kSessionLength);
    cookie = mOpen.account->session;
}

void World::save() {
    if (!mOpen.account) return;
    storeStates();
    std::string text = wire::toJson(*mOpen.account);
    if (text == mOpen.savedText) return;

    std::string path = fileOf(mOpen.account->account_id);
    if (!writeTwice(path, text)) refuse("DATA_NOT_EXIST", sentence(kNotSaved, path));
    mOpen.savedText = std::move(text);
}

void World::transact(Mode mode, const std::function<void()>& change) {
    storeStates();  // so that the copy has the records of the features, too
    Open before{clone(mOpen.account), mOpen.savedText};
    Ref<Played> playedBefore = played;

    mMode = mode;
    // From here on, now() stands still: a match takes a while, and no day or event may end meanwhile. Only advance() still moves it.
    mMoment = now() - mAhead;

    auto endCall = [this] {
        mMode = Mode::Main;
        mMoment = 0;
    };

    try {
        change();
        save();
        endCall();
    } catch (...) {
        endCall();
        mOpen = std::move(before);
        played = playedBefore;
        cookie.clear();
        throw;
    }
}

}  // namespace sandbox
