// The choice of the picture behind the home screen.
#include "api/User.h"
#include "engine/ui/Cover.h"
#include "engine/ui/Kit.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Home.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/BadgeObj.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::GlobalMenu::ClubhouseBgChange {
namespace {

using namespace HttpRequest::User;
using Background = SSvClubhouseBackground;

constexpr int NOF_ITEMS_PER_OBJ = 4;
constexpr int kSpecialType = 1;  // all other backgrounds have 0

// One picture of the grid with its marks on top. Scene::Fill() sets what it shows, and Dress()
// only places and paints the parts.
struct HomeIconCell : Component, OwnLook {
    ELEMENT(RawImage, mBgIconImage);
    ELEMENT(Button, mBtn, say(""));
    ELEMENT(Image, mSelectionCursorGo);
    ELEMENT(Image, mUnlockIcon);  // darkens the picture, so all that is to be seen on it follows
    ELEMENT(Image, mSpIconImage);
    ELEMENT(Label, mLimitText);
    ELEMENT(BadgeObj, mBadgePi);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTieleText, text("clubhouse_bg_change_title_name"), heading);
    ELEMENT(RawImage, mBgPreviewImage, top, span(1), tall(460));
    ELEMENT(List<HomeIconCell>, mScrollRect, columns(NOF_ITEMS_PER_OBJ));
    ELEMENT(Button, mChangeButton, filled);
};

// Load() keeps the reply, Show() puts it into the grid, and a tap on an open picture ends in
// Choose(). That changes the choice on this page only; nothing is sent until the button below the
// grid is pressed.
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ClubhouseBackgroundRequest::Create(), [this](auto reply) {
            mRespCache = reply;
            // The pictures to load are known only from this reply, so their jobs are added here
            // and not next to the request.
            auto& all = reply->clubhouse_background_list;
            // The files load in this order: first every picture, then every icon.
            for (auto& background : all) AddJob(AbName::Home::Bg(background->id, background->type));
            for (auto& background : all) AddJob(AbName::Icon::HomeBg(background->id, background->type));
        });
    }

    // The sorting compares pairs with the type negated. A special background with id 5 gives (-1,
    // 5) and so comes before a plain one with id 2, which gives (0, 2).
    void Show() override {
        // Special backgrounds come first, and each kind in the order of its ids.
        auto all = mRespCache->clubhouse_background_list.sorted(
            [](auto& a, auto& b) { return std::pair(-a->type, a->id) < std::pair(-b->type, b->id); });
        mView->mScrollRect.Show(all, bind(this, &Scene::Fill));
        mView->mBgPreviewImage->SetShape({.fill = palette::kNothing});
        // The building stands above the middle, so more is cut off below it.
        mView->mBgPreviewImage.node()->AddComponent<Cover>()->mBelow = .7f;
        mView->mChangeButton->onClick = bind(this, &Scene::OnChangeButtonClick);
        // Settles the button for a list in which no background has is_set at 1. Otherwise Choose()
        // sets it once more.
        ActiveChangeButton(false);
        // Follows the filling of the list, because cells filled while mChosen is still null have
        // no cursor. The refresh at the end of Choose() draws it.
        if (auto* inUse = all.find([](auto& background) { return background->is_set == 1; })) Choose(*inUse);
        mView->StartRoutine(PlayGuide(mRespCache->game_guide));
    }

    // Runs again for a cell when the list is refreshed, so each mark is set both ways, on or off,
    // and nothing is left over from an earlier state.
    void Fill(HomeIconCell& cell, Background& background) {
        LoadAsync(*cell.mBgIconImage, AbName::Icon::HomeBg(background.id, background.type));
        // With 3 days left the text is made with the number 3; at 0 or below it is emptied.
        cell.mLimitText->SetText(background.days_left > 0 ? T("mission_event_day", background.days_left) : String(""));
        cell.mSpIconImage->SetActive(background.type == kSpecialType);
        cell.mUnlockIcon->SetActive(background.is_lock == 1);
        cell.mBadgePi->Set(background.is_badge == 1);
        // Compares addresses, not ids. This works because mChosen refers to the very object in the
        // list and not to a copy of it.
        cell.mSelectionCursorGo->SetActive(&background == mChosen.get());
        // The click comes long after Fill() has returned, so the callback holds a Ref of its own
        // to the background.
        cell.mBtn->onClick = bind(this, [this, background = Ref<Background>(&background)] {
            // A locked picture only tells how to get it. The choice, the preview and the button
            // stay as they are.
            if (background->is_lock == 1) return QuickDialog(background->release_condition);
            // Has to come before Choose(), which loads another picture into the same node.
            DaskExtensions::LeaveAfterimage({mView->mBgPreviewImage.node()});
            Choose(background);
        });
    }

    // The one place that sets mChosen. Button, preview and cursor all follow from it here, so a
    // new way of choosing should come through this method to keep them in step.
    void Choose(const Ref<Background>& background) {
        mChosen = background;
        ActiveChangeButton(background->is_set == 0);
        LoadAsync(*mView->mBgPreviewImage, AbName::Home::Bg(background->id, background->type));
        mView->mScrollRect->Refresh();
    }

    // `active` means that the choice differs from the background in use. When false, the button
    // says that this one is current and is marked so.
    void ActiveChangeButton(bool active) {
        mView->mChangeButton->SetText(T(active ? "clubhouse_bg_change_btn_change" : "clubhouse_bg_change_btn_current"));
        mView->mChangeButton->SetCurrent(!active);
    }

    // Relies on Choose() having set mChosen. The home screen opens only from the callback of the
    // request, and without a return to this page.
    void OnChangeButtonClick() {
        AddIndependentJob(
            ClubhouseBackgroundSetRequest::Create(mChosen->id), [] { New<HomeTop::Builder>()->ChangeSceneNoReturn(); });
    }

    Ref<ClubhouseBackgroundResponse> mRespCache;
    Ref<Background> mChosen;
};

// ---- Looks

void HomeIconCell::Dress() {
    using namespace engine::kit;
    room(node(), {.width = 160, .height = 150});
    mBgIconImage.node()->Fill(6);
    // Button and cursor both cover the whole cell, so they get plates without a fill, or the
    // picture below would be hidden.
    for (Node* whole : {mBtn.node(), mSelectionCursorGo.node()}) plate(*whole, kNothing).Fill();
    mBtn.node()->GetComponent<Image>()->SetCatchesRays(true);  // fingers go through a plate, unless told
    mSelectionCursorGo->SetColor(kWhite);
    mSelectionCursorGo->SetShape({.radius = 12, .border = 6, .fill = kNothing, .borderColor = kGold});
    plate(*mUnlockIcon.node(), kPlate, 10).Fill(6);
    mUnlockIcon->SetShape({.radius = 10, .icon = "lock", .iconShare = .4f, .iconColor = kWhite});
    // Star, days and badge are docked at three different points, since one picture can show all of
    // them at once.
    plate(dock(*mSpIconImage.node(), {0, 1}, {10, -10}, {32, 32}), kNothing);
    mSpIconImage->SetShape({.icon = "star", .iconShare = 1, .iconColor = kGold});
    dock(*mLimitText.node(), {.5f, 0}, {0, 8}, {140, 30});
    shout(mLimitText, 22);
    dock(*mBadgePi.node(), {1, 1}, {}, {36, 36});
}

SCREEN("Prefabs/Town/Clubhouse_change")

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::ClubhouseBgChange
