// The least that a screen of the game is: a call, a file and music before it opens; and the ways to enter one.
#include "api/Team.h"
#include "api/User.h"
#include "model/open/Page.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::SampleScene1 {
namespace {

using namespace HttpRequest;

struct Builder : Page<"SampleScene1"> {
    int mSceneId = 0;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mNoItemWarning, text("ci_club_history_no_item_club"));
    ELEMENT(Button, mChangeBtn, say("ChangeScene"), span(.5f));
    ELEMENT(Button, mNoReturnBtn, say("ChangeSceneNoReturn"), span(.5f));
    ELEMENT(Button, mAddBtn, say("AddSceneRepeatedly"), span(.5f));
    ELEMENT(Button, mAddAfterCallBtn, say("AddScene after a call"), span(.5f));
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // `stays`: if the server refuses the call, the user isn't led home.
        AddJob(Team::TeamPlayerListRequest::Create(), [this] { AddJob(AbName::Organization::Lawn()); }, {.stays = true});
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Show() override {
        mView->mTitleTxt->SetText(Format::text("SampleScene1 #{0}", mBuilder->mSceneId));
        mView->mChangeBtn->onClick = opens<Builder>();
        mView->mNoReturnBtn->onClick = [] { New<Builder>()->ChangeSceneNoReturn(); };
        mView->mAddBtn->onClick = [] { AddSceneRepeatedly(); };
        mView->mAddAfterCallBtn->onClick = bind(this, [this] {
            constexpr int kNoGuide = 0;  // no guide has this id
            AddIndependentJob(User::UserGuideViewedSetRequest::Create(kNoGuide), [] { New<Builder>()->AddScene(); });
        });
    }

    // Puts one more of these screens over this one. Their titles count them.
    static void AddSceneRepeatedly() {
        static int count = 0;
        auto builder = New<Builder>();
        builder->mSceneId = count++;
        builder->AddScene();
    }
};

SCREEN("Prefabs/UI/SampleScene1", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::SampleScene1
