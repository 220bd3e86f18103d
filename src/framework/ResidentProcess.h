#pragma once

#include "common/Singleton.h"

namespace RORUR::Common::ResidentProcess {

// What is due whenever the app starts or comes back to the foreground: which way up its picture may stand, and taking over
// the links that opened it.
class Manager : public Singleton<Manager> {
public:
    void OnFrame() override;
    void OnPause(bool paused) override { mDue = mDue || !paused; }
    void OnFocus(bool focused) override { mDue = mDue || focused; }

private:
    bool mDue = true;
};

}  // namespace RORUR::Common::ResidentProcess
