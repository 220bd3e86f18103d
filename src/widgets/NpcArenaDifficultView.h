#pragma once

#include "widgets/Tag.h"

namespace Palvo::Scenes::NpcArena {

// How hard an arena is, on a plate of that colour.
class NpcArenaDifficultView : public Tag {
public:
    void Show(int arenaGrade);
};

}  // namespace Palvo::Scenes::NpcArena
