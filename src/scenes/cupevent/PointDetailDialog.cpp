// What the points of a cup match were given for.
#include "api/EventPvpCup.h"
#include "engine/ui/Kit.h"
#include "model/open/CupEvent.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::EventCCT::MatchResult::PointDetailDialog {
namespace {

using namespace HttpRequest::EventPvpCup;

// One line of the list: what the points were given for on the left, their number on the right.
struct PointDetailCell : Component, OwnLook {
    ELEMENT(Label, mContentsTitle);
    ELEMENT(Label, mPoints);

    void Dress() override;

    void Init(const SSvEventPvpCupPointBonus& bonus) {
        // The count is named from 2 upwards. A bonus "Goal" with count 3 gets a text made of both,
        // while with 1 or 0 it reads just "Goal".
        mContentsTitle->SetText(bonus.count < 2 ? bonus.msg : T("event_cct_result_point_content_name", bonus.msg, bonus.count));
        mPoints->SetText(Format::text("{0}", bonus.point));
    }
};

struct PointDetailList : Component {
    ELEMENT(Label, mListTitle, heading);
    ELEMENT(Template<PointDetailCell>, mContentsListObject);

    void Init(const SSvEventPvpCupPointBonusCategory& category) {
        mListTitle->SetText(category.msg);
        // Bonuses of zero or fewer points get no line. A category in which no bonus has points
        // still shows its title.
        for (auto& bonus : category.bonus_list)
            if (bonus->point > 0) mContentsListObject.Clone()->Init(*bonus);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mDialogTitleText, text("event_cct_result_point_detail"));
    ELEMENT(Template<PointDetailList>, mPointDetailLists);
    ELEMENT(Button, mOkBtnPi, text("common_close"), wayOut);
};

// The categories come with the builder, so there is no Load() and no request. Show() makes a list
// for each category, and the list makes its own lines.
class Scene : public Screen<Builder, View> {
    void Show() override {
        for (auto& category : mBuilder->mBonusPointList) mView->mPointDetailLists.Clone()->Init(*category);
        mView->mOkBtnPi->onClick = bind(this, &Scene::Close);
    }
};

// ---- Looks

void PointDetailCell::Dress() {
    using namespace engine::kit;
    row(node(), {.x = 12});
    room(node(), {.width = 0, .height = 44, .growX = 1, .growY = 0});
    say(mContentsTitle, 26, kInk, kLeft, kRegular);
    say(mPoints, 28, kInk, kRight);
    // The text takes the width that the points leave over, which pushes them to the right edge.
    room(*mContentsTitle.node(), {.width = 0, .growX = 1});
}

SCREEN("Prefabs/EventCCT/win_cct_point_list")

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::MatchResult::PointDetailDialog
