// Two switches: whether the injured are treated before each match, and whether others replace who can't play. They take effect
// when the window closes.
#include "api/MasterMatch.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/BaseData.h"
#include "model/Context2.h"
#include "model/open/Match.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchSetting {
namespace {

struct SettingData : Component, OwnLook {
    ELEMENT(Label, mLblTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Button, mInfoBtnPi);
    ELEMENT(Toggle, mSetTglPi);
    void Dress() override;
};

// Ties the texts of a switch to the functions that read and store it. The place in this table is
// also the number of the explanation: the second row asks for type 2. A new row therefore goes to
// the end, or the pages of the others shift.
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
    ELEMENT(Button, mCloseBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        for (int i = 0; i < kCount; ++i) {
            SettingData& row = *mView->mSettingDatas[i];
            row.mLblTxt->SetText(T(kRows[i].name));
            row.mInfoTxt->SetText(T(kRows[i].info));
            // Set without a notification, so that filling the window doesn't count as a tap. The
            // label is written by the call at the end of the loop instead.
            row.mSetTglPi->SetIsOnWithoutNotify(kRows[i].get());
            // A tap changes the label and nothing else; the value is stored when the window
            // closes.
            row.mSetTglPi->onValueChanged = bind(this, [this, i] { SetToggleLabel(i); });
            row.mInfoBtnPi->onClick = unbound([type = i + 1] { InfoBtnClick(type); });  // types count from 1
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
        // If no page has this type, the address stays the bare base and is opened as it is.
        for (auto& page : BaseData::Category4().MatchAutoSetting)
            if (page->type == type) url = url + page->info_url;
        Webview::Show(url);
    }

    // All switches are stored before the callback runs, because the match page reads the stored
    // settings in it to redraw its own toggle. The callback is called unchecked, so whoever opens
    // this window has to set one.
    void OnBack2PreviousScene() override {
        for (int i = 0; i < kCount; ++i) kRows[i].set(mView->mSettingDatas[i]->mSetTglPi->isOn());
        mBuilder->mSetMatchSettingCb();
        Screen::OnBack2PreviousScene();
    }
};

// ---- Looks

void SettingData::Dress() {
    using namespace engine::kit;
    plate(node(), kPanel);
    row(node(), {.x = 16, .y = 14}, 12);

    Node& words = box(node());
    words.SetSiblingIndex(0);
    column(words, {}, 4, kLeft);
    put(words, mLblTxt, mInfoTxt);
    // The words take the width that the button and the switch leave over.
    room(words, {.width = 200, .growX = 1});
    mLblTxt->SetStyle(text(26, kInk, kLeft, kBold));
    mInfoTxt->SetStyle(text(22, kFaint, kLeft));

    face(mInfoBtnPi, "question", 56);
    sized(mSetTglPi, 150, 72);
}

SCREEN("Prefabs/Match/win_match_setting")

}  // namespace
}  // namespace Palvo::Scenes::MatchSetting
