#include "widgets/pitch/FormationEyeCatch.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/ext/Cards.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"
#include "ui/Afterimage.h"
#include "widgets/Emblem.h"

#include <algorithm>

WIDGET(Palvo::Scenes::Organization::FormationEyeCatch)

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

static constexpr float kIn = .25f;  // seconds in which the banner comes, and in which it leaves
static constexpr float kStay = 3;   // seconds between the two
static constexpr float kWidth = 560, kHeight = 108;
static constexpr int kTopLevel = 30;  // at which a combo is fully mastered; the banner then has other words
static constexpr int kSingle = 1;     // a banner for one combo or ability has no number beside its name

// ---- Formation combos

void FormationEyeCatch::Setup(const Combo& combo, int masterLv) {
    // The user isn't told again of the same combo, unless it has reached its top level since.
    bool isKnown = combo && Context::formationComboId() == combo->combo_id &&
                   (masterLv < kTopLevel || Context::formationComboLv() >= kTopLevel);
    if (isKnown) return;
    Context::SetFormationComboId(combo ? combo->combo_id : 0);
    if (!combo) return;
    Context::SetFormationComboLv(masterLv);
    SetupEnemy(combo, masterLv);
}

void FormationEyeCatch::SetupEnemy(const Combo& combo, int masterLv) {
    if (combo)
        play(combo->name, kSingle,
            masterLv >= kTopLevel ? "organization_top_combo_eye_catch_lv_max" : "organization_top_combo_eye_catch");
}

// ---- Abilities

// Whether the ability helps this player: he must have its tactics, and play in a line that it names, such as the defence. If the
// first of these lines is 0, any will do.
static bool aimsAt(const AbilityRow& ability, const Ref<SSvPlayerDetail>& card, int formationId) {
    int position = card->form_pd ? card->form_pd : GetPosDetailIdOnFormation(card, formationId);
    int line = ext_pdId_to_posId(position);
    if (line < 1 || card->tact_attr != ability->tgt_tactics) return false;
    return ability->tgt_pos_id == 0 || line == ability->tgt_pos_id || line == ability->tgt_pos_id2 ||
           line == ability->tgt_pos_id3;
}

bool FormationEyeCatch::IsExistAbilityTgt(const AbilityRow& ability, const Deck& deck, const Card& player) {
    if (!ability || !deck) return false;
    return deck->player_detail_list.find([&](auto& card) { return aimsAt(ability, card, deck->formation_id); }) ||
           (player && aimsAt(ability, player, deck->formation_id));
}

// Whether somebody in the deck supports its captain. The user's own deck counts as it is being arranged, not as it was saved.
static bool isCaptainSupported(const Ref<SSvTeamDeckData>& deck) {
    auto supports = [&](auto& card) { return ExtHasCaptainSupportAbility(card, deck->tactics_id); };
    if (deck->player_detail_list.find(supports)) return true;
    auto& decks = OrganizationTempDeckData::Instance();
    auto working = decks && deck->flag_own_deck == 1 ? decks->GetTempDeck(deck->deck_idx) : nullptr;
    return working && working->GetPlayerDetailList().find(supports);
}

void FormationEyeCatch::SetupAbility(const AbilityRow& ability, const Deck& deck, const Callback<>& ended, const Card& player) {
    // IsExistAbilityTgt() only knows whom captains and key men help, and not who is helped in a lane or by a combination.
    bool hasOtherTargets = ability && (ability->view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_LANE ||
                                          ability->view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_COMBINATION_BUFF);
    if (!hasOtherTargets && !IsExistAbilityTgt(ability, deck, player)) return PlayAwayAnim();
    play(ability->name, kSingle, "organization_top_combo_eye_catch", ended);
    bool isOfCaptain = ability->view_attr == GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CAPTAIN;
    mSupportMark->SetActive(isOfCaptain && isCaptainSupported(deck));
}

void FormationEyeCatch::SetupSummary(const AbilitySummary& summary, const Callback<>& ended) {
    if (summary) play(summary.name, summary.num, "organization_top_combo_eye_catch", ended);
}

void FormationEyeCatch::SetupBandiera(const Bandiera& bandiera, const Callback<>& ended) {
    if (!bandiera) return;
    play(bandiera.name, bandiera.num, "organization_top_combo_eye_catch", ended);
    auto& first = bandiera.bandieraLists[0];
    mEmblem->SetActive(bandiera.num == 1);
    if (first.emblem_id) mEmblem->SetInfo(first.emblem_id);
    else mEmblem->SetFlag(first.country_id);
}

// ---- Its way over the pitch

void FormationEyeCatch::play(const String& title, int count, const char* textKey, const Callback<>& ended) {
    DaskExtensions::LeaveAfterimage({&node()});  // the last banner, which may still be there, fades out meanwhile
    mComboTitle->SetText(title);
    mEffectMultiplyTxt->SetText(count > 1 ? T("organization_top_bandiera_x") + Format::number(int64_t(count)) : String(""));
    mActivate->SetText(T(textKey));
    mEmblem->SetActive(false);  // the caller shows this or the next one afterwards, if it belongs to the banner
    mSupportMark->SetActive(false);
    mEnded = ended;
    mTime = 0;
    node().SetActive(true);
    pose(0);
}

float FormationEyeCatch::share() const { return node().GetComponent<GroupAlpha>()->alpha(); }

// Puts the time ahead, to where the banner leaves. One that hasn't come in fully leaves from where it is.
void FormationEyeCatch::PlayAwayAnim() {
    float skipped = (1 - share()) * kIn;  // seconds of its way out
    mTime = std::max(mTime, kIn + kStay + skipped);
}

void FormationEyeCatch::pose(float in) {
    node().GetComponent<GroupAlpha>()->SetAlpha(in);
    node().SetLocalScale({.8f + .2f * in, .8f + .2f * in, 1});
}

void FormationEyeCatch::OnFrame() {
    mTime += Clock::deltaTime();
    float left = 2 * kIn + kStay - mTime;
    pose(std::clamp(std::min(mTime, left) / kIn, 0.f, 1.f));
    if (left > 0) return;

    node().SetActive(false);
    auto ended = std::exchange(mEnded, {});  // it may begin the next banner, which sets mEnded
    ended();
}

void FormationEyeCatch::Dress() {
    using namespace engine::kit;
    node().GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    node().SetAnchorMin({.5f, .5f});
    node().SetAnchorMax({.5f, .5f});
    node().SetSizeDelta({kWidth, kHeight});
    node().AddComponent<GroupAlpha>()->SetBlocksRays(false);
    paint(node(), palette::faded(palette::kNavy, .94f), {.radius = 18, .border = 3, .shadow = 16, .borderColor = kGold})
        .SetCatchesRays(false);

    const struct {
        const engine::ElementBase& part;
        Vec2 corner, size;
    } places[] = {
        {mComboTitle, {90, 48}, {380, 48}},
        {mActivate, {90, 12}, {380, 34}},
        {mEffectMultiplyTxt, {474, 30}, {76, 48}},
        {mEmblem, {16, 20}, {68, 68}},
        {mSupportMark, {24, 28}, {52, 52}},
    };
    for (auto& place : places) dock(*place.part.node(), {0, 0}, place.corner, place.size);

    say(mComboTitle, 34);
    say(mActivate, 24, kGold);
    say(mEffectMultiplyTxt, 32, kGold);

    mSupportMark->SetColor(kNothing);
    mSupportMark->SetShape({.icon = "users", .iconShare = .9f, .iconColor = kGold});
    node().SetActive(false);
}

}  // namespace Palvo::Scenes::Organization
