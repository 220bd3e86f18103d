/*
 * Fills a pill-shaped tag with a nickname from the master data and lets both gestures open its
 * detail.
 */
#include "widgets/NicknameIcon.h"

#include "api/MasterPlayer.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "model/ext/Lookups.h"
#include "model/open/Details.h"
#include "ui/EventListener.h"

WIDGET(Palvo::Scenes::Shared::NicknameIcon)

void Palvo::Scenes::Shared::NicknameIcon::UpdateContents(int nicknameId) {
    constexpr float kPillRadius = 20;
    constexpr Vec2 kPillMargin = {18, 4};
    auto nickname = HttpRequest::GetNickname(nicknameId);
    // Set on each call, so that an icon hidden by an unknown id comes back with the next valid
    // one.
    SetActive(bool(nickname));
    if (!nickname) return;
    SetPlate(nickname->skill_id ? palette::kRare : palette::kPale);
    SetRadius(kPillRadius);
    mMargin = kPillMargin;
    SetText(nickname->name);
    SetCatchesRays(true);
    auto& finger = EventListener::Get(node());
    finger.mOnClick = finger.mOnLongPress = unbound([nickname] { Open::Detail(nickname); });
}
