// A team on its pitch: drag players onto others, tap one, go through what the icons tell.
#include "api/Deck.h"
#include "api/Player.h"
#include "api/Views.h"
#include "model/open/Page.h"
#include "model/squad/OrganizationModel.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"
#include "shell/scene/Screen.h"
#include "widgets/pitch/Field.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes::Organization;
using Palvo::OrganizationModel, Palvo::OrganizationTempDeckData;

namespace {

struct Builder : Page<"pitch"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("pitch_title"));
    ELEMENT(Field, mField);
    ELEMENT(Button, mModeBtn, text("cards_mode"));
    ELEMENT(Button, mBenchBtn, text("pitch_bench"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mField->mIconDrag = bind(this, &Scene::Drag);
        mView->mField->mOpenBenchWindow = bind(this, [this] { mHasBench = false, Refresh(); });
        mView->mModeBtn->onClick = bind(this, [this] { mView->mField->SwitchDisplay(); });
        mView->mBenchBtn->onClick = bind(this, [this] { mHasBench = !mHasBench, Refresh(); });
        AddIndependentJob(Team::TeamTopRequest::Create(0, 0, 0), [this](Ref<Team::TeamTopResponse> reply) {
            mModel = New<OrganizationModel>(reply, OrganizationModel::DisplayMode::OrgTop);
            Refresh(true);
        });
    }

    void Refresh(bool drops = false) {
        mView->mField->UpdatePosition(mModel->ActiveDeck(), mModel, {.bench = mHasBench, .showsBadges = true, .drops = drops});
    }

    void Drag(FieldPlayerIcon& icon, Field::DragState state, FieldPlayerIcon* over) {
        if (state != Field::DragState::End || !over) return;
        OrganizationTempDeckData::Instance()->GetTempDeck(mModel->ActiveDeck()->deck_idx)->ChangePlayer(icon.GetDetailData(), over->GetDetailData());
        Refresh();
    }

    Ref<OrganizationModel> mModel;
    bool mHasBench = true;
};

SCREEN("Tools/pitch", .top = Header::NoTop, .footer = false)

}  // namespace
