/*
 * Gives BaseData the master data that a test needs, by the same road as real documents: as JSON,
 * through the thread pool. The callers build their documents first; loadAll then starts the loads
 * together and runs frames until every document has answered.
 */
#include "tests/model/GameData.h"

#include "common/RecordJson.h"
#include "common/RecordValue.h"
#include "common/ThreadPool.h"
#include "engine/Format.h"
#include "engine/Loop.h"
#include "model/BaseData.h"
#include "sandbox/master/Master.h"

#include <gtest/gtest.h>

#include <thread>
#include <vector>

using namespace Palvo::HttpRequest::Common;
using RORUR::Thread::ThreadPool;

// All at once, as the login does.
static int loadAll(const std::vector<std::string>& documents, int firstType = 1) {
    // The pool is made once and shared by later tests; the frame lets its component start before
    // it is given work.
    if (!ThreadPool::Instance()) {
        Node::Create("pool")->AddComponent<ThreadPool>();
        engine::Loop::frame(0);
    }

    // The callback holds references to these two, so loadAll mustn't return before the last
    // answer. A failed document has to answer too.
    size_t answers = 0;
    int good = 0;
    auto done = unbound([&](bool isGood) {
        ++answers;
        good += isGood;
    });

    for (auto& json : documents) Palvo::BaseData::Load(Format::number(int64_t(firstType++)), json, done);
    while (answers < documents.size()) {
        engine::Loop::frame(0);
        std::this_thread::yield();
    }
    return good;
}

bool load(int type, const std::string& json) { return loadAll({json}, type) == 1; }

template <class Document>
static std::string documentOf(std::string_view tables) {
    auto document = wire::fromJson<Document>(tables);
    document->GetTable().each([&](const wire::Field& table) {
        // A table that wasn't given becomes an empty list instead of none.
        auto& rows = *static_cast<wire::List*>(table.in(*document));
        if (rows.isNone()) rows.begin(table, 1);
    });
    return wire::toJson(*document);
}

void useMaster(std::string_view tables) {
    // Position decides the type, 1 to 5, so the order matters. Each document picks its own tables
    // out of the same text.
    ASSERT_EQ(loadAll({documentOf<SSvBaseDataCategory1>(tables), documentOf<SSvBaseDataCategory2>(tables),
                  documentOf<SSvBaseDataCategory3>(tables), documentOf<SSvBaseDataCategory4>(tables),
                  documentOf<SSvBaseDataCategory5>(tables)}),
        5);
}

void useWholeMaster() {
    sandbox::Master master;
    std::vector<std::string> documents;
    for (auto* document : master.documents()) documents.push_back(wire::toJson(*document));
    ASSERT_EQ(loadAll(documents), 5);
}
