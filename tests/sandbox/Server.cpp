#include "sandbox/server/Server.h"

#include "api/Common.h"
#include "api/FwLogin.h"
#include "api/http/Connection.h"
#include "common/AppSettings.h"
#include "common/Digest.h"
#include "common/RecordForm.h"
#include "common/RecordJson.h"
#include "engine/Settings.h"

#include <gtest/gtest.h>

#include <thread>

using namespace RORUR::HttpRequest::Login;
using RORUR::Http::Connection;

namespace {

// A client of one page: sends what the tables say, and waits.
struct Client {
    sandbox::Server& server;
    String key = Settings::Get("http.default_key");

    std::string text(const RORUR::Http::Request& request) {
        auto connection = New<Connection>();
        wire::eachFormField(request, [&](std::string_view name, std::string_view data) { connection->AddField(name, data); });
        connection->AddField("_tm_", "1");
        connection->EncryptKey = key;
        connection->Request(String(server.root()) + request.GetCall().path, true);
        while (connection->IsBusy()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return connection->IsError() ? "error" : connection->Bytes();
    }

    template <class R>
    Ref<typename R::Response> send(const R& request) { return wire::fromJson<typename R::Response>(text(request)); }
};

}  // namespace

TEST(Server, knowsWhoHasRegisteredAndLoggedIn) {
    sandbox::Server server;
    server.tellClient();
    Client client{server};
    auto account = client.send(RegistAccountRequest(2));
    EXPECT_EQ(account->res_code, 0) << account->msg.c_str();
}
