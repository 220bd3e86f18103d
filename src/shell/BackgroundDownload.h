#pragma once

#include "common/Singleton.h"
#include "engine/Array.h"
#include "engine/Callback.h"

namespace RORUR::Ab {
class Data;
class Loader;
struct Exception;
}  // namespace RORUR::Ab

// Fetches files while the player does something else. A new request takes the place of the one before.
class BackgroundDownload : public RORUR::Common::Singleton<BackgroundDownload> {
public:
    static constexpr int kForEver = -1;  // in place of a number of `retries`
    // Files that could not be had are tried again a while later, up to `retries` times. `completed` then gets true if none is
    // missing. Files that can't be written to the disk don't count.
    static void RequestDownload(const Array<String>& names, const Callback<bool>& completed, int retries);
    static void DisposeInstanceIfExist();

    static bool IsDownloading();
    static bool IsSuccess();      // whether nothing is missing after the last attempt
    static float LoadProgress();  // how much of the present attempt is done, from 0 to 1

private:
    Routine Download(Array<String> names, Callback<bool> completed, int retries);
    void GiveUp(String path, Ref<RORUR::Ab::Data> data, RORUR::Ab::Exception error);
    Array<Ref<RORUR::Ab::Data>> mMissing;
    Handle<RORUR::Ab::Loader> mLoader;
    bool mIsDownloading = false;
};

// What the first match of the tutorial needs, fetched while the player is still on his way there.
struct FirstDownloadController {
    static void StartFirstDownload();
    static bool IsSoundDownloadFinish();  // true also when nobody fetches them any more
};
