#pragma once

#include "scenes/development/HubSections.h"
#include "scenes/players/Podium.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/IconPos.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

// The head of the hub: a player on a stage, with his card, what he can do and how far he has come.
class BasicInfoSection : public Component, public OwnLook {
public:
    void Dress() override;
    void PopulateData(const ShowBuilder& shown);
    void ShowExperience(float share);  // to be called after PopulateData, which shows the gauge of a trainee as full
    void HideStars();                  // for tabs that show the stars themselves, where room is short
    void TakeSpareHeight();            // lets his figure take some of the height that a short page leaves
    void ShowFigure(const Ref<Base::Sim3D::MdlSetting>& figure);
    Routine ChangePlayer(int direction);  // lets him walk off to the side: 1 for the next player, -1 for the previous one

private:
    void dressStage(Node& stage);
    void showOrigin(const HttpRequest::SSvPlayerDetail& player);
    void showTactics(const Player& player);
    void showGrowth(const ShowBuilder& shown);
    void showButtons(const ShowBuilder& shown);

    ELEMENT(Shared::Emblem, mFlag);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mCountryNameTxt);
    ELEMENT(Shared::Emblem, mClubTeamEmblem);
    ELEMENT(Label, mNoEmblemTxt, text("player_detail_club_team_info_emblem_none"));
    ELEMENT(Label, mClubNameTxt);
    ELEMENT(Label, mCareerValTxt);

    ELEMENT(Podium, m3dModelViewport);
    ELEMENT(PlayerDetailShield, mIcon);
    ELEMENT(Shared::PositionsDiagram, mPostionsDiagram);
    ELEMENT(Organization::EvalRader, mRader);
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(Label, mTacticTxt);
    ELEMENT(Button, mBtnLocked);
    ELEMENT(Button, mPrevButton);
    ELEMENT(Button, mNextButton);

    ELEMENT(Shared::IconPos, mIconPos);
    ELEMENT(Marks, mRarityStars);
    ELEMENT(Label, mLvTxt);
    ELEMENT(Slider, mExpGauge, gauge);
    ELEMENT(Label, mAwakeTxt, text("player_detail_awake"));
    ELEMENT(Shared::AwakeStarList, mAwakeStars);
    ELEMENT(Label, mLimitBreakTxt, text("player_detail_limit_break"));
    ELEMENT(Shared::AwakeStarList, mLimitBreakStars);
    ELEMENT(Label, mLimitBreakNoneTxt, text("player_detail_limit_break_none"));
};

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
