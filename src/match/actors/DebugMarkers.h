// Markers that a developer may hang on a model of the match. Digits are drawn in strokes, since there is no text in 3D.
#pragma once

#include "engine/space/Trail.h"

// A player's slot and side, where he goes, where he was, and where he looks. Hidden at first.
class MatchPlayerDbgDraw : public Component {
public:
    void SetDraw(bool flag) { mMarks->SetActive(flag); }
    void SetDbgMarkColor(int team_side, int ridx, bool is_playset);
    void SetDbgLine_Tgt(Vec3 tgt, Vec3 now) { mTarget->SetPoints({now, tgt}); }
    void SetDbgLine_Prev();
    void SetArrow(float rot);

    void OnCreate() override;

private:
    Handle<Node> mMarks;
    Handle<Line> mDigits[2], mTeamBar, mTarget, mPrevious, mArrow;
    Vec3 mLastPlace;
};

// Rings round the ball: a yellow one while a scene moves it, otherwise two green ones.
class MatchBallDbgDraw : public Component {
public:
    void SetDbgMarkColor(bool is_playset);

    void OnCreate() override;

private:
    Handle<Line> mRings[2];
};
