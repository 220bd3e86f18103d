#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"

#include <deque>

// Makes many things without a stall: a few of them each frame. Without a manager everything is made at once.
class InstanciateAsyncManager : public Component {
public:
    static void CreateInstance(Node& host);                  // ends with its host; what was not made by then is never made
    static void InstanciateRequest(const Callback<>& make);  // requests are carried out one after the other, in this order
    static bool IsInstanciateAllEnded();

    void OnFrame() override;

private:
    std::deque<Callback<>> mWaiting;
    int mSkipped = 0;
};
