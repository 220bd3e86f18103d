#include "scenes/secondcareer/Agents.h"

#include "api/GameDef.h"
#include "api/Prize.h"
#include "api/SecondMode.h"
#include "api/ZIzavHumanRsrc.h"
#include "engine/ui/Kit.h"
#include "scenes/humanresource/Staff.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::Agents {

using namespace HttpRequest::ZIzavHumanRsrc;
using namespace engine::kit;
using PALVO::Server::Define::GameDef;

String PriceOnButton(const Agent& agent) { return Staff::Price(agent->cost).replace("icon_cp", "icon_gem"); }

bool IsPaid(const Agent& agent) { return agent->cost && agent->cost->type == GameDef::PRIZE_TYPE_CP; }

void OpenProvisionPercentage(Palvo::Scene::Base& scene, const Agent& agent) {
    scene.AddIndependentJob(ZIzavHRAgentProvisionPercentageRequest::Create(agent->agent_id), [](auto reply) {
        auto window = New<ZIzavScoutProvisionPercentage::Builder>();
        window->mProvisionPercentage = reply;
        window->AddScene();
    });
}

void OpenLineup(
    Palvo::Scene::Base& scene, const Agent& agent, const Ref<ZIzavLineup::Builder>& window, const Callback<>& fetched) {
    scene.AddIndependentJob(ZIzavHRAgentLineupRequest::Create(agent->agent_id), [agent, window, fetched](auto reply) {
        window->mCautionText = agent->caution_txt;
        window->scout_list = reply->lineup_list;
        fetched();
        window->AddScene();
    });
}

void AgentContents::Show(const Agent& agent, const char* periodKey) {
    constexpr int kMostStars = 5;
    mAgentIcon->PopulateData(agent);
    mAgentIcon->SetTouchable(false);
    mAgentName->SetText(agent->name);
    mFlag->SetFlag(agent->country);
    mAgentRarity->Set("star", {std::clamp(agent->rarity, 0, kMostStars), kGold});
    mCharacteristicContents->SetText(agent->str_info);
    mPeriod->SetText(T(periodKey) + "  " + agent->str_term);
    for (Node* part : {mBanner.node(), mAgentTitle.node(), mCaution.node(), mButtons.node(), mContentsListBtn.node(),
             mEmissionRateBtn.node(), mMainBtn.node()})
        part->SetActive(false);
}

void AgentContents::SetBanner(const Agent& agent) {
    mBanner->SetActive(true);
    LoadAsync(*mBanner, AbName::HumanResource::AgentBanner(agent->agent_id));
}

void AgentContents::SetTitle(const String& title) {
    mAgentTitle->SetActive(true);
    mAgentTitle->SetText(title);
}

void AgentContents::SetCaution(const String& caution) {
    mCaution->SetActive(true);
    mCaution->SetText(caution);
}

void AgentContents::SetButtons(const Callback<>& lineup, const Callback<>& odds) {
    for (Node* part : {mButtons.node(), mContentsListBtn.node(), mEmissionRateBtn.node()}) part->SetActive(true);
    mContentsListBtn->onClick = lineup;
    mEmissionRateBtn->onClick = odds;
}

void AgentContents::SetMainButton(const String& label, const Callback<>& click) {
    mButtons->SetActive(true);
    mMainBtn->SetActive(true);
    mMainBtn->SetText(label);
    mMainBtn->onClick = click;
}

// ---- Looks

void AgentContents::Dress() {
    put(card(column(node(), {.top = 12, .bottom = 14, .x = 16}, 8)), mBanner, mAgentTitle);
    room(*mBanner.node(), {.width = 0, .growX = 1});
    say(mAgentTitle, 24, kFaint, kLeft);

    Node& head = put(row(box(node()), {}, 16), mAgentIcon);
    room(*mAgentIcon.node(), {.width = 120, .height = 160, .growX = 0});
    Node& words = put(column(box(head), {}, 3, kLeft), mAgentName);
    room(words, {.width = 380, .growX = 1});
    say(mAgentName, 32, kInk, kLeft);
    put(row(box(words), {}, 10, kLeft), mFlag, mAgentRarity);
    sized(mFlag, 42, 28);

    put(words, mCharacteristicTitle, mCharacteristicContents, mPeriod);
    say(mCharacteristicTitle, 19, kFaint, kLeft, kRegular);
    mCharacteristicContents->SetStyle(text(23, kInk, kLeft));
    say(mPeriod, 23, kInk, kLeft);

    put(column(box(node())), mCaution, mButtons);
    mCaution->SetStyle(text(20, kBad, kLeft));
    put(row(*mButtons.node()), mContentsListBtn, mEmissionRateBtn, mMainBtn);
    for (auto* button : {&mContentsListBtn, &mEmissionRateBtn, &mMainBtn})
        room(*button->node(), {.width = 170, .height = 70, .growX = 1});
}

}  // namespace Palvo::Scenes::Agents
