#pragma once

#include "model/open/Training.h"

namespace Palvo::Scenes::Shared {
class Trait;
}

// What a slot will become by a lesson. Defined in SkillLearning.cpp.
namespace Palvo::Scenes::AthleteDevSkillLearning {

constexpr int kPlayStyleSlot = 1, kLimitBreakSlot = 3;  // as requests and previews have them

struct Slot {
    int idx = -1, type = kPlayStyleSlot;
    int levelMax = 0;
    Ref<HttpRequest::Common::SSvPlayerSkillBase> next;  // has the price
};
Slot SlotOf(const Lesson& lesson);
void ShowWhatIsLearnt(Shared::Trait& line, const Lesson& lesson);

}  // namespace Palvo::Scenes::AthleteDevSkillLearning
