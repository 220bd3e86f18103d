#pragma once

#include "widgets/Tag.h"

namespace Palvo::Scenes::NpcArena {

// How hard an arena is, on a plate whose colour tells it as well.
class NpcArenaDifficultView : public Tag {
public:
    void Show(int arenaGrade);
};

}  // namespace Palvo::Scenes::NpcArena
