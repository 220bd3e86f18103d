#pragma once

#include "api/Common.h"

// What the home screen is told. Its four calls, by mode and tutorial, answer with one class: what a call doesn't bring
// reads as none, 0 or "".
namespace Palvo::Scenes::HomeTop {

using HomeResponseBase = HttpRequest::Common::HomeResponse;

Ref<RORUR::Http::Request> CreateHomeRequest();  // the one of four home calls that is due
Ref<HomeResponseBase> ToHome(const Ref<RORUR::Http::Response>& reply);

// The guide that the home screen plays now, or none. Guides to the shop and to the auto-progress are played elsewhere.
Ref<HttpRequest::SSvGameGuide> GetGameGuide(const HomeResponseBase& home);

// Titles that the user has been awarded, and hasn't been told of yet.
inline Array<Ref<HttpRequest::SSvUserTitle>> m_UserTitleList;

}  // namespace Palvo::Scenes::HomeTop
