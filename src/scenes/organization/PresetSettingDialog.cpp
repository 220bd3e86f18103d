// All teams of the club are saved together under a name, and come back from there.
#include "api/Views.h"
#include "model/ApplyReply.h"
#include "model/open/Organization.h"
#include "model/squad/OrganizationModel.h"
#include "scenes/organization/Preset.h"

namespace Palvo::Scenes::Organization::Top::PresetSettingDialog {
namespace {

using namespace HttpRequest::Team;

// The three spans add up to 1, as do .63, .12 and .25 of the inherited name row. The lock button
// has no text here because Fill() chooses it by the preset's state.
struct Cell : PresetCell {
    ELEMENT(Button, mSaveDeckBtn, text("preset_setting_save_btn"), span(.34f));
    ELEMENT(Button, mLoadDeckBtn, text("preset_setting_load_btn"), span(.33f));
    ELEMENT(Button, mLockBtn, span(.33f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("preset_setting_title"));
    ELEMENT(Label, mDescTxt, text("preset_setting_msg"), top);
    ELEMENT(List<Cell>, mScrollRect, tall(900));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        mView->mScrollRect.Show(mBuilder->mModel->Data->preset_list, bind(this, &Scene::Fill));
    }

    // An empty preset can only be saved to, a protected one only loaded.
    void Fill(Cell& cell, Preset& preset) {
        bool isOpen = canBeUsed(preset);
        bool isSaved = preset.is_valid == 1;
        // Protection only counts for a saved preset. If is_valid is 0, is_protect is ignored and
        // the preset can still be saved to.
        bool isProtected = isSaved && preset.is_protect == 1;
        cell.OfferPass(*this, preset);
        cell.ShowName(*this, preset);
        cell.mLockOnText->SetActive(isOpen && isProtected);

        cell.mSaveDeckBtn->SetActive(isOpen);
        // For a preset that can be used: empty gives Save on, Load and Lock off; saved gives all
        // three on; saved and protected gives Save off, Load and Lock on.
        cell.mSaveDeckBtn->SetInteractable(!isProtected);
        cell.mLoadDeckBtn->SetActive(isOpen);
        cell.mLoadDeckBtn->SetInteractable(isSaved);
        cell.mLockBtn->SetActive(isOpen);
        cell.mLockBtn->SetInteractable(isSaved);
        cell.mLockBtn->SetText(T(isProtected ? "player_detail_lock_on" : "player_detail_lock_off"));

        Ref<Preset> one = &preset;
        cell.mSaveDeckBtn->onClick = bind(this, [this, one] { Ask("preset_setting_save_confirm_msg", one, &Scene::Save); });
        cell.mLoadDeckBtn->onClick = bind(this, [this, one] { Ask("preset_setting_load_confirm_msg", one, &Scene::LoadDecks); });
        // The wanted state is fixed when the cell is filled, as the opposite of the one shown. The
        // cell must be filled again after each change, or a second tap would ask for the same
        // state.
        cell.mLockBtn->onClick = bind(this, [this, one, isProtected] { Protect(one, !isProtected); });
    }

    // Save() and LoadDecks() have the same signature, so one question serves both; the action runs
    // only from the dialog's callback.
    void Ask(const char* question, const Ref<Preset>& preset, void (Scene::*action)(const Ref<Preset>&)) {
        QuickDialog2Btn(T(question, preset->name), bind(this, [this, preset, action] { (this->*action)(preset); }));
    }

    // The server saves the decks as it has them, so the screen below first sends what the user has changed there.
    void Save(const Ref<Preset>& preset) {
        // The request is wrapped up so that the screen below can get it as a callback and decide
        // when it runs. If that screen has set no check, the request goes out at once.
        Callback<> save = bind(this, [this, preset] {
            AddIndependentJob(UserPresetDeckSaveRequest::Create(preset->idx), [this, preset](auto reply) {
                mBuilder->mModel->SetResponse(reply);
                Say("preset_setting_save_msg", preset);
            });
        });
        if (mBuilder->mCheckMemberChangeCb) mBuilder->mCheckMemberChangeCb(save);
        else save();
    }

    // The reply is used twice: the model takes it, then ApplyReply() gets it. Both happen before
    // Say() closes the window.
    void LoadDecks(const Ref<Preset>& preset) {
        AddIndependentJob(UserPresetDeckLoadRequest::Create(preset->idx, mBuilder->mPreScene), [this, preset](auto reply) {
            mBuilder->mExecConfirm();  // before the players change: the screen below stops what moves between them
            mBuilder->mModel->SetResponse(reply);
            ApplyReply(*reply);
            Say("preset_setting_load_msg", preset);
        });
    }

    // Ends the visit: after saving or loading, the window closes along with the message. Protect()
    // shows its message itself, because there the window stays open.
    void Say(const char* message, const Ref<Preset>& preset) {
        QuickDialog(T(message, preset->name));
        Close();
    }

    // `isProtected` is the state to reach, not the present one.
    void Protect(const Ref<Preset>& preset, bool isProtected) {
        auto request = UserPresetProtectSetRequest::Create(preset->idx, isProtected);
        AddIndependentJob(request, [this, preset, isProtected](auto reply) {
            mBuilder->mModel->SetResponse(reply);
            // Must follow SetResponse(), since the list is read from the model again. This
            // refreshes the buttons and the state that the lock button will ask for next.
            mView->mScrollRect.Show(mBuilder->mModel->Data->preset_list, bind(this, &Scene::Fill));
            QuickDialog(T(isProtected ? "preset_setting_lock_save_msg" : "preset_setting_release_save_msg", preset->name));
        });
    }
};

SCREEN("Prefabs/Organization/win_preset_setting")

}  // namespace
}  // namespace Palvo::Scenes::Organization::Top::PresetSettingDialog
