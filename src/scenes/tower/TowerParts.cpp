/*
 * Gives the tower's screens their common parts: small displays filled with data from the server,
 * the button to the gacha, and the greeting. Displays with several slots or lines have a fixed
 * number of them, and filling them hides those without content; their look is set apart from that,
 * in Dress(). The greeting is a routine that opens its windows one after another, waiting each
 * time until the scene is in front again.
 */
#include "scenes/tower/TowerParts.h"

#include "api/Event.h"
#include "api/GameDef.h"
#include "api/Prize.h"
#include "model/Context.h"
#include "model/open/Gacha.h"
#include "model/open/Tower.h"
#include "shell/auto/Rewards.h"
#include "shell/scene/Base.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::EventTower {

using namespace engine::kit;
using namespace HttpRequest;
using namespace Stage;

void EventMissionProgress::Show(const ShowBuilder& shown) {
    mText->SetText(Format::text("{0}/{1}", shown.mNowMissonSum, shown.mMaxMissonSum));
}

void CompleteRewards::PopulateData(
    const String& title, int stars, int starsMax, const Array<PrizeRecord>& rewards, bool isObtained) {
    mTtlTxt->SetText(title);
    mMissionCntTxt->SetText(T("event_tower_mission_num", stars, starsMax));

    // With two rewards, slots 0 and 1 are placed as two of two, and slot 2 gets no prize and
    // hides. A fourth reward wouldn't be shown.
    int shown = std::min(rewards.size(), mIconSets.size());
    for (int i = 0; i < mIconSets.size(); ++i) {
        mIconSets[i]->Show(rewards.get(i), isObtained);
        if (i < shown) placePrize(mIconSets[i]->node(), i, shown);
    }
}

void FeverTime::SetNotifications(const Array<String>& lines) {
    mLines = lines;
    mNoticeTxt->SetText(lines.get(0));
    SetActive(!lines.empty());
}

void FeverTime::OnFrame() {
    constexpr float kEachLine = 2;  // seconds
    mSeconds += Clock::deltaTime();
    // At 5 seconds, three lines give int(2.5) % 3 = 2, the third line; at 6 seconds the first is
    // back. The check also keeps an empty list from a division by zero.
    if (mLines.size() > 1) mNoticeTxt->SetText(mLines[int(mSeconds / kEachLine) % mLines.size()]);
}

void MissionLabelsView::Show(const Array<String>& missions, const Array<int>& cleared) {
    for (int i = 0; i < mLabels.size(); ++i) {
        mLabels[i]->SetActive(i < missions.size());
        bool isCleared = cleared.get(i) == 1;
        if (i < missions.size())
            mLabels[i]->Show(isCleared ? T("event_tower_mission_clear", missions[i]) : missions[i], isCleared);
    }
}

void ShowGachaButton(Shared::ButtonWithTicket& button, const String& count, const Ref<SSvGacha>& box,
    const Array<Ref<SSvPrize>>& items, const Ref<SSvTeamEditDispUniform>& uniform) {
    constexpr int kGachaMenu = PALVO::Server::Define::GameDef::MENU_LOCK_TYPE_DUMMY_8;
    button.SetTicket(T("event_tower_top_gacha_btn"), count);
    // An empty message means that the gacha is open to the user. Otherwise the button shows the
    // reason, and this returns before it gets a handler.
    if (String why = Context::GetLockMes(kGachaMenu); !why.empty()) return button.Lock(why);
    button.Open(unbound([box, items, uniform] {
        auto gacha = New<BoxTop::Builder>();
        gacha->mGachaData = box;
        gacha->mItemList = items;
        gacha->mUniformSettingGroup = UniformSettingGroup(uniform);
        gacha->ChangeScene();
    }));
}

// The guide and the completions are taken by value because the routine goes on after the call has
// returned, when references to them could dangle. The scene is a reference, so it must outlive the
// routine.
Routine Greet(
    Palvo::Scene::Base& scene, Ref<SSvGameGuide> guide, ReportSeen report, Array<Ref<Event::SSvTowerCompInfo>> completions) {
    auto isInFront = [&] { return IsInFront(scene); };
    co_await Explain(scene, guide, report);
    for (auto& completion : completions) {
        auto news = New<TDEventMissionComplete::Builder>();
        news->mCompInfo = completion;
        news->AddScene();
        // IsInFront() is also false while a window is about to open, so this wait doesn't end
        // before the news has appeared and been closed.
        co_await until(isInFront);

        if (!completion->prize) continue;
        auto prizes = New<TDEventItemGet::Builder>();
        prizes->mPrizeDialog = completion->prize;
        prizes->AddScene();

        // A run that goes on by itself tells of these prizes at its end, too.
        AutoScheduling::AddRewardCells(completion->prize->cell_list, AutoScheduling::RewardMatch);
        AutoScheduling::EnableDisplayPrizes(AutoScheduling::RewardMatch);
        co_await until(isInFront);
    }
}

// ---- Looks

void CompleteRewards::Dress() {
    darkCard(node(), 112);
    sayAt(mTtlTxt, {.left = 20, .right = 320, .top = 12, .height = 40}, 24, kSoft);
    sayAt(mMissionCntTxt, {.left = 20, .right = 320, .top = 52, .height = 48}, 34, kGold);
}

void FeverTime::Dress() {
    darkCard(node(), 52);
    plate(node(), kBonus);  // in place of the dark colour
    sayAt(mNoticeTxt, {.left = 12, .right = 12, .top = 4, .height = 44}, 26, kWhite, kCenter);
}

void MissionLabelsView::Dress() {
    darkCard(node(), 196);
    sayAt(mHeadTxt, {.left = 20, .right = 20, .top = 8, .height = 40}, 24, kSoft);
    // The lines start at 50, 96 and 142, so the third ends at 186, within the card's 196.
    for (int i = 0; i < mLabels.size(); ++i)
        place(mLabels[i], {.left = 20, .right = 20, .top = 50 + 46.f * float(i), .height = 44});
}

}  // namespace Palvo::Scenes::EventTower
