// The ranking of an arena event, and what it pays.
#include "api/Event.h"
#include "model/open/Pvp.h"
#include "scenes/match/ArenaEventPanels.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::ArenaEventRankingInfo {
namespace {

using namespace HttpRequest::Event;

class Scene : public Screen<Builder, EventResultView> {
    void Load() override {
        AddJob(EventResultViewRequest::Create(mBuilder->event_id), [this](auto reply) { mReply = reply; });
    }
    void Show() override { mView->ShowResult(*mReply); }

    Ref<EventResultViewResponse> mReply;
};

SCREEN("Prefabs/Match/match_former_information_PvP_trovex", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::ArenaEventRankingInfo
