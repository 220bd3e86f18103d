#include "sandbox/server/host/FolderLock.h"

#include "engine/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <system_error>

namespace sandbox {

FolderLock::FolderLock(const std::string& folder) {
    files::makeFolder(folder);
    mFile = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (mFile < 0) mFile = open((folder + "/lock").c_str(), O_RDONLY | O_CLOEXEC);  // it can be locked all the same
    if (mFile < 0) throw std::system_error(errno, std::generic_category(), "cannot write to " + folder);
    mHidden = open((folder + "/.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);

    int error = flock(mFile, LOCK_EX | LOCK_NB) == 0 ? 0 : errno;
    // If the file has been removed while a server runs, the hidden one is still locked. The folder wouldn't do in its place: where
    // other users can open it, they could lock it, too.
    bool isHiddenTaken = !error && flock(mHidden, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    if (isHiddenTaken) error = EWOULDBLOCK;
    if (!error) return;

    close(mFile);
    close(mHidden);
    if (error == EWOULDBLOCK) throw FolderInUse("the game is already running with the data in " + folder);
    throw std::system_error(error, std::generic_category(), "cannot lock " + folder);
}

FolderLock::~FolderLock() {
    close(mFile);
    close(mHidden);
}

}  // namespace sandbox
