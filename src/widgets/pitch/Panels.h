#pragma once

#include "engine/ui.h"
#include "ui/TextScroll.h"

class BadgeObj;

namespace Palvo::HttpRequest {
struct SSvFollowUser;
}
namespace Palvo::Scenes::Shared {
class AwakeStarList;
class Emblem;
}  // namespace Palvo::Scenes::Shared

// Panels beside a pitch.
namespace Palvo::Scenes::Organization {

// An opponent in a championship, and how many support him.
class PvpCsSupportPanel : public Component, public OwnLook {
public:
    void Dress() override;
    void Show(int emblemId, const String& name, int supportNum);

protected:
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Label, mTeamName);
    ELEMENT(Label, mSupportTxt, text("support_team_total_support"));
    ELEMENT(Label, mSupportNum);
};

// An opponent in a room, who can be followed.
class RoomMatchTeamInfo : public Component, public OwnLook {
public:
    void Dress() override;
    void PopulateData(const String& teamName, const String& teamTitle);
    using User = Ref<HttpRequest::SSvFollowUser>;
    // Shows which of the two users follows the other, with a button to follow this one or to stop it. To be called again when that
    // has changed. Without a user, neither is there.
    void ShowFollow(const User& user, const Callback<User>& clicked);

protected:
    ELEMENT(Label, mTeamNameTxt);
    ELEMENT(Label, mTitleLabelTxt);
    ELEMENT(Palvo::Base::UI::TextScroll, mTitleValueTxt);
    ELEMENT(Image, mFollowIcon);
    ELEMENT(Button, mFollowBtn);
};

// A national team, which can awaken.
class SpNationalPanel : public Component, public OwnLook {
public:
    void Dress() override;
    // `country` is a record of the special matches or of the star challenge.
    template <class Country>
    void Show(const Ref<Country>& country, const Callback<>& awaken) {
        show(country->country, country->name, country->awake_level, awaken);
    }

protected:
    ELEMENT(Shared::Emblem, mNationFlag);
    ELEMENT(Label, mNationalName);
    ELEMENT(Shared::AwakeStarList, mAwakePanel);
    ELEMENT(Button, mAwakeButton, text("sp_national_awake_level"));
    ELEMENT(BadgeObj, mNationalAwakeBadge);

private:
    void show(int country, const String& name, int awakeLevel, const Callback<>& awaken);
};

}  // namespace Palvo::Scenes::Organization
