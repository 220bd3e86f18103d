// What a pitch shows of the abilities of its players.
#include "api/Deck.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "widgets/pitch/Field.h"
#include "widgets/pitch/FieldMarks.h"

#include <algorithm>

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using namespace FieldDefine;

static constexpr float kCombinationSeconds = 4;
static constexpr bool kHighlighted = true, kCombinationsOnly = true;

PlacedStarters Field::placedStarters() const {
    PlacedStarters all;
    for (Icon* icon : Starters()) {
        // A player who is being dragged counts where the finger holds him.
        auto cell = mLayout.GetPosData(icon == mDragged.get() ? icon->node().anchoredPosition() : icon->mPlace);
        all.push_back({icon, icon->GetDetailData(), cell->pos_x, cell->pos_y});
    }
    return all;
}

static std::vector<FieldMarks::Line> linesOf(const std::vector<Pair>& pairs, bool combinationsOnly = false) {
    std::vector<FieldMarks::Line> lines;
    for (auto& pair : pairs)
        if (pair.isCombination || !combinationsOnly)
            lines.push_back({pair.from->icon, pair.to->icon, pair.grade, pair.isCombination});
    return lines;
}

void Field::drawPairs() {
    auto starters = placedStarters();
    bool isOn = mDisplayMode == DisplayMode::Tactics;
    mMarks->SetLines(isOn ? linesOf(PairsOf(starters, mTacticsId)) : std::vector<FieldMarks::Line>());
}

void Field::SetCombinationAlpha(float alpha) { mMarks->SetAlpha(alpha); }

void Field::PlayCombinations() {
    if (mDragged) return;  // the lines would follow the player who is being dragged
    auto starters = placedStarters();
    mMarks->PlayLines(linesOf(PairsOf(starters, mTacticsId), kCombinationsOnly), kCombinationSeconds);
    for (auto& one : starters)
        if (HasCombination(one, mTacticsId)) one.icon->PlayEffect(Icon::Combination, kHighlighted, kCombinationSeconds);
}

// ---- Areas

// Where these areas lie on the pitch. Each has all columns, and rows around the row DEFAULT_AREA_POS. Rows count from the top.
std::vector<Rect> Field::rectsOf(const Array<int>& areas) const {
    std::vector<Rect> all;
    for (int type : areas) {
        auto& area = kAreas[type];
        int firstRow = DEFAULT_AREA_POS - area.up;
        int lastRow = DEFAULT_AREA_POS + area.down;
        Rect field = mLayout.mFieldArea;
        float cell = mLayout.cellHeight();
        float foot = field.top() - cell * float(lastRow + 1);
        all.push_back({field.x, foot, field.width, cell * float(lastRow - firstRow + 1)});
    }
    return all;
}

template <class T>
static void addOnce(Array<T>& all, const T& one) {
    if (!all.contains(one)) all.add(one);
}

template <class Reached>
static void forEachReached(const PlacedStarters& starters, int tacticsId, Reached reached) {
    for (auto& owner : starters)
        for (int area : AreasInForce(owner, tacticsId))
            for (auto& other : starters)
                if (ReachesInArea(owner, other, area)) reached(owner, other, area);
}

// Sets nothing: returns the area abilities that reach somebody.
AbilitySummary Field::SetArea() const {
    Array<AbilityRow> abilities(0);
    Array<int> areas(0);
    forEachReached(placedStarters(), mTacticsId, [&](auto& owner, auto&, int area) {
        addOnce(abilities, ExtGetValidAreaAbilityBase(owner.card));
        addOnce(areas, area);
    });
    return ExtSetArea(abilities, areas);
}

// A player is highlighted when his own ability reaches him, and stays so when the abilities of others reach him, too.
void Field::PlayAreaAnimation() {
    Array<int> areas(0);
    Array<int64_t> reachedByOwn(0);
    forEachReached(placedStarters(), mTacticsId, [&](auto& owner, auto& other, int area) {
        addOnce(areas, area);
        if (other.icon == owner.icon) addOnce(reachedByOwn, owner.card->uniq_id);
        other.icon->PlayEffect(Icon::Area, reachedByOwn.contains(other.card->uniq_id));
    });
    mMarks->SetAreas(rectsOf(areas));
}

void Field::StopAreaAnimation() {
    for (auto& [id, state] : mStates) state->effects[Icon::Area] = {};
    mMarks->SetAreas({});
}

bool Field::AreAreasLit() const { return mMarks->hasAreas(); }

void Field::PlayLanes(const Array<int>& laneTypes) {
    // The first column of each lane and how many it has, by lane type from 1: centre, left, right. The outer lanes go a column
    // beyond the grid.
    constexpr struct {
        float first, count;
    } kLanes[] = {{5, 11}, {-1, 6}, {16, 6}};
    Rect field = mLayout.mFieldArea;
    float foot = field.y - mLayout.cellHeight() / 2;  // the cells lie a little too high on the lawn, and the lanes don't
    std::vector<Rect> lanes;
    for (int type : laneTypes)
        lanes.push_back({field.x + PosX_Base * kLanes[type - 1].first, foot, PosX_Base * kLanes[type - 1].count, field.height});
    mMarks->PlayLanes(std::move(lanes));
}

// Players whom an ability joins with others are drawn over the rest.
void Field::SortIconCombination() {
    for (auto& one : placedStarters())
        if (HasCombination(one, mTacticsId)) one.icon->node().SetSiblingIndex(mRoot->childCount() - 1);
}

void Field::StopCombinations() {
    for (auto& [id, state] : mStates) state->effects[Icon::Combination] = {};
    mMarks->PlayLines({}, 0);
}

void Field::StopAbilities() {
    StopCombinations();
    StopAreaAnimation();
    constexpr int kAbilityMarks = 1 << Icon::CombinationHolder | 1 << Icon::AreaHolder;
    for (auto& [id, state] : mStates) state->marks &= uint8_t(~kAbilityMarks);
    mMarks->SetBoxes({});
    drawPairs();  // players may have been moved, and whom an ability joins depends on where they stand
}

// ---- While places are changed

static FieldMarks::Box boxOf(const PlacedStarter& owner, int tacticsId, float cellHeight) {
    auto ability = ExtGetValidCombinationAbilityBase(owner.card, tacticsId);
    // Rows count downwards. Each number counts the owner's own cell, in the middle of which he stands.
    float left = float(ability->area_x_minus) - .5f;
    float down = float(ability->area_y_plus) - .5f;
    float width = float(ability->area_x_plus + ability->area_x_minus - 1);
    float height = float(ability->area_y_plus + ability->area_y_minus - 1);
    return {owner.icon, {-left * PosX_Base, -down * cellHeight, width * PosX_Base, height * cellHeight}};
}

AbilitySummary Field::ShowReach(const Icon* selected) {
    StopAbilities();
    auto starters = placedStarters();
    // Whoever has an ability and is chosen shows it alone, and is highlighted together with all whom it reaches.
    bool showsOwn = std::any_of(starters.begin(), starters.end(), [&](auto& one) {
        if (one.icon != selected) return false;
        if (HasCombination(one, mTacticsId)) return true;
        auto areaAbility = ExtGetValidAreaAbilityBase(one.card);
        return ExtGetAreaAbility(one.card, mTacticsId, areaAbility);  // whether it counts with these tactics, wherever he stands
    });

    std::vector<FieldMarks::Box> boxes;
    Array<AbilityRow> abilities(0);
    Array<int> areas(0);

    for (auto& owner : starters) {
        if (showsOwn && owner.icon != selected) continue;
        if (HasCombination(owner, mTacticsId)) {
            boxes.push_back(boxOf(owner, mTacticsId, mLayout.cellHeight()));
            owner.icon->SetMark(Icon::CombinationHolder, true);
            for (auto& other : starters)
                if (ReachesByCombination(owner, other, mTacticsId)) other.icon->PlayEffect(Icon::Combination, showsOwn);
            if (showsOwn) owner.icon->PlayEffect(Icon::Combination, kHighlighted);
        }

        for (int area : AreasInForce(owner, mTacticsId)) {
            addOnce(areas, area);
            addOnce(abilities, ExtGetValidAreaAbilityBase(owner.card));
            owner.icon->SetMark(Icon::AreaHolder, true);
            for (auto& other : starters)
                if (ReachesInArea(owner, other, area)) other.icon->PlayEffect(Icon::Area, showsOwn);
            if (showsOwn) owner.icon->PlayEffect(Icon::Area, kHighlighted);
        }
    }

    // Whom both kinds of ability reach is highlighted in any case.
    for (auto& one : starters)
        if (one.icon->IsPlaying(Icon::Combination) && one.icon->IsPlaying(Icon::Area))
            for (auto kind : {Icon::Combination, Icon::Area}) one.icon->PlayEffect(kind, kHighlighted);

    mMarks->SetBoxes(std::move(boxes));
    mMarks->SetAreas(rectsOf(areas));
    return ExtSetArea(abilities, {});  // nobody asks this summary in which areas they count
}

}  // namespace Palvo::Scenes::Organization
