#pragma once

#include "engine/Object.h"
#include "engine/String.h"
#include "matchcore/History.h"

namespace Palvo::HttpRequest {
struct SMpEvaluateGraph;
struct SMpPlayerInfo;
struct SMpTeamInfo;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvFormationBase;
}

// Whether a player has been on the pitch, and why he left it.
enum PL_SHUTUJOU_ASG : int { PL_SHUTUJOU_NOTUSE, PL_SHUTUJOU_USENOW, PL_SHUTUJOU_USED, PL_SHUTUJOU_INJURY, PL_SHUTUJOU_REDCARD };

struct PLAYER_DATA {
    String name, short_name;
    int uni_num = 0;     // on his shirt
    int hp_current = 0;  // stamina
    int hp_max = 0;      // his stamina at the start of the match, which counts as his best
    int injury = 0;
    int data_type = 0;  // a GameDef::PLAYER_DATA_TYPE_…
    int64_t uniq_id = 0;
    int acce_model_id = 0, body_model_id = 0, face_model_id = 0, hair_model_id = 0, body_color_id = 0, hair_color_id = 0;
    MTC_TEAM_SIDE team_side = MTC_TEAM_SIDE_INVALID;  // invalid for a place that nobody has
    int posi_index = 0;                               // his place in the formation: 1 the goalkeeper, 0 none
    int suitable_posi_detail = 0;                     // his own detailed position, wherever he plays now
    bool is_special_gk = false;                       // had to go in goal
    int synonym_id = 0;
    int64_t plid = 0;  // his id in the base data
    struct GoalPerformance {
        int goal_p_id;  // the scene in which he celebrates
        int rate;       // how often he does so, in a hundred goals
    };
    std::vector<GoalPerformance> sp_goal_performance;
    int param_speed = 0, param_power = 0, param_stamina = 0;
    float totalRunDist = 0;           // metres that he has run without the ball
    float totalMinusHPByRunDist = 0;  // the stamina that running has cost him
    int card_yellow = 0, card_red = 0;
    PL_SHUTUJOU_ASG shutujou_flag = PL_SHUTUJOU_NOTUSE;

    void set(const Palvo::HttpRequest::SMpPlayerInfo& info);
    // The detailed position he plays now, in his team's formation; -1 when that is not known.
    int ActualPosiDetail(const Palvo::HttpRequest::Common::SSvFormationBase* formation) const;
    bool IsInjury() const { return injury > 0; }
    bool IsEnable() const { return card_red < 1 && injury < 1; }
    void SetHp(int hp);
    // Who began without any stamina is always tired.
    bool isTiredMotionNow() const { return hp_max <= 0 || hp_current * 100.f / hp_max < 30; }
    void addCardYellow();  // the second sends him off
    void addCardRed() { card_red = 1; }

    void addRunDist(float metres);
    float getMaxMovementPerFrame() const;  // metres
    // How far he gets a kick, as a share of its whole way. It is below 1 only for long kicks of weak players.
    float getKickLimitDistRate(MTC_KICK_TYPE kick) const;
};

// In a replay, a game plan with one of these as its `style` names a key man instead: of the attack, or of the defence.
inline constexpr int KEYMAN_OF = 100, KEYMAN_DF = 101;

// A team and its order. Of the order's twenty places the first eleven are the regular slots, the others the bench.
struct TEAM_DATA {
    static constexpr int kPlayers = 20, kRegulars = 11;

    String team_name;
    int team_emblem = 0, team_rank = 0, grade_score = 0, formation_id = 0;
    int graph_type = 0;  // the scale of the radar chart
    Ref<Palvo::HttpRequest::SMpEvaluateGraph> radar_chart;
    int gk_ridx = 0;
    std::array<PLAYER_DATA, kPlayers> pldata;
    std::array<int, kPlayers> order_tidx;        // for each place, the index of its player in pldata
    std::array<int, 2> key_player_ridx{-1, -1};  // offensive, defensive

    TEAM_DATA();
    void set(MTC_TEAM_SIDE side, const Palvo::HttpRequest::SMpTeamInfo& info);
    int getPidx(int ridx) const { return uint32_t(ridx) < kRegulars ? order_tidx[ridx] : -1; }
    int getPidx_Bench(int bidx) const { return uint32_t(bidx) < kPlayers - kRegulars ? order_tidx[kRegulars + bidx] : -1; }
    int getRidx(int pidx) const;       // -1 unless he is a regular now
    PLAYER_DATA* getPlayer(int pidx);  // none for a place that nobody has
    const PLAYER_DATA* getPlayer(int pidx) const { return const_cast<TEAM_DATA*>(this)->getPlayer(pidx); }
    PLAYER_DATA* GetRegularPlayerData(int ridx) { return getPlayer(getPidx(ridx)); }
    const PLAYER_DATA* GetRegularPlayerData(int ridx) const { return const_cast<TEAM_DATA*>(this)->GetRegularPlayerData(ridx); }
    bool isInPitch(int ridx) const;

    bool changePlayer(int bidx_in, int ridx_out);
    // Cards and injuries of a foul, for the side of the pitch on which the team plays.
    void UpdatePlayerInfo_OutOfPlay(const MTC_OutOfPlayInfo& foul, MTC_POSITION_SIDE side);
    // Takes a player with a red card off the pitch. That waits until the scenes of the foul have been shown.
    void sendOff(const MTC_OutOfPlayInfo& foul, MTC_POSITION_SIDE side);
};
