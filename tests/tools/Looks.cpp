/*
 * Opens each look and four benches in three window sizes and in each language, and expects flaws()
 * to find nothing.
 */
#include "engine/Node.h"
#include "engine/Window.h"
#include "framework/Localize.h"
#include "tests/Hand.h"
#include "tools/Screens.h"

#include <gtest/gtest.h>

TEST(Looks, nothingIsCutOrLiesOverAnother) {
    auto names = lookNames();
    for (const char* bench : {"controls", "layers", "lists", "touches"}) names.push_back(bench);
    for (auto [width, height] : {std::pair(750, 1334), {360, 780}, {1334, 750}})
        for (int language : Palvo::Base::Localize::kLanguages)
            for (auto name : names) {
                SCOPED_TRACE(std::string(name) + " " + std::to_string(language) + " " + std::to_string(width));
                engine::Window::openUnseen(width, height);
                Palvo::Base::Localize::Manager::SetLanguage(language);
                openScreen(name);
                settle(12);
                EXPECT_EQ(flaws(), "");
                // Clears the scene before the next round, so that nothing left over is measured
                // along with the new screen.
                Node::LoadScene();
                settle(1);
            }
}
