#include "framework/ab/LoadRoutine.h"

#include "common/Digest.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/space/Model.h"
#include "framework/ab/Manager.h"

namespace RORUR::Ab {

using State = Data::State;

// What is downloaded can be fetched again; a club can't, and must find room to be saved.
constexpr int64_t kRoomForClubs = 100 << 20;  // bytes

bool LoadRoutine::Run() {
    mAgain = false;
    while (!mReadings.empty() && mReadings.front().result.isCompleted()) {
        Reading done = std::move(mReadings.front());
        mReadings.pop_front();
        FinishLoad(done);
    }

    while (true) {
        if (!mJob && !mAgain) mJob = mLoader.next();
        if (!mJob) break;
        if (!Step()) return true;
    }
    return mAgain || !mReadings.empty();
}

bool LoadRoutine::Step() {
    Data& data = *mJob->data;
    if (mDownload) return ContinueDownload();
    Manager::CheckState(mJob->data);
    if (data.IsDownloading() || data.IsLoading()) return false;  // another loader is at it
    bool isReady = data.IsLoaded() || (mJob->isDownloadOnly && (data.IsExists() || !data.save || data.isStreamedAssets));
    if (isReady) {
        Ref<Job> ended = std::exchange(mJob, nullptr);
        mLoader.end(ended);
    } else if (data.IsNeedDownload() && !data.isStreamedAssets) Download();
    else Load();
    return true;
}

void LoadRoutine::Download() {
    Data& data = *mJob->data;
    bool isStored = data.save && !mJob->isKeptInMemory;
    std::string path = isStored ? std::string(data.StorageFullPath()) : "";
    if (isStored && files::room(path) - data.size < kRoomForClubs) return FailToWrite("would leave too little room on the disk");

    data.state = State::Downloading;
    data.downloadProgress = 0;
    mTimer = mDownloadTimeout;
    mReceived = 0;
    mDownload = New<Http::Download>(Manager::DownloadUrl(data.language) + data.FullPath(), path);
}

bool LoadRoutine::ContinueDownload() {
    Data& data = *mJob->data;
    if (!mDownload->IsBusy()) {
        FinishDownload();
        return true;
    }
    data.downloadProgress = mDownload->Progress();
    int64_t before = std::exchange(mReceived, mDownload->Received());
    mTimer = mReceived > before ? mDownloadTimeout : mTimer - Clock::unscaledDeltaTime();
    if (mTimer <= 0) Fail(mJob, Exception::Code::Timeout, "timeout");
    return mTimer <= 0;
}

void LoadRoutine::FinishDownload() {
    Data& data = *mJob->data;
    bool isStored = data.save && !mJob->isKeptInMemory;
    constexpr const char* kUnwritten = "could not be written";
    if (mDownload->IsUnwritten()) return FailToWrite(kUnwritten);
    if (String trouble = mDownload->Trouble(); !trouble.empty()) return Fail(mJob, Exception::Code::Unknown, trouble);
    if (data.isHashCheck && mDownload->Hash() != data.hash) return Fail(mJob, Exception::Code::Hash, "");
    if (isStored && !mDownload->Keep()) return FailToWrite(kUnwritten);
    Ref<Http::Download> ended = std::exchange(mDownload, nullptr);
    data.downloadProgress = 0;
    data.state = State::Exists;
    if (isStored) Manager::SetHash(mJob->data);
    else Load(ended->Take());
}

// Fetches the entry once more, into memory, so that a full disk takes nothing from the game.
void LoadRoutine::FailToWrite(const char* why) {
    Data& data = *mJob->data;
    Exception error = {Exception::Code::FileIO, why};
    if (mJob->isDownloadOnly) return Fail(mJob, error.code, error.message);
    logWarning(data.StorageFullPath(), " ", error.message);
    mDownload = nullptr;
    mJob->isKeptInMemory = true;
    data.state = State::NotExists;
    Manager::onFailedWrite(data.StorageFullPath(), mJob->data, error);
}

// Pictures and models would cost the main thread several frames.
static void decode(engine::Bundle& bundle) {
    for (auto& asset : bundle.assets()) {
        if (asset.kind == engine::AssetKind::Picture) bundle.load<engine::Texture>(asset.name);
        if (asset.kind == engine::AssetKind::Model) bundle.load<engine::Model>(asset.name);
    }
}

void LoadRoutine::Load(std::optional<std::string> downloaded) {
    Data& data = *mJob->data;
    data.state = State::Loading;
    data.isOnlyInMemory = downloaded.has_value();
    auto hash = data.isHashCheck && !data.isStreamedAssets ? std::optional(data.hash) : std::nullopt;
    auto read = [path = std::string(data.StorageFullPath()), downloaded = std::move(downloaded), hash, isAsset = data.IsAsset()] {
        auto made = std::make_shared<Content>();
        auto bytes = downloaded ? downloaded : files::read(path);
        if (!bytes || (hash && digest::crc32(*bytes) != *hash)) return made;
        if (!isAsset) made->bytes = std::make_shared<const std::string>(std::move(*bytes));
        else made->asset = engine::Bundle::open(std::move(*bytes));
        if (made->asset) decode(*made->asset);
        return made;
    };
    Ref<Job> job = std::exchange(mJob, nullptr);
    mReadings.push_back({job, read, Thread::ThreadPool::Invoke(read)});
}

void LoadRoutine::FinishLoad(const Reading& reading) {
    Data& data = *reading.job->data;
    auto content = reading.result.isFailed() ? reading.read() : reading.result.result();  // without workers, it is read here
    data.asset = std::move(content->asset);
    data.bytes = std::move(content->bytes);
    if (data.asset || data.bytes) {
        data.state = State::Loaded;
        return mLoader.end(reading.job);
    }
    // The next attempt fetches it anew.
    if (!data.isStreamedAssets) Manager::RemoveCacheFile(reading.job->data);
    Fail(reading.job, Exception::Code::FileEOF, "can't be read");
}

// Tries again in the next frame. That is no use where the fault lies on this device.
void LoadRoutine::Fail(Ref<Job> job, Exception::Code code, const String& message) {
    Data& data = *job->data;
    if (job == mJob) {
        mJob = nullptr;
        mDownload = nullptr;
    }
    data.state = State::NotExists;

    bool isLocal = data.isStreamedAssets || code == Exception::Code::FileIO;
    if (!isLocal) ++job->failures;
    bool isEndless = mDownloadRetryNum < 1;
    bool hasTriesLeft = isEndless || job->failures < mDownloadRetryNum;
    if (!isLocal && hasTriesLeft) {
        mAgain = true;
        return mLoader.again(job);
    }

    String place = isLocal ? data.StorageFullPath() : Manager::DownloadUrl(data.language) + data.FullPath();
    mLoader.fail(job, place, {code, message});
}

void LoadRoutine::Abort() {
    for (Reading& reading : std::exchange(mReadings, {})) {
        reading.job->data->state = State::Unknown;
        mLoader.end(reading.job);
    }
    if (!mJob) return;
    if (mDownload) mJob->data->state = State::NotExists;
    mDownload = nullptr;
    Ref<Job> ended = std::exchange(mJob, nullptr);
    mLoader.end(ended);
}

}  // namespace RORUR::Ab
