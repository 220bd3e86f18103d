// What a club's traits bring to a match.
#include "api/Club.h"
#include "api/MasterPlayer.h"
#include "api/MatchTeam.h"
#include "model/ext/Banners.h"
#include "model/ext/Lookups.h"
#include "model/open/Match.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::MatchTop::FeatureActivationListDialog {
namespace {

using namespace HttpRequest;

struct FeatureCell : Component {
    ELEMENT(Shared::Emblem, mEmblemImg);
    ELEMENT(Label, mBuffText);

    void UpdateShow(int abilityId) {
        auto flag = ExtGetBanderiaAbilityBase(abilityId);
        bool isCountry = flag && flag.country_id > 0;
        mEmblemImg->SetInfo(isCountry ? flag.country_id : FeatureImage(abilityId), isCountry);
        auto ability = GetAbilityBaseFromId(abilityId);
        mBuffText->SetText(ability ? ability->name : String(""));
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("pvp_match_top_club_buff_title"));
    ELEMENT(CellParts2Steps, mClubBuff);
    ELEMENT(List<FeatureCell>, mScrollRect);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& buff = *mBuilder->mMatchTeam->club_buff;
        mView->mClubBuff->UpdateView(T("pvp_match_top_club_buff_value_text"), Format::text("{0}", buff.val));
        mView->mScrollRect.Show(buff.ability_list ? buff.ability_list : Array<int>(0),
            unbound([](FeatureCell& row, int& ability) { row.UpdateShow(ability); }));
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/Match/win_match_features_activation_list")

}  // namespace
}  // namespace Palvo::Scenes::MatchTop::FeatureActivationListDialog
