#include "model/open/Shop.h"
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

}  // namespace Palvo::Samples
