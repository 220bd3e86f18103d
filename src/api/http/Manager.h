#pragma once

#include "api/Request.h"
#include "common/Singleton.h"
#include "engine/Map.h"

namespace RORUR::Http {

// Holds the server roots and keys, and steps every queued request once a frame.
class Manager : public Common::Singleton<Manager> {
public:
    static void SetServerRoot(const String& key, const String& url);
    static String ServerRoot(const String& key);
    static void SetUserAgent(const String& key, const String& userAgent);
    static String UserAgent(const String& key);
    static inline String DefaultEncryptKey, AccountEncryptKey;   // the second becomes the account's id with its login

    static void Add(const Ref<Request>& request);
    static void Remove(const Ref<Request>& request);   // at the end of this or the next step
    static void Clear();                               // aborts and removes all
    static const Array<Ref<Request>>& Requests();

    void OnFrame() override;

protected:
    void OnSingletonAwake() override;
};

}  // namespace RORUR::Http
