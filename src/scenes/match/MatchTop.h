#pragma once

#include "engine/ui.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "model/open/Organization.h"
#include "scenes/match/MatchTeamInfo.h"
#include "scenes/match/PreMatch.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"
#include "widgets/cards/WearDetailShield.h"

namespace Palvo::Base::Drama {
class Director;
}

namespace Palvo::Scenes::MatchTop {

// The gear that this match may bring.
struct GetableWear : Component, OwnLook {
    ELEMENT(Palvo::Common::UI::WearDetailShield, mWearIconPi);
    ELEMENT(Label, mGetableWearTxt, text("league_top_getable_wear_title"));
    ELEMENT(Label, mGetableWearNameTxt);
    ELEMENT(Button, mWearInfoBtn, text("league_top_getable_wear_btn"));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(MatchStage, mStage, top);
    ELEMENT(GetableWear, mWearRootGo);
    ELEMENT(Button, mMissionInfoBtn, text("league_top_mission"), body);
    ELEMENT(MatchTeamInfo, mHomeTeamInfo, span(.5f));
    ELEMENT(MatchTeamInfo, mAwayTeamInfo, span(.5f));
    ELEMENT(ToggleNoReactIsOn, mMatchSettingTglBtn, text("league_top_setting_title"), body);
    ELEMENT(LastChoices, mLastChoices, bottom, span(1));
    ELEMENT(Button, mTeamOrgBtn, bottom, span(.33f));
    ELEMENT(Button, mOpTeamDetailBtn, text("league_top_opponant_detail"), bottom, span(.33f));
    ELEMENT(Button, mMatchInfoBtn, bottom, span(.33f));
    ELEMENT(Button, mStartMatchBtnPi, text("league_top_match"), bottom, span(1), filled);

    // Whether the bonus of tactics and formations is shown: not before the screen has come in, or another deck was chosen.
    bool mDeckUpdated = false;
    void AnimInEnd() override;
    // For the deck that the screen begins with, the whole plate of a bonus pops up; for any other, only the number on it.
    void ShowTacticsAndFormation(bool isDefaultDeck);
};

// The page before a match: both teams side by side, how to watch, and the kick-off.
class Scene : public Screen<Builder, View> {
    // ---- MatchTop.cpp: what there is to know
    void Load() override;
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = mBuilder->mCanBack; }
    void SetResponse(const Ref<RORUR::Http::Response>& menu);
    void SetBg();
    void Show() override;
    void OnResumeScene() override;
    void ShowButtons();
    void ShowTeams();
    void ShowBonus();
    void ShowWear();
    void OnChangeDeck(bool isNext);

    // How a team is shown, by what is played.
    struct TeamModes {
        OrganizationTop::DisplayMode usual, national, star, starNational;
    };
    Ref<OrganizationTop::Builder> teamPage(const TeamModes& modes);
    void TeamEditBtnClick();
    void OpponentDetailBtnClick();
    void InfoBtnClick();
    void MissionInfoBtnClick();
    void WearDetailBtnClick();
    void OnCLRequest(Palvo::Base::Drama::Director& director, int request);
    void OnBack2PreviousScene() override;

    bool allowsRun() const;  // whether the game can go on by itself here
    bool isInRun() const;    // whether it does so now
    bool isNational() const;
    int graphType() const;  // the scale of both radars, which the chosen deck decides
    bool isStar() const { return IsStarChallenge(mBuilder->mSceneMode); }
    const Ref<HttpRequest::SSvMatchTeam>& home() const { return mModel->teamInfoHomes[mSelectArrNo]; }
    const Ref<HttpRequest::SSvMatchTeam>& away() const { return mModel->teamInfoAways[mSelectArrNo]; }

    // ---- MatchStart.cpp: from the start button to the match. `matchType` says how it is watched: MatchRepeatPackage::Type.
    void StartMatch(int matchType);
    void ShowStarChanllengePlayerEmptyDialog(int matchType);
    void ToNextScene(int matchType);
    Routine CoAutoScheduling() override;

    Ref<MatchTopModel> mModel;
    int mSelectArrNo = 0;  // the place of the deck in the lists of the model
};

}  // namespace Palvo::Scenes::MatchTop
