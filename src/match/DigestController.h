#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "engine/Component.h"
#include "match/sound/se_match.h"
#include "matchcore/MatchWork.h"

class MatchManager_Core;
class MatchUIController;
struct MTC_RestartInfo;
struct PALVO_MatchHistory;

namespace Palvo::HttpRequest {
struct SMpMatchHistoryDigest;
}

// Shows of a match only what the server calls its highlights. What lies between them runs through fast, seen from the top.
class DigestController : public Component {
public:
    using Highlights = Array<Ref<Palvo::HttpRequest::SMpMatchHistoryDigest>>;
    // Until this is called, the digest does nothing.
    void Init(MatchManager_Core& match, MatchUIController& hud, const Highlights& highlights);
    bool IsSkip() const { return m_skip_mode; }

    // What the director does for the digest.
    Callback<bool> onCamera;  // changes the camera at once: true for the fixed one above the pitch, false for the usual one
    Callback<Palvo::se_match> onSound;
    Callback<MTC_MATCH_SPEED> onSpeed;
    Callback<> onUsualSpeed;  // brings back the speed that the user has chosen

    // The core calls these.
    void OnHistoryPlayJustStart(const PALVO_MatchHistory& step);
    void OnMatchRestart(const MTC_RestartInfo& restart);

private:
    struct Range {
        int start = -1, end = -1;                    // steps of the match
        MTC_TEAM_SIDE team = MTC_TEAM_SIDE_INVALID;  // the team whose moment it is
    };
    Range CalcNextDigestStep(int step) const;
    void skip();
    void play();
    Routine DigestChange(MTC_TEAM_SIDE team);

    MatchManager_Core* m_match_manager = nullptr;
    MatchUIController* mHud = nullptr;
    Highlights m_digest_step_list;
    bool m_skip_mode = false;
    Range m_next_digest;  // what is left of the highlight that is shown; empty while none is
};
