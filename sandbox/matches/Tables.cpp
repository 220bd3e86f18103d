// What the match has to know of the scenes: which one shows each result of a playset, and who is where when it begins and ends.
#include "matchcore/LogicTables.h"
#include "matchcore/MatchMath.h"
#include "sandbox/matches/Kicks.h"
#include "sandbox/matches/Match.h"

namespace sandbox::matches {

namespace {

PlaysetData playsetRow(int id) {
    const PlaysetKind& kind = kindOf(id);
    PlaysetData row;
    row.actor1 = actorOf(kind.family);
    row.play1 = kind.play1;
    for (int result = 0; result < 4; ++result) {
        Take take = takeOf(id, Result(result));  // a scene, and whether it is mirrored
        row.sceneData[result] = {fileOf(*take.scene), take.flip, kind.status[result], take.scene->hasBall()};

        // The rival is the same for all results, but not each of their scenes has him.
        if (!take.scene->hasRival()) continue;
        row.actor2 = rivalOf(kind.family);
        row.play2 = row.actor2 == Role::GKP ? PlayType::GK_TOBIDASI : PlayType::TACKLE;
    }
    return row;
}

// When and where somebody's part in a scene begins and ends.
PlaysetActorMotInfo partOf(const Movement& movement) {
    if (movement.path.empty()) return {};
    Waypoint from = movement.path.front();
    Waypoint to = movement.at(movement.ends());  // his part can end before his path does
    return {int(movement.begins()), int(movement.ends()), from.place(), to.place(), MTC_DEG_TO_RAD(from.turn),
        MTC_DEG_TO_RAD(to.turn)};
}

PlaysetActorMotInfo ballPartOf(const Scene& scene) {
    if (!scene.hasBall()) return {};
    return {int(scene.ballBegins()), int(scene.ballEnds()), scene.ballAt(scene.ballBegins()), scene.ballAt(scene.ballEnds())};
}

}  // namespace

MatchLogicTables logicTables() {
    MatchLogicTables tables;
    for (int kick = 0; kick < int(Kick::NUM); ++kick) tables.kickTypes.push_back(kickData(Kick(kick)));
    for (int id = 0; id < PLAYSET_ID_NUM; ++id) tables.playsets.push_back(playsetRow(id));
    for (int file = 0; file < PLAYSET_SCENE_FILE_ID_NUM; ++file) {
        const Scene& scene = sceneOf(file);
        auto& info = tables.sceneInfos.emplace_back();
        info.stem = scene.name;  // the names of its motion clips begin with it
        tables.sceneMotions.push_back({ballPartOf(scene), partOf(scene.actor), partOf(scene.rival)});
    }
    return tables;
}

}  // namespace sandbox::matches
