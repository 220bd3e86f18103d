// The bracket of a private room, and those who took part.
#include "api/Follow.h"
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/Tournament.h"
#include "framework/scene/Manager.h"
#include "scenes/match/TournamentList.h"
#include "scenes/pvp/Modes.h"
#include "scenes/pvp/RoomCell.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::RoomMatch::Result::Tournament {
namespace {

using namespace HttpRequest::Tournament;
using HttpRequest::SSvFollowUser;
using MatchOverallInfo::TournamentList;
using MatchPvP::SceneMode;

// Shows one finished room with its bracket, and lets the user open hidden results, watch matches
// and follow those who took part. Load() fetches the room into mResponseCache, from which Show()
// and UpdateView() draw. The participants open in a window of their own; following them leads to a
// second window with the result. A callback travels along from the room to both windows and brings
// the new list of users back into mResponseCache. Both windows share UsersView and UserCell.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("room_match_result_tournament_title"));
    ELEMENT(Node, mRoomArea);
    ELEMENT(Label, mRoomLblTxt, text("room_match_info_label"), heading, in(mRoomArea));
    ELEMENT(RoomCell, mRoomCell, in(mRoomArea));
    ELEMENT(Node, mBracket);
    ELEMENT(Label, mBracketLblTxt, text("room_match_result_tournament_label"), heading, in(mBracket));
    ELEMENT(TournamentList, mTournamentList, in(mBracket));
    ELEMENT(Button, mParticipantsBtnPi, text("room_match_result_tournament_participants"));
    ELEMENT(Button, mWatchAllBtnPi, text("room_match_result_tournament_watch_all_btn"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        Util::SceneStack::AggregationLoop(Builder::kSceneId);  // each match leads here anew, which must not lengthen the way back
        AddJob(PrivateTournamentRoomResultViewRequest::Create(mBuilder->mRoomId), [this](auto reply) { mResponseCache = reply; });
        AddJobLoadBgmNPlay(MatchPvP::MusicOf(SceneMode::PvPRoom));
        MatchPvP::SetBackground(*this, SceneMode::PvPRoom);
    }

    void Show() override {
        mView->mRoomCell->Show(*mResponseCache->room_info);
        mView->mWatchAllBtnPi->onClick = bind(this, &Scene::OnClickWatchAll);
        // Without users the window would have nothing to list, so the button stays visible but
        // can't be pressed.
        mView->mParticipantsBtnPi->SetInteractable(!mResponseCache->user_list.empty());
        mView->mParticipantsBtnPi->onClick = bind(this, &Scene::OnClickParticipants);
        // Decided once when the screen is shown. After the user has opened the results,
        // OnClickWatchAll() fades the button instead.
        mView->mWatchAllBtnPi->SetActive(hasHiddenResults());
        UpdateView();
    }

    // The flag is 1 as long as the user has results to open.
    bool hasHiddenResults() const { return mResponseCache->result_open_flag == 1; }

    // Builds the bracket anew from mResponseCache. It runs when the screen is shown and again
    // after the hidden results are opened, so what it draws must come from the cache and not from
    // an earlier bracket.
    void UpdateView() {
        Room room = mResponseCache->room_info;
        TournamentList::Builder bracket{mResponseCache->join_team_list, mResponseCache->tournament_result_list};
        // The handlers hold the room by reference count and don't use the scene. Round and match
        // index of the tapped node are what MatchOf() needs to find the match.
        bracket.mOnClickWatch = unbound(
            [room](const TournamentList::NodeData& match) { MatchOf(*room, match.round, match.matchIdx)->ChangeScene(); });
        bracket.mGetTeamBtnArg = unbound([room](const MatchOverallInfo::JoinTeam& team) {
            return TournamentList::TeamBtnArg{.mOnClick = unbound([room, team] { OpenLineUp(*room, *team); })};
        });
        // As long as there are no results, the heading goes together with the bracket, because
        // both lie in mBracket.
        mView->mBracket->SetActive(!bracket.results.empty());
        mView->mTournamentList->Show(bracket);
    }

    // Opens the line-up of one team. The room's id is set separately, since it comes from the room
    // and not from the team.
    static void OpenLineUp(const SSvPrivateTournament& room, const HttpRequest::SSvMatchJoinTeam& team) {
        auto lineUp = MatchPvP::EntrantOf(SceneMode::PvPRoom, team);
        lineUp->mRoomId = room.room_id;
        lineUp->ChangeScene();
    }

    void OnClickWatchAll() {
        AddIndependentJob(PrivateTournamentRoomAllReadRequest::Create(mBuilder->mRoomId), [this](auto reply) {
            // The reply is merged into the object that is already there. This keeps the room,
            // which UpdateView() needs, and the object stays the same one that the callback of the
            // participants window holds.
            copySameFields(*reply, *mResponseCache);
            UpdateView();
            // The flag is read after the merge. If it is still 1, the button stays as it is and
            // the user can try again.
            if (hasHiddenResults()) return;

            // The button fades, but keeps its place. Otherwise mParticipantsBtnPi would get under a finger that taps twice.
            mView->mWatchAllBtnPi->SetInteractable(false);
            mView->mWatchAllBtnPi.node()->GetOrAddComponent<GroupAlpha>()->SetAlpha(0);
        });
    }

    void OnClickParticipants() {
        auto window = New<Participants::Builder>();
        window->mUsers = mResponseCache->user_list;
        // Holds the reply, not the scene. With 8 users in the room, a list of 8 replaces the old
        // one, and the next opening of the window shows the new relations; a list of 7 changes
        // nothing.
        window->mFollowAllCb = unbound([room = mResponseCache](const Users& users) {
            if (users.size() == room->user_list.size()) room->user_list = users;  // a shorter list lacks some of them
        });
        window->AddScene();
    }

    Ref<PrivateTournamentRoomResultViewResponse> mResponseCache;
};

SCREEN("Prefabs/RoomMatch/roommatch_matchresult_tournament", .top = Header::RoomMatch, .footer = false, .menu = false)

// ---- Lists of users

struct UserCell : Component {
    ELEMENT(Shared::Emblem, mNationalFlagPi, span(.1f));
    ELEMENT(Shared::Emblem, mEmblemPi, span(.1f));
    ELEMENT(Label, mTeamNameTxt, span(.46f));
    ELEMENT(Label, mFollowTxt, note, span(.28f));

    // A template because the two windows list different types. Both need country_id, emblem_id and
    // team_name; the relation comes from the caller, as it is worked out for just one of them.
    template <class User>
    void Show(const User& user, const String& relation) {
        mNationalFlagPi->SetFlag(user.country_id);
        mEmblemPi->SetInfo(user.emblem_id);
        // A long name is squeezed into its line, but not so much that nobody could read it.
        TextStyle oneLine = mTeamNameTxt->style();
        oneLine.fitWidth = oneLine.useMinRatio = true;
        mTeamNameTxt->SetStyle(oneLine);
        mTeamNameTxt->SetText(user.team_name);
        mFollowTxt->SetText(relation);
    }
};

// Serves both windows. The participants window sets no text in mInfoTxt, and the result window
// hides mCloseBtnPi and uses mConfirmBtnPi to close.
struct UsersView : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(List<UserCell>, mScrollRect, tall(852));  // room for eight rows
    ELEMENT(Button, mCloseBtnPi, text("common_close"), wayOut);
    ELEMENT(Button, mConfirmBtnPi);
};

}  // namespace

namespace Participants {
namespace {

// Both flags 1 make a friend. With just flag_following at 1 the user follows him, with just
// flag_follower at 1 it is the other way round, and with neither the label is empty.
String relationOf(const SSvFollowUser& user) {
    if (user.flag_following == 1) return T(user.flag_follower == 1 ? "room_match_user_friend" : "room_match_user_following");
    return user.flag_follower == 1 ? T("room_match_user_follower") : String("");
}

class Scene : public Screen<Builder, UsersView> {
    void Show() override {
        mView->mTitleTxt->SetText(T("room_match_result_tournament_participants"));
        mView->mScrollRect.Show(
            mBuilder->mUsers, unbound([](UserCell& cell, SSvFollowUser& user) { cell.Show(user, relationOf(user)); }));
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
        mView->mConfirmBtnPi->SetText(T("room_match_result_tournament_follow_all"));
        // One user who isn't followed yet is enough to enable the button. If all are followed, or
        // the list is empty, find() has no hit and the button is disabled.
        mView->mConfirmBtnPi->SetInteractable(mBuilder->mUsers.find([](auto& user) { return user->flag_following == 0; }));
        mView->mConfirmBtnPi->onClick = bind(this, &Scene::OnClickFollowAll);
    }

    // Sends the codes of the whole list, including users who are followed already. The window
    // closes when the reply has come, after the result window has been added.
    void OnClickFollowAll() {
        auto codes = mBuilder->mUsers.map([](auto& user) { return user->friend_code; });
        AddIndependentJob(HttpRequest::Follow::FollowAddMultiRequest::Create(
                              codes, PALVO::Server::Define::GameDef::FOLLOW_TYPE_PRIVATE_TOUNAMENT),
            [this](auto reply) {
                auto result = New<FollowResult::Builder>();
                result->mResponseCache = reply;
                // The result window calls this, not the present one, because the new list of users
                // is in the reply that it receives.
                result->mFollowAllCb = mBuilder->mFollowAllCb;
                result->AddScene();
                Close();
            },
            {.stays = true});
    }
};

SCREEN("Prefabs/RoomMatch/win_roommatch_follow_lump")

}  // namespace
}  // namespace Participants

namespace FollowResult {
namespace {

// Lists those who were newly followed, with no relation beside the names. The callback gets
// all_user_list and not this shorter list, as the room compares the number of users before it
// takes the list over.
class Scene : public Screen<Builder, UsersView> {
    void Show() override {
        mView->mTitleTxt->SetText(T("room_match_result_tournament_follow_all"));
        mView->mInfoTxt->SetText(T("room_match_result_tournament_follow_all_result"));
        mView->mScrollRect.Show(mBuilder->mResponseCache->add_follow_list,
            unbound([](UserCell& cell, HttpRequest::Follow::SSvFollowAddInfo& user) { cell.Show(user, ""); }));
        mView->mCloseBtnPi->SetActive(false);
        mView->mConfirmBtnPi->SetText(T("common_ok"));
        mView->mConfirmBtnPi->onClick = bind(this, &Scene::Close);
        mBuilder->mFollowAllCb(mBuilder->mResponseCache->all_user_list);  // now, since this window can be left in several ways
    }
};

SCREEN("Prefabs/RoomMatch/win_roommatch_follow_lump")

}  // namespace
}  // namespace FollowResult
}  // namespace Palvo::Scenes::RoomMatch::Result::Tournament
