#pragma once

#include "common/Singleton.h"
#include "engine/Callback.h"

#include <map>
#include <random>
#include <string>

namespace RORUR::Ui {

// Taps the screen at random at a fixed pace, so that a development build can wander through the screens on its own.
class Monkey {
public:
    using Event = Callback<int, int>;

    Event onClick;  // after every tap, with its point in pixels, whether it hit anything or not
    bool isPlay = false;
    float span = .2f;  // seconds between taps
    std::mt19937 random{std::random_device()()};
    int choices = 1;  // points it looks at before a tap; it takes what it has tapped least, so that it gets round

    Monkey();
    String lastTarget() const { return mLastTarget; }  // the path of the node that took the last tap, or none

protected:
    ~Monkey() = default;
    void tapWhenDue(int grid);  // at a multiple of this many pixels
    void tap(int x, int y);
    virtual void OnBeforeClick(Component& receiver) {}

private:
    int timesTapped(int x, int y) const;  // what lies there; nothing counts as tapped most
    void click(Node& receiver, PointerEvent& event);

    double timer;                        // real time of the last tap
    std::map<std::string, int> mTapped;  // by the path of the node
    String mLastTarget;
};

// The resident component of a monkey.
template <class Self, int grid>
class ResidentMonkey : public Common::Singleton<Self>, public Monkey {
public:
    static void Setup(bool isPlay, float span) {
        Self::Instance()->isPlay = isPlay;
        Self::Instance()->span = span;
    }
    static void Play(int x, int y) { Self::Instance()->tap(x, y); }
    void OnFrame() override { tapWhenDue(grid); }
};

class MonkeyTest : public ResidentMonkey<MonkeyTest, 1> {};

}  // namespace RORUR::Ui
