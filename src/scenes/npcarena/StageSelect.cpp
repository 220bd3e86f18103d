// The arenas of a day or of an event, under the gauge that they share.

#include "api/Prize.h"
#include "engine/ui/ListView.h"
#include "model/ApplyReply.h"
#include "model/ext/LocalPush.h"
#include "model/ext/Numbers.h"
#include "model/ext/ParamTexts.h"
#include "model/open/NpcArena.h"
#include "scenes/event/EventHead.h"
#include "scenes/npcarena/Parts.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "widgets/Emblem.h"
#include "widgets/NpcArenaDifficultView.h"

namespace Palvo::Scenes::NpcArena::StageSelect {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::NpcArena;

// One arena in the list. UpdateContents sets what the cell shows, while the scene's Fill adds what
// a tap on it does.
struct StageCell : Component, OwnLook {
    ELEMENT(Button, mSelectBtn);
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Label, mGrade);
    ELEMENT(NpcArenaDifficultView, mDifficultyLbl);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mPrizeLblTxt, text("npc_arena_stage_prize"));
    ELEMENT(Shared::MultiIcon2[3], mPrizeIcons);
    ELEMENT(Label, mWinPrizeLblTxt);
    ELEMENT(Stage::PrizeSlot, mWinPrizeIcon);
    ELEMENT(Label, mWinPointTxt);
    ELEMENT(Label, mApTxt);

    // isSpecial comes from the event's fever info and is the same for all arenas of the list. Both
    // outcomes of each choice are written, so that a cell can be filled again for another arena
    // without keeping traces of the former one.
    void UpdateContents(const SSvNpcArenaInfo& arena, bool isSpecial) {
        mSelectBtn.node()->GetComponent<Image>()->SetColor(isSpecial ? palette::kSpecial : palette::kDusk);
        mEmblem->SetInfo(arena.emblem_country_id, arena.emblem_country_type == Stage::kNationalFlag);
        mGrade->SetText(T("event_stage_team_grade", gradeMark(arena.npc_team_grade)));
        mDifficultyLbl->Show(arena.arena_grade);
        mNameTxt->SetText(arena.arena_name);
        FillSlots(mPrizeIcons, arena.match_prize_list,
            [](Shared::MultiIcon2& icon, SSvPrizeDialogCell& cell) { icon.SetUp(Ref(&cell)); });
        mWinPrizeLblTxt->SetText(T(isSpecial ? "npc_arena_special_match" : "npc_arena_stage_win_prize"));
        // A special match shows no first prize: the slot gets null, and the caption above it names
        // the special match instead. The second argument tells whether the prize has been received
        // already.
        mWinPrizeIcon->Show(isSpecial ? nullptr : arena.first_prize, arena.is_first_prize_received == 1);
        mWinPointTxt->SetText(T("npc_arena_stage_win_point") + " " + T("npc_arena_stage_pt", arena.win_point));
        mApTxt->SetText(T("npc_arena_stage_ap_label") + " " + LocalizedNumberFormat4Cost(arena.use_en));
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::EventHead, mHead, top);
    ELEMENT(BonusGauge, mBonusGauge, top);
    ELEMENT(FeverGaugeView, mFeverGauge, top);
    ELEMENT(List<StageCell>, mArenaList);
};

// Load asks for the arenas of an event or of a day, Take brings either reply into mTop, and Show
// and Fill read from there alone, so that they needn't know which request was made.
class Scene : public Screen<Builder, View> {
    bool isEvent() const { return mBuilder->mArenaType == NpcArenaType::Event; }

    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        // An event is found by its id, while the daily arenas are found by year, month and type.
        // The early return keeps the second request from being sent as well.
        if (isEvent()) {
            AddJob(NpcArenaEventTopRequest::Create(mBuilder->mEventId),
                [this](auto reply) { Take(*reply, reply->event_arena_list); });
            return;
        }
        AddJob(NpcArenaDailyTopRequest::Create({.year = mBuilder->mYear, .month = mBuilder->mMonth, .type = mBuilder->mType}),
            [this](auto reply) { Take(*reply, reply->daily_arena_list); });
    }

    // Both replies are kept in the form of the event's, which has all fields of the daily one.
    void Take(const RORUR::Http::Response& reply, const Array<Ref<SSvNpcArenaInfo>>& arenas) {
        copySameFields(reply, *mTop);
        // The daily reply keeps its arenas under another name, daily_arena_list, which a copy of
        // equal fields doesn't bring over. That is why the list is passed separately.
        mTop->event_arena_list = arenas;
        // Show reads the gauge's values without a test, so a reply without a gauge gets an empty
        // one.
        if (!mTop->gauge_info) mTop->gauge_info = New<SSvNpcArenaGaugeInfo>();
        ApplyReply(reply);
        PerformLocalPush(mTop->notification, reply);
        Stage::OfferEnergyInHeader(mTop->sche_en_recovery_info);
        // The picture depends on the fever info, so it can be chosen only after the reply has been
        // copied into mTop.
        SetSceneBG(Background(isEvent(), mTop->fever_info));
    }

    void Show() override {
        mView->mHead->SetBanner(mTop->banner);
        auto& timer = *mView->mHead->mEndTime;
        // An end time of 0 means no limit to show, and the timer is hidden.
        timer.SetActive(mTop->end_tm > 0);
        auto showZero = bind(&timer, [&timer] { timer.UpdateTime(0); });  // else nothing would stand there once the time is up
        timer.StartTimer(mTop->end_tm, T("npc_arena_stage_time_limit") + " [time]", {}, showZero);

        constexpr const char* kPoints = "npc_arena_stage_pt";  // the same words for the points and for those that are missing
        // This has to come before SetValue, which uses the maximum and the texts that are handed
        // over here.
        mView->mBonusGauge->Show(mTop->gauge_prize_list, mTop->gauge_info->view_gauge_max_val, kPoints, kPoints);
        // As it stands now: only after a match is there a newer value than the old one.
        mView->mBonusGauge->SetValue(mTop->gauge_info->view_gauge_old_val);
        mView->mFeverGauge->Show(mTop->fever_info);
        mView->mArenaList.Show(mTop->event_arena_list, bind(this, &Scene::Fill));
        // The scroll position is kept in the builder and not in this scene. It is applied after
        // the list has got its arenas.
        mView->mArenaList->Keep(mBuilder->mScrollPos);
        mView->StartRoutine(PlayGuide(mTop->guide));
    }

    void Fill(StageCell& cell, SSvNpcArenaInfo& arena) {
        cell.UpdateContents(arena, mTop->fever_info && mTop->fever_info->is_spmatch);
        // The id is copied, since the handler runs at a later tap, when the reference to the arena
        // may no longer hold.
        cell.mSelectBtn->onClick = bind(this, [this, id = arena.arena_id] { CellClick(id); });
    }

    void CellClick(int arenaId) {
        // The next screen gets the id alone and not the arena's data, along with the type and the
        // event menu that this screen was opened with.
        auto detail = New<BonusMission::Builder>();
        detail->mArenaId = arenaId;
        detail->mArenaType = mBuilder->mArenaType;
        detail->mSSvEventMenu = mBuilder->mSSvEventMenu;
        detail->ChangeScene();
    }

    // It exists from the start, because Take copies into it and doesn't create it.
    Ref<NpcArenaEventTopResponse> mTop = New<NpcArenaEventTopResponse>();
};

// ---- Looks

void StageCell::Dress() {
    using namespace engine::kit;
    using namespace Stage;
    room(node(), {.width = 600, .height = 226, .growX = 1, .growY = 0});
    layUnderCard(mSelectBtn, kDusk);
    place(mEmblem, {.left = 26, .top = 58, .width = 120, .height = 120});
    // The emblem lies over the button that covers the cell. If it caught the rays, a tap on it
    // wouldn't select the arena.
    mEmblem->SetCatchesRays(false);
    sayAt(mGrade, {.left = 16, .top = 184, .width = 140, .height = 30}, 22, kSoft, kCenter);
    sayAt(mDifficultyLbl, {.left = 16, .top = 14, .width = 140, .height = 36}, 22, kWhite, kCenter);

    sayAt(mNameTxt, {.left = 172, .right = 16, .top = 8, .height = 50}, 32);
    sayAt(mPrizeLblTxt, {.left = 172, .top = 58, .width = 270, .height = 28}, 20, kSoft);
    for (int i = 0; i < mPrizeIcons.size(); ++i)
        place(mPrizeIcons[i], {.left = 172 + 94.f * float(i), .top = 88, .width = 86, .height = 86});

    sayAt(mWinPrizeLblTxt, {.right = 16, .top = 58, .width = 180, .height = 28}, 20, kSoft, kRight);
    place(mWinPrizeIcon, {.right = 16, .top = 88, .width = 86, .height = 86});
    sayAt(mWinPointTxt, {.left = 172, .top = 182, .width = 270, .height = 36}, 24, kGold);
    // Begins at 450, just after the points, which end at 172 + 270 = 442.
    sayAt(mApTxt, {.left = 450, .right = 16, .top = 182, .height = 36}, 24, kWhite, kRight);
}

SCREEN("Prefabs/EventMatch/event_match_stageselect")

}  // namespace
}  // namespace Palvo::Scenes::NpcArena::StageSelect
