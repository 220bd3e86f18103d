/*
 * Exercises many small interface parts, one or two to a test: paging, tables, alignment,
 * scrolling, hit areas, particles, styles, clips and swipes. A test builds its nodes in code or
 * opens a ready screen, lets frames pass with settle(), and then compares positions, counts or
 * text. Layout and touches take effect in a frame, so the settle() between a change and its check
 * is needed. Callbacks write into a shared log where their order or number matters.
 */
#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "framework/ui/Manager.h"
#include "tests/Hand.h"
#include "tools/Screens.h"
#include "ui/Animations.h"
#include "ui/Pagers.h"
#include "ui/TableView.h"
#include "ui/TextRow.h"
#include "ui/TextScroll.h"
#include "ui/TouchGesture.h"
#include "ui/art/Affectors.h"
#include "ui/art/Effects.h"
#include "ui/art/Styles.h"
#include "ui/layered/Followers.h"

#include <gtest/gtest.h>

namespace {

using namespace RORUR::Ui;
namespace Particle = RORUR::Art::Particle;

// Tests that only append to it and then compare the whole text need it to be empty when they
// begin.
std::string gLog;

// The current scene is searched before what is kept across scenes. The result is null if neither
// has one.
template <class T>
T* first() {
    for (Node* root : {Node::SceneRoot(), Node::KeptRoot()})
        if (T* found = root->GetComponentInChildren<T>()) return found;
    return nullptr;
}

TEST(Toolkit, pagesWrapAndATableReusesItsCells) {
    openEffects();
    settle(150);
    picture("effects");
    // Three pages, starting at 0, so the third press wraps round.
    for (int page : {1, 2, 0}) {
        press("mNextBtn");
        EXPECT_EQ(first<PageView>()->current(), page);
    }
    auto* table = first<TableViewController>();
    Node* content = table->node().GetComponent<ScrollRect>()->content();
    EXPECT_EQ(table->cellAt(2)->rect().height, 84);

    // Moves the content up by 19200, which puts cell 301 a mere 40 below the top edge and leaves
    // cell 2 far outside.
    content->SetAnchoredPosition({0, 192 * 100});
    settle(2);
    EXPECT_FALSE(table->cellAt(2));
    ASSERT_TRUE(table->cellAt(301));
    EXPECT_EQ(table->cellAt(301)->anchoredPosition().y, -(192 * 100 + 40));
    // More than 300 cells have gone by, so cells out of sight must not stay behind as children.
    EXPECT_LT(content->childCount(), 15);
}

TEST(Toolkit, aRowOfGraphicsFollowsTheirWidths) {
    Node* row = Node::Create("row");
    row->SetSizeDelta({200, 40});
    auto* aligned = row->AddComponent<TextAligment>();
    aligned->HorizontalAligment = TextAligment::Left;
    for (float width : {20, 30, 10}) {
        Node* one = Node::Create("one", row);
        one->SetSizeDelta({width, 20});
        aligned->AlignObjects.emplace_back(one->AddComponent<Image>());
    }

    auto places = [&] {
        settle(1);
        std::string all;
        for (auto& one : aligned->AlignObjects) all += std::to_string(int(one->node().localPosition().x)) + " ";
        return all;
    };

    // The left edge is at -100 and the gap is 5. A width of 20 is centred at -90 and ends at -80;
    // the next, 30 wide, is centred at -80 + 5 + 15 = -60, the last at -45 + 5 + 5 = -35.
    EXPECT_EQ(places(), "-90 -60 -35 ");
    aligned->AlignObjects[0]->node().SetSizeDelta({40, 20});
    EXPECT_EQ(places(), "-80 -40 -15 ");
    aligned->HorizontalAligment = TextAligment::Right;
    // From the right the first object is the outermost: 100 - 20 = 80, then 60 - 5 - 15 = 40, then
    // 25 - 5 - 5 = 15.
    EXPECT_EQ(places(), "80 40 15 ");

    Node* text = Node::Create("text");
    text->SetSizeDelta({300, 40});
    text->AddComponent<Label>()->SetText("12");
    auto* sides = text->AddComponent<TextReplace>();
    Node* icon = Node::Create("icon", text);
    icon->SetSizeDelta({20, 20});
    sides->LeftObj = icon;
    settle(1);
    float before = icon->localPosition().x;
    // Words and icon are centred together: the icon's 20 and a gap of 5 push the words right by
    // half of 25.
    EXPECT_EQ(text->localPosition().x, 12.5f);
    EXPECT_LT(TextAligment::ElementWidth(*text), 100) << "the words count, not their box";
    text->GetComponent<Label>()->SetText("12,000");
    settle(1);
    // Longer words grow to both sides, so the icon on their left has to move out.
    EXPECT_LT(icon->localPosition().x, before - 10);
}

struct Page : Component {
    ELEMENT(Label, mTxt, say("page"));
};

struct Pages : Component {
    ELEMENT(List<Page>, mPages, across(1));
};

TEST(Toolkit, aTextThatRunsLeavesItsNeighboursTheirRoom) {
    Node* row = Node::Create("row", RORUR::Ui::Manager::Root());
    row->SetSizeDelta({200, 40});
    row->AddComponent<HorizontalLayoutGroup>();
    Node* icon = Node::Create("icon", row);
    // The minimum keeps the icon from being squeezed, so the text must make do with 200 - 50 =
    // 150, however long it is.
    engine::kit::room(*icon, {.width = 50, .minWidth = 50});
    Node* text = Node::Create("text", row);
    text->AddComponent<Palvo::Base::UI::TextScroll>()->SetText("A name that is much too long for its row");
    settle(1);
    EXPECT_EQ(text->rect().width, 150);
}

// The page is decided when the finger lifts, and the list then glides to it. Both callbacks have
// to come once and in that order, with nothing told during the drag.
TEST(Toolkit, aSnappingListTellsItsPageOnceForEachDrag) {
    auto* view = CreateFromTemplate<Pages>("Tests/pages", Look::Page);
    view->mPages->stop = ListView::Stop::Start;
    view->mPages.Show(Array<int>{0, 1, 2}, bind(view, [](Page&, int&) {}));
    auto* pager = view->mPages->node().AddComponent<FixedScrollRect>();
    settle();

    pager->onPageIndexDecided = [](int page) { gLog += "to " + std::to_string(page); };
    pager->onScrollStopped = [](int page) { gLog += " at " + std::to_string(page); };

    Vec2 at = {700, view->mPages->scroll()->node().corners()[0].y + 10};
    Input::touch(0, Touch::Began, at);
    for (int i = 0; i < 30; ++i) {
        settle(1);
        // Ten quick steps cover 600, then twenty tiny ones keep the drag alive almost without
        // speed, so the release isn't a fling.
        at.x -= i < 10 ? 60 : .1f;
        Input::touch(0, Touch::Moved, at);
    }
    settle(1);
    EXPECT_EQ(gLog, "");

    Input::touch(0, Touch::Ended, at);
    settle(120);
    EXPECT_EQ(gLog, "to 1 at 1");
}

TEST(Toolkit, aPolygonIsHitOnlyInside) {
    Node* node = Node::Create("polygon");
    node->SetSizeDelta({100, 100});
    auto* image = node->AddComponent<PolygonalImage2D>();
    EXPECT_TRUE(image->Catches({48, 0}));
    // The half width is 50. The smaller outline has its edge somewhere between 44 and 48.
    image->resetPointsSmaller();
    EXPECT_FALSE(image->Catches({48, 0}));
    EXPECT_TRUE(image->Catches({44, 0}));
}

TEST(Toolkit, cutQuadsKeepTheirPictures) {
    const uint8_t white[] = {255, 255, 255, 255};
    engine::DrawList list;
    // A texture of its own for each picture keeps them from being joined into one draw call.
    for (int i = 0; i < 3; ++i) list.picture(engine::Texture::fromPixels(1, 1, white), {0, 0, 20, 20}, {0, 0, 1, 1}, {});
    int corners = 0;
    list.rework(
        4, [&](Vec2&, Color&) { ++corners; }, 10);
    // Starting at corner 4 leaves the first picture whole. The other two are cut from 20 x 20 into
    // pieces of 10, four each with four corners: 2 * 4 * 4 = 32.
    EXPECT_EQ(corners, 2 * 4 * 4);
    EXPECT_EQ(list.drawCalls(), 3);
}

TEST(Toolkit, affectorsKeepParticlesWithinTheirLimits) {
    Node* node = Node::Create("sparks");
    auto& stream = node->AddComponent<Particles>()->stream;
    // A life of 9 outlasts the frames below, so all 50 particles of the burst are still there to
    // be checked.
    stream.emission = {.burst = 50, .duration = 9, .life = {9, 9}, .scatter = 5};
    node->AddComponent<Particle::BounceInSphere>()->bounceOnGround = true;
    node->AddComponent<Particle::MagnetToTarget>()->maxSpeedScale = 4;
    settle(60);
    ASSERT_EQ(stream.particles().size(), 50u);

    for (auto& p : stream.particles()) {
        EXPECT_LE(p.place.length(), 1.001f);
        EXPECT_GE(p.place.y, 0);
        EXPECT_LE(p.velocity.length(), 4.001f);
    }
    auto* grid = node->AddComponent<Particle::PlaceToGrid>();
    grid->random = false;
    ASSERT_EQ(grid->grid().size(), 400u);
    EXPECT_NEAR(grid->grid()[1].x, -.95f, 1e-5f);
}

// Different parts can make the same matrix, so the parts aren't compared: they are put together
// again and must move a point to the same place. The half turns, or nearly so, about x, y and z
// have a trace near -1, where a quaternion can't be taken from the trace alone. A mirrored axis
// has to come back as a negative scale.
TEST(Toolkit, aMatrixFallsIntoItsParts) {
    for (Vec3 angles : {Vec3(10, 20, 30), Vec3(180, 0, 5), Vec3(0, 175, 0), Vec3(0, 0, 190)})
        for (float mirror : {1.f, -1.f}) {
            Matrix whole = Matrix::of({1, 2, 3}, Quat::euler(angles), {2 * mirror, 3, 4});
            Vec3 scale, position, point = {1, 2, 3};
            Quat rotation;
            RUZoro3::Util::MatrixDecompose(whole, scale, rotation, position);
            EXPECT_LT((Matrix::of(position, rotation, scale) * point - whole * point).length(), 1e-3f);
        }
}

TEST(Toolkit, aStyleRecoloursAnOutlineAndAnUnknownOneIsBlack) {
    Node* node = Node::Create("word");
    // Refers to the label's own outline, so it shows what a style does to it later.
    auto& outline = node->AddComponent<Label>()->effects().outline.emplace(TextEffects::Outline{});
    auto* styles = node->AddComponent<XguiGradientCtrl>();
    styles->m_GradientMap["red"] = {.outline = {1, 0, 0, 1}};
    styles->SetGameObjectById("red");
    EXPECT_EQ(outline.color.r, 1);
    styles->SetGameObjectById("none");
    EXPECT_TRUE((outline.color == Color{0, 0, 0, 1}));
}

TEST(Toolkit, aTriggerFiresOnAndOffOnce) {
    // Created inactive, so that the callback and the trigger are in place before it is enabled for
    // the first time.
    Node* node = Node::Create("trigger", nullptr, false);
    auto* trigger = node->AddComponent<TimelineEventOnEnable>();
    trigger->SetSwitchCallBack([](bool on) { gLog += on ? "on " : "off "; });
    trigger->m_change_status = trigger->TRIGGER_ON;
    for (bool active : {true, false, true, false}) node->SetActive(active);
    // Switched on and off twice, but the second round is silent.
    EXPECT_EQ(gLog, "on off ");
}

TEST(Toolkit, aClipIsReadFromItsFile) {
    EXPECT_FALSE(KeyedClip::fromFile("scale 1 2"));
    auto clip = KeyedClip::fromFile("length 2\nloops\nscale 1 3 1\nevent 1 SoundSet 2\n");
    Node* node = Node::Create("star");
    // The time is a share of the length: .25 of 2 seconds is .5, halfway between the first two
    // keys, 1 at 0 and 3 at 1, so the scale is 2.
    clip->pose(*node, .25f);
    EXPECT_EQ(node->localScale().x, 2);
    EXPECT_TRUE(clip->loops);
    EXPECT_EQ(clip->events[0].argument, "2");
}

TEST(Toolkit, aCarouselStopsAtItsEndsAndIgnoresASecondSwipe) {
    Node* node = Node::Create("carousel");
    auto* slider = node->AddComponent<SliderBase>();
    slider->mViewObjTemp = Node::Create("slot", node);
    slider->mTransTemps.resize(5);
    slider->Show({0, {New<SliderBase::DataObj>(), New<SliderBase::DataObj>(), New<SliderBase::DataObj>()}});
    EXPECT_FALSE(slider->GetDataObj(1));
    // Item 0 is in the centre, so Right finds nothing to move to. The first Left goes to item 1,
    // and the second comes while that is still moving and is dropped.
    for (auto way : {slider->Right, slider->Left, slider->Left}) slider->Slide(way);
    settle();
    EXPECT_EQ(slider->centerItem(), 1);
}

TEST(Toolkit, aSwipeIsFastAndLong) {
    const struct {
        Vec2 way;
        int rest;
        // A way of exactly 100 is still too short. The last case is long enough, but the finger
        // rests for seven more frames first.
        const char* verdict;
    } cases[] = {{{110, 0}, 0, "right"}, {{100, 0}, 0, ""}, {{0, -150}, 0, "down"}, {{150, 0}, 7, ""}};

    DaskExtensions::DaskInput::TouchGesture gesture(100, 1);
    // The gesture follows the touch from frame to frame, so it is asked in each one. One object
    // serves all cases and has to start afresh with each touch.
    auto frame = [&] {
        settle(1);
        gesture.CheckSwipes(
            {}, [] { gLog = "right"; }, {}, [] { gLog = "down"; });
    };
    for (auto& c : cases) {
        gLog = "";
        Input::touch(0, Touch::Began, {200, 200});
        for (int i = 0; i <= c.rest; ++i) frame();
        Input::touch(0, Touch::Ended, Vec2{200, 200} + c.way);
        frame();
        EXPECT_EQ(gLog, c.verdict);
    }
}

}  // namespace
