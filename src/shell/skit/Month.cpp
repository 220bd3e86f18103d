// The card of a new month. It goes by itself, or with a tap.
#include "engine/ui/Kit.h"
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Words.h"

namespace Palvo::Scenes::Month {
namespace {

constexpr float kSeconds = 4;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Button, mTapArea, behind);
    ELEMENT(RawImage, mBaseImage);
    ELEMENT(Label, mMessage);

    void Dress() override {
        using namespace engine::kit;
        auto across = [](Node& node, Vec2 from, Vec2 to, float height) {
            node.SetAnchorMin(from);
            node.SetAnchorMax(to);
            node.SetSizeDelta({0, height});
            node.SetAnchoredPosition({});
        };
        across(*mBaseImage.node(), {0, .55f}, {1, .55f}, 440);
        across(*mMessage.node(), {.1f, .55f}, {.56f, .55f}, 200);
        shout(mMessage, 104);
    }
};

class Scene : public Screen<Builder, View> {
    String Picture() const { return AbName::Drama::MonthBg(mBuilder->mMonthBgBase); }
    void Load() override { AddJob(Picture()); }

    void Show() override {
        LoadAsync(*mView->mBaseImage, Picture());
        mView->mMessage->SetText(Palvo::Common::UI::TextFinder::GetMonthName(mBuilder->mMonth));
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
