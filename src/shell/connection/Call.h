#pragma once

#include "model/open/Dialog.h"
#include "shell/connection/Busy.h"
#include "shell/connection/Http.h"

#include <optional>

namespace Palvo::Connection {

// What accompanies a request to its end: the busy sign, its caller, and what the user is told and asked.
class Call : public Object {
public:
    using Sent = Ref<RORUR::Http::Request>;
    void Accompany(const Sent& request);

    Finished finished;
    bool retry = false;

protected:
    virtual void refused(const Sent& request, int code, const String& msg) = 0;  // it has ended
    virtual void failed(const Sent& request, const String& text) = 0;            // it pauses

    static void warn(const Scenes::Dialog::ArgumentRef& dialog);
    void retryNow(const Sent& request);
    Scenes::Dialog::Closed onRead(const Sent& request, int code, const String& msg);  // what follows a refusal's message

private:
    void sendAgain(const Sent& request);
    void succeeded(const Reply& reply);
    std::optional<Busy> mBusy;
};

}  // namespace Palvo::Connection
