// Gives back the items that a shortened training abroad didn't need.
#include "model/open/Growth.h"

#include "api/Prize.h"
#include "shell/scene/Screen.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::TransferTraining::ReturnItemDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("transfer_training_time_return_item"));
    ELEMENT(Template<ItemIcon>, mItemPrefab, span(.22f));
    ELEMENT(Button, mOkButtonPi, text("common_confirm"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Each entry gets its own copy of the template, in the order of the list. An empty list
        // would leave just the title and the button, which is why UseItems opens this window only
        // when something has come back.
        for (auto& item : mBuilder->item_list) mView->mItemPrefab.Clone()->UpdateWithSound(item);
        mView->mOkButtonPi->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/HumanResources/study_abroad/win_study_abroad_surplus_return")

}  // namespace
}  // namespace Palvo::Scenes::TransferTraining::ReturnItemDialog
