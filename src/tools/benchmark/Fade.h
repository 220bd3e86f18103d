#pragma once

#include "engine/Clock.h"
#include "engine/ui/Graphic.h"

#include <numbers>

namespace RORUR::Benchmark {

// A black sheet over its node, which comes or goes slowly.
class Fade : public Component {
public:
    enum Type { NONE, BLACK_IN, BLACK_OUT };

    void OnCreate() override { mImage = node().AddComponent<Image>(); }

    // From black, or to it. With NONE, the sheet is clear at once.
    void Begin(Type type, float seconds, const Callback<>& onEnd = {}) {
        mIsDarkening = type == BLACK_OUT;
        m_TimeInerval = type == NONE ? 0 : seconds;
        m_TimeElapsed = 0;
        m_EndCallback = onEnd;
        mIsFading = true;
        show(type == BLACK_IN ? 1 : 0);
    }

    void OnFrame() override {
        if (!mIsFading) return;
        m_TimeElapsed += Clock::deltaTime();
        constexpr float kQuarter = std::numbers::pi_v<float> / 2;  // up to here a sine rises, first fast and then slowly
        float share = m_TimeElapsed < m_TimeInerval ? std::sin(m_TimeElapsed / m_TimeInerval * kQuarter) : 1;
        show(mIsDarkening ? share : 1 - share);
        if (share < 1) return;

        mIsFading = false;
        std::exchange(m_EndCallback, {})();  // taken out first, since it may begin another fade
    }

private:
    void show(float darkness) {
        mImage->SetColor({0, 0, 0, darkness});
        mImage->SetCatchesRays(mIsDarkening);  // what disappears can't be tapped any more
    }

    Handle<Image> mImage;
    Callback<> m_EndCallback;
    float m_TimeInerval = 0, m_TimeElapsed = 0;
    bool mIsDarkening = false, mIsFading = false;
};

}  // namespace RORUR::Benchmark
