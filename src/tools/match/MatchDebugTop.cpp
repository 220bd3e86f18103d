// The developers' way to matches: any two teams from a seed, with events forced, over and over; and to the viewers.
#include "api/Dbg.h"
#include "api/GameDef.h"
#include "api/Replay.h"
#include "engine/Clock.h"
#include "framework/Options.h"
#include "framework/scene/Manager.h"
#include "match/MatchConnection.h"
#include "match/actors/MatchLodCtrl.h"
#include "model/open/Match.h"
#include "model/open/Start.h"
#include "shell/Header.h"
#include "shell/scene/Base.h"
#include "tools/debug/FitGUI.h"
#include "tools/debug/GuiSheet.h"

#include <random>

namespace Palvo::Scenes::MatchDebugTop {
namespace {

namespace FitGUI = RORUR::Common::FitGUI;
using namespace HttpRequest;
using PALVO::Server::Define::GameDef;
using Watching = MatchTop::MatchRepeatPackage;

constexpr const char* kViewers[] = {"ModelViewer", "PlaysetViewer", "EventSceneViewer", "ZevoriPlayViewer"};

enum Input {
    HomeTeamId,
    AwayTeamId,
    Rand,
    HomeCombo,
    HomeComboLv,
    HistStep,
    AwayCombo,
    AwayComboLv,
    StadiumId,
    ForceSkill,
    GoalRidx,
    TrophyId,
    PlayerFaceId,
    PlayerHairId,
    MatchSpeed,
    AgingCount,
    ReplayCategory,
    ReplayLogId,
    kInputs
};
// What the form calls them, in the order of Input.
constexpr const char* kInputNames[kInputs] = {"Home team", "Away team", "Seed", "Home combo", "Home level", "From step",
    "Away combo", "Away level", "Stadium", "Skill id", "Scorer", "Trophy", "Face id", "Hair id", "Speed", "Repeat", "Category",
    "Log id"};

// clang-format off
enum Switch {
    PK, PKGoal, PKMode, Goal, Skill, Foul, Kega, UserData, RandMatchMode, RandTeam, RandStadium,
    OnGui, DbgDraw, SkipScene, PitchOnly, kSwitches
};
// clang-format on
// What the form calls them, in the order of Switch.
constexpr const char* kSwitchNames[kSwitches] = {"Penalty", "Penalty goal", "Shoot-out", "Goal", "Skill", "Foul", "Injury",
    "My team", "Random view", "Random teams", "Random stadium", "Read-out", "Markers", "No scenes", "Pitch only"};

constexpr int kTeams = 20, kStadiumGrades = 9, kFastest = 8;
constexpr int kNotGiven = -1;  // for numbers that may be 0 as well, such as the scorer's place

// Kept for the next visit, and from one match of a stress test to the next.
struct Form {
    std::array<std::string, kInputs> inputs = {"1", "2", "1"};  // the home team, the away team and the seed
    std::array<bool, kSwitches> switches = {};
    int watching = Watching::Full;
    int matchesLeft = 0;

    int64_t number(Input input, int ifEmpty = 0) const { return Format::toWhole(inputs[input]).value_or(ifEmpty); }
    void set(Input input, int64_t value) { inputs[input] = Format::number(value); }
} gForm;

template <class Request>
Ref<Request> execRequest() {
    constexpr bool kWithOwnTeam = std::is_same_v<Request, Dbg::DebugMatchUserDataExecRequest>;
    constexpr const char* kNoTeamId = "-1";  // the server takes the user's own team
    auto number = [](Input input, int ifEmpty = 0) { return int(gForm.number(input, ifEmpty)); };
    auto& on = gForm.switches;

    return Request::Create({.htid = kWithOwnTeam ? kNoTeamId : gForm.inputs[HomeTeamId],
        .atid = gForm.inputs[AwayTeamId],
        .seed = gForm.number(Rand),
        .is_pk = on[PK],
        .is_pk_goal = on[PKGoal],
        .is_goal = on[Goal],
        .is_skill = on[Skill],
        .is_foul = on[Foul],
        .is_kega = on[Kega],
        .pk_mode = on[PKMode],
        .h_combo = number(HomeCombo),
        .h_combo_lv = number(HomeComboLv),
        .a_combo = number(AwayCombo),
        .a_combo_lv = number(AwayComboLv),
        .force_skill = number(ForceSkill),
        .goal_ridx = number(GoalRidx, kNotGiven)});
}

// What the client changes by itself, without the server.
void stage(SMpMatchHeader& header) {
    header.stadium_id = int(gForm.number(StadiumId, header.stadium_id));
    if (int trophy = int(gForm.number(TrophyId, kNotGiven)); trophy >= 0) {
        header.is_trophy_scene = 1;
        header.trophy_mdl = trophy;
    }
    for (auto& player : header.team_home->player_list) {
        auto& look = *player->edit_info;
        look.face_model_id = int(gForm.number(PlayerFaceId, look.face_model_id));
        look.hair_model_id = int(gForm.number(PlayerHairId, look.hair_model_id));
    }
}

Ref<FootballMatch::Builder> matchIn3D() {
    auto page = New<FootballMatch::Builder>();
    page->force_on_gui = gForm.switches[OnGui];
    page->force_dbg_draw = gForm.switches[DbgDraw];
    page->force_skip_scene = gForm.switches[SkipScene];
    page->force_pitch_only = gForm.switches[PitchOnly];
    return page;
}

void openMatch(const auto& page) {
    page->mMatch->mMatchType = gForm.watching;
    page->use_cache = true;
    page->skip_step = int(gForm.number(HistStep, kNotGiven));
    page->ChangeSceneNoReturn();
}

class Scene : public Palvo::Scene::Base {
    void _OnStartScene() override {
        Header::instance().Hide();
        Clock::SetTimeScale(1);  // Watch() may have made it faster
        if (Option::Manager::Instance()->MatchHighLOD() > 0) MatchLodCtrl::SetLodForHighend();
        else MatchLodCtrl::SetLodForLowend();
        constexpr Node* kNoParent = nullptr;
        constexpr int kSortingOrder = 0;
        mSheet = RORUR::Common::GuiSheet::Create(kNoParent, kSortingOrder, bind(this, &Scene::OnGUI));

        // A stress test comes back here after each match, and goes on with the next seed.
        if (gForm.matchesLeft < 1) return;
        gForm.set(Rand, gForm.number(Rand) + 1);
        ExecAgingMatch();
    }

    void OnGUI() {
        FitGUI::BeginWindow("MatchDebugTop", {0, 0, 1, 1});
        if (FitGUI::Button("Title", 200, 50)) Back2PreviousScene();

        constexpr int kNone = -1, kColumns = 2;
        int viewer = FitGUI::SelectionGrid(kNone, {std::begin(kViewers), std::end(kViewers)}, kColumns, 40);
        if (viewer != kNone) RORUR::Scene::Manager::ChangeSceneNoReturn(kViewers[viewer]);

        FitGUI::Separator(20);
        for (int i = 0; i < kInputs; ++i) {
            if (i % 3) FitGUI::Beside();
            FitGUI::Label(kInputNames[i], 105);
            FitGUI::Beside();
            gForm.inputs[size_t(i)] = FitGUI::TextField(kInputNames[i], gForm.inputs[size_t(i)], 80).c_str();
        }

        FitGUI::Separator(20);
        for (int i = 0; i < kSwitches; ++i) {
            if (i % 4) FitGUI::Beside();
            gForm.switches[size_t(i)] = FitGUI::Toggle(gForm.switches[size_t(i)], kSwitchNames[i]);
        }

        FitGUI::Separator(20);
        constexpr int kFirst = Watching::Full;  // the type that the first button stands for
        gForm.watching = kFirst + FitGUI::SelectionGrid(gForm.watching - kFirst, {"3D", "Digest", "2D"}, 3, 50);

        if (FitGUI::Button("Kick off", 300, 80)) {
            gForm.matchesLeft = int(gForm.number(AgingCount, 1));
            ExecAgingMatch();
        }
        FitGUI::Beside();
        // LEAGUE stands for any match that isn't a debug one: the server finds them all by category and log.
        if (FitGUI::Button("Replay the log", 300, 80))
            Watch(MatchExecMode::LEAGUE, int(gForm.number(ReplayCategory)), gForm.number(ReplayLogId));

        FitGUI::EndWindow();
    }

    // Plays one match of the stress test. What is left to chance is written into the form, so that a match that fails can be
    // played again.
    void ExecAgingMatch() {
        --gForm.matchesLeft;
        std::mt19937 dice(unsigned(gForm.number(Rand)));
        if (gForm.switches[RandMatchMode]) gForm.watching = Watching::Full + int(dice() % 3);
        constexpr int kIdsOfGrade = 100;  // the stadium of grade 2 has the id 200
        if (gForm.switches[RandStadium]) gForm.set(StadiumId, kIdsOfGrade * (1 + dice() % kStadiumGrades));
        for (Input team : {HomeTeamId, AwayTeamId})
            if (gForm.switches[RandTeam]) gForm.set(team, 1 + dice() % kTeams);
        DebugMatchExecRequest();
    }

    void DebugMatchExecRequest() {
        if (gForm.switches[UserData]) exec<Dbg::DebugMatchUserDataExecRequest>();
        else exec<Dbg::DebugMatchExecRequest>();
    }

    template <class Request>
    void exec() {
        auto watchIt = [this](auto reply) { Watch(MatchExecMode::DEBUG, GameDef::MATCH_CATEGORY_NONE, reply->log_uniq_id); };
        AddIndependentJob(execRequest<Request>(), watchIt, {.onError = [] { gForm.matchesLeft = 0; }, .stays = true});
    }

    void Watch(MatchExecMode mode, int category, int64_t logUid) {
        Callback<int> arrived = [](int code) {
            bool hasFailed = code != 0;
            if (hasFailed) {
                gForm.matchesLeft = 0;
                return;
            }
            stage(*MatchConnection::GetInitInfoFromCache());
            int64_t speed = gForm.number(MatchSpeed, 1);
            Clock::SetTimeScale(float(std::clamp<int64_t>(speed, 1, kFastest)));
            if (gForm.watching == Watching::Flat) openMatch(New<FootballMatch2D::Builder>());
            else openMatch(matchIn3D());
        };
        mConnection->GetAnimRequest(gForm.watching, mode, category, logUid, arrived);
    }

    void OnBack2PreviousScene() override {
        gForm.matchesLeft = 0;
        New<Title::Builder>()->ChangeSceneNoReturn();
    }

    void OnDestroyScene() override {
        if (mSheet) mSheet->node().Destroy();
        Base::OnDestroyScene();
    }

    Handle<RORUR::Common::GuiSheet> mSheet;
    Ref<MatchConnection> mConnection = New<MatchConnection>();
};

SCENE_CLASS(kSceneClass) = {"MatchDebugTop", []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::MatchDebugTop
