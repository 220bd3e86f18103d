/*
 * Registers cue sheets with the engine by name, from a folder or from bundle entries. A name that
 * is already registered returns true at once, so calls can be repeated. Bundle files that exist
 * but can't be added are fetched anew, for a later call to use.
 */
#include "framework/sound/Sheets.h"

#include "engine/Files.h"
#include "engine/Sound.h"
#include "framework/ab/Manager.h"

namespace RORUR::Sound {

using engine::CueSheets, engine::MappedArchive;

std::string StreamingAssetsPath() { return files::contentFolder() + "/streaming"; }

MappedArchive archiveOf(const Ref<Ab::Data>& data) {
    if (data->isOnlyInMemory && data->bytes) return MappedArchive(data->bytes);
    return std::string(data->StorageFullPath());
}

// For a file that can't be read. The sounds are there the next time that somebody asks for them.
static void fetchAgain(const Ref<Ab::Data>& data) {
    if (data->isStreamedAssets) return;
    Ab::Manager::RemoveCacheFile(data);
    Ab::Manager::Download(data);
}

bool LoadCueSheet(const String& name, const String& folder, bool useAwb) {
    if (CueSheets::Has(name)) return true;
    std::string base = std::string(folder) + "/" + std::string(name);
    return CueSheets::Add(name, base + ".cue", useAwb ? base + ".wave" : "");
}

bool LoadCueSheet(const String& name, Place place, bool useAwb) {
    if (place == Place::StreamingAssets) return LoadCueSheet(name, StreamingAssetsPath(), useAwb);
    if (CueSheets::Has(name)) return true;

    Ref<Ab::Data> cue = Ab::Manager::GetData(name + ".cue");
    Ref<Ab::Data> wave = useAwb ? Ab::Manager::GetData(name + ".wave") : nullptr;
    // Nothing is added while one of the files is absent, so a missing wave also fails the whole
    // sheet.
    if (!Ab::Manager::Exists(cue) || (useAwb && !Ab::Manager::Exists(wave))) return false;
    if (CueSheets::Add(name, archiveOf(cue), wave ? archiveOf(wave) : MappedArchive())) return true;

    // The result doesn't tell which of the files was unreadable, so both are replaced.
    fetchAgain(cue);
    if (wave) fetchAgain(wave);
    return false;
}

}  // namespace RORUR::Sound
