/*
 * Turns changes to the player's amounts into counts in the header. Each change is passed to
 * Header::Count as a callback, so the bar can note the old amounts before the change is made.
 * Resource infos take a detour: they are reserved in Context first and applied when the count
 * begins.
 */
#include "shell/Resource.h"

#include "api/EventNurture.h"
#include "api/Prize.h"
#include "api/Shop.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "shell/Header.h"
#include "shell/StepFlow.h"
#include "ui/Waits.h"

namespace Palvo::Util::Resource {

void ReadyResourceAnim(const Ref<HttpRequest::SSvResourceInfo>& info) { Context::ReserveResourceInfo(info); }

void PlayResourceAnim(const Callback<>& done) {
    Header::instance().Count([] { Context::ApplyResourceInfo(); }, done);
}

void PlayResourceAnim(const Ref<HttpRequest::SSvResourceInfo>& info, const Callback<>& done) {
    ReadyResourceAnim(info);
    PlayResourceAnim(done);
}

// Without info it ends at once and blocks nothing; otherwise the blocker lives until the count
// reports that it is done.
Routine CountMoney(Ref<HttpRequest::SSvResourceInfo> info) {
    if (!info) co_return;
    StepFlow::Blocker blocker;
    co_await DaskExtensions::Answered([&](const Callback<>& done) { PlayResourceAnim(info, done); });
}

void AddCoinAnim(int coin) {
    if (!Context::GetResourceInfo()) return;
    Header::instance().Count(unbound([coin] { Context::GetResourceInfo()->coin += coin; }), {});
}

void PlayPointAnim(int point, const Callback<>& done) {
    auto& event = Context2::GetStarChallengeHeaderInfo();
    // With no star challenge there is nothing to count, but `done` is still called so that a
    // waiting caller goes on.
    if (!event) return done();
    // `point` is the new total, not an addition: 300 held and 500 passed gives 500, whereas
    // AddCoinAnim would add.
    Header::instance().Count(unbound([point] { Context2::GetStarChallengeHeaderInfo()->nurture_pt = point; }), done);
}

void PlayCPAnim(const Ref<HttpRequest::Shop::SSvShopCpPossession>& possession) {
    Header::instance().Count(unbound([possession] { Context::SetCPInfo(possession); }), {});
}

}  // namespace Palvo::Util::Resource
