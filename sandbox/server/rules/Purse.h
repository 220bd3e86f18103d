#pragma once

#include "api/Club.h"
#include "sandbox/server/World.h"

namespace sandbox {

// Fills the money and items of a reply to a call that has spent or earned some.
template <class Reply>
void showPurse(World& world, Reply& reply) {
    reply.resource = world.resource();
    reply.kld_coin = reply.resource->coin;
    reply.zizav_coin = world->second_career ? world->second_career->resource->coin : 0;  // `amount` would found that club
    reply.item_list = world.career().items;
}

}  // namespace sandbox
