// All formation combos. Those that the deck's head coach doesn't bring are covered.
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "engine/ui/Kit.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/open/Details.h"
#include "scenes/strategy/DeckScreen.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "widgets/TeamInfos.h"

namespace Palvo::Scenes::FormationCombo {
namespace {

using namespace HttpRequest;
using namespace engine::kit;
using PALVO::Server::Define::GameDef;
using Combo = FormationComboIcon::Combo;

constexpr int kDoubleVolante = 10000005;  // the combo that the guide shows

struct FormationComboCell : Component, OwnLook {
    ELEMENT(FormationComboIcon, mFormationComboIconPi);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mFormationTxt);
    ELEMENT(Label, mSelectGo, text("formation_combo_active"));
    ELEMENT(Image, mCoverGo);

    // Sets each part for both states, so a cell that is filled again keeps nothing of the combo it
    // showed before. isOwn and isActive are separate: the first decides the lock and the strength
    // of the name, the second the label and the cream background. A combo that is active but not
    // owned would be cream and still show the lock.
    void UpdateContents(const Combo& combo, bool isOwn, bool isActive) {
        // Null if the combo is tied to no formation, and the line then says that any will do.
        auto formation = ExtGetFormationBase(combo, kStarters);
        mFormationComboIconPi->UpdateContents(combo);
        mFormationComboIconPi->SetEnableDraw(isOwn);
        mNameTxt->SetText(combo->name);
        mNameTxt->SetColor(isOwn ? kInk : kFaint);
        mFormationTxt->SetText(formation ? formation->name : T("formation_combo_any_formation"));
        mSelectGo->SetActive(isActive);
        mCoverGo->SetActive(!isOwn);
        node().GetComponent<Image>()->SetColor(isActive ? kCream : isOwn ? kWhite : kTrough);
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText, text("formation_combo_list_title"));
    ELEMENT(Label, mCountText, top);
    ELEMENT(List<FormationComboCell>, mFormationComboList, text("formation_combo_list_none"), icon("sitemap"));
};

class Scene : public Strategy::DeckScreen<Builder, View> {
    // The base version must still run: it prepares the copy of the decks that the user edits, and
    // Show() then reads the active deck.
    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        DeckScreen::Load();
    }

    void Show() override {
        // Without a head coach mOwn stays empty: the count starts with 0, all rows are locked, and
        // the sort has nothing to move.
        if (auto manager = ExtGetManagerBase(deck())) mOwn = manager->formation_combo_list;
        for (auto& [_, combo] : BaseData::FormationCombo()) mCombos.add(combo);
        // The combos of the deck's head coach come first.
        mCombos = mCombos.sorted([&](auto& one, auto& other) { return isOwn(one) > isOwn(other); });
        mView->mCountText->SetText(T("formation_combo_count", mOwn.size(), mCombos.size()));
        // The list gets mCombos after the sort, so an index into mCombos is also the number of a
        // row. CellOfGuide() relies on that.
        mView->mFormationComboList.Show(mCombos, bind(this, &Scene::Fill));
        // Comes last because the guide may ask for a row, which has to be in the list by then.
        Explain(bind(this, &Scene::OnCLRequest));
    }

    bool isOwn(const Combo& combo) const { return mOwn.contains(combo->combo_id); }

    void Fill(FormationComboCell& cell, HttpRequest::Common::SSvFormationComboBase& row) {
        Combo combo = &row;
        cell.UpdateContents(combo, isOwn(combo), combo->combo_id == deck()->formation_combo_id);
        // The coach's id is read when the row is filled, not when it is tapped.
        EventListener::Get(cell.node()).mOnClick = unbound([combo, coach = deck()->hc_id] { Open::Detail(combo, coach); });
    }

    // The row of the combo to which the guide points; none while it is out of sight.
    FormationComboCell* CellOfGuide() const {
        int index = mCombos.indexOf(ExtGetFormationComboBase(kDoubleVolante));
        return mView->mFormationComboList.row(index);
    }

    // Each path ends in PointFor(), with null if there is nothing to point at. An unknown request
    // and a known one whose row can't be found are logged differently.
    void OnCLRequest(Palvo::Base::Drama::Director& director, int request) {
        bool isKnown = request == GameDef::SKIT_CL_FLAG_FCOMBO_DBLVOLANTE;
        auto* cell = isKnown ? CellOfGuide() : nullptr;
        if (!isKnown) Palvo::Base::Drama::LogUnknownRequest(request);
        else if (!cell) logError("フォーメーションコンボのデータが無い為, 強調表示できません.");
        Palvo::Base::Drama::PointFor(director, cell ? &cell->node() : nullptr);
    }

    Array<Combo> mCombos;
    Array<int> mOwn;  // the ids of those that the head coach brings
};

// ---- Looks

void FormationComboCell::Dress() {
    row(card(node()), {.left = 14, .right = 20, .y = 12}, 16);
    sized(mFormationComboIconPi, 92, 92);
    // The icon lets taps through to the cell, whose listener opens the details.
    mFormationComboIconPi->SetCatchesRays(false);
    Node& words = column(box(node()), {}, 2, kLeft);
    put(words, mNameTxt, mFormationTxt);
    words.SetSiblingIndex(1);  // between the icon and the rest
    room(words, {.width = 300, .growX = 1});
    say(mNameTxt, 30, kInk, kLeft);
    say(mFormationTxt, 22, kFaint, kLeft);
    say(mSelectGo, 24, kGood);
    sized(mSelectGo, 120, 40);
    // In spite of its name the cover is a small lock beside the words. Its own colour is cleared,
    // so that just the icon is drawn, and the row beneath stays readable.
    sized(mCoverGo, 44, 44);
    mCoverGo->SetColor(kNothing);
    mCoverGo->SetShape({.icon = "lock", .iconShare = .9f, .iconColor = kOff});
}

SCREEN("Prefabs/Organization/organization_formation_combo_list")

}  // namespace
}  // namespace Palvo::Scenes::FormationCombo
