// Asks whether one manager shall replace another, with both side by side.
#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/open/HumanResource.h"
#include "scenes/humanresource/BriefDetail.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::ManagerChange {
namespace {

using namespace HttpRequest;
using ManagerContract::BriefDetail;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mWinTitleTxt, text("manager_change_title"));
    ELEMENT(Label, mBeforeManagerTitle, text("manager_confirmation_head_manager"));
    ELEMENT(BriefDetail, mBeforeManager);
    ELEMENT(Label, mAfterManagerTitle, text("manager_confirmation_new_manager"));
    ELEMENT(BriefDetail, mAfterManager);
    ELEMENT(Button, mChangeBtn, text("manager_contract_change_btn"), filled);
    void Dress() override;
};

// The page works on the two managers in the builder: Show displays both, and the button requests
// the one who comes after.
class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        // With a deck, the page belongs to the line-up, and has no more bars than that.
        if (mBuilder->mOrgTopDeck) settings.top = Header::NoTop;
        // This bar depends on the display mode alone, whether or not there is a deck.
        settings.footer = mBuilder->mOrgTopDispMode == OrganizationTop::DisplayMode::OrgTop;
    }

    void Show() override {
        // Both panels are filled in the same way, without combo, assistant or offer, so that they
        // differ only by the manager himself.
        auto show = [](BriefDetail& panel, const ClManagerData::Base& manager) {
            constexpr int kNoCombo = 0;
            constexpr auto kNoAssistant = nullptr, kNoOffer = nullptr;
            auto data = New<ClManagerData>(manager, kNoCombo, kNoAssistant);
            panel.PopulateAndShow(data, kNoOffer, BriefDetail::kFadesFromPresentLook);
        };
        show(*mView->mBeforeManager, mBuilder->mBeforeBaseData);
        show(*mView->mAfterManager, mBuilder->mAfterBaseData);
        mView->mChangeBtn->onClick = bind(this, &Scene::OnClickedChangeBtn);
    }

    // The page stays open until the request is answered and the message is shown. Close is handed
    // to the dialog and not called here, so the user can read the result first.
    Routine OnClickedChangeBtn() {
        auto request = Team::TeamHeadcoachChangeRequest::Create(mBuilder->mAfterBaseData->headcoach_id);
        auto reply = co_await Job(request, {.stays = true});
        // The name comes from the deck in the reply, not from the manager who was asked for. A
        // reply without a deck leads to a lookup with id 0.
        QuickDialog(T("manager_contract_manager_changed", GetHeadcoachName(reply->deck ? reply->deck->hc_id : 0)),
            bind(this, &Scene::Close));
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    titleLine(all, mWinTitleTxt);
    // This column takes the spare height between the title and the button. Its parts stand in the
    // order in which they are added: present manager, arrow, new manager.
    Node& middle = put(column(box(all), {}, kGap, kCenter), mBeforeManagerTitle, mBeforeManager);
    room(middle, {.width = 700, .growX = 1, .growY = 1});
    // The arrow must be made between the two calls of put, or it would not point from the one
    // panel to the other.
    Node& arrow = box(middle);
    paint(arrow, kWhite, {.fill = kNothing, .icon = "arrow-down", .iconShare = .7f, .iconColor = kGold});
    room(arrow, {.width = 110, .height = 110});
    put(middle, mAfterManagerTitle, mAfterManager);
    say(mBeforeManagerTitle, 30, kSoft);
    // The new manager's title is larger than the present one's, 40 against 30, which draws the eye
    // to the choice.
    shout(mAfterManagerTitle, 40);
    put(all, mChangeBtn);
    room(*mChangeBtn.node(), {.width = 700, .height = kControl, .growX = 1});
}

SCREEN("Prefabs/HumanResources/Manager_List/manager_change")

}  // namespace
}  // namespace Palvo::Scenes::ManagerChange
