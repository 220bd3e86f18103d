/*
 * Turns a Lesson into what the screens show and send. Its d_type leads to a row of kKinds, which
 * holds the text keys and the calls for that kind, so that screens can treat abilities, skills and
 * buffs alike. Its d_id leads to the icon and the detail window, for a skill by way of skillOf().
 * The remaining helpers show prices, cover cards and copy replies of different types into one
 * common record.
 */
#include "scenes/nurture/Lessons.h"

#include "api/ColorDef.h"
#include "api/HumanRsrc.h"
#include "api/MasterPlayer.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "model/ext/StarChallenge.h"
#include "model/open/Development.h"

namespace Palvo::Scenes::StarChallenge {

// A skill on offer may be named by its group.
static Ref<HttpRequest::Common::SSvPlayerSkillBase> skillOf(const Lesson& lesson) {
    // The id is first read as that of a skill. Only if that finds nothing is it read as a group,
    // in which lv picks the skill. Both can fail, so callers must expect null.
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
    // If the type is unknown or the skill or buff isn't found, neither field is set and no window
    // opens.
    if (window->mSkillBase || window->mBuffData.mSkillBase) window->AddScene();
}

static MultiIconAbility::Argument iconOf(const Lesson& lesson) {
    auto type = MultiIconAbility::TypeFromEventNatureType(lesson->d_type);
    auto skill = type == MultiIconAbility::IconType::Skill ? skillOf(lesson) : nullptr;
    // The icon needs the id of the skill itself, while d_id may be that of a group. Other kinds,
    // and skills that aren't found, keep d_id.
    return {type, skill ? skill->skill_id : lesson->d_id, lesson->lv, lesson->lv_max};
}

void ShowLesson(MultiIconAbility& icon, const Lesson& lesson, const Callback<>& click) {
    auto shown = iconOf(lesson);
    // The callback holds the lesson by value, as it can run long after the caller's reference is
    // gone.
    shown.mOnLongPress = unbound([lesson] { ShowNurtureData(lesson); });
    // Must follow the line above, since a tap without its own callback takes over the one for the
    // long press.
    shown.mOnClick = click ? click : shown.mOnLongPress;
    icon.Setup(shown);
}

void ShowLessonOnly(MultiIconAbility& icon, const Lesson& lesson) { icon.Setup(iconOf(lesson)); }

// ---- The kinds

template <class Request, class... Fields>
static LessonKind::Request request(Fields... fields) {
    // Gives the calls one return type, so that they fit the function pointers of LessonKind. The
    // parameters are deduced from the pointer: none for askForOffers, two ints for take.
    return Request::Create(fields...);
}

// Only skills have slots of two categories. The calls for all other lessons name none.
template <class Request>
static LessonKind::Request overwrite(int, int slot, int skip) {
    return Request::Create(slot, skip);
}
// Has the same signature as overwrite(), but passes the category on, so that the server can tell
// apart slots with the same index.
static LessonKind::Request overwriteSkill(int category, int slot, int skip) {
    return EventNurtureCellActiveSkillOverwriteExecRequest::Create({.category = category, .slot_idx = slot, .skip = skip});
}

// One row for each EVENT_NURTURE_LEARN_TYPE, from 1 on: abilities, skills and buffs. In the keys of their texts, an ability is a
// "characteristic", and a buff an "ability".
constexpr LessonKind kKinds[] = {
    {
        .listTitle = "event_starchallenge_ability_get_event_list_title_characteristic",
        .listInfo = "event_starchallenge_ability_get_event_list_info_characteristic",
        .learntTitle = "event_starchallenge_skill_obtain_title_get_characteristic",
        .learntInfo = "event_starchallenge_skill_obtain_info_get_characteristic",
        .askForOffers = request<EventNurtureCellAbilityGetSelectRequest>,
        .take = request<EventNurtureCellAbilityGetExecRequest>,
        .askForPending = request<EventNurtureCellAbilityOverwriteSelectRequest>,
        .overwrite = overwrite<EventNurtureCellAbilityOverwriteExecRequest>,
    },
    {
        .listTitle = "event_starchallenge_ability_get_event_list_title_skill",
        .listInfo = "event_starchallenge_ability_get_event_list_info_skill",
        .learntTitle = "event_starchallenge_skill_obtain_title_get_skill",
        .learntInfo = "event_starchallenge_skill_obtain_info_get_skill",
        .askForOffers = request<EventNurtureCellActiveSkillGetSelectRequest>,
        .take = request<EventNurtureCellActiveSkillGetExecRequest>,
        .askForPending = request<EventNurtureCellActiveSkillOverwriteSelectRequest>,
        .overwrite = overwriteSkill,
    },
    {
        .listTitle = "event_starchallenge_ability_get_event_list_title_ability",
        .listInfo = "event_starchallenge_ability_get_event_list_info_ability",
        .learntTitle = "event_starchallenge_skill_obtain_title_get_ability",
        .learntInfo = "event_starchallenge_skill_obtain_info_get_ability",
        .askForOffers = request<EventNurtureCellPassiveSkillGetSelectRequest>,
        .take = request<EventNurtureCellPassiveSkillGetExecRequest>,
        .askForPending = request<EventNurtureCellPassiveSkillOverwriteSelectRequest>,
        .overwrite = overwrite<EventNurtureCellPassiveSkillOverwriteExecRequest>,
    },
};

// An unknown type counts as the first one.
const LessonKind& KindOf(int type) {
    // Types count from 1 and rows from 0: type 3 gives kKinds[2], while 0 or 4 is out of range and
    // gives kKinds[0].
    bool isKnown = type >= 1 && type <= int(std::size(kKinds));
    return kKinds[isKnown ? type - 1 : 0];
}

// The list has another name in the replies of each kind. The record that they are copied into has all three.
Array<Lesson> SlotsIn(const wire::Record& reply) {
    // Fields are matched by name, so the list of the reply lands in the field of its own kind and
    // the other two stay unset. If the reply has none of them, the unset ability list is returned.
    EventNurtureCellNormalMatchLearnSelectResponse all;
    copySameFields(reply, all);
    if (all.overwrite_activeskill_list) return all.overwrite_activeskill_list;
    return all.overwrite_passiveskill_list ? all.overwrite_passiveskill_list : all.overwrite_ability_list;
}

// The caller decides whether the points suffice. The flag both colours the price, white or red,
// and goes on to the button.
void ShowPrice(Shared::PricedButton& button, int points, bool canPay) {
    Color color = canPay ? ColorDef::TextColor_White : ColorDef::TextColor_Red;
    button.SetPrice(ColorExt::color(GetPtString(points, kIsCost), color), canPay);
}

void LayCover(const engine::ElementBase& cover) {
    using namespace engine::kit;
    Node& node = *cover.node();
    // Keeps the layout of the card from giving the cover a place of its own, so that Fill() can
    // stretch it over the whole card.
    node.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    node.Fill();
    // The cover lets taps through, so the card beneath still receives them.
    paint(node, faded(kNight, .3f), {.radius = kRound}).SetCatchesRays(false);
}

// Works for any reply, since only fields of the same name are copied; the others keep the values
// of a new record.
PlayerDetailTop::StudyAbroadResult::Fresh BonusOf(const wire::Record& reply) {
    auto bonus = New<HumanRsrc::SSvLoandealExecResult>();
    copySameFields(reply, *bonus);
    return bonus;
}

// A null lesson hides the icon, and an empty notice hides its label. The buttons get no handlers
// here, so the screen that uses the view has to set them.
void SpendView::Show(const String& question, const Lesson& lesson, int held, int cost, const String& notice) {
    mInfoTxt->SetText(question);
    mAbilityIcon->SetActive(bool(lesson));
    if (lesson) ShowLessonOnly(*mAbilityIcon, lesson);
    mNoticeTxt->SetActive(!notice.empty());
    mNoticeTxt->SetText(notice);
    mPrice->SetCaptions(T("event_starchallenge_common_points_held"), T("event_starchallenge_common_points_needed"));
    mPrice->Set(GetPtString(held), GetPtString(cost, kIsCost));
}

}  // namespace Palvo::Scenes::StarChallenge
