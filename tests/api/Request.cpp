/*
 * Turns request records into form text, JSON and a binary form and compares the results. The first
 * three tests pin the exact text of a few requests, which sent() builds from the path and the form
 * fields. The last two walk wire::kTables up to its null end and bring filled records there and
 * back. The current game mode is shared state outside of the requests and decides what ByMode
 * creates.
 */
#include "api/ByMode.h"
#include "api/Http.h"
#include "api/Match.h"
#include "api/Rorizirodi.h"
#include "api/Team.h"
#include "common/RecordBinary.h"
#include "common/RecordForm.h"
#include "common/RecordJson.h"
#include "tests/api/Fill.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace std::literals;

namespace {

// Writes the path and then " name=data" for each field, without escaping. A table given as `as`
// replaces the request's own for both the path and the fields; that table must have a call.
std::string sent(const wire::Record& request, const wire::Table* as = nullptr) {
    std::string text = (as ? *as : request.GetTable()).call->path;
    wire::eachFormField(
        request, [&](std::string_view name, std::string_view data) { text.append(" ").append(name).append("=").append(data); },
        as);
    return text;
}

TEST(Request, sendsItsFieldsInOrder) {
    auto order = New<Team::TeamOrderSetRequest>(1, -2, Array<int64_t>{5'000'000'000, 7}, 3, 4);
    EXPECT_EQ(
        sent(*order), "TeamOrderSet.do active_deck_idx=1 change_deck_idx=-2 u_ids=5000000000 u_ids=7 pos_type=3 pre_scene=4");
    // An empty array leaves no trace, not even its name, whereas a number of 0 and an empty string
    // are still sent.
    order->u_ids = {};
    EXPECT_EQ(sent(*order), "TeamOrderSet.do active_deck_idx=1 change_deck_idx=-2 pos_type=3 pre_scene=4");
    EXPECT_EQ(sent(*New<Team::TeamPlayerStorageNameSetRequest>()), "TeamPlayerStorageNameSet.do available_type=0 name=");
}

TEST(Request, sendsFloatsWithSevenDigits) {
    // 1/3 is cut to seven significant digits, 1e-6 takes an exponent of two digits, and whole
    // numbers get no decimal point.
    auto photo = New<Rorizirodi::RorizirodiPlayerCreateBeginRequest>(Array<float>{1 / 3.f, 1e-6f, -3, 12.5f}, 7);
    EXPECT_EQ(sent(*photo),
        "RorizirodiPlayerCreateBegin.do photo_param=0.3333333 photo_param=1E-06 photo_param=-3 "
        "photo_param=12.5 item_id=7");
}

TEST(Request, goesOutAsItsTwinInTheSecondMode) {
    auto create = [] {
        return Palvo::ByMode<Team::TeamOrderSetRequest>::Create(
            {.active_deck_idx = 1, .change_deck_idx = 2, .u_ids = Array<int64_t>{7}, .pos_type = 3, .pre_scene = 4});
    };
    EXPECT_EQ(create()->GetCall().path, "TeamOrderSet.do"sv);
    Palvo::GameMode::SetCurrentMode(Palvo::GameMode::Mode::DEvazad);
    Ref<Team::TeamOrderSetRequest> request = create();
    EXPECT_EQ(request->GetCall().path, "ZIzavTeamOrderSet.do"sv);
    // The twin's table knows neither pos_type nor pre_scene, so their values 3 and 4 are left out
    // although the request holds them.
    EXPECT_EQ(sent(*request, request->GetTable().call->twin), "ZIzavTeamOrderSet.do active_deck_idx=1 change_deck_idx=2 u_ids=7");
}

TEST(Request, isReadByTheOtherSide) {
    Filler filler;
    for (auto table = wire::kTables; *table; ++table) {
        if (!(*table)->call) continue;
        Ref<wire::Record> request = (*table)->make();
        Ref<wire::Record> other = (*table)->make();
        filler.fill(*request);
        // An array of several elements arrives as several calls with one name, as u_ids does
        // above, so setFormField has to append to it.
        wire::eachFormField(
            *request, [&](std::string_view name, std::string_view data) { wire::setFormField(*other, name, data); });
        EXPECT_EQ(wire::toJson(*other), wire::toJson(*request));
    }
}

// Whatever stands in the tables: each class, with a value in every field, comes back as it went.
TEST(Tables, goThereAndBack) {
    Filler filler;
    for (auto table = wire::kTables; *table; ++table) {
        Ref<wire::Record> record = (*table)->make();
        Ref<wire::Record> json = (*table)->make();
        // Each format is read into an empty record of its own, so that neither can hide what the
        // other lost.
        Ref<wire::Record> packed = (*table)->make();
        filler.fill(*record, 2);
        wire::readBinary(wire::toBinary(*record), *packed);
        EXPECT_EQ(wire::toBinary(*packed), wire::toBinary(*record)) << (*table)->name;
        wire::readJson(wire::toJson(*record), *json);
        EXPECT_EQ(wire::toJson(*json), wire::toJson(*record)) << (*table)->name;
    }
}

}  // namespace
