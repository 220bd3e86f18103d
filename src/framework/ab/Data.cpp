/*
 * Works out where the file of an entry lies, how much of it has arrived, and how an error reads as
 * text.
 */
#include "framework/ab/Data.h"

#include "framework/ab/Manager.h"

namespace RORUR::Ab {

String Data::StorageFullPath() const {
    return (isStreamedAssets ? Manager::StreamedAssetsPath(language) : Manager::AssetPath()) + FullPath();
}

int Data::DownloadedSize() const {
    // With a size of 1000 and a progress of 0.25 this is 250.
    if (state == State::Downloading) return int(downloadProgress * float(size));
    return state == State::Unknown || state == State::NotExists ? 0 : size;
}

String Exception::ToString() const {
    // In the order of Code, whose value is the index.
    static constexpr const char* kNames[] = {"Unknown", "FileIO", "FileEOF", "Timeout", "Hash", "Parse", "Version"};
    return String("RORUR.Ab.Exception [code:") + kNames[int(code)] + "] " + message;
}

}  // namespace RORUR::Ab
