#include "widgets/pitch/Panels.h"

#include "api/Menu.h"
#include "engine/ui/Palette.h"
#include "widgets/Emblem.h"
#include "widgets/Marks.h"

WIDGET(Palvo::Scenes::Organization::PvpCsSupportPanel)
WIDGET(Palvo::Scenes::Organization::RoomMatchTeamInfo)
WIDGET(Palvo::Scenes::Organization::SpNationalPanel)

namespace Palvo::Scenes::Organization {

static constexpr int kTopAwakening = 2;

void PvpCsSupportPanel::Show(int emblemId, const String& name, int supportNum) {
    mEmblem->SetInfo(emblemId);
    mTeamName->SetText(name);
    mSupportNum->SetText(Format::number(int64_t(supportNum)));
}

void RoomMatchTeamInfo::PopulateData(const String& teamName, const String& teamTitle) {
    mTeamNameTxt->SetText(teamName);
    mTitleLabelTxt->SetText(T("friend_list_title", ""));
    mTitleValueTxt->SetText(teamTitle);
}

void RoomMatchTeamInfo::ShowFollow(const User& user, const Callback<User>& clicked) {
    mFollowBtn->SetActive(bool(user));
    mFollowIcon->SetActive(bool(user));
    if (!user) return;
    bool follows = user->flag_following == 1, isFollowed = user->flag_follower == 1;
    const char* icon = follows && isFollowed ? "exchange" : follows ? "arrow-right" : isFollowed ? "arrow-left" : "user-o";
    mFollowIcon->SetShape({.icon = icon, .iconColor = palette::kAccent});
    mFollowBtn->SetText(T(follows ? "friend_list_btn_follow_cancel" : "friend_list_btn_follow"));
    mFollowBtn->onClick = bind(this, [user, clicked] { clicked(user); });
}

void SpNationalPanel::show(int country, const String& name, int awakeLevel, const Callback<>& awaken) {
    mNationFlag->SetInfo(country, true);
    mNationalName->SetText(name);
    mAwakePanel->Init(awakeLevel, kTopAwakening);
    mAwakeButton->SetActive(awaken && awakeLevel < kTopAwakening);
    mAwakeButton->onClick = awaken;
}

}  // namespace Palvo::Scenes::Organization
