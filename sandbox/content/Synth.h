#pragma once

#include <string>
#include <vector>

namespace content {

class Dice;

// A sound that is put together from tones and noise. Times are seconds, notes count half tones from the A below middle C.
class Synth {
public:
    explicit Synth(double seconds) : mSamples(size_t(seconds * kRate)) {}

    enum Shape { Sine, Triangle, Soft, Bell };
    // Rises within `attack` and then fades out until its end.
    Synth& tone(double at, double length, double note, double volume, Shape shape = Sine, double attack = .005);
    Synth& slide(double at, double length, double from, double to, double volume, Shape shape = Sine);
    // Noise around a pitch; the lower `breadth`, the more it is a tone.
    Synth& noise(double at, double length, double hertz, double breadth, double volume, double attack = .005);
    Synth& drum(double at, double volume);
    // Many people sing or shout a vowel, sliding from one note to another. `spread` is how many half tones they differ by.
    enum Vowel { Ah, Oh, Oo, Eh };
    struct Voices {
        Vowel vowel;
        double from, to;
        double spread = 5;
        double attack = .15;
    };
    Synth& voices(double at, double length, double volume, const Voices& how);
    Synth& claps(double at, double length, double perSecond, double volume);  // swell and thin out
    Synth& echo(double share);                                                // as between the stands of a stadium
    Synth& fadeOut(double seconds);
    Synth& loop();  // what rang on past the end goes on at the beginning

    double seconds() const { return double(mSamples.size()) / kRate; }
    std::string bytes() const;  // 16 bits a sample, not too loud

private:
    static constexpr int kRate = 22050;
    void add(size_t at, double value);
    std::vector<double> mSamples, mRest;
};

// A piece of half a minute or more that can be repeated. Its mood follows from its name.
Synth music(std::string_view name);

}  // namespace content
