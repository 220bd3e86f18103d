/*
 * Shows one player as a row of labels and marks, with a coloured gauge for his stamina. SetInfo
 * comes first: it fills the row, hides the gauge and clears the nickname. ShowCondition,
 * SetSecondName and SetMarks then change parts of the row, and a later SetInfo would undo their
 * cards, gauge and nickname.
 */
#include "match/hud/PlayerInfo.h"

#include "api/MasterPlayer.h"
#include "engine/Format.h"
#include "engine/ui/Kit.h"
#include "matchcore/TeamData.h"
#include "model/ext/Lookups.h"
#include "widgets/IconPos.h"

WIDGET(MatchUIPlayerInfo)
WIDGET(MatchUIStaminaGauge)

using namespace engine::kit;

void MatchUIStaminaGauge::SetInfo(int hp, int max_hp) {
    // Both are cast before the division, since whole numbers would give 0 for anything below the
    // maximum. A maximum below 1 never gets as far as dividing.
    float share = max_hp < 1 ? 1 : float(hp) / float(max_hp);
    m_gauge_hp->SetFillAmount(share);

    constexpr Color kRed = {.996f, .016f, .447f};
    constexpr Color kYellow = {.996f, .933f, .004f};
    constexpr Color kGreen = {0, .992f, .631f};
    // Each limit belongs to the better colour: 29 of 100 is red, 30 is yellow, 69 is yellow and 70
    // is green.
    m_gauge_hp->SetColor(share < .3f ? kRed : share < .7f ? kYellow : kGreen);
}

void MatchUIPlayerInfo::SetInfo(const PLAYER_DATA* player, int posi_detail) {
    SetActive(player);
    if (!player) return;
    m_posi->SetPosDetail(posi_detail);
    m_posi->SetActive(!m_posi->text().empty());
    // 0 is printed like any other number; a negative one means none and gives a dash.
    bool hasNumber = player->uni_num >= 0;
    m_txt_unf_num->SetText(hasNumber ? String(Format::number(int64_t(player->uni_num))) : String("-"));
    m_txt_name->SetText(player->name);
    SetMarks({player->card_yellow, player->card_red, player->IsInjury()});
    m_gauge_hp->SetActive(false);
    SetSecondName(0);
}

void MatchUIPlayerInfo::ShowCondition(const PLAYER_DATA& player) {
    // Overrides SetMarks, which hides the yellow card beside a red one. One yellow lights the
    // first mark, two light both; the red mark stays as SetInfo left it.
    for (int i : {0, 1}) m_card_mark_yellow[i]->SetActive(player.card_yellow > i);
    m_gauge_hp->SetActive(true);
    m_gauge_hp->SetInfo(player.hp_current, player.hp_max);
    // Alpha is set in both cases, so a dim row turns bright again for a player who can go on.
    // Cards, injury mark and nickname aren't dimmed.
    for (Node* part : {m_posi.node(), m_txt_unf_num.node(), m_txt_name.node(), m_gauge_hp.node()})
        part->GetOrAddComponent<GroupAlpha>()->SetAlpha(player.IsEnable() ? 1 : .25f);
}

void MatchUIPlayerInfo::SetSecondName(int synonym_id) {
    // An id for which no nickname is found ends as empty text, just like 0.
    auto nickname = synonym_id ? Palvo::HttpRequest::GetNickname(synonym_id) : nullptr;
    m_txt_second_name->SetText(nickname ? nickname->name : String(""));
}

void MatchUIPlayerInfo::SetMarks(const Marks& marks) {
    m_injury_mark->SetActive(marks.is_injury);
    m_card_mark_red->SetActive(marks.card_red > 0);
    m_card_mark_yellow[0]->SetActive(marks.card_yellow > 0 && marks.card_red <= 0);
    m_card_mark_yellow[1]->SetActive(false);
}

// ---- Looks

void MatchUIStaminaGauge::Dress() {
    plate(node(), {1, 1, 1, .22f}, 4);
    room(node(), {.width = 48, .height = 8});
    m_gauge_hp.node()->Fill();
    plate(*m_gauge_hp.node(), kGoodOnDark, 4);
}

void MatchUIPlayerInfo::Dress() {
    row(node(), {}, 8, kLeft);
    room(node(), {.height = 36, .growX = 1});

    say(m_posi, 17);
    sized(m_posi, 46, 24);
    say(m_txt_unf_num, 22, kSoft, kRight);
    sized(m_txt_unf_num, 28, 32);
    TextStyle name = text(21, kWhite, kLeft, kBold);
    name.fitWidth = true;
    m_txt_name->SetStyle(name);
    room(*m_txt_name.node(), {.height = 34, .minWidth = 60, .minHeight = 34, .growX = 1});
    say(m_txt_second_name, 20, kGold, kLeft, kRegular);

    plate(*m_injury_mark.node(), kNothing);
    sized(m_injury_mark, 24, 24);
    m_injury_mark->SetShape({.icon = "medkit", .iconShare = 1, .iconColor = kBadOnDark});

    for (auto* card : {m_card_mark_yellow[0].node(), m_card_mark_yellow[1].node(), m_card_mark_red.node()})
        room(plate(*card, kGold, 3), {.width = 15, .height = 22});
    // Has to follow the loop, which paints all three cards gold.
    m_card_mark_red->SetColor(kBadOnDark);
}
