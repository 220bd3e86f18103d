#include "sandbox/content/Synth.h"

#include "sandbox/content/Brush.h"

#include <algorithm>
#include <cmath>

namespace content {
namespace {

constexpr double kTurn = 6.283185307179586;
constexpr double kLoudest = .7;

double hertzOf(double note) { return 220 * std::pow(2, note / 12); }

double wave(Synth::Shape shape, double phase) {
    double sine = std::sin(kTurn * phase);
    switch (shape) {
        case Synth::Triangle: return std::asin(sine) * .6366;
        case Synth::Soft: return sine * .8 + std::sin(kTurn * phase * 2) * .25 + std::sin(kTurn * phase * 3) * .08;
        case Synth::Bell: return sine * .7 + std::sin(kTurn * phase * 2.76) * .25 + std::sin(kTurn * phase * 5.4) * .1;
        default: return sine;
    }
}

double envelope(double t, double length, double attack) {
    double fall = 1 - t / length;
    return std::min(t / attack, 1.) * fall * fall;
}

// Rises within `attack`, holds, and fades out over the last half.
double sustain(double t, double length, double attack) { return std::min({t / attack, 1., 2 * (length - t) / length}); }

// A state-variable filter in the form that is stable at every pitch; `share` is that pitch over the sample rate.
class BandPass {
public:
    BandPass(double share, double breadth) : mTune(std::tan(kTurn / 2 * share)), mDamping(breadth + mTune) {}
    double operator()(double sample) {
        double high = (sample - mDamping * mBand - mLow) / (1 + mTune * mDamping), band = mTune * high + mBand;
        mBand = band + mTune * high;
        mLow += 2 * mTune * band;
        return band;
    }

private:
    double mTune, mDamping, mLow = 0, mBand = 0;
};

}  // namespace

void Synth::add(size_t at, double value) {
    if (at < mSamples.size()) {
        mSamples[at] += value;
        return;
    }
    at -= mSamples.size();
    if (at >= mRest.size()) mRest.resize(at + 1);
    mRest[at] += value;
}

Synth& Synth::tone(double at, double length, double note, double volume, Shape shape, double attack) {
    double hertz = hertzOf(note);
    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i) {
        double t = double(i) / kRate;
        add(size_t(at * kRate) + i, volume * envelope(t, length, attack) * wave(shape, hertz * t));
    }
    return *this;
}

Synth& Synth::slide(double at, double length, double from, double to, double volume, Shape shape) {
    double phase = 0;
    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i) {
        double t = double(i) / kRate;
        phase += hertzOf(from + (to - from) * t / length) / kRate;
        add(size_t(at * kRate) + i, volume * envelope(t, length, .01) * wave(shape, phase));
    }
    return *this;
}

Synth& Synth::noise(double at, double length, double hertz, double breadth, double volume, double attack) {
    Dice dice(std::to_string(hertz) + std::to_string(length));
    BandPass filter(hertz / kRate, breadth);
    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i)
        add(size_t(at * kRate) + i, volume * envelope(double(i) / kRate, length, attack) * filter(dice.between(-1, 1)));
    return *this;
}

Synth& Synth::drum(double at, double volume) { return slide(at, .16, -8, -30, volume); }

// Sawtooth throats and some breath, through the two resonances that make the vowel.
Synth& Synth::voices(double at, double length, double volume, const Voices& how) {
    constexpr int kThroats = 24;
    constexpr double kFormants[][2] = {{760, 1250}, {500, 880}, {330, 720}, {560, 1750}};
    Dice dice(std::to_string(at) + std::to_string(how.from) + std::to_string(length));
    struct Throat {
        double pitch, phase, late;
    } throats[kThroats];
    for (Throat& throat : throats)
        throat = {std::pow(2, dice.between(-1, 1) * how.spread / 12), dice.between(0, 1), dice.between(0, .07f)};
    BandPass low(kFormants[how.vowel][0] / kRate, .35), high(kFormants[how.vowel][1] / kRate, .3);
    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i) {
        double t = double(i) / kRate, step = hertzOf(how.from + (how.to - how.from) * t / length) / kRate, sum = 0;
        for (Throat& throat : throats) {
            throat.phase += step * throat.pitch;
            throat.phase -= int(throat.phase);
            if (t > throat.late) sum += throat.phase - .5;
        }
        double air = sum / 4 + dice.between(-1, 1) * (.15 + how.spread / 8);
        add(size_t(at * kRate) + i, volume * sustain(t, length, how.attack) * (low(air) + .55 * high(air)) / 2);
    }
    return *this;
}

Synth& Synth::claps(double at, double length, double perSecond, double volume) {
    Dice dice(std::to_string(at) + std::to_string(perSecond));
    for (int i = 0, count = int(length * perSecond); i < count; ++i) {
        double t = dice.between(0, float(length));
        noise(at + t, .03, dice.between(900, 2800), .7, volume * dice.between(.3f, 1) * sustain(t, length, length / 8), .001);
    }
    return *this;
}

Synth& Synth::echo(double share) {
    std::vector<double> dry = mSamples;
    dry.insert(dry.end(), mRest.begin(), mRest.end());
    for (double delay : {.043, .097, .151, .229, .337}) {
        for (size_t i = 0; i < dry.size(); ++i) add(i + size_t(delay * kRate), dry[i] * share);
        share *= -.65;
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
    double scale = std::min(1., kLoudest / peak) * 32767;
    std::string bytes;
    for (double sample : mSamples) {
        auto value = int16_t(std::lround(sample * scale));
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    return bytes;
}

}  // namespace content
