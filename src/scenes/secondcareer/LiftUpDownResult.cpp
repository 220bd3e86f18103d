// Which clubs move between the three tiers.
#include "api/TeamInfo.h"
#include "api/ZIzavHome.h"
#include "engine/ui/Kit.h"
#include "model/open/Home.h"
#include "model/open/SecondCareer.h"
#include "shell/match/MatchUtil.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::LiftUpDownResult {
namespace {

using namespace HttpRequest::ZIzavHome;
using namespace engine::kit;

// Also the exact number of results that resultOf accepts.
constexpr int kTiers = 3;

struct LiftUpDownClubInfo : Component, OwnLook {
    ELEMENT(Image, mArrow);
    ELEMENT(Label, mRankTxt);
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mClubNameTxt);

    void Dress() override;

    void Show(const SSvZMLeagueResultTeam& team, bool goesUp) {
        // The user's club is recognised by not being run by the computer. Any value but 1 counts
        // as his, 0 included, and gives the club a coloured name and a border.
        bool isOwn = team.is_npc != 1;
        mArrow->SetShape(
            {.fill = kNothing, .icon = goesUp ? "arrow-up" : "arrow-down", .iconShare = .9f, .iconColor = goesUp ? kGood : kBad});
        mRankTxt->SetText(T("ci_club_history_rank", team.rank));
        mEmblemPi->SetInfo(team.emblem_country_id);
        mClubNameTxt->SetText(isOwn ? "<color=#ff128a>" + team.team_name + "</color>" : team.team_name);
        // The shape is set for the other clubs as well, with a border of 0, so a slot that showed
        // the user's club before loses its border.
        node().GetComponent<Image>()->SetShape({.radius = 10, .border = isOwn ? 4.f : 0.f, .borderColor = kBonus});
    }
};

// Two clubs go up from a tier, and two go down. A list of another length is not shown.
Array<Ref<SSvZMLeagueResultTeam>> pairOf(const Array<Ref<SSvZMLeagueResultTeam>>& teams) {
    // FillSlots thus gets either two clubs for its two slots or none at all. A list of one or
    // three clubs gives an empty array.
    return teams.size() == 2 ? teams : Array<Ref<SSvZMLeagueResultTeam>>(0);
}

struct Tier : Component, OwnLook {
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mFrameTxt);
    ELEMENT(LiftUpDownClubInfo[2], mUp);
    ELEMENT(LiftUpDownClubInfo[2], mDown);

    void Dress() override;

    // `whoMoves` tells whether clubs are promoted, relegated, or both.
    void Show(int division, const char* name, const char* whoMoves, const Ref<SSvZMLeagueResult>& result) {
        // Dress makes the plate white, and the colour of the tier is set on it here.
        node().GetComponent<Image>()->SetColor(Shared::MatchUtil::GetZizavDivColor(division));
        mNameTxt->SetText(T(name));
        mFrameTxt->SetText(T(whoMoves));

        // A missing result is replaced by a new, empty one. Its lists don't hold two clubs, so
        // pairOf returns nothing for either direction, while the tier still shows its name and its
        // caption.
        auto moves = result ? result : New<SSvZMLeagueResult>();
        // Both are constexpr, so the lambdas below can use them without capturing them.
        constexpr bool kUp = true;
        constexpr bool kDown = false;
        FillSlots(mUp, pairOf(moves->division_up_list),
            [](LiftUpDownClubInfo& slot, SSvZMLeagueResultTeam& team) { slot.Show(team, kUp); });
        FillSlots(mDown, pairOf(moves->division_down_list),
            [](LiftUpDownClubInfo& slot, SSvZMLeagueResultTeam& team) { slot.Show(team, kDown); });
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("lift_up_down_title"));
    ELEMENT(Tier[kTiers], mTiers, span(1));
    ELEMENT(Button, mNextBtn, text("common_next"), filled);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& results = mBuilder->mReviewYearModel->league_result_list;
        // The results are read from the lowest tier up: division 1 is at index 0 and division 3 at
        // index 2. With any number of results other than three, each tier gets null, because a
        // place in the list would no longer tell the tier.
        auto resultOf = [&](int division) { return results.size() == kTiers ? results[division - 1] : nullptr; };
        // The highest tier has the highest number.
        mView->mTiers[0]->Show(3, "lift_up_down_j1_league", "lift_up_down_j1_down_frame", resultOf(3));
        // Only the tier in the middle has neighbours on both sides, so its caption speaks of clubs
        // moving both ways.
        mView->mTiers[1]->Show(2, "lift_up_down_j2_league", "lift_up_down_j2_updown_frame", resultOf(2));
        mView->mTiers[2]->Show(1, "lift_up_down_j3_league", "lift_up_down_j3_up_frame", resultOf(1));
        // The screen is declared without a back button, so this button is what leads on from it.
        // The home screen gets a fresh builder and replaces this one with no return.
        mView->mNextBtn->onClick = [] { New<HomeTop::Builder>()->ChangeSceneNoReturn(); };
    }
};

// ---- Looks

void LiftUpDownClubInfo::Dress() {
    plate(row(node(), {.x = 12, .y = 5}, 12), kWhite, 10);
    sized(mArrow, 40, 40);
    sized(mRankTxt, 80, 40);
    say(mRankTxt, 26, kInk);
    crest(mEmblemPi, 56);
    say(mClubNameTxt, 27, kInk, kLeft);
    room(*mClubNameTxt.node(), {.width = 340, .growX = 1});
}

void Tier::Dress() {
    plate(column(node(), {.top = 8, .bottom = 12, .x = 12}, 6), kWhite);
    put(row(box(node())), mNameTxt, mFrameTxt);
    say(mNameTxt, 30, kWhite, kLeft);
    room(*mNameTxt.node(), {.width = 240, .growX = 1});
    say(mFrameTxt, 22, kWhite, kRight, kRegular);
    // Both directions share one column, with the clubs that go up above those that go down.
    put(column(box(node()), {}, 6), mUp[0], mUp[1], mDown[0], mDown[1]);
}

SCREEN("Prefabs/Home/year_end_liftup_down_result", .footer = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::LiftUpDownResult
