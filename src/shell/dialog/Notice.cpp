// A notice that is a picture, or a person in 3D. Its button may lead to what it tells of.
#include "api/GameDef.h"
#include "api/Menu.h"
#include "engine/Draw.h"
#include "framework/ab/Manager.h"
#include "model/open/Dialog.h"
#include "shell/scene/Screen.h"
#include "widgets/Chara3DBanner.h"

namespace Palvo::Scenes::NoticeDialog {
namespace {

using engine::Texture;

struct View : DaskExtensions::ViewBase {
    ELEMENT(RawImage, mRawImage, span(1), tall(200));
    ELEMENT(Chara3DBanner, m3dBanner, span(1));
    ELEMENT(Nested<Button>, mOkBtnPi);
    ELEMENT(Nested<Button>, mCloseBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    String Picture() const { return mBuilder->mNoticeDialog->img_name + ".png"; }

    void Load() override {
        // The name comes from Picture() here and again in Show(), so the job and LoadAsset ask for
        // the same file. An empty img_name would give just ".png", so no job is added for it.
        if (!mBuilder->mNoticeDialog->img_name.empty()) AddJob(Picture());
    }

    void Show() override {
        auto& notice = *mBuilder->mNoticeDialog;
        if (auto picture = RORUR::Ab::Manager::LoadAsset<Texture>(Picture())) mView->mRawImage->SetTexture(picture);
        // Picture and person take turns in the window. A banner3d whose id is 0 still counts as a
        // picture.
        bool is3d = notice.banner3d && notice.banner3d->banner3d_id > 0;
        mView->mRawImage->SetActive(!is3d);
        mView->m3dBanner->SetActive(is3d);
        if (is3d) mView->m3dBanner->Load({notice.banner3d});

        // A label set by whoever opened the window wins over the one in the notice.
        mView->mOkBtnPi->SetText(mBuilder->mDestLabel.empty() ? notice.dest_button_msg : mBuilder->mDestLabel);
        mView->mOkBtnPi->onClick = bind(this, &Scene::Follow);
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }

    void Follow() {
        using PALVO::Server::Define::GameDef;
        int destination = mBuilder->mNoticeDialog->dest_type;
        bool staysHere = destination == GameDef::DESTINATION_TYPE_NONE || destination == GameDef::DESTINATION_TYPE_HOME;
        // Here the callback alone decides what follows, as Close() isn't called. NONE, HOME or a
        // missing callback just closes the window.
        if (!staysHere && mBuilder->mOnOkClickedNextSceneCb) mBuilder->mOnOkClickedNextSceneCb();
        else Close();
    }

    void OnBack2PreviousScene() override {
        mView->m3dBanner->CharaFadeout();
        Screen::OnBack2PreviousScene();
    }

    // Runs however the window came to its end, so mOnCloseClickedCb is also called after Follow()
    // has led elsewhere, and not just after a tap on the close button.
    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mOnCloseClickedCb();
    }
};

SCREEN("Prefabs/Home/win_new_gacha_notice")

}  // namespace
}  // namespace Palvo::Scenes::NoticeDialog
