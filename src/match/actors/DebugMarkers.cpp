/*
 * Draws debug marks as lines: a numbered bar, a trail and an arrow for a player, rings for the
 * ball. OnCreate() makes the lines once; the other methods only change them and so must run after
 * it. They start from the node's position at the time of the call, and have to be called again
 * once it has moved.
 */
#include "match/actors/DebugMarkers.h"

#include "matchcore/MatchMath.h"

namespace {

constexpr float kStroke = .04f;      // metres that a line is wide
constexpr float kDigitWidth = .16f;  // metres; a digit is twice as tall

Line* addLine(Node& parent, const char* name, float width = kStroke) {
    auto* line = Node::Create(name, &parent)->AddComponent<Line>();
    line->startWidth = line->endWidth = width;
    return line;
}

void draw(Line& line, Color color, const std::vector<Vec3>& points) {
    line.startColor = line.endColor = color;
    line.SetPoints(points);
}

// One stroke through corners that are numbered from the lower left, two a row.
std::vector<Vec3> strokeOf(int digit, Vec3 corner) {
    // Corner n lies in column n % 2 and row n / 2, so 0 and 1 are at the bottom, 4 and 5 at the
    // top. The "15" of digit 1 thus runs up the right side.
    constexpr std::string_view kStrokes[] = {
        "04510", "15", "453201", "4532310", "42351", "542310", "540132", "451", "2451023", "324510"};
    std::vector<Vec3> points;
    for (char at : kStrokes[digit])
        points.push_back(corner + Vec3(float((at - '0') % 2), float((at - '0') / 2), 0) * kDigitWidth);
    return points;
}

std::vector<Vec3> ring(Vec3 middle, float radius) {
    constexpr int kCorners = 20;
    std::vector<Vec3> points;
    // Goes one past the last corner, to 2 * kPi, where the ring meets its first point and closes.
    for (int i = 0; i <= kCorners; ++i)
        points.push_back(middle + MTC_SetUnitVector3DInOrientationXZ(2 * kPi * float(i) / kCorners) * radius);
    return points;
}

}  // namespace

void MatchPlayerDbgDraw::OnCreate() {
    mMarks = Node::Create("debug marks", &node());
    for (auto& digit : mDigits) digit = addLine(*mMarks, "digit");
    mTeamBar = addLine(*mMarks, "team bar", 2 * kDigitWidth);
    mTarget = addLine(*mMarks, "target");
    mPrevious = addLine(*mMarks, "previous");
    mArrow = addLine(*mMarks, "arrow");
    SetDraw(false);
}

void MatchPlayerDbgDraw::SetDbgMarkColor(int team_side, int ridx, bool is_playset) {
    constexpr Color kColors[2][2] = {
        {{.05f, .05f, .3f}, {0, 0, 1}},  // home: free, in a scene
        {{.4f, .1f, .1f}, {1, 0, 0}},    // away
    };
    Vec3 base = node().position() + Vec3(0, .2f * float(team_side), 0);  // the marks of the away team hang a little higher
    draw(*mTeamBar, kColors[team_side == 1][is_playset],
        {base + Vec3(-2 * kDigitWidth, .2f, 0), base + Vec3(2 * kDigitWidth, .2f, 0)});

    constexpr Color kWhite = {1, 1, 1};
    // Keeps both digits within kStrokes: 120 is shown as 99, -1 as 0.
    int slot = std::clamp(ridx, 0, 99);
    // No leading zero: 7 hides the first digit, 23 shows a 2 and a 3.
    mDigits[0]->SetActive(slot >= 10);
    draw(*mDigits[0], kWhite, strokeOf(slot / 10, base + Vec3(-1.5f * kDigitWidth, .6f, 0)));
    draw(*mDigits[1], kWhite, strokeOf(slot % 10, base + Vec3(0, .6f, 0)));
}

void MatchPlayerDbgDraw::SetDbgLine_Prev() {
    Vec3 now = node().position();
    Vec3 last = std::exchange(mLastPlace, now);
    // The origin stands for no place yet, so the first call only remembers where the player is.
    bool isFirst = last == Vec3();
    if (!isFirst) mPrevious->SetPoints({last, now});
}

void MatchPlayerDbgDraw::SetArrow(float rot) {
    Vec3 from = node().position();
    mArrow->startWidth = 4 * kStroke;
    mArrow->SetPoints({from, from + MTC_SetUnitVector3DInOrientationXZ(rot)});
}

void MatchBallDbgDraw::OnCreate() {
    for (auto& line : mRings) line = addLine(node(), "ring");
}

void MatchBallDbgDraw::SetDbgMarkColor(bool is_playset) {
    constexpr float kRadius = .3f;
    Color color = is_playset ? Color{1, 1, 0} : Color{0, 1, 0};
    draw(*mRings[0], color, ring(node().position(), kRadius));
    draw(*mRings[1], color, ring(node().position(), 2 * kRadius));
    // In a scene the inner ring stands alone, in yellow; otherwise both are seen, in green.
    mRings[1]->SetActive(!is_playset);
}
