// A skit asks a question with up to four answers.
#include "model/open/Skit.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Drama::SelectChoice {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mQuestion);
    ELEMENT(Button[4], mAnswerBtnGroupList, plain);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mQuestion->SetText(mBuilder->mQuestion);
        FillSlots(mView->mAnswerBtnGroupList, mBuilder->mAnswerList, bind(this, &Scene::Fill));
    }

    void Fill(Button& button, Answer& answer) {
        button.SetActive(!answer.mMsg.empty());
        button.SetText(answer.mMsg);
        button.onClick = bind(this, [this, answer] {
            mBuilder->mSelectAnswerCb(answer);
            CloseWith(kNoResult, mBuilder->mClosedCb);
        });
    }

    // Only the user can answer. A run through the tower ends here, and any other waits for him.
    Routine CoAutoScheduling() override {
        using namespace AutoScheduling;
        if (CurrentMode(Kind::Tower) != AutoStatus::DISABLE) OnTerminateRequest(REASON::TOWER_PROGRESS_FEVER_SELECT);
        co_return;
    }
};

SCREEN("Prefabs/Drama/win_drama_select", .back = false)

}  // namespace
}  // namespace Palvo::Scenes::Drama::SelectChoice
