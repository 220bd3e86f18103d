// The present box.
#include "sandbox/server/rules/Presents.h"
#include "api/Home.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Home;

namespace sandbox {

constexpr int kPresentBox = 200;

static Array<Ref<SSvPresent>> waiting(World& world, int tab) {
    bool people = tab == GameDef::PRESENT_TAB_TYPE_GACHA_PLAYER;
    return world->presents.where([&](auto& p) { return !p->del_flg && isPerson(*p->prize) == people; });
}

template <class Request, class Reply>
static void showBox(World& world, const Request& request, Reply& reply) {
    reply.tab = request.tab;
    reply.filter = request.filter;
    reply.sort = request.sort;
    reply.desc = request.desc;
    reply.cur_num = world->presents.where([](auto& p) { return !p->del_flg; }).size();
    reply.max_num = kPresentBox;
    reply.present_list = waiting(world, request.tab).sorted([&](auto& a, auto& b) {
        return request.desc ? a->create_ts > b->create_ts : a->create_ts < b->create_ts;
    });
    reply.menu_badge_list = badges(world);
}

static void receive(World& world, SSvPresent& present) {
    world.give(*present.prize);
    present.del_flg = 1;
    present.limit_ts = world.now();
}

static void answer(World& world, const PresentListRequest& request, PresentListResponse& reply) {
    showBox(world, request, reply);
    reply.uniform = world.career().uniform;
}

static void answer(World& world, const PresentRecvRequest& request, PresentRecvResponse& reply) {
    auto* present = world->presents.find([&](auto& p) { return p->uniq_id == request.uniq_id && !p->del_flg; });
    if (!present) refuse("DATA_NOT_EXIST", "このプレゼントは受け取れません。");
    receive(world, **present);
    showBox(world, request, reply);
    reply.resource = world.resource();
}

static void answer(World& world, const PresentRecvAllRequest& request, PresentRecvAllResponse& reply) {
    for (auto& present : waiting(world, request.tab)) receive(world, *present);
    showBox(world, request, reply);
    reply.resource = world.resource();
}

static void answer(World& world, const PresentRecvLogListRequest&, PresentRecvLogListResponse& reply) {
    reply.history_list = world->presents.where([](auto& p) { return p->del_flg == 1; });
    reply.uniform = world.career().uniform;
}

ANSWERS(HomeCalls)

}  // namespace sandbox
