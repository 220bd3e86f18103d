#pragma once

#include "evaluation/Player.h"

namespace Palvo::HttpRequest {
struct SSvHeadcoach;
struct SSvTeamDeckData;
}  // namespace Palvo::HttpRequest

// A manager as an assistant: he raises what his combo raises, for the players who would fit its places. These are his pupils.
namespace sandbox {

class Master;

void checkAssistant(const Master& master, int managerId, int assistantId);  // refuses one who doesn't suit this manager
// How much he adds at his level, and for which places the squad has a pupil.
void describeAssistant(
    Palvo::HttpRequest::SSvHeadcoach& coach, const Master& master, const Array<Ref<Palvo::HttpRequest::SSvPlayerDetail>>& squad);
Palvo::HttpRequest::AcBuffs assistantBuffs(
    const Palvo::HttpRequest::SSvTeamDeckData& deck, const Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);

}  // namespace sandbox
