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

static PlayStyleBuffData buffOf(int type, int value, int grade) {
    return {.mType = type, .mValue = value, .mRank = grade, .mShowLv = false};
}

bool StudyAbroadResult::IsEmpty(const Ref<SSvLoandealResult>& result) {
    return result->abi_id <= 0 && result->param_type_1() == 0 && result->param_type_2() == 0;
}

// Why nothing has been learnt there, and won't be now.
static String reasonOf(const Ref<SSvLoandealResult>& result, StudyAbroadResult::DispMode mode, bool isStoragePlayer) {
    bool isOpen = result->is_unlock() == 1;
    if (isOpen && !StudyAbroadResult::IsEmpty(result)) return "";
    if (isOpen && isStoragePlayer) return T("athlete_dev_top_storage_player_transfer_unavailable");
    if (mode == StudyAbroadResult::NotMyPlayer) return T("athlete_dev_top_opponent_transfer_unavailable");
    if (mode == StudyAbroadResult::MyPlayer_DevUnavailable) return T("athlete_dev_top_my_player_transfer_unavailable");
    if (!isOpen) return T("athlete_dev_top_need_awake_level", result->need_awake_level());
    bool isSecondCareer = mode != StudyAbroadResult::Unset && GameMode::Current() == GameMode::Mode::DEvazad;
    return T(isSecondCareer ? "athlete_dev_top_zizav_warn_txt" : "wear_common_effect_none");
}

void StudyAbroadResult::Show(const Ref<SSvLoandealResult>& result, DispMode mode, bool isStoragePlayer) {
    Fill(result->abi_id,
        {buffOf(result->param_type_1(), result->param_val_1(), result->param_grade_1()),
            buffOf(result->param_type_2(), result->param_val_2(), result->param_grade_2())},
        reasonOf(result, mode, isStoragePlayer));
}

void StudyAbroadResult::Show(const Ref<HumanRsrc::SSvLoandealExecResult>& result) {
    Fill(result->ability_id,
        {buffOf(result->param_type_1, result->param_val_1, result->param_grade_1),
            buffOf(result->param_type_2, result->param_val_2, result->param_grade_2)},
        "");
}

void StudyAbroadResult::Fill(int abilityId, std::initializer_list<PlayStyleBuffData> buffs, const String& cover) {
    mAbility->SetActive(cover.empty());
    mAbility->Set(abilityId);
    for (int i = 0; i < 2; ++i) {
        auto& buff = buffs.begin()[i];
        mPlayStyleBuffs[i]->SetActive(cover.empty() && buff.mType > 0);
        mPlayStyleBuffs[i]->Set(buff);
    }
    mCoverText->SetText(cover);
    mStudyAbroadBtn->SetActive(false);
}

void StudyAbroadResult::SetButton(const String& label, const Callback<>& click) {
    mStudyAbroadBtn->SetActive(true);
    mStudyAbroadBtn->SetText(label);
    mStudyAbroadBtn->onClick = click;
}

}  // namespace Palvo::Scenes::PlayerDetailTop
