#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"
#include "model/open/ScrollPosSnapshot.h"

namespace Palvo {
class ClWearData;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
}
namespace Palvo::HttpRequest::Common {
struct SSvPlayerSkillBase;
}
namespace wire {
class Record;
}

// Gear that players wear.
namespace Palvo::Scenes::Wear {

using Wears = Array<Ref<ClWearData>>;
using Wearer = Ref<HttpRequest::SSvPlayerDetail>;

namespace List {
struct Builder : Page<"Wear.List"> {
    int mInitTab = 0;  // the tab of a part of the body: 0 wrist, 1 head, 2 foot
    Ref<ScrollPosSnapshot> mInitScrollPos = New<ScrollPosSnapshot>();
};
}  // namespace List

// What one player wears.
namespace Equip {
struct Builder : Page<"Wear.Equip"> {
    Wearer mPlayerDetail;
    int mPartId = -1;                             // here parts count from 1: wrist, head, foot; -1 opens the wrist, too
    Callback<const Wearer&> mPlayerDetailUpCb;    // called when the player wears something else
    Callback<const Wearer&> mUpdateDetailListCb;  // called with the player who has lost a wear to him
};
}  // namespace Equip

namespace Detail {
struct Builder : Overlay<"Wear.Detail"> {
    Ref<ClWearData> mWearData;
};
}  // namespace Detail

// A skill or an ability that a whole set gives, and which of its wears the user has.
namespace SetEffect {
struct Builder : Overlay<"Wear.SetEffect"> {
    Ref<ClWearData> mWearData;
    int mSelectEffectIndex = 0;                               // which ability of the set it is
    Ref<HttpRequest::Common::SSvPlayerSkillBase> mSkillBase;  // a skill that is explained instead of the ability
};
}  // namespace SetEffect

// Makes a piece of gear better, for which others of its kind are used up.
namespace Improve {
struct Builder : Page<"Wear.Improve"> {
    int64_t mTargetWearUid = -1;
    Wearer mPlayerDetail;                       // the player from whose gear the user has come, or none
    Callback<const Wearer&> mPlayerDetailUpCb;  // called when he wears the improved piece
};
namespace Confirm {
struct Builder : Overlay<"Wear.Improve.Confirm"> {
    Ref<ClWearData> mTargetWearData;
    Wears mMaterialWearDatas;
    Callback<> mExecBtnCb;  // called once the window has closed
};
}  // namespace Confirm
namespace Warning {
struct Builder : Overlay<"Wear.Improve.Warning"> {
    Ref<ClWearData> mTargetWearData;  // the wear that is about to be used up
    Callback<> mConfirmBtnCb;
};
}  // namespace Warning
namespace Result {
struct Builder : Overlay<"Wear.Improve.Result"> {
    Ref<ClWearData> mOldWearData, mWearData;
    Callback<> mCloseBtnCb;
};
}  // namespace Result
}  // namespace Improve

// Shows the wears that a match has brought.
namespace GetConfirm {
struct Builder : Overlay<"Wear.GetConfirm"> {
    // As replies bring them: for each part of the body its wears, and of each wear four numbers, which ClWearData reads.
    Array<Array<Array<int64_t>>> mWears;
    bool isSendPresentbox = false;  // there was no room for them: they are in the present box
    Callback<> skipCb;              // called once the window has closed
};
}  // namespace GetConfirm

// Asks before gear is taken off, and takes it off.
namespace RemoveConfirm {
enum class RemoveType { Single, PlayerAll, ListAll };
struct Builder : Overlay<"Wear.RemoveConfirm"> {
    RemoveType mType = RemoveType::Single;
    Wears mWearDataList;
    Wearer mPlayerDetail;  // none for ListAll
    // Called with the server's reply. With ListAll, the window stays open until then; otherwise it has closed before.
    Callback<const Ref<wire::Record>&> mRemoveCb;
};
}  // namespace RemoveConfirm

}  // namespace Palvo::Scenes::Wear
