#pragma once

#include "match/hud/Behaviour.h"

struct PLAYER_DATA;

namespace Palvo::Scenes::Shared {
class IconPos;
}

// A gauge of the stamina that is left: green, yellow or red.
class MatchUIStaminaGauge : public Component, public OwnLook {
public:
    void SetInfo(int hp, int max_hp);  // full when the maximum is 0
    void Dress() override;

protected:
    ELEMENT(Image, m_gauge_hp);
};

// A player in one line: position, number and name, and what has happened to him.
class MatchUIPlayerInfo : public Component, public OwnLook {
public:
    void SetInfo(const PLAYER_DATA* player, int posi_detail);  // no player hides the line
    // For a list of the whole team: also shows his stamina and each of his cards. He is dim when he can't play on.
    void ShowCondition(const PLAYER_DATA& player);
    void SetSecondName(int synonym_id);  // his nickname; 0 for none
    struct Marks {
        int card_yellow = 0, card_red = 0;
        bool is_injury = false;
    };
    void SetMarks(const Marks& marks);  // shows one card: the red one, if he has it
    void Dress() override;

protected:
    ELEMENT(Palvo::Scenes::Shared::IconPos, m_posi);
    ELEMENT(Label, m_txt_unf_num);
    ELEMENT(Label, m_txt_name);
    ELEMENT(Label, m_txt_second_name);
    ELEMENT(Image, m_injury_mark);
    ELEMENT(Image[2], m_card_mark_yellow);
    ELEMENT(Image, m_card_mark_red);
    ELEMENT(MatchUIStaminaGauge, m_gauge_hp);
};
