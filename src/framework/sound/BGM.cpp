#include "framework/sound/BGM.h"

#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/Routine.h"
#include "framework/sound/Sheets.h"

namespace RORUR::Sound::BGM {

using engine::CueSheets;

namespace {

Handle<SoundSource> node0;  // plays the current music
Handle<SoundSource> node1;  // plays the music that fades out, or nothing
RunningRoutine runningRoutine;
int bands = 0;

bool isPlaying(const Handle<SoundSource>& node) {
    return node && (node->status() == SoundSource::Status::Preparing || node->status() == SoundSource::Status::Playing);
}

void stop(const Handle<SoundSource>& node) {
    if (!node) return;
    node->Stop();
    node->SetVolume(1);
    String sheet = std::exchange(node->cueSheet, "");
    bool otherPlaysIt = node0->cueSheet == sheet || node1->cueSheet == sheet;
    if (!sheet.empty() && !otherPlaysIt) CueSheets::Remove(sheet);
}

float between(float from, float to, float share) { return from + (to - from) * std::clamp(share, 0.f, 1.f); }

constexpr float kSilent = 0, kFull = 1;
constexpr bool kStops = true;
constexpr int kFirstCue = 0;

// Brings the current music (0) from one volume to another, and the music before it (1) to silence.
Routine fade(float from0, float to0, float from1, float duration, bool isStop = false) {
    node0->SetVolume(from0);
    // CrossFade() leaves it to this routine to start the new music.
    if (!node0->cueSheet.empty() && !isPlaying(node0)) node0->Play(kFirstCue);
    for (float t = 0; t < duration; t += Clock::deltaTime()) {
        node0->SetVolume(between(from0, to0, t / duration));
        node1->SetVolume(between(from1, kSilent, t / duration));
        co_await nextFrame();
    }
    node0->SetVolume(to0);
    stop(node1);
    if (isStop) stop(node0);
}

void start(Routine routine) {
    runningRoutine.Stop();
    runningRoutine = node0->StartRoutine(std::move(routine));
}

// False when this music plays already, or when there is no player yet.
bool needsStart(const String& name, bool reset) { return Player::Ready() && (reset || node0->cueSheet != name); }

void play(const String& name, int cid, bool reset) {
    if (reset) SoundSource::Rewind(name);  // some music would go on where it was stopped
    node0->cueSheet = name;
    node0->Play(cid);
}

void stopAll() {
    stop(node0);
    stop(node1);
}

}  // namespace

void Player::Initialize(Node* parent, bool isUseAnalyzer, int analyzeBands, bool loop) {
    if (Ready()) return;
    Node* go = Node::Create("bgm_source", parent);
    for (auto* node : {&node0, &node1}) {
        *node = go->AddComponent<SoundSource>();
        (*node)->loop = loop;
        (*node)->cueSheet = "";
    }
    bands = isUseAnalyzer ? analyzeBands : 0;
}

bool Player::Ready() { return node0 && node1; }
bool Player::Playing() { return isPlaying(node0); }

void Player::Play(const String& name, bool reset, int cid, bool streamingAssets) {
    if (!needsStart(name, reset)) return;
    runningRoutine.Stop();
    stopAll();

    Place place = streamingAssets ? Place::StreamingAssets : Place::Bundles;
    bool isLoaded = !name.empty() && LoadCueSheet(name, place, kWithWaves);
    if (isLoaded) play(name, cid, reset);
}

void Player::PlayPathName(const String& path, const String& name, bool reset, int cid) {
    if (!needsStart(name, reset)) return;
    runningRoutine.Stop();
    stopAll();

    bool isLoaded = !name.empty() && LoadCueSheet(name, path, kWithWaves);
    if (isLoaded) play(name, cid, reset);
}

void Player::CrossFade(const String& name, float duration, bool reset, bool streamingAssets) {
    if (!needsStart(name, reset)) return;
    std::swap(node0, node1);
    stop(node0);  // the piece that was still fading out

    Place place = streamingAssets ? Place::StreamingAssets : Place::Bundles;
    bool isLoaded = !name.empty() && LoadCueSheet(name, place, kWithWaves);
    node0->cueSheet = isLoaded ? name : "";  // fade() plays it
    if (reset) SoundSource::Rewind(name);
    start(fade(kSilent, kFull, node1->volume(), duration));
}

void Player::Fade(float from, float to, float duration) {
    if (!Ready()) return;
    stop(node1);
    start(fade(from, to, kSilent, duration));
}

void Player::Stop(bool fadeOut, float duration) {
    if (!fadeOut) {
        runningRoutine.Stop();
        return stopAll();
    }

    // While the current music fades alone, nothing changes, whether it fades to a stop or to another volume.
    bool isFadingAlone = runningRoutine && isPlaying(node0) && !isPlaying(node1);
    if (!Ready() || isFadingAlone) return;
    stop(node1);
    start(fade(node0->volume(), kSilent, kSilent, duration, kStops));
}

void Player::Clear() { Stop(); }

void Player::SetVolume(float volume) { SoundSource::SetCategoryVolume("BGM", volume); }
float Player::GetVolume() { return SoundSource::CategoryVolume("BGM"); }

std::vector<float> Player::GetSpectrum() {
    if (!Ready() || !bands) return {};
    if (!isPlaying(node0)) return node1->Spectrum(bands);
    std::vector<float> levels = node0->Spectrum(bands);
    if (!isPlaying(node1)) return levels;

    // While two pieces cross over, the mean of both.
    std::vector<float> others = node1->Spectrum(bands);
    for (size_t i = 0; i < size_t(bands); ++i) levels[i] = (levels[i] + others[i]) / 2;
    return levels;
}

}  // namespace RORUR::Sound::BGM
