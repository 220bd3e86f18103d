/*
 * Fills the widgets around a gacha with its data and lays them out. Each widget has a method that
 * takes the gacha and writes its texts, callbacks and visibility, while Dress() sets sizes and
 * styles. The small tests at the top decide what is shown, and the confirmation window uses the
 * bonus ones too, so that both agree on when a bonus exists. Taps on draw buttons go back to the
 * caller as an index, and the caller does the drawing.
 */
#include "scenes/gacha/DetailWidgets.h"

#include "api/ColorDef.h"
#include "api/Gacha.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"
#include "model/ext/Records.h"
#include "scenes/gacha/Draws.h"
#include "ui/EventListener.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::Gacha::Detail {

using namespace HttpRequest;
using namespace engine::kit;

// The first button decides for the whole gacha. True also means that button_list[0] exists, which
// TicketViewMake() relies on.
bool IsTicketGacha(const GachaRef& gacha) {
    return gacha && !gacha->button_list.empty() && gacha->button_list[0]->point_type == GameDef::GACHA_POINT_TYPE_TICKET;
}

// A bonus is shown only if it has a title: title_ext for that of the next draw, total_title_text for that of many draws.
bool HasStepBonus(const GachaRef& gacha) { return gacha && !gacha->title_ext.empty() && gacha->gacha_step_bonus_list; }
// Unlike a step bonus, this asks for the title alone. total_last_bonus_list may still be empty, so
// test it before reading a prize.
bool HasTotalBonus(const GachaRef& gacha) { return gacha && !gacha->total_title_text.empty(); }

void OpenBonusInfo(const GachaRef& gacha) {
    auto info = New<BonusInfo::Builder>();
    info->mGacha = gacha;
    info->AddScene();
}

// ---- Banners

void TitledBanner::Set(const String& picture, const String& name, const String& term, const Callback<>& onTap) {
    mBannerImg->Set(picture);
    // onClick() listens on the node of the picture, which has to catch rays for a tap to reach it.
    mBannerImg->SetCatchesRays(true);
    onClick() = onTap;
    mNameTxt->SetText(name);
    mTermTxt->SetText(term);
}

// Returns the stored callback by reference, so assigning to it replaces the former one.
Callback<>& TitledBanner::onClick() const { return EventListener::Get(*mBannerImg.node()).mOnClick; }

void BannerHeader::HeadViewMake(const GachaRef& gacha, const Callback<>& onContents, const Callback<>& onSecond) {
    // The small banner is only a picture: a tap on it leads where the large one would.
    auto shown = gacha->small_banner ? gacha->small_banner : gacha->banner;
    // With neither banner the picture name is empty, and the tap does nothing because the banner
    // is tested again at that time.
    mBanner->Set(shown ? shown->image + ".png" : String(), gacha->name, gacha->term_message, unbound([gacha] {
        if (gacha->banner) Shared::DestinationUtil::ExecActType(*gacha->banner);
    }));
    mContentBtnPi->onClick = onContents;
    mSecondBtnPi->onClick = onSecond;
    // is_hide_rate hides the odds, but on a box this button does something else and stays: a box
    // with is_hide_rate set still shows it.
    mSecondBtnPi->SetActive(gacha->is_box || !gacha->is_hide_rate);
}

// ---- Drawing

void GachaBtn::GachaBtnMake(const GachaRef& gacha, const Array<GachaButtonRef>& buttons, const Callback<int>& onClick) {
    // The index counts in the array passed in, not in gacha->button_list. The two can differ: the
    // screen of a box passes at most two buttons of the gacha and adds its own, 2 + 1 = 3, which
    // fills the three slots.
    FillSlots(mExecBtn, buttons, bind(this, [this, gacha, onClick](Button& button, SSvGachaButtonInfo& info, int index) {
        String price =
            info.point_type == GameDef::GACHA_POINT_TYPE_FREE
                ? T("gacha_free_text")
                : AmountText(info.point_type, gacha->is_box, IsHeadcoachGacha(gacha), LocalizedNumberFormat(CostOf(info)));
        button.SetActive(bool(price));  // there is none for a currency that the game doesn't know
        button.SetText(info.button_name);
        mPriceTxt[index]->SetText(price);
        button.onClick = unbound([onClick, index] { onClick(index); });
    }));
}

// Reads the visibility that GachaBtnMake() has set, so call it afterwards. If slot 0 is hidden for
// want of a price and slot 1 is shown, slot 1 is returned.
Button* GachaBtn::GachaTutorialBtn() const {
    for (int i = 0; i < 3; ++i)
        if (mExecBtn[i].node()->active()) return mExecBtn[i];
    return nullptr;
}

void TicketHolder::TicketViewMake(const GachaRef& gacha, const HeldItems& itemList) {
    SetActive(IsTicketGacha(gacha));
    if (!IsTicketGacha(gacha)) return;
    // Tickets are counted by the point_id of the first button. If another button took a different
    // ticket, it would not be counted here.
    auto& button = *gacha->button_list[0];
    String held = LocalizedNumberFormat(HeldCount(button.point_id, itemList));
    SetText(T("gacha_ticket_text") + "  " + AmountText(button.point_type, gacha->is_box, IsHeadcoachGacha(gacha), held));
}

// ---- Bonuses

BonusPanel::BonusDetail BonusPanel::TotalOf(const SSvGacha& gacha) {
    return {
        .mTitle = gacha.total_title_text,
        .mPrizes = gacha.total_last_bonus_list,
        .mPrizeName = gacha.last_bonus_item_text,
        .mInfoTitle = gacha.remain_last_get_info1,
        .mInfoValue = gacha.remain_last_get_info2,
    };
}

void BonusPanel::Show(const BonusDetail& detail) {
    FillSlots(mBonusIcons, detail.mPrizes, [](Shared::MultiIcon2& icon, SSvPrizeDialogCell& cell) { icon.SetUp(Ref(&cell)); });
    mTitleText->SetText(detail.mTitle);
    mDetailText->SetText(detail.mPrizeName);
    // The line needs both halves. "Left" and "3" give "Left 3" with the 3 coloured; with one of
    // them missing the text is emptied, which also clears what an earlier call wrote.
    bool hasInfo = !detail.mInfoTitle.empty() && !detail.mInfoValue.empty();
    mInfoText->SetText(hasInfo ? detail.mInfoTitle + " " + ColorExt::color(detail.mInfoValue, kBoostOnDark) : String(""));
}

// Needs a gacha that is not null, as its title is read before any test. At most two details are
// added, one for each panel.
void BonusFooter::BonusViewMake(const GachaRef& gacha) {
    Array<BonusPanel::BonusDetail> details(0);

    // First comes the bonus of the next draw. A gacha with steps also tells what its step guarantees.
    bool hasBonusOfDraw = !gacha->title_ext.empty() && gacha->bonus_item_list;
    // A title_ext with either a step list or a prize list is enough. With the title alone there is
    // nothing to show for the next draw.
    if (HasStepBonus(gacha) || hasBonusOfDraw) {
        BonusPanel::BonusDetail next;
        next.mTitle = gacha->title_ext;
        next.mPrizes = gacha->bonus_item_list;
        next.mPrizeName = gacha->detail_text;
        if (HasStepBonus(gacha)) {
            next.mInfoTitle = gacha->category_title_text;
            next.mInfoValue = gacha->category_text;
        }
        details.add(next);
    }

    if (HasTotalBonus(gacha)) details.add(BonusPanel::TotalOf(*gacha));

    SetActive(!details.empty());
    FillSlots(mBonusPanels, details, [](BonusPanel& panel, BonusPanel::BonusDetail& detail) { panel.Show(detail); });
    // A bonus that has just title_ext and bonus_item_list appears in a panel, yet has no details
    // to open, so the footer shows without this button.
    mBonusInfoBtnPi->SetActive(HasStepBonus(gacha) || HasTotalBonus(gacha));
    mBonusInfoBtnPi->onClick = unbound([gacha] { OpenBonusInfo(gacha); });
}

// ---- Looks

void Darken(Button& button) {
    auto* ground = button.node().GetComponent<Image>();
    ground->SetColor(kPlate);
    ground->SetShape({.radius = kRound, .border = 2, .borderColor = faded(kSoft, .4f)});
    // The style is copied and put back with another colour, so the size and alignment of the label
    // stay as they were.
    TextStyle style = button.label()->style();
    style.color = kWhite;
    button.label()->SetStyle(style);
}

// Stretches a node between two corners, which are given as shares of its parent.
static void placeByShares(Node& node, Vec2 from, Vec2 to) {
    // Fill() comes first, as the anchors set after it narrow the area from the whole parent to the
    // given shares.
    node.Fill();
    node.SetAnchorMin(from);
    node.SetAnchorMax(to);
}

void TitledBanner::Dress() {
    room(node(), {.width = 470, .height = 144, .minHeight = 144, .growX = 1, .growY = 0});
    mBannerImg.node()->Fill();
    // At 470 by 144 the name spans about 16 to 282 across and 60 to 112 up. The term ends at .42,
    // where the name begins, so changing one of these shares means changing the other.
    placeByShares(*mNameTxt.node(), {.035f, .42f}, {.6f, .78f});
    placeByShares(*mTermTxt.node(), {.04f, .22f}, {.6f, .42f});
    shout(mNameTxt, 44, kCream);
    // Taken after shout(), so that the copy keeps its size and colour, and alignment and least
    // size are changed on top.
    TextStyle style = mNameTxt->style();
    style.align = kLeft;
    style.minSize = 18;
    mNameTxt->SetStyle(style);
    say(mTermTxt, 22, kWhite, kLeft, kRegular);
}

void BannerHeader::Dress() {
    constexpr float kHeight = 144;
    room(row(node(), {}, kGap), {.width = 710, .height = kHeight, .minHeight = kHeight, .growX = 1, .growY = 0});
    Node& buttons = column(box(node()), {}, 8, kCenter);
    put(buttons, mContentBtnPi, mSecondBtnPi);
    room(buttons, {.width = 220, .height = kHeight, .growX = 0});
    // Two buttons and the gap fill the height exactly: 68 + 8 + 68 = 144.
    sized(mContentBtnPi, 220, 68);
    sized(mSecondBtnPi, 220, 68);
    Darken(*mContentBtnPi);
    Darken(*mSecondBtnPi);
}

void GachaBtn::Dress() {
    constexpr float kHeight = 104;
    room(row(node(), {}, kGap), {.width = 710, .height = kHeight, .minHeight = kHeight, .growX = 1, .growY = 0});
    for (int i = 0; i < 3; ++i) {
        Shared::PricedButton::Place(*mExecBtn[i].node(), *mPriceTxt[i].node());
        room(*mExecBtn[i].node(), {.width = 200, .height = kHeight, .growX = 1});  // equally wide, whatever they say
        say(mPriceTxt[i], 26);
        mPriceTxt[i]->SetRadius(19);
    }
}

void BonusPanel::Dress() {
    row(plate(node(), kDeep), {.x = 10, .y = 8}, 8, kLeft);
    room(node(), {.width = 200, .height = 104, .minHeight = 104, .growX = 1});
    // With the padding of 8 above and below, an icon takes 84 + 16 = 100 of the 104 in height.
    for (int i = 0; i < 3; ++i) sized(mBonusIcons[i], 72, 84);
    Node& texts = column(box(node()), {}, 0, kLeft);
    room(texts, {.width = 100, .growX = 1});
    put(texts, mTitleText, mDetailText, mInfoText);
    say(mTitleText, 22, kGold, kLeft);
    say(mDetailText, 20, kWhite, kLeft, kRegular);
    say(mInfoText, 20, kWhite, kLeft);
}

void BonusFooter::Dress() {
    constexpr float kHeight = 104;
    room(row(node(), {}, 8), {.width = 710, .height = kHeight, .growX = 1, .growY = 0});
    Darken(*mBonusInfoBtnPi);
    // Read after Darken(), so that the copy already has the white colour. Size and maxSize are set
    // together, to keep the two from disagreeing.
    TextStyle words = mBonusInfoBtnPi->label()->style();
    words.size = words.maxSize = 20;
    mBonusInfoBtnPi->label()->SetStyle(words);
    sized(mBonusInfoBtnPi, 112, kHeight);
}

}  // namespace Palvo::Scenes::Gacha::Detail
