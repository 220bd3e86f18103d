// The titles that the owner has earned or may still earn. He chooses the one that others see beside his name.
#include "api/Menu.h"
#include "api/User.h"
#include "engine/ui/Kit.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Start.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::GlobalMenu::UserInfo::TitleSetting {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::User;

struct ListObj : Component, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mDescriptionTxt);
    ELEMENT(Button, mTglPi);
    ELEMENT(Node, mGrayoutGo);  // stands in the button's place while the title is locked
    ELEMENT(Image, mLock);
    ELEMENT(Label, mLockedTxt, text("ui_title_setting_btn_locked"));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWinTtlTXt, text("ui_title_setting_window_title"));
    ELEMENT(List<ListObj>, mScrollRect, text("ui_title_setting_none"), icon("certificate"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mTitleId = mBuilder->mResponseCache->title_id;
        mView->mScrollRect.Show(mBuilder->mResponseCache->title_list, bind(this, &Scene::Fill));
    }

    void Fill(ListObj& row, SSvUserTitle& title) {
        bool current = title.id == mTitleId;
        bool settable = title.is_locked == 1;  // despite its name, 1 means that the title can be set
        row.mTitleTxt->SetText(title.name);
        row.mDescriptionTxt->SetText(title.info);

        row.mTglPi->SetActive(current || settable);
        row.mTglPi->SetText(T(current ? "ui_title_setting_btn_current" : "ui_title_setting_btn_set"));
        row.mTglPi->SetCurrent(current);
        row.mTglPi->onClick = bind(this, [this, id = title.id] { SetTitle(id); });

        row.mGrayoutGo->SetActive(!current && !settable);

        auto* ground = row.node().GetComponent<Image>();  // Dress() has made it
        ground->SetColor(current || settable ? palette::kWhite : palette::kTrough);
    }

    void SetTitle(int id) {
        // The server refuses only what this list shouldn't have offered, so the list is out of date. The user then begins anew, at
        // the title screen of the game.
        auto toTitleScreen = [](int) { New<Scenes::Title::Builder>()->ChangeSceneNoReturn(); };
        AddIndependentJob(UserProfileTitleSetRequest::Create(id),
            [this](auto reply) {
                // The profile below this page then shows the new title without asking the server.
                if (auto* profile = BuilderFromPreviousScene<UserInfo::Builder>()) profile->OneTimeResponseUpdate = reply;
                mTitleId = reply->title_id;
                mView->mScrollRect->Refresh();
            },
            {.onLogicError = toTitleScreen});
    }

    int mTitleId = 0;
};

// ---- Looks

void ListObj::Dress() {
    using namespace engine::kit;
    row(card(node()), {.left = 20, .right = 14, .y = 12}, 14);
    Node& words = put(column(box(node()), {}, 2, kLeft), mTitleTxt, mDescriptionTxt);
    words.SetSiblingIndex(0);  // before the button
    room(words, {.width = 300, .growX = 1});
    say(mTitleTxt, 30, kInk, kLeft);
    mDescriptionTxt->SetStyle(text(22, kFaint, kLeft));
    sized(mTglPi, 180, 72);

    put(column(*mGrayoutGo.node(), {}, 0), mLock, mLockedTxt);
    sized(mGrayoutGo, 180, 72);
    mLock->SetShape({.icon = "lock", .iconShare = .9f, .iconColor = kOff});
    mLock->SetColor(kNothing);  // the icon has no ground behind it
    room(*mLock.node(), {.width = 40, .height = 40});
    say(mLockedTxt, 20, kFaint);
}

SCREEN("Prefabs/Home/user_title_list", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::UserInfo::TitleSetting
