#pragma once

#include "engine/ui/Graphic.h"

// Signs that stand for something that has happened. What is unknown shows nothing.
namespace Palvo::Scenes::Shared {

// Whether a rank rose, fell or stayed; a lower number is better. A former rank below 1 is unknown.
class UpDownSp : public Image {
public:
    void Set(int newVal, int oldVal);
};

// What happened in a match: goals, cards, substitutes, injuries.
class HistorySp : public Image {
public:
    void Set(int type);
};

}  // namespace Palvo::Scenes::Shared
