#pragma once

#include "engine/ui.h"

class ItemIcon;

namespace Palvo::HttpRequest {
struct SSvMission;
}

namespace Palvo::Scenes::HomeTop {

// The secretary speaks of the mission that comes next, and of its reward. A tap tells more.
class Speech : public engine::Visual {
public:
    void Set(const Ref<HttpRequest::SSvMission>& mission, const Callback<>& onTap);  // without one, nothing changes
    void AnimOut() { SetActive(false); }
    void Draw(engine::DrawList& list) const override;

protected:
    ELEMENT(ItemIcon, mMultiIcon);
    ELEMENT(Label, mMission);
    ELEMENT(Label, mMissionTitle);
};

}  // namespace Palvo::Scenes::HomeTop
