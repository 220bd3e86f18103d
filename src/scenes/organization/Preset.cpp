#include "scenes/organization/Preset.h"

#include "api/GameDef.h"
#include "engine/ui/Palette.h"
#include "model/open/Shop.h"

namespace Palvo::Scenes::Organization::Top {

using namespace HttpRequest::Team;

static constexpr int kWidestName = 20;  // most letters count twice
static constexpr int kPassShop = PALVO::Server::Define::GameDef::DESTINATION_TYPE_PREMIUM_PASS_SHOP;

// Sends the new name. An empty or refused one gives way to the one before.
static void rename(Palvo::Scene::Base& scene, const Ref<Preset>& preset, const String& name, const Handle<InputField>& input) {
    auto restore = [preset, input] {
        if (input) input->SetText(preset->name);
    };
    if (name.empty()) return restore();
    if (name == preset->name) return;

    scene.AddIndependentJob(UserPresetNameSetRequest::Create(preset->idx, name),
        [preset, name] {
            preset->name = name;
            Palvo::Scene::Base::QuickDialog(T("preset_setting_name_change_msg"));
        },
        {.onLogicError = [restore](int) { restore(); }, .stays = true});
}

void PresetCell::EditName(bool isEdited) {
    mNameInput->SetInteractable(isEdited);
    mEditNameBtn->SetInteractable(!isEdited);
    if (isEdited) mNameInput->Focus();
}

void PresetCell::ShowName(Palvo::Scene::Base& scene, Preset& preset) {
    bool isOpen = canBeUsed(preset);
    mNameInput->SetActive(isOpen);
    mEditNameBtn->SetActive(isOpen);
    mNameInput->SetColors({.disabled = palette::kWhite});  // the name is easy to read also while it can't be changed
    mNameInput->opener = mEditNameBtn.get();               // a tap on the name counts as one on this button
    mEditNameBtn->onClick = bind(this, [this] { EditName(true); });
    EditName(false);

    Handle<InputField> input = mNameInput.get();
    mNameInput->widthLimit = kWidestName;
    mNameInput->SetText(preset.name);
    // Typing also ends when the screen closes. Then nobody is left who could send the name.
    mNameInput->onEndEdit = bind(&scene, [this, &scene, input, preset = Ref<Preset>(&preset)](const String& name) {
        EditName(false);
        rename(scene, preset, name, input);
    });
}

void PresetCell::OfferPass(Palvo::Scene::Base& scene, Preset& preset) {
    mPassCoverBtn->SetActive(!canBeUsed(preset));
    mPassCoverBtn->SetText(preset.lock_info);
    mPassCoverBtn->onClick = bind(&scene, [&scene, leadsToShop = preset.destination_type == kPassShop] {
        auto leave = bind(&scene, [&scene, leadsToShop] {
            scene.Back2PreviousScene();
            if (!leadsToShop) return;  // nothing else can be opened from here
            auto shop = New<CpShop::Builder>();
            shop->mTabType = CpShop::TabType::Pass;
            shop->ChangeScene();
        });
        Palvo::Scene::Base::QuickDialog2Btn(
            T("preset_setting_monthly_pass"), T("preset_setting_purchase_btn"), T("common_cancel"), leave);
    });
}

}  // namespace Palvo::Scenes::Organization::Top
