/*
 * Downloads a fixed list of files in the background, on a node under the kept root. Each round
 * asks for what is still missing, waits until the count of open requests is 0, pauses and checks
 * again. The node destroys itself once nothing is missing.
 */
#include "shell/FirstDownload.h"

#include "engine/Node.h"
#include "engine/Routine.h"
#include "framework/ab/Loader.h"
#include "framework/ab/Manager.h"

using namespace RORUR::Ab;

namespace {

constexpr const char* kFiles[] = {
    "chant_eu_1.cue", "se_match.cue", "bg_stg_00100", "ch_cmn_ball_00.prefab", "tl_sce_01003.prefab", "eff_skill_00001.prefab",
    "eff_skill_30003.prefab", "eff_skill_99999.prefab", "ch_bdy_umpire.prefab", "ch_fce_umpire.prefab", "ch_hir_umpire.prefab",
    "ch_cmn_card_00.prefab", "ch_cmn_card_01.prefab", "match_logic_data", "ch_bdy_basemodel_pl_ps", "ch_cmn_ball_ps",
    "ch_bdy_basemodel_sc", "ch_bdy_basemodel_ev",
};
constexpr float kTimeout = 60, kRetryInterval = 5;
constexpr int kRetries = 5;
constexpr const char* kName = "BackgroundDownload";

class BackgroundDownload : public Component {
public:
    void OnStart() override { Download(); }

private:
    Routine Download() {
        while (true) {
            // The files are checked anew in each round, so whatever a round failed to bring is
            // requested again in the next.
            Array<Ref<Data>> missing = Missing();
            if (missing.empty()) co_return node().Destroy();
            Loader* loader = Loader::Create(&node(), kTimeout, kRetries, 1);
            // Set before the first request, so that even a callback that came at once would be
            // counted.
            mLeft = missing.size();
            for (auto& data : missing) loader->Request(data, bind(this, [this] { --mLeft; }), true);
            co_await until([this] { return mLeft == 0; });
            loader->Destroy();
            co_await seconds(kRetryInterval);
        }
    }

    static Array<Ref<Data>> Missing() {
        return Manager::GetData(Array<String>(std::begin(kFiles), std::end(kFiles))).where([](auto& data) {
            // The state is refreshed first, since IsNeedDownload() is asked right after it.
            Manager::CheckState(data);
            return data->IsNeedDownload();
        });
    }

    int mLeft = 0;
};

}  // namespace

void FirstDownloadController::StartFirstDownload() {
    // The name serves as the guard: while a download is running, a second call does nothing.
    if (!Node::FindActive(kName)) Node::Create(kName, Node::KeptRoot())->AddComponent<BackgroundDownload>();
}
