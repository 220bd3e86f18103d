#pragma once

#include "engine/Callback.h"
#include "engine/String.h"

namespace Palvo::HttpRequest {
struct SSvBanner;
struct SSvSkitInfo;
}  // namespace Palvo::HttpRequest
namespace Palvo::Open {
class Builder;
}

// Where the server would lead the user: missions, notices, the secretary and skits name a type and what belongs to it.
namespace Palvo::Scenes::Shared::DestinationUtil {

struct Destination {
    int type = 0;                        // DESTINATION_TYPE_…
    int64_t value = 0;                   // an id that the type needs: of an event, of a player …
    int64_t value2 = 0;                  // 1 for an extended championship
    String url;                          // the address of a page on the web
    Ref<HttpRequest::SSvSkitInfo> skit;  // a story that is told on the way
    bool noReturn = false;               // the user can't come back; many types say themselves whether he can
    bool isDivisionUpdate = false;       // the arena has promoted or relegated the user
};

String GetLabel(int type);  // the words of a button that leads there; "" when the type has none of its own
Callback<> GetNextScene(const Destination& destination);  // none while the place is locked

// A button that leads where a mission is played, always with words on it.
struct DestData {
    String label;
    Callback<> action;  // none while the place is locked
};
DestData GetDestData(int type, int64_t value = 0);

// Opens a screen, after telling the story that leads to it, if there is one. Going back leads past the story.
void OpenAfter(const Ref<HttpRequest::SSvSkitInfo>& story, const Ref<Open::Builder>& next, bool noReturn = false);

// What a tap on a banner does.
void ExecActType(const HttpRequest::SSvBanner& banner);

}  // namespace Palvo::Scenes::Shared::DestinationUtil
