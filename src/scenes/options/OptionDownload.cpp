// Here the player fetches all that the game would otherwise load on the way.
#include "engine/Routine.h"
#include "framework/ab/Manager.h"
#include "model/open/Options.h"
#include "shell/connection/Busy.h"
#include "shell/scene/Screen.h"
#include "ui/Moves.h"
#include "widgets/LitSign.h"

#include <cmath>

namespace Palvo::Scenes::OptionDownload {
namespace {

using RORUR::Ab::Manager;

constexpr int kFilesPerFrame = 1000;  // how many files are checked in a frame

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("option_download_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(Label, mTextInfoPi, text("option_download_info"));
    ELEMENT(Nested<Button>, mBtnOkPi, text("option_download_start_btn"), filled);

    // Fetches nothing yet: finds out what this device lacks, and shows how much that is.
    Routine DownloadAll() {
        Connection::Busy busy;
        int64_t size = 0;
        auto all = Manager::StorageSaveDataList();
        for (int i = 0; i < all.size(); ++i) {
            if (i % kFilesPerFrame == 0) co_await nextFrame();
            Manager::CheckState(all[i]);  // updates what IsNeedDownload() says
            if (!all[i]->IsNeedDownload()) continue;
            mDownloadData.add(all[i]);
            size += all[i]->size;
        }
        ShowSize(size);
    }

    void ShowSize(int64_t bytes) {
        constexpr float kTenthOfMegabyte = 100'000;
        float megabytes = std::ceil(float(bytes) / kTenthOfMegabyte) / 10;  // rounded up to a tenth
        mTextInfoPi->SetText(bytes ? T("option_download_info_wait", megabytes) : T("option_download_info_latest"));
        mBtnOkPi->SetInteractable(bytes != 0);
    }

    Array<Ref<RORUR::Ab::Data>> mDownloadData{Array<Ref<RORUR::Ab::Data>>(0)};
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mSign->Set("cloud-download", palette::kAccent);
        mView->mBtnOkPi->SetInteractable(false);
        mView->mBtnOkPi->onClick =
            bind(this, [this] { QuickDialog2Btn(T("option_download_check_text"), bind(this, &Scene::Download)); });
        mView->DownloadAll();
    }

    void Download() {
        auto builder = New<OptionDownloading::Builder>();
        builder->downloadData = mView->mDownloadData;
        builder->endDownloading = builder->error = bind(this, &Scene::Close);
        builder->AddScene();

        // This text says how much is missing, which is no longer true when the window of the download closes.
        DaskExtensions::AlphaOut(*mView->mTextInfoPi.node());
    }
};

SCREEN("Prefabs/Option/option_download", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::OptionDownload
