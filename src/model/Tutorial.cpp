#include "model/Tutorial.h"

#include "api/ByMode.h"
#include "api/Common.h"
#include "api/Skit.h"
#include "engine/Log.h"
#include "model/features/GachaModel.h"

using namespace Palvo::HttpRequest;

namespace Palvo::Base::Tutorial {

static Ref<SSvSkitInfo> skitOf(const Manager::Skits& skits, int phase) {
    auto* found = skits.find([&](auto& one) { return one && one->phase == phase; });
    return found ? (*found)->skit : nullptr;
}

namespace Manager {

bool waitSub = false;
Array<int> mRewardChoices;

namespace {

// Where a user goes on whose login says tutorial_seq 1, 2, 3 and 4. The other chapters can't be resumed.
constexpr Chapter kLoginChapters[] = {Initial, Drama_Before_Match, Home_Before_Gacha, Drama_End_Gacha};

Chapter m_CurrentChapter = Done;
int m_CurrentStep = 0;
Skits tutorial_skit_list;
Array<Ref<SSvTutorialSkitPrize>> tutorial_skit_prize_list;

}  // namespace

Chapter CurrentChapter() { return m_CurrentChapter; }
int CurrentStep() { return m_CurrentStep; }
void SetCurrentStep(int step) { m_CurrentStep = step; }
bool IsTutorial() { return m_CurrentChapter < Done; }
bool IsTutorialChapter(Chapter chapter) { return m_CurrentChapter == chapter; }

void SetChapter(Chapter chapter) {
    m_CurrentChapter = chapter;
    m_CurrentStep = 0;
}

void NextChapter() { SetChapter(Chapter(m_CurrentChapter + 1)); }

void ChapterSkip() {
    waitSub = true;
    NextChapter();
}

void SetLoginData(const Common::LoginAppResponse& reply) {
    tutorial_skit_list = reply.tutorial_skit_list;
    tutorial_skit_prize_list = reply.tutorial_skit_prize_list;
    GachaModel::tutorialOffer = nullptr;  // the offer may have been another user's
    int seq = reply.tutorial_seq;
    SetChapter(seq >= 1 && seq <= int(std::size(kLoginChapters)) ? kLoginChapters[seq - 1] : Done);
}

void SetSkits(const Skits& skits) { tutorial_skit_list = skits; }
Ref<SSvSkitInfo> GetSkit(int phase) { return skitOf(tutorial_skit_list, phase); }

void StepNext() {
    waitSub = true;
    ++m_CurrentStep;
}

Ref<SSvPlayerDetailDisplay> GetQuestionRewardPlayer() {
    constexpr int kNoAnswer = -1;  // in the log
    bool hasBoth = tutorial_skit_prize_list && mRewardChoices.size() > 1;
    int first = hasBoth ? mRewardChoices[0] : kNoAnswer;
    int second = hasBoth ? mRewardChoices[1] : kNoAnswer;

    auto isForThese = [&](auto& one) { return one && one->choice_result_1 == first && one->choice_result_2 == second; };
    auto* prize = hasBoth ? tutorial_skit_prize_list.find(isForThese) : nullptr;
    if (prize) return (*prize)->player;
    logWarning("Tutorial Question Reward Not Exist ! (", first, ", ", second, ")");
    return nullptr;
}

}  // namespace Manager

namespace ZIzav::Manager {

bool wait = false;

namespace {

bool gExists = false;
State mState = Done;
int mSubState = 0;
Tutorial::Manager::Skits tutorial_skit_list;

}  // namespace

void Create(int seq, const Tutorial::Manager::Skits& skits) {
    // Each reply for the home screen calls this. Only the first one sets the sub-state.
    if (!gExists) mSubState = 0;
    gExists = true;

    // This never leads back: the tutorial opens home only when the server has counted as far as the user has come.
    constexpr State kResumed[] = {Start, Home_1, Home_2};  // for `seq` 1, 2 and 3
    mState = seq >= 1 && seq <= int(std::size(kResumed)) ? kResumed[seq - 1] : Done;
    tutorial_skit_list = skits;
}

void Clear() { gExists = false; }
bool IsTutorial() { return !GameMode::isMainCareer() && gExists && mState < Done; }
State CurrentState() { return mState; }
int CurrentSubState() { return mSubState; }

void NextState() {
    mState = State(mState + 1);
    mSubState = 0;
}

void SetSkits(const Tutorial::Manager::Skits& skits) { tutorial_skit_list = skits; }
Ref<SSvSkitInfo> GetSkit(int phase) { return gExists ? skitOf(tutorial_skit_list, phase) : nullptr; }

void NextSubState() {
    wait = true;
    ++mSubState;
}

}  // namespace ZIzav::Manager
}  // namespace Palvo::Base::Tutorial
