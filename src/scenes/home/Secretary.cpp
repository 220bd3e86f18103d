#include "scenes/home/Secretary.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Skit.h"
#include "engine/Clock.h"
#include "engine/engine.h"
#include "engine/ui/Element.h"
#include "engine/ui/Pointer.h"
#include "shell/skit/Figure.h"

WIDGET(Palvo::Scenes::HomeTop::Secretary)

namespace Palvo::Scenes::HomeTop {

using Base::Sim3D::Sim3DChara, PALVO::Server::Define::GameDef;
using Motion = Sim3DChara::Motion;

constexpr double kInterval = 15, kNoInput = 60;
constexpr Motion kRandom[] = {Motion::Nod, Motion::Pleasure}, kBored[] = {Motion::Trouble, Motion::Perplexity};

void Secretary::Load() {
    HttpRequest::SSvSkitRoll roll;
    bool isMain = GameMode::Current() == GameMode::Mode::KLD;
    roll.roll_id = isMain ? GameDef::SKIT_ROLL_SECRETARY : GameDef::SKIT_ROLL_ZIZAV_SECRETARY;
    mChara = Sim3DChara::Create(node());
    mChara->AbLoad(roll, bind(mChara.get(), [chara = mChara.get()] { chara->node().SetActive(true); }));
}

void Secretary::PlayIdle() { CoPlay(); }

Routine Secretary::CoPlay() {
    mLastTouchTime = Clock::time();
    for (int random = 0, bored = 0;;) {
        co_await seconds(kInterval);
        bool isBored = Clock::time() - mLastTouchTime >= kNoInput;
        if (isBored) mLastTouchTime = Clock::time();
        mChara->SetMotion(isBored ? kBored[bored++ % 2] : kRandom[random++ % 2]);
    }
}

void Secretary::OnFrame() {
    for (auto& touch : Input::touches()) if (touch.phase == Touch::Phase::Began) mLastTouchTime = Clock::time();
}

}  // namespace Palvo::Scenes::HomeTop
