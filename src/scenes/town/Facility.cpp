// The screens of the stadium and the clubhouse, which are twins.
#include "scenes/town/Things.h"

#include "api/Menu.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "ui/Tween.h"
#include "widgets/CountDownTimer.h"

namespace Palvo::Scenes::Town {
namespace {

using namespace engine::kit;

// The construction that is under way.
struct Expansion : Component, OwnLook {
    ELEMENT(Label, mTitle, text("stadium_building"));
    ELEMENT(Shared::CountDownTimer, mRemainTime, say(""));
    ELEMENT(Button, mImmediateBtn, text("stadium_immediate_build"), filled);
    void Dress() override;
};

// The missions that earn the next level, in the second career.
struct ExpansionZIzav : Component, OwnLook {
    ELEMENT(Label, mMission);
    ELEMENT(Node, mProgress);
    ELEMENT(Image, mProgressGauge);
    ELEMENT(Label, mMedalNum);
    ELEMENT(Button, mDetailBtn, text("town_zizav_expansion_detail_btn"));

    void Dress() override;

    void Set(int achieved, int needed, bool hasNextLevel) {
        mMission->SetText(hasNextLevel ? T("town_zizav_mission_cond", needed) : T("town_expansion_build_limit"));
        mMedalNum->SetText(T("town_zizav_mission_num", achieved, needed));
        float share = Avg(achieved, needed);  // one divided by the other, or 0 when none is needed
        mProgressGauge->SetFillAmount(std::clamp(share, 0.f, 1.f));
        mProgress->SetActive(hasNextLevel);
        mDetailBtn->SetActive(hasNextLevel);
    }
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(RawImage, mBuilding);
    ELEMENT(Label, mTitle, text("town_facility"));
    ELEMENT(Label, mLevelTxt);
    ELEMENT(Label, mCapacityTitle);
    ELEMENT(Label, mCapacityTxt);
    ELEMENT(Label, mCostTitle, text("stadium_cost"));
    ELEMENT(Label, mCostTxt);
    ELEMENT(Button, mExpansionBtn, filled);
    ELEMENT(EqDetail, mEqDetail);
    ELEMENT(Expansion, mExpansion);
    ELEMENT(ExpansionZIzav, mExpansionZIzav);
    ELEMENT(Label, mListTitle, text("town_equipment"));
    ELEMENT(Button, mCombo);
    ELEMENT(Label, mMsgNoItem, text("eq_list_no_item"));
    ELEMENT(List<ThingCell>, mScrollRect, columns(4));
    ELEMENT(Shared::ContextMenu, mContextMenu);
    void Dress() override;
};

template <class Builder, Type kType>
class FacilityScene : public Screen<Builder, View> {
    using Screen<Builder, View>::mView;
    using Item = Ref<ThingItem>;
    const Ref<TownModel>& model() const { return this->mBuilder->mModel; }

    void Load() override {
        this->AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        this->AddJobLoadSe(AbName::SE::Town);
    }

    void Show() override {
        mGrid = New<ThingGrid>(mView->mScrollRect, mView->mContextMenu, model(), kType);
        mGrid->mOnAddition = bind(this, [this] { With<TownStadiumEquipmentAddition::Builder>(model(), kType)->AddScene(); });
        mGrid->mOnSelect = bind(this, [this](const Item& item) { mView->mEqDetail->UpdateView(kType, item); });
        mGrid->mMenuOf = [this](const Item& item) -> ThingGrid::Menu {
            return {{T("eq_list_removal"), bind(this, [this, item] { mView->StartRoutine(Remove(item)); })},
                {T("eq_list_detail"), bind(this, [this, item] { mGrid->OpenDetail(item); })}};
        };

        mView->mEqDetail->SetActive(false);
        mView->mExpansionBtn->onClick = bind(this, [this] { Expand<Scenes::ExpansionDialog::Builder>(); });
        mView->mExpansionZIzav->mDetailBtn->onClick = bind(this, [this] { Expand<ZIzav::ExpansionDialog::Builder>(); });
        mView->mExpansion->mImmediateBtn->onClick =
            bind(this, [this] { With<ImmediateConstruction::Builder>(model(), kType)->AddScene(); });
        mView->mCombo->onClick = bind(this, &FacilityScene::ComboClick);

        model()->Observers += bind(&*mView, [this] { RefleshView(); });
        RefleshView();

        auto& guide = (*model()->Data).*KindOf(kType).guide;  // each of the twins has its own
        Explain(guide, ReportSeen::Always, *mView, [this](int flag) -> Node* {
            if (flag == KindOf(kType).expansionFlag) return mView->mExpansionBtn.node();
            if (flag == KindOf(kType).additionFlag) return &mView->mScrollRect.row(0)->node();  // the free place
            return Palvo::Base::Drama::LogUnknownRequest(flag, KindOf(kType).unknownFlagPlace);
        });
    }

    // After a cancelled question about an item, its menu opens again.
    void OnResumeScene() override { mGrid->ReopenMenu(); }

    void RefleshView() {
        Facility facility = model()->Get(kType);
        ShowTop(facility);
        ShowConstruction(facility);
        mView->mMsgNoItem->SetActive(facility.built.empty());
        mGrid->Update(CreateDataObjList(facility));
        SetCombo(facility.comboIds.size());
    }

    void SetCombo(int count) {
        constexpr Vec3 kBesideScreen{360, 0, 0};
        Node& badge = *mView->mCombo.node();
        bool wasShown = std::exchange(mIsAlreadyShow, count > 0);
        if (count < 1 && !wasShown) return badge.SetActive(false);

        badge.SetActive(true);
        auto& slide = TweenPos::Get(badge, "Slide", kBesideScreen, {});
        if (count < 1) {
            slide.SetEndCb(bind(&badge, [&badge] { badge.SetActive(false); }));
            return slide.Rewind();
        }

        mView->mCombo->SetText(T("stadium_in_combo", count));
        if (wasShown) return;
        slide.SetEndCb({});  // it may still be sliding out, to be hidden at the end
        slide.PlayFromStart();

        auto& pulse = TweenScale::Get(badge, "Pulse", {1.06f, 1.06f, 1}, {1, 1, 1});
        pulse.mDuration = TweenScale::all(1);                   // seconds, in all directions
        pulse.mNextAnims = {TweenBase::NextAnim{{}, "Pulse"}};  // after itself, so it never ends
        pulse.PlayFromStart();
    }

    void ShowTop(const Facility& facility) {
        const Kind& kind = KindOf(kType);
        auto& tile = *facility.tile;
        String name = HttpRequest::GetTownTileName(facility.tileId);
        int cost = 0;  // by the master data; the server's own count, facility.usedCost, decides what still fits
        for (auto& build : facility.built) cost += ThingOf(kType, build->equipment_id).cost;

        LoadAsync(*mView->mBuilding, kind.building(facility.tileId));
        mView->mLevelTxt->SetText(GameMode::isMainCareer() ? T(kind.levelKey, name, int(tile.cur_level)) : name);
        mView->mCapacityTitle->SetText(tile.effect_cap);  // a caption
        mView->mCapacityTxt->SetText(tile.effect_val + T(kind.unitKey));
        mView->mCostTxt->SetText(LocalizedNumberFormat(cost) + T(kind.maxCostKey, LocalizedNumberFormat(tile.max_cost)));

        // At the limit the button says "rebuild", too, but a tap only tells that the building can't grow any more.
        mView->mExpansionBtn->SetText(
            T(!facility.next || facility.next->is_rebuild == 1 ? "stadium_rebuild" : "stadium_expansion"));
        mView->mExpansionBtn->SetActive(GameMode::isMainCareer() && !facility.schedule);
    }

    void ShowConstruction(const Facility& facility) {
        mView->mExpansionZIzav->SetActive(!GameMode::isMainCareer());
        mView->mExpansionZIzav->Set(model()->ZIzavMissionNum, facility.missionsNeeded, bool(facility.next));
        mView->mExpansion->SetActive(bool(facility.schedule));
        auto& timer = *mView->mExpansion->mRemainTime;
        if (!facility.schedule) return timer.AbortCountDown();
        const String timeAlone = nullptr;  // without words around it
        timer.StartTimer(int64_t(facility.schedule->sche_end_tm), timeAlone, T("town_top_build_finished"),
            bind(this, [this] { mView->StartRoutine(OnCompleteConstruction()); }));
    }

    // A thing that belongs to a combo is marked. If there are two of it and the combos need only one, only one is marked.
    static Array<Item> CreateDataObjList(const Facility& facility) {
        Array<int> members(0);
        for (int combo : facility.comboIds)
            for (int id : ComboOf(kType, combo).members) members.add(id);
        Array<Item> items = {New<ThingItem>()};  // the free place for the next one
        for (auto& build : facility.built) {
            auto item = New<ThingItem>();
            item->id = build->equipment_id;
            item->build = build;
            item->hasComboMark = members.contains(item->id);
            members.remove(item->id);  // once: a second thing like it is marked only if the combos need two
            items.add(item);
        }
        return items;
    }

    template <class Window>
    void Expand() {
        if (model()->Get(kType).next) With<Window>(model(), kType)->AddScene();
        else this->QuickDialog(T("town_expansion_build_limit"));
    }

    void ComboClick() {
        auto list = New<TownCombo::Builder>();
        list->mType = kType;
        list->mComboIds = model()->Get(kType).comboIds;
        list->AddScene();
    }

    Routine OnCompleteConstruction() {
        co_await seconds(1);  // the server's clock may be a moment behind
        // In this the twins differ: when the server refuses, the stadium leads home, and the clubhouse stays.
        bool stays = kType == Type::ClubHouse;
        model()->SetResponse(co_await this->Job(Api::TownHomeRequest::Create(), {.stays = stays}));
    }

    Routine Remove(Item item) {
        using Request = std::conditional_t<kType == Type::Stadium, Api::TownEquipmentStadiumDeleteRequest,
            Api::TownEquipmentClubhouseDeleteRequest>;
        // After a yes the item isn't chosen any more, or its menu would open once more until the server has replied.
        auto answered = bind(this, [this](Dialog::Index answer) {
            if (answer == Dialog::Index::Ok) mGrid->Deselect();
        });
        if (!co_await this->Confirm(Dialog::ArgumentType3(T("eq_list_removal_text", ThingOf(kType, item->id).name), answered)))
            co_return;

        Sound::PalvoSound::Play(AbName::SE::Town, "SE_TOWN_REMOVAL");
        auto chooseAgain = [this, item](int) { mGrid->Select(item); };
        model()->SetResponse(
            co_await this->Job(ByMode<Request>::Create(item->id, item->build->list_idx), {.onLogicError = chooseAgain}));
        Dialog::ArgumentType4(T("eq_list_removal_confirm"))->AddScene();
    }

    Ref<ThingGrid> mGrid;
    bool mIsAlreadyShow = false;  // whether the combo badge is shown
};

// ---- Looks

void Expansion::Dress() {
    row(plate(node(), kCream), {.left = 20, .right = 12, .y = 12}, 16);
    say(mTitle, 26, kInk, kLeft);
    say(mRemainTime, 36, kWarning, kLeft);
    room(*mRemainTime.node(), {.width = 1, .height = 50, .growX = 1});
    sized(mImmediateBtn, 230, 72);
}

void ExpansionZIzav::Dress() {
    row(plate(node(), kCream), {.left = 20, .right = 12, .y = 12}, 16);
    Node& words = column(box(node()));
    put(words, mMission);
    room(words, {.width = 1, .growX = 1});
    say(mMission, 24, kInk, kLeft);
    put(words, mProgress);
    room(put(plate(*mProgress.node(), kOff, 8), mProgressGauge, mMedalNum), {.width = 1, .height = 30, .growX = 1});
    plate(*mProgressGauge.node(), kGood, 8).Fill();
    mMedalNum.node()->Fill();
    say(mMedalNum, 22);
    words.SetSiblingIndex(0);  // left of the button
    sized(mDetailBtn, 170, 72);
}

void View::Dress() {
    veil(node());
    Node& all = page(node());
    Node& top = row(plate(box(all, "Top")), {.left = 12, .right = 16, .y = 12}, 16);
    room(top, {.width = 1, .height = 300, .growX = 1, .growY = 0});

    constexpr Color kSky = Color::hex(0xA9DCF7);
    constexpr Color kTowardsGrass = {.72f, .95f, .5f};  // what makes the sky green at the lower edge
    Node& site = box(top);
    paint(site, kSky, {.radius = kRound, .foot = kTowardsGrass}).SetCatchesRays(false);
    room(put(site, mBuilding), {.width = 330, .height = 276, .growX = 0, .growY = 1});
    mBuilding.node()->Fill(4);
    mBuilding->SetShape({.fill = kNothing, .icon = "building"});  // in place of a picture that is missing

    Node& facts = column(box(top), {}, 6, kLeft);
    put(facts, mTitle, mLevelTxt);
    room(facts, {.width = 1, .growX = 1});
    say(mTitle, 22, kSoft, kLeft);
    say(mLevelTxt, 32, kWhite, kLeft);
    put(row(box(facts)), mCapacityTitle, mCapacityTxt);
    put(row(box(facts)), mCostTitle, mCostTxt);
    for (auto* title : {&mCapacityTitle, &mCostTitle}) say(*title, 22, kSoft, kLeft);
    for (auto* value : {&mCapacityTxt, &mCostTxt}) {
        say(*value, 30, kGold, kRight);
        room(*value->node(), {.width = 1, .height = 40, .growX = 1});
    }
    put(facts, mExpansionBtn);
    put(top, mEqDetail);

    put(all, mExpansion, mExpansionZIzav);
    Node& heading = titleLine(all, mListTitle, 30);
    room(heading, {.width = 1, .height = 64, .growX = 1, .growY = 0});
    // The badge for combos slides in. The row would hold it still, so it gets a place of its own there.
    room(put(box(heading), mCombo), {.width = 280, .height = 64, .growX = 0, .growY = 0});
    pin(*mCombo.node(), {.5f, .5f}, {280, 64});
    put(all, mMsgNoItem, mScrollRect);
    say(mMsgNoItem, 24, kSoft, kLeft, kRegular);
    room(*mScrollRect.node(), {.width = 1, .height = 200, .growX = 1, .growY = 1});
    mScrollRect->fitsItems = false;  // a single row with few items begins at the left edge
}

}  // namespace
}  // namespace Palvo::Scenes::Town

namespace Palvo::Scenes::Stadium {
using Scene = Town::FacilityScene<Builder, Town::Type::Stadium>;
SCREEN("Prefabs/Town/town_stadium", .tab = Header::HumanAffair)
}  // namespace Palvo::Scenes::Stadium

namespace Palvo::Scenes::ClubHouse {
using Scene = Town::FacilityScene<Builder, Town::Type::ClubHouse>;
SCREEN("Prefabs/Town/town_clubhouse", .tab = Header::HumanAffair)
}  // namespace Palvo::Scenes::ClubHouse
