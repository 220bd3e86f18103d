/*
 * Checks both ways in which consent documents arrive: from the test server through HttpRequest,
 * and from disk through JsonStore, with Parse turning either into data. The first test sends four
 * requests through one lambda, which passes time by hand until each has ended in a result or an
 * error message.
 */
#include "framework/Consent.h"

#include "api/Consent.h"
#include "engine/Files.h"
#include "tests/Hand.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Base::GDPR;

TEST(Consent, fetchesADocumentOrSaysWhyNot) {
    server().tellClient();
    const std::string call = "dbg/DbgRegistAccount";  // one that anybody may send
    HttpRequest::Result result;
    int answers = 0;
    auto fetch = [&](const std::string& reply, float seconds) {
        answer(call, reply);
        result = {};
        // Counted before the request goes out, so that the first loop can wait for its arrival in
        // steps of zero seconds. The 16-second steps for the stall begin only after that.
        size_t calls = server().calls().size();
        HttpRequest::Execute(server().root() + call + ".do", unbound([&](HttpRequest::Result r) {
            result = r;
            ++answers;
        }));
        while (server().calls().size() == calls) pass(0);
        while (!result.mResult && !result.mErrorMsg) pass(seconds);
    };

    fetch(R"({"L":3,"C":2,"news":[{"L":9}]})", 0);
    EXPECT_TRUE(result.mResult);
    JsonVersionData version;
    EXPECT_TRUE(Parse(result.mData, version));
    // 3 * 10 + 2. The 9 nested under news would give 92 if it replaced the outer L.
    EXPECT_EQ(version.L * 10 + version.C, 32);

    for (auto& [fault, seconds] : {std::pair{"error", 0.f}, {"cut", 0.f}, {"stall", 16.f}}) {
        fetch(fault, seconds);
        EXPECT_FALSE(result.mResult) << fault;
        EXPECT_FALSE(result.mErrorMsg.empty()) << fault;
        EXPECT_TRUE(result.mData.empty()) << fault;
    }
    EXPECT_EQ(answers, 4);
}

TEST(Consent, keepsDocumentsInItsOwnFolder) {
    EXPECT_TRUE(JsonStore::Load("agegate.json").isNone());
    // Save takes the text as it is, without its closing "]}"; Parse is what turns it down.
    EXPECT_TRUE(JsonStore::Save("agegate.json", R"({"countries":[{"id":"fr","age":16,"type":"consent"})"));
    JsonAgegateData ages;
    EXPECT_FALSE(Parse(JsonStore::Load("agegate.json"), ages)) << "its end is missing";
    EXPECT_FALSE(JsonStore::Save("../settings", "http.authority = mine"));
    EXPECT_FALSE(files::exists(files::dataFolder() + "/settings"));
}
