#pragma once

#include "engine/Object.h"
#include "engine/String.h"

namespace Palvo::HttpRequest {
struct SSvPvPCSResultWatchInfo;
}

namespace Palvo::Scenes::HomeTop {

// The way to the matches against others, past what is to be seen first.
struct Versus {
    int pvpcs_view_event_id = 0;                           // the championship whose result is still to be told, as a story
    bool isDivisionDue = false;                            // whether the arena has yet to tell who went up and who went down
    Ref<HttpRequest::SSvPvPCSResultWatchInfo> mWatchInfo;  // a match that can be watched before its result is told
    String mTitle, mMessage;                               // the question whether the user wants to watch it

    // What counts as seen once the story of a result has been told.
    enum class Seen { ThisResult, AllResults };

    void Enter() const;
    void NextScene(Seen afterStory = Seen::AllResults) const;  // goes on without that question

private:
    void WatchMatch() const;  // before the result is told
};

}  // namespace Palvo::Scenes::HomeTop
