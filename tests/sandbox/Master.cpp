#include "sandbox/master/Master.h"

#include "common/RecordJson.h"
#include "engine/Clock.h"

#include <gtest/gtest.h>

TEST(Master, fillsEveryTable) {
    double t = Clock::realTime();
    sandbox::Master master;
    printf("made in %f\n", Clock::realTime() - t);
    for (auto* document : master.documents()) {
        t = Clock::realTime();
        std::string text = wire::toJson(*document);
        printf("%zu in %f\n", text.size(), Clock::realTime() - t);
        document->GetTable().each([&](const wire::Field& table) {
            EXPECT_FALSE(static_cast<const engine::ArrayBase*>(table.in(*document))->empty()) << table.name;
        });
    }
    ADD_FAILURE();
}
