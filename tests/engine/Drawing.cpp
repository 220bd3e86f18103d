#include "engine/Draw.h"

#include <gtest/gtest.h>

TEST(Drawing, sample) {
    using namespace engine;
    float scale = atof(getenv("S") ? getenv("S") : "1");
    ASSERT_TRUE(Graphics::open(750 * scale, 1334 * scale, false));
    DrawList list;
    list.clear(scale);
    list.fill({0, 0, 750, 1334}, Color::hex(0xE8ECF1));
    list.fill({0, 1234, 750, 100}, Color::hex(0x16243A));
    TextStyle bold{.size = 28, .style = FontStyle::Bold, .color = {1, 1, 1, 1}, .align = TextAlign::MiddleLeft};
    list.icon("shield", {110, 1264, 40, 40}, Color::hex(0xF5A623));
    list.icon("chevron-left", {26, 1264, 40, 40}, {});
    list.text(layoutText("FC Kitahama", bold, {300, 100}), {164, 1234}, {});
    list.text(layoutText("128,400", bold, {300, 100}), {464, 1234}, {});
    bold.size = 36, bold.color = Color::hex(0x24324A);
    list.text(layoutText("選手一覧 800/1000", bold, {700, 80}), {20, 1150}, {});
    for (int i = 0; i < 4; ++i) {
        Rect card = {20 + i * 178.f, 900, 160, 210};
        list.shadow(card, {0, 0, 0, .2f}, 12, 10);
        list.panel(card, {}, Color::hex(0xD3DAE3), 12, 2);
        TextStyle text{.size = 28, .color = Color::hex(0x24324A)};
        list.text(layoutText("佐藤 翔太", text, {160, 50}), {card.x, card.y}, {});
        list.text(layoutText("DMF 75", text, {160, 50}), {card.x, card.y + 150}, {});
        list.fill({card.x + 44, card.y + 56, 72, 92}, Color::hex(0x7A5CD0), 14);
        list.icon("user", {card.x + 62, card.y + 80, 36, 36}, {});
    }
    TextStyle text{.size = 28, .color = Color::hex(0x24324A), .align = TextAlign::UpperLeft};
    list.fill({20, 480, 710, 400}, {}, 16);
    list.text(layoutText("所持上限を超えた分はプレゼントに送られます。<color=#ff0000>赤い</color>文字と<size=40>大きな</size>文字、<b>太字</b>と<i>italic</i>。"
                         "The quick brown fox jumps over the lazy dog, 2024 AVATAR To Wave.\n伺服器維護中。請稍候再試。骨直", text, {670, 360}), {40, 500}, {});
    list.border({20, 380, 340, 82}, Color::hex(0x2F6FE0), 12, 2);
    list.fill({380, 380, 340, 82}, Color::hex(0x2F6FE0), 12);
    list.fill({20, 300, 60, 60}, Color::hex(0xE04040), 30);
    list.pushTransform({{.9f, .2f}, {-.2f, .9f}, {300, 100}});
    list.fill({0, 0, 300, 150}, {}, 16);
    list.border({0, 0, 300, 150}, Color::hex(0x2F6FE0), 16, 4);
    list.text(layoutText("回転した文字 Rotated", {.size = 28}, {300, 150}), {}, {});
    list.popTransform();
    EXPECT_EQ(list.drawCalls(), 1);
    Graphics::draw(list, {750, 1334});
    EXPECT_TRUE(Graphics::savePicture("/tmp/draw.png"));
}
