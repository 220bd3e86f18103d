/*
 * Gathers cues as lines of text with tabs between their fields, and their samples as bytes under a
 * name, until write() packs both into one bundle or into two.
 */
#include "sandbox/content/Sheet.h"

#include "engine/Bundle.h"
#include "engine/Files.h"
#include "engine/Format.h"

#include <stdexcept>

namespace content {

void Sheet::add(const Cue& cue, const std::string& sound, const Synth& samples) {
    mCues += Format::text("{0}\t{1}\t{2}\t{3}\t{4}\t{5}\t{6}\t{7}\n", cue.id, cue.name, cue.category, cue.seconds, sound,
        cue.controls, cue.manner, cue.repeatsFrom);
    // The first samples given under a name are kept. A later cue with the same name shares them,
    // whatever samples it brings.
    if (!mSounds.contains(sound)) mSounds[sound] = samples.bytes();
}

void Sheet::write(const std::string& path, Form form) const {
    bool apart = form == SoundsApart;
    std::vector<engine::Bundle::Asset> sounds;
    std::vector<engine::Bundle::Asset> cues = {{"cues", engine::AssetKind::Data, mCues}};
    auto& file = apart ? sounds : cues;
    for (auto& [name, bytes] : mSounds) file.push_back({name, engine::AssetKind::Sound, bytes});
    bool good = files::write(path + ".cue", engine::Bundle::pack(cues)) &&
                (!apart || files::write(path + ".wave", engine::Bundle::pack(sounds)));
    if (!good) throw std::runtime_error(path);
}

}  // namespace content
