#include "match/Commentary.h"

#include "api/MasterMatch.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "engine/T.h"
#include "matchcore/MatchManager_Core.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"

using namespace Palvo::HttpRequest;
using enum BROAD_CATEGORY_ID;

namespace {

constexpr int kTogether = 6;  // minutes; players who tire within them share a line

struct Phase {
    int begins, lasts;  // minutes
    const char* title;
};
constexpr Phase kPhases[] = {
    {0, 45, "match_sim_result_ui_commentary_txt_title_phase_1st"},
    {45, 45, "match_sim_result_ui_commentary_txt_title_phase_2nd"},
    {90, 15, "match_sim_result_ui_commentary_txt_title_phase_ex1"},
    {105, 15, "match_sim_result_ui_commentary_txt_title_phase_ex2"},
};

// The minute of the line's phase, and not of the match.
int minuteOf(const BroadcastingData& line) {
    constexpr int kFramesPerMinute = 30 * 60;  // of the match's clock
    return int(line.clock.time) / kFramesPerMinute;
}

String timeOf(const BroadcastingData& line) {
    if (uint32_t(line.clock.phase) >= std::size(kPhases)) return "";
    const Phase& phase = kPhases[line.clock.phase];
    int minute = minuteOf(line);
    int addedTime = minute - phase.lasts;
    if (addedTime > 0) return Format::text("{0}’+ {1}", phase.begins + phase.lasts, addedTime);
    return Format::text("{0}’", phase.begins + minute);
}

template <class Row>
String nameIn(const Ref<Row>& row) {
    return row ? row->name : String("");
}

// The name of the skill, plan, combo or ability that the line is about.
String subjectOf(const BroadcastingData& line) {
    switch (line.cate_id) {
        case SKILL_PLAY:
        case SKILL_NAME:
        case SKILL_NAME_CHAIN: return GetSkillName(line.tmp_id);
        case GAME_PLAN: return nameIn(GetTeamGamePlan(line.tmp_id));
        case FORMATION_COMBO_ST:
        case FORMATION_COMBO_EN: return nameIn(ExtGetFormationComboBase(line.tmp_id));

        case CAPTAIN_ABILITY_ST:
        case CAPTAIN_ABILITY_EN:
        case COMBINATION_SINGLE:
        case COMBINATION_ABILITY_EN:
        case AREA_SINGLE:
        case AREA_ABILITY_EN:
        case BANDIERA_SINGLE: return nameIn(GetAbilityBaseFromId(line.tmp_id));
        default: return "";
    }
}

String playerOf(const MatchManager_Core& match, const BroadcastingData& line) {
    const TEAM_DATA* team = match.GetTeamData(line.team_side);
    const PLAYER_DATA* player = team ? team->getPlayer(line.pidx) : nullptr;
    return player ? player->name : String("");
}

String textOf(const BroadcastingData& line) {
    switch (line.cate_id) {
        case BANDIERA_SINGLE: return T("match_broadcastring_bandiera_once", subjectOf(line));
        case BANDIERA_MULTI: return T("match_broadcastring_bandiera_all", line.tmp_id);  // here, tmp_id is a number of players
        default: return T("match_broadcastring_" + Format::number(int64_t(line.textId())), line.tmp_id);
    }
}

struct Replacement {
    std::string_view what, with;
};

// The text with its colours, and with names in the places that it has for them.
String filled(const MatchManager_Core& match, const BroadcastingData& line, String text) {
    constexpr Replacement colors[] = {
        {"<fatigue>", "<color=#ff4747>"}, {"<cgoal>", "<color=#ff0f00>"}, {"<cplay>", "<color=#ffd700>"},
        {"<cpl>", "<color=#0dd0e7>"}, {"<cw>", "</color>"},  // back to white
    };
    for (auto& color : colors) text = text.replace(color.what, color.with);

    String subject = subjectOf(line);
    for (auto place :
        {"[SKILL_NAME]", "[GAME_PLAN]", "[FORMATION_COMBO]", "[CAPTAIN_ABILITY]", "[COMBINATION_ABILITY]", "[AREA_ABILITY]"})
        text = text.replace(place, subject);
    return text.replace("[PLAYER_NAME_1]", playerOf(match, line));
}

Ref<CommentaryLine> lineOf(const MatchManager_Core& match, const BroadcastingData& line, const String& text) {
    auto made = New<CommentaryLine>();
    made->team_side = line.team_side;
    made->time = timeOf(line);
    made->msg = filled(match, line, text);
    made->icon_type = line.icon();
    made->excellent_goal = line.cate_id == GOAL_ZEVORI;
    made->goal = line.cate_id == GOAL;
    return made;
}

String textOfTired(const BroadcastingData& line, int count = 1) {
    return count > 1 ? T("match_broadcastring_fatigue_all", count) : textOf(line) + T("match_broadcastring_fatigue_once");
}

String textOfHealed(const BroadcastingData& line, int count = 1) {
    return count > 1 ? T("match_broadcastring_heal_all", count) : textOf(line) + T("match_broadcastring_heal_once");
}

Ref<CommentaryLine> lineOf(const MatchManager_Core& match, const BroadcastingData& line) {
    if (line.cate_id == FATIGUE) return lineOf(match, line, textOfTired(line));
    if (line.cate_id == SKILL_BUFF_HP) return lineOf(match, line, textOfHealed(line));
    return lineOf(match, line, textOf(line));
}

// Whether the other line tells of a teammate who is healed at the same moment. The two then share a line.
bool isHealedWith(const BroadcastingData& healed, const BroadcastingData& other) {
    return other.cate_id == SKILL_BUFF_HP && other.clock.time == healed.clock.time && other.team_side == healed.team_side;
}

}  // namespace

Array<Ref<CommentaryLine>> Commentary::GetDataList(const MatchManager_Core& match) {
    Array<Ref<CommentaryLine>> all(0);
    const std::vector<BroadcastingData>& lines = match.m_broadcasting.lines();

    // Players who tire one after the other. Their line is added only when something else follows: until then it may change.
    const BroadcastingData* firstTired = nullptr;
    int tiredCount = 0;

    for (size_t i = 0; i < lines.size(); ++i) {
        const BroadcastingData& line = lines[i];
        // Both minutes are of one phase, since each phase begins with a line about its kick-off.
        bool joins = line.cate_id == FATIGUE && (!firstTired || minuteOf(line) - minuteOf(*firstTired) < kTogether);
        if (firstTired && !joins) {
            all.add(lineOf(match, *firstTired, textOfTired(*firstTired, tiredCount)));
            firstTired = nullptr;
        }

        if (line.cate_id == FATIGUE) {
            tiredCount = firstTired ? tiredCount + 1 : 1;
            if (!firstTired) firstTired = &line;
        } else if (line.cate_id == SKILL_BUFF_HP) {
            if (i > 0 && isHealedWith(line, lines[i - 1])) continue;  // he is counted in the line before

            size_t end = i + 1;  // of the lines about those who are healed together
            while (end < lines.size() && isHealedWith(line, lines[end])) ++end;
            all.add(lineOf(match, line, textOfHealed(line, int(end - i))));
        } else if (line.cate_id != GOAL) {  // during the match, the line with the icon of the goal is enough
            all.add(lineOf(match, line));
        }
    }
    return all;
}

Array<Ref<CommentaryData>> Commentary::GetResultDataList(const MatchManager_Core& match) {
    const std::vector<BroadcastingData>& lines = match.m_broadcasting.lines();
    if (lines.empty()) return nullptr;

    // The shoot-out stands on the last page, with the second half of extra time.
    static constexpr int kLastPage = int(std::size(kPhases)) - 1;
    auto pageOf = [](const BroadcastingData& line) { return std::clamp(int(line.clock.phase), 0, kLastPage); };

    Array<Ref<CommentaryData>> pages(0);
    for (int i = 0; i <= pageOf(lines.back()); ++i) {
        pages.add(New<CommentaryData>());
        pages[i]->mSectionName = T(kPhases[i].title);
    }

    // The last line may have come late, and tell of an earlier phase. Lines about a later one then have no page.
    for (const BroadcastingData& line : lines)
        if (auto page = pages.get(pageOf(line))) page->mCommentaries.add(lineOf(match, line));
    return pages;
}
