#pragma once

#include "engine/Format.h"

// Matches can be left to themselves once the user has played a few of their kind, or has a season behind him.
namespace sandbox {

class World;

constexpr int kAutoDelay = 300;  // milliseconds that the client waits more between two steps

int ownMatchesLeft(World& world, int category);  // before it can be left to itself
void countOwnMatch(World& world, int category);  // what is played there and is no match; matches count by themselves
bool takeAutoNews(World& world, int category);   // true once, when it can be left to itself

template <class Info>
Ref<Info> autoPlayInfo(World& world, int category, const char* info) {
    auto made = New<Info>();
    int left = ownMatchesLeft(world, category);
    made->enable_auto = !left;
    made->info_msg = info;
    made->release_msg = "自動で対戦できるようになりました！";
    if (left) made->disabled_msg = Format::text("あと{0}試合戦うと、自動で対戦できます。", left);
    return made;
}

}  // namespace sandbox
