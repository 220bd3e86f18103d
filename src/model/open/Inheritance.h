#pragma once

#include "model/open/Development.h"
#include "model/open/Players.h"

namespace Palvo::HttpRequest::Grow {
struct SSvPlayerSkillFilterWork;
struct TeamPlayerSkillInheritanceListResponse;
}  // namespace Palvo::HttpRequest::Grow

// A player leaves the club, and passes one of his skills on to another.
namespace Palvo::Scenes {

// One inheritance on its way: who inherits, and what its three screens share.
struct Inheritance : Object {
    Ref<AthleteDevModel> mModel;
    int mSlotIdx = 1;                                                // the slot that the skill goes to, from 1
    Callback<AthleteDevModel&, const PlayerRef&> mPlayerDetailUpCb;  // called when it is done, with the player who has left
    int mListType = 0;  // the list that the candidates are taken from: 0 the squad, 2 to 4 the storages; 1 has no list
    Ref<HttpRequest::Grow::TeamPlayerSkillInheritanceListResponse> mResponse;
    bool mIsDirty = false;  // a candidate has changed since the reply
};

// The user looks for a skill: on one tab among all skills, on the other among the players who have them.
namespace AthleteDevSkillInheritance_v20 {
enum TabIndex { SKILL, PLAYER, NON };
struct Builder : Page<"AthleteDevSkillInheritance_v20"> {
    Ref<Inheritance> mInheritance;
    TabIndex mTabIndex = SKILL;
    Ref<PlayersPlace> mPlace;                       // where the list of players was left; none on the first visit
    Ref<ListPlace> mSkillPlace = New<ListPlace>();  // where the list of skills was left
};
}  // namespace AthleteDevSkillInheritance_v20

// The user chooses among the players who have a certain skill.
namespace AthleteDevSkillInheritance {
struct Builder : Page<"AthleteDevSkillInheritance"> {
    Ref<Inheritance> mInheritance;
    int mSkillId = 0;
    int64_t mSelectedUniqId = -1;  // the player who was being asked about when the user left to strengthen him
    Ref<PlayersPlace> mPlace = New<PlayersPlace>();
};
}  // namespace AthleteDevSkillInheritance

// The user chooses among the skills of one player.
namespace AthleteDevSkillInheritanceSelection {
struct Builder : Page<"AthleteDevSkillInheritanceSelection"> {
    Ref<Inheritance> mInheritance;
    PlayerRef mInheritorDetail;  // the player who leaves, whatever the name says
    int mSelectedSlotId = -1;    // the skill that is asked about at once; -1 for none
};
}  // namespace AthleteDevSkillInheritanceSelection

// Shows all skills of a player.
namespace AthleteDevSkillPossession {
struct Builder : Overlay<"AthleteDevSkillPossession"> {
    PlayerRef mDetail;
};
}  // namespace AthleteDevSkillPossession

namespace SkillConfirmDialog {
enum class Type { InheritanceConfirm, OverWrite, SkillDetail };
enum class ClickState { Strengthen, Inheritance, OK, Cancel };

// A skill of a player that is asked about.
struct Question {
    PlayerRef mPlayerDetail;
    int mSkillID = 0;
    Callback<ClickState> mDialogClose;  // called when the window closes
};
struct Builder : Overlay<"SkillConfirmDialog">, Question {
    Type mType = Type::InheritanceConfirm;
    Ref<AthleteDevModel> mModel;            // has the kits, and the items that strengthening would take
    Callback<> mSetDirty4SkillInheritance;  // called when a candidate has changed
};
}  // namespace SkillConfirmDialog

// Two windows say that the skill could be raised before it is passed on. The first one offers it; the second one opens while the
// user can't pay for it.
namespace SkillLevelUpConfirmDialog {
struct Builder : Overlay<"SkillLevelUpConfirmDialog">, SkillConfirmDialog::Question {};
}  // namespace SkillLevelUpConfirmDialog
namespace SkillStillLevelUpConfirmDialog {
struct Builder : Overlay<"SkillStillLevelUpConfirmDialog">, SkillConfirmDialog::Question {};
}  // namespace SkillStillLevelUpConfirmDialog

}  // namespace Palvo::Scenes
