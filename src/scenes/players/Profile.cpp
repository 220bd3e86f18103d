#include "scenes/players/Profile.h"

#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/T.h"
#include "model/ext/Numbers.h"
#include "model/ext/Players.h"
#include "model/open/Players.h"

WIDGET(Palvo::Scenes::Profile)

namespace Palvo::Scenes {

using namespace HttpRequest;

float Profile::ExperienceShare(const SSvPlayerDetail& player) {
    auto level = GetPlayerExp(player.rarity, player.lv);
    return player.lv == player.lv_max || !level ? 1 : Div(player.exp - level->total_now, float(level->add_next));
}

void Profile::Show(const Ref<SSvPlayerDetail>& player) {
    mPlayerIcon->PopulateData(player);
    mPlayerIcon->SetTouchable(false);
    mEvalRader->SetupPlayer(player);
    mEvalRader->mOnClick = bind(this, [player] {
        auto window = New<PlayerDetail::Parameter::Builder>();
        window->mDetail = player;
        window->AddScene();
    });
    mLv->SetText(T("player_detail_lv", player->lv, player->lv_max));
    mExpGauge->SetValue(ExperienceShare(*player));
    mAwakeStarList->Init(player->aw_lv, player->aw_lv_max);
}

}  // namespace Palvo::Scenes
