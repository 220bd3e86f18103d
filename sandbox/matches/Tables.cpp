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
    for (int result = 0; result < kPlaysetResults; ++result) {
        Take take = takeOf(id, Result(result));  // a scene, and whether it is mirrored
        row.sceneData[result] = {
            .file = fileOf(*take.scene), .flip = take.flip, .resultStatus = kind.status[result], .ball = take.scene->hasBall()};

        // The rival is the same for all results, but not each of their scenes has him.
        if (!take.scene->hasRival()) continue;
        row.actor2 = rivalOf(kind.family);
        bool isKeeper = row.actor2 == Role::GKP;  // who comes out of his goal, and doesn't tackle
        row.play2 = isKeeper ? PlayType::GK_TOBIDASI : PlayType::TACKLE;
    }
    return row;
}

// When and where somebody's part in a scene begins and ends.
PlaysetActorMotInfo partOf(const Movement& movement) {
    if (movement.path.empty()) return {};
    Waypoint from = movement.path.front();
    Waypoint to = movement.at(movement.ends());  // his part can end before his path does
    return {.startFrame = int(movement.begins()),
        .endFrame = int(movement.ends()),
        .startPos = from.place(),
        .endPos = to.place(),
        .startAngleY = MTC_DEG_TO_RAD(from.turn),
        .endAngleY = MTC_DEG_TO_RAD(to.turn)};
}

PlaysetActorMotInfo ballPartOf(const Scene& scene) {
    if (!scene.hasBall()) return {};
    return {.startFrame = int(scene.ballBegins()),
        .endFrame = int(scene.ballEnds()),
        .startPos = scene.ballAt(scene.ballBegins()),
        .endPos = scene.ballAt(scene.ballEnds())};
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
