#pragma once

#include "engine/ui.h"
#include "shell/match/MatchScore.h"
#include "widgets/NpcArenaDifficultView.h"
#include "widgets/Postit.h"

namespace Palvo {
class MatchTopModel;
}
namespace Palvo::HttpRequest {
struct SSvDeckCautionIconInfo;
struct SSvMatchTeam;
}  // namespace Palvo::HttpRequest
namespace Palvo::Scenes::Organization {
class EvalRader;
}
namespace Palvo::Scenes::Shared {
class Emblem;
class FormationComboInfo;
class TacticInfo;
}  // namespace Palvo::Scenes::Shared
class Tag;

namespace Palvo::Scenes::MatchTop {

// Which of the user's decks plays.
class DeckChoice : public Component, public OwnLook {
public:
    // The callback gets true for the next deck, false for the previous one.
    void Set(int deckIndex, const Callback<bool>& onChange);
    void Dress() override;

protected:
    ELEMENT(Button, mBackBtn);
    ELEMENT(Label, mDeckNameTxt);
    ELEMENT(Button, mNextBtn);
};

// What is played, and how hard it is.
class MatchTitle : public Component, public OwnLook {
public:
    void Set(const MatchTopModel& match);
    void SetPvP(const MatchTopModel& match, int place);  // `place`: that of the deck in the lists of the model
    void Dress() override;

protected:
    ELEMENT(Scenes::NpcArena::NpcArenaDifficultView, mDifficultyLbl);
    ELEMENT(Tag, mSpecialLbl);  // tells of the fever of an arena
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mLimitTxt);  // the limit that the division of a championship sets

private:
    void SetLimit(const String& limit);
};

// Who plays whom, for what, and with which of the user's decks: the first thing that is seen before a match.
class MatchStage : public Component, public OwnLook {
public:
    ELEMENT(MatchTitle, mMatchTitle);
    ELEMENT(MatchResult::MatchScore, mMatchScore);
    ELEMENT(Postit, mChainWinTxt);     // how many matches were won in a row
    ELEMENT(Postit, mGiantKillingGo);  // tells that a stronger opponent is worth more
    ELEMENT(Label, mBonusInfo);        // what the deck gains in an arena
    ELEMENT(DeckChoice, mDeckChoice);
    void Dress() override;

    // For a page on which the opponent changes. What lies below then stays where it is when a notice comes or goes, or when the
    // name of a team takes a second line.
    void KeepRoomForNotices();
};

// A button that opens the list of a team's club traits, beside the flag or emblem of the first one.
class Features : public Component {
public:
    void Set(const Ref<HttpRequest::SSvMatchTeam>& team);

protected:
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Button, mButtonObj, text("league_top_features"));
};

// What a team can do, and beside it the signs of who is missing: somebody hurt, somebody suspended, a free place.
struct TeamRadar : Component, OwnLook {
    ELEMENT(Organization::EvalRader, mEvalRaderPi);
    ELEMENT(Image, mInjuryGo);
    ELEMENT(Image, mCardGo);
    ELEMENT(Image, mPlayerEmptyGo);
    void Dress() override;
};

// One team before the match.
class MatchTeamInfo : public Component {
public:
    using Team = Ref<HttpRequest::SSvMatchTeam>;
    struct Builder {
        Team mTeamInfo;
        Array<Ref<HttpRequest::SSvDeckCautionIconInfo>> mDeckCautionIconInfos;  // about the decks of the user
        String mDegree;                                                         // the title that the team's owner has chosen
        bool mIsLimitOver = false;  // whether the deck is better than its division of the championship allows
        bool mShowNationalFlag = false;
        int mCountryId = 0;
        int mGraphType = 0;  // the scale of the radar, the same for both teams
    };
    void Show(const Builder& builder);
    // `showParams`: whether the bonuses of tactics and formation are shown. `isDefaultDeck`: the screen still shows the deck with
    // which it began. Its bonuses pop up as whole plates, those of a later deck only as numbers.
    void ShowTacticsAndFormation(bool showParams, bool isDefaultDeck);

protected:
    ELEMENT(TeamRadar, mRadar);
    ELEMENT(Shared::Emblem, mNationalFlagPi, span(.2f), tall(44));
    ELEMENT(Label, mDegreeTxt, span(.76f));
    ELEMENT(Label, mLimitOverTxt, text("trovex_entry_limit_over_deck"));
    ELEMENT(Shared::TacticInfo, mTacticsInfoPi);
    ELEMENT(Shared::FormationComboInfo, mFComboInfoPi);
    ELEMENT(Label, mKeymanLbl, text("league_top_keyman"), note);
    ELEMENT(Label, mKeymanTxt);
    ELEMENT(Label, mDefKeymanLbl, text("league_top_def_keyman"), note);
    ELEMENT(Label, mDefKeymanTxt);
    ELEMENT(Features, mFeatures);

private:
    void SetCautionIcon(const Builder& builder);
    String KeymanOf(int type) const;
    Team mTeam;
};

}  // namespace Palvo::Scenes::MatchTop
