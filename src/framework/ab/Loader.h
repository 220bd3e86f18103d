#pragma once

#include "engine/Component.h"
#include "framework/ab/Data.h"

#include <deque>
#include <memory>
#include <unordered_map>

namespace RORUR::Ab {

class LoadRoutine;

// What one loader has been asked to do with an entry.
struct Job : Object {
    Ref<Data> data;
    Completed onCompleted;
    bool isDownloadOnly = true;
    int failures = 0;
    bool isKeptInMemory = false;  // whether it is loaded without a file, since it could not be written to the disk
};

// Works through a batch of entries, several at a time. Whatever becomes of an entry, whoever asked for it is called once.
class Loader : public Component {
public:
    static Loader* Create(Node* root, float timeout, int retryNum, int parallelNum);

    // Loads an entry with those that it depends on. `dlgt` is called when the last of them is through.
    void Request(const Ref<Data>& data, const Completed& dlgt = {}, bool dl_only = false);
    static constexpr bool kOnlyDownload = true;

    // After an entry has failed for good, the others wait until one of these functions is called. Where nobody listens
    // to the error, they go on.
    void Retry();             // goes on with the entries that are left
    void Abort();             // ends the batch, with what is under way
    void Exit() { Abort(); }  // the same

    float Progress() const;  // from 0 to 1; 1 without a batch
    int DataNum() const { return mCount; }
    int LoadedNum() const { return mDone; }
    bool IsBusy() const { return mBusy; }  // true from the frame after the first request on
    bool IsDone() const { return !mBusy; }

    Callback<> onFinished;
    // Called with the address that failed, or with the path that can't be written.
    Callback<String, Ref<Data>, Exception> onError, onFailedWrite;

    ~Loader() override;
    void OnFrame() override;
    void OnDestroy() override { EndAllJobs(); }

private:
    friend class LoadRoutine;
    void add(const Ref<Data>& data, const Completed& dlgt, bool dl_only);
    Ref<Job> TakeNext();                                             // none when nothing is left, or while the batch is halted
    void PutBack(const Ref<Job>& job) { mWaiting.push_front(job); }  // to be taken next
    void EndJob(const Ref<Job>& job);                                // tells those who have asked for it
    void FailJob(const Ref<Job>& job, const String& place, const Exception& error);
    void EndAllJobs();
    void EndBatch();

    std::vector<std::unique_ptr<LoadRoutine>> mRoutines;
    std::deque<Ref<Job>> mWaiting;
    std::unordered_map<const Data*, Ref<Job>> mOpen;  // the entries that wait or are under way
    int mCount = 0, mDone = 0;
    bool mBusy = false, mPause = false, mAbort = false;
};

}  // namespace RORUR::Ab
