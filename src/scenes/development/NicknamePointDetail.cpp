// Tells how many nickname points each way to earn them gives.
#include "model/open/Nickname.h"

#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname::PointDetailDialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("athlete_dev_nickname_point_detail_title"));
    // A pattern for one line: way of earning on the left, points on the right. It is cloned at run
    // time, so the number of lines is not fixed here.
    ELEMENT(Template<CellParts2Steps>, mTextGroupPrefab);
    ELEMENT(Button, mCloseBtn, text("dialog_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // One clone for each entry of the data set, in its order; an empty set adds no lines.
        for (auto& line : mBuilder->mDataSet) mView->mTextGroupPrefab.Clone()->UpdateView(line.mLft, line.mRgt);
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_nickname_point_details")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::PointDetailDialog
