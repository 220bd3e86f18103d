// One team of a saved preset is chosen, to be copied.
#include "api/Deck.h"
#include "api/Player.h"
#include "api/Views.h"
#include "model/open/Organization.h"
#include "model/squad/OrganizationModel.h"
#include "model/squad/TempDeck.h"
#include "scenes/organization/Preset.h"

namespace Palvo::Scenes::Organization::Top::DeckCopyDialog {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Team;

constexpr int kDecks = 5;    // at most in a preset
constexpr int kPlaces = 20;  // in a deck: the eleven who start, and the bench

struct Cell : PresetCell {
    ELEMENT(Button[kDecks], mBtns, tile, span(1.f / kDecks), tall(64));
    ELEMENT(Label, mEmptyTxt, text("preset_setting_preset_empty"));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText, text("preset_setting_copy_title"));
    ELEMENT(Label, mDescText, text("preset_setting_copy_msg"), top);
    ELEMENT(List<Cell>, mScrollRect, tall(900));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

// Gives the list a card for each place of the deck, also for free ones.
void fillPlaces(Array<Ref<SSvPlayerDetail>>& cards) {
    if (cards.size() > kPlaces) cards.resize(kPlaces);
    while (cards.size() < kPlaces) cards.add(FreePlace(cards.size() + 1));
}

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        mView->mScrollRect.Show(mBuilder->mModel->Data->preset_list, bind(this, &Scene::Fill));
    }

    void Fill(Cell& cell, Preset& preset) {
        bool isOpen = canBeUsed(preset);
        bool isSaved = preset.is_valid == 1;
        int decks = mBuilder->mModel->Data->deck_list.size();
        cell.OfferPass(*this, preset);
        cell.ShowName(*this, preset);
        cell.mLockOnText->SetActive(isOpen && preset.is_protect == 1);
        cell.mEmptyTxt->SetActive(isOpen && !isSaved);

        for (int i = 0; i < kDecks; ++i) {
            Button& button = *cell.mBtns[i];
            button.SetActive(isOpen && isSaved && i < decks);
            button.SetText(Format::number(int64_t(i + 1)));
            button.SetInteractable(preset.is_protect != 1);
            button.onClick = bind(this, [this, preset = preset.idx, deck = i + 1] { ChooseDeck(preset, deck); });
        }
    }

    // The server sends the deck, with which the window closes.
    void ChooseDeck(int preset, int deck) {
        AddIndependentJob(UserPresetDeckReadRequest::Create({.idx = preset, .deck_idx = deck}), [this, preset, deck](auto reply) {
            fillPlaces(reply->bench_player_detail_list);  // the whole deck, whatever the name says
            Choice choice = {reply, preset, deck};
            CloseWith(kNoResult, unbound([chosen = mBuilder->mOnChosen, choice] { chosen(choice); }));
        });
    }
};

SCREEN("Prefabs/Organization/win_deck_copy")

}  // namespace
}  // namespace Palvo::Scenes::Organization::Top::DeckCopyDialog
