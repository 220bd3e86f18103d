#pragma once

#include "model/open/SecondCareer.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"
#include "widgets/Marks.h"
#include "widgets/cards/ManagerDetailShield.h"

// What the screens of agents share.
namespace Palvo::Scenes::Agents {

using Agent = Ref<HttpRequest::SSvZMAgentInfo>;

bool IsPaid(const Agent& agent);  // whether he takes the paid currency; only such agents publish their players and odds
// The icon of the paid currency has the colour of the words here, since the usual one can't be seen on a blue button.
String PriceOnButton(const Agent& agent);

void OpenProvisionPercentage(Palvo::Scene::Base& scene, const Agent& agent);  // the odds of his players
// Asks the server for the agent's players and opens the window with them. `fetched` is called just before it opens.
void OpenLineup(
    Palvo::Scene::Base& scene, const Agent& agent, const Ref<ZIzavLineup::Builder>& window, const Callback<>& fetched = {});

void ShowStars(Marks& stars, const Agent& agent);

// An agent's face, his name and what he is good at. Screens add what else they tell of him.
class AgentContents : public Component, public OwnLook {
public:
    ELEMENT(Button, mContentsListBtn, text("gacha_label_contents_list"));
    ELEMENT(Button, mEmissionRateBtn, text("gacha_label_provision_percentage"));

    void Show(const Agent& agent);  // takes away what the other functions have added
    void SetTitle(const String& title);
    void SetCountry(int country);
    void SetCharacteristicTitle(const String& title);
    void SetPeriod(const String& caption, const String& period);
    void SetCaution(const String& caution);
    void SetButtons(const Callback<>& lineup, const Callback<>& odds);
    void SetOffer(const String& price, const Callback<>& click);  // a tap anywhere on the panel takes it
    void Dress() override;

protected:
    ELEMENT(Label, mAgentTitle);
    ELEMENT(ManagerDetailShield, mAgentIcon);
    ELEMENT(Label, mAgentName);
    ELEMENT(Node, mOrigin);
    ELEMENT(Shared::Emblem, mFlag);
    ELEMENT(Label, mCountry);
    ELEMENT(Label, mCharacteristicTitle);
    ELEMENT(Label, mCharacteristicContents);
    ELEMENT(Label, mPeriod);
    ELEMENT(Label, mMoney);
    ELEMENT(Image, mArrow);  // says that the panel can be tapped
    ELEMENT(Label, mCaution);
    ELEMENT(Node, mButtons);
};

}  // namespace Palvo::Scenes::Agents
