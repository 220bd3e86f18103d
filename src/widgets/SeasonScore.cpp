/*
 * Draws the season as a large league panel and a table of cups. ResultSection picks the emblem,
 * loads the league's logo and fills its TtlVal figures, with gold and rays for the podium;
 * EventScoreSection writes one CupLine per slot. Both choose between the main career's tables and
 * the data of the second career. The Dress() methods at the end build the layout, while the
 * colours that depend on the result are set when the data is shown.
 */
#include "widgets/SeasonScore.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/ColorDef.h"
#include "api/MasterMatch.h"
#include "api/ZIzavCommon.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "model/ext/Records.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"
#include "widgets/LitSign.h"

WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo::TtlVal)
WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo::CupLine)
WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo::ResultSection)
WIDGET(Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo::EventScoreSection)

using namespace Palvo::HttpRequest;

namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo {

// Loads the league's logo, and gives its name. Each career has a table of leagues of its own.
static String showLeague(RawImage& logo, const Ref<SSvTeamInfoLeagueResult>& league) {
    // At most one of the two lookups is made, so `row` and `tier` are never both set. With
    // neither, the logo is hidden and the name is empty.
    bool isMain = GameMode::isMainCareer();
    auto row = isMain ? ExtGetBase(league) : nullptr;
    auto tier = isMain ? nullptr : ZIzavExtGetBase(league);
    logo.SetActive(row || tier);
    // The main career's row names its picture; the other career's picture is found by the league's
    // id.
    if (row) LoadAsync(logo, row->emblem_name + ".png");
    else if (tier) LoadAsync(logo, AbName::Icon::DEvazad(league->league_id));
    return row ? row->name : tier ? tier->name : String("");
}

void TtlVal::PopulateData(const String& title, const String& value) {
    mTtl->SetText(title);
    mVal->SetText(value);
}

void CupLine::Show(const String& cup, const String& result, Color ground) {
    mTtl->SetText(cup);
    mVal->SetText(result);
    node().GetComponent<Image>()->SetColor(ground);
}

void ResultSection::Show(const Season& season) {
    int emblemId = season.emblemId;
    auto& club = Context::GetClubInfo();  // not known yet while the title leads to the home screen
    // The season's own emblem goes first, and the club's present one fills in when it is 0. If
    // there is no club either, the id stays 0 and the corner is hidden.
    if (!emblemId && club) emblemId = club->emblem_id;
    Node* corner = mEmblemPi.node()->parent();  // has the rays, too, which are nothing without an emblem
    corner->SetActive(emblemId != 0);
    if (emblemId) mEmblemPi->SetInfo(emblemId);
    mRays->mColor = engine::kit::faded(engine::kit::kGold, .5f);

    // An empty record replaces a missing league, so the lines below need no null checks and its
    // rank of 0 turns the figures into dashes.
    auto league = season.league ? season.league : New<SSvTeamInfoLeagueResult>();
    mNameTtlVAl->PopulateData(T("ci_club_score_rslt_sec_name"), showLeague(*mLogoPi, league));

    int place = league->rank;  // 0 before the first match
    String rank = place ? T("ci_club_history_rank", LanguageExtentions::ConvertNumberToOrderFormat(place)) : String("-");
    mRankTtlVAl->PopulateData(T("ci_club_score_rslt_sec_rank"), rank);

    // Depends on the place, not on the number: a team in 5th place without a draw shows "0", one
    // without a place shows "-".
    auto count = [place](int number) { return place ? Format::text("{0}", number) : String("-"); };
    mWinsTtlVAl->PopulateData(T("ci_club_score_rslt_sec_wins"), count(league->win_num));
    mDrawsTtlVAl->PopulateData(T("ci_club_score_rslt_sec_draws"), count(league->draw_num));
    mLosesTtlVAl->PopulateData(T("ci_club_score_rslt_sec_loses"), count(league->lose_num));
    mPointsTtlVAl->PopulateData(T("ci_club_score_rslt_sec_pts"), count(league->point));

    // Only the podium is celebrated.
    constexpr int kLastOnPodium = 3;
    // The lower bound matters, because a place of 0 would otherwise pass as one of the first
    // three. Place 3 gets gold and rays, place 4 white figures and no rays.
    bool isOnPodium = place >= 1 && place <= kLastOnPodium;
    Color figures = isOnPodium ? palette::kGold : palette::kWhite;
    mRays->SetActive(isOnPodium);
    // Styled at each call, not in Dress(), as the colour follows the place. A panel that is filled
    // again with a lower place thus loses its gold.
    engine::kit::shout(mRankTtlVAl->mVal, 80, figures);
    engine::kit::say(mPointsTtlVAl->mVal, 60, figures);
}

void EventScoreSection::PopulateData(const Array<Ref<SSvTeamInfoCupResult>>& cups) {
    String cupsTitle = T("ci_club_score_evt_score_sec_name");
    mLabel->Show(cupsTitle, T("ci_club_score_evt_score_sec_rslt"), palette::kCream);

    // Goes over the slots, not the cups. With two cups, slots 0 and 1 show them and the rest are
    // written blank, which also clears what an earlier call left there. Cups beyond the last slot
    // aren't shown.
    for (int i = 0; i < mRecords.size(); ++i) {
        // Cups of the main career stand in the master data; those of the second one come with their words.
        auto cup = cups.get(i);
        // Null for a missing cup, for the second career and for a cup without a row; the branches
        // below tell these apart by `cup`.
        auto row = cup && GameMode::isMainCareer() ? ExtGetBase(cup) : nullptr;
        String name = "", result = "";
        if (row) {
            name = row->name;
            result = ExtToCupResultStr(cup->cup_result);
        } else if (cup) {
            name = cup->name;
            result = cup->result;
        }
        // The colour comes from the slot's index, so blank lines carry on the pattern of the list.
        mRecords[i]->Show(name, result, ColorDef::GetListColor(i));
    }
}

// ---- Looks

void TtlVal::Dress() {
    using namespace engine::kit;
    // The value stands above its title.
    put(column(node(), {}, 0), mVal, mTtl);
    // Equal growth from a width of 0 lets figures in one row share it evenly, whatever their
    // digits.
    room(node(), {.width = 0, .growX = 1});
    say(mVal, 60);
    say(mTtl, 22, kSoft, kCenter, kRegular);
}

void CupLine::Dress() {
    using namespace engine::kit;
    // White here, as Show() gives the plate the colour of its line.
    row(plate(node(), kWhite, 0), {.x = kMargin}, kGap);
    put(node(), mTtl, mVal);
    // Both halves grow alike from 0, so the columns of all lines stand exactly below each other.
    for (auto* label : {&mTtl, &mVal}) room(*label->node(), {.width = 0, .height = 38, .growX = 1});
    say(mTtl, 24, kInk, kLeft, kRegular);
    say(mVal, 24, kInk, kRight);
}

void EventScoreSection::Dress() {
    using namespace engine::kit;
    column(card(node()), {.x = kMargin, .y = 12}, 0, kLeft);
    put(node(), mTtlTxt, mLabel);
    say(mTtlTxt, 26, kInk, kLeft);
    sized(mTtlTxt, 400, 42);
    for (auto& line : mRecords) put(node(), line);
}

void ResultSection::Dress() {
    using namespace engine::kit;
    constexpr float kEmblem = 150, kLogo = 56;
    column(plate(node()), {.top = 16, .bottom = 14, .x = kMargin}, 6);
    room(node(), {.growX = 1, .growY = .5f});
    node().AddComponent<Mask>();  // keeps the light on the plate
    say(mTtlTxt, 26, kSoft);

    Node& outcome = row(box(node(), "Outcome"));
    // The rays are put before the emblem and share its box: Show() hides both at once by switching
    // off the emblem's parent. Another node between them would break that.
    Node& emblem = put(row(box(outcome, "Emblem")), mRays, mEmblemPi);
    Node& league = put(column(box(outcome, "League"), {}, 4, kCenter), mLogoPi, mNameTtlVAl);
    put(outcome, mRankTtlVAl);
    room(outcome, {.growX = 1, .growY = 1});
    // Emblem, league and rank each take a third, so a long league name doesn't push the rank
    // aside.
    for (Node* third : {&emblem, &league, mRankTtlVAl.node()}) room(*third, {.width = 0, .growX = 1});
    crest(mEmblemPi, kEmblem);
    room(*mEmblemPi.node(), {.width = kEmblem, .height = kEmblem, .growX = 1, .growY = 1});  // larger on a tall screen
    // Outside the layout, so that the rays' 1000 units don't widen the emblem's third; the mask
    // cuts off what passes the plate.
    pin(*mRays.node(), {.5f, .5f}, {1000, 1000}).GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);

    sized(mLogoPi, kLogo, kLogo);
    // Smaller than the 60 that TtlVal gives its values, since this one holds a name and not a
    // figure.
    mNameTtlVAl->mVal->SetStyle(text(28, kWhite, kCenter, kBold));
    put(row(box(node()), {.top = 16}), mWinsTtlVAl, mDrawsTtlVAl, mLosesTtlVAl, mPointsTtlVAl);
}

}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo
