/*
 * Fills picture icons, some of which turn an id into a picture through AbName and hand it to the
 * base Icon with a caption. The icon for tactics can also keep a list and move through it in
 * OnFrame, where each change ends in the overload that takes a bare type. Two icons override Draw:
 * they let Icon draw first and then put a mark on top if a flag, set earlier by another method,
 * asks for it.
 */
#include "widgets/Icons.h"

#include "api/ColorDef.h"
#include "api/MasterCoach.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "ui/AbName.h"
#include "ui/Tween.h"

WIDGET(PlayStyleIcon)
WIDGET(TacticIcon)
WIDGET(EquipmentIcon)
WIDGET(EditIcon)
WIDGET(FanServiceIcon)
WIDGET(WearFrame)

void PlayStyleIcon::UpdateContents(int playStyleId, int playStyleMasterLv) {
    Load(AbName::Icon::PlayStyle(playStyleId));
    SetCaption(Format::number(int64_t(playStyleMasterLv)));
}

static constexpr double kTurn = 2;  // seconds for which each of several tactics is shown

void TacticIcon::UpdateIcon(int type, const String& label) {
    static constexpr const char* kPictures[] = {"balance-scale", "long-arrow-up", "refresh", "arrows-h", "bolt"};
    mType = type;
    SetCaption(label);
    // The types run without a gap from 10001 to 10005, and kPictures must keep their order: 10003
    // less Balance gives 2, the picture "refresh". None or an unknown type gets a clear colour and
    // an empty shape, so the table isn't read out of range.
    bool known = type >= Balance && type <= Counter;
    SetColor(known ? ColorDef::GetTacticColor(type) : Color{0, 0, 0, 0});
    SetShape(known ? Shape{.radius = 14, .icon = kPictures[type - Balance], .iconColor = {1, 1, 1, 1}} : Shape());
}

void TacticIcon::UpdateIcon(const Ref<Tactics>& tactics, bool showsGrade) {
    UpdateIcon(tactics->id, showsGrade ? T("manager_contract_grade_txt", tactics->grade) : String());
}

// Unless `all` is empty, `start` must be a valid index of it.
void TacticIcon::UpdateIcon(const Array<Ref<Tactics>>& all, int start) {
    mAll = all;
    mIndex = start;
    mNext = Clock::time() + kTurn;
    SetActive(!all.empty());
    if (!all.empty()) UpdateIcon(all[start]);
}

void TacticIcon::OnFrame() {
    // Fewer than two tactics need no change, and leaving here also keeps an empty list from a
    // remainder by zero below. Of three, index 2 is followed by 0.
    if (mAll.size() < 2 || Clock::time() < mNext) return;
    mNext = Clock::time() + kTurn;
    mIndex = (mIndex + 1) % mAll.size();
    UpdateIcon(mAll[mIndex]);
    TweenAlpha::Get(node(), "AlphaIn", 0, 1).PlayFromStart();
}

void EquipmentIcon::UpdateContents(const String& picture, const String& caption, bool combo) {
    Load(picture);
    SetCaption(caption);
    mCombo = combo;
}

void EquipmentIcon::Draw(engine::DrawList& list) const {
    Icon::Draw(list);
    Rect area = node().rect();
    // 28 is the mark's height of 24 and a gap of 4, as on the left.
    if (mCombo) list.icon("link", {area.x + 4, area.top() - 28, 24, 24}, palette::kGold);
}

void EditIcon::UpdateContents(Color color, const String& text) {
    Load("");  // takes the old picture away
    SetShape({.radius = 14, .border = 2, .borderColor = palette::kLine});
    SetColor(color);
    SetCaption(text);
}

void EditIcon::UpdateContents(const String& picture, const String& text) {
    // White replaces the colour that the other overload may have left.
    SetColor({1, 1, 1, 1});
    Load(picture);
    SetCaption(text);
}

void FanServiceIcon::UpdateContents(int fanServiceId, bool interactable, bool touchable) {
    Load(AbName::Icon::FanService(fanServiceId));
    SetInteractable(interactable);
    mTouchable = touchable;

    // An icon that only shows an event, in full colour but without taps, is never a chosen one.
    if (interactable && !touchable) SetCursor(false);
}

// Gear has the frames of players, but its lowest rarity is bronze, which is the third of theirs.
String WearFrame::pictureOf(int rarity) { return Format::text("icon_player_list_base{0}.png", rarity + 2); }
void WearFrame::SetIcon(int rarity) { Load(AbName::Icon::FrameImage(pictureOf(rarity))); }

void WearFrame::Draw(engine::DrawList& list) const {
    Icon::Draw(list);
    Vec2 middle = node().rect().center();
    if (mChecked) list.icon("check", {middle.x - 20, middle.y - 20, 40, 40}, palette::kWhite);
}
