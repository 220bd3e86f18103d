#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "ui/Buttons.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
}

// Lines and marks that several screens show.
namespace Palvo::Scenes::Shared {

class AwakeStarList;

// The money in a confirmation: its icon, and how much.
class ResourceConfirmObj : public Label {
public:
    enum IconTypes { Coin, ZMoney };
    static IconTypes Type(const Ref<HttpRequest::SSvPlayerDetail>& player);  // the currency in which the player is paid
    void Set(IconTypes type, int num);
    void Set(IconTypes type, const String& num);
};

// How often a player has broken his limit, or that he can't.
class LimitBreakPart : public Component {
public:
    void SetLb(int count, int max, bool canBreak);
    void SetEnable(bool canBreak);

protected:
    ELEMENT(AwakeStarList, mLbStarList);
    ELEMENT(Label, mLbNoneTxt, text("player_detail_limit_break_none"));
};

// A button that tells how many tickets for the box scout the user has.
class ButtonWithTicket : public LockableButton {
public:
    void SetTicket(const String& words, const String& count);
};

// A button that says what it does, and below it what that costs.
class PricedButton : public LockableButton {
public:
    // `price` comes with the icon of its currency, and in red if the user can't pay it: then it stands on white. "" shows none.
    void SetPrice(const String& price, bool canPay = true);
    // Places the price on a button where both are elements of their own.
    static void Place(Node& button, Node& price);
};

// The mark of a career, or of an event.
class ModeSpriteSelect : public Image {
public:
    enum Type { KLD, DEvazad, Event };
    void Set(Type type);
};

// A caption on the left, a value on the right, and dots between them. It takes the style of a label.
class DotLineLabel : public Label {
public:
    void Set(const String& text1, const String& text2);

    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override;

private:
    String mText1, mText2;
};

}  // namespace Palvo::Scenes::Shared
