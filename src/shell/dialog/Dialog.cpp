// The common dialog: a message, its buttons, and the answer.
#include "model/open/Dialog.h"

#include "framework/scene/Manager.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::Dialog {
namespace {

using Builder = Argument;

// Types without a row are plain ones.
constexpr const char* kPlain = "Prefabs/DialogWin/dialog_win_normal";
constexpr struct { int type; const char* path; } kTemplates[] = {
    {3, "Prefabs/DialogWin/dialog_win_notnormal"},
    {4, "Prefabs/DialogWin/dialog_win_centerbtn"},
    {7, "Prefabs/DialogWin/dialog_win_item_purchase"},
    {8, "Prefabs/DialogWin/dialog_win_item_purchase_icon"},
    {9, "Prefabs/Tutorial/tuto_skip"},
    {10, "Prefabs/DialogWin/dialog_win_3btn"},
    {11, "Prefabs/DialogWin/dialog_win_4btn"},
    {12, "Prefabs/DialogWin/dialog_win_exit"},
    {13, "Prefabs/DialogWin/dialog_win_flexible_centerbtn"},
    {14, "Prefabs/DialogWin/dialog_win_flexible_2btn"},
    {15, "Prefabs/DialogWin/dialog_win_5btn"},
    {16, "Prefabs/DialogWin/dialog_win_flexible_item_purchase"},
    {17, "Prefabs/DialogWin/dialog_win_neterror"},
    {18, "Prefabs/DialogWin/dialog_win_flexible_2btn_title"},
    {19, "Prefabs/DialogWin/dialog_win_flexible_centerbtn_title"},
    {20, "Prefabs/DialogWin/dialog_win_flexible_centerbtn_cancel"},
    {21, "Prefabs/EventStarChallenge/win_star_challenge_getpoint"},
    {22, "Prefabs/DialogWin/dialog_win_item_ArenaAuto"},
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mMessageTxt);
    ELEMENT(Label[3], mAdditionTxts);
    ELEMENT(Label, mFootTxt);
    ELEMENT(::Button[5], mBtns);
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        for (auto& row : kTemplates) if (row.type == mBuilder->type) settings.path = row.path;
    }

    void Show() override {
        const Builder& b = *mBuilder;
        String message = b.list ? String::join("\n", b.list) : b.msg;
        mView->mTitleTxt->SetText(b.headmsg);
        mView->mMessageTxt->SetText(message.replace("<BR>", "\n"));
        mView->mFootTxt->SetText(b.footmsg);
        for (int i = 0; i < 3; ++i) mView->mAdditionTxts[i]->SetText(b.addtions.get(i).replace("<BR>", "\n"));
        for (int i = 0; i < 5; ++i) ShowButton(*mView->mBtns[i], i);
        b.created(mView.get());
        if (b.open_se >= 0) Sound::PlaySystem(b.open_se);
    }

    void ShowButton(::Button& button, int i) {
        bool there = i < mBuilder->buttons.size();
        button.SetActive(there);
        if (!there) return;
        const Dialog::Button& what = mBuilder->buttons[i];
        button.SetText(what.text);
        button.SetInteractable(what.canPush);
        if (what.isClose) button.onClick = bind(this, [this, i] { Answer(Index(i)); });
    }

    // The first answer counts; it is given when the window has gone.
    void Answer(Index index) {
        if (std::exchange(mAnswered, true)) return;
        mView->AnimOut(bind(this, [this, index] {
            Closed closed = mBuilder->closed;
            RORUR::Scene::Manager::BackScene(index);
            closed(index);
        }));
    }

    void OnBack2PreviousScene() override { Answer(mBuilder->buttons.size() > 1 ? Index::Cancel : Index::Ok); }

    bool mAnswered = false;
};

SCREEN(kPlain, .look = Look::Dialog, .layer = RORUR::Ui::Layer::System)

}  // namespace
}  // namespace Palvo::Scenes::Dialog
