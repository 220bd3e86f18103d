// What a whole set of gear adds, and which of its pieces the club has.
#include "scenes/wear/WearViews.h"

#include "api/ColorDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Wear.h"
#include "engine/ui/Kit.h"
#include "model/ext/Wear.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::Wear::SetEffect {
namespace {

using namespace HttpRequest;
using HttpRequest::Wear::SSvWearHoldInfo;

// A piece of the set: its picture, or only its outline while the club has none.
struct GroupWear : Component, OwnLook {
    ELEMENT(WearIconPart, mTypeIcon);
    ELEMENT(RawImage, mPicture);
    ELEMENT(Label, mName);
    ELEMENT(Image, mCheckIcon, icon("check"));

    void Dress() override;

    // The row is looked up first, as everything below reads from it. An id without a row hides the
    // slot and leaves its other contents alone; with a row the slot is switched on again, so one
    // that was hidden before can be filled anew.
    void Set(const SSvWearHoldInfo& info) {
        auto row = ssv_wear_data(info.wear_id);
        SetActive(bool(row));
        if (!row) return;
        mTypeIcon->SetPartIcon(row->part);
        LoadAsync(*mPicture, AbName::Icon::Wear(row->id));
        // The same picture is loaded in both cases and only the tint differs, so a piece that the
        // club lacks needs no image of its own.
        mPicture->SetColor(info.hold_flg ? palette::kWhite : palette::kNight);
        mCheckIcon->SetShape({.fill = palette::kNothing,
            .icon = info.hold_flg ? "check-circle" : "circle-thin",
            .iconShare = .9f,
            .iconColor = info.hold_flg ? palette::kGoodOnDark : palette::kOff});
        // Only a held piece gets the highlight colour; the others keep the soft one that Dress()
        // gives the label.
        mName->SetText(info.hold_flg ? Emphasized(row->name) : row->name);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("wear_detail_set_ability_info"));
    ELEMENT(Label, mSetEffectTitle, text("wear_common_set_ability_title"));
    ELEMENT(Tag, mSetEffectValue, heading);
    ELEMENT(Label, mSetEffectDetail, span(1));
    ELEMENT(Label, mGroupWearTitle, text("wear_detail_set_ability_wear"));
    ELEMENT(GroupWear[kWearParts], mGroupWears, span(.33f));
    ELEMENT(Button, mPosBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // The builder must bring mWearData with its ssvWear, since the request takes its id from there
    // without a check. The reply is kept in mHoldWear until Show() fills the slots from it.
    void Load() override {
        AddJob(HttpRequest::Wear::WearSetEffectInfoRequest::Create(mBuilder->mWearData->ssvWear->id),
            [this](auto reply) { mHoldWear = reply->hold_wear; });
    }

    void Show() override {
        mView->mPosBtnPi->onClick = bind(this, &Scene::Close);
        auto& wear = mBuilder->mWearData;
        auto& skill = mBuilder->mSkillBase;  // if there is one, it is explained instead of an ability
        auto ability = wear->SSvPlayerAbilityBaseList.get(mBuilder->mSelectEffectIndex);
        bool hasEffect = skill || ability;
        mView->mSetEffectValue->SetPlate(palette::kNavy);
        mView->mSetEffectValue->SetColor(palette::kWhite);

        // Without an effect the list is null, which makes FillSlots() hide the slots, so no pieces
        // appear even if the reply named some.
        auto pieces = hasEffect ? mHoldWear : nullptr;
        FillSlots(mView->mGroupWears, pieces, [](GroupWear& row, SSvWearHoldInfo& info) { row.Set(info); });
        // Has to leave here: with neither skill nor ability, the lines below would read the name
        // and info of a null ability.
        if (!hasEffect) return mView->mSetEffectValue->SetText(T("wear_common_effect_none"));
        mView->mSetEffectValue->SetText(skill ? skill->name : ability->name);
        mView->mSetEffectDetail->SetText(skill ? skill->info : ability->info);

        auto& player = wear->playerSetEffect;  // for whom the user looks for gear, or none
        bool isActive = player && IsEnableWearSetEffect(player, wear);
        // Replaces the white set above, so it must come after it. Where there is no player, the
        // check is skipped and the name stays white.
        if (isActive) mView->mSetEffectValue->SetColor(ColorDef::TextColor_Blue);
    }

    Array<Ref<SSvWearHoldInfo>> mHoldWear;
};

// ---- Looks

void GroupWear::Dress() {
    using namespace engine::kit;
    column(plate(node(), kNavy), {.x = 8, .y = 10});
    put(node(), mTypeIcon, mPicture, mName, mCheckIcon);
    room(node(), {.width = 1, .growX = 1});
    say(mTypeIcon, 22);
    sized(mTypeIcon, 110, 36);
    sized(mPicture, 120, 120);
    say(mName, 24, kSoft);
    room(*mName.node(), {.width = 1, .height = 34, .growX = 1});
    sized(mCheckIcon, 40, 40);
}

SCREEN("Prefabs/AthleteDevelopment/win_accessory_seteffect_check")

}  // namespace
}  // namespace Palvo::Scenes::Wear::SetEffect
