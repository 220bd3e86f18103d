// Samples: what each screen of players, storages and their sale needs to be opened on its own.
#include "model/open/Players.h"
#include "api/Grow.h"
#include "api/Skit.h"
#include "api/Team.h"
#include "chara3d/MdlSetting.h"
#include "common/RecordJson.h"
#include "model/features/AthleteDevModel.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

// Prepares the screens for viewing, training, moving and selling players. Most use the common
// sample player or squad; storages and kits come from the server, and the training data is made up
// around the player's present values. One constant sets the gain for the preview and the result,
// so that both tell of the same training.
static Array<PlayerList::Storage> storages() { return fetch(Team::TeamPlayerStorageListRequest::Create())->list; }

constexpr int kGain = 135;  // by how much stronger the training makes a player

// Builds the state before a training is confirmed. The menu has coins but no items, and its
// preview is worked out from the player: a score of 2000 would become 2135, and the play style
// would rise by one level.
static Ref<AthleteDevModel> development() {
    auto menu = wire::fromJson<Grow::TeamPlayerGrowMenuResponse>(R"({"kld_coin": 5000, "item_list": [],
        "multi_enhance_info": {"spcific_lv": 10, "can_multi_enhance": 1, "cost_coin": 1000}})");
    menu->multi_enhance_info->new_player_grade_score = player()->pl_gr_sc + kGain;
    menu->multi_enhance_info->new_playstyle_master_lv = player()->ps_m_lv + 1;
    constexpr bool kHadChanges = true;
    return New<AthleteDevModel>(player(), UniformSettingGroup(), menu, !kHadChanges);
}

// The kit that the player's club wears.
static Ref<UniformSetting> kit() {
    auto club = fetch(Team::TeamPlayerListRequest::Create());
    // The choice between the default and the goalkeeper's kit goes by the first player in the
    // club's list, whichever player the screen shows.
    return UniformSettingGroup(club->uniform).GetDefaultOrGk(club->player_detail_list[0]->pd_id);
}

SAMPLE(PlayerDetailTop::Builder) {
    builder.mDetail = player();
    builder.mUniformSetting = kit();
}

SAMPLE(PlayerDetail::Parameter::Builder) { builder.mDetail = player(); }
SAMPLE(PlayerDetailAbilityBurst::Builder) { builder.mDetail = player(); }
SAMPLE(PlayerList::StorageSelect::Builder) { builder.mList = storages(); }
SAMPLE(SellConfirm::Builder) { builder.mPlayerList = squad(); }
SAMPLE(Rely::AbilityCheck::Builder) { builder.mModel = development(); }
SAMPLE(Rely::ResourceCheck::Builder) { builder.mModel = development(); }

SAMPLE(Rely::Result::Builder) {
    builder.mAfterDetail = player();
    // The result works backwards: the present score counts as the new one, so 2135 would be shown
    // as coming from 2000.
    builder.mAfterDetail->old_pl_gr_sc = builder.mAfterDetail->pl_gr_sc - kGain;
    // Old and new level are equal, so this result shows no rise in play style, unlike the preview.
    builder.mAfterDetail->old_ps_m_lv = builder.mAfterDetail->ps_m_lv;
}

SAMPLE(PlayerList::MoveConfirm::Builder) {
    // Both ends of the move come from one reply. With a single storage, the first and the last
    // would be the same.
    auto lists = storages();
    builder.mPlayerList = {player()};
    builder.mFromListInfo = lists[0];
    builder.mToListInfo = lists.last();
}

SAMPLE(PlayerZoom::Builder) {
    builder.mDetail = player();
    builder.mMdlSetting = Base::Sim3D::MdlSettingShow(builder.mDetail, kit());
}

SAMPLE(PickupPlayer::Builder) {
    builder.mSkitRoll = wire::fromJson<SSvSkitRoll>(
        R"({"model_info": {"body_id": 1000001, "face_id": 101, "hair_id": 3, "hair_color": 4, "skin_color": 1}})");
    // The looks come from the fixed record above, and only the name is the sample player's.
    builder.mSkitRoll->name = player()->s_name;
    builder.mPickupPlayer = wire::fromJson<SSvSkitPickupPlayer>(R"({"id": 1001, "emblem_id": 1})");
}

}  // namespace Palvo::Samples
