#pragma once

#include "widgets/Icon.h"

// A club's emblem, or a country's flag, over its two colours and with its grade.
class ClubEmblem : public Palvo::Common::UI::Icon {
public:
    void Set(int emblemId, int teamColor1Id, int teamColor2Id, int teamGrade, bool isNationalFlag = false);
    void Draw(engine::DrawList& list) const override;

private:
    Color mColors[2] = {{0, 0, 0, 0}, {0, 0, 0, 0}};
};
