// The date of birth, typed in three fields.
#include "model/open/Shop.h"
#include "shell/scene/Screen.h"

#include <charconv>

namespace Palvo::Scenes::AgeVerification {
namespace {

using Builder = Args;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, _mainText, text("age_verification_date"));
    ELEMENT(InputField, _inputYear, span(.4f));
    ELEMENT(InputField, _inputMonth, span(.3f));
    ELEMENT(InputField, _inputDay, span(.3f));
    ELEMENT(Button, _btnOK, text("common_ok"));
    ELEMENT(Button, _btnCancel, text("common_cancel"), wayOut);
};

// Whether the text is a whole number, which then stands in `number`.
bool read(const String& text, int& number) {
    const char* end = text.c_str() + text.size();
    return std::from_chars(text.c_str(), end, number).ptr == end && !text.empty();
}

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->_inputYear->SetText(Format::text("{0}", mBuilder->year));
        mView->_inputMonth->SetText(Format::text("{0}", mBuilder->month));
        mView->_inputDay->SetText(Format::text("{0}", mBuilder->day));
        mView->_btnOK->onClick = bind(this, &Scene::CheckAge);
        mView->_btnCancel->onClick = bind(this, &Scene::Close);
    }

    // Asks for three numbers. Whether there is such a day isn't looked at here.
    void CheckAge() {
        constexpr int kYearDigits = 4;  // "98" could be of any century
        auto result = New<Result>();
        bool hasYear = mView->_inputYear->text().size() == kYearDigits && read(mView->_inputYear->text(), result->year);
        bool hasMonth = read(mView->_inputMonth->text(), result->month);
        bool hasDay = read(mView->_inputDay->text(), result->day);
        if (hasYear && hasMonth && hasDay) CloseWith(result);
        else mView->_mainText->SetText(T("age_verification_invalid"));
    }
};

SCREEN("Prefabs/UI/Shop/AgeVerification")

}  // namespace
}  // namespace Palvo::Scenes::AgeVerification
