#include "shell/Resource.h"

#include "api/Prize.h"
#include "api/Shop.h"
#include "model/Context.h"
#include "shell/Header.h"

namespace Palvo::Util::Resource {

void ReadyResourceAnim(const Ref<HttpRequest::SSvResourceInfo>& info) { Context::ReserveResourceInfo(info); }

void PlayResourceAnim(const Callback<>& done) {
    Header::instance().Count([] { Context::ApplyResourceInfo(); }, done);
}

void PlayResourceAnim(const Ref<HttpRequest::SSvResourceInfo>& info, const Callback<>& done) {
    ReadyResourceAnim(info);
    PlayResourceAnim(done);
}

void PlayCPAnim(const Ref<HttpRequest::Shop::SSvShopCpPossession>& possession) {
    Header::instance().Count(unbound([possession] { Context::SetCPInfo(possession); }), {});
}

}  // namespace Palvo::Util::Resource
