#include "framework/LinkInbox.h"

#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Loop.h"
#include "engine/Settings.h"
#include "engine/Window.h"
#include "framework/CustomScheme.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace RORUR::Common::NativePlugin {

static constexpr const char* kEnding = ".link";

// Opens the folder and closes it to other users, since whoever can write there can claim rewards in the player's name. Returns -1
// when that fails.
static int openPrivate(const std::string& folder) {
    files::makeFolder(folder);
    int opened = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    struct stat about;
    bool isOurs = opened >= 0 && fstat(opened, &about) == 0 && about.st_uid == geteuid();
    if (isOurs && fchmod(opened, S_IRWXU) == 0) return opened;

    if (opened >= 0) close(opened);
    logWarning("no links are taken from ", folder);
    return -1;
}

LinkInbox::LinkInbox() : mFolder(files::dataFolder() + "/links/") {
    mLock = openPrivate(mFolder);
    if (mLock < 0) return;

    // Another game that is still starting has no lock yet. Then the program that starts the game tells so by PALVO_OTHER_RUNS.
    mOtherRuns = !Settings::Get("other_runs").empty();
    if (mOtherRuns) return;
    bool isLocked = flock(mLock, LOCK_EX | LOCK_NB) == 0;
    mOtherRuns = !isLocked && errno == EWOULDBLOCK;
}

LinkInbox::~LinkInbox() {
    if (mLock >= 0) close(mLock);
}

bool LinkInbox::HandOver(const Array<String>& links) const {
    if (!mOtherRuns || links.empty()) return false;
    for (int i = 0; i < links.size(); ++i) {
        String name = Format::text("{0}-{1}-{2}{3}", Clock::wallMilliseconds(), getpid(), i, kEnding);
        if (!files::write(mFolder + name.c_str(), links[i])) return false;
    }
    return true;
}

void LinkInbox::Receive() const {
    // Of several games that run, the one with the lock takes the links. When it ends, another one gets the lock.
    if (mLock < 0 || flock(mLock, LOCK_EX | LOCK_NB) != 0) return;
    bool hasNew = false;
    for (auto& name : files::list(mFolder)) {
        std::string path = mFolder + name.c_str();
        auto link = name.endsWith(kEnding) ? files::read(path) : std::nullopt;
        if (!link || !files::remove(path)) continue;
        if (!link->empty()) CustomScheme::Open(*link);
        hasNew = true;
    }
    if (!hasNew) return;
    // The game looks at its links when it comes back to the front. If it is minimised, it is told so once its window is up.
    if (!engine::Window::isMinimised()) engine::Loop::pause(false);
    engine::Window::raise();
}

}  // namespace RORUR::Common::NativePlugin
