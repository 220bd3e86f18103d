#pragma once

#include "sandbox/server/host/Certificate.h"

#include <functional>
#include <memory>
#include <string>

namespace sandbox {

struct Incoming {
    std::string path;     // without its first slash
    std::string fields;   // the query, or the body of a POST, still encoded
    std::string session;  // the cookie
    // Whether it is the first call on its connection. If a later one is cut off, the client sends it again by itself.
    bool isFirst = false;
    bool isPlain = false;  // whether it came by plain HTTP
    std::string language;  // the language in which a page is asked for: "en"
};

struct Outgoing {
    enum End {
        Whole,
        Cut,      // the connection ends after half of the body
        Silence,  // no reply ever comes, and the connection stays open
        Closed,   // the connection ends without a reply
    };
    std::string body;
    std::string session;  // a new cookie, or none
    int status = 200;
    End end = Whole;
    std::string file;       // sent in place of the body, if there is one
    bool isPublic = false;  // whether any program on this computer can get this reply, and not only the game
};

// Serves HTTPS on a free port that only this computer reaches. Browsers don't know its certificate, so they get plain HTTP. Both
// share the port: the address of a page begins with "http:", of which the game makes "https:" when it shows the page itself. HTTPS
// and HTTP have a thread each, which calls the handler.
class Https {
public:
    using Handler = std::function<Outgoing(const Incoming&)>;

    Https(const Certificate& certificate, Handler handler);
    ~Https();
    int port() const;

private:
    struct Daemon;
    std::unique_ptr<Daemon> mDaemon;
};

}  // namespace sandbox
