#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

namespace Palvo {
class UniformSetting;
}
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPrize;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Grow {
struct SSvTeamPlayerSynonymInfo;
struct TeamPlayerSynonymExecResponse;
struct TeamPlayerSynonymMenuResponse;
}  // namespace Palvo::HttpRequest::Grow

// A trainer gives a player a nickname, which brings abilities and a skill.
namespace Palvo::Scenes::AthleteDevelopment::Nickname {

namespace TrainerSelect {
enum TabType { FW, MF, DF, GK, Num };
struct Builder : Page<"AthleteDevelopment.Nickname.TrainerSelect"> {
    int64_t mUniqId = 0;     // the player
    TabType mInitTab = Num;  // Num opens the tab of his position
};
}  // namespace TrainerSelect

namespace TrainerDetail {
struct Builder : Page<"AthleteDevelopment.Nickname.TrainerDetail"> {
    Ref<HttpRequest::Grow::TeamPlayerSynonymMenuResponse> mResponseCache;
    Ref<HttpRequest::Grow::SSvTeamPlayerSynonymInfo> mTrainerInfo;
};
}  // namespace TrainerDetail

// Asks before a player who has a nickname gets another.
namespace TrainerSelectConfirmDialog {
struct Builder : Overlay<"AthleteDevelopment.Nickname.TrainerSelectConfirmDialog"> {
    Ref<TrainerDetail::Builder> mNext;  // opens if the user agrees
};
}  // namespace TrainerSelectConfirmDialog

// Asks whether the user pays for a nickname with an item.
namespace TrainerDialog {
struct Builder : Overlay<"AthleteDevelopment.Nickname.TrainerDialog"> {
    Ref<HttpRequest::SSvPrize> mItem;  // what the nickname costs
    int mOwned = 0;                    // how many of the item the user has
    Callback<> mOnClickedOkBtn;
};
}  // namespace TrainerDialog

namespace Result {
struct Builder : Overlay<"AthleteDevelopment.Nickname.Result"> {
    int mNicknameId = 0;
    Ref<HttpRequest::SSvPlayerDetail> mAfterDetail;
    Ref<UniformSetting> mUniformSetting;
    Callback<> mCloseCb;
};
}  // namespace Result

// The user keeps the new nickname or the old one.
namespace Overwrite {
struct Builder : Page<"AthleteDevelopment.Nickname.Overwrite"> {
    Ref<HttpRequest::Grow::TeamPlayerSynonymExecResponse> mResponseCache;
    Ref<HttpRequest::SSvPlayerDetail> mPlayerDetail;
};
}  // namespace Overwrite

// What the nicknames of a trainer can bring.
namespace SkillListDialog {
struct Builder : Overlay<"AthleteDevelopment.Nickname.SkillListDialog"> {
    int mPosId = 0;    // the group of trainers: those of goalkeepers are 1
    int mRateIdx = 0;  // which trainer of the group it is
    String mTrainerName;
};
}  // namespace SkillListDialog

// Explains how the points for a nickname are earned.
namespace PointDetailDialog {
struct DataSet {
    String mLft, mRgt;  // a line of the window: what is on its left, and on its right
};
struct Builder : Overlay<"AthleteDevelopment.Nickname.PointDetailDialog"> {
    Array<DataSet> mDataSet;
};
}  // namespace PointDetailDialog

}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname
