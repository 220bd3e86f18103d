#include "api/http/Transfer.h"

#include "api/http/Connection.h"
#include "api/http/Cookies.h"
#include "engine/Log.h"
#include "engine/Settings.h"

#include <mutex>
#include <thread>
#include <vector>

namespace RORUR::Http {
namespace {

constexpr int kLongestNap = 1000;  // milliseconds

// The thread on which libcurl carries all transfers.
class Carrier {
public:
    using Item = std::shared_ptr<Transfer>;

    static Carrier& one() {
        static Carrier carrier;
        return carrier;
    }

    void add(const Item& transfer) {
        std::lock_guard lock(mLock);
        mNew.push_back(transfer);
        wake();
    }
    // When the program ends, some objects live longer than the carrier, and still cancel their transfers.
    static void wakeUnlessEnded() {
        if (!gHasEnded) one().wake();
    }

private:
    static inline bool gHasEnded = false;

    void wake() { curl_multi_wakeup(mMulti); }
    Carrier() {
        curl_share_setopt(mShare, CURLSHOPT_SHARE, CURL_LOCK_DATA_SSL_SESSION);
        mThread = std::thread([this] { run(); });
    }
    ~Carrier() {
        mStop = true;
        wake();
        mThread.join();
        for (auto& transfer : mRunning) drop(transfer->curl);
        mRunning.clear();
        mNew.clear();
        curl_multi_cleanup(mMulti);
        curl_share_cleanup(mShare);
        gHasEnded = true;
    }

    void run() {
        while (!mStop) {
            takeNew();

            int running = 0, left = 0;
            curl_multi_perform(mMulti, &running);
            while (CURLMsg* message = curl_multi_info_read(mMulti, &left))
                if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
            for (size_t i = mRunning.size(); i--;)  // backwards, since end() takes it off the list
                if (mRunning[i]->canceled) end(mRunning[i]->curl, CURLE_ABORTED_BY_CALLBACK);
            curl_multi_poll(mMulti, nullptr, 0, kLongestNap, nullptr);
        }
    }

    void takeNew() {
        std::lock_guard lock(mLock);
        for (auto& transfer : mNew) {
            curl_easy_setopt(transfer->curl, CURLOPT_SHARE, mShare);
            curl_multi_add_handle(mMulti, transfer->curl);
            mRunning.push_back(std::move(transfer));
        }
        mNew.clear();
    }

    // The share has no locks, and the transfer may be deleted on another thread. So it is parted from the share here.
    void drop(CURL* curl) {
        curl_multi_remove_handle(mMulti, curl);
        curl_easy_setopt(curl, CURLOPT_SHARE, nullptr);
    }

    void end(CURL* curl, CURLcode code) {
        auto at = std::find_if(mRunning.begin(), mRunning.end(), [&](auto& transfer) { return transfer->curl == curl; });
        Item transfer = std::move(*at);
        mRunning.erase(at);
        drop(curl);
        transfer->finish(code);
    }

    CURLM* mMulti = curl_multi_init();
    CURLSH* mShare = curl_share_init();  // keeps what HTTPS has agreed on with a server, for the next connection to it
    std::thread mThread;
    std::mutex mLock;
    std::vector<Item> mNew, mRunning;
    std::atomic<bool> mStop = false;
};

}  // namespace

Transfer::Transfer() {
    static const CURLcode kReady = curl_global_init(CURL_GLOBAL_DEFAULT);
    curl = kReady == CURLE_OK ? curl_easy_init() : nullptr;
    if (!curl) throw std::bad_alloc();

    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "https");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);

    // A connection of HTTP/2 that died silently, as when the computer slept, would be used for every request after it.
    curl_easy_setopt(curl, CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));

    // Servers soon end connections that nobody uses. libcurl would try a few of them, and then give up.
    constexpr long kLongestRest = 5;  // seconds after which a connection isn't used again
    curl_easy_setopt(curl, CURLOPT_MAXAGE_CONN, kLongestRest);

    if (String authority = Settings::Get("http.authority"); !authority.empty())
        curl_easy_setopt(curl, CURLOPT_CAINFO, authority.c_str());
}

Transfer::~Transfer() {
    curl_easy_cleanup(curl);
    curl_slist_free_all(mHeaders);
}

void Transfer::setUrl(const std::string& url) {
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    // The proxy of a company or school, which the whole session may use, doesn't lead back to this computer.
    if (url.starts_with("https://127.0.0.1")) curl_easy_setopt(curl, CURLOPT_PROXY, "");
}

void Transfer::addHeader(const std::string& line) {
    mHeaders = curl_slist_append(mHeaders, line.c_str());
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, mHeaders);
}

void Transfer::finish(CURLcode code) {
    cookies::takeFrom(curl);
    if (code != CURLE_OK) trouble = curl_easy_strerror(code);
    if (!trouble) trouble = check();
    if (trouble && !canceled) logInfo("connection: ", trouble);
    busy.store(false, std::memory_order_release);
}

const char* Transfer::check() {
    if (reply.starts_with("\x1F\x8B")) {
        auto unpacked = unpackGzip(reply);
        if (!unpacked) return "broken gzip data";
        reply = std::move(*unpacked);
    }
    return reply.empty() ? "an empty reply" : nullptr;
}

void Transfer::start(const std::shared_ptr<Transfer>& transfer) { Carrier::one().add(transfer); }

void Transfer::cancel(Transfer& transfer) {
    transfer.canceled = true;
    if (transfer.busy) Carrier::wakeUnlessEnded();
}

}  // namespace RORUR::Http
