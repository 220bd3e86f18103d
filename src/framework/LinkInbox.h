#pragma once

#include "engine/Array.h"
#include "engine/String.h"

namespace RORUR::Common::NativePlugin {

// Brings links from a second start of the program to the game that runs already, as files in the data folder. An empty file
// only calls that game to the front.
class LinkInbox {
public:
    LinkInbox();
    LinkInbox(const LinkInbox&) = delete;
    ~LinkInbox();

    bool HandOver(const Array<String>& links) const;  // false when no other game runs, or it could not be told
    void Receive() const;  // for the game that runs: takes the links over, and brings it to the front if there are any

private:
    std::string mFolder;
    int mLock = -1;
    bool mOtherRuns = false;
};

}  // namespace RORUR::Common::NativePlugin
