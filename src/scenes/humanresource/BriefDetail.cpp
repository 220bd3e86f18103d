/*
 * Shows a manager or an agent in one panel. ShowPerson() fills what both have and hides the rest,
 * and ShowManager() builds on it and turns the manager's parts on again. PopulateAndShow() and
 * AgentPopulateAndShow() end by fading the panel in, while PopulateListShow() fills a row without
 * a fade. Since a panel can be filled again with somebody else, the order of these steps matters.
 */
#include "scenes/humanresource/BriefDetail.h"

#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/SecondMode.h"
#include "engine/ui/Kit.h"
#include "model/ext/Clubs.h"
#include "model/ext/Formations.h"
#include "scenes/humanresource/Staff.h"
#include "ui/EventListener.h"
#include "ui/Moves.h"

namespace Palvo::Scenes::ManagerContract {

using namespace engine::kit;
using namespace HttpRequest;

constexpr bool kWithGrades = true;  // the icons of his tactics show their grades

// Shows who somebody is, and leaves out all that only managers have.
void BriefDetail::ShowPerson(const String& name, int country) {
    mNameTxt->SetText(name);
    mFlag->SetFlag(country);
    mNationalityTxt->SetText(GetCountryNameShort(country));
    mStyle->SetActive(false);
    mBuyTtlTxt->SetActive(false);
    mBuyNum->SetActive(false);
    mHotFlg->SetActive(false);
    mAvailabilityTxt->SetActive(false);
}

// The part that the panel and the list row share. The manager and his ManagerBase must exist, as
// they are read unchecked, but the offer and FComboBase may be null.
void BriefDetail::ShowManager(
    const Manager& manager, const Offer& offer, ManagerDetailShield::DisplayMode mode, bool showsGrades) {
    auto& base = *manager->ManagerBase;
    mShield->PopulateData(manager, mode);
    ShowPerson(base.name, base.country);

    // Must come after ShowPerson(), which has just hidden these three. The marks mHotFlg and
    // mAvailabilityTxt stay hidden until a caller turns them on.
    mStyle->SetActive(true);
    mBuyTtlTxt->SetActive(true);
    mBuyNum->SetActive(true);
    // Without an offer there is no price: a dash in dark ink stands there without a plate. The
    // white text of a price needs the navy plate behind it.
    mBuyNum->SetText(offer ? Staff::Price(offer->cost) : String("-"));
    mBuyNum->SetPlate(offer ? kNavy : kNothing);
    mBuyNum->SetColor(offer ? kWhite : kInk);

    // Set anew each time, because PopulateListShow() may have put the name and colour of a tactic
    // here before.
    mTacticTtlTxt->SetText(T("manager_detail_good_tactics"));
    mTacticTtlTxt->SetColor(kFaint);
    for (int i = 0; i < mTactics.size(); ++i) {
        // An icon beyond the end of the list is hidden. With two tactics, the third icon has i =
        // 2, and 2 < 2 fails.
        mTactics[i]->SetActive(i < base.tactics_list.size());
        if (auto tactics = base.tactics_list.get(i)) mTactics[i]->UpdateIcon(tactics, showsGrades);
    }
    mFormationCombo->UpdateContents(manager->FComboBase, manager->ManagerId);
    mFormationNameTxt->SetText(manager->FComboBase ? manager->FComboBase->name : String(""));
}

void BriefDetail::PopulateAndShow(const Manager& manager, const Offer& offer, bool isAlphaIn, bool isOwnManager) {
    ShowManager(manager, offer, ManagerDetailShield::Face, kWithGrades);
    // Only after ShowManager(), which hides this tag by way of ShowPerson().
    mAvailabilityTxt->SetActive(isOwnManager);
    Appear(isAlphaIn);
}

void BriefDetail::PopulateListShow(const Manager& manager, const Offer& offer, ManagerDetailShield::DisplayMode mode) {
    ShowManager(manager, offer, mode, !kWithGrades);
    mShield->SetIsNew(offer && offer->is_new == 1);
    mHotFlg->SetActive(offer && offer->recommend == 1);

    // The title has room for the name of one of his tactics: the last one whose icon is seen.
    auto& tactics = manager->ManagerBase->tactics_list;
    // Keeps the general title from ShowManager(), and keeps the index below from falling under 0.
    if (tactics.empty()) return;
    // The smaller size decides: five tactics on three icons give index 3 - 1 = 2, the third
    // tactic, while two tactics give index 1, the second.
    int lastShown = tactics[std::min(tactics.size(), mTactics.size()) - 1]->id;
    String nameOfTactics = FormationComboTxt(lastShown);
    mTacticTtlTxt->SetText(nameOfTactics);
    mTacticTtlTxt->SetColor(ColorDef::GetTacticColor(lastShown));
}

void BriefDetail::AgentPopulateAndShow(const Ref<SSvZMAgentInfo>& agent, bool isAlphaIn) {
    mShield->PopulateData(agent);
    ShowPerson(agent->name, agent->country);
    Appear(isAlphaIn);
}

void BriefDetail::Appear(bool isAlphaIn) {
    // AlphaIn01() serves kFadesFromNothing, and AlphaIn() serves kFadesFromPresentLook.
    if (isAlphaIn) DaskExtensions::AlphaIn01(node());
    else DaskExtensions::AlphaIn(node());
}

void BriefDetail::Hide() { DaskExtensions::AlphaOut(node()); }

void BriefDetail::SetOnClick(const Callback<>& click) {
    // The card and the tactic icons would otherwise take the tap before it reaches the panel.
    mShield->SetTouchable(false);
    for (auto& icon : mTactics) icon->SetCatchesRays(false);
    EventListener::Get(node()).mOnClick = click;
}

// Gives null for any other request, so the caller has to check. The last two parts lie within
// mStyle, which is hidden while an agent is shown.
Node* BriefDetail::PartFor(int guideRequest) const {
    using PALVO::Server::Define::GameDef;
    switch (guideRequest) {
        case GameDef::SKIT_CL_FLAG_HEADCOACH_MONEY: return mBuyNum.node();
        case GameDef::SKIT_CL_FLAG_HEADCOACH_TACTICS: return mGoodtacticsRect.node();
        case GameDef::SKIT_CL_FLAG_HEADCOACH_FORMATION_COMBO: return mFormationComboRect.node();
        default: return nullptr;
    }
}

// ---- Looks

void BriefDetail::Dress() {
    constexpr float kTacticIcon = 60, kComboIcon = 62;
    row(card(node()), {.left = 12, .right = 14, .y = 10}, 14);
    put(node(), mShield);
    sized(mShield, 156, 210);
    Node& words = column(box(node()), {}, 6, kLeft);
    room(words, {.width = 440, .growX = 1});

    put(row(box(words), {}, 8, kLeft), mNameTxt, mFlag, mNationalityTxt);
    say(mNameTxt, 30, kInk, kLeft);
    room(*mNameTxt.node(), {.width = 200, .growX = 1});
    sized(mFlag, 44, 30);
    say(mNationalityTxt, 20, kFaint, kLeft, kRegular);

    put(words, mStyle);
    Node& boxes = put(row(*mStyle.node(), {}, 8), mGoodtacticsRect, mFormationComboRect);
    for (auto& part : boxes.children()) plate(column(*part, {.top = 4, .bottom = 6, .x = 8}, 2, kCenter), kPanel, 10);
    // Doesn't grow, so the formation's box gets the spare width for its long names. The 200 just
    // hold the icons: 3 * 60 and two gaps of 2 make 184, plus 8 of padding on either side.
    room(*mGoodtacticsRect.node(), {.width = 200, .growX = 0});

    put(*mGoodtacticsRect.node(), mTacticTtlTxt);
    Node& icons = row(box(*mGoodtacticsRect.node()), {}, 2);
    for (auto& icon : mTactics) {
        put(icons, icon);
        sized(icon, kTacticIcon, kTacticIcon);
    }

    room(*mFormationComboRect.node(), {.width = 240, .growX = 1});
    put(*mFormationComboRect.node(), mFormationTtlTxt);
    put(row(box(*mFormationComboRect.node()), {}, 6, kLeft), mFormationCombo, mFormationNameTxt);
    sized(mFormationCombo, kComboIcon, kComboIcon);
    room(*mFormationNameTxt.node(), {.width = 120, .growX = 1});
    say(mFormationNameTxt, 23, kInk, kLeft);
    for (auto* caption : {&mTacticTtlTxt, &mFormationTtlTxt}) say(*caption, 19, kFaint);

    put(row(box(words), {}, 10, kLeft), mBuyTtlTxt, mBuyNum, mHotFlg, mAvailabilityTxt);
    say(mBuyTtlTxt, 20, kFaint, kLeft, kRegular);
    say(mBuyNum, 28);
    // The pairs hold pointers to the elements, since the loop has to style the members themselves.
    for (auto [tag, color] : {std::pair{&mHotFlg, kBad}, {&mAvailabilityTxt, kGood}}) {
        say(*tag, 22);
        (*tag)->SetPlate(color);
    }
}

}  // namespace Palvo::Scenes::ManagerContract
