/*
 * Shows or hides four information panels under a root node, each from data that may be absent.
 * Each call gets its panel from panelOn(), has fade() bring it in or out depending on whether
 * there is data, and fills the widgets. Nothing is kept between calls but the panels themselves,
 * so a later call with the same root refills the same panel.
 */
#include "shell/skit/Panels.h"

#include "api/Deck.h"
#include "api/MasterTeam.h"
#include "api/MasterTown.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Skit.h"
#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "framework/ui/Manager.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Tween.h"
#include "widgets/IconPos.h"
#include "widgets/ItemIcon.h"
#include "widgets/pitch/Field.h"

using namespace Palvo::HttpRequest;

namespace Palvo::Base::Drama {
namespace {

constexpr float kMargin = 24, kPrize = 88;
constexpr float kLeftSide = 0, kMiddle = .5f, kRightSide = 1;
constexpr float kSmall = .85f, kWhole = 1;  // a small panel leaves room for the people beside it

// Gives the panel, which the first call makes. It hangs over the people's heads, and taps go through it, to the story.
template <class View>
View* panelOn(const Handle<Node>& root, const char* path, float side = kMiddle, float scale = kSmall) {
    if (!root) return nullptr;
    constexpr bool kAlsoInactive = true;  // the panel may be hidden
    // The search goes by type, so a root needs just one panel of each View, and side and scale
    // count only in the call that makes it.
    if (auto* there = root->GetComponentInChildren<View>(kAlsoInactive)) return there;

    auto* made = RORUR::Ui::Manager::Create<View>(path, {.root = root.get(), .look = Look::Panel});
    made->node().template GetComponent<GroupAlpha>()->SetBlocksRays(false);
    Node& box = *made->node().Find("scaller");
    box.SetAnchorMin({side, 1});
    box.SetAnchorMax({side, 1});
    // Anchor and pivot are the same point of the top edge, so the box shrinks towards that point
    // and the margin stays whole. At the right edge, side 1 makes inwards -1 and the offset (-24,
    // -24).
    box.SetPivot({side, 1});
    float inwards = 1 - 2 * side;  // 1 at the left edge, 0 in the middle, -1 at the right edge
    box.SetAnchoredPosition({kMargin * inwards, -kMargin});
    box.SetLocalScale({scale, scale, 1});
    return made;
}

void fade(Component& panel, bool in) {
    TweenAlpha& fade = TweenAlpha::Get(panel.node(), "AlphaIn", 0, 1);
    if (in) {
        // An earlier fade-out may have left the panel inactive, and then no alpha would make it
        // visible.
        panel.SetActive(true);
        fade.SetEndCb({});  // the one from fading out would hide the panel
        fade.PlayFromStart();
    } else {
        // The panel is switched off only when the fade has ended, so its last contents stay
        // visible until then.
        fade.SetEndCb(bind(&panel, [&panel] { panel.SetActive(false); }));
        fade.To(0);
    }
}

// The labels with a text key are fixed captions; PanelMissionReport() fills the other elements.
struct MissionReport : Component {
    ELEMENT(Label, mLabelTitle, text("drama_mission_title"));
    ELEMENT(RawImage, mSponsorBanner, banner);
    ELEMENT(Label, mSponsorName);
    ELEMENT(Label, mLabelCondition, text("drama_mission_condition"));
    ELEMENT(Label, mMission);
    ELEMENT(Label, mLabelReport, text("drama_mission_report"));
    ELEMENT(Label, mReport);
    ELEMENT(Label, mLabelReward, text("drama_mission_reward"));
    ELEMENT(ItemIcon, mIcon);
};

struct Award : Component {
    ELEMENT(Label, mTitle);
    ELEMENT(Scenes::Shared::IconPos, mIconPos);
    ELEMENT(Label, mPlayerName);
    ELEMENT(Label, mLabelTeam, text("drama_award_team_name"));
    ELEMENT(Label, mTeamName);
    ELEMENT(Label, mLabelMatchNum, text("drama_award_match_num"));
    ELEMENT(Label, mMatchNum);
    ELEMENT(Label, mLabelGoalNum, text("drama_award_goal_num"));
    ELEMENT(Label, mGoalNum);
    ELEMENT(Label, mLabelAssitNum, text("drama_award_assist_num"));
    ELEMENT(Label, mAssistNum);
};

struct Best11 : Component {
    ELEMENT(Scenes::Organization::Field, mField);
};

struct MonthTopic : Component {
    ELEMENT(Label, mTitle);
    ELEMENT(Label[5], mContetns);
};

}  // namespace

void PanelMissionReport(const Handle<Node>& root, const Ref<SSvSkitLeagueEnd>& leagueEnd) {
    // The secretary stands on the right and explains it.
    auto* panel = panelOn<MissionReport>(root, "Prefabs/Match/match_sponsor_mission_report", kLeftSide);
    if (!panel) return;
    // Without leagueEnd the panel just goes away; only an id that finds no sponsor is worth a
    // warning.
    auto sponsor = leagueEnd ? ExtGetSponsor(leagueEnd->sponser_id) : nullptr;
    if (leagueEnd && !sponsor) logWarning("SponsorBase Data is null. Id:", leagueEnd->sponser_id);
    fade(*panel, bool(sponsor));
    if (!sponsor) return;

    LoadAsync(*panel->mSponsorBanner, AbName::Icon::SponsorBanner(sponsor->banner_name));
    panel->mSponsorName->SetText(sponsor->name);
    panel->mMission->SetText(sponsor->mission);
    panel->mReport->SetText(T(leagueEnd->mission_clear_flg ? "drama_mission_clear" : "drama_mission_failed"));
    engine::kit::sized(panel->mIcon, kPrize, kPrize);
    // A sponsor may come without a prize. The panel is reused, so the icon has to be switched both
    // ways, or one hidden earlier would stay hidden.
    panel->mIcon->SetActive(bool(sponsor->mission_prize));
    panel->mIcon->UpdateContents(sponsor->mission_prize);
}

void PanelAward(const Handle<Node>& root, const Ref<SSvSkitLeagueAward>& award) {
    auto* panel = panelOn<Award>(root, "Prefabs/Match/match_result_announcement", kRightSide);
    if (!panel) return;
    fade(*panel, bool(award));
    if (!award) return;

    panel->mTitle->SetText(award->title);
    panel->mIconPos->SetPosDetail(award->pos_id);
    panel->mPlayerName->SetText(award->player_name);
    panel->mTeamName->SetText(award->team_name);
    panel->mMatchNum->SetText(Format::number(int64_t(award->total_match_num)));
    panel->mGoalNum->SetText(Format::number(int64_t(award->goal_num)));
    panel->mAssistNum->SetText(Format::number(int64_t(award->assist_num)));
}

void PanelBest11(const Handle<Node>& root, const Ref<SSvSkitLeagueEnd>& leagueEnd) {
    // Any smaller, the names on the cards couldn't be read.
    auto* panel = panelOn<Best11>(root, "Prefabs/Match/match_best_eleven", kMiddle, kWhole);
    if (!panel) return;

    auto formation = leagueEnd ? ExtGetFormationBase(leagueEnd->formation_id, kStarters) : nullptr;
    // At most one warning is logged: a missing list of players hides the news of a missing
    // formation.
    if (leagueEnd && !leagueEnd->best11_p_detail_list) logWarning("SSvPlayerDetail is null");
    else if (leagueEnd && !formation) logWarning("FormationBase is null. ID:", leagueEnd->formation_id);
    // A formation is found only if there is a leagueEnd, so testing it first keeps the right side
    // from reading through null.
    bool shown = formation && leagueEnd->best11_p_detail_list;
    fade(*panel, shown);
    if (!shown) return;

    // The list may hold null entries, which have to go before the loop writes to each player.
    auto eleven = leagueEnd->best11_p_detail_list.where([](auto& player) { return bool(player); });
    for (auto& player : eleven) player->cond = 1;  // best form: they are honoured for the season
    panel->mField->SetBest11(eleven, formation);
}

void PanelMonthTopic(const Handle<Node>& root, const Array<String>& topics) {
    auto* panel = panelOn<MonthTopic>(root, "Prefabs/Drama/win_month_topic");
    if (!panel) return;
    fade(*panel, !topics.empty());
    panel->mTitle->SetText(T("drama_month_topic"));
    if (topics.empty()) return;  // the old ones can be read until the panel has faded out
    // Runs over the five labels, not the topics, so that texts from an earlier call are replaced.
    // With three topics, labels 3 and 4 get what get() gives for a missing entry; a sixth topic
    // would not be shown.
    for (int i = 0; i < panel->mContetns.size(); ++i) panel->mContetns[i]->SetText(topics.get(i));
}

}  // namespace Palvo::Base::Drama
