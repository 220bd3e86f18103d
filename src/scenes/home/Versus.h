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
    bool isDivisionDue = false;                            // the arena has still to tell who went up and down
    Ref<HttpRequest::SSvPvPCSResultWatchInfo> mWatchInfo;  // a match that may be watched before its result is told
    String mTitle, mMessage;                               // of the question whether he wants to watch it

    void Enter() const;
    void NextScene(int openAllResult = 1) const;  // goes on without that question

private:
    void SkipResult() const;
};

}  // namespace Palvo::Scenes::HomeTop
