#include "scenes/home/BonusItem.h"

#include "api/GameDef.h"
#include "api/Home.h"
#include "api/Prize.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Kit.h"
#include "model/ClWearData.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"
#include "widgets/MultiIcon.h"
#include "widgets/Tag.h"

WIDGET(Palvo::Scenes::LoginBonus::New_::BonusItem)

namespace Palvo::Scenes::LoginBonus::New_ {

using PALVO::Server::Define::GameDef;

constexpr Color kToday = palette::kGold, kStamp = Color::hex(0xDC1A44);
constexpr float kStampSize = 64;   // when it has come down
constexpr float kStampTime = .3f;  // seconds
constexpr float kFromSize = 2.2f;  // how many times larger the stamp is when it begins to come down

constexpr bool kStar = true;
constexpr BonusItem::Style kUsual = {palette::kPanel, palette::kNothing, palette::kInk};
// clang-format off
// Days with a better prize. Only the usual stamp card also marks the special ones with a star.
constexpr struct {
    HttpRequest::LoginStampKind kind;
    bool isSpecial;
    BonusItem::Style style;
} kPickups[] = {
    // kind                              special  frame                 plate of the day      date
    {HttpRequest::LoginStampKind::Normal, false, {Color::hex(0xD7BA8B), Color::hex(0x845C43), Color::hex(0xF6EFDB)}},
    {HttpRequest::LoginStampKind::Normal, true,  {Color::hex(0xEFC1D0), Color::hex(0xDC1A83), Color::hex(0xFFEBEB), kStar}},
    {HttpRequest::LoginStampKind::Event,  false, {Color::hex(0x403516), Color::hex(0xE5BE43), Color::hex(0x000000)}},
    {HttpRequest::LoginStampKind::Event,  true,  {Color::hex(0x600C39), Color::hex(0xC61273), Color::hex(0xFFEBEB)}},
};
// clang-format on

BonusItem::Style BonusItem::StyleOf(const Day& day, HttpRequest::LoginStampKind kind) {
    bool isSpecial = day.is_pickup == GameDef::LOGIN_STAMP_PICKUP_TYPE_SPECIAL;
    for (auto& row : kPickups)
        if (day.is_pickup && row.kind == kind && row.isSpecial == isSpecial) return row.style;
    return kUsual;
}

void BonusItem::Show(const Day& day, const Style& style) {
    mState = day.state;
    mStamp = mState == Received ? 1.f : 0.f;
    mIsStampOnItsWay = false;  // a stamp that still comes down is for the day that stood here before
    mStyle = style;
    node().GetComponent<Image>()->SetColor(style.frame);
    mDateText->SetText(day.date);
    mDateText->SetColor(style.date);
    mDateText->SetPlate(style.dayPlate);

    auto cell = day.prize_list.get(0);
    mIcon->SetActive(bool(cell));
    if (cell) mIcon->SetUp(cell);
}

void BonusItem::SetTap(const Callback<>& onTap) {
    node().GetOrAddComponent<GroupAlpha>()->SetBlocksRays(bool(onTap));
    mIcon->SetClickEvent(onTap);  // the prize would keep the tap for itself
    EventListener::Get(node()).mOnClick = onTap;
}

Routine BonusItem::AnimGet() {
    Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_LEVEL_UP);
    mStamp = 0;
    mIsStampOnItsWay = true;
    while (mIsStampOnItsWay) {
        mStamp = std::min(1.f, mStamp + Clock::deltaTime() / kStampTime);
        mIsStampOnItsWay = mStamp < 1;
        co_await nextFrame();
    }
}

void BonusItem::Stamp() { mStamp = 1; }

// The stamp comes down from above, so it is drawn over the item.
void BonusItem::End(engine::DrawList& list) const {
    constexpr float kStarSize = 26, kCorner = 14, kLineWidth = 5, kInset = 12;
    Rect all = node().rect();
    bool isToday = mStyle.marksToday && mState == Today;
    bool isBeingStamped = mStyle.framesStamp && mIsStampOnItsWay;
    if (isToday || isBeingStamped) list.border(all, kToday, kCorner, kLineWidth);
    Rect starPlace = {all.right() - kStarSize, all.top() - kStarSize, kStarSize, kStarSize};
    if (mStyle.hasStar) list.icon("star", starPlace, palette::kGold);
    if (mStamp <= 0) return;

    // The stamp shrinks on its way down, and becomes opaque.
    Vec2 middle = mIcon->node().boundsIn(node()).center();
    float size = kStampSize * (kFromSize + (1 - kFromSize) * mStamp);
    float alpha = mStamp * .95f;
    Rect area = {middle.x - size / 2, middle.y - size / 2, size, size};
    Color red = palette::faded(kStamp, alpha);

    list.fill(area, {1, 1, 1, alpha}, size / 2);
    list.border(area, red, size / 2, kLineWidth);
    list.icon("check", {area.x + kInset, area.y + kInset, size - 2 * kInset, size - 2 * kInset}, red);
}

// ---- Looks

void BonusItem::Dress() {
    using namespace engine::kit;
    paint(node(), kPanel, {.radius = kRound});
    put(column(node(), {.x = 8, .y = 8}, 6), mDateText, mIcon);
    mDateText->SetStyle(text(20, kInk, kCenter, kBold));
    mDateText->SetMargin({10, 3});
    room(*mIcon.node(), {.width = 0, .growX = 1});
}

}  // namespace Palvo::Scenes::LoginBonus::New_
