#pragma once

#include "engine/ui.h"
#include "matchcore/Codes.h"

// Each team's first and second colour.
struct MatchTeamColors {
    Color home, home_sub, away, away_sub;

    // The first colour of a side; `neither` is for something that belongs to no team.
    Color of(MTC_TEAM_SIDE side, Color neither = {0, 0, 0, 1}) const {
        return side == MTC_TEAM_SIDE_HOME ? home : side == MTC_TEAM_SIDE_AWAY ? away : neither;
    }
    Color subOf(MTC_TEAM_SIDE side) const { return side == MTC_TEAM_SIDE_AWAY ? away_sub : home_sub; }
};

// Base of the panels of a match. The animation of its template brings a panel in and takes it away again.
class MatchUIBehaviour : public Component, public OwnLook {
public:
    enum ANIM_STATE { OUT, OUT_TO_IN, IN, IN_TO_OUT };
    ANIM_STATE state() const { return mState; }

    // Brings the panel in or takes it away. With `isAnim` it moves, unless it already is as wanted, or on its way there. Without,
    // it comes or goes at once.
    virtual void Show(bool isActive, bool isAnim = true);
    void Hide() { Show(false); }
    void HideAtOnce() {
        constexpr bool kIsAnim = true;
        Show(false, !kIsAnim);
    }
    void ShowFor(float seconds);  // shows the panel, and hides it after that time
    void ShowAnew();              // lets the panel come in once more, even if it is there

    // Places the panel for a screen that stands or lies. Called when it is made, and whenever the screen has another size.
    virtual void SetOrientation(bool isWide) {}

    void OnDisable() override;
    bool OnMessage(const String& method, const String& argument) override;

protected:
    virtual void AnimInEnd();
    virtual void AnimOutEnd();
    Node& makeSheetBelowScene();  // a column at the lower edge, which leaves the players above it in sight
    // Places the board of a scene so that its people are seen. On an upright screen it is above or below them, where the last two
    // arguments say; on a wide one it is smaller, and at the left edge.
    static void placeBesideScene(Node& board, bool isWide, Vec2 uprightCorner, Vec2 uprightOffset);

private:
    Routine CloseAfter(float time);

    ANIM_STATE mState = OUT;
};

// Base of what pops up in a match for a moment and goes by itself.
class MatchUIPopBase : public Component, public OwnLook {
public:
    // If it is still there, it begins anew, and the earlier `on_finish` is called at once.
    void StartAnim(const Callback<>& on_finish = {});
    void StopAnim();  // also calls `on_finish`
    bool isPlaying() const { return node().active(); }
    bool OnMessage(const String& method, const String& argument) override;

private:
    Callback<> m_on_finish;
};
