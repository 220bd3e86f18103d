#pragma once

#include "engine/ui.h"
#include "model/open/Pvp.h"
#include "scenes/organization/DeckInfo.h"
#include "widgets/CountDownTimer.h"
#include "widgets/Postit.h"

class BadgeObj;

// What the screens of private rooms share.
namespace Palvo::Scenes::RoomMatch {

using HttpRequest::Tournament::SSvPrivateTournament;

String GetBattleTypeName(int members);  // what is played in a room of this size: a tournament of 4, 8 or 16, or one match
Ref<PvPMatchTop::Builder> MatchOf(const SSvPrivateTournament& room, int round, int matchIdx);  // opens the match, to be watched

// The size of a room. A tap may tell what it means.
struct RoomIcon : RawImage {
    void Set(int members, bool isTouchable);
};

// A room in a list.
struct RoomCell : Component, OwnLook {
    ELEMENT(RoomIcon, mIconPi);
    ELEMENT(Label, mRoomTxt);
    ELEMENT(Image, mPassLockGo);
    ELEMENT(Postit, mStateLblTxt);  // says that the user has joined the room, or created it
    ELEMENT(BadgeObj, mBadgePi);
    ELEMENT(Label, mParticipantValTxt);
    ELEMENT(Shared::CountDownTimer, mTimeValTxt);
    ELEMENT(Label, mLimitValTxt);
    ELEMENT(Label, mClubTxt);
    ELEMENT(Label, mIdTxt);
    void Dress() override;
    void Show(const SSvPrivateTournament& room, const Callback<>& onClick = {});
    void OnPointerClick(PointerEvent& event) override;

private:
    Callback<> mOnClick;
};

// The deck that will play in a room, and the way to choose it.
struct DeckRegistrationView : Component {
    ELEMENT(Label, mLblTxt, heading, span(.62f));
    ELEMENT(Button, mSelectBtnPi, span(.36f));
    ELEMENT(Label, mUnselectTxt);
    ELEMENT(Organization::DeckInfo, mDeckInfo);
    ELEMENT(Label, mDeckInfoTxt, text("room_match_create_deck_bottom_info"), note);

    struct Keys {
        const char *title, *select, *unselected;
    };
    void Show(const Keys& keys, const Ref<Organization::DeckSelectionData>& deck, int64_t roomId);
};

Ref<Organization::DeckSelectionData> PresetDeck();  // holds the deck that is proposed for a room, if there is one

}  // namespace Palvo::Scenes::RoomMatch
