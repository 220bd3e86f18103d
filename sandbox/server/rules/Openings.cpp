#include "sandbox/server/rules/Openings.h"

#include "api/Club.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/Menu.h"
#include "engine/Format.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Deeds.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

#define LOCK(name) GameDef::MENU_LOCK_TYPE_##name
#define TO(name) GameDef::DESTINATION_TYPE_##name

constexpr int kPhotoPlayers = LOCK(DUMMY_18), kFirstNotice = 1000;

struct Opening {
    int year, round, menu, destination;
    const char* news;
};
// clang-format off
constexpr Opening kOpenings[] = {
    {1,  1, LOCK(TEAM_GROW),           TO(HR_PLAYERLIST),  "選手を強化できるようになりました！集めたアイテムとコインで、選手はもっと強くなります。"},
    {1,  2, LOCK(TOWN_TOP),            TO(TOWN_TOP),       "街へ出られるようになりました！スタジアムとクラブハウスを大きくしましょう。"},
    {1,  3, LOCK(HEADCOACH_ASSISTANT), TO(HR_TOP),         "監督にコーチを付けられるようになりました！監督の画面で選びましょう。"},
    {1,  4, LOCK(PVP),                 TO(PVP_TOP),        "アリーナが開きました！ほかのオーナーのクラブと腕を競いましょう。"},
    {1,  5, LOCK(LOANDEAL),            TO(LOANDEAL_TOP),   "選手を留学に出せるようになりました！帰ってくるころには、ひと回り大きくなっています。"},
    {1,  6, LOCK(PRIVATE_TOURNAMENT),  TO(HOME),           "ルームが開きました！仲間を集めて、自分たちだけの大会を開きましょう。"},
    {1,  7, kPhotoPlayers,             TO(RORIZIRODI_TOP), "写真から選手を作れるようになりました！自分の顔の選手をピッチに立たせましょう。"},
    {2, 10, LOCK(ZIZAV),               TO(HOME),           "二つ目のクラブを持てるようになりました！ホーム画面から行き来できます。"},
};
// clang-format on

bool isReached(World& world, const Opening& opening) {
    Career& club = world.career(Mode::Main);
    return std::pair(club.club->year, club.week) >= std::pair(opening.year, opening.round);
}

void announce(World& world, Deed deed, int) {
    if (deed != Deed::FinishedWeek || world.mode() != Mode::Main) return;
    for (auto& opening : kOpenings) {
        if (opening.year != world.career().club->year || opening.round != world.career().week) continue;
        auto notice = New<SSvNoticeDialog>();
        notice->notice_dialog_id = kFirstNotice + opening.menu;
        notice->text = opening.news;
        notice->dest_type = opening.destination;
        world->notices.add(notice);
    }
}

}  // namespace

Array<Ref<SSvMenuLock>> locksOf(World& world) {
    Array<Ref<SSvMenuLock>> locks(0);
    for (auto& opening : kOpenings) {
        if (world.mode() != Mode::Main || isReached(world, opening)) continue;
        bool isThisYear = opening.year == world.career().club->year;
        locks.add(New<SSvMenuLock>());
        locks.last()->menu_id = opening.menu;
        locks.last()->msg = Format::text(
            isThisYear ? "リーグ戦の第{0}節を終えると遊べます。" : "次のシーズンに、リーグ戦の第{0}節を終えると遊べます。",
            opening.round);
    }
    return locks;
}

bool isOpen(World& world, int menu) { return isReached(world, *std::ranges::find(kOpenings, menu, &Opening::menu)); }

FEATURE(.onDeed = announce)

}  // namespace sandbox
