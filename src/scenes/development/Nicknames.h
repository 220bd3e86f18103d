#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/open/Nickname.h"

namespace Palvo {
struct UniformSettingGroup;
}
namespace Palvo::Scene {
class Base;
}
namespace Palvo::Common::UI {
class PlayerDetailShield;
}
namespace Palvo::Scenes::Shared {
class NicknameIcon;
class PositionsDiagram;
}  // namespace Palvo::Scenes::Shared

// What the nickname screens share.
namespace Palvo::Scenes::AthleteDevelopment::Nickname {

// A player and the nickname that he has now.
class PlayerInfo : public Component, public OwnLook {
public:
    void Set(const Ref<HttpRequest::SSvPlayerDetail>& player);
    void Dress() override;

private:
    ELEMENT(Common::UI::PlayerDetailShield, mPlayerIcon);
    ELEMENT(Shared::PositionsDiagram, mPosDiagram);
    ELEMENT(Label, mLblTxt, text("athlete_dev_top_nickname"));
    ELEMENT(Shared::NicknameIcon, mNicknameIcon);
    ELEMENT(Label, mEmptyTxt, text("athlete_dev_top_lock_text"));
};

int OwnedOf(const HttpRequest::Grow::TeamPlayerSynonymMenuResponse& menu, const HttpRequest::SSvPrize& item);
String CostText(const HttpRequest::SSvPrize& item, int owned);  // red when the user has too few

// Shows the nickname that has been learnt. A player's first nickname is kept, and `kept` is called. If he has one already, the
// user chooses between them on another screen, which leads back to `scene` or takes its place.
enum class Choice { LeadsBack, TakesItsPlace };
void Present(Palvo::Scene::Base& scene, const Ref<HttpRequest::Grow::TeamPlayerSynonymExecResponse>& learnt,
    const Ref<HttpRequest::SSvPlayerDetail>& player, const UniformSettingGroup& kits, const Callback<>& kept, Choice choice);

}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname
