/*
 * Builds the parts that the screens of private rooms have in common: a room's icon and cell, the
 * panel for its deck, and the builder that opens one of its matches. The cell turns the server's
 * record of a room into text, and whether it gets a callback decides if it and its icon react to
 * taps. The deck panel passes one shared deck object to the page where a deck is chosen, so the
 * screen that owns the object finds the choice in it afterwards.
 */
#include "scenes/pvp/RoomCell.h"

#include "api/GameDef.h"
#include "api/Tournament.h"
#include "engine/ui/Kit.h"
#include "model/Context2.h"
#include "model/open/Dialog.h"
#include "model/squad/DeckSelectionData.h"
#include "scenes/pvp/Modes.h"
#include "ui/AbName.h"
#include "ui/BadgeObj.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::RoomMatch {

using PALVO::Server::Define::GameDef;

String GetBattleTypeName(int members) {
    // Any other size takes the text for 2, so 2 and 3 both end in "_2" while 8 ends in "_8".
    bool isTournament = members == 4 || members == 8 || members == 16;
    return T(Format::text("room_match_create_match_type_{0}", isTournament ? members : 2));
}

Ref<PvPMatchTop::Builder> MatchOf(const SSvPrivateTournament& room, int round, int matchIdx) {
    auto match = New<PvPMatchTop::Builder>();
    match->mSceneMode = MatchPvP::SceneMode::PvPRoom;
    match->mRound = round;
    match->mMatchIdx = matchIdx;
    match->mRoomId = room.room_id;
    match->mRoomMaxNum = room.max_num;
    return match;
}

void RoomIcon::Set(int members, bool isTouchable) {
    LoadAsync(*this, AbName::Icon::RoomMatch(members));
    SetCatchesRays(isTouchable);
    // An icon that can't be tapped needs no handler, since it was just told not to catch rays.
    if (!isTouchable) return;
    // Holds only the number, by value, so the handler depends on neither the icon nor the room's
    // record.
    EventListener::Get(node()).mOnClick = unbound([members] {
        String text = T("room_match_top_dialog_match_text", GetBattleTypeName(members));
        Dialog::ArgumentType19(T("room_match_top_dialog_match_title"), text)->AddScene();
    });
}

static String limitOf(const SSvPrivateTournament& room) {
    int lower = room.min_team_score;
    int upper = room.max_team_score;
    // A limit below 1 means that there is none. With 0 and 5000 only the upper limit is named,
    // with 3000 and 0 only the lower, and with 0 and 0 the room is free to all.
    if (lower < 1)
        return upper < 1 ? T("room_match_info_limit_power_free") : T("room_match_info_limit_power_value_upper_only", upper);
    return upper < 1 ? T("room_match_info_limit_power_value_lower_only", lower)
                     : T("room_match_info_limit_power_value", lower, upper);
}

// Can be called again for another room: each call sets the texts, the lock, the badge and the
// label anew, and replaces the callback.
void RoomCell::Show(const SSvPrivateTournament& room, const Callback<>& onClick) {
    mOnClick = onClick;
    bool isInList = bool(onClick);  // elsewhere, the cell only shows a room, and nothing on it can be tapped
    mIconPi->Set(room.max_num, isInList);
    mRoomTxt->SetText(room.room_name);
    mPassLockGo->SetActive(room.is_set_pass == 1);
    mBadgePi->Set(room.badge == 1);
    if (room.label_type == GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_JOIN) mStateLblTxt->ShowNormal(T("room_match_info_joined"));
    else if (room.label_type == GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_CREATE)
        mStateLblTxt->ShowRare(T("room_match_info_created"));
    else mStateLblTxt->SetActive(false);

    mParticipantValTxt->SetText(
        T("room_match_info_participant_title") + " " + T("room_match_info_participant_value", room.join_num, room.max_num));

    String deadline = T("room_match_info_limit_time_title") + " ";
    // A countdown left from an earlier room could otherwise write over the date that is set below.
    mTimeValTxt->AbortCountDown();
    // A room with time left gets a countdown, any other the date of its event. Both timer texts
    // begin with the same title, so only the time changes when it runs out.
    if (room.out_time > 0) {
        String whileRunning = deadline + "[time]";
        String whenOver = deadline + T("common_mmss", 0, 0);
        mTimeValTxt->StartTimer(room.out_time, whileRunning, whenOver);
    } else {
        mTimeValTxt->SetText(T("room_match_info_held_time_title") + " " + room.event_date);
    }

    mLimitValTxt->SetText(T("room_match_info_limit_power_title") + " " + limitOf(room));
    mClubTxt->SetText(T("room_match_info_created_club", room.owner_name));
    mIdTxt->SetText(T("room_match_info_id", room.room_id));
}

void RoomCell::OnPointerClick(PointerEvent&) {
    // A cell without a callback stays silent too, as the sound comes after this check.
    if (!mOnClick) return;
    Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);
    mOnClick();
}

// ---- The deck

void DeckRegistrationView::Show(const Keys& keys, const Ref<Organization::DeckSelectionData>& deck, int64_t roomId) {
    mLblTxt->SetText(T(keys.title));
    mSelectBtnPi->SetText(T(keys.select));
    mUnselectTxt->SetText(T(keys.unselected));
    mUnselectTxt->SetActive(!deck->mData);
    mDeckInfo->SetActive(bool(deck->mData));
    if (deck->mData) mDeckInfo->Show(Organization::DeckInfo::Of(deck->mData));
    // Assigning drops the handlers set before, so a screen that adds its own must do it after
    // Show(). The page gets the same deck object, not a copy of what it holds now.
    mSelectBtnPi->onClick = unbound([deck, roomId] {
        auto page = MatchPvP::OwnTeamOf(MatchPvP::SceneMode::PvPRoom);
        page->mRoomId = roomId;
        page->mDeckSelectionData = deck;
        page->ChangeScene();
    });
}

// The result is never null, but its mData may be. Callers test mData to learn whether a deck has
// been chosen.
Ref<Organization::DeckSelectionData> PresetDeck() {
    auto deck = New<Organization::DeckSelectionData>();
    if (Context2::PresetInfo) deck->mData = Context2::PresetInfo->deck_data;
    return deck;
}

// ---- Looks

void RoomCell::Dress() {
    using namespace engine::kit;
    row(card(node()), {.left = kGap, .right = kMargin, .y = kGap}, 16);
    sized(mIconPi, 110, 110);
    Node& words = column(box(node()), {}, 4, kLeft);
    // Starting from width 0, the words take what the icon leaves of the row, however long the
    // texts are.
    room(words, {.width = 0, .growX = 1});
    // Each call adds one more row under the last, so the order of the calls is the order on
    // screen.
    auto line = [&](auto&... parts) { put(row(box(words), {}, 8, kLeft), parts...); };
    line(mPassLockGo, mRoomTxt, mStateLblTxt);
    say(mStateLblTxt, 22, kInk);
    line(mParticipantValTxt, mTimeValTxt);
    line(mLimitValTxt);
    line(mClubTxt, mIdTxt);

    paint(*mPassLockGo.node(), kNothing, {.icon = "lock", .iconShare = .9f, .iconColor = kWarning});
    sized(mPassLockGo, 32, 32);
    say(mRoomTxt, 30, kInk, kLeft);
    say(mParticipantValTxt, 24, kInk, kLeft);
    say(mTimeValTxt, 22, kInk, kRight, kRegular);
    say(mLimitValTxt, 22, kInk, kLeft, kRegular);
    say(mClubTxt, 20, kFaint, kLeft, kRegular);
    say(mIdTxt, 20, kFaint, kRight, kRegular);

    for (Node* wide : {mRoomTxt.node(), mParticipantValTxt.node(), mLimitValTxt.node(), mClubTxt.node()})
        room(*wide, {.growX = 1});
    // The badge sits on the card itself, outside its row. Without this flag the row would give it
    // a place beside the icon and the words.
    dock(*mBadgePi.node(), {0, 1}, {4, -4}).GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
}

}  // namespace Palvo::Scenes::RoomMatch
