#include "widgets/ItemIcon.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "engine/Format.h"
#include "engine/ui/Element.h"
#include "model/ext/Numbers.h"
#include "model/ext/Prizes.h"
#include "model/open/Details.h"
#include "model/open/Shop.h"
#include "ui/AbName.h"

using PALVO::Server::Define::GameDef;
using namespace Palvo::HttpRequest;

WIDGET(ItemIcon)
WIDGET(IconItemSkillLearning)

namespace {

bool isCounted(int type) {
    bool wornOnce = type >= GameDef::PRIZE_TYPE_USER_TITLE && type <= GameDef::PRIZE_TYPE_UNIFORM_SET;
    return !wornOnce && type != GameDef::PRIZE_TYPE_CLUBHOUSE_BACKGROUND;
}

String countOf(const ItemIcon::UpdateArgument& shown) {
    using Format = ItemIcon::NumFormatType;
    if (shown.mFormatType == Format::NoDisp || !isCounted(shown.mType)) return "";
    String number = Palvo::LocalizedNumberFormat(shown.mNum);
    if (shown.mFormatType == Format::AutoPrefix && !IsPrizeTypeCoin(shown.mType)) number = "x" + number;
    return shown.mEnoughNum ? number : "<color=#FF8A80>" + number + "</color>";
}

String pictureOf(const ItemIcon::UpdateArgument& shown) {
    String special = AbName::Icon::PngImg(shown.mSpesialImage);
    if (!special.empty()) return special;
    if (shown.mType != GameDef::PRIZE_TYPE_PLAYER) return AbName::Icon::Item(shown.mType, shown.mId);
    return shown.mPlayer ? AbName::Icon::PlayerFace_S(shown.mPlayer->d_id, shown.mPlayer->d_type)
                         : AbName::Icon::PlayerFace_S(0, 0);
}

}  // namespace

void ItemIcon::UpdateContents(const UpdateArgument& shown) {
    mShown = shown;
    SetCaption(countOf(shown));
    SetEnableDraw(shown.mInteractable);
    Load(pictureOf(shown));
}

void ItemIcon::UpdateContents(const Ref<SSvPrize>& prize, bool checksOwned, NumFormatType format) {
    if (!prize) return;
    UpdateArgument shown = {prize->type, prize->id, prize->num};
    shown.mEnoughNum = !checksOwned || HasEnuf(prize);
    shown.mFormatType = format;
    UpdateContents(shown);
}

void ItemIcon::OnPointerClick(PointerEvent& event) {
    if (!mShown.mTouchable) return;
    mOnClick ? Icon::OnPointerClick(event) : ShowDetail();
}

void ItemIcon::ShowDetail() const {
    if (mShown.mId == -1 || mShown.mType == -1) return;
    auto builder = New<Palvo::Scenes::ItemDetail::Builder>();
    builder->mId = mShown.mId, builder->mType = mShown.mType;
    builder->mPlayer = mShown.mPlayer;
    builder->mSetLayer = mSetLayer;
    builder->AddScene();
}

void IconItemSkillLearning::Set(int type, int id, int required, int owned) {
    UpdateArgument shown = {type, id, owned};
    shown.mInteractable = shown.mEnoughNum = owned >= required;
    UpdateContents(shown);
    SetCaption(Format::text("{0}/{1}", countOf(shown), required));
}
