#pragma once

#include "model/ClManagerData.h"
#include "model/open/Page.h"
#include "model/sort/SortSetting.h"

// Scouting, managers and other staff.
namespace Palvo::Scenes {

namespace ManagerDetail {
struct Builder : Page<"ManagerDetail"> {
    Ref<ClManagerData> mManagerData;
    int mSelectedTabIdx = 0;  // 1: as an assistant
};
}  // namespace ManagerDetail

// Scouting and contracts; they go on to one of their lists.
namespace HumanResourceTop {
struct Builder : Page<"HumanResourceTop"> {};
}  // namespace HumanResourceTop

// Managers who would come.
namespace ManagerContract {
struct Builder : Page<"ManagerContract"> {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    SortFilterManager::Mode mSortFilterMode = SortFilterManager::Mode::ManagerContract;
};
}  // namespace ManagerContract

}  // namespace Palvo::Scenes
