// The club's agent, and those who could take his place.
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/SecondMode.h"
#include "api/ZIzavHumanRsrc.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "scenes/humanresource/Staff.h"
#include "scenes/secondcareer/Agents.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "widgets/Banner.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::ZModAgentContract {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::ZIzavHumanRsrc;
using namespace Agents;
using namespace engine::kit;
using PALVO::Server::Define::GameDef;

struct CurrentAgent : Component, OwnLook {
    ELEMENT(Label, mTitle, text("scout_agent_old"));
    ELEMENT(Label, mAgentName);
    ELEMENT(Marks, mAgentRarity);
    ELEMENT(Label, mAgentPeriod);
    ELEMENT(Button, mAgentDetailBtn, text("player_scout_context_detail_btn"));
    void Dress() override;
};

// An agent who takes CP. Whom he may bring, and how likely, can be read before he is hired.
struct CellDat : Component, OwnLook {
    ELEMENT(Shared::Banner, mBanner, banner);
    ELEMENT(Label, mPlayerName);  // the name of the agent
    ELEMENT(Marks, mRarity);
    ELEMENT(Label, mCharacteristicTitle, text("player_scout_characteristic"));
    ELEMENT(Label, mCharacteristicDetails);
    ELEMENT(Label, mContractPeriodTitle, text("scout_contract_contract_period"));
    ELEMENT(Label, mContractPeriodDetails);
    ELEMENT(Button, mBtnContentList, text("gacha_label_contents_list"));
    ELEMENT(Button, mContractProvision, text("gacha_label_provision_percentage"));
    ELEMENT(Button, mContract, filled);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("human_rsrc_zizav_agent_title"));
    ELEMENT(CurrentAgent, mCurrent, top);
    ELEMENT(Shared::TwoWaySwitch, mTabPi, top, tall(68));
    // The agents who take CP, then those who take the money of the second career.
    ELEMENT(List<CellDat>, mTollList, text("scout_agent_no_item"), icon("black-tie"));
    ELEMENT(List<AgentContents>, mFreeList, text("scout_agent_no_item"), icon("black-tie"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(ZIzavHRAgentOfferRequest::Create(), [this](auto reply) {
            mReply = reply;
            Context::SetResourceInfo(reply->resource);
        });
    }

    void Show() override {
        ShowCurrent();
        mView->mTollList.Show(mReply->agent_list_gb, bind(this, &Scene::FillForCP));
        mView->mFreeList.Show(mReply->agent_list_zmcoin, bind(this, &Scene::FillForMoney));

        // Icons in the colour of the words: the usual ones can't be seen on gold.
        mView->mTabPi->SetTexts("[cus icon=gem] " + T("scout_gb"), "[cus icon=banknote] " + T("scout_money"));
        mView->mTabPi->mOnChosen = bind(this, [this](int tab) { SelectTab(TabIndex(tab)); });
        SelectTab(mBuilder->mInitTabIndex);

        // The window from which the user went to a player opens again when he comes back.
        auto window = std::exchange(mBuilder->mBackContentList, nullptr);
        if (window) window->AddScene();

        auto targetOf = [this](int request) -> Node* {
            if (request == GameDef::SKIT_CL_FLAG_ZIZAV_AGENT_RESOURCE_TAB) {
                logInfo("GB資金タブ強調表示");
                return mView->mTabPi.node();
            }
            if (request != GameDef::SKIT_CL_FLAG_ZIZAV_AGENT_BANNER) return Palvo::Base::Drama::LogUnknownRequest(request);
            auto* first = mView->mTollList.row(0);
            return first ? &first->node() : nullptr;
        };
        // `byMainCall`: the main career's call tells the server that the guide has been seen.
        mView->StartRoutine(PlayGuide(mReply->guide, {.byMainCall = true}, PointsAt(*this, targetOf)));
    }

    void ShowCurrent() {
        CurrentAgent& panel = *mView->mCurrent;
        Agent agent = mReply->cur_agent_info;
        panel.SetActive(bool(agent));
        if (!agent) return;
        panel.mAgentName->SetText(agent->name);
        ShowStars(*panel.mAgentRarity, agent);
        panel.mAgentPeriod->SetText(T("scout_agent_period_txt") + "  " + agent->str_term);
        panel.mAgentDetailBtn->onClick = bind(this, &Scene::OpenDetails);
    }

    void SelectTab(TabIndex tab) {
        bool takesCP = tab == TabIndex::GB;
        mBuilder->mInitTabIndex = tab;
        mView->mTabPi->SetSide(int(tab));
        mView->mTollList->SetActive(takesCP);
        mView->mFreeList->SetActive(!takesCP);
        ListView& list = takesCP ? *mView->mTollList : *mView->mFreeList;
        list.Keep(mBuilder->mLineupScrollPosSnapshots[int(tab)]);
    }

    void FillForCP(CellDat& cell, SSvZMAgentInfo& listed) {
        Agent agent = &listed;
        LoadAsync(*cell.mBanner, AbName::HumanResource::AgentBanner(agent->agent_id));
        cell.mPlayerName->SetText(agent->name);
        ShowStars(*cell.mRarity, agent);
        cell.mCharacteristicDetails->SetText(agent->str_info);
        cell.mContractPeriodDetails->SetText(agent->str_term);
        cell.mBtnContentList->onClick = bind(this, [this, agent] { OpenContents(agent); });
        cell.mContractProvision->onClick = bind(this, [this, agent] { OpenProvisionPercentage(*this, agent); });
        cell.mContract->SetText(T("scout_contract") + " " + PriceOnButton(agent));
        cell.mContract->onClick = bind(this, [this, agent] { Change(agent); });
    }

    void FillForMoney(AgentContents& cell, SSvZMAgentInfo& listed) {
        Agent agent = &listed;
        cell.Show(agent);
        cell.SetCountry(agent->country);
        cell.SetOffer(Staff::Price(agent->cost), bind(this, [this, agent] {
            Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);  // a panel has no sound of its own, as a button has
            Change(agent);
        }));
    }

    void Change(const Agent& agent) {
        auto confirm = New<ZIzavAgentConfirm::Builder>();
        confirm->mBeforeBaseDate = mReply->cur_agent_info;
        confirm->mAfterBaseDate = agent;
        confirm->ChangeScene();
    }

    // ---- Windows. They refer to this screen by bare pointers: with a Ref, the builders could keep each other for ever.

    void OpenContents(const Agent& agent) {
        auto window = New<ZIzavLineup::Builder>();
        // Called when the user leaves for one of the players.
        window->mBackSceneCb = unbound([screen = mBuilder.get(), shown = window.get()] { screen->mBackContentList = shown; });
        OpenLineup(*this, agent, window);
    }

    void OpenDetails() {
        auto window = New<ZIzavAgentDetails::Builder>();
        window->mSSvZMAgentInfo = mReply->cur_agent_info;
        // The list of players opens from this window, and tells the screen its tab. If the user comes back from one of the
        // players, both windows open again, and the list on the same tab.
        window->mContentListTab = unbound([screen = mBuilder.get()](int tab) { screen->mContentListTab = tab; });
        window->mOnClickedCb = unbound([screen = mBuilder.get(), shown = window.get()] {
            shown->mBackScene = true;  // so that this window opens the list again
            shown->mTabDat = screen->mContentListTab;
            screen->mBackContentList = shown;
        });
        window->AddScene();
    }

    Ref<ZIzavHRAgentOfferResponse> mReply;
};

// ---- Looks

void CurrentAgent::Dress() {
    card(row(node(), {.x = 16, .y = 12}, 16));
    Node& words = column(box(node()), {}, 4, kLeft);
    put(words, mTitle);
    words.SetSiblingIndex(0);  // left of the button, which is there already
    room(words, {.width = 420, .growX = 1});
    say(mTitle, 22, kFaint, kLeft);
    put(row(box(words), {}, 12, kLeft), mAgentName, mAgentRarity);
    say(mAgentName, 32, kInk, kLeft);
    put(words, mAgentPeriod);
    say(mAgentPeriod, 23, kInk, kLeft, kRegular);
    sized(mAgentDetailBtn, 180, 72);
}

void CellDat::Dress() {
    card(column(node(), {.top = 12, .bottom = 14, .x = 16}));
    put(node(), mBanner);
    room(*mBanner.node(), {.width = 0, .growX = 1});
    put(row(box(node()), {}, 12, kLeft), mPlayerName, mRarity);
    say(mPlayerName, 32, kInk, kLeft);

    auto addLine = [this](auto& title, auto& words) {
        put(row(box(node()), {}, 12, kLeft), title, words);
        say(title, 21, kFaint, kLeft, kRegular);
        words->SetStyle(text(23, kInk, kLeft));
        room(*title.node(), {.width = 130});
        room(*words.node(), {.width = 400, .growX = 1});
    };
    addLine(mCharacteristicTitle, mCharacteristicDetails);
    addLine(mContractPeriodTitle, mContractPeriodDetails);

    put(row(box(node())), mBtnContentList, mContractProvision, mContract);
    for (auto* button : {&mBtnContentList, &mContractProvision, &mContract})
        room(*button->node(), {.width = 170, .height = 70, .growX = 1});
}

SCREEN("Prefabs/HumanResources/zizav_agent_contract", .tab = Header::HumanAffair)

}  // namespace
}  // namespace Palvo::Scenes::ZModAgentContract
