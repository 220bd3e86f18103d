#pragma once

#include "api/Common.h"

// What the home screen is told. Its four calls, by mode and tutorial, answer with one class: what a call doesn't bring
// reads as none, 0 or "".
namespace Palvo::Scenes::HomeTop {

using HomeResponseBase = HttpRequest::Common::HomeResponse;

Ref<RORUR::Http::Request> CreateHomeRequest();  // the one of four home calls that is due
Ref<HomeResponseBase> ToHome(const Ref<RORUR::Http::Response>& reply);

// The one to be told now, if any; those of the shop and of the auto-progress are told elsewhere.
Ref<HttpRequest::SSvGameGuide> GetGameGuide(const HomeResponseBase& home);

// Awarded since the player was last told of it.
inline Array<Ref<HttpRequest::SSvUserTitle>> m_UserTitleList;

}  // namespace Palvo::Scenes::HomeTop
