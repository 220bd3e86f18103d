#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <functional>
#include <string>

namespace engine {

class Texture;

// The window, what people do in it, and what they see. Without one everything goes on the same, unseen.
class Window {
public:
    static bool open(int width, int height);  // false, with a reason in the log, when it can't be
    static void openUnseen(int width, int height);
    static bool frame(float dt);  // runs one frame of everything; false once the game is to end
    static bool frameWhenDue();   // the same, as soon as the next one is due
    // Doesn't draw this frame if the ones before took too long. For what plays by frames and not by time, and is to keep its pace.
    static void LeaveOutIfLate();
    static void raise();              // brings the window to the front, also when it was put away
    static bool isSeen();             // whether there is a window; without one, only pictures that are saved are drawn
    static bool isMinimised();        // then nothing is drawn
    static bool isHeld(char letter);  // whether the key of this lower-case letter is held down
    static Ref<Texture> picture();    // what is on the screen; none while nothing is drawn
    // Saves what is on the screen, or a part of it, in units of the canvas.
    static bool savePicture(const std::string& path, const Rect& part = {});
    // Saves so many moments side by side; `goOn` leads from each to the next.
    static bool saveStrip(const std::string& path, int count, const std::function<void()>& goOn);

    // Sizes are in pixels. The picture may be smaller than the window, which then stretches it.
    static Vec2 nativeSize();  // of the window
    static Vec2 size();        // of the picture
    static void SetResolution(int width, int height);
    static void SetUpsideDown(bool allowed);  // whether the picture also turns with a phone that is held upside down
};

}  // namespace engine
