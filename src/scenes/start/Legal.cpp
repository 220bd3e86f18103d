// The documents that a player outside Japan agrees to, one by one.
#include "shell/Legal.h"
#include "scenes/start/Consent.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Legal {
namespace {

// Lists three documents, each with a button to read it and a switch to accept it, and lets the
// player agree only while all the switches are on. The single switches and the common one set each
// other without notice, so that neither handler starts the other. Agreeing calls the builder's
// callback and closes with a result; refusing closes without either.
constexpr struct {
    const char* name;
    void (*open)(const String& button);
} kDocuments[] = {
    {"gamestart_title_agreement_confirm_window_btn_agreement", Palvo::Legal::ShowTermsOfUse},
    {"gamestart_title_agreement_confirm_window_btn_rorizirodi_agreement", Palvo::Legal::ShowPhotoTerms},
    {"gamestart_title_agreement_confirm_window_btn_privacypolicy", Palvo::Legal::ShowPrivacyPolicy},
};

struct Document : Component {
    ELEMENT(Toggle, mTgl, say(""), entry, span(.2f));
    ELEMENT(Button, mBtn, entry, span(.8f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText, text("gamestart_title_agreement_confirm_window_info"));
    // The count must match kDocuments, as Show() uses one index for both.
    ELEMENT(Document[3], mDocuments);
    ELEMENT(Toggle, mAgreeAllTgl, text("gamestart_title_agreement_window_all"), body, entry);
    ELEMENT(Nested<Button>, mPiAgreeButton, text("gamestart_title_agreement_confirm_window_btn_agree"));
    ELEMENT(Nested<Button>, mPiRefuseButton, text("gamestart_title_agreement_confirm_window_btn_disagree"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        for (int i = 0; i < mView->mDocuments.size(); ++i) {
            const Document& document = *mView->mDocuments[i];
            document.mBtn->SetText(T(kDocuments[i].name));
            // The function itself is captured and not the index, since a click comes long after
            // the loop has ended.
            document.mBtn->onClick = unbound([open = kDocuments[i].open] { open(T("common_back")); });
            document.mTgl->onValueChanged = bind(this, &Scene::OnClickAgreeTgl);
        }
        mView->mAgreeAllTgl->onValueChanged = bind(this, &Scene::OnClickAgreeAllTgl);
        mView->mPiAgreeButton->SetInteractable(false);
        mView->mPiAgreeButton->onClick = bind(this, [this] {
            // This comes before closing, so that the agreement is stored by the time the waiting
            // flow goes on.
            mBuilder->agreed();
            CloseWith(mBuilder);  // a result keeps what lies below dark until the next window comes
        });
        mView->mPiRefuseButton->onClick = bind(this, [this] { CloseWith(kNoResult); });  // the game asks again at its next start
    }

    void OnClickAgreeTgl() {
        bool isAll = true;
        for (auto& document : mView->mDocuments) isAll = isAll && document->mTgl->isOn();
        // With notice, taking back one document would run OnClickAgreeAllTgl(false) and switch off
        // the other two as well.
        mView->mAgreeAllTgl->SetIsOnWithoutNotify(isAll);
        mView->mPiAgreeButton->SetInteractable(isAll);
    }

    void OnClickAgreeAllTgl(bool isOn) {
        // With notice, OnClickAgreeTgl() would run after each switch and judge a list that is only
        // partly changed.
        for (auto& document : mView->mDocuments) document->mTgl->SetIsOnWithoutNotify(isOn);
        mView->mPiAgreeButton->SetInteractable(isOn);
    }
};

SCREEN("Prefabs/DialogWin/dialog_win_GDPRlegal", .back = false, .backSound = se_sys::SE_SYSTEM_ERROR)

}  // namespace
}  // namespace Palvo::Scenes::Legal
