#include "widgets/EvalRader.h"

#include "api/Player.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"
#include "model/ext/Numbers.h"
#include "ui/RaderChart.h"

#include <cmath>

WIDGET(Palvo::Scenes::Organization::EvalRader)

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;

namespace {

constexpr float kLine = 30, kText = 170, kSmall = 340;
constexpr int kHighScore = 100000;                   // of a team: it has a larger scale from there
constexpr Color kInk = Color::hex(0x24324A), kFaint = Color::hex(0x66728A), kRaised = Color::hex(0x0DA7BC);
constexpr Color kBetter = Color::hex(0x12A06A), kWorse = Color::hex(0xE0433A);

// From the top leftwards, as the chart has them; `flag` is the place among the flags of a graph.
constexpr struct { int EvaluateGraph::*value; int flag; const char* name; } kAxes[] = {
    {&EvaluateGraph::off, 0, "param_window_section_0"}, {&EvaluateGraph::tec, 2, "param_window_section_2"},
    {&EvaluateGraph::men, 3, "param_window_section_3"}, {&EvaluateGraph::def, 1, "param_window_section_1"},
    {&EvaluateGraph::sta, 5, "param_window_section_4"}, {&EvaluateGraph::phy, 4, "param_window_section_5"},
};

void write(engine::DrawList& list, const String& text, const Rect& area, Color color, TextAlign align, float size) {
    TextStyle style;
    style.size = style.maxSize = size, style.minSize = size * .6f, style.bestFit = true, style.wrap = false;
    style.style = FontStyle::Bold, style.color = color, style.align = align;
    list.text(engine::layoutText(text, style, {area.width, area.height}), {area.x, area.y}, {});
}

}  // namespace

void EvalRader::OnCreate() {
    Node* chart = node().Find("mRader");
    if (!chart) chart = Node::Create("mRader", &node());
    chart->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    chart->Fill(2 * kLine);
    mRader = chart->GetOrAddComponent<Base::UI::RaderChart>();
}

// ---- What it is filled with

void EvalRader::SetupPlayer(const Ref<SSvPlayerDetail>& player) { Setup(player_evaluation(player), player ? player->pl_gr_sc : 0); }

void EvalRader::Setup(const EvaluateGraph& graph, int gradeScore) {
    mGraph = graph, mScore = gradeScore;
    mIsTeam = mIsCompared = false;
    show();
}

void EvalRader::SetupTeam(const EvaluateGraph& graph, int gradeScore) {
    mGraph = graph, mScore = gradeScore;
    mIsTeam = true, mIsCompared = false;
    show();
}

void EvalRader::Comparison(const EvaluateGraph& after, int gradeScore) {
    mAfter = after, mScoreAfter = gradeScore;
    mIsCompared = true;
    show();
}

void EvalRader::EndComparison() {
    mIsCompared = false;
    show();
}

void EvalRader::show() {
    Base::UI::RaderChart::Values values;
    for (size_t i = 0; i < values.size(); ++i) values[i] = float((mIsCompared ? mAfter : mGraph).*kAxes[i].value);
    if (!mIsTeam) mRader->SetRaderChart(values);
    else if (mScore < kHighScore) mRader->SetRaderChart(values, 10000, 15000);
    else mRader->SetRaderChart(values, 48000, 60000);
}

// ---- How it looks

// Each axis with its name and value at its end.
void EvalRader::drawAxis(engine::DrawList& list, int axis, bool isSmall) const {
    auto& [value, flag, name] = kAxes[axis];
    auto& shown = mIsCompared ? mAfter : mGraph;
    Rect area = node().rect();
    float line = isSmall ? 20 : kLine, radius = (std::min(area.width, area.height) - (isSmall ? 2 : 4) * line) / 2;
    float angle = float(axis) * 6.2831853f / 6, side = -std::sin(angle);
    Vec2 end = area.center() + Vec2{side * (radius + (isSmall ? -12 : 14)), std::cos(angle) * (radius + (isSmall ? line / 2 : line))};
    TextAlign align = side < -.1f ? TextAlign::MiddleRight : side > .1f ? TextAlign::MiddleLeft : TextAlign::MiddleCenter;
    if (isSmall) align = TextAlign::MiddleCenter;
    float width = isSmall ? 76 : kText, x = align == TextAlign::MiddleRight ? end.x - width : align == TextAlign::MiddleLeft ? end.x : end.x - width / 2;
    bool isRaised = shown.acBuffFlgs[size_t(flag)];
    if (isSmall) write(list, T(name), {x, end.y - line / 2, width, line}, isRaised ? kRaised : kFaint, align, 16);
    else {
        write(list, T(name), {x, end.y, width, line - 4}, kFaint, align, 20);
        write(list, Format::number(int64_t(shown.*value)), {x, end.y - line + 4, width, line}, isRaised ? kRaised : kInk, align, 24);
    }
    int change = mIsCompared ? mAfter.*value - mGraph.*value : 0;
    if (!mIsCompared) return;
    Vec2 mark = area.center() + Vec2{side, std::cos(angle)} * (radius * .72f);
    list.icon(change > 0 ? "arrow-up" : change < 0 ? "arrow-down" : "minus", {mark.x - 10, mark.y - 10, 20, 20}, change > 0 ? kBetter : change < 0 ? kWorse : kFaint);
}

bool EvalRader::isSmall() const {
    Rect area = node().rect();
    return std::min(area.width, area.height * 1.2f) < kSmall;
}

void EvalRader::Arrange() { mRader->node().Fill(isSmall() ? 20 : 2 * kLine); }

void EvalRader::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    bool isSmall = this->isSmall();
    for (int i = 0; i < 6; ++i) drawAxis(list, i, isSmall);
    int score = mIsCompared ? mScoreAfter : mScore;
    Color color = !mIsCompared || score == mScore ? kInk : score > mScore ? kBetter : kWorse;
    if (isSmall) write(list, LocalizedNumberFormat(score), {area.center().x - 50, area.center().y - 14, 100, 28}, color, TextAlign::MiddleCenter, 22);
    else write(list, T("player_detail_score", LocalizedNumberFormat(score)), {area.x + 12, area.top() - 40, kText, 32}, color, TextAlign::MiddleLeft, 24);
}

bool EvalRader::Catches(Vec2 point) const { return mOnClick && node().rect().contains(point); }

void EvalRader::OnPointerClick(PointerEvent&) { mOnClick(); }

}  // namespace Palvo::Scenes::Organization
