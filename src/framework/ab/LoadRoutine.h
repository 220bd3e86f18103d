#pragma once

#include "api/http/Download.h"
#include "common/ThreadPool.h"
#include "framework/ab/Loader.h"

namespace RORUR::Ab {

// A loader has several of these side by side. Each downloads one entry at a time, while workers read, check and decode the
// stored files.
class LoadRoutine {
public:
    LoadRoutine(Loader& loader, float downloadTimeout, int downloadRetryNum)
        : mLoader(loader), mDownloadTimeout(downloadTimeout), mDownloadRetryNum(downloadRetryNum) {}
    void Run();  // works as far as it gets in this frame
    void Abort();
    float Progress() const { return mDownload ? mJob->data->downloadProgress : 0; }

private:
    // What a worker makes of a file; empty when it can't be read.
    struct Content {
        Ref<engine::Bundle> asset;
        std::shared_ptr<const std::string> bytes;
    };
    struct Reading {  // a job whose file a worker reads
        Ref<Job> job;
        std::function<std::shared_ptr<Content>()> work;  // kept for the main thread, in case that the workers are stopped
        Thread::AsyncResult<std::shared_ptr<Content>> result;
    };

    bool Step();  // false when it has to wait
    void Download();
    bool ContinueDownload();
    void FinishDownload();
    void GiveUpStoring(const char* why);
    void Load(std::optional<std::string> downloaded = {});
    void FinishLoad(const Reading& reading);
    void Fail(Ref<Job> job, Exception::Code code, const String& message);

    Loader& mLoader;
    const float mDownloadTimeout;
    const int mDownloadRetryNum;
    Ref<Job> mJob;
    Ref<Http::Download> mDownload;
    std::deque<Reading> mReadings;
    bool mWaitsToRetry = false;  // a job has failed and is tried again in the next frame; until then no other is begun
    float mTimer = 0;            // seconds until the download is given up, if nothing more comes
    int64_t mReceived = 0;       // bytes
};

}  // namespace RORUR::Ab
