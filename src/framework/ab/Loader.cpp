/*
 * Gathers requests into jobs, one for each entry, and lets several LoadRoutines work them off
 * frame by frame. A request puts a new job into mWaiting and mOpen; a routine takes it from the
 * front and hands it back through EndJob, FailJob or PutBack. A job stays in mOpen until EndJob,
 * and once that map is empty the batch is over.
 */
#include "framework/ab/Loader.h"

#include "engine/Node.h"
#include "framework/ab/LoadRoutine.h"
#include "framework/ab/Manager.h"

namespace RORUR::Ab {

Loader::~Loader() = default;

Loader* Loader::Create(Node* root, float timeout, int retryNum, int parallelNum) {
    auto* loader = Node::Create("ab_loader", root)->AddComponent<Loader>();
    for (int i = 0; i < parallelNum; ++i) loader->mRoutines.push_back(std::make_unique<LoadRoutine>(*loader, timeout, retryNum));
    return loader;
}

void Loader::Request(const Ref<Data>& data, const Completed& dlgt, bool dl_only) {
    if (!data) return dlgt(data);
    struct Group : Object {
        int left;  // how many entries are not through yet
        Completed dlgt;
    };

    Array<Ref<Data>> needed = Manager::GetDependencyData(data);
    if (needed.empty()) return add(data, dlgt, dl_only);

    auto group = New<Group>();
    // The entry itself counts too: with two dependencies `left` starts at 3, and the third call of
    // `ended` calls `dlgt`.
    group->left = needed.size() + 1;
    group->dlgt = dlgt;
    auto ended = unbound([group, data](Ref<Data>) {
        if (--group->left == 0) group->dlgt(data);
    });

    for (auto& one : needed) add(one, ended, dl_only);
    add(data, ended, dl_only);
}

void Loader::add(const Ref<Data>& data, const Completed& dlgt, bool dl_only) {
    Ref<Job>& job = mOpen[data.get()];
    if (!job) {
        job = New<Job>();
        job->data = data;
        mWaiting.push_back(job);
        ++mCount;
    }
    job->onCompleted += dlgt;
    // One request to load is enough to make a shared job load; later ones that only download can't
    // turn that back.
    job->isDownloadOnly = job->isDownloadOnly && dl_only;
    if (!dl_only) ++data->refcount;
}

Ref<Job> Loader::TakeNext() {
    if (mPause || mAbort || mWaiting.empty()) return nullptr;
    Ref<Job> job = mWaiting.front();
    mWaiting.pop_front();
    return job;
}

void Loader::EndJob(const Ref<Job>& job) {
    // Removed before the callbacks run, so that one of them may ask for the same entry again and
    // gets a new job.
    mOpen.erase(job->data.get());
    ++mDone;
    job->onCompleted(job->data);
}

void Loader::FailJob(const Ref<Job>& job, const String& place, const Exception& error) {
    auto& listener = error.code == Exception::Code::FileIO ? onFailedWrite : onError;
    mPause = bool(listener);  // until the listener calls Retry, Exit or Abort
    listener(place, job->data, error);
    EndJob(job);
}

void Loader::Retry() { mPause = false; }
void Loader::Abort() { mAbort = !mOpen.empty(); }  // without a batch, it would end the next one

float Loader::Progress() const {
    if (!mCount) return 1;
    float sum = float(mDone);
    for (auto& routine : mRoutines) sum += routine->Progress();
    return sum / float(mCount);
}

void Loader::OnFrame() {
    if (mOpen.empty() && !mBusy) return;
    mBusy = true;
    for (auto& routine : mRoutines) routine->Run();
    if (mAbort) EndAllJobs();
    if (mOpen.empty()) EndBatch();
}

void Loader::EndAllJobs() {
    for (auto& routine : mRoutines) routine->Abort();
    while (!mWaiting.empty()) {
        Ref<Job> job = mWaiting.front();
        mWaiting.pop_front();
        EndJob(job);
    }
}

void Loader::EndBatch() {
    // Reset before the call, since Manager's listener asks whether all loaders are idle, this one
    // included.
    mCount = mDone = 0;
    mBusy = mPause = mAbort = false;
    onFinished();
}

}  // namespace RORUR::Ab
