#pragma once

#include "api/Request.h"
#include "model/squad/DisplayModes.h"

namespace Palvo {

// Queues a call about the decks of this mode, and returns it. `call` is the one for the club's decks. If the mode's squad has a
// call of its own for the same thing, that one is sent instead, with the fields that both have. `eventId` is for those calls of
// the championship that ask for it.
Ref<RORUR::Http::Request> DeckCall(
    Scenes::OrganizationTop::DisplayMode mode, const Ref<RORUR::Http::Request>& call, int eventId = 0);

//   AddIndependentJob(DeckCall<TeamRollSetRequest>(mModel->mDisplayMode, {.deck_idx = deck, .r_ids = roles}),
//       [this](auto reply) { mModel->SetResponse(reply); });
// A call of fewer than three fields has no names for them: `DeckCall(mode, New<TeamTacticsSetRequest>(deck, id))`.
template <class R>
Ref<RORUR::Http::Request> DeckCall(Scenes::OrganizationTop::DisplayMode mode, const typename R::Fields& fields, int eventId = 0) {
    return DeckCall(mode, New<R>(fields), eventId);
}

// The second career's calls for the club's decks name no plan A or B, so only the one in use counts there.
bool HasOnePlan(Scenes::OrganizationTop::DisplayMode mode);

}  // namespace Palvo
