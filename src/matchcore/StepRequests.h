#pragma once

#include "matchcore/MatchHistoryManager.h"
#include "matchcore/Requests.h"

#include <optional>

// Where the scene of a step leaves its actors, and what the step asks of players and ball outside the scene. Both depend on the
// next steps, which a HistoryRing knows.

struct ScenePlace {
    Vec3 position;
    float orientation = 0;
};

// A scene moves as a whole, so that it ends where the next one needs it.
struct SceneMovement {
    Vec3 offset;
    float rotation = 0;
    float start = 0, end = 0;  // when it moves, in frames since the scene began
};

// The stretch of a step that is played now: after `from`, up to `to`.
struct StepSpan {
    float from, to;  // frames since the step began
    float frame;     // the same moment as `to`, in frames since the match began
    bool holds(float time) const { return from < time && time <= to; }
    float frameOf(float time) const { return time + frame - to; }
};

ScenePlace getSceneEndPosInfo(const HistoryRing& ring, const PALVO_MatchHistory& step, int role);
SceneMovement getPlaysetMovement(const HistoryRing& ring, const PALVO_MatchHistory& step);
// Adds to `requests` the commands that the player gets in this stretch.
void calcPlayerRequest(const HistoryRing& ring, const PALVO_MatchHistory* step, MTC_MatchPlayerIndex player, StepSpan played,
    PlayerRequests& requests);
// The kick that sends the ball out of this step's scene. None when it stays, or when nobody knows yet where it is taken.
std::optional<MTC_KickRequest> calcKick(const HistoryRing& ring, const PALVO_MatchHistory& step);
// How the ball comes back from the post or bar that it hits as this step ends.
std::optional<MTC_BallRequest> calcRebound(const HistoryRing& ring, const PALVO_MatchHistory& step);

// When play ends with an offside: the line that it was judged by, as it stood in this step.
struct OffsideLine {
    MTC_POSITION_SIDE defendingSide;
    Vec3 position;
};
std::optional<OffsideLine> getOffsideLinePosition(const HistoryRing& ring, const PALVO_MatchHistory& step);
