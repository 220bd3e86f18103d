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
    // How many points it looks at before a tap. It takes the one that it has tapped least, so that it gets round.
    int choices = 1;

    Monkey();
    String lastTarget() const { return mLastTarget; }  // the path of the node that took the last tap, or none

protected:
    ~Monkey() = default;
    void tapWhenDue(int grid);  // `grid`: taps only at multiples of so many pixels
    void tap(int x, int y);
    virtual void OnBeforeClick(Component& receiver) {}

private:
    // How often it has tapped what lies there. Where nothing lies, it counts as tapped most.
    int timesTapped(int x, int y) const;
    void click(Node& receiver, PointerEvent& event);

    double timer;                        // the moment of the last tap, in real time
    std::map<std::string, int> mTapped;  // how often it has tapped each node, by its path
    String mLastTarget;
};

// A monkey that stays when another scene is loaded.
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
