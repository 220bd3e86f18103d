#pragma once

#include "engine/Node.h"

// The way to the national team: take the job, choose a manager, call up players. Lies beside a skit that tells of it.
namespace Palvo::Base::NationalGuide {

enum Step { Inauguration, SelectManager, CallPlayer };
void Show(const Handle<Node>& root, int step);  // ends with the root; an unknown step shows nothing

}  // namespace Palvo::Base::NationalGuide
