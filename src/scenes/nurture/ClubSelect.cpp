// The trainee challenges one of several clubs; the better ones cost points.
#include "api/MatchTeam.h"
#include "engine/ui/Kit.h"
#include "model/ext/Formations.h"
#include "model/ext/Numbers.h"
#include "model/open/Growth.h"
#include "scenes/nurture/Lessons.h"
#include "shell/auto/Flow.h"
#include "widgets/Emblem.h"
#include "widgets/Icons.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::StarChallenge::ChallengeMatch {

namespace ClubSelect {
namespace {

using Club = SSvEventNurtureCellChallengeInfo;

// The cell of one club. Fill gives it its data, and Dress arranges it once the elements exist.
// Blocker lies over the whole cell while the club can't be paid for.
struct ClubSelectCell : Component, OwnLook {
    ELEMENT(Shared::Emblem, mClubEmblem);
    ELEMENT(Label, mClubNameText);
    ELEMENT(Label, mDetailTitleText, text("event_starchallenge_challenge_match_detail"));
    ELEMENT(Label, mDetailValueText);
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(Label, mTacticText);
    ELEMENT(Label, mTeamGradeScoreText);
    ELEMENT(Shared::PricedButton, mSelectBtn, text("event_starchallenge_challenge_match_select"), filled);
    ELEMENT(Image, Blocker);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_challenge_match_list_title"));
    ELEMENT(List<ClubSelectCell>, mScrollRect);
};

// Opens the page from which the trainee challenges this club.
void choose(const Ref<Club>& club) {
    if (!Trainee()) return;  // only outside a run, where nobody could challenge the club
    // A tap and auto-progress both open the page here, so it gets the same two fields either way:
    // the club and the trainee.
    auto page = New<TransferTraining::AllReady::SCTraningDetail>();
    page->mChallengeInfo = club;
    page->mPlayerDetail = Trainee();
    page->ChangeSceneNoReturn();
}

// The points come from the builder and the clubs from the server. Fill compares the two for each
// club, and nothing is spent on this screen.
class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadBackgroundAndMusic(*this);
        AddJob(EventNurtureCellChallengeSelectListRequest::Create(), [this](auto reply) { mClubs = reply->challenge_info_list; });
    }

    void Show() override { mView->mScrollRect.Show(mClubs, bind(this, &Scene::Fill)); }

    void Fill(ClubSelectCell& cell, Club& club) {
        // Equal is enough: 50 points pay for a club at 50, not for one at 51. A free club passes
        // even at 0.
        bool canPay = mBuilder->nurturePt >= club.need_nurture_point;
        cell.mClubEmblem->SetInfo(club.emblem_country_id);
        cell.mClubNameText->SetText(club.team_name);
        cell.mDetailValueText->SetText(club.team_description);

        cell.mTacticIcon->UpdateIcon(club.tactics_id);
        cell.mTacticText->SetText(FormationComboTxt(club.tactics_id));
        cell.mTeamGradeScoreText->SetText(Format::text("{0} {1}", T("fight_team_score"), club.npc_team_score));

        // Price, button and blocker all take their state from canPay. Each is set in both cases,
        // so a cell that is filled again keeps nothing from the club before.
        ShowPrice(*cell.mSelectBtn, club.need_nurture_point, canPay);
        cell.mSelectBtn->SetInteractable(canPay);
        cell.Blocker->SetActive(!canPay);
        // The Ref in the capture holds the club for as long as the handler exists, whatever
        // becomes of mClubs. The handler needs nothing from the scene.
        cell.mSelectBtn->onClick = unbound([club = Ref(&club)] { choose(club); });
    }

    // An automatic run spends no points here. The clubs go from the weakest to the best.
    Routine CoAutoScheduling() override {
        co_await AutoScheduling::WaitByTimer();
        // With prices 0, 0, 40, 80 two clubs remain and the second is taken, the best that costs
        // nothing.
        auto free = mClubs.where([](auto& club) { return club->need_nurture_point == 0; });
        // Without a free club the automatic run ends here and leaves the decision to the user.
        if (free.empty()) AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::AUTO_STOP);
        else choose(free.last());
    }

    Array<Ref<Club>> mClubs;
};

// ---- Looks

void ClubSelectCell::Dress() {
    using namespace engine::kit;
    constexpr float kButton = 180;
    row(card(node()), {.x = 14, .y = 16});
    put(node(), mClubEmblem);
    crest(mClubEmblem, 130);

    Node& words = column(box(node()));
    // The texts take up the spare width. The button's box below has growX 0 and a minimum width,
    // so long texts can't squeeze it.
    room(words, {.width = 200, .growX = 1});
    put(words, mClubNameText, mDetailTitleText, mDetailValueText);
    // Rows and labels appear in the order they are put in, so the tactic has to come before the
    // team's score.
    put(row(box(words)), mTacticIcon, mTacticText);
    put(words, mTeamGradeScoreText);
    say(mClubNameText, 30, kInk, kLeft);
    say(mDetailTitleText, 20, kFaint, kLeft);
    for (auto* line : {&mDetailValueText, &mTacticText, &mTeamGradeScoreText}) say(*line, 22, kFaint, kLeft, kRegular);
    sized(mTacticIcon, 44, 44);
    room(*mTacticText.node(), {.width = 150, .height = 44, .growX = 1});

    Node& action = row(box(node()));
    put(action, mSelectBtn);
    room(action, {.width = kButton, .minWidth = kButton, .growX = 0});
    // Goes in after all other children of the cell, because it has to cover them.
    put(node(), Blocker);
    LayCover(Blocker);
}

SCREEN("Prefabs/EventStarChallenge/star_challenge_opponentselection", .top = Header::StarChallenge, .footer = false,
    .players = true, .back = false)

}  // namespace
}  // namespace ClubSelect

// Asks on the page that choose() has opened whether the match is worth its points.
namespace ConfirmDialog {
namespace {

// Works on what the builder brings: the club for the price, the user's points and the action to
// run. It leaves the match itself to that action.
class Scene : public Screen<Builder, SpendView> {
    void Show() override {
        // SpendView also serves for buying lessons and expects one. An empty lesson tells it that
        // there is none to show.
        Lesson noLesson;
        mView->Show(T("event_starchallenge_challenge_match_dialog_info"), noLesson, mBuilder->mPosPt,
            mBuilder->mInfo->need_nurture_point, T("event_starchallenge_challenge_match_dialog_notice"));
        // Confirming passes the builder's callback on to the closing. Cancelling uses plain Close,
        // so the callback isn't run.
        mView->mConfirmBtn->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mOnClickConfirm); });
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }

    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mConfirmBtn); }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_mastery_confirmation")

}  // namespace
}  // namespace ConfirmDialog

}  // namespace Palvo::Scenes::StarChallenge::ChallengeMatch
