#pragma once

#include "engine/Component.h"
#include "engine/Sound.h"

namespace Palvo {

// The sounds of the system's cue sheet "se_sys". The cue of each is its value and 1.
enum class se_sys : int {
    SE_SYSTEM_TAP,
    SE_SYSTEM_CANCEL,
    SE_SYSTEM_OK,
    SE_SYSTEM_ERROR,
    SE_SYSTEM_RISE,
    SE_SYSTEM_MAX,
    SE_SYSTEM_SLIDE,
    SE_SYSTEM_DIALOG,
    SE_SYSTEM_RECOVERY,
    SE_SYSTEM_COIN_DECREASE,
    SE_SYSTEM_COIN_DECISION,
    SE_SYSTEM_SCHEDULE_PROGRESS,
    SE_SYSTEM_ITEM_GET,
    SE_SYSTEM_LEVEL_UP,
    SE_SYSTEM_ITEM_GET2,
    SE_SYSTEM_UNLOCK,
    SE_SYSTEM_VICTORY,
    SE_SYSTEM_START
};

namespace Sound {

// How screens play a sound. Gives the channel; -1 when nothing plays.
class PalvoSound {
public:
    static int Play(const String& cueSheetName, int id, int channel = -1);
    static int Play(const String& cueSheetName, const String& name, int channel = -1);
    static int PlaySe(se_sys type) { return PlaySe(int(type) + 1); }
    static int PlaySe(int id) { return Play("se_sys", id); }
    static SoundSource::Status GetStat(int channel);

    static String LastPlayed();             // "se_sys 3", whether it was heard or not
    static bool HasPlayedNow();             // in this frame
    static inline bool mIsSoundLog = true;  // says when the tap sound comes twice at once
};

}  // namespace Sound

namespace Base::SE {

// What a control is heard by when it is pressed, unless what it does has made a sound already.
class ClickSE : public Component {
public:
    se_sys m_SeType = se_sys::SE_SYSTEM_TAP;
    bool mIsPlayLongPressSe = false;
    se_sys mLongPressType = se_sys::SE_SYSTEM_OK;

    void PlayClickSE();
    void OnStart() override;
    void OnPointerClick(PointerEvent& event) override;
    void CopyFrom(const Component& other) override;
};

}  // namespace Base::SE
}  // namespace Palvo
