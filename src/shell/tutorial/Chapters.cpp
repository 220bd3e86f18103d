// Leads a new user through the game: a chapter plays a skit or opens a screen, and waits until that reports.
#include "api/Common.h"
#include "api/Player.h"
#include "api/Skit.h"
#include "api/Tutorial.h"
#include "engine/T.h"
#include "engine/engine.h"
#include "framework/scene/Manager.h"
#include "model/Tutorial.h"
#include "model/ext/Prizes.h"
#include "model/open/ClubEdit.h"
#include "model/open/Development.h"
#include "model/open/Home.h"
#include "model/open/Match.h"
#include "model/open/Skit.h"
#include "shell/Context.h"
#include "shell/Tracking.h"
#include "shell/connection/Http.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes;

namespace Palvo::Base::Tutorial::Manager {
namespace {

// The tutorial's stories, as the login numbers them.
enum Phase { Introduction = 1, BeforeMatch = 3, AfterGacha = 11, TheQuestion = 13, PlayerHasCome = 14 };

// The screens of the chapter with the question: the story that asks it, and all that can be opened from there. Whoever is on
// another screen has left the chapter, and the next one begins.
constexpr std::string_view kOfTheQuestion[] = {
    "ClubEditTop",
    "DialogFlexible",
    "TutorialReward",
    "PlayerZoom",
    "DramaLog",
    "Drama.SelectChoice",
    "PlayerDetailAbilityBurst",
    "AthleteDevAbilityDetails",
    "PlayerDetail.Parameter",
    "Drama",
    "Dialog",
    "AthleteDevSkillDetails",
    "AthleteDevelopmentTop2pt2",
    "AthleteDevelopment.Nickname.PointDetailDialog",
};

constexpr const char* kQuestion = "question";  // the name of the routine that asks it and takes the answers

// A screen reports to its chapter by StepNext(), which sets waitSub.
void expectReport() { waitSub = false; }
bool hasReported() { return waitSub; }

String nameOfScene() {
    auto* scene = RORUR::Scene::Manager::CurrentScene();
    return scene ? String(scene->sceneId->name) : String("");
}

class Flow : public Component {
public:
    void Begin() {
        StopAllRoutines();
        StartRoutine(Run());
    }

private:
    Routine Run() {
        bool wasInTutorial = IsTutorial();
        for (; IsTutorial(); NextChapter()) co_await ChapterOf(CurrentChapter());
        if (wasInTutorial) SetChapter(Done);  // ChapterSkip() may have counted beyond it

        EventTrack::Manager::TrackEvent("af_tutorial_completion");
        FirebaseAnalytics::Manager::TutorialComplete();
        auto home = New<HomeTop::Builder>();
        home->mIsSkipLoginRewardDetail = true;
        home->ChangeSceneNoReturn();
    }

    Routine ChapterOf(Chapter chapter) {
        switch (chapter) {
            case Initial: return FoundClub();
            case Drama_Question_And_Prize: return Question();
            case Drama_Before_Match: return Play(BeforeMatch);
            case Match_Auto: return FirstMatch();
            case Drama_End_Gacha: return Play(AfterGacha);
            default: return Open(New<HomeTop::Builder>());  // which leads through the other chapters itself
        }
    }

    Routine Play(int phase) {
        expectReport();
        auto skit = New<Scenes::Drama::Argument>();
        skit->skit = GetSkit(phase);
        skit->ChangeScene();
        co_await until(hasReported);
    }

    Routine Open(Ref<Palvo::Open::Builder> screen) {
        expectReport();
        screen->ChangeSceneNoReturn();
        co_await until(hasReported);
    }

    // If the server refuses the match, the user is sent home and goes on from there.
    Routine FirstMatch() {
        expectReport();
        New<FootballMatch::Builder>()->ChangeSceneNoReturn();
        co_await until([] { return hasReported() || nameOfScene() == "HomeTop"; });
    }

    Routine FoundClub() {
        co_await Play(Introduction);
        SetCurrentStep(0);
        New<ClubEditTop::Builder>()->ChangeScene();

        // The editor adds a step once it has explained itself, and another one when the club stands.
        co_await until([] { return CurrentStep() > 1; });
    }

    // ---- Two answers, and the player who comes for them

    Routine Question() {
        mIsAnswered = false;
        StartRoutine(kQuestion, Ask());
        while (!mIsAnswered) {
            co_await nextFrame();
            if (std::ranges::count(kOfTheQuestion, nameOfScene().view())) continue;
            // A connection was given up, and the game begins anew. The next login ends this routine and starts another.
            if (nameOfScene() == "ServerSelect") co_await until([] { return false; });
            auto* scene = RORUR::Scene::Manager::CurrentScene();
            logWarning("Drama Question Ended : ", scene ? scene->sceneName() : "No Valid Scene");
            break;
        }
        StopRoutine(kQuestion);
    }

    Routine Ask() {
        mRewardChoices = Array<int>(0);  // of model/Tutorial.h: the story adds the answers
        co_await Play(TheQuestion);
        auto player = GetQuestionRewardPlayer();
        if (!player) {
            logWarning("Skip Tutorial Player Detail due to insufficient player data.");
            co_await FinishQuestion();
            co_return;
        }

        Callback<> askAgain = bind(this, [this] { StartRoutine(kQuestion, Ask()); });
        Callback<> goOn = bind(this, [this] { StartRoutine(kQuestion, FinishQuestion()); });
        auto screen = New<AthleteDevelopmentTop2pt2::Builder>();
        screen->mPlayerDetailDisp = player;
        screen->mOwnPlayer = false;
        screen->mTutorialQuestionInfo = {.mRewind_cb = askAgain, .mProceed_cb = goOn};
        screen->ChangeSceneNoReturn();
    }

    // The player comes, the server gets the answers, and the user sees what else they have brought him.
    Routine FinishQuestion() {
        co_await Play(PlayerHasCome);

        expectReport();
        mQuestionReward = nullptr;
        auto answers = HttpRequest::Tutorial::TutorialV3ChoiceRecordRequest::Create(mRewardChoices);
        mRewardChoices = nullptr;
        Connection::Http::Request(answers, [self = Handle<Flow>(this)](auto& any, int code, const String&) {
            auto reply = any.template as<HttpRequest::Tutorial::TutorialV3ChoiceRecordResponse>();
            bool hasSucceeded = Context::ValidateNetworkError(code);  // restarts the game at a negative code
            if (hasSucceeded && self) self->mQuestionReward = reply->question_prize;
            if (code >= 0) StepNext();  // the story goes on after a refusal, too
        });
        co_await until(hasReported);

        if (mQuestionReward) co_await ShowReward();
        mIsAnswered = true;
    }

    Routine ShowReward() {
        expectReport();
        auto window = New<TutorialReward::Builder>();
        window->mType = TutorialReward::Type::Drama;
        auto& prizes = mQuestionReward->prize_list;
        window->mPrizeDialog_list = prizes;
        window->mOrigenItemInfoText = mQuestionReward->prize_msg_list ? mQuestionReward->prize_msg_list : GetTutorialInfo(prizes);
        window->mUpdateTitle = T("tutorial_reward_get_item");
        window->mUpdateInfo = mQuestionReward->msg;
        window->mBtnEndCb = [] { StepNext(); };
        window->AddScene();
        co_await until(hasReported);
    }

    bool mIsAnswered = false;
    Ref<SSvSkitPrize> mQuestionReward;
};

}  // namespace

void LoginDone() {
    static Handle<Flow> flow;
    if (!flow) flow = Node::Create("TutorialManager", Node::KeptRoot())->AddComponent<Flow>();
    flow->Begin();
}

// Sends a request whose reply says nothing. Only if the connection was given up does something follow: the game restarts.
static void tell(const Ref<RORUR::Http::Request>& request) {
    Connection::Http::Request(request, [](auto&, int code, auto&) { Context::ValidateNetworkError(code); });
}

void Reset() {
    constexpr int kFirstStep = 1;
    SetChapter(Initial);
    tell(HttpRequest::Tutorial::TutorialStepSeqRequest::Create(kFirstStep));
}

void Complete() {
    SetChapter(Done);
    tell(Common::TutorialSkipActionForDebugRequest::Create());
}

}  // namespace Palvo::Base::Tutorial::Manager
