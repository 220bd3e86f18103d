#include "common/RecordBinary.h"
#include "matchcore/Check.h"
#include "tests/matchcore/Matches.h"

#include "engine/engine.h"

#include <gtest/gtest.h>

#include <random>

using namespace Palvo::HttpRequest;

// What a broken reply leads to: it can't be read, it is refused, or the match plays to its end all the same.
TEST(Hostile, brokenRepliesAreRefusedOrPlayedToTheirEnd) {
    MatchToShow shown = simulate(3);

    // Only the steps are damaged, up to the first stoppage after the thirtieth.
    auto& history = shown.match.work->history;
    int end = 30;
    while (history[end]->matchContext->outofplayInfo->outofplayID < 0) ++end;
    history.resize(end + 1);
    shown.match.work->plan = {};
    std::string whole = wire::toBinary(*shown.match.work);

    std::mt19937 dice(1);
    int unread = 0, refused = 0, played = 0;
    for (int i = 0; i < 200; ++i) {
        std::string bytes = whole;
        for (int n = 1 + i % 3; n--;) bytes[dice() % bytes.size()] = char(dice());
        if (i % 10 == 0) bytes.resize(dice() % bytes.size());

        auto work = New<SMpMatchWork>();
        try {
            wire::readBinary(bytes, *work);
        } catch (const std::exception&) {
            ++unread;
            continue;
        }

        if (CheckReplay(shown.header.get(), work.get())) {
            ++refused;
            continue;
        }

        ++played;
        HistoryDataLoader::CacheSMpHistory(work->history);
        shown.match.work = work;
        NotingCore core(shown);
        core.playToTheEnd();
        EXPECT_TRUE(core.m_palvo_match_end) << i;
    }

    EXPECT_GT(std::min({unread, refused, played}), 0);
}
