#pragma once

#include "model/open/Match.h"
#include "model/open/Skit.h"
#include "scenes/organization/OrganizationView.h"
#include "shell/scene/Screen.h"

namespace Palvo::HttpRequest {
struct SSvFollowUser;
}

namespace Palvo::Scenes::OrganizationTop {

// The call that loads the team of the builder's mode: the members of its decks for the screen itself, or all players for a list.
constexpr bool kMembersOnly = true, kAllPlayers = false;
Ref<RORUR::Http::Request> OrgTopRequests(Builder& builder, bool reqShortList);  // in OrganizationRequests.cpp

// The one screen on which a deck is shown and arranged. Players are moved in the working deck, and the line-up goes to the
// server in one call, before anything else is opened.
class Scene : public Screen<Builder, View> {
    using Card = LineUp::Card;
    using Guide = Ref<HttpRequest::SSvGameGuide>;

    static constexpr bool kIconsFallIn = true;  // if the server has sent the deck anew, its players fall into their places
    static constexpr bool kManager = false, kAssistant = true;
    static constexpr bool kCanGrow = true;  // the player can be made better on the screen that opens

    // ---- OrganizationTop.cpp: loading, showing, saving and leaving
    void Load() override;
    void Options(Palvo::Scene::ScreenSettings& settings) override;
    void Show() override;
    void ShowHeader();
    void ShowTeamInfo();
    void ShowNotes();
    void ShowButtons();
    void SetUpDeckInfo(Organization::DeckInfo& info);
    void RefreshView(bool iconsFallIn);
    void ShowPitch(Organization::Field::Look look);
    void ShowMarks(const Organization::DeckInfo::Contents& contents);
    Routine RestoreSelection();
    Routine PlanAB_Set(int posArrayType);
    void SetPosArrayType();
    bool isPlanChanged() const;
    int mFlgType_Comd() const;  // what a saving tells the server about the plan: 1 for A, 2 for B, 0 if it is unchanged
    void OnSelectDeck(int deckIdx);
    Palvo::Scene::JobOptions StayToMend();  // for calls: after a refusal, the user can mend his line-up here
    // Sends what has been changed, if anything, and then calls `then`. With `isBack` the user gets away from the championship's
    // final even if his changes are refused.
    void CheckMemberChange(const Callback<>& then, bool isBack = false);
    Callback<> AfterSaving(const Callback<>& action);  // the same, as a callback for a button
    bool OnPhysicalBackKeyPressed(BackKeyType type) override;
    void OnBack2PreviousScene() override;
    void OnBeforeChangeScene(const Callback<>& change) override;
    void OnStopControl() override;
    Routine CoAutoScheduling() override;
    const ModeRules& rules() const { return RulesOf(mBuilder->mMode); }
    // Whose deck it is. The model's mode tells it: while a reserve gets a place, that of the builder is SwapWzReservePlayer for
    // every squad.
    Squad squad() const { return RulesOf(mModel->mDisplayMode).squad; }

    // ---- OrganizationPlayers.cpp: what is done with one player
    void ListenToPlayers();
    void OnClickContextMenuChange(const Card& player);
    void SwapInReserve(const Card& player);
    void OpenPlayerList(OrganizationPlayerList::Mode mode);
    void WithAllPlayers(const Callback<>& then);
    void OnClickContextMenuTrain(const Card& player);
    void OpenPlayer(const Card& player, bool canGrow, int sceneFlag = 0);  // sceneFlag is 1 when the user wants to train him
    Routine Heal(Card player);
    void TakeHealed(const Card& player);
    void OpenBenchWindow(const Card& selected);

    // ---- OrganizationActions.cpp: what is done with the whole deck
    void OnClickAutoSelect();
    void AddSceneAutoAssignDialog();
    void ExecAutoSelectConfirm(int orderType);
    void OnAutoSelectRefused(int code);
    void OnClickPreset();
    void OnClickCopyDeckBtn();
    Routine SaveCopiedDeck();
    void OnClickEndOrg();
    void EndNationalSelection();
    void EnterPickedDeck();
    void OpenFinalDeck(DisplayMode mode);
    void OnClickNationalAwake();
    void ShowFollow();
    void OnClickFollow(const Ref<HttpRequest::SSvFollowUser>& user);

    // ---- OrganizationStrategy.cpp: the ways to tactics and staff
    void OnClickCoach(bool isAssistant);
    void OnLongPressCoach(bool isAssistant);
    void OnClickRader();
    void OnClickFCombo();
    void OnClickStrategy();
    void StrategyBtnClick(DetailSetting::SettingMenu entry);
    template <class Page>
    Ref<Page> DeckPage();
    void OnClickDetail();

    // ---- OrganizationGuides.cpp
    void StartGuides();
    Routine PlayGuideDrama(Guide guide, bool hidePanel = false);
    Routine ReportGuide(Guide guide);
    Routine PlayScreenGuide();
    static constexpr bool kHideMessagePanel = true;                  // no panel for words is seen until somebody speaks
    Routine PlayWhenUncovered(Guide guide, bool hidePanel = false);  // waits until no window lies over the screen
    // Does what a guide asks of the screen, such as to point at a button. `request` is a SKIT_CL_FLAG_… of GameDef.
    void ShowGuideHighlight(Palvo::Base::Drama::Director& director, int request, const Ref<HttpRequest::SSvSkitClFlagInfo>& flag);
    // A finger shows how to drag a player. With `blocks`, the user can do nothing but this.
    Routine CoGuildeTweenPos(
        Handle<Palvo::Base::Drama::Director> director, Ref<HttpRequest::SSvSkitClFlagInfo> flag, bool blocks);
    Routine CoGuideHighlightPlayer_Force(int64_t uid);  // leads the user to the training of this player
    Routine CoGuideHighlightAutoOrderbtnV3();           // leads him to the button with which the staff fills the line-up
    Routine ForceTap(Handle<Node> target, std::function<bool()> isDone);
    Routine v400FComboTutorial_ForceGuide();  // the lesson on formation combos
    Routine v400FAutoTutorial_ForceGuide();   // the lesson on letting the staff fill the line-up
    Routine CoGuideHitSwitchTwice();          // leads him twice to the button that changes what the players show
    Routine CoGuideFormPlayerChange();        // waits until he has changed two players
    Routine CoGuideFormFCombo();              // waits until the banners of a new combo have come and gone
    Routine Lead(Routine script);             // runs what leads the user, who can't go back meanwhile
    bool isGuided() const { return mGuidesRunning > 0; }

    Ref<OrganizationModel> mModel;
    Ref<LineUp> mLineUp;
    Ref<PitchInput> mInput;
    OrganizationModel::Deck mDeck;  // the deck as the server has sent it last; only a new choice of plan is noted in it
    int mInitFlgType_Comd = 0;      // the plan with which mDeck came, and which the server has therefore saved
    int mPosArrayType = 0;          // the plan that is shown: 0 is A, 1 is B
    bool mIsSaving = false;         // while the model takes over the reply to a saving

    int mGuidesRunning = 0;                  // while it is above 0, the user can't go back
    bool mIsInLesson = false;                // whether a lesson runs; the user can't go to another screen by himself then
    bool mHasAskedAuto = false;              // whether the staff has been asked to fill the line-up
    bool mTutoIsPlayerChanged = false;       // whether players have changed places since a guide began to wait for that
    Guide mGuideAutoSelect;                  // told in the window where the user asks the staff to fill the line-up
    Guide mGuideMenuFooter;                  // told once the staff has filled it
    std::function<Routine()> mForcedTap;     // the tap that a guide has asked for; it follows once the guide has closed
    Handle<Organization::DeckInfo> mDetail;  // the panel in the window of details, while that is open
};

}  // namespace Palvo::Scenes::OrganizationTop
