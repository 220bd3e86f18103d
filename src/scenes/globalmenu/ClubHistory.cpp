// The club's past seasons and championships.
#include "api/ByMode.h"
#include "api/Championship.h"
#include "api/MasterMatch.h"
#include "api/TeamInfo.h"
#include "api/ZIzavCommon.h"
#include "model/ext/Lookups.h"
#include "model/ext/Records.h"
#include "model/open/GlobalMenu.h"
#include "shell/scene/Screen.h"
#include "ui/LoadAsync.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubHistory {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::TeamInfo;
using LanguageExtentions::ConvertNumberToOrderFormat;

// Shows the club's past seasons and its championships as two lists under two tabs. One request
// brings both; Show gives each list its array and a function that fills a cell, and from then on a
// tab only switches which list is active. The button of a season opens the detail screen for its
// year. The game mode decides where the league of a season is looked up and how its icon is drawn.
struct SeasonCell : Component {
    ELEMENT(Label, mYearTxt, heading);
    ELEMENT(Label, mSeasonLblTxt, text("ci_club_history_lbl_season"), note, span(.52f));
    ELEMENT(Label, mRankLblTxt, text("ci_club_history_lbl_rank"), note, span(.24f));
    ELEMENT(Label, mDetailLblTxt, text("ci_club_history_lbl_detail"), note, span(.24f));
    ELEMENT(Shared::Logo, mLeagueIconPi, span(.14f), tall(76));
    ELEMENT(Label, mLeagueNameTxt, span(.38f));
    ELEMENT(Label, mRankValTxt, span(.24f));
    ELEMENT(Button, mDetailBtnPi, text("ci_club_history_btn_detail"), span(.24f));

    void SetClubHistory(const Ref<SSvTeamInfoHistoryInfo>& season) {
        mYearTxt->SetText(T("ci_club_history_year", ConvertNumberToOrderFormat(season->year)));
        constexpr int kChampion = 1;  // called the same in a league and in a cup
        // Rank 1 gets the word for a champion; any other rank, such as 2, is put into the rank
        // text as an ordinal.
        mRankValTxt->SetText(season->rank == kChampion ? ExtToCupResultStr(kChampion)
                                                       : T("ci_club_history_rank", ConvertNumberToOrderFormat(season->rank)));

        if (GameMode::isMainCareer()) {
            // The lookup may find no league. The name and the icon are then set to empty strings
            // rather than skipped, so a cell that is filled again keeps nothing of its former
            // season.
            auto league = ExtGetLeagueBase(season);
            mLeagueNameTxt->SetText(league ? league->name : String(""));
            LoadAsync(*mLeagueIconPi, league ? league->emblem_name + ".png" : String(""));
        } else {
            auto league = ZIzavExtGetLeagueBase(season);
            mLeagueNameTxt->SetText(league ? league->name : String(""));
            // Takes the id from the season itself, so the icon doesn't depend on whether the
            // lookup above found a league.
            mLeagueIconPi->SetInfo(season->league_id, Shared::Logo::DEvazad);
        }

        // Captures the year by value, so the button needs neither the cell nor the season once it
        // is set.
        mDetailBtnPi->onClick = unbound([year = season->year] {
            auto detail = New<Detail::Builder>();
            detail->mYear = year;
            detail->ChangeScene();
        });
    }
};

struct TrovexCell : Component {
    ELEMENT(Label, mNumTxt, heading);
    ELEMENT(Shared::ArenaDivisionIcon, mDivisionIconPi, span(.14f), tall(76));
    ELEMENT(Label, mDivisionLblTxt, span(.3f));
    ELEMENT(Label, mResultLblTxt, span(.28f));
    ELEMENT(Shared::Emblem, mResultIconPi, span(.14f), tall(76));
    ELEMENT(Label, mResultValTxt, span(.28f));

    void SetTrovexHistory(const SSvTeamInfoHistoryPvPCSInfo& entry) {
        mNumTxt->SetText(entry.title);
        mDivisionLblTxt->SetText(entry.division_info ? entry.division_info->name : String(""));
        // Switched both ways, so that a cell filled first without a division and then with one
        // shows its icon again.
        mDivisionIconPi->SetActive(bool(entry.division_info));
        if (entry.division_info) mDivisionIconPi->LoadAsync(entry.division_info);
        mResultLblTxt->SetText(entry.last_phase);

        // The result is told by an emblem, or else in words.
        bool hasEmblem = entry.result_emblem_id != 0;
        // An id of 0 means that there is no emblem. With id 7, emblem 7 is shown and the words are
        // blank; with 0 the emblem is hidden and result_msg is shown.
        mResultIconPi->SetActive(hasEmblem);
        if (hasEmblem) mResultIconPi->SetInfo(entry.result_emblem_id);
        mResultValTxt->SetText(hasEmblem ? String("") : entry.result_msg);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWinTtlTxt, text("club_info_club_history"));
    ELEMENT(Shared::RadioBtn, mRadio2Btn, top);
    ELEMENT(List<SeasonCell>, mScrollRect, text("ci_club_history_no_item_club"), icon("trophy"));
    ELEMENT(List<TrovexCell>, mTrovexList, text("ci_club_history_no_item_trovex"), icon("trophy"));
};

class Scene : public Screen<Builder, View> {
    // The buttons are made in this order, and OnClickTab gets the index of the one tapped: 0 is
    // Club, 1 is TROVEX. Change both together.
    enum TabType { Club, TROVEX };

    void Load() override {
        AddJob(ByMode<TeamInfoHistoryListRequest>::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        mView->mScrollRect.Show(mResponseCache->history_list,
            unbound([](SeasonCell& cell, SSvTeamInfoHistoryInfo& season) { cell.SetClubHistory(&season); }));
        // The builder keeps a single position, and it belongs to the seasons; the championships
        // start at the top.
        mView->mScrollRect->Keep(mBuilder->mInitScrollPos);
        mView->mTrovexList.Show(mResponseCache->trovex_history_list,
            unbound([](TrovexCell& cell, SSvTeamInfoHistoryPvPCSInfo& entry) { cell.SetTrovexHistory(entry); }));
        mView->mRadio2Btn->SetBtns(
            {T("ci_club_history_tab_club"), T("ci_club_history_tab_trovex")}, bind(this, &Scene::OnClickTab));
        // Not OnClickTab, which would scroll to the top and lose the position that Keep has just
        // restored.
        ShowTab(Club);
    }

    // A tab begins at its top again.
    void OnClickTab(int tab) {
        ShowTab(tab);
        (tab == Club ? mView->mScrollRect : mView->mTrovexList)->ScrollTo(0);
    }

    // Exactly one of the two lists is active for either tab. Nothing is loaded, since Show has
    // filled both.
    void ShowTab(int tab) {
        mView->mScrollRect->SetActive(tab == Club);
        mView->mTrovexList->SetActive(tab == TROVEX);
    }

    // Stored by Load and read by Show without a check. Both lists are filled from this one reply.
    Ref<TeamInfoHistoryListResponse> mResponseCache;
};

SCREEN("Prefabs/Home/ClubInfo/club_info_history_top")

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubHistory
