#include "sandbox/server/World.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "common/AppSettings.h"
#include "common/Digest.h"
#include "common/RecordJson.h"
#include "engine/Files.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/host/Gzip.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Begin.h"

#include <openssl/rand.h>

#include <chrono>

namespace sandbox {

using namespace Palvo::HttpRequest;

static String randomText(size_t length) {
    std::string bytes(length / 2, 0);
    bool good = RAND_bytes(reinterpret_cast<uint8_t*>(bytes.data()), int(bytes.size())) == 1;
    return good ? digest::toHex(bytes) : throw std::runtime_error("no random bytes");
}

const Master& World::master() {
    if (!mMaster) mMaster.emplace();
    return *mMaster;
}

const std::string& World::packedMaster(int type) {
    std::string& packed = mPackedMaster[{language(), type}];
    if (packed.empty()) packed = packGzip(wire::toJson(*translated(*master().documents().at(size_t(type - 1)), language())));
    return packed;
}

double World::now() const { return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count(); }

int World::today() const { return int((now() + 9 * 3600) / (24 * 3600)); }

// ---- What the account owns

int& World::amount(int type, int id) {
    if (type == GameDef::PRIZE_TYPE_CP) return mAccount->resource->cp;
    if (type == GameDef::PRIZE_TYPE_COIN) return mAccount->resource->coin;
    if (type == GameDef::PRIZE_TYPE_FAN_SERVICE_POINT) return mAccount->resource->fan_service_pt;
    for (auto& item : mAccount->items)
        if (item->type == type && item->id == id) return item->num;
    auto item = New<SSvPrize>();
    item->type = type, item->id = id;
    mAccount->items.add(item);
    return item->num;
}

void World::give(const Prize& prize) {
    if (prize.type == GameDef::PRIZE_TYPE_USER_TITLE) mAccount->title_ids.add(prize.id);
    else if (prize.type == GameDef::PRIZE_TYPE_CLUBHOUSE_BACKGROUND) mAccount->backgrounds.add(prize.id);
    else amount(prize.type, prize.id) += prize.num;
}

void World::pay(int type, int id, int num) {
    int& owned = amount(type, id);
    if (num < 0 || owned < num) refuse("ERR_LESS_ITEM_COUNT", "必要なものが足りません。");
    owned -= num;
}

Ref<SSvResourceInfo> World::resource() {
    auto& wallet = *mAccount->resource;
    int missing = wallet.sche_en_max - wallet.sche_en, step = wallet.sche_en_recovery_sec;
    int gained = int((now() - mAccount->energy_at) / step);
    wallet.sche_en += std::clamp(gained, 0, std::max(0, missing));
    bool isFull = gained >= missing;
    mAccount->energy_at = isFull ? now() : mAccount->energy_at + gained * step;
    wallet.sche_en_surplus_sec = isFull ? 0 : int(std::ceil(mAccount->energy_at + step - now()));
    return mAccount->resource;
}

Ref<SSvPlayerDetail> World::player(int64_t uniqId) const {
    auto* player = mAccount->players.find([&](auto& p) { return p->uniq_id == uniqId; });
    if (!player) refuse("DATA_NOT_EXIST", "この選手は在籍していません。");
    return *player;
}

// ---- Accounts

std::string World::pathOf(const String& account) const { return mFolder + "/" + std::string(account) + ".json"; }

void World::create() {
    save();
    mAccount = newAccount(master(), now());
    played = nullptr;
    mAccount->account_id = randomText(14);
    mAccount->uuid = randomText(32);
    mAccount->transfer_id = randomText(10);
}

bool World::open(const String& account) {
    if (mAccount && mAccount->account_id == account) return true;
    if (!files::isPlainName(account)) return false;
    auto text = files::read(pathOf(account));
    if (!text) return false;
    save();
    mAccount = wire::fromJson<Account>(*text);
    if (!mAccount->edit) furnish(*mAccount, master());
    played = nullptr;
    mSaved = *text;
    return true;
}

void World::identify(const String& account, const String& uuid, const String& secureId) {
    String digest = digest::toHex(digest::md5((account + account + Palvo::Base::ConstParam::s_LOGIN_DIGEST_SALT()).view()));
    if (secureId != digest.upper()) refuse("SECURE_ID_CHECK_FAILURE", "アカウントを確認できませんでした。");
    if (!open(account) || mAccount->uuid != uuid) refuse("UUID_CHECK_FAILURE", "アカウントを確認できませんでした。");
}

bool World::takeOver(const String& transferId, const String& password) {
    save();
    for (auto& name : files::list(mFolder)) {
        if (!name.endsWith(".json") || !open(name.substr(0, name.size() - 5))) continue;
        if (mAccount->transfer_id == transferId) return mAccount->transfer_password && mAccount->transfer_password == password;
    }
    return false;
}

// A session names its account.
bool World::resume(const String& session) {
    return open(session.substr(0, std::max(0, session.indexOf("-")))) && mAccount->session == session;
}

void World::signIn() {
    mAccount->session = mAccount->account_id + "-" + randomText(32);
    cookie = mAccount->session;
}

void World::save() {
    if (!mAccount) return;
    std::string text = wire::toJson(*mAccount);
    if (text != mSaved && files::write(pathOf(mAccount->account_id), text)) mSaved = text;
}

}  // namespace sandbox
