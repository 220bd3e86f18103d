/*
 * Measures one frame of a list in motion, with the scrolling, the filling of rows and the drawing
 * list included, for 100 up to a million items. The window is never shown and the result is not
 * sent to the graphics card. The page is made once for a run, so building it is not part of the
 * time.
 */
#include "engine/Draw.h"
#include "engine/Loop.h"
#include "engine/Window.h"
#include "engine/ui.h"
#include "engine/ui/Canvas.h"

#include <benchmark/benchmark.h>

namespace {

struct Row : Component {
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mInfoTxt);
};
struct Page : Component {
    ELEMENT(List<Row>, mList);
};

// A frame of a list that is being flung: it must not depend on how many items there are.
void flingAList(benchmark::State& state) {
    engine::Window::openUnseen(750, 1334);
    Node::LoadScene();
    engine::Loop::frame(0);

    Array<int> items(0);
    items.resize(int(state.range(0)));
    auto* page = CreateFromTemplate<Page>("page", Look::Page);
    page->mList.Show(items, unbound([](Row& row, int&, int index) { row.mNameTxt->SetText(Format::number(int64_t(index))); }));

    engine::DrawList list;
    float speed = 3000, way = 0;
    for (auto _ : state) {
        float position = page->mList->normalizedPosition();
        // Turns round in the outer tenth at either end, so the list never comes to rest there
        // however short it is.
        if (position > .9f || position < .1f) speed = position > .5f ? -3000 : 3000;
        // Set anew in each round, or the fling would slow down and later frames would have less to
        // do.
        page->mList->scroll()->SetVelocity({0, speed});
        engine::Loop::frame(1.f / 60);
        list.clear();
        Canvas::draw(list);
        // Adds up the way as a share of the list. A result of 0 would show that nothing moved and
        // the times mean little.
        way += std::abs(page->mList->normalizedPosition() - position);
    }
    state.counters["of the list a frame"] = way / float(state.iterations());
}
BENCHMARK(flingAList)->Arg(100)->Arg(10000)->Arg(1000000)->Unit(benchmark::kMicrosecond);

}  // namespace
