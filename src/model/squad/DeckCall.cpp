#include "model/squad/DeckCall.h"

#include "api/ByMode.h"

namespace Palvo {

using RORUR::Http::Request;

// For each Squad, how the paths of its calls begin.
static constexpr const char* kPrefixes[] = {"", "MatchSpNational", "PvPCSFinal", "EventNurture"};

static const wire::Table* callAt(const std::string& path) {
    for (auto* table = wire::kTables; *table; ++table)
        if ((*table)->call && (*table)->call->path == path) return *table;
    return nullptr;
}

Ref<Request> DeckCall(Scenes::OrganizationTop::DisplayMode mode, const Ref<Request>& call, int eventId) {
    std::string prefix = kPrefixes[int(RulesOf(mode).squad)];
    auto* ownCall = prefix.empty() ? nullptr : callAt(prefix + call->GetCall().path);
    Ref<Request> sent = call;

    if (ownCall) {
        sent = static_cast<Request*>(ownCall->make());
        copySameFields(*call, *sent);

        // The club's call has no event, so this field is still to be filled.
        auto* eventField = ownCall->find("event_id");
        if (eventField) *static_cast<int*>(eventField->in(*sent)) = eventId;
    } else if (!GameMode::isMainCareer()) {
        call->SendAsTwin();
    }

    RORUR::Http::Queue(sent);
    return sent;
}

bool HasOnePlan(Scenes::OrganizationTop::DisplayMode mode) {
    return !GameMode::isMainCareer() && RulesOf(mode).squad == Scenes::OrganizationTop::Squad::Club;
}

}  // namespace Palvo
