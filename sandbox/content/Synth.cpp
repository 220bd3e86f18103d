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

}  // namespace

void Synth::add(size_t at, double value) {
    if (at < mSamples.size()) mSamples[at] += value;
    else if (mRest.resize(std::max(mRest.size(), at - mSamples.size() + 1)); true) mRest[at - mSamples.size()] += value;
}

Synth& Synth::tone(double at, double length, double note, double volume, Shape shape, double attack) {
    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i) {
        double t = double(i) / kRate;
        add(size_t(at * kRate) + i, volume * envelope(t, length, attack) * wave(shape, hertzOf(note) * t));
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
    double low = 0, band = 0, tune = 2 * std::sin(kTurn / 2 * hertz / kRate);
    for (size_t i = 0, count = size_t(length * kRate); i < count; ++i) {
        low += tune * band;
        band += tune * (dice.between(-1, 1) - low - breadth * band);
        add(size_t(at * kRate) + i, volume * envelope(double(i) / kRate, length, attack) * band);
    }
    return *this;
}

Synth& Synth::drum(double at, double volume) { return slide(at, .16, -8, -30, volume); }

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

Synth music(std::string_view name) {
    struct Mood {
        double beat;
        int chords[4][3];
    };
    static constexpr Mood kBright = {.46, {{3, 7, 10}, {-2, 2, 5}, {0, 3, 7}, {-4, 0, 3}}};
    static constexpr Mood kCalm = {.56, {{-4, 0, 3}, {3, 7, 10}, {-2, 2, 5}, {0, 3, 7}}};
    static constexpr Mood kTense = {.38, {{0, 3, 7}, {-4, 0, 3}, {-5, -2, 2}, {-2, 2, 5}}};
    static constexpr Mood kSad = {.7, {{0, 3, 7}, {-4, 0, 5}, {-7, -4, 0}, {-5, -1, 2}}};
    auto has = [&](std::string_view word) { return name.find(word) != name.npos; };
    const Mood& mood = has("bad")                                  ? kSad
                       : has("rival") || has("pvp") || has("star") ? kTense
                       : has("main") || has("normal")              ? kCalm
                                                                   : kBright;

    Dice dice(name);
    double bar = mood.beat * 4;
    int key = dice.roll(5) - 2;
    Synth song(bar * 8);
    for (int i = 0; i < 8; ++i) {
        auto& chord = mood.chords[i % 4];
        for (int note : chord) song.tone(bar * i, bar * 1.2, key + note, .09, Synth::Soft, .12);
        for (int beat = 0; beat < 4; ++beat) {
            song.tone(
                bar * i + mood.beat * beat, mood.beat * .95, key + chord[0] - 24 + (beat == 3 ? 7 : 0), .22, Synth::Triangle);
            if (&mood != &kSad) song.drum(bar * i + mood.beat * beat, beat % 2 ? .12 : .3);
            song.noise(bar * i + mood.beat * (beat + .5), .05, 7000, .5, .05);
        }
        for (int step = 0; step < 8; ++step)
            if (dice.roll(5))
                song.tone(bar * i + mood.beat * step / 2, mood.beat * 1.4,
                    key + chord[dice.roll(3)] + 12 + (dice.roll(4) ? 0 : 12), .1, has("comical") ? Synth::Triangle : Synth::Bell);
    }
    return song.loop();
}

}  // namespace content
