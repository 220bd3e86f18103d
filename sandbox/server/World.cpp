#include "sandbox/server/World.h"

#include "common/Digest.h"
#include "common/RecordJson.h"
#include "engine/Files.h"

#include <openssl/rand.h>

#include <chrono>

namespace sandbox {

static std::string randomText(size_t length) {
    std::string bytes(length / 2, 0);
    if (RAND_bytes(reinterpret_cast<uint8_t*>(bytes.data()), int(bytes.size())) != 1) throw std::runtime_error("no random bytes");
    return digest::toHex(bytes);
}

double World::now() const {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

std::string World::pathOf(const String& account) const { return mFolder + "/" + std::string(account) + ".json"; }

void World::create() {
    save();
    mAccount = New<Account>();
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
    mSaved = *text;
    return true;
}

// A session names its account.
bool World::resume(const String& session) {
    return open(session.substr(0, std::max(0, session.indexOf("-")))) && mAccount->session == session;
}

void World::signIn() {
    mAccount->session = mAccount->account_id + "-" + String(randomText(32));
    cookie = mAccount->session;
}

void World::save() {
    if (!mAccount) return;
    std::string text = wire::toJson(*mAccount);
    if (text != mSaved && files::write(pathOf(mAccount->account_id), text)) mSaved = text;
}

}  // namespace sandbox
