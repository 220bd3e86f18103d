// The titles that the owner has earned or may still earn. He chooses the one that others see beside his name.
#include "api/Menu.h"
#include "api/User.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Start.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::GlobalMenu::UserInfo::TitleSetting {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::User;

struct ListObj : Component {
    ELEMENT(Label, mTitleTxt, span(.64f));
    ELEMENT(Nested<Toggle>, mTglPi, span(.36f));
    ELEMENT(Label, mDescriptionTxt);
};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWinTtlTXt, text("ui_title_setting_window_title"));
    ELEMENT(List<ListObj>, mScrollRect);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mTitleId = mBuilder->mResponseCache->title_id;
        mView->mScrollRect.Show(mBuilder->mResponseCache->title_list, bind(this, &Scene::Fill));
    }

    void Fill(ListObj& row, SSvUserTitle& title) {
        bool current = title.id == mTitleId;
        bool settable = title.is_locked == 1;
        row.mTitleTxt->SetText(title.name);
        row.mDescriptionTxt->SetText(title.info);
        row.mTglPi->SetText(T(current    ? "ui_title_setting_btn_current"
                              : settable ? "ui_title_setting_btn_set"
                                         : "ui_title_setting_btn_locked"));
        row.mTglPi->SetIsOnWithoutNotify(current);
        row.mTglPi->SetInteractable(!current);
        row.mTglPi->FakeInteractable(current || settable);
        row.mTglPi->onValueChanged = bind(this, [this, id = title.id, settable] {
            if (settable) SetTitle(id);
            mView->mScrollRect->Refresh();
        });
    }

    void SetTitle(int id) {
        auto toTitle = [](int) { New<Scenes::Title::Builder>()->ChangeSceneNoReturn(); };
        AddIndependentJob(UserProfileTitleSetRequest::Create(id),
            [this](auto r) {
                if (auto* below = BuilderFromPreviousScene<UserInfo::Builder>()) below->OneTimeResponseUpdate = r;
                mTitleId = r->title_id;
                mView->mScrollRect->Refresh();
            },
            {.onLogicError = toTitle});
    }

    int mTitleId = 0;
};

SCREEN("Prefabs/Home/user_title_list", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::UserInfo::TitleSetting
