/*
 * Writes the values that callers hand over straight into the labels, icons and buttons of small
 * cells, which keep no state of their own.
 */
#include "widgets/Cells.h"

#include "api/Old.h"
#include "ui/EventListener.h"
#include "widgets/Icons.h"

WIDGET(WearPlayStyle)
WIDGET(DeckData)
WIDGET(SpNegoCell)
WIDGET(playstyle_list_item)

void WearPlayStyle::PlayStyleSet(int styleId, const String& styleText) {
    mPlaystyleText->SetText(styleText + T("sort_acce_style_text"));
    // No level belongs here: 0 goes in, and the level is then switched off.
    constexpr int kNoLevel = 0;
    mIconPlaystyle->UpdateContents(styleId, kNoLevel);
    mIconPlaystyle->SetLevelActive(false);
}

void DeckData::SetTextData(int deckIdx, const String& playerName) {
    // `deckIdx` goes into the text unchanged, so a caller that counts from 0 must add 1.
    mDeckNumberText->SetText(T("uniform_number_edit_select_deck_number", deckIdx));
    mPlayerNameText->SetText(playerName);
}

void SpNegoCell::UpdateView(const Palvo::HttpRequest::Old::SSvPlayerOfferGacha& detail, const Callback<>& showLineUp) {
    mTtlTxt->SetText(detail.name);
    mPeriodTxt->SetText(detail.term_msg);
    // Replaces the earlier action, so a cell used again doesn't keep the former one.
    mLineUpBtnPi->onClick = showLineUp;
}

static void write(Label& label, const String& text, bool locked) {
    constexpr float kLockedAlpha = 76 / 255.f;
    label.SetText(text);
    // 76 / 255 is about 0.3. The 1 is written too, so that a cell used again for an unlocked skill
    // isn't left dim.
    label.SetTint({1, 1, 1, locked ? kLockedAlpha : 1});
}

void playstyle_list_item::SetIconEnable(bool locked) { m_iconLock->SetActive(locked); }
void playstyle_list_item::SetSkillText(const String& text, bool locked) { write(*m_txtSkill, text, locked); }
void playstyle_list_item::SetLevelText(const String& text, bool locked) { write(*m_txtLevel, text, locked); }

void playstyle_list_item::SetOnPress(const Callback<bool>& onPress) {
    m_txtSkill->SetCatchesRays(true);  // so that a finger on the words is felt
    EventListener::Get(node()).mOnPress = onPress;
}
