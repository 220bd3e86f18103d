#include "engine/Format.h"
#include "matchcore/LogicTables.h"
#include "matchcore/Predicates.h"
#include "sandbox/matches/Kicks.h"
#include "sandbox/matches/Match.h"

namespace sandbox::matches {

namespace {

PlaysetData playsetRow(int id) {
    const PlaysetKind& kind = kindOf(id);
    PlaysetData row;
    row.actor1 = kind.actor1;
    row.play1 = kind.play1;
    row.actor2 = kind.actor2;
    row.play2 = kind.play2;
    for (int result = 0; result < 4; ++result) {
        PlaysetSceneData& scene = row.sceneData[result];
        scene.file = fileOf(id, Result(result));
        scene.resultStatus = kind.status[result];
        scene.ball = true;
    }
    return row;
}

PlaysetActorMotInfo window(const Scene& scene, const Offset (&places)[2]) {
    auto at = [](const Offset& o) { return Vec3{o.aside, o.up, o.ahead}; };
    return {0, scene.frames, at(places[0]), at(places[1]), places[0].turn, places[1].turn};
}

KickTypeData kickRow(Kick kick) {
    const KickRow& from = rowOf(kick);
    KickTypeData row;
    row.function = MTC_KICK_FUNCTION(from.function);
    row.speed_min = row.speed_mid = row.speed_max = row.speed_limit_min = int(from.speed);
    row.distance_min = 5;
    row.distance_mid = 15;
    row.distance_max = 30;
    return row;
}

// The clips of a scene are named after it: bk_1on_drb_001_01_blh is what its ball holder does.
String stemOf(int file) {
    if (IS_SCENEFILE_THROWIN(file)) return Format::text("rs_thi_thr_{0:D3}_01", file - 863);
    return Format::text("bk_1on_drb_{0:D3}_{1:D2}", file / 20 + 1, file % 20 + 1);
}

}  // namespace

MatchLogicTables logicTables() {
    MatchLogicTables tables;
    for (int kick = 0; kick < int(Kick::NUM); ++kick) tables.kickTypes.push_back(kickRow(Kick(kick)));
    for (int id = 0; id < PLAYSET_ID_NUM; ++id) tables.playsets.push_back(playsetRow(id));
    constexpr Offset self[2] = {{0, 0, 0}, {0, 0, 0}};
    for (int file = 0; file < PLAYSET_SCENE_FILE_ID_NUM; ++file) {
        Scene scene = sceneOf(file);
        tables.sceneInfos.emplace_back().stem = stemOf(file);
        tables.sceneMotions.push_back({window(scene, scene.ball), window(scene, self), window(scene, scene.rival)});
    }
    return tables;
}

}  // namespace sandbox::matches
