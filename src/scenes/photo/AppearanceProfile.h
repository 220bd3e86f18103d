#pragma once

#include "engine/ui.h"
#include "widgets/Emblem.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
}

namespace Palvo::Scenes::RorizIrodi {

// The names and the country of a photo player. A name can be typed once its button has been tapped.
class AppearanceProfile : public Component, public OwnLook {
public:
    Callback<> OnClickedChangeNationalityCallback;
    void Build(const Ref<HttpRequest::SSvPlayerDetail>& player);  // the profile is written into this record
    void Dress() override;

protected:
    ELEMENT(Label, mTextName, text("appearance_profile_name"));
    ELEMENT(InputField, mInputFieldName);
    ELEMENT(Button, mBtnChangeName, text("appearance_profile_change"));
    ELEMENT(Label, mTextShortName, text("appearance_profile_short_name"));
    ELEMENT(InputField, mInputFieldShortName);
    ELEMENT(Button, mBtnChangeShortName, text("appearance_profile_change"));
    ELEMENT(Label, mTextNationalityName, text("appearance_profile_nationality_name"));
    ELEMENT(Shared::Emblem, mNationalFlag);
    ELEMENT(Label, mNationText);
    ELEMENT(Button, mBtnChangeNationalityName, text("appearance_profile_change"));
};

// The profile, below the player whom the user has to confirm.
class AppearanceComfirm : public Component, public OwnLook {
public:
    void Show(const HttpRequest::SSvPlayerDetail& player);
    void Dress() override;

protected:
    ELEMENT(Label, mName);
    ELEMENT(Shared::Emblem, mNationalFlag);
    ELEMENT(Label, mNationName);
};

}  // namespace Palvo::Scenes::RorizIrodi
