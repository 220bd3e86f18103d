#include "widgets/EvalRader.h"

#include "api/Player.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"
#include "model/ext/Evaluation.h"
#include "model/ext/Numbers.h"
#include "ui/RaderChart.h"

#include <cmath>

WIDGET(Palvo::Scenes::Organization::EvalRader)

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;

constexpr float kLine = 30, kText = 170;
constexpr Color kInk = Color::hex(0x24324A), kFaint = Color::hex(0x66728A), kRaised = Color::hex(0x0DA7BC);

void EvalRader::OnCreate() {
    Node* chart = node().Find("mRader");
    if (!chart) chart = Node::Create("mRader", &node());
    chart->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    chart->Fill(2 * kLine);
    mRader = chart->GetOrAddComponent<Base::UI::RaderChart>();
}

void EvalRader::SetupPlayer(const Ref<SSvPlayerDetail>& player) { Setup(player_evaluation(player), player ? player->pl_gr_sc : 0); }

void EvalRader::Setup(const EvaluateGraph& graph, int gradeScore) {
    mValues = {graph.off, graph.tec, graph.men, graph.def, graph.sta, graph.phy};
    auto& raised = graph.acBuffFlgs;           // in the order of the graph
    mAreRaised = {raised[0], raised[2], raised[3], raised[1], raised[5], raised[4]};
    mScore = gradeScore;
    Base::UI::RaderChart::Values shown;
    for (size_t i = 0; i < shown.size(); ++i) shown[i] = float(mValues[i]);
    mRader->SetRaderChart(shown);
}

static void write(engine::DrawList& list, const String& text, const Rect& area, Color color, TextAlign align, float size) {
    TextStyle style;
    style.size = style.maxSize = size, style.minSize = size * .6f, style.bestFit = true, style.wrap = false;
    style.style = FontStyle::Bold, style.color = color, style.align = align;
    list.text(engine::layoutText(text, style, {area.width, area.height}), {area.x, area.y}, {});
}

// Each axis with its name and value at its end.
void EvalRader::Draw(engine::DrawList& list) const {
    constexpr const char* kNames[] = {"param_window_section_0", "param_window_section_2", "param_window_section_3",
                                      "param_window_section_1", "param_window_section_4", "param_window_section_5"};
    Rect area = node().rect();
    float radius = (std::min(area.width, area.height) - 4 * kLine) / 2;
    for (int i = 0; i < 6; ++i) {
        float angle = float(i) * 6.2831853f / 6, side = -std::sin(angle);
        Vec2 end = area.center() + Vec2{side * (radius + 14), std::cos(angle) * (radius + kLine)};
        TextAlign align = side < -.1f ? TextAlign::MiddleRight : side > .1f ? TextAlign::MiddleLeft : TextAlign::MiddleCenter;
        float x = side < -.1f ? end.x - kText : side > .1f ? end.x : end.x - kText / 2;
        write(list, T(kNames[i]), {x, end.y, kText, kLine - 4}, kFaint, align, 20);
        write(list, Format::number(int64_t(mValues[size_t(i)])), {x, end.y - kLine + 4, kText, kLine}, mAreRaised[size_t(i)] ? kRaised : kInk, align, 24);
    }
    write(list, T("player_detail_score", LocalizedNumberFormat(mScore)), {area.x + 12, area.top() - 40, kText, 32}, kInk, TextAlign::MiddleLeft, 24);
}

}  // namespace Palvo::Scenes::Organization
