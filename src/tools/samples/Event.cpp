// Samples: what each screen of group rankings and of news about events needs to be opened on its own.
#include "model/open/Event.h"
#include "api/Common.h"
#include "api/Event.h"
#include "api/Menu.h"
#include "engine/Clock.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

SAMPLE(EventNoticeDialog::Builder) {
    builder.mEventDialog = New<SSvNoticeDialog>();
    builder.mEventDialog->img_name = "banner_news_01";  // the screen itself adds ".png"
    builder.mEventDialog->text = T("looks_long");
    builder.mEventDialog->dest_button_msg = T("looks_event");
    builder.mOnOkClickedNextSceneCb = [] {};  // in place of the screen that the button leads to
}

SAMPLE(NewEventDialog::Builder) {
    constexpr int kThreeDays = 3 * 24 * 60 * 60;
    builder.mEventDialog = New<HttpRequest::Common::SSvEventNoticeDialog>();
    builder.mEventDialog->img_name = "banner_arena_01.png";
    builder.mEventDialog->event_end_ts = Clock::wallMilliseconds() / 1000 + kThreeDays;
    builder.mEventDialog->dest_button_msg = T("looks_event");
    builder.mOnOkClickedNextSceneCb = [] {};  // the button is hidden without it
}

static Ref<EverybodyPlays::Notice> groupNotice() {
    auto top = fetch(Event::EventGroupRankingTopRequest::Create());
    auto notice = New<EverybodyPlays::Notice>();
    notice->img_banner = top->banner->image + ".png";
    notice->info_text = top->info_msg;
    notice->event_end_ts = double(top->fin_ts);
    notice->group_info = top->rank_info_list[0]->group_info;
    notice->dest_button_msg = T("looks_event");
    return notice;
}

SAMPLE(EverybodyPlays::EntryDialog::Builder) { builder.mEventDialog = groupNotice(); }
SAMPLE(EverybodyPlays::EntryDetailDialog::Builder) {
    builder.mEventDialog = groupNotice();
    builder.mOnOkClickedNextSceneCb = [] {};  // the button is hidden without it
}

}  // namespace Palvo::Samples
