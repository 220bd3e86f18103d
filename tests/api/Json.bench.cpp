#include "api/Player.h"
#include "api/Team.h"
#include "common/RecordJson.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <rapidjson/document.h>

#include <chrono>
#include <memory>

namespace {

using namespace Palvo::HttpRequest;

// A club of many players, as the game's largest replies have it.
const std::string& reply() {
    static const std::string text = [] {
        std::string player =
            R"({"hc_id":0,"has_flv":0,"syn_p":0,"syn_id":0,"uniq_id":881234567890,"d_type":3,"d_id":20311,"g_id":4)"
            R"(,"name":"ロベルト・サントス","s_name":"サントス","has_nick":0,"nick":"","career":"","is_disp_career":1,"ps_expl_unlocks":[1,0,0])"
            R"(,"salary":120000,"body_id":3,"hair_id":112,"hair_color":4,"skin_color":2,"face_id":80,"skin_bri":0.15,"skin_con":1.0)"
            R"(,"pos_idx":11,"pos_id":9,"tact_attr":2,"country":55,"club":1204,"number":10,"rarity":6,"exp":120345,"lv":78,"lv_max":80)"
            R"(,"aw_id":12,"aw_lv":3,"aw_lv_max":5,"evol_cnt":1,"can_lb":1,"cond":3,"f_lock":1,"f_lock_enha_msg":"強化中のため選択できません")"
            R"(,"pm_sc":81234,"t_sc":45000,"o_sc":33000,"s_sc":12000,"pl_gr":7,"pl_gr_sc":90000,"ps_id":204,"ps_m_lv":4)"
            R"(,"ps_skls":[{"slot_idx":0,"ids":[101,102],"lvs":[3,5]},{"slot_idx":1,"ids":[188],"lvs":[1]}],"skl_ih_slots":[1,2,0],"abis":[{"vals":[4,12,3,0]},{"vals":[7,1,2,0]}])"
            R"(,"areas":[0,0,0,1,1,1,2,2,3,3,2,1,0,0],"pms":[{"pm_type":1,"vals":[812,40,0]},{"pm_type":2,"vals":[731,12,5]},{"pm_type":3,"vals":[655,0,0]})"
            R"(,{"pm_type":4,"vals":[598,10,1]},{"pm_type":5,"vals":[720,33,0]},{"pm_type":6,"vals":[801,21,0]}],"pl_evals":[80,70,65,60,55,90])"
            R"(,"stats":{"seasons":[12,8,31],"totals":[120,84,310]},"wears":[[12,3,4],[13,1,1],[20,4,2]],"is_empty":0})";
        std::string text = R"({"res_code":0,"client_wait":0,"server_time":1700000000000,"player_detail_list":[)" + player;
        while (text.size() < 1'000'000) text += "," + player;
        return text + "]}";
    }();
    return text;
}

template <class F>
double seconds(F read) {
    auto begin = std::chrono::steady_clock::now();
    benchmark::DoNotOptimize(read());
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

// Runs both by turns, so that other work on the machine disturbs them alike, and takes the best time of each.
void ReadMegabyte(benchmark::State& state) {
    // The game's main() sets the same. Without it, most of the time goes to memory that the system takes back each time.
    mallopt(M_MMAP_THRESHOLD, 128 << 10);
    mallopt(M_TRIM_THRESHOLD, 4 << 20);

    double records = 1, tree = 1;
    for (auto _ : state) {
        records = std::min(records, seconds([] { return wire::fromJson<Team::TeamPlayerListResponse>(reply()); }));
        tree = std::min(tree, seconds([] {
            auto document = std::make_unique<rapidjson::Document>();
            document->Parse(reply().c_str());
            return document;
        }));
    }
    state.counters["records_ms"] = records * 1000;
    state.counters["rapidjson_tree_ms"] = tree * 1000;
    state.counters["ratio"] = records / tree;  // about 1
}
BENCHMARK(ReadMegabyte)->Iterations(300);

}  // namespace
