// The present box.
#include "sandbox/server/rules/Presents.h"
#include "api/Home.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Draws.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Wear.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Home;

namespace sandbox {

// Presents as they are shown: players with their cards, which are not saved.
static Array<Ref<SSvPresent>> shown(World& world, const Array<Ref<SSvPresent>>& presents) {
    // The shallow copy is a present of its own, so setting the card on it leaves the saved present
    // without one.
    return presents.map([&](auto& present) {
        auto copy = shallowCopy(present);
        if (copy->prize->type == GameDef::PRIZE_TYPE_PLAYER) copy->player = displayOf(world, copy->prize->id);
        return copy;
    });
}

static Array<Ref<SSvPresent>> presentsIn(World& world, int tab) {
    // Two tabs hold people and any other tab holds the rest. A present is listed when both answers
    // agree, so gear appears where isForPeople is false.
    bool isForPeople = tab == GameDef::PRESENT_TAB_TYPE_GACHA_PLAYER || tab == GameDef::PRESENT_TAB_TYPE_ZIZAV_PLAYER;
    return waitingPresents(world).where([&](auto& present) { return isPerson(*present->prize) == isForPeople; });
}

template <class Request, class Reply>
static void showBox(World& world, const Request& request, Reply& reply) {
    reply.tab = request.tab;
    reply.filter = request.filter;
    reply.sort = request.sort;
    reply.desc = request.desc;
    // Counts the whole box, while present_list below holds only the presents of the requested tab.
    reply.cur_num = waitingPresents(world).size();
    reply.max_num = GameDef::PRESENT_BOX_MAX_SIZE;
    reply.present_list = shown(world, presentsIn(world, request.tab)).sorted([&](auto& a, auto& b) {
        // The direction is turned by swapping the comparison, not by negating it. Negated, two
        // presents with the same create_ts would each come before the other, which breaks the
        // strict order a sort relies on.
        return request.desc ? a->create_ts > b->create_ts : a->create_ts < b->create_ts;
    });
    reply.menu_badge_list = badges(world);
}

static void receive(World& world, SSvPresent& present, Array<Ref<SSvPrizeResultHeadcoach>>& managers) {
    // Refuses before anything is given or marked, so a present without room stays in the box as it
    // was.
    needRoomFor(world, *present.prize);
    if (present.prize->type == GameDef::PRIZE_TYPE_HEADCOACH) {
        // Managers are taken in one at a time, as each needs a result of his own: a prize with num
        // 2 adds two entries to the reply.
        for (int i = 0; i < present.prize->num; ++i) {
            managers.add(New<SSvPrizeResultHeadcoach>());
            copySameFields(*receiveHeadcoach(world, present.prize->id), *managers.last());
        }
    } else {
        world.give(*present.prize);
    }
    // Set only after the prize has been given. The present isn't removed, since the history is
    // drawn from those with this flag.
    present.del_flg = 1;
    present.limit_ts = world.now();  // when it was received, as the history shows it
}

static void answer(World& world, const PresentListRequest& request, PresentListResponse& reply) {
    showBox(world, request, reply);
    reply.uniform = world.career().uniform;
}

static void answer(World& world, const PresentRecvRequest& request, PresentRecvResponse& reply) {
    // Kept in a local because find() gives a pointer into this array, which is still used when the
    // present is received.
    auto presents = waitingPresents(world);
    auto* present = presents.find([&](auto& p) { return p->uniq_id == request.uniq_id; });
    if (!present) refuse("DATA_NOT_EXIST", "このプレゼントは受け取れません。");
    receive(world, **present, reply.headcoach_result);
    showBox(world, request, reply);
    reply.resource = world.resource();
}

static void answer(World& world, const PresentRecvAllRequest& request, PresentRecvAllResponse& reply) {
    auto presents = presentsIn(world, request.tab);
    // Asked again for each present in the loop, since each one received can take up room. With two
    // places left and three presents of one player each, the first two are received and the third
    // stays.
    auto fits = [&](auto& present) {
        auto& prize = *present->prize;
        // hasRoomFor() only asks about gear.
        if (prize.type == GameDef::PRIZE_TYPE_PLAYER) return world.career().players.size() + prize.num <= kMostPlayers;
        return hasRoomFor(world, prize);
    };
    // Players and gear for which there is no room stay in the box. When there is room for none of the presents, the first one is
    // tried all the same: its refusal tells the user why.
    bool anyFits = presents.find(fits);
    // An empty tab also leaves anyFits false, but then the loop has nothing to try and the reply
    // just shows the box.
    for (auto& present : presents)
        if (!anyFits || fits(present)) receive(world, *present, reply.headcoach_result);
    showBox(world, request, reply);
    reply.resource = world.resource();
}

static void answer(World& world, const PresentRecvLogListRequest&, PresentRecvLogListResponse& reply) {
    auto received = world->presents.where([](auto& p) { return p->del_flg == 1; });
    // limit_ts holds the time of receiving here, so the latest received comes first.
    reply.history_list = shown(world, received.sorted([](auto& a, auto& b) { return a->limit_ts > b->limit_ts; }));
    reply.uniform = world.career().uniform;
}

ANSWERS(HomeCalls)

}  // namespace sandbox
