#pragma once

#include "scenes/tower/StageParts.h"

namespace Palvo::HttpRequest {
struct SSvGacha;
}
namespace Palvo::HttpRequest::Event {
struct SSvTowerCompInfo;
}
namespace Palvo::Scenes::Shared {
class ButtonWithTicket;
}

// What several screens of the tower show.
namespace Palvo::Scenes::EventTower {

// How many missions are done, of how many.
struct EventMissionProgress : Component {
    struct ShowBuilder {
        int mNowMissonSum = 0, mMaxMissonSum = 0;
    };
    ELEMENT(Label, mText);

    void Show(const ShowBuilder& shown);
};

// What collecting all stars brings.
struct CompleteRewards : Component, OwnLook {
    ELEMENT(Label, mTtlTxt);
    ELEMENT(Label, mMissionCntTxt);
    ELEMENT(Stage::PrizeSlot[3], mIconSets);

    void PopulateData(const String& title, int stars, int starsMax, const Array<Stage::PrizeRecord>& rewards, bool isObtained);
    void Dress() override;
};

// Tells in turn how many matches a fever still lasts, and what it brings.
struct FeverTime : Component, OwnLook {
    ELEMENT(Label, mNoticeTxt);

    void SetNotifications(const Array<String>& lines);  // no lines hide it
    void OnFrame() override;
    void Dress() override;

private:
    Array<String> mLines;
    float mSeconds = 0;
};

struct MissionLabelsView : Component, OwnLook {
    ELEMENT(Label, mHeadTxt, text("event_tower_missions"));
    ELEMENT(Stage::MissionLine[3], mLabels);

    void Show(const Array<String>& missions, const Array<int>& cleared);  // `cleared`: 1 for each mission that is done
    void Dress() override;
};

// Fills the button that leads to the box gacha, which takes the tower's tickets. `count`: how many of them the user has.
// The gacha also needs the `items` that he owns, and the `uniform` of the players whom he draws.
void ShowGachaButton(Shared::ButtonWithTicket& button, const String& count, const Ref<HttpRequest::SSvGacha>& box,
    const Array<Ref<HttpRequest::SSvPrize>>& items, const Ref<HttpRequest::SSvTeamEditDispUniform>& uniform);

// Plays the guide. Then a window tells of each goal that the user has reached in the tower, and another of its prizes.
Routine Greet(Palvo::Scene::Base& scene, Ref<HttpRequest::SSvGameGuide> guide, ReportSeen report,
    Array<Ref<HttpRequest::Event::SSvTowerCompInfo>> completions);

}  // namespace Palvo::Scenes::EventTower
