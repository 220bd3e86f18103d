#pragma once

#include "engine/ui.h"
#include "widgets/CursorSet.h"
#include "widgets/Emblem.h"

namespace Palvo::HttpRequest {
struct SSvTROVEX;
namespace PvPChampionship {
struct SSvPvPCSTeamRanking;
}
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::MatchPvP::TROVEX::OverallInfo {

using TeamRanking = HttpRequest::PvPChampionship::SSvPvPCSTeamRanking;

// One team of a ranking, or the headings above the teams. The ranking has three pages, each with its own columns.
struct GradeListPage : Component, OwnLook {
    static constexpr int kDetails = 4;
    ELEMENT(Label, mRankTxt);
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mTeamTxt);
    ELEMENT(Shared::Emblem, mNationalFlagPi);
    ELEMENT(Label[kDetails], mDetailTxts);
    ELEMENT(Image, mBorderGo);  // a line over the first team that is too low for the next stage, or for the play-off
    void Dress() override;
    void SetHeadings(int page);
    void Set(int page, const TeamRanking& team, int index);
    void ShowBorder(Color color);

private:
    void SetDetails(const Array<String>& details, Color color);
};

// The ranking of a qualifier: one list of teams, with other columns on each of three pages. The list of the last qualifier is
// long, so buttons choose a part of it.
class RankingListView : public Component {
public:
    void Init_QualifyNormal(const Ref<HttpRequest::SSvTROVEX>& model);
    void Init_QualifyFinal(const Ref<HttpRequest::SSvTROVEX>& model, bool isExtend);

protected:
    ELEMENT(Label, mPlayerObjTxt, text("event_grade_label_rank_reward"), note);
    ELEMENT(GradeListPage, mPlayerHeadings);
    ELEMENT(GradeListPage, mPlayerObj);                  // the user's own team, above all others
    ELEMENT(Button, mTop100BtnPi, span(.5f), tall(60));  // to the border of the play-off, or to the best if there is none
    ELEMENT(Button, mNearMyPosBtnPi, text("event_btn_my_rank"), span(.5f), tall(60));
    ELEMENT(Button, mLeftArrowBtn, say(""), icon("chevron-left"), span(.16f), tall(60));
    ELEMENT(Label, mAllObjTxt, span(.42f));  // which part of the list is shown
    ELEMENT(Shared::CursorSet, mCursorSet, span(.2f));
    ELEMENT(Button, mRightArrowBtn, say(""), icon("chevron-right"), span(.16f), tall(60));
    ELEMENT(GradeListPage, mHeadings);
    ELEMENT(List<GradeListPage>, mScrollRect, tall(560));

private:
    enum ListTypes { Top, Near, Playoff };  // the best, those around one's own, those around the border of the play-off
    void Init(const Ref<HttpRequest::SSvTROVEX>& model);
    void JumpTo(ListTypes list);
    void Turn(int step);
    void UpdatePage(int page);
    Array<Ref<TeamRanking>> rows() const;
    int GetPreviewRank(const Array<Ref<TeamRanking>>& rows) const;  // the row to which the list scrolls

    Ref<HttpRequest::SSvTROVEX> mModel;
    int mNowType = 0;  // the page
    ListTypes mNowListTypes = Top;
    bool mIsFinal = false;  // whether it is the last qualifier, not the first
};

}  // namespace Palvo::Scenes::MatchPvP::TROVEX::OverallInfo
