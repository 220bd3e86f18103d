#include "tests/Server.h"

sandbox::Server& server() {
    static struct Told : sandbox::Server {
        Told() { tellClient(); }
    } one;
    return one;
}

void answer(const std::string& call, const std::string& reply) { server().next(call + ".do", reply); }
std::string lastSent() { return server().calls().empty() ? "" : server().calls().back(); }
