#pragma once

#include <stdexcept>
#include <string>

namespace sandbox {

struct FolderInUse : std::runtime_error {
    using runtime_error::runtime_error;
};

// Keeps other servers out of a folder, so that they don't overwrite each other's accounts. The system lifts the lock when the
// process ends, however it ends.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder);  // throws with the reason
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

private:
    int mFile, mHidden;  // both are locked, and open as long as this lives
};

}  // namespace sandbox
