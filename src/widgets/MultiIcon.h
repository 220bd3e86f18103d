#pragma once

#include "engine/Callback.h"
#include "engine/Node.h"
#include "engine/ui/Visual.h"

namespace Palvo {
class ClWearData;
}
namespace Palvo::HttpRequest {
struct SSvHeadcoach;
struct SSvPlayerDetailDisplay;
struct SSvPrize;
struct SSvPrizeDialogCell;
struct SSvTeamEditDispUniform;
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::Shared {

// Any prize: players, coaches and gear on their cards, all else as an item. What opens the detail is a long press on a card, but
// a tap on an item.
class MultiIcon2 : public engine::Visual {
public:
    struct Argument {
        Ref<HttpRequest::SSvPrize> mPrize;
        Ref<HttpRequest::SSvPlayerDetailDisplay> mPlayer;  // the player, if the prize is one
        Ref<HttpRequest::SSvHeadcoach> mManager;           // the coach, if the prize is one; without him, the master data tells
        Ref<ClWearData> mWearData;  // the piece of gear, if the prize is one; without it, the master data tells
        bool mIsHideNum = false, mIsTouchable = true;
        int mSetLayer = 0;              // the sorting order of the window with an item's detail, as in ItemIcon
        bool mIsWearTapDetail = false;  // whether a tap on gear opens its detail too
        int mDispMode = 2;              // what the card of a player shows: PlayerDetailShield::MixMode
        // The kit that a player wears, also in his detail. None is the default kit.
        Ref<HttpRequest::SSvTeamEditDispUniform> mUniform;
    };
    void SetUp(const Argument& shown);
    void SetUp(const Ref<HttpRequest::SSvPrize>& prize) { SetUp(Argument{prize}); }
    void SetUp(const Ref<HttpRequest::SSvPrizeDialogCell>& cell, const Ref<ClWearData>& wear = {});
    // Sets what a tap and a long press do. Without a callback, the card or item does what it does by itself.
    void SetClickEvent(const Callback<>& onClick, const Callback<>& onLongPress = {});
    float arrivedShare() const;  // how far its picture has faded in: 0 while that is loading

    bool Framed() const override { return true; }
    bool Arranges() const override { return true; }
    void Arrange() override;
    engine::Extent Width() const override { return {.min = 60, .preferred = 130}; }
    engine::Extent Height(float width) const override;

private:
    template <class Icon>
    Icon& ShowOnly();
    Handle<Node> mShown;
};

}  // namespace Palvo::Scenes::Shared
