#pragma once

#include "engine/Node.h"

// The way to the national team: take the job, choose a manager, call up players. Lies beside a skit that tells of it.
namespace Palvo::Base::NationalGuide {

enum Step { Inauguration, SelectManager, CallPlayer };
void Show(const Handle<Node>& root, int step);  // goes with the root; a step that there isn't shows nothing

}  // namespace Palvo::Base::NationalGuide
