// The cup that the league enters while it goes on by itself.
#include "api/Match.h"
#include "model/open/Strategy.h"
#include "scenes/season/LeagueCell.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::AutoSetting_Cup {
namespace {

using namespace HttpRequest;
using LeagueAndCupSelect::LeagueCell;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("auto_cup_setting_title"));
    ELEMENT(List<LeagueCell>, mCups, icon("trophy"));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
    ELEMENT(Button, mNothingBtn, text("auto_cup_setting_nothing"), plain);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The id is copied out of the info, so a later tap doesn't depend on that reference.
        mView->mCups.Show(mBuilder->mCupInfoList, bind(this, [this](LeagueCell& cell, Match::SSvCupInfo& info) {
            cell.Show(LeagueAndCupSelect::Describe(info), bind(this, [this, id = info.cup_id] { OnClickCupBtn(id); }));
        }));
        constexpr int kNoCup = 0;
        // Having no cup is a choice like the others and goes back as 0, which is also what the
        // settings window falls back to when its stored cup isn't on offer.
        mView->mNothingBtn->onClick = bind(this, [this] { OnClickCupBtn(kNoCup); });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    void OnClickCupBtn(int cupId) {
        // This only changes the row in the settings window, whose OK stores it. Closing with the
        // other button reports nothing, so the earlier choice stays.
        mBuilder->mButtonSetting(cupId);
        Close();
    }
};

SCREEN("Prefabs/Home/win_autoplay_cup_select")

}  // namespace
}  // namespace Palvo::Scenes::AutoSetting_Cup
