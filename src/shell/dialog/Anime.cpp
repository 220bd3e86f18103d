// A great moment of an event that is told by an animation, with its sound.
#include "common/Ease.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Kit.h"
#include "model/open/Dialog.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::DialogAnime {
namespace {

using CustomEase::EaseType;

constexpr float kCueDelay = .7f;  // seconds until the sound

// How the trophy and the large words come in, in the order of ANIME_ID. In the end they stand where the window has them.
struct Entry {
    const char* trigger;
    float trophySize, wordsSize;  // at the beginning; 1 is the size in the end
    float trophyTurn;             // degrees
    EaseType ease;
};
constexpr Entry kEntries[] = {
    {"gauge_max", .2f, .01f, 0, EaseType::BackOut},
    {"stage_clear", 2, 2.5f, 0, EaseType::BounceOut},
    {"gauge_pt", .6f, .3f, 90, EaseType::BackOut},
};
constexpr float kEntryTime = .6f;  // seconds

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTrophyTxt, say("<size=120>[cus icon=icon_trophy_gold]</size>"));
    ELEMENT(Label, mTopText);
    ELEMENT(Label, mPtText);
    ELEMENT(Label, mInfo);
    ELEMENT(Button, mBkBtnObj, text("common_close"), filled);

    void Dress() override;

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        auto clip = New<Clip>();
        clip->name = kEntries[mAnimeType].trigger;
        clip->length = kEntryTime;
        clip->pose = bind(this, [this](Node&, float share) { Pose(share); });
        auto* animator = node().GetComponent<Animator>();
        animator->OverrideClip(clip->name, clip);
        animator->SetTrigger(clip->name);
        Cheer();
    }
    void Pose(float share);  // shows the trophy and the words as they are after this share of their entry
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
        mView->Pose(0);
        mView->mTopText->SetText(clear ? T("anime_clear") : String());
        mView->mPtText->SetText(clear ? String() : T("anime_pt", mBuilder->mBacePt));
        mView->mInfo->SetText(clear ? String() : T("anime_info"));
        mView->mBkBtnObj->onClick = bind(this, &Scene::Close);
    }
    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        mBuilder->mNextDialog();
    }
};

// ---- Looks

void View::Pose(float share) {
    const Entry& entry = kEntries[mAnimeType];
    auto size = [&](float first) {
        float change = 1 - first;
        constexpr float kDuration = 1;  // `share` runs from 0 to 1
        float now = CustomEase::EaseFunc::GetEq(entry.ease)(share, first, change, kDuration);
        return Vec3{now, now, 1};
    };
    mTrophyTxt->node().SetLocalScale(size(entry.trophySize));
    mTrophyTxt->node().SetLocalEulerAngles({0, 0, entry.trophyTurn * (1 - share)});
    for (auto* words : {mTopText.get(), mPtText.get()}) words->node().SetLocalScale(size(entry.wordsSize));
}

void View::Dress() {
    using namespace engine::kit;
    put(window(node()), mTrophyTxt, mTopText, mPtText, mInfo, mBkBtnObj);
    for (auto* title : {&mTopText, &mPtText}) shout(*title, 52);
    mInfo->SetStyle(text(24, kSoft, kCenter));
}

SCREEN("Prefabs/EventMatch/event_match_congratulation")

}  // namespace
}  // namespace Palvo::Scenes::DialogAnime
