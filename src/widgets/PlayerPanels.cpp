/*
 * Fills the panels of a player's detail from the records of the server. The panels can be set
 * again for another player: fixed rows are overwritten, while the entries for skills and buffs are
 * destroyed and cloned anew from a prefab. Missing styles and statistics show as "-".
 */
#include "widgets/PlayerPanels.h"

#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/Format.h"
#include "engine/T.h"
#include "model/Context.h"
#include "model/ext/Players.h"
#include "model/open/Players.h"

namespace Palvo::Scenes::PlayerDetailTop {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

// ---- Play style

void PanelPlayStyle::SetText(const Style& style, bool wasLimitBreak) {
    mIcon->SetActive(bool(style));
    mName->SetText(style ? PlayStyleName(style, wasLimitBreak) : String("-"));
    mLine->SetText(style && !style->group_name.empty() ? T("player_detail_skill_line", style->group_name) : String(""));
}

// The style may be null, but the player may not: his limit breaks are read in any case.
void PanelPlayStyle::Set(const Style& style, const Ref<SSvPlayerDetail>& player, bool isStarChallenge) {
    SetText(style, player->lb_cnt > 0);
    if (style) mIcon->UpdateContents(style->playstyle_id, player->ps_m_lv);
    mIcon->SetLevelActive(true);
    // The star challenge removes the button altogether, while a locked menu leaves it in sight but
    // without effect.
    mAbilityBurstInfoBtn->SetActive(!isStarChallenge);
    mAbilityBurstInfoBtn->SetInteractable(!Context::IsLock(GameDef::MENU_LOCK_TYPE_TEAM_PLAYER_EXPLOSION));
    // The handler keeps its own reference to the player, so the window opens for him whatever
    // becomes of the caller's variable.
    mAbilityBurstInfoBtn->onClick = unbound([player] {
        auto window = New<PlayerDetailAbilityBurst::Builder>();
        window->mDetail = player;
        window->AddScene();
    });
}

void PanelPlayStyle::Set(const Style& style) {
    constexpr bool kWasLimitBreak = true;
    constexpr int kHiddenLevel = 0;
    SetText(style, kWasLimitBreak);
    // The level is switched off right below, so the 0 is never seen.
    if (style) mIcon->UpdateContents(style->playstyle_id, kHiddenLevel);
    mIcon->SetLevelActive(false);
    mAbilityBurstInfoBtn->SetActive(false);
}

// ---- Statistics

template <class Rows>
static void showStats(const Rows& rows, const Array<int>& values) {
    // One key is misspelt in the texts as well.
    constexpr const char* TextKey[] = {"stats_match", "stats_socre_avb", "stats_goal", "stats_assist"};
    constexpr int kRating = 1;  // the row with his rating, which is kept in tenths
    // A rating of 68 is written as "6.8", but 3 goals as "3". TextKey has four entries, so rows
    // may not have more than that.
    for (int i = 0; i < rows.size(); ++i) {
        String value = i == kRating ? Format::text("{0:F1}", values.get(i) / 10.0) : Format::text("{0}", values.get(i));
        rows[i]->UpdateView(T(TextKey[i]), values.empty() ? String("-") : value);
    }
}

void PanelStats::Set(const Ref<SSvPlayerStats>& stats) { showStats(mItems, stats ? stats->seasons : nullptr); }

void PanelStatsTotal::Set(const Ref<SSvPlayerStats>& stats) {
    showStats(mItems, stats ? stats->totals : nullptr);
    mAwardName->SetText(stats ? T("player_detail_award_title_none") : String("-"));
}

// ---- Lists

// Skills and buffs are both Traits.
static void destroyAll(Array<Handle<Shared::Trait>>& entries) {
    for (auto& entry : entries) entry->node().DestroyNow();  // Destroy() would leave them beside the new ones for a frame
    entries = nullptr;
}

void PanelSkill::Set(const SSvPlayerDetail& player) {
    Reset();
    // Each clone goes into mSkills, since Reset destroys just what it finds there. The order of
    // the calls below is also the order in SkillList: own skills, inherited ones, limit break.
    auto add = [this] {
        mSkills.add(mPrefab.Clone());
        return mSkills.last();
    };
    for (auto& skill : player.ps_skls) add()->Set(skill);
    for (int skill : player.skl_ih_slots) add()->InheritanceSet(skill);
    if (player.ps_skl_lb) add()->Set(player.ps_skl_lb);
}

void PanelSkill::Reset() { destroyAll(mSkills); }

void PanelBuff::Set(const Array<Ref<SSvPlaystyleBuff>>& buffs) {
    Reset();
    for (auto& buff : buffs) {
        mBuffs.add(mPrefab.Clone());
        mBuffs.last()->Set(buff);
    }
}

void PanelBuff::Reset() { destroyAll(mBuffs); }

void PanelStudyAbroad::Set(const Array<StudyAbroadResult::Argument>& slots, bool isStarChallenge) {
    SetActive(!slots.empty());
    // With one slot, the first result is filled and the second is hidden, and the loop goes on
    // before slots[1] would be read. Slots beyond the number of results are not shown.
    for (int i = 0; i < mStudyAbroadResults.size(); ++i) {
        mStudyAbroadResults[i]->SetActive(i < slots.size());
        if (i >= slots.size()) continue;
        // A copy, so that the title set here doesn't change the caller's slot.
        auto slot = slots[i];
        slot.title = T(i ? "player_detail_study_abroad_panel_2" : "player_detail_study_abroad_panel_1");
        mStudyAbroadResults[i]->Show(slot, isStarChallenge);
    }
}

}  // namespace Palvo::Scenes::PlayerDetailTop
