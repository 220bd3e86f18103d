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

// No download may fill the disk so far that the player's club can't be saved any more.
constexpr int64_t kRoomForClubs = 100 << 20;  // bytes

void LoadRoutine::Run() {
    mWaitsToRetry = false;
    while (!mReadings.empty() && mReadings.front().result.isCompleted()) {
        Reading done = std::move(mReadings.front());
        mReadings.pop_front();
        FinishLoad(done);
    }

    while (true) {
        if (!mJob && !mWaitsToRetry) mJob = mLoader.TakeNext();
        if (!mJob || !Step()) return;
    }
}

bool LoadRoutine::Step() {
    Data& data = *mJob->data;
    if (mDownload) return ContinueDownload();
    Manager::CheckState(mJob->data);
    if (data.IsDownloading() || data.IsLoading()) return false;  // another loader is at it

    bool isNeverStored = !data.save || data.isStreamedAssets;
    bool hasNothingToStore = data.IsExists() || isNeverStored;
    if (data.IsLoaded() || (mJob->isDownloadOnly && hasNothingToStore)) {
        Ref<Job> ended = std::exchange(mJob, nullptr);  // first, since whoever is told of it may end the loader
        mLoader.EndJob(ended);
    } else if (data.IsNeedDownload() && !data.isStreamedAssets) Download();
    else Load();
    return true;
}

void LoadRoutine::Download() {
    Data& data = *mJob->data;
    bool isStored = data.save && !mJob->isKeptInMemory;
    std::string path = isStored ? std::string(data.StorageFullPath()) : "";
    bool isTooLarge = isStored && files::room(path) - data.size < kRoomForClubs;
    if (isTooLarge) return GiveUpStoring("would leave too little room on the disk");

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

    int64_t received = mDownload->Received();
    if (received > mReceived) mTimer = mDownloadTimeout;
    else mTimer -= Clock::unscaledDeltaTime();
    mReceived = received;
    if (mTimer > 0) return false;

    Fail(mJob, Exception::Code::Timeout, "timeout");
    return true;
}

void LoadRoutine::FinishDownload() {
    Data& data = *mJob->data;
    bool isStored = data.save && !mJob->isKeptInMemory;
    constexpr const char* kUnwritten = "could not be written";

    if (mDownload->IsUnwritten()) return GiveUpStoring(kUnwritten);
    if (String trouble = mDownload->Trouble(); !trouble.empty()) return Fail(mJob, Exception::Code::Unknown, trouble);
    if (data.isHashCheck && mDownload->Hash() != data.hash) return Fail(mJob, Exception::Code::Hash, "");
    if (isStored && !mDownload->Keep()) return GiveUpStoring(kUnwritten);

    Ref<Http::Download> ended = std::exchange(mDownload, nullptr);
    data.downloadProgress = 0;
    data.state = State::Exists;
    if (isStored) Manager::SetHash(mJob->data);  // the next Step() loads the file, unless the job only downloads
    else Load(ended->Take());
}

// Whoever wants to load the entry gets it all the same: it is fetched once more, into memory. A job that only downloads fails.
void LoadRoutine::GiveUpStoring(const char* why) {
    Data& data = *mJob->data;
    Exception error = {Exception::Code::FileIO, why};
    if (mJob->isDownloadOnly) return Fail(mJob, error.code, error.message);
    logWarning(data.StorageFullPath(), " ", error.message);
    mDownload = nullptr;
    mJob->isKeptInMemory = true;
    data.state = State::NotExists;
    Manager::onFailedWrite(data.StorageFullPath(), mJob->data, error);
}

// For the workers: pictures and models would cost the main thread several frames. The bundle keeps what it has loaded.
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

    // The worker gets copies of all that it needs, since it may not touch the entry.
    auto hash = data.isHashCheck && !data.isStreamedAssets ? std::optional(data.hash) : std::nullopt;
    auto work = [path = std::string(data.StorageFullPath()), downloaded = std::move(downloaded), hash, isAsset = data.IsAsset()] {
        auto made = std::make_shared<Content>();
        auto bytes = downloaded ? downloaded : files::read(path);  // a copy: this work may have to be done again
        if (!bytes || (hash && digest::crc32(*bytes) != *hash)) return made;

        if (!isAsset) made->bytes = std::make_shared<const std::string>(std::move(*bytes));
        else made->asset = engine::Bundle::open(std::move(*bytes));
        if (made->asset) decode(*made->asset);
        return made;
    };

    // This routine goes on with its next job meanwhile.
    Ref<Job> job = std::exchange(mJob, nullptr);
    mReadings.push_back({job, work, Thread::ThreadPool::Invoke(work)});
}

void LoadRoutine::FinishLoad(const Reading& reading) {
    Data& data = *reading.job->data;
    // If the workers have been stopped, the main thread does the work.
    auto content = reading.result.isFailed() ? reading.work() : reading.result.result();
    data.asset = std::move(content->asset);
    data.bytes = std::move(content->bytes);
    if (data.asset || data.bytes) {
        data.state = State::Loaded;
        return mLoader.EndJob(reading.job);
    }

    // The next attempt fetches it anew.
    if (!data.isStreamedAssets) Manager::RemoveCacheFile(reading.job->data);
    Fail(reading.job, Exception::Code::FileEOF, "can't be read");
}

// Tries again in the next frame. That is no use where the fault lies on this device. `job` is a copy, since mJob is cleared here.
void LoadRoutine::Fail(Ref<Job> job, Exception::Code code, const String& message) {
    Data& data = *job->data;
    bool isCurrent = job == mJob;  // otherwise a worker has read its file, and mJob is another one by now
    if (isCurrent) {
        mJob = nullptr;
        mDownload = nullptr;
    }
    data.state = State::NotExists;

    bool isLocal = data.isStreamedAssets || code == Exception::Code::FileIO;
    if (!isLocal) ++job->failures;
    bool isEndless = mDownloadRetryNum < 1;
    bool hasTriesLeft = isEndless || job->failures < mDownloadRetryNum;
    if (!isLocal && hasTriesLeft) {
        mWaitsToRetry = true;
        return mLoader.PutBack(job);
    }

    String place = isLocal ? data.StorageFullPath() : Manager::DownloadUrl(data.language) + data.FullPath();
    mLoader.FailJob(job, place, {code, message});
}

void LoadRoutine::Abort() {
    for (Reading& reading : std::exchange(mReadings, {})) {
        reading.job->data->state = State::Unknown;  // whoever asks next finds out whether the file is there
        mLoader.EndJob(reading.job);
    }

    if (!mJob) return;
    if (mDownload) mJob->data->state = State::NotExists;
    mDownload = nullptr;
    Ref<Job> ended = std::exchange(mJob, nullptr);
    mLoader.EndJob(ended);
}

}  // namespace RORUR::Ab
