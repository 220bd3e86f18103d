// One area of the tower: its stages on a map, joined by paths.

#include "api/Event.h"
#include "api/GameDef.h"
#include "engine/Draw.h"
#include "engine/ui/Cover.h"
#include "model/ApplyReply.h"
#include "model/ext/LocalPush.h"
#include "model/open/Tower.h"
#include "scenes/tower/TowerParts.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::EventTower::AreaMap {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Event;
using namespace AutoScheduling;
using namespace engine::kit;
using namespace Stage;
using PALVO::Server::Define::GameDef;
using Chip = SSvEventAreaChipInfo;  // a stage on the map
using Chips = Array<Ref<Chip>>;

constexpr Vec2 kLargeChip = {170, 160};
constexpr float kMapUnits = 50;  // the width and the height of the map, as chips count their x and y
constexpr float kSmallChipScale = .86f;

// Where a chip stands on the map, from 0 to 1.
Vec2 shareOf(const Chip& chip) { return {float(chip.x) / kMapUnits, float(chip.y) / kMapUnits}; }
bool isFinal(const Chip& chip) { return chip.type == GameDef::TOWER_STAGE_VIEW_TYPE_END; }

Ref<Chip> FindChip(const Chips& chips, int stageId) {
    auto* found = chips.find([&](auto& chip) { return chip->stage_id == stageId; });
    return found ? *found : nullptr;
}

// The stages that lead to the final, from the final back to the first one.
Chips mainPath(const Chips& chips) {
    Chips path(0);
    auto* last = chips.find([](auto& chip) { return isFinal(*chip); });
    auto chip = last ? *last : nullptr;
    while (chip && !path.contains(chip)) {  // stages that lead round in a circle end the path as well
        path.add(chip);
        chip = FindChip(chips, chip->prev_stage_id);
    }
    return path;
}

struct MapChip : Component, OwnLook {
    ELEMENT(Button, mChipBtn);
    ELEMENT(Image, mDisc);
    ELEMENT(Image, mCurrentGo);
    ELEMENT(Image, mFinalGo);
    ELEMENT(Image[3], mMedalGos);  // a star for each mission
    ELEMENT(Label, mNameTxt);

    void PopulateData(const Chip& chip, int currentId) {
        const char* icon = chip.is_locked ? "lock" : chip.is_clear ? "check" : "futbol-o";
        mDisc->SetColor(chip.is_locked ? kFaint : chip.is_clear ? kGood : kAccent);
        mDisc->SetShape({.radius = 44, .border = 5, .shadow = 6, .borderColor = kWhite, .icon = icon, .iconColor = kWhite});
        mCurrentGo->SetActive(chip.stage_id == currentId);
        mFinalGo->SetActive(isFinal(chip));
        mNameTxt->SetText(chip.name);
        for (int i = 0; i < mMedalGos.size(); ++i) {
            bool isWon = chip.fighting_team_info && chip.fighting_team_info->mission_progress.get(i) == 1;
            showIcon(*mMedalGos[i], "star", isWon ? kGold : kFaint);
        }
        if (!isFinal(chip) && chip.type != GameDef::TOWER_STAGE_VIEW_TYPE_START)
            node().SetLocalScale({kSmallChipScale, kSmallChipScale, 1});
    }

    // The sign on the current stage throbs.
    void OnFrame() override {
        float scale = 1 + .15f * float(std::sin(Clock::time() * 5));
        mCurrentGo.node()->SetLocalScale({scale, scale, 1});
    }
    void Dress() override;
};

// The paths between the stages. Those that lead to an open stage are red.
struct Paths : engine::Visual {
    Chips mChips;

    void Draw(engine::DrawList& list) const override {
        constexpr float kHalfWidth = 4;
        Rect area = node().rect();
        auto at = [&](const Chip& chip) {
            return Vec2{area.x + shareOf(chip).x * area.width, area.y + shareOf(chip).y * area.height};
        };
        for (auto& chip : mChips) {
            auto before = FindChip(mChips, chip->prev_stage_id);
            if (!before) continue;
            Vec2 from = at(*before);
            Vec2 to = at(*chip);
            Vec2 way = to - from;

            // Leads across the path, from its middle to its edge.
            Vec2 side = Vec2{-way.y, way.x} * (kHalfWidth / std::max(way.length(), 1.f));
            Color color = chip->is_locked ? kWhite : kBadOnDark;
            list.quad(nullptr, {from - side, from + side, to + side, to - side}, {}, {color, color, color, color});
        }
    }
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(RawImage, mStageLogo);
    ELEMENT(Label, mStageNameTxt);
    ELEMENT(Shared::ButtonWithTicket, mSpScoutTxtBtnSet);
    ELEMENT(FeverTime, mFeverTime);
    ELEMENT(RawImage, mStageImg);
    ELEMENT(Paths, mChipAreaRt);
    ELEMENT(Template<MapChip>, mChip);
    ELEMENT(CompleteRewards, mCompleteRewards);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        AddJob(EventTowerAreaRequest::Create(mBuilder->mAreaId), [this](auto reply) {
            mReply = reply;
            ApplyReply(*reply, Money::CountedUp);  // the header counts up to the new amount
            PerformLocalPush(reply->notification, *reply);
            SetServerDelay(AutoStatus::TOWER_PROGRESS, float(reply->auto_delay_progress) * .001f);  // from milliseconds
            SetServerDelay(AutoStatus::TOWER_REPEAT, float(reply->auto_delay_repeat) * .001f);
            OfferEnergyInHeader(reply->sche_en_recovery_info);
            SetSceneBG(background());
        });
    }

    String background() const { return AbName::EventTower::Bg(mReply->bg_image + ".png"); }

    void Show() override {
        auto& area = *mReply;
        mView->mStageNameTxt->SetText(area.area_name);
        LoadAsync(*mView->mStageImg, area.area_ab_id + ".png");
        LoadAsync(*mView->mStageLogo, area.emblem_image + ".png");
        ShowGachaButton(
            *mView->mSpScoutTxtBtnSet, Format::text("{0}", area.event_ticket_num), area.box_gacha, area.item_list, area.uniform);
        bool areRewardsObtained = area.is_gain_task_prize == 1;
        mView->mCompleteRewards->PopulateData(
            T("event_tower_stage_title", area.area_name), area.star, area.star_max, area.area_comp_reward, areRewardsObtained);
        mView->mFeverTime->SetNotifications(area.notifications);
        UpdateMap();
        mGreeting = mView->StartRoutine(Greet(*this, area.guide, ReportSeen::Always, area.complete_info_list));
    }

    void UpdateMap() {
        // A run marks the stage that it plays next, and then taps it.
        int current = GetAutoStatus() == AutoStatus::TOWER_PROGRESS ? GetNextAutoStageId() : mReply->current_chip_id;
        mView->mChipAreaRt->mChips = mReply->chips;
        for (auto& chip : mReply->chips) {
            MapChip& shown = *mView->mChip.Clone();
            pin(shown.node(), shareOf(*chip), kLargeChip);
            shown.PopulateData(*chip, current);
            shown.mChipBtn->onClick = bind(this, [this, chip] { OnChipTapClick(chip); });
            if (chip->stage_id == current) mAutoBtnNextStage = shown.mChipBtn.get();
        }
    }

    // The stage after the one that the run has played last. While it has played none in this area, s_AUTO_STAGE_ID is 0, and this
    // is the first stage, which has no other before it.
    int GetNextAutoStageId() const {
        Chips path = mainPath(mReply->chips);
        auto* next = path.find([](auto& chip) { return chip->prev_stage_id == s_AUTO_STAGE_ID; });
        return next ? (*next)->stage_id : 0;
    }

    void OnChipTapClick(const Ref<Chip>& chip) {
        if (chip->is_locked == 1) return ShowConditions(*chip);
        auto stage = New<FightingTeam::Builder>();
        stage->mAreaId = mBuilder->mAreaId;
        stage->mChipInfo = chip;
        stage->mRecoveryInfo = mReply->sche_en_recovery_info;
        stage->mBgName = background();
        stage->mIsSideWay = !mainPath(mReply->chips).contains(chip);
        stage->mFeverTimeNotifications = mReply->notifications;
        stage->mIsBlockAutoProgress = mReply->is_lock_auto_progress == 1;
        stage->mIsBlockAutoRepeat = mReply->is_lock_auto_repeat == 1;
        stage->ChangeScene();
    }

    static void ShowConditions(const Chip& chip) {
        auto conditions = New<UnlockStage::Builder>();
        for (int i = 0; i < chip.unlocks.size(); ++i)
            conditions->mMissionUnlockInfo.add({.isLock = !chip.unlock_progress.get(i), .MissionText = chip.unlocks[i]});
        conditions->AddScene();
    }

    Routine CoAutoScheduling() override {
        if (GetAutoStatus() != AutoStatus::TOWER_PROGRESS) co_return;
        if (mReply->is_lock_auto_progress == 1) co_return OnTerminateRequest(REASON::AUTO_STOP);
        co_await until([this] { return !mGreeting; });
        co_await WaitByTimer();
        auto last = FindChip(mReply->chips, s_AUTO_STAGE_ID);
        auto next = FindChip(mReply->chips, GetNextAutoStageId());
        if (last && isFinal(*last)) Close();  // the area is done, and the list of areas leads on
        else if (next && !next->is_locked) co_await Tap(mAutoBtnNextStage.get());
        else OnTerminateRequest(REASON::OBJECT_NOT_FOUND);
    }

    Ref<EventTowerAreaResponse> mReply;
    Handle<Button> mAutoBtnNextStage;
    RunningRoutine mGreeting;
};

// ---- Looks

void MapChip::Dress() {
    layUnderCard(mChipBtn, kNothing);
    Node& sheet = dock(plate(box(node(), "NamePlate")), {.5f, 0}, {}, {kLargeChip.x, 62});
    sheet.SetSiblingIndex(1);  // in front of the button, behind all others
    place(mDisc, {.left = 41, .top = 6, .width = 88, .height = 88});
    mDisc->SetCatchesRays(false);
    place(mCurrentGo, {.left = 112, .width = 52, .height = 52});
    showIcon(*mCurrentGo, "map-marker", kGold);
    place(mFinalGo, {.left = 0, .top = 4, .width = 40, .height = 40});
    showIcon(*mFinalGo, "trophy", kGold);
    sayAt(mNameTxt, {.left = 6, .right = 6, .top = 100, .height = 30}, 23, kWhite, kCenter);
    for (int i = 0; i < mMedalGos.size(); ++i)
        place(mMedalGos[i], {.left = 43 + 29.f * float(i), .top = 130, .width = 26, .height = 26});
}

void View::Dress() {
    veil(node());
    Node& all = page(node());
    put(row(box(all)), mStageLogo, mStageNameTxt, mSpScoutTxtBtnSet);
    sized(mStageLogo, kControl, kControl);
    shout(mStageNameTxt, 46);
    room(*mStageNameTxt.node(), {.width = 200, .height = kControl, .growX = 1, .growY = 0});
    sized(mSpScoutTxtBtnSet, 280, kControl);

    put(all, mFeverTime);
    Node& map = box(all, "Map");
    room(map, {.width = 600, .height = 400, .growX = 1, .growY = 1});
    put(map, mStageImg, mChipAreaRt);
    mStageImg.node()->Fill();
    mStageImg->SetTint(kOff);  // darkened, as it is only the ground of the map
    mStageImg->SetShape({.fill = kNothing});
    mStageImg.node()->AddComponent<Cover>();
    mChipAreaRt.node()->Fill(kLargeChip.x / 2 + kGap);  // chips at its edge still lie on the map
    put(*mChipAreaRt.node(), mChip);

    put(all, mCompleteRewards);
}

SCREEN("Prefabs/EventTower/event_tower_areamap", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::EventTower::AreaMap
