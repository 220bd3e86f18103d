#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "engine/Component.h"
#include "engine/Map.h"

// A movement of a node, and the methods of its components that it calls on the way.
class Clip : public Object {
public:
    struct Event {
        float time;
        String method, argument;
    };
    String name;
    float length = 0;
    bool loops = false;
    Array<Event> events;          // in the order of their times
    Callback<Node&, float> pose;  // poses the node as it is after this share of the clip
};

// The states that an animator can be in, and what leads from one to another.
class AnimatorController : public Object {
public:
    struct Move {
        // Without `from`, the move leads out of any state; without `parameter`, it is taken when the clip ends.
        String from, parameter, to;
    };
    Array<Ref<Clip>> states;  // a state is the clip that it plays; an animator begins in the first one
    Array<Move> moves;
    bool acceptsAnyName = false;  // a trigger without a move plays a short clip that ends in OnAnimationEvent(0)

    Ref<Clip> find(const String& name) const;
    // The controller of a view without drawn animations. It fades in by "In", which ends in AnimInEnd. "MenuOut", set as a bool or
    // as a trigger, fades it out by "Out", which ends in AnimOutEnd and OnAnimationEvent(0).
    static Ref<AnimatorController> standIn();
};

// Plays the states of its controller, and tells the components of its node by OnMessage what a clip calls.
class Animator : public Component {
public:
    struct StateInfo {
        String name;
        float length = 0, normalizedTime = 0;
    };
    Callback<Animator&, const StateInfo&> onStateEnter, onStateUpdate, onStateExit;

    const Ref<AnimatorController>& controller() const { return mController; }
    void SetController(const Ref<AnimatorController>& controller);
    float speed() const { return mSpeed; }
    void SetSpeed(float speed) { mSpeed = speed; }
    float parameter(const String& name) const { return mParameters.get(name); }
    bool GetBool(const String& name) const { return parameter(name) != 0; }
    void SetBool(const String& name, bool on) { mParameters[name] = on; }
    void SetFloat(const String& name, float value) { mParameters[name] = value; }
    void SetTrigger(const String& name) { mTriggers.add(name); }  // stays set until a move uses it
    // Begins at this share of the clip. The next Update() also calls what the clip calls before that.
    void Play(const String& state, float normalizedTime = 0);
    void Update(float seconds);  // plays on by so much; advance() calls it in each frame
    StateInfo state() const;
    // Plays another clip wherever the name of the usual one contains this part.
    void OverrideClip(const String& partOfName, const Ref<Clip>& clip);

    void OnEnable() override;
    void OnDisable() override;
    void CopyFrom(const Component& other) override;
    static void advance(float seconds);  // moves on all animators; the frame loop calls it

private:
    void enter(const Ref<Clip>& state);
    void follow();  // takes a move that leads out of the state, if one is due
    void run(float from, float to);
    const Clip& playing() const;

    Ref<AnimatorController> mController;
    Ref<Clip> mState;
    Map<String, float> mParameters;
    Array<String> mTriggers;
    Map<String, Ref<Clip>> mOverrides;
    float mSpeed = 1, mTime = 0;
    bool mBegins = false;  // its state has just been entered
};
