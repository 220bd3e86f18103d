/*
 * Tests what lies on the disk: the accounts, the lock on the server's folder and the certificate.
 * A change is saved before its reply, into a main file and a copy beside it, and either of them is
 * enough to restore the account. A restart is played by a second World on the same folder, which
 * knows only what was written. If both files are bad, the title screen tells so first, and only
 * the login after it sets the remains aside and begins a new club.
 */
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
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Friends.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "tests/sandbox/Ask.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

using namespace Palvo::HttpRequest::User;
using namespace RORUR::HttpRequest::Login;
using sandbox::World;

namespace {

// The members are initialized from top to bottom and each needs the ones above it: the World its
// folder, the account its World, and the path the id that registering returned.
struct Saving : testing::Test {
    std::string folder = files::dataFolder() + "/accounts";
    World world{folder};
    Ref<RegistAccountResponse> account = ask(world, RegistAccountRequest(2));
    std::string path = folder + "/" + std::string(account->account_id) + ".json";

    String secureId() const {
        const String& id = account->account_id;
        // The login expects the MD5 of the id written twice and the salt, as upper-case hex
        // digits.
        String digest = digest::toHex(digest::md5((id + id + Palvo::Base::ConstParam::s_LOGIN_DIGEST_SALT()).view()));
        return digest.upper();
    }
    void login(World& other) {
        // Reads account at the time of the call, so a test can log in as somebody else by changing
        // its uuid.
        String client = Palvo::Base::ConstParam::CHECK_CODE();
        ask(other, LoginRequest(account->account_id, account->uuid, secureId(), client, 0, 2));
    }
    // Before it logs in, an English client asks this.
    auto whatTheTitleHears(World& other) {
        Palvo::HttpRequest::Common::CheckAccountDeleteRequest check;
        check.account = account->account_id;
        check.uuid = account->uuid;
        check.secure_id = secureId();
        // The tests look for English words in the dialog, so the language is fixed.
        check.language = sandbox::kEnglish;
        return ask(other, check);
    }
};

TEST_F(Saving, comesBeforeTheAnswer) {
    // The title has to be owned before it can be chosen.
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
    // With a plain file where the folder was, no account can be written any more.
    files::write(folder, "a file in the folder's place");
    world->title_ids.add(2);
    EXPECT_THROW(ask(world, UserProfileTitleSetRequest(2)), sandbox::Refusal);
    EXPECT_THROW(ask(world, UserProfileSettingSetRequest(1)), sandbox::Refusal);
    // A change that couldn't be saved is taken back in memory too, so the game never shows what a
    // restart would lose.
    EXPECT_EQ(world->title_id, 1);
    EXPECT_EQ(friendsOf(world).is_hidden, 0);
}

// Each way in which a file goes bad.
const std::function<void(const std::string& path)> kDamages[] = {
    [](auto& path) { files::write(path, ""); },
    [](auto& path) { files::write(path, "{}"); },
    [](auto& path) { files::write(path, files::read(path)->substr(0, 5000)); },
    [](auto& path) {
        std::string bytes = *files::read(path);
        // Flips the lowest bit of the first letter, which turns "main_career" into "lain_career".
        // The file is still valid JSON, so checking the syntax alone wouldn't notice.
        bytes[bytes.find("main_career")] ^= 1;
        files::write(path, bytes);
    },
    [](auto& path) { files::remove(path); },
};

TEST_F(Saving, survivesWhateverBecomesOfOneFile) {
    world->title_ids.add(2);
    ask(world, UserProfileTitleSetRequest(2));
    // Only one of the two files is damaged each time. The login repairs it, so the next round
    // starts with both whole, as the last check confirms.
    for (auto& damaged : {path, path + ".copy"})
        for (auto& damage : kDamages) {
            damage(damaged);
            World restarted(folder);
            login(restarted);
            EXPECT_EQ(restarted->title_id, 2);
            EXPECT_EQ(files::read(path), files::read(path + ".copy")) << "both are whole again";
        }
}

TEST_F(Saving, tellsOfALostClubKeepsWhatIsLeftAndBeginsAnother) {
    world->title_ids.add(2);
    ask(world, UserProfileTitleSetRequest(2));
    std::string whole = *files::read(path);
    for (size_t i = 0; i < std::size(kDamages); ++i) {
        // Here both files get the same damage. They are first written anew, because the login of
        // the previous round has put a new club in their place.
        files::write(path, whole);
        files::write(path + ".copy", whole);
        kDamages[i](path);
        kDamages[i](path + ".copy");

        // Has no value after the last kind of damage, which removes the file; an empty file still
        // counts as damaged, not as missing.
        auto left = files::read(path);
        World restarted(folder);
        auto told = whatTheTitleHears(restarted);
        EXPECT_EQ(told->del_status, 1);
        EXPECT_TRUE(told->dialog_msg.contains(left ? "damaged" : "missing")) << told->dialog_msg.c_str();
        EXPECT_TRUE(told->dialog_msg.contains(folder));
        EXPECT_EQ(files::read(path), left) << "before the player has chosen";

        login(restarted);
        EXPECT_EQ(restarted->title_id, 1);
        EXPECT_EQ(whatTheTitleHears(restarted)->del_status, 0);
        // Remains of earlier rounds aren't overwritten: the first is kept as ".damaged", the
        // second as ".damaged-2", and so on.
        if (left) EXPECT_EQ(files::read(path + ".damaged" + (i ? "-" + std::to_string(i + 1) : "")), left);
    }
}

TEST_F(Saving, keepsThePastSeasonsOfALostClubApartFromThoseOfTheNext) {
    std::string season = folder + "/" + std::string(account->account_id) + "/main1.json";
    files::write(season, "the first club's");
    // Spoils both files, so that the login has to begin a new club. The folder with the old
    // seasons must move away, or they would pass for seasons of the new one.
    for (auto& damaged : {path, path + ".copy"}) files::write(damaged, "");
    World restarted(folder);
    login(restarted);
    EXPECT_FALSE(files::exists(season));
    EXPECT_EQ(files::read(folder + "/" + std::string(account->account_id) + ".damaged/main1.json"), "the first club's");
}

TEST_F(Saving, keepsAClubOfAnotherVersion) {
    // Valid JSON with the right id and uuid, but title_id holds an object instead of a number.
    std::string old =
        std::string(R"({"account_id":")" + account->account_id + R"(","uuid":")" + account->uuid + R"(","title_id":{}})");
    files::write(path, old);
    files::write(path + ".copy", old);
    World restarted(folder);
    EXPECT_TRUE(whatTheTitleHears(restarted)->dialog_msg.contains("another version"));
    // The old club may be set aside only by its owner, so a login with another uuid is refused
    // before the right one begins a new club.
    account->uuid = "a stranger's";
    EXPECT_THROW(login(restarted), sandbox::Refusal);
    account->uuid = world->uuid;
    login(restarted);
    EXPECT_EQ(restarted.career().players.size(), 40);
    EXPECT_EQ(files::read(path + ".v0"), old);
}

TEST_F(Saving, staysSmallOverTheYearsAndForgetsNothingThatCanBeSeen) {
    using namespace Palvo::HttpRequest;
    // The part of the reply that must stay the same as the years go by.
    auto seasonOf = [&](int year) {
        std::string reply = wire::toJson(*ask(world, TeamInfo::TeamInfoHistoryDetailRequest(year)));
        return reply.substr(reply.find("\"year\""));  // without the time of the reply
    };

    int first = world.career().club->year;
    // Plays week by week up to the given year, then asks for the list of past seasons and returns
    // the size of the account's main file.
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
    // Six more seasons may add less than 30,000 bytes together. The details of a past season live
    // in a file of their own.
    EXPECT_LT(goOnUntil(first + 7), early + 6 * 5'000);
    EXPECT_EQ(seasonOf(first), season);

    std::string shelved = world.folder() + "/main" + std::to_string(first) + ".json";
    // Cuts the season's main file short, which leaves only the copy to read it from.
    files::write(shelved, files::read(shelved)->substr(0, 500));
    EXPECT_EQ(seasonOf(first), season) << "the other file is enough";
    files::remove(shelved + ".copy");
    // The main file is still cut, so with the copy gone there is nothing whole left, and the
    // request is refused.
    EXPECT_THROW(seasonOf(first), sandbox::Refusal) << "that it can't be shown";

    int before = world->presents.size();
    auto coin = sandbox::prizeOf(GameDef::PRIZE_TYPE_COIN, 0, 1);
    world.transact(sandbox::Mode::Main, [&] {
        sandbox::present(world, coin, "waits", "");
        // Of these 500 presents the old ones are dropped, so that at most 202 more than before
        // remain. The first, made without the final 1, stays although it is the oldest, and the
        // newest stays as well.
        for (int i = 0; i < 500; ++i) {
            sandbox::present(world, coin, String(std::to_string(i)), "", 1);
            world.advance(sandbox::kDay);
        }
    });
    EXPECT_LE(world->presents.size(), before + 202);
    EXPECT_EQ(world->presents[before]->msg_prize, "waits");
    EXPECT_EQ(world->presents.last()->msg_prize, "499");
}

TEST_F(Saving, deletesAnAccountOnlyWhenTwoDaysAgree) {
    constexpr int kWaits = 1, kDeleted = 2;
    auto statusAfter = [&](double days) {
        world.advance(days * sandbox::kDay);
        return whatTheTitleHears(world)->del_status;
    };
    ask(world, Palvo::HttpRequest::Common::AccountDeleteEntryRequest());
    EXPECT_EQ(statusAfter(400), kWaits) << "the clock is wrong for this visit";
    // The wrong clock goes back to day 1. Day 16 is past the waiting time but is the first such
    // day seen; day 16.5 is too close to it. Day 17.1 lies more than a day later and confirms it,
    // so the account is deleted.
    EXPECT_EQ(statusAfter(-399), kWaits);
    EXPECT_EQ(statusAfter(15), kWaits);
    EXPECT_EQ(statusAfter(.5), kWaits);
    EXPECT_EQ(statusAfter(.6), kDeleted);
    EXPECT_NE(whatTheTitleHears(world)->dialog_msg.indexOf(String(path)), -1) << "where the club lies";
}

TEST_F(Saving, happensAtTheMomentOfTheCall) {
    // From here on the clock of the World runs with real time, except inside a transaction, where
    // it must stand still so that all changes of a call bear the same moment.
    sandbox::World::startClocks();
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
        // Deleting the lock file must not open the way for a second server, which could otherwise
        // lock a new file of the same name.
        files::remove(first.defaultFolder() + "/lock");
        EXPECT_THROW(sandbox::Server(), std::runtime_error);
    }

    // What another user can do where homes are readable.
    int folder = open(sandbox::Server::defaultFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Succeeds only if the first server has let go of the folder at the end of its block. The lock
    // taken here must then not keep a new server from starting.
    EXPECT_EQ(flock(folder, LOCK_EX | LOCK_NB), 0);
    EXPECT_NO_THROW(sandbox::Server());
    close(folder);
}

TEST(SavedFolder, getsANewCertificateUnlessAllPartsFit) {
    std::string folder = files::dataFolder() + "/server";
    // A whole authority from another folder: readable, but it doesn't belong to this server's
    // certificate.
    std::string stranger = *files::read(sandbox::certificateIn(files::dataFolder() + "/stranger").authority);

    // Keeps so many quarters of the file: 0 empties it, 2 leave half of it.
    auto cut = [&](const char* name, size_t quarters) {
        std::string text = *files::read(folder + name);
        files::write(folder + name, text.substr(0, text.size() * quarters / 4));
    };
    auto change = [&](const char* name) {
        std::string text = *files::read(folder + name);
        text[text.size() / 3] ^= 1;
        files::write(folder + name, text);
    };

    std::function<void()> damages[] = {[&] { change("/server.pem"); }, [&] { change("/authority.pem"); },
        [&] { cut("/authority.pem", 0); }, [&] { cut("/authority.pem", 2); }, [&] { cut("/server.pem", 3); },
        [&] { files::write(folder + "/authority.pem", stranger); }};
    for (auto& damage : damages) {
        std::string before = sandbox::certificateIn(folder).pem;
        // Without damage the same certificate is used again. The last check of each round makes a
        // new one, so the next damage meets a complete set.
        EXPECT_EQ(sandbox::certificateIn(folder).pem, before);
        damage();
        EXPECT_NE(sandbox::certificateIn(folder).pem, before);
    }
}

TEST(SavedFolder, certificateHoldsWhenTheClockIsPutRight) {
    std::string pem = sandbox::certificateIn(files::dataFolder() + "/server").pem;
    std::unique_ptr<BIO, int (*)(BIO*)> text(BIO_new_mem_buf(pem.data(), int(pem.size())), BIO_free);
    std::unique_ptr<X509, void (*)(X509*)> certificate(PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr), X509_free);
    // The dates below can't be read from a null certificate, so the test stops here if parsing
    // failed.
    ASSERT_TRUE(certificate);
    // The second day of 1970, where a clock may stand after losing its power. The certificate has
    // to be valid already then, and still in ten years.
    time_t afterFlatBattery = sandbox::kDay;
    time_t farAhead = time(nullptr) + 3650L * sandbox::kDay;
    // X509_cmp_time returns 0 on an error, so asking for strictly below and above zero also
    // catches a date that can't be read.
    EXPECT_LT(X509_cmp_time(X509_get0_notBefore(certificate.get()), &afterFlatBattery), 0);
    EXPECT_GT(X509_cmp_time(X509_get0_notAfter(certificate.get()), &farAhead), 0);
}
