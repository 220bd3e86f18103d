/*
 * Builds whole accounts in memory: the user's own, and those of rival clubs. Both start from the
 * same club and kit, sign a squad and take their grade from its first deck. The user's account is
 * then furnished and played forward week by week into its second season. A rival gets no wallet
 * and no season; his emblem picks squad and colour, and his players are strengthened towards the
 * wanted grade.
 */
#include "sandbox/server/rules/Begin.h"

#include "api/ColorDef.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/rules/Closet.h"
#include "sandbox/server/rules/ClubEdit.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Town.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr double kDay = 24 * 3600;
constexpr int kWeeksPlayed = 9, kPointsOfGrade = 4;

static Ref<SSvResourceInfo> wallet() {
    auto resource = New<SSvResourceInfo>();
    resource->cp = 500;
    resource->coin = 1'250'000;
    resource->fan_service_pt = 300;
    resource->sche_en = 62;
    resource->sche_en_max = 100;
    resource->sche_en_recovery_sec = 180;
    return resource;
}

static Ref<SSvClubInfo> club() {
    auto club = New<SSvClubInfo>();
    club->year = 1;
    club->club_name = "東雲ローヴァーズ";
    club->user_name = "オーナー";
    club->club_level = 8;
    club->emblem_id = 1;
    club->team_color1_id = 22;
    club->team_color2_id = 1;
    club->league_id = 1;
    club->bgm_type = club->bg_type = club->bg_type_clubhouse = club->bg_type_stadium = 1;
    return club;
}

static Ref<SSvTeamEditDispUniform> kit() {
    auto kit = New<SSvTeamEditDispUniform>();
    kit->sponser_id = 1;
    kit->shirt_id = 1001, kit->shirt_color_1 = 22, kit->shirt_color_2 = kit->shirt_color_3 = 1;
    kit->pants_id = 2001, kit->pants_color_1 = 1;
    kit->sox_id = 3001, kit->sox_color_1 = 22;
    kit->gk_color = 26;
    return kit;
}

void furnish(Account& account, const Master& master) {
    openStorages(account);
    fillCloset(account, master);
    openClubEdit(account, master);
    foundTown(account);
}

Ref<Account> newAccount(const Master& master, double now) {
    auto account = New<Account>();
    account->last_uid = 10000;
    account->resource = wallet();
    account->energy_at = now;
    account->club = club();
    account->uniform = kit();
    // The presents and friends that the next two loops put a time on have to be read first.
    readRows("sandbox/server/start.rows", {account.get()});
    for (auto& present : account->presents) present->create_ts = now;
    // Spreads the last visits over one to five days ago: a grade of 7 gives 1 + 2 = 3 days.
    for (auto& player : account->friends) player->last_access_ts = now - kDay * (1 + player->team_grade % 5);
    signSquad(*account, master);
    account->club->team_grade = account->decks[0]->team_grade;
    furnish(*account, master);
    beginSeason(*account, master);
    while (account->club->year == 1) nextWeek(*account, master);
    for (int i = 0; i < kWeeksPlayed; ++i) nextWeek(*account, master);
    account->title_id = 1;
    account->title_ids = {1, 2};
    account->backgrounds = {1, 2};
    // Set after the weeks have been played, so that nothing they left here stays.
    account->drama_play_phases = Array<int>(0);
    return account;
}

// Gives 1 to 9 and never 0. Emblems 9 apart share a squad, and so a striker: 1 and 10 both give 2.
static int squadOf(int emblem) { return 1 + emblem % 9; }
String strikerOf(int emblem) { return nameIn(squadOf(emblem), kSquad - 1); }
// One of four colours, 4 numbers apart: emblem 6 gives UC_Gold2 + 8.
int colorOf(int emblem) { return ColorDef::UC_Gold2 + emblem % 4 * 4; }

Ref<Account> newRival(const Master& master, const String& name, int emblem, int grade) {
    auto rival = New<Account>();
    rival->club = club();
    rival->club->club_name = name;
    rival->club->emblem_id = emblem;
    rival->club->team_color1_id = colorOf(emblem);
    rival->uniform = kit();
    rival->uniform->shirt_color_1 = rival->uniform->sox_color_1 = colorOf(emblem);
    signSquad(*rival, master, squadOf(emblem));
    // Three grades above the signed squad make 12 points; a lower grade makes them negative.
    strengthen(*rival, master, (grade - rival->decks[0]->team_grade) * kPointsOfGrade);
    // Read from the deck rather than taken from `grade`, so that club and deck agree.
    rival->club->team_grade = rival->decks[0]->team_grade;
    return rival;
}

}  // namespace sandbox
