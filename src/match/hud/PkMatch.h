#pragma once

#include "match/hud/TeamStrip.h"

namespace Palvo::Scenes::Shared {
class Emblem;
}

// The board of a shoot-out: five kicks of each team on a page.
class MatchUIPKMatch : public MatchUIBehaviour {
public:
    void SetEmblem(int home, int away, bool national_flag);
    void SetTeamColor(const MatchTeamColors& colors);
    // A kick is known before it is seen: the board waits for the ball.
    void SetPK2dRequest(MTC_TEAM_SIDE team_side, bool is_success);
    bool IsPk2dRequesting() const { return mRequestedSide != MTC_TEAM_SIDE_INVALID; }
    void ExecPk2dBoardScore();         // now shows the kick that has been waiting
    void ChangePageIfBoardFull();      // begins a new page once the boards of both teams are full
    void AddRemainColumnWithCancel();  // marks the kicks of this page that nobody has to take any more
    int GetScore(MTC_TEAM_SIDE team_side) const;
    void SetOrientation(bool isWide) override;
    // For a match that is seen from above, whose goal would be hidden by a board at the top of an upright screen. Takes effect with
    // the next SetOrientation.
    bool m_is_below_pitch = false;
    void Dress() override;

protected:
    ELEMENT(Node, m_board);
    struct Column : Component, OwnLook {
        ELEMENT(Image, m_result);
        void Dress() override;
    };
    ELEMENT(MatchUITeamStrip[2], m_color);
    ELEMENT(Palvo::Scenes::Shared::Emblem[2], m_emblem);
    ELEMENT(Column[5], m_result_home);
    ELEMENT(Column[5], m_result_away);
    ELEMENT(Label[2], m_txt_total);
    ELEMENT(Label[5], m_round_num);

private:
    enum MATCH_UI_PK_RESULT { CANCEL, SUCCESS, FAILURE };
    void add(int team, MATCH_UI_PK_RESULT result);
    void draw();
    std::vector<MATCH_UI_PK_RESULT> m_hist[2];  // what each team has got in its columns, on all pages
    int m_board_index = 0;                      // the page that is shown
    MTC_TEAM_SIDE mRequestedSide = MTC_TEAM_SIDE_INVALID;
    bool mIsRequestedSuccess = false;
};
