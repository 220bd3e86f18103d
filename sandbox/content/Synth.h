#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace content {

// How high a tone is: a name such as "C5" or "F#4", or half tones above the A below middle C.
struct Pitch {
    double halfTones;

    Pitch(double halfTones) : halfTones(halfTones) {}
    Pitch(int halfTones) : halfTones(halfTones) {}
    Pitch(std::string_view name);
    Pitch(const char* name) : Pitch(std::string_view(name)) {}

    double hertz() const;
};

// A sound that is put together from tones and noise. Times are seconds; a volume of 1 is as loud as a file can hold.
class Synth {
public:
    explicit Synth(double seconds) : mSamples(samplesIn(seconds)) {}

    enum Timbre { Sine, Triangle, Soft, Bell, Keys, Harp, Reed, Horn, Strings };
    // Struck: rises within `attack` and then fades out until its end.
    Synth& tone(double at, double length, Pitch pitch, double volume, Timbre timbre = Sine, double attack = .005);
    // Blown or bowed: stays as loud as it is until its end.
    Synth& held(double at, double length, Pitch pitch, double volume, Timbre timbre = Sine, double attack = .03);
    // Several tones at once, "C4 E4 G4".
    Synth& chord(double at, double length, std::string_view pitches, double volume, Timbre timbre = Sine, double attack = .005);
    Synth& slide(double at, double length, Pitch from, Pitch to, double volume, Timbre timbre = Sine);
    // Noise around a pitch; the lower `breadth`, the more it is a tone.
    Synth& noise(double at, double length, double hertz, double breadth, double volume, double attack = .005);
    Synth& drum(double at, double volume);

    // Many people sing or shout a vowel, sliding from one note to another. `spread` is how many half tones they differ by.
    enum Vowel { Ah, Oh, Oo, Eh };
    struct Voices {
        Vowel vowel;
        double from, to;  // half tones, as a Pitch has them
        double spread = 5;
        double attack = .15;
    };
    Synth& voices(double at, double length, double volume, const Voices& how);
    // Applause that swells and dies down again.
    Synth& claps(double at, double length, double perSecond, double volume);
    Synth& add(double at, const Synth& other, double volume = 1);

    // What comes back from the walls, beside the sound itself; `share` is how loud it is, over the sound.
    Synth& echo(double share);         // from the stands of a stadium
    Synth& hall(double share);         // in a concert hall
    Synth& loudspeakers();             // keeps only what a stadium's loudspeakers can play
    Synth& loudness(double decibels);  // sets how loud it is to the ear, whatever it is made of; 0 is all that a file can hold
    Synth& fadeOut(double seconds);
    Synth& loop();  // what rings on past the end is heard at the beginning, so that the sound can be repeated without a gap

    double seconds() const { return double(mSamples.size()) / kRate; }
    std::string bytes() const;  // 16 bits for each sample

private:
    static constexpr int kRate = 22050;
    static size_t samplesIn(double seconds);

    template <class Envelope>
    void sound(double at, double length, double hertz, double volume, Timbre timbre, double vibrato, Envelope loudnessAt);
    void addSample(size_t at, double value);
    std::vector<double> all() const;  // the sound, and then what rings on

    std::vector<double> mSamples;
    // What rings on past the end. loop() brings it back in, loudness() and fadeOut() don't change it, and bytes() leaves it out.
    std::vector<double> mRest;
};

}  // namespace content
