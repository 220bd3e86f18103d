#pragma once

#include "engine/Array.h"
#include "engine/Node.h"

namespace Palvo::HttpRequest {
struct SSvSkitLeagueAward;
struct SSvSkitLeagueEnd;
}  // namespace Palvo::HttpRequest

// Information over a skit's stage. None hides the panel; without a root there is nothing to show it on.
namespace Palvo::Base::Drama {

void PanelMissionReport(const Handle<Node>& root, const Ref<HttpRequest::SSvSkitLeagueEnd>& leagueEnd);
void PanelAward(const Handle<Node>& root, const Ref<HttpRequest::SSvSkitLeagueAward>& award);
void PanelBest11(const Handle<Node>& root, const Ref<HttpRequest::SSvSkitLeagueEnd>& leagueEnd);
void PanelMonthTopic(const Handle<Node>& root, const Array<String>& topics);

}  // namespace Palvo::Base::Drama
