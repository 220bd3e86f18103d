// Samples: what each screen of the calendar, the login bonus and the rest of home needs to be opened on its own.
#include "model/open/Home.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/MasterMatch.h"
#include "api/Menu.h"
#include "api/TeamInfo.h"
#include "api/User.h"
#include "engine/Log.h"
#include "model/ext/Lookups.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;
using PALVO::Server::Define::GameDef;

static Ref<HttpRequest::Common::HomeResponse> home() { return fetch(HttpRequest::Common::HomeRequest::Create(0)); }

// First answers what would lie over the home screen: the login bonus, the lessons, and the news, one piece a visit.
SAMPLE(HomeTop::Builder) {
    constexpr int kVisits = 6, kLessons = 5;
    try {
        fetch(HttpRequest::Home::LoginStampRequest::Create());
        for (int lesson = 1; lesson <= kLessons; ++lesson) fetch(User::UserGuideViewedSetRequest::Create(lesson));
        for (int visit = 0; visit < kVisits; ++visit) {
            auto news = home()->notice_dialog_list;
            for (auto& notice : news) fetch(HttpRequest::Home::UserNoticeDialogReadRequest::Create(notice->notice_dialog_id));
        }
    } catch (const std::exception& error) {
        logWarning("something still hides home: ", error.what());  // as on a server that is told to fail
    }
}

enum StampState { Coming = 1, Due, Taken };  // in the numbers of the server

static Ref<HttpRequest::Home::SSvLoginStampAllItem> stampDay(int number, StampState state) {
    auto day = New<HttpRequest::Home::SSvLoginStampAllItem>();
    day->date = T("auto_setting_star_days_val", number);  // "Day 3"
    day->state = state;
    day->prize_list = prizes();
    return day;
}

SAMPLE(TutorialReward::Builder) {
    builder.mPrizeList = prizes().map([](auto& cell) { return cell->prize; });
}

SAMPLE(ScheduleProgressCalendar::Builder) { builder.mHome = home(); }

// Shows a made-up card, since the server gives the real one only once a day.
SAMPLE(LoginBonus::New_::Builder) {
    constexpr int kDays = 30, kToday = 17;
    auto card = New<HttpRequest::Home::SSvLoginStampResult>();
    card->type = GameDef::LOGIN_STAMP_TYPE_CONTINUE;
    card->name = T("looks_daily");
    for (int day = 1; day < kToday; ++day) card->all_item_list.add(stampDay(day, Taken));
    card->all_item_list.add(stampDay(kToday, Due));
    for (int day = kToday + 1; day <= kDays; ++day) card->all_item_list.add(stampDay(day, Coming));
    builder.mStampResultList = {card};
}

SAMPLE(LoginBonusItemList::Builder) { builder.mDay = stampDay(1, Coming); }

SAMPLE(Scenes::Home::BeginnerMissonDialog::Builder) {
    auto mission = New<SSvMission>();
    mission->name = T("looks_mission");
    mission->info = T("looks_mission_info");
    mission->dest_type = GameDef::DESTINATION_TYPE_GROW_TOP;
    mission->prize_list = prizes();
    builder.mResponseCache = home();
    builder.mResponseCache->mission_list = {mission};
}

static Ref<TeamInfo::SSvDivisionAndLeagueReveal> openedDivision() {
    auto reveal = New<TeamInfo::SSvDivisionAndLeagueReveal>();
    reveal->league_ids = {2};
    reveal->new_open_division_lv = 2;
    reveal->division_level = 5;
    for (int level = 1; level <= reveal->division_level; ++level) {
        reveal->division_info_list.add(New<TeamInfo::SSvDivisionInfo>());
        reveal->division_info_list.last()->level = level;
        reveal->division_info_list.last()->name = HttpRequest::GetMatchLeague(level)->name;
    }
    return reveal;
}

SAMPLE(Scenes::Home::DivisionAndLeagueOpen::Builder) { builder.mSSvDivisionAndLeagueReveal = openedDivision(); }

SAMPLE(Scenes::Home::DivisionAndLeagueOpen_v420::Builder) { builder.mSSvDivisionAndLeagueReveal = openedDivision(); }

SAMPLE(Scenes::Home::Top::TROVEXResultConfirmDialog::Builder) {
    builder.mTitleText = T("looks_result");
    builder.mMatchText = T("looks_played");
}

}  // namespace Palvo::Samples
