/*
 * Turns a timeline into bytes and back, and plays one on the nodes below the player's own.
 * SetTimeline() pairs tracks with nodes, Play() starts at 0, and each later SetTime() samples the
 * motions and switches nodes by their spans until Stop().
 */
#include "engine/space/Timeline.h"

#include "engine/space/File.h"

#include <algorithm>

namespace engine {

constexpr std::string_view kTimelineBegin = "palvo timeline 1\n";

std::string Timeline::toFile() const {
    file::Writer out;
    out << length << uint32_t(tracks.size());
    for (auto& track : tracks) {
        // fromFile() reads these fields in the same order, so a change here needs the same change
        // there.
        out << track.node << track.kind << track.target;
        out.list(track.values).list(track.spans);
        std::string motion = track.motion ? track.motion->toFile() : "";
        out.list(std::vector<char>(motion.begin(), motion.end()));
    }
    return out.finish(kTimelineBegin);
}

Ref<Timeline> Timeline::fromFile(std::string_view bytes) {
    file::Reader in(bytes, kTimelineBegin);
    auto made = New<Timeline>();
    in >> made->length;
    in.check(made->length >= 0);
    for (uint32_t left = in.count(); left && in.good(); --left) {
        Track& track = made->tracks.emplace_back();
        std::vector<char> motion;
        in >> track.node >> track.kind >> track.target;
        in.list(track.values).list(track.spans).list(motion);
        // A track without motion is written as an empty list, so its motion stays null here.
        if (motion.empty()) continue;
        track.motion = Motion::fromFile({motion.data(), motion.size()});
        in.check(bool(track.motion));
    }
    return in.whole() ? made : nullptr;
}

}  // namespace engine

void TimelinePlayer::SetTimeline(const Ref<engine::Timeline>& timeline) {
    mTimeline = timeline;
    mNodes.clear();
    // A node that isn't found still gets an entry, since SetTime() pairs mNodes with the tracks by
    // index.
    for (auto& track : timeline->tracks) mNodes.push_back(node().Find(track.node));
}

void TimelinePlayer::Play() {
    mIsPlaying = bool(mTimeline);
    SetTime(0);
}

void TimelinePlayer::Stop() { mIsPlaying = false; }

void TimelinePlayer::SetTime(double time) {
    // With calls at 0.99 and 1.02, a span from 1.00 to 1.01 is on at 1.02, because 0.99 lies
    // before its start; the next call switches it off.
    double before = std::exchange(mTime, time);
    if (!mIsPlaying) return;
    for (size_t i = 0; i < mNodes.size(); ++i) {
        auto& track = mTimeline->tracks[i];
        Node* node = mNodes[i].get();
        if (!node) continue;
        if (track.motion) node->GetOrAddComponent<MotionPlayer>()->Sample(*track.motion, float(time));
        if (track.spans.empty()) continue;
        // A span that is shorter than a frame is on for one frame all the same.
        node->SetActive(std::ranges::any_of(
            track.spans, [&](auto& span) { return span.from <= time && (time < span.to || before < span.from); }));
    }
}
