#include "engine/Sound.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Node.h"

#include <SDL.h>

#include <atomic>
#include <mutex>
#include <numbers>
#include <random>

using namespace engine;

namespace {

constexpr double kForEver = 999;
constexpr int kEars = 2;
constexpr size_t kJudged = 1024;                 // samples by which loudness is judged
constexpr double kLowest = 60, kHighest = 9000;  // Hz of a spectrum
constexpr float kLongFade = .4f;                 // seconds that music and the crowd take to end when they are stopped
constexpr float kMusicRise = 1;                  // seconds that it takes to come back where it was stopped
constexpr float kCheerFade = .3f;                // seconds that a cheer takes to end when the same one begins anew
constexpr size_t kBar = 2 * kSampleRate;         // samples of a bar; all drums of the stands keep this time
constexpr float kVariedSpeed = .06f;             // by what share a varied cue is faster or slower at most
constexpr float kVariedVolume = .2f;             // by what share it is softer at most

struct Sheet : Object {
    std::vector<Cue> cues;
};

Map<String, Ref<Sheet>> gSheets;
Map<String, float> gCategoryVolumes;
Map<String, double> gPlaces;  // how many seconds of a resumed cue have been played, by its name

constexpr std::pair<std::string_view, Manner> kManners[] = {
    {"varied", Manner::Varied}, {"wide", Manner::Wide}, {"fanfare", Manner::Fanfare}, {"resumed", Manner::Resumed}};

Manner mannerOf(const String& cell) {
    for (auto& [name, manner] : kManners)
        if (cell == name) return manner;
    return Manner::Plain;
}

std::vector<std::pair<String, float>> controlsOf(const String& cell) {
    std::vector<std::pair<String, float>> controls;
    if (cell.empty()) return controls;
    for (auto& control : cell.split(" "))
        if (Array<String> parts = control.split(":"); parts.size() == 2)
            controls.emplace_back(parts[0], float(Format::toReal(parts[1]).value_or(0)));
    return controls;
}

std::shared_ptr<const Samples> samplesIn(const MappedArchive& archive, const String& sound, double repeatsFrom) {
    auto* asset = archive.find(sound);
    auto place = size_t(std::lround(std::max(repeatsFrom, 0.) * kSampleRate));
    return asset ? std::make_shared<const Samples>(asset->bytes, archive.file, place) : nullptr;
}

Ref<Sheet> readSheet(const MappedArchive& cues, const MappedArchive& waves) {
    auto* list = cues.find("cues");
    if (!list) return nullptr;

    // A line has an id, a name, a category, the seconds, the sound, and perhaps controls, a manner and the second from which the
    // sound repeats.
    constexpr int kNeeded = 5;  // cells
    auto sheet = New<Sheet>();
    for (auto& line : String(list->bytes).split("\n")) {
        Array<String> cells = line.split("\t");
        if (cells.size() < kNeeded) continue;
        double repeatsFrom = Format::toReal(cells.get(7)).value_or(0);
        auto sound = samplesIn(cues, cells[4], repeatsFrom);
        if (!sound) sound = samplesIn(waves, cells[4], repeatsFrom);

        if (sound)
            sheet->cues.push_back({.id = int(Format::toWhole(cells[0]).value_or(-1)),
                .name = cells[1],
                .category = cells[2],
                .seconds = Format::toReal(cells[3]).value_or(0),
                .samples = sound,
                .controls = controlsOf(cells.get(5)),
                .manner = mannerOf(cells.get(6))});
    }

    return sheet->cues.empty() ? nullptr : sheet;
}

template <class Test>
const Cue* findCue(const String& sheet, Test test) {
    Ref<Sheet> found = gSheets.get(sheet);
    if (found)
        for (auto& cue : found->cues)
            if (test(cue)) return &cue;
    return nullptr;
}

}  // namespace

// ---- Cues

bool CueSheets::Has(const String& name) { return gSheets.contains(name); }

bool CueSheets::Add(const String& name, const MappedArchive& cues, const MappedArchive& waves) {
    Ref<Sheet> sheet = readSheet(cues, waves);
    if (sheet) gSheets[name] = sheet;
    else logWarning("the cue sheet ", name, " can't be read");
    return bool(sheet);
}

void CueSheets::Remove(const String& name) { gSheets.remove(name); }

const Cue* CueSheets::Find(const String& sheet, int id) {
    return findCue(sheet, [&](const Cue& cue) { return cue.id == id; });
}

const Cue* CueSheets::Find(const String& sheet, const String& name) {
    return findCue(sheet, [&](const Cue& cue) { return cue.name == name; });
}

// ---- What is heard

struct engine::Voice {
    std::shared_ptr<const Samples> samples;
    double at = 0;              // the sample that is heard next, which lies between two when the speed is not 1
    double speed = 1;           // also makes it higher or lower
    size_t leadOfRightEar = 0;  // samples
    size_t remaining = 0;       // samples that are still to be heard, repetitions counted
    float fade = 0;             // seconds that it takes to end when it is stopped
    float falls = 0;            // by how much it then gets softer with each sample
    std::atomic<float> volume = 0;
    std::atomic<bool> stopped = false;
    float heard = 0;  // the volume now, which glides to `volume`: a jump would crackle
    bool isMusic = false;
    bool isFanfare = false;
    bool isOver = false;

    float sample(size_t ahead) const {
        size_t before = samples->placeAt(size_t(at) + ahead);
        size_t after = samples->placeAt(before + 1);
        float share = float(at - std::floor(at));
        return (*samples)[before] * (1 - share) + (*samples)[after] * share;
    }

    // Adds itself to `count` moments, each a sample for the left ear and one for the right.
    void mix(float* to, int count) {
        float target = stopped ? 0 : volume.load();
        float step = (target - heard) / float(count);

        if (stopped && fade > 0) {
            if (!falls) falls = heard / (fade * kSampleRate);
            step = std::max(step, -falls);
        }

        for (int i = 0; i < count && remaining; ++i, --remaining) {
            heard = std::max(heard + step, 0.f);
            float leftEar = sample(0) * heard;
            to[kEars * i] += leftEar;
            to[kEars * i + 1] += leadOfRightEar ? sample(leadOfRightEar) * heard : leftEar;
            at += speed;

            // After its end, the sound goes on where it repeats from.
            if (at >= double(samples->size())) at -= double(samples->size() - samples->repeatsFrom());
        }
        constexpr float kSilent = 1e-4f;
        isOver = !remaining || (stopped && heard <= kSilent);
    }
};

namespace {

std::mutex gLock;
std::vector<std::shared_ptr<Voice>> gVoices;
size_t gMixed = 0;      // moments that have been mixed
float gMusicShare = 1;  // what is left of the music's volume while it makes room

// Declared after what its thread uses, so that the thread ends first.
struct Device {
    SDL_AudioDeviceID id = 0;
    bool isPaused = false;
    ~Device() {
        if (id) SDL_CloseAudioDevice(id);
    }
} gDevice;

// While a fanfare is heard, the music steps back: in another key, it would clash.
void makeRoom(float* music, int count) {
    constexpr float kLeast = .2f;
    constexpr float kStepsBack = .1f, kReturns = 1;  // seconds

    bool hasFanfare =
        std::ranges::any_of(gVoices, [](auto& voice) { return voice->isFanfare && !voice->stopped && voice->volume > 0; });
    float seconds = hasFanfare ? -kStepsBack : kReturns;  // below 0, the music gets softer
    float step = (1 - kLeast) / kSampleRate / seconds;
    for (int i = 0; i < count; ++i) {
        gMusicShare = std::clamp(gMusicShare + step, kLeast, 1.f);
        for (int ear = 0; ear < kEars; ++ear) music[kEars * i + ear] *= gMusicShare;
    }
}

void mix(void*, uint8_t* to, int bytes) {
    auto* samples = reinterpret_cast<float*>(to);
    int count = bytes / int(sizeof(float));
    int moments = count / kEars;
    std::fill_n(samples, count, 0.f);

    std::lock_guard lock(gLock);
    auto add = [&](bool isMusic) {
        for (auto& voice : gVoices)
            if (voice->isMusic == isMusic) voice->mix(samples, moments);
        std::erase_if(gVoices, [](auto& voice) { return voice->isOver; });
    };
    constexpr bool kMusic = true;
    add(kMusic);  // alone at first, since only the music makes room
    makeRoom(samples, moments);
    add(!kMusic);
    gMixed += size_t(moments);

    for (int i = 0; i < count; ++i) samples[i] = std::tanh(samples[i]);  // many at once must not clip
}

// A sound that has ended while nothing was mixed must not be heard afterwards. Its source has let go of the voice, which is only
// in this list by now. The caller holds the lock.
void dropEnded() {
    std::erase_if(gVoices, [](auto& voice) { return voice.use_count() == 1; });
}

void openDevice() {
    SDL_AudioSpec wanted = {};
    wanted.freq = kSampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = kEars;
    wanted.samples = 512;  // moments that are mixed at a time
    wanted.callback = mix;

    bool hasSystem = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    // The usual device, for playing, and in just this format.
    gDevice.id = hasSystem ? SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0) : 0;
    if (hasSystem && !gDevice.id) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    Speaker::Pause(gDevice.isPaused);  // a device is paused when it is opened
}

}  // namespace

bool Speaker::Open() {
    openDevice();
    if (!gDevice.id) logInfo("no sound: ", SDL_GetError());
    return gDevice.id;
}

void Speaker::KeepOpen() {
    // A sound server that has just been started doesn't know its devices yet. SDL waits until it does, and older servers then let it
    // wait for half a minute. The game would stand still meanwhile, so it gives the server some time first.
    constexpr double kPatience = 5;          // seconds
    static double last = Clock::realTime();  // when the device was still open, or couldn't be opened
    bool isOpen = gDevice.id && SDL_GetAudioDeviceStatus(gDevice.id) != SDL_AUDIO_STOPPED;
    if (isOpen) last = Clock::realTime();
    if (Clock::realTime() < last + kPatience) return;

    // While a sound server is started anew, SDL would open the sound card itself, and the server couldn't use it. So only the
    // system that the device came from is asked. If there was no device, that is the sound server, which says at once whether it
    // runs. Others would hold up the game each time, and ALSA would also fill the log, so SDL_AUDIODRIVER doesn't count here.
    const char* system = gDevice.id ? SDL_GetCurrentAudioDriver() : "pulseaudio";
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, system, SDL_HINT_OVERRIDE);
    if (gDevice.id) SDL_QuitSubSystem(SDL_INIT_AUDIO);  // closes the device, and forgets the server that has ended
    openDevice();
    last = Clock::realTime();  // only now, since opening may have taken longer than that patience
}

void Speaker::Pause(bool paused) {
    gDevice.isPaused = paused;
    if (!gDevice.id) return;
    {
        std::lock_guard lock(gLock);
        dropEnded();  // when a pause begins, this cuts off only what fades
    }
    SDL_PauseAudioDevice(gDevice.id, paused);
}

// ---- Sources

void SoundSource::Play(int id) { play(CueSheets::Find(cueSheet, id)); }
void SoundSource::Play(const String& name) { play(CueSheets::Find(cueSheet, name)); }

void SoundSource::play(const Cue* cue) {
    Stop();
    const Cue* special = cue && mLabel ? CueSheets::Find(cueSheet, cue->name + "@" + mLabel) : nullptr;
    if (special) cue = special;
    if (!cue) return;

    bool isEmpty = cue->samples->empty();
    mStatus = isEmpty ? Status::PlayEnd : Status::Preparing;
    if (isEmpty) return;

    static std::minstd_rand dice;
    std::uniform_real_distribution<float> share(0, 1);
    bool isVaried = cue->manner == Manner::Varied;
    float speed = isVaried ? 1 + kVariedSpeed * (2 * share(dice) - 1) : 1;
    mStrength = isVaried ? 1 - kVariedVolume * share(dice) : 1;

    mSamples = cue->samples;
    mCategory = cue->category;
    mFollowed = cue->controls;
    mResumed = cue->manner == Manner::Resumed ? cue->name : String();
    mTime = gPlaces.get(cue->name, 0);
    bool goesOn = mTime > 0;
    mRisen = goesOn ? 0 : 1;  // what begins anew has its volume at once

    double lengthOfSound = double(mSamples->size()) / kSampleRate / speed;  // seconds
    double heardFor = cue->seconds > 0 ? cue->seconds : lengthOfSound;
    mDuration = loop || cue->seconds >= kForEver ? INFINITY : heardFor;
    addVoice(*cue, speed);
}

void SoundSource::addVoice(const Cue& cue, double speed) {
    bool isEndless = std::isinf(mDuration);
    bool isMusic = mCategory == "BGM";
    mVoice = std::make_shared<Voice>();
    mVoice->samples = mSamples;
    mVoice->at = double(mSamples->placeAt(size_t(mTime * kSampleRate)));
    mVoice->speed = speed;
    mVoice->remaining = isEndless ? SIZE_MAX : size_t(mDuration * kSampleRate);
    mVoice->fade = isMusic || mCategory == "AUDIENCE" ? kLongFade : 0;
    mVoice->leadOfRightEar = cue.manner == Manner::Wide ? mSamples->size() / 2 : 0;
    mVoice->isMusic = isMusic;
    mVoice->isFanfare = cue.manner == Manner::Fanfare;
    apply();

    // A sound has its full volume at once: a kick is over in a moment, and music may have an opening. Only an endless one that is
    // repeated from its very beginning rises to it.
    if (!isEndless || mSamples->repeatsFrom()) mVoice->heard = mVoice->volume;

    std::lock_guard lock(gLock);
    if (!gDevice.id || gDevice.isPaused) dropEnded();  // nothing is mixed meanwhile, and they would pile up
    if (mCategory == "AUDIENCE" && isEndless) {
        // A loop of the stands comes in at the beat at which the others are, so that all drums beat together.
        mVoice->at = double(mSamples->placeAt(gMixed % kBar));
    } else if (mCategory == "AUDIENCE") {
        // The same crowd doesn't cheer twice at once: a cheer that is played again takes over from itself.
        for (auto& voice : gVoices) {
            if (voice->samples != mSamples) continue;
            voice->fade = kCheerFade;
            voice->stopped = true;
        }
    }
    gVoices.push_back(mVoice);
}

void SoundSource::Stop() {
    if (mVoice) mVoice->stopped = true;
    mVoice = nullptr;
    bool isPlaying = mStatus == Status::Preparing || mStatus == Status::Playing;
    if (isPlaying && mResumed) gPlaces[mResumed] = mTime;
    mStatus = Status::Stopped;
}

void SoundSource::Rewind(const String& cue) { gPlaces.remove(cue); }

void SoundSource::OnFrame() {
    if (mStatus == Status::Preparing) mStatus = Status::Playing;
    if (mStatus != Status::Playing) return;
    mTime += Clock::unscaledDeltaTime();
    mRisen = std::min(mRisen + Clock::unscaledDeltaTime() / kMusicRise, 1.f);
    bool isTakenOver = mVoice && mVoice->stopped;  // the same cheer has begun anew
    if (mTime < mDuration && !isTakenOver) return apply();
    mVoice = nullptr;  // the mixer lets it fade out, and drops it
    mStatus = Status::PlayEnd;
}

void SoundSource::OnPause(bool paused) { Speaker::Pause(paused); }  // the whole game pauses, not only this source

float SoundSource::controlledVolume() const {
    float volume = mVolume * mStrength * mRisen;
    for (auto& [name, least] : mFollowed) volume *= least + (1 - least) * mControls.get(name, 1);
    return volume;
}

void SoundSource::apply() {
    if (mVoice) mVoice->volume = controlledVolume() * CategoryVolume(mCategory);
}

void SoundSource::SetVolume(float volume) {
    mVolume = volume;
    apply();
}

void SoundSource::SetControl(const String& name, float value) {
    mControls[name] = std::clamp(value, 0.f, 1.f);
    apply();
}

// The label alone names the variant of a cue, so the selector doesn't matter.
void SoundSource::SetSelectorLabel(const String&, const String& label) {
    mLabel = label.empty() ? String() : label;  // none, since play() would look for a cue with the label ""
}

void SoundSource::SetCategoryVolume(const String& category, float volume) { gCategoryVolumes[category] = volume; }
float SoundSource::CategoryVolume(const String& category) { return gCategoryVolumes.get(category, 1); }

std::vector<float> SoundSource::heardNow() const {
    std::vector<float> samples;
    if (mStatus != Status::Playing) return samples;
    auto at = size_t(mTime * kSampleRate);
    float volume = controlledVolume();
    for (size_t i = 0; i < kJudged; ++i) samples.push_back((*mSamples)[mSamples->placeAt(at + i)] * volume);
    return samples;
}

float SoundSource::Level() const {
    float sum = 0;
    for (float sample : heardNow()) sum += sample * sample;
    return std::sqrt(sum / kJudged);
}

// The strength of one tone in the middle of each band, bands being equally wide to the ear.
std::vector<float> SoundSource::Spectrum(int bands) const {
    std::vector<float> samples = heardNow();
    std::vector<float> levels;
    for (int i = 0; i < bands; ++i) {
        double tone = kLowest * std::pow(kHighest / kLowest, (i + .5) / bands);
        double turn = 2 * std::numbers::pi * tone / kSampleRate;
        double real = 0, imaginary = 0;
        for (size_t at = 0; at < samples.size(); ++at) {
            real += samples[at] * std::cos(turn * double(at));
            imaginary += samples[at] * std::sin(turn * double(at));
        }
        levels.push_back(float(2 * std::hypot(real, imaginary) / kJudged));
    }
    return levels;
}
