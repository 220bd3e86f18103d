#include "scenes/match/TournamentList.h"

#include "api/ColorDef.h"
#include "api/MatchTeam.h"
#include "api/ZIzavMatch.h"
#include "engine/Draw.h"
#include "engine/ui/Kit.h"
#include "widgets/Emblem.h"
#include "widgets/Tag.h"

#include <algorithm>

WIDGET(Palvo::Scenes::MatchOverallInfo::TournamentList)

namespace Palvo::Scenes::MatchOverallInfo {

using namespace HttpRequest;

constexpr float kCellWidth = 292, kCellHeight = 60;
constexpr float kStep = 68;  // from one team's cell down to the next
constexpr float kMargin = 12, kLine = 4, kTrophy = 44;
constexpr Vec2 kWatchButton = {52, 52};

constexpr Color kWon = ColorDef::TextColor_Pink;  // the lines on which winners go on
constexpr Color kOpen = palette::kLine;           // all other lines of the tree

// ---- A team

void TournamentCell::Show(const Shown& shown) {
    constexpr int kFlag = 2;
    mOnClick = shown.onClick;

    mEmblemPi->SetActive(bool(shown.team));
    mNameTxt->SetText(shown.team ? shown.team->team_name : shown.undecidedName);
    mRankTxt->SetActive(!shown.rank.empty());
    mRankTxt->SetText(shown.rank);
    mRankTxt->SetColor(ColorDef::TextColor_White);

    // Cells can be tapped where users meet: there, `is_own` marks our club. Elsewhere, all others are the computer's.
    bool isAmongUsers = bool(shown.onClick);
    bool isOwn = shown.team && (isAmongUsers ? shown.team->is_own == 1 : shown.team->is_npc != 1);
    mNameTxt->SetColor(ColorDef::GetTextColor(isOwn));
    if (shown.team)
        mEmblemPi->SetInfo(
            shown.team->emblem_country_id, shown.team->emblem_country_type == kFlag, shown.team->is_emblem_outline == 1);

    auto* frame = node().GetComponent<Image>();
    frame->SetColor(shown.isLose ? palette::kTrough : palette::kWhite);
    frame->SetShape({.radius = 10, .border = shown.isSupported ? 4.f : 0.f, .borderColor = kWon});
    node().GetOrAddComponent<GroupAlpha>()->SetAlpha(shown.isLose ? .85f : 1);
}

void TournamentCell::Dress() {
    using namespace engine::kit;
    paint(node(), kWhite, {.radius = 10});
    arrange<HorizontalLayoutGroup>(node(), {.x = 8, .y = 4}, 8, TextAlign::MiddleLeft);
    room(*mEmblemPi.node(), {.width = 44, .height = 44, .minWidth = 44, .minHeight = 44});
    TextStyle style = text(24, kInk, TextAlign::MiddleLeft, kBold);
    style.bestFit = true;
    style.minSize = 18;
    style.maxSize = 24;
    mNameTxt->SetStyle(style);
    room(*mNameTxt.node(), {.minWidth = 60, .growX = 1, .growY = 1});
    TextStyle rank = text(15, kWhite, TextAlign::MiddleCenter);
    rank.wrap = false;
    mRankTxt->SetStyle(rank);
}

void TournamentCell::OnPointerClick(PointerEvent&) { mOnClick(); }

// ---- The tree

namespace {

// Fades a watch button at the edge of what is scrolled, as one that is cut off looks like a fault.
struct EdgeFade : engine::Visual {
    float alpha() const override {
        auto* scroll = node().GetComponentInParent<ScrollRect>();
        if (!scroll) return 1;

        Rect seen = scroll->viewport()->rect();
        Vec2 at = node().boundsIn(*scroll->viewport()).center();
        float toEdge = std::min({at.x - seen.x, seen.right() - at.x, at.y - seen.y, seen.top() - at.y});
        // With its middle a quarter of its width inside, the button begins to show. With two quarters, all of it is inside.
        float quarters = toEdge / (kWatchButton.x / 4);
        return std::clamp(quarters - 1, 0.f, 1.f);
    }
    bool CanBeTouched(Vec2) const override { return alpha() > 0; }
};

}  // namespace

// Places a node, measured from the upper left corner.
static void put(Node& node, Vec2 pivot, Vec2 at, Vec2 size) {
    node.SetAnchorMin({0, 1});
    node.SetAnchorMax({0, 1});
    node.SetPivot(pivot);
    node.SetAnchoredPosition({at.x, -at.y});
    node.SetSizeDelta(size);
}

void TournamentList::Show(const Builder& builder) {
    auto results =
        builder.results.where([](auto& one) { return one->round >= 1 && one->round <= kMostRounds && one->match_idx >= 1; });
    SetActive(!results.empty());
    mNodes.clear();
    mHasTrophy = builder.mHasTrophy;
    mIsMirrored = builder.mIsMirrored;
    mJoinsHalves = builder.mJoinsHalves;
    if (results.empty()) return;

    auto teamOf = [&](int index) {
        auto* team = builder.teams.find([&](auto& one) { return one->team_idx == index; });
        return index >= 0 && team ? *team : nullptr;
    };

    int rounds = 0;
    for (auto& result : results) rounds = std::max(rounds, result->round);
    for (int round = 1; round <= rounds; ++round) {
        size_t matches = size_t(1) << (round - 1);  // one in the final, and twice as many in each round before
        mNodes.emplace_back(matches);
    }

    for (auto& result : results) {
        // In a part of a larger tree, matches keep the numbers that they have in the whole.
        auto& round = mNodes[result->round - 1];
        NodeData& node = round[size_t(result->match_idx - 1) % round.size()];
        node = {teamOf(result->team_idx_left), teamOf(result->team_idx_right), result->round, result->match_idx, rounds};
        // Where matches can be watched, a result stays secret until the server allows its red line.
        bool isTold = !builder.mOnClickWatch || result->is_draw_red_line == 1;
        node.win = isTold ? result->team_idx_win : -1;
        bool isAlone = bool(node.left) != bool(node.right);
        node.isSeed = builder.mHasSeeds && result->round == rounds && isAlone;
        node.canWatch = node.left && node.right && result->team_idx_win != -1;  // also while node.win is kept secret
    }
    if (!mJoinsHalves) makeCells(builder);
    makeWatchButtons(builder);
    engine::Layout::changed(node());
}

bool TournamentList::isLose(const JoinTeam& team, const Builder& builder) const {
    if (builder.mIsPlayoff) return builder.mPassFinalTNum < team->playoff_rank;
    if (builder.mVictoryTeamIdx != -1 && team->team_idx != builder.mVictoryTeamIdx) return true;
    for (auto& round : mNodes)
        for (auto& node : round)
            if ((node.left == team || node.right == team) && node.win != -1 && node.win != team->team_idx) return true;
    return false;
}

void TournamentList::makeCells(const Builder& builder) {
    // What an open place among the last eight teams is called. Both places of a match have the same name, that of their block.
    constexpr const char* kOpenPlaces[] = {"event_grade_tournament_best8_team_a", "event_grade_tournament_best8_team_b",
        "event_grade_tournament_best8_team_c", "event_grade_tournament_best8_team_d"};

    auto& first = mNodes.back();
    while (mCells.size() < 2 * first.size()) {
        mCells.push_back(mCellTemp.Clone());
        put(mCells.back()->node(), {.5f, .5f}, {}, {kCellWidth, kCellHeight});
    }

    for (size_t i = 0; i < mCells.size(); ++i) {
        bool isUsed = i < 2 * first.size();
        mCells[i]->SetActive(isUsed);
        if (!isUsed) continue;

        size_t place = i / 2;
        const NodeData& match = first[place];
        bool isRight = i % 2 == 1;
        bool hasName = place < std::size(kOpenPlaces);  // otherwise any name will do, as a larger tree comes with all its teams
        const char* undecided = kOpenPlaces[hasName ? place : 0];
        TournamentCell::Shown shown{isRight ? match.right : match.left, T(undecided)};

        // A team with a bye has no opponent below or above it.
        if (match.isSeed && !shown.team) mCells[i]->SetActive(false);
        if (shown.team) {
            // Nobody looks like a loser while the result of his first match is kept secret.
            shown.isLose = match.win != -1 && isLose(shown.team, builder);
            if (builder.mGetTeamBtnArg) {
                TeamBtnArg button = builder.mGetTeamBtnArg(shown.team);
                shown.rank = button.mRankStr;
                shown.isSupported = button.mIsSupported;
                shown.onClick = button.mOnClick;
            }
        }
        mCells[i]->Show(shown);
    }
}

void TournamentList::makeWatchButtons(const Builder& builder) {
    for (auto& watch : mWatches)
        if (watch.button) watch.button->node().Destroy();
    mWatches.clear();
    if (!builder.mOnClickWatch) return;
    for (auto& round : mNodes)
        for (int place = 0; place < int(round.size()); ++place) {
            const NodeData& match = round[size_t(place)];
            if (!match.canWatch) continue;
            Button* button = mWatchBtnPi.Clone();
            button->onClick = unbound([watch = builder.mOnClickWatch, match] { watch(match); });
            put(button->node(), {.5f, .5f}, {}, kWatchButton);
            button->node().AddComponent<EdgeFade>();
            mWatches.push_back({button, match.round, place});
        }
}

// ---- How it is laid out

float TournamentList::heightOf(int round, int place) const {
    float span = float(1 << (depth() - round + 1)) * kStep;  // the height of all the teams that can come to this match
    return kMargin + (float(place) + .5f) * span;
}

float TournamentList::columnOf(int round) const {
    if (mJoinsHalves) return node().rect().width / 2;

    // The rounds share the room beside the teams. The last share is for what follows the final.
    float step = (node().rect().width - kCellWidth - 2 * kMargin) / float(depth() + 1);
    return kMargin + kCellWidth + step * float(depth() - round + 1);
}

float TournamentList::fromLeft(float fromTeams) const { return mIsMirrored ? node().rect().width - fromTeams : fromTeams; }

engine::Extent TournamentList::Height(float) const {
    float height = depth() ? float(1 << depth()) * kStep + 2 * kMargin : 0;
    return {.min = height, .preferred = height, .flexible = 0};
}

// Places cells and watch buttons. That has to wait for the layout, which decides how wide the tree is.
void TournamentList::Arrange() {
    for (size_t i = 0; i < mCells.size(); ++i)
        mCells[i]->node().SetAnchoredPosition({fromLeft(kMargin + kCellWidth / 2), -kMargin - (float(i) + .5f) * kStep});
    for (auto& watch : mWatches)
        if (watch.button)
            watch.button->node().SetAnchoredPosition({fromLeft(columnOf(watch.round)), -heightOf(watch.round, watch.place)});
}

void TournamentList::Dress() {
    for (Node* part : {mCellTemp.node(), mWatchBtnPi.node()}) part->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    engine::kit::face(mWatchBtnPi, "play", kWatchButton.x);
    auto* disc = mWatchBtnPi->node().GetComponent<Image>();
    disc->SetColor(palette::kAccent);
    auto shape = disc->shape();
    shape.radius = kWatchButton.x / 2;
    shape.border = 3;
    shape.iconShare = .42f;
    disc->SetShape(shape);
}

void TournamentList::Draw(engine::DrawList& list) const {
    if (depth() > 0 && mHasTrophy) {
        Rect area = node().rect();
        // The trophy stands above the final's button, towards the end of the winner's way; between two halves, in the middle.
        float aside = mJoinsHalves ? 0 : kWatchButton.x / 2;
        Vec2 at = {area.x + columnOf(1) + aside, area.top() - heightOf(1, 0)};
        list.icon("trophy", {at.x - kTrophy / 2, at.y + kWatchButton.y / 2, kTrophy, kTrophy}, palette::kGold);
    }

    // The winners' ways lie over the others.
    for (bool isWon : {false, true})
        for (int round = 1; round <= depth(); ++round)
            for (int i = 0; i < int(mNodes[size_t(round - 1)].size()); ++i) DrawWays(list, round, i, isWon);
}

// Draws the lines that lead to a match, and on from the final: either those of the winners, or the others.
void TournamentList::DrawWays(engine::DrawList& list, int round, int index, bool isWon) const {
    const NodeData& match = mNodes[size_t(round - 1)][size_t(index)];
    Rect area = node().rect();
    auto line = [&](float x1, float y1, float x2, float y2) {
        list.fill({area.x + std::min(fromLeft(x1), fromLeft(x2)) - kLine / 2, area.top() - std::max(y1, y2) - kLine / 2,
                      std::abs(x2 - x1) + kLine, std::abs(y2 - y1) + kLine},
            isWon ? kWon : kOpen, kLine / 2);
    };

    auto wins = [&](int side) {
        auto& team = side ? match.right : match.left;
        return team && match.win == team->team_idx;
    };

    float x = columnOf(round);
    float y = heightOf(round, index);
    if (mJoinsHalves) {
        for (int side : {0, 1})
            if (wins(side) == isWon) line(side ? area.width : 0, y, x, y);
        return;
    }

    float before = round == depth() ? kMargin + kCellWidth : columnOf(round + 1);
    float apart = float(1 << (depth() - round)) * kStep / 2;  // how far above and below this match the two before it are
    // The match from which a team comes. Rounds count from 1, so the round before this one stands at the index `round`.
    auto matchBefore = [&](int side) -> const NodeData& { return mNodes[size_t(round)][size_t(index * 2 + side)]; };
    for (int side : {0, 1}) {
        if (match.isSeed && !(side ? match.right : match.left)) continue;
        float from = y + (side ? apart : -apart);

        // Who has won a match is on his way to the next one, whether that has been played or not.
        bool comesAsWinner = round == depth() ? wins(side) : matchBefore(side).win != -1;
        if (comesAsWinner == isWon) line(before, from, x, from);
        if (wins(side) == isWon) line(x, from, x, y);
    }

    bool isOver = match.win != -1;
    constexpr float kToTrophy = 16;
    float end = mHasTrophy ? x + kToTrophy : area.width;  // without a trophy, the way goes on beside this part of the tree
    if (round == 1 && isOver == isWon) line(x, y, end, y);
}

// ---- Blocks

Tournament TournamentList::BlockOf(
    const Tournament& results, const Array<Ref<ZIzavMatch::SSvZMTournamentBlockInfo>>& blocks, int viewBlock) {
    constexpr int kFinalBlock = 9;   // that of the last eight teams
    constexpr int kFinalRounds = 3;  // how many rounds it has; each other block has as many
    bool isFinalBlock = viewBlock == kFinalBlock;
    Tournament block(0);
    for (auto& info : blocks) {
        if (info->view_block != viewBlock) continue;

        // A match whose round belongs to another block is left out: it would make the tree too large, or get a round below 1.
        bool isInFinalBlock = info->round_idx <= kFinalRounds;
        if (isInFinalBlock != isFinalBlock) continue;

        auto* found = results.find([&](auto& one) { return one->round == info->round_idx && one->match_idx == info->match_idx; });
        if (!found) continue;
        auto match = shallowCopy(*found);  // a copy: in the whole competition it keeps its numbers
        if (!isFinalBlock) match->round -= kFinalRounds;
        block.add(match);
    }
    if (isFinalBlock) return block;

    // Within a block, matches count from 1.
    for (int round = 1; round <= kFinalRounds; ++round) {
        int first = 0;
        for (auto& match : block)
            if (match->round == round && (!first || match->match_idx < first)) first = match->match_idx;
        for (auto& match : block)
            if (match->round == round) match->match_idx -= first - 1;
    }
    return block;
}

}  // namespace Palvo::Scenes::MatchOverallInfo
