#include "match/cutscene/MatchZevoriScene.h"

#include "engine/Log.h"
#include "engine/space/Camera.h"
#include "match/cutscene/ZevoriTriggers.h"
#include "match/sound/MatchSoundController.h"

// A scene is over so many seconds before the end of its timeline. At the very end its last camera goes off, whose picture has to
// stay until the match goes on.
constexpr float kEndsEarly = .1f;

void MatchZevoriScene::SetMatchSoundController(MatchSoundController* sound) {
    for (auto& trigger : m_SeTriggeis) trigger->m_sound_ctrl = sound;
}

void MatchZevoriScene::SetTeamSide(MTC_TEAM_SIDE side) {
    using enum MATCH_ZEVORIPLAY_SE;
    if (m_goalSeTrigger && (side == MTC_TEAM_SIDE_HOME || side == MTC_TEAM_SIDE_AWAY))
        m_goalSeTrigger->m_se_zevori = side == MTC_TEAM_SIDE_HOME ? SE_MATCH_CHEER_GOAL : SE_MATCH_CHEER_GOAL_AWAY;
}

void MatchZevoriScene::Play(const Callback<>& callback) {
    if (m_waiting_end) logWarning("MatchZevoriScene::Play: Play Command While Playing!\n");
    m_callback = callback;
    m_timeline_director->Play();
    m_waiting_end = true;
}

void MatchZevoriScene::Stop() { m_timeline_director->Stop(); }

bool MatchZevoriScene::IsPlaying() const {
    return m_timeline_director->isPlaying() && time() < m_timeline_director->duration() - kEndsEarly;
}

void MatchZevoriScene::StopSE() {
    for (auto& trigger : m_SeTriggeis) trigger->StopSE();
}

Camera* MatchZevoriScene::camera() const {
    auto shot = std::ranges::find_if(m_cameras, [](auto& camera) { return camera->node().activeInHierarchy(); });
    return shot == m_cameras.end() ? nullptr : shot->get();
}

void MatchZevoriScene::OnFrame() {
    if (!m_waiting_end || IsPlaying()) return;
    m_waiting_end = false;
    std::exchange(m_callback, {})();
}
