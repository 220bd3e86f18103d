#include "api/Common.h"
#include "api/FwLogin.h"
#include "api/SavedFriends.h"
#include "api/TeamInfo.h"
#include "api/User.h"
#include "common/AppSettings.h"
#include "common/Digest.h"
#include "engine/Files.h"
#include "sandbox/server/host/Certificate.h"
#include "sandbox/server/host/Server.h"
#include "sandbox/server/rules/Friends.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

using namespace Palvo::HttpRequest::User;
using namespace RORUR::HttpRequest::Login;
using sandbox::World;

namespace {

struct Saving : testing::Test {
    std::string folder = files::dataFolder() + "/accounts";
    World world{folder};
    Ref<RegistAccountResponse> account = ask(world, RegistAccountRequest(2));
    std::string path = folder + "/" + std::string(account->account_id) + ".json";

    void login(World& other, int language = 0) {
        const String& id = account->account_id;
        String secureId = digest::toHex(digest::md5((id + id + Palvo::Base::ConstParam::s_LOGIN_DIGEST_SALT()).view()));
        ask(other, LoginRequest(id, account->uuid, secureId.upper(), Palvo::Base::ConstParam::CHECK_CODE(), language, 2));
    }
    // What a server that has just started tells an English client.
    String refusalOfLogin() {
        World restarted(folder);
        try {
            login(restarted, 1);
        } catch (const sandbox::Refusal& refusal) {
            return wire::fromJson<RORUR::Http::Response>(refusedReply(nullptr, refusal, restarted))->msg;
        }
        return "";
    }
};

TEST_F(Saving, comesBeforeTheAnswer) {
    EXPECT_EQ(refusalOfLogin(), "");
    world->title_ids.add(2);
    ask(world, UserProfileTitleSetRequest(2));
    ask(world, UserProfileSettingSetRequest(1));
    World restarted(folder);
    login(restarted);
    EXPECT_EQ(restarted->title_id, 2);
    EXPECT_EQ(friendsOf(restarted).is_hidden, 1) << "a feature's own record";
}

TEST_F(Saving, thatFailsRefusesTheChange) {
    std::filesystem::remove_all(folder);
    files::write(folder, "a file in the folder's place");
    world->title_ids.add(2);
    EXPECT_THROW(ask(world, UserProfileTitleSetRequest(2)), sandbox::Refusal);
    EXPECT_THROW(ask(world, UserProfileSettingSetRequest(1)), sandbox::Refusal);
    EXPECT_EQ(world->title_id, 1);
    EXPECT_EQ(friendsOf(world).is_hidden, 0);
}

TEST_F(Saving, aDamagedOrMissingAccountIsToldInTheClientsLanguage) {
    std::string whole = *files::read(path);
    for (std::string damaged : {whole.substr(0, whole.size() / 2), std::string(), std::string("{}")}) {
        files::write(path, damaged);
        EXPECT_EQ(refusalOfLogin(), String("The saved game is damaged.\n" + path));
        EXPECT_EQ(files::read(path), damaged);
    }
    files::remove(path);
    EXPECT_TRUE(refusalOfLogin().contains("account"));

    // The title asks this before it logs in.
    World restarted(folder);
    Palvo::HttpRequest::Common::CheckAccountDeleteRequest check;
    check.language = 1;
    EXPECT_THROW(ask(restarted, check), sandbox::Refusal);
    EXPECT_EQ(restarted.language(), 1);
}

TEST_F(Saving, anAccountOfAnotherVersionBeginsAnewUnderItsId) {
    std::string old =
        std::string(R"({"account_id":")" + account->account_id + R"(","uuid":")" + account->uuid + R"(","title_id":{}})");
    files::write(path, old);
    World restarted(folder);
    login(restarted);
    EXPECT_EQ(restarted.career().players.size(), 40);
    EXPECT_EQ(files::read(path + ".v0"), old);
}

TEST_F(Saving, staysSmallOverTheYearsAndForgetsNothingThatCanBeSeen) {
    using namespace Palvo::HttpRequest;
    auto seasonOf = [&](int year) {
        std::string reply = wire::toJson(*ask(world, TeamInfo::TeamInfoHistoryDetailRequest(year)));
        return reply.substr(reply.find("\"year\""));  // without the time of the reply
    };
    int first = world.career().club->year;
    auto goOnUntil = [&](int year) {
        world.transact(sandbox::Mode::Main, [&] {
            while (world.career().club->year < year) sandbox::nextWeek(world.career(), world.master());
        });
        world.advance(sandbox::kDay);
        ask(world, TeamInfo::TeamInfoHistoryListRequest());
        return files::read(path)->size();
    };
    size_t early = goOnUntil(first + 1);
    std::string season = seasonOf(first);
    EXPECT_LT(goOnUntil(first + 7), early + 6 * 5'000);
    EXPECT_EQ(seasonOf(first), season);

    int before = world->presents.size();
    auto coin = sandbox::prizeOf(GameDef::PRIZE_TYPE_COIN, 0, 1);
    world.transact(sandbox::Mode::Main, [&] {
        sandbox::present(world, coin, "waits", "");
        for (int i = 0; i < 500; ++i) {
            sandbox::present(world, coin, String(std::to_string(i)), "", 1);
            world.advance(sandbox::kDay);
        }
    });
    EXPECT_LE(world->presents.size(), before + 202);
    EXPECT_EQ(world->presents[before]->msg_prize, "waits");
    EXPECT_EQ(world->presents.last()->msg_prize, "499");
}

TEST_F(Saving, happensAtTheMomentOfTheCall) {
    auto passes = [&] {
        double begins = world.now();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        return world.now() - begins;
    };
    world.transact(sandbox::Mode::Main, [&] { EXPECT_EQ(passes(), 0); });
    EXPECT_GT(passes(), 0);
}

}  // namespace

TEST(SavedFolder, servesOneServerAtATime) {
    {
        sandbox::Server first;
        EXPECT_THROW(sandbox::Server(), std::runtime_error);
    }
    EXPECT_NO_THROW(sandbox::Server());
}

TEST(SavedFolder, getsANewCertificateUnlessAllPartsFit) {
    std::string folder = files::dataFolder() + "/server";
    std::string stranger = *files::read(sandbox::certificateIn(files::dataFolder() + "/stranger").authority);
    auto cut = [&](const char* name, size_t quarters) {
        std::string text = *files::read(folder + name);
        files::write(folder + name, text.substr(0, text.size() * quarters / 4));
    };
    std::function<void()> damages[] = {[&] { cut("/authority.pem", 0); }, [&] { cut("/authority.pem", 2); },
        [&] { cut("/server.pem", 3); }, [&] { files::write(folder + "/authority.pem", stranger); }};
    for (auto& damage : damages) {
        std::string before = sandbox::certificateIn(folder).pem;
        EXPECT_EQ(sandbox::certificateIn(folder).pem, before);
        damage();
        std::string left = *files::read(folder + "/server.pem");
        EXPECT_NE(sandbox::certificateIn(folder).pem, left);
    }
}
