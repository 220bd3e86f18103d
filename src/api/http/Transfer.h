#pragma once

#include <curl/curl.h>

#include <atomic>
#include <memory>
#include <string>

namespace RORUR::Http {

// One exchange on its way. A thread of its own carries all of them; it writes everything before it clears `busy`.
struct Transfer {
    Transfer();  // uses HTTPS, and only servers that this installation trusts
    virtual ~Transfer();
    Transfer(const Transfer&) = delete;

    void setUrl(const std::string& url);
    void addHeader(const std::string& line);
    void finish(CURLcode code);  // called on the thread of the transfers
    // Unpacks what has come, and says what is wrong with it, or nullptr. Called on the thread of the transfers.
    virtual const char* check();

    static void start(const std::shared_ptr<Transfer>& transfer);
    static void cancel(Transfer& transfer);  // nobody hears of its end any more

    CURL* curl;
    std::string body, reply;
    std::atomic<bool> busy = true, canceled = false;
    const char* trouble = nullptr;  // why it failed

private:
    curl_slist* mHeaders = nullptr;
};

}  // namespace RORUR::Http
