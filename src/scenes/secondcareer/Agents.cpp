/*
 * Opens the windows with an agent's players and odds, and fills the panel that shows an agent.
 * Each opener sends its request as a job of the calling scene and adds the window in the handler
 * of the reply, so the window has its data when it opens. The panel works in two steps: Show fills
 * the common parts and hides the optional ones, then the setters switch on what a screen needs.
 * Show therefore comes first, and another call of it hides the optional parts again.
 */
#include "scenes/secondcareer/Agents.h"

#include "api/GameDef.h"
#include "api/Prize.h"
#include "api/SecondMode.h"
#include "api/ZIzavHumanRsrc.h"
#include "engine/ui/Kit.h"
#include "model/ext/Clubs.h"
#include "scenes/humanresource/Staff.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::Agents {

using namespace HttpRequest::ZIzavHumanRsrc;
using namespace engine::kit;
using PALVO::Server::Define::GameDef;

// Only the name of the icon inside the text is exchanged. A price that doesn't contain "icon_cp"
// comes back unchanged.
String PriceOnButton(const Agent& agent) { return Staff::Price(agent->cost).replace("icon_cp", "icon_gem"); }

// An agent without a cost counts as not paid. The test for null has to stay first, because the
// type is read through the cost.
bool IsPaid(const Agent& agent) { return agent->cost && agent->cost->type == GameDef::PRIZE_TYPE_CP; }

void OpenProvisionPercentage(Palvo::Scene::Base& scene, const Agent& agent) {
    scene.AddIndependentJob(ZIzavHRAgentProvisionPercentageRequest::Create(agent->agent_id), [](auto reply) {
        auto window = New<ZIzavScoutProvisionPercentage::Builder>();
        // The window gets the whole reply and picks the odds out of it itself.
        window->mProvisionPercentage = reply;
        window->AddScene();
    });
}

void OpenLineup(
    Palvo::Scene::Base& scene, const Agent& agent, const Ref<ZIzavLineup::Builder>& window, const Callback<>& fetched) {
    // Everything is captured by value, since the reply comes after this function has returned and
    // its reference parameters may be gone by then.
    scene.AddIndependentJob(ZIzavHRAgentLineupRequest::Create(agent->agent_id), [agent, window, fetched](auto reply) {
        window->mCautionText = agent->caution_txt;
        window->scout_list = reply->lineup_list;
        // Has to come after scout_list is set: the details window reads the list from `window` in
        // this callback.
        fetched();
        window->AddScene();
    });
}

void ShowStars(Marks& stars, const Agent& agent) {
    constexpr int kMostStars = 5;
    // The rarity is held between 0 and 5, so 7 gives five stars and -1 gives none.
    stars.Set("star", {std::clamp(agent->rarity, 0, kMostStars), kGold});
}

void AgentContents::Show(const Agent& agent) {
    mAgentIcon->PopulateData(agent);
    mAgentIcon->SetTouchable(false);
    mAgentName->SetText(agent->name);
    mCharacteristicContents->SetText(agent->str_info);
    // Without this, a panel used for a second agent could still show the price or the caution of
    // the first. The name, the icon and the contents aren't listed, because they are filled for
    // each agent above.
    for (Node* part : {mAgentTitle.node(), mOrigin.node(), mCharacteristicTitle.node(), mPeriod.node(), mMoney.node(),
             mArrow.node(), mCaution.node(), mButtons.node()})
        part->SetActive(false);
}

// Undoes the hiding done by AgentContents::Show, so a setter needs no separate step to make its
// label visible.
static void add(Label& label, const String& words) {
    label.SetActive(true);
    label.SetText(words);
}

void AgentContents::SetTitle(const String& title) { add(*mAgentTitle, title); }
void AgentContents::SetCharacteristicTitle(const String& title) { add(*mCharacteristicTitle, title); }
void AgentContents::SetPeriod(const String& caption, const String& period) { add(*mPeriod, caption + "  " + period); }
void AgentContents::SetCaution(const String& caution) { add(*mCaution, caution); }

void AgentContents::SetCountry(int country) {
    // The flag and the name of the country are children of this node, so switching it on shows
    // both.
    mOrigin->SetActive(true);
    mFlag->SetFlag(country);
    mCountry->SetText(HttpRequest::GetCountryNameShort(country));
}

void AgentContents::SetButtons(const Callback<>& lineup, const Callback<>& odds) {
    mButtons->SetActive(true);
    mContentsListBtn->onClick = lineup;
    mEmissionRateBtn->onClick = odds;
}

void AgentContents::SetOffer(const String& price, const Callback<>& click) {
    add(*mMoney, price);
    mArrow->SetActive(true);
    EventListener::Get(node()).mOnClick = click;
}

// ---- Looks

void AgentContents::Dress() {
    // The order of the `put` calls is the order in the panel: the title, then a row with the
    // portrait, the words and the arrow, and below it the caution and the buttons.
    card(column(node(), {.top = 12, .bottom = 14, .x = 16}));
    put(node(), mAgentTitle);
    say(mAgentTitle, 24, kFaint, kLeft);

    Node& head = row(box(node()), {}, 16);
    put(head, mAgentIcon);
    room(*mAgentIcon.node(), {.width = 120, .height = 160, .growX = 0});
    Node& words = column(box(head), {}, 3, kLeft);
    put(words, mAgentName, mOrigin);
    room(words, {.width = 380, .growX = 1});
    say(mAgentName, 32, kInk, kLeft);

    put(row(*mOrigin.node(), {}, 10, kLeft), mFlag, mCountry);
    sized(mFlag, 42, 28);
    say(mCountry, 21, kFaint, kLeft, kRegular);

    put(words, mCharacteristicTitle, mCharacteristicContents, mPeriod, mMoney);
    say(mCharacteristicTitle, 19, kFaint, kLeft, kRegular);
    mCharacteristicContents->SetStyle(text(23, kInk, kLeft));
    say(mPeriod, 23, kInk, kLeft);
    say(mMoney, 28, kInk, kLeft);

    put(head, mArrow);
    paint(*mArrow.node(), kNothing, {.icon = "chevron-right", .iconShare = .7f, .iconColor = kAccent});
    sized(mArrow, 40, 40);

    put(column(box(node())), mCaution, mButtons);
    mCaution->SetStyle(text(20, kBad, kLeft));
    put(row(*mButtons.node()), mContentsListBtn, mEmissionRateBtn);
    for (auto* button : {&mContentsListBtn, &mEmissionRateBtn}) room(*button->node(), {.width = 170, .height = 70, .growX = 1});
}

}  // namespace Palvo::Scenes::Agents
