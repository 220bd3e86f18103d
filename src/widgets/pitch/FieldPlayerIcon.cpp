#include "widgets/pitch/FieldPlayerIcon.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "model/ext/Cards.h"
#include "widgets/cards/PlayerParts.h"

#include <cmath>

WIDGET(Palvo::Scenes::Organization::FieldPlayerIcon)

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;

namespace {

constexpr int kBonusOfBench = 6;  // counts half there
constexpr Color kGold = Color::hex(0xFFD200);

// Who sits on the bench brings less.
Ref<SSvPlayerDetail> withBonusOfPlace(const Ref<SSvPlayerDetail>& card) {
    if (card->bonus.empty() || ExtIsField_PosIdx(card)) return card;
    auto shown = share(card);
    shown->bonus = card->bonus.map([](auto& bonus) {
        if (bonus->type != kBonusOfBench) return bonus;
        auto half = share(bonus);
        half->rate = bonus->rate / 2;
        return half;
    });
    return shown;
}

}  // namespace

const Palvo::Common::UI::DetailShield::Spot& FieldPlayerIcon::spot(int part) const {
    constexpr auto kLeft = TextAlign::MiddleLeft, kRight = TextAlign::MiddleRight;
    static constexpr Spot kSpots[] = {
        {"mFrame", {0, 0, 118, 102}},
        {"mNationalFlag", {32, 47, 54, 46}},
        {"mClubEmblem", {35, 47, 48, 48}},
        {"mDestPos1", {}},
        {"mDestPos2", {}},
        {"mPsIconPi", {35, 47, 48, 48}},
        {"mTacticsIconPi", {35, 47, 48, 48}},
        {"mPlayerImg", {22, 26, 74, 74}},
        {"mRorizIrodiImg", {22, 26, 74, 74}},
        {"mCondIconPi", {42, 45, 34, 34}},
        {"mPosIconPi", {5, 77, 50, 20}, 15, kLeft},
        {"mLvTxt", {52, 77, 61, 20}, 15, kRight},
        {"mScoreTxt", {36, 77, 77, 20}, 14, kRight},
        {"mCareerTxt", {5, 26, 108, 18}, 13},
        {"mZIconGo", {91, 53, 22, 20}, 15},
        {"mCaptionTxt", {5, 27, 108, 20}, 15},
        {"mCaption2Txt", {}},
        {"mLbStarList", {}},
        {"mPhotoIconGo", {5, 54, 20, 20}},
        {"mLockIconGo", {43, 35, 32, 32}},
        {"mCardTxt", {5, 48, 18, 26}, 15},
        {"mStarGauge", {24, 58, 70, 18}},
        {"mBonusObj", {4, 52, 60, 20}},
        {"mSpecialStatus", {0, 0, 118, 102}},
        {"mInjuryGo", {39, 46, 40, 40}},
        {"mSuspendGo", {84, 46, 28, 28}},
        {"mStatusTxt", {5, 27, 108, 20}, 15},
        {"mRaritySet", {}},
        {"mNameTxt", {5, 4, 108, 24}, 18},
    };
    static_assert(std::size(kSpots) == Palvo::Common::UI::PlayerParts::Count);
    return kSpots[part];
}

// ---- What it is filled with

bool FieldPlayerIcon::IsEmpty() const { return !mShown.mDetail || mShown.mDetail->is_empty; }

void FieldPlayerIcon::UpdateContents(const UpdateArgument& argument) {
    mShown = argument;
    SetActive(true);
    SetTouchable(!IsEmpty() || !argument.mIsNoReactWhenEmpty);
    SetBadgeActive(!IsEmpty() && argument.mCanEnhance && !argument.mDetail->f_lock_enha);
    SwitchDisplay(argument.mDisplayMode);
}

void FieldPlayerIcon::SwitchDisplay(FieldDisplayMode mode) {
    constexpr DisplayMode kModes[] = {Condition, PlayerImg, PlayStyle, Tactics, NationalFlag, Club, MixMode, MixMode};
    mShown.mDisplayMode = mode;
    if (IsEmpty()) return showEmpty();
    PopulateData(withBonusOfPlace(mShown.mDetail), kModes[int(mode)], mShown.mExtraInfo);
}

void FieldPlayerIcon::showEmpty() {
    PopulateData(Full());
    Filling filling(*this);
    Picture(Palvo::Common::UI::PlayerParts::Frame, "icon_player_orga_base_empty.png");
    if (!mShown.mIsNoReactWhenEmpty) Sign(Palvo::Common::UI::PlayerParts::Lock, "plus", {1, 1, 1, .8f});
}

void FieldPlayerIcon::SetEnableDraw(bool isEnabled) { mIsDimmed = !isEnabled; }

// ---- What is special about him

void FieldPlayerIcon::SetMark(Mark mark, bool isActive) {
    mMarks = uint8_t(isActive ? mMarks | 1 << mark : mMarks & ~(1 << mark));
}

void FieldPlayerIcon::PlayEffect(Ability ability, bool isOwner) { mEffects[ability] = {true, isOwner, Clock::time()}; }

// The light behind him.
void FieldPlayerIcon::Begin(engine::DrawList& list) const {
    constexpr Color kCombos[] = {{}, Color::hex(0xE23B3B), Color::hex(0x2F7A4A), Color::hex(0x9DFF9A), Color::hex(0x967DFF)};
    Rect area = node().rect();
    float beat = .72f + .28f * float(std::sin(Clock::time() * 4));
    if (mFCombo != None && !IsEmpty()) {
        Color color = kCombos[mFCombo];
        color.a = beat;
        list.shadow(area, color, 12, 14);
        list.fill({area.x - 4, area.y - 4, area.width + 8, area.height + 8}, color, 14);
    }
    if (mIsDimmed) list.pushAlpha(.35f);
}

void FieldPlayerIcon::End(engine::DrawList& list) const {
    constexpr Color kAbilities[] = {Color::hex(0x46D9FF), Color::hex(0xFF6FA8), Color::hex(0x7DF08A)};
    constexpr struct {
        const char* icon;
        Color plate;
    } kMarks[] = {
        {"graduation-cap", palette::kBoost},
        {"book", palette::kSpecial},
        {"bolt", palette::kBad},
        {"shield", palette::kAccent},
        {"link", palette::kBonus},
        {"th-large", palette::kGood},
    };
    PlayerDetailShield::End(list);
    if (mIsDimmed) list.popAlpha();
    Rect area = node().rect();
    for (int i = 0; i < 3; ++i) {
        if (!mEffects[i].isOn) continue;
        float share = float(std::fmod(Clock::time() - mEffects[i].since, 1.2) / 1.2), grown = 16 * share;
        Color color = mEffects[i].isOwner ? kGold : kAbilities[i], fading = color;
        fading.a = 1 - share;
        list.border({area.x - 2, area.y - 2, area.width + 4, area.height + 4}, color, 12, 4);
        list.border({area.x - grown, area.y - grown, area.width + 2 * grown, area.height + 2 * grown}, fading, 12 + grown, 4);
    }
    drawGrowth(list);
    float x = area.right() - 22;
    for (int i = 0; i < 6; ++i) {
        if (!(mMarks & 1 << i)) continue;
        list.panel({x, area.top() - 14, 28, 28}, kMarks[i].plate, {1, 1, 1, 1}, 14, 2);
        list.icon(kMarks[i].icon, {x + 7, area.top() - 7, 14, 14}, {1, 1, 1, 1});
        x -= 26;
    }
}

}  // namespace Palvo::Scenes::Organization
