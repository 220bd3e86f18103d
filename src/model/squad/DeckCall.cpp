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
    Ref<Request> sent = call;
    if (auto* table = prefix.empty() ? nullptr : callAt(prefix + call->GetCall().path)) {
        sent = static_cast<Request*>(table->make());
        copySameFields(*call, *sent);
        if (auto* event = table->find("event_id")) *static_cast<int*>(event->in(*sent)) = eventId;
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
