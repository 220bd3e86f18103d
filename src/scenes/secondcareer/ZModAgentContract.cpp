// The club's agent, and those who could take his place.
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/SecondMode.h"
#include "api/ZIzavHumanRsrc.h"
#include "model/Context.h"
#include "scenes/secondcareer/Agents.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::ZModAgentContract {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::ZIzavHumanRsrc;
using namespace Agents;
using PALVO::Server::Define::GameDef;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("human_rsrc_zizav_agent_title"));
    ELEMENT(AgentContents, mCurrent, top);
    ELEMENT(Shared::TwoWaySwitch, mTabPi, top, tall(68));
    ELEMENT(List<AgentContents>, mAgents, text("scout_agent_no_item"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ZIzavHRAgentOfferRequest::Create(), [this](auto reply) {
            mReply = reply;
            Context::SetResourceInfo(reply->resource);
        });
    }

    void Show() override {
        mView->mCurrent->SetActive(bool(mReply->cur_agent_info));
        if (mReply->cur_agent_info) {
            mView->mCurrent->Show(mReply->cur_agent_info, "scout_agent_period_txt");
            mView->mCurrent->SetTitle(T("scout_agent_old"));
            mView->mCurrent->SetMainButton(T("player_scout_context_detail_btn"), bind(this, &Scene::OpenDetails));
        }

        mView->mTabPi->SetTexts(T("scout_gb"), T("scout_money"));
        mView->mTabPi->mOnChosen = bind(this, [this](int tab) { SelectTab(TabIndex(tab)); });
        SelectTab(mBuilder->mInitTabIndex);
        mView->mAgents->Keep(mBuilder->mLineupScrollPosSnapshot);

        if (auto window = std::exchange(mBuilder->mBackContentList, nullptr)) window->AddScene();

        mView->StartRoutine(PlayGuide(mReply->guide, PointsAt(*this, [this](int request) -> Node* {
            if (request == GameDef::SKIT_CL_FLAG_ZIZAV_AGENT_RESOURCE_TAB) return mView->mTabPi.node();
            auto* first = mView->mAgents.row(0);
            return request == GameDef::SKIT_CL_FLAG_ZIZAV_AGENT_BANNER && first ? &first->node() : nullptr;
        })));
    }

    void SelectTab(TabIndex tab) {
        mBuilder->mInitTabIndex = tab;
        mView->mTabPi->SetSide(int(tab));
        mView->mAgents.Show(tab == TabIndex::GB ? mReply->agent_list_gb : mReply->agent_list_zmcoin, bind(this, &Scene::Fill));
    }

    void Fill(AgentContents& cell, SSvZMAgentInfo& listed) {
        Agent agent = &listed;
        cell.Show(agent, "scout_contract_contract_period");
        cell.SetMainButton(T("scout_contract") + " " + PriceOnButton(agent), bind(this, [this, agent] { Change(agent); }));
        if (mBuilder->mInitTabIndex != TabIndex::GB) return;
        cell.SetBanner(agent);
        cell.SetButtons(bind(this, [this, agent] { OpenContents(agent); }),
            bind(this, [this, agent] { OpenProvisionPercentage(*this, agent); }));
    }

    void Change(const Agent& agent) {
        auto confirm = New<ZIzavAgentConfirm::Builder>();
        confirm->mBeforeBaseDate = mReply->cur_agent_info;
        confirm->mAfterBaseDate = agent;
        confirm->ChangeScene();
    }

    void OpenContents(const Agent& agent) {
        auto window = New<ZIzavLineup::Builder>();
        window->mBackSceneCb = unbound([screen = mBuilder.get(), shown = window.get()] { screen->mBackContentList = shown; });
        OpenLineup(*this, agent, window);
    }

    void OpenDetails() {
        auto window = New<ZIzavAgentDetails::Builder>();
        window->mSSvZMAgentInfo = mReply->cur_agent_info;
        window->mOnClickedCb = unbound([screen = mBuilder.get(), shown = window.get()] {
            shown->mBackScene = true;
            screen->mBackContentList = shown;
        });
        window->AddScene();
    }

    Ref<ZIzavHRAgentOfferResponse> mReply;
};

SCREEN("Prefabs/HumanResources/zizav_agent_contract", .tab = Header::HumanAffair)

}  // namespace
}  // namespace Palvo::Scenes::ZModAgentContract
