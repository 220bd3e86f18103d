/*
 * Tests the pitch as a widget and the rules for which players an ability reaches. The Pitch
 * fixture signs a squad, makes temporary decks from it and shows it in a Field; its helpers
 * address players by position number and play touches frame by frame. A drag that ends on another
 * icon swaps the two players in the working deck and shows the field again. The Reach tests need
 * no widget: they load a small master with one ability and place players by hand.
 */
#include "api/Career.h"
#include "api/Deck.h"
#include "api/MasterPlayer.h"
#include "api/MatchTeam.h"
#include "api/Player.h"
#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/Window.h"
#include "engine/ui.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "model/squad/OrganizationModel.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"
#include "sandbox/master/Master.h"
#include "sandbox/server/rules/Squad.h"
#include "tests/Hand.h"
#include "tests/model/GameData.h"
#include "widgets/pitch/Field.h"
#include "widgets/pitch/FieldMarks.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;
using namespace Scenes::Organization;

namespace {

struct View : Component {
    ELEMENT(Field, mField);
};

// The career and the view come from their initializers, before the body runs. The decks are made
// in the body, because they need the squad that is signed there, which in turn needs the master.
struct Pitch : testing::Test {
    Pitch() {
        useWholeMaster();
        career->is_own = 1;
        sandbox::signSquad(*career, sandbox::Master());
        decks = New<OrganizationTempDeckData>(career->decks, career->players);
        field().mIconDrag = bind(&field(), [this](Field::Icon& icon, Field::DragState state, Field::Icon* over) {
            // Letting go where no icon is swaps nobody, and the dragged icon returns to its place.
            if (state != Field::DragState::End || !over) return;
            working()->ChangePlayer(icon.GetDetailData(), over->GetDetailData());
            show();
        });
        show();
        settle();
    }
    Field& field() { return *view->mField; }
    Ref<TempDeck> working() { return decks->GetTempDeck(1); }
    // Positions count from 1, the list from 0: at(11) reads element 10. Numbers from 12 on are the
    // bench.
    TempDeck::Card at(int posIdx) { return working()->GetPlayerDetailList()[posIdx - 1]; }
    // Goes by the player who holds the position now, so after a swap the same number gives another
    // icon. The player must be in sight: for one on the hidden part of the bench GetIcon gives
    // null, which would be dereferenced here.
    Field::Icon& icon(int posIdx) { return *field().GetIcon(at(posIdx)->uniq_id); }
    void show(const Field::Look& look = {}) { field().UpdatePosition(career->decks[0], nullptr, look); }

    static Vec2 placeOf(Component& part) { return part.node().position().xy(); }
    // Moves the finger in four equal steps with a frame after each and leaves it down, so that a
    // test can look at the icon in mid-drag. letGo has to follow.
    void drag(Component& from, Vec2 to) {
        Vec2 start = placeOf(from);
        Input::touch(0, Touch::Began, start);
        settle(1);
        for (int i = 1; i <= 4; ++i) {
            Input::touch(0, Touch::Moved, start + (to - start) * (float(i) / 4));
            settle(1);
        }
    }
    void letGo(Vec2 at) {
        Input::touch(0, Touch::Ended, at);
        settle(60);
    }

    Ref<sandbox::Career> career = New<sandbox::Career>();
    Ref<OrganizationTempDeckData> decks;
    View* view = CreateFromTemplate<View>("view", Look::Page);
};

}  // namespace

TEST_F(Pitch, aDraggedPlayerFollowsTheFingerAndTakesThePlaceWhereHeIsLetGo) {
    auto forward = at(11);
    auto defender = at(3);
    Vec2 home = placeOf(icon(11));
    Vec2 target = placeOf(icon(3));
    drag(icon(11), target);
    // Nobody has been swapped yet, so icon(11) is still the dragged forward; after letGo it is the
    // defender.
    EXPECT_LT((placeOf(icon(11)) - target).length(), 1);
    letGo(target);
    EXPECT_EQ(at(3)->uniq_id, forward->uniq_id);
    EXPECT_LT((placeOf(icon(3)) - target).length(), 1);
    EXPECT_LT((placeOf(icon(11)) - home).length(), 1);
    EXPECT_EQ(icon(11).GetDetailData()->uniq_id, defender->uniq_id);

    Vec2 away = placeOf(icon(1)) + Vec2{-150, 0};  // nobody stands there
    drag(icon(3), away);
    letGo(away);
    EXPECT_LT((placeOf(icon(3)) - target).length(), 1);
    EXPECT_EQ(at(3)->uniq_id, forward->uniq_id);
    EXPECT_EQ(flaws(), "");
}

TEST_F(Pitch, theBenchIsTurnedOverForWhoIsNotSeen) {
    EXPECT_TRUE(field().GetIcon(at(12)->uniq_id));
    EXPECT_FALSE(field().GetIcon(at(20)->uniq_id));
    // SelectPlayer turns the bench to reach position 20, which takes 12 out of sight.
    EXPECT_TRUE(field().SelectPlayer(at(20)));
    EXPECT_FALSE(field().GetIcon(at(12)->uniq_id));
    show({.bench = false});
    EXPECT_EQ(field().GetIcon(at(20)->uniq_id), nullptr);
    EXPECT_EQ(field().Starters().size(), 11u);
}

TEST_F(Pitch, aTeamStaysInSightUntilTheNextOneComesDown) {
    startDrawing();
    auto seen = [] {
        std::string path = files::cacheFolder() + "/pitch.png";
        EXPECT_TRUE(engine::Window::savePicture(path));
        return engine::Graphics::pixels(*engine::Texture::fromFile(*files::read(path)));
    };
    settle(120);
    auto before = seen();
    show({.drops = true});
    settle(1);
    auto after = seen();
    ASSERT_EQ(after.size(), before.size());
    // The greatest difference of a single byte; an average would hide one icon that has vanished.
    int furthest = 0;
    for (size_t i = 0; i < before.size(); ++i) furthest = std::max(furthest, std::abs(before[i] - after[i]));
    EXPECT_LT(furthest, 8);

    settle(120);
    EXPECT_FALSE(exists("Afterimage"));
}

TEST_F(Pitch, cellsAndPlacesAgree) {
    auto& layout = field().layout();
    for (auto [x, y] : {std::pair(0, 0), {10, 19}, {20, 7}}) {
        auto cell = layout.GetPosData(layout.GetPos(x, y));
        EXPECT_EQ(std::pair(cell->pos_x, cell->pos_y), std::pair(x, y));
    }
    // Columns grow with x, rows against y: 50 to the right is two columns, 20 to 22, and 70 up is
    // two rows, 0 to -2. Cells beyond the edge aren't clamped.
    EXPECT_EQ(layout.GetPosData(layout.GetPos(20, 0) + Vec2{50, 70})->pos_x, 22);
    EXPECT_EQ(layout.GetPosData(layout.GetPos(20, 0) + Vec2{50, 70})->pos_y, -2);
}

TEST_F(Pitch, everybodyKeepsHisPlaceWhenThePitchGetsShorter) {
    auto cellOf = [this](int posIdx) {
        auto cell = field().layout().GetPosData(icon(posIdx).mPlace);
        return std::pair(cell->pos_x, cell->pos_y);
    };
    auto defender = cellOf(3);
    float width = field().layout().mFieldArea.width;
    float length = field().layout().mFieldArea.height;
    // The width stays and the length shrinks, so a place kept in units could now fall into another
    // cell.
    view->node().SetSize({750, 800});
    settle();
    EXPECT_EQ(field().layout().mFieldArea.width, width);
    EXPECT_LT(field().layout().mFieldArea.height, length);
    EXPECT_EQ(cellOf(3), defender);
    EXPECT_EQ(icon(13).mPlace, field().layout().GetBenchPos(1));
}

TEST_F(Pitch, aPlayerMovesWithinHisAreaAndNotIntoAnother) {
    auto& moved = icon(3);
    auto cell = career->decks[0]->pos_list[0][2];
    auto canStandAt = [&](int x, int y) {
        Ref<SSvPosition> found;
        // Really moves the icon and leaves it there, so the cells tried below are reckoned from
        // the deck and not from where the icon is.
        moved.node().SetAnchoredPosition(field().layout().GetPos(x, y));
        return field().CanMove(moved, found, 0);
    };
    EXPECT_TRUE(canStandAt(cell->pos_x, cell->pos_y - 1));
    EXPECT_FALSE(canStandAt(cell->pos_x, cell->pos_y - 3));  // out of his area
    auto neighbour = career->decks[0]->pos_list[0][3];
    int towards = neighbour->pos_x > cell->pos_x ? 2 : -2;
    EXPECT_FALSE(canStandAt(cell->pos_x + towards, cell->pos_y));
    Ref<SSvPosition> found;
    EXPECT_FALSE(field().CanMove(icon(1), found, 0));  // the goalkeeper stays
}

TEST_F(Pitch, theGaugeFillsLevelByLevel) {
    auto exp = New<SSvMatchResultPlayerExp>();
    exp->player_uid = at(11)->uniq_id;
    exp->cur_level = 10;
    exp->new_level = 12;
    auto total = [&](int level) { return GetPlayerExp(at(11)->rarity, level)->total_now; };
    exp->cur_exp = total(10);
    exp->new_exp = total(12);
    field().ShowExp({exp});
    EXPECT_EQ(shown("mLvTxt", 10), "Lv.10");
    // ExucuteLvUp is called once a frame until it returns false; the cap makes a gauge that never
    // ends fail rather than hang.
    int frames = 0;
    while (field().ExucuteLvUp() && ++frames < 300) settle(1);
    EXPECT_LT(frames, 300);
    EXPECT_EQ(shown("mLvTxt", 10), "Lv.12");
}

TEST_F(Pitch, gaugesAndMarksStayWithTheirPlayersWhenTheBenchIsTurned) {
    auto learnt = [&](int posIdx, int from, int to) {
        auto exp = New<SSvMatchResultPlayerExp>();
        exp->player_uid = at(posIdx)->uniq_id;
        exp->cur_level = from;
        exp->new_level = to;
        exp->cur_exp = GetPlayerExp(at(posIdx)->rarity, from)->total_now;
        exp->new_exp = GetPlayerExp(at(posIdx)->rarity, to)->total_now;
        return exp;
    };

    // The eleven starters take icons 0 to 10, the visible bench 11 to 16. Once turned, these six
    // hold positions 15 to 20 and not 18 onwards, so the two views overlap.
    constexpr int kFirstOfBench = 11, kLastOfBench = 16;  // among the icons
    int turned = 0;
    field().mBenchMoveBtnDel = bind(&field(), [&] { ++turned; });
    // Player 12 is in sight and 20 isn't; both gauges have to finish although the bench is turned
    // before they run.
    field().ShowExp({learnt(12, 3, 5), learnt(20, 7, 8)});
    icon(12).SetMark(Field::Icon::Assistant, true);

    press("mChangeBenchBtn");
    for (int frames = 0; field().ExucuteLvUp() && frames < 300; ++frames) settle(1);

    EXPECT_EQ(turned, 1);
    // Position 15 has learnt nothing, so the icon must show his own level and not that of 12, who
    // used it before.
    EXPECT_EQ(shown("mLvTxt", kFirstOfBench), "Lv." + std::to_string(at(15)->lv));
    EXPECT_EQ(shown("mLvTxt", kLastOfBench), "Lv.8");
    EXPECT_FALSE(icon(15).HasMark(Field::Icon::Assistant));

    press("mChangeBenchBtn");
    EXPECT_EQ(shown("mLvTxt", kFirstOfBench), "Lv.5");
    EXPECT_TRUE(icon(12).HasMark(Field::Icon::Assistant));
}

TEST_F(Pitch, aDeckStandsInThePlanThatItHasChosen) {
    auto deck = clone(career->decks[0]);
    deck->player_detail_list = working()->GetPlayerDetailList();
    // Makes the two plans differ by two columns, or the check couldn't tell them apart. pos_type
    // counts from 1: type 2 stands for plan 1.
    deck->pos_list[1][10]->pos_x = deck->pos_list[0][10]->pos_x + 2;
    for (auto [type, plan] : {std::pair(1, 0), {2, 1}}) {
        deck->pos_type = type;
        field().SetEnemy(deck);
        EXPECT_EQ(field().layout().GetPosData(icon(11).mPlace)->pos_x, deck->pos_list[plan][10]->pos_x);
    }
}

TEST_F(Pitch, passingEffectsEndAndLeaveTheLinesOfTheTactics) {
    field().SwitchDisplay(Field::DisplayMode::Tactics);
    field().PlayCombinations();
    // The last argument decides between a passing effect and a lasting one: after 300 frames the
    // Lane is over and the Area still plays.
    icon(3).PlayEffect(Field::Icon::Lane, true);
    icon(3).PlayEffect(Field::Icon::Area, false);
    settle(300);
    EXPECT_FALSE(icon(3).IsPlaying(Field::Icon::Lane));
    EXPECT_TRUE(icon(3).IsPlaying(Field::Icon::Area));
    EXPECT_EQ(field().node().GetComponentInChildren<FieldMarks>()->lines().size(), 55u);
}

TEST_F(Pitch, anOwnerIsHighlightedTogetherWithThoseWhomHisAbilityReaches) {
    constexpr int kInStep = 151;  // an ability that reaches the players near its owner
    constexpr int kItsTactics = 10003;
    // Clears the squad's own abilities and gives everybody the same tactics, so that only the
    // abilities set below can reach anyone.
    for (auto& card : career->players) {
        card->tact_attr = kItsTactics;
        for (auto& ability : card->abis) ability->vals = {0, 0, 0};
    }
    at(6)->abis[0]->vals = {kInStep, 1, 0};
    career->decks[0]->tactics_id = kItsTactics;
    decks = New<OrganizationTempDeckData>(career->decks, career->players);
    show();

    // Compares those who are reached with those who are highlighted. At least two must be reached,
    // or "all" could mean the owner alone.
    auto highlighted = [this](const Field::Icon* chosen) {
        field().ShowReach(chosen);
        int reached = 0;
        int count = 0;
        for (auto* one : field().Starters()) {
            reached += one->IsPlaying(Field::Icon::Combination);
            count += one->IsHighlighted(Field::Icon::Combination);
        }
        EXPECT_GT(reached, 1);
        return count == reached ? "all" : count ? "some" : "nobody";
    };
    EXPECT_STREQ(highlighted(nullptr), "nobody");
    EXPECT_STREQ(highlighted(&icon(6)), "all");
    EXPECT_STREQ(highlighted(&icon(7)), "nobody") << "he has no ability himself";

    constexpr int kCallingOut = 171;  // an ability that reaches the players in its owner's part of the pitch
    auto ability = GetAbilityBaseFromId(kCallingOut);
    ability->tgt_tactics = kItsTactics;
    at(8)->abis[0]->vals = {kCallingOut, 1, 0};
    EXPECT_STREQ(highlighted(nullptr), "all") << "both abilities reach them";
}

// An owner reaches two columns to the right and three rows up; those of his tactics only.
TEST(Reach, ofACombinationAbilityIsABoxAroundItsOwner) {
    useMaster(R"({"PlayerAbility": [{"ability_id": 7, "view_attr": 7, "tgt_tactics": 10002,
        "area_x_plus": 2, "area_x_minus": 1, "area_y_plus": 1, "area_y_minus": 3}]})");
    auto card = [](int tactics) {
        auto made = New<SSvPlayerDetail>();
        made->tact_attr = tactics;
        return made;
    };

    auto owner = card(10002);
    auto ability = card(0);
    auto owned = New<SSvAbility>();
    owned->vals = {7, 1, 0};
    owner->abis = {owned};
    PlacedStarter holder{nullptr, owner, 10, 8};

    // The limits themselves lie outside. From (10, 8) the box holds columns above 9 and below 12
    // and rows above 5 and below 9, so (11, 6) is in and (12, 8) out.
    const struct {
        int tactics, x, y;
        bool isReached;
    } cases[] = {{10002, 11, 6, true}, {10002, 10, 8, true}, {10002, 12, 8, false}, {10002, 9, 8, false}, {10002, 10, 5, false},
        {10002, 10, 9, false}, {10001, 10, 7, false}};
    for (auto& c : cases)
        EXPECT_EQ(ReachesByCombination(holder, {nullptr, card(c.tactics), c.x, c.y}, 10002), c.isReached) << c.x << " " << c.y;

    // The owner stands in his own box, so only the team's tactics, 10001 against 10002, rule him
    // out.
    EXPECT_FALSE(ReachesByCombination(holder, holder, 10001));  // the team plays otherwise
}

// The rows of the pitch: the attack goes to 4, the midfield to 11, the defence to 17.
TEST(Reach, ofAnAreaAbilityIsThePartOfThePitchWhereItsOwnerStands) {
    useMaster(R"({"PlayerAbility": [{"ability_id": 10, "view_attr": 10, "tgt_tactics": 10002, "country": 0, "club_team": 7}]})");
    auto owner = New<SSvPlayerDetail>();
    auto owned = New<SSvAbility>();
    owned->vals = {10, 1, 0};
    owner->abis = {owned};
    owner->tact_attr = 10002;
    owner->club = 7;
    owner->country = 1;
    // Attack and midfield are on, the defence is off. Row 4 is still attack and row 5 midfield,
    // while row 12 belongs to the defence and gives no area at all, written as -1 below.
    owner->areas = {1, 1, 0};

    const struct {
        int y, area;
    } rows[] = {{3, 0}, {4, 0}, {5, 1}, {11, 1}, {12, -1}, {18, -1}};
    for (auto [y, area] : rows) {
        auto areas = AreasInForce({nullptr, owner, 10, y}, 10002);
        EXPECT_EQ(areas.empty() ? -1 : areas[0], area) << y;
    }

    PlacedStarter holder{nullptr, owner, 10, 8};
    auto other = clone(owner);
    // Column 2 is far from 10, but only the row counts, here 6 in the midfield. Row 2 is attack,
    // and club 8 isn't the ability's 7, so both of those fail.
    EXPECT_TRUE(ReachesInArea(holder, {nullptr, other, 2, 6}, 1));
    EXPECT_FALSE(ReachesInArea(holder, {nullptr, other, 2, 2}, 1));
    other->club = 8;
    EXPECT_FALSE(ReachesInArea(holder, {nullptr, other, 2, 6}, 1));
}

// A player made from a photo has no club, and an ability for a country names none.
TEST(Reach, ofAnAbilityForACountryLeavesOutForeignersWithoutAClub) {
    useMaster(R"({"PlayerAbility": [{"ability_id": 10, "view_attr": 10, "tgt_tactics": 10002, "country": 1, "club_team": 0}]})");
    auto owner = New<SSvPlayerDetail>();
    auto owned = New<SSvAbility>();
    owned->vals = {10, 1, 0};
    owner->abis = {owned};
    owner->tact_attr = 10002;
    owner->country = 1;

    PlacedStarter holder{nullptr, owner, 10, 8};
    auto other = clone(owner);
    EXPECT_TRUE(ReachesInArea(holder, {nullptr, other, 2, 6}, 1));
    // The absent club agrees with club_team 0, which must not count as a match.
    other->country = 2;
    EXPECT_FALSE(ReachesInArea(holder, {nullptr, other, 2, 6}, 1));
}
