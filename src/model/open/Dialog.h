#pragma once

#include "engine/Array.h"
#include "framework/sound/se_sys.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvNoticeDialog;
struct SSvPrize;
}  // namespace Palvo::HttpRequest

// The common dialog: one of the ArgumentTypes, then AddScene().
namespace Palvo::Scenes::Dialog {

// The place of the button that was tapped. Where there are more than two, the second is no Cancel, whatever the name says.
enum class Index { None = -1, Ok, Cancel, Ok_2, Ok_3, Ok_4 };
enum class Size { None = -1, S, M, L };  // what a caller wishes for; how large the window is follows from its type
// clang-format off
// PhotoEn is the energy that photos cost, BP that of matches in the arena.
enum class Resource {
    None = -1, Coin, CP, PhotoEn, MedalBronze, MedalSilver, MedalGold, Ring, TicketGacha, TicketManagerSelect, TicketLoandeal,
    TrophyBronze, TrophySilver, TrophyGold, ZMoney, BoxTowerTicket, GachaExchangeTicket1, GachaExchangeTicket2,
    GachaExchangeTicket3, Item, NicknameTrainer, TrophyPlatinum, BP,
};
// clang-format on
String IconTag(Resource resource);  // shows the picture of the resource within a text
Resource GetResource(const HttpRequest::SSvPrize& prize);
using Closed = Callback<Index>;

struct Button {
    String text;
    bool isClose = true;  // a tap closes the dialog
    bool canPush = true;  // it can be tapped
};
Array<Button> OK();
Array<Button> OkCancel();
Array<Button> OkOkCancel();
Array<Button> OkOkOkCancel();
Array<Button> Close();

struct Cost {
    Resource resource = Resource::Coin;
    int required = 0;
    int owned = 0;         // can be left out for coins and CP
    bool turnRed = false;  // makes the amount red when the user has too little
};

struct Argument : Overlay<"Dialog"> {
    int type = 0;                  // the number of its ArgumentType, which selects the layout
    String headmsg, msg, footmsg;  // "<BR>" is a line break
    Array<String> list;            // lines in place of msg
    Array<String> addtions;        // further texts; the place of a missing one is hidden
    Closed closed;
    Callback<> unanswered;  // called in place of `closed` when a change of screen takes the dialog away
    Array<Button> buttons;  // 1 to 5
    Size size = Size::None;
    Array<Cost> costs;       // a single one is always shown, of several only those that are not 0
    bool isCostNum = false;  // writes the required amounts as what goes away: -500
    String ownedColor;       // the colour of the owned amount, such as "ff1792"
    std::optional<se_sys> open_se = se_sys::SE_SYSTEM_DIALOG;  // none is silent
    Ref<HttpRequest::SSvPrize> purchasingInfo;                 // shows what is bought
};
using ArgumentRef = Ref<Argument>;

// The types differ in the layout of their window. Most have the buttons OK and Cancel, whose texts `labels` replace. A routine
// can await the answer with the screen's Confirm(), and needs no `closed` then.
ArgumentRef ArgumentType0(const String& msg, const Closed& closed, const Array<Button>& buttons);
ArgumentRef ArgumentType1(const String& msg, const Closed& closed = {});                        // a question
ArgumentRef ArgumentType2(const String& msg, const Array<String>& list, const Closed& closed);  // shows the lines of the list
ArgumentRef ArgumentType3(const String& msg, const Closed& closed);                             // a warning
ArgumentRef ArgumentType4(const String& msg, const Closed& closed = {});                        // a notice: only OK
ArgumentRef ArgumentType5(const String& msg, const Closed& closed = {});                        // the same as ArgumentType1
// Questions, too: 6 with further texts, 7 with what it costs, and 8 also with a picture of what is bought.
ArgumentRef ArgumentType6(const String& msg, const Closed& closed = {}, const Array<String>& additions = {});
ArgumentRef ArgumentType7(const String& msg, const Cost& cost, const Closed& closed = {}, const Array<String>& additions = {});
ArgumentRef ArgumentType8(
    const String& msg, const Cost& cost, const Ref<HttpRequest::SSvPrize>& purchasingInfo, const Closed& closed);
// Asks whether to skip a story.
ArgumentRef ArgumentType9(const String& msg, const Array<String>& additions, const Closed& closed);
// A choice of two or three things, and below them Cancel.
ArgumentRef ArgumentType10(const String& msg, const Closed& closed, const Array<String>& labels = {});
ArgumentRef ArgumentType11(const Closed& closed, const Array<String>& labels = {});
ArgumentRef ArgumentType12(const String& msg, const Closed& closed);  // asks whether to leave the app or the screen
// In windows that are as high as their text: 13 is a notice, 14 a question, and 16 a question with what it costs.
ArgumentRef ArgumentType13(const String& msg, const Closed& closed = {});
ArgumentRef ArgumentType14(const String& msg, const Closed& closed = {});
ArgumentRef ArgumentType16(const String& msg, const Cost& cost, const Closed& closed);
ArgumentRef ArgumentTypeNetError(const String& msg, const Closed& closed);                      // a request has failed
ArgumentRef ArgumentType18(const String& title, const String& msg, const Closed& closed = {});  // a question under a title
ArgumentRef ArgumentType19(const String& title, const String& msg, const Closed& closed = {});  // the same, in another layout
ArgumentRef ArgumentType20(const String& msg, const Closed& closed = {});                       // has only a button to close it
// A reward of the star challenge.
ArgumentRef ArgumentType21(const String& headmsg, const String& msg, const Closed& closed = {});
// A question with several costs.
ArgumentRef ArgumentType22(
    const String& msg, const Array<Cost>& costs, const Closed& closed, const Array<String>& additions = {});

}  // namespace Palvo::Scenes::Dialog

// Any number of buttons, one below the other, and one to close.
namespace Palvo::Scenes::DialogFlexible {

struct Argument : Overlay<"DialogFlexible"> {
    String msg;
    Array<Dialog::Button> buttons;
    Dialog::Button close_button;                               // without a text there is none
    Callback<int> closed;                                      // a place in `buttons`; -1 for the close button and the back key
    std::optional<se_sys> open_se = se_sys::SE_SYSTEM_DIALOG;  // none is silent
};

}  // namespace Palvo::Scenes::DialogFlexible

// Congratulates when a gauge of points has reached something.
namespace Palvo::Scenes::DialogAnime {

enum ANIME_ID { MAX, CLEAR, STEP };  // the gauge is full, the stage is cleared, some points are reached

struct Builder : Overlay<"DialogAnime"> {
    int mBacePt = 0;  // the points that have been reached
    ANIME_ID mAnimeType = MAX;
    Callback<> mNextDialog;  // called once the window has closed
};

}  // namespace Palvo::Scenes::DialogAnime

// A notice of the home screen: a picture, and where it leads.
namespace Palvo::Scenes::NoticeDialog {

struct Builder : Overlay<"NoticeDialog"> {
    Ref<HttpRequest::SSvNoticeDialog> mNoticeDialog;
    String mDestLabel;                   // the text of the OK button; empty: the one in the notice
    Callback<> mOnOkClickedNextSceneCb;  // none when it leads nowhere: OK closes it
    Callback<> mOnCloseClickedCb;        // called once the window has gone, whichever way
};

}  // namespace Palvo::Scenes::NoticeDialog
