#include "match/hud/BroadcastPanel.h"

#include "engine/ui/Kit.h"
#include "matchcore/MatchManager_Core.h"

WIDGET(MatchUIBroadcastItemView)
WIDGET(MatchUIBroadcastPanel)

using namespace engine::kit;

namespace {

struct Mark {
    const char* icon;
    Color color;
};
constexpr Mark kMarks[int(BROAD_ICON_TYPE::NUM)] = {
    {},                                 // nothing
    {"arrow-up", kGoodOnDark},          // a player comes on
    {"arrow-down", kBadOnDark},         // a player goes off
    {"futbol-o", kWhite},               // a goal
    {"card", kGold},                    // a yellow card
    {"card", kBadOnDark},               // a red card
    {"plus-square", kGold},             // a light injury
    {"medkit", kBadOnDark},             // a heavy injury
    {"angle-double-up", kGoodOnDark},   // a buff
    {"angle-double-down", kBadOnDark},  // a debuff
};

}  // namespace

void MatchUIBroadcastItemView::SetInfo(const CommentaryLine& line) {
    m_txt_time->SetText(line.time);
    m_txt_msg->SetText(line.msg);
    Color side = sColors.of(line.team_side, kNothing);  // a line of no team has no bar
    if (is_tutorial_match_grey_out) side.a *= .5f;
    Color edge = faded(kTeamEdge, kTeamEdge.a * side.a);
    m_img_team_side->SetShape({.radius = 3, .border = 1, .fill = side, .borderColor = edge});

    // The frame of a goal always has a colour: if the line names no team, that of the home team.
    Color scorers = sColors.of(line.team_side, sColors.home);
    m_goal->SetActive(line.goal || line.excellent_goal);
    m_goal->SetShape({.radius = 6, .border = 2, .fill = {1, 1, 1, .08f}, .borderColor = scorers});
    m_excellent_goal->SetActive(line.excellent_goal);

    const Mark& mark = kMarks[int(line.icon_type)];
    m_icon->SetActive(mark.icon);
    m_icon->SetShape({.icon = mark.icon, .iconShare = 1, .iconColor = mark.color});
}

void MatchUIBroadcastPanel::ChangeBroadDraw(const MatchManager_Core& match) {
    size_t told = match.m_broadcasting.lines().size();
    if (told == mHeard) return;
    mHeard = told;

    // A line that is shown never changes. What may still change, such as how many players have tired, has no line yet.
    Array<Ref<CommentaryLine>> all = Commentary::GetDataList(match);
    if (all.size() == mLines.size()) return;

    ListView& list = *m_BroadcastList;
    bool isFirst = mLines.empty();
    bool isDragged = list.scroll()->dragging();

    // Usually the list glides to a new line. That would take too long in a match from above and between two highlights, where
    // minutes of the match pass meanwhile, and also when the next line comes before the list has arrived.
    bool runsThrough = match.getWorkMatch().speed >= MTC_MATCH_SPEED_DIGEST;
    bool comesAtOnce = runsThrough || list.IsScroll();

    for (int i = mLines.size(); i < all.size(); ++i) {
        mLines.insert(0, all[i]);
        if (!isFirst) list.ItemInserted(0);
    }

    if (isFirst)
        m_BroadcastList.Show(mLines, unbound([](MatchUIBroadcastItemView& row, CommentaryLine& line) { row.SetInfo(line); }));
    else if (comesAtOnce && !isDragged) list.ScrollTo(0);
}

// A hidden list doesn't glide on: without this, it would still show after a celebration what was said before the goal.
void MatchUIBroadcastPanel::OnEnable() {
    if (!mLines.empty()) m_BroadcastList->ScrollTo(0);
}

// ---- Looks

void MatchUIBroadcastItemView::Dress() {
    row(node(), {.x = 12}, 10, kLeft);
    room(node(), {.height = 44});

    m_goal.node()->Fill();
    plate(*m_goal.node(), kWhite).GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    put(*m_goal.node(), m_excellent_goal);
    m_excellent_goal.node()->Fill(2);
    plate(*m_excellent_goal.node(), kNothing);
    m_excellent_goal->SetShape({.radius = 4, .border = 2, .borderColor = kGold});

    say(m_txt_time, 22, kSoft, kRight, kRegular);
    sized(m_txt_time, 72, 40);
    plate(*m_img_team_side.node(), kWhite, 3);
    sized(m_img_team_side, 6, 30);
    plate(*m_icon.node(), kNothing);
    sized(m_icon, 26, 26);
    say(m_txt_msg, 24, kWhite, kLeft, kRegular);
    room(*m_txt_msg.node(), {.height = 40, .minWidth = 40, .growX = 1, .growY = 0});
}

void MatchUIBroadcastPanel::Dress() {
    plate(node());
    m_BroadcastList.node()->Fill(6);
    plate(*m_BroadcastList.node(), kNothing);
    m_BroadcastList->spacing = 2;  // six lines fit exactly
    m_BroadcastList->margin = 4;
}
