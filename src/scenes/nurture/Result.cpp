// A run is over: its days, its cards, and what has become of the trainee.
#include "api/MasterMisc.h"
#include "chara3d/MotionBundle.h"
#include "chara3d/Sim3DChara.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "scenes/nurture/DayCounter.h"
#include "scenes/nurture/Portrait.h"
#include "shell/auto/Flow.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::StarChallenge::Result {
namespace {

// One slot of the grid. Dress gives the picture a height of 128 in a slot of 130 and pins the
// count onto it.
struct CardInfo : Component, OwnLook {
    ELEMENT(Palvo::Common::UI::Icon, mCardImg);
    ELEMENT(Label, mNumTxt);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mHeaderTxt, text("event_starchallenge_result_result_lbl"), heading);
    ELEMENT(Label, mFooterTxt, text("event_starchallenge_result_star_challenge"), bottom);
    ELEMENT(DayCounter, mProgressionSec);
    ELEMENT(BasicInfoSection, mBasicInfoSec);
    ELEMENT(Node, mCards);
    ELEMENT(Label, mCardTtlTxt, text("event_starchallenge_result_card_title"), in(mCards));
    // Six times .166 is .996, which just fits into one row; the other five slots go to the second.
    ELEMENT(CardInfo[11], mCardInfos, span(.166f), in(mCards));  // one for each kind of card, six in a row
    ELEMENT(Button, mOkBtn, text("dialog_btn_ok"), filled);
};

// Load makes the figure only if the header knows a trainee, and Show goes by mFigure alone, so a
// missing trainee merely leaves out his section.
class Scene : public Screen<Builder, View> {
    void Load() override {
        using namespace Palvo::Base::Sim3D;
        LoadBackgroundAndMusic(*this);
        if (!Trainee()) return;
        mFigure = MdlSettingPlayer(Trainee(), KitOf(Trainee()));
        // The motions are set before LoadFigure asks the figure for the names of its bundles.
        mFigure->Motions = New<MotionBundle>(MotionBundleType::StarChallengeResult);
        LoadFigure(*this, mFigure);
    }

    void Show() override {
        // An empty result stands in for a missing one, so that the code below can read it without
        // further checks.
        auto result = mBuilder->mResultInfo ? mBuilder->mResultInfo : New<SSvEventNurtureResultInfo>();
        mView->mFooterTxt->SetStyle({.size = 22, .color = palette::kSoft, .align = TextAlign::MiddleCenter});
        mView->mProgressionSec->ToDays(result->day_num);

        mView->mBasicInfoSec->SetActive(bool(mFigure));
        if (mFigure) {
            // isPlaying stays false here, so PortraitOf hides his place in the line-up.
            mView->mBasicInfoSec->PopulateData(PortraitOf(Trainee(), mFigure));
            mView->mBasicInfoSec->ShowFigure(mFigure);
            mView->mBasicInfoSec->TakeSpareHeight();
        }

        FillSlots(mView->mCardInfos, BaseData::NurtureCellInfo(),
            unbound([result](CardInfo& slot, HttpRequest::Common::SSvNurtureCellInfoBase& kind) {
                // The grid goes through the kinds of cards, not through the result, so a kind that
                // was never played still gets its slot. With an entry of 3 the picture is drawn
                // and the text gets 3; without an entry the picture isn't drawn and the text gets
                // 0.
                auto* played = result->cell_list.find([&](auto& cards) { return cards->cell_type == kind.cell_type; });
                int count = played ? (*played)->num : 0;
                slot.mCardImg->Load(AbName::Icon::StarCardImage(kind.img));
                slot.mCardImg->SetEnableDraw(count > 0);
                slot.mNumTxt->SetText(T("event_starchallenge_result_card_num", count));
            }));

        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        SetBackKeyType(Normal);  // the device's back key leads on, as the button does
        // Reported last, when the page is filled and both ways on are set up.
        if (IsAuto()) AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::STAR_END);
    }

    // Going back from here leads on to the end of the challenge, without a return to this page.
    void OnBack2PreviousScene() override { New<EndStarChallenge::Builder>()->ChangeSceneNoReturn(); }

    Figure mFigure;
};

// ---- Looks

void CardInfo::Dress() {
    using namespace engine::kit;
    room(node(), {.width = 96, .height = 130, .growX = 1, .growY = 0});
    pin(*mCardImg.node(), {.5f, .5f}, {96, 128});
    say(mNumTxt, 24);
    outline(mNumTxt);
    pin(*mNumTxt.node(), {.5f, .14f}, {88, 30});
}

SCREEN("Prefabs/EventStarChallenge/star_challenge_result", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::Result
