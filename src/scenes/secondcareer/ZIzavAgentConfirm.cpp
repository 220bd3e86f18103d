// The user compares the club's agent with a new one, and signs the new one.
#include "api/Prize.h"
#include "api/SecondMode.h"
#include "api/ZIzavHumanRsrc.h"
#include "model/open/Dialog.h"
#include "scenes/secondcareer/Agents.h"
#include "shell/Resource.h"

namespace Palvo::Scenes::ZIzavAgentConfirm {
namespace {

using namespace Agents;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("scout_agent_change_title"));
    ELEMENT(AgentContents, mAgentContentsOld);
    ELEMENT(AgentContents, mAgentContentsNew);
    ELEMENT(Button, mChangeBtn, filled);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        constexpr bool kOld = true;
        constexpr bool kNew = false;
        const Agent& before = mBuilder->mBeforeBaseDate;
        const Agent& after = mBuilder->mAfterBaseDate;
        ShowAgent(*mView->mAgentContentsOld, before, kOld);
        ShowAgent(*mView->mAgentContentsNew, after, kNew);
        mView->mChangeBtn->SetText(T("scout_agent_context_aquired") + "  " + PriceOnButton(after));
        mView->mChangeBtn->onClick = bind(this, &Scene::Sign);

        // Whoever comes back from a player on an agent's list finds the list open again.
        auto window = std::exchange(mBuilder->mBackContentList, nullptr);
        if (window) window->AddScene();
    }

    void ShowAgent(AgentContents& panel, const Agent& agent, bool isOld) {
        panel.SetActive(bool(agent));
        if (!agent) return;
        panel.Show(agent);
        panel.SetTitle(T(isOld ? "scout_agent_old" : "scout_agent_new"));
        panel.SetCountry(agent->country);
        panel.SetCharacteristicTitle(T("common_ability"));
        panel.SetPeriod(T(isOld ? "scout_agent_period_txt" : "scout_agent_period"), agent->str_term);
        panel.SetButtons(bind(this, [this, agent] { OpenContents(agent); }),
            bind(this, [this, agent] { OpenProvisionPercentage(*this, agent); }));
        panel.mContentsListBtn->SetInteractable(IsPaid(agent));
        panel.mEmissionRateBtn->SetInteractable(IsPaid(agent));
        if (IsPaid(agent)) panel.SetCaution(T(isOld ? "scout_agent_old_caution" : "scout_agent_new_caution"));
    }

    void OpenContents(const Agent& agent) {
        auto window = New<ZIzavLineup::Builder>();
        // Bare pointers, since with a Ref the two builders could keep each other for ever. Both live while the list is open, which
        // alone calls this.
        window->mBackSceneCb = unbound([screen = mBuilder.get(), shown = window.get()] { screen->mBackContentList = shown; });
        OpenLineup(*this, agent, window);
    }

    Routine Sign() {
        Agent before = mBuilder->mBeforeBaseDate;
        Agent after = mBuilder->mAfterBaseDate;

        // Signing ends the present contract, which may have been paid for.
        if (before && IsPaid(before) && !co_await Confirm(T("scout_agent_caution"))) co_return;

        auto currency = IsPaid(after) ? Dialog::Resource::CP : Dialog::Resource::ZMoney;
        Dialog::Cost cost = {currency, after->cost ? after->cost->num : 0};
        if (!co_await Confirm(Dialog::ArgumentType7(T("scout_contract_decision"), cost))) co_return;

        auto reply =
            co_await Job(HttpRequest::ZIzavHumanRsrc::ZIzavHRAgentOfferExecRequest::Create(after->agent_id), {.stays = true});
        Util::Resource::PlayResourceAnim(reply->resource);
        Agent signedAgent = reply->cur_agent_info ? reply->cur_agent_info : after;
        QuickDialog(T("scout_agent_contract", signedAgent->name), bind(this, &Scene::Close));
    }
};

SCREEN("Prefabs/HumanResources/zizav_agent_change")

}  // namespace
}  // namespace Palvo::Scenes::ZIzavAgentConfirm
