/*
 * Steps in before a shop page opens, to preset its tab or show a dialog instead.
 */
#include "model/open/Shop.h"

#include "api/GameDef.h"
#include "engine/T.h"
#include "model/Context.h"
#include "model/open/Dialog.h"

namespace Palvo::Scenes {

void Shop::Builder::ChangeScene() {
    // Replaces any tab the caller has set, whatever mtype is.
    if (mIsFromArena) mLastSelectedTabIndex = ShopCategory::Tab2;
    Page::ChangeScene();
}

void CpShop::Builder::ChangeScene() {
    if (Context::IsLock(GameDef::MENU_LOCK_TYPE_CP_SHOP)) Dialog::ArgumentType4(T("shop_locked"))->AddScene();
    else Page::ChangeScene();
}

}  // namespace Palvo::Scenes
