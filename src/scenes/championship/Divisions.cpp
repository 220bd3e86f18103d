/*
 * Fills the parts from which the championship's windows build up a division and a squad's standing
 * against its limits. DivisionCell wraps a DivisionInfo and adds prizes, a remark and a click,
 * while SquadLimits shows either a radar or a list of rules. The Dress methods set the layout and
 * what is hidden at first, and the Show methods then turn on what a window needs.
 */
#include "scenes/championship/Divisions.h"

#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::MatchPvP::TROVEX {

using namespace engine::kit;

// Without a division the whole panel disappears, so callers may pass null. The title of the limits
// is left alone here: Dress hides it and DivisionCell::Show brings it back.
void DivisionInfo::Set(const Ref<SSvPvPCSDivisionInfo>& division) {
    SetActive(bool(division));
    if (!division) return;
    mDivisionIcon->LoadWithBase(division);
    mDivisionTxt->SetText(division->name);
    mLimitValTxt->SetText(division->limit_msg);
}

void ShowPrizes(const engine::Element<Shared::MultiIcon2[4]>& icons, const Array<Ref<SSvPrize>>& prizes) {
    FillSlots(icons, prizes, unbound([](Shared::MultiIcon2& icon, SSvPrize& prize) { icon.SetUp(Ref<SSvPrize>(&prize)); }));
}

void DivisionCell::Show(const Shown& shown) {
    mOnClick = shown.onClick;
    mDivisionInfo->Set(shown.division);
    mDivisionInfo->mLimitTtlTxt->SetActive(true);
    mDivisionInfo->mLimitTtlTxt->SetText(shown.limitTitle);
    mRewardTxt->SetActive(shown.showsPrizes);
    // The icons follow `prizes` alone, since showsPrizes only switches the caption. A cell that
    // should tell of no prizes needs an empty list as well.
    ShowPrizes(mRewardIcons, shown.prizes);
    mLimitCntTxt->SetText(shown.remark);
    mEntryMarkTxt->ShowRare(T("pvp_event_watch_division_entry_mark"));  // a golden note
    mEntryMarkTxt->SetActive(shown.isEntered);
}

void DivisionCell::OnPointerClick(PointerEvent&) {
    Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);
    mOnClick();
}

void ShowTimeLeft(Shared::CountDownTimer& timer, const SSvPvPCSInfo& championship) {
    String form = T("common_timer_remain_generic", championship.remain_time_state);
    timer.StartTimer(championship.section_fin_tm, form, T("common_timer_finished"));
}

// The radar is switched on again when a graph is there, so this can be called repeatedly with
// changing squads.
void SquadLimits::ShowRadar(const SquadValue& squad) {
    bool hasRadar = bool(squad.mEvaluateGraph);
    mEvalRaderPi->SetActive(hasRadar);
    if (!hasRadar) return;
    EvaluateGraph evaluation(squad.mEvaluateGraph, squad.mRaisedAxes);
    mEvalRaderPi->SetupTeam(evaluation, squad.mTeamPower, squad.mGraphType);
}

void SquadLimits::Show(bool isExtend, const SquadValue& squad, const Ref<SSvPvPCSLimitOverInfo>& limits) {
    mEvalTxt->SetActive(!isExtend);
    mEvalRaderPi->SetActive(!isExtend);
    if (!isExtend) ShowRadar(squad);

    // Null limits leave the notice as it was. In the main championship only the notice is taken
    // from them, and detail_list is listed only for the extended one.
    if (!limits) return;
    mNoticeTxt->SetText(limits->msg);
    if (!isExtend) return;
    for (auto& limit : limits->detail_list) {
        LimitInfoCell& cell = *mCellTemp.Clone();
        cell.mLblTxt->SetText(limit->title);
        cell.mValTxt->SetText(limit->value);
    }

    // The limits have been added below the notice, which belongs at the end.
    Node& notice = *mNoticeTxt.node();
    // Sibling indices start at 0, so among eight children the last place is 7. This has to come
    // after the loop, as each clone raises the count.
    notice.SetSiblingIndex(notice.parent()->childCount() - 1);
}

SquadValue SquadOf(const SSvPvPCSInfo& championship) {
    // The values go in by position, so their order must match that of SquadValue.
    return {championship.cur_team_evaluation, championship.cur_team_power, championship.flag_graph_change};
}

// ---- Looks

void DivisionInfo::Dress() {
    row(plate(node(), kNavy), {.x = kGap, .y = 6}, kMargin);
    sized(mDivisionIcon, 104, 104);
    Node& words = column(box(node()), {}, 4, kLeft);
    room(words, {.width = 0, .growX = 1});
    put(words, mDivisionTxt);
    say(mDivisionTxt, 32, kWhite, kLeft);

    // The title stands beside the first line of the limits.
    Node& limits = row(box(words));
    room(limits, {.width = 0, .growX = 1});
    put(limits, mLimitTtlTxt, mLimitValTxt);
    mLimitTtlTxt->SetStyle(text(22, kSoft, TextAlign::UpperLeft));
    // The title takes the full height of the row and is aligned to the top, so it stays at the
    // first line when the limits run over several.
    room(*mLimitTtlTxt.node(), {.growY = 1});
    hide(mLimitTtlTxt);
    mLimitValTxt->SetStyle(text(22, kSoft, kLeft));
    room(*mLimitValTxt.node(), {.width = 0, .growX = 1});
}

void DivisionCell::Dress() {
    paint(node(), kPanel, {.radius = kRound});
    column(node(), {.x = 8, .y = 8});

    Node& below = row(box(node()), {.x = 8}, 8, kLeft);
    put(below, mRewardTxt);
    for (auto& icon : mRewardIcons) {
        put(below, icon);
        sized(icon, 76, 76);
    }
    put(below, mLimitCntTxt, mEntryMarkTxt);
    say(mEntryMarkTxt, 22, kInk);
    say(mRewardTxt, 22, kFaint, kLeft);
    mLimitCntTxt->SetStyle(text(20, kInk, kRight));
    // The remark takes the width that the caption, the icons and the mark leave, which pushes the
    // mark to the right edge.
    room(*mLimitCntTxt.node(), {.width = 0, .growX = 1});
}

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
