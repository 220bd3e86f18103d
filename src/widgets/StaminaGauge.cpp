#include "widgets/StaminaGauge.h"

#include "api/Prize.h"
#include "api/Tournament.h"
#include "common/DaskExt.h"
#include "engine/T.h"
#include "model/Context.h"
#include "model/Context2.h"

WIDGET(Palvo::Scenes::Shared::StaminaGauge)
WIDGET(Palvo::Scenes::Shared::RoomMatchTicket)

namespace Palvo::Scenes::Shared {

// Minutes and seconds below the count.
static String nextIn(int64_t seconds) { return "\n<size=18>" + DaskExtensions::SecToStr(seconds).substr(3) + "</size>"; }

void StaminaGauge::OnFrame() {
    auto& info = Context::GetResourceInfo();
    if (!info) return;
    const char* key = info->sche_en > info->sche_en_max ? "home_stamina_over" : "home_stamina";
    String text = "[cus icon=icon_stamina] " + T(key, info->sche_en, info->sche_en_max);
    if (onClick) text = text + " [cus icon=icon_plus]";
    if (info->sche_en < info->sche_en_max) text = text + nextIn(Context::GetTimeEstimate());
    SetText(text);
}

void RoomMatchTicket::OnFrame() {
    auto& info = Context2::GetRoomMatchResourceInfo();
    if (!info) return;
    String text = "[cus icon=icon_ticket] " + T("header_friend_ticket_num", info->ticket, info->ticket_max);
    if (info->ticket < info->ticket_max) text = text + nextIn(Context2::GetTicketEndTime());
    SetText(text);
}

}  // namespace Palvo::Scenes::Shared
