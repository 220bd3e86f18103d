/*
 * Keeps the list of bundle entries with its lookup tables, decides what is already on the device,
 * and hands requests to a pool of reusable loaders. Initialize has to come before
 * LoadInitializeData, which starts reading the list; Merge adds entries to packData, on which
 * lookups and check sums work. Load and Download pass entries to an idle loader, whose routines
 * come back to CheckState, SetHash and RemoveCacheFile as files come and go. Loads are counted in
 * the entry, and Unload takes them back one at a time.
 */
#include "framework/ab/Manager.h"

#include "common/Digest.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "framework/ab/Initializer.h"
#include "framework/ab/Loader.h"

namespace RORUR::Ab {
namespace {

constexpr const char* kPlatform = "Android";  // the folder of the bundle host whose files this game can read
constexpr const char* HASH_FILE = "hash_file.txt";

// The list of files, and its entries by name, category and tag.
struct Pack {
    // Dependencies are positions in this array, so entries may not be removed or reordered one by
    // one.
    Array<Ref<Data>> dataList{Array<Ref<Data>>(0)};
    Map<String, Ref<Data>> dataDic;
    Map<String, Array<Ref<Data>>> categoryDic, tagDic;
    Map<String, uint32_t> hashDic;  // the check sums of stored files, as they were last read
} packData;

String hostUrl, dataVersion;
Define::Language language = Define::Language::ja;
std::vector<Handle<Loader>> loaderList;
bool initialized = false;

// The names begin with that of Language::All, which is -1.
std::string_view nameOfLanguage(Define::Language one) { return Define::kLanguages[int(one) + 1]; }

String withSlash(const String& name) { return name.endsWith("/") ? name : name + "/"; }
String hashFile() { return Manager::AssetPath() + HASH_FILE; }
// Where a file is kept that was downloaded. Those that came with the program are never written or removed.
String cachePath(const Data& data) { return Manager::AssetPath() + data.FullPath(); }

Array<Ref<Data>> joined(const Map<String, Array<Ref<Data>>>& groups, const Array<String>& keys) {
    if (keys.empty()) return nullptr;
    Array<Ref<Data>> all(0);
    for (auto& key : keys) all.addAll(groups.get(key));
    return all;
}

// Lines of "name:CRC", which may end with \r, \n or both. What this run has found out already stays.
void readHashFile() {
    String text = files::read(std::string(hashFile())).value_or("");
    // A line end of \r\n turns into two \n; the empty line between them doesn't have two parts and
    // is skipped.
    for (auto& line : text.replace("\r", "\n").split("\n")) {
        Array<String> parts = line.split(":");
        auto hash = parts.size() == 2 ? Format::hexToWhole(parts[1].trim()) : std::nullopt;
        // Sums wider than 32 bits are dropped instead of cut: 1FFFFFFFF would be 8589934591. Such
        // a file is simply read again by storedHash.
        if (hash && *hash >= 0 && *hash <= UINT32_MAX) packData.hashDic.insert(parts[0], uint32_t(*hash));
    }
}

uint32_t storedHash(const Ref<Data>& data) {
    // A known sum saves reading the whole file. It is trusted as it stands, so whatever replaces
    // or removes a stored file has to update hashDic.
    if (uint32_t* known = packData.hashDic.find(data->name)) return *known;
    uint32_t hash = digest::crc32(files::read(std::string(data->StorageFullPath())).value_or(""));
    packData.hashDic[data->name] = hash;
    return hash;
}

void unload(Data& data) {
    data.asset = nullptr;
    data.bytes = nullptr;
    // An entry that is still being loaded or downloaded keeps its state, since its routine goes by
    // it.
    if (!data.IsLoaded()) return;
    // What was only in memory has no file to go back to, so it becomes NotExists and the next load
    // downloads it again.
    bool stored = data.isStreamedAssets || (!data.isOnlyInMemory && files::exists(std::string(data.StorageFullPath())));
    data.state = stored ? Data::State::Exists : Data::State::NotExists;
}

// Takes back one load. With the last one, the entry is unloaded.
void unloadOnce(const Ref<Data>& data) {
    // Surplus calls do nothing, so the count can't fall below 0. After two loads, the first call
    // leaves 1 and the content stays.
    if (!data || data->refcount <= 0) return;
    --data->refcount;
    if (data->refcount == 0) unload(*data);
}

template <class F>
void eachLoader(F f) {
    for (auto& loader : loaderList)
        if (loader) f(*loader);
}

}  // namespace

// ---- The list

void Manager::Initialize(const String& url, const String& version, Define::Language lang) {
    hostUrl = url;
    dataVersion = version;
    language = lang;
}

void Manager::LoadInitializeData(
    bool redownload, bool isStreamedAssets, const Callback<>& completed, const Callback<String, Exception>& error) {
    auto initializer = New<Initializer>();
    initializer->onCompleted = completed;
    initializer->onError = error;
    initializer->Load(language, redownload, isStreamedAssets);
    readHashFile();  // the list comes only later; its files are compared with these check sums
    initialized = true;
}

void Manager::Clear() {
    // Has to come first: SaveHashFile needs both the sums in packData and the `initialized` flag.
    SaveHashFile();
    packData = {};
    initialized = false;
}

void Manager::Merge(const Ref<Data>& data) {
    // The size before the entry is added is its position, so the first one gets 0.
    data->index = packData.dataList.size();
    packData.dataList.add(data);
    packData.dataDic[data->name] = data;
    if (!data->category.empty()) packData.categoryDic[data->category].add(data);
    for (auto& tag : data->tags)
        if (!tag.empty()) packData.tagDic[tag].add(data);
}

bool Manager::Initialized() { return initialized; }
String Manager::DataVersion() { return dataVersion; }
Define::Language Manager::Language() { return language; }

String Manager::AssetPath() {
    static const String path = files::cacheFolder() + "/AssetBundle/";
    return path;
}

String Manager::StreamedAssetsPath(Define::Language language) {
    return files::contentFolder() + "/streaming/contents/" + kPlatform + "/" + Define::STREAMING_ASSETS_VERSION + "/" +
           nameOfLanguage(language) + "/";
}

String Manager::DownloadUrl(Define::Language language) {
    return withSlash(hostUrl) + kPlatform + "/" + withSlash(dataVersion) + nameOfLanguage(language) + "/";
}

const Array<Ref<Data>>& Manager::DataList() { return packData.dataList; }
Array<Ref<Data>> Manager::StorageSaveDataList() {
    return packData.dataList.where([](auto& data) { return data->save; });
}
Ref<Data> Manager::GetData(const String& name) { return packData.dataDic.get(name); }

Array<Ref<Data>> Manager::GetData(const Array<String>& names) {
    if (names.empty()) return nullptr;
    // Unknown names are left out, so the result may be shorter than `names` and its positions
    // needn't match.
    return names.map([](auto& name) { return GetData(name); }).where([](auto& data) { return bool(data); });
}

Array<Ref<Data>> Manager::GetDataCategory(const Array<String>& categories) { return joined(packData.categoryDic, categories); }
Array<Ref<Data>> Manager::GetDataTag(const Array<String>& tags) { return joined(packData.tagDic, tags); }

Array<Ref<Data>> Manager::GetDataCategoryTag(const String& category, const String& tag) {
    return packData.tagDic.get(tag).where([&](auto& data) { return data->category == category; });
}

Array<Ref<Data>> Manager::GetDependencyData(const Ref<Data>& data) {
    if (!data || data->dependencies.empty()) return nullptr;
    // Takes just the entry's own numbers and doesn't follow the dependencies of those entries.
    return data->dependencies.map([](int index) { return packData.dataList[index]; });
}

// ---- What is stored here

void Manager::CheckState(const Ref<Data>& data) {
    // The disk is looked at only while the state is Unknown. Code that changes a stored file must
    // therefore set the state as well, or put it back to Unknown.
    if (!data->IsUnknown()) return;
    if (data->asset || data->bytes) data->state = Data::State::Loaded;
    else if (data->isStreamedAssets) data->state = Data::State::Exists;  // comes with the game, and is always there
    else if (!files::exists(std::string(data->StorageFullPath()))) data->state = Data::State::NotExists;
    else if (data->isHashCheck && storedHash(data) != data->hash) RemoveCacheFile(data);  // outdated: now it is NotExists
    else data->state = Data::State::Exists;
}

bool Manager::Exists(const Ref<Data>& data) {
    if (!data) return false;
    CheckState(data);
    // An entry under download doesn't count yet, but one that is being loaded does, as its bytes
    // are already here.
    return data->IsExists() || data->IsLoading() || data->IsLoaded();
}

void Manager::SaveHashFile() {
    // Before the old file has been read, hashDic lacks its sums, and writing would lose them.
    if (!initialized) return;
    std::string text;
    // The sum is written in hexadecimal, as readHashFile expects it: 255 becomes "name:FF".
    for (auto& [name, hash] : packData.hashDic) text += std::string(name) + ":" + Format::Argument(hash).as("X") + "\n";
    Ref<Data> noEntry = nullptr;  // the list doesn't have this file
    if (!files::write(std::string(hashFile()), text))
        onFailedWrite(hashFile(), noEntry, {Exception::Code::FileIO, "could not be written"});
}

// Copies the sum from the list without reading the file. LoadRoutine calls it once the download is
// stored, after comparing the bytes where the entry asks for that.
void Manager::SetHash(const Ref<Data>& data) { packData.hashDic[data->name] = data->hash; }

std::optional<Exception> Manager::Save(const Ref<Data>& data, std::string_view bytes) {
    // Changes neither the state nor the noted check sum; both are left to the caller.
    if (files::write(std::string(cachePath(*data)), bytes)) return {};
    return Exception{Exception::Code::FileIO, "could not be written"};
}

void Manager::RemoveCacheFile(const Ref<Data>& data) {
    if (!data) return;
    String path = cachePath(*data);
    if (!files::remove(std::string(path))) onCachesError({Exception::Code::FileIO, path + " could not be removed"});
    if (!data->IsLoaded()) data->state = Data::State::NotExists;
    // A sum left behind would make storedHash judge the next file by the old one.
    packData.hashDic.remove(data->name);
}

// The check sums may stay: a file that is fetched again brings its own.
void Manager::RemoveCaches() {
    if (!files::removeFolder(std::string(AssetPath())))
        onCachesError({Exception::Code::FileIO, AssetPath() + " could not be removed"});
    for (auto& data : packData.dataList)
        if (!data->IsLoaded()) data->state = Data::State::NotExists;
}

// ---- Loaders

Loader* Manager::GetLoader() {
    for (auto& loader : loaderList)
        if (loader && !loader->IsBusy()) return loader.get();
    Loader* made = Loader::Create(Node::KeptRoot(), downloadTimeout, downloadRetryNum, downloadParallelNum);

    made->onFinished = [] {
        if (IsDone()) onLoadFinished();
    };
    // One failure ends the whole batch: whoever hears of it decides what is asked for anew.
    made->onError = bind(made, [made](String path, Ref<Data> data, Exception error) {
        // Exit only marks the batch, which ends later in the same frame. The loader is still busy
        // while the listener runs, so what is requested there goes to another loader and isn't
        // ended along with this batch.
        made->Exit();
        onLoadError(path, data, error);
    });
    made->onFailedWrite = bind(made, [made](String path, Ref<Data> data, Exception error) {
        // Comes only for jobs that just download. One that also loads is fetched into memory
        // instead, and LoadRoutine reports it to Manager::onFailedWrite itself while the batch
        // goes on.
        made->Exit();
        onFailedWrite(path, data, error);
    });
    loaderList.push_back(made);

    return made;
}

Loader* Manager::Download(const Ref<Data>& data, const Completed& dlgt) { return Download(Array<Ref<Data>>{data}, dlgt); }
Loader* Manager::Load(const Ref<Data>& data, const Completed& dlgt) { return Load(Array<Ref<Data>>{data}, dlgt); }

Loader* Manager::Download(const Array<Ref<Data>>& all, const Completed& dlgt) {
    Loader* loader = GetLoader();
    for (auto& data : all) loader->Request(data, dlgt, Loader::kOnlyDownload);
    return loader;
}

Loader* Manager::Load(const Array<Ref<Data>>& all, const Completed& dlgt) {
    Loader* loader = GetLoader();
    // A null entry gets its callback at once, within this call. If there is nothing else in `all`,
    // no batch begins and onLoadFinished isn't called for it.
    for (auto& data : all) loader->Request(data, dlgt);
    return loader;
}

void Manager::Abort() {
    eachLoader([](Loader& loader) { loader.Abort(); });
}
void Manager::Retry() {
    eachLoader([](Loader& loader) { loader.Retry(); });
}
void Manager::Exit() { Abort(); }

int Manager::LoadDataNum() {
    int sum = 0;
    eachLoader([&](Loader& loader) { sum += loader.DataNum(); });
    return sum;
}

float Manager::LoadProgress() {
    float sum = 0;
    int busy = 0;
    eachLoader([&](Loader& loader) {
        if (loader.IsBusy()) {
            sum += loader.Progress();
            ++busy;
        }
    });
    // A plain mean, whatever the size of the batches: loaders at 0.5 and 1 give 0.75, even if one
    // has 2 entries and the other 200.
    return busy ? sum / float(busy) : 0;
}

bool Manager::IsDone() {
    bool done = true;
    // Still true right after a request, until the loader has had its next frame.
    eachLoader([&](Loader& loader) { done = done && !loader.IsBusy(); });
    return done;
}

// ---- The end

void Manager::Unload(const Ref<Data>& data) {
    // Mirrors Loader::Request, which counts one load for each dependency too. A dependency that
    // two loaded entries share stays until both are unloaded.
    for (auto& needed : GetDependencyData(data)) unloadOnce(needed);
    unloadOnce(data);
}

void Manager::Unload(const Array<Ref<Data>>& all) {
    for (auto& data : all) Unload(data);
}

void Manager::UnloadAll() {
    for (auto& data : packData.dataList) {
        // With the count at 0, a late Unload of the same entry does nothing.
        data->refcount = 0;
        unload(*data);
    }
}

void Manager::OnPause(bool paused) {
    // Android may end a paused program without any further call, so the sums are saved now.
    if (paused) SaveHashFile();
}

void Manager::OnQuit() {
    SaveHashFile();
    UnloadAll();
}

}  // namespace RORUR::Ab
