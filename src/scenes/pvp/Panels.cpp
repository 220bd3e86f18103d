/*
 * Fills and lays out the panels that show an arena or a championship: a banner with a countdown,
 * the user's standing, his battle points, and a table of results. Banner and standing have one
 * Show() for each of the two contests, which copies the server's record into the same elements.
 * Each therefore also sets the visibility of elements that only the other one uses. The end of a
 * countdown reaches the screen through the callback it has passed, and what a screen wants to look
 * different it must change after Show().
 */
#include "scenes/pvp/Panels.h"

#include "api/Championship.h"
#include "api/PvPArena.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/open/Championship.h"
#include "shell/Webview.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::MatchPvP {

using namespace engine::kit;

// ---- Sections of a championship

bool IsTournament(const SSvPvPCSInfo& championship) {
    return championship.section_type == TROVEX::Final || championship.section_type == TROVEX::Playoff;
}

// A remaining time of 0 or less counts as ended.
bool HasSectionEnded(const SSvPvPCSInfo& championship) { return Context::GetTimeEstimate(championship.section_fin_tm) < 1; }

// No record and a record with the id 0 both mean that there is no division.
bool HasDivision(const SSvPvPCSInfo& championship) { return championship.division_info && championship.division_info->id != 0; }

// When the time is up before a tournament's first round, the server's words stay, without a time.
static void startSectionTimer(Shared::CountDownTimer& timer, const SSvPvPCSInfo& championship, const Callback<>& ended) {
    bool hasOwnWords = IsTournament(championship) && championship.cur_round_idx == 0;
    String finished = hasOwnWords ? championship.remain_time_state : T("common_timer_finished");
    // Must come before the return below: that one only sets a text, which a countdown left from an
    // earlier call would write over.
    timer.AbortCountDown();
    // `ended` isn't called for a section that is over already. If it loads the data anew and shows
    // them here, calling it would start the same round again and again.
    if (HasSectionEnded(championship)) return timer.SetText(finished);
    // Takes the time of the end itself, while StartCountDown(), used for the arena, takes the time
    // that remains.
    timer.StartTimer(
        championship.section_fin_tm, T("common_timer_remain_generic", championship.remain_time_state), finished, ended);
}

// ---- The banner

void EventBanner::Show(const SSvPvPArenaInfo& arena, const Callback<>& ended) {
    LoadAsync(*mBannerImg, arena.event_id ? "banner_arena_02.png" : "banner_arena_01.png");
    // The lambda holds its own copy of the path, since the click comes long after this call and
    // `arena` is only a reference.
    mInfoBtnPi->onClick = unbound([path = arena.notice_url] { Webview::ShowNotice(path); });
    mSectionInfoTxt->SetActive(false);
    mLimitTimer->StartCountDown(Context::GetTimeEstimate(arena.arena_fin_tm),
        T("common_timer_remain_generic", T("pvp_top_arena_remain")), T("common_timer_finished"), ended);
}

void EventBanner::Show(const SSvPvPCSInfo& championship, const Callback<>& ended) {
    // The name may be empty. Then the picture is hidden and nothing is loaded, as ".png" alone
    // would name no picture.
    mBannerImg->SetActive(!championship.banner_img_name.empty());
    if (!championship.banner_img_name.empty()) LoadAsync(*mBannerImg, championship.banner_img_name + ".png");
    mInfoBtnPi->onClick = unbound([path = championship.notice_url] { Webview::ShowNotice(path); });
    mSectionInfoTxt->SetActive(!championship.section_state_msg.empty());
    mSectionInfoTxt->SetText(championship.section_state_msg);
    startSectionTimer(*mLimitTimer, championship, ended);
}

// ---- The user's standing

void Standing::SetRateIcon(bool isEvent) {
    // Needed because Show() for a championship switches the icon off.
    mRateIconImg->SetActive(true);
    mRateIconImg->SetColor(kNothing);
    mRateIconImg->SetShape({.icon = isEvent ? "trophy" : "star", .iconShare = .85f, .iconColor = isEvent ? kBonus : kGold});
}

// Call it after Show(): for a championship, that switches mRemainTxt on again. The same holds for
// SetLiftTitle().
void Standing::SetCaption(const String& caption) {
    mCaptionTxt->SetActive(true);
    mCaptionTxt->SetText(caption);
    mRemainTxt->SetActive(false);
}

void Standing::SetLiftTitle(const String& title) {
    mLiftTtlTxt->SetActive(true);
    mLiftTtlTxt->SetText(title);
    mRemainTxt->SetActive(false);
}

// Leaves mRemainTxt hidden. A screen with something to say there, as the arena's with its streak
// of wins, must switch it on after this call.
void Standing::Show(const SSvPvPArenaInfo& arena) {
    mDivisionIconPi->SetActive(true);
    mDivisionIconPi->LoadWithBase(arena.arena_division);
    mDivisionTxt->SetText(arena.arena_name);
    SetRateIcon(arena.event_id != 0);
    mRankTxt->SetText(T("pvp_common_arena_point", arena.arena_point));
    constexpr int kNoOutlook = 0;  // in an event, nobody goes up or down
    mLiftInfoPi->Show(arena.event_id ? kNoOutlook : arena.arena_status);
    mRemainTxt->SetActive(false);
}

void Standing::Show(const SSvPvPCSInfo& championship) {
    // While entries are open, a user may have his division before he has entered.
    bool showsDivision =
        championship.flag_entry == 1 || (championship.section_type == TROVEX::EntryPeriod && HasDivision(championship));
    // Can be null even for a user who has entered, if the server sent no division. The
    // championship's name then stands in for the division's.
    auto division = showsDivision ? championship.division_info : nullptr;
    mDivisionIconPi->SetActive(true);
    if (division) mDivisionIconPi->LoadWithBase(division);
    else mDivisionIconPi->SetBaseActive(true);  // the plate alone, without an icon
    mDivisionTxt->SetText(division ? division->name : championship.cs_name);
    mRateIconImg->SetActive(false);
    mLiftInfoPi->Show(championship.state_color_type, championship.own_state_msg);

    String none = T("pvp_common_none");
    int lostIn = championship.lose_section_type;  // 0 while the user hasn't been beaten
    // In the final, a user who is unbeaten or was beaten in the final itself has reached it and
    // sees the section's name alone. If he was beaten in an earlier section, the line with the
    // rank is used.
    bool hasReachedThisTournament = IsTournament(championship) && (lostIn == 0 || lostIn == championship.section_type);
    // A rank of 0 means that there is none yet.
    bool isRanked = championship.flag_entry && championship.cur_rank;
    String rank = isRanked ? Format::text("{0}", championship.cur_rank) : none;
    // A tournament has no ranks. Only who hasn't reached it is told that he has none.
    mRankTxt->SetText(
        hasReachedThisTournament ? championship.section_name : T("trovex_top_my_rank", championship.section_name, rank));

    // Matches remain only for a user who has entered, is unbeaten, and is in a running section
    // that isn't a tournament. For others the label stays, with the word for "none" behind it.
    bool plays = !IsTournament(championship) && !HasSectionEnded(championship) && championship.flag_entry && lostIn == 0;
    mRemainTxt->SetActive(true);
    mRemainTxt->SetText(T("trovex_top_lbl_remain_match") + "  " +
                        (plays ? T("arena_top_remain_match_num", championship.remain_match_num) : none));
}

// ---- Battle points

void BattlePoint::Show(const SSvPvPArenaInfo& arena, const Callback<>& onClickRecover, const Callback<>& refresh) {
    constexpr const char* kBlank = " ";  // keeps the timer's place
    // A negative maximum would give std::clamp() an upper limit below its lower one, which is
    // undefined.
    int most = std::max(arena.arena_en_max, 0);
    // 3 points of 5 give three golden bolts and two faint ones. 7 of 5 give five golden ones and
    // none faint, and the button for refilling is off.
    int lit = std::clamp(arena.arena_en, 0, most);
    mGaugeImgs->Set("bolt", {lit, kGold}, {most - lit, kFaint});
    mRecoverBtnPi->SetInteractable(lit < most);
    mRecoverBtnPi->onClick = onClickRecover;
    // Stopped in any case: with a full gauge no new countdown starts, and an old one would go on
    // writing into the label.
    mRecoveryTimer->AbortCountDown();
    mRecoveryTimer->SetText(kBlank);
    if (lit < most)
        mRecoveryTimer->StartCountDown(
            Context::GetTimeEstimate(arena.arena_en_reflesh_tm), T("common_timer_remain"), kBlank, refresh);
}

// ---- The score table

void MatchScoreTable::Show(const Array<int>& values) {
    // The order is that of `values`, which are matched by index alone. A change of kFields needs a
    // change here: missing titles would be null pointers.
    constexpr const char* kTitles[kFields] = {"ci_match_info_field_point", "ci_match_info_field_wins",
        "ci_match_info_field_draws", "ci_match_info_field_loses", "league_info_difference", "league_info_score"};
    for (int i = 0; i < kFields; ++i) {
        mTitleFieldTxts[i]->SetText(T(kTitles[i]));
        // Without values the titles stay, and each field says "none".
        mFieldTxts[i]->SetText(values ? Format::text("{0}", values.get(i)) : T("pvp_common_none"));
    }
}

// ---- Looks

constexpr float kDivisionIcon = 170, kLineHeight = 40;

void EventBanner::Dress() {
    column(plate(node()), {.bottom = 8}, 6);
    // The picture takes its width from the panel, not from its own size.
    room(*mBannerImg.node(), {.width = 0, .growX = 1});
    face(mInfoBtnPi, "info", 64);
    put(*mBannerImg.node(), mInfoBtnPi);
    dock(*mInfoBtnPi.node(), {1, 1}, {-10, -10}, {64, 64});
    say(mSectionInfoTxt, 26);
    say(mLimitTimer, 26, kGold);
}

// Cuts the picture down to its words, and puts those below it into one line.
void EventBanner::MakeLow() {
    // Belongs after Dress(), whose settings it replaces: the picture gets a fixed height, and the
    // two labels move from the column into a row of their own.
    constexpr float kPictureHeight = 160;
    mBannerImg->CutToPlace();
    room(*mBannerImg.node(), {.width = 0, .height = kPictureHeight, .growX = 1});

    Node& words = row(box(node()), {.x = kGap}, kMargin);
    put(words, mSectionInfoTxt, mLimitTimer);
}

void Standing::Dress() {
    row(plate(node()), {.x = kMargin, .y = kGap}, kMargin);
    sized(mDivisionIconPi, kDivisionIcon, kDivisionIcon);
    Node& words = column(box(node()), {}, 6, kCenter);
    room(words, {.width = 0, .growX = 1});
    put(words, mDivisionTxt, mCaptionTxt);

    Node& rank = row(box(words));
    put(rank, mRateIconImg, mRankTxt);
    Node& outlook = row(box(words));
    put(outlook, mLiftTtlTxt, mLiftInfoPi);
    // Added last, apart from the other labels, so that it comes below the two rows.
    put(words, mRemainTxt);

    sized(mRateIconImg, 52, 52);
    say(mDivisionTxt, 28, kSoft);
    say(mCaptionTxt, 24, kSoft, kCenter, kRegular);
    // Hidden until SetCaption() is called, as mLiftTtlTxt is until SetLiftTitle(). Neither Show()
    // touches them, so they stay visible from then on.
    hide(mCaptionTxt);
    say(mRankTxt, 48, kGold);
    say(mLiftTtlTxt, 24, kSoft, kRight, kRegular);
    hide(mLiftTtlTxt);
    say(mRemainTxt, 26);
}

void BattlePoint::Dress() {
    row(plate(node()), {.left = kMargin, .right = kGap, .y = kGap});
    say(mTitleTxt, 30, kGold);
    sized(mTitleTxt, 60, kLineHeight);
    sized(mGaugeImgs, 230, kLineHeight);
    say(mRecoveryTimer, 24, kSoft);
    // The timer takes the width that title, gauge and button leave, and its height is fixed, so a
    // blank text doesn't move the others.
    room(*mRecoveryTimer.node(), {.width = 0, .height = kLineHeight, .growX = 1});
    sized(mRecoverBtnPi, 170, 68);
}

void MatchScoreTable::Dress() {
    row(card(node()), {.x = kGap, .y = kGap}, 4);
    for (int i = 0; i < kFields; ++i) {
        Node& field = column(box(node()), {}, 2);
        put(field, mTitleFieldTxts[i], mFieldTxts[i]);
        // With no width of their own and equal shares, the columns are equally wide, whether a
        // field holds one digit or three.
        room(field, {.width = 0, .minWidth = 40, .growX = 1});
        say(mTitleFieldTxts[i], 22, kFaint);
        say(mFieldTxts[i], 38, kInk);
    }
}

}  // namespace Palvo::Scenes::MatchPvP
