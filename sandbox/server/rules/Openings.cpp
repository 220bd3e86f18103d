#include "sandbox/server/rules/Openings.h"

#include "api/Club.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/Menu.h"
#include "engine/Format.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/World.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Skits.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

#define LOCK(name) GameDef::MENU_LOCK_TYPE_##name
#define TO(name) GameDef::DESTINATION_TYPE_##name

constexpr int kPhotoPlayers = LOCK(DUMMY_18);  // the client has no other name for it
// The notice and the guide of a menu have these ids, plus the number of the menu.
constexpr int kFirstNotice = 1000, kFirstGuide = 600;
constexpr int kSiteNotice = kFirstNotice;  // no menu has the number 0
constexpr int kAllTogether = 999;          // the notice that tells of all that has opened

using Guide = Ref<SSvGameGuide> Common::HomeResponse::*;

// The secretary points at what is new, or a notice tells of it; smaller things just open.
struct Opening {
    int year, round;  // it opens after this round of the league, or in a later year
    int menu;
    const char* way = nullptr;  // how to get there, for the notice that tells of several openings; smaller things have none
    Guide guide = nullptr;
    const char* story = nullptr;
    int destination = 0;
    const char* news = nullptr;
};
// clang-format off
constexpr Opening kOpenings[] = {
    // year round menu                 way                            guide                              story; or else destination and news
    {1,  1, LOCK(TEAM_GROW),           "人材、選手一覧：選手の強化",  &Common::HomeResponse::guide_hr,    "home_training"},
    {1,  1, LOCK(CP_SHOP)},
    {1,  1, LOCK(LEAGUE_INFO)},
    {1,  1, LOCK(LEAGUE_RANKING)},
    {1,  1, LOCK(HOME_RANKING)},
    {1,  1, LOCK(HOMETOWN)},
    {1,  1, LOCK(UNIFORM_SET)},
    {1,  1, LOCK(TEAM_PLAYER_EXPLOSION)},
    {1,  2, LOCK(TOWN_TOP),            "人材：タウン",                &Common::HomeResponse::guide_town,  "home_town"},
    {1,  3, LOCK(HEADCOACH_ASSISTANT), "チーム：監督のアシスタント",  nullptr, nullptr, TO(TEAM_TOP),       "監督にアシスタントを付けられるようになりました！相性の合う監督がクラブにいれば、「チーム」の画面で選べます。"},
    {1,  4, LOCK(PVP),                 "対戦：アリーナ",              &Common::HomeResponse::guide_pvp,   "home_versus"},
    {1,  5, LOCK(LOANDEAL),            "人材：選手の留学",            nullptr, nullptr, TO(LOANDEAL_TOP),   "選手を留学に出せるようになりました！帰国するころには、ひと回り大きくなっています。"},
    {1,  6, LOCK(PRIVATE_TOURNAMENT),  "ホーム：ルーム",              nullptr, nullptr, TO(HOME),           "ルームが開きました！仲間を集めて、自分たちだけの大会を開きましょう。"},
    {1,  7, kPhotoPlayers,             "人材：フォト選手",            nullptr, nullptr, TO(RORIZIRODI_TOP), "写真から選手を作れるようになりました！自分の顔の選手をピッチに立たせましょう。"},
    {2, 10, LOCK(ZIZAV),               "ホーム：セカンド",            &Common::HomeResponse::guide_zizav, "home_second"},
};
// clang-format on

// The league begins with the season and plays every week. After its last round, this goes on counting.
int roundsOver(const Career& career) { return career.week; }

bool isReached(World& world, const Opening& opening) {
    Career& career = world.career(Mode::Main);
    return std::pair(career.club->year, roundsOver(career)) >= std::pair(opening.year, opening.round);
}

Ref<SSvNoticeDialog> siteNotice() {
    auto notice = New<SSvNoticeDialog>();
    notice->notice_dialog_id = kSiteNotice;
    notice->text = "公式サイトを公開しました！クラブ経営のヒントをブラウザで読めます。";
    notice->dest_type = TO(WEBSITE_BY_BROWSER);
    notice->dest_button_msg = "公式サイトを開く";
    return notice;
}

void describe(SSvNoticeDialog& notice, const Opening& opening) {
    notice.text = opening.news;
    notice.dest_type = opening.destination;
    notice.dest_button_msg = opening.destination == TO(HOME) ? "OK" : "見に行く";
}

void announce(World& world, Deed deed, int) {
    if (deed != Deed::FinishedWeek || world.mode() != Mode::Main) return;
    int year = world.career().club->year;
    int round = roundsOver(world.career());
    for (auto& opening : kOpenings) {
        if (!opening.news || opening.year != year || opening.round != round) continue;
        auto notice = New<SSvNoticeDialog>();
        notice->notice_dialog_id = kFirstNotice + opening.menu;
        describe(*notice, opening);
        world->notices.add(notice);
    }

    // Two more notices, which open no menu. The scout has somebody new each year.
    constexpr int kRoundOfSite = 8, kRoundOfScout = 9;
    if (year == 1 && round == kRoundOfSite) world->notices.add(siteNotice());
    if (round == kRoundOfScout) world->notices.add(scoutNotice(world.master(), year));
}

// Whether it tells that something has opened: a menu, or the site.
bool isOfOpening(const SSvNoticeDialog& notice) {
    constexpr int kMostMenus = 100;
    return notice.notice_dialog_id >= kFirstNotice && notice.notice_dialog_id < kFirstNotice + kMostMenus;
}

// Whoever has let many weeks go by themselves reads once what has opened meanwhile, not a piece of it with each visit. An
// opening with a guide is new if `home` brings that guide.
void tellTogether(World& world, Common::HomeResponse& home) {
    auto waiting = home.notice_dialog_list.where([](auto& notice) { return isOfOpening(*notice); });
    if (waiting.size() < 2) return;

    Array<String> ways(0);
    auto addIf = [&](bool isNew, const char* way) {
        if (isNew) ways.add(translated(way, world.language()));
    };
    auto waits = [&](int id) { return waiting.find([id](auto& notice) { return notice->notice_dialog_id == id; }) != nullptr; };
    for (auto& opening : kOpenings) {
        bool isNew = opening.guide ? bool(home.*opening.guide) : waits(kFirstNotice + opening.menu);
        addIf(isNew, opening.way);
    }
    addIf(waits(kSiteNotice), "メニュー、ゲーム情報：公式サイト");

    auto all = New<SSvNoticeDialog>();
    all->notice_dialog_id = kAllTogether;
    all->text = world.sentence("できることが増えました！", "\n" + String::join("\n", ways));
    all->dest_type = TO(HOME);
    all->dest_button_msg = "OK";
    home.notice_dialog_list = home.notice_dialog_list.where([](auto& notice) { return !isOfOpening(*notice); });
    home.notice_dialog_list.insert(0, all);
}

// Tells of what has opened, in the year in which it opened.
void showAtHome(World& world, Common::HomeResponse& home) {
    for (auto& notice : home.notice_dialog_list)  // the address changes with each start of the server
        if (notice->dest_type == TO(WEBSITE_BY_BROWSER)) notice->dest_web_url = world.pages + "official";

    // An unread notice is stored with its words. Those of an older version of the game have no translation any more, so each
    // notice gets the words of today.
    for (auto& opening : kOpenings)
        for (auto& notice : home.notice_dialog_list)
            if (opening.news && notice->notice_dialog_id == kFirstNotice + opening.menu) describe(*notice, opening);

    for (auto& opening : kOpenings)
        if (opening.guide && opening.year == world.career().club->year && world.mode() == Mode::Main && isReached(world, opening))
            home.*opening.guide = guideOf(world, kFirstGuide + opening.menu, opening.story);
    tellTogether(world, home);
}

}  // namespace

Array<Ref<SSvMenuLock>> locksOf(World& world) {
    Array<Ref<SSvMenuLock>> locks(0);
    auto lock = [&](int menu, const String& why) {
        locks.add(New<SSvMenuLock>());
        locks.last()->menu_id = menu;
        locks.last()->msg = why;
    };

    if (world.mode() != Mode::Main) {
        for (int menu : {LOCK(PVP), LOCK(PRIVATE_TOURNAMENT)}) lock(menu, "メインのクラブでのみ遊べます。");
        return locks;
    }

    for (auto& opening : kOpenings) {
        if (isReached(world, opening)) continue;
        bool isThisYear = opening.year == world.career().club->year;
        const char* when =
            isThisYear ? "リーグ戦の第{0}節を終えると遊べます。" : "次のシーズンに、リーグ戦の第{0}節を終えると遊べます。";
        lock(opening.menu, Format::text(when, opening.round));
    }
    return locks;
}

// Of all places to which missions lead, only these open later.
int menuOf(int destination) {
    switch (destination) {
        case TO(GROW_TOP): return LOCK(TEAM_GROW);
        case TO(TOWN_STADIUM): return LOCK(TOWN_TOP);
        case TO(PVP_ARENA_TOP): return LOCK(PVP);
        case TO(LOANDEAL_TOP): return LOCK(LOANDEAL);
        default: return 0;
    }
}

bool isMenuFound(World& world, int menu) { return world.career(Mode::Main).guides_seen.contains(kFirstGuide + menu); }

static void dropNotice(World& world, int id) {
    world->notices = world->notices.where([id](auto& notice) { return notice->notice_dialog_id != id; });
}

void markMenuFound(World& world, int menu) {
    if (!isMenuFound(world, menu)) world.career(Mode::Main).guides_seen.add(kFirstGuide + menu);
    dropNotice(world, kFirstNotice + menu);
}

void markRead(World& world, int notice) {
    if (notice != kAllTogether) return dropNotice(world, notice);

    // This one has told of every menu that is open, and of the site.
    for (auto& opening : kOpenings)
        if (isReached(world, opening)) markMenuFound(world, opening.menu);
    dropNotice(world, kSiteNotice);
}

bool isOpen(World& world, int menu) {
    auto* opening = std::ranges::find(kOpenings, menu, &Opening::menu);
    bool isAlwaysOpen = opening == std::end(kOpenings);
    return isAlwaysOpen || isReached(world, *opening);
}

FEATURE(.onDeed = announce, .showAtHome = showAtHome)

}  // namespace sandbox
