/*
 * Shows a club's season in two forms: Finish gives the league result in large words, and
 * ScoreViewBody lists league and cups line by line. Both take the league's name from the table of
 * the career being played, and both read a rank of 0 as no result yet. Where a Finish stands above
 * the list, HideLeague() removes the league part, so that just the cups are left there.
 */
#include "widgets/ScoreViewBody.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/MasterMatch.h"
#include "api/ZIzavCommon.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "model/ext/Records.h"
#include "ui/CellParts2Steps.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"
#include "widgets/LitSign.h"

WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo::Finish)
WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo::ScoreViewBody)

using namespace Palvo::HttpRequest;

namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo {

static bool isMain() { return GameMode::isMainCareer(); }

// Each career has its own lookup. A league without a row in it gets an empty name.
static String leagueName(const Ref<SSvTeamInfoLeagueResult>& league) {
    if (isMain()) {
        auto row = ExtGetBase(league);
        return row ? row->name : "";
    }
    auto row = ZIzavExtGetBase(league);
    return row ? row->name : "";
}

void Finish::Show(const Ref<SSvTeamInfoLeagueResult>& league, bool isOver) {
    // 0 stands both for a missing league and for one without a rank; everything below depends on
    // it.
    int place = league ? league->rank : 0;
    auto& club = Context::GetClubInfo();  // none on the way home from the title
    mEmblemPi->SetActive(bool(club));
    if (club) mEmblemPi->SetInfo(club->emblem_id);
    // Rank 1 earns the champion's words once the season is over; until then it reads as an
    // ordinary first place. Rank 0 leaves the line empty.
    mPlaceTxt->SetText(place == 1 && isOver ? T("home_cup_result_chanpion")
                       : place              ? T("home_league_rank", LanguageExtentions::ConvertNumberToOrderFormat(place))
                                            : String(""));
    mLeagueTxt->SetText(league ? leagueName(league) : String(""));
    mRays->mColor = engine::kit::faded(engine::kit::kGold, .5f);

    constexpr const char* kNames[] = {"ci_club_score_rslt_sec_wins", "ci_club_score_rslt_sec_draws",
        "ci_club_score_rslt_sec_loses", "ci_club_score_rslt_sec_pts"};
    // An empty record stands in when there is no place, as `league` may be null here. Its figures
    // are written, but their labels are off.
    auto played = place ? league : New<SSvTeamInfoLeagueResult>();
    // In the order of kNames, since one index serves both. Points must stay last: Dress() paints
    // the last figure gold.
    const int values[] = {played->win_num, played->draw_num, played->lose_num, played->point};
    for (int i = 0; i < kFigures; ++i) {
        mFigures[i]->SetActive(place > 0);
        mCaptions[i]->SetActive(place > 0);
        mFigures[i]->SetText(Format::text("{0}", values[i]));
        mCaptions[i]->SetText(T(kNames[i]));
    }
}

// Switches off the title and the six league lines. PopulateData() doesn't switch them on again, so
// the two may be called in either order.
void ScoreViewBody::HideLeague() {
    mResultTtlTxt->SetActive(false);
    for (auto* line : {&mNameTtlVAl, &mRankTtlVAl, &mPointsTtlVAl, &mWinsTtlVAl, &mDrawsTtlVAl, &mLosesTtlVAl})
        line->node()->SetActive(false);
}

void ScoreViewBody::PopulateData(const Ref<SSvTeamInfoLeagueResult>& result, const Array<Ref<SSvTeamInfoCupResult>>& cups) {
    auto league = result ? result : New<SSvTeamInfoLeagueResult>();
    // Tells a real zero from no result: with rank 3, no wins reads "0"; with rank 0, it reads "-".
    bool hasPlayed = league->rank;
    auto count = [hasPlayed](int number) { return hasPlayed ? Format::text("{0}", number) : String("-"); };

    mNameTtlVAl->UpdateView(T("ci_club_score_rslt_sec_name"), leagueName(league));
    mRankTtlVAl->UpdateView(T("ci_club_score_rslt_sec_rank"),
        hasPlayed ? T("ci_club_history_rank", LanguageExtentions::ConvertNumberToOrderFormat(league->rank)) : String("-"));
    mWinsTtlVAl->UpdateView(T("ci_club_score_rslt_sec_wins"), count(league->win_num));
    mDrawsTtlVAl->UpdateView(T("ci_club_score_rslt_sec_draws"), count(league->draw_num));
    mLosesTtlVAl->UpdateView(T("ci_club_score_rslt_sec_loses"), count(league->lose_num));
    mPointsTtlVAl->UpdateView(T("ci_club_score_rslt_sec_pts"), count(league->point));

    // Without cups, the section's title and both column heads go too, so no empty table is left.
    mEventTtlTxt->SetActive(!cups.empty());
    for (auto& head : mEventHeads) head->SetActive(!cups.empty());
    mEventHeads[0]->SetText(T("ci_club_score_evt_score_sec_name"));
    mEventHeads[1]->SetText(T("ci_club_score_evt_score_sec_rslt"));
    engine::kit::say(mEventHeads[1], 22, engine::kit::kFaint, engine::kit::kRight, false);

    FillSlots(mRecords, cups, [](CellParts2Steps& line, SSvTeamInfoCupResult& cup) {
        auto row = ExtGetBase(Ref<SSvTeamInfoCupResult>(&cup));
        // The main career words the result from its code, with the name from the cup's row. The
        // other career, and a cup without a row, use the texts that came with the cup.
        if (isMain() && row) line.UpdateView(row->name, ExtToCupResultStr(cup.cup_result));
        else line.UpdateView(cup.name, cup.result);
    });
}

// ---- Looks

void Finish::Dress() {
    using namespace engine::kit;
    constexpr float kEmblem = 200;
    column(plate(node()), {.top = 30, .bottom = 20, .x = kMargin}, 6);
    node().AddComponent<Mask>();  // keeps the light on the plate

    put(row(box(node())), mEmblemPi);
    sized(mEmblemPi, kEmblem, kEmblem);
    put(column(box(node())), mPlaceTxt, mLeagueTxt);
    shout(mPlaceTxt, 96);
    say(mLeagueTxt, 30, kSoft);

    Node& figures = row(box(node()), {.top = 16});
    for (int i = 0; i < kFigures; ++i) {
        // No width of their own and equal growth give the four columns the same share, however
        // long a caption is.
        room(put(column(box(figures), {}, 0), mFigures[i], mCaptions[i]), {.width = 0, .growX = 1});
        say(mFigures[i], 60, i == kFigures - 1 ? kGold : kWhite);
        say(mCaptions[i], 22, kSoft, kCenter, false);
    }

    // Left out of the layout, or the large square of rays would stretch the plate.
    dock(*mRays.node(), {.5f, 1}, {0, 270}, {800, 800}).GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
}

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo
