/*
 * Takes the login from the server's address to the cached master data, and checks what is asked
 * for again and what comes from the cache. Documents are fetched side by side, one coroutine per
 * entry of the version list that the login reply fills, so a login has to come first. Their
 * results gather in a shared map, which a helper turns into one line of text.
 */
#include "shell/login/Manager.h"

#include "api/Common.h"
#include "api/FwLogin.h"
#include "engine/Files.h"
#include "framework/scene/Manager.h"
#include "model/BaseData.h"
#include "model/open/Start.h"
#include "shell/connection/Http.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace RORUR::Login;
namespace Http = Palvo::Connection::Http;

namespace {

int sent(const std::string& call) {
    int count = 0;
    for (auto& one : server().calls()) count += one.starts_with(call);
    return count;
}

// Sorted by type, so the text is the same in whatever order the documents arrive.
std::map<std::string, std::string> gDocuments;

// All at once, as the title does; "1! 2! …" when they have come.
std::string documents() {
    std::string all;
    for (auto& [type, state] : gDocuments) all += type + state + " ";
    return all;
}

void bringDocuments() {
    gDocuments.clear();
    auto* scene = RORUR::Scene::Manager::CurrentScene();
    for (auto& version : Manager::BaseDataVersionList()) {
        auto brought = [](const String& type, const std::string& json, int code) {
            // JSON marks success with "!"; anything else leaves the code, as in "3-1".
            gDocuments[std::string(type)] = json.starts_with("{") ? "!" : std::to_string(code);
        };
        scene->startCoroutine(version->type, Manager::GetBaseDataStart(version, brought));
    }
    settle();
}

TEST(Login, bringsTheMasterData) {
    open(New<Palvo::Scenes::Maintainance::Builder>());
    EXPECT_TRUE(Palvo::BaseData::Item() && Palvo::BaseData::Tactics() && Palvo::BaseData::Wear());
    EXPECT_TRUE(Palvo::BaseData::MatchLeague() && Palvo::BaseData::PlayerGrade());

    std::vector<bool> answers;
    answer("GetBaseData", R"({"res_code": 5, "msg": "no"})");
    // Without this the data could come from the cache, and the queued refusal would stay unused.
    Manager::RemoveBaseDataCaches();
    Manager::LoadBaseData(unbound([&](bool isGood) { answers.push_back(isGood); }));
    settle();
    EXPECT_TRUE(answers.empty());
    press("OK");  // it is fetched again
    EXPECT_EQ(answers, std::vector{true});
}

TEST(Login, registersAndDownloadsOnlyOnce) {
    boot();
    server();
    bool isNew = false;

    // One whole login in its order: address, account, documents, then the LoginApp request. It
    // runs three times on the same stored files.
    auto start = [&] {
        Manager::GetUrl([](int) {});
        settle();
        Manager::Login(unbound([&](bool isNewUser, int code) { isNew = isNewUser && code == 0; }));
        settle();
        bringDocuments();
        Http::Request(
            Palvo::HttpRequest::Common::LoginAppRequest::Create(), [](auto&, int code, const String&) { EXPECT_EQ(code, 0); });
        settle();
    };

    start();
    EXPECT_TRUE(isNew);
    EXPECT_EQ(documents(), "1! 2! 3! 4! 5! ");
    EXPECT_EQ(sent("GetBaseData.do"), 5);

    start();
    EXPECT_FALSE(isNew);
    EXPECT_EQ(documents(), "1! 2! 3! 4! 5! ");
    EXPECT_EQ(sent("RegistAccount.do"), 1);
    EXPECT_EQ(sent("GetBaseData.do"), 5);
    EXPECT_EQ(sent("LoginApp.do"), 2);

    std::string path = files::cacheFolder() + "/3.d";
    std::string bytes = *files::read(path);
    // Changes one bit and keeps the length, so just the contents give the damage away. Document 3
    // alone is fetched again: 5 + 1 = 6 calls, 2 of them for type 3.
    bytes[bytes.size() / 2] ^= 1;
    files::write(path, bytes);
    start();
    EXPECT_EQ(documents(), "1! 2! 3! 4! 5! ");
    EXPECT_EQ(sent("GetBaseData.do"), 6);
    EXPECT_EQ(sent("GetBaseData.do type=3"), 2);

    Manager::RemoveBaseDataCaches();
    EXPECT_FALSE(files::exists(path));
}

TEST(Login, keepsNothingOfABrokenDocument) {
    boot();
    logIn();
    answer("GetBaseData", R"({"data":"bm8gZ3ppcA=="})");
    bringDocuments();
    EXPECT_NE(documents().find("-1"), std::string::npos);
    // The bad reply has been used up, so this round comes out complete if nothing of the broken
    // document was kept.
    bringDocuments();
    EXPECT_EQ(documents(), "1! 2! 3! 4! 5! ");
}

TEST(Login, bringsEveryDocumentThoughTheServerWasAway) {
    boot();
    logIn();
    for (int i = 0; i < 5; ++i) answer("GetBaseData", "dead");
    bringDocuments();
    EXPECT_EQ(documents(), "");
    press("OK");  // one message for all of them
    EXPECT_EQ(documents(), "1! 2! 3! 4! 5! ");
}

TEST(Login, typesNeverLeadOutOfTheCache) {
    boot();
    // Types become file names in the cache, as in 3.d. The one with a path and the entry without a
    // type are dropped, which leaves "1".
    answer("Login",
        R"({"basedata_version":[{"type":"../config/preferences","version":"a"},{"type":"1","version":"b"},{"version":"c"}]})");
    logIn();
    ASSERT_EQ(Manager::BaseDataVersionList().size(), 1);
    EXPECT_EQ(Manager::BaseDataVersionList()[0]->type, "1");
}

}  // namespace
