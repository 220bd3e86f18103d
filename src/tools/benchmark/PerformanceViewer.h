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

    std::vector<Tally> mInitial, mCurrent;  // a tally of each kind: when the viewer began, and now
    size_t mCountIndex = 0;                 // the kind that is counted next
    float mCountTimer = 1;                  // seconds since the last count; so many that the first frame counts
    float mAverageDeltaTime = 0;
    // In MB: what is in use on the heap, how much memory the whole game takes up, and the size of the heap.
    int64_t mAllocated = 0, mReserved = 0, mHeap = 0;
};

}  // namespace RORUR::Benchmark
