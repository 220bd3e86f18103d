// Who gets a number: one of a deck of the club, or of a national team.
#include "api/Deck.h"
#include "api/Player.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/features/Models.h"
#include "model/open/Details.h"
#include "scenes/strategy/SquadNumbers.h"
#include "scenes/strategy/UniformNumberIcon.h"
#include "shell/scene/Screen.h"
#include "widgets/EvalRader.h"
#include "widgets/PlayerSelectListBase.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/SkillPanel.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes {
namespace {

using namespace HttpRequest;
using namespace SquadNumbers;
using Shared::OrganizationPlayerListType;
using UniformNumberEditTop::UniformNumberIcon;
using Player = Ref<SSvPlayerDetail>;

// The number, and the player who is chosen for it.
struct NumberPanel : Component, OwnLook {
    ELEMENT(Label, mSelectedText, text("uniform_number_edit_select_selected"));
    ELEMENT(UniformNumberIcon, mSelectedNumText);
    ELEMENT(Label, mNoItemTxt, text("uniform_number_edit_select_no_item"));
    ELEMENT(PlayerDetailShield, mShield);
    ELEMENT(Shared::PositionsDiagram, mPosDiagram);
    ELEMENT(Organization::EvalRader, mEvalRader);

    // Without a player, the panel shows the hint in place of the card, the positions and the
    // radar. It returns before these are filled, so they are never handed a null player.
    void Show(const Player& player) {
        mNoItemTxt->SetActive(!player);
        for (Node* part : {mShield.node(), mPosDiagram.node(), mEvalRader.node()}) part->SetActive(bool(player));
        if (!player) return;
        mShield->PopulateData(player, PlayerDetailShield::PlayStyle);
        mPosDiagram->Set(player);
        mEvalRader->SetupPlayer(player);
    }
    void Dress() override;
};

struct View : Shared::PlayerSelectListBase {
    ELEMENT(NumberPanel, mPreview, top);
    ELEMENT(Button, mRemoveButton, text("uniform_number_edit_select_remove_btn"));
};

// What the club's and the national screen share. Selecting a card only fills the preview; the
// card's menu leads on to the question that really gives the number, or to the player's details.
// The subclasses choose the sorting and the kind of list, and decide about the remove button.
template <class Builder>
class NumberChoice : public Screen<Builder, View> {
protected:
    void ShowPlayers(SortFilter::Mode mode, OrganizationPlayerListType type) {
        // The base class depends on Builder, so its members are found only through this->.
        View& view = *this->mView;
        auto players = DeckOf(*this->mBuilder)->player_detail_list;
        auto& kits = this->mBuilder->mModel->mUniformSettingGroup;
        view.mPreview->mSelectedNumText->SetUp(this->mBuilder->mNum, UniformNumberIcon::Use);  // a coloured shirt
        view.mPreview->Show(nullptr);
        // The panel starts empty, and from then on each selection in the list goes straight to it.
        view.mOnSelect = bind(view.mPreview.get(), &NumberPanel::Show);
        view.mOnFill = [](PlayerDetailShield& card, const Player& player) { card.SetShirt(player->number); };
        view.mMenuOf = [this](const Player& player) { return MenuOf(player); };
        // Assigned before Setup(), like the other handlers, and also called by hand at the end of
        // this method.
        view.mOnSorted = bind(this, [this, type] {
            this->mView->SetCount(type, this->mBuilder->mModel->Data->reserve_max);

            // Each time it is sorted, the list lets the details of a player lead on to the next one. Here they show only him.
            Open::playersShown = nullptr;
        });
        view.mScrollRect->SetEmptyText(T("uniform_number_edit_select_no_player"));
        view.mKits = kits;
        Open::SetPlayersShown(players, kits);  // so that his details know which kit a player wears
        // A deck without a list of players is shown as an empty list, so the view gets an array in
        // either case.
        view.Setup(players ? players : Array<Player>(0), mode, this->mBuilder->mSnapshot);
        view.mOnSorted();  // Setup() has sorted the list, but calls this only when the user does so
    }

private:
    // Each action keeps its own reference to the player, as it runs only when the user picks it
    // from the menu.
    View::Menu MenuOf(const Player& player) {
        return {{T("common_confirm"), bind(this, [this, player] { DicisionClick(player); })},
            {T("player_list_context_detail_btn"), bind(this, [this, player] {
                 // Notes the player in the list before his details open over it.
                 this->mView->Remember(player);
                 Open::Detail(player);
             })}};
    }

    // The number travels with the copied state, so only the player and the kind of team are added
    // here.
    void DicisionClick(const Player& player) {
        auto question = builderWith<UniformNumberEditConfirm::Builder>(*this->mBuilder);
        question->mPlayer = player;
        // Settled by the type of the builder at compile time. The question uses it to pick the
        // national request over the club's.
        question->mIsIntlc = std::is_same_v<Builder, NationalUniformNumberEditSelect::Builder>;
        question->AddScene();
    }
};

}  // namespace

namespace UniformNumberEditSelect {
namespace {

// The club's version, which can also take the number back from whoever wears it in the edited
// deck.
class Scene : public NumberChoice<Builder> {
    void Show() override {
        bool hasDecks = HasDecks(*mBuilder);  // not in the second career, where nobody gives a number back
        ShowPlayers(SortFilter::Mode::UniformNumber,
            hasDecks ? OrganizationPlayerListType::UniformNumber : OrganizationPlayerListType::ALL);
        mView->mRemoveButton->SetActive(hasDecks);
        // With nobody wearing the number, WearerIn() gives 0 and the button stays visible but
        // can't be pressed.
        mView->mRemoveButton->SetInteractable(WearerIn(*DeckOf(*mBuilder), mBuilder->mNum) != 0);
        mView->mRemoveButton->onClick = bind(this, &Scene::RemoveUniformNumberClick);
    }

    void RemoveUniformNumberClick() {
        // Deck and wearer are looked up again at the click. The request names the deck, the wearer
        // and the number together, and the wearer isn't 0, since the button is enabled only when
        // there is one.
        auto deck = DeckOf(*mBuilder);
        int number = mBuilder->mNum;
        AddIndependentJob(Team::TeamPlayerUniformNumberReleaseRequest::Create(
                              {.deck_idx = deck->deck_idx, .uniq_id = WearerIn(*deck, number), .number = number}),
            [this](auto reply) {
                // Stored first, so that the list opened next already shows the number as free.
                mBuilder->mModel->SetResponse(reply);
                builderWith<UniformNumberEditTop::Builder>(*mBuilder)->ChangeScene();
            },
            {.stays = true});
    }
};

SCREEN("Prefabs/Home/uniform_number_select", .footer = false)

}  // namespace
}  // namespace UniformNumberEditSelect

namespace NationalUniformNumberEditSelect {
namespace {

// The national version: the same list with its own sorting, and no way to take a number back.
class Scene : public NumberChoice<Builder> {
    void Show() override {
        ShowPlayers(SortFilter::Mode::SpNational_UniformNumber, OrganizationPlayerListType::ALL);
        mView->mRemoveButton->SetActive(false);
    }
};

SCREEN("Prefabs/Home/uniform_number_select", .footer = false, .canTopUp = false)

}  // namespace
}  // namespace NationalUniformNumberEditSelect

// ---- Looks

void NumberPanel::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = 16, .y = 10}, 16);
    // The card's height of 200 and the padding of 10 above and below add up to 220, so a change to
    // one of them affects the others.
    room(node(), {.height = 220, .minHeight = 220, .growX = 1});

    Node& shirt = column(box(node()), {}, 4, kCenter);
    put(shirt, mSelectedText, mSelectedNumText);
    shirt.SetSiblingIndex(0);  // left of the player
    room(shirt, {.width = 150});
    say(mSelectedText, 22, kFaint);
    say(mSelectedNumText, 60);
    sized(mSelectedNumText, 150, 150);

    mNoItemTxt->SetStyle(text(26, kFaint, kCenter));
    // The hint grows in width just as the radar does below. Show() makes only one of them visible
    // at a time, so whichever it is takes up the spare room.
    room(*mNoItemTxt.node(), {.width = 300, .growX = 1});

    sized(mShield, 150, 200);
    sized(mPosDiagram, 110, 190);
    room(*mEvalRader.node(), {.width = 200, .height = 200, .growX = 1});
}

}  // namespace Palvo::Scenes
