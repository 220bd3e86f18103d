// The traits of a club that count in a match, each an ability of its players, and the bonus that they bring.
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
        // An ability is about a country, whose flag is shown, or about a club.
        auto bandiera = ExtGetBanderiaAbilityBase(abilityId);
        if (bandiera && bandiera.country_id > 0) mEmblemImg->SetFlag(bandiera.country_id);
        else mEmblemImg->SetInfo(FeatureImage(abilityId));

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
        mView->mScrollRect.Show(buff.ability_list, unbound([](FeatureCell& row, int& ability) { row.UpdateShow(ability); }));
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/Match/win_match_features_activation_list")

}  // namespace
}  // namespace Palvo::Scenes::MatchTop::FeatureActivationListDialog
