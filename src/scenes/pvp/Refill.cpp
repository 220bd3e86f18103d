/*
 * Sells a refill of battle points in two steps. RecoverBp() asks first, naming the price and how
 * many refills are left, and only OK leads on to refill(). That checks the limit, then the coins,
 * and sends the request if both allow it; otherwise refuse() ends the attempt. The answer is
 * written into the caller's own arena object before the callback runs, so the callback finds the
 * new numbers there.
 */
#include "scenes/pvp/Refill.h"

#include "api/Club.h"
#include "api/Prize.h"
#include "api/PvPArena.h"
#include "model/Context.h"
#include "model/open/Dialog.h"
#include "shell/Resource.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Base.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::MatchPvP {

using namespace HttpRequest::PvPArena;

// Tells the user why there is no refill. A run that plays by itself ends instead: it lacks battle points.
static void refuse(const char* why) {
    using namespace AutoScheduling;
    if (GetAutoStatus() != AutoStatus::DISABLE) OnTerminateRequest(REASON::LACT_BP_ARENA);
    else Palvo::Scene::Base::QuickDialog(T(why));
}

static void refill(Palvo::Scene::Base& scene, const Ref<SSvPvPArenaInfo>& arena, const Callback<>& refilled) {
    // With a limit of 3, a count of 2 still passes and a count of 3 is refused.
    if (arena->en_recovery_num >= arena->en_recovery_limit_num) return refuse("en_dialog_maximum_recovery");
    if (Context::GetResourceInfo()->coin < arena->need_recovery_coin) return refuse("en_dialog_deficient_coin");
    scene.AddIndependentJob(PvPArenaRecoverEnRequest::Create(),
        [arena, refilled](auto reply) {
            Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_RECOVERY);
            Util::Resource::PlayResourceAnim(reply->resource);
            // Changes the shared object in place, so whoever holds the same Ref sees the new count
            // and price.
            copySameFields(*reply, *arena);
            refilled();
        },
        {.stays = true});
}

void RecoverBp(Palvo::Scene::Base& scene, const Ref<SSvPvPArenaInfo>& arena, const Callback<>& refilled) {
    // Both numbers serve the dialog; refill() reads `arena` afresh after the answer.
    int price = arena->need_recovery_coin;
    int left = arena->en_recovery_limit_num - arena->en_recovery_num;
    Dialog::Closed answered = bind(&scene, [&scene, arena, refilled](Dialog::Index button) {
        if (button == Dialog::Index::Ok) refill(scene, arena, refilled);
    });
    Dialog::ArgumentType7(T("en_dialog_ask_recovery_bp", price, left), {.required = price, .turnRed = true}, answered)
        ->AddScene();
}

}  // namespace Palvo::Scenes::MatchPvP
