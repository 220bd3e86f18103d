#pragma once

#include "engine/Node.h"

namespace RORUR::Benchmark {

// How fast the frames are, how much memory is used, and how many things of each kind have come since it began.
class PerformanceViewer : public Component {
public:
    struct Tally {
        int64_t count = 0, bytes = 0;
    };
    static String counterText(std::string_view name, Tally grown);

    void OnStart() override;
    void OnFrame() override;
    void OnGUI() const;
    String rate() const;  // "FPS:30.0(33.3ms)"
    String OutputLog() const;

private:
    float fps() const { return mAverageDeltaTime > 0 ? 1 / mAverageDeltaTime : 60; }

    std::vector<Tally> mInitial, mCurrent;
    size_t mCountIndex = 0;
    float mCountTimer = 1, mAverageDeltaTime = 0;
    int64_t mAllocated = 0, mReserved = 0, mHeap = 0;  // MB
};

}  // namespace RORUR::Benchmark
