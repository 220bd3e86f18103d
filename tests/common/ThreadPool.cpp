/*
 * Checks that results built on worker threads arrive whole, that nobody waits for ever when a job
 * throws or the pool stops, and that nothing stays alive afterwards. The fixture starts a pool for
 * each test and stops it at the end.
 */
#include "common/ThreadPool.h"
#include "engine/Array.h"
#include "engine/Loop.h"
#include "tests/Log.h"

#include <gtest/gtest.h>

#include <semaphore>
#include <thread>

using RORUR::Thread::ThreadPool;

namespace {

void waitForAll() {
    while (!ThreadPool::IsProcessDone()) std::this_thread::yield();
    engine::Loop::frame(0);
}

struct Workers : testing::Test {
    Workers() {
        Node::Create("pool")->AddComponent<ThreadPool>();
        engine::Loop::frame(0);
    }
    ~Workers() override { ThreadPool::Stop(); }
};

// A tree of height 5 has 1 + 3 + 9 + 27 + 81 + 243 = 364 objects, so twenty jobs create and count
// references to many at once.
struct Tree : Object {
    Array<Ref<Tree>> branches;
    static Ref<Tree> grow(int height) {
        auto tree = New<Tree>();
        for (int i = 0; i < 3 && height; ++i) tree->branches.add(grow(height - 1));
        return tree;
    }
};

}  // namespace

TEST_F(Workers, handOverWhatTheyBuildWhole) {
    // The results live in the inner block, so they are released before the second count.
    int64_t before = engine::liveObjects();
    {
        std::vector<RORUR::Thread::AsyncResult<Ref<Tree>>> results;
        for (int i = 0; i < 20; ++i) results.push_back(ThreadPool::Invoke([] { return Tree::grow(5); }));
        waitForAll();
        for (auto& r : results) EXPECT_EQ(r.result()->branches.last()->branches.size(), 3);
    }
    EXPECT_EQ(engine::liveObjects(), before);
}

TEST_F(Workers, failInsteadOfLeavingAnybodyWaiting) {
    expectError("torn file");
    auto thrown = ThreadPool::Invoke([]() -> String { throw std::runtime_error("torn file"); });
    auto done = ThreadPool::Invoke([] {});
    waitForAll();
    EXPECT_TRUE(thrown.isCompleted() && thrown.isFailed() && thrown.result().isNone());
    // A job that returns nothing reports true once it is done.
    EXPECT_TRUE(done.isCompleted() && !done.isFailed() && done.result());

    // Four are at work, the fifth waits: it is dropped, they end.
    std::counting_semaphore<4> begun(0), go(0);
    std::vector<RORUR::Thread::AsyncResult<bool>> all;
    for (int i = 0; i < 4; ++i)
        all.push_back(ThreadPool::Invoke([&] {
            begun.release();
            go.acquire();
        }));
    // Waits until all four jobs run, so that the fifth finds no free worker.
    for (int i = 0; i < 4; ++i) begun.acquire();

    all.push_back(ThreadPool::Invoke([] {}));
    EXPECT_FALSE(all[4].isCompleted());

    // Must precede Stop, or the four would still be blocked in acquire.
    go.release(4);
    ThreadPool::Stop();
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(all[size_t(i)].result());
    EXPECT_TRUE(all[4].isCompleted());
    EXPECT_TRUE(ThreadPool::Invoke([] {}).isFailed());
}
