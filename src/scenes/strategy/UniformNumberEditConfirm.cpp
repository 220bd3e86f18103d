// The questions before a player gets his number: whether he shall, and whether others shall lose it in the other decks.
#include "api/ByMode.h"
#include "api/Deck.h"
#include "api/MatchSpNational.h"
#include "api/Player.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/features/Models.h"
#include "scenes/strategy/SquadNumbers.h"
#include "scenes/strategy/UniformNumberIcon.h"
#include "shell/scene/Screen.h"
#include "widgets/Cells.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes {

using namespace HttpRequest;
using namespace SquadNumbers;
using UniformNumberEditTop::UniformNumberIcon;

namespace UniformNumberEditConfirm {
namespace {

// The player's card, then his old and his new number with an arrow between them.
struct Change : Component, OwnLook {
    ELEMENT(PlayerDetailShield, mShieldPi);
    ELEMENT(Label, mPreTitleText, text("uniform_number_edit_select_pre_change"));
    ELEMENT(UniformNumberIcon, mPreNumText);
    ELEMENT(Label, mNewTitleText, text("uniform_number_edit_select_post_change"));
    ELEMENT(UniformNumberIcon, mNewNumText);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mConfirmText, text("uniform_number_edit_select_confirm"), heading);
    ELEMENT(Change, mChange);
    ELEMENT(Toggle, mAllCheckToggle, text("uniform_number_edit_select_all_deck_check"), entry);
    ELEMENT(Button, mPosBtnPi, text("dialog_decide"), filled);
    ELEMENT(Button, mDenBtnPi, text("dialog_cancel"), wayOut);
};

// A yes takes one of three ways: SendNational() for a national team, Send() at once when no other
// deck is touched, or a second question that runs Send() when it is accepted too. Both requests
// store the reply in the model and lead back to the list of numbers.
class Scene : public Screen<Builder, View> {
    void Show() override {
        Change& change = *mView->mChange;
        auto& player = mBuilder->mPlayer;
        auto& kits = mBuilder->mModel->mUniformSettingGroup;
        change.mShieldPi->PopulateData(player, PlayerDetailShield::PlayerImg, {.mKit = kits.GetDefaultOrGk(player->pd_id)});
        change.mShieldPi->SetTouchable(false);
        change.mPreNumText->SetUp(player->number, UniformNumberIcon::Unuse);
        change.mNewNumText->SetUp(mBuilder->mNum, UniformNumberIcon::Use);
        // With a single squad there are no other decks to ask about.
        mView->mAllCheckToggle->SetActive(HasDecks(*mBuilder));
        mView->mDenBtnPi->onClick = bind(this, &Scene::Close);
        mView->mPosBtnPi->onClick = bind(this, &Scene::OnBtnPositiveClick);
    }

    void OnBtnPositiveClick() {
        // Comes first, because the national request knows neither decks nor the toggle.
        if (mBuilder->mIsIntlc) return SendNational();
        // The second question is needed only if the change shall reach all decks and somebody else
        // wears the number in one of them. If the player himself has it there, or nobody does, no
        // one loses anything. With the toggle off, the decks aren't even searched.
        bool takesItFromOthers = mView->mAllCheckToggle->isOn() && !ConflictsOf(*mBuilder, mBuilder->mPlayer->uniq_id).empty();
        if (!takesItFromOthers) return Send();

        // This copies only the shared state, such as the model, the deck and the number. The
        // player and the callback belong to the question's own builder and are set by hand.
        auto question = builderWith<UniformNumberEditOverwriteConfirm::Builder>(*mBuilder);
        question->mPlayer = mBuilder->mPlayer;
        // Bound to this scene, so Send() still reads the player and the toggle from here after the
        // second question has been answered.
        question->mOnBtnPositiveClick = bind(this, &Scene::Send);
        question->AddScene();
    }

    void Send() {
        // DeckOf() also settles the case in which no deck was picked, so the request carries the
        // active deck's index then. target_deck_only is the toggle turned round: on means that the
        // other decks change as well.
        AddIndependentJob(ByMode<Team::TeamPlayerUniformNumberSetRequest>::Create({.deck_idx = DeckOf(*mBuilder)->deck_idx,
                              .uniq_id = mBuilder->mPlayer->uniq_id,
                              .number = mBuilder->mNum,
                              .target_deck_only = !mView->mAllCheckToggle->isOn()}),
            [this](auto reply) {
                // The reply goes into the model before the next screen is made, because that
                // screen gets the same model and reads the numbers from it.
                mBuilder->mModel->SetResponse(reply);
                builderWith<UniformNumberEditTop::Builder>(*mBuilder)->ChangeScene();
            },
            {.stays = true});
    }

    // Names only the player and the number, as a national team has a single squad, and returns to
    // the national list instead of the club's.
    void SendNational() {
        AddIndependentJob(
            MatchSpNational::MatchSpNationalUniformNumberSetRequest::Create(mBuilder->mPlayer->uniq_id, mBuilder->mNum),
            [this](auto reply) {
                mBuilder->mModel->SetResponse(reply);
                auto list = builderWith<NationalUniformNumberEditTop::Builder>(*mBuilder);
                list->mRoute = NationalUniformNumberEditTop::Route::Manual;  // whichever way the user came to the first list
                list->ChangeScene();
            },
            {.stays = true});
    }
};

// ---- Looks

void Change::Dress() {
    using namespace engine::kit;
    row(node(), {}, 16);
    sized(mShieldPi, 165, 220);

    // Generic in both parameters, so one lambda lays out the old and the new number alike.
    auto addShirt = [&](auto& title, auto& number) {
        Node& shirt = column(box(node()), {}, 6, kCenter);
        put(shirt, title, number);
        room(shirt, {.width = 160});
        say(title, 22, kFaint);
        say(number, 56);
        sized(number, 140, 140);
    };

    // The row follows the order in which its parts are added: old number, arrow, new number.
    addShirt(mPreTitleText, mPreNumText);
    Node& arrow = box(node(), "Arrow");
    room(arrow, {.width = 48, .height = 48});
    paint(arrow, kNothing, {.icon = "arrow-right", .iconShare = .9f, .iconColor = kGold});
    addShirt(mNewTitleText, mNewNumText);
}

SCREEN("Prefabs/Home/win_uniform_number", .hidesHeader = true)

}  // namespace
}  // namespace UniformNumberEditConfirm

namespace UniformNumberEditOverwriteConfirm {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mConfirmText, text("uniform_number_edit_select_deck_overwrite_confirm"));
    ELEMENT(UniformNumberIcon, mSelectNumText, large, tall(140));
    ELEMENT(DeckData[3], mDeckData);  // a club has four decks, and one of them is being edited
    ELEMENT(Button, mPosBtnPi, text("dialog_decide"), filled);
    ELEMENT(Button, mDenBtnPi, text("dialog_cancel"), wayOut);
};

// Lists who would lose the number in which deck. It sends nothing itself: a yes closes it and
// hands on the callback that the first question gave it, while a no just closes it.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mSelectNumText->SetUp(mBuilder->mNum, UniformNumberIcon::Use);
        // The same search with the same number and player as in the first question, so there is at
        // least one row to show.
        FillSlots(mView->mDeckData, ConflictsOf(*mBuilder, mBuilder->mPlayer->uniq_id), bind(this, &Scene::Fill));
        mView->mDenBtnPi->onClick = bind(this, &Scene::Close);
        mView->mPosBtnPi->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mOnBtnPositiveClick); });
    }

    void Fill(DeckData& row, SSvDecks& deck) {
        // ConflictsOf() keeps only decks in which somebody wears the number, so the id isn't 0
        // here. If the list of players lacks him, his row shows the deck with an empty name.
        auto wearer = PlayerOf(*mBuilder, WearerIn(deck, mBuilder->mNum));
        row.SetTextData(deck.deck_idx, wearer ? wearer->name : String(""));
    }
};

SCREEN("Prefabs/Home/win_uniform_number_overwrite", .hidesHeader = true)

}  // namespace
}  // namespace UniformNumberEditOverwriteConfirm
}  // namespace Palvo::Scenes
