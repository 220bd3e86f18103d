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
    int passes = -1;
    for (auto& card : cards) {
        bool isPass = LoginStampKindOf(*card) == LoginStampKind::Pass;
        if (isPass && passes >= 0) {
            screens[passes].add(card);
            continue;
        }
        if (isPass) passes = screens.size();
        screens.add({card});
    }
    return screens;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
