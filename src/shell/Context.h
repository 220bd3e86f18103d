#pragma once

#include "engine/Array.h"
#include "engine/String.h"

#include <functional>

namespace Palvo::Context {

// True for the code of a reply that succeeded. A negative code restarts the game at the server selection. After a refusal,
// which has a positive code, the game goes home if `handling_logic` is true, or if there is no `onLogicError`.
bool ValidateNetworkError(int code, bool handling_logic = false);
bool ValidateNetworkErrorWithErrorHandle(
    int code, const std::function<void()>& onError, const std::function<void(int)>& onLogicError);

void ApplicationRestart();
inline String GetBGSimSceneName() { return "bg_sim"; }  // the empty scene behind the screens
void LoadEmptySpace();                                  // destroys whatever stood in space, such as a stadium
bool isRestarting();
void GoHome();
void GoHomeForStories(const Array<int>& due);  // goes to the home screen, which tells these stories
void OpenApplicationQuitDialog();
void OpenHomeReturnDialog();
void OpenTitleReturnDialog();

}  // namespace Palvo::Context

namespace Palvo::Context2 {

String GetStarChallengeBg();        // the picture of the star challenge
bool IsCurrentBgStarChallengeBg();  // the star challenge's own picture lies behind the screen

}  // namespace Palvo::Context2
