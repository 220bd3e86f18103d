// A card offers lessons for points. The server hears of the choice only when its story has been told.
#include "engine/ui/Kit.h"
#include "scenes/nurture/Lessons.h"
#include "shell/Resource.h"
#include "shell/StepFlow.h"
#include "ui/AbName.h"
#include "ui/Waits.h"
#include "widgets/Icon.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::StarChallenge {

namespace AbilityGetEvent::EventSelect {
namespace {

struct EventCell : Component, OwnLook {
    ELEMENT(Palvo::Common::UI::Icon, mFace);
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Shared::PricedButton, mSelectBtn, text("event_starchallenge_ability_get_event_learn"), filled);
    ELEMENT(MultiIconAbility, mIcon);
    ELEMENT(Image, mCover);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mNoticeTxt, note, top);
    ELEMENT(List<EventCell>, mList);
    ELEMENT(Button, mPlayerInfoBtn, text("event_starchallenge_ability_get_event_btn_player_info"));
    ELEMENT(Button, mSkipBtn, text("event_starchallenge_ability_get_event_btn_skip"), wayOut);
};

// Tells the server what the trainee learns; without a lesson, he passes the card by. If all of his slots are taken, the lesson must
// replace one of `replaceable`. The choice is sent from the current screen, since the story may have taken the place of this one.
void sendChoice(const LessonKind& kind, const Lesson& lesson = nullptr, const Array<Lesson>& replaceable = {}) {
    int id = lesson ? lesson->base_id : 0;
    int skip = !lesson;
    CurrentScene().AddIndependentJob(kind.take(id, skip), [lesson, replaceable](auto reply) {
        EventNurtureCellAbilityGetExecResponse outcome;  // holds any reply: those about skills and buffs have the same fields
        copySameFields(*reply, outcome);
        bool areSlotsTaken = outcome.is_overwrite;
        if (!areSlotsTaken || !lesson) return ToBoard();

        auto page = New<TrainingMatch::Overwrite::Builder>();
        page->d_type = lesson->d_type;
        page->mSelect = lesson;
        page->mOverwriteList = replaceable;
        page->ChangeSceneNoReturn();
    });
}

class Scene : public Screen<Builder, View> {
    const LessonKind& kind() const {
        // The builder counts the kinds from 0, and the server from EVENT_NURTURE_LEARN_TYPE_ABILITY.
        return KindOf(GameDef::EVENT_NURTURE_LEARN_TYPE_ABILITY + int(mBuilder->mAbilityType));
    }

    void Load() override {
        LoadBackgroundAndMusic(*this);
        AddJob(kind().askForOffers(), [this](auto reply) {
            EventNurtureCellAbilityGetSelectResponse card;  // holds any reply: those about skills and buffs have the same fields
            copySameFields(*reply, card);
            mCellInfos = card.learn_list.where([](auto& offer) { return bool(offer->learn_info); });  // others offer nothing
            mOverwriteDatas = SlotsIn(*reply);
            mNotice = card.notice;
        });
    }

    void Show() override {
        mView->mTitleTxt->SetText(T(kind().listTitle));
        mView->mNoticeTxt->SetActive(!mNotice.empty());
        mView->mNoticeTxt->SetText(mNotice);
        mView->mList.Show(mCellInfos, bind(this, &Scene::Fill));
        mView->mPlayerInfoBtn->onClick = [] {
            auto page = New<EventPlayerPointAssignment::Builder>();
            page->mDiaplayMode = EventPlayerPointAssignment::PT_ASSIGN_DISPLAY_MODE::INOPERABLE;
            page->ChangeScene();
        };
        mView->mSkipBtn->onClick = bind(this, [this] { mView->StartRoutine(Skip()); });
    }

    void Fill(EventCell& cell, SSvEventNurtureCellLearnInfo& offer) {
        bool canPay = Points() >= offer.need_pt;
        cell.mFace->Load(AbName::EventStarChallenge::FaceIcon(offer.icon_id));
        cell.mTitleTxt->SetText(offer.icon_name);
        cell.mInfoTxt->SetText(T(kind().listInfo));
        ShowLesson(*cell.mIcon, offer.learn_info);

        ShowPrice(*cell.mSelectBtn, offer.need_pt, canPay);
        cell.mSelectBtn->SetInteractable(canPay && offer.skit);  // without a story there is no lesson
        cell.mCover->SetActive(!canPay);
        cell.mSelectBtn->onClick = bind(this, [this, offer = Ref(&offer)] {
            auto window = New<ConfirmDialog::Builder>();
            window->mInfo = offer;
            window->mPosPt = Points();
            window->mOnClickConfirm = bind(this, [this, offer] { mView->StartRoutine(Take(offer)); });
            window->AddScene();
        });
    }

    Routine Take(Offer offer) {
        // Nobody can tap while the points are counted down.
        {
            StepFlow::Blocker blocker;
            co_await DaskExtensions::Answered(
                [&](const Callback<>& counted) { Util::Resource::PlayPointAnim(Points() - offer->need_pt, counted); });
        }

        // After the story, a window tells what he has learnt. Its OK sends the choice.
        auto learnt = New<EventSkillObtain::Builder>();
        learnt->mMultiAbilityInfo = offer->learn_info;
        // kind() may be kept by reference: it is a row of a constant table.
        learnt->mOnOkClicked =
            unbound([&kind = kind(), offer, replaceable = mOverwriteDatas] { sendChoice(kind, offer->learn_info, replaceable); });
        Tell(offer->skit, unbound([learnt] { learnt->AddScene(); }));
    }

    Routine Skip() {
        if (co_await Confirm(T("event_starchallenge_ability_get_event_dialog_skip"))) sendChoice(kind());
    }

    Array<Offer> mCellInfos;
    Array<Lesson> mOverwriteDatas;  // what the trainee has learnt, and can forget for a new lesson
    String mNotice;
};

// ---- Looks

void EventCell::Dress() {
    using namespace engine::kit;
    constexpr float kButton = 180;
    column(card(node()), {.x = 14, .y = 12});
    Node& head = row(box(node()));
    put(head, mFace);

    Node& words = column(box(head));
    put(words, mTitleTxt, mInfoTxt);
    room(words, {.width = 200, .growX = 1});

    Node& action = row(box(head));
    put(action, mSelectBtn);
    room(action, {.width = kButton, .minWidth = kButton, .growX = 0});
    put(node(), mIcon, mCover);
    LayCover(mCover);

    sized(mFace, 104, 104);
    say(mTitleTxt, 28, kInk, kLeft);
    say(mInfoTxt, 22, kFaint, kLeft, kRegular);
}

SCREEN("Prefabs/EventStarChallenge/star_challenge_mastery", .top = Header::StarChallenge, .footer = false, .players = true,
    .back = false)

}  // namespace
}  // namespace AbilityGetEvent::EventSelect

namespace AbilityGetEvent::ConfirmDialog {
namespace {

class Scene : public Screen<Builder, SpendView> {
    void Show() override {
        auto& offer = *mBuilder->mInfo;
        mView->Show(T("event_starchallenge_ability_get_event_dialog_confirm"), offer.learn_info, mBuilder->mPosPt, offer.need_pt);
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        mView->mConfirmBtn->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mOnClickConfirm); });
    }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_mastery_confirmation")

}  // namespace
}  // namespace AbilityGetEvent::ConfirmDialog

}  // namespace Palvo::Scenes::StarChallenge
