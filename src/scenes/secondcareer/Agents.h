#pragma once

#include "model/open/SecondCareer.h"
#include "shell/scene/Screen.h"
#include "widgets/Banner.h"
#include "widgets/Emblem.h"
#include "widgets/Marks.h"
#include "widgets/cards/ManagerDetailShield.h"

// What the screens of agents share.
namespace Palvo::Scenes::Agents {

using Agent = Ref<HttpRequest::SSvZMAgentInfo>;

bool IsPaid(const Agent& agent);           // whether he takes the paid currency; only such agents publish their players and odds
String PriceOnButton(const Agent& agent);  // in the colour of the words, since that of the paid currency can't be read on blue

void OpenProvisionPercentage(Palvo::Scene::Base& scene, const Agent& agent);
// Asks for his players, fills the window's builder with them and opens it. `fetched` comes first.
void OpenLineup(
    Palvo::Scene::Base& scene, const Agent& agent, const Ref<ZIzavLineup::Builder>& window, const Callback<>& fetched = {});

// An agent: who he is, what he is good at, and for how long.
class AgentContents : public Component, public OwnLook {
public:
    ELEMENT(Button, mContentsListBtn, text("gacha_label_contents_list"));
    ELEMENT(Button, mEmissionRateBtn, text("gacha_label_provision_percentage"));
    ELEMENT(Button, mMainBtn, filled);

    void Show(const Agent& agent, const char* periodKey);  // without what the other functions add
    void SetBanner(const Agent& agent);
    void SetTitle(const String& title);
    void SetCaution(const String& caution);
    void SetButtons(const Callback<>& lineup, const Callback<>& odds);
    void SetMainButton(const String& label, const Callback<>& click);
    void Dress() override;

protected:
    ELEMENT(Shared::Banner, mBanner);
    ELEMENT(Label, mAgentTitle);
    ELEMENT(ManagerDetailShield, mAgentIcon);
    ELEMENT(Label, mAgentName);
    ELEMENT(Shared::Emblem, mFlag);
    ELEMENT(Marks, mAgentRarity);
    ELEMENT(Label, mCharacteristicTitle, text("player_scout_characteristic"));
    ELEMENT(Label, mCharacteristicContents);
    ELEMENT(Label, mPeriod);
    ELEMENT(Label, mCaution);
    ELEMENT(Node, mButtons);
};

}  // namespace Palvo::Scenes::Agents
