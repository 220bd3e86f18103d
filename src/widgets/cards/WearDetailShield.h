#pragma once

#include "widgets/cards/DetailShield.h"

namespace Palvo {
class ClWearData;
}

namespace Palvo::Common::UI {

// The card of a piece of gear: `ELEMENT(WearDetailShield, mCard)`, then `mCard->PopulateData(wear)`. If the player for whom
// gear is being chosen can't put it on, the card says so by itself.
class WearDetailShield : public DetailShield {
public:
    enum DisplayMode { WearType, Buff, PlayStyle };

    void PopulateData(const Ref<ClWearData>& wear, DisplayMode mode = WearType);
    void PopulateData(int wearId);  // shows what such gear is like, without a piece that somebody owns
    void ChangeDisplayMode(DisplayMode mode) { PopulateData(mWear, mode); }

    // Call at most one of these, after the card was filled.
    void SetEquipCover();                              // the player in question wears it
    void SetNameCover(const String& name, int posId);  // somebody else wears it
    void SetRemoveCover();                             // nobody wears it: for a list from which gear is taken off

    void SetImproveNumText(const String& text);  // shows this text in place of its level
    // Draws a frame around the chosen card. Gear that the player wears now keeps the frame of SetEquipCover() instead.
    void SetCursor(bool chosen) { DetailShield::SetCursor(chosen && !mIsWornNow); }

    void OnFrame() override;

protected:
    const Spot& spot(int part) const override;
    void ShowDetail() const override;

private:
    void fillWithType();
    void fillWithBuffs();
    void fillWithStyle();
    void cover(const String& text, Color plate);
    void writeLevel();
    void writeType();
    void coverUnable();
    void unfade(int part);

    Ref<ClWearData> mWear;
    DisplayMode mMode = WearType;
    bool mIsNameCovered = false, mIsWornNow = false;
};

}  // namespace Palvo::Common::UI

using Palvo::Common::UI::WearDetailShield;
