#pragma once

#include "engine/Object.h"
#include "engine/String.h"

namespace Palvo::HttpRequest {
struct SSvPvPCSResultWatchInfo;
}

namespace Palvo::Scenes::HomeTop {

// The way to the matches against others, past what is to be seen first.
struct Versus {
    int pvpcs_view_event_id = 0;                           // of the championship: its result is told as a story
    bool isDivisionDue = false;                            // of the arena: who went up and down
    Ref<HttpRequest::SSvPvPCSResultWatchInfo> mWatchInfo;  // a match that may be watched before its result is told
    String mTitle, mMessage;                               // of that question

    void Enter() const;
    void NextScene(int openAllResult = 1) const;  // without the question

private:
    void SkipResult() const;
};

}  // namespace Palvo::Scenes::HomeTop
