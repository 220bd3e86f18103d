#include "sandbox/master/Master.h"

#include "common/RecordJson.h"
#include "engine/Clock.h"

#include <gtest/gtest.h>

TEST(Master, fillsEveryTable) {
    double t = engine::Clock::realTime();
    sandbox::Master master;
    printf("made in %f\n", engine::Clock::realTime() - t);
    for (auto* document : master.documents()) {
        t = engine::Clock::realTime();
        std::string text = wire::toJson(*document);
        printf("%zu in %f\n", text.size(), engine::Clock::realTime() - t);
        document->GetTable().each([&](const wire::Field& table) {
            EXPECT_FALSE(static_cast<const engine::ArrayBase*>(table.in(*document))->empty()) << table.name;
        });
    }
    ADD_FAILURE();
}
