/*
 * Times one frame of a scrolling list of at least a thousand cards, its update and its drawing
 * together. Window, scene, squad and list are set up before the timed loop, which reverses the
 * scroll near either end so that the cards keep moving.
 */
#include "api/Career.h"
#include "api/Player.h"
#include "engine/Draw.h"
#include "engine/Loop.h"
#include "engine/Window.h"
#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "sandbox/master/Master.h"
#include "sandbox/server/rules/Squad.h"
#include "widgets/cards/PlayerDetailShield.h"

#include <benchmark/benchmark.h>

using Palvo::HttpRequest::SSvPlayerDetail;

namespace {

struct View : Component {
    ELEMENT(List<PlayerDetailShield>, mList, columns(4));
};

// A frame of a list of a thousand players that is being flung.
void flingAThousandCards(benchmark::State& state) {
    engine::Window::openUnseen(750, 1334);
    Node::LoadScene();
    engine::Loop::frame(0);

    sandbox::Career career;
    career.is_own = 1;
    sandbox::signSquad(career, sandbox::Master());
    // The squad is added whole until there are 1000, so players recur and the count can overshoot.
    Array<Ref<SSvPlayerDetail>> players(0);
    while (players.size() < 1000) players.addAll(career.players);

    auto* view = CreateFromTemplate<View>("view", Look::Page);
    view->mList.Show(players,
        unbound([](PlayerDetailShield& card, SSvPlayerDetail& player) { card.PopulateData(Ref<SSvPlayerDetail>(&player)); }));

    engine::DrawList list;
    float speed = 6000;
    for (auto _ : state) {
        float position = view->mList->normalizedPosition();
        if (position > .9f || position < .1f) speed = position > .5f ? -6000 : 6000;
        // Set anew each frame, so that the fling doesn't slow down.
        view->mList->scroll()->SetVelocity({0, speed});
        engine::Loop::frame(1.f / 60);
        list.clear();
        Canvas::draw(list);
    }
    // The list is cleared before each drawing, so this counts the last frame only.
    state.counters["draw calls"] = list.drawCalls();
}
BENCHMARK(flingAThousandCards)->Unit(benchmark::kMicrosecond);

}  // namespace
