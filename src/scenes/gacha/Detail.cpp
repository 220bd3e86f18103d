// One scout: the players or managers whom he features on stage, his bonuses, and the buttons to draw.
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "api/Staff.h"
#include "engine/ui/Kit.h"
#include "model/features/GachaModel.h"
#include "model/open/Details.h"
#include "model/open/Development.h"
#include "model/open/HumanResource.h"
#include "scenes/gacha/Banner2D.h"
#include "scenes/gacha/Banner3D.h"
#include "scenes/gacha/DetailWidgets.h"
#include "scenes/gacha/Draws.h"
#include "scenes/gacha/StageSequence.h"
#include "scenes/gacha/Tutorial.h"
#include "shell/Resource.h"
#include "shell/StepFlow.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::Gacha::Detail {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::HumanRsrc;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(BannerHeader, mBannerHeader);
    ELEMENT(Gacha3DBanner, mGacha3dBanner, banner);
    ELEMENT(Gacha3DBanner_2D, mPlayerBanner2d);
    ELEMENT(ManagerBanner_2D, mManagerBanner2d);
    ELEMENT(BonusFooter, mBonusFooter);
    ELEMENT(TicketHolder, mTicketHolder);
    ELEMENT(GachaBtn, mGachaBtn);
    void Dress() override;
};

// Takes over the reply to a draw. Only the builder is needed: this screen has closed when the result page draws again.
void CommonGachaRespSet(Builder& builder, const Ref<wire::Record>& reply) {
    builder.mModel->SetResponse(reply);
    if (auto& next = builder.mModel->result->next_gacha) builder.mGacha = next;
    else builder.mFlgGachaTop = true;     // this scout has gone: Show() leaves for the list of all
    builder.mModel->mLineupDict.clear();  // the line-ups mark who is new, which has changed: they are asked for again
}

class Scene : public Screen<Builder, View> {
    void Load() override {
        SetSceneBG(AbName::HumanResource::GachaDetailBg(mBuilder->mGacha->bg_name));
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = !isDuringGachaTut(); }

    void Show() override {
        auto& gacha = mBuilder->mGacha;
        // The tutorial's draw sets this flag too, but leads on by itself.
        if (mBuilder->mFlgGachaTop && !isDuringGachaTut()) return LeaveForList();

        mView->mBannerHeader->HeadViewMake(gacha, bind(this, [this] { OpenLineup(); }), bind(this, [this] { OpenRates(); }));
        if (mBuilder->IsManager()) mView->mBonusFooter->SetActive(false);
        else mView->mBonusFooter->BonusViewMake(gacha);
        mView->mTicketHolder->TicketViewMake(gacha, mBuilder->mModel->Data->item_list);
        mView->mGachaBtn->GachaBtnMake(gacha, gacha->button_list, bind(this, &Scene::AskToDraw));

        Banner_2D_Base* overlay = mView->mPlayerBanner2d;
        if (mBuilder->IsManager()) overlay = mView->mManagerBanner2d;
        int first = std::exchange(mBuilder->mSelectIndex, 0);  // whom the user has just looked at in detail
        mView->mGacha3dBanner->Setup({gacha, mBuilder->IsManager(), overlay, bind(this, &Scene::OpenFeatured), first});

        if (mBuilder->mOpenLineup) mBuilder->mOpenLineup->AddScene();  // it was open when the user left this page
        if (isDuringGachaTut()) TutorialFlow();
    }

    // Nothing on this page has been filled, so none of it is shown until the list opens.
    void LeaveForList() {
        for (auto& part : mView->node().children()) part->SetActive(false);
        New<GachaHome::Builder>()->ChangeSceneNoReturn();
    }

    Routine TutorialFlow() {
        co_await StepFlow::WaitTap(kTutorialTapWait);
        if (Button* button = mView->mGachaBtn->GachaTutorialBtn()) co_await LeadTo(&button->node(), &button->onClick);
    }

    // ---- Drawing

    void AskToDraw(int index) {
        auto button = mBuilder->mGacha->button_list[index];
        GachaConfirmationDialog(*this, {button, mBuilder->mModel->Data->item_list, mBuilder->mGacha, mBuilder->IsManager()},
            bind(this, [this, button](const Ref<wire::Record>& reply) { OnDrawn(reply, button); }));
    }

    Routine OnDrawn(Ref<wire::Record> reply, GachaButtonRef button) {
        StepFlow::Blocker blocker;
        SetBackKeyType(Disable);

        // The tutorial's reply is of another class, which has the money under the same name.
        auto money = ReplyAs<GachaExecResponse>(reply)->resource;
        co_await Util::Resource::CountMoney(money);

        CommonGachaRespSet(*mBuilder, reply);
        auto model = mBuilder->mModel;
        auto drawn = model->result;

        auto page =
            New<GachaResult::Builder>(mBuilder->IsManager() ? GachaResult::Builder::Managers : GachaResult::Builder::Players);
        page->mOneMoreGachaInfo = {drawn->onemore_button ? drawn->onemore_button : button, model->Data->item_list};
        page->mResult = drawn->result;
        page->mBonusData = mBuilder->mGacha;
        page->mUniformSettingGroup = model->mUniformSettingGroup;
        page->mBackSceneCb = unbound([model] { model->result = nullptr; });
        page->mRespSet = unbound([detail = mBuilder](const Ref<GachaExecResponse>& next) { CommonGachaRespSet(*detail, next); });
        page->mIsAfterReveal = !mBuilder->IsManager() && drawn->result && !drawn->result->result_list.empty();

        constexpr bool kOpensScoutListFirst = true;
        if (!page->mIsAfterReveal) page->ChangeScene();       // managers are shown at once
        else if (!GachaTop::GachaStageSequence::IsRunning())  // one that still runs leads to a result by itself
            GachaTop::GachaStageSequence::Create().StartFlow(drawn->result, drawn->skit,
                unbound([page] { page->ChangeSceneNoReturn(); }), !kOpensScoutListFirst, model->mUniformSettingGroup);
    }

    // ---- What can be drawn

    Routine OpenLineup() {
        int group = mBuilder->mGacha->disp_group_id;
        auto model = mBuilder->mModel;
        if (!model->mLineupDict.contains(group)) {
            auto reply = co_await Job(GachaLineupRequest::Create(group));
            model->mLineupDict[group] = reply;
        }
        auto lineup = New<HumanRsrcLineup::Builder>();
        lineup->mBanner = mBuilder->mGacha->banner;
        lineup->mTitle = mBuilder->mGacha->name;
        lineup->mLineupList = model->mLineupDict[group]->lineup_list;
        lineup->mNote = model->mLineupDict[group]->note;
        // `detail` is a plain pointer: mBuilder keeps `lineup`, and the two must not keep each other.
        lineup->mBackSceneCb = bind(&*mBuilder, [detail = &*mBuilder] { detail->mOpenLineup = nullptr; });
        mBuilder->mOpenLineup = lineup;
        lineup->AddScene();
    }

    Routine OpenRates() {
        if (mBuilder->IsManager()) co_return;  // only players have a table of odds
        auto rates = New<GachaProvisionPercentage::Builder>();
        rates->mResponse = co_await Job(GachaProvisionPercentageRequest::Create(mBuilder->mGacha->disp_group_id));
        rates->AddScene();
    }

    void OpenFeatured() {
        auto& gacha = *mBuilder->mGacha;
        int index = mView->mGacha3dBanner->CurrentIndex();
        mBuilder->mSelectIndex = index;
        if (mBuilder->IsManager()) return Open::Detail(New<ClManagerData>(gacha.disp_headcoach_list[index]->headcoach));
        auto detail = New<AthleteDevelopmentTop2pt2::DetailDisplayBuilder>();
        detail->mPlayerDetailDispList = gacha.disp_player_list.map([](auto& info) { return info->player; });
        detail->mPlayerDetailDisp = detail->mPlayerDetailDispList[index];
        detail->mUniformSettingGroup = mBuilder->mModel->mUniformSettingGroup;
        detail->mOnSwitchDisp = unbound([builder = mBuilder](int shown) { builder->mSelectIndex = shown; });
        detail->ChangeScene();
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    paint(stretched(node(), "Shade"), faded(kNight, .35f), {}).SetCatchesRays(false);
    Node& all = put(page(node()), mBannerHeader);
    Node& stage = put(box(all, "Stage"), mGacha3dBanner, mPlayerBanner2d, mManagerBanner2d);
    room(stage, {.width = 710, .height = 500, .growX = 1, .growY = 1});
    for (auto& child : stage.children()) child->Fill();
    // The figure stands above the facts at the foot of the stage, and below the button at its head.
    mGacha3dBanner.node()->SetOffsetMin({0, 104});
    mGacha3dBanner.node()->SetOffsetMax({0, -60});
    hide(mPlayerBanner2d);  // the stage shows the one of the two that it is given
    hide(mManagerBanner2d);
    put(all, mBonusFooter, mTicketHolder, mGachaBtn);
    say(mTicketHolder, 26);
    room(*mTicketHolder.node(), {.height = 44});
}

SCREEN("Prefabs/HumanResources/scout_gacha_demoplayer", .tab = Header::Scout)

}  // namespace
}  // namespace Palvo::Scenes::Gacha::Detail
