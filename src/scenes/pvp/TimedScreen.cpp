/*
 * Answers a home flag of 1 with a dialog that leads home, and blanks a view by switching off its
 * direct children.
 */
#include "scenes/pvp/TimedScreen.h"

#include "model/open/Dialog.h"
#include "shell/Context.h"

namespace Palvo::Scenes::MatchPvP {

bool ValidateHomeFlg(int homeFlg) {
    if (homeFlg != 1) return true;
    Dialog::ArgumentType4(T("common_force_return_home"), [](Dialog::Index) { Context::GoHome(); })->AddScene();
    return false;
}

void HideContents(Node& view) {
    for (auto& part : view.children()) part->SetActive(false);
}

}  // namespace Palvo::Scenes::MatchPvP
