// A notice of the home screen with words of its own, and perhaps a picture.
#include "api/GameDef.h"
#include "api/Menu.h"
#include "scenes/event/EventWindow.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::EventNoticeDialog {
namespace {

using PALVO::Server::Define::GameDef;

struct View : DaskExtensions::ViewBase {
    ELEMENT(RawImage, mRawImage, span(1), tall(200));
    ELEMENT(Label, mBannerText);
    ELEMENT(Nested<Button>, mOkBtnPi);
    ELEMENT(Nested<Button>, mCloseBtnPi, text("common_close"), wayOut);
};

// Load and Show both test for a picture name, because picture() would turn an empty one into the
// file name ".png".
class Scene : public EventWindowScreen<Builder, View> {
    // Here the server leaves out the ending. The records of other event windows have it.
    String picture() const { return mBuilder->mEventDialog->img_name + ".png"; }

    void Load() override {
        if (!mBuilder->mEventDialog->img_name.empty()) AddJob(picture());
    }

    void Show() override {
        auto& notice = *mBuilder->mEventDialog;
        mView->mBannerText->SetText(notice.text);
        mView->mRawImage->SetActive(!notice.img_name.empty());
        if (!notice.img_name.empty()) LoadAsync(*mView->mRawImage, picture());
        // A label given by the builder wins over the one in the notice.
        mView->mOkBtnPi->SetText(mBuilder->mDestLabel.empty() ? notice.dest_button_msg : mBuilder->mDestLabel);
        mView->mOkBtnPi->onClick = bind(this, &Scene::FollowNotice);
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }

    void FollowNotice() {
        int destination = mBuilder->mEventDialog->dest_type;
        // These destinations lead nowhere else, so the button merely closes the window. The
        // callback is tested here too, because OpenNextScene calls it without a check.
        bool staysHere = destination == GameDef::DESTINATION_TYPE_NONE || destination == GameDef::DESTINATION_TYPE_HOME;
        if (staysHere || !mBuilder->mOnOkClickedNextSceneCb) return Close();

        OpenNextScene();
        // The browser opens outside the app and leaves this window standing, so it has to be
        // closed here. That must be Close() and not CloseButtonClick(): OpenNextScene has already
        // set the tap flag, and CloseButtonClick would return without doing anything.
        bool replacesScreen = destination != GameDef::DESTINATION_TYPE_WEBSITE_BY_BROWSER;
        if (!replacesScreen) Close();
    }
};

SCREEN("Prefabs/Home/win_new_event_notice")

}  // namespace
}  // namespace Palvo::Scenes::EventNoticeDialog
