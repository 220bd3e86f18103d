// The secretaries stand on a stage, and the user chooses who is on duty.
#include "api/HumanRsrc.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/open/HumanResource.h"
#include "scenes/humanresource/SecretaryStage.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"
#include "widgets/CursorSet.h"
#include "widgets/Tag.h"

#include <random>

namespace Palvo::Scenes::SecretarySelect {
namespace {

using namespace Base::Sim3D;
using namespace HttpRequest::HumanRsrc;

// Shows the secretaries as 3D figures on a stage that turns, with the profile of the one in front,
// and puts her on duty if the user confirms it. Load gets the list and the files of the models,
// and Show makes one figure for each entry, so mList and mCharas share their indices. Buttons and
// swipes change mCurSecretaryNum by way of Turn, and Refresh sets the controls and the profile
// from it. mSelectedNum isn't touched by turning.
constexpr Color kSilhouette = {.1f, .12f, .2f};

struct SecretaryProfile : Component, OwnLook {
    ELEMENT(Label, mNameTxt);
    ELEMENT(Tag, mNew, text("secretary_select_new"));
    ELEMENT(Button, mInfoBtn, text("player_scout_context_detail_btn"));
    ELEMENT(Label[4], mCaptions);
    ELEMENT(Label[4], mValues);
    ELEMENT(Label, mAbilityLabel, text("secretary_select_ability_label"));
    ELEMENT(Label, mAbilityTxt);

    void Dress() override;

    void Set(const SSvSecretary& secretary) {
        // There must be as many facts as labels, which is four. Their order counts too: Dress
        // gives the one at index 3 more room, so the hobby has to stay last.
        const std::pair<const char*, String> facts[] = {{"secretary_select_birthday_label", secretary.birthday},
            {"secretary_select_height_label", secretary.height}, {"secretary_select_blood_type_label", secretary.blood_type},
            {"secretary_select_hobby_label", secretary.hobby}};
        for (int i = 0; i < mValues.size(); ++i) {
            mCaptions[i]->SetText(T(facts[i].first));
            mValues[i]->SetText(facts[i].second);
        }
        mNameTxt->SetText(secretary.name);
        mNew->SetActive(secretary.is_new == 1);
        mAbilityTxt->SetText(secretary.ability_info);
    }
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(SecretaryStage, mStage);
    ELEMENT(Button, mLeftBtn, say("<"));
    ELEMENT(Button, mRightBtn, say(">"));
    ELEMENT(Node, mLockCover);
    ELEMENT(Label, mUnlockTxt);
    ELEMENT(Shared::CursorSet, mCursorSet);
    ELEMENT(SecretaryProfile, mProfile);
    ELEMENT(Button, mChangeBtn, text("secretary_select_change_btn"), filled);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        settings.tab = Header::Facilities(mBuilder->mHeaderFacility);
    }

    void Load() override {
        AddJob(SecretarySelectListRequest::Create(), [this](auto reply) {
            mList = reply->secretary_list;
            for (int i = 0; i < mList.size(); ++i) {
                // If no entry has this id, the number stays 0 and the first secretary stands in
                // front.
                if (mList[i]->secretary_id == reply->cur_secretary_id) mSelectedNum = i;
                // Which files are needed is known only once the list is here, so their jobs are
                // added from within this handler.
                for (auto& file : MdlSettingSecretary(mList[i]->secretary_model_id)->BundleNames()) AddJob(file);
            }
            mCurSecretaryNum = mSelectedNum;  // whoever is on duty stands in front first
        });
    }

    void Show() override {
        // Nothing below works without an entry, as mList[0] and front() would read past the end.
        // So the page is hidden, and the dialog closes the screen.
        if (mList.empty()) {
            for (auto& child : mView->node().children()) child->SetActive(false);
            return QuickDialog(T("secretary_select_nobody"), bind(this, &Scene::Close));
        }

        for (auto& secretary : mList) mCharas.add(Sim3DChara::Create(MdlSettingSecretary(secretary->secretary_model_id)));
        // Needs mCharas to be filled already. It runs on beside the rest of Show, so the stage
        // doesn't wait for the figures to load.
        mView->StartRoutine(DarkenLocked());
        mView->mStage->Show(mCharas, mCurSecretaryNum);
        mView->mCursorSet->CreateCursor(mList.size());

        mView->mRightBtn->onClick = bind(this, [this] { OnMove(1); });
        mView->mLeftBtn->onClick = bind(this, [this] { OnMove(-1); });
        mView->mChangeBtn->onClick = bind(this, &Scene::OnClickedChange);
        // One page explains the abilities of all secretaries.
        mView->mProfile->mInfoBtn->onClick =
            unbound([page = mList[0]->ability_help_url] { Webview::Show(Palvo::Base::ConstUrl::s_NOTICE_DETAIL_URL + page); });

        EventListener::Get(*mView->mStage.node()).mOnClick = bind(this, &Scene::React);
        // A swipe counts on the profile as well as on the stage, a tap only on the stage.
        for (Node* area : {mView->mStage.node(), mView->mProfile.node()})
            EventListener::Get(*area).mOnSwipe = bind(this, &Scene::OnSwipe);
        Refresh();
    }

    Routine DarkenLocked() {
        for (int i = 0; i < mList.size(); ++i) {
            // The colour is set only when loading has ended. A failed load ends the wait too, or
            // one figure that never finishes would keep all the locked ones after it from being
            // darkened.
            co_await until([this, i] { return mCharas[i]->IsLoadFinished() || mCharas[i]->IsLoadError(); });
            if (mList[i]->is_lock == 1) mCharas[i]->SetColor(kSilhouette);
        }
    }

    // Needs a list that isn't empty. Show returns before it binds any handler if there is nobody,
    // so the callers can rely on that.
    SSvSecretary& front() const { return *mList[mCurSecretaryNum]; }

    // From the last secretary the way goes on to the first. If there are only two, they stand in a row and not in a circle.
    bool CanMove(int step) const {
        if (mView->mStage->isTurning()) return false;
        // With two secretaries and index 1, a step of 1 gives 2 and is refused. With three or more
        // any step is allowed, and Turn wraps the number. A single secretary can't be moved either
        // way.
        int next = mCurSecretaryNum + step;
        return mList.size() > 2 || (next >= 0 && next < mList.size());
    }

    // Safe to repeat at any time, as it derives everything from the two numbers and the stage.
    // During a turn CanMove is false, so both arrows are hidden and the button for the change is
    // off.
    void Refresh() {
        bool isOnDuty = mCurSecretaryNum == mSelectedNum;
        bool isLocked = front().is_lock == 1;
        mView->mCursorSet->SetCursor(mCurSecretaryNum);
        mView->mProfile->Set(front());
        mView->mLockCover->SetActive(isLocked);
        mView->mUnlockTxt->SetText(front().unlock_txt);
        mView->mRightBtn->SetActive(CanMove(1));
        mView->mLeftBtn->SetActive(CanMove(-1));
        mView->mChangeBtn->SetText(T(isOnDuty ? "secretary_select_change_btn_selected" : "secretary_select_change_btn"));
        mView->mChangeBtn->SetCurrent(isOnDuty);
        mView->mChangeBtn->SetInteractable(!isLocked && !mView->mStage->isTurning());
    }

    void OnMove(int step) {
        if (CanMove(step)) mView->StartRoutine(Turn(step));
    }

    Routine Turn(int step) {
        // Adding the size keeps the sum from going below zero: with four secretaries, a step back
        // from 0 gives (0 - 1 + 4) % 4 = 3, the last one.
        mCurSecretaryNum = (mCurSecretaryNum + step + mList.size()) % mList.size();
        mView->mStage->TurnTo(mCurSecretaryNum);
        // The number is the new one already, so the profile and the cursor change as the turn
        // begins and not when it ends.
        Refresh();
        co_await until([this] { return !mView->mStage->isTurning(); });
        Refresh();  // while the stage turned, the buttons were off
    }

    void OnSwipe(Swipe swipe, Vec2) {
        // A swipe to the left brings in the next one from the right.
        int step = swipe == Swipe::Lft ? 1 : swipe == Swipe::Rgt ? -1 : 0;
        if (!step || !CanMove(step)) return;  // a swipe that leads nowhere makes no sound
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP);
        OnMove(step);
    }

    void React() {
        // A locked secretary is only a silhouette and doesn't react, nor does anyone while the
        // stage turns.
        if (mView->mStage->isTurning() || front().is_lock == 1) return;
        Sim3DChara& chara = *mCharas[mCurSecretaryNum];
        Motion motion = chara.GetMotion();

        // She must be seen to react, so the motion that she is in already doesn't count.
        std::uniform_int_distribution reactions{int(Motion::Surprise), int(Motion::Bow)};
        while (motion == chara.GetMotion()) motion = Motion(reactions(mDice));
        chara.SetMotionWithTalk(motion);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP);
    }

    Routine OnClickedChange() {
        if (!co_await Confirm(T("secretary_select_confirm_text", front().name))) co_return;
        // Reached only after the user has said yes. The duty isn't changed in mSelectedNum
        // afterwards, because the scene is left for a new HumanResourceTop.
        co_await Job(SecretarySelectExecRequest::Create(front().secretary_id), {.stays = true});
        New<HumanResourceTop::Builder>()->ChangeScene();
    }

    Array<Ref<SSvSecretary>> mList;
    SecretaryStage::Charas mCharas;
    // Seeded anew for each scene, so that the reactions don't come in the same order at every
    // visit.
    std::minstd_rand mDice{std::random_device()()};
    int mSelectedNum = 0;      // who is on duty
    int mCurSecretaryNum = 0;  // who stands in front
};

// ---- Looks

void SecretaryProfile::Dress() {
    using namespace engine::kit;
    card(column(node(), {.left = 20, .right = 16, .top = 12, .bottom = 16}, 10));
    put(row(box(node())), mNameTxt, mNew, mInfoBtn);
    say(mNameTxt, 38, kInk, kLeft);
    room(*mNameTxt.node(), {.width = 400, .growX = 1});
    say(mNew, 22);
    mNew->SetPlate(kBad);
    face(mInfoBtn, "question", 60);

    constexpr int kHobby = 3;  // needs more room than the other facts
    Node& facts = row(box(node()), {}, 8);
    for (int i = 0; i < mValues.size(); ++i) {
        Node& fact = plate(box(facts), kPanel, 10);
        column(fact, {.x = 6, .y = 6}, 0);
        put(fact, mCaptions[i], mValues[i]);
        room(fact, {.width = i == kHobby ? 230.f : 120.f, .growX = 1});
        say(mCaptions[i], 19, kFaint, kCenter, kRegular);
        say(mValues[i], 24, kInk);
    }

    put(column(box(node()), {}, 2), mAbilityLabel, mAbilityTxt);
    say(mAbilityLabel, 22, kSpecial, kLeft);
    // Aligned to the top, so that a short text begins right below its label and not in the middle
    // of the room kept for it.
    mAbilityTxt->SetStyle(text(25, kInk, TextAlign::UpperLeft));
    room(*mAbilityTxt.node(), {.width = 600, .height = 70, .growX = 1});
}

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    Node& floor = put(box(all), mStage, mLeftBtn, mRightBtn, mLockCover);
    room(floor, {.width = 700, .height = 300, .growX = 1, .growY = 1});
    // With the anchors in opposite corners the stage fills the floor, and the size below is added
    // to that: it becomes 2 * kMargin wider and no higher.
    mStage.node()->SetAnchorMin({0, 0});
    mStage.node()->SetAnchorMax({1, 1});
    mStage.node()->SetSizeDelta({2 * kMargin, 0});  // to the edges of the screen
    face(mLeftBtn, "chevron-left");
    face(mRightBtn, "chevron-right");
    dock(*mLeftBtn.node(), {0, .5f}, {}, {76, 76});
    dock(*mRightBtn.node(), {1, .5f}, {}, {76, 76});

    Node& cover = dock(plate(row(*mLockCover.node(), {.x = 20, .y = 14}, 14)), {.5f, .15f}, {}, {560, 0});
    Node& lock = box(cover);
    paint(lock, kWhite, {.fill = kNothing, .icon = "lock", .iconShare = .9f, .iconColor = kGold});
    room(lock, {.width = 44, .height = 44, .minWidth = 44, .minHeight = 44});
    put(cover, mUnlockTxt);
    mUnlockTxt->SetStyle(text(25, kWhite, kLeft, kBold));

    put(all, mCursorSet, mProfile, mChangeBtn);
    room(*mCursorSet.node(), {.width = 700, .height = 24, .growX = 1});
    room(*mProfile.node(), {.width = 700, .growX = 1});
    room(*mChangeBtn.node(), {.width = 700, .height = kControl, .growX = 1});
}

SCREEN("Prefabs/HumanResources/secretary_select")

}  // namespace
}  // namespace Palvo::Scenes::SecretarySelect
