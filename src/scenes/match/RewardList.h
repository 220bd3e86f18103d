#pragma once

#include "engine/Array.h"
#include "engine/ui.h"
#include "model/SceneMode.h"
#include "widgets/MultiIcon.h"

class Tag;

// What a competition pays, by how one does in it.
namespace Palvo::Scenes::MatchOverallInfo {

struct Reward : Object {
    String mRewordName, mNote;
    Array<Shared::MultiIcon2::Argument> mPrizes{Array<Shared::MultiIcon2::Argument>(0)};
    bool mIsDisable = false;  // whether this prize comes only once, and has been received
};

// The competition whose prizes are shown.
struct PayingCompetition {
    Shared::Match::SceneMode mode = Shared::Match::SceneMode::Normal;
    MatchTop::GameEvent event = MatchTop::GameEvent::League;
    int id = 0;        // the id of the league or cup
    int mRanknum = 0;  // how many teams are in the table

    // Whether the user has received the prizes that come only once.
    bool mIsGainFirstTopPrize = false;    // for the first title
    bool mIsGainFirstQPassPrize = false;  // for getting through the qualification for the first time

    int mCountry = 0;  // whose national team plays, if one does
};
Array<Ref<Reward>> RewardsOf(const PayingCompetition& competition);

struct RewardCell : Component, OwnLook {
    ELEMENT(Label, mRewordTitle);
    ELEMENT(Tag, mDisableText, text("league_info_is_got"));
    ELEMENT(Label, mRewordNote);
    ELEMENT(Shared::MultiIcon2[5], mMultiIconList);
    void Show(const Reward& reward);
    void Dress() override;
};

}  // namespace Palvo::Scenes::MatchOverallInfo
