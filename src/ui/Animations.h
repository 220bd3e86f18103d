#pragma once

#include "engine/Bundle.h"
#include "engine/engine.h"
#include "engine/ui/Animator.h"

class Toggle;
class TweenBase;

// A clip from a bundle. Its file has a line for each of: "length 2", "loops", "event 1.5 Method argument", and the tracks
// "scale", "turn" and "alpha", whose values are spread evenly over the length.
class KeyedClip : public Clip {
public:
    static constexpr engine::AssetKind kind = engine::AssetKind::Data;
    static Ref<KeyedClip> fromFile(std::string_view bytes);
    static Ref<KeyedClip> standIn() { return nullptr; }  // none: the animator keeps the clip that it has
};

// Swaps clips of the animator on its node for one from a bundle; the animator waits meanwhile.
class AsyncAnimator : public Component {
public:
    static AsyncAnimator* Get(Animator* animator);
    // The clip at `path` replaces those whose names contain `partOfName`. `loaded` gets the clip, or none if there is no such
    // file. Nothing happens when the path is the same as the last time.
    void Load(const String& path, const String& partOfName, bool unloadPrevious = false, const Callback<Ref<Clip>>& loaded = {});
    void UnLoad();
    bool IsLoading() const { return mIsLoading; }

private:
    void apply(const String& partOfName, const Callback<Ref<Clip>>& loaded);
    String mPath;  // loaded last; UnLoad() and an empty path leave it, as the animator keeps the clip
    bool mIsLoading = false;
    int mRequest = 0;  // the number of the latest Load(): the clip of an earlier one comes too late
};

// Keeps copies of an animated widget in step. Only a hidden copy, the master, still moves by itself. Each frame, mUpdateCbs makes
// all others look like the master.
class AnimationSync : public Component {
public:
    Callback<Component&, Component&> mUpdateCbs;  // gets the master and one of the copies
    template <class T>
    T& Register(T& copy) {  // returns the master
        if (!mMaster) mMaster = hiddenCopy(copy.node()).template GetComponent<T>();
        add(copy);
        return static_cast<T&>(*mMaster);
    }
    void OnLateFrame() override;

private:
    Node& hiddenCopy(const Node& of);
    void add(Component& copy);
    Handle<Component> mMaster;
    std::vector<Handle<Component>> mCopies;
};

// Calls back each time its node is switched on.
class ObjectEventOnEnable : public Component {
public:
    void SetCallBack(const Callback<>& callback) { m_callback = callback; }
    void OnEnable() override { m_callback(); }

protected:
    Callback<> m_callback;
};

// Once m_change_status is TRIGGER_ON, calls back twice: when an animation switches the node on, and when it switches it off.
class TimelineEventOnEnable : public ObjectEventOnEnable {
public:
    enum TRIGGER_STATUS { UNCHANGE, TRIGGER_ON, TRIGGER_OFF };
    TRIGGER_STATUS m_change_status = UNCHANGE;               // what the next call tells; with UNCHANGE there is none
    float m_value = 1;                                       // what the callback of SetValueCallBack() gets
    void SetSwitchCallBack(const Callback<bool>& callback);  // gets whether the node is switched on
    void SetValueCallBack(const Callback<float>& callback);  // called only when it is switched on
    void OnEnable() override { CallBackThenSet(TRIGGER_OFF); }
    void OnDisable() override { CallBackThenSet(UNCHANGE); }

private:
    void CallBackThenSet(TRIGGER_STATUS next);  // sets m_change_status for the call after this one
};

// Puts its node into a first pose, and removes itself.
class TweenInit : public Component {
public:
    Vec3 mPos = {0, 0, 0}, mScale = {1, 1, 1};
    float mAlpha = 1;
    void OnStart() override;
};

// Plays tweens forth and back with a toggle.
class ToggleTweenPlayer : public Component {
public:
    std::vector<Handle<TweenBase>> mTweens;
    void Follow(Toggle& toggle);
    void UpdateState(bool isOn);
};

// Sounds that a clip calls for by the event "SoundSet".
class TrgSound : public Component {
public:
    enum SoundTrg : int { Non, Rize, Victory };
    static void SoundSet(SoundTrg trgid);
    bool OnMessage(const String& method, const String& argument) override;
};
