#pragma once

#include "widgets/Tag.h"

namespace Palvo::Scenes::Shared {

// A position on the pitch, in the colour of its line. One that there isn't shows nothing.
class IconPos : public Tag {
public:
    void SetPosID(int posId);  // of the four lines
    void SetPosBase(int posBase);
    void SetPosDetail(int posDetailId);
    void Set(int posId, int posBase, int posDetailId);  // the most exact that isn't 0; every position without any
    void SetEnableDraw(bool enabled) { SetTint({1, 1, 1, enabled ? 1 : .25f}); }
    void OnCreate() override;

private:
    void show(const String& name, int posId);
};

}  // namespace Palvo::Scenes::Shared
