/*
 * Checks music, effects, voices and the crowd with sheets made on the spot, whose tones have a
 * known loudness. Some tests move the game's clock by hand and ask the players for status and
 * volume. Others let SDL write what it plays into a file and measure the samples, which takes real
 * time. Those need the recording first, then an open speaker, and then the sound. Music, effects
 * and voices find their cues in the same class-wide set of sheets.
 */
#include "engine/Sound.h"

#include "engine/Bundle.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Node.h"
#include "framework/sound/BGM.h"
#include "framework/sound/SE.h"
#include "framework/sound/Voice.h"
#include "tests/Hand.h"
#include "ui/Sound.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cmath>
#include <csignal>
#include <stdexcept>

using namespace RORUR::Sound;
using Status = SoundSource::Status;
using Music = BGM::Player;
using Effects = SE::Player;

namespace {

constexpr double kForEver = 999;

// A sheet whose cues are a second of a tone, of silence, or half of each.
String sheet(const std::string& name, double hertz = 440) {
    std::string tone;
    for (int i = 0; i < engine::kSampleRate; ++i) {
        // 16384 is half of what 16 bits hold, so a tone peaks at .5. The expected loudness values
        // below are all derived from this.
        auto sample = int16_t(16384 * std::sin(6.283185307 * hertz * i / engine::kSampleRate));
        tone.append(reinterpret_cast<char*>(&sample), 2);
    }
    // The silent second half lets a test tell from the loudness alone how far a piece has come.
    std::string half = tone.substr(0, tone.size() / 2) + std::string(tone.size() / 2, 0);
    std::string silence(tone.size(), 0);

    std::string cues = "0\tlong\tBGM\t" + std::to_string(kForEver) +
                       "\ttone\n1\tshort\tSE\t0\ttone\n2\tcrowd\tAUDIENCE\t0\ttone\tCheer:0.5 Excite:0\n"
                       "3\tdrum\tAUDIENCE\t999\ttone\n"
                       "4\tfanfare\tSE\t0\tsilence\t\tfanfare\n"
                       "5\tprelude\tSE\t999\thalf\t\t\t0.5\n";
    cues += "6\t" + name + "\tBGM\t999\thalf\t\tresumed\n";
    std::string path = files::dataFolder() + "/" + name;
    files::write(path + ".cue", engine::Bundle::pack({{"cues", engine::AssetKind::Data, cues}}));
    files::write(path + ".wave", engine::Bundle::pack({{"tone", engine::AssetKind::Sound, tone},
                                     {"half", engine::AssetKind::Sound, half}, {"silence", engine::AssetKind::Sound, silence}}));
    return name;
}

// The volumes of the two pieces, the current one first, in tenths.
std::pair<long, long> volumes() {
    std::vector<SoundSource*> sources = Node::FindActive("bgm_source")->GetComponents<SoundSource>();
    auto tenths = [](SoundSource* source) {
        return source->status() == Status::Playing ? std::lround(source->volume() * 10) : -1;
    };
    long first = tenths(sources[0]);
    long second = tenths(sources[1]);
    return {std::max(first, second), std::min(first, second)};
}

// Names no cue. The tests count on hearing an unbroken tone then, unlike that of cue 6.
void play(const String& name) { Music::PlayPathName(files::dataFolder(), name); }

std::vector<float> samplesOf(const std::string& bytes) {
    std::vector<float> samples(bytes.size() / sizeof(float));
    // Copied, not cast, because the bytes of a string need not be aligned for floats. An
    // incomplete float at the end is dropped.
    std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(float));
    return samples;
}

// Lets the thread that plays go on until the condition is met. If it never is, the test fails.
template <class Condition>
void waitUntil(Condition isMet) {
    constexpr int kPatience = 30'000;  // milliseconds; a busy machine may be late
    // Each round sleeps for at least a millisecond, so this gives up after 30 seconds or somewhat
    // later.
    for (int waited = 0; !isMet(); ++waited) {
        if (waited > kPatience) throw std::runtime_error("the sound that the test waits for never comes");
        usleep(1'000);
    }
}

// What the loudspeakers get, in a file: a left and a right sample for each moment.
class Recording {
public:
    // Has to run before the speaker is opened, since SDL chooses its driver and file by these
    // variables.
    Recording() {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", mPath.c_str(), 1);
    }
    int64_t bytes() const { return files::size(mPath); }
    // Returns only what is written after the call, and blocks until there is enough of it. Each
    // moment takes two floats, 8 bytes. Calls in a row therefore also serve to let real time go
    // by.
    std::string next(double seconds) const {
        int64_t from = bytes();
        int64_t count = int64_t(seconds * engine::kSampleRate) * 2 * int64_t(sizeof(float));
        waitUntil([&] { return bytes() >= from + count; });
        return files::read(mPath)->substr(size_t(from), size_t(count));
    }
    // Compares signed values, which is enough for a wave that swings equally far both ways. The
    // time must cover at least one sample, or there is no largest one to read.
    float loudest(double seconds) const {
        std::vector<float> heard = samplesOf(next(seconds));
        return *std::ranges::max_element(heard);
    }

private:
    std::string mPath = files::dataFolder() + "/heard";
};

// A sheet whose effects can be heard from now on.
String openEffects() {
    String name = sheet("a");
    EXPECT_TRUE(Speaker::Open());
    Effects::Initialize(Node::KeptRoot());
    Effects::AddCueSheetPathName(files::dataFolder(), name, true);
    return name;
}

}  // namespace

TEST(Sound, fadesAndCrossesOverInGameTime) {
    Music::Initialize(Node::KeptRoot(), true, 8, false);
    String a = sheet("a");
    String b = sheet("b");
    play(a);
    pass(.1f);
    // From 0 to 1 in two seconds: one second later the volume is .5, which counts as 5 tenths.
    Music::Fade(0, 1, 2);
    pass(1);
    EXPECT_EQ(volumes().first, 5);
    // At time scale 0 five seconds change nothing, so the fade still has its second half to go.
    Clock::SetTimeScale(0);
    pass(5);
    EXPECT_EQ(volumes().first, 5);
    Clock::SetTimeScale(1);
    pass(1.5f);
    EXPECT_EQ(volumes(), std::pair(10l, -1l));

    // Music takes its cue from the sheet that the effects have added, so no path is needed for the
    // crossing.
    Effects::AddCueSheetPathName(files::dataFolder(), b, true);
    Music::CrossFade(b, 1);
    pass(.8f);
    EXPECT_EQ(volumes(), std::pair(8l, 2l));
    pass(.4f);
    EXPECT_EQ(volumes(), std::pair(10l, -1l));
    EXPECT_FALSE(engine::CueSheets::Has(a));
    EXPECT_TRUE(Music::Playing());

    auto spectrum = Music::GetSpectrum();
    EXPECT_EQ(std::max_element(spectrum.begin(), spectrum.end()) - spectrum.begin(), 3);  // 440 of 60 to 9000 Hz

    Music::Stop(true, 1);
    pass(.5f);
    EXPECT_EQ(volumes().first, 5);
    pass(.6f);
    EXPECT_FALSE(Music::Playing());
    // The music's end removes the sheet, though it was added through the effects.
    EXPECT_FALSE(engine::CueSheets::Has(b));
}

TEST(Sound, aSheetWithoutAllOfItsSoundsIsNoSheet) {
    std::string path = files::dataFolder() + "/" + std::string(sheet("a"));
    std::string waves = *files::read(path + ".wave");
    EXPECT_FALSE(engine::CueSheets::Add("a", path + ".cue", path + ".none"));
    files::write(path + ".wave", waves.substr(0, waves.size() / 2));
    EXPECT_FALSE(engine::CueSheets::Add("a", path + ".cue", path + ".wave"));
    // The same bytes are accepted once they are complete, so a failed attempt does not stand in
    // the way of a later one.
    files::write(path + ".wave", waves);
    EXPECT_TRUE(engine::CueSheets::Add("a", path + ".cue", path + ".wave"));
}

TEST(Sound, playsEffectsOnFreeChannels) {
    String a = sheet("a");
    EXPECT_EQ(Effects::Play(a, 1), -1);
    Effects::Initialize(Node::KeptRoot(), 3);
    EXPECT_EQ(Effects::Play(a, 1), -1);

    Effects::AddCueSheetPathName(files::dataFolder(), a, true);
    EXPECT_EQ(Effects::Play(a, 1), 0);
    EXPECT_EQ(Effects::Play(a, "long"), 1);
    // There is no channel 7 among three, so the effect goes to the free channel 2.
    EXPECT_EQ(Effects::Play(a, 1, 7), 2);
    EXPECT_EQ(Effects::Play(a, 1), -1);
    // A negative cue plays nothing, even on a channel that is asked for by number.
    EXPECT_EQ(Effects::Play(a, -1, 0), -1);
    EXPECT_EQ(Effects::GetStatus(0), Status::Preparing);

    pass(.5f);
    EXPECT_EQ(Effects::GetStatus(0), Status::Playing);
    // A channel asked for by number is taken even while it plays. Its sound begins anew here, so
    // .6 seconds later it is still playing, while the one on channel 0 has ended after 1.1.
    EXPECT_EQ(Effects::Play(a, 1, 2), 2);
    pass(.6f);
    EXPECT_EQ(Effects::GetStatus(0), Status::PlayEnd);
    EXPECT_EQ(Effects::GetStatus(1), Status::Playing);
    EXPECT_EQ(Effects::GetStatus(2), Status::Playing);
    EXPECT_EQ(Effects::Play(a, 1), 0);

    Effects::RemoveCueSheet(a);
    EXPECT_EQ(Effects::GetStatus(1), Status::Stopped);
    // Three channels are numbered 0 to 2, so 3 is an error and not merely stopped.
    EXPECT_EQ(Effects::GetStatus(3), Status::Error);
}

TEST(Sound, opensTheMouthAsLongAsAVoiceSpeaks) {
    String a = sheet("a");
    Effects::AddCueSheetPathName(files::dataFolder(), a, true);
    Voice::Player.Initialize(Node::KeptRoot());
    auto* lips = Node::Create("face")->AddComponent<Voice::LipSync>();
    EXPECT_EQ(Voice::Player.Play(a, 1), 0);
    EXPECT_EQ(Voice::Player.Play(a, 1), 1);
    EXPECT_EQ(Voice::Player.Play(a, 1), -1);

    lips->Play(0);
    // Small steps, .9 seconds in all, end shortly before the voice's one second is over.
    for (int i = 0; i < 45; ++i) pass(.02f);
    // A sine with a peak of .5 has a root mean square of .5 / √2 = .3535.
    EXPECT_NEAR(Voice::Player.GetRms(0), .3535f, .01f);
    EXPECT_EQ(lips->Value(), 1);

    // Scales the loudness to exactly .5, for which the mouth opens to 1 / 1.3, about .77. This
    // must be read while the voice sounds, as it divides by the loudness.
    lips->rmsAmp = .5f / Voice::Player.GetRms(0);
    for (int i = 0; i < 4; ++i) pass(.02f);
    EXPECT_NEAR(lips->Value(), 1 / 1.3f, .05f);
    // The voice ends .02 seconds into this; the rest is time for the mouth to close.
    for (int i = 0; i < 60; ++i) pass(.02f);
    EXPECT_LT(lips->Value(), .01f);
}

TEST(Sound, isHeardWhereThereIsADevice) {
    ASSERT_TRUE(Speaker::Open());  // the test runner's plays to nobody
    Effects::Initialize(Node::KeptRoot());
    Effects::AddCueSheet("se_sys", true);
    for (int cue = 1; cue <= 18; ++cue) {
        // Cues take turns on channels 0 to 7: 8 plays on 0, and 9 on 1.
        EXPECT_GE(Effects::Play("se_sys", cue, cue % 8), 0);
        pass(.05f);
    }
    Effects::Stop();
}

TEST(Sound, whatEndedWhileTheWindowWasAwayIsNotHeardAfterwards) {
    Recording recording;
    String a = openEffects();
    Speaker::Pause(true);
    EXPECT_EQ(Effects::Play(a, 1), 0);
    // Game time goes on while the speaker is paused, so the effect ends without having been heard.
    pass(1.1f);
    pass(.1f);
    ASSERT_EQ(Effects::GetStatus(0), Status::PlayEnd);
    Speaker::Pause(false);
    // Silence consists of zero bytes only, so one other byte in .3 seconds would give the effect
    // away.
    EXPECT_EQ(recording.next(.3).find_first_not_of('\0'), std::string::npos);
}

// Auto-progress plays match after match unseen, each with its own sheets.
TEST(Sound, whatEndedWhileTheWindowIsAwayTakesUpNoMemory) {
    String a = openEffects();
    String b = sheet("b");
    Effects::AddCueSheetPathName(files::dataFolder(), b, true);
    Speaker::Pause(true);
    // Held weakly, so that the test itself does not keep the samples in memory.
    std::weak_ptr samples = engine::CueSheets::Find(a, 1)->samples;
    EXPECT_EQ(Effects::Play(a, 1), 0);
    Effects::RemoveCueSheet(a);
    EXPECT_EQ(Effects::Play(b, 1), 0);
    EXPECT_TRUE(samples.expired());
}

TEST(Sound, theLoopsOfTheStandsKeepOneTime) {
    Recording recording;
    String a = openEffects();
    for (int channel : {0, 1}) {
        Effects::Play(a, 3, channel);
        // The second loop starts at least .11 seconds later. That is 48.4 swings of 440 Hz, so if
        // it began at its own start, the two would nearly cancel out.
        recording.next(.11);
    }
    // Two waves of half the full volume add up only when they swing together.
    auto heard = samplesOf(recording.next(.05));
    // The mix goes through tanh, which keeps it below 1: .5 + .5 is heard as .76.
    EXPECT_NEAR(*std::ranges::max_element(heard), std::tanh(1.f), .01f);
}

TEST(Sound, aKickIsHeardFromItsFirstMoment) {
    Recording recording;
    String a = openEffects();
    Effects::Play(a, 1);
    auto heard = samplesOf(recording.next(.2));
    auto begins = std::ranges::find_if(heard, [](float sample) { return sample != 0; });
    // Keeps the range below within what was recorded.
    ASSERT_GT(heard.end() - begins, 200);
    // 200 samples are 100 moments for two ears. The wave must reach its full peak within them,
    // which a slow fading in would prevent.
    EXPECT_NEAR(*std::max_element(begins, begins + 200), std::tanh(.5f), .01f);
}

TEST(Sound, musicDoesNotBreakOff) {
    Recording recording;
    String a = sheet("a");
    ASSERT_TRUE(Speaker::Open());
    Music::Initialize(Node::KeptRoot());
    play(a);
    recording.next(.1);
    Music::Stop();
    // Stopping fades the music out: it can still be heard at first, and is gone a little later.
    EXPECT_GT(recording.loudest(.2), .2f);
    recording.next(.3);
    EXPECT_EQ(recording.loudest(.1), 0);
}

TEST(Sound, theCrowdDoesNotBreakOff) {
    Recording recording;
    String a = openEffects();
    Effects::Play(a, 3);
    recording.next(.2);
    // The loop's sheet goes away while it plays. The loop itself has no silent part, so the
    // silence at the end shows that it has faded out.
    Effects::RemoveCueSheet(a);
    EXPECT_GT(recording.loudest(.2), .2f);
    recording.next(.3);
    EXPECT_EQ(recording.loudest(.1), 0);
}

TEST(Sound, musicComesBackWithTheDevice) {
    Recording recording;
    // Copied, because the next setenv() may make the pointer invalid.
    std::string place = getenv("SDL_DISKAUDIOFILE");
    setenv("SDL_DISKAUDIOFILE", "/none/none", 1);
    EXPECT_FALSE(Speaker::Open());
    Music::Initialize(Node::KeptRoot());
    play(sheet("a"));

    // This device ends as soon as something is heard, like one whose sound server is started anew: it plays into a pipe that
    // nobody reads any more.
    std::string pipe = files::dataFolder() + "/pipe";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    int reader = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);  // without one, opening the device would wait for it
    // Otherwise writing to a pipe without a reader would end the process instead of failing.
    signal(SIGPIPE, SIG_IGN);
    setenv("SDL_DISKAUDIOFILE", pipe.c_str(), 1);
    ASSERT_TRUE(Speaker::Open());
    close(reader);

    // From here on, a device that is opened anew writes into the recording again.
    setenv("SDL_DISKAUDIOFILE", place.c_str(), 1);
    Speaker::Pause(true);
    // With a clock set by hand, the 200 real milliseconds below do not count as waiting, and no
    // new device may be opened yet.
    Clock::setByHand(0);
    for (int i = 0; i < 200; ++i) {
        Speaker::KeepOpen();
        usleep(1'000);
    }
    EXPECT_LE(recording.bytes(), 0) << "the sound server has only just been started, and would hold up the game";
    engine::advanceClocks(6);
    waitUntil([&] {
        Speaker::KeepOpen();
        return recording.bytes() > 0;
    });
    EXPECT_EQ(recording.loudest(.2), 0) << "the window is still away";
    Speaker::Pause(false);
    recording.next(.1);
    EXPECT_GT(recording.loudest(.1), .4f);
}

TEST(Sound, musicMakesRoomForAFanfareThatIsHeard) {
    Recording recording;
    String a = sheet("a");
    ASSERT_TRUE(Speaker::Open());
    Music::Initialize(Node::KeptRoot());
    Effects::Initialize(Node::KeptRoot());
    play(a);
    recording.next(.1);

    Effects::SetVolume(0);
    Effects::Play(a, 4);
    recording.next(.15);
    // At volume 0 nobody hears the fanfare, so the music keeps its full peak of .5.
    EXPECT_NEAR(recording.loudest(.05), std::tanh(.5f), .01f);

    Effects::SetVolume(1);
    Effects::Play(a, 4);
    recording.next(.15);
    // The fanfare's own sound is silent, so only the music is measured: it drops to a fifth, from
    // .5 to .1.
    EXPECT_NEAR(recording.loudest(.05), std::tanh(.1f), .01f);
    Effects::Stop();
    recording.next(1.1);
    EXPECT_NEAR(recording.loudest(.05), std::tanh(.5f), .01f);
    // Making room leaves the volume that was set for the music untouched.
    EXPECT_EQ(Music::GetVolume(), 1);
}

TEST(Sound, aPreludeIsHeardOnce) {
    Recording recording;
    String a = openEffects();
    Effects::Play(a, 5);
    EXPECT_GT(recording.loudest(.3), .4f);
    recording.next(.3);
    // The prelude repeats from .5 seconds, where its sound is already silent. A whole second
    // covers one full round.
    EXPECT_EQ(recording.loudest(1), 0);
}

TEST(Sound, theCrowdDoesNotCheerTwiceAtOnce) {
    Recording recording;
    String a = openEffects();
    for (int channel : {0, 1, 2}) Effects::Play(a, 2, channel);
    recording.next(.35);
    // Three cheers at full strength would add up to tanh(1.5), about .91. Only one may be left by
    // now.
    EXPECT_NEAR(recording.loudest(.05), std::tanh(.5f), .01f);
}

TEST(Sound, theMusicOfTheClubGoesOnWhereItWasStopped) {
    Music::Initialize(Node::KeptRoot(), true);
    String a = sheet("a");
    String b = sheet("b");
    SoundSource* source = Node::FindActive("bgm_source")->GetComponent<SoundSource>();
    auto isSilentAfter = [&](float seconds) {
        for (int i = 0; i < 10; ++i) pass(seconds / 10);
        return source->Level() == 0;
    };

    // Half a second of a tone, and then half a second of silence.
    auto playFrom = [&](bool reset) { Music::PlayPathName(files::dataFolder(), a, reset, 6); };
    playFrom(false);
    EXPECT_TRUE(isSilentAfter(.6f));
    play(b);
    EXPECT_FALSE(isSilentAfter(.6f)) << "other music begins anew";
    playFrom(false);
    // Goes on at .6: 1.1 seconds later it is at 1.7, which is .7 of the second round and silent.
    // From the start it would be at .1, in the tone, as after the reset below.
    EXPECT_TRUE(isSilentAfter(1.1f));
    playFrom(true);
    EXPECT_FALSE(isSilentAfter(1.1f));
}

TEST(Sound, aClickIsHeardOnce) {
    using namespace Palvo;
    Node* button = Node::Create("button");
    auto* click = button->AddComponent<Base::SE::ClickSE>();
    pass(.1f);
    click->PlayClickSE();
    EXPECT_EQ(Sound::PalvoSound::LastPlayed(), "se_sys 1");
    pass(.1f);
    Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);
    click->PlayClickSE();
    // Effect 3 is still the last one, so a click adds no sound of its own where another has just
    // been played.
    EXPECT_EQ(Sound::PalvoSound::LastPlayed(), "se_sys 3");
}

TEST(Sound, followsTheControlsThatItsCueNames) {
    std::string path = files::dataFolder() + "/" + std::string(sheet("stands"));
    ASSERT_TRUE(engine::CueSheets::Add("stands", path + ".cue", path + ".wave"));
    auto* source = Node::Create("source")->AddComponent<SoundSource>();
    source->cueSheet = "stands";
    source->Play("crowd");
    settle(2);
    float full = source->Level();
    source->SetControl("Situation", 0);
    source->SetControl("Cheer", 0);
    source->SetControl("Excite", .5f);
    // The number after a control's name is the level at value 0. Cheer at 0 gives .5, and Excite
    // at .5 lies halfway between 0 and 1, so .5 * .5 = .25. The cue does not name Situation, which
    // therefore changes nothing.
    EXPECT_NEAR(source->Level() / full, .25f, .001f);
}
