/*
 * Fills a player's name bar and his profile from the details the server sent. NameBar arranges
 * itself in Dress and gets its contents in Show, while Profile takes its layout from its header
 * and turns experience into a gauge value between two levels.
 */
#include "scenes/players/Profile.h"

#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Clubs.h"
#include "model/ext/Numbers.h"
#include "model/ext/Players.h"
#include "model/open/Players.h"

WIDGET(Palvo::Scenes::Profile)

namespace Palvo::Scenes {

using namespace HttpRequest;

void NameBar::Dress() {
    using namespace engine::kit;
    row(plate(node()), {.left = 16, .right = 20, .y = 8}, 14, kLeft);
    crest(mNationalFlag, 60);
    say(mPlayerName, 38, kWhite, kLeft);
    // Only the name grows, so it takes the width that the crest and the country leave.
    room(*mPlayerName.node(), {.width = 200, .height = 60, .growX = 1});
    say(mCountryName, 24, kSoft, kRight, false);
    sized(mCountryName, 200, 60);
}

void NameBar::Show(const SSvPlayerDetail& player) {
    mNationalFlag->SetInfo(player.country, true);
    mPlayerName->SetText(player.name);
    mCountryName->SetText(GetCountryNameShort(player.country));
}

// Counts from where the current level began: with exp 1050, total_now 1000 and add_next 200 the
// share is 50 / 200 = .25. At the highest level, or where the table has no entry, the gauge is
// full.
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
