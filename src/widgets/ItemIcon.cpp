/*
 * Shows an item with its count and answers taps on it. The overloads for a prize turn it into an
 * UpdateArgument, and the one that takes such an argument stores it in mShown and sets caption,
 * plate, greyness and picture from it. A later tap reads mShown again, to decide between mOnClick
 * and ShowDetail and to tell the detail scene what to show. The glow and the tick have flags of
 * their own, which an update leaves alone.
 */
#include "widgets/ItemIcon.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Palette.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/open/Details.h"
#include "model/open/Shop.h"
#include "ui/AbName.h"
#include "ui/Sound.h"
#include "widgets/Tag.h"

using PALVO::Server::Define::GameDef;
using namespace Palvo::HttpRequest;

WIDGET(ItemIcon)
WIDGET(IconItemSkillLearning)

namespace {

// Nobody can use two of the same title or kit, so there is nothing to count.
bool isCounted(int type) {
    constexpr int kSingle[] = {GameDef::PRIZE_TYPE_USER_TITLE, GameDef::PRIZE_TYPE_EMBLEM, GameDef::PRIZE_TYPE_UNIFORM,
        GameDef::PRIZE_TYPE_UNIFORM_SET, GameDef::PRIZE_TYPE_CLUBHOUSE_BACKGROUND};
    return std::find(std::begin(kSingle), std::end(kSingle), type) == std::end(kSingle);
}

String countOf(const ItemIcon::UpdateArgument& shown) {
    using Format = ItemIcon::NumFormatType;
    if (shown.mFormatType == Format::NoDisp || !isCounted(shown.mType)) return "";
    String number = Palvo::LocalizedNumberFormat(shown.mNum);
    // The x goes on before the colour, so that it turns red with the number. Coins keep the bare
    // number.
    if (shown.mFormatType == Format::AutoPrefix && !IsPrizeTypeCoin(shown.mType)) number = "x" + number;
    return shown.mEnoughNum ? number : "<color=#ff0000>" + number + "</color>";
}

String pictureOf(const ItemIcon::UpdateArgument& shown) {
    String special = AbName::Icon::PngImg(shown.mSpesialImage);
    if (!special.empty()) return special;
    // Only a player without a special picture gets past this line. His face comes from his record,
    // not from mId, and without a record it is asked for with zeros.
    if (shown.mType != GameDef::PRIZE_TYPE_PLAYER) return AbName::Icon::Item(shown.mType, shown.mId);
    if (shown.mPlayer) return AbName::Icon::PlayerFace_S(shown.mPlayer->d_id, shown.mPlayer->d_type);
    constexpr int kNobody = 0, kNoType = 0;
    return AbName::Icon::PlayerFace_S(kNobody, kNoType);
}

}  // namespace

void ItemIcon::UpdateContents(const UpdateArgument& shown) {
    mShown = shown;
    SetCaption(countOf(shown));
    SetCaptionPlate(shown.mEnoughNum ? palette::kPlate : palette::kWhite);  // red can't be read on the dark one
    SetEnableDraw(shown.mInteractable);                                     // without it, the icon is drawn grey
    Load(pictureOf(shown));
}

void ItemIcon::UpdateContents(const Ref<SSvPrize>& prize, bool checksOwned, NumFormatType format) {
    if (!prize) return;
    // Whatever isn't set here falls back to its default, so this also undoes the grey, the tap
    // sound or the player of an earlier update.
    UpdateArgument shown = {prize->type, prize->id, prize->num};
    shown.mEnoughNum = !checksOwned || HasEnuf(prize);
    shown.mFormatType = format;
    UpdateContents(shown);
}

void ItemIcon::UpdateWithoutCount(const Ref<SSvPrize>& prize) {
    constexpr bool kChecksOwned = true;
    UpdateContents(prize, !kChecksOwned, NumFormatType::NoDisp);
}

void ItemIcon::UpdateWithSound(const Ref<SSvPrize>& prize) {
    if (prize) UpdateContents({.mType = prize->type, .mId = prize->id, .mNum = prize->num, .mIsPlaySe = true});
}

// An icon whose tap opens the item's detail can be tapped even while it is grey.
void ItemIcon::OnPointerClick(PointerEvent&) {
    bool opensDetail = mIsShowDetail && !mOnClick;
    if (!mShown.mTouchable || (!mShown.mInteractable && !opensDetail)) return;
    // The sound comes before the validation, so a tap that is then refused the detail is heard
    // too.
    if (mShown.mIsPlaySe) Palvo::Sound::PalvoSound::PlaySe(Palvo::se_sys::SE_SYSTEM_TAP);
    if (!opensDetail) return mOnClick();

    bool isAllowed = true;
    mValidateBeforeShowDetail(isAllowed);
    if (isAllowed) ShowDetail();
}

void ItemIcon::End(engine::DrawList& list) const {
    constexpr float kRound = 14, kPulseRate = 5;
    Rect area = node().rect();
    if (mPulses) {
        Color glow = palette::kGold;
        // The sine moves the alpha between .2 and 1, with a full cycle in about 1.26 seconds (2 pi
        // / 5).
        glow.a = .6f + .4f * float(std::sin(Clock::time() * kPulseRate));
        list.border(area, glow, kRound, 5);
    }
    if (!mCovered) return;
    float side = std::min(area.width, area.height) / 2;
    list.fill(area, palette::kPlate, kRound);
    list.icon("check", {area.center().x - side / 2, area.center().y - side / 2, side, side}, palette::kWhite);
}

void ItemIcon::ShowDetail() const {
    constexpr int kNone = -1;
    // A new UpdateArgument holds -1 for both, so an icon that was never filled opens nothing.
    if (mShown.mId == kNone || mShown.mType == kNone) return;
    auto builder = New<Palvo::Scenes::ItemDetail::Builder>();
    builder->mId = mShown.mId;
    builder->mType = mShown.mType;
    builder->mPlayer = mShown.mPlayer;
    builder->mSetLayer = mSetLayer;
    builder->AddScene();
}

// With 5 required and 3 owned, the corner shows the 3 in red, the icon is grey and the tag above
// it reads 5. Owning exactly 5 is enough.
void IconItemSkillLearning::Set(int type, int id, int required, int owned) {
    bool isEnough = owned >= required;
    UpdateArgument shown = {type, id, owned};
    shown.mInteractable = isEnough;
    shown.mEnoughNum = isEnough;
    shown.mIsPlaySe = true;
    UpdateContents(shown);
    // The tag is made on the first call and kept, so later calls only change its text.
    if (!m_itemNum) {
        using namespace engine::kit;
        constexpr Vec2 kUpperEdge = {.5f, 1}, kALittleAbove = {0, 10}, kSize = {110, 26};
        m_itemNum = dock(box(node(), "m_itemNum"), kUpperEdge, kALittleAbove, kSize).AddComponent<Tag>();
        m_itemNum->SetStyle(text(18, kWhite, kCenter, kBold));
        m_itemNum->SetPlate(kDusk);
    }
    m_itemNum->SetText(Format::number(int64_t(required)));
}
