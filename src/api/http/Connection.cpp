#include "api/http/Connection.h"

#include "api/http/Cookies.h"
#include "common/Digest.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Settings.h"

#include <curl/curl.h>
#include <zlib.h>

#include <atomic>
#include <mutex>
#include <thread>
#include <vector>

namespace RORUR::Http {

// Shared with the transfer thread, which writes everything before it clears `busy`.
struct Connection::Exchange {
    CURL* curl = nullptr;
    curl_slist* headers = nullptr;
    std::string body, reply;
    std::atomic<bool> busy = true, canceled = false;
    bool error = false;

    ~Exchange() {
        if (curl) curl_easy_cleanup(curl);
        curl_slist_free_all(headers);
    }
    void finish(bool good) {
        char* from = nullptr;
        curl_easy_getinfo(curl, CURLINFO_EFFECTIVE_URL, &from);
        curl_header* cookie = nullptr;
        for (size_t i = 0; curl_easy_header(curl, "Set-Cookie", i, CURLH_HEADER, -1, &cookie) == CURLHE_OK; ++i) cookies::take(from, cookie->value);
        if (good && reply.starts_with("\x1F\x8B")) {
            auto unpacked = unpackGzip(reply);
            good = unpacked.has_value();
            reply = std::move(unpacked).value_or("");
        }
        error = !good || reply.empty();
        busy.store(false, std::memory_order_release);
    }
};

namespace {

constexpr size_t kLargestReply = 256 << 20;

// One thread carries all transfers.
class Transfers {
public:
    using Item = std::shared_ptr<void>;

    static Transfers& all() {
        static Transfers one;
        return one;
    }

    void start(CURL* curl, std::shared_ptr<void> owner, void (*finished)(void* owner, bool good), std::atomic<bool>* canceled) {
        curl_easy_setopt(curl, CURLOPT_SHARE, mShare);
        std::lock_guard lock(mLock);
        mNew.push_back({curl, std::move(owner), finished, canceled});
        curl_multi_wakeup(mMulti);
    }
    void wake() { curl_multi_wakeup(mMulti); }

private:
    struct Transfer {
        CURL* curl;
        std::shared_ptr<void> owner;
        void (*finished)(void* owner, bool good);
        std::atomic<bool>* canceled;
    };

    Transfers() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        mMulti = curl_multi_init();
        mShare = curl_share_init();
        curl_share_setopt(mShare, CURLSHOPT_SHARE, CURL_LOCK_DATA_SSL_SESSION);
        mThread = std::thread([this] { run(); });
    }
    ~Transfers() {
        mStop = true;
        curl_multi_wakeup(mMulti);
        mThread.join();
        for (auto& t : mRunning) curl_multi_remove_handle(mMulti, t.curl);
        mRunning.clear();
        mNew.clear();
        curl_multi_cleanup(mMulti);
        curl_share_cleanup(mShare);
    }

    void run() {
        while (!mStop) {
            takeNew();
            int running = 0;
            curl_multi_perform(mMulti, &running);
            int left = 0;
            while (CURLMsg* message = curl_multi_info_read(mMulti, &left))
                if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
            for (size_t i = mRunning.size(); i--;)
                if (*mRunning[i].canceled) end(mRunning[i].curl, CURLE_ABORTED_BY_CALLBACK);
            curl_multi_poll(mMulti, nullptr, 0, 1000, nullptr);
        }
    }

    void takeNew() {
        std::vector<Transfer> fresh;
        {
            std::lock_guard lock(mLock);
            fresh.swap(mNew);
        }
        for (auto& t : fresh) {
            curl_multi_add_handle(mMulti, t.curl);
            mRunning.push_back(std::move(t));
        }
    }

    void end(CURL* curl, CURLcode code) {
        for (size_t i = 0; i < mRunning.size(); ++i) {
            if (mRunning[i].curl != curl) continue;
            curl_multi_remove_handle(mMulti, curl);
            Transfer t = std::move(mRunning[i]);
            mRunning.erase(mRunning.begin() + long(i));
            if (code != CURLE_OK && code != CURLE_ABORTED_BY_CALLBACK) logInfo("connection: ", curl_easy_strerror(code));
            t.finished(t.owner.get(), code == CURLE_OK);
            return;
        }
    }

    CURLM* mMulti;
    CURLSH* mShare;
    std::thread mThread;
    std::mutex mLock;
    std::vector<Transfer> mNew, mRunning;
    std::atomic<bool> mStop = false;
};

size_t take(char* data, size_t, size_t count, void* into) {
    auto& reply = *static_cast<std::string*>(into);
    if (reply.size() + count > kLargestReply) return 0;
    reply.append(data, count);
    return count;
}

// The same operation scrambles and unscrambles; the first 4 bytes of the fields' MD5 sum decide how.
std::string masked(std::string_view text, std::string_view head) {
    auto mask = digest::md5(head);
    std::string result(text);
    for (size_t i = 0; i < result.size(); ++i) result[i] = char(uint8_t(result[i]) ^ mask[i % 16]);
    return result;
}

bool isPlain(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || (c && std::strchr("()*-._~", c));
}

}  // namespace

std::string encodeField(std::string_view text) {
    std::string encoded;
    for (char c : text) {
        if (c == ' ') encoded += '+';
        else if (isPlain(c)) encoded += c;
        else encoded += "%" + digest::toHex(reinterpret_cast<const uint8_t*>(&c), 1);
    }
    return encoded;
}

std::string decodeField(std::string_view text) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        auto byte = text[i] == '%' && i + 2 < text.size() ? Format::hexToWhole(text.substr(i + 1, 2)) : std::nullopt;
        if (byte) i += 2;
        decoded += byte ? char(*byte) : text[i] == '+' ? ' ' : text[i];
    }
    return decoded;
}

std::optional<std::string> unpackGzip(std::string_view bytes) {
    z_stream stream{};
    if (inflateInit2(&stream, 16 + MAX_WBITS) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
    std::string unpacked;
    std::vector<char> buffer(65536);
    int state = Z_OK;
    while (state == Z_OK && unpacked.size() <= kLargestReply) {
        stream.next_out = reinterpret_cast<Bytef*>(buffer.data());
        stream.avail_out = uInt(buffer.size());
        state = inflate(&stream, Z_NO_FLUSH);
        unpacked.append(buffer.data(), buffer.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END) return {};
    return unpacked;
}

void Connection::AddField(std::string_view name, std::string_view data) {
    if (!fields.empty()) fields += '&';
    fields += encodeField(name) + "=" + encodeField(data);
}

std::string Connection::Encrypt(std::string_view fields, std::string_view key) {
    auto sum = digest::md5(fields);
    std::string head(reinterpret_cast<const char*>(sum.data()), 4);

    String filler = Settings::Get("http.filler"), suffix = Settings::Get("http.suffix");
    auto offset = size_t(Format::toWhole(Settings::Get("http.offset")).value_or(0));
    std::string signing = std::string(key) + std::string(filler);
    signing = std::string(fields) + signing.substr(std::min(offset, signing.size()), 7) + std::string(suffix);

    return digest::toHex(head) + digest::toHex(masked(fields, head)) + digest::toHex(digest::md5(signing));
}

std::string Connection::Decrypt(std::string_view text) {
    std::string bytes = digest::fromHex(text);
    return bytes.size() < 20 ? "" : masked(std::string_view(bytes).substr(4, bytes.size() - 20), bytes.substr(0, 4));
}

void Connection::Request(const String& address, bool keepAlive) {
    url = std::string(address.replace("http:", "https:"));
    std::string parameter = fields.empty() || EncryptKey.empty() ? fields : "param=" + Encrypt(fields, EncryptKey);
    exchange = std::make_shared<Exchange>();
    Exchange& e = *exchange;
    e.curl = curl_easy_init();
    e.headers = curl_slist_append(e.headers, "Accept-Encoding: gzip");
    if (!keepAlive) e.headers = curl_slist_append(e.headers, "Connection: close");
    if (std::string cookies = cookies::headerFor(url); !cookies.empty()) e.headers = curl_slist_append(e.headers, cookies.c_str());

    std::string whole = parameter.empty() || IsPostMethod ? url : url + "?" + parameter;
    curl_easy_setopt(e.curl, CURLOPT_URL, whole.c_str());
    curl_easy_setopt(e.curl, CURLOPT_PROTOCOLS_STR, "https");
    curl_easy_setopt(e.curl, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(e.curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(e.curl, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(e.curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(e.curl, CURLOPT_FORBID_REUSE, keepAlive ? 0L : 1L);
    if (!UserAgent.empty()) curl_easy_setopt(e.curl, CURLOPT_USERAGENT, UserAgent.c_str());
    if (String authority = Settings::Get("http.authority"); !authority.empty())
        curl_easy_setopt(e.curl, CURLOPT_CAINFO, authority.c_str());
    if (IsPostMethod && !parameter.empty()) {
        e.body = parameter;
        curl_easy_setopt(e.curl, CURLOPT_POSTFIELDS, e.body.c_str());
        curl_easy_setopt(e.curl, CURLOPT_POSTFIELDSIZE, long(e.body.size()));
    } else if (IsPostMethod) {
        curl_easy_setopt(e.curl, CURLOPT_HTTPGET, 1L);
    }
    curl_easy_setopt(e.curl, CURLOPT_HTTPHEADER, e.headers);
    curl_easy_setopt(e.curl, CURLOPT_WRITEFUNCTION, take);
    curl_easy_setopt(e.curl, CURLOPT_WRITEDATA, &e.reply);
    Transfers::all().start(e.curl, exchange, [](void* owner, bool good) { static_cast<Exchange*>(owner)->finish(good); }, &e.canceled);
}

void Connection::Release() {
    if (!exchange) return;
    exchange->canceled = true;
    if (exchange->busy) Transfers::all().wake();
    exchange = nullptr;
}

bool Connection::IsBusy() const { return exchange && exchange->busy.load(std::memory_order_acquire); }
bool Connection::IsError() const { return !exchange || exchange->error; }
const std::string& Connection::Bytes() const { return exchange->reply; }
void Connection::ClearCookie() { cookies::clear(); }

}  // namespace RORUR::Http
