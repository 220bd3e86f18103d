#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Template.h"
#include "ui/TextScroll.h"
#include "widgets/Icon.h"
#include "widgets/Tag.h"

class TacticIcon;

namespace Palvo::HttpRequest {
struct SSvMatchTeam;
namespace Common {
struct SSvFormationComboBase;
}
}  // namespace Palvo::HttpRequest

// What teams bring to a match, beside their players.
namespace Palvo::Scenes {

namespace FormationCombo {

// The formation of a combo. The colour of its frame tells how good the combo is, and a tap tells all about it.
class FormationComboIcon : public Palvo::Common::UI::Icon {
public:
    using Combo = Ref<HttpRequest::Common::SSvFormationComboBase>;
    // Without a combo, the icon is hidden. A tap opens its detail, which shows the places as this manager uses them, or
    // with 0 as they usually are.
    void UpdateContents(const Combo& combo, int headcoachId = 0);
    void ShowInForce(const Combo& combo);     // a combo whose conditions the team meets
    void UpdateFormation(int formationType);  // for a formation without a combo
    void Draw(engine::DrawList& list) const override;

private:
    int mGrade = 0;
};

}  // namespace FormationCombo

namespace Shared {

class Emblem;

// An arrow for an advantage or disadvantage against the other team, and what an advantage adds.
class AdvantageTag : public Component, public OwnLook {
public:
    struct Bonus {
        int value = 0;
        int fullValue = 0;  // the bonus before something weakened it; 0: there is none
    };
    // `isDefaultDeck`: the screen still shows the deck that it began with. Then a bonus that wasn't shown before pops up with its
    // plate. In all other cases only its number does.
    void Show(int advantage, const Bonus& bonus, bool isDefaultDeck);
    void Dress() override;

protected:
    ELEMENT(Tag, mArrow);
    ELEMENT(Node, mGround);
    ELEMENT(Label, mValueTxt);
};

// The tactics of a team, and how they do against the other team. `showsBonus` is false for a team whose bonus the user may not
// know.
class TacticInfo : public Component, public OwnLook {
public:
    void Show(const Ref<HttpRequest::SSvMatchTeam>& team, bool showsBonus, bool isDefaultDeck);
    void Dress() override;

protected:
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(Label, mTacticTxt);
    ELEMENT(AdvantageTag, mAdvantage);
};

// The formation of a team and its combo, and how they do against the other team. `showsBonus` is as for TacticInfo.
class FormationComboInfo : public Component, public OwnLook {
public:
    void Show(const Ref<HttpRequest::SSvMatchTeam>& team, bool showsBonus, bool isDefaultDeck);
    void Dress() override;

protected:
    ELEMENT(FormationCombo::FormationComboIcon, mFormationComboIconPi);
    ELEMENT(AdvantageTag, mAdvantage);
    ELEMENT(Label, mFormationName);
    ELEMENT(Palvo::Base::UI::TextScroll, mFormationComboTxt);
};

// Whom one plays in an event.
class FightTeamInfo : public Component, public OwnLook {
public:
    struct ShowBuilder {
        String mTitle, mDescription;
        int mEmblemId = 0;
        bool mEmblemNationFlg = false;  // whether mEmblemId is that of a country
        int mTacticsId = 0, mFormationComboId = 0, mTeamGradeScore = 0;
    };
    void Show(const ShowBuilder& team);
    void Dress() override;

protected:
    ELEMENT(Emblem, mEmblem);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mDescription);
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(Label, mTacticText);
    ELEMENT(FormationCombo::FormationComboIcon, mFormationPi);
    ELEMENT(Label, mFormationText);
    ELEMENT(Label, mTeamGradeScoreTtl, text("fight_team_score"));
    ELEMENT(Label, mTeamGradeScoreText);
};

}  // namespace Shared
}  // namespace Palvo::Scenes
