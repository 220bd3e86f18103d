#pragma once

#include "common/Singleton.h"
#include "engine/Map.h"
#include "framework/ab/Data.h"

namespace RORUR::Ab {

class Loader;

// Knows every file of the bundle host, fetches and loads them, and gives what is in them. Each file is an entry of a list: a Data.
// A screen asks for an entry, loads it, takes its assets when it is called back, and leaves it to the next change of scene to
// unload all.
class Manager : public Common::Singleton<Manager> {
public:
    static void Initialize(const String& url, const String& version, Define::Language lang);
    // Reads the list of files: that of the bundle host, or with `isStreamedAssets` that of the files which came with the program.
    // `completed` comes always, after an error too.
    static void LoadInitializeData(
        bool redownload, bool isStreamedAssets, const Callback<>& completed, const Callback<String, Exception>& error);
    static void Clear();        // forgets the list of files
    static bool Initialized();  // whether LoadInitializeData has been called, and Clear not since then

    static String DataVersion();
    static Define::Language Language();
    static String AssetPath();  // where downloaded files are kept
    static String StreamedAssetsPath(Define::Language language);
    static String DownloadUrl(Define::Language language);

    static const Array<Ref<Data>>& DataList();
    static Array<Ref<Data>> StorageSaveDataList();  // the files that this device keeps once they are downloaded
    static Ref<Data> GetData(const String& name);
    static Array<Ref<Data>> GetData(const Array<String>& names);
    static Array<Ref<Data>> GetDataCategory(const Array<String>& categories);
    static Array<Ref<Data>> GetDataTag(const Array<String>& tags);
    static Array<Ref<Data>> GetDataCategoryTag(const String& category, const String& tag);
    static Array<Ref<Data>> GetDependencyData(const Ref<Data>& data);
    static void Merge(const Ref<Data>& data);  // adds an entry to the list

    static void CheckState(const Ref<Data>& data);  // finds out whether the entry is on this device, unless that is known
    static bool Exists(const Ref<Data>& data);
    static bool Exists(const String& name) { return Exists(GetData(name)); }
    // The check sums of stored files are kept in a file, so that not every start has to read all of them.
    static void SaveHashFile();
    static void SetHash(const Ref<Data>& data);  // notes that the stored file is as the list has it
    // Writes the stored file of an entry, and returns what went wrong, if anything did.
    static std::optional<Exception> Save(const Ref<Data>& data, std::string_view bytes);
    static void RemoveCacheFile(const Ref<Data>& data);
    static void RemoveCaches();

    static Loader* GetLoader();  // one that has nothing to do, which may be a new one
    // `dlgt` is called once for each entry, whatever became of it: its state tells.
    static Loader* Download(const Ref<Data>& data, const Completed& dlgt = {});
    static Loader* Download(const Array<Ref<Data>>& all, const Completed& dlgt = {});
    static Loader* Load(const Ref<Data>& data, const Completed& dlgt = {});
    static Loader* Load(const Array<Ref<Data>>& all, const Completed& dlgt = {});
    static void Retry();          // after an error: goes on with the entries that are left
    static void Abort();          // ends what all loaders are at
    static void Exit();           // the same as Abort()
    static int LoadDataNum();     // how many entries the loaders have been asked for
    static float LoadProgress();  // of all loaders that are at work, from 0 to 1
    static bool IsDone();

    // An asset of an entry that is loaded; none when it isn't. In place of an asset that can't be read comes a stand-in.
    template <class T>
    static Ref<T> LoadAsset(const Ref<Data>& data, const String& assetName) {
        return data && data->asset ? data->asset->load<T>(assetName) : nullptr;
    }
    template <class T>
    static Ref<T> LoadAsset(const Ref<Data>& data) {
        return data ? LoadAsset<T>(data, data->name) : nullptr;
    }
    template <class T>
    static Ref<T> LoadAsset(const String& name) {
        return LoadAsset<T>(GetData(name));
    }
    static const std::string* LoadBinary(const Ref<Data>& data) { return data ? data->bytes.get() : nullptr; }
    static const std::string* LoadBinary(const String& name) { return LoadBinary(GetData(name)); }

    // Call it once for each load. Objects that were made from an asset stay for as long as somebody has them.
    static void Unload(const Ref<Data>& data);
    static void Unload(const Array<Ref<Data>>& all);
    static void Unload(const String& name) { Unload(GetData(name)); }
    static void UnloadAll();

    static inline Callback<> onLoadFinished;                             // called when the last loader has ended
    static inline Callback<String, Ref<Data>, Exception> onLoadError;    // gets the address that could not be loaded
    static inline Callback<String, Ref<Data>, Exception> onFailedWrite;  // gets the path that could not be written
    static inline Callback<Exception> onCachesError;                     // called when a stored file could not be removed

    static inline float downloadTimeout = 4;  // seconds without any progress
    static inline int downloadRetryNum = 5, downloadParallelNum = 5;

    void OnPause(bool paused) override;
    void OnQuit() override;

protected:
    void OnSingletonDestroy() override { OnQuit(); }
};

}  // namespace RORUR::Ab
