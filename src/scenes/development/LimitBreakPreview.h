#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/open/Players.h"
#include "widgets/Icons.h"
#include "widgets/ItemIcon.h"
#include "widgets/Marks.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/Tag.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::LimitBreak {

// A player with a star for each limit break that he can have.
class SkillPlayerPanel : public Component, public OwnLook {
public:
    void SetPlayer(const PlayerRef& player, const Array<int64_t>& rentalList);
    void LimPanelSet(const PlayerRef& player, int addedLevels);  // the levels that he would gain blink
    void UsePlayerPanelSet(const PlayerRef& material);  // for a player who is used up: without limit breaks he has no stars
    void Dress() override;

protected:
    ELEMENT(PlayerDetailShield, mShield);
    ELEMENT(Shared::PositionsDiagram, mPosDiagram);
    ELEMENT(PlayStyleIcon, mPlayStyleIcon);
    ELEMENT(Label, mSkillName);  // the name of his play style
    ELEMENT(Node, mLimBreakIcon);
    ELEMENT(Label, mLimText, text("limitbreak_confirm_limtext"));
    ELEMENT(Shared::AwakeStarList, mStars);
    ELEMENT(Label, mLimStarText, text("limitbreak_confirm_nyoro"));  // a dash, in place of stars
    ELEMENT(Tag, mLimBreakBalloon);
};

class SkillItemPanel : public Component, public OwnLook {
public:
    void ChangeItem(const Ref<HttpRequest::SSvPrize>& item);
    void Dress() override;

protected:
    ELEMENT(ItemIcon, mItemPi);
    ELEMENT(Label, mItemName);
    ELEMENT(Label, mDescription);
};

// Who breaks his limit, and beside him what is used up for it.
class LimitBreakPreview : public Component, public OwnLook {
public:
    void Init(const PlayerRef& player, const Array<int64_t>& rentalList);
    void ShowNothing(const char* messageKey);
    void ShowPlayer(const PlayerRef& material, int addedLevels);
    void ShowItem(const Ref<HttpRequest::SSvPrize>& item);
    void Dress() override;

protected:
    ELEMENT(SkillPlayerPanel, mDestinationPanel);  // the player who breaks his limit
    ELEMENT(Label, mArrow, say("◀"));
    ELEMENT(SkillPlayerPanel, mInheritorPanel);  // the player who is used up for it
    ELEMENT(SkillItemPanel, mItemPanel);
    ELEMENT(Label, mMsgNoPlayer);

private:
    void ShowOnly(const engine::ElementBase& shown, int addedLevels);

    PlayerRef mUsePlayer;  // who breaks his limit, and not who is used up
    Array<int64_t> mRentalList;
};

}  // namespace Palvo::Scenes::LimitBreak
