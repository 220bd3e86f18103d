// Samples: what each screen of a player's training needs to be opened on its own.
#include "model/open/Inheritance.h"

#include "api/Grow.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/T.h"
#include "model/ext/Lookups.h"
#include "model/features/AthleteDevModel.h"
#include "model/open/Nickname.h"
#include "model/open/Training.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace HttpRequest::Grow;
using namespace Scenes;
namespace Nickname = AthleteDevelopment::Nickname;

// One of the best: he has skills, a slot to inherit to, and a head coach to become.
static PlayerRef star() {
    auto players = squad();
    // find gives null if nobody has an hc_id above 0. The first player is used then, which needs a
    // squad that is not empty.
    auto* found = players.find([](auto& one) { return one->hc_id > 0; });
    return found ? *found : players[0];
}

static Ref<AthleteDevModel> model() {
    // The request asks for the player's detail as well, because the model below is built on the
    // record in this reply and not on the one that star() returned.
    auto menu = fetch(TeamPlayerGrowMenuRequest::Create({.uniq_id = star()->uniq_id, .is_need_player_detail = 1}));
    constexpr bool kHasChanges = true;
    return New<AthleteDevModel>(menu->player_detail, UniformSettingGroup(menu->uniform), menu, !kHasChanges);
}

static Ref<Inheritance> inheritance() {
    // Each call wraps a newly built model, so samples that change their inheritance do not disturb
    // one another.
    auto made = New<Inheritance>();
    made->mModel = model();
    return made;
}

// Another player, who passes a skill on to the star.
static PlayerRef giver() { return squad().last(); }

static void fillLesson(AthleteDevSkillLearning::Lesson& lesson) {
    // This assignment replaces the whole lesson, so m_index can only be set after it, and the next
    // line also needs the model that is put in here.
    lesson = {AthleteDevSkillLearning::SkillType::Buff, AthleteDevSkillLearning::ActType::LvUP, model()};
    // With four entries in BuffWorks the index is 3, the last one. The list must have at least one
    // entry.
    lesson.m_index = lesson.m_model->BuffWorks.size() - 1;  // the first one may not be learnt yet
}

static void fillQuestion(SkillConfirmDialog::Question& question) {
    question.mPlayerDetail = star();
    // The skill is read from the record just stored, so the question always names a skill that
    // this player has. His ps_skls must not be empty.
    question.mSkillID = question.mPlayerDetail->ps_skls[0]->cur_skill_id();
}

static void fillTrainer(Nickname::TrainerDetail::Builder& builder) {
    // The whole reply stays in the builder, and the trainer is the first entry of that same reply,
    // so the two agree.
    builder.mResponseCache = fetch(TeamPlayerSynonymMenuRequest::Create(star()->uniq_id));
    builder.mTrainerInfo = builder.mResponseCache->synonym_list[0];
}

SAMPLE(AthleteDevelopmentTop2pt2::AthleteDevBuilder) {
    // Has to come first: the detail and the uniforms below are read back through the builder's
    // mModel, so all three belong to one player.
    builder.SetModel(model());
    builder.mPlayerDetail = builder.mModel->Data->player_detail;
    builder.mUniformSettingGroup = builder.mModel->mUniformSettingGroup;
    builder.mPlayerDetailList = squad();
}

SAMPLE(AthleteDevAbilityDetails::Builder) { builder.mManagerData = New<ClManagerData>(star()->hc_id, nullptr); }

SAMPLE(AthleteDevEssenceAbilityDetails::Builder) {
    constexpr int kEssence = 31;
    // The manager and the essence are chosen as a pair. Whoever changes one has to change the
    // other to match.
    builder.mManagerId = 110;  // a manager who has it
    builder.mManagerAbility = GetManagerAbilityBaseFromId(kEssence);
}

SAMPLE(AthleteDevSkillDetails::Builder) {
    builder.mSkill = star()->ps_skls[0];
    // The skill of the player holds his own state, and the base is looked up by its current id, so
    // both describe the same skill.
    builder.mSkillBase = GetSkill(builder.mSkill->cur_skill_id());
}

SAMPLE(AthleteDevSkillLearning::Builder) { fillLesson(builder); }
SAMPLE(AthleteDevSkillLearningConfirmDialog::Builder) { fillLesson(builder); }
SAMPLE(AthleteDevAwakening::Builder) { builder.mModel = model(); }

SAMPLE(AthleteDevResult::AwakeBuilder) {
    builder.mDetailBefore = star();
    // Were both fields to hold one record, the increment below would show in the state before as
    // well. With separate ones, an aw_lv of 1 stays 1 there and becomes 2 here.
    builder.mDetail = star();  // a second record of him, which alone changes
    ++builder.mDetail->aw_lv;
    builder.mAwakeInfo = model()->Data->awake_info;
}

SAMPLE(AthleteDevManagerEvolution::Confirm::Builder) { builder.mModel = model(); }
SAMPLE(AthleteDevManagerEvolution::Result::Builder) { builder.mPlayerDetail = star(); }

// ---- Inheritance

SAMPLE(AthleteDevSkillInheritance_v20::Builder) { builder.mInheritance = inheritance(); }

SAMPLE(AthleteDevSkillInheritance::Builder) {
    builder.mInheritance = inheritance();
    // The inheritance is built around the star, while the skill comes from the giver, so the
    // screen gets both sides of the transfer.
    builder.mSkillId = giver()->ps_skls[0]->cur_skill_id();
}

SAMPLE(AthleteDevSkillInheritanceSelection::Builder) {
    builder.mInheritance = inheritance();
    builder.mInheritorDetail = giver();
}

SAMPLE(AthleteDevSkillPossession::Builder) { builder.mDetail = star(); }

SAMPLE(SkillConfirmDialog::Builder) {
    fillQuestion(builder);
    builder.mModel = model();
}

SAMPLE(SkillLevelUpConfirmDialog::Builder) { fillQuestion(builder); }
SAMPLE(SkillStillLevelUpConfirmDialog::Builder) { fillQuestion(builder); }

// ---- Nicknames

SAMPLE(Nickname::TrainerSelect::Builder) { builder.mUniqId = star()->uniq_id; }
SAMPLE(Nickname::TrainerDetail::Builder) { fillTrainer(builder); }

SAMPLE(Nickname::TrainerSelectConfirmDialog::Builder) {
    // The window carries the builder of the screen that follows it. That builder must exist before
    // fillTrainer writes to it, and the nickname can only be set once fillTrainer has stored the
    // reply.
    builder.mNext = New<Nickname::TrainerDetail::Builder>();
    fillTrainer(*builder.mNext);
    builder.mNext->mResponseCache->player_detail->syn_id = 1;  // the window warns of losing the nickname that he has
}

SAMPLE(Nickname::TrainerDialog::Builder) {
    builder.mItem = fetch(TeamPlayerSynonymMenuRequest::Create(star()->uniq_id))->synonym_list[0]->item;
    // Set by hand, so the dialog has a stock of tickets to show whatever the account owns.
    builder.mOwned = 2;
}

SAMPLE(Nickname::Result::Builder) {
    builder.mNicknameId = 1;
    builder.mAfterDetail = star();
}

SAMPLE(Nickname::Overwrite::Builder) {
    constexpr int kPresent = 1, kNew = 2;  // nicknames
    // The reply is put together here instead of requested, so opening the window changes no
    // nickname. Its synonym_id has to equal the player's syn_id below, both 1, while the result is
    // 2, so the old and new nicknames differ.
    builder.mResponseCache = New<TeamPlayerSynonymExecResponse>();
    builder.mResponseCache->synonym_id = kPresent;
    builder.mResponseCache->result_synonym_id = kNew;
    builder.mPlayerDetail = star();
    builder.mPlayerDetail->syn_id = kPresent;
}

SAMPLE(Nickname::SkillListDialog::Builder) {
    builder.mPosId = 1;    // for goalkeepers
    builder.mRateIdx = 1;  // the first of their trainers
    constexpr int kGoalkeepersTicket = 10060231;
    builder.mTrainerName = GetItemName(kGoalkeepersTicket);
}

SAMPLE(Nickname::PointDetailDialog::Builder) {
    auto reply = fetch(TeamPlayerSynonymPointDetailRequest::Create());
    // Each line of the reply becomes a pair of its name and its points as formatted text, in the
    // order of the reply.
    for (auto& line : reply->list) builder.mDataSet.add({line->name, T("athlete_dev_nickname_point_detail_pt", line->point)});
}

SAMPLE(Nickname::DetailDialog::Builder) {
    auto nickname = GetNickname(1);
    builder.mTitle = nickname->name;
    // Takes the first ability only, so the nickname chosen above needs at least one.
    builder.mAbility1Base = GetAbilityBaseFromId(nickname->ability_list[0]);
    builder.mSkillBase = GetSkill(nickname->skill_id);
}

}  // namespace Palvo::Samples
