#include "scenes/players/PlayerStage.h"

#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Clubs.h"
#include "model/ext/Numbers.h"
#include "model/ext/Players.h"
#include "model/open/Players.h"

namespace Palvo::Scenes {

using namespace HttpRequest;
using namespace engine::kit;

float PlayerStage::ExperienceShare(const SSvPlayerDetail& player) {
    auto level = GetPlayerExp(player.rarity, player.lv);
    return player.lv == player.lv_max || !level ? 1 : Div(player.exp - level->total_now, float(level->add_next));
}

void PlayerStage::Show(const Ref<SSvPlayerDetail>& player) {
    mNationalFlag->SetFlag(player->country);
    mPlayerName->SetText(player->name);
    mCountryName->SetText(GetCountryNameShort(player->country));

    mPlayerIcon->PopulateData(player);
    mPlayerIcon->SetTouchable(false);
    mPostionsDiagram->Set(player);
    mEvalRader->SetupPlayer(player);
    mEvalRader->mOnClick = bind(this, [player] {
        auto window = New<PlayerDetail::Parameter::Builder>();
        window->mDetail = player;
        window->AddScene();
    });

    mLv->SetText(T("player_detail_lv", player->lv, player->lv_max));
    mExpGauge->SetValue(ExperienceShare(*player));
    mAwakeStarList->Init(player->aw_lv, player->aw_lv_max);
    mLimitBreakTxt->SetActive(player->can_lb == 1);
    mLimitBreakStarList->SetActive(player->can_lb == 1);
    mLimitBreakStarList->Init(player->lb_cnt, player->lb_max);
}

// ---- Looks

constexpr float kStageHeight = 356;

void PlayerStage::Place(Node& stage, const Element& figure, const Element& card, const Element& pitch, const Element& chart) {
    constexpr float kInset = 10;
    room(stage, {.height = kStageHeight, .growX = 1, .growY = 0});
    put(stage, figure, card, pitch);
    figure.node()->Fill();
    dock(*card.node(), {0, 1}, {kInset, -kInset}, {132, 176});
    dock(*pitch.node(), {0, 0}, {kInset + 8, kInset}, {116, 150});

    Node& sheet = engine::kit::card(dock(box(stage, "Chart"), {1, 1}, {-kInset, -kInset}, {230, 194}));
    pin(*chart.node(), {.5f, .5f}, {222, 188}).SetParent(&sheet);
}

void PlayerStage::FillPage() {
    room(node(), {.width = 1, .growX = 1, .growY = 1});
    room(*mStage.node(), {.height = kStageHeight, .growX = 1, .growY = 1});
}

void PlayerStage::Dress() {
    column(plate(node()), {.x = 12, .y = 10}, 8);
    room(node(), {.width = 1, .growX = 1, .growY = 0});

    Node& names = put(row(box(node(), "Names"), {}, 14, kLeft), mNationalFlag, mPlayerName, mCountryName);
    room(names, {.height = 56, .growX = 1, .growY = 0});
    crest(mNationalFlag, 52);
    say(mPlayerName, 36, kWhite, kLeft);
    room(*mPlayerName.node(), {.width = 200, .height = 56, .growX = 1});
    say(mCountryName, 24, kSoft, kRight, kRegular);
    sized(mCountryName, 200, 56);

    mStage.node()->SetSiblingIndex(node().childCount() - 1);  // below the names
    Place(*mStage.node(), m3dModelViewport, mPlayerIcon, mPostionsDiagram, mEvalRader);

    Node& level = put(row(box(node(), "Level"), {}, 12, kLeft), mLv, mExpGauge);
    room(level, {.height = 36, .growX = 1, .growY = 0});
    say(mLv, 26, kWhite, kLeft);
    sized(mLv, 150, 36);
    room(*mExpGauge.node(), {.width = 150, .height = 24, .growX = 1});
    mExpGauge.node()->GetComponent<Image>()->SetColor(kTroughOnDark);

    Node& stars = row(box(node(), "Stars"), {}, 8, kLeft);
    room(put(stars, mAwakeTxt, mAwakeStarList, mLimitBreakTxt, mLimitBreakStarList), {.height = 34, .growX = 1, .growY = 0});
    for (auto* caption : {&mAwakeTxt, &mLimitBreakTxt}) {
        say(*caption, 22, kSoft, kLeft);
        sized(*caption, 135, 32);
    }
    room(*mAwakeStarList.node(), {.width = 170, .height = 30, .growX = 1});
    sized(mLimitBreakStarList, 170, 30);
}

}  // namespace Palvo::Scenes
