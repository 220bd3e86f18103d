// The leagues of a ranking event, with the user's best score in each.
#include "api/Common.h"
#include "api/Event.h"
#include "api/MasterMatch.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/open/Event.h"
#include "model/open/Match.h"
#include "scenes/event/EventHead.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::EventRankingLeagueList {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Event;

// One row of the list. The reply nests leagues within categories; Show flattens them, so each row
// carries the name of its category along.
struct League {
    String category;
    Ref<SSvEventLeagueRanking> record;
    bool isOwn;
};

struct CellList : Component, OwnLook {
    ELEMENT(Shared::Logo, mLogo);
    ELEMENT(Label, mCategoryTxt);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mPtLblTxt, text("league_event_ranking_pt_lbl"));
    ELEMENT(Label, mPtTxt);

    void Dress() override;

    // Sets every text, the picture, the colour and the tap on each call, with blanks where data is
    // missing, so a cell that is filled a second time keeps nothing of the league before.
    void PopulateData(const League& league) {
        auto& record = league.record;
        // The base data can be missing for a league. The row then stays in the list with an empty
        // name and no emblem name, and can still be tapped.
        auto base = ExtGetLeagueBase(record);
        LoadAsync(*mLogo, base ? base->emblem_name + ".png" : String(""));
        mCategoryTxt->SetText(league.category);
        mNameTxt->SetText(base ? base->name : String(""));
        // The dash keeps "not played yet" apart from a played score of 0, which is shown as
        // points.
        mPtTxt->SetText(record->is_played ? T("league_event_ranking_pt_val", record->score) : String("-"));
        node().GetComponent<Image>()->SetColor(league.isOwn ? palette::kCream : palette::kWhite);
        // `record` is a reference into the row, so the lambda copies the Ref to have its own hold
        // on the league when the tap comes.
        EventListener::Get(node()).mOnClick = unbound([record] {
            auto ranking = New<MatchLeagueRankingInfo::Builder>();
            ranking->mData = record;
            ranking->ChangeScene();
        });
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTtlLblTxt, text("league_event_ranking_title"), heading);
    ELEMENT(Shared::EventHead, mHead, top);
    ELEMENT(Label, mAnnotationTxt, text("league_event_ranking_annotation"), top, note);
    ELEMENT(List<CellList>, mScrollRect, text("event_ranking_empty"), icon("calendar"));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(EventLeagueRankingMenuRequest::Create(), [this](auto reply) { mRespCache = reply; });
    }

    // Relies on the job from Load having stored the reply, which is read here without a test.
    void Show() override {
        auto& menu = *mRespCache;
        mView->mHead->SetBanner(menu.banner);
        auto& timer = *mView->mHead->mEndTime;
        // The countdown writes over this text, unless the event has no end.
        timer.SetText(mBuilder->mEventMenu ? mBuilder->mEventMenu->term_text : String(""));
        // The text for the end is a formatted zero without the caption, while the running text has
        // the caption before the time.
        constexpr int kNoTimeLeft = 0;
        String atTheEnd = TimeSpanExtentions::ToDisplayFormat(kNoTimeLeft, TimeSpanExtentions::HHMMSS_LIMITED_SHOP);
        timer.StartTimer(menu.fin_ts, menu.caption + "[time]", atTheEnd);

        Array<League> leagues(0);
        // The index counts rows of the flattened list, not places within a category. If the first
        // category has 3 leagues and the user's own is the second of the next one, `focus` is 3 +
        // 1 = 4. It stays -1 when none of the leagues is his, and the list is then not moved to a
        // row.
        int focus = -1;
        for (auto& category : menu.league_category_list)
            for (auto& league : category->league_list) {
                bool isOwn = league->league_id == menu.league_id_in_participate;
                // Taken before the row is added, when the size equals the index the row is about
                // to get.
                if (isOwn) focus = leagues.size();
                leagues.add({category->category_name, league, isOwn});
            }
        // The rows must be in the list before the scroll calls below, which refer to places in it.
        mView->mScrollRect.Show(leagues, [](CellList& cell, League& league) { cell.PopulateData(league); });
        mView->mScrollRect->Keep(mBuilder->mScrollerSnapshot);
        if (focus >= 0) mView->mScrollRect->ScrollTo(focus);  // the user's own league comes before the place that was kept
    }

    Ref<EventLeagueRankingMenuResponse> mRespCache;
};

// ---- Looks

void CellList::Dress() {
    using namespace engine::kit;
    // The logo and the points have fixed widths and the names take what is left, so the points
    // line up from row to row however long a name is.
    row(card(node()), {.left = 14, .right = kMargin, .y = 10}, kGap);
    room(node(), {.width = 0, .height = 112, .growX = 1, .growY = 0});
    sized(mLogo, 92, 92);

    Node& names = column(box(node()), {}, 2, kLeft);
    put(names, mCategoryTxt, mNameTxt);
    room(names, {.width = 0, .growX = 1});

    Node& points = column(box(node()), {}, 2, kRight);
    put(points, mPtLblTxt, mPtTxt);
    room(points, {.width = 170, .growX = 0});
    say(mCategoryTxt, 22, kFaint, kLeft);
    say(mNameTxt, 30, kInk, kLeft);
    say(mPtLblTxt, 20, kFaint, kRight);
    say(mPtTxt, 32, kInk, kRight);
}

SCREEN("Prefabs/LeagueandCup/event_ranking_league_list")

}  // namespace
}  // namespace Palvo::Scenes::EventRankingLeagueList
