#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"

class Label;

// A text that shows for as long as its animation lasts, and then hides itself.
class MatchPopupText : public Component {
public:
    Handle<Label> m_txt_info;
    float m_anim_length = 0;  // seconds

    void SetMessage(const String& text, const Callback<>& on_finish);  // ends the message before
    bool IsAnimPlaying() const { return mTime < m_anim_length; }
    void OnFrame() override;

private:
    void finish();

    Callback<> m_on_finish;
    float mTime = 0;
};
