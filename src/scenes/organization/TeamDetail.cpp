// What a team is worth and who leads it, larger than above the pitch.
#include "scenes/organization/LineUp.h"
#include "shell/scene/Screen.h"
#include "widgets/EvalRader.h"

namespace Palvo::Scenes::OrganizationTop::TeamDetail {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("organization_top_detail_title"));
    ELEMENT(Organization::EvalRader, mValuesRader, top);
    ELEMENT(Organization::DeckInfo, mDeckInfo);
    ELEMENT(Button, mCloseBtn, text("organization_top_detail_hide_btn"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& contents = mBuilder->mContents;
        // While the guide's flag is set, the back key does nothing here; the close button still
        // works.
        if (mBuilder->mGuildFlowFlag) SetBackKeyType(Disable);
        mView->mValuesRader->SetupTeam(contents.graph, contents.gradeScore, contents.graphType);
        // The opener prepares the deck info before it is filled. This also has to come before
        // mOnRader is read below, so that a handler set here is passed on.
        mBuilder->mSetUp(*mView->mDeckInfo);
        mView->mDeckInfo->Show(contents);
        // The larger chart above already shows the values, so the small one is hidden and its tap
        // handler goes to the large one.
        mView->mDeckInfo->HideRader();
        mView->mValuesRader->mOnClick = mView->mDeckInfo->mOnRader;
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/Organization/organization_team_detail")

}  // namespace
}  // namespace Palvo::Scenes::OrganizationTop::TeamDetail
