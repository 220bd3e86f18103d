/*
 * Turns a facial motion into the name of its animation and loads that from the package of match
 * faces.
 */
#include "chara3d/FacialMotion.h"

#include "engine/Format.h"
#include "engine/space/Motion.h"
#include "framework/ab/Manager.h"

namespace Palvo {

Ref<engine::Motion> FacialMotion(FACIAL_MOTION motion) {
    // In the order of FACIAL_MOTION. The special ones, which come after them, are numbered.
    constexpr const char* kNames[] = {"default", "idol_loop", "joy_loop", "sad_loop", "angry_loop", "pain_loop", "talk_loop"};
    auto index = int(motion);
    // Values outside the enum's range stop here, before they can become an index or a name.
    if (index < 0 || motion >= FACIAL_MOTION::NUM) return nullptr;

    // Index 6 gives "talk_loop"; SPECIAL_1 gives "special_1", as the numbers start at 1.
    String name = index < int(std::size(kNames)) ? String(kNames[index])
                                                 : Format::text("special_{0}", index - int(FACIAL_MOTION::SPECIAL_1) + 1);
    return RORUR::Ab::Manager::LoadAsset<engine::Motion>(
        RORUR::Ab::Manager::GetData(MATCH_FACIAL_MOTION_PACKAGE), Format::text("anm_ch_match_{0}.anim", name));
}

}  // namespace Palvo
