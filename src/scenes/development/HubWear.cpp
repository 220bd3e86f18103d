// The hub's section on the gear that a player wears.
#include "scenes/development/HubSections.h"

#include "api/ByMode.h"
#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ClWearData.h"
#include "model/ext/ParamTexts.h"
#include "model/ext/Wear.h"
#include "model/open/Details.h"
#include "widgets/ContextMenu.h"
#include "widgets/WearList.h"

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

using namespace HttpRequest;

// Gives null both when the part has no entry and when the entry has no ssvWear, so callers need a
// single test before they read ssvWear.
static Ref<ClWearData> wearOf(const Player& player, int part) {
    auto wear = cl_wear_data_from_part_id(player, part);
    if (!wear || !wear->ssvWear) return nullptr;
    wear->playerSetEffect = player;  // its detail says whether the set works for him
    return wear;
}

// Only Down gets the falling arrow; any other direction counts as a rise.
static String effectText(const String& info, ClWearData::EffectDirectionType direction) {
    return (direction == ClWearData::EffectDirectionType::Down ? String("▼ ") : String("▲ ")) + info;
}

void WearEffectCell::Set(const Player& player, int part) {
    // The mark of a set is green on its pieces, and orange on a part of the body that could add another one.
    constexpr Color kEnable = Color::hex(0xBAFF00), kOneMore = Color::hex(0xFFAE00);
    auto wear = wearOf(player, part);
    String none = T("wear_common_effect_none");

    mPartName->SetText(Wear::PartName(part));
    // This depends on the whole outfit and not on this part, so the mark appears in the cells of
    // all parts at once, even in one that wears nothing. Only its colour is decided for each part.
    bool wearsTwoOfASet = bool(GetEnableSetEffectWearGroup(player));
    mSetEffectMark->SetActive(wearsTwoOfASet);
    mSetEffectMark->SetColor(IsMemberOfEnableWearSetEffect(player, part) ? kEnable : kOneMore);

    // Exactly one of the icon and the empty box is visible. The icon is filled only when there is
    // gear, so a hidden one may still hold what it showed before.
    mIcon->SetActive(bool(wear));
    mEmpty->SetActive(!wear);
    if (wear) mIcon->PopulateData(wear);
    mName->SetText(wear ? wear->ssvWear->name : none);

    mMainEffectNameTxt->SetText(
        wear && wear->hasMainEffect() ? effectText(wear->ssvWear->main_eff_info, wear->mainEffectDirectionType()) : none);
    mSubEffectNameTxt->SetText(
        wear && wear->hasSubEffect() ? effectText(wear->ssvWear->sub_eff_info, wear->subEffectDirectionType()) : none);
    mParamBonusDetailTxt->SetText(wear ? GetParamUpTotalString(wear->GetPlayerSkillBaseList()) : T("wear_common_param_up_none"));
}

// A single failed condition makes the whole section read-only: the buttons for equipping and for
// removing everything disappear, and a tap on gear goes straight to its detail.
static bool canChangeWear(const ShowBuilder& shown) {
    auto& hub = *shown.mSceneBuilder;
    return shown.isFullGrowth() && hub.mOwnPlayer && GameMode::isMainCareer() && hub.mIsJoined != JoinedState::NotJoined &&
           !hub.mRorizIrodiModel && !hub.mIsRentalToZIzav && shown.mPlayer->uniq_id != 0;  // the server finds him by it
}

void TabWear::SetContents(const ShowBuilder& shown) {
    // The copy must come first, because showSetEffect reads mShown. The click handlers need it
    // too, since they run long after the reference `shown` was passed in.
    mShown = shown;
    mCanChangeWear = canChangeWear(shown);
    // Parts count from 1 and cells from 0, so part 3 is mCells[2].
    for (int part = 1; part <= kWearParts; ++part) {
        auto& cell = *mCells[part - 1];
        cell.Set(shown.mPlayer, part);
        cell.mIcon->mOnClick = bind(this, [this, part] { OnWearDetailClick(part); });
        cell.mEmpty->mEmptyBtn->SetActive(mCanChangeWear);
        cell.mEmpty->mEmptyBtn->onClick = bind(this, [this, part] { mShown.mEquipWearCb(part); });
    }

    showSetEffect();
    mUnEquipAllBtn->SetActive(mCanChangeWear);
    mUnEquipAllBtn->SetInteractable(IsEquipWearEvenOne(shown.mPlayer));
    mUnEquipAllBtn->onClick = shown.mADev_OnWearAllRemoveBtnCb;
}

// Who wears two pieces of a set sees already what all three would give.
void TabWear::showSetEffect() {
    // Without a group, all rows get id 0 and no lock. With two pieces of a set there is a group
    // but isComplete is false, so the rows are filled and locked; the third piece unlocks them.
    // The lock is set on each call, so none stays behind from earlier contents.
    auto group = GetEnableSetEffectWearGroup(mShown.mPlayer);
    bool isComplete = IsEnableWearSetEffect(mShown.mPlayer);
    mSetEffectSkillData->SetSkill(group ? group->skill_id : 0);
    mSetEffectSkillData->SetLocked(group && !isComplete);
    for (int i = 0; i < mSetEffectAbilityDataList.size(); ++i) {
        auto& row = *mSetEffectAbilityDataList[i];
        row.Set(group ? group->ability_id.get(i) : 0);
        row.SetLocked(group && !isComplete);
    }
}

void TabWear::OnWearDetailClick(int part) {
    if (!mCanChangeWear) return OnDetailCb(part);
    // All parts share one menu. While it is open, a tap on any gear only closes it, and another
    // tap is needed to open it for that part.
    if (mShown.mContextMenu->IsOpened()) return mShown.mContextMenu->Hide();

    Callback<> change = bind(this, [this, part] { mShown.mEquipWearCb(part); });
    Callback<> improve = bind(this, [this, part] { mShown.mImproveWearCb(part); });
    Callback<> detail = bind(this, [this, part] { OnDetailCb(part); });
    // wearOf has a result here, because the icon that leads to this method is hidden while the
    // part is empty.
    bool canImprove = wearOf(mShown.mPlayer, part)->canImprove();
    mShown.mContextMenu->Show(*mCells[part - 1]->mIcon.node(),
        {{T("wear_change_btn"), change}, {T("wear_improve_btn"), improve, canImprove}, {T("wear_detail_btn"), detail}});
}

void TabWear::OnDetailCb(int part) { Open::Detail(wearOf(mShown.mPlayer, part)); }

// ---- Looks

void EmptyWear::Dress() {
    using namespace engine::kit;
    // The silhouette and the button take 96 + 68 = 164 of the 250, which leaves 86 for padding and
    // gap. The box asks for its height itself, since SetContents may hide the button.
    constexpr float kHeight = 250, kSilhouette = 96, kButton = 68;

    paint(node(), kNothing, {.radius = kRound, .border = 2, .borderColor = kLine});
    column(node(), {.x = 8, .y = 12}, kGap, kCenter);
    room(node(), {.width = 1, .height = kHeight, .growX = 1});
    put(node(), mEmptyGo, mEmptyBtn);

    paint(*mEmptyGo.node(), kNothing, {.icon = "suitcase", .iconShare = 1, .iconColor = kLine});
    sized(mEmptyGo, kSilhouette, kSilhouette);
    room(*mEmptyBtn.node(), {.width = 1, .height = kButton, .growX = 1, .growY = 0});
}

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
