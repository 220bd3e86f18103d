#pragma once

#include "engine/ui/Graphic.h"

// Signs that stand for something that has happened. What is unknown shows nothing.
namespace Palvo::Scenes::Shared {

// A rank that rose, fell or stayed. The lower the number, the better; a former one below 1 is none.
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
