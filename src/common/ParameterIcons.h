#pragma once

#include <iterator>

// The icon that stands for a parameter of a player, wherever something raises it.
inline const char* parameterIcon(int type) {
    constexpr const char* kIcons[] = {
        "star",             // anything else
        "random",           // dribbling
        "futbol-o",         // shooting
        "share",            // passing
        "shield",           // tackling
        "scissors",         // intercepting
        "eye",              // marking
        "hand-paper-o",     // saving
        "angle-double-up",  // high balls
        "sign-out",         // rushing out
        "magnet",           // trapping
        "anchor",           // keeping the ball
        "crosshairs",       // set pieces
        "fire",             // mentality
        "bolt",             // speed
        "hand-rock-o",      // power
        "heartbeat",        // stamina
    };
    return kIcons[type > 0 && type < int(std::size(kIcons)) ? type : 0];
}
