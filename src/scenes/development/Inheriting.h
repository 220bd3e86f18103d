#pragma once

#include "model/open/Inheritance.h"
#include "model/sort/SortSetting.h"
#include "widgets/PlayerGrid.h"
#include "widgets/SkillPanel.h"

class Label;
class ToggleNoReactIsOn;
namespace Palvo::Scene {
class Base;
struct JobOptions;
}  // namespace Palvo::Scene
namespace Palvo::HttpRequest::Grow {
struct TeamPlayerSkillInheritanceListRequest;
}

// On three screens, a player passes a skill on to another one, his heir. This is what they share.
namespace Palvo::Scenes::AthleteDevSkillInheritance {

Ref<HttpRequest::Grow::TeamPlayerSkillInheritanceListRequest> ListRequest(const Inheritance& inheritance);
// To be called in Load(): sets the background, and asks the server for the candidates, unless they are known.
void LoadCandidates(Palvo::Scene::Base& scene, const Ref<Inheritance>& inheritance);
PlayerRef CandidateOf(const Inheritance& inheritance, int64_t uniqId);  // none when he is no candidate
SortFilter::Mode PlayerFilterMode(const Inheritance& inheritance);
String ListName(const Inheritance& inheritance);  // the name of the candidates' list; that of a storage begins with an icon
String WithStorageName(const Inheritance& inheritance, const String& title);  // puts the storage's name before the title, if any
// Shows the heir.
void ShowDestination(SkillPanel& panel, const Inheritance& inheritance, PlayerDetailShield::DisplayMode mode);
Callback<> SkillCheck(const Inheritance& inheritance);  // opens the skills that the heir has

// Asks whether `source` shall pass this skill on, and sends that to the server. He then leaves the club, and the result leads
// back to the hub.
// `cancelled`: the user has said no; `refused`: the server has.
void Inherit(Palvo::Scene::Base& scene, const Ref<Inheritance>& inheritance, const PlayerRef& source, int skillId,
    const Callback<>& cancelled = {}, const Callback<>& refused = {});

// Who is to inherit the skill.
struct HeirPanel : SkillPanel, OwnLook {
    void Dress() override;
};

// The candidates, as the user wants to see them. One who is needed elsewhere, or locked, can only be looked at.
class AthleteList : public Shared::PlayerGrid {
public:
    // What the list fills besides itself: its title, the mark of a filter on the button, and the heir.
    struct Parts {
        Handle<Label> title;
        Handle<ToggleNoReactIsOn> sortBtn;
        Handle<SkillPanel> destination;
    };
    AthleteList(ListView* list, Shared::ContextMenu* menu, const Parts& parts, const Ref<Inheritance>& inheritance,
        const Ref<PlayersPlace>& place);

    Callback<const PlayerRef&> mDecisionClick;  // called with the player whom the user has chosen to pass a skill on
    bool mCardsShowSortTerm = false;            // whether the cards show what they are sorted by

    void Setup(const PlayerDetails& candidates);
    bool CanDecide(const PlayerRef& player) const;
    // Asks first if the player stands in a saved line-up, and then calls `goOn`.
    void WarnOfPreset(const PlayerRef& player, const Callback<>& goOn) const;
    void InfoChangeClick(const Array<PlayerDetailShield::DisplayMode>& modes);  // shows the next of these on the cards

private:
    void ShowSorted();
    void OnClickedSort();
    void OnClickedDetail(const PlayerRef& player);

    Parts mParts;
    Ref<Inheritance> mInheritance;
    Ref<HttpRequest::Grow::TeamPlayerSkillInheritanceListResponse> mResponse;
    Ref<PlayersPlace> mPlace;  // where the user has left the list
    PlayerDetails mCandidates;
};

}  // namespace Palvo::Scenes::AthleteDevSkillInheritance
