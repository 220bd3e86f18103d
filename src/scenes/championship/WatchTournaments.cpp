// Watching the championship: the choice of a tournament in a division.
#include "api/Prize.h"
#include "api/PvPChampionship.h"
#include "scenes/championship/Divisions.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::Watch::TournamentSelectDialog {
namespace {

using namespace HttpRequest::PvPChampionship;

// A tap anywhere on it opens the bracket.
struct SelectTournamentCell : Component {
    ELEMENT(Button, mTournamentBtn, icon("sitemap"), entry);
    ELEMENT(Label, mRankOneTeamTxt, text("pvp_event_watch_no1_team_name"), note, span(.22f));
    ELEMENT(Shared::Emblem, mClubEmblemPi, span(.1f));
    ELEMENT(Label, mRankOneTeamNameTxt, span(.4f));
    ELEMENT(Postit, mEntryMarkTxt, span(.22f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTxt, text("pvp_event_watch_select_tournament"), heading);
    ELEMENT(DivisionInfo, mDivisionInfo);
    ELEMENT(Shared::CountDownTimer, mLimitTimeTxt, note);
    ELEMENT(Template<SelectTournamentCell>, mCellTemp);
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

// Shows the tournaments of a single division and leads on to the bracket. mTournamentInfo supplies
// the rows, while mTrovexInfo tells the section and where the user has entered.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
        auto& groups = mBuilder->mTournamentInfo;
        // Only the tournaments are tested. mTrovexInfo is dereferenced below, so whoever opens
        // this window must have set it.
        if (!groups) return logWarning("TROVEXトーナメント情報がないよ！");
        mView->mDivisionInfo->Set(groups->division_info);
        ShowTimeLeft(*mView->mLimitTimeTxt, *mBuilder->mTrovexInfo);
        for (auto& group : groups->tournament_info_list) Fill(*mView->mCellTemp.Clone(), group);
    }

    void Fill(SelectTournamentCell& cell, const Ref<SSvPvpTournamentInfo>& group) {
        const SSvPvPCSInfo& info = *mBuilder->mTrovexInfo;
        cell.mTournamentBtn->SetText(group->tournament_title);
        // The button and the cell around it share this callback, so both open the same bracket.
        // The lambda keeps its own Ref to the group, because the click comes long after Fill has
        // returned.
        Callback<> open = bind(this, [this, group] { OnShowTournamentBtnClick(*group); });
        cell.mTournamentBtn->onClick = open;
        // Can be unbound because open, which does the work, is already bound to the scene.
        EventListener::Get(cell.node()).mOnClick = unbound([open] {
            Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);  // as the button does by itself
            open();
        });

        // The first of a group doesn't play in the playoff: he is in the final already.
        for (Node* first : {cell.mRankOneTeamTxt.node(), cell.mClubEmblemPi.node(), cell.mRankOneTeamNameTxt.node()})
            first->SetActive(info.section_type != Playoff);
        // Emblem and name are filled in during the playoff as well; there they are merely not
        // seen.
        cell.mClubEmblemPi->SetInfo(group->emblem_id);
        cell.mRankOneTeamNameTxt->SetText(group->team_name);

        cell.mEntryMarkTxt->ShowRare(T("pvp_event_watch_tournament_entry_mark"));  // a golden note
        // Both must match: a user entered in group 5 of one division gets no mark on group 5 of
        // another.
        cell.mEntryMarkTxt->SetActive(info.entered_division_id == mBuilder->mTournamentInfo->division_info->id &&
                                      info.entered_group_idx == group->group_idx);
    }

    // Event, division and group are what the page of the bracket puts into its requests, so all
    // three have to be set before it opens.
    void OnShowTournamentBtnClick(const SSvPvpTournamentInfo& group) {
        auto bracket = New<Tournament::Builder>();
        bracket->mEventId = mBuilder->mTrovexInfo->event_id;
        bracket->mDivisionInfo = mBuilder->mTournamentInfo->division_info;
        bracket->mGroupIdx = group.group_idx;
        // A division "A" and a title "B1" give "A B1". The page of the bracket shows this above
        // the teams and as the title of a team's window.
        bracket->mTournamentName = Format::text("{0} {1}", bracket->mDivisionInfo->name, group.tournament_title);
        bracket->mIsTrovexExtend = mBuilder->mIsTrovexExtend;
        bracket->ChangeScene();
    }
};

SCREEN("Prefabs/MatchPvP/win_trovex_gamewatching_tournamentlist")

}  // namespace
}  // namespace Palvo::Scenes::MatchPvP::TROVEX::Watch::TournamentSelectDialog
