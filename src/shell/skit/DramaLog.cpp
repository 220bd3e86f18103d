// What has been said in a skit so far, the oldest first.
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::DramaLog {
namespace {

struct ViewText : Component {
    ELEMENT(Label, text_name);
    ELEMENT(Label, text_talk);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("drama_log_title"));
    ELEMENT(List<ViewText>, scrollList, text("drama_log_empty"), icon("comments"));
    ELEMENT(Nested<Button>, btnClose, text("drama_close"), wayOut);
};

// Needs its items before the scene is added. The story's ShowLog passes a copy of the log, so
// words spoken later don't appear here.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->btnClose->onClick = bind(this, &Scene::Close);
        // Both labels are set outright for each item, so a row keeps nothing of what it showed
        // before.
        mView->scrollList.Show(mBuilder->items, bind(this, [](ViewText& row, Palvo::Base::Drama::LogItem& item) {
            row.text_name->SetText(item.name);
            row.text_talk->SetText(item.talk);
        }));
    }
};

SCREEN("Prefabs/Drama/win_drama_log")

}  // namespace
}  // namespace Palvo::Scenes::DramaLog
