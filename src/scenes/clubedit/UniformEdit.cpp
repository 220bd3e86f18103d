// The home and the away kit, and the ways to change one of them or to take a ready-made set.
#include "scenes/clubedit/Editing.h"

#include "api/GameDef.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "ui/Buttons.h"

namespace Palvo::Scenes::UniformEdit {
namespace {

using namespace ClubEdit;
using UniformParts::HomeAway;

// Puts the model's home and away kits on two dolls and leads on to the screens that change them.
// Each of those screens is given this screen's model, and the one for parts is also told which
// side to edit. The button for ready-made sets depends on a lock message and on whether the club
// has unlocked a set.
struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(KitStage, mViewPortHome);
    ELEMENT(KitStage, mViewPortAway);
    ELEMENT(Button, mBtnChangeHome, text("uniform_edit_change_btn_label"), filled);
    ELEMENT(Button, mBtnChangeAway, text("uniform_edit_change_btn_label"), filled);
    ELEMENT(LockableButton, mBtnUniformSet, text("uniform_edit_set_btn_label"));
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override { HideBarsWhileFounding(settings); }

    void Show() override {
        auto& model = mBuilder->mModel;
        mView->mViewPortHome->Wear(model->uniHomeSetting);
        mView->mViewPortAway->Wear(model->uniAwaySetting);
        mView->mBtnChangeHome->onClick = bind(this, [this] { ChangeUniformPartsScene(HomeAway::Home); });
        mView->mBtnChangeAway->onClick = bind(this, [this] { ChangeUniformPartsScene(HomeAway::Away); });

        // There are two hurdles: a lock message ends Show() here with the button locked, and
        // without one the button still can't be pressed while the list of unlocked sets is empty.
        String lock = Context::GetLockMes(GameDef::MENU_LOCK_TYPE_UNIFORM_SET);
        if (!lock.empty()) return mView->mBtnUniformSet->Lock(lock);
        // The callback holds the model itself and uses nothing of this scene, so it isn't bound to
        // it.
        mView->mBtnUniformSet->Open(unbound([model] { With<ClubEditUniformSet::Builder>(model)->ChangeScene(); }));
        mView->mBtnUniformSet->SetInteractable(!model->Data->unlock_uniform_set_id_list.empty());
    }

    void ChangeUniformPartsScene(HomeAway side) {
        auto parts = With<UniformParts::Builder>(mBuilder->mModel);
        // Must be set before the scene changes, because the next screen reads it to pick the kit
        // it loads and the side it saves.
        parts->mHomeAway = side;
        parts->ChangeScene();
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    constexpr Room kWhatIsLeft = {.width = 1, .height = 400, .growX = 1, .growY = 1};  // in equal shares
    Node& sides = row(box(all), {}, kGap);
    room(sides, kWhatIsLeft);

    Node& home = column(box(sides), {}, kGap);
    put(home, mViewPortHome, mBtnChangeHome);
    Node& away = column(box(sides), {}, kGap);
    put(away, mViewPortAway, mBtnChangeAway);
    for (Node* side : {&home, &away}) room(*side, kWhatIsLeft);

    put(all, mBtnUniformSet);
}

SCREEN("Prefabs/Home/culb_edit_uniform")

}  // namespace
}  // namespace Palvo::Scenes::UniformEdit
