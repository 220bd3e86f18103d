#include "engine/ui/Animator.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"

#include <cmath>

WIDGET(Animator)

namespace {

constexpr float kStandInLength = .1f;

std::vector<Animator*> gRunning;

Ref<Clip> standInClip(const String& name, Array<Clip::Event> events) {
    auto clip = New<Clip>();
    clip->name = name;
    clip->length = kStandInLength;
    clip->events = events;
    return clip;
}

void fade(Node& node, float alpha) {
    if (auto* group = node.GetComponent<GroupAlpha>()) group->SetAlpha(alpha);
}

// By these triggers a control tells its state. They play no clip.
bool isLook(const String& name) { return name == "Normal" || name == "Highlighted" || name == "Pressed" || name == "Disabled"; }

}  // namespace

Ref<Clip> AnimatorController::find(const String& name) const {
    for (auto& state : states)
        if (state->name == name) return state;
    bool hasClip = !name.empty() && !isLook(name);  // the name is empty while an animator has no state yet
    if (!acceptsAnyName || !hasClip) return nullptr;
    auto clip = standInClip(name, {{kStandInLength, "OnAnimationEvent", "0"}});
    if (name.contains("fade_in")) clip->pose = [](Node& node, float share) { fade(node, share); };
    if (name.contains("fade_out")) clip->pose = [](Node& node, float share) { fade(node, 1 - share); };
    return clip;
}

Ref<AnimatorController> AnimatorController::standIn() {
    auto made = New<AnimatorController>();
    auto in = standInClip("In", {{kStandInLength, "AnimInEnd"}});
    in->pose = [](Node& node, float share) { fade(node, share); };
    auto out = standInClip("Out", {{kStandInLength, "AnimOutEnd"}, {kStandInLength, "OnAnimationEvent", "0"}});
    out->pose = [](Node& node, float share) { fade(node, 1 - share); };
    made->states = {in, out};
    String anyState;  // none
    made->moves = {{anyState, "MenuOut", "Out"}};
    made->acceptsAnyName = true;
    return made;
}

void Animator::SetController(const Ref<AnimatorController>& controller) {
    mController = controller;
    mState = nullptr;
}

const Clip& Animator::playing() const {
    for (auto& replaced : mOverrides)
        if (mState->name.contains(replaced.key)) return *replaced.value;
    return *mState;
}

void Animator::OverrideClip(const String& partOfName, const Ref<Clip>& clip) { mOverrides[partOfName] = clip; }

Animator::StateInfo Animator::state() const {
    if (!mState) return {};
    const Clip& clip = playing();
    return {mState->name, clip.length, clip.length > 0 ? mTime / clip.length : 1};
}

void Animator::enter(const Ref<Clip>& state) {
    if (mState) onStateExit(*this, this->state());
    mState = state;
    mTime = 0;
    mBegins = true;
    onStateEnter(*this, this->state());
}

void Animator::Play(const String& state, float normalizedTime) {
    Ref<Clip> next = mController ? mController->find(state) : nullptr;
    if (!next) return;
    enter(next);
    mTime = normalizedTime * playing().length;
}

void Animator::follow() {
    auto begin = [this](const String& to) {
        if (Ref<Clip> next = mController->find(to)) enter(next);
    };

    for (auto& move : mController->moves) {
        if (move.from && move.from != mState->name) continue;
        bool isTriggered = move.parameter && mTriggers.remove(move.parameter);  // a trigger is used up
        // A move into the state that is playing would begin it anew in each frame.
        bool isOn = move.parameter && GetBool(move.parameter) && move.to != mState->name;
        bool isOver = !move.parameter && mTime >= playing().length;
        if (isTriggered || isOn || isOver) return begin(move.to);
    }

    if (!mController->acceptsAnyName || mTriggers.empty()) return;
    String name = mTriggers.first();
    mTriggers.removeAt(0);
    begin(name);
}

// Poses the node, and calls what lies after `from` up to `to`.
void Animator::run(float from, float to) {
    const Clip& clip = playing();
    Ref<Clip> kept = const_cast<Clip*>(&clip);  // a method that the clip calls may make the animator drop the clip
    clip.pose(node(), clip.length > 0 ? std::fmin(to / clip.length, 1.0f) : 1.0f);
    for (auto& event : clip.events) {
        if (event.time <= from || event.time > to) continue;
        for (auto& c : std::vector(node().components()))  // a copy: the method may add components
            if (!c->isGone()) engine::guarded([&] { c->OnMessage(event.method, event.argument); });
    }
}

void Animator::Update(float seconds) {
    constexpr float kBeforeStart = -1;  // so that events at 0 are called, too
    if (!mController || mController->states.empty()) return;
    if (!mState) enter(mController->states.first());
    follow();

    bool begins = std::exchange(mBegins, false);
    float from = begins ? kBeforeStart : mTime;
    float length = playing().length;
    mTime += seconds * mSpeed;

    // A clip that loops runs to its end, and then on from its start.
    if (playing().loops && length > 0 && mTime > length) {
        run(from, length);
        if (!mState) return;  // a method that the clip has called switched the node off
        from = kBeforeStart;
        mTime = std::fmod(mTime, length);
    }

    run(from, mTime);
    if (!isGone()) onStateUpdate(*this, state());  // a method may have destroyed the node
}

void Animator::OnEnable() { gRunning.push_back(this); }

// When its node was switched off, the animator begins anew. When only the animator was, it goes on where it stopped.
void Animator::OnDisable() {
    std::erase(gRunning, this);
    if (!enabled()) return;
    mState = nullptr;
    mTriggers.clear();
}

void Animator::CopyFrom(const Component& other) {
    auto& from = static_cast<const Animator&>(other);
    mController = from.mController;
    mSpeed = from.mSpeed;
}

void Animator::advance(float seconds) {
    // A copy, since animators may come and go meanwhile. The handles tell which have gone.
    std::vector<Handle<Animator>> all(gRunning.begin(), gRunning.end());
    for (auto& animator : all)
        if (animator && animator->running()) engine::guarded([&] { animator->Update(seconds); });
}
