#pragma once

namespace engine {

// From now on, a crash tells on the terminal what was logged last and where it happened, and then takes its usual course.
void reportCrashes();

}  // namespace engine
