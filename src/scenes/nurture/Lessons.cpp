#include "scenes/nurture/Lessons.h"

#include "api/HumanRsrc.h"
#include "api/MasterPlayer.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "model/ext/StarChallenge.h"
#include "model/open/Development.h"

namespace Palvo::Scenes::StarChallenge {

// A skill on offer may be named by its group.
static Ref<HttpRequest::Common::SSvPlayerSkillBase> skillOf(const Lesson& lesson) {
    auto skill = GetSkill(lesson->d_id);
    return skill ? skill : GetSkillByGroupIdAndLevel(lesson->d_id, lesson->lv);
}

void ShowNurtureData(const Lesson& lesson) {
    if (lesson->d_type == GameDef::EVENT_NURTURE_LEARN_TYPE_ABILITY) {
        auto window = New<AthleteDevAbilityDetails::Builder>();
        window->mAbilityId = lesson->d_id;
        return window->AddScene();
    }
    auto window = New<AthleteDevSkillDetails::Builder>();
    if (lesson->d_type == GameDef::EVENT_NURTURE_LEARN_TYPE_PASSIVE_SKILL) {
        window->mBuffData = GetBuffData(lesson);
    } else if (lesson->d_type == GameDef::EVENT_NURTURE_LEARN_TYPE_ACTIVE_SKILL) {
        window->mSkillBase = skillOf(lesson);
        window->mLearnData = lesson;
    }
    if (window->mSkillBase || window->mBuffData.mSkillBase) window->AddScene();
}

void ShowLesson(MultiIconAbility& icon, const Lesson& lesson, const Callback<>& click) {
    auto type = MultiIconAbility::TypeFromEventNatureType(lesson->d_type);
    auto skill = type == MultiIconAbility::IconType::Skill ? skillOf(lesson) : nullptr;
    Callback<> detail = unbound([lesson] { ShowNurtureData(lesson); });
    icon.Setup({type, skill ? skill->skill_id : lesson->d_id, lesson->lv, lesson->lv_max, click ? click : detail, detail});
}

const LessonTexts& TextsOf(int kind) {
    static constexpr LessonTexts kAbility = {
        "event_starchallenge_ability_get_event_list_title_characteristic",
        "event_starchallenge_ability_get_event_list_info_characteristic",
        "event_starchallenge_skill_obtain_title_get_characteristic",
        "event_starchallenge_skill_obtain_info_get_characteristic",
    };
    static constexpr LessonTexts kSkill = {
        "event_starchallenge_ability_get_event_list_title_skill",
        "event_starchallenge_ability_get_event_list_info_skill",
        "event_starchallenge_skill_obtain_title_get_skill",
        "event_starchallenge_skill_obtain_info_get_skill",
    };
    static constexpr LessonTexts kBuff = {
        "event_starchallenge_ability_get_event_list_title_ability",
        "event_starchallenge_ability_get_event_list_info_ability",
        "event_starchallenge_skill_obtain_title_get_ability",
        "event_starchallenge_skill_obtain_info_get_ability",
    };

    if (kind == GameDef::EVENT_NURTURE_LEARN_TYPE_ACTIVE_SKILL) return kSkill;
    return kind == GameDef::EVENT_NURTURE_LEARN_TYPE_PASSIVE_SKILL ? kBuff : kAbility;
}

PlayerDetailTop::StudyAbroadResult::Fresh BonusOf(const wire::Record& reply) {
    auto bonus = New<HumanRsrc::SSvLoandealExecResult>();
    copySameFields(reply, *bonus);
    return bonus;
}

void SpendView::Show(const String& question, const Lesson& lesson, int held, int cost, const String& notice) {
    mInfoTxt->SetText(question);
    mAbilityIcon->SetActive(bool(lesson));
    if (lesson) ShowLesson(*mAbilityIcon, lesson);
    mNoticeTxt->SetActive(!notice.empty());
    mNoticeTxt->SetText(notice);
    mPrice->SetCaptions(T("event_starchallenge_common_points_held"), T("event_starchallenge_common_points_needed"));
    mPrice->Set(GetPtString(held), GetPtString(cost, kIsCost));
}

}  // namespace Palvo::Scenes::StarChallenge
