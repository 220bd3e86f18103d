#pragma once

#include "engine/ui.h"

class PlayStyleIcon;

namespace Palvo::HttpRequest::Old {
struct SSvPlayerOfferGacha;
}

// Small cells of lists and windows that several features show.

// A play style in the wear filter.
class WearPlayStyle : public Component {
public:
    ELEMENT(PlayStyleIcon, mIconPlaystyle, span(.25f));
    ELEMENT(Label, mPlaystyleText, span(.75f));
    void PlayStyleSet(int styleId, const String& styleText = "");  // writes "… style", or only "style" when there is no text
};

// A deck, and who wears a number in it.
class DeckData : public Component {
public:
    ELEMENT(Label, mDeckNumberText, span(.35f));
    ELEMENT(Label, mPlayerNameText, span(.65f));
    void SetTextData(int deckIdx, const String& playerName);  // decks count from 1
};

// A special negotiation, with a button to the players who are on offer there.
class SpNegoCell : public Component {
public:
    ELEMENT(RawImage, mBannerImg, banner);
    ELEMENT(Label, mTtlTxt);
    ELEMENT(Label, mPeriodTxt, note, span(.65f));
    ELEMENT(Button, mLineUpBtnPi, text("sp_nego_lineup_btn"), span(.35f));
    // Shows all but the banner, whose picture comes from whoever has the cell.
    void UpdateView(const Palvo::HttpRequest::Old::SSvPlayerOfferGacha& detail, const Callback<>& showLineUp = {});
};

// A skill and its level; dimmed and marked while it is locked.
class playstyle_list_item : public Component {
public:
    ELEMENT(Image, m_iconLock, icon("lock"), span(.1f), tall(44));
    ELEMENT(Label, m_txtSkill, span(.65f));
    ELEMENT(Label, m_txtLevel, span(.25f));
    void SetIconEnable(bool locked);
    void SetSkillText(const String& text, bool locked);
    void SetLevelText(const String& text, bool locked);
    void SetOnPress(const Callback<bool>& onPress);  // called with true when a finger comes down, with false when it goes up
};
