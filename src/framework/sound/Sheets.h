#pragma once

#include "engine/Archive.h"
#include "engine/String.h"
#include "framework/ab/Data.h"

namespace RORUR::Sound {

// Where the files of a cue sheet are: "<name>.cue", and "<name>.wave" where there is one.
enum class Place { Bundles, StreamingAssets };

std::string StreamingAssetsPath();
engine::MappedArchive archiveOf(const Ref<Ab::Data>& data);  // the file of an entry; without one, what is in memory

// Makes the sounds of a cue sheet playable; nothing happens when they are already. False when its files are not on this device.
// `useAwb` says that the sheet also has a ".wave" file.
constexpr bool kWithWaves = true;
bool LoadCueSheet(const String& name, Place place, bool useAwb);
bool LoadCueSheet(const String& name, const String& folder, bool useAwb);

}  // namespace RORUR::Sound
