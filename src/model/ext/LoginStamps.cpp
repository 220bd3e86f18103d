/*
 * Sorts login bonus cards into kinds by their type, and uses the kind to group them into screens
 * in a single walk over the list.
 */
#include "model/ext/LoginStamps.h"

#include "api/GameDef.h"
#include "api/Home.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

LoginStampKind LoginStampKindOf(const Home::SSvLoginStampResult& card) {
    switch (card.type) {
        case GameDef::LOGIN_STAMP_TYPE_BEGINNER:
        case GameDef::LOGIN_STAMP_TYPE_SPECIAL:
        case GameDef::LOGIN_STAMP_TYPE_COMEBACK:
        case GameDef::LOGIN_STAMP_TYPE_MONDAY: return LoginStampKind::Event;
        case GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_LOGIN_SPECIAL_BONUS:
        case GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_PLAYER_GREAT_BONUS:
        case GameDef::LOGIN_STAMP_TYPE_PREMIUM_PASS_PLAYER_QUICK_BONUS: return LoginStampKind::Pass;
        default: return LoginStampKind::Normal;
    }
}

Array<LoginStampCards> LoginStampScreens(const LoginStampCards& cards) {
    Array<LoginStampCards> screens(0);
    int passScreen = -1;  // the screen that all cards of passes share; -1 until there is one
    for (auto& card : cards) {
        bool isPass = LoginStampKindOf(*card) == LoginStampKind::Pass;
        if (isPass && passScreen >= 0) {
            screens[passScreen].add(card);
            continue;
        }
        // Taken before the add, so it is the index the new screen is about to get. Normal, pass,
        // event, pass gives three screens: the first pass card opens screen 1, and the last one
        // joins it there.
        if (isPass) passScreen = screens.size();
        screens.add({card});
    }
    return screens;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
