#pragma once

#include "engine/Callback.h"
#include "engine/String.h"

#include <memory>
#include <optional>
#include <string>

namespace RORUR::Http {

struct Transfer;

// One HTTPS exchange. The main thread starts it, asks once a frame whether it is still busy, and releases it; the
// transfer itself runs on a thread of its own. All exchanges share their cookies.
class Connection : public Object {
public:
    ~Connection() override { Release(); }

    // Name and data are encoded here; fields are sent in the order in which they were added.
    void AddField(std::string_view name, std::string_view data);
    void Request(const String& url, bool keepAlive);  // with `keepAlive`, it may share its connection with others
    void Release();                                   // ends the exchange, and ignores what still comes of it

    bool IsBusy() const;
    bool IsError() const;              // valid once it is no longer busy
    const char* Trouble() const;       // what went wrong, in words; "" when nothing did
    const std::string& Bytes() const;  // the reply, which the transfer has unpacked; only between Request() and Release()
    const std::string& Fields() const { return fields; }
    const std::string& Url() const { return url; }

    String EncryptKey;
    String UserAgent;
    bool IsPostMethod = false;

    // Scrambles a field string, and signs it with a part of the key. The game server can check that only if it has the same
    // settings "http.filler", "http.offset" and "http.suffix".
    static std::string Encrypt(std::string_view fields, std::string_view key);
    // The fields of such a text. This doesn't check the signature: for that, encrypt them again, and compare the texts.
    static std::string Decrypt(std::string_view text);
    static void ClearCookie();

private:
    void setUp(bool keepAlive);
    std::string fields, url;
    std::shared_ptr<Transfer> transfer;
};

std::string encodeField(std::string_view text);
std::string decodeField(std::string_view text);
// None when the bytes are damaged, or unpack to more than a reply can be.
std::optional<std::string> unpackGzip(std::string_view bytes);

}  // namespace RORUR::Http
