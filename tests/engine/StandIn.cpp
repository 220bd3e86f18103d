/*
 * Builds views from nothing but their declared elements and checks how they look, lie and answer
 * to a press. A plain component is laid out from the hints in its ELEMENT lines, while one that is
 * also an OwnLook arranges its nodes in Dress(). Sizes are read only after settle(), once the
 * layout has run. The last test checks the arithmetic of text effects and needs no view.
 */
#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "engine/ui/ScrollRect.h"
#include "framework/Localize.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

namespace {

struct Hinted : Component {
    ELEMENT(Image, mFrameImg);
    ELEMENT(Image, mGlow, decoration);
    ELEMENT(Image, mTop, banner, icon("star"));
    // A quarter of the row, which must come out as wide as the tile below.
    ELEMENT(Button, mShopBtn, say("Narrow"), span(.25f));
    ELEMENT(Button, mHomeBtn, say("Tile"), tile, icon("home"));
    ELEMENT(Button, mOkBtn, say("Leave"), wayOut);
    ELEMENT(Button, mStartBtn, say("Go"), filled);
};

struct Sorted : Component {
    // Long enough to claim the whole row, so the sort button gets its place only if the title
    // gives way.
    ELEMENT(Label, mTitleTxt, say("A title that is much too long to leave any room beside it"));
    ELEMENT(Label, mTxt, say("Words"));
    ELEMENT(Button, mSortBtn, say("Sort"), heading);
    ELEMENT(Button, mOkBtn, say("OK"), filled);
};

struct Worded : Component {
    ELEMENT(Label, mTxt, say("Words"));
};

struct Town : Component, OwnLook {
    ELEMENT(Label, mNameTxt, say("Our town"));
    ELEMENT(ScrollRect, mScroll);
    ELEMENT(Button[2], mSites, say("Site"));
    void Dress() override {
        using namespace engine::kit;
        veil(node());
        put(page(node()), mNameTxt, mScroll);
        shout(mNameTxt, 64);
        Node& map = plate(board(mScroll, {1400, 1400}), kGrass);
        // The ends are the places of the two sites in units of the board: .2 * 1400 = 280 and .8 *
        // 1400 = 1120. Pins are fractions, so another board size would need new numbers here only.
        stroke(map, {280, 1120}, {1120, 280}, kSoft);
        put(map, mSites[0], mSites[1]);
        pin(*mSites[0].node(), {.2f, .8f}, {200, 84});
        pin(*mSites[1].node(), {.8f, .2f}, {200, 84});
    }
};

struct Folded : Component, OwnLook {
    ELEMENT(Label, mTitleTxt, say("Title"));
    ELEMENT(Image, mBox);
    ELEMENT(Label, mTxt, say("Words that were hidden"));
    ELEMENT(Button, mOkBtn, say("OK"));
    void Dress() override {
        using namespace engine::kit;
        Node& all = put(page(node()), mTitleTxt);
        Node& folded = column(box(all));
        put(folded, mTxt, mOkBtn);
        put(all, mBox);
        // Hidden last, with its children already inside, so the first layout passes over them.
        folded.SetActive(false);
    }
};

float widthOf(const engine::ElementBase& element) { return element.node()->rect().width; }

}  // namespace

TEST(StandIn, looksAsItsHintsSay) {
    auto* view = CreateFromTemplate<Hinted>("hinted", Look::Page);
    settle(1);
    EXPECT_EQ(view->mFrameImg->color().a, 1);
    EXPECT_EQ(view->mGlow->color().a, 0);
    EXPECT_GT(widthOf(view->mTop), 300);
    EXPECT_EQ(view->mTop->shape().icon, "star");
    EXPECT_EQ(widthOf(view->mShopBtn), widthOf(view->mHomeBtn));
    EXPECT_FALSE(view->mShopBtn->node().Find("Icon"));
    EXPECT_TRUE(view->mHomeBtn->node().Find("Icon"));
    EXPECT_EQ(view->mOkBtn->label()->color(), palette::kAccent);
    EXPECT_EQ(view->mStartBtn->label()->color(), palette::kWhite) << "the filled one";
}

TEST(StandIn, whatSortsAListStandsBesideItsTitle) {
    auto* view = CreateFromTemplate<Sorted>("sorted", Look::Page);
    settle(1);
    EXPECT_EQ(flaws(), "");
    Node& canvas = view->node();
    // Both are measured in the canvas, since places relative to different parents couldn't be
    // compared.
    Rect title = view->mTitleTxt.node()->boundsIn(canvas);
    Rect sort = view->mSortBtn.node()->boundsIn(canvas);
    EXPECT_GE(sort.x, title.right());
    EXPECT_NEAR(sort.center().y, title.center().y, 1);
}

TEST(StandIn, onePathServesSeveralViewsAndLooks) {
    // Same path, three requests: a template remembered by path alone would give the wrong fields
    // to the second or the wrong colours to the third.
    ASSERT_TRUE(CreateFromTemplate<Hinted>("shared", Look::Page));
    auto* page = CreateFromTemplate<Worded>("shared", Look::Page);
    auto* window = CreateFromTemplate<Worded>("shared", Look::Dialog);
    ASSERT_TRUE(page && window);
    EXPECT_NE(page->mTxt->color(), window->mTxt->color());
}

TEST(StandIn, labelsTakeTheFontOfTheLanguageThatIsOn) {
    // Ends with the first language again, which shows that the spacing goes back and leaves that
    // language on for later tests.
    for (auto [language, spacing] : {std::pair{0, 1.f}, {1, 1.2f}, {3, 1.2f}, {0, 1.f}}) {
        Palvo::Base::Localize::Manager::SetLanguage(language);
        EXPECT_EQ(CreateFromTemplate<Worded>("worded", Look::Page)->mTxt->style().lineSpacing, spacing) << language;
    }
}

TEST(StandIn, whatItsDressHidesIsLaidOutOnceItIsSeen) {
    auto* view = CreateFromTemplate<Folded>("folded", Look::Page);
    settle(2);
    // The parent of the text is the column that Dress() hid, not the box around it.
    Node& box = *view->mTxt.node()->parent();
    ASSERT_FALSE(box.active());
    box.SetActive(true);
    settle(1);
    EXPECT_GT(widthOf(view->mTxt), 300);
    EXPECT_GT(widthOf(view->mOkBtn), 100);
    EXPECT_GT(box.rect().height, 80);
}

TEST(StandIn, aBoardBringsItsFarCornerIntoReach) {
    auto* town = CreateFromTemplate<Town>("town", Look::Page);
    // Static, so that the handler can count without capturing anything.
    static int taps = 0;
    town->mSites[1]->onClick = [] { ++taps; };
    settle();
    EXPECT_EQ(flaws(), "");
    picture("board");
    EXPECT_EQ(town->mScroll->content()->rect().height, 1400);
    EXPECT_TRUE(town->mNameTxt->effects().outline);
    // This site is centred at 1120 of 1400 across, so the press must reach it by way of the scroll
    // area.
    press("mSites", 1);
    EXPECT_EQ(taps, 1);
}

TEST(TextEffects, slantBlendAndFade) {
    Affine slant = TextEffects::Italic().transform();
    EXPECT_LT((slant * Vec2{1, 0} - Vec2{1.414f, 0}).length(), .002f);
    // The upright axis leans to 60 degrees and both axes grow alike: 1.414 * (cos 60, sin 60) =
    // (.707, 1.225). At 90 degrees nothing changes.
    EXPECT_LT((slant * Vec2{0, 1} - Vec2{.707f, 1.225f}).length(), .002f);
    EXPECT_LT((TextEffects::Italic{.targetAngle = 90}.transform() * Vec2{1, 2} - Vec2{1, 2}).length(), .002f);

    // The colour is halved here, but its alpha stays.
    EXPECT_EQ(TextEffects::Gradation{.offset = .25f}.at(.75f, {1, .5f, 0, 1}), (Color{.5f, .25f, 0, 1}));

    EXPECT_EQ(TextEffects::Outline().alphaBehind(1), .5f);
    // Fades faster than the text: half the alpha leaves 15 of 255, where a plain product, .5 * .5,
    // would leave 64.
    EXPECT_NEAR(TextEffects::Outline().alphaBehind(.5f) * 255, 15, 1);
}
