// The month of birth, which the first purchase asks for.
#include "model/open/Shop.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::AgeVerificationWindow {
namespace {

// A position in the year list and a year differ by kFirstYear, so position 0 stands for 1900 and
// position 118 for 2018. Show() and Answer() both rely on this.
constexpr int kFirstYear = 1900, kLastYear = 2018;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, scaller_pop_up_win_Text_question, text("age_verification_info"));
    ELEMENT(DropDown, mDropDownYear, span(.5f));
    ELEMENT(DropDown, mDropDownMonth, span(.5f));
    ELEMENT(Nested<Button>, scaller_btn_dialog_positive_pos, text("dialog_ok"));
    ELEMENT(Nested<Button>, scaller_btn_dialog_denial_pos, text("dialog_cancel"), wayOut);
};

// Both ends are included, so 1 to 12 gives twelve entries, and entry i stands for first + i.
Array<String> numbers(const char* key, int first, int last) {
    Array<String> all(0);
    for (int i = first; i <= last; ++i) all.add(T(key, i));
    return all;
}

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mDropDownYear->SetOptions(numbers("age_verification_year", kFirstYear, kLastYear));
        // The list is set before the position in it. A year of 1998 selects position 98.
        mView->mDropDownYear->SetValue(mBuilder->year - kFirstYear);
        mView->mDropDownMonth->SetOptions(numbers("age_verification_month", 1, 12));
        mView->mDropDownMonth->SetValue(mBuilder->month - 1);
        mView->scaller_btn_dialog_positive_pos->onClick = bind(this, &Scene::Answer);
        mView->scaller_btn_dialog_denial_pos->onClick = bind(this, &Scene::Close);
    }

    void Answer() {
        // The result has the type of the window with three typed fields, because
        // Checkout::TakeBirthDate() looks for that type and ignores anything else.
        auto result = New<AgeVerification::Result>();
        result->year = mView->mDropDownYear->value() + kFirstYear;
        // Undoes the shift made in Show(): position 0 is January.
        result->month = mView->mDropDownMonth->value() + 1;
        result->day = 1;  // the window doesn't ask for it
        CloseWith(result);
    }
};

SCREEN("Prefabs/Home/win_home_purchase")

}  // namespace
}  // namespace Palvo::Scenes::AgeVerificationWindow
