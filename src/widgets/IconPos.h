#pragma once

#include "widgets/Tag.h"

namespace Palvo::Scenes::Shared {

// A position on the pitch, in the colour of its line. A number that stands for no position shows nothing.
class IconPos : public Tag {
public:
    void SetPosID(int posId);      // one of the four lines, from goalkeeper to forward
    void SetPosBase(int posBase);  // one of nine kinds, such as wing-back, on either side of the pitch
    void SetPosDetail(int posDetailId);
    // Shows the most exact of these that is not 0; when all are 0, every position.
    void Set(int posId, int posBase, int posDetailId);
    static Color InkOf(int posId);  // for words on the colour of a line
    void SetEnableDraw(bool enabled) { SetTint({1, 1, 1, enabled ? 1 : .25f}); }
    void OnCreate() override;

private:
    void show(const String& name, int posId);
};

}  // namespace Palvo::Scenes::Shared
