#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest::User {
struct UserProfileTitleSetResponse;
struct UserProfileViewResponse;
}  // namespace Palvo::HttpRequest::User

// What the global menu leads to.
namespace Palvo::Scenes::GlobalMenu::UserInfo {

struct Builder : Page<"GlobalMenu.UserInfo"> {
    Ref<HttpRequest::User::UserProfileViewResponse> mRespCache;
    Ref<HttpRequest::User::UserProfileTitleSetResponse> OneTimeResponseUpdate;  // a new title, for the way back
};

namespace TitleSetting {
struct Builder : Page<"GlobalMenu.UserInfo.TitleSetting"> {
    Ref<HttpRequest::User::UserProfileViewResponse> mResponseCache;
};
}  // namespace TitleSetting

}  // namespace Palvo::Scenes::GlobalMenu::UserInfo

namespace Palvo::Scenes::GlobalMenu {

namespace SubMenu::LeagueInfo {
struct Builder : Page<"GlobalMenu.SubMenu.LeagueInfo"> {};
}  // namespace SubMenu::LeagueInfo
namespace ClubhouseBgChange {
struct Builder : Page<"GlobalMenu.ClubhouseBgChange"> {};
}  // namespace ClubhouseBgChange

}  // namespace Palvo::Scenes::GlobalMenu
