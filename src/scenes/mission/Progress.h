#pragma once

#include "api/Menu.h"
#include "engine/ui.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::Mission {

// How far a mission has come: a gauge and the numbers. For a white card.
struct Progress : Component, OwnLook {
    ELEMENT(Slider, mGauge, gauge);
    ELEMENT(Label, mAchievementNum);

    void Show(const HttpRequest::SSvMission& mission) {
        mGauge->maxValue = float(std::max(mission.cond_max_val, 1));
        mGauge->SetValue(float(mission.cond_cur_val));
        mAchievementNum->SetText(Format::text("{0}/{1}", mission.cond_cur_val, mission.cond_max_val));
    }

    void Dress() override {
        using namespace engine::kit;
        room(row(node()), {.width = 1, .height = 32, .growX = 1});
        room(*mGauge.node(), {.width = 1, .height = 20, .growX = 1, .growY = 0});
        mAchievementNum->SetStyle(text(22, kInk, kRight, kBold));
    }
};

}  // namespace Palvo::Scenes::Mission
