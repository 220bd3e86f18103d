/*
 * Moves a node's position, rotation, scale, alpha, colour or light intensity over time. TweenOf
 * takes a value apart into its floats and hands them to TweenBase, which steps each one every
 * frame while the tween is enabled. The numbers come back through write(), which joins them and
 * sets them on the node. Once none of them moves, the tween switches itself off, calls its end
 * callback and starts the tweens listed in mNextAnims.
 */
#include "ui/Tween.h"

#include "engine/space/Camera.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"

#include <bit>

using CustomEase::EaseFunc::GetEq;

WIDGET(TweenPos)
WIDGET(TweenRot)
WIDGET(TweenScale)
WIDGET(TweenAlpha)
WIDGET(TweenGraphicAlpha)
WIDGET(TweenColor)

TweenBase* TweenBase::Get(Node& node, const String& name) {
    for (auto* tween : node.GetComponents<TweenBase>())
        if (tween->mAnimName == name) return tween;
    return nullptr;
}

// A new movement overwrites the parts of one still under way; the end callback stays set and waits
// for the new end. The count may not exceed kMostParts, the size of mParts.
void TweenBase::begin(const Part* parts, int count) {
    mCount = count;
    for (int i = 0; i < count; ++i) {
        const Part& part = parts[i];
        mParts[i].FromTo(part.from, part.to, part.duration, GetEq(part.ease));
        mParts[i].pause = part.delay;
    }
    SetEnabled(true);
}

void TweenBase::rest(const float* values, int count) {
    mCount = count;
    for (int i = 0; i < count; ++i) mParts[i].Init(values[i]);
}

// A tween ends in the first frame in which nothing changes. Step() says that a value moves even while it waits for its delay.
void TweenBase::OnFrame() {
    bool changed = false;
    float values[kMostParts];
    for (int i = 0; i < mCount; ++i) {
        // Stepped before the test: in `changed || Step()` the parts after the first moving one
        // would stand still.
        bool moves = mParts[i].Step();
        changed = changed || moves;
        values[i] = mParts[i].Get();
    }
    if (changed) write(values);
    else finish();
}

void TweenBase::finish() {
    // Switched off first, because the callback or a next tween may start this same tween again,
    // and that has to stay switched on.
    SetEnabled(false);
    std::exchange(mEndCb, {})();  // forgotten before it is called, since it may set the next one
    for (auto& anim : mNextAnims) {
        TweenBase* tween = anim.mAninName.empty() ? nullptr : Get(anim.mGo ? *anim.mGo : node(), anim.mAninName);
        if (tween) tween->PlayFromStart();
    }
}

// Takes over the settings only. The parts under way and the end callback are not copied.
void TweenBase::CopyFrom(const Component& other) {
    auto& from = static_cast<const TweenBase&>(other);
    mAnimName = from.mAnimName;
    mNextAnims = from.mNextAnims.copy();
}

namespace {

// One float for each number, so a Vec3 gives three. bit_cast needs equal sizes, so a Value may
// hold nothing but floats.
template <class Value>
using Numbers = std::array<float, sizeof(Value) / sizeof(float)>;

template <class Value>
Numbers<Value> numbers(const Value& value) {
    return std::bit_cast<Numbers<Value>>(value);
}

}  // namespace

template <class Value>
Value TweenOf<Value>::all(float number) {
    Numbers<Value> same;
    same.fill(number);
    return std::bit_cast<Value>(same);
}

// The start is the value that the node had before it first moved, unless somebody has set another one.
template <class Value>
void TweenOf<Value>::RememberStart() {
    if (!mFrom) mFrom = currentValue();
}

template <class Value>
Value TweenOf<Value>::startValue() {
    RememberStart();
    return *mFrom;
}

template <class Value>
Value TweenOf<Value>::endValue() {
    // A missing end is fixed here for good: a later change of mFrom doesn't move it.
    if (!mTo) mTo = startValue();
    return *mTo;
}

template <class Value>
void TweenOf<Value>::Init(const Value& value) {
    mNow = mTarget = value;
    SetValue(value);
    rest(numbers(value).data(), kCount);
}

template <class Value>
TweenOf<Value>& TweenOf<Value>::FromTo(const Value& from, const Value& to, Seconds duration, Seconds delay, Ease ease) {
    // Must come before SetValue(), or the start would be read from a node that has already been
    // changed.
    RememberStart();
    mNow = from;
    mTarget = to;
    // The node jumps to the start at once, even if a delay follows.
    SetValue(from);
    auto a = numbers(from);
    auto b = numbers(to);
    auto lasts = numbers(mDuration);
    auto waits = numbers(mDelay);
    Part parts[kCount];
    for (size_t i = 0; i < kCount; ++i)
        parts[i] = {a[i], b[i], duration.value_or(lasts[i]), delay.value_or(waits[i]), ease.value_or(mCurve[i])};
    begin(parts, kCount);
    return *this;
}

// An interrupted movement goes on from its last value but takes the full duration: a fade stopped
// at .4 needs as long for the way back as one from 1.
template <class Value>
TweenOf<Value>& TweenOf<Value>::To(const Value& to, Seconds duration, Seconds delay, Ease ease) {
    return FromTo(mNow ? *mNow : startValue(), to, duration, delay, ease);
}

template <class Value>
void TweenOf<Value>::write(const float* values) {
    Numbers<Value> now;
    std::copy_n(values, kCount, now.begin());
    mNow = std::bit_cast<Value>(now);
    SetValue(*mNow);
}

template <class Value>
void TweenOf<Value>::CopyFrom(const Component& other) {
    TweenBase::CopyFrom(other);
    auto& from = static_cast<const TweenOf&>(other);
    mFrom = from.mFrom;
    mTo = from.mTo;
    mDelay = from.mDelay;
    mDuration = from.mDuration;
    std::copy_n(from.mCurve, kCount, mCurve);
}

// The members are defined in this file alone, so another kind of value needs a line here and an
// extern one in the header.
template class TweenOf<float>;
template class TweenOf<Vec3>;
template class TweenOf<Color>;

GroupAlpha& TweenAlpha::CanvasGroup() const { return *node().GetOrAddComponent<GroupAlpha>(); }
float TweenAlpha::currentValue() const { return CanvasGroup().alpha(); }
void TweenAlpha::SetValue(const float& value) { CanvasGroup().SetAlpha(value); }

Color TweenColor::currentValue() const {
    auto* graphic = node().GetComponent<Graphic>();
    return graphic ? graphic->color() : Color();
}

void TweenColor::SetValue(const Color& value) {
    if (auto* graphic = node().GetComponent<Graphic>()) graphic->SetColor(value);
}

float TweenGraphicAlpha::currentValue() const {
    auto* graphic = node().GetComponent<Graphic>();
    return graphic ? graphic->color().a : 0;
}

void TweenGraphicAlpha::SetValue(const float& value) {
    auto* graphic = node().GetComponent<Graphic>();
    if (!graphic) return;
    // Read anew each time, so that a change of red, green or blue by others survives the fade.
    Color color = graphic->color();
    graphic->SetColor({color.r, color.g, color.b, value});
}

float TweenLightIntensity::currentValue() const { return node().GetOrAddComponent<Light>()->intensity; }
void TweenLightIntensity::SetValue(const float& value) { node().GetOrAddComponent<Light>()->intensity = value; }
