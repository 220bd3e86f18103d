#include "sandbox/content/Synth.h"

#include "sandbox/content/Brush.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace content {
namespace {

constexpr double kTurn = 6.283185307179586;  // a full turn, in radians
constexpr double kLoudest = .95;             // of what a file can hold

// One of the tones that sound together as a single note.
struct Partial {
    double times;     // its frequency over that of the note
    double volume;    // below 0: its wave begins downwards
    double life = 0;  // seconds until it has died away, however long the note is; 0: as long as the note
};
constexpr int kPartials = 7;

// In the order of Synth::Timbre.
constexpr Partial kTimbres[][kPartials] = {
    {{1, 1}},                                                                            // Sine
    {{1, .81}, {3, -.09}, {5, .032}},                                                    // Triangle
    {{1, .8}, {2, .25}, {3, .08}},                                                       // Soft
    {{1, .7}, {2.76, .25}, {5.4, .1}},                                                   // Bell
    {{1, .72}, {2, .2, 1.6}, {3, .1, 1.1}, {4, .12, .5}, {5, .05, .35}, {7, .05, .12}},  // Keys
    {{1, .6}, {2, .3, .9}, {3, .18, .6}, {4, .1, .35}, {5, .07, .25}, {6, .05, .18}},    // Harp
    {{1, .62}, {2, .05}, {3, .3}, {4, .04}, {5, .14}, {7, .05}},                         // Reed
    {{1, .42}, {2, .32}, {3, .24}, {4, .15}, {5, .09}, {6, .05}, {7, .03}},              // Horn
    {{1, .5}, {2, .25}, {3, .16}, {4, .12}, {5, .08}, {6, .06}, {7, .04}},               // Strings
};

// How loud a struck tone is after `t` seconds.
double envelope(double t, double length, double attack) {
    double fall = 1 - t / length;
    return std::min(t / attack, 1.) * fall * fall;
}

// How loud voices are after `t` seconds: they rise within `attack`, hold, and fade out over the last half.
double sustain(double t, double length, double attack) { return std::min({t / attack, 1., 2 * (length - t) / length}); }

// Lets the frequencies around one pass. It works like a weight on a spring, which swings along with one frequency: what comes
// in pushes it, `mBand` is how fast it moves, and `mLow` how far it is from its rest.
class BandPass {
public:
    // `share` is the pitch over the sample rate.
    BandPass(double share, double breadth) : mTune(std::tan(kTurn / 2 * share)), mDamping(breadth + mTune) {}

    // One step, by the trapezoidal rule: speed and place change by the mean of what drives them before and after the step. So the
    // filter is stable at any pitch. The division, and mTune within mDamping, come from solving this for the push.
    double operator()(double sample) {
        double push = (sample - mDamping * mBand - mLow) / (1 + mTune * mDamping);
        double band = mTune * push + mBand;
        mBand = band + mTune * push;
        mLow += 2 * mTune * band;
        return band;
    }

private:
    double mTune, mDamping;
    double mLow = 0, mBand = 0;
};

// Keeps what lies below a frequency. Who wants the rest takes this away from the sound. `share` is the frequency over the sample
// rate.
class LowPass {
public:
    explicit LowPass(double share) : mShare(1 - std::exp(-kTurn * share)) {}
    double operator()(double sample) {
        mKept += mShare * (sample - mKept);
        return mKept;
    }

private:
    double mShare, mKept = 0;
};

}  // namespace

// ---- Pitches

Pitch::Pitch(std::string_view name) {
    constexpr int kAboveC[] = {9, 11, 0, 2, 4, 5, 7};  // of A to G
    constexpr int kMiddleOctave = 4;
    constexpr int kMiddleC = 3;  // half tones above the A below it

    bool isSharp = name.size() == 3 && name[1] == '#';
    bool isFlat = name.size() == 3 && name[1] == 'b';
    bool isName =
        (name.size() == 2 || isSharp || isFlat) && name[0] >= 'A' && name[0] <= 'G' && name.back() >= '0' && name.back() <= '9';
    if (!isName) throw std::runtime_error("not a note: " + std::string(name));

    int octave = name.back() - '0' - kMiddleOctave;
    halfTones = 12 * octave + kAboveC[name[0] - 'A'] + isSharp - isFlat + kMiddleC;
}

double Pitch::hertz() const { return 220 * std::pow(2, halfTones / 12); }

// ---- Tones and noise

size_t Synth::samplesIn(double seconds) { return size_t(std::lround(seconds * kRate)); }

void Synth::addSample(size_t at, double value) {
    if (at < mSamples.size()) {
        mSamples[at] += value;
        return;
    }
    at -= mSamples.size();
    if (at >= mRest.size()) mRest.resize(at + 1);
    mRest[at] += value;
}

std::vector<double> Synth::all() const {
    std::vector<double> samples = mSamples;
    samples.insert(samples.end(), mRest.begin(), mRest.end());
    return samples;
}

// `vibrato` is by what share the pitch sways. As when people play, a note doesn't sway at once.
template <class Envelope>
void Synth::sound(double at, double length, double hertz, double volume, Timbre timbre, double vibrato, Envelope loudnessAt) {
    constexpr double kSwaysPerSecond = 5.3;
    constexpr double kSwayBegins = .25;  // seconds
    constexpr double kSwayIsFull = .6;   // seconds
    constexpr double kHighest = .45;     // the highest partial that can be heard, as a share of the sample rate

    double phase = 0;
    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i) {
        double t = double(i) / kRate;
        double sway =
            vibrato * std::clamp((t - kSwayBegins) / (kSwayIsFull - kSwayBegins), 0., 1.) * std::sin(kTurn * kSwaysPerSecond * t);
        phase += hertz * (1 + sway) / kRate;

        double sum = 0;
        for (const Partial& partial : kTimbres[timbre]) {
            if (!partial.volume || hertz * partial.times > kHighest * kRate) break;
            double left = partial.life ? std::max(1 - t / partial.life, 0.) : 1;
            if (left) sum += partial.volume * left * left * std::sin(kTurn * phase * partial.times);
        }
        addSample(size_t(at * kRate) + i, volume * loudnessAt(t) * sum);
    }
}

Synth& Synth::tone(double at, double length, Pitch pitch, double volume, Timbre timbre, double attack) {
    sound(at, length, pitch.hertz(), volume, timbre, 0, [&](double t) { return envelope(t, length, attack); });
    return *this;
}

Synth& Synth::held(double at, double length, Pitch pitch, double volume, Timbre timbre, double attack) {
    constexpr double kVibrato = .004, kRelease = .09;
    double release = std::min(kRelease, length / 3);
    sound(at, length, pitch.hertz(), volume, timbre, kVibrato, [&](double t) {
        double settles = .8 + .2 * std::exp(-4 * t);  // it is blown a little harder at first
        return settles * std::min({t / attack, 1., (length - t) / release});
    });
    return *this;
}

Synth& Synth::chord(double at, double length, std::string_view pitches, double volume, Timbre timbre, double attack) {
    while (!pitches.empty()) {
        size_t end = std::min(pitches.find(' '), pitches.size());
        tone(at, length, Pitch(pitches.substr(0, end)), volume, timbre, attack);
        pitches.remove_prefix(std::min(end + 1, pitches.size()));
    }
    return *this;
}

Synth& Synth::slide(double at, double length, Pitch from, Pitch to, double volume, Timbre timbre) {
    double phase = 0;
    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i) {
        double t = double(i) / kRate;
        phase += Pitch(from.halfTones + (to.halfTones - from.halfTones) * t / length).hertz() / kRate;

        double sum = 0;
        for (const Partial& partial : kTimbres[timbre]) sum += partial.volume * std::sin(kTurn * phase * partial.times);
        addSample(size_t(at * kRate) + i, volume * envelope(t, length, .01) * sum);
    }
    return *this;
}

Synth& Synth::noise(double at, double length, double hertz, double breadth, double volume, double attack) {
    Dice dice(std::to_string(hertz) + std::to_string(length));
    BandPass filter(hertz / kRate, breadth);
    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i)
        addSample(size_t(at * kRate) + i, volume * envelope(double(i) / kRate, length, attack) * filter(dice.between(-1, 1)));
    return *this;
}

Synth& Synth::drum(double at, double volume) {
    constexpr double kLength = .16;
    constexpr int kHigh = -8, kLow = -30;  // half tones
    return slide(at, kLength, kHigh, kLow, volume);
}

// ---- People

// Many throats, each with a wave like the teeth of a saw, and some breath. Two resonances make the vowel of them.
Synth& Synth::voices(double at, double length, double volume, const Voices& how) {
    constexpr int kThroats = 24;
    constexpr double kThroatVolume = .25;  // of each
    constexpr double kHighVolume = .55;    // of the higher resonance, beside the lower one
    constexpr double kFormants[][2] = {{760, 1250}, {500, 880}, {330, 720}, {560, 1750}};  // Hz, in the order of Vowel
    Dice dice(std::to_string(at) + std::to_string(how.from) + std::to_string(length));

    struct Throat {
        double pitch;  // as a share of the common pitch
        double phase;  // where it is within its wave, from 0 to 1
        double late;   // seconds by which it begins after the others
    } throats[kThroats];
    for (Throat& throat : throats) {
        throat.pitch = std::pow(2, dice.between(-1, 1) * how.spread / 12);
        throat.phase = dice.between(0, 1);
        throat.late = dice.between(0, .07f);
    }

    BandPass low(kFormants[how.vowel][0] / kRate, .35);
    BandPass high(kFormants[how.vowel][1] / kRate, .3);
    double breath = .15 + how.spread / 20;  // how much noise is in the voices
    volume *= 1 + how.spread / 18;          // voices that differ cancel one another out

    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i) {
        double t = double(i) / kRate;
        double step = Pitch(how.from + (how.to - how.from) * t / length).hertz() / kRate;
        double sum = 0;
        for (Throat& throat : throats) {
            throat.phase += step * throat.pitch;
            throat.phase -= int(throat.phase);
            if (t > throat.late) sum += throat.phase - .5;
        }

        double air = kThroatVolume * sum + dice.between(-1, 1) * breath;
        double vowel = (low(air) + kHighVolume * high(air)) / 2;
        addSample(size_t(at * kRate) + i, volume * sustain(t, length, how.attack) * vowel);
    }
    return *this;
}

Synth& Synth::claps(double at, double length, double perSecond, double volume) {
    constexpr double kClap = .03, kAttack = .001;  // seconds
    constexpr double kBreadth = .7;
    Dice dice(std::to_string(at) + std::to_string(perSecond));
    for (int i = 0, count = int(length * perSecond); i < count; ++i) {
        double t = dice.between(0, float(length));
        double hertz = dice.between(900, 2800);
        double strength = dice.between(.3f, 1);
        noise(at + t, kClap, hertz, kBreadth, volume * strength * sustain(t, length, length / 8), kAttack);
    }
    return *this;
}

// ---- The whole sound

Synth& Synth::add(double at, const Synth& other, double volume) {
    std::vector<double> samples = other.all();
    size_t begin = samplesIn(at);
    for (size_t i = 0; i < samples.size(); ++i) addSample(begin + i, volume * samples[i]);
    return *this;
}

Synth& Synth::echo(double share) {
    std::vector<double> dry = all();
    for (double delay : {.043, .097, .151, .229, .337}) {
        for (size_t i = 0; i < dry.size(); ++i) addSample(i + size_t(delay * kRate), dry[i] * share);
        share *= -.65;  // each is weaker, and swings the other way
    }
    return *this;
}

// Four echoes that go round and round and get duller each time, and two all-pass filters that blur them into one another. The
// rings hold what is on its way.
Synth& Synth::hall(double share) {
    constexpr double kEchoes[] = {.0259, .0299, .0317, .0398}, kBlurs[] = {.005, .0017};  // seconds
    constexpr double kComesBack = .8, kBlur = .6;                                         // shares of an echo
    constexpr double kDull = .12;   // the highest pitch that a wall sends back, over the sample rate
    constexpr double kRings = 1.5;  // seconds that the hall rings on

    std::vector<double> dry = all();
    std::vector<double> wet(dry.size() + size_t(kRings * kRate));
    for (double seconds : kEchoes) {
        std::vector<double> ring(size_t(seconds * kRate));
        LowPass wall(kDull);
        for (size_t i = 0; i < wet.size(); ++i) {
            double& echo = ring[i % ring.size()];
            wet[i] += echo / std::size(kEchoes);
            echo = (i < dry.size() ? dry[i] : 0) + kComesBack * wall(echo);
        }
    }

    for (double seconds : kBlurs) {
        std::vector<double> ring(size_t(seconds * kRate));
        for (size_t i = 0; i < wet.size(); ++i) {
            double& kept = ring[i % ring.size()];
            double past = kept;
            kept = wet[i] + kBlur * past;
            wet[i] = past - kBlur * kept;
        }
    }

    for (size_t i = 0; i < wet.size(); ++i) addSample(i, share * wet[i]);
    return *this;
}

Synth& Synth::loudspeakers() {
    constexpr double kLowest = 300, kHighest = 3500;  // Hz
    LowPass low(kLowest / kRate), stillLow(kLowest / kRate), upTo(kHighest / kRate);
    auto filter = [&](double& sample) {
        sample -= low(sample);
        sample -= stillLow(sample);  // the first filter leaves some of what is low
        sample = upTo(sample);
    };
    std::ranges::for_each(mSamples, filter);
    std::ranges::for_each(mRest, filter);
    return *this;
}

// Ears hardly notice what is low, so it doesn't count. Single peaks are rounded off.
Synth& Synth::loudness(double decibels) {
    constexpr double kUnheard = 130;   // Hz
    constexpr double kSilence = .001;  // pauses don't make a sound less loud
    constexpr double kKnee = .6;       // from here on peaks are rounded off
    LowPass low(kUnheard / kRate);
    double sum = 0;
    size_t heard = 0;
    for (double sample : mSamples) {
        double high = sample - low(sample);
        sum += high * high;
        if (std::abs(sample) > kSilence) ++heard;
    }
    double power = sum / double(std::max<size_t>(heard, 1)) + 1e-12;  // never 0
    double scale = std::pow(10, decibels / 20) / std::sqrt(power);

    for (double& sample : mSamples) {
        sample *= scale;
        double over = std::abs(sample) - kKnee;
        double room = kLoudest - kKnee;
        if (over > 0) sample = std::copysign(kKnee + room * std::tanh(over / room), sample);
    }
    return *this;
}

Synth& Synth::fadeOut(double seconds) {
    size_t count = std::min(size_t(seconds * kRate), mSamples.size());
    for (size_t i = 0; i < count; ++i) mSamples[mSamples.size() - 1 - i] *= double(i) / double(count);
    return *this;
}

Synth& Synth::loop() {
    for (size_t i = 0; i < mRest.size(); ++i) mSamples[i % mSamples.size()] += mRest[i];
    mRest.clear();
    return *this;
}

std::string Synth::bytes() const {
    double peak = 1e-9;
    for (double sample : mSamples) peak = std::max(peak, std::fabs(sample));
    double scale = std::min(1., kLoudest / peak) * 32767;  // the largest number of 16 bits with a sign

    std::string bytes;
    for (double sample : mSamples) {
        auto value = int16_t(std::lround(sample * scale));
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    return bytes;
}

}  // namespace content
