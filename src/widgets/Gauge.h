#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "engine/ui/Visual.h"

class Label;
class Slider;

namespace Palvo::Scenes::Shared {

// How much there is of something, with the numbers.
class Gauge : public Component {
public:
    void SetHeaderText(const String& text);
    void Show(int minVal, int maxVal, int currentVal);
    void Show_PtFormating(int minVal, int maxVal, int currentVal);  // writes the numbers as points

protected:
    ELEMENT(Label, mHeaderTxt);
    ELEMENT(Label, mNumTxt);
    ELEMENT(Slider, mGauge, gauge);
};

// A gauge with marks on the way.
class CheckPointGauge : public engine::Visual {
public:
    // Below each mark stands its value, alone or within the text that has this key.
    void Show(int minVal, int maxVal, int currentVal, const Array<int>& checkPoints, const String& key = {});
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {.min = 160, .preferred = 400, .flexible = 1}; }
    engine::Extent Height(float) const override { return {.preferred = 62}; }

private:
    int mMin = 0, mMax = 1, mCurrent = 0;
    Array<int> mCheckPoints;
    String mKey;
};

}  // namespace Palvo::Scenes::Shared
