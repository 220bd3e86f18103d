// Asks whether these players shall move to another list.
#include "model/open/Players.h"

#include "api/Player.h"
#include "api/Team.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::PlayerList::MoveConfirm {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mConfirmTitleTxt, text("storage_confirm_title"));
    ELEMENT(CellParts2Steps, mFromList, top);
    ELEMENT(CellParts2Steps, mToList, top);
    ELEMENT(List<PlayerDetailShield>, mScrollRect, columns(4));
    ELEMENT(Label, mSelsctPlayerWarningTxt, text("storage_confirm_all_warning"));
    ELEMENT(Label, mRemoveCautionTxt, text("storage_confirm_remove_warning"));
    ELEMENT(Button, mOkBtn, text("common_ok"));
    ELEMENT(Button, mNoBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        int count = mBuilder->mPlayerList.size();
        // The same count leaves one list and joins the other. Its sign also tells Tell() which of
        // the two lists it describes.
        Tell(*mView->mFromList, mBuilder->mFromListInfo, -count);
        Tell(*mView->mToList, mBuilder->mToListInfo, count);
        mView->mScrollRect.Show(mBuilder->mPlayerList,
            [](PlayerDetailShield& card, HttpRequest::SSvPlayerDetail& player) { card.PopulateData(Ref(&player)); });
        // This warning shows only when the builder says that all players are chosen.
        mView->mSelsctPlayerWarningTxt->SetActive(mBuilder->mIsAll);
        // Both buttons close the window with the same result, so the answer lies only in which of
        // the builder's callbacks is passed on.
        mView->mOkBtn->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mOkBtnClick); });
        mView->mNoBtn->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mCancelBtnClick); });
    }

    // Says how many players the storage will hold.
    static void Tell(CellParts2Steps& line, const Storage& storage, int change) {
        line.PutOnDark();
        // The number after the move, worked out for display only; the storage itself stays as it
        // is.
        int count = storage->cur_num + change;
        constexpr const char* kLeaving = "#FFFFFFFF";  // white: the list that they leave
        constexpr const char* kHasRoom = "#0DD0E7FF";  // light blue
        constexpr const char* kFull = "#FF0000FF";     // red
        // The sign is looked at first, so the list that they leave is white however full it is.
        // For the other, reaching the maximum already counts as full: with 27 of 30, adding 2
        // gives 29 in light blue, adding 3 gives 30 in red. With no players both changes are 0,
        // and both lists are coloured by their room.
        const char* color = change < 0 ? kLeaving : count < storage->max_num ? kHasRoom : kFull;
        // The inner text colours the count alone; the outer one sets the maximum beside it.
        line.UpdateView(StorageName(storage),
            T("player_list_storage_num", T("player_list_storage_num_color", color, count), storage->max_num));
    }
};

SCREEN("Prefabs/HumanResources/win_waiting_place_move_confirmation")

}  // namespace
}  // namespace Palvo::Scenes::PlayerList::MoveConfirm
