// The club chooses its crest among those that it has unlocked.
#include "scenes/clubedit/Editing.h"

#include "api/MasterClub.h"
#include "api/Tutorial.h"
#include "engine/ui/Kit.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"
#include "ui/AbName.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::ClubEditEmblem {
namespace {

using namespace HttpRequest;
using namespace ClubEdit;
using Row = HttpRequest::Common::SSvClubEditEmblemBase;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Shared::Emblem, mLargeEmblem);
    ELEMENT(List<Choice>, mScrollRect, columns(4));
    ELEMENT(Button, mDecisionButton, text("common_confirm"), filled);
    void Dress() override;
};

// The choice lives in mChosenEmblem until it is confirmed, so leaving the page without confirming
// drops it. Select moves the mark and the large picture, and only Decide sends the choice and puts
// the reply into the model.
class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override { HideBarsWhileFounding(settings); }

    void Show() override {
        auto& club = *mBuilder->mModel->Data;
        auto unlocked =
            GetClubEditEmblemList().where([&](auto& row) { return club.unlock_emblem_id_list.contains(row->emblem_id); });
        mView->mScrollRect.Show(unlocked, bind(this, &Scene::Fill));
        // Comes after the list has been shown, because Select refreshes it, and Fill then marks
        // the cell of the present crest.
        Select(club.emblem_id);
        mView->mDecisionButton->onClick = bind(this, &Scene::Decide);
    }

    void Fill(Choice& cell, Row& row) {
        cell.mIcon->UpdateContents(AbName::Icon::Emblem(row.emblem_id));
        // The click keeps a copy of the id, since row is only a reference. The mark is worked out
        // at each filling, which is why Select needs nothing but a refresh to move it.
        cell.Set(row.emblem_id == mChosenEmblem, bind(this, [this, id = row.emblem_id] { Select(id); }));
    }

    void Select(int id) {
        mChosenEmblem = id;
        mView->mLargeEmblem->SetInfo(id);
        mView->mScrollRect->Refresh();
    }

    Routine Decide() {
        ClubEditModel& model = *mBuilder->mModel;
        // The club already has this crest, so there is nothing to send.
        if (mChosenEmblem == model.Data->emblem_id) {
            Close();
            co_return;
        }

        if (IsFounding()) {
            model.SetResponse(
                co_await Job(ByMode<Tutorial::TutorialTeamEditEmblemSetRequest>::Create(mChosenEmblem), {.stays = true}));
        } else {
            bool bringsKits = GetEmblemBase(mChosenEmblem)->is_fix_uniform_set == 1;  // which replace those of the club
            // The question is asked only if bringsKits is true, as && stops before it otherwise.
            // After a refusal the page stays open with the choice still marked.
            if (bringsKits && !co_await Confirm(Dialog::ArgumentType14(T("emblem_edit_fix_uniform_set_comfirm")))) co_return;
            model.SetResponse(co_await Job(ByMode<TeamEdit::TeamEditEmblemSetRequest>::Create(mChosenEmblem), {.stays = true}));
            Header::instance().UpdateClubInfo();
        }
        // By now the reply is in the model, from which the page that opened this one draws the
        // crest.
        Close();
    }

    // The crest on show, which needn't be the club's yet.
    int mChosenEmblem = 0;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    Node& stage = column(plate(box(all)), {.x = 20, .y = 20});
    put(stage, mLargeEmblem);
    crest(mLargeEmblem, 280);
    put(all, mScrollRect, mDecisionButton);
    room(*mScrollRect.node(), {.width = 1, .height = 200, .growX = 1, .growY = 1});
}

SCREEN("Prefabs/Home/culb_edit_emblem")

}  // namespace
}  // namespace Palvo::Scenes::ClubEditEmblem
