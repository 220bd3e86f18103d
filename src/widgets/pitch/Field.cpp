#include "widgets/pitch/Field.h"

#include "api/Deck.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "api/Views.h"
#include "engine/ui/Kit.h"
#include "model/ClManagerData.h"
#include "model/Context2.h"
#include "model/ext/Assistant.h"
#include "model/ext/Cards.h"
#include "model/ext/Growth.h"
#include "model/ext/Policy.h"
#include "model/squad/OrganizationModel.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"
#include "ui/Afterimage.h"
#include "ui/BadgeObj.h"
#include "ui/Tween.h"
#include "widgets/pitch/FieldMarks.h"
#include "widgets/pitch/Lawn.h"

#include <algorithm>
#include <random>

WIDGET(Palvo::Scenes::Organization::Field)

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using namespace FieldDefine;

namespace {

constexpr int kBench = 9;                              // places on the bench
constexpr int kBenchShown = 6;                         // those that are seen at once beside the pitch
constexpr int kKeeperIdx = 1, kFirstOfBench = 12;      // values of pos_idx
constexpr int PosEditMarginX = 5, PosEditMarginY = 3;  // players may not stand closer, in cells
constexpr struct {
    int x, y;
} kKeeper = {10, 19};  // his cell, which no formation names
constexpr Vec2 kLawn = {632, 742}, kIcon = FieldPlayerIcon::kSize;
constexpr float kTallest = 948;  // as long as a real pitch of this width, or nearly so
constexpr float kBeside = 12;    // between the lawn and the bench
constexpr float kFoot = 36;      // from the edge of the lawn to the lowest row
constexpr float kButton = 48;    // the height of the buttons above and below the bench
constexpr float kButtonGap = 8;  // between a button and the bench
constexpr const char *kFade = "SetAnimAlpha", *kFall = "SetAnimPos", *kSlide = "ShiftPos";  // names of tweens

float randomUpTo(float most) {
    static std::minstd_rand dice;
    return std::uniform_real_distribution<float>(0, most)(dice);
}

// Lets an icon fall into its place, after so many seconds.
void drop(Node& node, float delay) {
    constexpr float kFadeTime = .6f, kFallTime = 1;            // seconds
    constexpr Vec3 kNearEye = {2, 2, 2}, kOnLawn = {1, 1, 1};  // how large the icon looks
    TweenAlpha::Get(node, kFade, 0, 1).FromTo(0, 1, kFadeTime, delay, TweenBase::EaseType::Linear);
    TweenScale::Get(node, kFall, kNearEye, kOnLawn).FromTo(kNearEye, kOnLawn, kFallTime, delay, TweenBase::EaseType::BounceOut);
}

// Ends the fall of an icon at once.
void land(Node& node) {
    if (auto* fade = TweenAlpha::Get(node, kFade)) fade->Init(1);
    if (auto* fall = TweenScale::Get(node, kFall)) fall->Init({1, 1, 1});
}

void slide(Node& node, Vec2 from, Vec2 to) {
    TweenPos::Get(node, kSlide, from, to).FromTo(from, to, .3f, 0.f, TweenBase::EaseType::QuadOut);
}

// Puts the middle of a node at this point, which is counted from the middle of its parent.
void centre(Node& node, Vec2 at, Vec2 size) {
    node.SetAnchorMin({.5f, .5f});
    node.SetAnchorMax({.5f, .5f});
    node.SetAnchoredPosition(at);
    node.SetSizeDelta(size);
}

// The card of the player as he is under the policy of the manager.
Field::Card withPolicy(const Field::Card& card, const Field::Deck& deck) {
    auto manager = ExtGetManagerData(deck);
    auto policy = ExtIsPolicyAbility(manager);
    if (!policy || card->is_empty) return card;

    auto combo = FormationComboUtil::GetValidFormationComboNotPlayer(
        deck->formation_id, deck->tactics_id, manager->ManagerBase->formation_combo_list);
    auto shown = clone(card);
    UpdatePlayerPolicy(shown, manager, policy, combo);
    return shown;
}

// The same look for when the bench turns: nobody falls or slides once more.
Field::Look withoutMoves(Field::Look look) {
    look.drops = false;
    look.slides = false;
    return look;
}

// Where the formation usually has this place of the eleven.
Vec2 placeIn(const FieldIconLayout& layout, const Field::Formation& formation, int posIdx) {
    constexpr int kFirstInList = 2;  // the keeper isn't in it
    auto place = formation ? formation->pos_xy_list.get(posIdx - kFirstInList) : nullptr;
    auto cell = place ? place->pos_list.get(0) : nullptr;
    return cell ? layout.GetPos(cell->pos_x, cell->pos_y) : layout.GetPos(kKeeper.x, kKeeper.y);
}

}  // namespace

struct Field::Filling {
    Look look;
    Ref<OrganizationModel> model;
    size_t count = 0;  // how many icons show somebody already
};

// ---- Its parts

void Field::Dress() {
    // All parts lie on one sheet, which Arrange() scales to the room that there is.
    Node& sheet = *Node::Create("Sheet", &node());
    centre(sheet, {}, {});
    for (auto* part : {mFieldImage.node(), mMarks.node(), mRoot.node(), mChangeBenchBtn.node(), mOpenBenchWindowBtn.node()})
        part->SetParent(&sheet);
    centre(*mMarks.node(), {}, {});
    centre(*mRoot.node(), {}, {});

    mFieldImage->SetCatchesRays(false);
    constexpr float kGrass = 16;  // around the lines
    constexpr Vec2 edge = {kGrass / kLawn.x, kGrass / kLawn.y};
    mFieldImage->SetField({edge.x, edge.y, 1 - 2 * edge.x, 1 - 2 * edge.y});

    for (Button* button : {mChangeBenchBtn.get(), mOpenBenchWindowBtn.get()}) {
        TextStyle style = engine::kit::text(20, palette::kAccent, TextAlign::MiddleCenter, engine::kit::kBold);
        style.bestFit = true;
        style.minSize = 13;
        style.maxSize = 20;
        button->label()->SetStyle(style);
        button->node().GetComponent<LayoutGroup>()->SetPadding({.x = 6, .y = 2});
    }

    mChangeBenchBtn->SetText("");  // placeParts() gives it an arrow instead
    mBenchWindowBadge.node()->SetParent(mOpenBenchWindowBtn.node());
}

void Field::OnCreate() {
    mChangeBenchBtn->onClick = bind(this, &Field::turnBench);
    mOpenBenchWindowBtn->onClick = bind(this, [this] { mOpenBenchWindow(); });
    mLength = kLawn.y;
    placeParts();
}

Vec2 Field::size() const {
    constexpr float kRows = FieldIconLayout::BENCH_WINDOW_ROW_COUNT, kColumns = kBench / kRows;
    if (mScope == Scope::Bench)
        return {kColumns * kIcon.x + (kColumns - 1) * FieldIconLayout::benchMarginX,
            kRows * (kIcon.y + FieldIconLayout::benchMarginY)};
    return {kLawn.x + (mScope == Scope::Pitch ? 0 : kBeside + kIcon.x), kLawn.y};
}

void Field::setScope(Scope scope) {
    mScope = scope;
    placeParts();
    engine::Layout::changed(node());
    engine::Layout::settle();  // now, since the places of the players depend on the room that the pitch gets
}

void Field::placeParts() {
    bool isWindow = mScope == Scope::Bench;
    bool hasBench = mScope == Scope::PitchAndBench;
    Vec2 lawn = {kLawn.x, mLength};
    Vec2 all = {size().x, isWindow ? size().y : mLength};
    Vec2 corner = all * -.5f;  // the lower left one, as seen from the middle
    float top = -corner.y;
    float benchX = corner.x + (hasBench ? lawn.x + kBeside : 0) + kIcon.x / 2;
    constexpr float kButtonRoom = kButton + kButtonGap;  // above the bench, and as much below it
    constexpr float kGridWidth = PosX_Base * (FieldIconLayout::columnMax + 1);
    constexpr float kGridHeight = PosY_Base * (FieldIconLayout::rowMax + 1);

    // The cells of the formations lie in the middle of the lawn's width. On a longer pitch, they are longer as well.
    mLayout.mFieldArea = {corner.x + (lawn.x - kGridWidth) / 2, corner.y + kFoot, kGridWidth, kGridHeight + mLength - kLawn.y};
    mLayout.mBenchTopPos = {benchX, top - kIcon.y / 2 - (hasBench ? kButtonRoom : 0)};
    mLayout.mBenchStep = isWindow ? kIcon.y + FieldIconLayout::benchMarginY : (mLength - 2 * kButtonRoom) / kBenchShown;

    centre(*mFieldImage.node(), {corner.x + lawn.x / 2, 0}, lawn);
    centre(*mOpenBenchWindowBtn.node(), {benchX, top - kButton / 2}, {kIcon.x, kButton});
    centre(*mChangeBenchBtn.node(), {benchX, corner.y + kButton / 2}, {kIcon.x, kButton});
    mFieldImage->SetActive(!isWindow);
    mChangeBenchBtn->SetActive(hasBench);
    mOpenBenchWindowBtn->SetActive(hasBench && mOpenBenchWindow);

    constexpr Color blue = palette::kAccent;
    const char* arrow = mBenchTopIndex ? "chevron-up" : "chevron-down";
    mChangeBenchBtn.node()->GetComponent<Image>()->SetShape(
        {.radius = 12, .border = 2, .borderColor = blue, .icon = arrow, .iconColor = blue});
}

engine::Extent Field::Width() const { return {.min = size().x * .4f, .preferred = size().x, .flexible = 1}; }

engine::Extent Field::Height(float width) const {
    constexpr float kMostWanted = 1.15f;  // in times its own size: a wider place doesn't make it ask for more height
    float height = std::min(width / size().x, kMostWanted) * size().y;
    return {.min = height * .6f, .preferred = height, .flexible = 1};
}

void Field::Arrange() {
    Rect room = node().rect();
    constexpr float kLargest = 1.3f;  // in times its own size, even if there is more room
    float scale = std::min({room.width / size().x, room.height / size().y, kLargest});
    Node& sheet = *mRoot->parent();
    sheet.SetLocalScale({scale, scale, 1});
    if (mScope != Scope::Bench) lengthen(std::clamp(room.height / scale, kLawn.y, kTallest));
}

// Makes the pitch this long: on a tall screen the rows lie further apart. An icon only knows the point where it belongs, so its
// cell or its place on the bench is found from that point first.
void Field::lengthen(float length) {
    if (std::abs(length - mLength) < 1) return;
    FieldIconLayout before = mLayout;
    mLength = length;
    placeParts();

    const Look atRest = {};  // nobody falls or slides
    for (auto& icon : mIconList) {
        auto& at = icon->mPlace;
        bool isOnBench = at.x > before.mFieldArea.right() + PosX_Base;  // it lies more than a cell beside the grid
        auto cell = before.GetPosData(at);
        int slot = int(std::nearbyint((before.mBenchTopPos.y - at.y) / before.mBenchStep));
        place(*icon, isOnBench ? mLayout.GetBenchPos(slot) : mLayout.GetPos(cell->pos_x, cell->pos_y), atRest);
    }
}

// ---- Icons

Field::Icon& Field::iconAt(size_t number) {
    while (mIconList.size() <= number) {
        Node* made = Node::Create("mPlayerIcon", mRoot);
        centre(*made, {}, kIcon);
        auto* icon = made->AddComponent<Icon>();
        icon->mOnClick = bind(this, [this, icon] { mIconClick(*icon); });
        EventListener::Get(*made).mOnDrag =
            bind(this, [this, icon](DragState state, PointerEvent& event) { drag(*icon, state, event); });
        mIconList.emplace_back(icon);
    }
    return *mIconList[number];
}

Ref<FieldPlayerState> Field::stateOf(const Card& card) {
    if (card->is_empty) return New<FieldPlayerState>();  // nothing of a free place is kept
    auto& state = mStates[card->uniq_id];
    if (!state) state = New<FieldPlayerState>();
    return state;
}

void Field::addIcon(Filling& filling, const Card& card, Vec2 to) {
    Icon& icon = iconAt(filling.count);
    ++filling.count;

    auto& model = filling.model;
    bool canEnhance = filling.look.showsBadges && model && !card->is_empty &&
                      ExtHasEnhancement(card, model->Data->item_list, model->PosCoin(IsZIzav(card)));
    Icon::ExtraInfo extra;
    auto& kits = filling.look.kits;
    if (model) extra = ExtraOf(*model, card);
    else if (kits) extra.mKit = kits->GetDefaultOrGk(card->pd_id);

    icon.mOnLongPress = mIconLongPress ? bind(this, [this, &icon] { mIconLongPress(icon); }) : Callback<>();
    icon.UpdateContents({.mDetail = card,
        .mDisplayMode = mDisplayMode,
        .mCanEnhance = canEnhance,
        .mExtraInfo = extra,
        .mIsNoReactWhenEmpty = filling.look.isNoReactWhenEmpty,
        .mHasFlames = mHasFlames,
        .mState = stateOf(card)});
    place(icon, to, filling.look);
}

void Field::place(Icon& icon, Vec2 to, const Look& look) {
    Vec2 from = icon.node().anchoredPosition();
    icon.mPlace = to;
    if (look.slides) return slide(icon.node(), from, to);

    if (auto* moving = TweenPos::Get(icon.node(), kSlide)) moving->Init(to);  // ends a slide that is still going on
    icon.node().SetAnchoredPosition(to);

    // The first players wait until the screen has come in.
    constexpr float kOpening = .3f;
    if (look.drops) drop(icon.node(), (mIsOpening ? kOpening : 0) + randomUpTo(.3f));
}

void Field::finish(const Filling& filling) {
    for (size_t i = filling.count; i < mIconList.size(); ++i) mIconList[i]->SetActive(false);
    mIsOpening = false;
}

// ---- Layouts

void Field::KeepInSight() {
    for (auto& icon : mIconList) land(icon->node());
    DaskExtensions::LeaveAfterimage({mMarks.node(), mRoot.node()}, DaskExtensions::Afterimage::Below);
}

void Field::fill(const Cards& cards, const Places& places, Filling filling) {
    if (filling.look.drops && !mIsOpening) KeepInSight();

    mCards = cards;
    setScope(filling.look.bench ? Scope::PitchAndBench : Scope::Pitch);
    for (auto& card : cards) {
        if (ExtIsField_PosIdx(card)) {
            auto cell = places.get(card->pos_idx - 1);
            addIcon(filling, card, cell ? mLayout.GetPos(cell->pos_x, cell->pos_y) : mLayout.GetPos(kKeeper.x, kKeeper.y));
            continue;
        }

        int slot = card->pos_idx - kFirstOfBench - mBenchTopIndex;
        bool isOnThisPage = slot >= 0 && slot < kBenchShown;
        if (filling.look.bench && isOnThisPage) addIcon(filling, card, mLayout.GetBenchPos(slot));
    }
    finish(filling);
    drawPairs();
}

Field::Icon::ExtraInfo Field::ExtraOf(const OrganizationModel& model, const Card& player) {
    return {.mScModeActPt = model.GetScModeActPt(player), .mKit = model.mUniformSettingGroup.GetDefaultOrGk(player->pd_id)};
}

int Field::PlanOf(const Deck& deck) {
    constexpr int kPlanB = 2;  // a value of pos_type, which counts from 1
    return deck->pos_type == kPlanB ? 1 : 0;
}

void Field::UpdatePosition(const Deck& deck, const Model& model, const Look& look) {
    if (model) model->WorkingDeck();  // makes the working decks, if another part of the game has dropped them
    auto& decks = OrganizationTempDeckData::Instance();
    auto working = decks && deck ? decks->GetTempDeck(deck->deck_idx) : nullptr;
    if (!working) return;

    mDeck = deck;
    mTacticsId = deck->tactics_id;
    int plan = look.posArrayType.value_or(PlanOf(deck));
    auto cards = working->GetPlayerDetailList().map([&](auto& card) { return withPolicy(card, deck); });
    fill(cards, working->PosList.get(plan), {look, model});

    mLayAgain = bind(this, [this, deck, model, still = withoutMoves(look)] { UpdatePosition(deck, model, still); });
}

void Field::SetEnemy(const Cards& players, const Places& places, bool bench) {
    SetEnemy(players, places, Look{.bench = bench, .isNoReactWhenEmpty = true});
}

void Field::SetEnemy(const Cards& players, const Places& places, const Look& look) {
    Cards all = players.copy();
    while (all.size() < kStarters + kBench) all.add(FreePlace(all.size() + 1));  // a short team leaves places free
    fill(all, places, {look});
    mLayAgain = bind(this, [this, players, places, still = withoutMoves(look)] { SetEnemy(players, places, still); });
}

void Field::SetEnemy(const Deck& deck, bool bench) {
    SetEnemy(deck->player_detail_list, deck->pos_list.get(PlanOf(deck)), bench);
}

void Field::SetBest11(const Cards& players, const Formation& formation) {
    SetPositionWithFormationBase(players, formation, {.isNoReactWhenEmpty = true, .kits = UniformSettingGroup()});
}

void Field::SetPositionWithFormationBase(const Cards& players, const Formation& formation, const Look& look) {
    setScope(Scope::Pitch);
    Filling filling{look};
    for (auto& card : players)
        if (ExtIsField_PosIdx(card)) addIcon(filling, card, placeIn(mLayout, formation, card->pos_idx));
    finish(filling);
}

void Field::SetBenchWindow(const Cards& bench, const Model& model, const Look& look) {
    setScope(Scope::Bench);
    Filling filling{look, model};
    constexpr bool kIsWindow = true;
    for (auto& card : bench) addIcon(filling, card, mLayout.GetBenchPos(card->pos_idx - kFirstOfBench, kIsWindow));
    finish(filling);
}

void Field::SetBenchDisplayType(BenchMoveBtnType type) { mBenchTopIndex = type == Up ? kBench - kBenchShown : 0; }

void Field::SetBenchWindowTuto(bool isDue) { mBenchWindowBadge->Set(isDue); }

void Field::EnableBtns(bool enable) {
    mChangeBenchBtn->SetInteractable(enable);
    mOpenBenchWindowBtn->SetInteractable(enable);
}

void Field::turnBench() {
    std::vector<Node*> substitutes;
    for (auto& icon : mIconList)
        if (icon->node().active() && ExtIsBench_PosIdx(icon->GetDetailData())) substitutes.push_back(&icon->node());
    DaskExtensions::LeaveAfterimage(substitutes);

    SetBenchDisplayType(mBenchTopIndex ? Down : Up);
    mLayAgain();
    mBenchMoveBtnDel();
}

// ---- Who is there

Field::Icon* Field::GetIcon(int64_t uniq_id) const {
    for (auto& icon : mIconList)
        if (icon->node().active() && icon->GetDetailData()->uniq_id == uniq_id) return icon.get();
    return nullptr;
}

Field::Icon* Field::SelectPlayer(const Card& player) {
    auto find = [&]() -> Icon* {
        if (!player->is_empty) return GetIcon(player->uniq_id);

        // A free place has no player's id, so it is found by its number.
        for (auto& icon : mIconList)
            if (icon->node().active() && icon->GetDetailData()->pos_idx == player->pos_idx) return icon.get();
        return nullptr;
    };
    if (Icon* icon = find()) return icon;
    turnBench();
    return find();
}

std::vector<Field::Icon*> Field::Starters() const {
    std::vector<Icon*> all;
    for (auto& icon : mIconList)
        if (icon->node().active() && !icon->IsEmpty() && ExtIsField_PosIdx(icon->GetDetailData())) all.push_back(icon.get());
    return all;
}

// ---- What it shows of them

void Field::SwitchDisplay() {
    DaskExtensions::DissolveScreen({mRoot.node()});
    int next = int(mDisplayMode) + 1;
    bool isClubHidden = !Context2::IsEnableClubTeam();
    if (next == int(DisplayMode::Club) && isClubHidden) ++next;
    SwitchDisplay(next < int(DisplayMode::MAX) ? DisplayMode(next) : DisplayMode::Condition);
}

void Field::SwitchDisplay(DisplayMode mode) {
    mDisplayMode = mode;
    for (auto& icon : mIconList) icon->SwitchDisplay(mode);
    drawPairs();
}

void Field::SetFieldPlayerIconEnableDraw(bool isEnable) {
    for (auto& icon : mIconList) icon->SetEnableDraw(isEnable);
}

// ---- Fingers

Vec2 Field::inField(Vec2 point) const { return (mRoot->world().inverse() * Vec3(point)).xy(); }

bool Field::Catches(Vec2 point) const { return node().rect().contains(point); }

void Field::OnPointerClick(PointerEvent&) { mFieldClick(); }

bool Field::IsMoving() const {
    for (auto& icon : mIconList)
        if (auto* move = TweenPos::Get(icon->node(), kSlide); move && move->running()) return true;
    return false;
}

Field::Icon* Field::iconUnder(Vec2 point, const Icon& except) const {
    for (auto& icon : mIconList) {
        Vec2 away = point - icon->node().anchoredPosition();
        bool isThere = std::abs(away.x) < kIcon.x / 2 && std::abs(away.y) < kIcon.y / 2;
        if (isThere && icon.get() != &except && icon->node().active()) return icon.get();
    }
    return nullptr;
}

void Field::drag(Icon& icon, DragState state, PointerEvent& event) {
    if (state == DragState::Begin) {
        if (!mIconDrag || icon.IsEmpty() || mDragged || IsMoving()) return;

        mDragged = &icon;
        land(icon.node());
        mGrip = icon.node().anchoredPosition() - inField(event.pressPosition);
        icon.node().SetSiblingIndex(mRoot->childCount() - 1);  // above all other icons
        constexpr float kLifted = 1.12f;                       // an icon in the hand looks nearer
        icon.node().SetLocalScale({kLifted, kLifted, 1});
    }
    if (mDragged != &icon) return;  // this drag was refused when it began

    Vec2 finger = inField(event.position);
    icon.node().SetAnchoredPosition(finger + mGrip);
    Icon* over = iconUnder(finger, icon);
    for (auto& other : mIconList) other->SetCursor(other.get() == over || other.get() == &icon);

    if (state == DragState::End) return letGo(icon, over);
    mIconDrag(icon, state, over);
}

// The finger may have left while the game rested: whom it dragged returns to his place, and nobody changes.
void Field::OnPause(bool paused) {
    if (paused || !mDragged) return;
    mDragged->node().SetAnchoredPosition(mDragged->mPlace);
    letGo(*mDragged, nullptr);
}

// Icons belong to places, and players move from one to another. If two have changed places, each icon has the other player now,
// and slides from where he was.
void Field::letGo(Icon& icon, Icon* over) {
    Vec2 from = icon.node().anchoredPosition();
    int64_t draggedId = icon.GetDetailData()->uniq_id;
    mDragged = nullptr;
    icon.node().SetLocalScale({1, 1, 1});
    for (auto& other : mIconList) other->SetCursor(false);

    mIconDrag(icon, DragState::End, over);  // here the screen may let the two change places

    bool areSwapped = over && over->GetDetailData()->uniq_id == draggedId;
    if (areSwapped) slide(over->node(), from, over->mPlace);
    slide(icon.node(), areSwapped ? over->mPlace : from, icon.mPlace);
}

void Field::PlayDropIconAnim(Node& icon) { drop(icon, 0); }

void Field::ShowMoveArea(const Icon* icon, bool isAllowed) {
    int posIdx = icon && mDeck ? icon->GetDetailData()->pos_idx : 0;

    // The cells where he may stand in a team of eleven: lowest and highest x, lowest and highest y. The keeper has none.
    auto area = posIdx > kKeeperIdx ? GetPosDetailArea(mDeck->formation_id, posIdx, kStarters) : Array<int>();
    if (area.size() < 4) return mMarks->HideOutline();

    // Rows are counted downwards: area[3] is the lowest on the screen.
    Vec2 low = mLayout.GetPos(area[0], area[3]) - kIcon * .5f;
    Vec2 size = mLayout.GetPos(area[1], area[2]) + kIcon * .5f - low;
    mMarks->SetOutline({low.x, low.y, size.x, size.y}, isAllowed);
}

bool Field::CanMove(const Icon& icon, Ref<SSvPosition>& pos, int plan) const {
    pos = mLayout.GetPosData(icon.node().anchoredPosition());
    auto& decks = OrganizationTempDeckData::Instance();
    auto working = decks && mDeck ? decks->GetTempDeck(mDeck->deck_idx) : nullptr;
    int posIdx = working ? working->GetPlayerPosIdx(icon.GetDetailData()->uniq_id) : 0;

    // The cells where he may stand: lowest and highest x, lowest and highest y.
    auto area = GetPosDetailArea(mDeck ? mDeck->formation_id : 0, posIdx, kStarters);
    if (posIdx <= kKeeperIdx || area.size() < 4) return false;
    if (pos->pos_x < area[0] || pos->pos_x > area[1] || pos->pos_y < area[2] || pos->pos_y > area[3]) return false;

    // The list has a cell for each pos_idx, from 1. He may not stand too close to anybody but himself.
    int otherIdx = 0;
    for (auto& other : working->PosList.get(plan)) {
        bool isClose =
            std::abs(other->pos_x - pos->pos_x) < PosEditMarginX && std::abs(other->pos_y - pos->pos_y) < PosEditMarginY;
        ++otherIdx;
        if (otherIdx != posIdx && isClose) return false;
    }
    return true;
}

}  // namespace Palvo::Scenes::Organization
