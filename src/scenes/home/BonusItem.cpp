#include "scenes/home/BonusItem.h"

#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/Prize.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Palette.h"
#include "model/ClWearData.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"
#include "widgets/MultiIcon.h"

WIDGET(Palvo::Scenes::LoginBonus::New_::BonusItem)

namespace Palvo::Scenes::LoginBonus::New_ {

using PALVO::Server::Define::GameDef;

constexpr Color kToday = palette::kGold, kStamp = Color::hex(0xDC1A44);
// The first index says whether it is for an event, the second whether it is special.
constexpr Color kPickups[2][2] = {{Color::hex(0xD7BA8B), Color::hex(0xEFC1D0)}, {Color::hex(0xE5BE43), Color::hex(0xC61273)}};
constexpr float kStampTime = .3f, kFrom = 2.2f;

void BonusItem::Show(const Ref<Day>& day, bool isEvent, const Callback<>& onTap) {
    auto cell = day->prize_list.get(0);
    mState = day->state;
    mStamp = mState == Received;
    bool isSpecial = day->is_pickup == GameDef::LOGIN_STAMP_PICKUP_TYPE_SPECIAL;
    Color frame = day->is_pickup ? kPickups[isEvent][isSpecial] : palette::kPanel;
    if (auto* panel = node().GetComponent<Image>()) panel->SetColor(frame);
    mDateText->SetText(day->date);
    mDateText->SetColor(isEvent && isSpecial ? palette::kWhite : palette::kInk);
    mIcon->SetActive(bool(cell));
    if (!cell) return;
    mIcon->SetUp(cell);
    if (!onTap) return;
    mIcon->SetClickEvent(onTap);
    EventListener::Get(node()).mOnClick = onTap;
}

void BonusItem::MarkLastDays() { mDateText->SetColor(ColorDef::TextColor_Red); }

Routine BonusItem::AnimGet() {
    Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_LEVEL_UP);
    for (mStamp = 0; mStamp < 1; mStamp = std::min(1.f, mStamp + Clock::deltaTime() / kStampTime)) co_await nextFrame();
}

// The stamp comes down from above, so it is drawn over the item.
void BonusItem::End(engine::DrawList& list) const {
    if (mState == Today) list.border(node().rect(), kToday, 14, 5);
    if (mStamp <= 0) return;
    Vec2 middle = mIcon->node().boundsIn(node()).center();
    float size = 64 * (kFrom + (1 - kFrom) * mStamp);
    float alpha = mStamp * .95f;
    Rect area = {middle.x - size / 2, middle.y - size / 2, size, size};
    list.fill(area, {1, 1, 1, alpha}, size / 2);
    list.border(area, {kStamp.r, kStamp.g, kStamp.b, alpha}, size / 2, 5);
    list.icon("check", {area.x + 12, area.y + 12, size - 24, size - 24}, {kStamp.r, kStamp.g, kStamp.b, alpha});
}

}  // namespace Palvo::Scenes::LoginBonus::New_
