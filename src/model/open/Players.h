#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "model/open/Page.h"
#include "model/open/ScrollPosSnapshot.h"

namespace Palvo {
class AthleteDevModel;
class ClWearData;
class PlayerListModel;
class UniformSetting;
}  // namespace Palvo
namespace Palvo::Base::Sim3D {
struct MdlSetting;
}  // namespace Palvo::Base::Sim3D
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
struct SSvPrize;
struct SSvSkitPickupPlayer;
struct SSvSkitRoll;
struct SSvTeamEditDispUniform;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Team {
struct SSvTeamPlayerStorageInfo;
}  // namespace Palvo::HttpRequest::Team
namespace engine {
class Texture;
}  // namespace engine
namespace wire {
class Record;
}  // namespace wire

// The user's players: his squad and three storages.
namespace Palvo::Scenes {

using PlayerRef = Ref<HttpRequest::SSvPlayerDetail>;
using PlayerDetails = Array<PlayerRef>;

// Where a list of players was left, and what their cards showed.
struct PlayersPlace : ScrollPosSnapshot {
    int mDispMode = 2;  // a PlayerDetailShield::DisplayMode: MixMode
};

namespace PlayerList {

using Storage = Ref<HttpRequest::Team::SSvTeamPlayerStorageInfo>;
bool IsStorage(int listType);
String StorageName(const Storage& storage);  // that of a storage has an icon in front, that of the squad none

struct Builder : Page<"PlayerList"> {
    int mListType = 0;               // a PLAYER_DATA_IS_UNAVAILABLE_TYPE: 0 the squad, 2 to 4 the storages; 1 has no list
    bool flg_StarChallenge = false;  // shows the players for the star challenge

    // What the user finds again when he comes back from a player. Whoever has changed players meanwhile sets mModel to none, so
    // that they are loaded anew.
    Ref<PlayerListModel> mModel;
    Ref<PlayersPlace> mPlace = New<PlayersPlace>();
    bool mIsLookingAtPlayer = false;
    Storage mMoveStorage;  // the storage to which the user is moving players; none when he isn't
    PlayerDetails mMovePlayers = PlayerDetails(0);
};

// The user chooses one of the lists, and can change its name.
namespace StorageSelect {
struct Builder : Overlay<"PlayerList.StorageSelect"> {
    bool mIsMove = false;  // the user chooses where players go, and not which list he looks at
    int mCurrentType = 0;  // the list that is open, as PlayerList's mListType
    Array<Storage> mList;
    Callback<const Storage&> mOnClickCell, mOnEditStorageName;
};
}  // namespace StorageSelect

namespace MoveConfirm {
struct Builder : Overlay<"PlayerList.MoveConfirm"> {
    PlayerDetails mPlayerList;
    bool mIsAll = false;  // these are all who can be moved
    Storage mFromListInfo, mToListInfo;
    Callback<> mOkBtnClick, mCancelBtnClick;
};
}  // namespace MoveConfirm

}  // namespace PlayerList

// Sells players or gear.
namespace SellConfirm {
enum SellType { Player, PlayerAll, Accessory };  // chosen players, all in the list who can be sold, gear
struct Builder : Overlay<"SellConfirm"> {
    PlayerDetails mPlayerList;
    Array<Ref<ClWearData>> WearList;              // gear that is sold instead of players
    Array<Ref<HttpRequest::SSvPrize>> mItemList;  // what the user owns, to which the proceeds are added
    int mStorage_type = 0;                        // the list that the players are in, as PlayerList's mListType
    bool mHasUnsalableSSR = false;                // players with five stars can't be sold this way, and have been left out
    SellType mSellType = Player;
    bool mIsRorizirodi = false;  // whether it is about a player made from a photo
    // Called with the server's reply, to show the user a message. The window closes below that message.
    Callback<const Ref<wire::Record>&> mOnSold;
};
}  // namespace SellConfirm

// What a player's parameters are made of.
namespace PlayerDetail::Parameter {
struct Builder : Overlay<"PlayerDetail.Parameter"> {
    PlayerRef mDetail;
};
}  // namespace PlayerDetail::Parameter

// When a player's play style bursts, and how much that brings.
namespace PlayerDetailAbilityBurst {
struct Builder : Overlay<"PlayerDetailAbilityBurst"> {
    PlayerRef mDetail;
};
}  // namespace PlayerDetailAbilityBurst

// All about one player, on three pages.
namespace PlayerDetailTop {
struct Builder : Page<"PlayerDetailTop"> {
    PlayerRef mDetail;
    Ref<UniformSetting> mUniformSetting;  // the kit that he wears; none is the default one
    bool mOwnPlayer = true;
    bool mOldLockFlg = false;  // the server still has the opposite of f_lock: the user changed it, and then opened the zoom
    Callback<const PlayerRef&> mOwnPlayerDetailKeyLockCb;  // called when he has been locked or freed
};
// Shows a card that no club owns, such as one in a shop.
struct DetailDisplayBuilder : Builder {
    Ref<HttpRequest::SSvPlayerDetailDisplay> mDetailDisp;
    bool mIsShowSalary = true;
};
}  // namespace PlayerDetailTop

// A player as large as the screen, from all sides.
namespace PlayerZoom {
struct Builder : Page<"PlayerZoom"> {
    PlayerRef mDetail;
    Ref<Base::Sim3D::MdlSetting> mMdlSetting;
    Ref<engine::Texture> mRorizIrodiPlayerTex;  // the face of one who was made from a photo
    Callback<> mCloseCb;
};
}  // namespace PlayerZoom

// Makes a player better at all that he can do: what comes of it, what it costs, and the result. The caller hears of a change
// by the model's observers.
namespace Rely {
namespace AbilityCheck {
struct Builder : Overlay<"Rely.AbilityCheck"> {
    Ref<AthleteDevModel> mModel;
    bool mUseCustomSetting = false;  // the user says up to which level
};
}  // namespace AbilityCheck
namespace ResourceCheck {
struct Builder : Overlay<"Rely.ResourceCheck"> {
    Ref<AthleteDevModel> mModel;
    int mEnhanceType = 0;    // 0 the usual offer, 1 up to a level, 2 the same with limit breaks
    int mSpecificLevel = 0;  // that level
    Callback<> mClosed;      // called when the user goes back, to close the window below as well
};
}  // namespace ResourceCheck
namespace Result {
struct Builder : Overlay<"Rely.Result"> {
    PlayerRef mAfterDetail;
    Ref<UniformSetting> mUniformSetting;
};
}  // namespace Result
}  // namespace Rely

// A player is presented, in a skit.
namespace PickupPlayer {
struct Builder : Overlay<"PickupPlayer"> {
    Ref<HttpRequest::SSvSkitRoll> mSkitRoll;
    Ref<HttpRequest::SSvTeamEditDispUniform> mUniform;
    Ref<HttpRequest::SSvSkitPickupPlayer> mPickupPlayer;
    Callback<> mClosedCb;
};
}  // namespace PickupPlayer

}  // namespace Palvo::Scenes
