#include "model/open/Shop.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "model/features/Models.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

static Ref<SSvPrizeDialog> received() {
    auto dialog = New<SSvPrizeDialog>();
    dialog->name = T("looks_reward");
    dialog->info = T("looks_note");
    dialog->cell_list = prizes();
    return dialog;
}

SAMPLE(ItemGetMulti::Builder) { builder.mPrizeDialog = received(); }
SAMPLE(ItemGetMultiAll::Builder) { builder.mPrizeDialog = received(); }

SAMPLE(ItemGet::Builder) {
    builder.mIconFactoryArgument = {ItemGet::Builder::IconArgument::Item, prizes().last()->prize};
    builder.mMessage = T("looks_reward");
    builder.mItems = {T("looks_note")};
}

SAMPLE(ItemDetail::Builder) {
    builder.mType = GameDef::PRIZE_TYPE_ITEM;
    builder.mId = prizes().last()->prize->id;
}

static Ref<StaminaItemModel> drinks() {
    return New<StaminaItemModel>(fetch(HttpRequest::Common::HomeRequest::Create())->sche_en_recovery_info);
}

SAMPLE(StaminaDialog::Builder) { builder.mModel = drinks(); }
SAMPLE(StaminaDialog::CostChoice::Builder) {
    builder.mModel = drinks();
    builder.mUseItem = builder.mModel->ItemInfo->item_info_list[0];
}

}  // namespace Palvo::Samples
