#pragma once

#include "engine/ui/ListPlace.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest::User {
struct UserProfileTitleSetResponse;
struct UserProfileViewResponse;
}  // namespace Palvo::HttpRequest::User

// What the global menu leads to.
namespace Palvo::Scenes::GlobalMenu::UserInfo {

struct Builder : Page<"GlobalMenu.UserInfo"> {
    Ref<HttpRequest::User::UserProfileViewResponse> mRespCache;
    // The title that the user has just chosen, for when he comes back.
    Ref<HttpRequest::User::UserProfileTitleSetResponse> OneTimeResponseUpdate;
};

namespace TitleSetting {
struct Builder : Page<"GlobalMenu.UserInfo.TitleSetting"> {
    Ref<HttpRequest::User::UserProfileViewResponse> mResponseCache;
};
}  // namespace TitleSetting

}  // namespace Palvo::Scenes::GlobalMenu::UserInfo

namespace Palvo::Scenes::GlobalMenu {

struct Builder : Overlay<"GlobalMenu"> {};

namespace SubMenu {
enum class MenuType { ClubInfo, JClubInfo, GameInfo };  // JClubInfo: about the club of the second career
struct Builder : Page<"GlobalMenu.SubMenu"> {
    MenuType menuType = MenuType::ClubInfo;
};
}  // namespace SubMenu
namespace SubMenu::ClubInfo {
struct Builder : Page<"GlobalMenu.SubMenu.ClubInfo"> {};
}  // namespace SubMenu::ClubInfo
namespace SubMenu::LeagueInfo {
struct Builder : Page<"GlobalMenu.SubMenu.LeagueInfo"> {};
}  // namespace SubMenu::LeagueInfo
// What each of the club's players has done this season.
namespace SubMenu::PlayerScore {
struct Builder : Page<"GlobalMenu.SubMenu.PlayerScore"> {};
}  // namespace SubMenu::PlayerScore
// The league's best players.
namespace SubMenu::ScoreRanking {
struct Builder : Page<"GlobalMenu.SubMenu.ScoreRanking"> {};
}  // namespace SubMenu::ScoreRanking
namespace SubMenu::ClubHistory {
struct Builder : Page<"GlobalMenu.SubMenu.ClubHistory"> {
    Ref<ListPlace> mInitScrollPos = New<ListPlace>();
};
namespace Detail {
struct Builder : Page<"GlobalMenu.SubMenu.ClubHistory.Detail"> {
    int mYear = 0;
};
}  // namespace Detail
}  // namespace SubMenu::ClubHistory

// The secretary's reports of the week.
namespace SecretarialReport {
struct Builder : Page<"GlobalMenu.SecretarialReport"> {};
}  // namespace SecretarialReport
namespace ClubhouseBgChange {
struct Builder : Page<"GlobalMenu.ClubhouseBgChange"> {};
}  // namespace ClubhouseBgChange

}  // namespace Palvo::Scenes::GlobalMenu
