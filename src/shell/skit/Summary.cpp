// Cards of text and picture, to leaf through by button or finger.
#include "engine/ui/Kit.h"
#include "model/open/Skit.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "widgets/CursorSet.h"

namespace Palvo::Scenes::Summary {
namespace {

constexpr float kPageTime = 2.5f;  // seconds for which a page is seen while the game goes on by itself

// A dot for each page, between the buttons that turn the pages.
struct PageLine : Component, OwnLook {
    ELEMENT(Nested<Button>, mBtnPrevPi, text("summary_prev"));
    ELEMENT(Shared::CursorSet, mCursorSet);
    ELEMENT(Nested<Button>, mBtnNextPi, text("summary_next"));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle);
    ELEMENT(RawImage, mImage, span(1), tall(200));
    ELEMENT(Label, mContext);
    ELEMENT(PageLine, mPages, bottom);
    ELEMENT(Nested<Button>, mBtnClosePi, text("common_ok"), filled, wayOut);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        for (auto& page : mBuilder->mSummaryData) AddJob(page.fname);
    }
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        if (mBuilder->IsOverlay) settings.layer = RORUR::Ui::Layer::Overlay;
    }

    void Show() override {
        mView->mPages->mBtnPrevPi->onClick = bind(this, [this] { Select(mPage - 1); });
        mView->mPages->mBtnNextPi->onClick = bind(this, [this] { Select(mPage + 1); });
        mView->mBtnClosePi->onClick = bind(this, &Scene::Close);
        mView->mBtnClosePi->SetInteractable(false);
        mView->mPages->mCursorSet->CreateCursor(Count());
        EventListener::Get(mView->node()).mOnSwipe = bind(this, [this](Swipe swipe) {
            if (swipe == Swipe::Rgt) Select(mPage - 1);
            if (swipe == Swipe::Lft) Select(mPage + 1);
        });
        Select(0);
    }

    int Count() const { return mBuilder->mSummaryData.size(); }

    void Select(int page) {
        bool isAllSeen = page + 1 >= Count();  // also if there is no page at all
        if (isAllSeen) mView->mBtnClosePi->SetInteractable(true);
        if (page < 0 || page >= Count()) return;

        mPage = page;
        auto& shown = mBuilder->mSummaryData[page];
        mView->mTitle->SetText(shown.title);
        mView->mContext->SetText(shown.msg);
        LoadAsync(*mView->mImage, shown.fname);
        mView->mPages->mBtnPrevPi->SetActive(page > 0);
        mView->mPages->mBtnNextPi->SetActive(page + 1 < Count());
        mView->mPages->mCursorSet->SetCursor(page);
    }

    // Whoever has not seen all of it stays.
    void OnBack2PreviousScene() override {
        if (mView->mBtnClosePi->interactable()) CloseWith(kNoResult, mBuilder->mCloseCb);
        else ShowBackDisable();
    }

    Routine CoAutoScheduling() override {
        // In a run, such pages come only with stories on the home screen, and only the run of the league leads over it.
        if (AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::KLD_LEAGUE) co_return;

        co_await seconds(kPageTime);
        while (mPage + 1 < Count()) {
            Select(mPage + 1);
            co_await seconds(kPageTime);
        }
        Close();
    }

    int mPage = 0;
};

// ---- Looks

// Each button has a place of its own, so that the dots stay in the middle when one of them is gone.
void PageLine::Dress() {
    using namespace engine::kit;
    constexpr float kWidth = 180;
    row(node());
    room(node(), {.growX = 1});
    Node& before = box(node(), "Before");
    Node& dots = row(box(node(), "Dots"));
    Node& after = box(node(), "After");

    for (Node* place : {&before, &after}) room(row(*place), {.width = kWidth, .height = kControl, .minWidth = kWidth});
    put(before, mBtnPrevPi);
    put(dots, mCursorSet);
    put(after, mBtnNextPi);
    sized(mBtnPrevPi, kWidth, kControl);
    sized(mBtnNextPi, kWidth, kControl);
    room(dots, {.width = 0, .height = kControl, .growX = 1});
}

SCREEN("Prefabs/tutorial/tuto_summary")

}  // namespace
}  // namespace Palvo::Scenes::Summary
