#pragma once

#include "model/AutoScheduling.h"
#include "scenes/nurture/Cards.h"
#include "scenes/nurture/Run.h"

// The board of a run: one card a day.
namespace Palvo::Scenes::StarChallenge::Main {

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Node, mPlate);
    ELEMENT(Palvo::Common::UI::Icon, mMissionIconImage);
    ELEMENT(Label, mMissionRewardTitle);
    ELEMENT(Label, mMissionRewardText);
    ELEMENT(Button, mInfo);
    ELEMENT(Button, mCardInfo);
    ELEMENT(Button, mEndBtn);
    ELEMENT(CardMain, mCardPanel);
    ELEMENT(Node, mButtons);
    ELEMENT(Button, mOrganization, text("event_starchallenge_main_organization"));
    ELEMENT(Button, mPlayerDetail, text("event_starchallenge_main_detail"));
    ELEMENT(Button, mAutoBtn, filled);
    ELEMENT(Button, mAutoConfig);

    void Dress() override;
    void ShowPlate(const EventNurtureMapViewResponse& board);
    void HideObj();  // hides the buttons, once a card has been played
};

class Scene : public Screen<Builder, View> {
    EventNurtureMapViewResponse& board() const { return *mBuilder->mResponce; }
    bool isBusy() const { return !mIsReady || mIsMoving; }

    // ---- Main.cpp: shows the board, and plays a card
    Array<CardMain::Cell> today() const;
    bool isStuck() const;  // whether no card can be played
    bool lacksEnergy(const CardMain::Cell& card) const;
    void Load() override;
    void Show() override;
    void OnBack2PreviousScene() override;
    void OnStartControl() override;
    Routine OnClickCardEvent(CardMain::Cell card);
    Routine OnFinishMapMove(Ref<EventNurtureMapMoveExecResponse> move, bool isAuto);
    // Asks whether the run shall end. `reason`: the key of a question that says why a card can't be played; none when the user
    // himself wants to end it.
    Routine AskToEnd(const char* reason = nullptr);

    // ---- MainNews.cpp: tells what the last day has brought
    Routine StartActions();
    Routine ShowGrowth();
    void LockBoard(bool isLocked);  // switches off all that can be tapped, also in the header

    // ---- MainAuto.cpp: lets the run go on by itself
    void OnClickAutoConfig();
    Routine OnAutoStartClick();
    Routine CoAutoScheduling() override;
    std::optional<AutoScheduling::REASON> ReasonToStop() const;

    bool mIsReady = false;         // all news have been told, and a card can be played
    bool mIsMoving = false;        // a card has been played
    bool mOnClickAuto = false;     // whether the user has just started auto-play here, so that this day does not stop it
    bool mIsCautionShown = false;  // a window with a warning is open, which auto-play closes by itself
    bool mHidesHeader = false;     // whether the board opens without its header, because a milestone has been reached
};

}  // namespace Palvo::Scenes::StarChallenge::Main
