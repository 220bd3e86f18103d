/*
 * Fills the cup event's panel from the match's model, and ties its buttons to the callbacks that
 * the caller passes along with the deck's index.
 */
#include "scenes/pvp/EventCCTInfo.h"

#include "api/EventPvpCup.h"
#include "model/ext/Numbers.h"
#include "model/features/MatchModels.h"

namespace Palvo::Scenes::PvPMatchTop {

void EventCCTInfo::Show(const MatchTopModel& match, const Builder& builder) {
    // A deck without an entry has a bonus of 0.
    auto* bonus = match.cctBonusRates.find([&](auto& one) { return one->deck_idx == builder.mDeckIdx; });
    mBonusTxt->SetText(T("event_cct_common_bonus_pt", bonus ? (*bonus)->rate : 0));
    mScoreTxt->SetActive(bool(match.firstLegGoal));
    if (auto& leg = match.firstLegGoal) {
        // The home side's goals go first: 2 own goals and 1 against are passed as 2, 1 if
        // isOwnHome is 1, otherwise as 1, 2.
        auto [home, away] = match.isOwnHome == 1 ? std::pair(leg->own, leg->opponent) : std::pair(leg->opponent, leg->own);
        mScoreTxt->SetText(T("event_cct_match_first_leg") + "  " + T("league_result_game_score", home, away));
    }

    mTpInfo->Show(match.cctResource, builder.mOnClickRecover, builder.mChangeTimer);

    String cost = "  " + LocalizedNumberFormat4Cost(match.cctResource->need_sche_en);
    mStartMatchBtn->SetText(T("league_top_match") + cost);
    mStartMatchBtn->onClick = builder.mOnClickStartMatch;
    mStartMatchAutoBtn->SetText(T("event_cct_auto_btn") + cost);
    // Without auto_info the button is locked too, just with no message.
    if (match.auto_info && match.auto_info->enable_auto == 1) mStartMatchAutoBtn->Open(builder.mOnClickStartAutoMatch);
    else mStartMatchAutoBtn->Lock(match.auto_info ? match.auto_info->disabled_msg : String(""));
}

}  // namespace Palvo::Scenes::PvPMatchTop
