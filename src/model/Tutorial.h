#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetailDisplay;
struct SSvSkitInfo;
struct SSvSkitPrize;
struct SSvTutorialSkit;
namespace Common {
struct LoginAppResponse;
}
}  // namespace Palvo::HttpRequest

// Where a new user stands in the tutorial. The server knows it too; a chapter waits for the screen that it has opened to
// report with StepNext.
namespace Palvo::Base::Tutorial::Manager {

using Skits = Array<Ref<HttpRequest::SSvTutorialSkit>>;

enum Chapter {
    Initial,
    Drama_Question_And_Prize,
    Drama_Before_Match,
    Match_Auto,
    Home_Before_Gacha,
    Drama_End_Gacha,
    Tutorial_Finish,
    Done,
    Drama_Intro_Secretary = Initial,
};

Chapter CurrentChapter();
int CurrentStep();  // how often a screen has reported since the chapter began
void SetCurrentStep(int step);
bool IsTutorial();
bool IsTutorialChapter(Chapter chapter);
void SetChapter(Chapter chapter);
void NextChapter();
void ChapterSkip();  // skips a chapter, as if its screen had reported that it is done

void SetLoginData(const HttpRequest::Common::LoginAppResponse& reply);
void SetSkits(const Skits& skits);  // takes the stories of a later reply
Ref<HttpRequest::SSvSkitInfo> GetSkit(int phase);

void StepNext();
extern bool waitSub;               // set when a screen has reported
extern Array<int> mRewardChoices;  // the answers that the user has given; none while there is no question

Ref<HttpRequest::SSvPlayerDetailDisplay> GetQuestionRewardPlayer();  // the player whom the first two answers bring

// Goes on from the chapter that the user has reached.
void LoginDone();
void Reset();  // begins anew, on the server too
void Complete();

}  // namespace Palvo::Base::Tutorial::Manager

// The tutorial of the second career, where the reply for the home screen says how far the user has come.
namespace Palvo::Base::Tutorial::ZIzav::Manager {

enum State { Start, ClubEdit, Home_1, ZPlayerScoutDone, Home_2, Done, ZIzav_Intro = Start };

void Create(int seq, const Tutorial::Manager::Skits& skits);
void Clear();  // ends what Create has begun
bool IsTutorial();
State CurrentState();
int CurrentSubState();
void NextState();
void SetSkits(const Tutorial::Manager::Skits& skits);
Ref<HttpRequest::SSvSkitInfo> GetSkit(int phase);

void NextSubState();
extern bool wait;  // set when a screen has reported

void Exec();  // defined upstairs: goes through the states, from the current one on

}  // namespace Palvo::Base::Tutorial::ZIzav::Manager
