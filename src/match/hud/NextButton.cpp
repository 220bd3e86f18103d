#include "match/hud/NextButton.h"

#include "engine/Window.h"
#include "engine/ui/Kit.h"

WIDGET(MatchUINextButton)

using namespace engine::kit;

void MatchUINextButton::Show(Words words, const Callback<>& onPress, float seconds) {
    SetActive(true);
    mOnPress = onPress;
    m_btn->onClick = bind(this, &MatchUINextButton::Press);

    constexpr const char* kWords[] = {"match_common_ui_versus_panel_btn_skip", "match_common_ui_player_entry_btn_skip",
        "match_common_ui_formation_info_panel_btn_skip", "match_common_ui_interval_panel_btn_resume"};

    // The button says this while no seconds are counted, and the next text while they are.
    m_timer->DefaultText = T(kWords[words]);
    m_timer->TimeTextReplace =
        words == Continue ? T("match_common_ui_interval_panel_txt_auto_skip") : m_timer->DefaultText + " ([time])";
    m_timer->ResetTimeCounter();
    if (seconds > 0) CountDown(seconds);
}

void MatchUINextButton::CountDown(float seconds) {
    m_timer->SetRemainTime(seconds, bind(this, [this, seconds] {
        // While the game is minimised, nothing begins that would go by unseen.
        if (engine::Window::isMinimised()) CountDown(seconds);
        else Press();
    }));
}

void MatchUINextButton::Hide() {
    mOnPress = {};
    m_timer->ResetTimeCounter();
    SetActive(false);
}

void MatchUINextButton::Press() {
    Callback<> onPress = mOnPress;  // a copy, since Hide() forgets it
    Hide();
    onPress();
}

// ---- Looks

void MatchUINextButton::Dress() {
    row(node());
    put(node(), m_btn);
    sized(m_btn, 320, 76);
    plate(*m_btn.node(), kGold, 38).GetComponent<Image>()->SetCatchesRays(true);  // other plates let a tap through

    // The timer's label, which counts the seconds, takes the place of the button's own.
    m_btn.node()->GetComponentInChildren<Label>(Node::kWithInactive)->SetActive(false);
    m_timer.node()->SetParent(m_btn.node());
    m_timer.node()->Fill(8);
    m_timer.node()->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    say(m_timer, 28, kNight);
}
