#include "match/DigestController.h"

#include "api/Replay.h"
#include "engine/Log.h"
#include "match/hud/MatchUIController.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/Predicates.h"

using enum Palvo::se_match;

void DigestController::Init(MatchManager_Core& match, MatchUIController& hud, const Highlights& highlights) {
    m_match_manager = &match;
    mHud = &hud;
    m_digest_step_list = highlights;
    m_skip_mode = false;
    m_next_digest = {};
}

// What is left of the highlight that the step belongs to. Of several, the first in the list counts.
DigestController::Range DigestController::CalcNextDigestStep(int step) const {
    for (auto& digest : m_digest_step_list) {
        if (step < digest->st || step > digest->en) continue;
        if (uint32_t(digest->team_side) < 2) return {step, digest->en, MTC_TEAM_SIDE(digest->team_side)};
        logError("DigestController::CalcNextDigestStep : Digest team_side[", digest->team_side, "] invalid!\n");
        return {step, digest->en, MTC_TEAM_SIDE_HOME};
    }
    return {};
}

void DigestController::OnHistoryPlayJustStart(const PALVO_MatchHistory& history) {
    if (!m_match_manager) return;
    int step = history.step();
    if (m_skip_mode) {
        m_next_digest = CalcNextDigestStep(step);
        bool isInHighlight = m_next_digest.start == step;
        if (isInHighlight) play();
        return;
    }

    // Step 0 is part of a highlight only if one begins there.
    bool isHighlightOn = step != 0 && step <= m_next_digest.end;
    if (isHighlightOn) return;

    bool beginsHighlight = m_digest_step_list.find([step](auto& digest) { return digest->st == step; });
    if (beginsHighlight) m_next_digest = CalcNextDigestStep(step);
    else skip();
}

// A restart ends the highlight, unless the highlight begins with it. In a shoot-out each kick is a restart, and ends nothing.
void DigestController::OnMatchRestart(const MTC_RestartInfo& restart) {
    if (!m_match_manager || m_skip_mode || IS_PKMATCH_MATCH_PHASE(restart.clock.phase)) return;
    const HistoryRing& ring = m_match_manager->getHistManager().ring(HISTORY_BUFFER_SOURCE_ID_CALC);
    auto first = ring.findHistoryWithStep(ring.getOldestStep());  // with which play goes on
    if (!first || !first->isRestart() || first->step() != m_next_digest.start) skip();
}

void DigestController::skip() {
    m_skip_mode = true;
    onSpeed(MTC_MATCH_SPEED_DIGEST);
    constexpr bool kFromAbove = true;
    onCamera(kFromAbove);
    m_next_digest = {};

    // A staged scene that is due has panels of its own, and brings those of play back when it ends.
    if (!m_match_manager->IsRequestingScenePlay()) mHud->SetMatchUIMode(MatchUIController::MATCH_INPLAY);
    onSound(CTRLL_CAMERA_MATCH_DIGEST);
}

void DigestController::play() {
    m_skip_mode = false;
    onUsualSpeed();
    DigestChange(m_next_digest.team);
}

Routine DigestController::DigestChange(MTC_TEAM_SIDE team) {
    m_match_manager->m_is_pause_digest_change = true;
    onSound(CTRL_CAMERA_MODE3);
    onSound(SE_MATCH_TRANSITION);

    auto goOn = [this] {
        constexpr bool kFromAbove = true;
        onCamera(!kFromAbove);
        m_match_manager->m_is_pause_digest_change = false;
    };
    co_await mHud->ExecTransition(bind(this, goOn), team);
}
