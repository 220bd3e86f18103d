// All that the game plays for ever must join the place where its repetition begins. With ./test --pictures, each piece and each
// loop of the stands is written to build/pictures, to be listened to.
#include "engine/Files.h"
#include "engine/Sound.h"
#include "sandbox/content/Sheet.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using engine::Cue;
using engine::CueSheets;

// Does nothing unless PICTURES is set. Else it writes a header by hand, then the samples as one
// channel of 16-bit numbers.
static void writeWave(const std::string& name, const engine::Samples& samples) {
    if (!getenv("PICTURES")) return;
    std::filesystem::create_directories("build/pictures");
    std::ofstream file("build/pictures/" + name + ".wav", std::ios::binary);
    // Writes as many bytes as the argument's type has, so each field depends on its cast: without
    // uint16_t the last one would take four bytes and shift all that follows.
    auto number = [&](auto value) { file.write(reinterpret_cast<char*>(&value), sizeof value); };
    constexpr uint16_t kPlain = 1, kChannels = 1, kBytes = 2;
    auto size = uint32_t(samples.size() * kBytes);

    file << "RIFF";
    // This field counts what comes after it: 4 bytes for WAVE, 24 for the format chunk and 8 for
    // the head of the data make 36.
    number(size + 36);
    file << "WAVEfmt ";
    number(uint32_t(16));
    number(kPlain);
    number(kChannels);
    number(uint32_t(engine::kSampleRate));
    number(uint32_t(engine::kSampleRate * kBytes));
    number(kBytes);
    number(uint16_t(8 * kBytes));
    file << "data";
    number(size);

    for (size_t i = 0; i < samples.size(); ++i) number(int16_t(samples[i] * 32768));
}

TEST(Music, goesOnWithoutASeam) {
    std::string host = files::contentFolder() + "/host/assets";
    std::string own = files::contentFolder() + "/streaming";
    int loops = 0;
    for (auto& folder : {host, own}) {
        for (const String& file : files::list(folder)) {
            if (!file.endsWith(".cue")) continue;
            std::string name(file.substr(0, file.indexOf(".")));
            std::string path = folder + "/" + name;
            bool isApart = std::filesystem::exists(path + ".wave");
            ASSERT_TRUE(CueSheets::Add(name, path + ".cue", isApart ? path + ".wave" : "")) << name;

            for (int id = 0; id < 100; ++id) {
                const Cue* cue = CueSheets::Find(name, id);
                if (!cue || cue->seconds < content::kForEver) continue;
                EXPECT_NE(cue->category, "SE") << name << " " << id << " is heard by who has turned the music off";
                const engine::Samples& samples = *cue->samples;
                float largest = 0;
                // The largest step between neighbours is the measure for the seam. If it is 0.2,
                // the jump from the last sample back to where the repetition begins must stay
                // below 0.1.
                for (size_t i = 1; i < samples.size(); ++i) largest = std::max(largest, std::abs(samples[i] - samples[i - 1]));
                float seam = std::abs(samples[samples.repeatsFrom()] - samples[samples.size() - 1]);
                EXPECT_LT(seam, largest / 2) << name << " " << id;
                writeWave(name + " " + std::string(cue->name), samples);
                ++loops;
            }
        }
    }
    // Without this, the test would also pass if no sheet or no endless cue were found.
    EXPECT_GT(loops, 30);
}
