#pragma once

#include "match/hud/TeamStrip.h"

namespace Palvo::Scenes::Shared {
class Emblem;
}

// Both teams side by side, in their colours, and the score between them. A panel fills only those parts that it wants to show.
class MatchUIScore : public Component, public OwnLook {
public:
    void SetTeamColor(const MatchTeamColors& colors);
    void SetEmblem(int home, int away, bool national_flag);
    void SetTeamName(const String& home, const String& away);
    void SetTeamRanking(int home, int away);  // 0 for a team without a rank
    void SetScore(int home, int away);
    void SetPkScore(int home, int away);
    void SetVersus();  // while there is no score yet
    void Dress() override;

protected:
    void putScore(float size, float pkSize);  // `pkSize`: for the score of a shoot-out, which stands below

    ELEMENT(MatchUITeamStrip[2], m_color);  // home, away
    ELEMENT(Palvo::Scenes::Shared::Emblem[2], m_emblem);
    ELEMENT(Label[2], m_txt_name);
    ELEMENT(Label[2], m_txt_rank);
    ELEMENT(Label, m_txt_score);
    ELEMENT(Label, m_txt_pk_score);
};

// The score for a panel of its own: the names stand below large emblems.
class MatchUILargeScore : public MatchUIScore {
public:
    void Dress() override;

private:
    void putTeam(int team);
};
