#include "tests/model/GameData.h"

#include "common/RecordJson.h"
#include "common/RecordValue.h"
#include "common/ThreadPool.h"
#include "engine/Format.h"
#include "engine/Loop.h"
#include "model/BaseData.h"
#include "sandbox/master/Master.h"

#include <gtest/gtest.h>

#include <optional>
#include <thread>

using namespace Palvo::HttpRequest::Common;
using RORUR::Thread::ThreadPool;

bool load(const String& type, const std::string& json) {
    if (!ThreadPool::Instance()) {
        Node::Create("pool")->AddComponent<ThreadPool>();
        engine::Loop::frame(0);
    }
    std::optional<bool> answer;
    Palvo::BaseData::Load(type, json, unbound([&](bool isGood) { answer = isGood; }));
    while (!answer) {
        engine::Loop::frame(0);
        std::this_thread::yield();
    }
    return *answer;
}

template <class Document>
static void loadPart(const char* type, std::string_view tables) {
    auto document = wire::fromJson<Document>(tables);
    document->GetTable().each([&](const wire::Field& table) {
        auto& rows = *static_cast<wire::List*>(table.in(*document));
        if (rows.isNone()) rows.begin(table, 1);
    });
    ASSERT_TRUE(load(type, wire::toJson(*document)));
}

void useMaster(std::string_view tables) {
    loadPart<SSvBaseDataCategory1>("1", tables);
    loadPart<SSvBaseDataCategory2>("2", tables);
    loadPart<SSvBaseDataCategory3>("3", tables);
    loadPart<SSvBaseDataCategory4>("4", tables);
    loadPart<SSvBaseDataCategory5>("5", tables);
}

void useWholeMaster() {
    sandbox::Master master;
    for (int i = 0; i < 5; ++i) ASSERT_TRUE(load(Format::number(int64_t(i + 1)), wire::toJson(*master.documents()[size_t(i)])));
}
