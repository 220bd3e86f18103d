// What is done by itself before each match. It counts once the window is closed.
#include "api/MasterMatch.h"
#include "framework/ConstUrl.h"
#include "model/BaseData.h"
#include "model/Context2.h"
#include "model/open/Match.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchSetting {
namespace {

struct SettingData : Component {
    ELEMENT(Label, mLblTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Toggle, mSetTglPi, entry, span(.62f));
    ELEMENT(Button, mInfoBtnPi, text("league_top_setting_info"), span(.36f));
};

constexpr struct {
    const char *name, *info;
    bool (*get)();
    void (*set)(bool);
} kRows[] = {
    {"league_top_setting_auto_injury_title", "league_top_setting_auto_injury_info", Context2::IsAutoInjury,
        Context2::SetIsAutoInjury},
    {"league_top_setting_auto_order_title", "league_top_setting_auto_order_info", Context2::IsAutoOrder,
        Context2::SetIsAutoOrder},
};
constexpr int kCount = int(std::size(kRows));

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTtlTxt, text("league_top_setting_title"));
    ELEMENT(SettingData[kCount], mSettingDatas);
    ELEMENT(Button, mCloseBtnPi, text("common_close"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        for (int i = 0; i < kCount; ++i) {
            SettingData& row = *mView->mSettingDatas[i];
            row.mLblTxt->SetText(T(kRows[i].name));
            row.mInfoTxt->SetText(T(kRows[i].info));
            row.mSetTglPi->SetIsOnWithoutNotify(kRows[i].get());
            row.mSetTglPi->onValueChanged = bind(this, [this, i] { SetToggleLabel(i); });
            row.mInfoBtnPi->onClick = unbound([i] { InfoBtnClick(i + 1); });
            SetToggleLabel(i);
        }
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }

    void SetToggleLabel(int row) {
        auto& toggle = *mView->mSettingDatas[row]->mSetTglPi;
        toggle.SetText(T(toggle.isOn() ? "league_top_option_setting" : "league_top_option_set"));
    }

    static void InfoBtnClick(int type) {
        String url = Palvo::Base::ConstUrl::s_NOTICE_DETAIL_URL;
        for (auto& page : BaseData::Category4().MatchAutoSetting)
            if (page->type == type) url = url + page->info_url;
        Webview::Show(url);
    }

    void OnBack2PreviousScene() override {
        for (int i = 0; i < kCount; ++i) kRows[i].set(mView->mSettingDatas[i]->mSetTglPi->isOn());
        mBuilder->mSetMatchSettingCb();
        Screen::OnBack2PreviousScene();
    }
};

SCREEN("Prefabs/Match/win_match_setting")

}  // namespace
}  // namespace Palvo::Scenes::MatchSetting
