/*
 * Turns the list replies for five kinds of competition into one common record, and draws that
 * record as a card. Each Describe overload finds the master row by the id in the reply, lets
 * describeRow fill what the kinds share, and then adds the rest, partly from the row and partly
 * from the reply. LeagueCell::Show copies such a record onto the widgets and settles whether the
 * card takes a tap, while Dress only builds the layout. The record itself isn't kept, so a change
 * in the data needs a new Describe and Show.
 */
#include "scenes/season/LeagueCell.h"

#include "api/MasterMatch.h"
#include "api/Match.h"
#include "api/MatchSpClub.h"
#include "api/MatchSpLoser.h"
#include "api/ZIzavCommon.h"
#include "api/ZIzavMatch.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ClWearData.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/ParamTexts.h"
#include "shell/match/MatchUtil.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::LeagueAndCupSelect {

using namespace HttpRequest;
using namespace engine::kit;
using Shared::MultiIcon2;

// ---- What there is to say. Without a row in the master data the card stays blank.

template <class Row>
static Ref<Row> orBlank(const Ref<Row>& row) {
    // The overloads dereference the result at once, so a failed lookup has to yield an object here
    // and not null.
    return row ? row : New<Row>();
}

// The logo and the first prize flag are arguments because each kind gets them from another place.
// isCup keeps its default of true, so a league has to go through addLeague as well.
template <class Row>
static Competition describeRow(const Row& row, const String& logo, bool areFirstPrizesGiven) {
    Competition made = {.name = row.name, .info = row.info, .logo = logo, .areFirstPrizesGiven = areFirstPrizesGiven};
    // The first entry holds the winner's prizes. Without one, winPrizes stays empty.
    if (auto forWinner = row.fin_prize_info_list.get(0)) made.winPrizes = forWinner->prize_list;
    return made;
}

// Needs a row type with these four fields. The cups don't call it, so their audience stays a dash,
// and so does their exp unless the overload sets it.
template <class Row>
static void addLeague(Competition& made, const Row& row) {
    made.isCup = false;
    made.grade = row.ave_grade;
    made.exp = LocalizedNumberFormat(row.gain_player_exp);
    made.audience = LocalizedNumberFormat(row.ave_supporter_num);
    made.matchPrizes = row.match_prize_list;
}

Competition Describe(const Match::SSvLeagueInfo& league) {
    auto row = orBlank(GetMatchLeague(league.league_id));
    Competition made = describeRow(*row, AddPngSuffix(row->emblem_name), league.is_gain_first_prize == 1);
    addLeague(made, *row);
    made.firstPrizes = row->first_top_prize_list;
    made.entrants = row->join_npc_team_list;
    // The flags run in opposite directions: here 0 means locked, while the ZIzavMatch league below
    // says the same with is_lock at 1.
    made.isLocked = league.is_unlock == 0;
    made.lockInfo = Shared::MatchUtil::GetLeagueUnlockText(row->unlock_list);
    return made;
}

// Nothing here sets isLocked, so such a cup is always open. Its entrants come from the reply,
// unlike those of the league above, which come from the row.
Competition Describe(const Match::SSvCupInfo& cup) {
    auto row = orBlank(GetMatchCup(cup.cup_id));
    Competition made = describeRow(*row, AddPngSuffix(row->emblem_name), cup.is_gain_first_prize == 1);
    made.grade = row->ave_grade;
    made.firstPrizes = row->first_top_prize_list;
    made.matchPrizes = row->match_prize_list;
    made.entrants = cup.join_npc_team_list;
    return made;
}

Competition Describe(const ZIzavMatch::SSvZMLeagueInfo& league) {
    auto row = orBlank(ZIzavGetMatchLeague(league.league_id));
    Competition made = describeRow(*row, AbName::Icon::DEvazad(league.league_id), league.is_gain_first_prize == 1);
    addLeague(made, *row);
    // The second career has plain prizes; the card shows the fuller records of the main one.
    made.firstPrizes = row->first_top_prize_list.map([](auto& prize) {
        // Show reads player, manager and prize through the inner record without a test, so that
        // record must exist even though only its prize is filled.
        auto cell = New<SSvPrizeDialogCellAll>();
        cell->prize = New<SSvPrizeDialogCell>();
        cell->prize->prize = prize;
        return cell;
    });
    made.entrants = league.join_npc_team_list;
    made.isLocked = league.is_lock == 1;
    made.lockInfo = league.lock_info;
    return made;
}

Competition Describe(const MatchSpClub::SSvMatchSpClubCupInfo& cup) {
    auto row = orBlank(BaseData::MatchSpClubCup().get(cup.sp_club_cup_id));
    Competition made = describeRow(*row, AbName::Icon::SpClub(cup.sp_club_cup_id), cup.is_gain_first_prize_fchamp == 1);
    made.grade = cup.ave_grade;
    if (row->gain_player_exp >= 1) made.exp = LocalizedNumberFormat(row->gain_player_exp);  // else the dash stays
    made.firstPrizes = row->first_top_prize_list;
    made.entrants = cup.join_npc_team_list;
    // lockInfo stays empty for this kind, so a locked card shows the lock sign without a text.
    made.isLocked = cup.is_enable_entry == 0;
    return made;
}

// Adds no first prizes and no lock. The logo takes no id, so it is the same for each of these
// cups.
Competition Describe(const MatchSpLoser::SSvMatchSpLoserCupInfo& cup) {
    auto row = orBlank(BaseData::MatchSpLoserCup().get(cup.sp_loser_cup_id));
    Competition made = describeRow(*row, AbName::Icon::SpLoser(), cup.is_gain_first_prize == 1);
    made.grade = cup.ave_grade;
    made.entrants = cup.join_npc_team_list;
    return made;
}

// ---- The card

void LeagueCell::Show(const Competition& shown, const Callback<>& onClick) {
    // The colour behind the emblem tells a cup from a league. The node must have its Image by now,
    // as the result isn't tested.
    mEmblemBase.node()->GetComponent<Image>()->SetColor(shown.isCup ? kSpecial : kDusk);
    LoadAsync(*mCupLeagueIconPi, shown.logo);
    mNameTxt->SetText(shown.name);
    mAveTeamPowerPi->SetText(T("league_select_grade", gradeMark(shown.grade)));

    mExpTxt->SetText(T("league_select_exp") + " " + shown.exp);
    mAudienceAvgTxt->SetText(T("league_select_audience_average") + " " + shown.audience);

    FillSlots(mPrizeIconBtnRootPi, shown.winPrizes, [](MultiIcon2& icon, SSvPrize& prize) { icon.SetUp(Ref<SSvPrize>(&prize)); });
    FillSlots(mFirstPrizeIconBtnRoot, shown.firstPrizes, [](MultiIcon2& icon, SSvPrizeDialogCellAll& cell) {
        // A first prize can be a thing, a player or a manager, so all three are handed on. Wear
        // data is built only if the cell has some, and is null otherwise.
        icon.SetUp({.mPrize = cell.prize->prize,
            .mPlayer = cell.prize->player,
            .mManager = cell.prize->headcoach,
            .mWearData = cell.wear.empty() ? nullptr : New<ClWearData>(cell.wear),
            .mIsWearTapDetail = true});
    });

    mFirstPrizeCover->SetActive(shown.areFirstPrizesGiven);

    node().GetComponent<Image>()->SetColor(shown.isLocked ? kLine : kWhite);
    mLockCover->SetActive(shown.isLocked);
    mLockTxt->SetText(shown.lockInfo);
    mLockTxt->SetActive(!shown.lockInfo.empty());
    // The arrow promises a tap, so it needs both an open competition and a callback. A card shown
    // without onClick has none even when it is open.
    mArrow->SetActive(!shown.isLocked && bool(onClick));
    // Assigned in both cases, so that a card shown again as locked doesn't keep the callback of
    // its earlier competition.
    EventListener::Get(node()).mOnClick = shown.isLocked ? Callback<>() : onClick;
}

// ---- Looks

void LeagueCell::Dress() {
    card(column(node(), {.x = 16, .y = 14}, 10, kCenter));
    Node& head = row(box(node()), {}, 16);
    Node& emblem = plate(row(*mEmblemBase.node()), kNavy);
    put(head, mEmblemBase);
    put(emblem, mCupLeagueIconPi);
    // The minimum keeps a long name from squeezing the emblem, and with growX at 0 the spare width
    // goes to the words beside it.
    room(emblem, {.width = 124, .height = 124, .minWidth = 124, .minHeight = 124, .growX = 0});
    sized(mCupLeagueIconPi, 104, 104);

    Node& words = put(column(box(head), {}, 4, kLeft), mNameTxt);
    room(words, {.width = 380, .growX = 1});
    say(mNameTxt, 34, kInk, kLeft);
    put(row(box(words), {}, 0, kLeft), mAveTeamPowerPi);
    say(mAveTeamPowerPi, 22, kWhite, kLeft);
    mAveTeamPowerPi->SetPlate(kDusk);

    put(row(box(words), {}, 18, kLeft), mExpTxt, mAudienceAvgTxt);
    for (auto* figure : {&mExpTxt, &mAudienceAvgTxt}) say(*figure, 21, kFaint, kLeft, kRegular);

    put(head, mArrow);
    paint(*mArrow.node(), kNothing, {.icon = "chevron-right", .iconShare = .7f, .iconColor = kAccent});
    sized(mArrow, 40, 40);

    Node& prizes = row(box(node()));
    // Both kinds of prizes get the same half. The line is returned so that the tick can be laid
    // over the first prizes alone.
    auto arrangePrizes = [&](auto& title, auto& icons) -> Node& {  // returns the line of icons
        Node& half = plate(column(box(prizes), {.top = 6, .bottom = 8, .x = 10}, 4), kPanel, 10);
        // put returns the container, so the size goes to the half and not to its title.
        room(put(half, title), {.width = 270, .height = 140, .growX = 1});
        say(title, 20, kFaint, kLeft);

        Node& line = row(box(half), {}, 6, kLeft);
        room(line, {.height = 92});
        for (auto& icon : icons) {
            put(line, icon);
            // Three icons of 92 with two gaps of 6 take 288.
            sized(icon, 92, 92);
        }
        return line;
    };

    arrangePrizes(mWinRewardTxt, mPrizeIconBtnRootPi);
    Node& firstPrizes = arrangePrizes(mWinReward_1stTxt, mFirstPrizeIconBtnRoot);

    // A tick lies over the icons of prizes that the user has got already.
    put(firstPrizes, mFirstPrizeCover);
    mFirstPrizeCover.node()->Fill();
    // Without this the row would give the cover a place of its own, as a fourth item beside the
    // three icons.
    mFirstPrizeCover.node()->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    Shape tick = {.radius = 10, .fill = faded(kPanel, .7f), .icon = "check", .iconShare = .8f, .iconColor = kGood};
    // Taps pass through the tick, so the details of a prize can still be opened after it has been
    // won.
    paint(*mFirstPrizeCover.node(), kWhite, tick).SetCatchesRays(false);

    // The lock lies over the prizes, which can still be made out.
    put(prizes, mLockCover);
    Node& lock = plate(row(*mLockCover.node(), {.x = 40, .y = 8}, 14), faded(kNavy, .85f), 10);
    // Covers the line of prizes only, so the name and the grade above stay clear. It too must
    // ignore the layout, or it would become a third column.
    lock.Fill();
    lock.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    lock.GetComponent<Image>()->SetCatchesRays(true);  // a tap on a prize doesn't open its details either
    Node& sign = box(lock);
    paint(sign, kWhite, {.fill = kNothing, .icon = "lock", .iconShare = .9f, .iconColor = kGold});
    room(sign, {.width = 36, .height = 36, .growX = 0});
    put(lock, mLockTxt);
    mLockTxt->SetStyle(text(22, kWhite, kLeft, kBold));
    room(*mLockTxt.node(), {.width = 400, .growX = 1});
}

}  // namespace Palvo::Scenes::LeagueAndCupSelect
