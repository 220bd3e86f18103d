#include "framework/sound/Voice.h"

#include "engine/Clock.h"
#include "engine/Node.h"
#include "framework/ab/Manager.h"
#include "framework/sound/Sheets.h"

namespace RORUR::Sound::Voice {

using engine::CueSheets;
using Status = SoundSource::Status;

CuePlayer Player;
FilePlayer VoiceFilePlayer;

void Slots::create(const char* name, Node* parent, int playerMax) {
    if (go) return;  // also after Dispose(), which keeps the node
    go = Node::Create(name, parent);
    for (int i = 0; i < playerMax; ++i) node.push_back(go->AddComponent<SoundSource>());
}

void Slots::Dispose() {
    Stop();
    node.clear();
}

SoundSource* Slots::GetPlayer(int idx) const { return uint32_t(idx) < node.size() ? node[size_t(idx)].get() : nullptr; }

int Slots::choose(int idx) const {
    if (idx != -1) return GetPlayer(idx) ? idx : -1;
    for (int i = 0; i < int(node.size()); ++i)
        if (Status status = node[size_t(i)]->status(); status == Status::Stopped || status == Status::PlayEnd) return i;
    return -1;
}

void Slots::Stop() {
    for (auto& source : node) source->Stop();
}

void Slots::Stop(int idx) {
    if (SoundSource* source = GetPlayer(idx)) source->Stop();
}

float Slots::GetRms(int idx) const {
    SoundSource* source = GetPlayer(idx);
    return source ? source->Level() : 0;
}

bool Slots::IsPlaying(int idx) const {
    SoundSource* source = GetPlayer(idx);
    return source && source->status() == Status::Playing;
}

void Slots::SetVolume(float volume) { SoundSource::SetCategoryVolume("VOICE", volume); }
float Slots::GetVolume() { return SoundSource::CategoryVolume("VOICE"); }

void CuePlayer::AddCueSheet(const String& cueSheetName, bool streamingAssets) {
    if (CueSheets::Has(cueSheetName)) return;
    LoadCueSheet(cueSheetName, streamingAssets ? Place::StreamingAssets : Place::Bundles, kWithWaves);
    cueSheetList.add(cueSheetName);
}

void CuePlayer::RemoveCueSheet(const String& cueSheetName) {
    for (auto& source : node) {
        if (source->cueSheet != cueSheetName) continue;
        source->Stop();
        source->cueSheet = "";
    }
    CueSheets::Remove(cueSheetName);
    cueSheetList.remove(cueSheetName);
}

void CuePlayer::Clear() {
    for (auto& name : std::exchange(cueSheetList, Array<String>(0))) CueSheets::Remove(name);
}

template <class Cue>
int CuePlayer::play(const String& sheet, const Cue& cue, int idx) {
    idx = CueSheets::Has(sheet) ? choose(idx) : -1;
    if (idx < 0) return -1;
    node[size_t(idx)]->cueSheet = sheet;
    node[size_t(idx)]->Play(cue);
    return idx;
}

int CuePlayer::Play(const String& cueSheetName, int id, int idx) { return id < 0 ? -1 : play(cueSheetName, id, idx); }
int CuePlayer::Play(const String& cueSheetName, const String& cueName, int idx) {
    return cueName.empty() ? -1 : play(cueSheetName, cueName, idx);
}

int FilePlayer::Play(const String& hca, int idx, bool streamingAssets) {
    idx = hca.empty() ? -1 : choose(idx);
    if (idx < 0) return -1;

    String file = hca + ".voice";
    engine::MappedArchive archive;
    if (streamingAssets) {
        archive = engine::MappedArchive(StreamingAssetsPath() + "/" + std::string(file));
    } else {
        Ref<Ab::Data> data = Ab::Manager::GetData(file);
        if (!Ab::Manager::Exists(data)) return -1;
        archive = archiveOf(data);
    }
    if (!CueSheets::Add(file, archive)) return -1;

    constexpr int kOnlyCue = 0;
    SoundSource& source = *node[size_t(idx)];
    source.cueSheet = file;
    source.Play(kOnlyCue);
    CueSheets::Remove(file);  // the source goes on with the samples that it has
    return idx;
}

bool LipSync::IsPlaying() const { return source && source->status() == Status::Playing; }
void LipSync::Play(int idx, bool isVoiceFile) { source = isVoiceFile ? VoiceFilePlayer.GetPlayer(idx) : Player.GetPlayer(idx); }

// The mouth follows a rising voice at once; it closes the faster the longer the voice has been falling.
void LipSync::OnFrame() {
    if (!source) return;
    float dt = Clock::unscaledDeltaTime();
    float memory = dt > .1f ? .1f / dt : 1;  // after a long frame, what was heard before it counts less
    float now = IsPlaying() ? std::clamp((source->Level() - rmsOffset) * rmsAmp, 0.f, 1.f) : 0;

    // A filter that smooths the loudness: the last two frames count too, and some of what came out two and three frames ago is
    // taken off.
    float out = 1.2f * now + memory * (.6f * rms + .2f * rms1 - .2f * lipout1 - .1f * lipout2);

    rms1 = rms;
    rms = now;
    lipout2 = lipout1;
    lipout1 = lipout;
    lipout = out;

    // `open` falls from .5 to 0 within half a second while the voice gets softer.
    float target = std::clamp(out * bias, 0.f, 1.f);
    open = target >= value ? .5f : std::max(open - dt, 0.f);

    // Shares of the way to its target that the mouth goes in a second. They grow from 18 to 50 while it closes.
    float rate = target >= value ? 100 : 1 / (open * .07f + .02f);
    value += (target - value) * std::clamp(dt * rate, 0.f, 1.f);
}

void LipSync::CopyFrom(const Component& other) {
    auto& from = static_cast<const LipSync&>(other);
    rmsOffset = from.rmsOffset;
    rmsAmp = from.rmsAmp;
    bias = from.bias;
}

}  // namespace RORUR::Sound::Voice
