#pragma once

#include "common/Singleton.h"
#include "engine/Array.h"
#include "engine/Draw.h"
#include "framework/ab/Data.h"

namespace RORUR::Ab {

class Loader;

// Waits for one picture on behalf of its node.
class LoadProxy : public Component {
public:
    Callback<Ref<engine::Texture>, LoadProxy*> onLoaded;
};

// A bank of pictures that many show: each is loaded once, handed to all who wait for it, and kept until a purge. Of the
// bundles that they came from only the latest stay loaded.
class ProxyManager : public Common::Singleton<ProxyManager> {
public:
    // Calls proxy->onLoaded: at once when the bank has the picture, and never before the proxy's node is active.
    static void Load(const String& file, LoadProxy* proxy);
    // Forgets the pictures that no proxy needs any more, or with `force` all; never one whose bundle is still loaded.
    static void Purge(bool force);
    static void ClearLoadedCallback();  // takes onLoaded from all proxies that have asked

    static inline Callback<> onFinished;
    static inline Callback<String, Ref<Data>, Exception> onError, onFailedWrite;
    static inline Query<bool> purgePolicy;  // whether to purge, asked whenever a picture has to be loaded

    float downloadTimeout = 4;
    int downloadRetryNum = 5, downloadParallelNum = 5;
    int unloadExecDataNum = 32;  // once so many bundles are loaded, some are unloaded
    int unloadDataNum = 16;      // how many are unloaded then

protected:
    void OnSingletonAwake() override;
    void OnSingletonDestroy() override;

private:
    struct Wrap;
    static Routine LoadWait(String file, Handle<LoadProxy> proxy);
    static void LoadAsync(const Ref<Wrap>& wrap, const Ref<Data>& data);
};

// What a set of files still needs to download.
struct DownloadInfo {
    int64_t totalSize = 0;
    Array<Ref<Data>> datas;       // the entries that were asked for and need a download
    Array<Ref<Data>> totalDatas;  // all that has to be downloaded for them
};
DownloadInfo GetDownloadInfo(const Array<Ref<Data>>& all);
int64_t GetDownloadedFileSize(const Array<Ref<Data>>& all);  // how many bytes of these files are here already

}  // namespace RORUR::Ab
