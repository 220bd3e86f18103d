#pragma once

#include "model/open/Development.h"
#include "model/open/Players.h"

namespace Palvo::HttpRequest::Grow {
struct SSvPlayerSkillFilterWork;
struct TeamPlayerSkillInheritanceListResponse;
}  // namespace Palvo::HttpRequest::Grow

// A player leaves the club, and passes one of his skills on to another.
namespace Palvo::Scenes {

// Who inherits, and what the three screens on the way share.
struct Inheritance : Object {
    Ref<AthleteDevModel> mModel;
    int mSlotIdx = 1;                                                // from 1
    Callback<AthleteDevModel&, const PlayerRef&> mPlayerDetailUpCb;  // done; with who has left
    int mListType = 0;                                               // where the candidates are: 0 the squad, 2 to 4 the storages
    Ref<HttpRequest::Grow::TeamPlayerSkillInheritanceListResponse> mResponse;
    bool mIsDirty = false;  // a candidate has changed since
};

// By skill or by player.
namespace AthleteDevSkillInheritance_v20 {
enum TabIndex { SKILL, PLAYER, NON };
struct Builder : Page<"AthleteDevSkillInheritance_v20"> {
    Ref<Inheritance> mInheritance;
    TabIndex mTabIndex = SKILL;
    Ref<PlayersPlace> mPlace;
    Ref<ListPlace> mSkillPlace = New<ListPlace>();
};
}  // namespace AthleteDevSkillInheritance_v20

// Those who hold one skill.
namespace AthleteDevSkillInheritance {
struct Builder : Page<"AthleteDevSkillInheritance"> {
    Ref<Inheritance> mInheritance;
    int mSkillId = 0;
    int64_t mSelectedUniqId = -1;  // who was being asked about when the user left to strengthen him
    Ref<PlayersPlace> mPlace = New<PlayersPlace>();
};
}  // namespace AthleteDevSkillInheritance

// The skills of one player.
namespace AthleteDevSkillInheritanceSelection {
struct Builder : Page<"AthleteDevSkillInheritanceSelection"> {
    Ref<Inheritance> mInheritance;
    PlayerRef mInheritorDetail;
    int mSelectedSlotId = -1;  // is asked about at once
};
}  // namespace AthleteDevSkillInheritanceSelection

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
    Callback<ClickState> mDialogClose;  // once, when the window has closed
};
struct Builder : Overlay<"SkillConfirmDialog">, Question {
    Type mType = Type::InheritanceConfirm;
    Ref<AthleteDevModel> mModel;  // has the kits, and the items that strengthening would take
    Callback<> mSetDirty4SkillInheritance;
};
}  // namespace SkillConfirmDialog

// The skill could be strengthened before it is passed on: now, or some day.
namespace SkillLevelUpConfirmDialog {
struct Builder : Overlay<"SkillLevelUpConfirmDialog">, SkillConfirmDialog::Question {};
}  // namespace SkillLevelUpConfirmDialog
namespace SkillStillLevelUpConfirmDialog {
struct Builder : Overlay<"SkillStillLevelUpConfirmDialog">, SkillConfirmDialog::Question {};
}  // namespace SkillStillLevelUpConfirmDialog

}  // namespace Palvo::Scenes
