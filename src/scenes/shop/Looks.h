#pragma once

// Small parts that the rows and grids of the shop's screens share.
#include "api/Prize.h"
#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "widgets/CountDownTimer.h"
#include "widgets/ItemIcon.h"
#include "widgets/SmallControls.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes {

// A caption over a value, which may be a time that runs down. For a white card.
struct Fact : Component, OwnLook {
    ELEMENT(Label, mTitle);
    ELEMENT(Shared::CountDownTimer, mValue);

    void Set(const String& title, const String& value, Color color = palette::kInk) {
        mTitle->SetText(title);
        mValue->AbortCountDown();
        mValue->SetText(value);
        mValue->SetColor(color);
    }

    void Dress() override {
        using namespace engine::kit;
        column(plate(node(), kPanel, 10), {.x = 6, .y = 4}, 0);
        room(node(), {.width = 1, .height = 62, .growX = 1});
        say(mTitle, 18, kFaint, kCenter, kRegular);
        say(mValue, 22, kInk);
    }
};

// An item in a grid.
struct IconCell : Component, OwnLook {
    ELEMENT(ItemIcon, mItemIcon);

    void ShowUntouchable(
        const HttpRequest::SSvPrize& prize, ItemIcon::NumFormatType format = ItemIcon::NumFormatType::AutoPrefix) {
        mItemIcon->UpdateContents(
            {.mType = prize.type, .mId = prize.id, .mNum = prize.num, .mTouchable = false, .mFormatType = format});
    }

    void Dress() override {
        engine::kit::row(node());
        engine::kit::sized(mItemIcon, 130, 130);
    }
};

// Makes a white card that begins with a line: a picture and a name. Returns this line, to which the caller may add something.
inline Node& dressHead(Node& card, const engine::ElementBase& icon, const engine::Element<Label>& name) {
    using namespace engine::kit;
    column(engine::kit::card(card), {.x = 16, .y = 14}, 10);
    Node& head = row(box(card, "Head"), {}, 14, kLeft);
    put(head, icon);
    sized(icon, 110, 120);

    Node& texts = column(box(head, "Texts"), {}, 4, kLeft);
    room(texts, {.width = 1, .growX = 1});
    put(texts, name);
    say(name, 28, kInk, kLeft);
    return head;
}

// The same with a description below the name.
inline Node& dressHead(
    Node& card, const engine::ElementBase& icon, const engine::Element<Label>& name, const engine::Element<Label>& info) {
    using namespace engine::kit;
    Node& head = dressHead(card, icon, name);
    put(*name.node()->parent(), info);
    info->SetStyle(text(21, kFaint, kLeft));
    return head;
}

// Puts the button at the end of the line that dressHead() returns, and the price onto the button.
inline void dressBuy(Node& head, const engine::ElementBase& button, const engine::Element<Tag>& price) {
    using namespace engine::kit;
    constexpr float kWidth = 180;
    Node& buy = column(box(head, "Buy"));
    room(buy, {.width = kWidth, .minWidth = kWidth, .growX = 0});
    put(buy, button);
    Shared::PricedButton::Place(*button.node(), *price.node());
    say(price, 24);
    price->SetRadius(19);
}

}  // namespace Palvo::Scenes
