/*
 * Receives a file part by part on the carrier thread, into a writer or into memory, while the main
 * thread watches its progress. Both share an Incoming: its two atomic counters may be read at any
 * time, the rest only once busy is false.
 */
#include "api/http/Download.h"

#include "api/http/Transfer.h"
#include "common/Digest.h"
#include "engine/Files.h"

#include <optional>

namespace RORUR::Http {

static int gCount = 0;
static constexpr size_t kLargestInMemory = 256 << 20;

struct Download::Incoming : Transfer {
    std::optional<files::Writer> file;
    std::atomic<int64_t> received = 0, length = 0;
    uint32_t hash = 0;
    bool unwritten = false;

    // libcurl calls this with each part of the file, and breaks the transfer off when it returns less than `count`.
    static size_t take(char* data, size_t, size_t count, void* self) {
        auto& in = *static_cast<Incoming*>(self);
        std::string_view bytes(data, count);
        // The first failed write returns 0 below, which ends the transfer, so no later part can
        // reset this flag.
        if (in.file) in.unwritten = !in.file->add(bytes);
        else in.reply += bytes;
        // Carries the CRC on from part to part, so the file needn't be read again for it.
        in.hash = digest::crc32(bytes, in.hash);
        curl_off_t length = 0;
        // Gives -1 while the size is unknown, which is why Progress() asks for a length above 0.
        // With 300 of 1200 bytes it returns 0.25.
        curl_easy_getinfo(in.curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        in.length = length;
        in.received += int64_t(count);
        bool isTooLarge = in.reply.size() > kLargestInMemory;
        return in.unwritten || isTooLarge ? 0 : count;
    }
    // Replaces the check of Transfer, so nothing is unpacked here and an empty file is no error.
    // It runs before busy is cleared, so the flush is done by the time the main thread looks.
    const char* check() override {
        if (file && !file->flush()) unwritten = true;  // a full disk may show only now
        return unwritten ? "could not be written" : nullptr;
    }
};

Download::Download(const String& url, const std::string& path, const String& language) : mIncoming(std::make_shared<Incoming>()) {
    ++gCount;
    Incoming& in = *mIncoming;
    if (!path.empty()) in.file.emplace(path);
    in.setUrl(std::string(url.replace("http:", "https:")));  // nothing comes in the clear
    curl_easy_setopt(in.curl, CURLOPT_WRITEFUNCTION, &Incoming::take);
    curl_easy_setopt(in.curl, CURLOPT_WRITEDATA, &in);
    if (!language.empty()) in.addHeader("Accept-Language: " + std::string(language));
    Transfer::start(mIncoming);
}

Download::~Download() {
    --gCount;
    // The carrier may still hold the Incoming, so its writer goes only when the last reference
    // does.
    Transfer::cancel(*mIncoming);
}

int Download::Count() { return gCount; }

bool Download::IsBusy() const { return mIncoming->busy.load(std::memory_order_acquire); }
int64_t Download::Received() const { return mIncoming->received; }
float Download::Progress() const {
    return mIncoming->length > 0 ? float(double(mIncoming->received) / double(mIncoming->length)) : 0;
}
String Download::Trouble() const { return mIncoming->trouble ? mIncoming->trouble : ""; }
bool Download::IsUnwritten() const { return mIncoming->unwritten; }
uint32_t Download::Hash() const { return mIncoming->hash; }
// Needs a download that was given a path; without one there is no writer to call.
bool Download::Keep() { return mIncoming->file->keep(); }
std::string Download::Take() { return std::move(mIncoming->reply); }

}  // namespace RORUR::Http
