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
    void Begin(const Sent& request, const Finished& finished, bool retry);

protected:
    virtual void refused(const Sent& request, int code, const String& msg) = 0;  // the server has refused; the request has ended
    // The way to the server failed; the request waits for Retry or Abort.
    virtual void failed(const Sent& request, const String& text) = 0;

    // These open the dialog about a refusal or a failure. If a change of screen takes it away unanswered, the request still ends,
    // and its caller is told.
    void showRefusal(const Scenes::Dialog::ArgumentRef& dialog, const Sent& request, int code, const String& msg);
    void showFailure(const Scenes::Dialog::ArgumentRef& dialog, const Sent& request);

    Finished mFinished;

private:
    void send(const Sent& request);
    void sendAgain(const Sent& request);
    void giveUp(const Sent& request, const String& text);
    void succeeded(const Sent& request, const Reply& reply);

    bool mRetries = false;  // whether a refused request is sent again
    std::optional<Busy> mBusy;
};

}  // namespace Palvo::Connection
