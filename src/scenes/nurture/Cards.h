#pragma once

#include "api/EventNurture.h"
#include "engine/ui.h"
#include "widgets/Emblem.h"
#include "widgets/Icons.h"
#include "widgets/ItemIcon.h"

namespace Palvo::HttpRequest::Common {
struct SSvNurtureCellInfoBase;
}

namespace Palvo::Scenes::StarChallenge {

// A card of the board. It is always laid out in the same size; whoever places it scales its node.
class CardDetail : public engine::Visual, public OwnLook {
public:
    using Cell = HttpRequest::EventNurture::SSvEventNurtureMapCell;
    static constexpr Vec2 kSize = {180, 240};

    void DetailSet(const Cell& cell, const String& cost);
    // Shows any card of this kind; without a kind, it lies face down.
    void SetCardImage(const Ref<HttpRequest::Common::SSvNurtureCellInfoBase>& kind);
    void SetButton(const Callback<>& click);
    void SetChoosing(bool isChosen) { mCardImage->SetCursor(isChosen); }
    void SetHideCover(bool isCovered) { mCover->SetActive(isCovered); }  // true lays the cover over the card
    void SetBalloon(const Ref<HttpRequest::SSvPrize>& prize);            // shows a prize over the card; none hides it
    void Dress() override;

    // Fades in as a whole, with its picture.
    float alpha() const override;

protected:
    ELEMENT(Palvo::Common::UI::Icon, mCardImage);
    ELEMENT(Label, mEventText);
    ELEMENT(Label, mAPText);
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(TacticIcon, mTactics);
    ELEMENT(Image, mCover, decoration);
    ELEMENT(ItemIcon, mBalloonItem);

private:
    void showOpponent(int emblem, int tactics);
};

// A small card in a row or a column.
class CardPicture : public Component, public OwnLook {
public:
    ELEMENT(CardDetail, mCard);
    void Dress() override;
};

// The rows of cards, which fan out from today's three. The first tap on one of these shows where it leads, the second plays it.
class CardMain : public engine::Visual, public OwnLook {
public:
    using Cell = Ref<CardDetail::Cell>;   // what a card shows
    Callback<const Cell&> mBtnCardEvent;  // called when the user plays a card

    void Init(const HttpRequest::EventNurture::EventNurtureMapViewResponse& board);
    void CardClick(int index);
    bool IsSelected(int index) const { return index == mSelected; }
    void SetTapBlock(bool isBlocked) { mTapBlock = isBlocked; }
    void HideBalloons();
    Routine MoveCardAnime();  // takes the chosen card, and lets those come forward that it leads to
    void Dress() override;
    void Draw(engine::DrawList& list) const override;

protected:
    ELEMENT(Template<CardDetail>, mCardDetailBase);

private:
    void SetChoosingObj();  // raises the chosen card, and covers all that it doesn't lead to
    // Each card leads to three of the next row: the one with its own number, and the two after that.
    bool isReachable(int row, int index) const { return index >= mSelected && index <= mSelected + 2 * row; }
    // Whether a card of today can't be played: the server forbids it, or it is a match for which there are too few players.
    bool isClosed(int index) const { return mFront[index]->enable_move == 0 || mFront[index]->disable_match == 1; }

    Array<Cell> mFront;                          // today's cards
    Array<Array<Handle<CardDetail>>> mCardList;  // all rows, from today's on
    int mSelected = -1;                          // which of today's cards is chosen
    bool mTapBlock = false;
};

}  // namespace Palvo::Scenes::StarChallenge
