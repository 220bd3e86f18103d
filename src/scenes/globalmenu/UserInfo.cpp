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

// A caption over a value, with a button that ShowSection() hides and Offer() brings back. Dress()
// is virtual, so a kind of section can look different while both helpers still fill it.
struct Section : Component, OwnLook {
    ELEMENT(Label, mSecTtlTxt);
    ELEMENT(Label, mValueTxt);
    ELEMENT(Button, mBtn);
    void Dress() override;
};

// What others see first: the crest, the club's name, and its owner's title.
struct Stage : Component, OwnLook {
    // Adds no fields, just another look, so ShowSection() and Offer() take a Line as they take a
    // Section.
    struct Line : Section {
        void Dress() override;
    };
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Line, mClubName);
    ELEMENT(Line, mTitle);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("global_menu_user_info"));
    ELEMENT(Stage, mStage);
    ELEMENT(Section, mDivision);
    ELEMENT(Section, mUserId);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // The exchange empties the slot, so one reply serves one Load() and the next asks the
        // server again. An update touches just the id and name of the title, so mRespCache must
        // already hold a profile from an earlier load.
        auto update = std::exchange(mBuilder->OneTimeResponseUpdate, nullptr);  // the title that the user has just chosen
        if (update) {
            mBuilder->mRespCache->title_id = update->title_id;
            mBuilder->mRespCache->title_name = update->title_name;
        } else {
            AddJob(UserProfileViewRequest::Create(), [this](auto r) { mBuilder->mRespCache = r; });
        }
    }

    void Show() override {
        // Dereferenced without a test: the reply that Load() asks for must be in the cache by now.
        const UserProfileViewResponse& profile = *mBuilder->mRespCache;
        Stage& stage = *mView->mStage;
        if (auto& club = Context::GetClubInfo()) stage.mEmblemPi->SetInfo(club->emblem_id);

        ShowSection(*stage.mClubName, "user_info_ttl_club_name", profile.team_name);
        ShowSection(*stage.mTitle, "user_info_ttl_title", profile.title_name);
        ShowSection(*mView->mDivision, "user_info_ttl_division", profile.division_name);
        ShowSection(*mView->mUserId, "user_info_ttl_user_id", profile.friend_id);

        // ShowSection() has hidden all four buttons by now, so a flag_own of 0 leaves a page that
        // can only be read. With 1, the title and the id get their buttons back, while the club
        // name and the division stay without.
        if (profile.flag_own != 1) return;
        Offer(*stage.mTitle, "user_info_btn_change_title", bind(this, &Scene::OnChangeTitleBtnClick));
        Offer(*mView->mUserId, "user_info_btn_copy_user_id", bind(this, &Scene::OnCopyUidClick));
    }

    // Hides the button every time, so it has to run before Offer() for the same section; the other
    // way round, the offered button would vanish.
    static void ShowSection(Section& section, const char* title, const String& value) {
        section.mSecTtlTxt->SetText(T(title));
        section.mValueTxt->SetText(value);
        section.mBtn->SetActive(false);
    }

    static void Offer(Section& section, const char* words, const Callback<>& click) {
        section.mBtn->SetActive(true);
        section.mBtn->SetText(T(words));
        section.mBtn->onClick = click;
    }

    void OnChangeTitleBtnClick() {
        auto titles = New<TitleSetting::Builder>();
        // The list of titles reads title_id and title_list from this profile as soon as it shows,
        // so it is handed over before the scene changes. The choice comes back through
        // OneTimeResponseUpdate, which Load() picks up.
        titles->mResponseCache = mBuilder->mRespCache;
        titles->ChangeScene();
    }

    void OnCopyUidClick() { RORUR::Common::NativePlugin::Clipboard::SetTextToClipboard(mBuilder->mRespCache->friend_id); }
};

// ---- Looks

void Section::Dress() {
    using namespace engine::kit;
    row(card(node()), {.left = 20, .right = 14, .y = 10});
    Node& words = column(box(node()), {}, 2, kLeft);
    put(words, mSecTtlTxt, mValueTxt);
    // The words ask for no width of their own and take what the button leaves.
    room(words, {.width = 0, .height = 84, .growX = 1});
    say(mSecTtlTxt, 20, kFaint, kLeft, kRegular);
    say(mValueTxt, 32, kInk, kLeft);
    mBtn.node()->SetSiblingIndex(1);  // after the words
    sized(mBtn, 200, 72);
}

// Leaves mValueTxt without a style, because Stage::Dress() sets a different size for each line: 60
// for the club's name, 32 for the title.
void Stage::Line::Dress() {
    using namespace engine::kit;
    put(column(node(), {}, 4), mSecTtlTxt, mValueTxt);
    put(row(box(node()), {.top = 8}), mBtn);
    say(mSecTtlTxt, 20, kSoft, kCenter, kRegular);
    room(*mBtn.node(), {.width = 240, .height = 64, .growX = 0});
}

void Stage::Dress() {
    using namespace engine::kit;
    paint(column(node(), {.x = 20, .y = 28}, 16), kAccent, {.radius = kRound, .foot = {.34f, .38f, .5f}});
    room(node(), {.growX = 1, .growY = .5f});

    Node& emblem = put(row(box(node())), mEmblemPi);
    emblem.SetSiblingIndex(0);  // above the names
    room(emblem, {.growX = 1, .growY = 1});
    crest(mEmblemPi, 240);
    room(*mEmblemPi.node(), {.width = 480, .height = 240, .growY = 1});
    shout(mClubName->mValueTxt, 60);
    say(mTitle->mValueTxt, 32);
}

SCREEN("Prefabs/Home/user_information")

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::UserInfo
