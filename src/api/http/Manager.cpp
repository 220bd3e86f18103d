#include "api/http/Manager.h"

#include "api/Http.h"
#include "engine/Log.h"
#include "engine/Settings.h"

namespace RORUR::Http {
namespace {

Map<String, String> serverRoot, userAgent;  // by the name of the server
Array<Ref<Request>> requestList(0), removeList(0);

}  // namespace

void Manager::SetServerRoot(const String& server, const String& url) { serverRoot[server] = url; }
String Manager::ServerRoot(const String& server) { return serverRoot.get(server); }
void Manager::SetUserAgent(const String& server, const String& text) { userAgent[server] = text; }
String Manager::UserAgent(const String& server) { return userAgent.get(server); }
const Array<Ref<Request>>& Manager::Requests() { return requestList; }

String Manager::EncryptKey(Call::Key key) {
    if (key == Call::None) return {};
    if (key == Call::Default) return Settings::Get("http.default_key");
    return AccountEncryptKey ? AccountEncryptKey : Settings::Get("http.account_key");
}

void Manager::Add(const Ref<Request>& request) {
    if (requestList.contains(request)) return;
    requestList.add(request);
    request->onFinished += [](Ref<Request> ended) { Remove(ended); };
}

void Manager::Remove(const Ref<Request>& request) { removeList.add(request); }

void Manager::Clear() {
    for (auto& request : requestList.copy()) {  // a copy: whoever hears of an abort may add a request
        request->Abort();
        Remove(request);
    }
}

void Manager::OnFrame() {
    // The list may grow meanwhile: a request made by a handler connects in the same pass.
    for (int i = 0; i < requestList.size(); ++i) {
        Ref<Request> request = requestList[i];
        engine::guarded([&] { request->Execute(); });
    }

    auto removed = std::exchange(removeList, Array<Ref<Request>>(0));
    for (auto& request : removed) requestList.remove(request);
}

void Queue(const Ref<Request>& request) { Manager::Add(request); }  // Request.h can't include Manager.h, which includes it

// "server_tm" has 32 bits and ends in 2038.
int64_t serverSeconds(const Response& reply) { return reply.server_time ? reply.server_time / 1000 : reply.server_tm; }

}  // namespace RORUR::Http
