/*
 * Turns team and player records from HttpRequest into the state that a match works on, and keeps
 * it up to date through running, cards, injuries and substitutions. TEAM_DATA::set fills `pldata`,
 * whose entries then stay where they are; `order_tidx` alone tells which of them holds which slot,
 * and lookups by slot go through it. A foul takes two steps for a side: UpdatePlayerInfo_OutOfPlay
 * records the cards, and sendOff later reads them. Abilities become metres through small tables
 * that valueAt interpolates.
 */
#include "matchcore/TeamData.h"

#include "api/MasterTeam.h"
#include "api/Replay.h"
#include "matchcore/Predicates.h"
#include "model/ext/Players.h"

#include <algorithm>
#include <numeric>
#include <span>

namespace {

struct Threshold {
    float from, value;
};

// The value for an ability from 0 to 100, interpolated between two thresholds. The highest threshold comes first.
float valueAt(std::span<const Threshold> rows, int ability) {
    float points = std::clamp(float(ability), 0.f, 100.f);
    // Each table has to end with a row from 0: as `points` is never below 0, the search then
    // always finds a row. Only the top of the table matches the first row, which has none above it
    // to interpolate with.
    auto row = std::ranges::find_if(rows, [&](const Threshold& r) { return r.from <= points; });
    if (row == rows.begin()) return row->value;
    const Threshold& above = row[-1];
    // Stamina 60 lies between {75, 1100} and {50, 800}: 1100 + (800 - 1100) * (60 - 75) / (50 -
    // 75) = 920.
    return above.value + (row->value - above.value) * (points - above.from) / (row->from - above.from);
}

}  // namespace

void PLAYER_DATA::set(const Palvo::HttpRequest::SMpPlayerInfo& info) {
    uni_num = info.uni_number;
    data_type = info.data_type;
    uniq_id = info.uniq_id;
    posi_index = info.pos_idx;
    synonym_id = info.synonym_id;
    plid = info.data_id;

    // These are appended, so the object has to be fresh. TEAM_DATA::set sees to that by resetting
    // the whole team first.
    for (auto& own : Palvo::HttpRequest::ExtGetGoalPerformanceBase(int(plid)))
        sp_goal_performance.push_back({own->goal_p_id, own->rate});
    if (!info.edit_info) return;

    const Palvo::HttpRequest::SMpPlayerEditInfo& look = *info.edit_info;
    name = look.name;
    short_name = look.short_name;
    suitable_posi_detail = look.pos_detail;

    acce_model_id = look.acce_id;
    body_model_id = look.body_model_id;
    face_model_id = look.face_model_id;
    hair_model_id = look.hair_model_id;
    body_color_id = look.body_color_id;
    hair_color_id = look.hair_color_id;
}

int PLAYER_DATA::ActualPosiDetail(const Palvo::HttpRequest::Common::SSvFormationBase* formation) const {
    constexpr int kGoalkeeper = 1;  // as a place in the formation, and as a detailed position
    if (posi_index == kGoalkeeper || is_special_gk) return kGoalkeeper;
    auto place = formation ? formation->pos_xy_list.get(posi_index - 2) : nullptr;  // the list lacks the keeper
    return place ? place->pos_detail_id : -1;
}

// The first value other than 0 becomes the maximum, and later ones leave it alone. After 8000, a
// value of 2300 is 28.75 %, which isTiredMotionNow counts as tired.
void PLAYER_DATA::SetHp(int hp) {
    hp_current = hp;
    if (hp_max == 0) hp_max = hp;
}

// `shutujou_flag` stays as it is, so isInPitch still holds for him until sendOff.
void PLAYER_DATA::addCardYellow() {
    card_yellow = std::min(card_yellow + 1, 2);
    if (card_yellow == 2) card_red = 1;
}

void PLAYER_DATA::addRunDist(float metres) {
    constexpr Threshold metresToExhaustion[] = {{100, 1500}, {75, 1100}, {50, 800}, {25, 550}, {0, 350}};
    totalRunDist += metres;
    // With stamina 50, 800 * 1.1 * 1.5 = 1320 metres cost all of it.
    constexpr int kFullStamina = 9999;
    // In a match, people get 1.1 * 1.5 times as far as the table says.
    totalMinusHPByRunDist += metres * kFullStamina / (1.1f * valueAt(metresToExhaustion, param_stamina)) / 1.5f;
}

float PLAYER_DATA::getMaxMovementPerFrame() const {
    constexpr Threshold framesForAHundredMetres[] = {
        {100, 270}, {90, 300}, {80, 330}, {70, 345}, {60, 360}, {50, 375}, {40, 390}, {20, 405}, {0, 420}};
    // Speed 85 gives 315 frames, hence 50 / 315, about 0.16 metres.
    return 50 / valueAt(framesForAHundredMetres, param_speed);  // in a match, people are half as fast as in the table
}

float PLAYER_DATA::getKickLimitDistRate(MTC_KICK_TYPE kick) const {
    using enum MTC_KICK_TYPE;
    // The ranges rely on the order of the values in MTC_KICK_TYPE.
    bool isLong = (kick >= PASS_LOBBING_NORMAL && kick <= PASS_LOBBING_CROSS_RIGHT) || kick == PASS_BANANA ||
                  (kick >= CLEAR_NORMAL && kick <= CLEAR_MANY_BOUND) ||
                  (kick >= THROWIN_LONG_HIGH_BALL && kick <= THROWIN_LONG_MANY_BOUND);
    // From 85 % with a power of 20 or less up to the whole way with 90.
    return isLong ? std::clamp(0.85f + 0.15f * float(param_power - 20) / 70, 0.85f, 1.f) : 1;
}

TEAM_DATA::TEAM_DATA() { std::iota(order_tidx.begin(), order_tidx.end(), 0); }

// The reset also puts `order_tidx` back to 0 to 19. Places without a player keep the invalid side,
// by which getPlayer recognises them.
void TEAM_DATA::set(MTC_TEAM_SIDE side, const Palvo::HttpRequest::SMpTeamInfo& info) {
    *this = {};

    if (info.team_edit) {
        team_name = info.team_edit->name;
        team_emblem = info.team_edit->emblem_id;
    }

    team_rank = info.rank;
    formation_id = info.formation_id;
    grade_score = info.grade_score;
    graph_type = info.graph_type;
    radar_chart = info.eval_graph ? info.eval_graph : New<Palvo::HttpRequest::SMpEvaluateGraph>();

    for (int i = 0; i < kPlayers; ++i) {
        auto player = info.player_list.get(i);
        if (!player) continue;
        pldata[i].set(*player);
        pldata[i].team_side = side;
        pldata[i].shutujou_flag = i < kRegulars ? PL_SHUTUJOU_USENOW : PL_SHUTUJOU_NOTUSE;
    }
}

int TEAM_DATA::getRidx(int pidx) const {
    auto found = std::find(order_tidx.begin(), order_tidx.begin() + kRegulars, pidx) - order_tidx.begin();
    return found < kRegulars ? int(found) : -1;
}

PLAYER_DATA* TEAM_DATA::getPlayer(int pidx) {
    // As an unsigned number -1 is far above kPlayers, so a failed getPidx ends here as nullptr.
    return uint32_t(pidx) < kPlayers && pldata[pidx].team_side != MTC_TEAM_SIDE_INVALID ? &pldata[pidx] : nullptr;
}

bool TEAM_DATA::isInPitch(int ridx) const {
    auto player = GetRegularPlayerData(ridx);
    return player && player->shutujou_flag == PL_SHUTUJOU_USENOW;
}

bool TEAM_DATA::changePlayer(int bidx_in, int ridx_out) {
    PLAYER_DATA* in = getPlayer(getPidx_Bench(bidx_in));
    PLAYER_DATA* out = GetRegularPlayerData(ridx_out);
    if (!in || !out) return false;
    std::swap(in->posi_index, out->posi_index);
    std::swap(in->shutujou_flag, out->shutujou_flag);  // whoever goes out is NOTUSE again: nobody asks this of the bench
    // On a fresh team, bench place 2 for slot 5 swaps 13 and 5: getPidx(5) is then 13, and
    // getRidx(5) is -1.
    std::swap(order_tidx[kRegulars + bidx_in], order_tidx[ridx_out]);
    return true;
}

// Call it once per foul and side: a repeated call would count the same yellow card twice and so
// make it red.
void TEAM_DATA::UpdatePlayerInfo_OutOfPlay(const MTC_OutOfPlayInfo& foul, MTC_POSITION_SIDE side) {
    if (!IS_OUTOFPLAY_FOUL(foul.outofplayID)) return;
    PLAYER_DATA* fouler = foul.foulPlayer.pos_side == side ? GetRegularPlayerData(foul.foulPlayer.ridx) : nullptr;
    if (fouler && IS_FOUL_YELLOW_CARD(foul.foulDegree)) fouler->addCardYellow();
    if (fouler && IS_FOUL_RED_CARD(foul.foulDegree)) fouler->addCardRed();

    // Whoever was fouled has touched the ball last.
    PLAYER_DATA* victim = foul.lastTouchPlayer.pos_side == side ? GetRegularPlayerData(foul.lastTouchPlayer.ridx) : nullptr;
    if (victim && IS_FOUL_INJURY(foul.foulDegree)) victim->injury = 1;
}

void TEAM_DATA::sendOff(const MTC_OutOfPlayInfo& foul, MTC_POSITION_SIDE side) {
    if (!IS_OUTOFPLAY_FOUL(foul.outofplayID) || foul.foulPlayer.pos_side != side) return;
    PLAYER_DATA* fouler = GetRegularPlayerData(foul.foulPlayer.ridx);
    // A second yellow card counts too, since addCardYellow sets `card_red`.
    if (fouler && fouler->card_red > 0) fouler->shutujou_flag = PL_SHUTUJOU_REDCARD;
}
