#include "sandbox/server/host/Https.h"

#include "engine/Files.h"
#include "engine/Log.h"

#include <microhttpd.h>

#include <arpa/inet.h>
#include <fcntl.h>
#include <poll.h>
#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <set>
#include <thread>

namespace sandbox {
namespace {

constexpr size_t kConnectionMemory = 512 << 10;  // a squad makes request lines of tens of KB
constexpr size_t kLargestBody = 512 << 10;

// These limits let no other program on this computer keep the game from its server.
constexpr unsigned kPatience = 10;     // seconds without a byte, after which a connection ends
constexpr rlim_t kMostCallers = 300;   // connections that have spoken
constexpr unsigned kMostWaiting = 64;  // connections that have not said anything yet
constexpr rlim_t kMostOpen = 1000;     // connections that have spoken, with those that are ended but still hold their file
constexpr int kUntilSomeEnd = 10;      // milliseconds between two looks whether there is room again

// The library's own limit must never be reached: its thread would then wait for itself for ever.
constexpr unsigned kLibrarysLimit = 1'000'000;

// Each connection is an open file, of which a program may usually have 1,024. This asks the system for more, and returns how many
// connections there may be: at most half as many, since the server needs files for itself, too, such as saved clubs.
rlim_t makeRoomForConnections() {
    constexpr rlim_t kFiles = 4096;
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    if (files.rlim_cur < kFiles) {
        files.rlim_cur = std::min(kFiles, files.rlim_max);
        setrlimit(RLIMIT_NOFILE, &files);
    }
    return std::min(kMostOpen, files.rlim_cur / 2);
}

// A call that is being received.
struct Exchange {
    Incoming incoming;
    bool isBegun = false;  // whether its headers have come
};

// One connection.
struct Caller {
    int socket;
    int calls = 0;        // how many have been received to their end
    int publicCalls = 0;  // how many of them any program could have made
    // A call that is still being answered passes for one of the game.
    bool isGame() const { return calls > publicCalls; }
};

// Sends the first half of a body, and then breaks off.
ssize_t readHalf(void* body, uint64_t from, char* to, size_t room) {
    std::string_view half(*static_cast<std::string*>(body));
    half = half.substr(0, half.size() / 2);
    if (from >= half.size()) return MHD_CONTENT_READER_END_WITH_ERROR;
    return ssize_t(half.substr(from).copy(to, room));
}

MHD_Response* responseOf(const Outgoing& out) {
    constexpr size_t kRoom = 4096;  // bytes that readHalf() may write at a time
    if (out.end == Outgoing::Cut)
        return MHD_create_response_from_callback(out.body.size(), kRoom, readHalf, new std::string(out.body),
            [](void* body) { delete static_cast<std::string*>(body); });
    if (!out.file.empty())
        return MHD_create_response_from_fd(size_t(files::size(out.file)), open(out.file.c_str(), O_RDONLY | O_CLOEXEC));
    void* body = const_cast<char*>(out.body.data());
    auto* response = MHD_create_response_from_buffer(out.body.size(), body, MHD_RESPMEM_MUST_COPY);
    std::string cookie = "session=" + out.session + "; Path=/; Secure; HttpOnly";
    if (!out.session.empty()) MHD_add_response_header(response, MHD_HTTP_HEADER_SET_COOKIE, cookie.c_str());
    return response;
}

}  // namespace

struct Https::Daemon {
    Handler handler;
    sockaddr_in address{};
    int door = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);  // where new connections come in
    rlim_t mostOpen = makeRoomForConnections();
    // No more than half of those that may be open: a connection that has ended holds its file a while longer, and would keep a
    // new one out.
    rlim_t mostCallers = std::min(kMostCallers, mostOpen / 2);
    MHD_Daemon *secure = nullptr, *plain = nullptr;  // for HTTPS and HTTP
    std::thread porter;                              // runs sortConnections()
    std::mutex lock;                                 // for the three lists below
    std::vector<MHD_Connection*> unanswered;         // those whose call never gets a reply
    std::vector<Caller*> callers;                    // the oldest first
    std::set<int> sockets;                           // of all that the library has been given and has not closed yet
    std::atomic<bool> isEnding = false;

    // Here and below, MHD_NO tells the library to end the connection.
    static MHD_Result receive(Exchange& exchange, std::string_view body) {
        exchange.incoming.fields += body;
        return exchange.incoming.fields.size() > kLargestBody ? MHD_NO : MHD_YES;
    }

    MHD_Result reply(MHD_Connection* connection, Exchange& exchange) {
        if (isEnding) return MHD_NO;
        const char* session = MHD_lookup_connection_value(connection, MHD_COOKIE_KIND, "session");
        exchange.incoming.session = session ? session : "";
        const char* language = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, "Accept-Language");
        exchange.incoming.language = language ? language : "";
        bool isSecure = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_PROTOCOL);  // the version of TLS, if it is used
        exchange.incoming.isPlain = !isSecure;
        exchange.incoming.isFirst = count(connection, &Caller::calls) == 1;

        Outgoing out;
        if (!engine::guarded([&] { out = handler(exchange.incoming); })) out.status = 500;
        if (out.isPublic) count(connection, &Caller::publicCalls);
        if (out.end == Outgoing::Closed) return MHD_NO;
        if (out.end == Outgoing::Silence) return leaveUnanswered(connection);

        MHD_Response* response = responseOf(out);
        MHD_Result result = MHD_queue_response(connection, unsigned(out.status), response);
        MHD_destroy_response(response);
        return result;
    }

    int count(MHD_Connection* connection, int Caller::*calls) {
        void* caller = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_SOCKET_CONTEXT)->socket_context;
        std::lock_guard guard(lock);
        return ++(static_cast<Caller*>(caller)->*calls);
    }

    // When there are too many, one must go: the oldest that isn't the game's, before all others.
    Caller* welcome(MHD_Connection* connection) {
        std::lock_guard guard(lock);
        if (callers.size() >= mostCallers) {
            auto other = std::ranges::find(callers, false, &Caller::isGame);
            auto leaving = other == callers.end() ? callers.begin() : other;
            shutdown((*leaving)->socket, SHUT_RDWR);  // the library notices it, and forget() then deletes the caller
            callers.erase(leaving);
        }
        callers.push_back(new Caller{MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd});
        return callers.back();
    }

    // To be called before the caller's socket is closed, since the next connection may get the same number.
    void forget(Caller* caller) {
        std::lock_guard guard(lock);
        std::erase(callers, caller);
        sockets.erase(caller->socket);
        delete caller;
    }

    MHD_Result leaveUnanswered(MHD_Connection* connection) {
        std::lock_guard guard(lock);
        if (isEnding) return MHD_NO;
        unanswered.push_back(connection);
        MHD_suspend_connection(connection);
        return MHD_YES;
    }

    void listen() {
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        auto* place = reinterpret_cast<sockaddr*>(&address);
        socklen_t size = sizeof address;
        // The address has no port yet, so the system chooses a free one. getsockname() adds it to the address.
        if (bind(door, place, size) || ::listen(door, SOMAXCONN) || getsockname(door, place, &size))
            throw std::runtime_error("the local game server finds no free port");
    }

    bool isFull() {
        std::lock_guard guard(lock);
        return sockets.size() >= mostOpen;
    }

    // Each new connection shows by its first byte how it speaks. When too many say nothing, the oldest must go.
    void sortConnections() {
        constexpr int kForEver = -1;
        std::vector<pollfd> waiting = {{door, POLLIN, 0}};  // the door, then connections that have not said anything yet
        while (!isEnding) {
            // Another program may open connections faster than the library ends them. While there are too many, new ones wait
            // outside the door, and those of the game get their turn.
            bool mustWait = isFull();
            waiting[0].events = mustWait ? 0 : POLLIN;
            poll(waiting.data(), waiting.size(), mustWait ? kUntilSomeEnd : kForEver);

            for (size_t i = waiting.size() - 1; i > 0; --i) {  // from the end, as some are taken out
                if (!waiting[i].revents) continue;
                handOver(waiting[i].fd);
                waiting.erase(waiting.begin() + long(i));
            }

            int newcomer = waiting[0].revents ? accept4(door, nullptr, nullptr, SOCK_CLOEXEC) : -1;
            if (newcomer < 0) continue;
            waiting.push_back({newcomer, POLLIN, 0});
            if (waiting.size() <= kMostWaiting) continue;
            close(waiting[1].fd);
            waiting.erase(waiting.begin() + 1);
        }
        for (auto& one : waiting) close(one.fd);
    }

    void handOver(int connection) {
        constexpr char kHandshake = 22;  // the first byte of HTTPS; plain HTTP begins with a letter
        char first = 0;                  // stays 0 if the caller has hung up already
        recv(connection, &first, 1, MSG_PEEK | MSG_DONTWAIT);
        auto* daemon = first == kHandshake ? secure : plain;
        {
            // Noted first, since the library may be done with it before MHD_add_connection() returns.
            std::lock_guard guard(lock);
            sockets.insert(connection);
        }
        // Every caller is on this computer, so the server's own address stands for his.
        auto* callersAddress = reinterpret_cast<sockaddr*>(&address);
        if (MHD_add_connection(daemon, connection, callersAddress, sizeof address) == MHD_YES) return;

        // The library has refused the connection, and closed it.
        std::lock_guard guard(lock);
        sockets.erase(connection);
    }

    // Unanswered connections come back to reply(), which ends them.
    void end() {
        {
            std::lock_guard guard(lock);
            isEnding = true;
            for (auto* connection : unanswered) MHD_resume_connection(connection);
        }
        shutdown(door, SHUT_RDWR);  // wakes sortConnections()
        porter.join();
        MHD_stop_daemon(secure);
        MHD_stop_daemon(plain);
    }
};

// The library hands over a request piece by piece: its first line to this function, then its headers, each part of its body and
// its end to onData() below. What this function returns is the `state` there.
static void* onLine(void*, const char* line, MHD_Connection*) {
    auto* exchange = new Exchange;
    std::string_view text(line);
    size_t query = std::min(text.find('?'), text.size());
    std::string_view path = text.substr(0, query);
    if (path.starts_with('/')) path.remove_prefix(1);
    exchange->incoming.path = path;
    if (query < text.size()) exchange->incoming.fields = text.substr(query + 1);
    return exchange;
}

Https::Https(const Certificate& certificate, Handler handler) : mDaemon(new Daemon{std::move(handler)}) {
    auto onData = [](void* self, MHD_Connection* connection, const char*, const char*, const char*, const char* data,
                      size_t* size, void** state) -> MHD_Result {
        auto& daemon = *static_cast<Daemon*>(self);
        auto& exchange = *static_cast<Exchange*>(*state);
        bool areHeaders = !exchange.isBegun;
        exchange.isBegun = true;
        if (areHeaders) return MHD_YES;

        size_t length = std::exchange(*size, 0);  // tells the library that all of it has been taken
        if (length == 0) return daemon.reply(connection, exchange);
        return Daemon::receive(exchange, {data, length});
    };

    auto onEnd = [](void*, MHD_Connection*, void** state, MHD_RequestTerminationCode) { delete static_cast<Exchange*>(*state); };
    auto onConnection = [](void* self, MHD_Connection* connection, void** caller, MHD_ConnectionNotificationCode code) {
        auto& daemon = *static_cast<Daemon*>(self);
        if (code == MHD_CONNECTION_NOTIFY_STARTED) *caller = daemon.welcome(connection);
        else daemon.forget(static_cast<Caller*>(*caller));
    };

    auto start = [&](unsigned flags, auto... options) {
        // Not epoll: with it, the library would spin while it waits for the rest of a handshake.
        constexpr unsigned kFlags = MHD_USE_POLL_INTERNAL_THREAD | MHD_ALLOW_SUSPEND_RESUME | MHD_USE_NO_LISTEN_SOCKET;
        constexpr uint16_t kNoPort = 0;                     // sortConnections() brings the connections
        constexpr MHD_AcceptPolicyCallback kAll = nullptr;  // refuses nobody
        constexpr void* kNoArgument = nullptr;              // for a callback that needs none
        // The + makes a plain function of a lambda, as the library is written in C.
        auto* daemon = MHD_start_daemon(kFlags | flags, kNoPort, kAll, kNoArgument, +onData, mDaemon.get(),
            MHD_OPTION_CONNECTION_MEMORY_LIMIT, kConnectionMemory, MHD_OPTION_CONNECTION_TIMEOUT, kPatience,
            MHD_OPTION_CONNECTION_LIMIT, kLibrarysLimit, MHD_OPTION_URI_LOG_CALLBACK, onLine, kNoArgument,
            MHD_OPTION_NOTIFY_COMPLETED, +onEnd, kNoArgument, MHD_OPTION_NOTIFY_CONNECTION, +onConnection, mDaemon.get(),
            options..., MHD_OPTION_END);
        if (!daemon) throw std::runtime_error("the local game server could not start");
        return daemon;
    };

    const char* pem = certificate.pem.c_str();  // both the certificate and its key
    mDaemon->listen();
    mDaemon->secure = start(MHD_USE_TLS, MHD_OPTION_HTTPS_MEM_CERT, pem, MHD_OPTION_HTTPS_MEM_KEY, pem);
    constexpr unsigned kWithoutTls = 0;
    mDaemon->plain = start(kWithoutTls);
    mDaemon->porter = std::thread(&Daemon::sortConnections, mDaemon.get());
}

Https::~Https() { mDaemon->end(); }
int Https::port() const { return ntohs(mDaemon->address.sin_port); }

}  // namespace sandbox
