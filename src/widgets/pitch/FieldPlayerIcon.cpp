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

constexpr int kBonusHalvedOnBench = GameDef::BATTLE_EVENT_TYPE_EVENT_ARENA;
constexpr double kPulse = 1.2;               // seconds in which the frame of an effect grows once
constexpr double kLaneSeconds = 2 * kPulse;  // how long the effect of a lane is seen
constexpr Color kGold = Color::hex(0xFFD200);
constexpr float kCorner = 12;     // the radius of the icon's corners
constexpr float kFrameWidth = 4;  // of the frame of an effect

// The player's card, with less of a bonus if he sits on the bench.
Ref<SSvPlayerDetail> withBonusOfPlace(const Ref<SSvPlayerDetail>& card) {
    if (card->bonus.empty() || ExtIsField_PosIdx(card)) return card;
    auto shown = shallowCopy(card);
    shown->bonus = card->bonus.map([](auto& bonus) {
        if (bonus->type != kBonusHalvedOnBench) return bonus;
        auto half = shallowCopy(bonus);
        half->rate = bonus->rate / 2;
        return half;
    });
    return shown;
}

}  // namespace

const Palvo::Common::UI::DetailShield::Spot& FieldPlayerIcon::spot(int part) const {
    using namespace Palvo::Common::UI;
    constexpr auto kLeft = TextAlign::MiddleLeft, kRight = TextAlign::MiddleRight;
    // In the order of PlayerParts::Part: element, area from the lower left corner, size of the letters. Parts without an area are
    // never on a pitch.
    static constexpr Spot kSpots[] = {
        {"mFrame", {0, 0, 118, 102}},
        {"mNationalFlag", {32, 47, 54, 46}},
        {"mClubEmblem", {35, 47, 48, 48}},
        {"mDestPos1", {}},
        {"mDestPos2", {}},
        {"mDestLock1", {}},
        {"mDestLock2", {}},
        {"mNoTransferTxt1", {}},
        {"mNoTransferTxt2", {}},
        {"mPsIconPi", {35, 47, 48, 48}},
        {"mTacticsIconPi", {35, 47, 48, 48}},

        {"mNoPhotoGo", {37, 32, 44, 44}},
        {"mPlayerImg", {22, 26, 74, 74}},
        {"mShirtImg1", {22, 26, 74, 74}},
        {"mShirtImg2", {22, 26, 74, 74}},
        {"mShirtImg3", {22, 26, 74, 74}},
        {"mShirtImg4", {22, 26, 74, 74}},
        {"mRorizIrodiImg", {22, 26, 74, 74}},

        {"mCondIconPi", {42, 45, 34, 34}},
        {"mPosIconPi", {5, 77, 50, 20}, 15, kLeft},
        {"mLvTxt", {52, 77, 61, 20}, 15, kRight},
        {"mScoreTxt", {36, 77, 77, 20}, 14, kRight},
        {"mCareerTxt", {5, 28, 108, 16}, 12, kRight},
        {"mZIconGo", {5, 53, 22, 20}, 15},
        {"mRankImg", {}},

        {"mCaptionTxt", {5, 27, 108, 20}, 15},
        {"mCaption2Txt", {}},
        {"mClubTxtScroll", {5, 27, 108, 20}, 15},
        {"mAbiNameTxtScroll", {}},
        {"mNoEmblemTxt", {8, 58, 102, 22}, 14},
        {"mClubTxtNoScroll", {5, 27, 108, 20}, 15},

        {"mLbNoneTxt", {}},
        {"mLbStarList", {}},
        {"mPhotoIconGo", {6, 54, 20, 20}},
        {"mLockIconGo", {43, 35, 32, 32}},
        {"mCardTxt", {2, 27, 16, 20}, 14},
        {"mStarGauge", {19, 28, 57, 16}},
        {"mBonusObj", {28, 27, 54, 18}},
        {"mSpecialStatus", {0, 0, 118, 102}},
        {"mInjuryGo", {40, 47, 30, 30}},
        {"mSuspendGo", {9, 48, 28, 28}},
        {"mStarEmptyGo", {71, 52, 20, 20}},
        {"mStatusTxt", {19, 27, 48, 20}, 15},
        {"mRaritySet", {}},
        {"mNameTxt", {5, 4, 108, 20}, 18},
    };
    static_assert(std::size(kSpots) == PlayerParts::Count);

    static constexpr Spot kYearAboveGauge = {"mCareerTxt", {5, 48, 108, 16}, 12, kRight};
    if (part == PlayerParts::Career && mState->growth.hasGauge()) return kYearAboveGauge;

    // Signs that say why he can't play take the middle, and his form stands above them.
    static constexpr Spot kFormAboveSigns = {"mCondIconPi", {44, 77, 20, 20}};
    if (part == PlayerParts::Cond && RequireSpecialStatus(mShown.mDetail, mShown.mExtraInfo)) return kFormAboveSigns;

    // Around his form there is room for larger letters, unless there are such signs. In the order of Part, from Cond on.
    static constexpr Spot kAroundForm[] = {
        {"mCondIconPi", {43, 43, 32, 32}},
        {"mPosIconPi", {4, 73, 52, 23}, 18, kLeft},
        {"mLvTxt", {54, 73, 60, 23}, 18, kRight},
    };
    bool isAroundForm =
        part >= PlayerParts::Cond && part <= PlayerParts::Lv && mShown.mDisplayMode == FieldDisplayMode::Condition;
    if (isAroundForm && !RequireSpecialStatus(mShown.mDetail, mShown.mExtraInfo)) return kAroundForm[part - PlayerParts::Cond];

    return kSpots[part];
}

// ---- What it is filled with

bool FieldPlayerIcon::IsEmpty() const { return !mShown.mDetail || mShown.mDetail->is_empty; }

void FieldPlayerIcon::UpdateContents(const UpdateArgument& argument) {
    mShown = argument;
    mState = argument.mState ? argument.mState : New<FieldPlayerState>();
    SetActive(true);
    SetTouchable(!IsEmpty() || !argument.mIsNoReactWhenEmpty);
    SetBadgeActive(!IsEmpty() && argument.mCanEnhance && !argument.mDetail->f_lock_enha);
    SwitchDisplay(argument.mDisplayMode);
}

void FieldPlayerIcon::SwitchDisplay(FieldDisplayMode mode) {
    // For each FieldDisplayMode, what a card calls it. The last two are MAX, which is never shown, and LevelUp.
    constexpr DisplayMode kModes[] = {Condition, PlayerImg, PlayStyle, Tactics, NationalFlag, Club, MixMode, MixMode};
    mShown.mDisplayMode = mode;
    if (IsEmpty()) return showEmpty();

    auto card = withBonusOfPlace(mShown.mDetail);
    if (mState->growth.isShown) {
        card = shallowCopy(card);
        card->lv = mState->growth.level;
    }
    mLevel = card->lv;

    ExtraInfo extra = mShown.mExtraInfo;
    if (mState->playable) {  // the matches that he may still play in the star challenge
        extra.mScModeActPt = mState->playable;
        extra.mScModeActPtBefore = mState->playableBefore;
    }
    PopulateData(card, kModes[int(mode)], extra);
    // How long he is out gives way to a gauge; the sign of his injury stays.
    if (mState->growth.hasGauge() || extra.mScModeActPt) Remove(Palvo::Common::UI::PlayerParts::CoverText);
}

void FieldPlayerIcon::showEmpty() {
    PopulateData(Full());  // forgets the player who was there
    constexpr int kNobodysId = 0;
    Filling filling(*this, kNobodysId);  // hides at the end of this function what was not put there again
    Picture(Palvo::Common::UI::PlayerParts::Frame, "icon_player_orga_base_empty.png");
    if (!mShown.mIsNoReactWhenEmpty) Sign(Palvo::Common::UI::PlayerParts::Lock, "plus", {1, 1, 1, .8f});
}

void FieldPlayerIcon::SetEnableDraw(bool isEnabled) { mIsDimmed = !isEnabled; }

// ---- What is special about him

void FieldPlayerIcon::SetMark(Mark mark, bool isActive) {
    mState->marks = uint8_t(isActive ? mState->marks | 1 << mark : mState->marks & ~(1 << mark));
}

void FieldPlayerIcon::PlayEffect(Ability ability, bool isHighlighted, double seconds) {
    if (ability == Lane) seconds = std::min(seconds, kLaneSeconds);
    double now = Clock::time();
    mState->effects[ability] = {isHighlighted, now, now + seconds};
}

bool FieldPlayerIcon::IsPlaying(Ability ability) const { return Clock::time() < mState->effects[ability].until; }

// Flames of a play style that has burst, in the colour of its stage.
void FieldPlayerIcon::drawExplosion(engine::DrawList& list) const {
    // From the first stage of a burst to the third.
    constexpr Color kStages[] = {Color::hex(0x46B4FF), Color::hex(0xFFC62E), Color::hex(0xFF4A2E)};
    constexpr int kFlames = 7;
    constexpr double kFlickering = 9;  // radians a second
    constexpr double kApart = 2.4;     // radians between neighbours, so that they don't flicker as one
    int stage = IsEmpty() || !mShown.mHasFlames ? 0 : mShown.mDetail->ps_expl_act;
    if (stage < 1 || stage > int(std::size(kStages))) return;

    Rect area = node().rect();
    Color color = kStages[stage - 1];
    Color tip = palette::faded(color, 0);
    list.shadow(area, color, kCorner, 16);
    float width = area.width / kFlames;
    float foot = area.top() - 10;
    // On the bench they are lower, or they would cover the name of the player above.
    float heightShare = ExtIsBench_PosIdx(mShown.mDetail) ? .5f : 1;

    for (int i = 0; i < kFlames; ++i) {
        float x = area.x + width * float(i);
        float flicker = float(std::sin(Clock::time() * kFlickering + i * kApart));
        float height = 34 + 4 * float(stage) + 9 * flicker;                     // later stages have higher flames
        Vec2 top = {x + width / 2 + 3 * flicker, foot + height * heightShare};  // twice in the quad, which makes it a triangle
        list.quad(nullptr, {{x - 4, foot}, top, top, {x + width + 4, foot}}, {}, {color, tip, tip, color});
    }
}

// Draws a frame that grows around a player whom an ability reaches. If a combination and an area do, they are seen in turn.
void FieldPlayerIcon::drawEffects(engine::DrawList& list) const {
    // In the order of Ability.
    constexpr Color kAbilities[] = {Color::hex(0x46D9FF), Color::hex(0xFF6FA8), Color::hex(0x7DF08A)};
    Rect area = node().rect();
    bool alternates = IsPlaying(Combination) && IsPlaying(Area);
    Ability resting = int64_t((Clock::time() - mState->effects[Area].since) / kPulse) % 2 ? Combination : Area;

    for (Ability ability : {Lane, Combination, Area}) {
        if (!IsPlaying(ability) || (alternates && ability == resting)) continue;
        auto& effect = mState->effects[ability];
        float share = float(std::fmod(Clock::time() - effect.since, kPulse) / kPulse);
        float grown = 16 * share;
        float opacity = float(std::min(effect.until - Clock::time(), 1.0));  // fades in its last second
        Color color = effect.isHighlighted ? kGold : kAbilities[ability];
        list.border(
            {area.x - 2, area.y - 2, area.width + 4, area.height + 4}, palette::faded(color, opacity), kCorner, kFrameWidth);
        list.border({area.x - grown, area.y - grown, area.width + 2 * grown, area.height + 2 * grown},
            palette::faded(color, (1 - share) * opacity), kCorner + grown, kFrameWidth);
    }
}

// The light behind him.
void FieldPlayerIcon::Begin(engine::DrawList& list) const {
    // In the order of FComboEffectType.
    constexpr Color kCombos[] = {{}, Color::hex(0xBC1919), Color::hex(0x273527), Color::hex(0x9DFF9A), Color::hex(0x967DFF)};
    Rect area = node().rect();
    drawExplosion(list);
    if (mState->combo != None && !IsEmpty()) {
        double seconds = mState->combo == NotClear ? 1 : 2;  // from one flash to the next
        Color color = kCombos[mState->combo];
        color.a = .72f + .28f * float(std::sin(Clock::time() / seconds * 2 * M_PI));
        list.shadow(area, color, kCorner, 14);
        list.fill({area.x - 4, area.y - 4, area.width + 8, area.height + 8}, color, 14);
    }
    if (mIsDimmed) list.pushAlpha(.35f);  // until End()
}

void FieldPlayerIcon::End(engine::DrawList& list) const {
    // In the order of Mark.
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
    drawEffects(list);
    drawGrowth(list);

    // Between his level and the name of the player above him, there is room for no larger ones.
    constexpr float kMark = 24, kSign = 13, kInset = (kMark - kSign) / 2;
    float x = area.right() + 6 - kMark;
    float y = area.top() - 10;
    for (int i = 0; i < int(std::size(kMarks)); ++i) {
        if (!HasMark(Mark(i))) continue;
        list.panel({x, y, kMark, kMark}, kMarks[i].plate, {1, 1, 1, 1}, kMark / 2, 2);
        list.icon(kMarks[i].icon, {x + kInset, y + kInset, kSign, kSign}, {1, 1, 1, 1});
        x -= kMark - 2;  // their white edges lie on each other
    }
}

}  // namespace Palvo::Scenes::Organization
