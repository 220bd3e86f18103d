#pragma once

namespace Palvo {

// The sounds of the system's cue sheet "se_sys", in the order of its cues. These count from 1.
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

}  // namespace Palvo
