/*
 * Shows one text at a time, adding up frame time until its length is reached.
 */
#include "match/effects/MatchPopupText.h"

#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/ui/Label.h"

void MatchPopupText::SetMessage(const String& text, const Callback<>& on_finish) {
    if (node().active()) finish();
    m_on_finish = on_finish;
    mTime = 0;
    if (m_txt_info) m_txt_info->SetText(text);
    SetActive(true);
}

void MatchPopupText::OnFrame() {
    mTime += Clock::deltaTime();
    if (!IsAnimPlaying()) finish();
}

void MatchPopupText::finish() {
    SetActive(false);
    // Emptied before the call, so that a callback which sets the next message doesn't lose the new
    // one.
    std::exchange(m_on_finish, {})();
}
