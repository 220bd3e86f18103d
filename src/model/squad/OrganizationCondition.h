#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerCondition;
struct SSvPlayerDetail;
}  // namespace Palvo::HttpRequest

// The form that players are in, of the team that was loaded last.
namespace Palvo::OrganizationCondition {

using Conditions = Array<Ref<HttpRequest::SSvPlayerCondition>>;

void Set(const Conditions& conditions);     // takes the conditions of another team
void Update(const Conditions& conditions);  // changes those of some of its players
void Destroy();
Ref<HttpRequest::SSvPlayerCondition> GetConditionData(int64_t uid);

// How well two players go together; GetCombinationGrade tells what that is worth.
float GetConbinationScore(const Ref<HttpRequest::SSvPlayerDetail>& one, const Ref<HttpRequest::SSvPlayerDetail>& other);

}  // namespace Palvo::OrganizationCondition
