#pragma once

#include "engine/ui.h"
#include "matchcore/Codes.h"

// Each team's first and second colour.
struct MatchTeamColors {
    Color home, home_sub, away, away_sub;
    // Of a side; another for neither.
    Color of(MTC_TEAM_SIDE side, Color neither = {0, 0, 0, 1}) const {
        return side == MTC_TEAM_SIDE_HOME ? home : side == MTC_TEAM_SIDE_AWAY ? away : neither;
    }
};

// Base of the panels of a match: one comes in, is there, and goes out again, by the animation of its template.
class MatchUIBehaviour : public Component, public OwnLook {
public:
    enum ANIM_STATE { OUT, OUT_TO_IN, IN, IN_TO_OUT };
    ANIM_STATE state() const { return mState; }

    // Changes nothing when it is there, or gone, or on its way anyway. Without an animation it is so at once.
    virtual void Show(bool isActive, bool isAnim = true);
    void Hide(bool isAnim = true) { Show(false, isAnim); }
    void ShowFor(float seconds);  // then it goes by itself

    void OnDisable() override;
    bool OnMessage(const String& method, const String& argument) override;

protected:
    virtual void AnimInEnd();
    virtual void AnimOutEnd();
    Node& sheetBelowScene();  // a column at the lower edge, which leaves the players above it in sight

private:
    Routine CloseAfter(float time);

    ANIM_STATE mState = OUT;
};

// Base of what pops up for a moment, and goes by itself.
class MatchUIPopBase : public Component, public OwnLook {
public:
    void StartAnim(const Callback<>& on_finish = {});  // again, when it is there; who waited so far is told first
    void StopAnim();                                   // and tells who waits
    bool isPlaying() const { return node().active(); }
    bool OnMessage(const String& method, const String& argument) override;

private:
    Callback<> m_on_finish;
};
