#pragma once

#include "common/Ease.h"
#include "engine/engine.h"

#include <optional>

class GroupAlpha;

// Moves something of its node from one value to another, and is enabled for as long as that takes. A node may have
// several of a kind: they go by their animation names.
class TweenBase : public Component {
public:
    using EaseType = CustomEase::EaseType;
    // A tween that starts when this one ends. With its own name, a tween repeats itself.
    struct NextAnim {
        Handle<Node> mGo;  // the node of the next tween; if it is not set, both have the same node
        String mAninName;
    };

    String mAnimName;
    Array<NextAnim> mNextAnims;

    virtual void Play() = 0;  // goes on from where it is
    virtual void PlayFromStart() = 0;
    virtual void Rewind() = 0;                                        // runs back to the start from where it is
    void SetEndCb(const Callback<>& callback) { mEndCb = callback; }  // called once

    static TweenBase* Get(Node& node, const String& name);  // a tween of any kind, or nullptr

    void OnFrame() override;
    void OnDestroy() override { mEndCb = {}; }
    void CopyFrom(const Component& other) override;

protected:
    // One number of the value, such as the x of a position.
    struct Part {
        float from, to, duration, delay;
        EaseType ease;
    };
    void begin(const Part* parts, int count);
    void rest(const float* values, int count);
    virtual void write(const float* values) = 0;

private:
    void finish();
    static constexpr int kMostParts = 4;  // those of a colour
    CustomEase::EaseVal mParts[kMostParts];
    int mCount = 0;
    Callback<> mEndCb;
};

// A tween of one kind of value: a number, a Vec3 or a colour.
template <class Value>
class TweenOf : public TweenBase {
public:
    static constexpr int kCount = sizeof(Value) / sizeof(float);
    std::optional<Value> mFrom, mTo;  // without them, the value that the node had before it first moved
    Value mDelay = all(0);            // seconds, for each number of the value
    Value mDuration = all(.3f);       // seconds, for each number of the value
    EaseType mCurve[kCount];

    TweenOf() { std::fill_n(mCurve, kCount, EaseType::QuadInOut); }
    static Value all(float number);

    using Seconds = std::optional<float>;
    using Ease = std::optional<EaseType>;
    // Without a duration, delay or ease, those in mDuration, mDelay and mCurve hold.
    TweenOf& FromTo(const Value& from, const Value& to, Seconds duration = {}, Seconds delay = {}, Ease ease = {});
    TweenOf& To(const Value& to, Seconds duration = {}, Seconds delay = {}, Ease ease = {});
    void Play() override { To(endValue()); }
    void PlayFromStart() override { FromTo(startValue(), endValue()); }
    void Rewind() override { To(startValue()); }
    void PlayDelay(float delay) { To(endValue(), {}, delay); }
    void Init(const Value& value);                    // puts the node there, at rest
    const Value& toValue() const { return mTarget; }  // where the latest movement ends: not always at mTo

    virtual Value currentValue() const = 0;
    virtual void SetValue(const Value& value) = 0;
    void CopyFrom(const Component& other) override;

protected:
    void write(const float* values) final;

private:
    void RememberStart();
    Value startValue();
    Value endValue();
    std::optional<Value> mNow;  // the value that the tween has set last, even if others have changed the node since
    Value mTarget = all(0);
};

extern template class TweenOf<float>;
extern template class TweenOf<Vec3>;
extern template class TweenOf<Color>;

template <class Self, class Value>
class Tween : public TweenOf<Value> {
public:
    // The one of this name, or the first when no name is given.
    static Self* Get(Node& node, const String& name = {}) {
        for (Self* tween : node.GetComponents<Self>())
            if (name.empty() || tween->mAnimName == name) return tween;
        return nullptr;
    }
    // Makes a missing one, which rests at the first value.
    static Self& Get(Node& node, const String& name, const Value& from, const Value& to) {
        if (Self* found = Get(node, name)) return *found;
        Self* made = node.AddComponent<Self>();
        made->mAnimName = name;
        made->mFrom = from;
        made->mTo = to;
        if (node.activeInHierarchy()) made->Init(from);  // a node that is switched off keeps its value until it is moved
        return *made;
    }
};

class TweenPos : public Tween<TweenPos, Vec3> {
public:
    Vec3 currentValue() const override { return node().anchoredPosition3D(); }
    void SetValue(const Vec3& value) override { node().SetAnchoredPosition3D(value); }
};

// Turns a node by degrees about x, y and z. It doesn't take the shorter way.
class TweenRot : public Tween<TweenRot, Vec3> {
public:
    Vec3 currentValue() const override { return node().localEulerAngles(); }
    void SetValue(const Vec3& value) override { node().SetLocalEulerAngles(value); }
};

class TweenScale : public Tween<TweenScale, Vec3> {
public:
    Vec3 currentValue() const override { return node().localScale(); }
    void SetValue(const Vec3& value) override { node().SetLocalScale(value); }
};

// Fades a node with all that is below it.
class TweenAlpha : public Tween<TweenAlpha, float> {
public:
    TweenAlpha() {
        mFrom = 0;
        mTo = 1;
    }
    GroupAlpha& CanvasGroup() const;
    float currentValue() const override;
    void SetValue(const float& value) override;
};

// Fades a picture or text alone.
class TweenGraphicAlpha : public Tween<TweenGraphicAlpha, float> {
public:
    TweenGraphicAlpha() {
        mFrom = 0;
        mTo = 1;
    }
    float currentValue() const override;
    void SetValue(const float& value) override;
};

class TweenColor : public Tween<TweenColor, Color> {
public:
    Color currentValue() const override;
    void SetValue(const Color& value) override;
};

class TweenLightIntensity : public Tween<TweenLightIntensity, float> {
public:
    float currentValue() const override;
    void SetValue(const float& value) override;
};
