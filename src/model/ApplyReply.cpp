/*
 * Copies what a reply shares with SSvGameChanges into a local record, then passes badges and
 * uniform on in any case, but the resource only if there is one, in the way that `money` picks.
 */
#include "model/ApplyReply.h"

#include "api/Views.h"
#include "engine/Callback.h"
#include "model/Context.h"
#include "model/Context2.h"

namespace Palvo::Util::Resource {
void PlayResourceAnim(const Ref<HttpRequest::SSvResourceInfo>& info, const Callback<>& done);  // upstairs, with the header
}

namespace Palvo {

void ApplyReply(const wire::Record& reply, Money money) {
    HttpRequest::SSvGameChanges common;
    copySameFields(reply, common);
    Context::SetBadgeInfo(common.menu_badge_list);
    Context::SetBadgeInfo(common.menu_image_badge_list);
    Context2::SetClubUniform(common.uniform);
    if (!common.resource) return;
    // Money::Kept matches none of these.
    if (money == Money::AtOnce) Context::SetResourceInfo(common.resource);
    if (money == Money::Later) Context::ReserveResourceInfo(common.resource);
    if (money == Money::CountedUp) Util::Resource::PlayResourceAnim(common.resource, {});
}

}  // namespace Palvo
