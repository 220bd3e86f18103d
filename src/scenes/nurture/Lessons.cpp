#include "scenes/nurture/Lessons.h"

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

const char* WordOfKind(int kind) {
    if (kind == GameDef::EVENT_NURTURE_LEARN_TYPE_ACTIVE_SKILL) return "skill";
    return kind == GameDef::EVENT_NURTURE_LEARN_TYPE_PASSIVE_SKILL ? "ability" : "characteristic";
}

void SpendView::Show(const String& question, const Lesson& lesson, int held, int cost, const String& notice) {
    mInfoTxt->SetText(question);
    mAbilityIcon->SetActive(bool(lesson));
    if (lesson) ShowLesson(*mAbilityIcon, lesson);
    mPosPtValue->SetText(GetPtString(held));
    mNeedPtValue->SetText(GetPtString(cost, true));
    mNoticeTxt->SetActive(!notice.empty());
    mNoticeTxt->SetText(notice);
}

}  // namespace Palvo::Scenes::StarChallenge
