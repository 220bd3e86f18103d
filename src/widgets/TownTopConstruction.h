#pragma once

#include "engine/ui/Element.h"

class Image;
class Label;

namespace Palvo::HttpRequest {
struct SSvBuildSchedule;
}

// What is being built in a place of the town, and how long that will still take.
class TownTopConstruction : public Component {
public:
    // Calls `endCb` once the work is done.
    void Update(const Ref<Palvo::HttpRequest::SSvBuildSchedule>& data, const Callback<>& endCb);
    void OnFrame() override;

protected:
    ELEMENT(Image, mExpansionIcon);
    ELEMENT(Image, mConstructionIcon);
    ELEMENT(Label, mName);
    ELEMENT(Label, mTime);

private:
    int64_t mEndTime = 0;  // 0 while nothing is being built
    Callback<> mEndCb;
};
