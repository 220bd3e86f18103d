/*
 * Shows a badge as a label on a red panel. The setters all end in the text: a mark, a number or
 * nothing, and an empty text is what makes the badge inactive, so that it draws nothing and takes
 * no room. Badge keys are looked up in the context at the time of the call, so a later reply shows
 * only after another call.
 */
#include "ui/BadgeObj.h"

#include "api/Menu.h"
#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"
#include "engine/ui/Selectable.h"
#include "model/Context.h"

#include <algorithm>

using Palvo::HttpRequest::SSvBadgeInfo;

WIDGET(BadgeObj)

namespace {

constexpr float kHeight = 36;
constexpr float kBesideNumber = 8;  // on each side
constexpr int kMost = 99;

Ref<SSvBadgeInfo> infoOf(int key) {
    auto badge = Palvo::Context::GetBadgeInfo(key);
    return badge ? badge->info : nullptr;
}

}  // namespace

// The mark wins over the number. A count of 150 shows as 99, and 0 or less empties the text.
void BadgeObj::Set(bool isAttention, int num) {
    if (isAttention) SetText("！");
    else SetText(num > 0 ? String(Format::number(int64_t(std::min(num, kMost)))) : String(""));
}

void BadgeObj::Set(const Ref<SSvBadgeInfo>& info) {
    if (info) Set(info->is_pickup == 1, info->num);
    else Set(false);
}

void BadgeObj::SetSquare(const Ref<SSvBadgeInfo>& info) {
    if (info) mIsSquare = true;
    Set(info);
}

void BadgeObj::SetKey(int badgeKey) { Set(infoOf(badgeKey)); }

void BadgeObj::SetAttention(const Array<int>& badgeKeys) {
    for (int key : badgeKeys)
        if (auto info = infoOf(key); info && (info->num > 0 || info->is_pickup > 0)) Set(true);
}

void BadgeObj::OnCreate() {
    TextStyle look = style();
    look.size = 22;
    look.style = FontStyle::Bold;
    look.color = {1, 1, 1, 1};
    look.align = TextAlign::MiddleCenter;
    look.wrap = false;
    SetStyle(look);

    // On a control, it hangs a little over the upper right corner.
    bool isOnControl = node().parent() && node().parent()->GetComponent<Selectable>();
    if (!isOnControl) return;
    // Without this, a layout on the control could move the badge away from its corner. The pivot
    // of .7 lets 30% of 36, about 11 units, stick out on each side.
    node().GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    node().SetAnchorMin({1, 1});
    node().SetAnchorMax({1, 1});
    node().SetPivot({.7f, .7f});
    node().SetSizeDelta({kHeight, kHeight});
}

void BadgeObj::Draw(engine::DrawList& list) const {
    if (!Active()) return;
    constexpr float kBorder = 2;
    float radius = mIsSquare ? 4 : kHeight / 2;
    Rect area = node().rect();
    float width = Width().preferred;
    list.panel({area.center().x - width / 2, area.center().y - kHeight / 2, width, kHeight}, palette::kBad, {1, 1, 1, 1}, radius,
        kBorder);
    Label::Draw(list);
}

// Never narrower than high: a text 10 wide needs 26 and gets 36, a circle, while one 30 wide gets
// 46.
engine::Extent BadgeObj::Width() const {
    float width = Active() ? std::max(preferredWidth() + 2 * kBesideNumber, kHeight) : 0;
    return {.min = width, .preferred = width};
}

engine::Extent BadgeObj::Height(float) const { return {.preferred = Active() ? kHeight : 0}; }
