#include "widgets/cards/PlayerDetailShield.h"

#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/MasterClub.h"
#include "api/Player.h"
#include "engine/T.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "model/ext/Cards.h"
#include "model/ext/Players.h"
#include "model/open/Details.h"
#include "ui/AbName.h"
#include "widgets/Marks.h"
#include "widgets/Tag.h"
#include "widgets/cards/BonusBadge.h"
#include "widgets/cards/PlayerParts.h"

WIDGET(PlayerDetailShield)

namespace Palvo::Common::UI {

using namespace HttpRequest;
using namespace PlayerParts;
using PALVO::Server::Define::GameDef;

constexpr Color kSixthStar = Color::hex(0x7DF9FF), kEvolved = Color::hex(0xFF6FA8);
constexpr int kSixStars = 6;
constexpr float kStarsBesidePoints = 86;  // the width of a row of stars that shares its line with the matches he can play

// ---- What it is filled with

void PlayerDetailShield::PopulateData(const Full& player, DisplayMode mode, const ExtraInfo& extra) {
    mPlayer = player;
    mDisplay = nullptr;
    mExtra = extra;
    ChangeMode(mode);
}

void PlayerDetailShield::PopulateData(const Display& player, DisplayMode mode, const Ref<UniformSetting>& kit) {
    mPlayer = player ? New<SSvPlayerDetail>() : nullptr;
    if (player) copySameFields(*player, *mPlayer);
    mDisplay = player;
    mExtra = {.mKit = kit};
    ChangeMode(mode);
}

void PlayerDetailShield::ChangeMode(DisplayMode mode) {
    using P = PlayerDetailShield;
    // What the middle of the card consists of in each DisplayMode.
    static constexpr Pattern kPatterns[][4] = {
        /* Condition          */ {&P::position, &P::career},
        /* PlayerImg          */ {&P::face, &P::grade, &P::career},
        /* MixMode            */ {&P::position, &P::face, &P::career},
        /* PlayStyle          */ {&P::playStyle},
        /* Tactics            */ {&P::tactics},
        /* NationalFlag       */ {&P::nation},
        /* ConditionGradeRank */ {&P::position, &P::grade, &P::career},
        /* Skill              */ {&P::playStyle, &P::skills},
        /* LimitBreak         */ {&P::position, &P::face, &P::limitBreak, &P::career},
        /* TransferTraining   */ {&P::position, &P::face, &P::destinations},
        /* Club               */ {&P::club},
        /* Ability            */ {&P::playStyle, &P::abilities},
    };

    mMode = mode;
    Filling filling(*this, mPlayer ? mPlayer->d_id : 0);  // hides at the end of this function what was not put there again
    if (!mPlayer) return;

    common();
    for (Pattern pattern : kPatterns[mode])
        if (pattern) (this->*pattern)();
    coverIfUnable();
}

void PlayerDetailShield::SetRorizIrodiPlayerTex(const Ref<engine::Texture>& face) {
    Put<RawImage>(PhotoFace).SetTexture(face);
    for (int part : {Face, Shirt, Shirt2, Shirt3, Shirt4, NoPicture}) Remove(part);  // the portrait that it replaces
}

void PlayerDetailShield::ShowDetail() const {
    if (mDisplay) Open::Detail(mDisplay);
    else Open::Detail(mPlayer);
}

// ---- What every mode shows

// The frame of a player's card. Unlike a manager's, it goes by neither country nor club.
static auto FrameOf(const PlayerDetailShield::Full& player) {
    constexpr int kOfPlayers = 1, kAnyCountry = 0;
    constexpr bool kForClub = false;
    return GetIconFrameBase(kOfPlayers, player->frame_type, player->rarity, kAnyCountry, kForClub);
}

void PlayerDetailShield::writeName(const String& text) {
    bool hasLimitBreak = mPlayer->lb_cnt > 0;
    if (!IsOnPitch()) {
        Write(Name, text, hasLimitBreak ? palette::kBoostOnDark : NameColor(FrameOf(mPlayer)));
        return;
    }

    // On a pitch, the foot of the card is pale, so light letters stand on a dark plate.
    constexpr int kWithWhiteName = 5;  // a type of frame
    if (hasLimitBreak) WriteTag(Name, text, palette::kPlate, palette::kBoostOnDark);
    else if (mPlayer->frame_type == kWithWhiteName) WriteTag(Name, text, palette::kPlate);
    else WriteTag(Name, text, palette::kNothing, ColorDef::TextColor_Black);
    Put<Tag>(Name).SetMargin({4, -2});  // a plate as high as the line of text would stick out of the foot
}

void PlayerDetailShield::common() {
    auto frame = FrameOf(mPlayer);
    if (IsOnPitch()) Picture(Frame, AbName::Icon::OrgaFrameImage(frame ? frame->frame_img_org : String()));
    else Picture(Frame, AbName::Icon::FrameImage(frame ? frame->frame_img : String()));
    writeName(GetShortOfDefaultName(mPlayer));
    stars();

    if (mPlayer->f_lock == 1 && !IsOnPitch()) Sign(Lock, "lock", palette::kWhite);
    if (IsRorizirodi(mPlayer)) Sign(Mark, "camera", palette::kWhite);
    if (IsPlayerStarMark(mPlayer->d_type)) Sign(Mark, "star", palette::kGold);

    // His red cards; his yellow ones only if he has no red one.
    bool hasRed = mPlayer->r_card > 0;
    int cards = hasRed ? mPlayer->r_card : mPlayer->y_card;
    if (cards > 0) {
        WriteTag(Penalty, Format::number(int64_t(cards)), hasRed ? palette::kBad : palette::kYellowCard);
        Put<Tag>(Penalty).SetMargin({4, 2});  // as narrow as a card
    }

    if (mExtra.mScModeActPt) showMatchesLeft();
    if (!mPlayer->bonus.empty()) Put<BonusBadge>(Bonus).Show(mPlayer->bonus);
}

// The matches that he can still play. Those that have just been used up are red, those that he has gained are green.
void PlayerDetailShield::showMatchesLeft() {
    int now = std::max(*mExtra.mScModeActPt, 0);
    int before = std::max(mExtra.mScModeActPtBefore.value_or(now), 0);
    Put<Marks>(Points).Set("futbol-o", {std::min(now, before), palette::kWhite},
        {std::abs(now - before), now < before ? palette::kBadOnDark : palette::kGoodOnDark});
}

void PlayerDetailShield::stars(bool grey) {
    if (IsOnPitch()) return;
    bool hasSix = mPlayer->rarity == kSixStars;  // six stars all have the same colour, also those of evolutions
    int evolved = hasSix ? 0 : std::min(mPlayer->evol_cnt, mPlayer->rarity);
    Color usual = grey ? palette::kOff : hasSix ? kSixthStar : palette::kGold;

    // The stars share the foot of the card with the matches that he can still play.
    const Rect& foot = spot(Stars).area;
    auto& row = Put<Marks>(Stars);
    row.node().SetSizeDelta({mExtra.mScModeActPt ? kStarsBesidePoints : foot.width, foot.height});
    row.Set("star", {mPlayer->rarity - evolved, usual}, {evolved, grey ? palette::kOff : kEvolved});
    row.SetSparkle(!grey && Shines(mPlayer->rarity));
}

// ---- Why he can't be used

bool PlayerDetailShield::RequireSpecialStatus(const Full& player, const ExtraInfo& extra) {
    return ExtIsSuspended(player) || (extra.mScModeActPt && *extra.mScModeActPt < 1);
}

void PlayerDetailShield::cover() {
    auto frame = FrameOf(mPlayer);
    if (IsOnPitch()) Picture(Cover, AbName::Icon::OrgaFrameCover_Short(frame ? frame->cover_img_short_org : String()));
    else Picture(Cover, AbName::Icon::FrameCover_Short(frame ? frame->cover_img_short : String()));
    stars(kGrey);

    // These words lie where the cover has its own, and would shine through it.
    for (int part : {Caption, Caption2, ClubName, AbilityNames, SkillRank, NoClub, NoBreak, BreakStars}) Remove(part);
}

void PlayerDetailShield::coverIfUnable() {
    if (!RequireSpecialStatus(mPlayer, mExtra)) return;
    cover();

    // The sign of an injury also tells his position, by the colour of its disc.
    const struct {
        bool holds;
        const char* icon;
        Color plate = palette::kNothing;
    } states[] = {
        {mPlayer->inj_week > 0, "medkit", ColorDef::GetPosColor(ext_pdId_to_posId(mPlayer->pd_id))},
        {mPlayer->is_loan == 1, "plane"},
        {mPlayer->sus_match > 0, "ban"},
        {mExtra.mScModeActPt && *mExtra.mScModeActPt < 1, "battery-empty"},
    };

    int part = CoverIcon;
    for (auto& state : states) {
        if (!state.holds || part > CoverIcon3) continue;
        Sign(part, state.icon, palette::kWhite, state.plate);
        ++part;
    }

    if (mPlayer->inj_week > 0) Write(CoverText, T("player_list_injured_ndication", mPlayer->inj_week));
}

void PlayerDetailShield::SetCoverUpperHalf(bool covered) {
    if (covered && mPlayer && !RequireSpecialStatus(mPlayer, mExtra)) cover();
}

void PlayerDetailShield::SetCoverLabel(Label label, const String& text) {
    // In the order of Label. For isRental, the card has an icon in place of words.
    constexpr const char* kKeys[] = {"", "player_list_is_organized_label", "", "player_list_is_joined_label",
        "player_list_is_intlc_label", "player_list_is_trovex_label"};
    if (label == Label::None || !mPlayer) return;

    // The label replaces the signs of an injury, a ban and the like.
    for (int part : {CoverIcon, CoverIcon2, CoverIcon3, CoverText}) Remove(part);
    cover();

    if (label == Label::isRental && mMode == TransferTraining) {  // a player who is only lent to the club can't go abroad
        for (int part : {Training, Training2, TrainingLock, TrainingLock2, NoTraining, NoTraining2}) Remove(part);
        portrait();
    }

    if (label == Label::isRental) Sign(CoverIcon, "exchange", palette::kWhite);
    else Write(CoverText, label == Label::isTROVEX && !text.empty() ? text : T(kKeys[int(label)]));
}

// ---- What his record means

bool PlayerDetailShield::IsPlayerStarMark(int dataType) { return dataType == GameDef::PLAYER_DATA_TYPE_TRAINING; }

bool PlayerDetailShield::IsPlayerZMark(const String& career, int dataType) {
    if (dataType == GameDef::PLAYER_DATA_TYPE_ZIZAV) return true;

    // Others of the second career have this in place of their season. Those whose faces aren't shown get no Z.
    constexpr const char* kUntold = "????";
    return career == kUntold && dataType != GameDef::PLAYER_DATA_TYPE_ZIZAV_VIEW_MASK;
}

bool PlayerDetailShield::IsShowCareer(int dataType, bool isDispCareer, const String& career) {
    return dataType != GameDef::PLAYER_DATA_TYPE_ZIZAV && isDispCareer && !career.empty();
}

}  // namespace Palvo::Common::UI
