#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "engine/ui/Template.h"
#include "model/SceneMode.h"

class Image;
class Label;

namespace Palvo {
class MatchResultModel;
class MatchTopModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvMatchJoinTeam;
struct SSvMatchTeamMatching;
}  // namespace Palvo::HttpRequest
namespace Palvo::Scenes::Shared {
class Emblem;
class UpDownSp;
}  // namespace Palvo::Scenes::Shared

namespace Palvo::Scenes::MatchResult {

// A place in the league, and whether that has changed.
class Rank : public Component, public OwnLook {
public:
    void Dress() override;
    void Set(int rank, int rankOld);  // a rank of 0 hides all of it, an old rank of 0 the arrow
    void SetColor(Color color);

protected:
    ELEMENT(Label, mRankText);
    ELEMENT(Shared::UpDownSp, mUpDownSp);
};

// Both teams side by side, and the score between them once there is one.
class MatchScore : public Component, public OwnLook {
public:
    struct Side {
        String name;
        int emblem = 0;
        int color = 0;  // of the club: an index of ColorDef's palette
        int goals = 0, goalsPk = 0;
        int rank = 0, rankOld = 0;
    };
    struct Builder {
        Side home, away;
        bool isPlayed = false;
        MatchTop::GameEvent event = MatchTop::GameEvent::League;
        Shared::Match::SceneMode mode = Shared::Match::SceneMode::Normal;
        Array<String> notices;  // of a tower's fever, in place of the ranks
    };
    void Show(const Builder& match);
    void Show(const MatchTopModel& match);
    void Show(const MatchResultModel& match);
    void SetActiveRankPanel(bool isActive);
    void Enter();  // lets both crests land, and then what stands between them
    void Dress() override;
    void Enlarge(Color scoreColor);  // for the dark stage on top of a page, whose Dress() calls this

protected:
    ELEMENT(Image[2], mImage);  // home, away
    ELEMENT(Shared::Emblem[2], mEmblemPI);
    ELEMENT(Image[2], mIcon);  // the sign of a cup event's match
    ELEMENT(Label[2], mTeamName);
    ELEMENT(Rank[2], mRank);
    ELEMENT(Label, mScoreLabel);
    ELEMENT(Label, mPKScoreLabel);
    ELEMENT(Label, mFeverTime);
};

}  // namespace Palvo::Scenes::MatchResult
