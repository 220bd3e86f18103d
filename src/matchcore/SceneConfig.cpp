/*
 * Writes a scene's assignment to bytes and reads it back, and builds the names of its clips. Both
 * directions go through the fields in the same order, so a change to one needs the same change in
 * the other.
 */
#include "matchcore/SceneConfig.h"

#include "engine/space/File.h"

constexpr std::string_view kBegin = "palvo scene config 1\n";  // how such a file begins

std::string MEventSceneConfigInfo::toFile() const {
    const SceneActorAssign& s = m_scene_settings;
    engine::file::Writer out;
    out << s.scene_id << s.scene_name << s.card << s.scene_play_pos << s.camera_fov;
    out << uint8_t(s.use_cam_inerest) << uint8_t(s.use_scalex_as_fov);
    for (auto& actor : s.actor_info) {
        out << uint8_t(actor.assign_flag) << actor.actor_face;
        out.list(actor.hand);
    }
    return out.finish(kBegin);
}

Ref<MEventSceneConfigInfo> MEventSceneConfigInfo::fromFile(std::string_view bytes) {
    auto made = New<MEventSceneConfigInfo>();
    SceneActorAssign& s = made->m_scene_settings;
    engine::file::Reader in(bytes, kBegin);

    auto flag = [&] {
        uint8_t value = 0;
        in >> value;
        return value != 0;
    };

    in >> s.scene_id >> s.scene_name >> s.card >> s.scene_play_pos >> s.camera_fov;
    s.use_cam_inerest = flag();
    s.use_scalex_as_fov = flag();

    // The file holds no count of roles: both sides walk the whole array, so a new role changes the
    // layout.
    for (auto& actor : s.actor_info) {
        actor.assign_flag = flag();
        in >> actor.actor_face;
        in.list(actor.hand);
        // The model of a hand is looked up by these two numbers.
        for (auto& hand : actor.hand) in.check(uint32_t(hand.hand_side) < 2 && uint32_t(hand.hand_shape) < kHandShapes);
    }

    // The object is filled before it is known whether the bytes were good, so it is handed out
    // only now.
    return in.whole() ? made : nullptr;
}

String GetSceneClipName(const SceneActorAssign& scene, SCENE_ACTORTYPE_ID role) {
    // In the order of SCENE_ACTORTYPE_ID.
    constexpr const char* kRoles[] = {"cam", "ump", "bal", "mn1", "mn2", "mn3", "sb1", "sb2", "sb3", "sb4", "gk", "w1", "w2",
        "w3", "w4", "l1", "l2", "l3", "l4"};
    // The role serves as an index, so it must lie between CAM and L4; NONE is -1 and has no name
    // here.
    return scene.scene_name + "_" + kRoles[int(role)];
}
