#pragma once

#include "engine/space/Motion.h"

namespace engine {

// A staged scene: for each of its nodes what it is, how it moves and when it is switched on.
class Timeline : public Object {
public:
    struct Span {
        float from = 0;  // seconds
        float to = 0;    // seconds; the first moment that is no longer in it
    };
    struct Track {
        String node;
        String kind = "";           // what the node is, such as "actor" or "camera"
        String target = "";         // the node that this one works on, if it does
        std::vector<float> values;  // settings: each kind has its own
        Ref<Motion> motion;         // moves the nodes below it; begins with the timeline
        std::vector<Span> spans;    // without any, the node is never switched
        float value(size_t index, float missing = 0) const { return index < values.size() ? values[index] : missing; }
    };
    float length = 0;
    std::vector<Track> tracks;

    static constexpr AssetKind kind = AssetKind::Motion;  // bundles keep it like one
    static Ref<Timeline> fromFile(std::string_view bytes);
    static Ref<Timeline> standIn() { return New<Timeline>(); }
    std::string toFile() const;
};

}  // namespace engine

// Shows a timeline on the children of its node. It has no clock: whoever plays it sets the time.
class TimelinePlayer : public Component {
public:
    void SetTimeline(const Ref<engine::Timeline>& timeline);  // looks for the nodes, so they must be there by now
    void Play();
    void Stop();  // everything stays as it is
    void SetTime(double time);

    bool isPlaying() const { return mIsPlaying; }
    double time() const { return mTime; }
    double duration() const { return mTimeline ? mTimeline->length : 0; }

private:
    Ref<engine::Timeline> mTimeline;
    std::vector<Handle<Node>> mNodes;  // one for each track
    double mTime = 0;
    bool mIsPlaying = false;
};
