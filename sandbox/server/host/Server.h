#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace sandbox {

class World;

// The local game server: on a free port of this computer, with a thread of its own, from the constructor to the destructor.
class Server {
public:
    // Keeps certificate and accounts in the folder; throws when it can't write there, another server uses it, or a table is
    // missing. A file "clock" in it, with a time like "2d 3h", puts the server's clock ahead.
    explicit Server(const std::string& folder = defaultFolder());
    ~Server();
    static std::string defaultFolder();

    const std::string& root() const;       // its address, for the setting "server.root"; nobody can guess it
    const std::string& pages() const;      // the address of its web pages, for the setting "support.site"
    const std::string& authority() const;  // the path of a file, for the setting "http.authority"
    void tellClient() const;               // sets "server.root", "consent.root" and "http.authority" for a client in this process

    // Changes what the next call of a path gets: another reply, "{…}", or a fault, which kFaults in Server.cpp names. The path
    // "*" stands for any call. If this is called several times, each holds for one call, in that order.
    // By hand, write lines like "Home.do stall" into the file "faults" of the folder. They hold until they are taken out.
    void next(const std::string& path, const std::string& what);

    // The last 1,000 calls, as "UserProfileTitleSet.do title_id=2".
    std::vector<std::string> calls() const;

    // Looks at the world or changes it, between two calls.
    void visit(const std::function<void(World&)>& visitor);

private:
    struct Desk;
    std::unique_ptr<Desk> mDesk;
};

}  // namespace sandbox
