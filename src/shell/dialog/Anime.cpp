// A great moment of an event that is told by an animation, with its sound.
#include "engine/ui/Animator.h"
#include "engine/ui/Kit.h"
#include "model/open/Dialog.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::DialogAnime {
namespace {

constexpr const char* kTriggers[] = {"gauge_max", "stage_clear", "gauge_pt"};
constexpr float kCueDelay = .7f;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTrophyTxt, say("<size=120>[cus icon=icon_trophy_gold]</size>"));
    ELEMENT(Label, mTopText);
    ELEMENT(Label, mPtText);
    ELEMENT(Label, mInfo);
    ELEMENT(Button, mBkBtnObj, text("common_close"), filled);

    void Dress() override;

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        if (auto* animator = node().GetComponent<Animator>()) animator->SetTrigger(kTriggers[mAnimeType]);
        Cheer();
    }
    Routine Cheer() {
        co_await seconds(kCueDelay);
        Palvo::Sound::PalvoSound::PlaySe(Palvo::se_sys::SE_SYSTEM_ITEM_GET);
    }
    ANIME_ID mAnimeType = MAX;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        bool clear = mBuilder->mAnimeType == CLEAR;
        mView->mAnimeType = mBuilder->mAnimeType;
        mView->mTopText->SetText(clear ? T("anime_clear") : String());
        mView->mPtText->SetText(clear ? String() : T("anime_pt", mBuilder->mBacePt));
        mView->mInfo->SetText(clear ? String() : T("anime_info"));
        mView->mBkBtnObj->onClick = mView->mBack2PreviousSceneCb;
    }
    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mNextDialog();
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    put(window(node()), mTrophyTxt, mTopText, mPtText, mInfo, mBkBtnObj);
    for (auto* title : {&mTopText, &mPtText}) shout(*title, 52);
    mInfo->SetStyle(text(24, kSoft, kCenter));
}

SCREEN("Prefabs/EventMatch/event_match_congratulation")

}  // namespace
}  // namespace Palvo::Scenes::DialogAnime
