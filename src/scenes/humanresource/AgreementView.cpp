/*
 * Fills and lays out the window that shows the terms of a contract. DressAround() builds it around
 * the card that a view hands in, and leaves the salary and the caution hidden. ShowTerms() fills
 * in the name, the price and the club's coins, while ShowSalary() brings out the two hidden parts.
 */
#include "scenes/humanresource/AgreementView.h"

#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "scenes/humanresource/Staff.h"

namespace Palvo::Scenes {

using namespace engine::kit;

void AgreementView::ShowTerms(const String& name, const String& price, int cost) {
    // Without resource info the club counts as having 0 coins, so any cost above 0 turns the price
    // red.
    int coin = Context::GetResourceInfo() ? Context::GetResourceInfo()->coin : 0;
    mNameText->SetText(name);
    mPosMoneyText->SetText(Staff::CoinTag() + LocalizedNumberFormat(coin));
    mCostText->SetText(price);
    // Coins that just suffice are enough: with 500 coins a cost of 500 stays white, and 501 turns
    // red.
    mCostText->SetColor(coin < cost ? kBadOnDark : kWhite);
}

void AgreementView::ShowSalary(int salary) {
    mSalary->SetActive(true);
    mSalaryText->SetText(Staff::CoinTag() + LocalizedNumberFormat(salary));
    mCautionText->SetActive(true);
}

// ---- Looks

void AgreementView::DressAround(const engine::ElementBase& card) {
    Node& sheet = put(window(node()), mNameText);
    shout(mNameText, 44);

    Node& terms = put(row(box(sheet), {.left = 10}, 24), card);
    sized(card, 230, 310);

    Node& lines = column(box(terms), {}, 10, kCenter);
    room(lines, {.width = 380, .growX = 1});
    auto line = [&](Node& ground, auto& caption, auto& value, float size) {
        column(plate(ground, kRaised), {.x = 18, .y = 8}, 0);
        put(ground, caption, value);
        say(caption, 22, kSoft, kLeft, kRegular);
        say(value, size, kWhite, kRight);
    };
    line(box(lines), mCostTitle, mCostText, 44);
    put(lines, mSalary);
    line(*mSalary, mSalaryTitle, mSalaryText, 32);
    line(box(lines), mPosMoneyTitle, mPosMoneyText, 32);

    put(sheet, mCautionText, mScoutBtn);
    mCautionText->SetStyle(text(22, kSoft, kCenter));
    put(row(box(sheet)), mBkBtn, mDetailBtn);
    for (auto* button : {&mScoutBtn, &mBkBtn, &mDetailBtn}) room(*button->node(), {.width = 300, .height = kControl, .growX = 1});
    // Has to match ShowSalary(), which turns on just these two.
    hide(mSalary);
    hide(mCautionText);
}

}  // namespace Palvo::Scenes
