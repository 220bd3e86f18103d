#pragma once

#include "common/Singleton.h"

namespace RORUR::Common::ResidentProcess {

// What is due whenever the app starts or comes back to the foreground: the picture may stand upside down only where its
// owner lets it turn, and the links that opened the app are taken over.
class Manager : public Singleton<Manager> {
public:
    void OnFrame() override;
    void OnPause(bool paused) override { mDue = mDue || !paused; }
    void OnFocus(bool focused) override { mDue = mDue || focused; }

private:
    bool mDue = true, mIsAnalyzing = false;
};

}  // namespace RORUR::Common::ResidentProcess
