#include "shell/LoadBar.h"

#include "engine/ui/Inputs.h"
#include "framework/ab/Manager.h"
#include "framework/ui/Manager.h"
#include "shell/BackgroundDownload.h"

#include <algorithm>

constexpr float kBackground = .7f;  // the share of the tutorial's bar that the download in the background fills
static Handle<LoadBar> gBar;

void LoadBar::ShowDownloadBar(MODE mode, int steps) {
    if (!gBar)
        gBar = RORUR::Ui::Manager::Create<LoadBar>(
            "Prefabs/Match/loading_match", {.layer = RORUR::Ui::Layer::System, .look = Look::Panel});
    gBar->mMode = mode;
    gBar->mFinished = 0;
    gBar->mTotal = steps;
    gBar->mShown = 0;
    gBar->OnFrame();
}

void LoadBar::ShowProgressNextStep() {
    if (gBar) ++gBar->mFinished;
}

void LoadBar::DisposeInstanceIfExist() {
    if (gBar) gBar->node().Destroy();
}

float LoadBar::Progress() const {
    float files = RORUR::Ab::Manager::LoadProgress();
    float background = BackgroundDownload::LoadProgress();
    if (mMode == MODE::BACKGROUND_DL) return background;
    if (mMode == MODE::RORUR || mTotal < 1) return files;
    float step = files < 1 ? files : 0;  // at 1, mFinished may count this step already
    float share = std::min((float(mFinished) + step) / float(mTotal), 1.f);
    if (mMode == MODE::RORUR_MULTI_STEPS) return share;
    return BackgroundDownload::IsDownloading() ? kBackground * background : kBackground + (1 - kBackground) * share;
}

// The bar never goes back. Between two files, the progress may drop for a moment.
void LoadBar::OnFrame() {
    mShown = std::max(mShown, Progress());
    m_slider_gauge->SetValue(mShown);
    m_text_gauge->SetText(Format::text("{0:F1} %", mShown * 100));
}
