#pragma once

#include "engine/ui.h"
#include "model/open/Match.h"

namespace Palvo::Scene {
class Base;
}

// What the screens before a match have in common: the user's last choices, and the way from the start button to the match.
namespace Palvo::Scenes::MatchTop {

// How the match will be watched.
struct ExecType : Component, OwnLook {
    ELEMENT(Label, mMatchExecTtlTxt, text("league_top_view_title"));
    ELEMENT(Button, mMatchExecBackBtn);
    ELEMENT(Label, mMatchExecTypeTxt);
    ELEMENT(Button, mMatchExecNextBtn);
    ELEMENT(Button, mMetchExecInfoBtnPi);
    void Dress() override;
    void Show();

private:
    void Change(int by);
};

// The instruction that the team gets.
struct Instruction : Component, OwnLook {
    ELEMENT(Label, mInstTtlTxt, text("league_top_instruction_title"));
    ELEMENT(Label, mInstTxt);
    ELEMENT(Button, mInstChangeBtn, text("league_top_change_instruction"));
    void Dress() override;
    void Show(const MatchTopModel& match, int id);  // -1 shows what the server has
    int chosen() const { return mId; }

private:
    void Choose(int id);
    int mId = -1;
};

// The card with both.
struct LastChoices : Component, OwnLook {
    ELEMENT(ExecType, mExecType);
    ELEMENT(Instruction, mInstRootGo);
    void Dress() override;
};

// Whether everybody in this deck can play; if not, the user is told. `place` is that of the deck in the lists of the model.
bool ValidateData(const MatchTopModel& match, int place);
void ShowSkipDialog(const Callback<int>& chosen);  // asks how the match is watched, this time only
// Goes on once the user has accepted what the server has to say of the active deck.
void TellOfDeck(const MatchTopModel& match, bool repairsDeck, const Callback<>& goOn);

struct Coaching {
    int instruction = 0;
    int val = 0;               // the kind of a daily arena; 0 for other matches
    bool repairsDeck = false;  // heals and replaces players even if the user has switched that off
};
// Tells the team its instruction, shows what that has brought, and plays the match.
void CoachAndPlay(Palvo::Scene::Base& scene, const Ref<MatchRepeatPackage>& match, const Coaching& coaching);

}  // namespace Palvo::Scenes::MatchTop
