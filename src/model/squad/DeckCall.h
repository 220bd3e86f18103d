#pragma once

#include "api/Request.h"
#include "model/squad/DisplayModes.h"

namespace Palvo {

// Queues a call of the club's decks as that of the mode's squad, or of the second career, without the fields that this one
// lacks. It stays the club's where the squad has no such call. `eventId` is for the championship's calls that ask for it.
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
