/*
 * Measures frame rate and memory, and tallies what the node trees hold. OnStart counts every kind
 * once as a baseline; OnFrame then recounts one kind about every half second, in turn, so a round
 * of the eight kinds takes some four seconds. OnGUI shows how far the counts have moved from the
 * baseline. kCounters, mInitial, mCurrent and mCountIndex share one numbering, so a kind has the
 * same index in all of them.
 */
#include "tools/benchmark/PerformanceViewer.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Sound.h"
#include "engine/space/Mesh.h"
#include "engine/space/Motion.h"
#include "framework/NativePlugin.h"
#include "tools/debug/FitGUI.h"

#include <malloc.h>
#include <unordered_set>

namespace RORUR::Benchmark {
namespace {

namespace FitGUI = Common::FitGUI;
using Tally = PerformanceViewer::Tally;

constexpr float kSmoothing = .1f;  // the weight of the latest frame in the average
constexpr float kRefresh = .5f;    // seconds between two counts
constexpr float kFullRate = 60;    // frames a second that fill the bar
constexpr int64_t kKilobyte = 1024, kMegabyte = 1024 * 1024;
constexpr int kBytesPerPixel = 4;
constexpr int64_t kLeastInMegabytes = 11 * kMegabyte;  // smaller sizes are shown in kilobytes

// Counts each thing once, however many use it.
struct Census {
    std::unordered_set<const void*> seen;
    Tally tally;
    void add(const void* thing, size_t bytes) {
        // Null is passed over here, so callers can hand in the result of a failed dynamic_cast
        // unchecked.
        if (!thing || !seen.insert(thing).second) return;
        tally.count += 1;
        tally.bytes += int64_t(bytes);
    }
};

// Counts the component if it is a T.
template <class T>
void countAll(Component& component, Census& census) {
    census.add(dynamic_cast<T*>(&component), sizeof(T));
}

Array<Ref<Material>> materialsOf(Component& component) {
    auto* renderer = dynamic_cast<MeshRenderer*>(&component);
    return renderer ? renderer->materials.where([](auto& material) { return bool(material); }) : nullptr;
}

void countRenderer(Component& component, Census& census) {
    auto* renderer = dynamic_cast<MeshRenderer*>(&component);
    if (renderer && renderer->running() && renderer->isSeen) census.add(renderer, sizeof(MeshRenderer));
}

void countTextures(Component& component, Census& census) {
    // The size is an estimate of four bytes a pixel, whatever the format: a picture of 512 by 512
    // counts as 1 MB.
    for (auto& material : materialsOf(component))
        for (auto& picture : material->look().pictures)
            if (picture) census.add(picture.get(), size_t(picture->width() * picture->height() * kBytesPerPixel));
}

void countMesh(Component& component, Census& census) {
    auto* renderer = dynamic_cast<MeshRenderer*>(&component);
    if (auto* mesh = renderer ? renderer->mesh.get() : nullptr)
        census.add(mesh, mesh->vertices.size() * sizeof(engine::Mesh::Vertex) + mesh->indices.size() * sizeof(uint32_t));
}

void countMaterials(Component& component, Census& census) {
    for (auto& material : materialsOf(component)) census.add(material.get(), sizeof(Material));
}

// The order matters: OnGUI shows the first row without a size, so ActiveRenderer has to stay on
// top.
constexpr struct {
    const char* name;
    void (*count)(Component&, Census&);  // none: the nodes themselves
} kCounters[] = {
    {"ActiveRenderer", countRenderer},
    {"Texture", countTextures},
    {"Mesh", countMesh},
    {"MotionPlayer", countAll<MotionPlayer>},
    {"Material", countMaterials},
    {"SoundSource", countAll<SoundSource>},
    {"Node", nullptr},
    {"Component", countAll<Component>},
};

void walk(Node& node, size_t counter, Census& census) {
    // The row without a function must be caught here, before the loop would call through its null
    // pointer.
    if (!kCounters[counter].count) census.add(&node, sizeof(Node));
    else
        for (auto& component : node.components()) kCounters[counter].count(*component, census);
    for (auto& child : node.children()) walk(*child, counter, census);
}

Tally count(size_t counter) {
    Census census;
    for (Node* root : {Node::SceneRoot(), Node::KeptRoot()}) walk(*root, counter, census);
    return census.tally;
}

Color fromBlueToRed(float share) { return {share, 0, 1 - share, 1}; }

}  // namespace

// The division drops fractions: 10 MB reads "10240kb", and 11.9 MB reads "11mb". Growth can be
// negative when things have gone; it then stays below the limit and is shown in kilobytes, however
// large the loss.
String PerformanceViewer::counterText(std::string_view name, Tally grown) {
    bool isLarge = grown.bytes >= kLeastInMegabytes;
    return Format::text(
        "{0}:{1}:({2}{3})", name, grown.count, grown.bytes / (isLarge ? kMegabyte : kKilobyte), isLarge ? "mb" : "kb");
}

void PerformanceViewer::OnStart() {
    for (size_t counter = 0; counter < std::size(kCounters); ++counter) mInitial.push_back(count(counter));
    // Until a kind gets its first recount, its growth shows as 0. The copy also gives mCurrent the
    // length that OnFrame indexes into.
    mCurrent = mInitial;
}

// A count walks everything, so only one is made at a time.
void PerformanceViewer::OnFrame() {
    // Runs on every frame, before the early return below. After an average of 20 ms, a frame of 30
    // ms moves it to 21 ms.
    mAverageDeltaTime += (Clock::unscaledDeltaTime() - mAverageDeltaTime) * kSmoothing;
    mCountTimer += Clock::unscaledDeltaTime();
    if (mCountTimer < kRefresh) return;
    mCountTimer = 0;
    mCurrent[mCountIndex] = count(mCountIndex);
    mCountIndex = (mCountIndex + 1) % std::size(kCounters);

    // Large blocks (hblkhd) lie beside the arena. The type needs its "struct", since a function has the same name.
    struct mallinfo2 heap = mallinfo2();
    // With 20 MB used of a 30 MB arena and 10 MB in large blocks, mAllocated is 30 and mHeap 40.
    mAllocated = int64_t(heap.uordblks + heap.hblkhd) / kMegabyte;
    mHeap = int64_t(heap.arena + heap.hblkhd) / kMegabyte;
    int kilobytes = Common::NativePlugin::Memory::UseMemory();
    // kKilobyte is 64 bits wide, which keeps the product from overflowing an int at 2 GB.
    mReserved = std::max<int64_t>(kilobytes * kKilobyte / kMegabyte, 1);  // never 0, since the bar divides by it
}

String PerformanceViewer::rate() const { return Format::text("FPS:{0:0.0}({1:0.0}ms)", fps(), mAverageDeltaTime * 1000); }

void PerformanceViewer::OnGUI() const {
    float used = float(mAllocated) / float(mReserved);
    // Capped so that rates above 60 don't overfill the bar. At 30 frames a second it is half full,
    // in an even mix of blue and red; this bar reddens as it empties, the memory bar as it fills.
    float speed = std::min(fps() / kFullRate, 1.f);
    FitGUI::Bar(speed, fromBlueToRed(1 - speed), rate());
    FitGUI::Bar(used, fromBlueToRed(used), Format::text("{0}MB", mReserved));
    String text = Format::text("Total:{0}/{1}mb\nHeap:{0}/{2}mb\n-------------------", mAllocated, mReserved, mHeap);
    for (size_t i = 0; i < mCurrent.size(); ++i) {
        Tally grown = {mCurrent[i].count - mInitial[i].count, mCurrent[i].bytes - mInitial[i].bytes};
        bool hasSize = i > 0;  // the first counter, of all that is seen, has none
        const char* name = kCounters[i].name;
        text += "\n" + (hasSize ? counterText(name, grown) : Format::text("{0}::{1}", name, grown.count));
    }
    FitGUI::Label(text);
}

String PerformanceViewer::OutputLog() const {
    return Format::text("FPS:{0:0.0}\nCPU:{1:0.0}ms\nUsedMemory:{2}mb\nReservedMemory:{3}mb\n", fps(), mAverageDeltaTime * 1000,
        mAllocated, mReserved);
}

}  // namespace RORUR::Benchmark
