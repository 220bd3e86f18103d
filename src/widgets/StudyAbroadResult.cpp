/*
 * Shows one slot for training abroad in one of two states: filled with an ability and two buffs,
 * or covered by a short text. Every way of showing it goes through Cover(), which sets the title
 * and hides all the rest, so nothing remains from the slot shown before. Fill() then uncovers the
 * results, and Offer() may bring back the button. Offer() therefore has to come after the other
 * two.
 */
#include "widgets/StudyAbroadResult.h"

#include "api/ByMode.h"
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "engine/T.h"
#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"
#include "model/ClManagerData.h"

WIDGET(Palvo::Scenes::PlayerDetailTop::StudyAbroadResult)

namespace Palvo::Scenes::PlayerDetailTop {

using namespace HttpRequest;

// The results carry no level, so the buff is marked to go without one.
static PlayStyleBuffData buffOf(int type, int value, int grade) {
    return {.mType = type, .mValue = value, .mRank = grade, .mShowLv = false};
}

// One part is enough to make a result count: an ability without buffs isn't empty, nor is a single
// buff without an ability.
bool StudyAbroadResult::IsEmpty(const Ref<SSvLoandealResult>& result) {
    return result->abi_id <= 0 && result->param_type_1() == 0 && result->param_type_2() == 0;
}

static bool isOpen(const StudyAbroadResult::Argument& slot) { return slot.mLoandealResult->is_unlock() == 1; }

// The development screens of the second career send nobody abroad.
static bool isInSecondCareerDev(const StudyAbroadResult::Argument& slot) {
    return slot.mIsFromDevScene && !GameMode::isMainCareer();
}

static bool canGoAbroad(const StudyAbroadResult::Argument& slot) { return isOpen(slot) && !isInSecondCareerDev(slot); }

// Why nothing can be learnt in this slot now; "" when it can, or when the screen doesn't tell why.
static String reasonOf(const StudyAbroadResult::Argument& slot) {
    // An open slot that has no click callback falls through to the checks below, where the display
    // mode may still give a reason.
    if (canGoAbroad(slot)) {
        if (slot.mIsStoragePlayer) return T("athlete_dev_top_storage_player_transfer_unavailable");
        if (slot.mBtnStudyAbroadClick) return "";
    }
    // Whose player it is comes before the lock: for an opponent's closed slot, the text names the
    // opponent and not the missing level.
    if (slot.mDispMode == StudyAbroadResult::NotMyPlayer) return T("athlete_dev_top_opponent_transfer_unavailable");
    if (slot.mDispMode == StudyAbroadResult::MyPlayer_DevUnavailable) return T("athlete_dev_top_my_player_transfer_unavailable");
    if (!isOpen(slot)) return T("athlete_dev_top_need_awake_level", slot.mLoandealResult->need_awake_level());
    return isInSecondCareerDev(slot) ? T("athlete_dev_top_zizav_warn_txt") : String("");
}

void StudyAbroadResult::Show(const Argument& slot, bool isStarChallenge) {
    auto& result = slot.mLoandealResult;
    if (!result) return Cover(slot.title, "");
    // What has been learnt is shown before any reason is looked for, so it also appears for
    // opponents, stored players and the second career.
    if (isOpen(slot) && !IsEmpty(result)) return Fill(slot.title, result);
    Cover(slot.title, isStarChallenge ? String("") : reasonOf(slot));

    // The star challenge hides the reasons but not this button. The conditions match the case in
    // which reasonOf() finds nothing to tell, so no reason is lost when the text is emptied.
    bool hasButton = canGoAbroad(slot) && !slot.mIsStoragePlayer && slot.mBtnStudyAbroadClick;
    if (!hasButton) return;
    mCoverText->SetText("");  // Cover has written "-" where the button comes
    Offer(T("athlete_dev_top_study_abroad_btn"), slot.mBtnStudyAbroadClick);
}

void StudyAbroadResult::Show(const Fresh& result, const String& title, bool isStarChallenge) {
    if (!result) {
        String unknownLevel = "";  // the text does without its number
        return Cover(title, isStarChallenge ? String("") : T("athlete_dev_top_need_awake_level", unknownLevel));
    }
    Fill(title, result->ability_id,
        {buffOf(result->param_type_1, result->param_val_1, result->param_grade_1),
            buffOf(result->param_type_2, result->param_val_2, result->param_grade_2)});
}

void StudyAbroadResult::Show_StudyAbroadResult(const Fresh& result, const String& title, const Callback<>& discard) {
    if (!result) return Cover(title, "");
    Show(result, title);
    // Has to follow Show(), which hides the button by way of Cover().
    Offer(T("transfer_training_overwrite_discard"), discard);
}

void StudyAbroadResult::Show_OverwriteResult(
    const Stored& result, const String& title, int slotNum, const Callback<int>& discard) {
    if (!result) return Cover(title, "");
    Fill(title, result);
    // The check is needed because the wrapped lambda always counts as a callback: without it,
    // Offer() would show a button that calls an empty `discard`.
    if (discard) Offer(T("transfer_training_overwrite_discard"), unbound([discard, slotNum] { discard(slotNum); }));
}

// `result` may be null only in the star challenge, since the level is read from it in the other
// case.
void StudyAbroadResult::Show_OverwriteLockView(const String& title, const Stored& result, bool isStarChallenge) {
    Cover(title, isStarChallenge ? String("") : T("athlete_dev_top_need_awake_level", result->need_awake_level()));
}

void StudyAbroadResult::Fill(const String& title, const Stored& result) {
    Fill(title, result->abi_id,
        {buffOf(result->param_type_1(), result->param_val_1(), result->param_grade_1()),
            buffOf(result->param_type_2(), result->param_val_2(), result->param_grade_2())});
}

// `buffs` must hold at least as many entries as mPlayStyleBuffs, which is two, because the loop
// reads them by index without a check. Both callers pass exactly two.
void StudyAbroadResult::Fill(const String& title, int abilityId, std::initializer_list<PlayStyleBuffData> buffs) {
    Cover(title, "");
    mCoverText->SetText("");  // Cover has written "-"
    mAbility->SetActive(true);
    mAbility->Set(abilityId);
    for (int i = 0; i < mPlayStyleBuffs.size(); ++i) {
        auto& buff = buffs.begin()[i];
        mPlayStyleBuffs[i]->SetActive(true);
        // A type of 0 means that this buff wasn't gained. Its line stays in sight and says so,
        // rather than leaving a gap.
        if (buff.mType > 0) mPlayStyleBuffs[i]->Set(buff);
        else mPlayStyleBuffs[i]->SetNone();
    }
}

// The common starting point for both states. An empty reason becomes "-", so callers that want no
// text at all must clear it afterwards.
void StudyAbroadResult::Cover(const String& title, const String& reason) {
    mStudyAbroadTitleText->SetText(title);
    mAbility->SetActive(false);
    for (auto& buff : mPlayStyleBuffs) buff->SetActive(false);
    mCoverText->SetText(reason.empty() ? String("-") : reason);
    mStudyAbroadBtn->SetActive(false);
}

void StudyAbroadResult::Offer(const String& label, const Callback<>& click) {
    mStudyAbroadBtn->SetActive(bool(click));
    mStudyAbroadBtn->SetText(label);
    mStudyAbroadBtn->onClick = click;
}

}  // namespace Palvo::Scenes::PlayerDetailTop
