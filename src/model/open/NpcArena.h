#pragma once

#include "model/open/Match.h"
#include "model/open/ScrollPosSnapshot.h"

// Arenas against computer-run teams.
namespace Palvo::Scenes::NpcArena {

namespace StageSelect {
enum class NpcArenaType { Daily = 1, Event };
struct Builder : Page<"NpcArena.StageSelect"> {
    NpcArenaType mArenaType = NpcArenaType::Daily;
    int mYear = 0, mMonth = 0, mType = 0;  // by these the server knows a daily arena; `mType` is the weekday, 1 for Monday
    int mEventId = 0;
    Ref<HttpRequest::Common::SSvEventMenu> mSSvEventMenu;
    Ref<ListPlace> mScrollPos = New<ListPlace>();
};
}  // namespace StageSelect

namespace BonusMission {
struct Builder : Page<"NpcArena.BonusMission"> {
    StageSelect::NpcArenaType mArenaType = StageSelect::NpcArenaType::Daily;
    int mArenaId = 0;
    Ref<HttpRequest::Common::SSvEventMenu> mSSvEventMenu;
};
}  // namespace BonusMission

namespace MatchReward {
struct Builder : ResultPage<"NpcArena.MatchReward"> {
    // How far the screen has told the rewards, for when the user comes back from a player's details.
    int mCountedPoints = 0, mShownPrizes = 0;
    bool mIsDialogOpen = false, mIsFeverShown = false;
    bool mIsFirstAnimWinItems = true;  // the prizes for a win are still to be unwrapped
    String mPrevBgName;                // the background of the fever, once one has begun on this screen
};
}  // namespace MatchReward

// Announces that the next match is a special one.
namespace SPMatchAnim {
struct Builder : Overlay<"NpcArena.SPMatchAnim"> {
    Callback<> mCloseCb;  // called once the window has gone
};
}  // namespace SPMatchAnim

}  // namespace Palvo::Scenes::NpcArena
