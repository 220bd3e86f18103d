// The choice of the game's language.
#include "engine/Prefs.h"
#include "framework/Localize.h"
#include "framework/scene/Manager.h"
#include "model/open/Options.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::OptionLanguage {

using Localize = Base::Localize::Manager;
using Base::Localize::English, Base::Localize::TraditionalChinese;

constexpr const char* kSelected = "language_setting_selected";

bool IsLanguageSelected() { return Prefs::GetInt(kSelected) > 0; }
void ClearLanguageSelectFlag() { Prefs::DeleteKey(kSelected); }

void Select(int language) {
    Prefs::SetInt(kSelected, 1);
    if (language != Localize::Language()) Localize::SetLanguage(language);
}

void InitializeLanguageNoScene() { Select(Localize::GetInternationalSystemLanguage()); }

namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTtlTxt, text("option_language_title"));
    ELEMENT(Label, mInfoTxt, text("option_language_info"), top);
    ELEMENT(Toggle, mLangCnTgl, text("option_language_btn_cn"), top, entry);
    ELEMENT(Toggle, mLangEnTgl, text("option_language_btn_en"), top, entry);
    ELEMENT(Nested<Button>, mOkBtnPi, text("option_language_ok"), filled);
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = mBuilder->mBackFlag; }

    void Show() override {
        mLanguage = Localize::Language();
        // A tap on the chosen language would switch it off. It is chosen again instead.
        mView->mLangCnTgl->onValueChanged = bind(this, [this](bool) { Choose(TraditionalChinese); });
        mView->mLangEnTgl->onValueChanged = bind(this, [this](bool) { Choose(English); });
        mView->mOkBtnPi->onClick = bind(this, &Scene::Decide);
        Refresh();
    }

    void Choose(int language) {
        mLanguage = language;
        Refresh();
    }

    // Only these two are offered. In any other language, English is marked.
    void Refresh() {
        mView->mLangCnTgl->SetIsOnWithoutNotify(mLanguage == TraditionalChinese);
        mView->mLangEnTgl->SetIsOnWithoutNotify(mLanguage != TraditionalChinese);
    }

    // Server, files and texts follow the language, so after a change the game begins again. It also does where there is no screen to
    // go back to.
    void Decide() {
        bool changed = mLanguage != Localize::Language();
        Select(mLanguage);
        if (!changed && mBuilder->mBackFlag) return Close();
        Header::instance().Hide();
        RORUR::Scene::Manager::ChangeSceneNoReturn("ServerSelect");
    }

    int mLanguage = 0;
};

SCREEN("Prefabs/Option/option_language", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::OptionLanguage
