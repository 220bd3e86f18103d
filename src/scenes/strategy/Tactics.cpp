// The choice of a deck's tactics.
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterTeam.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "evaluation/Affinity.h"
#include "model/ext/Lookups.h"
#include "scenes/strategy/DeckScreen.h"
#include "scenes/strategy/TeamPreview.h"
#include "shell/skit/PointFor.h"
#include "ui/EventListener.h"
#include "widgets/Icons.h"

namespace Palvo::Scenes::Tactics {
namespace {

using namespace HttpRequest;
using namespace Strategy;
using namespace engine::kit;
using HttpRequest::Common::SSvTacticsBase;
using PALVO::Server::Define::GameDef;

// The names of the tactics, from TacticsDef::BALANCE on.
constexpr const char* kNames[] = {"tactics_balance", "tactics_center", "tactics_position", "tactics_side", "tactics_counter"};
// Sizes the arrays of icons and names below, so a new entry in kNames also gives each of them one
// more slot.
constexpr int kCount = int(std::size(kNames));

struct TacticsIcon : Component, OwnLook {
    ELEMENT(TacticIcon, mIcon);
    ELEMENT(Label, mName);
    ELEMENT(Label, mBaseIconFrame, text("tactics_current"));  // marks the tactics that the deck has

    // Current are the tactics that the deck has, chosen are those that were tapped last.
    void Setup(const SSvTacticsBase& tactics, bool isCurrent, bool isChosen) {
        // The current tactics win over the chosen ones: an icon that is both gets the pale fill
        // and the accent edge, never the cream and gold.
        Color fill = isCurrent ? kPale : isChosen ? kCream : kWhite;
        Color edge = isCurrent ? kAccent : isChosen ? kGold : kWhite;
        node().GetComponent<Image>()->SetShape({.radius = kRound, .border = 5, .fill = fill, .borderColor = edge});
        mIcon->UpdateIcon(tactics.tactics_id);
        mName->SetText(tactics.name);
        mBaseIconFrame->SetColor(isCurrent ? kAccent : kNothing);  // unseen, it still keeps its room
    }
    void Dress() override;
};

// The tactics in a ring: an arrow leads from each to the one that it beats.
struct Compatibility : Component, OwnLook {
    // Both arrays are indexed by tactics id minus TacticsDef::BALANCE, in SetArrow() as in
    // Dress().
    ELEMENT(TacticIcon[kCount], mIcons);
    ELEMENT(Label[kCount], mNames);

    // Marks these tactics, and colours the names of those that they beat, and of those that beat them.
    void SetArrow(int tacticsId) {
        for (int i = 0; i < kCount; ++i) {
            int id = TacticsDef::BALANCE + i;
            mIcons[i]->UpdateIcon(id);
            mIcons[i]->SetCursor(id == tacticsId);
            mNames[i]->SetText(T(kNames[i]));
            // The first match decides. The marked tactics themselves come first, then those that
            // they beat, then those that beat them; whatever has no relation to them is greyed.
            mNames[i]->SetColor(id == tacticsId               ? kInk
                                : BeatsTactics(tacticsId, id) ? kGood
                                : BeatsTactics(id, tacticsId) ? kBad
                                                              : kOff);
        }
    }

    // On a tall phone, all of it grows with the room that it gets.
    void OnFrame() override {
        // Up to a height of 350 the scale stays 1, so a smaller room never shrinks the figure. A
        // height of 420 gives 1.2, and from 525 on it is held at 1.5.
        float scale = std::clamp(node().rect().height / kUsualHeight, 1.f, kLargest);
        // The children are scaled and not the node itself, whose height is what the scale is taken
        // from.
        for (auto& part : node().children()) part->SetLocalScale({scale, scale, 1});
    }

    void Dress() override;

    static constexpr float kUsualHeight = 350, kLargest = 1.5f;
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mListTitle, text("tactics_list_title"));
    ELEMENT(TeamPreview, mPreview);
    ELEMENT(Label, mTacticsName);
    ELEMENT(Label, mTacticsDetail);
    ELEMENT(Label, mCompatibility, text("tactics_compatibility"));
    ELEMENT(Compatibility, mFigure);
    ELEMENT(TacticsIcon[kCount], mTacticsIcon);
    ELEMENT(Button, mBtnConfirmPi, text("dialog_decide"), filled);
    void Dress() override;
};

// A tap on an icon runs IconClick(), which marks the tactics through Choose() and lets the preview
// compare them with the deck as it is. Nothing reaches the server until the confirm button sends
// mSelectTactics; RefleshView() then takes the deck's new tactics as the state to compare with.
class Scene : public DeckScreen<Builder, View> {
    void Show() override {
        // Has to be filled before the first IconClick() below, because Choose() fills the icon
        // slots from it.
        for (auto& [_, row] : BaseData::Tactics()) mAll.add(row);
        mView->mBtnConfirmPi->onClick = bind(this, [this] {
            // The lambda holds only the scene, so deck and tactics are read when the button is
            // pressed and not when the screen opens.
            Send({New<Team::TeamTacticsSetRequest>(deck()->deck_idx, mSelectTactics), bind(this, &Scene::RefleshView)});
        });
        // Comes before IconClick(), whose comparison needs the score that Show() puts into the
        // radar.
        mView->mPreview->Show(model());
        // Opening the screen acts like a tap on the deck's own tactics: they are both current and
        // chosen, and the confirm button starts out disabled.
        IconClick(deck()->tactics_id);
        Explain(bind(this, &Scene::OnCLRequest));
    }

    // The server has given the deck the chosen tactics.
    void RefleshView() {
        // Choosing again moves the current mark to the new tactics and disables the button, as the
        // choice and the deck now agree.
        Choose(deck()->tactics_id);
        mView->mPreview->Show(model());
    }

    void IconClick(int tacticsId) {
        Choose(tacticsId);
        mView->mPreview->Compare(*model(), TeamPreview::kUnchanged, tacticsId);
    }

    void Choose(int tacticsId) {
        auto tactics = ExtGetTacticsBase(tacticsId);
        // Set before the slots are filled, since each icon is compared with it there.
        mSelectTactics = tacticsId;
        // There is nothing to send while the chosen tactics are those that the deck already has.
        mView->mBtnConfirmPi->SetInteractable(tacticsId != deck()->tactics_id);
        mView->mFigure->SetArrow(tacticsId);
        // An id without a row in the base data leaves name and description empty.
        mView->mTacticsName->SetText(tactics ? tactics->name : String(""));
        mView->mTacticsDetail->SetText(tactics ? tactics->info : String(""));
        FillSlots(mView->mTacticsIcon, mAll, bind(this, [this](TacticsIcon& icon, SSvTacticsBase& row) {
            icon.Setup(row, row.tactics_id == deck()->tactics_id, row.tactics_id == mSelectTactics);
            // The handler runs long after this call, so it keeps a copy of the id instead of the
            // reference to the row.
            EventListener::Get(icon.node()).mOnClick = bind(this, [this, id = row.tactics_id] { IconClick(id); });
        }));
    }

    void OnCLRequest(Palvo::Base::Drama::Director& director, int request) {
        bool isKnown = request == GameDef::SKIT_CL_FLAG_TACTICS_BKTHROUGHCENTER;
        if (!isKnown) Palvo::Base::Drama::LogUnknownRequest(request, "戦術では");

        // The distance from BALANCE serves as the slot number, which relies on mAll listing the
        // tactics in the order of their ids.
        constexpr int kCenter = TacticsDef::CENTER_ATTACK - TacticsDef::BALANCE;
        Node* target = isKnown ? mView->mTacticsIcon[kCenter].node() : nullptr;  // without one, the guide just goes on
        Palvo::Base::Drama::PointFor(director, target);
    }

    Array<Ref<SSvTacticsBase>> mAll;
    int mSelectTactics = 0;
};

// ---- Looks

void TacticsIcon::Dress() {
    column(card(node()), {.top = 12, .bottom = 8, .x = 8}, 2);
    room(node(), {.width = 100, .height = 164, .minHeight = 164, .growX = 1, .growY = 0});
    Node& place = put(box(node()), mIcon);
    place.SetSiblingIndex(0);  // above the name
    room(place, {.width = 84, .height = 84});
    pin(*mIcon.node(), {.5f, .5f}, {84, 84});
    mIcon->SetCatchesRays(false);
    say(mName, 20, kInk);
    say(mBaseIconFrame, 17, kAccent);
}

void Compatibility::Dress() {
    // Clockwise from the upper left, with y growing upwards. kArrows[i] belongs to the way from
    // corner i to the next one, so both lists must keep the same order.
    constexpr Vec2 kCorners[] = {{.2f, .85f}, {.8f, .85f}, {.8f, .24f}, {.2f, .24f}};
    constexpr const char* kArrows[] = {"long-arrow-right", "long-arrow-down", "long-arrow-left", "long-arrow-up"};
    room(node(), {.height = 270, .minHeight = 270, .growX = 1, .growY = 1});

    auto place = [&](int tacticsId, Vec2 at) {
        // The same index as in SetArrow(), so that each icon and name is filled with the tactics
        // whose place it has here.
        int i = tacticsId - TacticsDef::BALANCE;
        Node& made = pin(box(node(), "Place"), at, {150, 72});
        put(made, mIcons[i], mNames[i]);
        pin(*mIcons[i].node(), {.5f, .5f}, {72, 72});
        say(mNames[i], 21, kFaint);
        // Half the icon (36) and half the name (14) make 50, which leaves a gap of 1 between them.
        constexpr float kBelowIcon = 51;
        pin(*mNames[i].node(), {.5f, .5f}, {150, 28}).SetAnchoredPosition({0, -kBelowIcon});
    };

    place(TacticsDef::BALANCE, {.5f, .56f});  // in the middle: it beats none, and none beats it
    for (int i = 0; i < 4; ++i) {
        place(kTacticsCycle[i], kCorners[i]);
        // The arrow sits halfway between two neighbours, and % 4 leads the last corner back to the
        // first. For i = 3, {.2, .24} and {.2, .85} give {.2, .545}, which is then lowered to
        // .505.
        Vec2 between = (kCorners[i] + kCorners[(i + 1) % 4]) * .5f;
        bool isVertical = i % 2;
        if (isVertical) between.y -= .04f;  // a little lower, since the name of the upper tactics stands above the arrow
        Node& arrow = pin(box(node(), "Arrow"), between, {44, 44});
        paint(arrow, kNothing, {.icon = kArrows[i], .iconShare = 1, .iconColor = kGold});
    }
}

void View::Dress() {
    Node& all = put(titledPage(node(), mListTitle), mPreview);
    Node& detail = column(card(box(all)), {.x = 20, .y = 16}, 6);
    put(detail, mTacticsName, mTacticsDetail, mCompatibility, mFigure);
    room(detail, {.growX = 1, .growY = 1});
    say(mTacticsName, 36, kInk, kLeft);
    mTacticsDetail->SetStyle(text(25, kInk, kLeft));
    say(mCompatibility, 20, kFaint);
    room(mCompatibility->node(), {.height = 28, .minHeight = 28});
    Node& buttons = row(box(all), {}, 8);
    for (auto& icon : mTacticsIcon) put(buttons, icon);
    buttonRow(all, {&mBtnConfirmPi});
}

SCREEN("Prefabs/Organization/organization_tactics", .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::Tactics
