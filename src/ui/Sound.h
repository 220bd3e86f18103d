#pragma once

#include "engine/Component.h"
#include "engine/Sound.h"
#include "framework/sound/se_sys.h"

namespace Palvo {

namespace Sound {

// How screens play a sound: on the channel that they name, or on the first free one for -1. Play() returns the channel; -1 when
// nothing plays.
class PalvoSound {
public:
    static int Play(const String& cueSheetName, int id, int channel = -1);
    static int Play(const String& cueSheetName, const String& name, int channel = -1);
    static int PlaySe(se_sys type) { return PlaySe(int(type) + 1); }  // the sheet counts its cues from 1
    static int PlaySe(int id) { return Play("se_sys", id); }  // for a cue number that comes as data; use the names otherwise
    static SoundSource::Status GetStat(int channel);

    static String LastPlayed();             // as "se_sys 3", whether it was heard or not
    static bool HasPlayedNow();             // whether a sound has begun in this frame
    static inline bool mIsSoundLog = true;  // whether the log tells when the sound of a tap comes twice at once
};

}  // namespace Sound

namespace Base::SE {

// The sound of a tap on a control. It is left out if the tap has already caused another sound.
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
