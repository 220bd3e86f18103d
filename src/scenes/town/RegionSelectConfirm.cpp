// Asks whether this city shall be the club's home.
#include "api/MasterClub.h"
#include "model/open/Town.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::RegionSelectConfirm {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("region_select_confirm"));
    ELEMENT(Shared::Emblem, mFlagPi, span(1), tall(140));
    ELEMENT(Label, mAreaLabelText, text("region_select_area"));
    ELEMENT(Label, mAreaValText);
    ELEMENT(Label, mRegionLabelText, text("region_select_city"));
    ELEMENT(Label, mRegionValText);
    ELEMENT(Button, mOkBtn, text("common_ok"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

// Needs mHomeTown, mRegion and mClosed from the opener. It changes nothing itself: the answer goes
// back through mClosed, and the opener acts on it.
class Scene : public Screen<Builder, View> {
    // The opener decides whether the question can also be left by the way back.
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = mBuilder->mEnableBack; }

    void Show() override {
        mView->mFlagPi->SetFlag(mBuilder->mHomeTown->country);
        mView->mAreaValText->SetText(mBuilder->mHomeTown->name);
        mView->mRegionValText->SetText(mBuilder->mRegion->name);
        mView->mOkBtn->onClick = bind(this, [this] { ClickClose(Dialog::Index::Ok); });
        mView->mCancelBtn->onClick = bind(this, [this] { ClickClose(Dialog::Index::Cancel); });
    }

    void ClickClose(Dialog::Index answer) {
        // The callback is copied out of the builder, so it needs nothing of this scene when it
        // runs. Both buttons come through here, and so the opener hears of a Cancel as well as an
        // Ok.
        CloseWith(kNoResult, unbound([closed = mBuilder->mClosed, answer] { closed(answer); }));
    }
};

SCREEN("Prefabs/tutorial/win_regions_select")

}  // namespace
}  // namespace Palvo::Scenes::RegionSelectConfirm
