#include "scenes/organization/LineUp.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "api/Team.h"
#include "model/ClManagerData.h"
#include "model/ext/Assistant.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/ext/Policy.h"
#include "model/squad/TempDeck.h"
#include "widgets/EvalRader.h"
#include "widgets/pitch/Field.h"

namespace Palvo::Scenes::OrganizationTop {

using namespace HttpRequest;
using namespace Organization;
using PALVO::Server::Define::GameDef;

OrganizationModel::Deck LineUp::deck() const {
    return isPreview() ? mSceneBuilder->mCopyDeckSelectReadResponse->deck : mModel->activeDeck_includingOpponentScenes();
}

LineUp::Cards LineUp::cards() const {
    if (!isPreview()) return mModel->ShownCards();
    return mSceneBuilder->mCopyDeckSelectReadResponse->bench_player_detail_list.where([](auto& card) { return !card->is_empty; });
}

LineUp::Cards LineUp::bench() const {
    Cards members = cards();
    Cards places(0);
    for (int place = GameDef::POS_IDX_B_11; place <= GameDef::POS_IDX_B_19; ++place) {
        auto* member = members.find([&](auto& card) { return card->pos_idx == place; });
        places.add(member ? *member : FreePlace(place));
    }
    return places;
}

DeckInfo::Contents LineUp::contents() const {
    if (isOwn()) {
        auto contents = DeckInfo::Of(*mModel->WorkingDeck());
        contents.graphType = EvalRader::GetGraphType(contents.gradeScore);  // the scale follows the team as it is being arranged
        return contents;
    }

    // Nobody arranges this deck, so its combo is what the server says.
    auto contents = DeckInfo::Of(deck());
    contents.combo = ExtGetFormationComboBase(deck()->formation_combo_id);
    contents.comboLv = deck()->formation_combo_lv;
    constexpr int kAsDeckSays = -1;
    if (mSceneBuilder->mGraphType != kAsDeckSays) contents.graphType = mSceneBuilder->mGraphType;
    return contents;
}

// Without a combo in force, one's own team, or a preset of it, shows what the manager's would need.
static Ref<HttpRequest::Common::SSvFormationComboBase> comboToMark(const LineUp& lineUp, const DeckInfo::Contents& contents) {
    auto combo = contents.combo;
    if (!combo && contents.manager && !lineUp.rules().has(Opponent)) combo = contents.manager->FComboBase;
    if (!combo) return nullptr;

    // There is nothing to mark while the deck has another formation or other tactics than the combo needs.
    auto deck = lineUp.deck();
    return FormationComboUtil::GetValidFormationComboNotPlayer(deck->formation_id, deck->tactics_id, {combo->combo_id});
}

bool LineUp::MarkIcons(Field& field, const DeckInfo::Contents& contents) const {
    using Icon = FieldPlayerIcon;
    auto combo = comboToMark(*this, contents);
    auto policy = ExtIsPolicyAbility(contents.manager) ? ExtGetTacticsBase(contents.manager->TacticsId) : nullptr;
    bool hasPupil = false;

    for (auto& icon : field.GetIcons()) {
        if (!icon->node().active() || icon->IsEmpty()) continue;
        auto& card = icon->GetDetailData();
        FComboNeed need = combo ? MatchFCombo(card, combo) : FComboNeed::None;
        bool suitsPolicy = ExtGetPolicyAbility(card, contents.manager, policy);

        // Who meets the combo is marked in one of three ways: he also suits the manager's policy, or the combo is in force, or it
        // isn't yet.
        auto met = suitsPolicy ? Icon::PolClear : contents.combo ? Icon::AllClear : Icon::Clear;
        auto effect = Icon::None;
        if (need == FComboNeed::Met) effect = met;
        if (need == FComboNeed::Missed) effect = Icon::NotClear;
        icon->SetFormationComboEffect(effect);

        icon->SetMark(Icon::Policy, suitsPolicy);

        bool isPupil = ExtIsChildrenPlayer(card, contents.assistant);
        icon->SetMark(Icon::Assistant, isPupil);
        hasPupil = hasPupil || isPupil;
    }

    return hasPupil;
}

}  // namespace Palvo::Scenes::OrganizationTop
