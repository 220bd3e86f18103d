/*
 * Shows a club with its tier and the tasks against it, and animates a task that has just been
 * cleared. TaskSheet::Show fills one row for each task. When it holds back the new ones, they are
 * drawn as open, and the caller later runs Clear on their rows to light them up. Clear takes the
 * text from its own row, so the row must have been shown before.
 */
#include "scenes/secondcareer/TaskSheet.h"

#include "api/SecondMode.h"
#include "engine/Clock.h"
#include "engine/ui/Kit.h"
#include "shell/match/MatchUtil.h"

namespace Palvo::Scenes {

using namespace HttpRequest;
using namespace engine::kit;

constexpr Color kCleared = Color::hex(0xFEB11D);

void MissionInfoState::Show(const String& name, bool isCleared) {
    mMissionText->SetText(name);
    mMissionText->SetColor(isCleared ? kCleared : kWhite);
    mIcon->SetShape({.fill = kNothing, .icon = "certificate", .iconShare = 1, .iconColor = isCleared ? kCleared : kOff});
}

Routine MissionInfoState::Clear() {
    constexpr float kSeconds = .25f;
    constexpr bool kIsCleared = true;
    Show(mMissionText->text(), kIsCleared);
    for (float left = kSeconds; left > 0; left -= Clock::deltaTime()) {
        // `left` falls from .25 to 0, so the size starts at 2, is 1.5 after .125 seconds and then
        // nears 1.
        float size = 1 + left / kSeconds;  // the medal shrinks from twice its size
        mIcon->node().SetLocalScale({size, size, 1});
        co_await nextFrame();
    }
    // The last pass of the loop still has some time left and so a size above 1. Without this line
    // the medal would stay a little too big.
    mIcon->node().SetLocalScale({1, 1, 1});
}

void TaskSheet::Show(const String& club, int emblem, const SSvZMMatchMissionInfo& tasks, bool holdsNew) {
    mClubNameTxt->SetText(club);
    mEmblem->SetInfo(emblem);
    mDivisionTxt->SetText(Shared::MatchUtil::GetZizavDivName(tasks.division));
    mDivisionTxt->SetPlate(Shared::MatchUtil::GetZizavDivColor(tasks.division));
    FillSlots(mMissionView, tasks.mission_list, unbound([holdsNew](MissionInfoState& row, SSvZMMatchMisison& task) {
        // With `holdsNew`, a task with both flags at 1 is drawn as open, while one cleared
        // earlier, whose new_flg isn't 1, is lit at once. Without it, clear_flg alone decides.
        row.Show(task.name, task.clear_flg == 1 && !(holdsNew && task.new_flg == 1));
    }));
}

// ---- Looks

void MissionInfoState::Dress() {
    plate(row(node(), {.x = 14, .y = 8}, 14), kNavy, 10);
    sized(mIcon, 48, 48);
    say(mMissionText, 26, kWhite, kLeft);
    room(*mMissionText.node(), {.width = 380, .growX = 1});
}

void TaskSheet::Dress() {
    column(node());
    Node& head = row(box(node()), {}, 16);
    put(head, mEmblem);
    crest(mEmblem, 104);

    Node& words = column(box(head));
    put(words, mClubNameTxt);
    room(words, {.width = 360, .growX = 1});
    say(mClubNameTxt, 32, kInk, kLeft);
    put(row(box(words), {}, 0, kLeft), mDivisionTxt);
    say(mDivisionTxt, 22);

    Node& tasks = column(box(node()));
    put(tasks, mConditionTxt);
    say(mConditionTxt, 22, kFaint, kLeft);
    for (auto& task : mMissionView) put(tasks, task);
}

}  // namespace Palvo::Scenes
