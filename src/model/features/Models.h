#pragma once

#include "model/ReplyModel.h"
#include "model/UniformSetting.h"

namespace Palvo::HttpRequest {
struct SSvScheEnRecoveryInfo;
struct SSvTROVEX;
struct SSvZMMatchMissionBadge;
namespace Event {
struct EventResultViewResponse;
}
namespace Grow {
struct SSvPlayerLimitBreakInfo;
struct TeamPlayerBreakthroughMenuResponse;
}  // namespace Grow
namespace Home {
struct MissionListViewResponse;
}
namespace MatchSpNational {
struct MatchSpNationalCountryListResponse;
struct SSvMatchSpNationalCupInfo;
}  // namespace MatchSpNational
namespace PvPArena {
struct PvPArenaTopResponse;
}
namespace Team {
struct TeamPlayerUniformNumberMenuResponse;
}
namespace ZIzavHome {
struct ZIzavMatchLeagueTaskListResponse;
}
}  // namespace Palvo::HttpRequest

// Models of features that need little besides their replies.
namespace Palvo {

using ArenaEventRankingModel = ReplyModel<HttpRequest::Event::EventResultViewResponse>;
using MissionModel = ReplyModel<HttpRequest::Home::MissionListViewResponse, Money::CountedUp>;

// The tasks of the second career's league.
struct ZIzavMissionModel : ReplyModel<HttpRequest::ZIzavHome::ZIzavMatchLeagueTaskListResponse, Money::CountedUp> {
    enum class TabType { Match, Total };
    ZIzavMissionModel(const Ref<HttpRequest::ZIzavHome::ZIzavMatchLeagueTaskListResponse>& reply, TabType tab)
        : ReplyModel(reply), SelectedTab(tab) {}
    Ref<HttpRequest::SSvZMMatchMissionBadge> GetBadge(int teamId) const;
    TabType SelectedTab;
};

struct ArenaModel : ReplyModel<HttpRequest::PvPArena::PvPArenaTopResponse> {
    using ReplyModel::ReplyModel;
    // Takes over a newer reply about the arena, or the one that has refilled its energy. The screen itself counts up the money.
    void SetResponse(const Ref<wire::Record>& reply);
};

// How a championship stands. The reply for the top page of any stage begins it; those with rankings and brackets add to it.
struct TROVEXModel : ReplyModel<HttpRequest::SSvTROVEX> {
    explicit TROVEXModel(const Ref<wire::Record>& top);
    void SetResponse(const Ref<wire::Record>& reply);
};

// Squad numbers of the club's decks, or of a national team.
struct UniformNumberEditModel : ReplyModel<HttpRequest::Team::TeamPlayerUniformNumberMenuResponse> {
    explicit UniformNumberEditModel(const Ref<wire::Record>& menu);
    UniformSettingGroup mUniformSettingGroup;
};

// The countries of the cup that was chosen.
struct NationModel : ReplyModel<HttpRequest::MatchSpNational::MatchSpNationalCountryListResponse> {
    using ReplyModel::ReplyModel;
    Ref<HttpRequest::MatchSpNational::SSvMatchSpNationalCupInfo> UseInfo;  // the chosen cup
};

// A player who can have a limit break, and the players and items that it may cost.
struct LimitBreakModel : ReplyModel<HttpRequest::Grow::TeamPlayerBreakthroughMenuResponse> {
    explicit LimitBreakModel(const Ref<HttpRequest::Grow::TeamPlayerBreakthroughMenuResponse>& menu);
    void Set_breakthroughInfo(int limNum);                             // looks up what the limit break of this number gives
    Ref<HttpRequest::Grow::SSvPlayerLimitBreakInfo> breakthroughInfo;  // what the limit break gives
};

// How stamina can be had back, for the dialog about it. The callbacks tell the screen that has opened the dialog.
struct StaminaItemModel : Model<StaminaItemModel> {
    explicit StaminaItemModel(const Ref<HttpRequest::SSvScheEnRecoveryInfo>& info) : ItemInfo(info) {}
    Ref<HttpRequest::SSvScheEnRecoveryInfo> ItemInfo;
    Callback<> RevertOrderCal;  // called when the server has refused to give stamina
    Callback<Ref<HttpRequest::SSvScheEnRecoveryInfo>> RecoveryFinishedCb;
    bool ValidateNetworkErrorHandleLogic = false;  // whether a refusal leads home; otherwise the dialog stays open
};

}  // namespace Palvo
