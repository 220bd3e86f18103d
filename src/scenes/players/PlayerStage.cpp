/*
 * Shows one player in two panels: a head with icon, name and country, and a stage with his figure,
 * position diagram, value chart, level and stars. In both, Dress() builds the layout once and
 * Show() only fills in a player's values, so Show() can be repeated for another player.
 * PlaceFigure() is the part of the stage's layout that Dress() shares with Place(), which adds a
 * card for callers who bring their own elements. FillPage() changes what Dress() has set, so it
 * has to come after it.
 */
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

void PlayerHead::Show(const Ref<SSvPlayerDetail>& player) {
    mNationalFlag->SetFlag(player->country);
    mPlayerName->SetText(player->name);
    mCountryName->SetText(GetCountryNameShort(player->country));
    mPlayerIcon->PopulateData(player);
    mPlayerIcon->SetTouchable(false);
}

// The share of the way from this level to the next. With exp 1250, total_now 1000 and add_next
// 500, that is 250 / 500 = 0.5.
float PlayerStage::ExperienceShare(const SSvPlayerDetail& player) {
    auto level = GetPlayerExp(player.rarity, player.lv);
    // The gauge is full at the highest level, and also when there is no entry for this rarity and
    // level; the check must come before level is read below.
    if (player.lv == player.lv_max || !level) return 1;
    return Div(player.exp - level->total_now, float(level->add_next));
}

void PlayerStage::Show(const Ref<SSvPlayerDetail>& player) {
    mPostionsDiagram->Set(player);
    mEvalRader->SetupPlayer(player);
    // The callback keeps its own reference to the player, and each Show() replaces it, so a click
    // opens the values of the player shown last.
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

constexpr Vec2 kCardSize = {132, 176};

void PlayerHead::Dress() {
    row(plate(node()), {.x = 12, .y = 10}, 16, kLeft);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    put(node(), mPlayerIcon);
    sized(mPlayerIcon, kCardSize.x, kCardSize.y);

    Node& names = column(box(node(), "Names"), {}, 8, kLeft);
    room(names, {.width = 300, .growX = 1});
    put(names, mPlayerName);
    say(mPlayerName, 40, kWhite, kLeft);
    put(row(box(names), {}, 14, kLeft), mNationalFlag, mCountryName);
    crest(mNationalFlag, 52);
    say(mCountryName, 26, kSoft, kLeft, kRegular);
}

constexpr float kStageHeight = 356;
constexpr float kInset = 10;

void PlayerStage::Place(Node& stage, const Element& figure, const Element& card, const Element& pitch, const Element& chart) {
    PlaceFigure(stage, figure, pitch, chart);
    put(stage, card);
    // Offsets point inwards: negative from an anchor at 1, positive from one at 0.
    dock(*card.node(), {0, 1}, {kInset, -kInset}, kCardSize);
}

void PlayerStage::PlaceFigure(Node& stage, const Element& figure, const Element& pitch, const Element& chart) {
    room(stage, {.height = kStageHeight, .growX = 1, .growY = 0});
    put(stage, figure, pitch);
    figure.node()->Fill();
    dock(*pitch.node(), {0, 0}, {kInset + 8, kInset}, {116, 150});

    Node& sheet = card(dock(box(stage, "Chart"), {1, 1}, {-kInset, -kInset}, {230, 194}));
    // Centred in a sheet of 230 by 194, this leaves a margin of 4 at the sides and 3 above and
    // below.
    pin(*chart.node(), {.5f, .5f}, {222, 188}).SetParent(&sheet);
}

void PlayerStage::FillPage() {
    room(node(), {.width = 1, .growX = 1, .growY = 1});
    room(*mStage.node(), {.height = kStageHeight, .growX = 1, .growY = 1});
    // Show() sets the two limit break parts again from can_lb, but leaves the diagram hidden.
    for (Node* part : {mPostionsDiagram.node(), mLimitBreakTxt.node(), mLimitBreakStarList.node()}) part->SetActive(false);
}

void PlayerStage::Dress() {
    column(plate(node(), kNavy), {.x = 12, .y = 10}, 8);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    PlaceFigure(*mStage.node(), m3dModelViewport, mPostionsDiagram, mEvalRader);

    Node& level = put(row(box(node(), "Level"), {}, 12, kLeft), mLv, mExpGauge);
    room(level, {.height = 36, .growX = 1, .growY = 0});
    say(mLv, 26, kWhite, kLeft);
    sized(mLv, 150, 36);
    room(*mExpGauge.node(), {.width = 150, .height = 24, .growX = 1});
    mExpGauge.node()->GetComponent<Image>()->SetColor(kTroughOnDark);

    Node& stars = row(box(node(), "Stars"), {}, 8, kLeft);
    put(stars, mAwakeTxt, mAwakeStarList, mLimitBreakTxt, mLimitBreakStarList);
    room(stars, {.height = 34, .growX = 1, .growY = 0});
    for (auto* caption : {&mAwakeTxt, &mLimitBreakTxt}) {
        say(*caption, 22, kSoft, kLeft);
        sized(*caption, 135, 32);
    }
    for (auto* marks : {&mAwakeStarList, &mLimitBreakStarList}) sized(*marks, 170, 30);
}

}  // namespace Palvo::Scenes
