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
constexpr const char* kSigns[] = {"snowflake-o", "heart", "graduation-cap", "pagelines", "futbol-o", "umbrella", "sun-o",
    "life-ring", "moon-o", "leaf", "fire", "gift"};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Button, mTapArea, behind);
    ELEMENT(RawImage, mBaseImage);
    ELEMENT(Label, mMessage);
    ELEMENT(Image, mSprites);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    String Picture() const { return AbName::Drama::MonthBg(mBuilder->mMonthBgBase); }
    void Load() override { AddJob(Picture()); }

    void Show() override {
        LoadAsync(*mView->mBaseImage, Picture());
        mView->mMessage->SetText(Palvo::Common::UI::TextFinder::GetMonthName(mBuilder->mMonth));
        int sign = std::clamp(mBuilder->mMonth, 1, int(std::size(kSigns))) - 1;
        mView->mSprites->SetColor(palette::kNothing);
        mView->mSprites->SetShape({.icon = kSigns[sign], .iconShare = 1, .iconColor = palette::kCream});
        mView->mBaseImage->SetCatchesRays(false);
        mView->mSprites->SetCatchesRays(false);
        mView->mTapArea->onClick = bind(this, &Scene::Close);
        Wait();
    }
    Routine Wait() {
        co_await seconds(kSeconds);
        Close();
    }
    void OnBack2PreviousScene() override { CloseWith({}, mBuilder->mClosedCb); }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& card = pin(box(node(), "Card"), {.5f, .55f}, {660, 440});
    put(card, mBaseImage, mMessage, mSprites);
    pin(*mBaseImage.node(), {.5f, .5f}, {660, 440});
    pin(*mMessage.node(), {.3f, .48f}, {350, 200});
    pin(*mSprites.node(), {.78f, .41f}, {80, 80}).SetLocalScale({2, 2, 1});  // on the picture's calendar
    shout(mMessage, 96);
}

SCREEN("Prefabs/Home/first_month", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::Month
