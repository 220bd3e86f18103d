/*
 * Fills two header buttons with text that is written anew each frame from the resource info held
 * by the two contexts. The energy gauge also works out which share of its bar is full in OnFrame()
 * and keeps it for End(), which only draws. Both show the time until more comes back only while
 * the amount is below its maximum.
 */
#include "widgets/StaminaGauge.h"

#include "api/Prize.h"
#include "api/Tournament.h"
#include "common/DaskExt.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Palette.h"
#include "model/Context.h"
#include "model/Context2.h"

#include <algorithm>

WIDGET(Palvo::Scenes::Shared::StaminaGauge)
WIDGET(Palvo::Scenes::Shared::RoomMatchTicket)

namespace Palvo::Scenes::Shared {

// Cuts off one leading "00:", so "00:12:34" becomes "12:34" while "01:12:34" stays whole.
static String timeLeft(int64_t seconds) {
    String time = DaskExtensions::SecToStr(seconds);
    return time.startsWith("00:") ? time.substr(3) : time;
}
static String below(const String& text) { return "\n<size=18>" + text + "</size>"; }

String PlusSign(bool leadsOn) { return leadsOn ? "[cus icon=icon_plus]" : "<color=#ffffff66>[cus icon=icon_plus]</color>"; }

void StaminaGauge::OnFrame() {
    auto& info = Context::GetResourceInfo();
    if (!info || mIsHeld) return;
    const char* key = info->sche_en > info->sche_en_max ? "home_stamina_over" : "home_stamina";
    String text = "[cus icon=icon_stamina] " + T(key, info->sche_en, info->sche_en_max) + " " + PlusSign(bool(onClick));
    if (info->sche_en < info->sche_en_max) text = text + below(timeLeft(Context::GetTimeEstimate()));
    SetText(text);
    // The casts keep the fraction: 30 of 120 gives .25. 150 of 120 is held at 1, and a maximum of
    // 0 gives an empty bar instead of a division by zero.
    mShare = info->sche_en_max > 0 ? std::clamp(float(info->sche_en) / float(info->sche_en_max), 0.f, 1.f) : 0;
}

void StaminaGauge::End(engine::DrawList& list) const {
    constexpr float kHeight = 6, kFromSides = 10, kFromBottom = 2;
    Rect area = node().rect();
    Rect bar = {area.x + kFromSides, area.y + kFromBottom, area.width - 2 * kFromSides, kHeight};
    list.fill(bar, palette::kNight, kHeight / 2);
    bar.width *= mShare;
    // A very short bar gets a smaller radius, so that its corners fit: at a width of 4 it is 2,
    // not 3.
    if (bar.width > 0) list.fill(bar, palette::kGoodOnDark, std::min(kHeight, bar.width) / 2);
    Button::End(list);
}

void RoomMatchTicket::OnFrame() {
    constexpr int kMostTickets = 100;  // no more than these are drawn, whatever the server says
    auto& info = Context2::GetRoomMatchResourceInfo();
    if (!info) return;
    String text = T("header_friend_ticket_num", info->ticket, info->ticket_max);
    for (int i = 0; i < std::min(info->ticket, kMostTickets); ++i) text = "[cus icon=icon_ticket] " + text;
    if (info->ticket < info->ticket_max)
        text = text + below(T("header_friend_ticket_time", timeLeft(Context2::GetTicketEndTime())));
    SetText(text);
}

}  // namespace Palvo::Scenes::Shared
