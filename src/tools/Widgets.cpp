// A page that shows the widgets which many screens share. Cards and controls have pages of their own.
#include "api/GameDef.h"
#include "api/MasterTeam.h"
#include "api/MatchTeam.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "api/Team.h"
#include "model/BaseData.h"
#include "model/ClManagerData.h"
#include "model/open/Page.h"
#include "shell/match/MatchRewardList.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"
#include "widgets/Gauge.h"
#include "widgets/IconCondition.h"
#include "widgets/Marks.h"
#include "widgets/NicknameIcon.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/Signs.h"
#include "widgets/SkillPanelManager.h"
#include "widgets/TeamInfos.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes::Shared;
using Palvo::BaseData, Palvo::ClManagerData, Palvo::PlayStyleBuffData;
using PALVO::Server::Define::GameDef;

namespace {

// Index into the player list of the server's reply. It counts from 0, so the reply must hold at
// least ten players.
constexpr int kAnyPlayer = 9;

struct Builder : Page<"widgets"> {};

// The array sizes here return as loop bounds and indices in Show() and ShowManagers(), so both
// places have to change together: 6 conditions, 5 logos, 3 ranks, 5 history marks and 3 manager
// cards.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("widgets_title"));
    ELEMENT(PositionsDiagram, mDiagram);
    ELEMENT(IconCondition[6], mConditions);
    ELEMENT(AwakeStarList, mStars);
    ELEMENT(Logo[5], mLogos);
    ELEMENT(UpDownSp[3], mRanks);
    ELEMENT(HistorySp[5], mHistory);
    ELEMENT(NicknameIcon, mNickname);
    ELEMENT(SkillPanelManager[3], mManagers, span(.5f));
    ELEMENT(TacticInfo, mTactics);
    ELEMENT(FormationComboInfo, mFormation);
    ELEMENT(FightTeamInfo, mOpponent);
    ELEMENT(Gauge, mGauge);
    ELEMENT(CheckPointGauge, mCheckPoints);
    ELEMENT(MatchRewardList, mRewards);
    ELEMENT(Button, mNextBtn, text("looks_next"));
};

// Builds by hand what a server would otherwise send. Callers pass 0 as the id for coins and CP,
// where the number alone matters.
Ref<SSvPrize> prize(int type, int id, int num) {
    auto made = New<SSvPrize>();
    made->type = type;
    made->id = id;
    made->num = num;
    return made;
}

class Scene : public Screen<Builder, View> {
    // Fills the widgets with fixed values and with entries of the master data. Where it takes the
    // first entry of a table, that table must not be empty, since begin() is dereferenced
    // unchecked.
    void Show() override {
        // The diagram alone needs a reply from the server, so it is filled later, in the callback.
        // The rest of the page doesn't wait for it.
        AddIndependentJob(Team::TeamPlayerListRequest::Create(),
            [this](auto reply) { mView->mDiagram->Set(reply->player_detail_list[kAnyPlayer]); });

        // The five conditions, and how an icon looks with a number that is none of them.
        constexpr bool kIsSuspended = true;
        for (int i = 0; i < 6; ++i) {
            // Runs from 1 to 6. The last one, 6, is the number outside the five conditions.
            int condition = i + 1;
            int posDetail = i + 1;  // any position: it only colours the rim
            mView->mConditions[i]->SetCondition(posDetail, condition, !kIsSuspended);
        }

        // The types go in steps of two: ids 0 to 4 get types 0, 2, 4, 6 and 8.
        for (int id = 0; id < 5; ++id) mView->mLogos[id]->SetInfo(id, Logo::Type(id * 2));  // five of the ten types
        // The three cases are a change from 1 to 2, no change at 2, and a change from 3 to 2.
        for (int i = 0; i < 3; ++i) mView->mRanks[i]->Set(2, i + 1);                        // from ranks 1, 2 and 3 to rank 2
        for (int i = 0; i < 5; ++i) mView->mHistory[i]->Set(i + 1);

        mView->mStars->Init(3, 5);  // 3 of 5 are lit
        mView->mNickname->UpdateContents((*BaseData::PlayerSynonym().begin()).id);

        // Gauges get their lowest and highest value, and then the one that they show.
        mView->mGauge->SetHeaderText(T("looks_exp"));
        mView->mGauge->Show(0, 100, 45);
        // At 120, the check points 50 and 100 are passed, while 200 and 300 are still ahead. The
        // last point is also the highest value of the gauge.
        mView->mCheckPoints->Show(0, 300, 120, {50, 100, 200, 300});

        ShowTeam();
        ShowManagers();

        mView->mRewards->SetTitle(T("looks_reward"));
        // Two separate lists: coins and an item in the first, then a head coach, a wear and CP in
        // the second. The kinds are mixed so that different prize icons can be compared.
        mView->mRewards->Show({prize(GameDef::PRIZE_TYPE_COIN, 0, 12000), prize(GameDef::PRIZE_TYPE_ITEM, 10010001, 3)},
            {prize(GameDef::PRIZE_TYPE_HEADCOACH, (*BaseData::Headcoach().begin()).id, 1), prize(GameDef::PRIZE_TYPE_WEAR, 11, 1),
                prize(GameDef::PRIZE_TYPE_CP, 0, 50)});

        // Runs only on a tap, when Show() has already filled the list, and can be repeated with
        // further taps.
        mView->mNextBtn->onClick = bind(this, [this] { mView->mRewards->AnimeInItemIconWin(); });
    }

    // The same data goes to the first two cards, once as the manager and once as an assistant, so
    // that the two layouts can be compared.
    void ShowManagers() {
        auto assistant = New<SSvAssistantDetail>();
        assistant->ac_lv = 3;
        auto manager = New<ClManagerData>((*BaseData::Headcoach().begin()).id, assistant);
        PlayStyleBuffData buff;
        buff.mType = 3;
        buff.mValue = 5;
        buff.mShowLv = false;
        // The same buff is put in twice, to show a list with more than one entry.
        manager->AssistantBuffList = {buff, buff};
        mView->mManagers[0]->PopulateData(manager);

        constexpr bool kIsCurrent = true;
        mView->mManagers[1]->PopulateDataAssist(manager, kIsCurrent);
        mView->mManagers[2]->PopulateDataAssist(nullptr, kIsCurrent);  // how the card looks without an assistant
    }

    // One team object feeds both the tactics and the formation widget. It has an advantage in
    // tactics and a disadvantage in formation, so both looks appear on one page.
    void ShowTeam() {
        auto team = New<SSvMatchTeam>();
        team->tactics_id = 10002;
        team->advantage_type = GameDef::ADVANTAGE_TYPE_ADVANTAGE;
        team->tactics_affinity_val = 5;
        team->tactics_affinity_base_val = 10;
        team->formation_id = 3;
        team->formation_advantage_type = GameDef::ADVANTAGE_TYPE_DISADVANTAGE;
        team->pos_type = 1;
        team->formation_combo_id = (*BaseData::FormationCombo().begin()).id;

        constexpr bool kShowsBonus = true, kIsDefaultDeck = true;
        mView->mTactics->Show(team, kShowsBonus, kIsDefaultDeck);
        mView->mFormation->Show(team, kShowsBonus, kIsDefaultDeck);
        // These initializers must stay in the order in which the struct declares its members. The
        // opponent shares the team's formation combo, but has other tactics (10003 instead of
        // 10002).
        mView->mOpponent->Show({.mTitle = "FC Norden",
            .mDescription = "Div. 3",
            .mEmblemId = 1,
            .mTacticsId = 10003,
            .mFormationComboId = team->formation_combo_id,
            .mTeamGradeScore = 4321});
    }
};

SCREEN("Tools/widgets", .top = Header::NoTop, .footer = false)

}  // namespace
