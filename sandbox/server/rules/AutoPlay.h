#pragma once

#include "engine/Format.h"

// Matches can be left to themselves once the user has played a few of their kind, or has a season behind him.
namespace sandbox {

class World;

// How many matches the user must play himself before these can go on by themselves.
int ownMatchesLeft(World& world, int category);
void countOwnMatch(World& world, int category);     // for each card of the star challenge; matches count by themselves
bool tellAutoPlayOnce(World& world, int category);  // true only the first time that these matches can go on by themselves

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
