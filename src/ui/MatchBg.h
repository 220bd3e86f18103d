#pragma once

#include "engine/String.h"
#include "model/SceneMode.h"

// The pictures behind a match.
namespace AbName::Match {

String MatchTopBg();  // the picture before a match: the club's locker room
// Behind the result; some events name a picture of their own.
String Bg(Palvo::Scenes::Shared::Match::SceneMode mode, Palvo::Scenes::MatchTop::GameEvent event, const String& name = {});

}  // namespace AbName::Match
