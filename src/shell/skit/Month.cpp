// The card of a new month. It goes by itself, or with a tap.
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Words.h"

namespace Palvo::Scenes::Month {
namespace {

constexpr float kSeconds = 4;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, mTapArea, behind);
    ELEMENT(RawImage, mBaseImage, span(1), tall(440));
    ELEMENT(Label, mMessage);
};

class Scene : public Screen<Builder, View> {
    String Picture() const { return AbName::Drama::MonthBg(mBuilder->mMonthBgBase); }
    void Load() override { AddJob(Picture()); }

    void Show() override {
        LoadAsync(*mView->mBaseImage, Picture());
        mView->mMessage->SetText("<size=110>" + Palvo::Common::UI::TextFinder::GetMonthName(mBuilder->mMonth) + "</size>");
        mView->mTapArea->onClick = bind(this, &Scene::Close);
        Wait();
    }
    Routine Wait() {
        co_await seconds(kSeconds);
        Close();
    }
    void OnBack2PreviousScene() override { CloseWith({}, mBuilder->mClosedCb); }
};

SCREEN("Prefabs/Home/first_month", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::Month
