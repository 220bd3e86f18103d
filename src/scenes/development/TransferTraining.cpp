/*
 * Works out how prices are shown in transfer training and moves the user between its screens. The
 * price helpers take the list of owned items and find the one that matches the cost by type and
 * id, which decides the colour of the amount. The screen changes share one pattern: make the next
 * screen's builder, fill its fields, and only then change the scene, so a new field has to be set
 * before that last call.
 */
#include "scenes/development/TransferTraining.h"

#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/Grow.h"
#include "engine/T.h"
#include "model/Context.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/features/AthleteDevModel.h"
#include "model/open/Development.h"
#include "shell/Legal.h"

namespace Palvo::Scenes::TransferTraining {

using namespace HttpRequest;

Prize GetOwnedItem(const Array<Prize>& owned, const Prize& wanted) {
    // The test of `wanted` sits inside the search, so a null `wanted` matches nothing and gives
    // null, just like an item the user doesn't own. Type and id must both agree, because the same
    // id can occur under two types.
    auto* item = owned.find([&](auto& one) { return wanted && one->type == wanted->type && one->id == wanted->id; });
    return item ? *item : nullptr;
}

String CostText(const Prize& cost, const Array<Prize>& owned) {
    if (!cost) return "";
    String amount = LocalizedNumberFormat4Cost(cost->num);
    // An item that isn't in `owned` reaches HasEnuf as null. Only the number is wrapped in the
    // colour; the icon tag is added afterwards and stays outside it.
    if (!HasEnuf(cost, GetOwnedItem(owned, cost))) amount = ColorExt::color(amount, ColorDef::TextColor_Red);
    return Dialog::IconTag(ToUIDialogType(cost)) + " " + amount;
}

Dialog::ArgumentRef CostDialog(const String& question, const Prize& cost, const Array<Prize>& owned) {
    // Unlike CostText, this reads `cost` at once, so the caller must pass a real one.
    Dialog::Cost price = {ToUIDialogType(cost), cost->num, HaveItemNum(owned, cost->type, cost->id)};
    Dialog::Closed noCallback;  // Confirm() gives the answer
    // The legal notice goes only with prices in CP; other types pass null in its place.
    auto dialog =
        Dialog::ArgumentType7(question, price, noCallback, cost->type == GameDef::PRIZE_TYPE_CP ? Legal::CpNotice() : nullptr);
    dialog->isCostNum = true;
    return dialog;
}

bool CanAwaken(const PlayerRef& player, const Menu& menu) {
    constexpr bool kIncludesPlayStyle = true;
    return ExtCanBeAwaken(player, Context::GetResourceInfo()->coin, menu->item_list, kIncludesPlayStyle);
}

Dialog::ArgumentRef NotAwakeWarning() {
    return Dialog::ArgumentType14(T("transfer_training_not_awake_attention") + T("transfer_training_not_awake_red_attention"));
}

Dialog::ArgumentRef DevelopmentDialog(
    const String& message, const String& otherLabel, const String& cancelLabel, const Dialog::Closed& closed) {
    return Dialog::ArgumentType10(message, closed, {T("transfer_training_change_player_detail_btn"), cancelLabel, otherLabel});
}

void GoToTop() { New<Top::Builder>()->ChangeSceneNoReturn(); }

void GoToAwaken(const PlayerRef& player, const Menu& menu, const Ref<Homecoming>& keptUpToDate) {
    auto hub = New<AthleteDevelopmentTop2pt2::AthleteDevBuilder>();
    hub->mPlayerDetail = player;
    hub->mUniformSettingGroup = UniformSettingGroup(menu->uniform);
    hub->mDisplayState = AthleteDevelopmentTop2pt2::DisplayState::OnlyPlayStyle;
    // When the player is developed over there, his new state and the remaining items are written
    // back into the Homecoming. TrainAgain later hands on those same two fields, so without this
    // it would start from old values. The Ref is captured by value because the callback runs after
    // this function has returned.
    if (keptUpToDate)
        hub->mADev_PlayerDetailUpCb = unbound([keptUpToDate](AthleteDevModel& model) {
            keptUpToDate->mPlayerDetail = model.Data->player_detail;
            keptUpToDate->mResponse->item_list = model.Data->item_list;
        });
    hub->ChangeScene();
}

void TrainAgain(const Homecoming& homecoming) {
    auto next = New<AllReady::Builder>();
    next->mPlayerDetail = homecoming.mPlayerDetail;
    next->mRespCache = homecoming.mResponse;
    next->mSlot = homecoming.mSlot;
    // The loan deal is derived from the slot, so both always belong together.
    next->mLoandeal = ExtGetBase(homecoming.mSlot);
    next->ChangeSceneNoReturn();
}

}  // namespace Palvo::Scenes::TransferTraining
