#pragma once

#include "widgets/cards/DetailShield.h"

namespace Palvo {
class ClManagerData;
}
namespace Palvo::HttpRequest {
struct SSvHeadcoach;
struct SSvZMAgentInfo;
namespace HumanRsrc {
struct SSvGachaPrizeResultHeadcoach;
}
}  // namespace Palvo::HttpRequest

namespace Palvo::Common::UI {

// The card of a head coach: `ELEMENT(ManagerDetailShield, mCard)`, then `mCard->PopulateData(coach)`.
class ManagerDetailShield : public DetailShield {
public:
    enum DisplayMode { Face, Tactics, Formation, NationalFlag, AssistantCoach };
    // AssistantCoach comes only with `hasAssistant`.
    static DisplayMode GetNextDispMode(DisplayMode mode, bool hasAssistant = false);

    void PopulateData(const Ref<ClManagerData>& manager, DisplayMode mode = Face, bool hideBonus = false);
    void PopulateData(const Ref<HttpRequest::SSvHeadcoach>& headcoach, DisplayMode mode = Face);
    void PopulateData(int managerId);
    // If the user had this manager already, the card tells how much better he has become as an assistant.
    void PopulateData(const Ref<HttpRequest::HumanRsrc::SSvGachaPrizeResultHeadcoach>& result);
    void PopulateData(const Ref<HttpRequest::SSvZMAgentInfo>& agent);
    void ChangeDisplayMode(DisplayMode mode) { PopulateData(mManager, mode, mHideBonus); }
    void SetStarsGrey(bool isGrey);  // to be called after the card was filled

protected:
    const Spot& spot(int part) const override;
    float middleOfNewSign() const override { return 114; }  // beside his role
    void ShowDetail() const override;

private:
    void common();  // draws what all modes show
    void flagBehind(int country);
    // Each draws the middle of the card for one DisplayMode.
    void face();
    void tactics();
    void formation();
    void nation();
    void assistant();

    Ref<ClManagerData> mManager;
    DisplayMode mMode = Face;
    bool mHideBonus = false;
};

}  // namespace Palvo::Common::UI

using Palvo::Common::UI::ManagerDetailShield;
