// The tutorial of the second career.
#include "engine/engine.h"
#include "model/Tutorial.h"
#include "model/open/ClubEdit.h"
#include "model/open/Home.h"
#include "model/open/Skit.h"

using namespace Palvo::Scenes;

namespace Palvo::Base::Tutorial::ZIzav::Manager {
namespace {

enum Phase { Introduction = 1, AfterScout = 8 };  // the server's numbers for the stories of this tutorial

class Flow : public Component {
public:
    void Begin() {
        StopAllRoutines();
        StartRoutine(Run());
    }

private:
    Routine Run() {
        for (; CurrentState() < Done; NextState()) co_await StepOf(CurrentState());
        Clear();
        New<HomeTop::Builder>()->ChangeSceneNoReturn();
    }

    Routine StepOf(State state) {
        auto hasReported = [] { return wait; };  // screens set it
        wait = false;
        if (state == ZIzav_Intro) Play(Introduction);
        else if (state == ZPlayerScoutDone) Play(AfterScout);
        else if (state == ClubEdit) New<ClubEditTop::Builder>()->ChangeScene();
        else New<HomeTop::Builder>()->ChangeSceneNoReturn();
        co_await until(hasReported);

        // The club's editor reports once it has explained itself, and again when the club stands.
        constexpr int kExplained = 1;  // the sub-state after the first report
        bool hasExplained = state == ClubEdit && CurrentSubState() == kExplained;
        if (!hasExplained) co_return;
        wait = false;
        co_await until(hasReported);
    }

    void Play(int phase) {
        auto skit = New<Scenes::Drama::Argument>();
        skit->skit = GetSkit(phase);
        skit->ChangeScene();
    }
};

}  // namespace

void Exec() {
    static Handle<Flow> flow;
    if (!flow) flow = Node::Create("ZIzavTutorialManager", Node::KeptRoot())->AddComponent<Flow>();
    flow->Begin();
}

}  // namespace Palvo::Base::Tutorial::ZIzav::Manager
