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
    static constexpr int kOfServer = -1;  // in place of an id: the instruction that the server has
    void Show(const MatchTopModel& match, int id);
    int chosen() const { return mId; }

private:
    void Choose(int id);
    int mId = kOfServer;
};

// One card for how the match will be watched and for the instruction.
struct LastChoices : Component, OwnLook {
    ELEMENT(ExecType, mExecType);
    ELEMENT(Instruction, mInstRootGo);
    void Dress() override;
};

// Whether everybody in this deck can play; if not, the user is told. `place` is that of the deck in the lists of the model.
bool ValidateData(const MatchTopModel& match, int place);
void ShowSkipDialog(const Callback<int>& chosen);  // asks how the match is watched, this time only
// Goes on once the user has accepted what the server has to say of the active deck. With `repairsDeck`, players are healed and
// replaced even if the user has switched that off.
void TellOfDeck(const MatchTopModel& match, bool repairsDeck, const Callback<>& goOn);

struct Coaching {
    int instruction = 0;
    int val = 0;               // the kind of a daily arena; 0 for other matches
    bool repairsDeck = false;  // as for TellOfDeck()
};
// Tells the team its instruction, shows what that has brought, and plays the match.
void CoachAndPlay(Palvo::Scene::Base& scene, const Ref<MatchRepeatPackage>& match, const Coaching& coaching);

}  // namespace Palvo::Scenes::MatchTop
