#pragma once

#include "engine/Bundle.h"
#include "matchcore/SceneActors.h"

// Who takes part in a staged scene, and how, as a file. Only scenes that aren't built in have one, which is downloaded.
class MEventSceneConfigInfo : public Object {
public:
    SceneActorAssign m_scene_settings;

    static constexpr engine::AssetKind kind = engine::AssetKind::Data;
    static Ref<MEventSceneConfigInfo> fromFile(std::string_view bytes);
    static Ref<MEventSceneConfigInfo> standIn() { return New<MEventSceneConfigInfo>(); }
    std::string toFile() const;
};

// The name of a role's clip in the package of all scenes: "sce_goal_002_01_mn1".
String GetSceneClipName(const SceneActorAssign& scene, SCENE_ACTORTYPE_ID role);
