#pragma once

#include "engine/Array.h"
#include "engine/ui/ListPlace.h"
#include "model/open/Page.h"

namespace wire { class Record; }
namespace Palvo { class ClWearData; class PlayerListModel; }
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPrize;
namespace Team { struct SSvTeamPlayerStorageInfo; }
}

// The user's players: his squad and three storages.
namespace Palvo::Scenes {

using PlayerDetails = Array<Ref<HttpRequest::SSvPlayerDetail>>;

// Where a list of players was left, and what their cards showed.
struct PlayersPlace : ListPlace { int mDispMode = 2; };

namespace PlayerList {

using Storage = Ref<HttpRequest::Team::SSvTeamPlayerStorageInfo>;
bool IsStorage(int listType);
String StorageName(const Storage& storage);             // with a mark, unless it is the squad

struct Builder : Page<"PlayerList"> {
    int mListType = 0;                                  // 0 the squad, 2 to 4 the storages
    bool flg_StarChallenge = false;                     // for that event

    // What is found again on the way back from a player. Whoever changes players there sets mModel to none.
    Ref<PlayerListModel> mModel;
    Ref<PlayersPlace> mPlace = New<PlayersPlace>();
    Storage mMoveStorage;                               // to which players are being moved
    PlayerDetails mMovePlayers = PlayerDetails(0);
};

// One of the lists. The names can be changed there.
namespace StorageSelect {
struct Builder : Overlay<"PlayerList.StorageSelect"> {
    bool mIsMove = false;                               // to put players there, instead of looking at it
    int mCurrentType = 0;
    Array<Storage> mList;
    Callback<const Storage&> mOnClickCell, mOnEditStorageName;
};
}  // namespace StorageSelect

namespace MoveConfirm {
struct Builder : Overlay<"PlayerList.MoveConfirm"> {
    PlayerDetails mPlayerList;
    bool mIsAll = false;                                // that can be moved
    Storage mFromListInfo, mToListInfo;
    Callback<> mOkBtnClick, mCancelBtnClick;
};
}  // namespace MoveConfirm

}  // namespace PlayerList

// Sells players or accessories, and tells what the server said of it.
namespace SellConfirm {
enum SellType { Player, PlayerAll, Accessory };
struct Builder : Overlay<"SellConfirm"> {
    PlayerDetails mPlayerList;
    Array<Ref<ClWearData>> WearList;                    // instead
    Array<Ref<HttpRequest::SSvPrize>> mItemList;        // that the user has
    int mStorage_type = 0;
    bool mHasUnsalableSSR = false;                      // somebody precious has been left out
    SellType mSellType = Player;
    bool mIsRorizirodi = false;
    Callback<const Ref<wire::Record>&> mOnSold;         // the window has closed
};
}  // namespace SellConfirm

}  // namespace Palvo::Scenes
