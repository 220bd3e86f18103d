#pragma once

#include "engine/String.h"

namespace Palvo::HttpRequest {
struct SSvCalendarWeek;
}

// What the calendar says of a week, whatever the competition.
namespace Palvo::Scenes::ScheduleProgressCalendar {

String LogoOf(const HttpRequest::SSvCalendarWeek& week);     // the name of a picture, or ""
String TitleOf(const HttpRequest::SSvCalendarWeek& week);    // "Round 12", "Open Cup, semi-final"
String ScoreOf(const HttpRequest::SSvCalendarWeek& week);    // our goals first
String PlacingOf(const HttpRequest::SSvCalendarWeek& week);  // how far the club got when a competition has ended

}  // namespace Palvo::Scenes::ScheduleProgressCalendar
