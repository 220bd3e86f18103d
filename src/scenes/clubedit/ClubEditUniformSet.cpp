// A ready-made set of kits is tried on two dolls, and taken.
#include "scenes/clubedit/Editing.h"

#include "api/MasterClub.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::ClubEditUniformSet {
namespace {

using namespace HttpRequest;
using namespace ClubEdit;

// Lists the unlocked sets in a grid, dresses a home and an away doll in the chosen one, and sends
// the choice to the server. Each choice goes through Select(), which stores the id, dresses both
// dolls, switches the hint and the OK button, and redraws the grid. Decide() sends the stored id
// and puts the reply into the model. Going back compares that id with the model's, so a set that
// was only tried on leads to a question.
struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(KitStage, mViewPortHome);
    ELEMENT(KitStage, mViewPortAway);
    ELEMENT(Label, mHintTxt, text("uniform_edit_set_hint"));
    ELEMENT(List<Choice>, mScrollRect, columns(4));
    ELEMENT(Button, mBtnDecision, text("common_ok"), filled);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& club = *mBuilder->mModel->Data;
        mView->mScrollRect.Show(club.unlock_uniform_set_id_list, bind(this, [this](Choice& cell, int& id) {
            constexpr bool kWarns = true;
            cell.mIcon->UpdateContents(AbName::ClubEdit::UniformSet(id, !kWarns));  // some sets have no picture
            // The click comes later, so the lambda copies id rather than keep the reference to the
            // list's row.
            cell.Set(id == mId, bind(this, [this, id] { Select(id); }));
        }));
        Select(club.uniform_set_id);
        mView->mBtnDecision->onClick = bind(this, &Scene::Decide);
    }

    void Select(int id) {
        mId = id;
        bool isChosen = id > 0;
        ClubEditModel::Kit noParts;  // a set has all of them
        mView->mViewPortHome->Wear(isChosen ? UniformSetting::Home(id, noParts) : UniformSetting::Home());
        mView->mViewPortAway->Wear(isChosen ? UniformSetting::Away(id, noParts) : UniformSetting::Away());
        mView->mHintTxt->SetActive(!isChosen);
        mView->mBtnDecision->SetInteractable(isChosen);
        // A cell compares its id with mId only while it is filled, so without this the mark would
        // stay on the previous set.
        mView->mScrollRect->Refresh();
    }

    Routine Decide() {
        // The lookup may find nothing; the ordinary question is asked then.
        auto set = GetClubEditUniformSetBase(mId);
        String question = set && set->is_fix_emblem ? T("uniform_edit_fix_emblem_comfirm") : T("uniform_edit_set_update_comfirm");
        if (!co_await Confirm(Dialog::ArgumentType14(question))) co_return;
        auto reply = co_await Job(ByMode<TeamEdit::TeamEditUniformPackSetRequest>::Create(mId), {.stays = true});
        mBuilder->mModel->SetResponse(reply);
        Header::instance().UpdateClubInfo();
        // Leaves through the base class, since our own version could ask about giving up the
        // choice.
        Dialog::ArgumentType4(T("uniform_edit_set_update_notice"), bind(this, [this] {
            Screen::OnBack2PreviousScene();
        }))->AddScene();
    }

    void OnBack2PreviousScene() override {
        // With set 3 in the model, trying 5 leads to the question, while going back to 3 before
        // leaving doesn't.
        if (mId == mBuilder->mModel->Data->uniform_set_id) return Screen::OnBack2PreviousScene();
        Dialog::ArgumentType3(T("uniform_edit_set_close_comfirm"), bind(this, [this](Dialog::Index answer) {
            if (answer == Dialog::Index::Ok) Screen::OnBack2PreviousScene();
        }))->AddScene();
    }

    int mId = 0;  // 0: none is chosen
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    Node& kits = row(box(all), {}, kGap);
    put(kits, mViewPortHome, mViewPortAway);
    room(kits, {.width = 1, .height = 340, .growX = 1, .growY = 3});
    put(all, mHintTxt, mScrollRect, mBtnDecision);
    say(mHintTxt, 28);
    room(*mScrollRect.node(), {.width = 1, .height = 180, .growX = 1, .growY = 1});
}

SCREEN("Prefabs/Home/culb_edit_uniformset")

}  // namespace
}  // namespace Palvo::Scenes::ClubEditUniformSet
