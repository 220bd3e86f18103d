#pragma once

#include "engine/Node.h"

#include <vector>

namespace RORUR::Scene {

class IBackKey {
public:
    virtual ~IBackKey() = default;
    virtual void OnBackKey() = 0;
};

// Hands the device's back key to the receiver that was mounted last.
class BackKey : public Component {
public:
    static void Mount(IBackKey* backKey);
    static void Unmount(IBackKey* backKey);
    static void Entry();  // does what a press of the key does

    void OnCreate() override;
    void OnFrame() override;
};

}  // namespace RORUR::Scene
