// The lists that players are kept in: one is chosen, to be shown or to move players to, and can be renamed.
#include "model/open/Players.h"

#include "api/GameDef.h"
#include "api/Team.h"
#include "shell/scene/Screen.h"
#include "ui/Words.h"

namespace Palvo::Scenes::PlayerList::StorageSelect {
namespace {

using namespace HttpRequest::Team;

constexpr int kMostWidth = 16;  // of a name; wide letters count twice
constexpr int kUnavailable = PALVO::Server::Define::GameDef::PLAYER_DATA_IS_UNAVAILABLE_TYPE_UNAVAILABLE;

struct StorageCell : Component {
    ELEMENT(Label, mNameTxt, span(.45f));
    ELEMENT(InputField, mNameInput, span(.45f));
    ELEMENT(Label, mNumValueTxt, span(.2f));
    ELEMENT(Button, mCellBtn, span(.35f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mMessageTitleTxt);
    ELEMENT(Label, mInfoTxt, text("storage_select_info"), top);
    ELEMENT(List<StorageCell>, mList, tall(560));
    ELEMENT(Button, mCancelBtn, text("common_cancel"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mMessageTitleTxt->SetText(T(mBuilder->mIsMove ? "storage_move_title" : "storage_select_title"));
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        mView->mList.Show(mBuilder->mList.where([](auto& storage) { return storage->available_type != kUnavailable; }),
            bind(this, &Scene::Fill));
    }

    void Fill(StorageCell& cell, SSvTeamPlayerStorageInfo& one) {
        Storage storage = &one;
        bool isCurrent = storage->available_type == mBuilder->mCurrentType;
        bool isStorage = IsStorage(storage->available_type);

        cell.mNameTxt->SetActive(!isStorage);
        cell.mNameTxt->SetText(storage->name);
        cell.mNameInput->SetActive(isStorage);
        cell.mNameInput->SetText(storage->name);
        cell.mNameInput->onValueChanged = bind(this, [input = cell.mNameInput.get()](const String& name) {
            input->SetText(LanguageExtentions::Fitting(name, kMostWidth));
        });
        cell.mNameInput->onEndEdit = bind(this, [this, storage](const String& name) { Rename(storage, name); });

        cell.mNumValueTxt->SetText(T("storage_count_num", storage->cur_num, storage->max_num));
        cell.mCellBtn->SetText(T(isCurrent           ? "storage_select_current"
                                 : mBuilder->mIsMove ? "storage_move_list"
                                                     : "storage_select_list"));
        cell.mCellBtn->SetCurrent(isCurrent);
        cell.mCellBtn->onClick = bind(
            this, [this, storage] { CloseWith({}, unbound([chosen = mBuilder->mOnClickCell, storage] { chosen(storage); })); });
    }

    void Rename(const Storage& storage, const String& name) {
        if (name.empty() || name == storage->name) return mView->mList->Refresh();
        AddIndependentJob(TeamPlayerStorageNameSetRequest::Create(storage->available_type, name),
            [this, storage, name] {
                storage->name = name;
                mBuilder->mOnEditStorageName(storage);
                QuickDialog(T("storage_edit_name_result"));
            },
            {.onLogicError = [this](int) { mView->mList->Refresh(); }});
    }
};

SCREEN("Prefabs/HumanResources/win_waiting_place_select")

}  // namespace
}  // namespace Palvo::Scenes::PlayerList::StorageSelect
