/*
 * Gives the tower screens their common building blocks: cards and labels placed by distances from
 * the parent's edges, rows of prizes and missions, and the steps before a match. Layout rests on
 * place, which turns a Spot into anchors and offsets; the prize grid and the labels go through it.
 * The steps cover the energy check, the guide that must end before a scene goes on, and the
 * question before automatic play. They work on shared state: the player's resources, the automatic
 * status and the header.
 */
#include "scenes/tower/StageParts.h"

#include "api/BaseData.h"
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/MasterMisc.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "framework/scene/Manager.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/ext/Prizes.h"
#include "model/open/Dialog.h"
#include "shell/StaminaRecovery.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Stage {

using namespace engine::kit;

constexpr Color kCleared = Color::hex(0xFFB11D);  // the words of a mission that is done
constexpr int kPrizesInLine = 4;
// A step is a prize and the gap after it, 102 in all. A full line of four takes 10 + 4 * 102 =
// 418, which fits the 420 that PrizeRow::Dress keeps free to the right of its title.
constexpr float kPrizeSize = 92, kPrizeGap = 10, kPrizeStep = kPrizeSize + kPrizeGap;

// ---- Cards

static void setHeight(Node& card, float height) {
    // The height is also the minimum and does not grow, so a layout can widen the card but not
    // squeeze or stretch it upwards.
    room(card, {.width = 600, .height = height, .minHeight = height, .growX = 1, .growY = 0});
}

void darkCard(Node& node, float height) { setHeight(plate(node), height); }

Node& place(Node& node, const Spot& spot) {
    // Each side keeps its distance from one edge of the parent: from the right one if `right` is all that is given.
    constexpr float kLeftEdge = 0, kRightEdge = 1;
    // With left 20 and right 330 the node stretches between both edges and width is ignored. With
    // right 20 and width 250 alone it runs from -270 to -20, measured from the right edge, and
    // keeps its width.
    bool hangsOnRight = spot.right && !spot.left;
    float begin = hangsOnRight ? -*spot.right - spot.width : spot.left.value_or(0);
    float end = spot.right ? -*spot.right : begin + spot.width;

    node.SetPivot({.5f, .5f});
    node.SetAnchorMin({hangsOnRight ? kRightEdge : kLeftEdge, 1});
    node.SetAnchorMax({spot.right ? kRightEdge : kLeftEdge, 1});
    // Both vertical anchors lie on the top edge and y grows upwards, hence the minus signs: top 10
    // and height 48 give -58 to -10.
    node.SetOffsetMin({begin, -spot.top - spot.height});
    node.SetOffsetMax({end, -spot.top});
    return node;
}

void placePrize(Node& icon, int index, int count) {
    int line = index / kPrizesInLine;
    int inLine = std::min(count - line * kPrizesInLine, kPrizesInLine);
    int fromRight = inLine - 1 - index % kPrizesInLine;
    place(icon, {.right = kPrizeGap + kPrizeStep * float(fromRight),
                    .top = kPrizeGap + kPrizeStep * float(line),
                    .width = kPrizeSize,
                    .height = kPrizeSize});
}

void sayAt(const engine::ElementBase& label, const Spot& spot, float size, Color color, TextAlign align) {
    say(label, size, color, align);
    place(label, spot);
}

void layUnderCard(const engine::ElementBase& button, Color color) {
    Node& node = *button.node();
    // The first sibling is drawn first, so the button lies behind the card's other contents while
    // still filling the whole card. The button needs a Label below it, which is hidden.
    node.SetSiblingIndex(0);
    node.Fill();
    node.GetComponent<Image>()->SetColor(color);
    node.GetComponent<Image>()->SetShape({.radius = kRound});
    node.GetComponentInChildren<Label>(Node::kWithInactive)->SetActive(false);
}

void showIcon(Image& image, const char* icon, Color color) {
    // The image itself is made invisible and only the icon of its shape shows, in its own colour.
    // It catches no rays, so a tap reaches what lies beneath.
    image.SetColor(kNothing);
    image.SetCatchesRays(false);
    image.SetShape({.icon = icon, .iconShare = .86f, .iconColor = color});
}

void PrizeSlot::Show(const PrizeRecord& prize, bool isReceived) {
    SetActive(bool(prize));
    // An empty prize hides the slot and must not reach SetUp.
    if (prize) mMultiIcon->SetUp(prize);
    mCheckGo->SetActive(isReceived);
}

void PrizeRow::MakeRoom(int prizes) {
    // 5 prizes give (5 + 3) / 4 = 2 lines and a height of 10 + 2 * 102 = 214.
    int lines = std::max((prizes + kPrizesInLine - 1) / kPrizesInLine, 1);  // rounded up; without prizes, one line says so
    setHeight(node(), kPrizeGap + kPrizeStep * float(lines));
    mNoItemText->SetActive(prizes == 0);
}

void MissionLine::Show(const String& mission, bool isCleared, const String& points) {
    showIcon(*mIcon, isCleared ? "star" : "star-o", isCleared ? kGold : kSoft);
    mMission->SetText(mission);
    mMission->SetColor(isCleared ? kCleared : kWhite);
    mPoint->SetText(points);
}

String PrizeName(const HttpRequest::SSvPrizeDialogCell& cell) {
    // A player prize is named after the player only if the cell brings that player along;
    // otherwise the general name is used.
    bool isPlayer = cell.prize->type == PALVO::Server::Define::GameDef::PRIZE_TYPE_PLAYER && cell.player;
    return isPlayer ? cell.player->name : HttpRequest::GetPrizeName(cell.prize);
}

// ---- Steps

void OfferEnergyInHeader(const Offer& offer) {
    if (offer) Header::instance().SetRecovery(unbound([offer] { Shared::RecoverStamina(offer); }));
}

bool IsInFront(const Palvo::Scene::Base& scene) {
    using RORUR::Scene::Manager;
    return scene.state() == RORUR::Scene::Base::Play && !Manager::IsCovered(scene) && !Manager::IsBeingReplaced(scene);
}

Routine Explain(Palvo::Scene::Base& scene, Ref<HttpRequest::SSvGameGuide> guide, ReportSeen report) {
    co_await PlayGuide(guide, report);
    // The guide may end while another scene still covers this one or is replacing it. The scene is
    // held by reference, so it must outlive the routine.
    co_await until([&] { return IsInFront(scene); });
}

bool EnsureEnergy(int needed, const Offer& offer) {
    using namespace AutoScheduling;
    // True only if the energy is there already. Opening the recovery still returns false, so the
    // caller has to be started again afterwards. An automatic run is ended instead, as nobody is
    // there to answer.
    if (Context::GetResourceInfo()->sche_en >= needed) return true;
    if (GetAutoStatus() != AutoStatus::DISABLE) OnTerminateRequest(REASON::STAMINA);
    else if (offer) Shared::RecoverStamina(offer);
    return false;
}

void AskAutoPlay(const char* titleKey, int messageType, const Callback<>& agreed) {
    auto* row = BaseData::Category5().MiscLongMessage.find([&](auto& one) { return one->type == messageType; });
    // A missing row leaves the message empty, but the question is still asked. agreed is copied
    // into the answer handler, which runs after this function has returned.
    Dialog::ArgumentType18(T(titleKey), row ? (*row)->msg : String(""), unbound([agreed](Dialog::Index answer) {
        if (answer == Dialog::Index::Ok) agreed();
    }))->AddScene();
}

// ---- Looks

void PrizeSlot::Dress() {
    mMultiIcon.node()->Fill();
    mCheckGo.node()->Fill();
    mCheckGo->SetColor(kDim);
    mCheckGo->SetCatchesRays(false);
    mCheckGo->SetShape({.radius = 10, .icon = "check", .iconShare = .6f, .iconColor = kGoodOnDark});
}

void PrizeRow::Dress() {
    darkCard(node(), kPrizeGap + kPrizeStep);
    sayAt(mTitle, {.left = 20, .right = 420, .top = 12, .height = 88}, 24, kSoft);
    sayAt(mNoItemText, {.right = 20, .top = 12, .width = 400, .height = 88}, 24, kSoft, kRight);
}

void MissionLine::Dress() {
    place(mIcon, {.left = 0, .top = 4, .width = 36, .height = 36});
    sayAt(mMission, {.left = 48, .right = 130, .height = 44}, 25);
    sayAt(mPoint, {.right = 0, .width = 125, .height = 44}, 25, kBoostOnDark, kRight);
}

}  // namespace Palvo::Scenes::Stage
