/*
 * Runs the sandbox server inside the test process and talks to it over real connections, as the
 * game, as foreign programs and as a browser. Client sends a request with its fields, a running
 * number and the current key, and login changes that key to the account id. Tests reach behind the
 * network with visit, which hands them the world, and provoke failures with next or a faults file.
 * The call number and the cookies belong to the whole process and not to one Client, so tests that
 * play a new start of the game reset them by hand.
 */
#include "tests/Server.h"

#include "api/BaseData.h"
#include "api/Common.h"
#include "api/FwLogin.h"
#include "api/Home.h"
#include "api/Match.h"
#include "api/Old.h"
#include "api/Team.h"
#include "api/User.h"
#include "api/http/Connection.h"
#include "common/AppSettings.h"
#include "common/Digest.h"
#include "common/RecordForm.h"
#include "common/RecordJson.h"
#include "engine/Files.h"
#include "engine/Settings.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/World.h"
#include "sandbox/server/host/Links.h"
#include "sandbox/server/rules/Records.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <thread>

using namespace Palvo::HttpRequest;
using namespace RORUR::HttpRequest::Login;
using RORUR::Http::Connection;

namespace {

// The least of a client: sends what the tables say, and waits.
struct Client {
    // Must stay the first member: root is initialised from it, and members are initialised in the
    // order of their declaration.
    sandbox::Server& server;
    String key = Settings::Get("http.default_key");
    String root = server.root();
    static inline int64_t number = 0;  // of the last call; one that comes twice marks a call that is sent again

    explicit Client(sandbox::Server& server) : server(server) { server.tellClient(); }

    Ref<Connection> call(const RORUR::Http::Request& request) {
        auto connection = New<Connection>();
        wire::eachFormField(request, [&](std::string_view name, std::string_view data) { connection->AddField(name, data); });
        // Raised before it is sent, so setting number to n - 1 makes the next call carry n.
        connection->AddField("_tm_", std::to_string(++number));
        connection->EncryptKey = key;
        connection->IsPostMethod = request.GetCall().post;
        // Returns before the reply is there; the caller watches IsBusy, or uses text, which waits.
        connection->Request(root + request.GetCall().path, true);
        return connection;
    }

    // However long the reply takes on a busy machine: a test that waits in vain is ended by the runner.
    std::string text(const RORUR::Http::Request& request) {
        auto connection = call(request);
        while (connection->IsBusy()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Any failure of the connection becomes the plain word error, which tests can compare like
        // a reply.
        return connection->IsError() ? "error" : connection->Bytes();
    }

    template <class R>
    Ref<typename R::Response> send(const R& request) {
        return wire::fromJson<typename R::Response>(text(request));
    }

    // Calls before and without a login are signed with the default key.
    template <class R>
    Ref<typename R::Response> sendUnknown(const R& request) {
        // The key stays changed after the call, so a client that was logged in must log in again
        // before it sends ordinary requests.
        key = request.GetCall().key == RORUR::Http::Call::None ? "" : Settings::Get("http.default_key");
        return send(request);
    }

    static String secureId(const String& account) {
        // The account id twice, then the salt, hashed with MD5 and written as 32 upper-case hex
        // digits: for the account ab the input is abab followed by the salt.
        return String(digest::toHex(digest::md5((account + account + Palvo::Base::ConstParam::s_LOGIN_DIGEST_SALT()).view())))
            .upper();
    }
    Ref<LoginResponse> login(const RegistAccountResponse& account) {
        auto reply = sendUnknown(LoginRequest(
            account.account_id, account.uuid, secureId(account.account_id), Palvo::Base::ConstParam::CHECK_CODE(), 0, 2));
        // Set even when the login was refused, so later calls are signed with this account's id in
        // either case.
        key = account.account_id;
        return reply;
    }
    Ref<RegistAccountResponse> begin() {
        auto account = sendUnknown(RegistAccountRequest(2));
        login(*account);
        return account;
    }
};

// Another program on this computer.
struct Other {
    explicit Other(const sandbox::Server& server) {
        address.sin_port = htons(uint16_t(std::stoi(server.root().substr(server.root().rfind(':') + 1))));
    }
    // Speaks plain TCP without any handshake and returns the open socket, which the caller has to
    // close. Empty words are allowed: send then returns 0, which equals their size, and the
    // connection stays silent.
    int connectAndSay(const std::string& words) const {
        int connection = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        EXPECT_EQ(connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        // MSG_NOSIGNAL turns a connection that the server has already closed into an error;
        // otherwise SIGPIPE would end the whole test program.
        EXPECT_EQ(send(connection, words.data(), words.size(), MSG_NOSIGNAL), ssize_t(words.size()));
        return connection;
    }
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
};

const std::string kPageCall = "GET /pages/ HTTP/1.1\r\nHost: a\r\n\r\n";

}  // namespace

TEST(Server, leadsFromLaunchToHomeAndKeepsTheAccount) {
    std::filesystem::current_path("/");  // a debugger or an editor may start it anywhere
    Ref<RegistAccountResponse> account;
    {
        // The block ends this server before the next one starts, so that whatever the second one
        // knows has been saved.
        sandbox::Server server;
        Client client(server);
        EXPECT_EQ(client.send(GetUrlRequest(Palvo::Base::ConstParam::CHECK_CODE(), 2, 0))->base_data_url, String(server.root()));
        auto old = client.send(GetUrlRequest("0.9.0_old", 2, 0));
        EXPECT_EQ(old->is_need_version_up, 1);
        EXPECT_NE(old->store_android_url, "") << "where the new version is";

        account = client.send(RegistAccountRequest(2));
        auto login = client.login(*account);
        ASSERT_EQ(login->basedata_version.size(), 5);
        for (auto& version : login->basedata_version) {
            std::string packed = digest::fromBase64(client.send(GetBaseDataRequest(version->type))->data);
            // The version of each table is the MD5 of its packed bytes, that is after base64 is
            // undone but before gzip is.
            EXPECT_EQ(String(digest::toHex(digest::md5(packed))), version->version);
            if (version->type == "1")
                EXPECT_GT(wire::fromJson<Common::SSvBaseDataCategory1>(*RORUR::Http::unpackGzip(packed))->Item.size(), 30);
        }

        EXPECT_EQ(client.send(Common::LoginAppRequest())->is_login_bonus, 1);
        auto home = client.send(Common::HomeRequest(0));
        EXPECT_EQ(home->club_info->calendar_list.size(), 12);
        // Title 2 is given to the club behind the server's back, so it can be chosen; title 5 was
        // not given and is refused with 10001.
        server.visit([](sandbox::World& world) { world->title_ids.add(2); });
        EXPECT_EQ(client.send(User::UserProfileTitleSetRequest(2))->title_name, "名将");
        EXPECT_EQ(client.send(User::UserProfileTitleSetRequest(5))->res_code, 10001);
    }

    sandbox::Server server;
    Client client(server);
    EXPECT_EQ(client.login(*account)->res_code, 0);
    // The login above needed the saved account, and this needs the title chosen under the first
    // server.
    EXPECT_EQ(client.send(User::UserProfileViewRequest())->title_id, 2);
}

TEST(Server, namesATableThatIsMissingBeforeTheGameStarts) {
    std::string lost = sandbox::tablePath("server/rules/lost.rows");
    // Stays empty if the constructor does not throw, so the comparison below fails in that case
    // too.
    std::string trouble;
    try {
        sandbox::Server server;
    } catch (const std::exception& error) {
        trouble = error.what();
    }
    EXPECT_EQ(trouble, lost + " is missing or empty");
}

TEST(Server, refusesWhoeverIsNotTheAccount) {
    sandbox::Server server;
    Client client(server);
    auto home = [&] { return client.send(Common::HomeRequest(0))->res_code; };
    EXPECT_EQ(home(), -3) << "not logged in";
    auto account = client.begin();
    EXPECT_EQ(home(), 0);
    // The session cookie is still valid, so the signature alone is wrong, and the answer is -10
    // and not -3.
    client.key = "another0123456";
    EXPECT_EQ(home(), -10) << "signed with another key";
    account->uuid = "0";
    EXPECT_EQ(client.login(*account)->res_code, 102);
    // The refused login has put the account's own key back, so now only the cookie is missing.
    Connection::ClearCookie();
    EXPECT_EQ(home(), -3) << "without its session";
}

TEST(Server, answersNobodyButTheGameThatItStarts) {
    sandbox::Server server;
    Client client(server);
    size_t port = server.root().rfind(':');
    client.root = server.root().substr(0, server.root().find('/', port) + 1);
    EXPECT_EQ(client.text(RegistAccountRequest(2)), "error");
    EXPECT_EQ(server.calls().size(), 0);
}

TEST(Server, handsAnAccountOverForItsPasswordOnly) {
    sandbox::Server server;
    Client client(server);
    auto old = client.begin();
    auto other = client.begin();
    auto takeOver = [&](const String& password) {
        // Sent like a call from a device without a login, which also leaves the client with the
        // default key.
        return client.sendUnknown(AccountTransferRequest(old->transfer_id, password, "", 2));
    };
    EXPECT_GT(takeOver("")->res_code, 0) << "before there is a password";

    String secureId = Client::secureId(old->account_id);
    EXPECT_EQ(
        client
            .sendUnknown(AccountTransferPasswordRegistRequest(old->account_id, old->transfer_id, "PASSWORD", old->uuid, secureId))
            ->res_code,
        0);
    EXPECT_GT(takeOver("WRONG")->res_code, 0);
    EXPECT_EQ(takeOver("PASSWORD")->account_id, old->account_id);
    // Taking over the old account must not have disturbed the one that the client began last.
    EXPECT_EQ(client.login(*other)->res_code, 0) << "the other account is still there";
}

TEST(Server, namesWhatItCannotAnswerUnlessTheTestDoes) {
    // Uses the common server() instead of one of its own, because answer and lastSent take no
    // server as an argument.
    Client client(server());
    client.begin();
    auto reply = client.send(Old::HRPlayerOfferRequest());
    EXPECT_GT(reply->res_code, 0);
    EXPECT_TRUE(reply->msg.contains("HRPlayerOffer.do")) << reply->msg.c_str();

    answer("MatchCupMenu", R"({"cup_id":7})");
    EXPECT_EQ(client.send(Match::MatchCupMenuRequest(1))->cup_id, 7);
    // Lists the request's own fields only; the number that call adds as _tm_ is left out.
    EXPECT_EQ(lastSent(), "MatchCupMenu.do auto_use_deck_select=1");
}

TEST(Server, failsOnDemandAndOnlyOnce) {
    sandbox::Server server;
    Client client(server);
    client.begin();
    // The first four faults break the reply so that text gives its word error. The last three
    // arrive as whole replies, so a piece of their content is looked for.
    struct {
        const char *fault, *seen;
    } cases[] = {{"dead", "error"}, {"cut", "error"}, {"gzip", "error"}, {"error", "error"}, {"page", "<html>"},
        {"maintenance", "\"res_code\":-4"}, {"update", "\"res_code\":-8"}};
    for (auto& [fault, seen] : cases) {
        server.next("Home.do", fault);
        EXPECT_NE(client.text(Common::HomeRequest(0)).find(seen), std::string::npos) << fault;
        // The same request at once afterwards must succeed, because a fault set with next is used
        // up by one call.
        EXPECT_EQ(client.send(Common::HomeRequest(0))->res_code, 0) << "after " << fault;
    }

    server.next("Home.do", "stall");
    size_t calls = server.calls().size();
    // Sent with call, since text would wait for a reply that isn't coming. The loop below waits
    // until the server has counted this call; otherwise the next one might arrive first and take
    // the stall.
    auto stalled = client.call(Common::HomeRequest(0));
    while (server.calls().size() == calls) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(client.send(Common::HomeRequest(0))->res_code, 0) << "after the call that gets no answer";
    EXPECT_TRUE(stalled->IsBusy());

    // The faults file is the other way to order a fault; the star in place of a name covers
    // Home.do as well.
    files::write(server.defaultFolder() + "/faults", "* maintenance\n");
    EXPECT_EQ(client.send(Common::HomeRequest(0))->res_code, -4);
}

TEST(Server, takesPaymentOnceThoughOtherCallsCameBeforeTheSecondTry) {
    sandbox::Server server;
    Client client(server);
    client.begin();
    constexpr int kDrink = 10010042;
    int before = 0;
    server.visit([&](sandbox::World& world) { before = world.amount(GameDef::PRIZE_TYPE_ITEM, kDrink); });

    server.next("UserAddScheduleEnByItem.do", "lost");
    Common::UserAddScheduleEnByItemRequest drink({kDrink}, {1});
    // The client sees a failure although the server has done the work, which is when a game would
    // try again.
    EXPECT_EQ(client.text(drink), "error");
    int64_t lost = client.number;
    // Other calls come in between, so it isn't enough for the server to remember the last number
    // alone.
    for (int i = 0; i < 5; ++i) client.send(Common::HomeRequest(0));

    // If the lost call had number 12, this sets 11 and the next call carries 12 again. The server
    // must recognise it and take one drink in all, not two.
    client.number = lost - 1;
    EXPECT_EQ(client.send(drink)->res_code, 0);
    server.visit([&](sandbox::World& world) { EXPECT_EQ(world.amount(GameDef::PRIZE_TYPE_ITEM, kDrink), before - 1); });
}

// The numbers begin at 1 with each start of the game, while the server may go on.
TEST(Server, beginsOneClubForEachNewcomer) {
    sandbox::Server server;
    Client client(server);
    auto clubs = [&] {
        return files::list(server.defaultFolder() + "/accounts").where([](auto& name) { return name.endsWith(".json"); }).size();
    };
    server.next("RegistAccount.do", "lost");
    EXPECT_EQ(client.text(RegistAccountRequest(2)), "error");
    // The next call has number 1, as after a new start. It must get the club whose reply was lost,
    // so there is still one file.
    client.number = 0;
    auto first = client.send(RegistAccountRequest(2));
    EXPECT_EQ(clubs(), 1);
    EXPECT_EQ(client.login(*first)->res_code, 0);

    Connection::ClearCookie();
    // Number 1 once more, but the first club has been entered and the cookie is gone: this is a
    // new player and not a second try.
    client.number = 0;
    EXPECT_NE(client.sendUnknown(RegistAccountRequest(2))->account_id, first->account_id);
    EXPECT_EQ(clubs(), 2);
}

TEST(Server, scriptsMayHaveAnyWords) {
    sandbox::Server server;
    Client client(server);
    client.begin();
    // The message contains the words every 7, which look like the every 1 behind the JSON. Only
    // the latter is an instruction, and the message must arrive whole.
    files::write(server.defaultFolder() + "/faults", R"(Home.do {"msg":"One every 7 days"} every 1)"
                                                     "\n");
    EXPECT_EQ(client.send(Common::HomeRequest(0))->msg, "One every 7 days");
}

TEST(Server, isReachedWhenTheSessionUsesAProxy) {
    // Nothing is expected to listen on port 1, so a call that took the proxy would fail. The
    // variable stays set for the rest of the process.
    setenv("https_proxy", "http://127.0.0.1:1", 1);
    sandbox::Server server;
    Client client(server);
    client.begin();
    EXPECT_EQ(client.send(Common::HomeRequest(0))->res_code, 0);
}

// It has ended all the connections over which many calls came at once.
TEST(Server, isReachedAfterALongPause) {
    sandbox::Server server;
    Client client(server);
    client.begin();

    Array<Ref<Connection>> calls(0);
    // Started together without waiting, so that they need several connections instead of sharing
    // one in turn.
    for (int i = 0; i < 8; ++i) calls.add(client.call(Common::HomeRequest(0)));
    for (auto& call : calls)
        while (call->IsBusy()) std::this_thread::sleep_for(std::chrono::milliseconds(1));

    // With a shorter pause the connections might still be open, and the test would show nothing.
    std::this_thread::sleep_for(std::chrono::seconds(12));
    EXPECT_EQ(client.send(Common::HomeRequest(0))->res_code, 0);
}

TEST(Server, isThereForTheGameWhateverOthersDo) {
    sandbox::Server server;
    Client client(server);
    Other program(server);
    auto connectAndSay = [&](const std::string& words) { return program.connectAndSay(words); };

    // Keeps the sockets, so that they stay open and burden the server until the end of the test.
    std::vector<int> others;
    char reply = 0;
    auto getPageAndStay = [&] {
        others.push_back(connectAndSay(kPageCall));
        // Waits for the first byte of the reply: the server has really served this connection
        // before it falls idle.
        EXPECT_EQ(recv(others.back(), &reply, 1, 0), 1);
    };
    for (int i = 0; i < 300; ++i) getPageAndStay();
    auto first = client.call(RegistAccountRequest(2));
    while (first->IsBusy()) getPageAndStay();
    EXPECT_FALSE(first->IsError());

    for (int i = 0; i < 400; ++i) others.push_back(connectAndSay("\x16"));  // the first byte of a handshake
    client.begin();
    for (int i = 0; i < 400; ++i) others.push_back(connectAndSay(""));
    EXPECT_EQ(client.send(Common::HomeRequest(0))->res_code, 0);

    clock_t before = clock();
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    // clock counts the processor time of the whole process, server included. A fifth of a second
    // is allowed during half a second of waiting; a thread that spins would use about the full
    // half.
    EXPECT_LT(clock() - before, CLOCKS_PER_SEC / 5) << "it waits without work";

    std::string upload(15 << 20, 'x');
    // The announced length is that of upload, 15 * 1024 * 1024 = 15728640 bytes. The loop below
    // sends it repeatedly and ends only when send fails, so the server has to close the
    // connection.
    int other = connectAndSay("POST /common/Home.do HTTP/1.1\r\nHost: a\r\nContent-Length: 15728640\r\n\r\n");
    while (send(other, upload.data(), upload.size(), MSG_NOSIGNAL) > 0) continue;
    EXPECT_EQ(client.send(Common::HomeRequest(0))->res_code, 0);

    // More than the library behind it counts come at once, while it is busy with a call.
    server.visit([&](sandbox::World&) {
        others.push_back(connectAndSay(kPageCall));
        for (int i = 0; i < 1500; ++i) others.push_back(connectAndSay("G"));
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        // Both ends of the connections lie in this process, so the clients' sockets are
        // subtracted. At least 300 + 400 + 400 + 1 + 1500 = 2601 were opened; fewer than 1200
        // descriptors may remain for the server and everything else.
        EXPECT_LT(files::list("/proc/self/fd").size() - int(others.size()), 1200) << "a club could not be saved any more";
    });
    getPageAndStay();
    for (int one : others) close(one);
    close(other);
}

TEST(Server, keepsFilesToSaveClubsWithWhereItIsAllowedFew) {
    constexpr rlimit kFew = {1024, 1024};
    // Set before the server starts, so that it already finds the low limit. The hard limit falls
    // too, so an ordinary process can't raise it again.
    setrlimit(RLIMIT_NOFILE, &kFew);
    sandbox::Server server;
    Other program(server);
    server.visit([&](sandbox::World&) {
        program.connectAndSay(kPageCall);  // the library behind it waits with this one, and ends no other

        // Three programs, which may have as many files each, open their connections. The first of these never say anything.
        std::vector<pid_t> programs;
        for (int i = 0; i < 3; ++i) {
            pid_t other = fork();
            if (other == 0) {
                // 700 stays below the limit of 1024 for one program, while three of them together
                // try 2100 connections, more than the server could hold.
                for (int j = 0; j < 700; ++j) program.connectAndSay(j < 100 ? "" : "G");
                sleep(10);
                // Leaves without running destructors or the rest of the tests, which belong to the
                // parent; the sleep before it keeps the sockets open.
                _exit(0);
            }
            ASSERT_GT(other, 0);
            programs.push_back(other);
        }

        std::this_thread::sleep_for(std::chrono::milliseconds(500));
        // Writing needs a free descriptor, so success shows that the connections have not used up
        // all of them.
        EXPECT_TRUE(files::write(files::dataFolder() + "/club", "saved"));
        for (pid_t one : programs) kill(one, SIGKILL);
    });
}

TEST(Server, isTrustedOnlyThroughItsOwnAuthority) {
    sandbox::Server server;
    sandbox::Server stranger(files::dataFolder() + "/stranger");
    Client client(server);
    EXPECT_EQ(client.send(RegistAccountRequest(2))->res_code, 0);
    // The client still calls the first server but now trusts the authority of the second, so the
    // same request that has just worked must fail.
    Settings::Set("http.authority", stranger.authority());
    EXPECT_EQ(client.text(RegistAccountRequest(2)), "error");
}

TEST(Server, knowsTheSessionOfRequestLinesOfManyKilobytes) {
    sandbox::Server server;
    Client client(server);
    client.begin();
    server.next("TeamOrderSet.do", R"({"active_deck_idx":3})");
    Array<int64_t> members;
    // 2000 numbers of eleven digits are at least 22000 characters, and the session must still be
    // recognised beside them.
    for (int i = 0; i < 2000; ++i) members.add(10'000'000'000 + i);
    EXPECT_EQ(client.send(Team::TeamOrderSetRequest(1, 1, members, 1, 0))->active_deck_idx, 3);
}

TEST(Server, changesNothingWhenItRefuses) {
    sandbox::Server server;
    Client client(server);
    client.begin();
    auto before = client.send(Common::HomeRequest(0))->resource;
    // The first item could be paid and the second could not. The refusal must leave both alone, so
    // the first still stands at 6 below.
    EXPECT_EQ(client.send(Common::UserAddScheduleEnByItemRequest({10010042, 10010043}, {1, 99}))->res_code, 30000);
    server.visit([](sandbox::World& world) { EXPECT_EQ(world.amount(GameDef::PRIZE_TYPE_ITEM, 10010042), 6); });
    auto after = client.send(Common::UserAddScheduleEnByItemRequest({10010042, 10010043}, {1, 2}));
    EXPECT_EQ(after->result_add_en, 70);
    EXPECT_GE(after->resource->sche_en, before->sche_en + 70);
}

TEST(Server, stillShowsAClubThatCannotBeSaved) {
    sandbox::Server server;
    Client client(server);
    client.begin();
    client.send(Common::HomeRequest(0));
    std::string file;
    server.visit([&](sandbox::World& world) { file = world.folder() + ".json"; });
    files::remove(file);
    // A folder with something in it now has the name of the club's file, so no file can be written
    // or moved there.
    files::makeFolder(file + "/in-the-way");

    EXPECT_EQ(client.send(Common::UserAddScheduleEnByItemRequest({10010042}, {1}))->res_code, 10001);
    EXPECT_EQ(client.send(User::UserProfileViewRequest())->res_code, 0);
    // The drink is back although the request had got as far as saving: what could not be saved is
    // undone in memory too.
    server.visit([](sandbox::World& world) { EXPECT_EQ(world.amount(GameDef::PRIZE_TYPE_ITEM, 10010042), 6); });
}

TEST(Server, givesEachPrizeOnce) {
    sandbox::Server server;
    Client client(server);
    client.begin();
    auto box = client.send(Home::PresentListRequest(1, 1, 1, 0));
    ASSERT_EQ(box->present_list.size(), 4);
    int coin = client.send(Common::HomeRequest(0))->resource->coin;
    EXPECT_EQ(client.send(Home::PresentRecvRequest(1, 1, 1, 0, 9001))->resource->coin, coin + 1000);
    EXPECT_GT(client.send(Home::PresentRecvRequest(1, 1, 1, 0, 9001))->res_code, 0);
    EXPECT_EQ(client.send(Home::PresentRecvAllRequest(1, 1, 1, 0))->present_list.size(), 0);
    // All four prizes are in the log, the one fetched singly and the three fetched together, so
    // the refused second try has left no entry.
    EXPECT_EQ(client.send(Home::PresentRecvLogListRequest())->history_list.size(), 4);
    EXPECT_EQ(client.send(Home::LoginStampRequest())->stamp_result_list.size(), 1);
    EXPECT_EQ(client.send(Home::LoginStampRequest())->stamp_result_list.size(), 0);
}

// Reads a page as a browser does: it neither knows the server's certificate nor gets a page for an error.
std::string browse(const std::string& address) {
    std::string page;
    CURL* curl = curl_easy_init();
    curl_easy_setopt(curl, CURLOPT_URL, address.c_str());
    curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &page);
    curl_easy_setopt(
        curl, CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, void* to) {
            static_cast<std::string*>(to)->append(data, size);
            return size;
        });
    // The result is not looked at: a failed transfer shows as an empty page, which is what the
    // tests compare with.
    curl_easy_perform(curl);
    curl_easy_cleanup(curl);
    return page;
}

TEST(Server, showsBrowsersItsPagesAndNothingElse) {
    sandbox::Server server;
    CURL* idle = curl_easy_init();  // browsers connect in advance
    // Replaces the five letters of https, so the same host and port are addressed in plain HTTP.
    std::string place = "http" + server.root().substr(5);
    curl_easy_setopt(idle, CURLOPT_URL, place.c_str());
    // Connects and then sends nothing. The connection stays open until the cleanup at the end, and
    // the pages must be served beside it.
    curl_easy_setopt(idle, CURLOPT_CONNECT_ONLY, 1L);
    ASSERT_EQ(curl_easy_perform(idle), CURLE_OK);
    EXPECT_NE(browse(server.pages() + "support").find("<h1>お問い合わせ</h1>"), std::string::npos);
    EXPECT_EQ(browse(server.root() + "pages/support"), "") << "its certificate is the game's affair";
    EXPECT_EQ(browse(server.pages() + "none"), "");
    EXPECT_EQ(browse(place + "common/GetUrl.do"), "");
    EXPECT_EQ(server.calls().size(), 0);
    curl_easy_cleanup(idle);
}

TEST(Server, linksOpenTheGameWhereverItLies) {
    sandbox::registerLinks({"/opt/my $games/server", "/opt/100%/play", "/opt/plain"});
    // A missing file becomes an empty text, so the checks below fail with a message.
    String entry = files::read(files::dataFolder() + "/../applications/palvo.desktop").value_or("");
    // The file holds two backslashes before the dollar sign, written as four in this literal: one
    // level is undone when the entry's text is read, the other within the quotes. A percent sign
    // is doubled because a single one begins a code such as %u, where the desktop puts the link.
    // The plain path needs no quotes.
    EXPECT_TRUE(entry.contains("\nExec=\"/opt/my \\\\$games/server\" \"/opt/100%%/play\" /opt/plain %u\n")) << std::string(entry);
    EXPECT_TRUE(entry.contains("\nMimeType=x-scheme-handler/palvoint.norrow;")) << std::string(entry);
    EXPECT_TRUE(entry.contains("\nCategories=Game;")) << "the game isn't where people look for it in their desktop's menu";
}
