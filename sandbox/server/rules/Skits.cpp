#include "sandbox/server/rules/Skits.h"

#include "api/Kit.h"
#include "api/SavedGuides.h"
#include "api/Skits.h"
#include "api/TeamInfo.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/World.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Gacha.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Sponsors.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Standings.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;

namespace sandbox {

static const std::string kFolder = tablePath("content/skits/");
constexpr int kTitle = 90;  // the id of the text that is the story's title
constexpr int kAward = 22;  // the id of the text that says what an award is called

static String wordsOf(const SkitWords& words, int64_t id, int language) {
    auto* text = words.texts.find([&](auto& one) { return one->id == id; });
    if (!text) return nullptr;
    return language == kEnglish ? (*text)->en : language == kChinese ? (*text)->zh : (*text)->ja;
}

// The season that stories look back on: the last one that has ended, or the present one in a club's first year.
static Ref<TeamInfo::TeamInfoHistoryDetailResponse> seasonOf(World& world) {
    auto& seasons = world.career().seasons;
    return seasons.empty() ? recordOf(world.career(), world.master()) : seasons.last();
}

static Array<Ref<SSvPlayerDetail>> elevenOf(const TeamInfo::TeamInfoHistoryDetailResponse& season) {
    return season.player_detail_list.where([](auto& player) { return player->pos_idx >= 1 && player->pos_idx <= kStarters; });
}

// The player who has won the award that a role stands for; none for any other role.
static Ref<SSvTeamInfoStatsPlayer> winnerOf(const TeamInfo::TeamInfoHistoryDetailResponse& season, int role) {
    // A season has these three awards, in this order: for rating, goals and assists.
    constexpr int kRoles[] = {GameDef::SKIT_ROLL_LEAGUE_MOM_PLAYER, GameDef::SKIT_ROLL_LEAGUE_TOP_GOAL_PLAYER,
        GameDef::SKIT_ROLL_LEAGUE_TOP_ASSIST_PLAYER};
    auto* found = std::ranges::find(kRoles, role);
    if (found == std::end(kRoles)) return nullptr;
    auto award = season.player_award_list.get(int(found - kRoles));
    return award ? award->stats : nullptr;
}

static Ref<SSvSkitLeagueEnd> leagueEnd(World& world, const SkitWords& words) {
    Career& career = world.career();
    auto season = seasonOf(world);

    auto awardOf = [&](const Ref<SSvTeamInfoStatsPlayer>& player) {
        auto award = New<SSvSkitLeagueAward>();
        copySameFields(*player, *award);
        award->title = wordsOf(words, kAward, world->language);
        award->team_name = career.club->club_name;
        return award;
    };

    auto end = New<SSvSkitLeagueEnd>();
    end->sponser_id = career.uniform->sponser_id;
    end->mission_clear_flg = wasSponsorPleased(world, season->year);
    end->formation_id = season->formation_id;
    end->best11_p_detail_list = elevenOf(*season);

    end->best11_list = statisticsOf(end->best11_p_detail_list).map(awardOf);
    end->goal = awardOf(winnerOf(*season, GameDef::SKIT_ROLL_LEAGUE_TOP_GOAL_PLAYER));
    end->assist = awardOf(winnerOf(*season, GameDef::SKIT_ROLL_LEAGUE_TOP_ASSIST_PLAYER));
    end->mvp = awardOf(winnerOf(*season, GameDef::SKIT_ROLL_LEAGUE_MOM_PLAYER));
    return end;
}

// The main career's season is closed when its story is told, the second career's is not.
static Ref<SSvSkitRanking> leagueRanking(World& world) {
    const Career& career = world.career();
    bool isMain = world.mode() == Mode::Main;
    auto result = isMain && !career.seasons.empty() ? career.seasons.last()->league_result : leagueResultOf(career);
    auto ranking = New<SSvSkitRanking>();
    ranking->cat = isMain ? GameDef::MATCH_CATEGORY_SCHE_LEAGUE : GameDef::MATCH_CATEGORY_ZIZAV_SCHE_LEAGUE;
    ranking->id = result->league_id;
    ranking->result = result->rank;
    return ranking;
}

// Who of the club plays a role: the captain of its deck, the winner of an award, or one of the season's eleven.
static Ref<SSvPlayerDetail> playerAs(World& world, int role) {
    auto& career = world.career();
    if (role == GameDef::SKIT_ROLL_CAPTAIN) return memberOf(career, deckOf(career, kActiveDeck)->rolls.get(0));

    bool isOfSeason = role >= GameDef::SKIT_ROLL_LEAGUE_TOP_GOAL_PLAYER && role <= GameDef::SKIT_ROLL_LEAGUE_BEST11_11;
    if (!isOfSeason) return nullptr;

    auto season = seasonOf(world);
    auto winner = winnerOf(*season, role);
    if (!winner) return elevenOf(*season).get(role - GameDef::SKIT_ROLL_LEAGUE_BEST11_1);

    // The record of an award has his name, but not his number.
    auto everybody = everybodyOf(career);
    auto* player = everybody.find([&](auto& one) { return one->name == winner->player_name; });
    return player ? *player : nullptr;
}

static void lookLike(const SSvPlayerDetail& player, SSvModelInfo& looks) {
    copySameFields(player, looks);
    looks.is_gk = player.pd_id == GameDef::POS_DETAIL_GK;
    bool isFromPhoto = player.d_type == GameDef::PLAYER_DATA_TYPE_EDIT;
    if (isFromPhoto) looks.photo_uniq_id = player.uniq_id;
}

// Whoever is no player looks like Osamu Sakuma, the manager of every new club.
static Ref<SSvModelInfo> looksOf(const Ref<SSvPlayerDetail>& player) {
    auto looks = New<SSvModelInfo>();
    looks->body_id = 1000000;
    looks->face_id = 221;
    looks->hair_id = 2;
    looks->hair_color = 4;
    looks->skin_color = 2;
    if (player) lookLike(*player, *looks);
    return looks;
}

// A story that comes again and again has several texts for a line. One that comes once a year takes the next text each year, and
// any other also after each match and signing.
static void chooseTexts(const Career& career, const String& story, SkitWords& words) {
    // "new_month" has other texts for each month, so each of them comes once a year, too. "second_" means the second career.
    constexpr std::string_view kYearly[] = {
        "new_month", "derby", "season_end", "season_low", "promotion", "second_payday", "second_year_end"};

    bool isYearly = std::ranges::count(kYearly, story.view());
    int turn = career.club->year + (isYearly ? 0 : career.week + career.players.size());

    words.texts = words.texts.where([&](auto& text) {
        auto same = words.texts.where([&](auto& one) { return one->id == text->id; });
        return same[turn % same.size()] == text;
    });
}

// Supporters wear the colour of the club's shirts. Colours count from 1, and there are four shades of each.
static String colorOfSupporters(const Career& career) {
    constexpr int kShades = 4;
    int place = std::max(0, career.uniform->shirt_color_1 - 1);  // 0 also for a shirt without a colour
    return Format::number(int64_t(place / kShades));
}

Ref<SSvSkitInfo> skit(World& world, const String& name) {
    auto made = New<SSvSkitInfo>();
    SkitWords words;

    std::string path = kFolder + std::string(name);
    String script(files::read(path + ".skit").value_or(""));
    made->body = script.trim().replace("{color}", colorOfSupporters(world.career()));
    readRows(path + ".rows", {&words, made.get()});
    chooseTexts(world.career(), name, words);

    // Dialogs and prizes name a line by its id.
    auto lineOf = [&](const String& text) {
        return text.empty() ? text : wordsOf(words, Format::toWhole(text).value_or(0), world->language);
    };

    // A text with the id of a role is the name of whoever plays it. The others are what is said.
    for (auto& text : words.texts) {
        String line = wordsOf(words, text->id, world->language);
        bool isSaid = text->id < GameDef::SKIT_ROLL_SECRETARY;  // the ids of roles begin with hers
        if (isSaid) {
            auto message = New<SSvSkitMessage>();
            message->id = text->id;
            message->body = line;
            made->message_list.add(message);
        } else {
            auto roll = New<SSvSkitRoll>();
            roll->roll_id = text->id;
            roll->name = line;
            roll->secretary_model_id = secretaryOf(world).model;  // only looked at in the roles of secretaries

            // The texts have the name of the first secretary.
            if (text->id == GameDef::SKIT_ROLL_SECRETARY && secretaryOf(world).id != kSecretary)
                roll->name = secretaryOf(world).name;

            auto player = playerAs(world, text->id);
            if (player && line.empty()) roll->name = player->name;
            roll->model_info = looksOf(player);
            made->roll_list.add(roll);
        }
    }

    for (auto& dialog : made->skit_dialog) {
        dialog->msg = lineOf(dialog->msg);
        dialog->msg_list = dialog->msg_list.map(lineOf);
    }
    for (auto& prize : made->prize_list) prize->msg = lineOf(prize->msg);

    // For scripts that show a card of the month.
    made->month_begin_month = world.career().club->month;
    made->month_bg_base = "first_month_base.png";

    made->uniform = world.career().uniform;
    made->ranking = leagueRanking(world);

    // Only the stories of a season's end have awards.
    if (!wordsOf(words, kAward, world->language)) return made;
    made->league_end = leagueEnd(world, words);

    // The script can ask whether the club is champion, and whether the sponsor is pleased.
    auto addVariable = [&](int type, bool value) {
        made->variable_list.add(New<SSvSkitVariable>());
        made->variable_list.last()->type = type;
        made->variable_list.last()->val = value;
    };
    addVariable(GameDef::SKIT_VARIABLE_FLG_CHAMP, made->ranking->result == 1);
    addVariable(GameDef::SKIT_VARIABLE_FLG_MISSION, made->league_end->mission_clear_flg == 1);
    return made;
}

Ref<SSvGameGuide> guideOf(World& world, int id, const String& story) {
    if (world.career().guides_seen.contains(id)) return nullptr;

    // Notes which career is shown the guide: the client may be in the other one when it reports the guide as seen.
    auto& ofSecond = world.ofAccount<SavedGuides>().second_career;
    ofSecond.remove(id);  // noted when the guide was shown before
    if (world.mode() == Mode::Second) ofSecond.add(id);

    auto guide = New<SSvGameGuide>();
    guide->guide_id = id;
    guide->is_need_request = 1;  // asks the client to tell when it has been seen
    guide->skit = skit(world, story);
    return guide;
}

void markGuideSeen(World& world, int id) {
    bool isOfSecond = world.ofAccount<SavedGuides>().second_career.contains(id);
    world.career(isOfSecond ? Mode::Second : world.mode()).guides_seen.add(id);
}

Array<String> skitNames() {
    auto scripts = files::list(kFolder).where([](auto& file) { return file.endsWith(".skit"); });
    return scripts.map([](auto& file) { return file.substr(0, file.indexOf(".")); });
}

Array<Ref<SSvTutorialSkit>> tutorialSkits(World& world, bool isFounded) {
    constexpr int kFirstDraw = 11;  // a phase
    bool hasDrawn = world->tutorial_seq == kAfterFirstDraw;
    // In the order in which they are told. The club editor and, later, the scout's office both ask for phase 9.
    const std::pair<int, const char*> kPhases[] = {{1, "welcome"}, {9, isFounded ? "at_scout" : "club_begin"},
        {10, "club_founded"}, {13, "question"}, {14, "signed"}, {3, "first_match"}, {4, "lesson_speed"}, {5, "lesson_skill"},
        {6, "lesson_highlight"}, {7, "lesson_pause"}, {8, "to_scout"}, {kFirstDraw, hasDrawn ? "drawn_before" : "drawn"},
        {12, "well_begun"}};
    Array<Ref<SSvTutorialSkit>> all(0);
    for (auto& [phase, name] : kPhases) {
        auto one = New<SSvTutorialSkit>();
        one->phase = phase;
        one->skit = skit(world, name);
        all.add(one);
    }

    if (hasDrawn) {
        auto& story = *rowOf(all, &SSvTutorialSkit::phase, kFirstDraw).skit;
        int drawn = world.career().players.last()->d_id;
        introduce(world, story, drawn);
    }
    return all;
}

// A striker. With the first answer, the user chooses a star of tomorrow (1), who is more gifted, or a pillar of today (2), who is
// more experienced. With the second he chooses somebody fast (1) or not (2).
Ref<SSvPlayerDetail> playerFor(World& world, int firstAnswer, int secondAnswer) {
    constexpr int kSpeedy = 10;  // a group of play styles: their ids begin with this number
    constexpr int kFirstLevel = 1, kExperienced = 20;
    bool isYoung = firstAnswer == 1;
    bool isFast = secondAnswer == 1;

    auto isWanted = [&](int id) {
        if (cataloguePosDetail(id) != GameDef::POS_DETAIL_CF) return false;
        bool isSpeedy = playerOf(world.master(), id)->ps_id / 100 == kSpeedy;
        return isSpeedy == isFast;
    };
    auto ids = catalogue(isYoung ? GameDef::RARITY_SR : GameDef::RARITY_R).where(isWanted);
    int id = ids.last();  // a player from the club's own country: those from abroad come first
    return playerOf(world.master(), id, isYoung ? kFirstLevel : kExperienced);
}

Array<Ref<SSvTutorialSkitPrize>> tutorialPrizes(World& world) {
    Array<Ref<SSvTutorialSkitPrize>> all(0);
    for (int first : {1, 2})
        for (int second : {1, 2}) {
            auto prize = New<SSvTutorialSkitPrize>();
            prize->choice_result_1 = first;
            prize->choice_result_2 = second;
            prize->player = displayOf(*playerFor(world, first, second));
            all.add(prize);
        }
    return all;
}

Ref<SSvDramaInfo> drama(World& world, const String& story) {
    auto made = New<SSvDramaInfo>();
    made->skit = skit(world, story);
    auto* title = made->skit->message_list.find([](auto& one) { return one->id == kTitle; });
    made->title = title ? (*title)->body : String("");
    made->title_type = GameDef::DRAMA_TITLE_TYPE_POSITIVE;
    return made;
}

void cast(SSvSkitInfo& skit, int role, const SSvPlayerDetail& player) {
    for (auto& roll : skit.roll_list) {
        if (roll->roll_id != role) continue;
        roll->name = player.name;
        lookLike(player, *roll->model_info);
    }
}

void introduce(World& world, SSvSkitInfo& skit, int playerId) {
    cast(skit, GameDef::SKIT_ROLL_PICKUP_PLAYER, *playerOf(world.master(), playerId));
    skit.pickup_player = New<SSvSkitPickupPlayer>();
    skit.pickup_player->id = playerId;
    skit.pickup_player->emblem_id = world.career().club->emblem_id;
}

void castRival(SSvSkitInfo& skit, const Career& rival) {
    skit.opponent_uniform = rival.uniform;
    int64_t captain = deckOf(rival, kFirstDeck)->rolls[0];
    cast(skit, GameDef::SKIT_ROLL_TOWER_NPC_CAPTAIN, *memberOf(rival, captain));
}

}  // namespace sandbox
