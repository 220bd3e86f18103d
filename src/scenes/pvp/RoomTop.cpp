// The private rooms that wait for members, ten to a page.
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/ResCode.h"
#include "api/Tournament.h"
#include "common/Time.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/open/Dialog.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "scenes/pvp/Modes.h"
#include "scenes/pvp/RoomCell.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "ui/BadgeObj.h"
#include "ui/Buttons.h"
#include "ui/PageControl.h"

namespace Palvo::Scenes::RoomMatch::Top {
namespace {

using namespace HttpRequest::Tournament;
using PALVO::Server::Define::GameDef;

constexpr int LIST_MAX_NUM_10 = 10;
constexpr auto kSortMode = SortFilterRoomMatch::Mode::RoomTop;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("room_match_top_title"));
    ELEMENT(ToggleNoReactIsOn, mSortFillterPi, text("room_match_sort"), heading);
    ELEMENT(Button, mReloadBtn, text("room_match_top_reload"), heading);
    ELEMENT(List<RoomCell>, mScrollRect, text("room_match_top_no_item_warning"), icon("comments"));
    ELEMENT(PageControl, mPage, bottom, span(1));
    ELEMENT(Button, mMatchResultBtn, text("room_match_top_result"), bottom, span(.4f));
    ELEMENT(BadgeObj, mRoomResultBadgePi, in(mMatchResultBtn));
    ELEMENT(Button, mRoomMakeBtnPi, text("room_match_top_room_make"), bottom, span(.6f), filled);
};

class Scene : public Screen<Builder, View> {
    // ---- The list

    static Ref<PrivateTournamentListRequest> ListRequest(const String& search) {
        auto order = GetRoomListRequest(kSortMode);
        return PrivateTournamentListRequest::Create(
            {.id_room_player_search = search, .sort_type = order.sort_type, .is_desc = order.is_desc, .filter = order.filter});
    }

    void Load() override {
        // Rooms show their dates in the time zone of the device. This is a setting of the whole game: from now on, all dates do.
        RORUR::Common::Time::UnixTime::defaultLocale = RORUR::Common::Time::TimeLocale::Local;
        MatchPvP::SetBackground(*this, MatchPvP::SceneMode::PvPRoom);
        bool keepsList = std::exchange(mBuilder->mBackSceneFlg, false);
        if (keepsList) return;

        auto request = ListRequest("");
        request->is_first = !Context2::PresetInfo;  // asks for the settings that new rooms begin with
        AddJob(request, [this](auto reply) {
            if (reply->preset_info) Context2::PresetInfo = reply->preset_info;
            MakeTournamentList(reply);
        });
    }

    void MakeTournamentList(const Ref<PrivateTournamentListResponse>& reply) {
        mBuilder->mResponce = reply;
        Context::SetBadgeInfo(reply->menu_badge_list);
        Context2::SetRoomMatchHeaderInfo(reply->tournament_header_info);

        mBuilder->mRoomList = Array<Array<Room>>(0);
        auto& pages = mBuilder->mRoomList;
        for (auto& room : reply->tournament_list) {
            if (pages.empty() || pages.last().size() == LIST_MAX_NUM_10) pages.add(Array<Room>(0));
            pages.last().add(room);
        }
        mBuilder->mPageIndex = std::min(mBuilder->mPageIndex, lastPage());
        mBuilder->mScrollPosSnapshot = New<ListPlace>();  // the list begins at its top again
    }

    int lastPage() const { return std::max(mBuilder->mRoomList.size() - 1, 0); }

    void Show() override {
        mView->mSortFillterPi->SetOnClick(bind(this, &Scene::OnClickSortFillterBtn));
        mView->mReloadBtn->onClick = bind(this, [this] { SetRequestRoomList(""); });
        mView->mMatchResultBtn->onClick = opens<Result::Builder>();
        mView->mRoomMakeBtnPi->onClick = bind(this, [this] {
            auto form = New<Create::Builder>();
            form->mResponse = mBuilder->mResponce;
            OpenChild(form);
        });
        ViewUpdate();
        HoldReload();

        // The guide is played only once, but this reply is shown again when the user comes back.
        auto guide = std::exchange(mBuilder->mResponce->guide, nullptr);
        if (guide) mView->StartRoutine(PlayGuide(guide, ReportSeen::IfNeeded));
        ResumeNextScene();
    }

    void ViewUpdate() {
        String pageNumber = T("room_match_top_page", "[num]");  // PageControl puts the number there
        mView->mPage->Setup(bind(this, &Scene::ShowPage), pageNumber, lastPage(), mBuilder->mPageIndex);
        mView->mRoomResultBadgePi->SetKey(GameDef::MENU_BADGE_TYPE_HOME_PRIVATE_TOURNAMENT);
        mView->mSortFillterPi->SetIsOnWithoutNotify(WasSetFilter(kSortMode));
    }

    void ShowPage(int page, const Callback<>& shown) {
        if (mBuilder->mPageIndex != page) mBuilder->mScrollPosSnapshot = New<ListPlace>();  // another page begins at its top
        mBuilder->mPageIndex = page;

        mView->mScrollRect.Show(mBuilder->mRoomList.get(page), bind(this, [this](RoomCell& cell, SSvPrivateTournament& item) {
            Room room = &item;
            cell.Show(item, bind(this, [this, room] { OnClickRoomBtn(room); }));
        }));
        mView->mScrollRect->Keep(mBuilder->mScrollPosSnapshot);
        shown();
    }

    void HoldReload() {
        mReloadDelay.Stop();
        mReloadDelay = mView->StartRoutine(AllowReloadLater());
    }

    Routine AllowReloadLater() {
        mView->mReloadBtn->SetInteractable(false);
        co_await seconds(mBuilder->mResponce->reload_delay);
        mView->mReloadBtn->SetInteractable(true);
    }

    void SetRequestRoomList(const String& search) {
        AddIndependentJob(ListRequest(search), [this](auto reply) {
            // The room to go on with, and the guide, are only for somebody who comes in. Show() would take them up when the user
            // comes back from a room.
            reply->resume_room_id = 0;
            reply->guide = nullptr;
            MakeTournamentList(reply);
            ViewUpdate();
            HoldReload();
        });
    }

    void OnClickSortFillterBtn() {
        auto window = New<SortWindow::Builder>();
        window->mList = kSortMode;
        window->mCloseCb = bind(this, [this](const SortWindow::CloseBuilder& chosen) {
            mBuilder->mPageIndex = 0;
            SetRequestRoomList(chosen.mSearchTxt);
        });
        window->AddScene();
    }

    // ---- One room

    template <class Child>
    void OpenChild(const Ref<Child>& child) {
        mBuilder->mBackSceneFlg = true;
        child->mRoomTopReflesh = unbound([list = mBuilder] { list->mBackSceneFlg = false; });  // Load() will ask for a new list
        child->ChangeScene();
    }

    void OpenRoom(const Room& room, bool resumes = false) {
        auto entry = New<Confirmation::Builder>();
        entry->mTournament = room;
        entry->mResume = resumes;
        OpenChild(entry);
    }

    // Opens the room in which the user has a reservation from before, if there is one.
    void ResumeNextScene() {
        int64_t id = std::exchange(mBuilder->mResponce->resume_room_id, 0);
        auto* room = mBuilder->mResponce->tournament_list.find([id](auto& one) { return one->room_id == id; });
        constexpr bool kResumes = true;
        if (id && room) OpenRoom(*room, kResumes);
    }

    void OnClickRoomBtn(const Room& room) {
        bool isOwn = room->label_type == GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_CREATE;
        bool hasJoined = room->label_type == GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_JOIN;
        if (hasJoined) return;  // nobody can leave a room again, so there is nothing to offer
        if (isOwn) RoomDelAction(room);
        else OpenRoom(room);  // there the user confirms that he joins
    }

    Routine RoomDelAction(Room room) {
        auto question = Dialog::ArgumentType18(T("room_match_top_dialog_del_title"), T("room_match_top_dialog_del_text"));
        question->buttons = {{T("room_match_top_dialog_del_btn")}, {T("event_starchallenge_dialog_cancel_text")}};
        if (!co_await Confirm(question)) co_return;

        auto onRefused = [this, room](int code) {
            if (code == ResCode::PRIVATE_TOURNAMENT_ENTRY_ROOM_DELETED) DeleteRoom(room);
            else Context::GoHome();
        };

        auto request = PrivateTournamentDeleteRequest::Create(room->room_id);
        auto reply = co_await Job(request, {.onLogicError = onRefused});
        Context2::SetRoomMatchHeaderInfo(reply->tournament_header_info);
        DeleteRoom(room);
        Dialog::ArgumentType13(T("room_match_top_dialog_del_cb"))->AddScene();
    }

    // The room leaves its page; all others stay on theirs.
    void DeleteRoom(const Room& room) {
        mBuilder->mResponce->tournament_list.remove(room);
        auto& pages = mBuilder->mRoomList;
        for (int i = 0; i < pages.size(); ++i) {
            bool wasHere = pages[i].remove(room);
            if (!wasHere) continue;

            // A page that is empty now goes, and the one before it opens.
            if (pages[i].empty()) {
                pages.removeAt(i);
                mBuilder->mPageIndex = std::max(mBuilder->mPageIndex - 1, 0);
            }
            break;  // a room is on one page only
        }
        ViewUpdate();
    }

    RunningRoutine mReloadDelay;
};

SCREEN("Prefabs/RoomMatch/roommatch_top", .top = Header::RoomMatch, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::RoomMatch::Top
