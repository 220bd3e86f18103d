/*
 * Fills and lays out three panels: one for the support of a club, one for a team with its title
 * and a follow button, and one for a national team that can be awakened. The methods that take
 * data only put it into the parts and pass clicks on to the caller's callbacks. Each Dress()
 * begins with strip(), which turns the node into a row, and then sizes the parts in it.
 */
#include "widgets/pitch/Panels.h"

#include "api/GameDef.h"
#include "api/Menu.h"
#include "engine/ui/Kit.h"
#include "ui/BadgeObj.h"
#include "widgets/Emblem.h"
#include "widgets/Marks.h"

WIDGET(Palvo::Scenes::Organization::PvpCsSupportPanel)
WIDGET(Palvo::Scenes::Organization::RoomMatchTeamInfo)
WIDGET(Palvo::Scenes::Organization::SpNationalPanel)

namespace Palvo::Scenes::Organization {

using namespace engine::kit;

static constexpr int kTopAwakening = 2;  // of a national team

void PvpCsSupportPanel::Show(int emblemId, const String& name, int supportNum) {
    mEmblem->SetInfo(emblemId);
    mTeamName->SetText(name);
    mSupportNum->SetText(Format::number(int64_t(supportNum)));
}

void RoomMatchTeamInfo::PopulateData(const String& teamName, const String& teamTitle) {
    mTeamNameTxt->SetText(teamName);
    mTitleLabelTxt->SetText(T("friend_list_title", ""));  // the title itself stands beside it, where it can scroll
    mTitleValueTxt->SetText(teamTitle);
}

void RoomMatchTeamInfo::ShowFollow(const User& user, const Callback<User>& clicked) {
    // Without a user both parts are hidden, and the icon, text and click handler of the last one
    // stay as they were, out of sight.
    mFollowBtn->SetActive(bool(user));
    mFollowIcon->SetActive(bool(user));
    if (!user) return;
    bool follows = user->flag_following == 1;
    bool isFollowed = user->flag_follower == 1;
    // Following each other gives "exchange", following only one way an arrow to the right or left,
    // and neither "user-o". The text of the button depends on the first flag alone.
    const char* icon = follows && isFollowed ? "exchange" : follows ? "arrow-right" : isFollowed ? "arrow-left" : "user-o";
    mFollowIcon->SetShape({.icon = icon, .iconShare = .8f, .iconColor = kSoft});
    mFollowBtn->SetText(T(follows ? "friend_list_btn_follow_cancel" : "friend_list_btn_follow"));
    mFollowBtn->onClick = bind(this, [user, clicked] { clicked(user); });
}

void SpNationalPanel::show(int country, const String& name, int awakeLevel, const Callback<>& awaken) {
    mNationFlag->SetFlag(country);
    mNationalName->SetText(name);
    mAwakePanel->Init(awakeLevel, kTopAwakening);
    // With a callback, level 1 still shows the button and level 2 hides it. Without one it is
    // hidden at every level.
    mAwakeButton->SetActive(awaken && awakeLevel < kTopAwakening);
    mAwakeButton->onClick = awaken;
    mNationalAwakeBadge->SetKey(PALVO::Server::Define::GameDef::MENU_BADGE_TYPE_SP_NATIONAL_AWAKE);
}

// ---- Looks: each panel is one line on a dark plate

static void strip(Node& node) {
    room(row(plate(node), {.left = 14, .right = 10, .y = 8}, kGap, kLeft), {.height = 76, .minHeight = 76});
}

static void sayName(const engine::ElementBase& label) {
    say(label, 28, kWhite, kLeft);
    // The name takes the width that is left over, which pushes the parts after it to the right
    // end.
    room(*label.node(), {.width = 200, .growX = 1});
}

void PvpCsSupportPanel::Dress() {
    strip(node());
    crest(mEmblem, 56);
    sayName(mTeamName);
    say(mSupportTxt, 18, kSoft, kRight);
    say(mSupportNum, 30, kGold, kRight);
}

void RoomMatchTeamInfo::Dress() {
    strip(node());
    Node& words = column(box(node()), {}, 0, kLeft);
    put(words, mTeamNameTxt);
    words.SetSiblingIndex(0);  // before the icon and the button, which the panel has already
    room(words, {.width = 300, .growX = 1});
    // Made after the name was put into the column, so the title stands below it.
    Node& title = row(box(words), {}, 4, kLeft);
    put(title, mTitleLabelTxt, mTitleValueTxt);
    sayName(mTeamNameTxt);
    say(mTitleLabelTxt, 20, kSoft, kLeft);
    say(mTitleValueTxt, 20, kGold, kLeft);
    // With no width of its own, a long title can't widen the panel: it gets what the label beside
    // it leaves, but at least 60.
    room(*mTitleValueTxt.node(), {.width = 0, .minWidth = 60, .growX = 1});
    mFollowIcon->SetColor(kNothing);
    sized(mFollowIcon, 40, 40);
    sized(mFollowBtn, 210, 60);
}

void SpNationalPanel::Dress() {
    strip(node());
    sized(mNationFlag, 72, 52);
    sayName(mNationalName);
    sized(mAwakePanel, 90, 40);
    sized(mAwakeButton, 180, 60);
    // As a child of the button, the badge disappears together with it.
    put(*mAwakeButton.node(), mNationalAwakeBadge);
}

}  // namespace Palvo::Scenes::Organization
