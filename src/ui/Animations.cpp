/*
 * Holds the pieces that move nodes: keyed clips read from text, their loading into an animator,
 * and small components that react to timelines, toggles and messages. AsyncAnimator::Load switches
 * the animator off while the bundle is fetched; apply then puts the clip in and starts the current
 * state anew. KeyedClip::fromFile makes a clip whose pose function reads its tracks through
 * valueAt. The other components work independently of this path.
 */
#include "ui/Animations.h"

#include "engine/Format.h"
#include "engine/ui/Selectable.h"
#include "framework/ab/Manager.h"
#include "ui/Sound.h"
#include "ui/Tween.h"

using RORUR::Ab::Manager;

// The keys lie at equal distances. With {0, 10, 20} and a share of .75 the place is 1.5, halfway
// between the second and third key, which gives 15. At share 1 both neighbours are the last key.
// The track must not be empty; the pose function checks that before it calls.
static float valueAt(const Array<float>& track, float share) {
    float place = std::clamp(share, 0.f, 1.f) * float(track.size() - 1);
    int before = int(place);
    int after = std::min(before + 1, track.size() - 1);
    return std::lerp(track[before], track[after], place - std::floor(place));
}

Ref<KeyedClip> KeyedClip::fromFile(std::string_view bytes) {
    auto clip = New<KeyedClip>();
    Map<String, Array<float>> rows;
    clip->events = Array<Event>(0);

    for (auto& line : String(bytes).split("\n")) {
        auto words = line.trim().split(" ");
        if (words.empty()) continue;
        Array<float> numbers(0);
        for (auto& word : words) {
            auto number = Format::toReal(word);
            if (number && std::isfinite(float(*number))) numbers.add(float(*number));
        }
        if (words[0] == "event" && !numbers.empty()) clip->events.add({numbers[0], words.get(2), words.get(3)});
        // A repeated row replaces the earlier one, whereas events add up.
        rows[words[0]] = numbers;
    }

    clip->length = rows.get("length").get(0);
    clip->loops = bool(rows.get("loops"));  // a line without numbers: all that counts is that it is there
    // Without a positive length there is no clip, as when the line is missing.
    if (clip->length <= 0) return nullptr;

    // The tracks are captured by value because the rows end with this function. A property without
    // a track is left as it is.
    clip->pose =
        unbound([scale = rows.get("scale"), turn = rows.get("turn"), alpha = rows.get("alpha")](Node& node, float share) {
            if (!scale.empty()) node.SetLocalScale(Vec3(1, 1, 1) * valueAt(scale, share));
            if (!turn.empty()) node.SetLocalEulerAngles({0, 0, valueAt(turn, share)});
            if (!alpha.empty()) node.GetOrAddComponent<GroupAlpha>()->SetAlpha(valueAt(alpha, share));
        });

    return clip;
}

AsyncAnimator* AsyncAnimator::Get(Animator* animator) {
    return animator ? animator->node().GetOrAddComponent<AsyncAnimator>() : nullptr;
}

void AsyncAnimator::Load(const String& path, const String& partOfName, bool unloadPrevious, const Callback<Ref<Clip>>& loaded) {
    if (path == mPath) return;
    // Must come before mPath changes, since UnLoad releases the file that mPath names.
    if (unloadPrevious) UnLoad();
    auto* animator = node().GetComponent<Animator>();
    int request = ++mRequest;

    // An earlier clip may still be on its way. It isn't wanted any more, so the animator need not wait for it.
    bool wasLoading = std::exchange(mIsLoading, false);
    if (wasLoading) animator->SetEnabled(true);

    if (path.empty() || !animator->controller()) return;
    mPath = path;
    auto data = Manager::GetData(path);
    if (!data) return loaded(nullptr);

    mIsLoading = true;
    animator->SetEnabled(false);
    Manager::Load(data, bind(this, [this, request, partOfName, loaded](Ref<RORUR::Ab::Data>) {
        // A reply to an older request is dropped. If request 1 is still loading when request 2
        // begins, mRequest is 2 and the reply to 1 does nothing.
        if (request == mRequest) apply(partOfName, loaded);
    }));
}

void AsyncAnimator::apply(const String& partOfName, const Callback<Ref<Clip>>& loaded) {
    mIsLoading = false;
    auto* animator = node().GetComponent<Animator>();
    Ref<Clip> clip = Manager::LoadAsset<KeyedClip>(mPath);
    animator->SetEnabled(true);
    if (clip) animator->OverrideClip(partOfName, clip);

    // The state begins anew, now with this clip.
    if (String state = animator->state().name; !state.empty()) animator->Play(state);
    // Called even if no clip could be loaded; the argument is null then.
    loaded(clip);
}

void AsyncAnimator::UnLoad() {
    if (!mPath.empty()) Manager::Unload(mPath);
}

Node& AnimationSync::hiddenCopy(const Node& of) {
    Node* holder = Node::Create("AnimSync", &node());
    auto* group = holder->AddComponent<GroupAlpha>();
    // Hidden by its alpha and not by being switched off.
    group->SetAlpha(0);
    group->SetBlocksRays(false);
    return *of.Clone(holder);
}

void AnimationSync::add(Component& copy) {
    if (std::any_of(mCopies.begin(), mCopies.end(), [&](auto& one) { return one.get() == &copy; })) return;
    // Switched off so that the copy doesn't run by itself; OnLateFrame brings it up to date from
    // the master.
    copy.SetEnabled(false);
    mCopies.emplace_back(&copy);
}

void AnimationSync::OnLateFrame() {
    // A callback may add a copy or destroy the master, so both are looked at anew each time.
    for (size_t i = 0; mMaster && i < mCopies.size(); ++i)
        if (mCopies[i]) mUpdateCbs(*mMaster, *mCopies[i]);
}

// Shares m_callback with SetValueCallBack, so the one set last replaces the other.
void TimelineEventOnEnable::SetSwitchCallBack(const Callback<bool>& callback) {
    m_callback = bind(this, [this, callback] { callback(m_change_status == TRIGGER_ON); });
}

void TimelineEventOnEnable::SetValueCallBack(const Callback<float>& callback) {
    m_callback = bind(this, [this, callback] {
        if (m_change_status == TRIGGER_ON) callback(m_value);
    });
}

void TimelineEventOnEnable::CallBackThenSet(TRIGGER_STATUS next) {
    if (m_change_status == UNCHANGE) return;
    // The callback has to run before the new status is stored, because it reads the old one to
    // tell whether the trigger was on.
    m_callback();
    m_change_status = next;
}

void TweenInit::OnStart() {
    node().SetLocalPosition(mPos);
    node().SetLocalScale(mScale);
    if (mAlpha < 1) node().GetOrAddComponent<GroupAlpha>()->SetAlpha(mAlpha);
    // The start values are needed once, so the component removes itself.
    Destroy();
}

void ToggleTweenPlayer::Follow(Toggle& toggle) { toggle.onValueChanged += bind(this, &ToggleTweenPlayer::UpdateState); }

void ToggleTweenPlayer::UpdateState(bool isOn) {
    for (auto& tween : mTweens)
        if (isOn) tween->Play();
        else tween->Rewind();
}

void TrgSound::SoundSet(SoundTrg trgid) {
    constexpr int kVictoryCue = 25;
    if (trgid == Rize) Palvo::Sound::PalvoSound::PlaySe(Palvo::se_sys::SE_SYSTEM_RISE);
    if (trgid == Victory) Palvo::Sound::PalvoSound::Play("se_training", kVictoryCue);
}

bool TrgSound::OnMessage(const String& method, const String& argument) {
    if (method != "SoundSet") return false;
    // An argument that isn't a number becomes Non, which plays nothing, but the message still
    // counts as handled.
    SoundSet(SoundTrg(Format::toWhole(argument).value_or(Non)));
    return true;
}
