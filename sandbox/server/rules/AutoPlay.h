#pragma once

#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Pvp.h"

// An event's matches can be left to themselves once the user has played a few, or has a season behind him.
namespace sandbox {

constexpr int kOwnMatches = 3;

inline SavedAutoPlay& autoPlayOf(World& world) {
    return world.ofAccount<SavedAutoPlay>([](World& world, SavedAutoPlay& saved) {
        if (!world.career().seasons.empty()) saved.arena = saved.cup = saved.npc_arena = kOwnMatches + 1;
    });
}

inline void countOwnMatch(int& played) { played = std::max(played, std::min(played + 1, kOwnMatches)); }

template <class Info>
Ref<Info> autoPlayInfo(int& played, const char* info) {
    auto made = New<Info>();
    made->info_msg = info;
    made->enable_auto = played >= kOwnMatches;
    made->is_release_dialog = played == kOwnMatches;
    made->release_msg = "自動で対戦できるようになりました！";
    if (!made->enable_auto) made->disabled_msg = Format::text("あと{0}試合戦うと、自動で対戦できます。", kOwnMatches - played);
    played += made->is_release_dialog;  // it is told once
    return made;
}

}  // namespace sandbox
