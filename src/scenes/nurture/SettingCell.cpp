/*
 * Fills and lays out the lines of the settings. A SettingCell has a two-way switch and a stepper,
 * and the screen picks one by calling Switch or Step; CardPlace shows either a card or a free
 * place. The cells keep no value of their own: they show what they are given and report the user's
 * choice through the callback.
 */
#include "scenes/nurture/SettingCell.h"

#include "api/GameDef.h"
#include "api/MasterMisc.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "shell/Webview.h"

namespace Palvo::Scenes::StarChallenge {

using namespace engine::kit;

constexpr Vec2 kValueSize = {330, 64};

void ShowAutoHelp() {
    // When ShowHelp returns false, the general help page opens instead.
    if (!Webview::ShowHelp(PALVO::Server::Define::GameDef::MISC_HELP_URL_TYPE_EVENT_NURTURE_AUTO_SETTING))
        Webview::Show(Palvo::Base::ConstUrl::s_HELP_URL);
}

void CardPlace::Show(const Kind& kind, int rank) {
    // Just one of the two is active, and the card's image is set only if there is a kind. The rank
    // doesn't depend on that: 2 shows as "2", and 0 or less empties the text.
    mFreeImg->SetActive(!kind);
    mPicture->SetActive(bool(kind));
    if (kind) mPicture->mCard->SetCardImage(kind);
    mRankTxt->SetText(rank > 0 ? Format::number(int64_t(rank)) : String(""));
}

// Switch and Step each hide the other's control but don't show their own again, so a cell has to
// keep to one of them.
void SettingCell::Switch(const String& title, int value, const Callback<int>& chosen) {
    mTitleTxt->SetText(title);
    mSteps->SetActive(false);
    mToggles->SetSide(value);
    mToggles->mOnChosen = chosen;
}

void SettingCell::Step(const String& title, const String& value, const Callback<int>& step) {
    mTitleTxt->SetText(title);
    mTitleTxt->SetActive(!title.empty());
    mValueTxt->SetText(value);
    mToggles->SetActive(false);

    // Without a title, the value takes the whole line.
    float growth = title.empty() ? 1.f : 0.f;
    room(*mSteps.node(), {.width = kValueSize.x, .height = kValueSize.y, .growX = growth});
    // Both buttons share one callback and differ only in the sign. The label doesn't change here,
    // so the receiver has to call Step again with the new value.
    mLeftBtn->onClick = unbound([step] { step(-1); });
    mRightBtn->onClick = unbound([step] { step(1); });
}

// ---- Looks

void CardPlace::Dress() {
    constexpr Vec2 kSize = {116, 152};
    constexpr float kBadge = 40;
    // The least size equals the size and nothing grows, so a long title beside it can't squeeze
    // the card.
    room(node(), {.width = kSize.x, .height = kSize.y, .minWidth = kSize.x, .minHeight = kSize.y, .growX = 0, .growY = 0});
    pin(*mFreeImg.node(), {.5f, .5f}, kSize);
    paint(*mFreeImg.node(), kNavy,
        {.radius = kRound, .border = 2, .borderColor = kSoft, .icon = "plus", .iconShare = .3f, .iconColor = faded(kSoft, .5f)});
    pin(*mPicture.node(), {.5f, .5f}, kSize);

    dock(*mRankTxt.node(), {0, 1}, {-6, 6}, {kBadge, kBadge});
    say(mRankTxt, 26, kInk);
    mRankTxt->SetPlate(kGold);
    mRankTxt->SetRadius(kBadge / 2);
    mRankTxt->SetMargin({13, 2});  // so that one digit gets a round plate
}

void SettingCell::Dress() {
    row(plate(node(), kPanel), {.left = 14, .right = 10, .y = 10});
    put(node(), mCard, mTitleTxt, mInfoBtn, mToggles, mSteps);
    mTitleTxt->SetStyle(text(24, kInk, kLeft, kBold));
    room(*mTitleTxt.node(), {.width = 100, .growX = 1});
    face(mInfoBtn, "question", 52);
    hide(mInfoBtn);
    // The switch is as wide as the stepper, 330, so that the values line up from cell to cell.
    room(*mToggles.node(), {.width = kValueSize.x, .minWidth = kValueSize.x, .growX = 0});

    put(row(*mSteps.node()), mLeftBtn, mValueTxt, mRightBtn);
    room(*mSteps.node(), {.minWidth = kValueSize.x, .minHeight = kValueSize.y});
    face(mLeftBtn, "chevron-left", kValueSize.y);
    face(mRightBtn, "chevron-right", kValueSize.y);
    say(mValueTxt, 24, kInk);
    // The text grows from 150 into the width that the two buttons leave.
    room(*mValueTxt.node(), {.width = 150, .height = kValueSize.y, .growX = 1});
}

}  // namespace Palvo::Scenes::StarChallenge
