// The club's name, its owner's title, and the id by which others find it.
#include "api/Club.h"
#include "api/User.h"
#include "engine/ui/Kit.h"
#include "framework/NativePlugin.h"
#include "model/Context.h"
#include "model/open/GlobalMenu.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::GlobalMenu::UserInfo {
namespace {

using namespace HttpRequest::User;

struct Section : Component, OwnLook {
    ELEMENT(Label, mSecTtlTxt);
    ELEMENT(Label, mValueTxt);
    ELEMENT(Button, mBtn);
    void Dress() override;
};

struct Crest : Component, OwnLook {
    ELEMENT(Shared::Emblem, mEmblemPi);

    void Dress() override {
        using namespace engine::kit;
        paint(row(node(), {.x = 20, .y = 28}), kAccent, {.radius = kRound, .foot = {.34f, .38f, .5f}});
        sized(mEmblemPi, 260, 260);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("global_menu_user_info"));
    ELEMENT(Crest, mCrest);
    ELEMENT(Section[4], mSections);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        if (auto update = std::exchange(mBuilder->OneTimeResponseUpdate, nullptr)) {
            mBuilder->mRespCache->title_id = update->title_id;
            mBuilder->mRespCache->title_name = update->title_name;
        } else {
            AddJob(UserProfileViewRequest::Create(), [this](auto r) { mBuilder->mRespCache = r; });
        }
    }

    void Show() override {
        const UserProfileViewResponse& profile = *mBuilder->mRespCache;
        if (auto& club = Context::GetClubInfo()) mView->mCrest->mEmblemPi->SetInfo(club->emblem_id);
        ShowSection(0, "user_info_ttl_club_name", profile.team_name);
        ShowSection(1, "user_info_ttl_title", profile.title_name, "user_info_btn_change_title",
            bind(this, &Scene::OnChangeTitleBtnClick));
        ShowSection(2, "user_info_ttl_division", profile.division_name);
        ShowSection(
            3, "user_info_ttl_user_id", profile.friend_id, "user_info_btn_copy_user_id", bind(this, &Scene::OnCopyUidClick));
    }

    void ShowSection(
        int i, const char* title, const String& value, const char* button = nullptr, const Callback<>& onClick = {}) {
        Section& section = *mView->mSections[i];
        section.mSecTtlTxt->SetText(T(title));
        section.mValueTxt->SetText(value);
        section.mBtn->SetActive(button && mBuilder->mRespCache->flag_own == 1);
        if (button) section.mBtn->SetText(T(button));
        section.mBtn->onClick = onClick;
    }

    void OnChangeTitleBtnClick() {
        auto titles = New<TitleSetting::Builder>();
        titles->mResponseCache = mBuilder->mRespCache;
        titles->ChangeScene();
    }

    void OnCopyUidClick() { RORUR::Common::NativePlugin::Clipboard::SetTextToClipboard(mBuilder->mRespCache->friend_id); }
};

// ---- Looks

void Section::Dress() {
    using namespace engine::kit;
    Node& words = put(column(box(card(row(node(), {.left = 20, .right = 14, .y = 10}))), {}, 2, kLeft), mSecTtlTxt, mValueTxt);
    room(words, {.width = 0, .height = 84, .growX = 1});
    say(mSecTtlTxt, 20, kFaint, kLeft, false);
    say(mValueTxt, 32, kInk, kLeft);
    mBtn.node()->SetSiblingIndex(1);
    sized(mBtn, 200, 72);
}

SCREEN("Prefabs/Home/user_information")

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::UserInfo
