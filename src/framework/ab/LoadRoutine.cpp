#include "framework/ab/LoadRoutine.h"

#include "engine/Clock.h"
#include "engine/Files.h"
#include "framework/ab/Manager.h"

namespace RORUR::Ab {

using State = Data::State;

bool LoadRoutine::Run() {
    mAgain = false;
    while (mJob || (mJob = mLoader.next()))
        if (!Step()) return true;
    return false;
}

bool LoadRoutine::Step() {
    Data& data = *mJob->data;
    if (mDownload) return ContinueDownload();
    if (mIsReading) {
        if (!mReading.isCompleted()) return false;
        mIsReading = false;
        FinishLoad(mReading.isFailed() ? files::read(std::string(data.StorageFullPath())) : std::move(*mReading.result()));
        return true;
    }
    if (mAgain) return false;
    Manager::CheckState(mJob->data);
    if (data.IsDownloading() || data.IsLoading()) return false;  // by another lane
    bool wanted = data.IsLoaded() || (mJob->isDownloadOnly && (data.IsExists() || !data.save));
    if (wanted) mRetryCounter = 0, mLoader.end(std::exchange(mJob, nullptr));
    else if (data.IsNeedDownload()) Download();
    else Load();
    return true;
}

void LoadRoutine::Download() {
    Data& data = *mJob->data;
    data.state = State::Downloading;
    data.downloadProgress = 0;
    mTimer = mDownloadTimeout;
    mReceived = 0;
    mDownload = New<Http::Download>(
        Manager::DownloadUrl(data.language) + data.FullPath(), data.save ? std::string(data.StorageFullPath()) : "");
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
    if (mTimer <= 0) Fail(Exception::Code::Timeout, "timeout");
    return mTimer <= 0;
}

void LoadRoutine::FinishDownload() {
    Data& data = *mJob->data;
    if (mDownload->IsUnwritten()) return Fail(Exception::Code::FileIO, "could not be written");
    if (String trouble = mDownload->Trouble(); !trouble.empty()) return Fail(Exception::Code::Unknown, trouble);
    if (data.isHashCheck && mDownload->Hash() != data.hash) return Fail(Exception::Code::Hash, "");
    if (data.save && !mDownload->Keep()) return Fail(Exception::Code::FileIO, "could not be written");
    Ref<Http::Download> ended = std::exchange(mDownload, nullptr);
    data.downloadProgress = 0;
    data.state = State::Exists;
    if (data.save) Manager::SetHash(mJob->data);
    else FinishLoad(ended->Take());
}

void LoadRoutine::Load() {
    std::string path(mJob->data->StorageFullPath());
    if (!mJob->async) return FinishLoad(files::read(path));
    mJob->data->state = State::Loading;
    mIsReading = true;
    mReading = Thread::ThreadPool::Invoke([path] { return std::make_shared<std::optional<std::string>>(files::read(path)); });
}

void LoadRoutine::FinishLoad(std::optional<std::string> bytes) {
    Data& data = *mJob->data;
    data.state = State::Loaded;
    if (bytes && data.IsAsset()) data.asset = engine::Bundle::open(std::move(*bytes));
    else data.bytes = std::move(bytes);
    if (data.asset || data.bytes) return;
    // The next attempt fetches it anew.
    data.state = State::NotExists;
    if (!data.isStreamedAssets) Manager::RemoveCacheFile(mJob->data);
    Fail(Exception::Code::FileEOF, "can't be read");
}

// Tries again in the next frame, unless that is no use.
void LoadRoutine::Fail(Exception::Code code, const String& message) {
    Data& data = *mJob->data;
    bool isOurs = data.isStreamedAssets || code == Exception::Code::FileIO;
    mDownload = nullptr;
    data.state = State::NotExists;
    mAgain = !isOurs && (++mRetryCounter < mDownloadRetryNum || mDownloadRetryNum < 1);
    if (mAgain) return;
    mRetryCounter = 0;
    String place = isOurs ? data.StorageFullPath() : Manager::DownloadUrl(data.language) + data.FullPath();
    mLoader.fail(std::exchange(mJob, nullptr), place, {code, message});
}

void LoadRoutine::Abort() {
    if (!mJob) return;
    Data& data = *mJob->data;
    if (mDownload) data.state = State::NotExists;
    if (std::exchange(mIsReading, false)) data.state = State::Exists;
    mDownload = nullptr;
    mLoader.end(std::exchange(mJob, nullptr));
}

}  // namespace RORUR::Ab
