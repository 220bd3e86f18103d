#pragma once

#include "engine/Callback.h"
#include "engine/Node.h"
#include "match/cutscene/MatchEventActorAssign.h"

class Camera;
class MatchCast;
class MatchEventScenes;
class MatchManager;
class MatchSoundController;
class MatchUIController;
class MatchZevoriScene;

namespace Palvo::HttpRequest {
struct SMpMatchZevoriPlay;
}

// The highlights of a 3D match: where the server has marked one, a staged play with the match's own players is shown, and
// the match goes on behind it.
class MatchHighlights : public Component {
public:
    enum ZEVORI_PLAY_STATE { IDLE, REQUEST, PLAYING };

    void Init(
        MatchManager& match, MatchCast& cast, MatchEventScenes& scenes, MatchUIController& hud, MatchSoundController& sound);
    Routine DownloadZevoriScene();

    void OnHistoryPlayJustStart(int step);  // asks for the highlight that begins with this step, if there is one
    ZEVORI_PLAY_STATE state() const { return m_req_zevori_scene; }
    bool IsRequestingZevoriScene() const { return m_req_zevori_scene == REQUEST; }
    Routine PlayZevoriScene();  // shows the highlight that was asked for, and lets the match catch up with it
    void SkipZevoriPlayIfExist();
    MatchZevoriScene* scene() const { return m_inst_zevori_scene.get(); }

    Callback<Camera*> onCamera;  // called at each cut; gets nullptr when the usual camera takes over again
    Callback<Node*> onBall;      // tells the nets which ball to follow: that of the highlight, and none when it ends
    Callback<> onBegin, onEnd;

    void OnLateFrame() override;

private:
    using Record = Palvo::HttpRequest::SMpMatchZevoriPlay;
    void AssignZevoriPlayer(const Record& play);  // makes the figures of the scene look like players of the match
    void ReflectMatchPlayerToZevoriPlayer(const MatchEventActorAssign::SelectionData* selection, Node* actor);

    MatchManager* mMatch = nullptr;
    Handle<MatchCast> mCast;
    Handle<MatchEventScenes> mScenes;
    Handle<MatchUIController> mHud;
    Handle<MatchSoundController> mSound;
    ZEVORI_PLAY_STATE m_req_zevori_scene = IDLE;
    Handle<MatchZevoriScene> m_inst_zevori_scene;
    Handle<Camera> mCamera;  // the one that onCamera was called with last
};
