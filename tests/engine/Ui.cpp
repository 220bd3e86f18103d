/*
 * Drives the user interface as a player would and checks places, events, drawing and values. The
 * tests build small trees of nodes, either by hand with sheet and tile or from a struct of
 * elements with CreateFromTemplate, then send touches, keys and text through Input and let the
 * interface settle before they look. Components made for the tests write what they are told into
 * one shared log, which taken reads and empties, so a single comparison checks both the events and
 * their order. Touches are given in the coordinates of the screen, with y growing upwards.
 */
#include "engine/ui.h"
#include "engine/Draw.h"
#include "engine/Window.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

namespace {

std::string gLog;
// Reading the log also empties it, so each comparison sees only what has happened since the last
// one. A test that logs has to take everything, or the rest would turn up in the next test.
std::string taken() { return std::exchange(gLog, ""); }

// A root node with a canvas of its own. A higher order lies further in front and is hit first.
Node* sheet(const char* name, int order = 0) {
    Node* node = Node::Create(name);
    node->Fill();
    node->AddComponent<Canvas>()->SetSortingOrder(order);
    return node;
}

Node* tile(Node* parent, const char* name, Rect area) {
    Node* node = Node::Create(name, parent);
    // With the pivot in the lower left corner, the anchored position is that corner, and area can
    // be read as a plain rectangle within the parent. The Image gives the finger something to hit;
    // a bare sheet is not among the hits.
    node->SetPivot({0, 0});
    node->SetAnchoredPosition({area.x, area.y});
    node->SetSizeDelta({area.width, area.height});
    node->AddComponent<Image>();
    return node;
}

void touch(Touch::Phase phase, Vec2 position, int id = 0) {
    Input::touch(id, phase, position);
    // Each touch is dealt with before the next one is sent, so a press and its release never
    // arrive together.
    settle(1);
}

struct Toucher : Component {
    void note(const char* what) { gLog += std::string(node().name().view()) + "." + what + " "; }
    void OnPointerDown(PointerEvent&) override { note("down"); }
    void OnPointerUp(PointerEvent&) override { note("up"); }
    void OnPointerClick(PointerEvent&) override {
        note("click");
        // The node goes while its click is still being handed out, possibly with a second Toucher
        // on the same node waiting for its turn.
        if (mEnds) node().Destroy();
    }
    bool mEnds = false;
};
struct Dragger : Component {
    void note(const char* what) { gLog += std::string(node().name().view()) + "." + what + " "; }
    void OnInitializePotentialDrag(PointerEvent&) override { note("may"); }
    void OnBeginDrag(PointerEvent&) override { note("begin"); }
    // Only the horizontal part is logged, as a whole number, which makes "list.30" of a move by 30
    // units.
    void OnDrag(PointerEvent& e) override { note(Format::number(int64_t(e.delta.x)).c_str()); }
    void OnEndDrag(PointerEvent&) override { note("end"); }
};

void near(Vec3 a, Vec3 b) { EXPECT_LT((a - b).length(), .001f) << a.x << " " << a.y << " " << a.z; }

}  // namespace

TEST(Place, rectanglesHangOnTheirAnchors) {
    Node* parent = Node::Create("parent");
    parent->SetSizeDelta({200, 100});
    Node* node = Node::Create("node", parent);
    node->SetAnchorMin({0, 1});
    node->SetAnchorMax({1, 1});
    node->SetPivot({.5f, 1});
    node->SetOffsetMin({10, -40});
    node->SetOffsetMax({-30, 0});
    // The anchors span the parent's 200 units along its top edge. The offsets take 10 off the left
    // and 30 off the right, which leaves 160 by 40. The rectangle is relative to the pivot, in the
    // middle of the top edge, hence -80 and -40.
    EXPECT_EQ(node->rect(), (Rect{-80, -40, 160, 40}));
    // The parent reaches from -100 to 100 and the node from -90 to 70, so its pivot is at -10, on
    // the top edge at 50.
    near(node->localPosition(), {-10, 50, 0});
    EXPECT_EQ(node->offsetMin(), (Vec2{10, -40}));

    parent->SetSizeDelta({300, 200});
    EXPECT_EQ(node->rect().width, 260);
    near(node->localPosition(), {-10, 100, 0});

    node->SetSize({100, 50});
    // The size delta is what is added to the span of the anchors: 100 - 300 = -200 across.
    // Vertically the anchors coincide, so it is the height itself.
    EXPECT_EQ(node->sizeDelta(), (Vec2{-200, 50}));

    parent->SetPosition({1000, 0, 5});
    parent->SetLocalEulerAngles({0, 0, 90});
    parent->SetLocalScale({2, 2, 2});
    // The local position (-10, 100) is doubled to (-20, 200), turned by 90 degrees to (-200, -20)
    // and then moved by 1000 along x.
    near(node->position(), {800, -20, 5});
    // Corner 1 is the upper left one: (-60, 100) in the parent, which the same steps take to (800,
    // -120).
    near(node->corners()[1], {800, -120, 5});
    // Setting a world position has to go back through the parent's turn and scale.
    node->SetPosition({0, 0, 0});
    near(node->position(), {0, 0, 0});
}

TEST(Place, turnsInSpace) {
    // At 90 degrees about x, turns about y and z have the same effect and can't be told apart
    // afterwards. That case therefore has no turn about z, and the angles can come back as they
    // went in.
    for (Vec3 angles : {Vec3(10, 20, 30), {350, 90, 5}, {90, 40, 0}, {0, 180, 270}}) near(Quat::euler(angles).euler(), angles);
    Node* body = Node::Create("body");
    Node* hand = Node::Create("hand", body);
    body->SetLocalEulerAngles({0, 90, 0});
    hand->SetLocalPosition({0, 0, 2});
    near(hand->position(), {2, 0, 0});
    hand->SetEulerAngles({0, 0, 0});
    // To face straight ahead in the world, the hand must undo the body's 90 degrees. Angles are
    // given from 0 up to 360, so this is 270 and not -90.
    near(hand->localEulerAngles(), {0, 270, 0});
}

TEST(Layout, givesRoomToWhatIsSeen) {
    Node* box = tile(sheet("sheet"), "box", {0, 0, 400, 300});
    auto* group = box->AddComponent<VerticalLayoutGroup>();
    group->SetPadding({.top = 20, .x = 10});
    group->SetSpacing(10);
    Node* rows[4];
    for (auto*& row : rows) {
        row = Node::Create("row", box);
        row->AddComponent<LayoutElement>()->SetPreferred({100, 50});
    }

    auto tops = [&] {
        std::string all;
        // The distance of each row's upper edge from that of the box. The box has its pivot at the
        // bottom, so its upper edge is at 300.
        for (Node* row : rows) all += Format::number(int64_t(300 - row->localPosition().y - row->rect().top())) + " ";
        return all;
    };

    // The padding of 20 comes first, then 50 for each row and 10 between them. Asking for a
    // rectangle is enough to get the layout done.
    EXPECT_EQ(tops(), "20 80 140 200 ");
    // The preferred width of 100 is not kept: rows are stretched to the width of the box, less 10
    // on either side.
    EXPECT_EQ(rows[0]->rect().width, 380);

    rows[1]->SetActive(false);
    rows[2]->GetComponent<LayoutElement>()->SetFlexible({0, 1});
    EXPECT_EQ(tops(), "20 80 80 250 ") << "the hidden one takes no room, the flexible one what is left";
    // Of the 300 units, 20 go to the padding, 20 to two gaps and 100 to the two fixed rows, which
    // leaves 160.
    EXPECT_EQ(rows[2]->rect().height, 160);

    // What code has placed stays where it is.
    rows[0]->SetAnchoredPosition({0, 0});
    rows[1]->SetActive(true);
    EXPECT_EQ(rows[0]->anchoredPosition(), Vec2());
    // The row placed by code is no longer moved, but its room is still counted: 280 less three
    // gaps and three rows of 50 leaves 100.
    EXPECT_EQ(rows[2]->rect().height, 100);
    rows[3]->DestroyNow();
    EXPECT_EQ(rows[2]->rect().height, 160);
}

TEST(Layout, isDoneBeforeCodeSetsASize) {
    Node* box = tile(sheet("sheet"), "box", {0, 0, 400, 300});
    box->AddComponent<VerticalLayoutGroup>();
    Node* row = Node::Create("row", box);
    row->AddComponent<LayoutElement>()->SetPreferred({100, 50});
    Node* inside = Node::Create("inside", row);
    inside->Fill();

    // The row is as wide as the box only once the layout has run.
    inside->SetSize({40, 40});
    // SetSize stores the difference to the parent's width. Had it been taken from the row before
    // the layout, the row's later growth would have been added to the 40.
    EXPECT_EQ(inside->rect().width, 40);
}

TEST(Pointer, tellsOfTapsAndDragsInOrder) {
    Node* page = sheet("page");
    Node* list = tile(page, "list", {0, 0, 500, 500});
    list->AddComponent<Dragger>();
    Node* row = tile(list, "row", {0, 0, 500, 100});
    row->AddComponent<Toucher>();
    row->AddComponent<Toucher>();

    // A finger that slips by 5 units still taps. The press goes to the row and the possible drag
    // to the list behind it, as each event looks for the nearest node that handles it.
    touch(Touch::Began, {50, 50});
    touch(Touch::Moved, {55, 50});
    touch(Touch::Ended, {55, 50});
    EXPECT_EQ(taken(), "row.down row.down list.may row.up row.up row.click row.click ") << "every component, in order";

    touch(Touch::Began, {50, 50});
    // A move of 30 is enough to begin a drag. The row is then let go without a click, and the
    // first step reports the full 30 from where the finger came down.
    touch(Touch::Moved, {80, 50});
    touch(Touch::Moved, {90, 50});
    touch(Touch::Ended, {90, 50});
    EXPECT_EQ(taken(), "row.down row.down list.may list.begin row.up row.up list.30 list.10 list.end ") << "a drag is no click";

    touch(Touch::Began, {50, 50});
    touch(Touch::Began, {60, 60}, 1);
    // The second finger leaves the row before it is lifted, so the row hears that it is up but
    // gets no click from it. The first finger is followed separately and still clicks.
    touch(Touch::Ended, {900, 60}, 1);
    touch(Touch::Ended, {50, 50});
    EXPECT_EQ(taken(), "row.down row.down list.may row.down row.down list.may row.up row.up row.up row.up row.click row.click ");

    row->GetComponent<Toucher>()->mEnds = true;
    touch(Touch::Began, {50, 50});
    touch(Touch::Ended, {50, 50});
    // What the second Toucher hears of a click that destroys its node is left open, so the log is
    // thrown away. What counts is that the next touch finds the list alone.
    taken();
    touch(Touch::Began, {50, 50});
    EXPECT_EQ(taken(), "list.may ");
}

TEST(Pointer, theWheelPressesNothingWhileItIsTurned) {
    Node* list = tile(sheet("page"), "list", {0, 0, 500, 500});
    list->AddComponent<Dragger>();
    Node* row = tile(list, "row", {0, 0, 500, 100});
    row->AddComponent<Toucher>();
    auto drag = [](int button) {
        // Other mouse buttons arrive as touches whose id is the button.
        touch(Touch::Began, {50, 50}, button);
        touch(Touch::Moved, {80, 50}, button);
        touch(Touch::Ended, {80, 50}, button);
        return taken();
    };

    for (int button : {MiddleButton, RightButton}) {
        touch(Touch::Began, {50, 50}, button);
        touch(Touch::Ended, {50, 50}, button);
        EXPECT_EQ(taken(), "list.may ");
        EXPECT_EQ(drag(button), "list.may list.begin list.30 list.end ") << "a viewer's camera follows";
    }
    row->AddComponent<Dragger>();  // as a slider is pressed and dragged
    // The row is now both pressed and dragged, so these buttons pass it by altogether. The drag
    // isn't handed on to the list behind it either.
    EXPECT_EQ(drag(MiddleButton), "");
}

TEST(Pointer, anIconInACellTakesItsOwnClicks) {
    struct Icon : Component {
        void OnPointerClick(PointerEvent&) override { gLog += "icon "; }
    };
    Node* cell = tile(sheet("page"), "cell", {0, 0, 500, 100});
    cell->AddComponent<Toucher>();
    tile(cell, "icon", {0, 0, 100, 100})->AddComponent<Icon>();
    // At 50 the finger is on the icon, which handles nothing but the click. The cell must not hear
    // of the press even so, or it would look pressed under the icon; at 300 the cell has the
    // finger to itself.
    for (float x : {50.f, 300.f}) {
        touch(Touch::Began, {x, 50});
        touch(Touch::Ended, {x, 50});
    }
    EXPECT_EQ(taken(), "icon cell.down cell.up cell.click ");
}

TEST(Canvas, theForemostTakesTheFinger) {
    Node* front = sheet("front", 5);
    Node* back = sheet("back");
    Node* window = tile(back, "window", {0, 0, 300, 300});
    // Sticks out of its parent: it covers 100 to 400, while the window ends at 300.
    tile(window, "inner", {100, 100, 300, 300});
    Node* cover = tile(front, "cover", {0, 0, 200, 200});
    auto hits = [](Vec2 point) {
        std::string all;
        for (auto& hit : Canvas::hits(point)) all += std::string(hit->name().view()) + " ";
        return all;
    };
    // From front to back: the canvas with the higher order comes first, and within a canvas a
    // child comes before its parent.
    EXPECT_EQ(hits({150, 150}), "cover inner window ");
    EXPECT_EQ(hits({350, 350}), "inner ");

    window->AddComponent<Mask>();
    // The point lies within inner but outside the window, and what a mask cuts off can't be
    // touched.
    EXPECT_EQ(hits({350, 350}), "");
    front->AddComponent<GroupAlpha>()->SetBlocksRays(false);
    EXPECT_EQ(hits({150, 150}), "inner window ");

    front->GetComponent<GroupAlpha>()->SetBlocksRays(true);
    // The pivot is in the corner, so at half its size the cover reaches to 100 only and 150 is
    // beyond it.
    cover->SetLocalScale({.5f, .5f, 1});
    EXPECT_EQ(hits({150, 150}), "inner window ");
    back->GetComponent<Canvas>()->SetSortingOrder(9);
    EXPECT_EQ(hits({50, 50}), "window cover ");
}

namespace {

struct NamedRow : Component {
    ELEMENT(Label, mNameTxt);
};
struct Badge : Component {
    ELEMENT(Label, mCountTxt, say("9"));
};
// Has one element of each kind: a fixed number of slots, a template to clone, one that may be
// absent, one that lies in another element, and a set found by keys.
struct Sheet : Component {
    ELEMENT(NamedRow[2], mLines);
    ELEMENT(Template<NamedRow>, mPrefab);
    ELEMENT(Node, mPanel);
    ELEMENT(Image, mRibbonImg, optional);
    ELEMENT(Badge, mBadge, in(mPanel));
    ELEMENT_KEYS(Button, ButtonKey, mButtonDic, blackplate, btn_shot);
};

}  // namespace

TEST(Element, copiesPointIntoTheCopy) {
    auto* sheet = CreateFromTemplate<Sheet>("sheet", Look::Page);
    // The elements of the copy must be bound again to its own nodes. If they still pointed into
    // the original, setting the second text would overwrite the first.
    auto* copy = sheet->node().Clone()->GetComponent<Sheet>();
    sheet->mLines[1]->mNameTxt->SetText("first");
    copy->mLines[1]->mNameTxt->SetText("copy");
    EXPECT_EQ(sheet->mLines[1]->mNameTxt->text(), "first");
    EXPECT_TRUE(copy->mLines[1]->node().isBelow(copy->node()));
    EXPECT_EQ(copy->mBadge->mCountTxt->text(), "9");
    EXPECT_EQ(copy->mButtonDic[Sheet::btn_shot]->node().name(), "btn_shot");

    // A template is hidden itself; its clones are shown and stand beside it under the same parent.
    NamedRow* line = sheet->mPrefab.Clone();
    EXPECT_TRUE(line->node().active());
    EXPECT_FALSE(sheet->mPrefab->node().active());
    EXPECT_EQ(line->node().parent(), sheet->mPrefab->node().parent());

    // One text for two slots: the first is filled and shown, the one left over is hidden.
    FillSlots(sheet->mLines, Array<String>{"one"}, unbound([](NamedRow& line, String& text) { line.mNameTxt->SetText(text); }));
    EXPECT_EQ(sheet->mLines[0]->mNameTxt->text(), "one");
    EXPECT_FALSE(sheet->mLines[1]->node().active());

    EXPECT_FALSE(sheet->mRibbonImg);
    EXPECT_THROW(sheet->mLines[2], NoneError);
    try {
        sheet->mRibbonImg->SetColor({});
        FAIL();
    } catch (const NoneError& e) {
        EXPECT_STREQ(e.what(), "the template has no mRibbonImg");
    }
    // An element whose node is gone throws like one that was never there, and doesn't lead into a
    // dead node.
    sheet->mLines[0]->node().DestroyNow();
    EXPECT_THROW((void)sheet->mLines[0]->mNameTxt, NoneError);
}

// A lock, a frame or a bar that lies over the children goes with its node, too.
TEST(GroupAlpha, fadesAllOfItsNodeWhicheverPartWasAddedFirst) {
    struct Cover : engine::Visual {
        // End draws after the children, so the group's alpha must still be in force at that point
        // and not have been taken back before it.
        void End(engine::DrawList& list) const override { list.fill({0, 0, 10, 10}, {}); }
    };

    for (bool isGroupFirst : {true, false}) {
        Node* node = Node::Create("card");
        if (isGroupFirst) node->AddComponent<GroupAlpha>();
        node->AddComponent<Cover>();
        node->GetOrAddComponent<GroupAlpha>()->SetAlpha(.25f);

        engine::DrawList list;
        Canvas::draw(list, *node);
        float strongest = 0;
        // Goes through everything drawn since the start of the list and keeps the highest alpha. A
        // fill that missed the fading would show up here with more than .25.
        list.rework(0, [&](Vec2&, Color& drawn) { strongest = std::max(strongest, drawn.a); });
        EXPECT_NEAR(strongest, .25f, .01f) << isGroupFirst;
    }
}

namespace {

struct Actor : Component {
    bool OnMessage(const String& method, const String& argument) override {
        gLog += std::string(method.view()) + "(" + std::string(argument.view()) + ") ";
        // Turns the node off while the animator is still handing out its events.
        if (method == "Leave") node().SetActive(false);
        return true;
    }
};

}  // namespace

TEST(Animator, standsInForAnyOther) {
    Node* node = Node::Create("view");
    node->AddComponent<GroupAlpha>();
    node->AddComponent<Actor>();
    auto* animator = node->AddComponent<Animator>();
    animator->SetController(AnimatorController::standIn());

    auto play = [&](float seconds) {
        animator->Update(seconds);
        return taken();
    };

    EXPECT_EQ(play(0), "");
    EXPECT_EQ(node->GetComponent<GroupAlpha>()->alpha(), 0);
    // The opening animation takes about a tenth of a second: nothing has ended after .09, but it
    // has after .11. It starts fully transparent.
    EXPECT_EQ(play(.09f), "");
    EXPECT_EQ(play(.02f), "AnimInEnd() ");
    EXPECT_EQ(play(1), "");
    EXPECT_GE(animator->state().normalizedTime, 1);

    animator->SetTrigger("gauge_max");
    // Any trigger starts a state of its own name, which reports its end after more than .05 and at
    // most .15 seconds.
    EXPECT_EQ(play(.05f), "");
    EXPECT_EQ(animator->state().name, "gauge_max");
    EXPECT_EQ(play(.1f), "OnAnimationEvent(0) ");
    animator->SetTrigger("Pressed");
    EXPECT_EQ(play(1), "") << "the looks of a control end nothing";

    animator->SetBool("MenuOut", true);
    EXPECT_EQ(play(.2f), "AnimOutEnd() OnAnimationEvent(0) ");
    animator->SetBool("MenuOut", false);
    EXPECT_EQ(play(1), "") << "what is out stays out";
    // Turning the node off and on starts the animator afresh, so the opening is played again.
    node->SetActive(false);
    node->SetActive(true);
    EXPECT_EQ(play(.2f), "AnimInEnd() ");
    animator->SetTrigger("MenuOut");
    EXPECT_EQ(play(.2f), "AnimOutEnd() OnAnimationEvent(0) ");

    auto clip = New<Clip>();
    clip->length = 2;
    clip->events = {{1, "Half", "x"}};
    animator->OverrideClip("chosen", clip);
    // The clip is found although the state has a longer name than the one it was set for. The
    // start is given as a part of the length: .25 of 2 seconds is .5, and .6 more passes the event
    // at 1.
    animator->Play("card_chosen", .25f);
    EXPECT_EQ(animator->state().length, 2);
    EXPECT_EQ(play(.6f), "Half(x) ");
    clip->loops = true;
    clip->events = {{2, "Leave"}};
    // From 1.1 the clip runs over its end at 2, and an event that lies exactly there must be told
    // once before the loop starts again. Its receiver turns the node off, which leaves the
    // animator without a state.
    EXPECT_EQ(play(1), "Leave() ");
    EXPECT_TRUE(animator->state().name.empty());
}

namespace {

struct Form : Component {
    struct Row : Component {
        ELEMENT(Label, mNameTxt);
    };
    ELEMENT(List<Row>, mList, say("Nobody"));
    ELEMENT(Toggle[3], mTabs, top);
    ELEMENT(InputField, mNameInput, top);
    ELEMENT(DropDown, mSizeDropDown, top);
    ELEMENT(Slider, mSlider, top);
};

}  // namespace

TEST(Controls, answerToFingersAndKeys) {
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    auto* group = form->node().AddComponent<ToggleGroup>();
    for (auto& tab : form->mTabs) {
        tab->SetGroup(group);
        tab->onValueChanged = unbound([](bool on) { gLog += on ? "on " : "off "; });
    }
    // The old tab goes off before the new one comes on. Pressing the tab that is already on
    // changes nothing and logs nothing.
    press("mTabs", 1);
    press("mTabs", 2);
    press("mTabs", 2);
    EXPECT_EQ(taken(), "on off on ") << "the last one of a group stays on";

    form->mNameInput->characterLimit = 3;
    form->mNameInput->onEndEdit = unbound([](const String& text) { gLog += std::string(text.view()); });
    // Nothing has been pressed yet, so this letter belongs to no field and is lost.
    Input::type("x");
    press("mNameInput");
    // The limit counts letters, not bytes: three of the four are taken. Erasing one makes room for
    // the "a", and pressing a tab ends the edit before the tabs change.
    Input::type("佐藤翔太");
    Input::key(Key::Erase);
    Input::type("a");
    press("mTabs", 0);
    EXPECT_EQ(taken(), "佐藤aoff on ");

    form->mSizeDropDown->SetOptions({"S", "M", "L"});
    press("mSizeDropDown");
    press("L");
    EXPECT_EQ(form->mSizeDropDown->value(), 2);
    EXPECT_EQ(shown("mSizeDropDown"), "L");

    press("mSizeDropDown");
    EXPECT_FALSE(Input::isTyping()) << "a tablet's keyboard would cover the list";
    press("back");  // closes the list, which would keep the finger from the slider
    press("mSlider");
    EXPECT_NEAR(form->mSlider->value(), .5f, .01f);
    // Only the finger is kept out: code may still set the value of a control that can't be used.
    form->mSlider->SetInteractable(false);
    form->mSlider->SetValue(0);
    press("mSlider");
    EXPECT_EQ(form->mSlider->value(), 0);
}

TEST(Controls, aTextIsMendedWhereItsCaretStands) {
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    InputField& field = *form->mNameInput;
    field.SetText("Sato ");
    field.characterLimit = 6;
    press("mNameInput");

    auto after = [&](std::initializer_list<Key> keys, const char* typed) {
        // The keys come before the text and both are sent without settling in between, so the
        // field has to work through them in the order they came.
        for (Key key : keys) Input::key(key);
        Input::type(typed);
        settle(1);
        return std::string(field.text());
    };
    EXPECT_EQ(after({Key::Home, Key::Delete}, "K"), "Kato ");
    // The caret stands behind the K. Two steps to the right bring it behind the t, which is erased
    // and replaced.
    EXPECT_EQ(after({Key::Right, Key::Right, Key::Erase}, "i"), "Kaio ");
    EXPECT_EQ(after({Key::Left}, "xyz"), "Kaxio ") << "no room for more, and nothing is cut off";
    EXPECT_EQ(after({Key::End, Key::Right}, "!"), "Kaxio ");
    EXPECT_EQ(after({Key::All}, "12\n34"), "1234") << "a line holds no other";

    Rect end = field.caret();
    // Well to the left of the text, where the caret goes before the first letter. A touch beyond
    // the right end puts it after the last one.
    touch(Touch::Began, {end.x - 70, end.center().y});
    touch(Touch::Ended, {end.x - 70, end.center().y});
    EXPECT_EQ(after({}, "0"), "01234");
    touch(Touch::Began, {end.x + 100, end.center().y});
    touch(Touch::Ended, {end.x + 100, end.center().y});
    EXPECT_EQ(after({}, "5"), "012345");
    EXPECT_EQ(after({Key::All}, "Kovac\u030C"), "Kovač") << "an accent joins its letter";
    EXPECT_EQ(after({Key::Left}, "\u0301"), "Kováč") << "also one that is typed by itself";
    EXPECT_EQ(after({Key::All, Key::Erase}, ""), "");

    field.widthLimit = 5;
    EXPECT_EQ(after({}, "FC"), "FC");
    // The limit is 5 places and "FC" takes two. 東 brings it to four, and 京 would make it six.
    EXPECT_EQ(after({Key::Home}, "東🔥京"), "東FC") << "a wide letter takes two places";
}

// An input method shows letters before it types them, and may still change them.
TEST(Controls, whatIsBeingComposedStandsAtTheCaret) {
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    InputField& field = *form->mNameInput;
    field.SetText("FC ");
    field.characterLimit = 7;
    press("mNameInput");
    Input::key(Key::Home);
    settle(1);
    Rect start = field.caret();

    auto after = [&](const char* composed, int caret, int chosen) {
        Input::compose({composed, caret, chosen});
        settle(1);
        // The label shows what is being composed, while the field's own text doesn't have it yet,
        // so the two are asked separately.
        return field.node().GetComponentInChildren<Label>()->text();
    };
    // Without a place given, the caret stands at the end of what is composed, five wide letters
    // further on.
    EXPECT_EQ(after("とうきょう", -1, -1), "とうきょうFC ");
    EXPECT_GT(field.caret().x, start.x + 100);
    EXPECT_EQ(after("東京の", 0, 2), "東京のFC ");
    EXPECT_EQ(field.caret(), start) << "candidates stand below what they would replace";
    EXPECT_EQ(after("東京", 9, 9), "東京FC ") << "an input method is no part of the game, and may say anything";
    EXPECT_EQ(field.text(), "FC ");

    Input::type("東京");
    // The limit of 7 isn't applied while composing, so eleven letters are shown. On leaving the
    // field, the five already in the text leave room for two more.
    EXPECT_EQ(after("ゆないてっど", -1, -1), "東京ゆないてっどFC ");
    press("mTabs", 0);
    EXPECT_EQ(field.text(), "東京ゆなFC ") << "what has room stays when the field is left";

    press("mNameInput");
    Input::key(Key::All);
    // Composing over a selection replaces it at once, and taking the composition back doesn't
    // bring the old text back.
    EXPECT_EQ(after("あ", -1, -1), "あ");
    EXPECT_EQ(after("", 0, 0), "");

    press("mTabs", 0);
    press("mNameInput");
    Input::compose({"い", -1, -1});
    // The field uses up this key to end the edit and keeps what was composed.
    Input::key(Key::Back);
    settle(2);
    EXPECT_FALSE(Input::pressed(Key::Back)) << "the screen would close, and what was composed would be lost";
    EXPECT_EQ(field.text(), "い");
}

TEST(Controls, aHandleStaysWhereItIsUntilItIsDragged) {
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    Slider& slider = *form->mSlider;
    slider.SetValue(.5f);
    settle(1);

    // The centre of the rectangle is taken through the node's transform, as the pivot need not be
    // in the middle.
    Vec2 middle = (slider.node().world() * Vec3(slider.node().rect().center())).xy();
    Vec2 held = middle + Vec2{15, 0};
    touch(Touch::Began, held);
    // The finger is 15 units beside the middle of the handle. The slider remembers this distance
    // and doesn't jump, so bringing the finger back also brings back the old value.
    EXPECT_EQ(slider.value(), .5f);
    touch(Touch::Moved, held + Vec2{100, 0});
    EXPECT_GT(slider.value(), .6f);
    touch(Touch::Moved, held);
    EXPECT_NEAR(slider.value(), .5f, .001f);
    touch(Touch::Ended, held);
}

TEST(Controls, theCaretIsSeenWhereverItComesTo) {
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    InputField& field = *form->mNameInput;
    field.SetText("Sato");
    settle(1);
    auto drawn = [&] {
        engine::DrawList list;
        Canvas::draw(list, field.node());
        // The length of the draw list stands in for what is seen: with the same text it grows only
        // by the caret.
        return list.mark();
    };
    size_t words = drawn();

    Vec2 middle = (field.node().world() * Vec3(field.node().rect().center())).xy();
    touch(Touch::Began, middle);
    touch(Touch::Ended, middle);
    EXPECT_GT(drawn(), words);
    for (Key key : {Key::Left, Key::Home, Key::Right, Key::End}) {
        // Each key starts the blinking anew, so after 40 steps the caret is in its hidden phase
        // whichever key came before.
        settle(40);
        EXPECT_EQ(drawn(), words) << "it blinks while nobody types";
        Input::key(key);
        settle(1);
        EXPECT_GT(drawn(), words) << int(key);
    }
}

TEST(Controls, aLongTextKeepsToTheLineOfItsField) {
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    InputField& field = *form->mNameInput;
    field.node().SetSize({200, 64});
    field.SetText("Wanderers of the North");
    settle(1);
    auto* label = field.node().GetComponentInChildren<Label>();
    EXPECT_EQ(label->layout().lines, 1);
    // A field that isn't being edited fits a long text into its width; the 1 allows for rounding.
    EXPECT_LE(label->layout().size.x, label->node().rect().width + 1);

    press("mNameInput");
    Input::type(std::string(200, 'W'));
    settle(1);
    // While editing, the letters keep their width and the text runs out of the field. It has to be
    // shifted so that the caret stays inside.
    EXPECT_GT(label->layout().size.x, field.node().rect().width);
    Rect caret = field.caret();
    EXPECT_LE((field.node().world().inverse() * Vec3(caret.right(), caret.y)).x, field.node().rect().right());
}

TEST(Controls, aDropDownOpensWithItsRowsAndIsAsHighAsTheyAre) {
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    for (auto& options : {Array<String>{"S"}, Array<String>{"S", "M", "L"}}) {
        form->mSizeDropDown->SetOptions(options);
        Node& closed = *form->mSizeDropDown.node();
        Vec2 middle = (closed.world() * Vec3(closed.rect().center())).xy();
        // Touched by hand and settled only briefly, so that the list is seen while it is still
        // fading in.
        touch(Touch::Began, middle);
        touch(Touch::Ended, middle);
        settle(2);

        Node& sheet = Canvas::all().back()->node();
        auto& list = *sheet.GetComponentInChildren<ListView>();
        EXPECT_LT(sheet.GetComponent<GroupAlpha>()->alpha(), 1);
        // The sheet as a whole fades, but the rows must already be there at full strength and not
        // fade in a second time.
        EXPECT_EQ(list.scroll()->content()->GetComponent<GroupAlpha>()->alpha(), 1);

        Node& lastRow = list.node().GetComponentsInChildren<Toggle>().back()->node();
        // The lower edges of the last row and of the list meet, for one row as for three: no empty
        // space below and nothing cut off.
        EXPECT_NEAR(lastRow.boundsIn(list.node()).y, list.node().rect().y, 1) << options.size();
        settle();
        press("back");
    }
}

TEST(Hand, findsAControlByTheWordsBesideItsIcons) {
    Node* button = tile(sheet("Page"), "Tile", {0, 0, 400, 100});
    button->AddComponent<Toucher>();
    Node::Create("Words", button)->AddComponent<Label>()->SetText("[cus icon=lock] Room 1\nfree  [cus icon=icon_ticket] 30");
    // Icons and line breaks divide the label into pieces, and each whole piece finds the button.
    for (auto* words : {"Room 1", "free", "30"}) {
        press(words);
        EXPECT_EQ(taken(), "Tile.down Tile.up Tile.click ") << words;
    }
    EXPECT_FALSE(usable("Room")) << "only a part of its words";
}

TEST(List, followsTheFingerWithFewRows) {
    auto* form = CreateFromTemplate<Form>("form", Look::Page);
    Array<int> items(0);
    form->mList.Show(items, unbound([](Form::Row& row, int& i) { row.mNameTxt->SetText(Format::text("{0}", i)); }));
    EXPECT_EQ(shown("Empty"), "Nobody");
    for (int i = 0; i < 10000; ++i) items.add(i);
    // The list reads the same array that the test has added to, so it needs no second Show.
    form->mList->Refresh();
    EXPECT_EQ(shown("Empty"), "");
    EXPECT_EQ(shown("mNameTxt", 9999), "9999");
    ScrollRect* scroll = form->mList->scroll();
    // Ten thousand items share a few rows, which are used again as the list moves.
    EXPECT_LT(scroll->content()->childCount(), 40);
    EXPECT_NEAR(scroll->normalizedPosition().y, 0, .001f);

    form->mList->ScrollTo(0);
    touch(Touch::Began, {300, 200});
    for (int y = 220; y <= 500; y += 40) touch(Touch::Moved, {300, float(y)});
    float dragged = scroll->content()->anchoredPosition().y;
    // The finger moves 300 units, but some of the way may be used up before the drag begins, hence
    // 280 give or take 21.
    EXPECT_NEAR(dragged, 280, 21);
    touch(Touch::Ended, {300, 500});
    settle(10);
    EXPECT_GT(scroll->content()->anchoredPosition().y, dragged + 50) << "it runs on";
    settle(600);
    EXPECT_EQ(scroll->velocity(), Vec2());

    form->mList->ScrollTo(0);
    touch(Touch::Began, {300, 500});
    for (int y = 480; y >= 100; y -= 20) touch(Touch::Moved, {300, float(y)});
    // The finger goes 400 units past the edge. The content follows with resistance, by more than
    // 50 and less than 350, and springs back once it is let go.
    EXPECT_LT(scroll->content()->anchoredPosition().y, -50) << "over the edge, but less than the finger";
    EXPECT_GT(scroll->content()->anchoredPosition().y, -350);
    touch(Touch::Ended, {300, 100});
    settle(60);
    EXPECT_NEAR(scroll->content()->anchoredPosition().y, 0, .5f);
}
