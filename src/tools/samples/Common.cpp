/*
 * Supplies the data that samples of several groups share. Players and the team model are built
 * from server replies, while prizes are put together by hand, so they need no request.
 */
#include "tools/samples/Common.h"

#include "api/GameDef.h"
#include "api/Team.h"
#include "model/squad/OrganizationModel.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

Array<Ref<SSvPlayerDetail>> squad() { return fetch(Team::TeamPlayerListRequest::Create())->player_detail_list; }

Ref<SSvPlayerDetail> player() { return squad()[0]; }

Ref<SSvPlayerDetail> player(int rarity) {
    auto all = squad();
    auto* found = all.find([rarity](auto& one) { return one->rarity == rarity; });
    // find gives null when nobody matches, and the first player then stands in, so the squad must
    // not be empty. Setting the rarity changes nothing for a match.
    auto one = found ? *found : all[0];
    one->rarity = rarity;
    return one;
}

Ref<OrganizationModel> team() {
    return New<OrganizationModel>(fetch(Team::TeamTopRequest::Create()), OrganizationModel::DisplayMode::OrgTop);
}

Array<Ref<SSvPrizeDialogCell>> prizes() {
    constexpr int kAwakeningNote = 10010001;
    auto cell = [](int type, int id, int num) {
        auto made = New<SSvPrizeDialogCell>();
        made->prize = New<SSvPrize>();
        made->prize->type = type;
        made->prize->id = id;
        made->prize->num = num;
        return made;
    };
    return {cell(GameDef::PRIZE_TYPE_COIN, 0, 12000), cell(GameDef::PRIZE_TYPE_CP, 0, 50),
        cell(GameDef::PRIZE_TYPE_ITEM, kAwakeningNote, 3)};
}

}  // namespace Palvo::Samples
