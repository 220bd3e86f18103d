#include "sandbox/server/rules/Career.h"

#include "api/ColorDef.h"
#include "engine/Format.h"
#include "engine/Settings.h"
#include "sandbox/content/Painters.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/ClubEdit.h"
#include "sandbox/server/rules/Names.h"
#include "sandbox/server/rules/Origins.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Sponsors.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Wear.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr int64_t kFirstUid = 10'000, kFirstUidOfSecond = 1'000'000'000;
constexpr int kCoinsOfSmallClub = 30'000;
constexpr int kPointsOfGrade = 4;  // each parameter of a player is this much higher in a team that is one grade better

// The grown club.
constexpr int kLeagueOfGrown = 5;  // its clubs are as strong as this one
constexpr int kWeeksPlayed = 9;    // of its second season

// The second career.
constexpr int kSquadOfSecond = 1;  // squad 0 plays in the main career
constexpr int kCoinsOfSecond = 100'000, kEmblemOfSecond = 2;

constexpr const char* kClubName = "東雲ローヴァーズ";
static const std::string kBelongingsOfGrownClub = tablePath("server/rules/career.rows");
static const std::string kBelongingsOfSmallClub = tablePath("server/rules/small_club.rows");
static const std::string kBelongingsOfOwner = tablePath("server/rules/account.rows");

// ---- What every club begins with, until the functions below change it

static Ref<SSvResourceInfo> wallet() {
    auto resource = New<SSvResourceInfo>();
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
    club->user_name = "オーナー";
    club->club_level = 8;
    club->emblem_id = 1;
    club->team_color1_id = ColorDef::UC_Blue2;
    club->team_color2_id = ColorDef::UC_Gray1;
    club->league_id = 1;
    club->bgm_type = club->bg_type_clubhouse = club->bg_type_stadium = 1;
    return club;
}

static Ref<SSvTeamEditDispUniform> kit() {
    auto kit = New<SSvTeamEditDispUniform>();
    kit->shirt_id = 1001;
    kit->shirt_color_1 = ColorDef::UC_Blue2;
    kit->shirt_color_2 = kit->shirt_color_3 = ColorDef::UC_Gray1;
    kit->pants_id = 2001;
    kit->pants_color_1 = ColorDef::UC_Gray1;
    kit->sox_id = 3001;
    kit->sox_color_1 = ColorDef::UC_Blue2;
    kit->gk_color = ColorDef::UC_LightGreen2;
    return kit;
}

static Ref<Career> foundClub(const String& name, double now, int64_t firstUid, const std::string& belongings) {
    auto career = New<Career>();
    career->is_own = 1;
    career->last_uid = firstUid;
    career->resource = wallet();
    career->energy_at = now;
    career->club = club();
    career->club->club_name = name;
    career->uniform = kit();
    career->drama_play_phases = Array<int>(0);  // empty rather than none: replies have to tell that no story waits
    readRows(belongings, {career.get()});
    return career;
}

// Makes what follows from the squad, and begins the first season.
static void openClub(Career& career, const Master& master) {
    career.club->team_grade = career.decks[0]->team_grade;
    makeSquadRecords(career);
    beginEdits(career, master);
    beginSeason(career, master);
}

Ref<Career> newCareer(const Master& master, double now) {
    auto career = foundClub(kClubName, now, kFirstUid, kBelongingsOfSmallClub);
    career->resource->coin = kCoinsOfSmallClub;
    career->resource->fan_service_pt = 0;
    career->resource->sche_en = career->resource->sche_en_max;
    career->club->club_level = 1;
    signBeginners(*career, master);
    career->wears = Array<Array<int64_t>>(0);  // none yet; the second career never has any
    openClub(*career, master);
    return career;
}

Ref<Career> grownCareer(const Master& master, double now) {
    auto career = foundClub(kClubName, now, kFirstUid, kBelongingsOfGrownClub);
    career->uniform->sponser_id = 1;
    career->club->league_id = kLeagueOfGrown;
    signSquad(*career, master);
    openClub(*career, master);
    fillCloset(*career, master);
    while (career->club->year == 1) nextWeek(*career, master);
    for (int i = 0; i < kWeeksPlayed; ++i) nextWeek(*career, master);
    career->drama_play_phases.clear();  // the stories of these weeks aren't told any more
    return career;
}

Ref<Career> newSecondCareer(const Master& master, double now) {
    auto career = foundClub("あけぼのFC", now, kFirstUidOfSecond, kBelongingsOfSmallClub);
    career->club->emblem_id = kEmblemOfSecond;
    career->club->team_color1_id = career->uniform->shirt_color_1 = career->uniform->sox_color_1 = ColorDef::UC_Pink3;
    career->resource->coin = kCoinsOfSecond;
    career->resource->sche_en = career->resource->sche_en_max;
    signBeginners(*career, master, kSquadOfSecond);
    openClub(*career, master);
    for (auto& player : career->players) player->d_type = GameDef::PLAYER_DATA_TYPE_ZIZAV;
    // The second club's secretary doesn't tell of new managers.
    career->secretary_infos = career->secretary_infos.where(
        [](auto& info) { return info->type != GameDef::SECRETARY_INFO_TYPE_HEADCOACH_OFFER_UPDATE; });
    return career;
}

Ref<SSvNoticeDialog> scoutNotice(const Master& master, int year) {
    constexpr int kFirstNotice = 2000;
    auto stars = catalogue(GameDef::RARITY_SSR);
    int fromLast = year % stars.size();  // another one each year
    auto star = playerOf(master, stars[stars.size() - 1 - fromLast]);

    auto notice = New<SSvNoticeDialog>();
    notice->notice_dialog_id = kFirstNotice + year;
    notice->dest_type = GameDef::DESTINATION_TYPE_GACHA;
    notice->dest_button_msg = "見に行く";

    notice->banner3d = New<SSvBanner3DInfo>();
    auto& banner = *notice->banner3d;
    banner.banner3d_id = 1;
    banner.career = star->career;
    banner.pos_detail = star->pd_id;
    banner.playstyle_id = star->ps_id;
    banner.playstyle_master_lv = star->ps_m_lv;

    // The lines below him are 1 to 3, and the one above him is 4.
    banner.info_1 = star->name;
    banner.info_2 = star->nick;
    banner.info_4 = "プレミアムスカウトに登場";

    banner.uniform = kit();

    banner.mdl_info = New<SSvModelInfo>();
    copySameFields(*star, *banner.mdl_info);
    return notice;
}

void beginAccount(Account& account, const Master& master, double now) {
    readRows(kBelongingsOfOwner, {&account});
    for (auto& present : account.presents) present->create_ts = now;
    bool isGrown = Settings::Get("new_club") == "grown";
    if (isGrown) account.notices.add(scoutNotice(master, 1));
    else account.notices.clear();  // the secretary has enough to say
    account.main_career = isGrown ? grownCareer(master, now) : newCareer(master, now);
    account.tutorial_seq = isGrown ? 0 : 1;  // the owner of a grown club needs no tutorial
    account.cp = isGrown ? 500 : 0;
    account.title_id = 1;
    account.title_ids = {1};
    account.backgrounds = {1, 2};
}

constexpr int kRivalSquads = kSquads - 1;
static int squadOf(int emblem) { return 1 + emblem % kRivalSquads; }  // squad 0 is the user's
bool haveSamePlayers(int emblem, int other) { return squadOf(emblem) == squadOf(other); }

// A club plays in the first colour of its crest. The crest's painter throws the same dice, which begin with the picture's name.
int colorOf(int emblem) {
    // A shirt for each colour of a crest (`kStrong`). For a colour that is nearly black it is lighter, to be seen on dark ground.
    constexpr int kShirts[] = {ColorDef::UC_Pink3, ColorDef::UC_Blue3, ColorDef::UC_Cyan3, ColorDef::UC_Yellow3,
        ColorDef::UC_Violet4, ColorDef::UC_Cyan2, ColorDef::UC_Yellow4, ColorDef::UC_Blue4, ColorDef::UC_Pink4,
        ColorDef::UC_LightGreen3, ColorDef::UC_Gray3, ColorDef::UC_Pink2};
    static_assert(std::size(kShirts) == std::size(content::kStrong));
    return content::Dice(Format::text("club_emblem_l{0:D8}.png", emblem)).pick(kShirts);
}

int colorOfNation(int country) {
    constexpr struct {
        int country, color;
    } kShirts[] = {
        {1, ColorDef::UC_Blue3},         // Japan
        {2, ColorDef::UC_Pink3},         // South Korea
        {3, ColorDef::UC_Yellow2},       // Australia
        {4, ColorDef::UC_LightGreen3},   // Saudi Arabia
        {5, ColorDef::UC_Gray1},         // Iran
        {11, ColorDef::UC_Blue4},        // Scotland
        {12, ColorDef::UC_Blue3},        // France
        {13, ColorDef::UC_Gray1},        // Germany
        {14, ColorDef::UC_Blue2},        // Italy
        {15, ColorDef::UC_Pink3},        // Spain
        {16, ColorDef::UC_Yellow4},      // Netherlands
        {17, ColorDef::UC_Pink4},        // Portugal
        {18, ColorDef::UC_Pink3},        // Belgium
        {19, ColorDef::UC_Pink3},        // Croatia
        {20, ColorDef::UC_Pink3},        // Denmark
        {24, ColorDef::UC_Gray1},        // England
        {31, ColorDef::UC_LightGreen3},  // Nigeria
        {32, ColorDef::UC_LightGreen4},  // Cameroon
        {33, ColorDef::UC_Gray1},        // Senegal
        {34, ColorDef::UC_Gray1},        // Ghana
        {41, ColorDef::UC_LightGreen3},  // Mexico
        {42, ColorDef::UC_Gray1},        // United States
        {43, ColorDef::UC_Pink3},        // Costa Rica
        {51, ColorDef::UC_Yellow2},      // Brazil
        {52, ColorDef::UC_Blue1},        // Argentina
        {53, ColorDef::UC_Blue1},        // Uruguay
        {54, ColorDef::UC_Yellow2},      // Colombia
        {61, ColorDef::UC_Gray1},        // New Zealand
        {135, ColorDef::UC_Pink3},       // Hong Kong
    };

    for (auto& shirt : kShirts)
        if (shirt.country == country) return shirt.color;
    return ColorDef::UC_Gray1;
}

constexpr int kNoNation = 0;  // a club has none

// The country and the name of the player in this place of the squad. All players of a national team are from `nation`. A club has
// some from abroad.
static std::pair<int, String> personAt(int emblem, int nation, int place) {
    int country = nation;
    if (!nation) {
        auto* foreigner = originIn(squadOf(emblem), place);
        country = foreigner ? foreigner->country : countryOfClub(emblem);
    }
    return {country, nameOfRival(country, emblem, place)};
}

// The players of the catalogue whose faces suit this country. The catalogue has some of every complexion.
static Array<int> facesOf(int country) {
    constexpr int kKorea = 2, kHongKong = 135;
    constexpr int kDark = 5;  // the first of the dark skins
    bool isNeighbour = country == kJapan || country == kKorea || country == kHongKong;
    bool isAfrican = country / 10 == 3;  // these countries have the ids from 31
    return catalogue().where([&](int id) {
        bool isFromAbroad = id < kFirstCatalogueId + kFromAbroad;  // these come first
        if (isNeighbour) return !isFromAbroad;
        bool isDark = complexionOf(id).skin >= kDark;
        return isFromAbroad && isDark == isAfrican;
    });
}

Array<String> scorersOf(int emblem) {
    // Their places in each squad. Clubs with the same squad have the same line-up, and so the same scorers. A test fails when one
    // of them no longer plays.
    constexpr int kPlaces[kRivalSquads][kScorers] = {{36, 28, 22}, {36, 37, 22}, {36, 37, 22}, {36, 37, 22}, {36, 37, 23},
        {36, 35, 22}, {37, 35, 22}, {36, 22, 21}, {36, 37, 28}};
    Array<String> names(0);
    for (int place : kPlaces[squadOf(emblem) - 1]) names.add(personAt(emblem, kNoNation, place).second);
    return names;
}

// The player is about to get `points` more in each parameter, or less. This gives his card the stars and the level to match.
static void suitCard(SSvPlayerDetail& player, int points) {
    constexpr int kLevelsOfStar = kPointsPerStar * kLevelsPerPoint;  // so many levels make up for one star
    int level = player.lv + points * kLevelsPerPoint;

    // Whoever would fall below the first level has fewer stars instead.
    while (level < 1 && player.rarity > 1) {
        --player.rarity;
        level += kLevelsOfStar;
    }

    player.lv_max = highestLevelOf(player.rarity);
    player.lv = std::clamp(level, 1, player.lv_max);
}

Ref<Career> newRival(const Master& master, const String& name, int emblem, int grade) {
    // A national team is known by its name, which is that of its country.
    auto* nation = master.c1->Country.find([&](auto& row) { return row->name == name; });
    int color = nation ? colorOfNation((*nation)->country) : colorOf(emblem);

    auto rival = New<Career>();
    rival->club = club();
    rival->club->club_name = name;
    rival->club->emblem_id = emblem;
    rival->club->team_color1_id = color;
    rival->uniform = kit();
    rival->uniform->shirt_color_1 = rival->uniform->sox_color_1 = color;
    signSquad(*rival, master, squadOf(emblem));

    if (!nation) rival->uniform->sponser_id = kFirstOfRivals + emblem % kSponsorsOfRivals;

    // One list of faces is enough: a club's foreigners look right already, and all others are from the same country.
    Array<int> faces;
    for (int i = 0; i < rival->players.size(); ++i) {
        auto& player = *rival->players[i];
        auto [country, person] = personAt(emblem, nation ? (*nation)->country : kNoNation, i);

        if (country != player.country) {
            if (!faces) faces = facesOf(country);
            int face = (emblem * kSquadSize + i) % faces.size();  // another one for each player of each club, as far as they last
            lookLike(player, faces[face]);
        }
        player.country = country;
        player.name = person;
        player.s_name = familyOf(person);
    }

    int points = (grade - rival->decks[0]->team_grade) * kPointsOfGrade;
    for (auto& player : rival->players) suitCard(*player, points);
    strengthen(*rival, master, points);

    rival->club->team_grade = rival->decks[0]->team_grade;
    return rival;
}

}  // namespace sandbox
