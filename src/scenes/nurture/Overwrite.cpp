// What the trainee has learnt finds no free slot: it takes the place of something else, or is given up.
#include "api/MasterPlayer.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/ext/StarChallenge.h"
#include "model/open/Dialog.h"
#include "model/open/Training.h"
#include "scenes/nurture/Lessons.h"

namespace Palvo::Scenes::StarChallenge::TrainingMatch::Overwrite {
namespace {

constexpr int kAbility = GameDef::EVENT_NURTURE_LEARN_TYPE_ABILITY, kSkill = GameDef::EVENT_NURTURE_LEARN_TYPE_ACTIVE_SKILL,
              kBuff = GameDef::EVENT_NURTURE_LEARN_TYPE_PASSIVE_SKILL;
constexpr int kOwnSlot = 1, kInheritedSlot = 2;

// Whether a shown slot is free. Only one for an inherited skill can be.
bool isEmpty(const Lesson& slot) { return slot->d_type == kSkill && !GetSkill(slot->d_id); }

struct ListCell : Component {
    ELEMENT(Label, mInheritanceTxt, text("event_starchallenge_special_overwrite_disable_inheritance"), note);
    ELEMENT(MultiIconAbility, mIcon);
    ELEMENT(Label, mCoverText, note);
    ELEMENT(Button, mLearnButton, text("event_starchallenge_special_overwrite_learn_new"), span(1));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextTitleSelect, heading);
    ELEMENT(Node, mLearnt, top);
    ELEMENT(Label, mTextLearn, text("event_starchallenge_special_overwrite_learn"), note, in(mLearnt));
    ELEMENT(MultiIconAbility, mAbilityIcon, in(mLearnt));
    ELEMENT(Label, mTargetTxt, top);
    ELEMENT(List<ListCell>, mList);
    ELEMENT(Button, mBtnBack, text("event_starchallenge_special_overwrite_back"), wayOut);
    ELEMENT(Button, mBtnDestroy, text("event_starchallenge_special_overwrite_destroy"));
    ELEMENT(Button, mOkBtn, text("event_starchallenge_special_overwrite_exec"), filled);
};

class Scene : public Screen<Builder, View> {
    const Lesson& lesson() const { return mBuilder->mSelect; }
    bool isAfterMatch() const { return mBuilder->mSceneType == SceneType::Match; }

    void Load() override {
        LoadBackgroundAndMusic(*this);
        // The page before has brought both the lesson and the slots, unless the user comes back to a choice that he had left open.
        // Such a choice never follows a match.
        if (isAfterMatch() || (lesson() && mBuilder->mOverwriteList)) return;
        AddJob(KindOf(mBuilder->d_type).askForPending(), [this](auto reply) {
            EventNurtureCellAbilityOverwriteSelectResponse pending;  // the replies of the other kinds are alike
            copySameFields(*reply, pending);
            mBuilder->mSelect = pending.learn_info->learn_info;
            mBuilder->mOverwriteList = SlotsIn(*reply);
        });
    }

    // Whether the slot is shown: if it holds something, or is free for an inherited skill. Slots for abilities are never free.
    bool IsListed(const Lesson& slot) const {
        bool holdsSkill = bool(GetSkill(slot->d_id));  // buffs are in the list of skills as well
        switch (lesson()->d_type) {
            case kAbility: return true;
            case kSkill: return slot->category == kInheritedSlot || (slot->category == kOwnSlot && holdsSkill);
            case kBuff: return holdsSkill;
            default: return false;
        }
    }

    void Show() override {
        mView->mTextTitleSelect->SetText(T("event_starchallenge_special_overwrite_title", GetLearnName(lesson())));
        mView->mTargetTxt->SetText(T("event_starchallenge_special_overwrite_target", GetLearnName(lesson())));
        ShowLesson(*mView->mAbilityIcon, lesson());
        mView->mList.Show(mBuilder->mOverwriteList.where([&](auto& slot) { return IsListed(slot); }), bind(this, &Scene::Fill));
        mView->mBtnBack->SetActive(isAfterMatch());
        mView->mBtnBack->onClick = bind(this, &Scene::Close);
        mView->mBtnDestroy->onClick = bind(this, &Scene::OnClickedDestroyOverwrite);
        mView->mOkBtn->SetInteractable(false);
        mView->mOkBtn->onClick = bind(this, [this] { OnClickedOverwrite(mChosen); });
    }

    void Fill(ListCell& cell, SSvEventNurtureLearnData& data) {
        Lesson slot = &data;
        // Any ability may give way to another one, but not every skill.
        bool isBlocked = lesson()->d_type != kAbility && !IsEnableOverwrite(lesson(), slot);
        bool isSkill = lesson()->d_type == kSkill;

        cell.mInheritanceTxt->SetActive(slot->category == kInheritedSlot);
        cell.mLearnButton->SetActive(isEmpty(slot));
        cell.mLearnButton->onClick = bind(this, [this, slot] { OnClickedOverwrite(slot); });

        cell.mIcon->SetActive(!isEmpty(slot));
        cell.mCoverText->SetActive(isBlocked && !isEmpty(slot));
        cell.mCoverText->SetText(T(
            isSkill ? "event_starchallenge_special_overwrite_cover_skill" : "event_starchallenge_special_overwrite_cover_param"));

        ShowLesson(*cell.mIcon, slot, bind(this, [this, slot, isBlocked, isSkill] {
            if (isBlocked)
                return QuickDialog(T(isSkill ? "event_starchallenge_special_overwrite_disable_skill"
                                             : "event_starchallenge_special_overwrite_disable_param"));
            mChosen = slot;
            mView->mOkBtn->SetInteractable(true);
            mView->mList->Refresh();
        }));
        cell.mIcon->SetLocked(isBlocked);
        cell.mIcon->SetChosen(slot == mChosen);
    }

    // What happens when the window that asks is closed.
    Callback<bool> SendsIfAgreed(const Lesson& slot) {
        return bind(this, [this, slot](bool agrees) {
            if (agrees) mView->StartRoutine(Send(slot));
        });
    }

    void OnClickedOverwrite(const Lesson& slot) {
        auto window = New<ConfirmDialog::Builder>();
        window->mSelect = lesson();
        window->mOverwrite = slot;
        window->mDialogClose = SendsIfAgreed(slot);
        window->AddScene();
    }

    void OnClickedDestroyOverwrite() {
        auto window = New<AthleteDevSkillLearningConfirmDialog::BuilderSC>();
        window->mSelect = lesson();
        Lesson noSlot;  // so the lesson is given up
        window->mDialogClose = SendsIfAgreed(noSlot);
        window->AddScene();
    }

    // The call that puts the lesson into this slot, or gives it up when there is no slot.
    Ref<RORUR::Http::Request> GetOverwriteRequest(const Lesson& slot) const {
        int category = slot ? slot->category : 0;
        int index = slot ? slot->slot_idx : 0;
        int skip = !slot;
        if (isAfterMatch())
            return EventNurtureCellNormalMatchLearnExecRequest::Create(
                {.id = lesson()->base_id, .category = category, .slot_idx = index, .skip = skip});
        return KindOf(lesson()->d_type).overwrite(category, index, skip);
    }

    Routine Send(Lesson slot) {
        co_await Job(GetOverwriteRequest(slot));
        if (slot)
            co_await Confirm(
                Scenes::Dialog::ArgumentType4(T("event_starchallenge_special_overwrite_complete", GetLearnName(lesson()))));
        ToBoard();
    }

    Lesson mChosen;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_reward_choice_overwrite", .top = Header::StarChallenge, .footer = false,
    .back = false)

}  // namespace

namespace ConfirmDialog {
namespace {

struct SkillBord : Component {
    ELEMENT(Label, mCaptionTxt, note);
    ELEMENT(MultiIconAbility, mMultiIcon);
    ELEMENT(Label, mInheritanceTxt, text("event_starchallenge_special_overwrite_disable_inheritance"));

    // Without a lesson, this is a free slot, which is always an inherited one.
    void Show(const String& caption, const Lesson& lesson) {
        mCaptionTxt->SetText(caption);
        mMultiIcon->SetActive(bool(lesson));
        if (lesson) ShowLessonOnly(*mMultiIcon, lesson);
        mInheritanceTxt->SetActive(!lesson || lesson->category == kInheritedSlot);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextOverwrite, heading);
    ELEMENT(SkillBord, mBordBase);
    ELEMENT(Image, mArrow, span(1), tall(56));
    ELEMENT(SkillBord, mBordOverwrite);
    ELEMENT(Label, mConfirmText);
    ELEMENT(Button, mPositiveBtn, text("common_ok"));
    ELEMENT(Button, mDenialBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        bool isFree = isEmpty(mBuilder->mOverwrite);
        String kind = GetLearnName(mBuilder->mSelect);
        mView->mTextOverwrite->SetText(T(
            isFree ? "event_starchallenge_special_confirm_title_learn" : "event_starchallenge_special_confirm_title_overwrite"));

        mView->mBordBase->Show(T("event_starchallenge_special_confirm_base", kind), mBuilder->mSelect);
        mView->mBordOverwrite->Show(
            T(isFree ? "event_starchallenge_special_confirm_target_slot" : "event_starchallenge_special_confirm_overwrite", kind),
            isFree ? Lesson() : mBuilder->mOverwrite);
        engine::kit::paint(
            *mView->mArrow.node(), palette::kNothing, {.icon = "angle-double-down", .iconShare = 1, .iconColor = palette::kGold});

        mView->mConfirmText->SetText(
            T(isFree ? "event_starchallenge_special_confirm_text_learn" : "event_starchallenge_special_confirm_text_overwrite",
                kind));
        mView->mDenialBtn->onClick = bind(this, &Scene::Close);
        mView->mPositiveBtn->onClick = bind(this, [this] { Answer(true); });
    }

    void Answer(bool agrees) {
        CloseWith(kNoResult, unbound([closed = mBuilder->mDialogClose, agrees] { closed(agrees); }));
    }
    void OnBack2PreviousScene() override { Answer(false); }  // Close() leads here as well
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_overwrite_confirmation")

}  // namespace
}  // namespace ConfirmDialog

}  // namespace Palvo::Scenes::StarChallenge::TrainingMatch::Overwrite
