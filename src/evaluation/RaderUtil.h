#pragma once

#include "evaluation/Team.h"

// A second radar of players and teams, which no screen shows yet: they show that of Player.h and Team.h. There, some bonuses
// count only in a team. Here, all that are on a card always count, and so does a formation combo.
namespace Palvo::RaderUtil {

struct Starter {
    Ref<HttpRequest::SSvPlayerDetail> card;
    int posDetailId = 0;
};
using Combo = Ref<HttpRequest::Common::SSvFormationComboBase>;
using Cards = Array<Ref<HttpRequest::SSvPlayerDetail>>;
using Tables = HttpRequest::EvaluationTables;

EvaluateGraph CulcPlayerEvaluate(const Tables& tables, const Starter& player, const Combo& combo);
EvaluateGraph CulcTeamEvaluate(const Tables& tables, const std::vector<Starter>& players, const Combo& combo);  // their average
EvaluateGraph CulcTeamEvaluate(const Tables& tables, const Cards& cards, int comboId);  // of the starters among the cards

// The uniq_id of two cards that change places.
struct PlayerChange {
    int64_t one = 0, other = 0;
};
// The values that a team would have after such a change, with the best combo that then fits. `comboIds`: all of its manager's.
EvaluateGraph CulcTeamEvaluate_playerChange(const Tables& tables, const Cards& cards, const PlayerChange& change, int formationId,
    int tacticsId, const Array<int>& comboIds);

}  // namespace Palvo::RaderUtil
