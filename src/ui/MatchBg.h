#pragma once

#include "engine/String.h"
#include "model/SceneMode.h"

// The pictures behind a match.
namespace AbName::Match {

String MatchTopBg();  // the picture before a match: the club's locker room
// The picture behind the result; some events name one of their own.
String Bg(Palvo::Scenes::Shared::Match::SceneMode mode, Palvo::Scenes::MatchTop::GameEvent event, const String& name = {});

}  // namespace AbName::Match
