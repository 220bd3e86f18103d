/*
 * Shows how a team's tactics and formation do against the other team, and introduces the opponent
 * of an event. The Show() methods look up the master data by the ids of the team and pass the
 * advantage and bonus on to a shared AdvantageTag, which decides what is visible and what moves.
 * The Dress() methods build the layout and styles, apart from the data. Data that can't be found
 * leads to an empty text, a substitute or a hidden element.
 */
#include "widgets/TeamInfos.h"

#include "api/ColorDef.h"
#include "api/MasterTeam.h"
#include "api/MatchTeam.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Palette.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/open/Details.h"
#include "ui/AbName.h"
#include "ui/Tween.h"
#include "widgets/Emblem.h"
#include "widgets/Icons.h"

WIDGET(Palvo::Scenes::FormationCombo::FormationComboIcon)
WIDGET(Palvo::Scenes::Shared::AdvantageTag)
WIDGET(Palvo::Scenes::Shared::TacticInfo)
WIDGET(Palvo::Scenes::Shared::FormationComboInfo)
WIDGET(Palvo::Scenes::Shared::FightTeamInfo)

namespace Palvo::Scenes {

using namespace HttpRequest;

// Click and grade are cleared before the early return, so an icon that is used again keeps neither
// the frame nor the tap of its last combo.
void FormationCombo::FormationComboIcon::UpdateContents(const Combo& combo, int headcoachId) {
    SetActive(bool(combo));
    mOnClick = {};
    mGrade = combo ? combo->grade : 0;
    if (!combo) return;
    Load(AbName::Icon::ComboFormation(combo->need_formation_type));
    mOnClick = unbound([combo, headcoachId] { Open::Detail(combo, headcoachId); });
}

void FormationCombo::FormationComboIcon::ShowInForce(const Combo& combo) {
    UpdateContents(combo);
    // Has to come after UpdateContents(), which sets a click of its own that this one replaces.
    mOnClick = unbound([combo] { Open::DetailInForce(combo); });
}

// Makes the icon visible again, as an earlier call without a combo may have hidden it. Grade 0
// leaves it without a frame.
void FormationCombo::FormationComboIcon::UpdateFormation(int formationType) {
    SetActive(true);
    mOnClick = {};
    mGrade = 0;
    Load(AbName::Icon::Formation(formationType));
}

void FormationCombo::FormationComboIcon::Draw(engine::DrawList& list) const {
    Icon::Draw(list);
    if (mGrade <= 0) return;

    constexpr int kBest = int(std::size(palette::kRarities));
    constexpr float kRadius = 10, kWidth = 4;
    // Grades start at 1 and the colours at 0, so grade 1 takes the first colour. Grades above the
    // last colour share that one.
    list.border(node().rect(), palette::kRarities[std::min(mGrade, kBest) - 1], kRadius, kWidth);
}

namespace Shared {

constexpr int kAdvantage = 1, kDisadvantage = 2;                  // values of advantage_type; 0 is neither
constexpr Color kAdvantageColor = ColorDef::StatusColor_Stay;     // green
constexpr Color kDisadvantageColor = ColorDef::StatusColor_Down;  // pink

// Only x and y grow from nothing; the depth keeps its scale of 1.
static void popIn(Node& node) {
    constexpr Vec3 kGone = {0, 0, 1}, kWhole = {1, 1, 1};
    constexpr float kSeconds = .6f;
    TweenScale::Get(node, "PopIn", kGone, kWhole).FromTo(kGone, kWhole, kSeconds, {}, TweenBase::EaseType::BounceOut);
}

void AdvantageTag::Show(int advantage, const Bonus& bonus, bool isDefaultDeck) {
    SetActive(advantage == kAdvantage || advantage == kDisadvantage);
    // With neither value the arrow is set to "▼" as well, but the whole tag is hidden then.
    mArrow->SetText(advantage == kAdvantage ? "▲" : "▼");
    mArrow->SetPlate(advantage == kAdvantage ? kAdvantageColor : kDisadvantageColor);

    // The full value decides, not the present one: a bonus that has been weakened to 0 is still
    // shown, together with what it was.
    bool hasBonus = advantage == kAdvantage && bonus.fullValue != 0;
    // Must be read before the next line switches the plate on; after that it would always be
    // false.
    bool appears = hasBonus && !mGround->active();
    mGround->SetActive(hasBonus);
    if (!hasBonus) return;

    // A bonus of 10 weakened to 6 shows both numbers with an arrow between them. If both are 6, it
    // shows just the one.
    String before = bonus.fullValue > bonus.value ? NumberWithSign(bonus.fullValue) + " → " : String("");
    mValueTxt->SetText(before + NumberWithSign(bonus.value));
    popIn(appears && isDefaultDeck ? *mGround : mValueTxt->node());
}

// Any other value leaves the name as it is.
static String nameWith(int advantage, const String& name) {
    if (advantage == kAdvantage) return T("league_top_tactics_name_advantage", name);
    return advantage == kDisadvantage ? T("league_top_tactics_name_disadvantage", name) : name;
}

void TacticInfo::Show(const Ref<SSvMatchTeam>& team, bool showsBonus, bool isDefaultDeck) {
    auto tactics = ExtGetTacticsBase(team->tactics_id);
    mTacticIcon->UpdateIcon(team->tactics_id);
    mTacticTxt->SetText(tactics ? nameWith(team->advantage_type, tactics->name) : String(""));

    AdvantageTag::Bonus bonus;
    // The first value is the bonus as it is now, the second the one before it was weakened.
    // Without this line both stay 0, which hides the plate but keeps the arrow, so the user still
    // sees who has the advantage.
    if (showsBonus) bonus = {team->tactics_affinity_val, team->tactics_affinity_base_val};
    mAdvantage->Show(team->advantage_type, bonus, isDefaultDeck);
}

void FormationComboInfo::Show(const Ref<SSvMatchTeam>& team, bool showsBonus, bool isDefaultDeck) {
    int advantage = team->formation_advantage_type;
    auto combo = ExtGetFormationComboBase(team->formation_combo_id);
    auto formation = ExtGetFormationBase(team->formation_id, kStarters);
    // Without a combo the icon falls back to the plain formation, so this place is never empty,
    // and the text below says that there is no combo.
    if (combo) mFormationComboIconPi->ShowInForce(combo);
    else mFormationComboIconPi->UpdateFormation(team->formation_id);
    mFormationComboTxt->SetText(combo ? nameWith(advantage, combo->name) : T("league_top_formation_combo_non"));
    // The letter is added outside nameWith(), so the wording for an advantage wraps the name
    // alone. A formation "4-3-3" with no advantage and pos_type 1 reads "4-3-3 A".
    String plan = team->pos_type == 0 ? "" : team->pos_type == 1 ? " A" : " B";  // the plan in use; 0 shows none
    mFormationName->SetText((formation ? nameWith(advantage, formation->name) : String("")) + plan);

    // The bonus belongs to the combo, so a formation alone gets 0 and no plate, even if it has the
    // advantage.
    int value = showsBonus && combo ? team->formation_affinity_val : 0;
    mAdvantage->Show(advantage, {.value = value, .fullValue = value}, isDefaultDeck);  // nothing weakens this bonus
}

void FightTeamInfo::Show(const ShowBuilder& team) {
    auto tactics = ExtGetTacticsBase(team.mTacticsId);
    auto combo = ExtGetFormationComboBase(team.mFormationComboId);
    mEmblem->SetInfo(team.mEmblemId, team.mEmblemNationFlg);
    mNameTxt->SetText(team.mTitle);
    mDescription->SetText(team.mDescription);
    mTacticIcon->UpdateIcon(team.mTacticsId);
    mTacticText->SetText(tactics ? tactics->name : String(""));
    // Without a combo this hides the icon, and the next line hides the text beside it. That is why
    // the text needn't be cleared.
    mFormationPi->ShowInForce(combo);
    mFormationText->SetActive(bool(combo));
    if (combo) mFormationText->SetText(combo->name);
    // Heading and number go together: a score of 0 hides both, so no heading is left without its
    // number.
    mTeamGradeScoreTtl->SetActive(team.mTeamGradeScore > 0);
    mTeamGradeScoreText->SetActive(team.mTeamGradeScore > 0);
    mTeamGradeScoreText->SetText(Format::number(int64_t(team.mTeamGradeScore)));
}

void AdvantageTag::Dress() {
    using namespace engine::kit;
    row(node(), {}, 6);
    put(node(), mArrow, mGround);
    // The plate can have a fixed colour, since Show() lets it appear only with an advantage. The
    // arrow gets its colour there, because it has two.
    row(plate(*mGround.node(), kAdvantageColor, 6), {.x = 8, .y = 2});
    put(*mGround.node(), mValueTxt);
    say(mArrow, 24);
    say(mValueTxt, 24);
}

// Puts the arrow beside the picture, so that it is in sight even where there is little room, and the names below them.
static void dressInfo(Node& info, const engine::ElementBase& picture, const engine::ElementBase& arrow) {
    using namespace engine::kit;
    paint(info, kPanel, {.radius = kRound});
    column(info, {.x = kGap, .y = kGap}, kGap);
    Node& first = row(box(info));
    // Index 0 is what brings this row above the names.
    put(first, picture, arrow).SetSiblingIndex(0);
    sized(picture, 72, 72);
}

static void dressName(const engine::ElementBase& name) {
    using namespace engine::kit;
    say(name, 24, kInk, kCenter, kRegular);
}

void TacticInfo::Dress() {
    dressInfo(node(), mTacticIcon, mAdvantage);
    dressName(mTacticTxt);
}

void FormationComboInfo::Dress() {
    dressInfo(node(), mFormationComboIconPi, mAdvantage);
    dressName(mFormationName);
    dressName(mFormationComboTxt);
}

void FightTeamInfo::Dress() {
    using namespace engine::kit;
    row(plate(node()), {.x = kMargin, .y = kGap}, kMargin);
    room(node(), {.width = 0, .growX = 1, .growY = 0});
    sized(mEmblem, 150, 150);

    Node& facts = column(box(node()), {}, 2, kLeft);
    room(facts, {.width = 0, .growX = 1});
    // Each call adds another row to `facts`, so the order of the calls below is the order of the
    // lines from top to bottom.
    auto line = [&]() -> Node& {
        Node& made = row(box(facts), {}, 10, kLeft);
        room(made, {.width = 0, .growX = 1});
        return made;
    };
    put(line(), mDescription, mTeamGradeScoreTtl, mTeamGradeScoreText);
    put(line(), mNameTxt);
    put(line(), mTacticIcon, mTacticText, mFormationPi, mFormationText);

    sized(mTacticIcon, 64, 64);
    sized(mFormationPi, 56, 64);
    say(mDescription, 24, kGold, kLeft);
    say(mNameTxt, 38, kWhite, kLeft);
    say(mTacticText, 22, kWhite, kLeft);
    say(mFormationText, 22, kWhite, kLeft);
    say(mTeamGradeScoreTtl, 20, kSoft, kRight);
    say(mTeamGradeScoreText, 32, kGold, kRight);

    // These texts share the room that is left in their rows, and the minimum keeps a little of
    // each in sight when a neighbour is long. The score and its heading are left out, so they
    // don't stretch.
    for (Node* label : {mDescription.node(), mNameTxt.node(), mTacticText.node(), mFormationText.node()})
        room(*label, {.width = 0, .minWidth = 40, .growX = 1});
}

}  // namespace Shared
}  // namespace Palvo::Scenes
