#pragma once

#include "engine/Array.h"
#include "engine/Node.h"

namespace Palvo::HttpRequest {
struct SSvSkitLeagueAward;
struct SSvSkitLeagueEnd;
}  // namespace Palvo::HttpRequest

// Panels with information over the stage of a skit. Without something to show, the panel is hidden.
namespace Palvo::Base::Drama {

void PanelMissionReport(const Handle<Node>& root, const Ref<HttpRequest::SSvSkitLeagueEnd>& leagueEnd);
void PanelAward(const Handle<Node>& root, const Ref<HttpRequest::SSvSkitLeagueAward>& award);
void PanelBest11(const Handle<Node>& root, const Ref<HttpRequest::SSvSkitLeagueEnd>& leagueEnd);
void PanelMonthTopic(const Handle<Node>& root, const Array<String>& topics);

}  // namespace Palvo::Base::Drama
