#include "shell/BackgroundDownload.h"

#include "engine/Log.h"
#include "engine/Routine.h"
#include "framework/ab/Loader.h"
#include "framework/ab/Manager.h"

using namespace RORUR::Ab;

namespace {

constexpr float kTimeout = 60;       // seconds for a file
constexpr float kRetryInterval = 5;  // seconds before the files that are missing are asked for again
constexpr int kAttempts = 5;         // for each file, in one go
constexpr int kFilesAtOnce = 1;

// What the first match of the tutorial needs.
const Array<String> kSounds = {"chant_eu_1.cue", "se_match.cue", "bg_stg_00100"};
const Array<String> kMatch = {
    "ch_cmn_ball_00.prefab",
    "tl_sce_01003.prefab",
    "eff_skill_00001.prefab",
    "eff_skill_30003.prefab",
    "eff_skill_99999.prefab",
    "ch_bdy_umpire.prefab",
    "ch_fce_umpire.prefab",
    "ch_hir_umpire.prefab",
    "ch_cmn_card_00.prefab",
    "ch_cmn_card_01.prefab",
    "match_logic_data",
    "ch_bdy_basemodel_pl_ps",
    "ch_cmn_ball_ps",
    "ch_bdy_basemodel_sc",
    "ch_bdy_basemodel_ev",
};

bool isMissing(const Ref<Data>& data) {
    Manager::CheckState(data);
    return data->IsNeedDownload();
}

}  // namespace

void BackgroundDownload::RequestDownload(const Array<String>& names, const Callback<bool>& completed, int retries) {
    if (!Instance()) Node::Create("BackgroundDownload", Node::KeptRoot())->AddComponent<BackgroundDownload>();
    BackgroundDownload& self = *Instance();
    self.StopAllRoutines();
    if (self.mLoader) self.mLoader->node().DestroyNow();  // later in this frame, it could still call GiveUp()
    self.Download(names, completed, retries);
}

void BackgroundDownload::DisposeInstanceIfExist() {
    if (Instance()) Instance()->node().Destroy();
}

bool BackgroundDownload::IsDownloading() { return Instance() && Instance()->mIsDownloading; }
bool BackgroundDownload::IsSuccess() { return !Instance() || Instance()->mMissing.empty(); }
float BackgroundDownload::LoadProgress() { return Instance() && Instance()->mLoader ? Instance()->mLoader->Progress() : 0; }

Routine BackgroundDownload::Download(Array<String> names, Callback<bool> completed, int retries) {
    mIsDownloading = true;
    mMissing = Manager::GetData(names).where(isMissing);

    while (!mMissing.empty()) {
        mLoader = Loader::Create(&node(), kTimeout, kAttempts, kFilesAtOnce);
        mLoader->onFailedWrite = bind(this, &BackgroundDownload::GiveUp);
        for (auto& data : mMissing) mLoader->Request(data, {}, Loader::kOnlyDownload);
        co_await until([this] { return mLoader->DataNum() == 0; });

        mLoader->node().Destroy();
        Manager::SaveHashFile();
        mMissing = mMissing.where(isMissing);
        if (mMissing.empty() || retries == 0) break;  // kForEver lies below 0, and so never gets there

        --retries;
        logWarning("BackgroundDownload:: : Load Error!");
        co_await seconds(kRetryInterval);
    }

    mIsDownloading = false;
    completed(IsSuccess());
}

// When the disk takes no more, trying again is no use. Whoever needs the file later gets it into memory.
void BackgroundDownload::GiveUp(String path, Ref<Data> data, Exception error) {
    logWarning("BackgroundDownload:: : Write Error! ", path, " ", error.message);
    mMissing.remove(data);
    mLoader->Retry();  // goes on with the other files
}

void FirstDownloadController::StartFirstDownload() {
    Array<String> names = kSounds.copy();
    names.addAll(kMatch);
    BackgroundDownload::RequestDownload(names, {}, BackgroundDownload::kForEver);
}

bool FirstDownloadController::IsSoundDownloadFinish() {
    return !BackgroundDownload::IsDownloading() || !Manager::GetData(kSounds).find(isMissing);
}
