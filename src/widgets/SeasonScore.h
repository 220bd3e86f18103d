#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "engine/ui/Template.h"

class CellParts2Steps;
class Label;
class RawImage;

namespace Palvo::HttpRequest {
struct SSvTeamInfoCupResult;
struct SSvTeamInfoLeagueResult;
}  // namespace Palvo::HttpRequest
namespace Palvo::Scenes::Shared {
class Emblem;
class Rays;
}  // namespace Palvo::Scenes::Shared

// How a season of the club goes, or has gone.
namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo {

// A figure, and below it what it counts.
class TtlVal : public Component, public OwnLook {
public:
    void PopulateData(const String& title, const String& value);
    void Dress() override;

    ELEMENT(Label, mVal);

protected:
    ELEMENT(Label, mTtl);
};

// How the club has done in the league, in large words.
class ResultSection : public Component, public OwnLook {
public:
    struct Season {
        Ref<HttpRequest::SSvTeamInfoLeagueResult> league;
        int emblemId = 0;     // the emblem that the club had then; 0 for the one that it has now
        bool isOver = false;  // whether the season is over, so that the first is the champion
    };
    void Show(const Season& season);
    void Dress() override;

protected:
    ELEMENT(Shared::Rays, mRays);
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mRankTtlVAl);
    ELEMENT(RawImage, mLogoPi);
    ELEMENT(Label, mNameTtlVAl);
    ELEMENT(TtlVal, mWinsTtlVAl);
    ELEMENT(TtlVal, mDrawsTtlVAl);
    ELEMENT(TtlVal, mLosesTtlVAl);
    ELEMENT(TtlVal, mPointsTtlVAl);
};

// How the club has done in the cups.
class EventScoreSection : public Component {
public:
    void PopulateData(const Array<Ref<HttpRequest::SSvTeamInfoCupResult>>& cups);

protected:
    ELEMENT(Label, mTtlTxt, text("ci_club_score_evt_score_sec_ttl"));
    ELEMENT(Label[2], mLabel, note, span(.5f));  // stand over the names of the cups, and over how far the club got
    ELEMENT(CellParts2Steps[8], mRecords);
};

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo
