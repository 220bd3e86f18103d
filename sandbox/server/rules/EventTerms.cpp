#include "sandbox/server/rules/EventTerms.h"

#include "api/SavedEvent.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr int kIdsATerm = 100, kJapanAhead = 9 * kHour;

static int64_t beginOf(int day) { return int64_t(day) * kDay - kJapanAhead; }

static SavedEventTerms& savedTerms(World& world) {
    auto& saved = world.ofAccount<SavedEventTerms>([](World& world, SavedEventTerms& terms) { terms.first_day = world.today(); });
    saved.day = std::max(saved.day, world.today());
    return saved;
}

EventTerm eventTermOf(World& world) {
    auto& saved = savedTerms(world);
    int days = saved.day - saved.first_day, day = days % kEventDays;
    return {days / kEventDays, day, beginOf(saved.day + 1), beginOf(saved.day + kEventDays - day)};
}

int WeeklyEvent::id(World& world) const { return (eventTermOf(world).number + 1) * kIdsATerm + type; }

Ref<Common::SSvEventMenu> WeeklyEvent::menu(World& world) const {
    auto menu = New<Common::SSvEventMenu>();
    menu->view_type = GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT;
    menu->event_type = type;
    menu->event_id = id(world);
    menu->topic_type = GameDef::EVENT_MENU_TOPIC_COLOR_RED;
    menu->topic_text = "開催中";
    menu->info_text = slogan;
    menu->banner_img = banner;
    menu->term_end_ts = double(eventTermOf(world).end);
    return menu;
}

Ref<SSvBanner> WeeklyEvent::shownBanner() const {
    auto shown = New<SSvBanner>();
    shown->image = banner;
    shown->action_type = GameDef::BANNER_ACTION_TYPE_WEBVIEW;
    shown->action_param = page;
    return shown;
}

bool WeeklyEvent::isNews(World& world) const {
    auto& saved = savedTerms(world);
    return saved.day > saved.first_day && !saved.read.contains(id(world));
}

void markEventRead(World& world, int eventId) {
    auto& read = savedTerms(world).read;
    read = read.where([eventId](int id) { return id % kIdsATerm != eventId % kIdsATerm; });
    read.add(eventId);
}

}  // namespace sandbox
