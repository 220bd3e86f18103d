// The rooms that the user has played in, and how he has fared there.
#include "api/Tournament.h"
#include "model/ext/Numbers.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "scenes/pvp/Modes.h"
#include "scenes/pvp/RoomCell.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"
#include "ui/PageControl.h"

namespace Palvo::Scenes::RoomMatch::Result {
namespace {

using namespace HttpRequest::Tournament;
using MatchPvP::SceneMode;

// Fetches the user's finished rooms and his records in one reply, and shows them on two tabs.
// Load() stores the reply in mLists, and Show() passes the remembered tab to PopulateList(). For
// the rooms, that method hands ShowPage() to the page control, and ShowPage() cuts one page out of
// the list. The records go into their list whole. Tab, page and scroll places are kept in
// mBuilder, so that they outlast a visit to a match or a bracket. A new tab or a new search goes
// through PopulateFromTop(), which resets the page and both scroll places first.
constexpr int m_cell_number_per_page = 5;
constexpr int kDuel = 2;  // members of a room that has only one match, and needs no bracket
constexpr auto kSortMode = SortFilterRoomMatch::Mode::RoomResult;

// One row of the second tab: total, wins and losses for rooms of one size, or for all rooms
// together.
struct RecordCell : Component {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mTotalLblTxt, text("room_match_result_resultlist_record_cell_total_label"));
    ELEMENT(Label, mTotalTxt);
    ELEMENT(Label, mWinLblTxt, text("room_match_result_resultlist_record_cell_win_label"));
    ELEMENT(Label, mWinTxt);
    ELEMENT(Label, mLoseLblTxt, text("room_match_result_resultlist_record_cell_lose_label"));
    ELEMENT(Label, mLoseTxt);

    void Show(const SSvPrivateTournamentRecordInfo& record) {
        auto counted = [](const String& form, int number) { return form.replace("[num]", LocalizedNumberFormat(number)); };
        // With 0 the title is the one for all rooms, with 2 the one for a duel. Another number,
        // say 8, is put into the title for larger rooms in place of [num].
        int members = record.record_type;  // of the rooms that this record is about; 0: all rooms
        mTitleTxt->SetText(members == 0       ? T("room_match_result_resultlist_record_type_all")
                           : members == kDuel ? T("room_match_result_resultlist_record_type_dual")
                                              : counted(T("room_match_result_resultlist_record_type_multi"), members));
        mTotalTxt->SetText(counted(T("room_match_result_resultlist_record_cell_total_value"), record.total));
        mWinTxt->SetText(counted(T("room_match_result_resultlist_record_cell_win_value"), record.win));
        mLoseTxt->SetText(counted(T("room_match_result_resultlist_record_cell_lose_value"), record.lose));
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("room_match_result_resultlist_view_title"));
    ELEMENT(Shared::RadioBtn, mTabs, top);
    ELEMENT(ToggleNoReactIsOn, mSortFillterPi, text("room_match_sort"), heading);
    ELEMENT(Label, mListNameTxt, top, note);
    ELEMENT(List<RoomCell>, mResultList, text("room_match_result_resultlist_no_item"), icon("comments"));
    ELEMENT(List<RecordCell>, mRecordList);
    ELEMENT(Label, mBottomInfoTxt, text("room_match_result_resultlist_result_tips"), note, bottom);
    ELEMENT(PageControl, mPage, bottom, span(1));
};

class Scene : public Screen<Builder, View> {
    // Reads the sort order and filter of this list anew at each call, so a request made after the
    // sort window closes carries the new choice. An empty search is what Load() asks with.
    static Ref<PrivateTournamentResultListRequest> ListRequest(const String& search) {
        auto order = GetRoomListRequest(kSortMode);
        return PrivateTournamentResultListRequest::Create(
            {.id_room_player_search = search, .sort_type = order.sort_type, .is_desc = order.is_desc, .filter = order.filter});
    }

    void Load() override {
        AddJob(ListRequest(""), [this](auto reply) { mLists = reply; });
        AddJobLoadBgmNPlay(MatchPvP::MusicOf(SceneMode::PvPRoom));
        MatchPvP::SetBackground(*this, SceneMode::PvPRoom);
    }

    void Show() override {
        mView->mTabs->SetBtns({T("room_match_result_match_tab"), T("room_match_result_overall_tab")},
            bind(this, &Scene::PopulateFromTop), mBuilder->mSelectedTabIndex);
        mView->mSortFillterPi->SetOnClick(bind(this, &Scene::OnClickSortFillterBtn));
        // Calls PopulateList() and not PopulateFromTop(), because a user who comes back from a
        // room shall find the page and place he left.
        PopulateList(mBuilder->mSelectedTabIndex);
    }

    // Begins on the first page, wherever the user has left the list.
    void PopulateFromTop(int tab) {
        mBuilder->mScrollPageIndex_Result = 0;
        mBuilder->mScrollPosSnapshot_Result = New<ListPlace>();
        mBuilder->mScrollPosSnapshot_Record = New<ListPlace>();
        PopulateList(tab);
    }

    // Fills the chosen tab from mLists without a new request. Parts of the other tab are hidden
    // first, since both tabs share one view.
    void PopulateList(int tab) {
        mBuilder->mSelectedTabIndex = tab;
        bool showsRooms = tab == GAME_RESULTS;  // the other tab sums up how the user has fared
        mView->mListNameTxt->SetText(
            T(showsRooms ? "room_match_result_resultlist_result_title" : "room_match_result_resultlist_record_title"));
        for (Node* part :
            {mView->mSortFillterPi.node(), mView->mResultList.node(), mView->mBottomInfoTxt.node(), mView->mPage.node()})
            part->SetActive(showsRooms);
        mView->mRecordList->SetActive(!showsRooms);

        if (!showsRooms) {
            mView->mRecordList.Show(mLists->record_list,
                unbound([](RecordCell& cell, SSvPrivateTournamentRecordInfo& record) { cell.Show(record); }));
            // The records have no pages, so the method ends here and leaves the page control
            // alone.
            return mView->mRecordList->Keep(mBuilder->mScrollPosSnapshot_Record);
        }

        mView->mSortFillterPi->SetIsOnWithoutNotify(WasSetFilter(kSortMode));
        // Pages count from 0. With 11 rooms the last index is 10, and 10 / 5 gives page 2; with 10
        // rooms it is 9 / 5, page 1. Without the max, an empty list would go on with -1.
        int lastRoom = std::max(mLists->tournament_list.size() - 1, 0);
        int lastPage = lastRoom / m_cell_number_per_page;
        mView->mPage->Setup(bind(this, &Scene::ShowPage), T("room_match_result_resultlist_page_num"), lastPage,
            std::min(mBuilder->mScrollPageIndex_Result, lastPage));
    }

    // Draws one page and then calls shown. The scroll place survives if the same page is drawn
    // again; for another page it is replaced before the list takes it up.
    void ShowPage(int page, const Callback<>& shown) {
        if (mBuilder->mScrollPageIndex_Result != page) mBuilder->mScrollPosSnapshot_Result = New<ListPlace>();
        mBuilder->mScrollPageIndex_Result = page;

        auto& all = mLists->tournament_list;
        int first = page * m_cell_number_per_page;
        // The last page may be short: with 12 rooms, page 2 begins at 10 and ends at min(15, 12),
        // which is 12. An empty list gives page 0 with the range 0 to 0.
        Array<Room> rooms(all.begin() + first, all.begin() + std::min(first + m_cell_number_per_page, all.size()));
        mView->mResultList.Show(rooms, unbound([](RoomCell& cell, SSvPrivateTournament& room) {
            // The handler holds its own reference to the room, so it doesn't depend on mLists,
            // which a search replaces.
            cell.Show(room, unbound([kept = Room(&room)] { OnClickResultCell(*kept); }));
        }));
        mView->mResultList->Keep(mBuilder->mScrollPosSnapshot_Result);
        shown();
    }

    // A duel leads straight to its single match, round 1 and match 1. A larger room leads to its
    // bracket, which gets just the room's id and loads the rest itself.
    static void OnClickResultCell(const SSvPrivateTournament& room) {
        constexpr int kOnlyRound = 1;
        constexpr int kOnlyMatch = 1;
        if (room.max_num == kDuel) return MatchOf(room, kOnlyRound, kOnlyMatch)->ChangeScene();

        auto bracket = New<Tournament::Builder>();
        bracket->mRoomId = room.room_id;
        bracket->ChangeScene();
    }

    void OnClickSortFillterBtn() {
        auto window = New<SortWindow::Builder>();
        window->mList = kSortMode;
        window->mCloseCb = bind(this, [this](const SortWindow::CloseBuilder& chosen) {
            // The reply replaces the records as well as the rooms. The user stays on his tab, but
            // begins at its top, as the old page says nothing about the new list.
            AddIndependentJob(ListRequest(chosen.mSearchTxt), [this](auto reply) {
                mLists = reply;
                PopulateFromTop(mBuilder->mSelectedTabIndex);
            });
        });
        window->AddScene();
    }

    Ref<PrivateTournamentResultListResponse> mLists;
};

SCREEN("Prefabs/RoomMatch/roommatch_matchresult_list", .top = Header::RoomMatch, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::RoomMatch::Result
