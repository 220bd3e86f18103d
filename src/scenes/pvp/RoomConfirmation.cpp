// Entering another user's room. A place is reserved there while the screen is open.
#include "api/ResCode.h"
#include "api/Tournament.h"
#include "model/Context2.h"
#include "model/open/Dialog.h"
#include "model/squad/DeckSelectionData.h"
#include "scenes/pvp/RoomCell.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::RoomMatch::Confirmation {
namespace {

using namespace HttpRequest::Tournament;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("room_match_confirmation_title"));
    ELEMENT(Node, mRoomArea);
    ELEMENT(Label, mRoomCaptionTxt, text("room_match_confirmation_room_title"), heading, in(mRoomArea));
    ELEMENT(RoomCell, mRoomCell, in(mRoomArea));
    ELEMENT(Node, mKeyArea);
    ELEMENT(Label, mKeyLblTxt, text("room_match_confirmation_key_title"), in(mKeyArea));
    ELEMENT(Label, mKeyTxt, in(mKeyArea));
    ELEMENT(DeckRegistrationView, mDeckRegistration);
    ELEMENT(Node, mTicketArea);
    ELEMENT(Label, mTicketTitleTxt, text("room_match_confirmation_ticket_title"), in(mTicketArea));
    ELEMENT(Label, mTicketLblTxt, text("room_match_confirmation_ticket_text"), in(mTicketArea));
    ELEMENT(Label, mTicketNumTxt, in(mTicketArea));
    ELEMENT(Label, mTicketCautionTxt, text("room_match_confirmation_ticket_warning_text"), note, in(mTicketArea));
    ELEMENT(Button, mConfirmBtn, text("room_match_confirmation_confirm_btn"), filled);

    Callback<> mOnViewStart;  // called once, as soon as the view has come in
    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        // Taken out before it is called, so a view that comes in a second time can't start another
        // reservation.
        auto started = std::exchange(mOnViewStart, {});
        started();
    }
};

// mIsReserved tells whether the server holds a place for the user, and so what leaving has to do.
// A good reservation sets it; a finished entry, a deleted room or the start of a cancellation
// clears it. It lives in the builder with the deck and the key, and so outlasts a visit to the
// page for choosing a deck.
class Scene : public Screen<Builder, View> {
    int64_t roomId() const { return mBuilder->mTournament->room_id; }

    void Show() override {
        // Whoever comes back from choosing his deck has a place in the room already.
        if (!mBuilder->mDeckSelectionData) {
            // From here on the builder has a deck object, even if it holds no deck. That object
            // marks the first visit as done, and the code below relies on it.
            mBuilder->mDeckSelectionData = PresetDeck();
            mView->mOnViewStart = bind(this, &Scene::OnViewStart);
        }
        mView->mRoomCell->Show(*mBuilder->mTournament);
        mView->mKeyArea->SetActive(mBuilder->mTournament->is_set_pass != 0);
        // Empty on the first visit, until ReserveWith() fills it; after a visit to the decks it
        // shows the key that was typed before.
        mView->mKeyTxt->SetText(mBuilder->mKeyCode);
        mView->mDeckRegistration->Show({"room_match_confirmation_regist_team_title", "room_match_confirmation_select_team_btn",
                                           "room_match_confirmation_deck_regist_text"},
            mBuilder->mDeckSelectionData, roomId());
        mView->mTicketNumTxt->SetText("-1");  // every entry takes one ticket
        // Without a deck this button looks switched off, but a tap tells what is missing.
        mView->mConfirmBtn->FakeInteractable(bool(mBuilder->mDeckSelectionData->mData));
        mView->mConfirmBtn->onClick = bind(this, &Scene::OnClickOkBtn);
    }

    // ---- The reservation

    void OnViewStart() {
        // Resuming comes first because it needs no key: even for a locked room the user isn't
        // asked again.
        if (mBuilder->mResume) return Reserve(PrivateTournamentEntryReserveResumeRequest::Create(roomId()));
        if (!mBuilder->mTournament->is_set_pass) return ReserveWith("");
        auto input = New<RoomKeyInput::Builder>();
        input->mOnOK = bind(this, &Scene::ReserveWith);
        // Without a key there is no reservation, so giving up the input also leaves this screen,
        // with nothing to cancel.
        input->mOnCancel = bind(this, &Scene::Close);
        input->AddScene();
    }

    // Reached with an empty key for an open room, or with what was typed for a locked one.
    void ReserveWith(const String& key) {
        mBuilder->mKeyCode = key;
        mView->mKeyTxt->SetText(key);
        Reserve(PrivateTournamentEntryReserveRequest::Create(roomId(), key));
    }

    // Both kinds of reservation end alike: success sets the flag, and a refusal sends the user
    // back to a fresh list.
    void Reserve(const Ref<RORUR::Http::Request>& request) {
        AddIndependentJob(
            request, [this] { mBuilder->mIsReserved = true; }, {.onLogicError = [this](int) { LeaveForNewList(); }});
    }

    void LeaveForNewList() {
        // The list is told to refresh before the way back begins. Close() may still have to cancel
        // a reservation first.
        mBuilder->mRoomTopReflesh();
        Close();
    }

    // With a place reserved, the first call clears the flag and sends the cancellation; its answer
    // calls Close(), which comes back here, finds the flag false and leaves. If the flag were
    // still set then, each answer would send another cancellation. A refused cancellation leaves
    // as well, after a refresh of the list.
    void OnBack2PreviousScene() override {
        if (!mBuilder->mIsReserved) return Screen::OnBack2PreviousScene();
        mBuilder->mIsReserved = false;  // Close() calls this function again, which then leaves
        AddIndependentJob(PrivateTournamentEntryReserveCancelRequest::Create(roomId()), [this] { Close(); },
            {.onLogicError = [this](int) { LeaveForNewList(); }});
    }

    // ---- The entry

    void OnClickOkBtn() {
        if (!mBuilder->mDeckSelectionData->mData)
            return Tell("room_match_confirmation_unregist_dialog_title", "room_match_confirmation_unregist_dialog_text");

        // Three ways out: a deck that is too strong or too weak keeps screen and reservation, a
        // deleted room leaves without cancelling, and any other refusal leaves with the flag still
        // set, so that Close() cancels the place first.
        auto refused = [this](int code) {
            if (code == ResCode::PTOURNAMENT_ENTRY_TEAM_POWER_OVER || code == ResCode::PTOURNAMENT_ENTRY_TEAM_POWER_UNDER)
                return;  // the user may choose another deck

            // With the room, the reservation is gone: there is nothing to cancel on the way out.
            if (code == ResCode::PRIVATE_TOURNAMENT_ENTRY_ROOM_DELETED) mBuilder->mIsReserved = false;
            LeaveForNewList();
        };

        AddIndependentJob(PrivateTournamentEntryRequest::Create(roomId()),
            [this](auto reply) {
                // The entry has used up the reservation. If this stayed true, closing the dialog
                // below would send a cancellation on the way out.
                mBuilder->mIsReserved = false;
                // The stored preset is replaced only if the answer brings one.
                if (reply->preset_info) Context2::PresetInfo = reply->preset_info;
                Tell("room_match_confirmation_complete_dialog_title", "room_match_confirmation_complete_dialog_text",
                    bind(this, &Scene::LeaveForNewList));
            },
            {.onLogicError = refused});
    }

    // Without `closed` the user just stays on the screen, as when no deck has been chosen.
    static void Tell(const char* title, const char* text, const Dialog::Closed& closed = {}) {
        Dialog::ArgumentType19(T(title), T(text), closed)->AddScene();
    }
};

SCREEN("Prefabs/RoomMatch/roommatch_room_confirmation", .top = Header::RoomMatch, .footer = false, .menu = false)

}  // namespace

namespace RoomKeyInput {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("room_match_room_key_input_title"));
    ELEMENT(Label, mMessageTxt, text("room_match_room_key_input_msg"));
    ELEMENT(InputField, mKeyInput, text("room_match_room_key_input_placeholder"));
    ELEMENT(Button, mOkBtn, text("common_ok"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        // Waits for the end of the animation, so the field takes the focus when the window is in
        // place.
        mKeyInput->Focus();
    }
};

// Answers through one of two callbacks. OK calls CloseWith() directly and so passes by
// OnBack2PreviousScene(), which would report a cancellation.
class Scene : public Screen<Builder, View> {
    void Show() override {
        // The field starts empty, so OK starts switched off; clearing the field again switches it
        // off again.
        mView->mOkBtn->SetInteractable(false);
        mView->mKeyInput->onValueChanged =
            bind(this, [this](const String& key) { mView->mOkBtn->SetInteractable(!key.empty()); });
        mView->mOkBtn->onClick = bind(this, &Scene::OnClickOk);
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }

    void OnClickOk() {
        // Copies the callback and the key now, so that passing them on needs neither this scene
        // nor its input field.
        Callback<> passOn = unbound([onOk = mBuilder->mOnOK, key = mView->mKeyInput->text()] { onOk(key); });
        CloseWith(kNoResult, passOn);
    }

    // Both the cancel button and the back key end here.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mOnCancel); }
};

SCREEN("Prefabs/RoomMatch/win_roommatch_roomkey_input")

}  // namespace
}  // namespace RoomKeyInput
}  // namespace Palvo::Scenes::RoomMatch::Confirmation
