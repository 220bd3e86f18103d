// Improves a piece of gear by using up others of its kind.
#include "scenes/wear/WearViews.h"

#include "api/MasterWear.h"
#include "api/Player.h"
#include "api/Team.h"
#include "api/Wear.h"
#include "engine/ui/Kit.h"
#include "model/ext/Wear.h"
#include "model/sort/GetSortList.h"
#include "scenes/development/Background.h"
#include "widgets/EmptyPlace.h"

namespace Palvo::Scenes::Wear::Improve {
namespace {

using namespace HttpRequest;

// Raises the level of one piece of gear at the cost of others of its kind. Load picks the target
// and the possible materials out of the club's gear; what is checked in the grid is the choice,
// and Preview shows the level that it would give. The upgrade button goes through
// MultiImproveConfirm to a window whose callback runs ExecConfirmCb. That sends the ids, takes
// target and materials anew from the reply and opens the result, so the next round starts from the
// new state.
constexpr auto kSortMode = SortFilterWear::Mode::WearMake;

// A piece of gear, and what it adds.
struct ImproveWearPanel : Component, OwnLook {
    ELEMENT(Label, mRoleTxt);
    ELEMENT(WearDetailShield, mIconPi);
    ELEMENT(Shared::PlayStyleBuff[kMostBuffs], mAbilityPiList);
    ELEMENT(Shared::EmptyPlace, mEmptyPlace);

    void Dress() override;

    // Takes a null piece as well: then the placeholder stands in for the card, and the method
    // returns before it reads a level.
    void PopulateData(const char* captionKey, const Ref<ClWearData>& wear, int addedLevels = 0) {
        mRoleTxt->SetText(T(captionKey));
        mIconPi->SetActive(bool(wear));
        mEmptyPlace->SetActive(!wear);
        mEmptyPlace->Say("suitcase", T("wear_no_select"));
        ShowBuffs(mAbilityPiList, wear);
        if (!wear) return;
        ShowWear(*mIconPi, wear);
        // The level as it would be after the improvement. Level 2 with 3 materials gives an
        // emphasised 5; level 0 with none gives the text for gear that isn't improved.
        int level = wear->improveLv + addedLevels;
        String text = level > 0 ? Format::text("{0}", level) : T("wear_common_improve_lv_none");
        if (addedLevels > 0) text = Emphasized(text);
        mIconPi->SetImproveNumText(T("wear_icon_improve_lv", text, wear->ssvWear->lv_max));
    }
};

// What is improved, and beside it the material that it takes.
struct Workbench : Component, OwnLook {
    ELEMENT(ImproveWearPanel, mTargetWearPanel);
    ELEMENT(Label, mArrow, say("◀"));
    ELEMENT(ImproveWearPanel, mMaterialWearPanel);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText, text("wear_improve_title"));
    ELEMENT(Workbench, mWorkbench, top);
    ELEMENT(Label, mListTitleText, heading);
    ELEMENT(::List<WearDetailShield>, mWearList, text("wear_no_list"), columns(4), icon("suitcase"));
    ELEMENT(ToggleNoReactIsOn, mSortBtnPi, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtnPi, text("player_list_switch_btn"), heading);
    ELEMENT(Button, mUpgradeBtnPi, text("wear_improve_btn"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(Team::UserWearListRequest::Create(), [this](auto reply) {
            mWearCountMax = reply->wear_count_max;
            SetWearDataList(all_cl_wear_data_list(reply->wears, reply->equip_list, kNobody));  // no player's own gear is marked
        });
        SetDevelopmentBg(*this);
    }

    // Finds the gear that is improved, and what can be used up for it: others of its kind. `ssvWear` is the kind, or none if the
    // master data don't have it.
    void SetWearDataList(const Wears& all) {
        auto* target = all.find([&](auto& wear) { return wear->uniqId == mBuilder->mTargetWearUid && wear->ssvWear; });
        // Both members stay as they were. On the first load that leaves mTargetWearData null,
        // which Show tests.
        if (!target) return;
        mTargetWearData = *target;
        mWearDataList =
            all.where([this](auto& wear) { return wear != mTargetWearData && wear->ssvWear == mTargetWearData->ssvWear; });
    }

    void Show() override {
        // Everything below reads the target, so without one the grid is never made, and the
        // message closes the screen.
        if (!mTargetWearData) return QuickDialog(T("wear_no_list"), bind(this, &Scene::Close));
        constexpr Shared::ContextMenu* kNoMenu = nullptr;
        mGrid = New<Wear::WearList>(mView->mWearList, kNoMenu);
        // Another piece can be checked only while the level to come is below the maximum. At level
        // 3 of 5, two can be chosen: 3 + 1 is still below 5, 3 + 2 is not.
        mGrid->mCanCheck = [this](auto&) {
            return mTargetWearData->improveLv + mGrid->Checked().size() < mTargetWearData->ssvWear->lv_max;
        };
        mGrid->mOnChecked = bind(this, &Scene::Preview);
        mGrid->SetDispMode(WearDetailShield::Buff);
        mGrid->mFollowsSorting = false;  // materials differ only in their bonuses
        mGrid->SetControls(*mView->mSortBtnPi, *mView->mSwitchBtnPi, kSortMode, bind(this, &Scene::PopulateWearData));
        mView->mUpgradeBtnPi->onClick = bind(this, &Scene::MultiImproveConfirm);
        PopulateWearData();
    }

    void PopulateWearData() {
        // Sorting starts from mWearDataList each time, so changing the order or the filter loses
        // no material.
        mGrid->Show(GetSortList(mWearDataList, kSortMode));
        mView->mListTitleText->SetText(ListTitle(mTargetWearData->ssvWear->part, mGrid->Shown().size(), mWearCountMax));
        Preview();
    }

    void Preview() {
        auto& materials = mGrid->Checked();
        auto& bench = *mView->mWorkbench;
        int addedLevels = materials.size();  // one for each
        bench.mTargetWearPanel->PopulateData("wear_improve_target", mTargetWearData, addedLevels);
        // The last entry of the choice stands for all of them in the panel. With nothing checked
        // the index is -1, and PopulateData shows its placeholder for a null piece.
        auto latest = materials.get(materials.size() - 1);
        bench.mMaterialWearPanel->PopulateData("wear_improve_material", latest);
        mView->mUpgradeBtnPi->FakeInteractable(!materials.empty());  // a tap on it then says what is missing
    }

    void MultiImproveConfirm() {
        // Comes before the test for materials: a piece that can't be improved any more needs none,
        // so the screen closes. If only the materials are missing, it stays open for the user to
        // choose some.
        if (!mTargetWearData->canImprove()) return QuickDialog(T("wear_improve_error_lv_info"), bind(this, &Scene::Close));
        if (mGrid->Checked().empty()) return QuickDialog(T("wear_improve_zero_material_warning"));
        auto window = New<Confirm::Builder>();
        window->mTargetWearData = mTargetWearData;
        window->mMaterialWearDatas = mGrid->Checked().copy();  // a copy: the grid changes its own list
        // The callback carries the list that the window was given, so what is sent is what the
        // user has agreed to.
        window->mExecBtnCb = bind(this, [this, materials = window->mMaterialWearDatas] { ExecConfirmCb(materials); });
        window->AddScene();
    }

    // The list is taken by value, as it has to outlast the question and the request.
    Routine ExecConfirmCb(Wears materials) {
        // A material adds one level however far it has been improved itself, so its own levels
        // would be lost. One question covers them all.
        bool hasImproved = materials.find([](auto& wear) { return wear->improveLv > 0; });
        if (hasImproved && !co_await Confirm(T("wear_improve_caution"))) co_return;
        auto ids = materials.map([](auto& wear) { return wear->uniqId; });
        auto reply = co_await Job(HttpRequest::Wear::WearImproveRequest::Create(mBuilder->mTargetWearUid, ids), {.stays = true});
        auto& wearer = reply->player_detail;
        UpdatePlayerDetail(wearer);
        // The opener is told only if the gear's wearer is the very player it came with. Either may
        // be missing: the gear may be worn by nobody, or the screen opened without a player.
        if (wearer && mBuilder->mPlayerDetail && wearer->uniq_id == mBuilder->mPlayerDetail->uniq_id)
            mBuilder->mPlayerDetailUpCb(wearer);

        auto result = New<Result::Builder>();
        // Taken before SetWearDataList replaces the target; the result window needs both states to
        // work out the gain.
        result->mOldWearData = mTargetWearData;
        SetWearDataList(all_cl_wear_data_list(reply->wears, reply->equip_list, kNobody));  // replaces mTargetWearData, too
        result->mWearData = mTargetWearData;
        PopulateWearData();  // at once: what is used up can't be chosen again, even if the result never opens
        result->AddScene();
    }

    Ref<Wear::WearList> mGrid;
    // Null until SetWearDataList finds it; once set, it has an ssvWear, which the level limit and
    // the title rely on.
    Ref<ClWearData> mTargetWearData;
    Wears mWearDataList;  // the materials that can be used for it
    // Kept from the first reply for the title, since the reply itself isn't stored.
    Array<int> mWearCountMax;
};

// ---- Looks

void ImproveWearPanel::Dress() {
    using namespace engine::kit;
    // With two panels and the arrow's 36, the row needs at least 2 × 300 + 36 = 636, and its gaps
    // besides.
    constexpr float kHalf = 300;
    column(plate(node(), kRaised), {.x = 12, .y = 10}, 6);
    put(node(), mRoleTxt, mIconPi, mEmptyPlace);
    room(node(), {.width = 1, .minWidth = kHalf, .growX = 1, .growY = 0});  // as high as its neighbour, but no higher
    say(mRoleTxt, 20, kGold);
    room(*mRoleTxt.node(), {.width = 1, .height = 26, .growX = 1});
    sized(mIconPi, 120, 160);
    // Every place for a bonus is laid out once here; what it shows is left to ShowBuffs.
    for (auto& buff : mAbilityPiList) {
        put(node(), buff);
        room(*buff.node(), {.width = 1, .growX = 1});
    }
}

void Workbench::Dress() {
    using namespace engine::kit;
    row(node(), {}, 4);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    put(node(), mTargetWearPanel, mArrow, mMaterialWearPanel);
    say(mArrow, 30, kGold);
    // The arrow has a fixed size, so the two panels share the rest of the row evenly.
    sized(mArrow, 36, 44);
}

SCREEN("Prefabs/AthleteDevelopment/accessory_Improvement", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::Wear::Improve
