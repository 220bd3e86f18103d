// 22 players in the kits of two teams run in the largest stadium, as a match shows them.
#include "chara3d/Figure.h"
#include "chara3d/KitMaterials.h"

#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Loop.h"
#include "engine/space/Camera.h"
#include "engine/space/Model.h"
#include "engine/space/Motion.h"
#include "engine/space/Quality.h"
#include "framework/ab/Manager.h"
#include "match/stadium/StadiumController.h"
#include "model/UniformSetting.h"

#include <benchmark/benchmark.h>

using namespace Palvo;
using RORUR::Ab::Data, RORUR::Ab::Manager;

namespace {

// Loads a file from the disk, without a host.
void load(const String& name) {
    // Players share parts and materials, so a name may come up many times but is read once.
    if (Manager::GetData(name)) return;
    auto data = New<Data>();
    data->name = name;
    data->asset = engine::Bundle::open(files::read(files::contentFolder() + "/host/assets/" + std::string(name)).value_or(""));
    data->state = Data::State::Loaded;
    // From here on GetData and LoadAsset find the bundle by its name, which is why each load comes
    // before the use.
    Manager::Merge(data);
}

// Shirt and socks share their colours. The bundle names are asked of the finished kit, so the
// colours are set first, and the materials are made only after all bundles and the ten digits are
// loaded.
Ref<KitMaterials> kitOf(int shirt, int pants) {
    auto kit = UniformSetting::Home();
    kit->Sht.Colors = kit->Sox.Colors = {shirt, 1, 1, 0};
    kit->Pnt.Colors = {pants, 1, 1, 0};
    kit->UniNumColor = 1;
    for (auto& name : KitMaterials::BundleNames(*kit)) load(name);
    for (int i = 0; i < 10; ++i) load("mat_ch_num_0" + std::to_string(i) + "_hm_alp.mat");
    return New<KitMaterials>(kit);
}

Ref<engine::Texture> pictureOf(const String& name) {
    load(name);
    return Manager::LoadAsset<engine::Texture>(name);
}

void addStadium() {
    constexpr int kStage = 13;
    load("bg_stg_01400");
    auto* stadium = Manager::LoadAsset<engine::Model>("bg_stg_01400")->Instantiate()->AddComponent<StadiumController>();
    StadiumController::Supporters fans = {pictureOf("tex_bg_cmn_audience_03_alp.psd"),
        pictureOf("tex_bg_cmn_audience_03_msk.psd"), pictureOf("tex_bg_cmn_sheet_03_dif.psd"),
        pictureOf("tex_bg_cmn_sheet_03_msk.psd"), {.2f, .4f, .9f, 1}};
    stadium->RepaperAudience(kStage, fans, fans, true);
    auto board = pictureOf("tex_bg_cmn_billboard_00000000_dif.psd");
    // One picture serves for all four boards, and both ends get the same supporters.
    auto boards = MatchBillboardTextureMaker::MakeBillboardTexture({board, board, board, board}, 2, 2);
    stadium->RepaperBillBoard(boards, boards, kStage);
}

struct Match {
    std::vector<Figure*> players;
    Camera* camera;

    Match() {
        // The manager comes first, as everything below loads through it.
        Node::Create("managers")->AddComponent<Manager>();
        // The running and idle motions that add plays come from this bundle.
        load("ch_bdy_basemodel_pl_ps");
        addStadium();
        Ref<KitMaterials> kits[] = {kitOf(23, 1), kitOf(15, 4)};
        // Even numbers wear the first kit and odd ones the second, which makes 11 players each.
        for (int i = 0; i < 22; ++i) players.push_back(add(i, *kits[i % 2]));
        Node* sun = Node::Create("Sun");
        sun->SetEulerAngles({50, -30, 0});
        sun->AddComponent<Light>()->intensity = .75f;
        Node* eye = Node::Create("Camera");
        eye->SetPosition({0, 11.5f, -18});
        eye->SetEulerAngles({27, 0, 0});
        camera = eye->AddComponent<Camera>();
        camera->background = Color::hex(0x9CC9F0);
        camera->fieldOfView = 60;
    }

    // Everything follows from i, so each run draws the same scene. Three bodies, twelve faces and
    // six heads of hair are dealt out in turn.
    Figure* add(int i, KitMaterials& kit) {
        Figure::Parts parts = {Format::text("ch_bdy_{0}.prefab", 1000001 + i % 3),
            Format::text("ch_fce_{0:D10}.prefab", 201 + i % 12), Format::text("ch_hir_{0:D7}.prefab", 2 + i % 6), ""};
        for (auto& name : {parts.body, parts.face, parts.hair}) load(name);
        auto* made = Node::Create("player")->AddComponent<Figure>();
        // The remainders scatter the players without chance: x runs from -11 to 11, and no two
        // players share it, because 7 and 23 have no common factor. For i = 7 it is 49 % 23 - 11 =
        // -8, and z is 35 % 31 - 12 = -9 + 1 = -8.
        made->node().SetPosition({float(i * 7 % 23) - 11, 0, float(i * 5 % 31) - 12});
        made->node().SetEulerAngles({0, float(i * 67), 0});
        made->Build(parts);
        // The teams alternate, so players 0 and 1 both wear number 1, and 20 and 21 wear 11.
        made->Wear(kit, i / 2 + 1);
        // The camera stands at z = -18. Those nearer than -6, here players 0, 1, 7, 13 and 19, get
        // level 1 and the others level 2.
        made->ShowLevel(made->node().position().z < -6 ? 1 : 2);
        auto* package = Manager::GetData("ch_bdy_basemodel_pl_ps").get();
        // Every fifth player stands idle and the others run.
        made->bodyMotion()->Play(Manager::LoadAsset<engine::Motion>(package, i % 5 ? "p_run_ff.anim" : "p_idle_xf.anim"));
        // Different starting times keep the runners out of step.
        made->bodyMotion()->SetTime(float(i) * .1f);
        return made;
    }
};

Match& match() {
    // Built at the first call and shared by both benchmarks. It is never deleted, so nothing is
    // torn down when the program ends.
    static auto& one = *new Match;
    return one;
}

}  // namespace

// Here the processor draws what a graphics card would.
static void drawingAMatch(benchmark::State& state) {
    // The library may call this function several times to find its number of rounds; the window is
    // opened only once.
    static const bool open = engine::Graphics::open(750, 1334, false);
    if (!open) return state.SkipWithError("nothing to draw with");
    match();
    auto draw = [] {
        // Counting starts anew with each frame, so the counters reported below are those of the
        // last frame and not a sum.
        engine::DrawCount::current() = {};
        engine::Loop::frame(1.f / 30);
        engine::drawSpace();
        engine::Graphics::finish();
    };

    // Pictures are sent, and shaders compiled as one player after the other runs into sight.
    for (int i = 0; i < 40; ++i) draw();

    for (auto _ : state) draw();
    state.counters["calls"] = engine::DrawCount::current().calls;
    state.counters["triangles"] = engine::DrawCount::current().triangles;
    engine::Graphics::savePicture("build/pictures/match.png");
}
// Process time includes all threads, so drawing done on other threads counts as well.
BENCHMARK(drawingAMatch)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

// Times the frame loop alone, with no drawing, at 60 frames a second instead of 30.
static void movingAMatch(benchmark::State& state) {
    match();
    for (auto _ : state) engine::Loop::frame(1.f / 60);
}
BENCHMARK(movingAMatch)->Unit(benchmark::kMillisecond);
