// How a tie of the cup event stands after a match, with the user's team on the left.
#include "api/EventPvpCup.h"
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"
#include "model/features/MatchModels.h"
#include "model/open/CupEvent.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::EventCCT::MatchResult::MatchEndDialog {
namespace {

using namespace engine::kit;
using namespace HttpRequest::EventPvpCup;
using PALVO::Server::Define::GameDef;
using Goals = SSvEventPvpCupMatchResultGoal;

// Turns the record of a cup tie into a scoreboard, a line on the outcome and the points earned.
// Scene::Show() replaces missing goal records with empty ones, finds out whether the tie was a
// single match, and hands both records to MatchScore::Show(), which fills the teams and a row for
// each leg and the shoot-out. A leg or shoot-out may be null: it counts as 0 goals in a score, but
// its absence also tells which leg has just been played. Leaving runs the builder's callback last.
int goalsOf(const Ref<SSvEventPvpCupMatchResultGoalNum>& leg) { return leg ? leg->goal : 0; }
// The final is a single match: its record has a shoot-out, but no legs.
bool isFinal(const Goals& own) { return !own.goal_1st_leg && !own.goal_2nd_leg && own.pk; }

// A leg, or the shoot-out.
struct ScoreRow : Component, OwnLook {
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mLeftGroundTxt);
    ELEMENT(Label, mScoreTxt);
    ELEMENT(Label, mRightGroundTxt);

    void Dress() override;

    // Empties the other labels, so it must come before SetScore() and SetGrounds(). What isn't set
    // afterwards stays blank, such as the grounds of a shoot-out.
    void ShowNameOnly(const char* key) {
        mNameTxt->SetText(T(key));
        for (Label* label : {mLeftGroundTxt.get(), mScoreTxt.get(), mRightGroundTxt.get()}) label->SetText("");
    }
    void SetScore(int own, int opponent) { mScoreTxt->SetText(T("league_result_game_score", own, opponent)); }
    // The user's team is on the left, so its ground goes there: true gives home on the left and
    // away on the right.
    void SetGrounds(bool isOwnHome) {
        mLeftGroundTxt->SetText(T(isOwnHome ? "event_cct_result_home" : "event_cct_result_away"));
        mRightGroundTxt->SetText(T(isOwnHome ? "event_cct_result_away" : "event_cct_result_home"));
    }
};

struct MatchScore : Component, OwnLook {
    ELEMENT(Shared::Emblem[2], mEmblemPI);
    ELEMENT(Label[2], mTeamName);
    ELEMENT(Label, mScore);
    ELEMENT(Label, mGoalAway, text("event_cct_result_dialog_text_away"));
    ELEMENT(ScoreRow, m1stLegObject);
    ELEMENT(ScoreRow, m2ndLegObject);
    ELEMENT(ScoreRow, mPKObject);

    void Dress() override;

    void Show(const MatchResultModel& match, const Goals& own, const Goals& opponent, bool isSingleMatch) {
        bool isHomeTeamOwn = match.teamInfoHome->is_own == 1;
        // The teams come as home and away, but the goals as own and opponent. Only the teams have
        // to be swapped: if the away team is the user's, it moves to the left, where own.total
        // already stands.
        auto& left = isHomeTeamOwn ? match.teamInfoHome : match.teamInfoAway;
        auto& right = isHomeTeamOwn ? match.teamInfoAway : match.teamInfoHome;
        for (int side : {0, 1}) {
            auto& team = side == 0 ? left : right;
            mEmblemPI[side]->SetInfo(team->emblem_country_id);
            mTeamName[side]->SetText(team->name);
        }

        mScore->SetText(T("league_result_game_score", own.total, opponent.total));
        mGoalAway->SetActive(match.cctMatchDetail->is_away_goal != 0);

        // A record may hold a shoot-out of 0:0, which counts as none. Totals of 3:3 with 4:2 on
        // penalties show the row; 3:3 with 0:0, or any unequal totals, hide it.
        bool hadShootOut = own.pk && (own.pk->goal > 0 || goalsOf(opponent.pk) > 0);
        mPKObject->SetActive(own.total == opponent.total && hadShootOut);
        mPKObject->ShowNameOnly("league_result_pk_label");
        mPKObject->SetScore(goalsOf(own.pk), goalsOf(opponent.pk));

        // One leg is the match that has just ended. The other leg is played on the other ground.
        bool wasHomeMatch = match.isOwnHome == 1;
        // The first leg is in the record only once the second has been played, so either side
        // having it settles which match this was.
        bool wasSecondLeg = own.goal_1st_leg || opponent.goal_1st_leg;
        // After a second leg played away, the first was at home; after a first leg, its own ground
        // counts.
        bool isFirstLegHome = wasSecondLeg ? !wasHomeMatch : wasHomeMatch;
        m1stLegObject->SetActive(!isSingleMatch);
        m1stLegObject->ShowNameOnly("event_cct_match_first_leg");
        m1stLegObject->SetGrounds(isFirstLegHome);
        // A first leg has no entry of its own yet, so the total is its score: 2:1 overall appears
        // as 2:1 in this row.
        if (wasSecondLeg) m1stLegObject->SetScore(goalsOf(own.goal_1st_leg), goalsOf(opponent.goal_1st_leg));
        else m1stLegObject->SetScore(own.total, opponent.total);

        m2ndLegObject->SetActive(!isSingleMatch);
        m2ndLegObject->ShowNameOnly("event_cct_result_second_leg");
        // Before the second leg has been played, its row shows just the name, without a score or
        // grounds.
        if (!own.goal_2nd_leg && !opponent.goal_2nd_leg) return;
        // A recorded second leg is the match that has just ended, so its ground needs no
        // reversing.
        m2ndLegObject->SetGrounds(wasHomeMatch);
        m2ndLegObject->SetScore(goalsOf(own.goal_2nd_leg), goalsOf(opponent.goal_2nd_leg));
    }
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mEndTournamentTitle, text("event_cct_result_tournament_title"));
    ELEMENT(MatchScore, scoreObject);
    ELEMENT(Image, mCrownL);
    ELEMENT(Label, mEndText);
    ELEMENT(Image, mCrownR);
    ELEMENT(Label, mScorePointTitle, text("event_cct_result_point_dialog_title"));
    ELEMENT(Label, mScorePoint);
    ELEMENT(Tag, mUpdateScoreIcon);
    ELEMENT(Label, mScorePointAttention, text("event_cct_result_point_dialog_attention"));
    ELEMENT(Button, mOkBtnPi, text("common_close"), filled);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mOkBtnPi->onClick = bind(this, &Scene::Close);
        const MatchResultModel& match = *mBuilder->mEventResultInfo;
        auto& tie = *match.cctMatchDetail;
        // An empty record takes the place of a missing one, because the code below dereferences
        // both.
        auto own = tie.own ? tie.own : New<Goals>();
        auto opponent = tie.opponent ? tie.opponent : New<Goals>();
        bool isOver = tie.dialog_type == GameDef::PVP_CUP_MATCH_RESULT_DIALOG_FINISH_TOURNAMENT;
        bool isSingleMatch = isOver && isFinal(*own);  // the cup goes on after a first leg, whose record has no legs either
        mView->scoreObject->Show(match, *own, *opponent, isSingleMatch);
        mView->mEndTournamentTitle->SetActive(isOver);
        bool isDecided = isOver || own->goal_1st_leg;  // the result of a second leg holds the score of the first
        mView->mEndText->SetText(isDecided ? tie.result_detail_msg : String(""));
        // Winning isn't enough by itself: the crowns also need the tournament to be over.
        mView->mCrownL->SetActive(isOver && tie.is_final_win == 1);
        mView->mCrownR->SetActive(isOver && tie.is_final_win == 1);

        bool isAllTimeBest = match.cctPointType == GameDef::PVP_CUP_TOURNAMENT_POINT_TYPE_ALL_TIME_BEST;
        mView->mUpdateScoreIcon->SetActive(
            isAllTimeBest || match.cctPointType == GameDef::PVP_CUP_TOURNAMENT_POINT_TYPE_TODAYS_BEST);
        // Other point types get the text for today's best as well, but the tag is hidden for them.
        mView->mUpdateScoreIcon->SetText(T(isAllTimeBest ? "event_cct_result_best_all_time" : "event_cct_result_best_today"));
        mView->mScorePoint->SetText(LocalizedNumberFormat(match.cctTournamentPoint) + T("event_cct_result_dialog_pt"));

        // The note says that the score still grows. It doesn't after a final, nor once the user is out.
        mView->mScorePointAttention->SetActive(!isOver && !isFinal(*own));
    }

    void OnBack2PreviousScene() override {
        // The base class comes first here, so the callback runs once the way back has begun.
        Screen::OnBack2PreviousScene();
        mBuilder->mOnBackCb();
    }

    // The automatic flow taps the same button as the user and so leaves by the same path.
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mOkBtnPi); }
};

// ---- Looks

void ScoreRow::Dress() {
    plate(node(), kRaised);
    room(node(), {.width = 0, .height = 56, .growX = 1, .growY = 0});
    say(mNameTxt, 22, kSoft, kLeft);
    say(mLeftGroundTxt, 20, kGold, kRight);
    say(mScoreTxt, 32);
    say(mRightGroundTxt, 20, kGold, kLeft);
    // The grounds lie .17 to either side of the score. The left one is aligned right and the right
    // one left, so both lean towards it.
    pin(*mNameTxt.node(), {.14f, .5f}, {150, 50});
    pin(*mLeftGroundTxt.node(), {.33f, .5f}, {90, 50});
    pin(*mScoreTxt.node(), {.5f, .5f}, {120, 50});
    pin(*mRightGroundTxt.node(), {.67f, .5f}, {90, 50});
}

void MatchScore::Dress() {
    column(node(), {}, 6);
    room(node(), {.width = 0, .growX = 1});

    Node& teams = box(node());
    // Emblems, names and score are placed by fractions of this box, so changing its height moves
    // them: .64 of 160 is about 102.
    room(teams, {.width = 0, .height = 160, .growX = 1, .growY = 0});
    for (int side : {0, 1}) {
        put(teams, mEmblemPI[side], mTeamName[side]);
        say(mTeamName[side], 24);
        // The two sides mirror each other about the middle, at .2 and .8, which leaves .5 to the
        // score.
        pin(*mEmblemPI[side].node(), {side ? .8f : .2f, .64f}, {104, 104});
        pin(*mTeamName[side].node(), {side ? .8f : .2f, .13f}, {260, 36});
    }
    shout(mScore, 72);
    put(teams, mScore);
    pin(*mScore.node(), {.5f, .6f}, {240, 100});
    say(mGoalAway, 22, kGold);

    Node& legs = column(box(node()), {}, 6);
    // The order here is the order on screen: the away goals note, both legs, then the shoot-out.
    put(legs, mGoalAway, m1stLegObject, m2ndLegObject, mPKObject);
    room(legs, {.width = 0, .growX = 1});
}

void View::Dress() {
    Node& sheet = window(node());
    put(sheet, mEndTournamentTitle, scoreObject);
    Node& end = row(box(sheet));
    put(end, mCrownL, mEndText, mCrownR);
    room(end, {.width = 0, .growX = 1});

    // The points get a plate of their own, which sets them apart from the result of the tie.
    Node& points = column(plate(box(sheet), kRaised), {.x = 16, .y = 12}, 4);
    room(points, {.width = 0, .growX = 1});
    put(points, mScorePointTitle, mScorePoint, mUpdateScoreIcon, mScorePointAttention);
    put(sheet, mOkBtnPi);

    say(mEndTournamentTitle, 32);
    say(mEndText, 40, kGold);
    for (auto* crown : {&mCrownL, &mCrownR}) {
        // The crowns have no picture of their own here; each is drawn as a trophy icon.
        paint(*crown->node(), kNothing, {.icon = "trophy", .iconShare = .9f, .iconColor = kGold});
        sized(*crown, 56, 56);
    }

    say(mScorePointTitle, 24, kSoft);
    say(mScorePoint, 52);
    mUpdateScoreIcon->SetStyle(text(24, kWhite, kCenter, kBold));
    mUpdateScoreIcon->SetPlate(kBonus);
    mScorePointAttention->SetStyle(text(22, kSoft, kCenter));
    sized(mOkBtnPi, 320, kControl);
}

SCREEN("Prefabs/EventCCT/win_cct_match_end")

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::MatchResult::MatchEndDialog
