// Warns that a new nickname may replace the one that the player has.
#include "model/open/Nickname.h"

#include "api/Grow.h"
#include "api/Player.h"
#include "shell/scene/Screen.h"
#include "widgets/NicknameIcon.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname::TrainerSelectConfirmDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::NicknameIcon, mNicknameIcon);
    ELEMENT(Label, m_textQuestion, text("athlete_dev_nickname_overwrite_warning"));
    ELEMENT(Label, m_textAttension, text("athlete_dev_nickname_overwrite_attension"), note);
    ELEMENT(Button, m_btnConfirm, text("common_confirm"));
    ELEMENT(Button, m_btnCancel, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Reads the present nickname through the page that is waiting to open, so mNext and its
        // mResponseCache must be set before this dialog is added.
        mView->mNicknameIcon->UpdateContents(mBuilder->mNext->mResponseCache->player_detail->syn_id);
        // Goes on to the prepared page. Cancel just closes, and the page in mNext is never
        // started.
        mView->m_btnConfirm->onClick = bind(this, [this] { mBuilder->mNext->ChangeScene(); });
        mView->m_btnCancel->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_nickname_learning_check")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::TrainerSelectConfirmDialog
