#pragma once

#include "engine/Array.h"
#include "engine/Bundle.h"
#include "engine/Callback.h"
#include "framework/ab/Define.h"

#include <memory>

namespace RORUR::Ab {

// One file of the bundle host, as a row of its list has it: a bundle or raw bytes.
class Data : public Object {
public:
    // Exists: it is on this device, and not in memory. NotExists: it has to be downloaded.
    enum class State : int { Unknown = -1, NotExists, Downloading, Exists, Loading, Loaded };

    State state = State::Unknown;
    Define::EntryType type = Define::EntryType::Asset;
    String path = "assets/", name;
    bool save = false;              // whether it is kept on this device
    bool isStreamedAssets = false;  // whether it came with the program
    bool isHashCheck = false;       // whether `hash` is known
    uint32_t hash = 0;              // the CRC-32 of the file
    int size = 0;
    String category;
    Array<String> tags;
    Array<int> dependencies;  // the entries that it needs, by their place in the list of the manager
    Define::Language language = Define::Language::ja;
    int index = 0;     // its own place in the manager's list
    int refcount = 0;  // how many loads have not been unloaded yet
    float downloadProgress = 0;

    // While it is loaded, one of these two is set.
    Ref<engine::Bundle> asset;
    std::shared_ptr<const std::string> bytes;
    bool isOnlyInMemory = false;  // whether what is loaded has no file on this device, as when the disk is full

    bool IsUnknown() const { return state == State::Unknown; }
    bool IsNeedDownload() const { return state == State::NotExists; }
    bool IsDownloading() const { return state == State::Downloading; }
    bool IsExists() const { return state == State::Exists; }
    bool IsLoading() const { return state == State::Loading; }
    bool IsLoaded() const { return state == State::Loaded; }
    bool IsAsset() const { return type == Define::EntryType::Asset || type == Define::EntryType::Pack; }
    String FullPath() const { return path + name; }
    String StorageFullPath() const;
    int DownloadedSize() const;
};

using Completed = Callback<Ref<Data>>;

// Why something could not be had. The callbacks for errors get it; nobody throws it.
struct Exception {
    enum class Code { Unknown, FileIO, FileEOF, Timeout, Hash, Parse, Version };
    Code code = Code::Unknown;
    String message;
    String ToString() const;
};

}  // namespace RORUR::Ab
