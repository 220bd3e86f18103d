#include "framework/sound/Sheets.h"

#include "engine/Files.h"
#include "engine/Sound.h"
#include "framework/ab/Manager.h"

namespace RORUR::Sound {

using engine::CueSheets;

std::string StreamingAssetsPath() { return files::contentFolder() + "/streaming"; }

// The path of a bundle entry, when it is stored.
static std::string stored(const String& name) {
    Ref<Ab::Data> data = Ab::Manager::GetData(name);
    return Ab::Manager::Exists(data) ? std::string(data->StorageFullPath()) : "";
}

static void fetchAgain(const String& name) {
    Ref<Ab::Data> data = Ab::Manager::GetData(name);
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
    std::string cue = stored(name + ".cue");
    std::string wave = useAwb ? stored(name + ".wave") : "";
    if (cue.empty() || (useAwb && wave.empty())) return false;
    if (CueSheets::Add(name, cue, wave)) return true;
    fetchAgain(name + ".cue");
    if (useAwb) fetchAgain(name + ".wave");
    return false;
}

}  // namespace RORUR::Sound
