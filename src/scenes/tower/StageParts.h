#pragma once

#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "model/AutoScheduling.h"
#include "shell/Guide.h"
#include "widgets/MultiIcon.h"

#include <optional>

namespace Palvo::HttpRequest {
struct SSvScheEnRecoveryInfo;
}  // namespace Palvo::HttpRequest
namespace Palvo::Scene {
class Base;
}

// What the events share that are played stage by stage: the two towers and the arenas against computer-run teams.
namespace Palvo::Scenes::Stage {

using PrizeRecord = Ref<HttpRequest::SSvPrizeDialogCell>;
using Offer = Ref<HttpRequest::SSvScheEnRecoveryInfo>;  // how the user can get more energy

constexpr int kNationalFlag = 2;  // the type of an emblem that is a flag

// ---- Cards of a fixed height, for Dress()

void darkCard(Node& node, float height);
// Where a part lies in its parent: how far it is from these edges, and how large. Two of `left`, `right` and `width` are enough.
struct Spot {
    std::optional<float> left = {}, right = {};
    float top = 0;
    float width = 0, height = 0;
};
Node& place(Node& node, const Spot& spot);
inline Node& place(const engine::ElementBase& element, const Spot& spot) { return place(*element.node(), spot); }
void placePrize(Node& icon, int index, int count);  // one of `count` prizes; each line of them ends at the right edge
// Places a label, and sets how its words look, as say() does.
void sayAt(const engine::ElementBase& label, const Spot& spot, float size, Color color = palette::kWhite,
    TextAlign align = engine::kit::kLeft);
void layUnderCard(const engine::ElementBase& button, Color color);  // makes the whole card a button, without a text
void showIcon(Image& image, const char* icon, Color color);         // in place of what the image has shown

// A prize, ticked off once it has been received.
struct PrizeSlot : Component, OwnLook {
    ELEMENT(Shared::MultiIcon2, mMultiIcon);
    ELEMENT(Image, mCheckGo);

    void Show(const PrizeRecord& prize, bool isReceived = false);  // without a prize, the slot is hidden
    void Dress() override;
};

// A caption, and all prizes beside it, in as many lines as they need. To be shown once: each Show() adds icons.
struct PrizeRow : Component, OwnLook {
    ELEMENT(Label, mTitle);
    ELEMENT(Label, mNoItemText, text("league_result_reward_noitem"));
    ELEMENT(Template<Shared::MultiIcon2>, mIcon);

    template <class Prize>
    void Show(const String& title, const Array<Ref<Prize>>& prizes) {
        mTitle->SetText(title);
        MakeRoom(prizes.size());
        for (int i = 0; i < prizes.size(); ++i) {
            Shared::MultiIcon2& icon = *mIcon.Clone();
            placePrize(icon.node(), i, prizes.size());
            icon.SetUp(prizes[i]);
        }
    }
    void Dress() override;

private:
    void MakeRoom(int prizes);  // sets the height for so many, or says that there are none
};

// A mission, and the points that it brings, if it brings any.
struct MissionLine : Component, OwnLook {
    ELEMENT(Image, mIcon);
    ELEMENT(Label, mMission);
    ELEMENT(Label, mPoint);

    void Show(const String& mission, bool isCleared, const String& points = "");
    void Dress() override;
};

String PrizeName(const HttpRequest::SSvPrizeDialogCell& cell);

// ---- Steps that the screens of these events take

void OfferEnergyInHeader(const Offer& offer);     // the plus beside the energy in the header then opens this offer
bool IsInFront(const Palvo::Scene::Base& scene);  // whether the scene has control, and no window is about to open
// Plays a guide, and ends once the scene is in front again.
Routine Explain(Palvo::Scene::Base& scene, Ref<HttpRequest::SSvGameGuide> guide, ReportSeen report);
// Whether the user has so much energy. If not, he is offered more, or a run that goes on by itself stops.
bool EnsureEnergy(int needed, const Offer& offer);
// Asks whether the game shall go on by itself, and calls `agreed` if it shall. The master data has the question, as a long
// message of this type.
void AskAutoPlay(const char* titleKey, int messageType, const Callback<>& agreed);

}  // namespace Palvo::Scenes::Stage
