#include "engine/ui/Kit.h"
#include "scenes/organization/LineUp.h"
#include "shell/scene/Screen.h"
#include "widgets/EvalRader.h"

namespace Palvo::Scenes::OrganizationTop::TeamDetail {
namespace {

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt, text("organization_top_detail_title"));
    ELEMENT(Organization::EvalRader, mValuesRader);
    ELEMENT(Organization::DeckInfo, mDeckInfo);
    ELEMENT(Button, mCloseBtn, text("organization_top_detail_hide_btn"), wayOut);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& contents = mBuilder->mContents;
        if (mBuilder->mGuildFlowFlag) SetBackKeyType(Disable);
        mView->mValuesRader->SetupTeam(contents.graph, contents.gradeScore, contents.graphType);
        mBuilder->mSetUp(*mView->mDeckInfo);
        mView->mDeckInfo->Show(contents);
        mView->mDeckInfo->HideRader();
        mView->mValuesRader->mOnClick = mView->mDeckInfo->mOnRader;
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = put(window(node()), mTitleTxt);
    sheet.GetComponent<LayoutGroup>()->SetPadding({.top = 20, .bottom = 16, .x = 8});
    say(mTitleTxt, 36);
    put(column(card(box(sheet)), {.x = 12, .y = 12}), mValuesRader);
    put(sheet, mDeckInfo, mCloseBtn);
}

SCREEN("Prefabs/Organization/organization_team_detail")

}  // namespace
}  // namespace Palvo::Scenes::OrganizationTop::TeamDetail
