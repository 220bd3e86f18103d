/*
 * Builds the arguments of the common dialog, and translates between prizes, resources and the
 * icons shown in texts. Each ArgumentType function passes its number and a set of buttons to
 * make(), which fills a new Argument; small helpers then add labels, costs or further texts to
 * that same object. Nothing is opened here: the caller gets the Argument back and can still change
 * it before showing it.
 */
#include "model/open/Dialog.h"

#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/Prize.h"
#include "engine/T.h"

namespace Palvo::Scenes::Dialog {
namespace {

// Looks up the text of each key with T(). The order of the keys matters, since the place of a
// button is what `closed` receives as its Index.
Array<Button> buttons(std::initializer_list<const char*> keys) {
    Array<Button> made(0);
    for (auto* key : keys) made.add({T(key)});
    return made;
}

// `type` is the number in the name of each ArgumentType… below; 17 is that of ArgumentTypeNetError. The window's layout and size
// follow from it alone, so `size` changes nothing.
ArgumentRef make(int type, Size size, const Array<Button>& buttons, const String& msg, const Closed& closed) {
    // Fields that aren't set here keep the defaults of Argument: no title, list or costs, and the
    // usual opening sound. The callers below change them afterwards where their type needs it.
    auto made = New<Argument>();
    made->type = type;
    made->size = size;
    made->buttons = buttons;
    made->msg = msg;
    made->closed = closed;
    return made;
}

// Most types go through this overload; those that pass a size of their own call the other one.
ArgumentRef make(int type, const Array<Button>& buttons, const String& msg, const Closed& closed) {
    return make(type, Size::M, buttons, msg, closed);
}

// Changes the dialog in place and returns the same object. It stops at the shorter of the two
// arrays, so missing labels leave the standard texts: two labels for the three buttons of
// ArgumentType10 rename the first two, and the last stays Cancel. Labels beyond the last button
// are ignored.
ArgumentRef labelled(const ArgumentRef& made, const Array<String>& labels) {
    for (int i = 0; i < labels.size() && i < made->buttons.size(); ++i) made->buttons[i].text = labels[i];
    return made;
}

// Sets the further texts too, so leaving out `additions` empties them. Texts that were added
// before this call would be lost.
ArgumentRef withCosts(const ArgumentRef& made, const Array<Cost>& costs, const Array<String>& additions = {}) {
    made->costs = costs;
    made->addtions = additions;
    return made;
}

ArgumentRef withTexts(const ArgumentRef& made, const Array<String>& additions) {
    made->addtions = additions;
    return made;
}

// The pictures in the order of Resource.
// clang-format off
constexpr const char* kIcons[] = {
    "coin", "cp", "photo", "medal_bronze", "medal_silver", "medal_gold", "ring_10010045", "ticket", "ticket_manager", "ticket_loandeal",
    "trophy_bronze", "trophy_silver", "trophy_gold", "z_money", "ticket_box_tower", "ticket_exchange", "ticket_exchange", "ticket_exchange",
    "item", "item_trainer", "trophy_platinum", "star_bp",
};
// clang-format on
static_assert(std::size(kIcons) == size_t(Resource::BP) + 1, "every resource needs its picture");

constexpr int kExchangeTicket = 12000001;  // the id of the first one; those of the others follow
constexpr std::pair<int, Resource> kResourceOfItem[] = {
    {ItemDef::RING_ARENA, Resource::Ring},
    {ItemDef::COIN_SP_BRONZE, Resource::MedalBronze},
    {ItemDef::COIN_SP_SILVER, Resource::MedalSilver},
    {ItemDef::COIN_SP_GOLD, Resource::MedalGold},
    {ItemDef::TROPHY_BRONZE, Resource::TrophyBronze},
    {ItemDef::TROPHY_SILVER, Resource::TrophySilver},
    {ItemDef::TROPHY_GOLD, Resource::TrophyGold},
    {ItemDef::TROPHY_PLATINUM, Resource::TrophyPlatinum},
    {kExchangeTicket, Resource::GachaExchangeTicket1},
    {kExchangeTicket + 1, Resource::GachaExchangeTicket2},
    {kExchangeTicket + 2, Resource::GachaExchangeTicket3},
};

}  // namespace

// None is -1 and has no picture, so it has to be caught before it is used as an index. Ring, for
// example, is 6 and gives "[cus icon=icon_ring_10010045]".
String IconTag(Resource resource) {
    return resource == Resource::None ? String("") : Format::text("[cus icon=icon_{0}]", kIcons[int(resource)]);
}

// CP and the two kinds of coins are known by the type of the prize alone. The id is compared only
// for items, so the same number under another type doesn't match.
Resource GetResource(const HttpRequest::SSvPrize& prize) {
    if (prize.type == GameDef::PRIZE_TYPE_CP) return Resource::CP;
    if (prize.type == GameDef::PRIZE_TYPE_COIN) return Resource::Coin;
    if (prize.type == GameDef::PRIZE_TYPE_ZIZAV_COIN) return Resource::ZMoney;
    // An item with the id 12000002 is kExchangeTicket + 1 and gives GachaExchangeTicket2.
    for (auto& [id, resource] : kResourceOfItem)
        if (prize.type == GameDef::PRIZE_TYPE_ITEM && prize.id == id) return resource;
    // Other prizes have no resource of their own here, and IconTag() turns None into an empty
    // text.
    return Resource::None;
}

Array<Button> OK() { return buttons({"common_ok"}); }
Array<Button> OkCancel() { return buttons({"common_ok", "common_cancel"}); }
// Cancel comes last, so its place moves with the number of buttons: it is reported as Index::Ok_2
// here and as Index::Ok_3 with four buttons, while Index::Cancel then means the second choice.
Array<Button> OkOkCancel() { return buttons({"common_ok", "common_ok", "common_cancel"}); }
Array<Button> OkOkOkCancel() { return buttons({"common_ok", "common_ok", "common_ok", "common_cancel"}); }
Array<Button> Close() { return buttons({"common_close"}); }

// The caller chooses the buttons here, so what each Index means depends on the array passed in.
ArgumentRef ArgumentType0(const String& msg, const Closed& closed, const Array<Button>& all) {
    return make(0, Size::None, all, msg, closed);
}
ArgumentRef ArgumentType1(const String& msg, const Closed& closed) { return make(1, OkCancel(), msg, closed); }
ArgumentRef ArgumentType2(const String& msg, const Array<String>& list, const Closed& closed) {
    auto made = make(2, Size::L, OkCancel(), msg, closed);
    made->list = list;
    return made;
}
ArgumentRef ArgumentType3(const String& msg, const Closed& closed) { return make(3, OkCancel(), msg, closed); }
ArgumentRef ArgumentType4(const String& msg, const Closed& closed) { return make(4, OK(), msg, closed); }
ArgumentRef ArgumentType5(const String& msg, const Closed& closed) { return make(5, OkCancel(), msg, closed); }
ArgumentRef ArgumentType6(const String& msg, const Closed& closed, const Array<String>& additions) {
    return withTexts(make(6, OkCancel(), msg, closed), additions);
}
// The single cost becomes an array of one, the same form that ArgumentType22 fills with several.
ArgumentRef ArgumentType7(const String& msg, const Cost& cost, const Closed& closed, const Array<String>& additions) {
    return withCosts(make(7, OkCancel(), msg, closed), {cost}, additions);
}
ArgumentRef ArgumentType8(
    const String& msg, const Cost& cost, const Ref<HttpRequest::SSvPrize>& purchasingInfo, const Closed& closed) {
    auto dialog = withCosts(make(8, OkCancel(), msg, closed), {cost});
    dialog->purchasingInfo = purchasingInfo;
    return dialog;
}
ArgumentRef ArgumentType9(const String& msg, const Array<String>& additions, const Closed& closed) {
    return withTexts(make(9, OkCancel(), msg, closed), additions);
}
// Without labels the first two buttons both read as the common OK, so callers normally have to
// name them to tell the choices apart.
ArgumentRef ArgumentType10(const String& msg, const Closed& closed, const Array<String>& labels) {
    return labelled(make(10, OkOkCancel(), msg, closed), labels);
}
// Has no message: the labels of the buttons carry the whole choice.
ArgumentRef ArgumentType11(const Closed& closed, const Array<String>& labels) {
    return labelled(make(11, OkOkOkCancel(), "", closed), labels);
}
ArgumentRef ArgumentType12(const String& msg, const Closed& closed) { return make(12, OkCancel(), msg, closed); }
ArgumentRef ArgumentType13(const String& msg, const Closed& closed) { return make(13, OK(), msg, closed); }
ArgumentRef ArgumentType14(const String& msg, const Closed& closed) { return make(14, OkCancel(), msg, closed); }
ArgumentRef ArgumentType16(const String& msg, const Cost& cost, const Closed& closed) {
    return withCosts(make(16, OkCancel(), msg, closed), {cost});
}
// Takes the number 17, which is why the numbered functions go from 16 to 18.
ArgumentRef ArgumentTypeNetError(const String& msg, const Closed& closed) { return make(17, OkCancel(), msg, closed); }
ArgumentRef ArgumentType18(const String& title, const String& msg, const Closed& closed) {
    auto made = make(18, OkCancel(), msg, closed);
    made->headmsg = title;
    return made;
}
ArgumentRef ArgumentType19(const String& title, const String& msg, const Closed& closed) {
    auto made = make(19, OkCancel(), msg, closed);
    made->headmsg = title;
    return made;
}
// Its only button is at place 0, so a tap on Close is reported as Index::Ok.
ArgumentRef ArgumentType20(const String& msg, const Closed& closed) {
    auto made = make(20, Size::None, Close(), msg, closed);
    made->open_se = std::nullopt;  // this kind of notice is always silent
    return made;
}
ArgumentRef ArgumentType21(const String& headmsg, const String& msg, const Closed& closed) {
    auto made = make(21, OK(), msg, closed);
    made->headmsg = headmsg;
    made->open_se = std::nullopt;  // a fanfare is playing
    return made;
}
// Both arrays are passed on as they are, including costs of 0, which the window leaves out when
// there are several.
ArgumentRef ArgumentType22(const String& msg, const Array<Cost>& costs, const Closed& closed, const Array<String>& additions) {
    return withCosts(make(22, OkCancel(), msg, closed), costs, additions);
}

}  // namespace Palvo::Scenes::Dialog
