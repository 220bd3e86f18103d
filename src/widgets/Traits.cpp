#include "widgets/Traits.h"

#include "api/ColorDef.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "common/ParameterIcons.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "model/BaseData.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/Policy.h"
#include "model/open/Details.h"
#include "model/open/Development.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "ui/Words.h"

WIDGET(Palvo::Scenes::Shared::Trait)

namespace Palvo::Scenes::Shared {

using namespace HttpRequest;
namespace Rank = AbName::PlayerDetail::Rank;

constexpr Color kSpecialYellow = palette::kCream, kSpecialPurple = Color::hex(0xE6D9F8);
constexpr int kPolicyLevel = -1;                    // stands for the awakening that an ability needs if a policy gives it
constexpr int kPolicyBand = 17, kEssenceBand = 19;  // pictures, in place of that of a rank
constexpr const char* kPolicyIcon = "compass";

// ---- The picture at the left

constexpr Vec2 kLowerRight = {1, 0}, kUpperLeft = {0, 1};

// A small picture at a corner of the large one, made when it is first needed.
static RawImage& markOn(RawImage& picture, const char* name, Vec2 corner, Vec2 offset, Vec2 size) {
    Node* place = picture.node().Find(name);
    if (!place) {
        place = &engine::kit::dock(engine::kit::box(picture.node(), name), corner, offset, size);
        place->AddComponent<RawImage>()->SetCatchesRays(false);
    }
    place->SetActive(true);
    return *place->GetComponent<RawImage>();
}

// Shows an icon on a plain tile. A picture that LoadAsync() brings later takes its place.
static void showTile(RawImage& picture, const char* icon, Color ground, Color ink = palette::kWhite) {
    picture.SetActive(true);
    picture.SetShape({.radius = engine::kit::kRound,
        .fill = ground,
        .icon = icon,
        .iconShare = .58f,
        .iconColor = ink,
        .foot = Color::hex(0xA8A8B8)});
}

const char* letterOfRank(int rank) {
    constexpr const char* kLetters[] = {"", "G", "F", "E", "D", "C", "B", "A", "S"};
    return kLetters[size_t(rank) < std::size(kLetters) ? rank : 0];
}

static void writeOn(RawImage& band, const String& sign) {
    band.node().GetComponentInChildren<Label>(Node::kWithInactive)->SetText(sign);
}
static void writeRank(RawImage& band, int rank) { writeOn(band, letterOfRank(rank)); }

Color colorOfRank(int rank) {
    constexpr int kBestBronze = 3;  // all ranks below it are bronze, too
    return palette::kRarities[std::clamp(rank - kBestBronze, 0, int(std::size(palette::kRarities)) - 1)];
}

// The icon of an ability goes by its attribute, which says when or for whom it works.
static const char* iconOfAbility(int viewAttr) {
    constexpr const char* kIcons[] = {
        "diamond", "copyright", "road", "sitemap", "key", "flag", "handshake-o", "link", "key", "exchange", "bullhorn"};
    return kIcons[size_t(viewAttr) < std::size(kIcons) ? viewAttr : 0];
}

// Fills the line. Sets everything, since lists use their lines again for something else.
void Trait::Write(const String& band, const String& name, const String& level, const Callback<>& detail) {
    mRankImg->SetActive(false);
    LoadAsync(*mRankImg, "");  // drops the picture of a buff, also one that is still on its way
    for (auto& mark : mRankImg.node()->children()) mark->SetActive(false);
    if (!band.empty()) {
        LoadAsync(ShowBand(), band);
        writeRank(*mBand, 0);  // no letter, until one is written
    }
    mName->SetText(name);
    mLv->SetText(level);
    SetLevelNew(false);
    mIsLocked = false;
    mCanUnlock = false;
    SetGround(palette::kPanel);
    SetOnClick(detail);
}

void Trait::SetOnClick(const Callback<>& click) {
    auto& finger = EventListener::Get(node());
    if (!click) {
        finger.mOnClick = {};
        return;
    }
    finger.mOnClick = bind(this, [click] {
        click();
        // The usual sound comes only if click() hasn't played one itself.
        if (!Sound::PalvoSound::HasPlayedNow()) Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP);
    });
}

void Trait::SetGround(Color color) {
    if (auto* ground = node().GetComponent<Image>()) ground->SetColor(color);
    else engine::kit::paint(node(), color, {.radius = engine::kit::kRound});
}

RawImage& Trait::ShowBand() {
    if (!mBand) {
        using namespace engine::kit;
        mBand = &markOn(*mRankImg, "Band", kLowerRight, {6, -4}, {36, 24});
        mBand->SetColor(Color::hex(0x909098));  // dark enough for a white letter
        write(mBand->node(), "Rank", text(18, kWhite, kCenter, kBold)).Fill();
    }
    mBand->SetActive(true);
    return *mBand;
}

void Trait::End(engine::DrawList& list) const {
    Rect area = node().rect();
    if (mIsLocked) list.fill(area, palette::faded(palette::kOff, .25f), engine::kit::kRound);
    if (mCanUnlock) list.border(area, palette::kGold, engine::kit::kRound, 4);
}

Callback<> Trait::opens(const Ref<Open::Builder>& window) {
    return bind(this, [this, window] {
        if (mOnDetail) mOnDetail(window);
        else window->AddScene();
    });
}

void Trait::SetNone() { Write("", T("wear_common_effect_none"), "", {}); }

void Trait::SetCanUnlock(bool can) {
    mCanUnlock = can;
    if (can) mLv->SetText(mLv->text() + " " + T("player_detail_can_unlock"));
}

// Puts the level on a dark plate, where the colour of a new one can be read.
void Trait::SetLevelNew(bool isNew) {
    mLv->SetPlate(isNew ? palette::kNavy : palette::kNothing);
    mLv->SetMargin(isNew ? Vec2{8, 2} : Vec2{0, 0});
    mLv->SetColor(isNew ? palette::kWhite : palette::kFaint);
}

static String levelOf(const char* key, int level, int levelMax, bool isNew) {
    String text = Format::number(int64_t(level));
    if (isNew) text = ColorExt::color(text, ColorDef::TextColor_Blue);
    return T(key, text, levelMax);
}

static String skillLevel(int level, int levelMax, bool isNew = false) {
    return levelOf("player_detail_skill_lv", level, levelMax, isNew);
}

// ---- Abilities

void Trait::Set(const Ref<SSvAbility>& ability, int polCount) {
    int level = ability->need_awake_level();
    if (ability->is_unlock()) level = std::min(level, 0);  // it needs no awakening any more; the -1 of a policy stays
    Set(ability->ability_id(), level, polCount);

    // A row without an ability stands for the coach whom the player can become. It is hidden until SetManagerEvo() fills it.
    SetActive(bool(GetAbilityBase(ability)));
}

bool Trait::IsSecondOfAPolicy(int abilityId) {
    for (auto& [id, row] : BaseData::HeadcoachAbility())
        if (row->val_2 == abilityId) return true;  // only policies have a `val_2`
    return false;
}

void Trait::Set(int abilityId, int needAwakeLevel, int polCount) {
    constexpr int kSubstitute = 9;  // the attribute of abilities for substitutes
    auto row = GetAbilityBaseFromId(abilityId);
    if (!row) return SetNone();
    bool isSpecial = row->view_attr != 0 && row->view_attr != kSubstitute;
    bool hasOwnBand = isSpecial && row->view_attr > 0;  // an unknown attribute has none
    bool isPolicy = needAwakeLevel == kPolicyLevel;

    auto window = New<AthleteDevAbilityDetails::Builder>();
    window->mAbilityId = abilityId;
    window->mNeedAwakeLevel = needAwakeLevel;
    window->mIsUnlock = needAwakeLevel <= 0;
    window->mPolCount = polCount;

    String band = hasOwnBand ? Rank::AbilityViewAttr(row->view_attr) : Rank::Ability(isPolicy ? kPolicyBand : row->rank);
    Write(band, row->name, window->mIsUnlock ? "" : T("athlete_dev_top_need_awake_level", needAwakeLevel), opens(window));
    showTile(*mRankImg, isPolicy ? kPolicyIcon : iconOfAbility(row->view_attr), palette::kDusk, palette::kRare);
    writeRank(ShowBand(), row->rank);

    mIsLocked = !window->mIsUnlock;
    if (isSpecial) SetGround(kSpecialYellow);

    // The second ability of a policy is purple where he has the first one, too.
    bool hasFirstToo = polCount == 2;
    if (isPolicy && hasFirstToo && IsSecondOfAPolicy(abilityId)) SetGround(kSpecialPurple);
}

void Trait::SetManager(const ManagerAbility& ability, int managerId) {
    if (!ability) return SetNone();
    bool isEssence = IsEssenceAbility(ability->ability_id);
    Write(isEssence ? AbName::ManagerDetail::Rank::Ability(kEssenceBand) : "", ability->name, "",
        unbound([ability, managerId] { Open::Detail(ability, managerId); }));
    showTile(*mRankImg, isEssence ? "cubes" : "graduation-cap", palette::kDusk, palette::kRare);
    if (!isEssence) return;
    writeOn(ShowBand(), "★");
    SetGround(kSpecialYellow);
}

void Trait::SetManagerPolicyAbi(const ManagerAbility& ability, int abilityId) {
    auto row = GetAbilityBaseFromId(abilityId);
    if (!row) return SetNone();
    Write(AbName::ManagerDetail::Rank::Ability(kPolicyBand), row->name, "",
        unbound([ability, abilityId] { Open::AbilityDetail(ability, abilityId); }));
    showTile(*mRankImg, kPolicyIcon, palette::kDusk, palette::kRare);
    writeRank(ShowBand(), row->rank);
    bool isSecondOfPolicy = ability->val_2 == abilityId;
    if (isSecondOfPolicy) SetGround(kSpecialPurple);
}

void Trait::SetManagerEvo(const Callback<>& click) {
    Write("", T("athlete_dev_top_headcoach_evo_btn"), "", click);
    showTile(*mRankImg, "user-circle-o", palette::kAccent);
    SetGround(palette::kPale);
    SetActive(true);
}

// ---- Skills

void Trait::WriteSkill(const Skill& skill, const String& level, const Callback<>& detail) {
    bool isChain = skill->chain_skill_activate_type_1 > 0;
    Write(isChain ? Rank::ChainSkill(skill->grade) : Rank::Skill(skill->grade), skill->name, level, detail);
    showTile(*mRankImg, parameterIcon(skill->eff_val11), colorOfRank(skill->grade));
    writeRank(ShowBand(), skill->grade);
    if (isChain) LoadAsync(markOn(*mRankImg, "Chain", kUpperLeft, {-6, 6}, {28, 28}), "btn_chainskill_rank_base.png");
}

// A slot is locked while it is empty. It then shows what can be learnt there.
template <class Slot>
static Ref<AthleteDevSkillDetails::Builder> windowOf(const Ref<Slot>& slot) {
    auto window = New<AthleteDevSkillDetails::Builder>();
    window->mSkillBase = GetSkill(IsLocked(slot) ? slot->new_skill_id() : slot->cur_skill_id());
    return window;
}

void Trait::Set(const Ref<SSvPlaystyleSkill>& slot) {
    auto window = windowOf(slot);
    if (!window->mSkillBase) return SetNone();
    window->mSkill = slot;
    WriteSkill(window->mSkillBase,
        IsLocked(slot) ? T("athlete_dev_top_lock_text") : skillLevel(slot->cur_skill_level(), slot->max_skill_level()),
        opens(window));
    mIsLocked = IsLocked(slot);
}

void Trait::Set(const Ref<SSvPlaystyleSkillBreak>& slot) {
    auto window = windowOf(slot);
    if (!window->mSkillBase) return SetNone();
    window->mSkillBreak = slot;
    String level = IsLocked(slot) ? T("athlete_dev_top_lock_text") : skillLevel(slot->cur_skill_level(), slot->max_skill_level());
    String status = slot->is_unlock ? level : slot->unlock_info;  // a slot that isn't open yet says what opens it
    WriteSkill(window->mSkillBase, status, opens(window));
    mIsLocked = IsLocked(slot);
}

void Trait::Set(const Skill& skill, int level, int levelMax) {
    // A slot as the server would send it, with this skill in it.
    auto slot = New<SSvPlaystyleSkill>();
    slot->ids = {skill->skill_id, skill->skill_id, 0};  // the present skill, the new one, and no next one
    slot->lvs = {level, levelMax};
    Set(slot);
}

void Trait::SetSkill(int skillId, bool isLocked) {
    auto window = New<AthleteDevSkillDetails::Builder>();
    window->mIsIhs = true;  // shown like an inherited one, by its id alone
    auto skill = GetSkill(skillId);
    window->mSkillBase = skill;
    if (!skill) return SetNone();
    constexpr int kNotLearnt = 0;
    int level = isLocked ? kNotLearnt : skill->level;
    WriteSkill(skill, T("player_detail_skill_inheritance", level), opens(window));
    mIsLocked = isLocked;
}

void Trait::InheritanceSet(int skillId, const Callback<>& inherit) {
    auto window = New<AthleteDevSkillDetails::Builder>();
    auto skill = GetSkill(skillId);
    window->mSkillBase = skill;
    window->mIsIhs = true;
    if (skill) return WriteSkill(skill, T("player_detail_skill_inheritance", skill->level), opens(window));
    Write("", inherit ? T("athlete_dev_top_play_style_inherit_btn") : T("athlete_dev_top_lock_text"), "", inherit);
    showTile(*mRankImg, inherit ? "plus" : "lock", inherit ? palette::kAccent : palette::kOff);
    if (inherit) SetGround(palette::kPale);
}

void Trait::SetRely(const Skill& skill, int level, int levelMax, bool isNew) {
    WriteSkill(skill, skillLevel(level, levelMax, isNew), {});
    SetLevelNew(isNew);
}

// ---- What the play style adds

void Trait::Set(const Ref<SSvPlaystyleBuff>& slot) {
    bool isLocked = IsLocked(slot);
    PlayStyleBuffData buff;
    buff.mType = isLocked ? slot->new_param_type() : slot->cur_param_type();
    buff.mValue = isLocked ? slot->new_param_val() : slot->cur_param_val();
    buff.mRank = isLocked ? slot->new_param_grade() : slot->cur_param_grade();
    buff.mLv = slot->cur_param_level();
    buff.mLvMax = slot->max_skill_level();
    buff.mSkillBase = GetSkill(isLocked ? slot->new_skill_id() : slot->cur_skill_id());
    Set(buff);
    if (isLocked) mLv->SetText(T("athlete_dev_top_lock_text"));
    mIsLocked = isLocked;
}

void Trait::WriteBuff(const PlayStyleBuffData& buff, bool isNew, bool showRank, const Callback<>& detail) {
    String name = buff.mSkillBase ? buff.mSkillBase->name : Palvo::Common::UI::TextFinder::Buff::GetName(buff.mType, buff.mValue);
    int rank = showRank ? buff.mRank : 0;
    Write(rank > 0 ? Rank::Buff(rank) : Rank::NoBuff(), name,
        buff.mShowLv ? levelOf("player_detail_buff_lv", buff.mLv, buff.mLvMax, isNew) : NumberWithSign(buff.mValue), detail);
    showTile(*mRankImg, parameterIcon(buff.mType), palette::kNothing, palette::kOff);
    LoadAsync(*mRankImg, AbName::Icon::Buff(buff.mType));
    writeRank(ShowBand(), rank);
}

void Trait::Set(const PlayStyleBuffData& buff, bool showRank) {
    auto window = New<AthleteDevSkillDetails::Builder>();
    window->mBuffData = buff;
    window->mShowRank = showRank;
    constexpr bool kIsNew = true;
    WriteBuff(buff, !kIsNew, showRank, opens(window));
}

void Trait::SetRely(const PlayStyleBuffData& buff, bool isNew) {
    constexpr bool kWithRank = true;
    WriteBuff(buff, isNew, kWithRank, {});
    SetLevelNew(isNew);
}

}  // namespace Palvo::Scenes::Shared
