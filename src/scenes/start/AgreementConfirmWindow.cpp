// The terms, which a new player accepts before he starts.
#include "model/open/Start.h"
#include "shell/Legal.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::AgreementConfirmWindow {
namespace {

// Shows an information text with three documents to read, and ends with the player's consent or
// refusal. The builder brings the text and what follows each answer, while the captions are fixed
// here. Opening a document doesn't close the window, so an answer is still due after reading.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, m_info);
    ELEMENT(Button, m_btn_agreement, text("gamestart_title_agreement_confirm_window_btn_agreement"), body, entry);
    ELEMENT(Button, m_btn_rorizirodi_agreement, text("gamestart_title_agreement_confirm_window_btn_rorizirodi_agreement"), body,
        entry);
    ELEMENT(Button, m_btn_privacy_policy, text("gamestart_title_agreement_confirm_window_btn_privacypolicy"), body, entry);
    ELEMENT(Label, m_agree_to_lbl, text("gamestart_title_agreement_agree_to"));
    ELEMENT(Nested<Button>, m_btn_agree, text("gamestart_title_agreement_agree_and_start"));
    ELEMENT(Nested<Button>, m_btn_disagree, text("gamestart_title_agreement_confirm_window_btn_disagree"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->m_info->SetText(mBuilder->info);
        // These three capture nothing and so need no bind, unlike the two answers below, which use
        // the scene.
        mView->m_btn_agreement->onClick = [] { Legal::ShowTermsOfUse(); };
        mView->m_btn_rorizirodi_agreement->onClick = [] { Legal::ShowPhotoTerms(); };
        mView->m_btn_privacy_policy->onClick = [] { Legal::ShowPrivacyPolicy(); };
        mView->m_btn_agree->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->btn_agree); });
        mView->m_btn_disagree->onClick = bind(this, &Scene::Close);
    }
    // Going back counts as a refusal: it passes on btn_disagree, never btn_agree.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->btn_disagree); }
};

SCREEN("Prefabs/UI/Title/AgreementConfirmWindow")

}  // namespace
}  // namespace Palvo::Scenes::AgreementConfirmWindow
