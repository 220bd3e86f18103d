#pragma once

#include "model/squad/DisplayModes.h"
#include "model/squad/OrganizationModel.h"
#include "scenes/organization/DeckInfo.h"

namespace Palvo::Scenes::Organization {
class Field;
}

namespace Palvo::Scenes::OrganizationTop {

// The team that the organisation screen and its bench window both show, and what the screen does with one of its players.
struct LineUp : Object {
    using Card = OrganizationModel::Card;
    using Cards = Array<Card>;

    LineUp(const Ref<Builder>& builder, const Ref<OrganizationModel>& model) : mSceneBuilder(builder), mModel(model) {}

    Ref<Builder> mSceneBuilder;
    Ref<OrganizationModel> mModel;
    Callback<const Card&> mOnClickContextMenuChange, mOnClickContextMenuTrain, mOnClickContextMenuDetail, mOnClickContextMenuHeal;
    Callback<const Card&> mOnLongPressPlayer;
    Callback<> mOnMemberChanged;        // called when players have changed places in the working deck
    Callback<> mRefreshBenchWindowDel;  // set by the bench window, which shows the bench anew

    DisplayMode mode() const { return mSceneBuilder->mMode; }
    const ModeRules& rules() const { return RulesOf(mode()); }
    bool isPreview() const { return mode() == DisplayMode::OrgCopyDeck; }  // whether a preset's deck is looked at
    // Whether a reserve gets somebody's place.
    bool bringsInReserve() const { return mode() == DisplayMode::SwapWzReservePlayer; }
    bool isOwn() const { return !isPreview() && !rules().has(Opponent); }  // whether it has a working deck

    OrganizationModel::Deck deck() const;
    Cards cards() const;  // the starters and the bench, as they stand now
    Cards bench() const;  // all nine places, also those that are free
    Organization::DeckInfo::Contents contents() const;

    // Marks who meets the formation combo, who suits the manager's policy and who is the assistant's pupil. Returns whether the
    // assistant has a pupil among them.
    bool MarkIcons(Organization::Field& field, const Organization::DeckInfo::Contents& contents) const;
};

}  // namespace Palvo::Scenes::OrganizationTop

// All nine places of the bench at once.
namespace Palvo::Scenes::OrganizationTop::BenchWindow {
struct Builder : Overlay<"OrganizationTop.BenchWindow"> {
    Ref<LineUp> mLineUp;
    LineUp::Card mLastSelectPlayerDetail;  // the player whose menu opens with the window
    int mPlayerDispMode = 0;               // what the icons show, an Organization::FieldDisplayMode
    Callback<> mEndGuideCb;                // called when the window's guide has closed
};
}  // namespace Palvo::Scenes::OrganizationTop::BenchWindow

// The summary of a deck in a window of its own.
namespace Palvo::Scenes::OrganizationTop::TeamDetail {
struct Builder : Overlay<"OrganizationTop.TeamDetail"> {
    Organization::DeckInfo::Contents mContents;
    Callback<Organization::DeckInfo&> mSetUp;  // gives the panel its callbacks and states
    bool mGuildFlowFlag = false;               // whether a lesson runs, so that the back key is off
};
}  // namespace Palvo::Scenes::OrganizationTop::TeamDetail
