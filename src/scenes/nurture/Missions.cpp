/*
 * Fills and styles the widgets that show a match's points and its missions. One test, isCleared,
 * picks the icon and colour of a mission's line and also decides whether pointsOf counts it, so
 * the sum agrees with the marks on the screen. Show only writes texts and marks; the total for
 * PointsWon is passed in by the caller.
 */
#include "scenes/nurture/Missions.h"

#include "api/MatchTeam.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::StarChallenge {

using namespace engine::kit;

constexpr Color kCleared = Color::hex(0xFFB11D);

static bool isCleared(const HttpRequest::SSvMatchTask& mission) { return mission.clear_flg == 1; }

void PointsWon::Show(const String& title, int points) {
    mTitleTxt->SetText(title);
    mPointsTxt->SetText(T("event_starchallenge_match_get_pt_value", points));
}

void MissionLabelsView::Show(const String& title, const Missions& missions) {
    mMissionTitleTxt->SetText(title);
    FillSlots(mMissionLabels, missions, [](MissionLabel& label, HttpRequest::SSvMatchTask& mission) {
        if (isCleared(mission)) label.mIcon->Set("check-circle", {.count = 1, .color = kCleared});
        else label.mIcon->Set("circle-o", {.count = 1, .color = kSoft});
        label.mMissionTxt->SetText(mission.name);
        label.mMissionTxt->SetColor(isCleared(mission) ? kCleared : kWhite);
        label.mPointTxt->SetText(T("event_starchallenge_match_get_pt_value", mission.gain_val));
    });
}

// Stops at the shorter of the list and the three labels, so a mission without a label adds
// nothing: four cleared ones worth 10, 20, 30 and 40 give 60.
int MissionLabelsView::pointsOf(const Missions& missions) const {
    int points = 0;
    for (int i = 0; i < std::min(missions.size(), mMissionLabels.size()); ++i)
        if (isCleared(*missions[i])) points += missions[i]->gain_val;
    return points;
}

// ---- Looks

void PointsWon::Dress() {
    column(plate(node()), {.x = kMargin, .y = 16}, 4);
    say(mTitleTxt, 28, kSoft);
    shout(mPointsTxt, 84);
}

void MissionLabel::Dress() {
    Node& line = row(plate(node(), kNavy), {.x = 12, .y = 8});
    put(line, mIcon, mMissionTxt, mPointTxt);
    sized(mIcon, 36, 36);
    say(mMissionTxt, 25, kWhite, kLeft, kRegular);
    room(*mMissionTxt.node(), {.width = 200, .height = 40, .growX = 1});
    say(mPointTxt, 26, kWhite, kRight);
    sized(mPointTxt, 130, 40);
}

}  // namespace Palvo::Scenes::StarChallenge
