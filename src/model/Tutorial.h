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

// Where a new user stands in the tutorial; the server remembers it too. Each chapter opens a screen, and the tutorial goes on
// when that screen calls StepNext.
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
    Done,                             // the user isn't in the tutorial
    Drama_Intro_Secretary = Initial,  // another name of this chapter, after the story with which it begins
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
void SetSkits(const Skits& skits);                 // takes the stories of a later reply
Ref<HttpRequest::SSvSkitInfo> GetSkit(int phase);  // the story that the server has given this number

void StepNext();
extern bool waitSub;               // a screen has reported, by StepNext; a chapter clears it before it waits for that
extern Array<int> mRewardChoices;  // the answers that the user has given; none while there is no question

Ref<HttpRequest::SSvPlayerDetailDisplay> GetQuestionRewardPlayer();  // the player whom the first two answers bring

// ---- shell/tutorial/Chapters.cpp

void LoginDone();  // goes on from the chapter that the user has reached
void Reset();      // puts the user back to the first chapter, on the server too
void Complete();   // ends the tutorial, on the server too

}  // namespace Palvo::Base::Tutorial::Manager

// The tutorial of the second career, where the reply for the home screen says how far the user has come.
namespace Palvo::Base::Tutorial::ZIzav::Manager {

enum State {
    Start,
    ClubEdit,
    Home_1,
    ZPlayerScoutDone,
    Home_2,
    Done,
    ZIzav_Intro = Start,  // another name of this state, after its story
};

// Begins the tutorial, or goes on with it. `seq` is how far the user has come, as the server counts.
void Create(int seq, const Tutorial::Manager::Skits& skits);
void Clear();  // ends it
bool IsTutorial();
State CurrentState();
int CurrentSubState();
void NextState();
void SetSkits(const Tutorial::Manager::Skits& skits);
Ref<HttpRequest::SSvSkitInfo> GetSkit(int phase);

void NextSubState();
extern bool wait;  // a screen has reported, by NextSubState; a state clears it before it waits for that

// ---- shell/tutorial/SecondMode.cpp

void Exec();  // goes through the states, from the current one on

}  // namespace Palvo::Base::Tutorial::ZIzav::Manager
