#pragma once

#include "api/Request.h"
#include "common/Singleton.h"
#include "engine/Map.h"

namespace RORUR::Http {

// Holds the server roots and keys, and steps every queued request once a frame.
class Manager : public Common::Singleton<Manager> {
public:
    // `server` is the name of a server, such as "sim".
    static void SetServerRoot(const String& server, const String& url);
    static String ServerRoot(const String& server);
    static void SetUserAgent(const String& server, const String& userAgent);
    static String UserAgent(const String& server);
    static String EncryptKey(Call::Key key);  // "http.default_key" and "http.account_key" are settings
    static inline String AccountEncryptKey;   // once an account has logged in, it replaces "http.account_key"

    static void Add(const Ref<Request>& request);
    static void Remove(const Ref<Request>& request);  // takes it out at the end of this or the next step
    static void Clear();                              // aborts and removes all
    static const Array<Ref<Request>>& Requests();

    void OnFrame() override;
};

int64_t serverSeconds(const Response& reply);  // the server's clock when it answered

}  // namespace RORUR::Http
