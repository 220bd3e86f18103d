#pragma once

#include "scenes/season/LeagueCell.h"
#include "ui/ViewBase.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::LeagueAndCupDetail {

// A club or nation that takes part, over its grade.
class IconClub : public Component, public OwnLook {
public:
    void Setup(const HttpRequest::SSvJoinNpcTeam& team);
    void Dress() override;

protected:
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Label, mGradeTxt);
};

// What the competition is, who is in it, and what each match brings.
class Particulars : public Component, public OwnLook {
public:
    ELEMENT(Node, mItemList_sp);  // what each match brings

    void Show(const LeagueAndCupSelect::Competition& shown);
    void Dress() override;

protected:
    ELEMENT(Label, mInfoTitle, text("league_select_information"));
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Label, mJoinClubTitle, text("league_select_join_club"));
    ELEMENT(IconClub[17], mJoinNpcTeamObj);  // together with mExtraImg, these fill three lines
    ELEMENT(Label, mExtraImg, say("…"));     // stands for all clubs that have no place
    ELEMENT(Label, mRewardTitle, text("league_select_reward_items"));
    ELEMENT(Template<ItemIcon>, mItemObj);
};

// One competition, and the button to take part.
struct DetailView : DaskExtensions::ViewBase {
    ELEMENT(Label, mLeagueInfoTxt, heading);
    ELEMENT(LeagueAndCupSelect::LeagueCell, mLeagueDetail);
    ELEMENT(Particulars, mParticulars);
    ELEMENT(Button, mSkipBtnPi, text("league_select_skip_league"));  // hidden, except for the Challenge Cup
    ELEMENT(Button, mProceedBtnPi, text("league_select_challenge"), filled);

    void Show(const LeagueAndCupSelect::Competition& shown, const char* caption);
};

}  // namespace Palvo::Scenes::LeagueAndCupDetail
