// The card of a new month. It goes by itself, or with a tap.
#include "engine/ui/Cover.h"
#include "engine/ui/Kit.h"
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/art/Effects.h"

namespace Palvo::Scenes::Month {
namespace {

constexpr float kDuration = 4;  // seconds that the card of the month stays
// An icon for each month.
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
        mView->mMessage->SetText(T(Format::text("month_{0}", mBuilder->mMonth)));
        int sign = std::clamp(mBuilder->mMonth, 1, int(std::size(kSigns))) - 1;
        mView->mSprites->SetColor(palette::kNothing);
        mView->mSprites->SetShape({.icon = kSigns[sign], .iconShare = 1, .iconColor = palette::kCream});
        mView->mBaseImage->SetCatchesRays(false);
        mView->mSprites->SetCatchesRays(false);
        mView->mTapArea->onClick = bind(this, &Scene::Close);
        Wait();
    }
    Routine Wait() {
        co_await seconds(kDuration);
        Close();
    }
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mClosedCb); }
};

// ---- Looks

// On a wide screen the band goes on beside the picture, which blends into it.
class SoftSides : public MeshEffect {
    void ModifyMesh(engine::DrawList& list, size_t beginOfPicture) const override {
        constexpr float kSoft = 40;  // more would reach the calendar that is painted on the picture
        Rect picture = node().rect();
        if (node().parent()->rect().width <= picture.width) return;
        auto fade = [picture](Vec2& place, Color& color) {
            float inside = std::min(place.x - picture.x, picture.right() - place.x);
            float share = std::clamp(inside / kSoft, 0.f, 1.f);
            color = color * Color{share, share, share, share};
        };

        // A piece of the picture has a colour at each corner, and blends between them. So none may be wider than the soft side.
        float widestPiece = kSoft;
        list.rework(beginOfPicture, fade, widestPiece);
    }
};

void View::Dress() {
    using namespace engine::kit;
    constexpr float kWidth = 750, kHeight = 440, kEdge = 6;
    Node& band = box(node(), "Band");
    band.SetAnchorMin({0, .55f});
    band.SetAnchorMax({1, .55f});
    band.SetOffsetMin({0, -kHeight / 2});
    band.SetOffsetMax({0, kHeight / 2});

    const Shape plain;  // without round corners, border or shadow
    paint(band, kDusk, plain).SetCatchesRays(false);
    put(band, mBaseImage);
    pin(*mBaseImage.node(), {.5f, .5f}, {kWidth, kHeight}).AddComponent<Cover>();
    mBaseImage.node()->AddComponent<SoftSides>();
    Node& overPicture = pin(box(band), {.5f, .5f}, {kWidth, kHeight});
    put(overPicture, mMessage, mSprites);
    pin(*mMessage.node(), {.3f, .48f}, {380, 200});
    pin(*mSprites.node(), {.78f, .448f}, {80, 80}).SetLocalScale({1.6f, 1.6f, 1});  // on the picture's calendar
    shout(mMessage, 96);

    for (float side : {0.f, 1.f}) {
        Node& edge = box(band, "Edge");
        edge.SetAnchorMin({0, side});
        edge.SetAnchorMax({1, side});
        edge.SetOffsetMin({0, -kEdge / 2});
        edge.SetOffsetMax({0, kEdge / 2});
        paint(edge, kCream, plain).SetCatchesRays(false);
    }
}

SCREEN("Prefabs/Home/first_month", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::Month
