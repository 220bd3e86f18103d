// What a formation combo needs and what it does. For a deck, it tells which conditions are met.
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ext/Cards.h"
#include "model/ext/Clubs.h"
#include "model/ext/Evaluation.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "model/open/Strategy.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "shell/skit/PointFor.h"
#include "widgets/Emblem.h"
#include "widgets/IconPos.h"
#include "widgets/Icons.h"
#include "widgets/RadioBtn.h"
#include "widgets/pitch/FormationDiagram.h"

namespace Palvo::Scenes::FormationComboDetail {
namespace {

using namespace HttpRequest;
using namespace engine::kit;
using Formation::FormationDiagram, Formation::FormationDiagramIcon;
using HttpRequest::Common::SSvFormationComboNeedPlayer;
using PALVO::Server::Define::GameDef;

// None is for a combo shown by itself, where neither "met" nor "not met" would make sense.
enum class Mark { None, Met, NotMet };
constexpr int kConditions = 0, kEffect = 1;  // the tabs

// A place of the formation that needs a player of a certain kind.
struct ComboNeedPlayerDisp {
    Ref<SSvFormationComboNeedPlayer> mNeedPlayer;
    // Worked out from the need's pos_idx and the formation. It says which position that place is,
    // for the icon and for the sign with the position.
    int mPosDetailIdx = 0;
    bool mActivePos = false;  // whether such a player stands there
};

// With Mark::None the sign gets a shape as well, but is hidden, and the words keep the normal ink.
// The colour is set each time, so no green or red remains from an earlier call.
void showMark(Image& sign, Label& words, Mark mark) {
    Color color = mark == Mark::Met ? kGood : mark == Mark::NotMet ? kBad : kInk;
    sign.SetActive(mark != Mark::None);
    sign.SetColor(kNothing);
    sign.SetShape({.icon = mark == Mark::Met ? "check-circle" : "times-circle", .iconShare = .9f, .iconColor = color});
    words.SetColor(color);
}

// A line that names the formation or the tactics that the combo needs.
struct Condition : Component, OwnLook {
    ELEMENT(Label, mCaptionTxt);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Image, mActiveImg);

    void Set(const char* caption, const String& name, Mark mark) {
        mCaptionTxt->SetText(T(caption));
        mNameTxt->SetText(name);
        showMark(*mActiveImg, *mNameTxt, mark);
    }
    void Dress() override;
};

// One place in the list of needed players. The combo may ask for a play style, a country or both,
// and the part it doesn't ask for is hidden or left empty.
struct NeedPlayer : Component, OwnLook {
    ELEMENT(FormationDiagramIcon, mIcon);
    ELEMENT(Shared::IconPos, mPositionPi);
    ELEMENT(PlayStyleIcon, mPlaystylePi);
    ELEMENT(Label, mPlayStyleNameTxt);
    ELEMENT(Shared::Emblem, mNationalFlagPi);
    ELEMENT(Label, mNationalityTxt);
    ELEMENT(Image, mActiveImg);

    // `letter` counts from 0, which is A.
    void Set(const ComboNeedPlayerDisp& need, int headcoachId, int letter, Mark mark) {
        // Null if the place asks just for a country. The style's icon and name then stay empty.
        auto style = ExtGetPlayStyle(need.mNeedPlayer);
        int country = need.mNeedPlayer->country;
        mIcon->SetIconWithCombo(need.mPosDetailIdx, headcoachId, letter);  // the manager may use the place in a way of his own
        mPositionPi->SetPosDetail(need.mPosDetailIdx);
        mPlaystylePi->SetActive(bool(style));
        constexpr int kHiddenLevel = 0;
        if (style) mPlaystylePi->UpdateContents(style->playstyle_id, kHiddenLevel);
        mPlaystylePi->SetLevelActive(false);  // a combo asks for no level
        mPlayStyleNameTxt->SetText(style ? style->group_name : String(""));
        mNationalFlagPi->SetActive(country > 0);
        if (country > 0) mNationalFlagPi->SetFlag(country);
        mNationalityTxt->SetText(country > 0 ? GetCountryNameShort(country) : String(""));
        // The mark colours the name of the style, not that of the country. If just a country is
        // needed, that name is empty and the sign alone tells the result.
        showMark(*mActiveImg, *mPlayStyleNameTxt, mark);
    }
    void Dress() override;
};

// The combo in a picture and in words.
struct Summary : Component, OwnLook {
    ELEMENT(FormationDiagram, mDiagram);
    ELEMENT(Label, mFormationComboDetailTxt);

    void Dress() override {
        row(node(), {}, 20);
        mFormationComboDetailTxt->SetStyle(text(26, kInk, kLeft));
        room(*mFormationComboDetailTxt.node(), {.width = 260, .growX = 1});
    }
};

// Both tabs take the same room, so that the window stays as it is.
struct TabContents : Component, OwnLook {
    ELEMENT(Node, mTabCondition);
    ELEMENT(Condition, mFormation);
    ELEMENT(Condition, mTactics);
    ELEMENT(Label, mPlayerTtlTxt, text("formation_combo_player_title"));
    ELEMENT(List<NeedPlayer>, mNeedPlayers, text("formation_combo_detail_anybody"), icon("user"));
    ELEMENT(Node, mTabEffect);
    ELEMENT(Label, mEffectTtlTxt, text("formation_combo_eff_title"));
    ELEMENT(Label, mEffectTxt);
    ELEMENT(Label, mActivateTtlTxt, text("formation_combo_activation_title"));
    ELEMENT(Label, mActivateTimeTxt);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mFormationComboNameTxt, heading);
    ELEMENT(Summary, mSummary);
    ELEMENT(Shared::RadioBtn, mTabButtonPi);
    ELEMENT(TabContents, mTabContens);
    ELEMENT(Button, mBackBtnPi, text("common_close"), wayOut);
};

// Show() works out the needed places once and hands the same array to the picture and to the list.
// A place's index in it is its letter, so both must use the array in the same order, or the
// letters in the picture would no longer match the rows.
class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& combo = mBuilder->mFormationComboBase;
        mView->mFormationComboNameTxt->SetText(combo->name);
        mView->mSummary->mFormationComboDetailTxt->SetText(combo->info);
        mView->mTabContens->mEffectTxt->SetText(combo->effmsg);
        mView->mTabContens->mActivateTimeTxt->SetText(combo->eff_phase_msg);
        auto needs = GetComboNeedPlayerDispArray();
        ShowDiagram(needs);
        ShowConditions(needs);
        // The texts are numbered the other way round.
        mView->mTabButtonPi->SetBtns(
            {T("formation_combo_detail_tab_2"), T("formation_combo_detail_tab_1")}, bind(this, &Scene::SelectTab));
        // Sets the first state of the two tabs, which until then has not been chosen here. The tab
        // numbers are the positions of the labels given to SetBtns(), so kConditions and kEffect
        // must follow that order.
        SelectTab(kConditions);
        mView->mBackBtnPi->onClick = bind(this, &Scene::Close);
        auto guide = std::exchange(mBuilder->mGuide, nullptr);  // is told once, even if this builder opens the window again
        if (guide) mView->StartRoutine(PlayGuide(guide, ReportSeen::IfNeeded, bind(this, &Scene::OnCLRequest)));
    }

    // Exactly one of the two is active for tab 0 or 1. They lie on top of each other, so both
    // lines are needed.
    void SelectTab(int tab) {
        mView->mTabContens->mTabCondition->SetActive(tab == kConditions);
        mView->mTabContens->mTabEffect->SetActive(tab == kEffect);
    }

    // Decides whether results are shown at all. With neither field players nor mForceActiveAll,
    // even a condition that is met gives None. With either of them, the result of the check
    // counts.
    Mark markFor(bool isMet) const {
        if (!mBuilder->mFieldPlayers && !mBuilder->mForceActiveAll) return Mark::None;  // the combo is shown without a team
        return isMet ? Mark::Met : Mark::NotMet;
    }

    // The places that need a certain player. Those nearest to the opponent's goal come first.
    Array<ComboNeedPlayerDisp> GetComboNeedPlayerDispArray() const {
        auto& combo = mBuilder->mFormationComboBase;
        auto formation = ExtGetFormationBase(combo, kStarters);
        // A combo without a needed formation passes at once. If it names one, its row must exist
        // and its type must equal the current one: needing 4 while the deck plays 5 gives false,
        // and then no player found below can count as met.
        bool isFormationMet =
            !combo->need_formation_type || (formation && formation->formation_type == mBuilder->mCurrentFormationType);
        // Places that ask for neither a style nor a country are dropped, as anybody may stand
        // there. The rest are sorted by falling pos_idx: needs at 4, 10 and 7 become 10, 7, 4, and
        // so get the letters A, B and C.
        auto needs = combo->need_player_list.where([](auto& need) { return need->ps_group_id > 0 || need->country > 0; })
                         .sorted([](auto& one, auto& other) { return one->pos_idx > other->pos_idx; });
        return needs.map([&](auto& need) {
            // A free place can have a card too, marked is_empty. It is passed over, as if nobody
            // stood there.
            auto* player =
                mBuilder->mFieldPlayers.find([&](auto& card) { return card->pos_idx == need->pos_idx && !card->is_empty; });
            bool isMet = mBuilder->mForceActiveAll;  // when there are no players to check
            // A player who is found replaces the default, even if mForceActiveAll is set. So that
            // flag decides just for places without a player, and an empty place in a real team
            // stays unmet while the flag is off.
            if (player) isMet = isFormationMet && ExtIsFComboNeededPlayer(*player, need);
            return ComboNeedPlayerDisp{need, ExtPosIdx2PosDetailId(need->pos_idx, formation), isMet};
        });
    }

    // Draws the formation with the letters of the needed places. If the combo names no formation
    // there is nothing to draw, and the diagram is hidden.
    void ShowDiagram(const Array<ComboNeedPlayerDisp>& needs) {
        constexpr int kNoLetter = -1;
        FormationDiagram& diagram = *mView->mSummary->mDiagram;
        auto formation = ExtGetFormationBase(mBuilder->mFormationComboBase, kStarters);
        diagram.SetActive(bool(formation));
        if (!formation) return;
        diagram.UpdatePosition(formation->formation_type, mBuilder->mHeadcoachId);
        // pos_idx counts from 1, so the loop includes kStarters itself. It also visits places
        // without a need, which get kNoLetter.
        for (int posIdx = 1; posIdx <= kStarters; ++posIdx) {
            auto* need = needs.find([&](auto& one) { return one.mNeedPlayer->pos_idx == posIdx; });
            // The distance from the start of the array is the index that the list passes to its
            // rows as `letter`. If the needs are at 10 and 7, place 7 gets 1, which is B in both.
            int letter = need ? int(need - needs.begin()) : kNoLetter;
            diagram.IconAt(posIdx).SetIconWithCombo(
                ExtPosIdx2PosDetailId(posIdx, formation), mBuilder->mHeadcoachId, letter, need && need->mActivePos);
        }
    }

    // A combo that names no formation, or no tactics, works with any.
    void ShowConditions(const Array<ComboNeedPlayerDisp>& needs) {
        auto& combo = mBuilder->mFormationComboBase;
        TabContents& tabs = *mView->mTabContens;
        // Serves both lines; `row` is auto because formations and tactics have rows of different
        // types. Needed 0 gives "any" and counts as met. Needed 3 with current 3 is met, with
        // current 5 it is not. If 3 is needed but has no row, the name is empty and the condition
        // is not met.
        auto show = [&](Condition& line, const char* caption, auto row, int needed, int current) {
            String name = needed ? String("") : T("formation_combo_detail_any");
            if (row) name = row->name;
            bool isMet = !needed || (row && needed == current);
            line.Set(caption, name, markFor(isMet));
        };
        show(*tabs.mFormation, "formation_combo_formation_title", ExtGetFormationBase(combo, kStarters),
            combo->need_formation_type, mBuilder->mCurrentFormationType);
        show(*tabs.mTactics, "formation_combo_tactics_title", ExtGetTacticsBase(combo), combo->need_tactics_id,
            mBuilder->mCurrentTacticsId);
        // The third argument is the row's index, which serves as the letter. The marks were worked
        // out with the needs; markFor() just hides them if there is no team.
        tabs.mNeedPlayers.Show(needs, bind(this, [this](NeedPlayer& row, ComboNeedPlayerDisp& need, int letter) {
            row.Set(need, mBuilder->mHeadcoachId, letter, markFor(need.mActivePos));
        }));
    }

    // Points at the list of players or at the line of the tactics. For an unknown request the
    // target is null, which is logged and still passed on to PointFor().
    void OnCLRequest(Palvo::Base::Drama::Director& director, int request) {
        TabContents& tabs = *mView->mTabContens;
        Node* target = request == GameDef::SKIT_CL_FLAG_FCOMBO_PLAYER    ? tabs.mNeedPlayers.node()
                       : request == GameDef::SKIT_CL_FLAG_FCOMBO_TACTICS ? tabs.mTactics.node()
                                                                         : nullptr;
        // The message speaks of the town, but means this window.
        if (!target) Palvo::Base::Drama::LogUnknownRequest(request, "タウンでは");
        // The needed players also appear in the picture, so it is pointed at together with the
        // list. The tactics have no counterpart there.
        Node* also = request == GameDef::SKIT_CL_FLAG_FCOMBO_PLAYER ? mView->mSummary->mDiagram.node() : nullptr;
        Palvo::Base::Drama::PointFor(director, target, also);
    }
};

// ---- Looks

void Condition::Dress() {
    row(plate(node(), kPanel), {.left = 16, .right = 14, .y = 6});
    say(mCaptionTxt, 22, kFaint, kLeft);
    // The fixed width lets the names of formation and tactics begin at the same place, however
    // long the captions are.
    sized(mCaptionTxt, 200, 44);
    say(mNameTxt, 26, kInk, kLeft);
    room(*mNameTxt.node(), {.width = 200, .growX = 1});
    sized(mActiveImg, 36, 36);
}

void NeedPlayer::Dress() {
    row(plate(node(), kPanel), {.left = 12, .right = 14, .y = 6});
    sized(mIcon, 48, 48);
    say(mPositionPi, 20);
    sized(mPositionPi, 68, 32);
    sized(mPlaystylePi, 48, 48);
    say(mPlayStyleNameTxt, 26, kInk, kLeft);
    // The name takes the width that is left, which keeps what follows it at the right edge.
    room(*mPlayStyleNameTxt.node(), {.width = 200, .growX = 1});
    sized(mNationalFlagPi, 44, 44);
    say(mNationalityTxt, 20, kFaint);
    room(*mNationalityTxt.node(), {.width = 64});
    sized(mActiveImg, 36, 36);
}

void TabContents::Dress() {
    // The height is also the minimum, so the layout can't shrink the window's middle part when the
    // tab changes.
    room(node(), {.height = 380, .minHeight = 380, .growX = 1});
    // Both tabs fill the same area, one over the other. SelectTab() decides which is seen.
    for (Node* tab : {mTabCondition.node(), mTabEffect.node()}) tab->Fill();
    put(column(*mTabCondition.node()), mFormation, mTactics, mPlayerTtlTxt, mNeedPlayers);
    // The list has no background of its own here, as each of its rows brings a plate.
    mNeedPlayers.node()->GetComponent<Image>()->SetColor(kNothing);
    mNeedPlayers->spacing = 8;
    // The list takes the height that the two conditions and the title leave in the tab.
    room(*mNeedPlayers.node(), {.height = 200, .growX = 1, .growY = 1});
    put(column(plate(*mTabEffect.node(), kPanel), {.x = 20, .y = 20}, 14), mEffectTtlTxt, mEffectTxt, mActivateTtlTxt,
        mActivateTimeTxt);
    room(*mPlayerTtlTxt.node(), {.height = 32, .minHeight = 32});
    for (auto* title : {&mPlayerTtlTxt, &mEffectTtlTxt, &mActivateTtlTxt}) say(*title, 22, kFaint, kLeft);
    for (auto* words : {&mEffectTxt, &mActivateTimeTxt}) (*words)->SetStyle(text(30, kInk, kLeft, kBold));
}

SCREEN("Prefabs/Organization/win_formation_combo_details")

}  // namespace
}  // namespace Palvo::Scenes::FormationComboDetail
