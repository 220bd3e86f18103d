#pragma once

#include "api/Prize.h"
#include "engine/ui.h"
#include "widgets/Emblem.h"
#include "widgets/MultiIcon.h"
#include "widgets/Tag.h"

namespace Palvo::HttpRequest {
struct SSvJoinNpcTeam;
namespace Match {
struct SSvCupInfo;
struct SSvLeagueInfo;
}  // namespace Match
namespace MatchSpClub {
struct SSvMatchSpClubCupInfo;
}
namespace MatchSpLoser {
struct SSvMatchSpLoserCupInfo;
}
namespace ZIzavMatch {
struct SSvZMLeagueInfo;
}
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::LeagueAndCupSelect {

// What the master data and a list's reply say of a competition, whatever its kind.
struct Competition {
    String name = "", info = "", logo = "";
    bool isCup = true;
    int grade = 0;
    String exp = "-", audience = "-";                            // of a match: what players learn, and how many come
    Array<Ref<HttpRequest::SSvPrize>> winPrizes;                 // for whoever wins the competition
    Array<Ref<HttpRequest::SSvPrize>> matchPrizes;               // for each match
    Array<Ref<HttpRequest::SSvPrizeDialogCellAll>> firstPrizes;  // for the first title, in addition
    Array<Ref<HttpRequest::SSvJoinNpcTeam>> entrants;
    bool areFirstPrizesGiven = false;  // whether the user has got them already
    bool isLocked = false;
    String lockInfo = "";  // what opens it
};
Competition Describe(const HttpRequest::Match::SSvLeagueInfo& league);
Competition Describe(const HttpRequest::Match::SSvCupInfo& cup);
Competition Describe(const HttpRequest::ZIzavMatch::SSvZMLeagueInfo& league);
Competition Describe(const HttpRequest::MatchSpClub::SSvMatchSpClubCupInfo& cup);
Competition Describe(const HttpRequest::MatchSpLoser::SSvMatchSpLoserCupInfo& cup);

// The card of a competition: how strong it is, and what it pays. A locked one takes no tap.
class LeagueCell : public Component, public OwnLook {
public:
    void Show(const Competition& shown, const Callback<>& onClick = {});
    void Dress() override;

protected:
    ELEMENT(Node, mEmblemBase);
    ELEMENT(RawImage, mCupLeagueIconPi);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Image, mArrow);  // says that the cell can be tapped
    ELEMENT(Tag, mAveTeamPowerPi);
    ELEMENT(Label, mExpTxt);
    ELEMENT(Label, mAudienceAvgTxt);
    ELEMENT(Label, mWinRewardTxt, text("league_select_victory_reward"));
    ELEMENT(Shared::MultiIcon2[3], mPrizeIconBtnRootPi);
    ELEMENT(Label, mWinReward_1stTxt, text("league_select_first_reward"));
    ELEMENT(Shared::MultiIcon2[3], mFirstPrizeIconBtnRoot);
    ELEMENT(Image, mFirstPrizeCover);  // lies over prizes that have been won
    ELEMENT(Node, mLockCover);
    ELEMENT(Label, mLockTxt);
};

}  // namespace Palvo::Scenes::LeagueAndCupSelect
