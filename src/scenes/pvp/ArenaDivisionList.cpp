// All divisions of the arena, and what each pays.
#include "api/Prize.h"
#include "api/PvPArena.h"
#include "engine/ui/Kit.h"
#include "model/open/Pvp.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"
#include "widgets/ItemIcon.h"
#include "widgets/Postit.h"

namespace Palvo::Scenes::ArenaDivisionList {
namespace {

using HttpRequest::PvPArena::SSvPvpArenaDivision;

// A cell only shows what Setup() is given. It doesn't find out by itself whether the division is
// the user's: the scene compares the numbers and passes the answer.
struct DivisionCell : Component, OwnLook {
    ELEMENT(Shared::ArenaDivisionIcon, mDivisionIcon);  // the division's badge, and the base on which it stands
    ELEMENT(Label, mDivisionNameText);
    ELEMENT(Label, mStandardRatePointText);
    ELEMENT(Postit, mIndicator);
    ELEMENT(ItemIcon[3], mRewardIcons);

    void Dress() override;

    void Setup(const SSvPvpArenaDivision& division, bool isNowDivision) {
        mDivisionIcon->LoadWithBase(division.division);
        mDivisionNameText->SetText(division.name);
        int firstPoints = division.base_arena_point;  // with which a term in this division begins
        mStandardRatePointText->SetText(Format::text("{0}  {1}", T("pvp_divisionlist_standard_rate_label"), firstPoints));
        mIndicator->ShowRare(T("pvp_divisionlist_now"));  // a golden note
        // Switched off as well as on, so a cell that is filled a second time, for another
        // division, doesn't keep the note of the first.
        mIndicator->SetActive(isNowDivision);
        FillSlots(mRewardIcons, division.prize_list, unbound([](ItemIcon& icon, HttpRequest::SSvPrize& prize) {
            icon.UpdateContents({.mType = prize.type, .mId = prize.id, .mNum = prize.num, .mIsPlaySe = true});
        }));
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("pvp_divisionlist_title"));
    ELEMENT(List<DivisionCell>, mDivisionList, text("pvp_divisionlist_none"), icon("bolt"));

    // Brings the user's division into sight.
    void AnimInEnd() override {
        constexpr int kRowsSeen = 3;
        ViewBase::AnimInEnd();
        // The last row that can be on top while three rows are still seen. With 10 divisions that
        // is row 7: a user in row 9 gets rows 7 to 9, while one in row 4 has his own row on top.
        int lastTopRow = mDivisionList->count() - kRowsSeen;
        int topRow = std::min(mOwnRow, lastTopRow);
        // Row 0 needs no scrolling. In a list of three rows or fewer, lastTopRow is 0 or less, so
        // that doesn't move either.
        if (topRow > 0) mDivisionList->LerpToIndex(topRow);
    }
    // Counts the rows of the sorted list from 0, so it isn't the division's number. Scene::Show()
    // sets it.
    int mOwnRow = 0;  // that of the user's division
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        int now = mBuilder->mDivisionId;
        // Highest number first. The row must be looked up in this sorted array, not in the
        // builder's: with divisions 1 to 5 and the user in 4, it is 1.
        auto divisions = mBuilder->mDivisions.sorted([](auto& a, auto& b) { return a->division > b->division; });
        mView->mOwnRow = divisions.map([](auto& one) { return one->division; }).indexOf(now);
        mView->mDivisionList.Show(
            divisions, unbound([now](DivisionCell& cell, SSvPvpArenaDivision& one) { cell.Setup(one, one.division == now); }));
    }
};

// ---- Looks

void DivisionCell::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = kGap, .y = kGap});
    sized(mDivisionIcon, 130, 130);

    Node& words = column(box(node()), {}, 4, kLeft);
    put(words, mDivisionNameText, mStandardRatePointText);
    Node& mark = row(box(words), {}, 0, kLeft);
    put(mark, mIndicator);
    say(mIndicator, 22, kInk);
    // The words have no width of their own and take what the badge and the prizes leave.
    room(words, {.width = 0, .growX = 1});
    say(mDivisionNameText, 32, kInk, kLeft);
    say(mStandardRatePointText, 24, kFaint, kLeft);

    Node& prizes = row(box(node()), {}, 6);
    for (auto& icon : mRewardIcons) {
        put(prizes, icon);
        sized(icon, 88, 88);
    }
}

SCREEN("Prefabs/MatchPvP/pvp_division_composition", .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::ArenaDivisionList
