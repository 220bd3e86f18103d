#pragma once

#include "api/http/Download.h"
#include "common/ThreadPool.h"
#include "framework/ab/Loader.h"

namespace RORUR::Ab {

// One of the lanes of a loader: brings an entry to where it is wanted, then takes the next one.
class LoadRoutine {
public:
    LoadRoutine(Loader& loader, float downloadTimeout, int downloadRetryNum)
        : mLoader(loader), mDownloadTimeout(downloadTimeout), mDownloadRetryNum(downloadRetryNum) {}
    bool Run();  // as far as it gets in this frame; false when there is nothing left to do
    void Abort();
    float Progress() const { return mDownload ? mJob->data->downloadProgress : 0; }

private:
    using Bytes = std::shared_ptr<std::optional<std::string>>;
    bool Step();  // false when it has to wait
    void Download();
    bool ContinueDownload();
    void FinishDownload();
    void Load();
    void FinishLoad(std::optional<std::string> bytes);
    void Fail(Exception::Code code, const String& message);

    Loader& mLoader;
    const float mDownloadTimeout;
    const int mDownloadRetryNum;
    Ref<Job> mJob;
    Ref<Http::Download> mDownload;
    Thread::AsyncResult<Bytes> mReading;
    bool mIsReading = false, mAgain = false;
    float mTimer = 0;
    int64_t mReceived = 0;
    int mRetryCounter = 0;
};

}  // namespace RORUR::Ab
