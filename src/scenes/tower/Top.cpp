// The areas of the tower, by difficulty; the highest stands on top.

#include "api/Event.h"
#include "api/Prize.h"
#include "engine/ui/ListView.h"
#include "model/ApplyReply.h"
#include "model/ext/LocalPush.h"
#include "model/ext/Numbers.h"
#include "model/ext/ParamTexts.h"
#include "model/open/Skit.h"
#include "model/open/Tower.h"
#include "scenes/tower/TowerParts.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "widgets/Banner.h"
#include "widgets/RadioBtn.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::EventTower::Top {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Event;
using namespace AutoScheduling;
using TopReply = EventTowerTopResponse;

// For each tab its title, and where the reply has what it shows.
constexpr struct Tab {
    // Pointers to members let the same code read the fields of each tab:
    // `(*mReply).*kTabs[1].areas` is `area_hard`. A row's index is the tab number used throughout,
    // and is also cast to TabType, so the order of the rows matters.
    const char* key;
    Array<Ref<SSvEventAreaInfo>> TopReply::*areas;
    Array<Stage::PrizeRecord> TopReply::*rewards;
    int TopReply::*isObtained;
} kTabs[] = {
    {"event_tower_normal", &TopReply::area_normal, &TopReply::star_reward_normal, &TopReply::is_gain_normal_task_prize},
    {"event_tower_hard", &TopReply::area_hard, &TopReply::star_reward_hard, &TopReply::is_gain_hard_task_prize},
    {"event_tower_very_hard", &TopReply::area_very_hard, &TopReply::star_reward_very_hard,
        &TopReply::is_gain_very_hard_task_prize},
};
constexpr int kTabCount = std::size(kTabs);

struct AreaCell : Component, OwnLook {
    ELEMENT(Button, mAreaBtn);
    ELEMENT(RawImage, mLogo);
    ELEMENT(Label, mGrade);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mMissionCntTxt);
    ELEMENT(Label, mPrizeLblTxt, text("event_tower_top_reward"));
    ELEMENT(Shared::MultiIcon2[3], mPrizeIcons);
    ELEMENT(Label, mWinPrizeLblTxt, text("event_tower_top_clear_reward"));
    ELEMENT(Stage::PrizeSlot, mWinPrizeIcon);
    ELEMENT(Label, mAvgExpTxt);
    ELEMENT(Label, mAvgAudienceTxt);
    ELEMENT(Image, mLockCoverGo);
    ELEMENT(Label, mUnlockCondTxt);

    void UpdateContents(const SSvEventAreaInfo& area) {
        mNameTxt->SetText(area.name);
        mMissionCntTxt->SetText(T("event_tower_mission_num", area.star, area.star_max));
        mGrade->SetText(T("event_stage_team_grade", gradeMark(area.grade)));
        LoadAsync(*mLogo, area.emblem_image + ".png");

        FillSlots(mPrizeIcons, area.prize_list, [](Shared::MultiIcon2& icon, SSvPrize& prize) { icon.SetUp(Ref(&prize)); });
        mWinPrizeIcon->Show(area.first_prize, area.is_gain_first_prize == 1);
        mAvgExpTxt->SetText(T("event_tower_top_avg_match") + " " + LocalizedNumberFormat(area.avg_exp));
        mAvgAudienceTxt->SetText(T("event_tower_top_avg_audience") + " " + LocalizedNumberFormat(area.avg_audience));

        // The cover, the condition, the name's place and the fading are set for both cases, so a
        // cell filled with a locked area and then with an open one keeps nothing of the lock.
        mLockCoverGo->SetActive(!area.is_unlock);
        mUnlockCondTxt->SetText(area.is_unlock ? String("") : area.unlock_text);
        placeName(!area.is_unlock);
        for (auto& icon : mPrizeIcons) fade(icon->node(), !area.is_unlock);
        fade(mWinPrizeIcon->node(), !area.is_unlock);
    }
    void placeName(bool hasCondition);  // above the condition, if there is one
    static void fade(Node& prize, bool isLocked) { prize.GetOrAddComponent<GroupAlpha>()->SetAlpha(isLocked ? .35f : 1); }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::Banner, mBanner, top, banner);
    ELEMENT(Shared::RadioBtn, mRadio3Btn, top);
    ELEMENT(CompleteRewards, mCompleteRewards, top);
    ELEMENT(List<AreaCell>, mAreaList, text("event_tower_top_no_area"), icon("map-o"));
    ELEMENT(Label, mMissionCntTxt, bottom, span(.4f));
    ELEMENT(Shared::ButtonWithTicket, mButtonWithTicket, bottom, span(.58f));
};

// Since indexes count downwards from the highest area, the area above another one has the index
// one lower.
struct Place {
    int tab = 0;
    int index = 0;  // of the area, from the top
};

// Load() fetches the reply, and what follows reads it without a check. Show() settles mFocus,
// ShowTab() displays it, and a climbing run then taps the card at mFocus in CoAutoScheduling().
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        AddJob(EventTowerTopRequest::Create(), [this](auto reply) {
            mReply = reply;
            ApplyReply(*reply);
            PerformLocalPush(reply->notification, *reply);
            Stage::OfferEnergyInHeader(reply->sche_en_recovery_info);
            SetSceneBG(AbName::EventTower::Bg(reply->bg_name + ".png"));
        });
    }

    void Show() override {
        auto kept = std::exchange(mBuilder->mTabType, {});  // the tab is kept only for the way back from an area's map
        if (kept) mFocus = {int(*kept)};
        else mFocus = find(mReply->last_area_id).value_or(Place{});  // an unknown area opens the first tab, at its top
        // A climbing run replaces either choice. This has to happen before the tab buttons and
        // ShowTab() below read mFocus.
        if (GetAutoStatus() == AutoStatus::TOWER_PROGRESS) FocusNextAutoArea();

        mView->mBanner->SetActive(bool(mReply->banner));
        if (mReply->banner) mView->mBanner->Set(mReply->banner);
        // Choosing the tab already shown does nothing, so the list isn't filled again and sent
        // back to its top. Another tab starts at index 0.
        auto open = [this](int tab) {
            if (tab != mFocus.tab) ShowTab({tab});
        };
        mView->mRadio3Btn->SetBtns({T(kTabs[0].key), T(kTabs[1].key), T(kTabs[2].key)}, bind(this, open), mFocus.tab);

        auto [stars, starsMax] = starsOf(0, kTabCount);
        mView->mMissionCntTxt->SetText(T("event_tower_mission_num", stars, starsMax));
        mView->mMissionCntTxt->SetStyle(engine::kit::text(34, palette::kGold, engine::kit::kCenter, engine::kit::kBold));

        // The button opens the gacha, which needs the user's items and the kit of its players.
        ShowGachaButton(*mView->mButtonWithTicket, LocalizedNumberFormat(mReply->ticket_num), mReply->box_gacha,
            mReply->item_list, mReply->uniform);

        ShowTab(mFocus);
        // The handle is kept because CoAutoScheduling() waits for it: a run mustn't tap a card
        // while the guide or a news window is up.
        mGreeting = mView->StartRoutine(Greet(*this, mReply->guide, ReportSeen::IfNeeded, mReply->complete_info_list));
    }

    const Array<Ref<SSvEventAreaInfo>>& areas(int tab) const { return (*mReply).*kTabs[tab].areas; }

    // Of an area that stands on two tabs, the place on the more difficult one counts.
    std::optional<Place> find(int areaId) const {
        // Going from the last tab down, the first hit is already the most difficult one: an area
        // on tabs 0 and 2 gives tab 2.
        for (int tab = kTabCount - 1; tab >= 0; --tab)
            for (int index = 0; index < areas(tab).size(); ++index)
                if (areas(tab)[index]->area_id == areaId) return Place{tab, index};
        // Empty rather than Place{}, since {0, 0} is a real place and FocusNextAutoArea() must
        // tell the two apart.
        return {};
    }

    // The stars that the user has won on some tabs in a row, and all that there are.
    std::pair<int, int> starsOf(int firstTab, int tabs) const {
        // `firstTab + tabs` must not exceed kTabCount. starsOf(0, 3) adds up tabs 0, 1 and 2,
        // while starsOf(1, 1) counts tab 1 alone.
        int stars = 0;
        int starsMax = 0;
        for (int tab = firstTab; tab < firstTab + tabs; ++tab)
            for (auto& area : areas(tab)) {
                stars += area->star;
                starsMax += area->star_max;
            }
        return {stars, starsMax};
    }

    // After the area that the run has played last comes the one above it, and after the top one the lowest of the next tab.
    void FocusNextAutoArea() {
        s_AUTO_STAGE_ID = 0;  // each area begins with its first stage
        auto last = find(s_AUTO_AREA_ID);
        mFocus = last.value_or(Place{});
        if (!last) return;
        // With 5 areas on tab 0 and 6 on tab 1, the run goes from index 4 down to 0 on tab 0, then
        // to index 5 of tab 1. The std::max() keeps the index at 0 if the next tab is empty, where
        // size() - 1 would be -1. After index 0 of the last tab nothing follows, so mFocus stays
        // and only the flag is set.
        if (last->index > 0) --mFocus.index;
        else if (last->tab + 1 < kTabCount) mFocus = {last->tab + 1, std::max(areas(last->tab + 1).size() - 1, 0)};
        else mIsAutoAtEnd = true;
    }

    void ShowTab(Place focus) {
        // Stored first, since OnClickedCell() and the tab buttons later take the shown tab from
        // mFocus.
        mFocus = focus;
        auto& row = kTabs[focus.tab];
        constexpr int kOneTab = 1;
        auto [stars, starsMax] = starsOf(focus.tab, kOneTab);
        const TopReply& reply = *mReply;
        auto& rewards = reply.*(row.rewards);
        bool areObtained = reply.*(row.isObtained) == 1;
        mView->mCompleteRewards->PopulateData(T("event_tower_stage_title", T(row.key)), stars, starsMax, rewards, areObtained);
        mView->mAreaList.Show(areas(focus.tab), bind(this, &Scene::Fill), focus.index);
    }

    void Fill(AreaCell& cell, SSvEventAreaInfo& area) {
        cell.UpdateContents(area);
        cell.mAreaBtn->onClick = bind(this, [this, area = Ref(&area)] { OnClickedCell(*area); });
    }

    void OnClickedCell(const SSvEventAreaInfo& area) {
        if (!area.is_unlock) return;
        mBuilder->mTabType = TabType(mFocus.tab);
        auto map = New<AreaMap::Builder>();
        map->mAreaId = area.area_id;
        if (!area.area_intro_skit) return map->ChangeScene();
        auto story = New<Drama::Argument>();
        story->skit = area.area_intro_skit;
        // The map opens only when the story is over. The callback holds the builder with the
        // area's id and nothing of this scene, so it doesn't depend on the scene still being
        // there.
        story->doneTransferSceneCb = unbound([map] { map->ChangeSceneNoReturn(); });
        story->ChangeScene();
    }

    Routine CoAutoScheduling() override {
        if (GetAutoStatus() != AutoStatus::TOWER_PROGRESS) co_return;
        co_await until([this] { return !mGreeting; });
        if (mIsAutoAtEnd) co_return OnTerminateRequest(REASON::TOWER_PROGRESS_END);
        co_await WaitByTimer();
        auto area = areas(mFocus.tab).get(mFocus.index);
        // A missing or locked area leaves `cell` null, and the run stops below with
        // OBJECT_NOT_FOUND. Tapping a locked card would get it no further, as OnClickedCell()
        // returns at once.
        AreaCell* cell = area && area->is_unlock ? mView->mAreaList.row(mFocus.index) : nullptr;
        // The run takes the same path as a user's tap: through OnClickedCell(), which keeps the
        // tab and plays the area's story if it has one.
        if (cell) co_return co_await Tap(cell->mAreaBtn);
        logWarning("EventTowerTop: Auto Error : Next Area Btn Not Found!\n");
        OnTerminateRequest(REASON::OBJECT_NOT_FOUND);
    }

    Ref<TopReply> mReply;
    Place mFocus;
    RunningRoutine mGreeting;
    bool mIsAutoAtEnd = false;
};

// ---- Looks

void AreaCell::Dress() {
    using namespace engine::kit;
    using namespace Stage;
    room(node(), {.width = 600, .height = 236, .growX = 1, .growY = 0});
    layUnderCard(mAreaBtn, kDusk);
    place(mLogo, {.left = 16, .top = 20, .width = 140, .height = 140});
    // Otherwise the logo would take the taps meant for the button that covers the card.
    mLogo->SetCatchesRays(false);
    sayAt(mGrade, {.left = 16, .top = 164, .width = 140, .height = 30}, 22, kSoft, kCenter);
    placeName(false);
    sayAt(mMissionCntTxt, {.right = 16, .top = 8, .width = 150, .height = 50}, 28, kGold, kRight);

    sayAt(mPrizeLblTxt, {.left = 172, .top = 68, .width = 270, .height = 28}, 20, kSoft);
    for (int i = 0; i < mPrizeIcons.size(); ++i)
        place(mPrizeIcons[i], {.left = 172 + 94.f * float(i), .top = 98, .width = 86, .height = 86});
    sayAt(mWinPrizeLblTxt, {.right = 16, .top = 68, .width = 180, .height = 28}, 20, kSoft, kRight);
    place(mWinPrizeIcon, {.right = 16, .top = 98, .width = 86, .height = 86});

    sayAt(mAvgExpTxt, {.left = 172, .top = 194, .width = 230, .height = 32}, 20, kSoft);
    sayAt(mAvgAudienceTxt, {.left = 410, .right = 16, .top = 194, .height = 32}, 20, kSoft, kRight);

    // Centred on the logo: 46 + 80 / 2 = 16 + 140 / 2 = 86 across, and 50 + 80 / 2 = 20 + 140 / 2
    // = 90 down. The radius of 40, half the width, makes it a circle.
    place(mLockCoverGo, {.left = 46, .top = 50, .width = 80, .height = 80});
    mLockCoverGo->SetColor(kPlate);
    mLockCoverGo->SetShape({.radius = 40, .icon = "lock", .iconShare = .5f, .iconColor = kWhite});
    mLockCoverGo->SetCatchesRays(false);
    sayAt(mUnlockCondTxt, {.left = 172, .right = 170, .top = 38, .height = 26}, 20, kGold);
}

// With a condition, the name shrinks to 28 and ends at 4 + 32 = 36, just above the condition's top
// at 38. Without one it fills 8 to 58, level with the mission count beside it. Dress() starts with
// the second case, and UpdateContents() picks the one that fits its area.
void AreaCell::placeName(bool hasCondition) {
    if (hasCondition) Stage::sayAt(mNameTxt, {.left = 172, .right = 170, .top = 4, .height = 32}, 28);
    else Stage::sayAt(mNameTxt, {.left = 172, .right = 170, .top = 8, .height = 50}, 34);
}

SCREEN("Prefabs/EventTower/event_tower_top", .tab = Header::Home, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::EventTower::Top
