#include "widgets/EvalRader.h"

#include "api/Player.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"
#include "model/ext/Numbers.h"
#include "ui/RaderChart.h"
#include "widgets/DrawnText.h"

#include <cmath>

WIDGET(Palvo::Scenes::Organization::EvalRader)

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using Shared::drawLine;

namespace {

constexpr float kLine = 30;         // the height of a name or a value
constexpr float kSideName = 170;    // the greatest width of the names beside a large chart
constexpr float kTopName = 110;     // the width of the names above and below a chart
constexpr float kLarge = 340;       // from this size on, a radar has names and values around its chart
constexpr float kRim = 14;          // the room around a chart that has a table beside it
constexpr float kNameRim = 24;      // the room above and below a small chart, for the names there
constexpr float kNameWidth = 66;    // the least width of the names beside a small chart
constexpr float kNameless = 180;    // a small chart that is less wide than this has no names
constexpr float kEdge = 6;          // between the names and the frame
constexpr float kFromCorner = 8;    // from a corner of the chart inwards, and up or down, to the name at this corner
constexpr float kLongestName = 5;   // how wide the longest name is, in times the size of its letters
constexpr float kSlant = .866f;     // how far the corners at the side are from the middle, in times the radius
constexpr float kWide = 540;        // from this width on, a smaller one has a table beside its chart
constexpr int kHighScore = 100000;  // a team with at least this score has a chart with a larger scale
constexpr Color kBetter = palette::kGood, kWorse = palette::kBad;

// The axes from the top leftwards, as the chart has them. `flag` is the axis' place among the flags of a graph, which have
// physique before stamina; the keys of the names have stamina first.
constexpr struct {
    int EvaluateGraph::*value;
    int flag;
    const char* name;
} kAxes[] = {
    {&EvaluateGraph::off, 0, "param_window_section_0"},
    {&EvaluateGraph::tec, 2, "param_window_section_2"},
    {&EvaluateGraph::men, 3, "param_window_section_3"},
    {&EvaluateGraph::def, 1, "param_window_section_1"},
    {&EvaluateGraph::sta, 5, "param_window_section_4"},
    {&EvaluateGraph::phy, 4, "param_window_section_5"},
};

}  // namespace

void EvalRader::OnCreate() {
    Node* chart = node().Find("mRader");
    if (!chart) chart = Node::Create("mRader", &node());
    chart->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    chart->Fill(2 * kLine);
    mRader = chart->GetOrAddComponent<Base::UI::RaderChart>();
}

// ---- What it is filled with

void EvalRader::SetupPlayer(const Ref<SSvPlayerDetail>& player) {
    Setup(player_evaluation(player), player ? player->pl_gr_sc : 0);
}

void EvalRader::Setup(const EvaluateGraph& graph, int gradeScore) {
    mGraph = graph;
    mScore = gradeScore;
    mIsTeam = mIsCompared = mIsRed = false;
    show();
}

EvalRader::GraphType EvalRader::GetGraphType(int gradeScore) { return gradeScore < kHighScore ? Normal : High; }

void EvalRader::SetEnableDraw(bool isEnabled) { node().GetOrAddComponent<GroupAlpha>()->SetAlpha(isEnabled ? 1 : .4f); }

void EvalRader::SetupTeam(const EvaluateGraph& graph, int gradeScore, int graphType, bool isRedNumber) {
    mGraph = graph;
    mScore = gradeScore;
    mGraphType = graphType == High ? High : Normal;
    mIsRed = isRedNumber;
    mIsTeam = true;
    mIsCompared = false;
    show();
}

void EvalRader::Comparison(const EvaluateGraph& after, int gradeScore) {
    mAfter = after;
    mScoreAfter = gradeScore;
    mIsCompared = true;
    show();
}

void EvalRader::EndComparison() {
    mIsCompared = false;
    show();
}

void EvalRader::SetupGachaPlayer(const EvaluateGraph& graph, int gradeScore) {
    Setup(graph, gradeScore);
    show(.5f);  // again, but growing from the middle
}

void EvalRader::show(float growSeconds) {
    if (!mRader) OnCreate();  // filled before it was first shown
    Base::UI::RaderChart::Values values;
    for (size_t i = 0; i < values.size(); ++i) values[i] = float((mIsCompared ? mAfter : mGraph).*kAxes[i].value);
    mRader->SetColor(mIsTeam && mGraphType == High ? palette::kWarning : palette::kAccent);
    // For each scale: the value that reaches the edge of the chart, and one that is drawn as far outside as there is room.
    constexpr float kUsualMax = Base::UI::RaderChart::kUsualMax, kUsualOver = 2000;
    constexpr float kTeamMax = 10000, kTeamOver = 15000;
    constexpr float kHighMax = 48000, kHighOver = 60000;
    if (!mIsTeam) mRader->SetRaderChart(values, kUsualMax, kUsualOver, growSeconds);
    else if (mGraphType == Normal) mRader->SetRaderChart(values, kTeamMax, kTeamOver);
    else mRader->SetRaderChart(values, kHighMax, kHighOver);
}

// ---- How it looks

// Writes the name of an axis at its end, and the value below.
void EvalRader::drawAxis(engine::DrawList& list, int axis) const {
    constexpr float kBeside = 14;  // from the hexagon to the words at its side
    constexpr float kToFrame = 4;  // from these words to the frame
    constexpr float kCloser = 4;   // brings a name and its value closer together
    auto& [value, flag, name] = kAxes[axis];
    auto& shown = mIsCompared ? mAfter : mGraph;

    Rect area = node().rect();
    float reach = (std::min(area.width, area.height) - 4 * kLine) / 2;  // how far from its middle the chart can be drawn
    Vec2 way = Base::UI::RaderChart::wayOf(axis);
    Vec2 end = area.center() + way * Vec2{reach + kBeside, reach + kLine};

    // At the sides the words run outwards from there; above and below they are centred.
    bool isLeft = way.x < -.1f;
    bool isRight = way.x > .1f;
    float roomAtSide = area.width / 2 - std::abs(way.x) * (reach + kBeside) - kToFrame;
    float width = isLeft || isRight ? std::min(roomAtSide, kSideName) : kTopName;
    float x = isLeft ? end.x - width : isRight ? end.x : end.x - width / 2;
    TextAlign align = isLeft ? TextAlign::MiddleRight : isRight ? TextAlign::MiddleLeft : TextAlign::MiddleCenter;

    drawLine(list, T(name), {x, end.y, width, kLine - kCloser}, 20, nameColor(axis), align);
    drawLine(list, Format::number(int64_t(shown.*value)), {x, end.y - kLine + kCloser, width, kLine}, 24, palette::kInk, align);
}

// Where there is little room, the names stand alone: two above and below the chart, the others along its slanted edges.
void EvalRader::drawNames(engine::DrawList& list) const {
    constexpr float kHeight = 19, kLetters = 17;
    Rect area = node().rect();
    float toSideNames = radius() * kSlant - kFromCorner;  // from the middle of the chart
    float sideWidth = area.width / 2 - kEdge - toSideNames;
    float letters = std::min(kLetters, sideWidth / kLongestName);

    for (int axis = 0; axis < Base::UI::RaderChart::kAxes; ++axis) {
        Vec2 way = Base::UI::RaderChart::wayOf(axis);
        bool isAtSide = std::abs(way.x) > .1f;
        float width = isAtSide ? sideWidth : kTopName;

        // Measured from the middle of the chart.
        float left = !isAtSide ? -kTopName / 2 : way.x < 0 ? -toSideNames - sideWidth : toSideNames;
        float upOrDown = isAtSide ? radius() / 2 + kFromCorner : radius() * Base::UI::RaderChart::kOverMax;
        float bottom = way.y > 0 ? upOrDown : -upOrDown - kHeight;

        TextAlign align = !isAtSide ? TextAlign::MiddleCenter : way.x < 0 ? TextAlign::MiddleRight : TextAlign::MiddleLeft;
        Rect place = {area.center().x + left, area.center().y + bottom, width, kHeight};
        drawLine(list, T(kAxes[axis].name), place, letters, nameColor(axis), align);
    }
}

Color EvalRader::nameColor(int axis) const {
    auto& shown = mIsCompared ? mAfter : mGraph;
    return shown.acBuffFlgs[size_t(kAxes[axis].flag)] ? palette::kBoost : palette::kFaint;
}

// Draws over the chart whether each value becomes better or worse.
void EvalRader::End(engine::DrawList& list) const {
    if (!mIsCompared) return;
    constexpr float kRadius = 11, kOutline = 2;  // of a mark
    constexpr float kIcon = 12;                  // the size of the icon in it
    Rect area = chartArea();
    for (int i = 0; i < Base::UI::RaderChart::kAxes; ++i) {
        int change = mAfter.*kAxes[i].value - mGraph.*kAxes[i].value;
        Vec2 mark = area.center() + Base::UI::RaderChart::wayOf(i) * (radius() * .8f);
        Color color = change > 0 ? kBetter : change < 0 ? kWorse : palette::kFaint;
        list.panel({mark.x - kRadius, mark.y - kRadius, 2 * kRadius, 2 * kRadius}, {1, 1, 1, 1}, color, kRadius, kOutline);
        const char* icon = change > 0 ? "arrow-up" : change < 0 ? "arrow-down" : "minus";
        list.icon(icon, {mark.x - kIcon / 2, mark.y - kIcon / 2, kIcon, kIcon}, color);
    }
}

EvalRader::Shape EvalRader::shape() const {
    Rect area = node().rect();
    constexpr float kFlat = 1.2f;  // a large one needs so much less height than width
    if (std::min(area.width, area.height * kFlat) >= kLarge) return Shape::Large;
    return area.width < kWide ? Shape::Small : Shape::Wide;
}

float EvalRader::rim() const {
    if (shape() == Shape::Large) return 2 * kLine;
    if (shape() == Shape::Wide) return kRim;
    Rect area = node().rect();
    if (area.width < kNameless) return kNameRim;
    float largestRadius = (area.width / 2 - kEdge - kNameWidth + kFromCorner) / kSlant;  // that leaves room for the names
    float rimOfLargest = std::min(area.width, area.height) / 2 - largestRadius * Base::UI::RaderChart::kOverMax;
    return std::max(kNameRim, rimOfLargest);
}

float EvalRader::radius() const {
    Rect area = chartArea();
    return (std::min(area.width, area.height) / 2 - rim()) / Base::UI::RaderChart::kOverMax;
}

Rect EvalRader::chartArea() const {
    Rect area = node().rect();
    if (shape() == Shape::Wide) area.width = area.height;
    return area;
}

// Arranges the parts only when the room around the chart has changed, since this asks for another round of the layout.
void EvalRader::Arrange() {
    if (mPlacedRim == rim()) return;
    mPlacedRim = rim();
    Node& chart = mRader->node();
    chart.Fill(mPlacedRim);
    if (shape() != Shape::Wide) return;
    chart.SetAnchorMax({0, 1});
    chart.SetOffsetMin({kRim, kRim});
    chart.SetOffsetMax({chartArea().width - kRim, -kRim});
}

Color EvalRader::scoreColor() const {
    if (mIsRed) return palette::kBad;
    if (!mIsCompared || mScoreAfter == mScore) return palette::kInk;
    return mScoreAfter > mScore ? kBetter : kWorse;
}

void EvalRader::drawScore(engine::DrawList& list, const String& line, Rect place, float size) const {
    if (mHasScore) drawLine(list, line, place, size, scoreColor());
}

// The score, and below it the values on the side of the hexagon where their axes are.
void EvalRader::drawTable(engine::DrawList& list) const {
    constexpr int kRows[][2] = {{0, 5}, {1, 4}, {2, 3}};  // the left and the right axis of each row
    constexpr float kHead = 40, kRow = 44;                // the heights of the score and of a row
    constexpr float kGap = 32, kValue = 72;               // the widths between two columns and of a value
    constexpr float kMargin = 14, kButton = 40;           // the room to the right of the table, without and with a button
    Rect area = node().rect();
    float left = chartArea().right() + 4;
    float width = (area.right() - (mOnClick ? kButton : kMargin) - left - kGap) / 2;
    float y = area.center().y + (kHead + 3 * kRow) / 2 - kHead;
    String score = LocalizedNumberFormat(mIsCompared ? mScoreAfter : mScore);
    drawScore(list, T("player_detail_score", score), {left, y, 2 * width, kHead}, 30);

    auto& shown = mIsCompared ? mAfter : mGraph;
    for (auto& row : kRows) {
        y -= kRow;
        for (int column = 0; column < 2; ++column) {
            auto& [value, flag, name] = kAxes[row[column]];
            float x = left + float(column) * (width + kGap);
            drawLine(list, T(name), {x, y, width - kValue, kRow}, 22, nameColor(row[column]));
            drawLine(list, Format::number(int64_t(shown.*value)), {x + width - kValue, y, kValue, kRow}, 26, palette::kInk,
                TextAlign::MiddleRight);
        }
    }
}

void EvalRader::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    if (mOnClick) {
        list.border(area, palette::kLine, 12, 2);
        list.icon("search-plus", {area.right() - 28, area.y + 8, 20, 20}, palette::kAccent);
    }
    if (shape() == Shape::Wide) return drawTable(list);

    String text = LocalizedNumberFormat(mIsCompared ? mScoreAfter : mScore);
    if (shape() == Shape::Small) {
        if (area.width >= kNameless) drawNames(list);
        float scoreWidth = area.width / 2 - 50;  // about up to the name of the upper axis
        return drawScore(list, text, {area.x + 8, area.top() - 31, scoreWidth, 28}, 24);
    }

    for (int i = 0; i < Base::UI::RaderChart::kAxes; ++i) drawAxis(list, i);
    float scoreWidth = (area.width - kTopName) / 2 - 12;                            // up to the name of the upper axis
    constexpr float kWithWords = 170;                                               // the least width for a score with its name
    String line = scoreWidth < kWithWords ? text : T("player_detail_score", text);  // says what it is if there is room
    drawScore(list, line, {area.x + 12, area.top() - 40, scoreWidth, 32}, 24);
}

bool EvalRader::Catches(Vec2 point) const { return mOnClick && node().rect().contains(point); }

void EvalRader::OnPointerClick(PointerEvent&) { mOnClick(); }

}  // namespace Palvo::Scenes::Organization
