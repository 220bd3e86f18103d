/*
 * Shows the commentary of a finished match page by page, under the event's name and the score.
 * Init takes over the pages, wires the buttons and opens the panel; from then on PopulateData does
 * each change of page and keeps the title, list, cursor and arrows in step. The back button hides
 * the panel, and onClosed fires when its closing animation ends.
 */
#include "match/CommentarySummary.h"

#include "api/ColorDef.h"
#include "api/MatchTeam.h"
#include "engine/ui/Kit.h"
#include "match/hud/BroadcastPanel.h"
#include "model/features/MatchModels.h"
#include "shell/Header.h"
#include "shell/match/MatchScore.h"
#include "ui/Moves.h"
#include "widgets/CursorSet.h"

using namespace engine::kit;

void CommentarySummary::Init(
    const Array<Ref<CommentaryData>>& pages, const String& title, const Palvo::MatchResultModel& result) {
    Color home = ColorDef::GetUniformColor(result.teamInfoHome->team_color);
    Color away = ColorDef::GetUniformColor(result.teamInfoAway->team_color);
    mEventNameTxt->SetText(title);
    mMatchScore->Show(result);
    mMatchScore->SetActiveRankPanel(false);
    // The colours are set on the class and not on a row, so they come before the first page fills
    // its rows. Main and sub colour are the same here.
    MatchUIBroadcastItemView::SetTeamColor({.home = home, .home_sub = home, .away = away, .away_sub = away});

    mCommentaries = pages;
    mCursorGo->mFadesIn = true;
    mCursorGo->CreateCursor(pages.size());
    bool hasHeaderBack = result.sceneMode == Palvo::SceneMode::PvPEventCCT;  // a button "back" in the header
    mOkBtnPi->SetActive(!hasHeaderBack);
    // The flag is worked out now and copied, since `result` is only a reference and may be gone
    // when the button is pressed.
    mOkBtnPi->onClick = bind(this, [this, isStar = result.gameEvent == Palvo::Scenes::MatchTop::GameEvent::Star] {
        if (isStar) Header::instance().SetInteractable(false);  // while the panel goes; the next page switches it on again
        Hide();
    });
    mPrvPgBtnPi->onClick = bind(this, [this] { PopulateData(mPgIdx - 1); });
    mNxtPgBtnPi->onClick = bind(this, [this] { PopulateData(mPgIdx + 1); });
    // Needs the pages and the cursor from above, and fills the panel before it is shown.
    PopulateData(0);
    Show(true);
}

// The arrows ask for the page before or after without checking the range. Hiding them at the ends
// keeps the index valid: of three pages, page 0 has no previous arrow and page 2 no next one.
void CommentarySummary::PopulateData(int page) {
    mPgIdx = page;
    mCursorGo->SetCursor(page);
    mPrvPgBtnPi->SetActive(page > 0);
    mNxtPgBtnPi->SetActive(page + 1 < mCommentaries.size());
    // Without such a page, the title stays blank and the list gets an empty array, not null.
    Ref<CommentaryData> shown = mCommentaries.get(page);
    mSectionNameTxt->SetText(shown ? shown->mSectionName : String(""));
    DaskExtensions::AlphaIn01(*mSectionNameTxt.node());
    mScrollRect.Show(shown ? shown->mCommentaries : Array<Ref<CommentaryLine>>(0),
        unbound([](MatchUIBroadcastItemView& row, CommentaryLine& line) { row.SetInfo(line); }));
}

void CommentarySummary::SetBG(bool shown) { mBGObject->SetActive(shown); }
void CommentarySummary::SetRaycastBG(bool catches) { mBGObject->SetCatchesRays(catches); }

// Listeners are told last, after the base class has done its part of the closing.
void CommentarySummary::AnimOutEnd() {
    MatchUIBehaviour::AnimOutEnd();
    onClosed();
}

// ---- Looks

void CommentarySummary::Dress() {
    mBGObject.node()->Fill();
    // Catches rays from the start, until SetRaycastBG says otherwise.
    plate(*mBGObject.node(), kNight, 0).GetComponent<Image>()->SetCatchesRays(true);

    Node& all = page(node());
    put(column(plate(box(all, "Title"), kRaised, 12), {.x = 24, .y = 4}), mEventNameTxt);
    put(all, mMatchScore);
    say(mEventNameTxt, 30, kGold);

    Node& head = put(box(all, "Page"), mSectionNameTxt, mPrvPgBtnPi, mNxtPgBtnPi);
    room(plate(head, kRaised, 12), {.height = 64, .growX = 1, .growY = 0});
    // The title spans the whole strip, and the arrows are docked over its left and right edges.
    mSectionNameTxt.node()->Fill();
    say(mSectionNameTxt, 32);
    face(mPrvPgBtnPi, "chevron-left", 64);
    dock(*mPrvPgBtnPi.node(), {0, .5f}, {}, {64, 64});
    face(mNxtPgBtnPi, "chevron-right", 64);
    dock(*mNxtPgBtnPi.node(), {1, .5f}, {}, {64, 64});

    put(all, mScrollRect, mCursorGo, mOkBtnPi);
    plate(*mScrollRect.node(), kRaised, 12);
    mScrollRect->spacing = 2;
}
