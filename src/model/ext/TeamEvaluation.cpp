/*
 * Evaluates teams with the client's own tables, by handing ClientTables() to the overloads that
 * take tables as their first argument, and logs a player's parameters. No result is kept between
 * calls.
 */
#include "model/ext/TeamEvaluation.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "engine/Format.h"
#include "engine/Log.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

TeamGraph CalcTeamEvalGraph(const Array<Ref<SSvPlayerDetail>>& cards, const TeamView& view) {
    return CalcTeamEvalGraph(ClientTables(), cards, view);
}
int CalcTeamGrade(int teamScore) { return CalcTeamGrade(ClientTables(), teamScore); }
int ExtGetHcTacticsBuffValueNum(int tacticsGrade) { return ExtGetHcTacticsBuffValueNum(ClientTables(), tacticsGrade); }

void PrintTeamParamList(const Ref<SSvPlayerDetail>& card) {
    constexpr const char* kNames[] = {"Dribble", "Shoot", "Pass", "Tackle", "Passcut", "Mark", "Saving", "Highball", "Jump",
        "Trap", "Keep", "Placekick", "Mental", "Speed", "Power", "Stamina", "Tactics"};
    constexpr int kInGreen[] = {GameDef::PLAYER_PARAM_BONUS_TYPE_PLAYSTYLE, GameDef::PLAYER_PARAM_BONUS_TYPE_LOANDEAL_RESULT,
        GameDef::PLAYER_PARAM_BONUS_TYPE_PLAYER_TACTICS, GameDef::PLAYER_PARAM_BONUS_TYPE_HC_TACTICS,
        GameDef::PLAYER_PARAM_BONUS_TYPE_ASSISTANT_COACH};

    String text = "";
    // A null card gives no parameters to walk through, so an empty text is logged.
    for (auto& param : card ? card->pms : nullptr) {
        // Types count from 1 and the names from 0: type 1 is Dribble and 17 is Tactics. Type 18
        // has no name and is logged as its number.
        bool hasName = param->pm_type >= 1 && param->pm_type <= int(std::size(kNames));
        text += hasName ? String(kNames[param->pm_type - 1]) : Format::text("{0}", param->pm_type);
        // The doubled brace is an escape that prints one. The closing brace below is added as
        // plain text, so it is single.
        text += Format::text(
            "; ini({0}), t({1}), p({2}), buff{{ ", param->init_m1000(), param->t_graph_m1000(), param->p_graph_m1000());
        for (auto& buff : param->buffs) {
            bool isGreen = std::find(std::begin(kInGreen), std::end(kInGreen), buff->buff_type()) != std::end(kInGreen);
            text += Format::text(
                isGreen ? "[<color=green>{0}</color>] {1}, " : "[{0}] {1}, ", buff->buff_type(), buff->buff_value_m1000());
        }
        text += "}\n";
    }

    logInfo(text);
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
