// The numbers 1 to 99 and who wears them: in a deck of the club, or in a national team.
#include "api/ByMode.h"
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MatchSpNational.h"
#include "api/Player.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "framework/scene/Manager.h"
#include "model/features/Models.h"
#include "model/open/Match.h"
#include "model/open/Season.h"
#include "scenes/strategy/SquadNumbers.h"
#include "scenes/strategy/UniformNumberIcon.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes {
namespace {

using namespace HttpRequest;
using namespace SquadNumbers;
using PALVO::Server::Define::GameDef;
using UniformNumberEditTop::UniformNumberIcon;

// Both pages here build on one list template: it loads the menu model, shows a cell for each
// number and, on a tap of a cell's button, notes the number and opens the page where a player is
// chosen. The builder carries the model, the deck, the number and the scroll position, so the
// pages work on one state. The club's page adds a tab for each deck and fetches a deck's players
// when they are first needed. The national page has no tabs, but can show a button that leads on
// to the final confirmation.
struct UniformNumberEditCell : Component, OwnLook {
    ELEMENT(UniformNumberIcon, mNumberIcon);
    ELEMENT(Label, mPlayerNameText);
    ELEMENT(Button, mEditBtnPi, text("unifrom_number_edit_edit_label"));

    // An empty player means that nobody wears the number: the shirt turns grey and a "not set"
    // text stands in for the name.
    void Setup(int number, const Ref<SSvPlayerDetail>& player) {
        mNumberIcon->SetUp(number, player ? UniformNumberIcon::Use : UniformNumberIcon::Unuse);
        mPlayerNameText->SetText(player ? player->name : T("unifrom_number_edit_notset_label"));
        mPlayerNameText->SetColor(player ? palette::kInk : palette::kOff);
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("unifrom_number_edit_title_label"));
    ELEMENT(Shared::RadioBtn, mDeckSelect, top);
    ELEMENT(List<UniformNumberEditCell>, mList, text("player_list_noitem"), icon("user"));
    ELEMENT(Button, mDecideBtn, text("common_ok"), filled);
};

// Builder must serve as a SquadNumberState, because Fill reads it as one. A derived scene supplies
// the request and calls ShowNumbers from its own Show.
template <class Builder, class SelectBuilder>
class NumberList : public Screen<Builder, View> {
protected:
    virtual Ref<RORUR::Http::Request> MenuRequest() const = 0;

    // After a change, this list opens as a new page. The page where the player was chosen and the old list are then taken out of
    // the history, so that nobody goes back to them.
    void Load() override {
        // The order matters: only once the page of the choice is popped can the old list be the
        // previous scene.
        if (this->template BuilderFromPreviousScene<SelectBuilder>()) {
            RORUR::Scene::Manager::Pop();
            if (this->template BuilderFromPreviousScene<Builder>()) RORUR::Scene::Manager::Pop();
        }
        // A builder that already has its model, as after a change, asks the server for nothing.
        if (this->mBuilder->mModel) return;
        this->AddJob(MenuRequest(), [this](auto reply) { this->mBuilder->mModel = New<UniformNumberEditModel>(reply); });
    }

    void ShowNumbers() {
        Array<int> numbers(0);
        // Both ends are included, so 1 to 99 gives 99 cells, whether worn or not.
        for (int n = GameDef::PLAYER_UNIFORM_NUMBER_MIN; n <= GameDef::PLAYER_UNIFORM_NUMBER_MAX; ++n) numbers.add(n);
        this->mView->mList.Show(numbers, bind(this, &NumberList::Fill));
        this->mView->mList->Keep(this->mBuilder->mScrollSnapShot);
    }

private:
    void Fill(UniformNumberEditCell& cell, int number) {
        SquadNumberState& state = *this->mBuilder;
        // The deck is looked up anew at each fill, so a refresh after a change of deck shows the
        // other wearers through the same callback.
        cell.Setup(number, PlayerOf(state, WearerIn(*DeckOf(state), number)));
        cell.mEditBtnPi->onClick = bind(this, [this, number] {
            // The number must be set first, since the next builder is made from this one.
            this->mBuilder->mNum = number;
            builderWith<SelectBuilder>(*this->mBuilder)->ChangeScene();
        });
    }
};

}  // namespace

namespace UniformNumberEditTop {
namespace {

class Scene : public NumberList<Builder, UniformNumberEditSelect::Builder> {
    Ref<RORUR::Http::Request> MenuRequest() const override { return ByMode<Team::TeamPlayerUniformNumberMenuRequest>::Create(); }

    void Show() override {
        auto& data = *mBuilder->mModel->Data;
        mView->mDecideBtn->SetActive(false);
        mView->mDeckSelect->SetActive(HasDecks(*mBuilder));
        if (HasDecks(*mBuilder))
            mView->mDeckSelect->SetBtns(
                data.decks.map([](auto& deck) { return String(Format::number(int64_t(deck->deck_idx))); }),
                bind(this, &Scene::OnSelectDeck), shownTab());
        ShowNumbers();

        // The numbers are shown again when the user comes back, the guide isn't.
        auto guide = std::exchange(data.guide, nullptr);
        mView->StartRoutine(PlayGuide(guide));
    }

    // Tabs stand in the order of the decks array, so a tab is a place in it and not a deck_idx: a
    // deck with deck_idx 3 that comes first has tab 0.
    int shownTab() const { return mBuilder->mModel->Data->decks.indexOf(DeckOf(*mBuilder)); }

    // The server sends the players of a deck only once it is looked at.
    void OnSelectDeck(int tab) {
        auto deck = mBuilder->mModel->Data->decks[tab];
        if (!deck->player_detail_list.empty()) return ShowDeck(deck->deck_idx);
        mView->mDeckSelect->SetCurrentTab(shownTab());  // the former one, until the reply has come
        // The request names the deck shown so far and the new one. The reply goes into the model
        // before ShowDeck, which fills the cells from there.
        AddIndependentJob(Team::TeamPlayerUniformNumberDeckChangeRequest::Create(DeckOf(*mBuilder)->deck_idx, deck->deck_idx),
            [this, index = deck->deck_idx](auto reply) {
                mBuilder->mModel->SetResponse(reply);
                ShowDeck(index);
            });
    }

    void ShowDeck(int index) {
        // This comes before the tab and the refresh, as both find their deck through the builder.
        mBuilder->mSelectDeckId = index;
        mView->mDeckSelect->SetCurrentTab(shownTab());
        mView->mList->Refresh();
        mView->mList->ScrollTo(0);
    }
};

SCREEN("Prefabs/Home/uniform_number_top", .footer = false)

}  // namespace
}  // namespace UniformNumberEditTop

namespace NationalUniformNumberEditTop {
namespace {

class Scene : public NumberList<Builder, NationalUniformNumberEditSelect::Builder> {
    Ref<RORUR::Http::Request> MenuRequest() const override {
        return MatchSpNational::MatchSpNationalUniformNumberMenuRequest::Create();
    }

    void Show() override {
        mView->mDeckSelect->SetActive(false);
        bool leadsOn = mBuilder->mRoute == Route::Manual;  // to the squad's final confirmation
        // The view is shared with the club's page, which hides this button.
        mView->mDecideBtn->SetActive(leadsOn);
        mView->mDecideBtn->onClick = opens<SpMatchFinalConfirm::Builder>();
        ShowNumbers();
    }
};

SCREEN("Prefabs/Home/uniform_number_top", .footer = false, .canTopUp = false)

}  // namespace
}  // namespace NationalUniformNumberEditTop

// ---- Looks

void UniformNumberEditCell::Dress() {
    using namespace engine::kit;
    row(card(node()), {.left = 16, .right = 14, .y = 8}, 14);
    say(mNumberIcon, 30);
    sized(mNumberIcon, 80, 80);
    say(mPlayerNameText, 28, kInk, kLeft);
    // Only the name grows, so the shirt and the button keep their widths in a wider row.
    room(*mPlayerNameText.node(), {.width = 240, .growX = 1});
    sized(mEditBtnPi, 160, 68);
}

}  // namespace Palvo::Scenes
