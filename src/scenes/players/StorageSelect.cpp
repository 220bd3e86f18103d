// The lists that players are kept in: one is chosen, to be shown or to move players to, and can be renamed.
#include "model/open/Players.h"

#include "api/GameDef.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::PlayerList::StorageSelect {
namespace {

using namespace HttpRequest::Team;

constexpr int kWidestName = 16;  // an InputField::widthLimit

// The type of players who aren't available. Their list isn't offered.
constexpr int kUnavailable = PALVO::Server::Define::GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_UNAVAILABLE;

// A row serves both kinds of list: a storage shows its icon, an editable name and the pencil, the
// team only a fixed label. Fill decides which.
struct StorageCell : Component, OwnLook {
    ELEMENT(Image, mStorageImg);
    ELEMENT(Label, mNameTxt);         // the name of the team, which can't be changed
    ELEMENT(InputField, mNameInput);  // the name of a storage
    ELEMENT(Button, mEditNameBtn);
    ELEMENT(Label, mNumTitleTxt, text("storage_count_label"));
    ELEMENT(Label, mNumValueTxt);
    ELEMENT(Button, mCellBtn);
    void Dress() override;

    // The field and the pencil are never usable together: opening one locks the other. The field
    // is unlocked before it gets the focus.
    void EditName(bool isEdited) {
        mNameInput->SetInteractable(isEdited);
        mEditNameBtn->SetInteractable(!isEdited);
        if (isEdited) mNameInput->Focus();
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mMessageTitleTxt);
    ELEMENT(List<StorageCell>, mList, tall(600));
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

// Each row leads to one of two ends: its button chooses the list and closes the window, while the
// pencil starts a renaming that leaves the window open.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mMessageTitleTxt->SetText(T(mBuilder->mIsMove ? "storage_move_title" : "storage_select_title"));
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        mView->mList.Show(mBuilder->mList.where([](auto& storage) { return storage->available_type != kUnavailable; }),
            bind(this, &Scene::Fill));
    }

    // Sets up the whole row, whichever kind it is: the icon, field and pencil are switched
    // opposite to the label, so exactly one form of the name is visible.
    void Fill(StorageCell& cell, SSvTeamPlayerStorageInfo& one) {
        // The callbacks below outlast this call, so they capture this handle and not the reference
        // `one`.
        Storage storage = &one;
        bool isCurrent = storage->available_type == mBuilder->mCurrentType;
        bool isStorage = IsStorage(storage->available_type);

        cell.mStorageImg->SetActive(isStorage);
        cell.mNameTxt->SetActive(!isStorage);
        cell.mNameTxt->SetText(storage->name);
        cell.mNameInput->SetActive(isStorage);
        cell.mNameInput->SetColors({.disabled = palette::kWhite});  // the name is easy to read also while it can't be changed
        cell.mNameInput->opener = cell.mEditNameBtn.get();
        cell.mNameInput->widthLimit = kWidestName;
        cell.mNameInput->SetText(storage->name);
        // A row starts locked. Only the pencil opens its name for typing.
        cell.EditName(false);
        cell.mEditNameBtn->SetActive(isStorage);
        cell.mEditNameBtn->onClick = bind(&cell, [row = &cell] { row->EditName(true); });
        // Typing also ends when the window closes. By then this callback is dead, and the name isn't sent.
        cell.mNameInput->onEndEdit = bind(this, [this, storage, row = &cell](const String& name) {
            // The row is locked again before the name is looked at, so this happens whether or not
            // the name is then sent.
            row->EditName(false);
            Rename(storage, name);
        });

        cell.mNumValueTxt->SetText(T("storage_count_num", storage->cur_num, storage->max_num));
        // Two flags give four captions: when moving players, the list they are in reads
        // storage_move_current and the others storage_move_list.
        cell.mCellBtn->SetText(mBuilder->mIsMove ? T(isCurrent ? "storage_move_current" : "storage_move_list")
                                                 : T(isCurrent ? "storage_select_current" : "storage_select_list"));
        cell.mCellBtn->SetCurrent(isCurrent);
        cell.mCellBtn->onClick = bind(this, [this, storage] { Choose(storage); });
    }

    // The callback is handed to CloseWith, to go with the closing. It holds its own copies of
    // onChosen and the storage and doesn't use the scene, which is on its way out by then.
    void Choose(const Storage& storage) {
        CloseWith(kNoResult, unbound([onChosen = mBuilder->mOnClickCell, storage] { onChosen(storage); }));
    }

    // The new name is written to the storage only once the server has accepted it. After a logic
    // error the old one is still there, and the refresh brings it back into the row.
    void Rename(const Storage& storage, const String& name) {
        // An empty or unchanged name costs no request. The refresh replaces what was typed with
        // the stored name.
        if (name.empty() || name == storage->name) return mView->mList->Refresh();
        AddIndependentJob(TeamPlayerStorageNameSetRequest::Create(storage->available_type, name),
            [this, storage, name] {
                // Must come before the refresh and the callback, since both are meant to work with
                // the new name.
                storage->name = name;
                mView->mList->Refresh();
                mBuilder->mOnEditStorageName(storage);
                QuickDialog(T("storage_edit_name_result"));
            },
            {.onLogicError = [this](int) { mView->mList->Refresh(); }});
    }
};

// ---- Looks

void StorageCell::Dress() {
    using namespace engine::kit;
    // The row holds two parts: a column of words that grows, and the button at a fixed width. The
    // column has two lines, the name above and the count below.
    row(plate(node(), kPanel), {.left = 16, .right = 14, .y = 12}, 14);
    Node& words = column(box(node()), {}, 4, kLeft);
    words.SetSiblingIndex(0);  // left of mCellBtn, which lies in the row already
    room(words, {.width = 300, .growX = 1});

    Node& name = put(row(box(words), {}, 10, kLeft), mStorageImg, mNameTxt, mNameInput, mEditNameBtn);
    room(name, {.height = 64, .growX = 1});
    paint(*mStorageImg.node(), kNothing, {.icon = "archive", .iconShare = .9f, .iconColor = kFaint});
    sized(mStorageImg, 36, 36);
    say(mNameTxt, 28, kInk, kLeft);
    // The label and the field get the same measures, so a name takes up the same room in either
    // form.
    for (Node* shown : {mNameTxt.node(), mNameInput.node()}) room(*shown, {.width = 180, .height = 64, .growX = 1});
    face(mEditNameBtn, "pencil", 56);

    Node& count = put(row(box(words), {}, 10, kLeft), mNumTitleTxt, mNumValueTxt);
    room(count, {.height = 36, .growX = 1});
    say(mNumTitleTxt, 22, kFaint, kLeft, kRegular);
    say(mNumValueTxt, 24, kInk, kLeft);
    sized(mCellBtn, 180, 72);
}

SCREEN("Prefabs/HumanResources/win_waiting_place_select")

}  // namespace
}  // namespace Palvo::Scenes::PlayerList::StorageSelect
