// What the touch listener tells of each finger, also while something slides over the controls.
#include "tools/Screens.h"

#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "tools/EventListenerScouter.h"
#include "ui/Tween.h"

namespace {

struct Cell : Component {
    ELEMENT(Button, mBtn);
};

struct TouchesView : Component {
    ELEMENT(Label, mTitleTxt, text("touches_title"));
    ELEMENT(Label, mClickTtlTxt, text("touches_click"));
    ELEMENT(Label, mClickPressTxt);
    ELEMENT(Label, mPressTtlTxt, text("touches_press"));
    ELEMENT(Label, mBeginEndTxt);
    ELEMENT(Label, mDragTtlTxt, text("touches_drag"));
    ELEMENT(Label, mDragTxt);
    ELEMENT(Label, mListTtlTxt, text("touches_list"));
    ELEMENT(Label, mIsrClickPressTxt);  // what is told of the cells in the list
    ELEMENT(Label, mScouterTxt, note, tall(70));
    ELEMENT(List<Cell>, mCells, across(3));
    ELEMENT(Button, mBtn, say("Button 1"));
    ELEMENT(Button, mPalvoBtn, say("Button 2"));
    ELEMENT(Toggle, mPalvoTgl1, say("Toggle 1"));
    ELEMENT(Toggle, mPalvoTgl2, say("Toggle 2"));
    ELEMENT(Button, mShowBlockerBtn, text("touches_blocker"));
    ELEMENT(Button, mShowBlinkBlockerBtn, text("touches_blink_blocker"));

    void Show() {
        // These four controls share one line for clicks, long presses and swipes, while the cells
        // of the list write to a line of their own.
        for (Node* node : {&mBtn->node(), &mPalvoBtn->node(), &mPalvoTgl1->node(), &mPalvoTgl2->node()})
            Listen(EventListener::Get(*node), mClickPressTxt);
        mPalvoTgl1->onValueChanged += bind(this, &TouchesView::LogToggles);
        mPalvoTgl2->onValueChanged += bind(this, &TouchesView::LogToggles);

        Array<String> titles(0);
        for (int i = 0; i < 10; ++i) titles.add(Format::text("ttl{0}", i));
        mCells.Show(titles, bind(this, [this](Cell& cell, String& title) {
            cell.mBtn->SetText(title);
            // Listen() assigns its handlers before it adds the scouter's, so a cell that is filled
            // again doesn't collect them twice.
            Listen(EventListener::Get(cell.mBtn->node(), mCells->scroll()), mIsrClickPressTxt);
        }));

        // ShowBlocker() uses mBlocker unchecked, so it must exist before either button can be
        // pressed.
        MakeBlocker();
        mShowBlockerBtn->onClick = bind(this, [this] { ShowBlocker(kStaysThere); });
        mShowBlinkBlockerBtn->onClick = bind(this, [this] { ShowBlocker(kSlides); });
    }

    // Clicks, long presses and swipes go to the given line, but presses and drags go to lines that
    // all listeners share. The handlers keep a reference to the line, so it must be a member that
    // lives as long as the view.
    void Listen(EventListener& listener, const engine::Element<Label>& line) {
        // Both arrays are indexed by the value of an enum, so their order must be that of
        // DragState and Swipe. The handlers copy them, as these locals are gone by the time a
        // finger moves.
        const char* phases[] = {"Begin", "Dragging", "End"};
        const char* ways[] = {"Up", "Dn", "Lft", "Rgt"};
        listener.mOnClick = bind(this, [this, &line] { Say(line, "click"); });
        listener.mOnLongPress = bind(this, [this, &line] { Say(line, "press"); });
        listener.mOnSwipe = bind(this, [this, &line, ways](Swipe way) { Say(line, "swipe" + std::string(ways[int(way)])); });
        listener.mOnPress = bind(this, [this](bool down) { Say(mBeginEndTxt, down ? "pressDn" : "pressUp"); });
        listener.mOnDrag = bind(this, [this, phases](EventListener::DragState phase, PointerEvent& event) {
            mDragTxt->SetText("");  // a drag tells something in every frame, and only the latest is shown
            // The casts drop fractions, so a move of 0.8 is shown as 0.
            String told = Format::text("{0}; hoverGos( {1} ), delta({2}, {3})", phases[int(phase)],
                Canvas::hits(event.position).size(), int(event.delta.x), int(event.delta.y));
            Say(mDragTxt, told.c_str());
        });
        // This comes last, because Scout() adds to handlers that were assigned above. Called
        // earlier, its additions would be lost.
        Scout(listener);
    }

    void LogToggles() { logInfo("mPalvoTgl1.isOn(", mPalvoTgl1->isOn(), "), mPalvoTgl2.isOn(", mPalvoTgl2->isOn(), ")"); }

    void Scout(EventListener& listener) {
        listener.mOnClick += bind(this, [this] { mScouter.ClickInspector(); });
        listener.mOnLongPress += bind(this, [this] { mScouter.LongPressInspector(); });
        listener.mOnSwipe += bind(this, [this](Swipe way) { mScouter.SwipeInspector(way); });
        listener.mOnDrag += bind(this, [this](EventListener::DragState state) { mScouter.DragInspector(state); });
        listener.mOnClickEnd = bind(this, [this] {
            Say(mBeginEndTxt, "end");
            mScouter.PointerUpInspector();
        });
        // The node under the latest touch becomes the one that OnFrame() inspects. It stays so
        // after the finger is lifted, until another control is touched.
        listener.mOnClickBegin = bind(this, [this, node = &listener.node()](PointerEvent& event) {
            Say(mBeginEndTxt, "begin");
            mScouted = node;
            mScouter.mEvtDataCache = &event;
            mScouter.PointerDnInspector();
        });
    }

    void OnFrame() override {
        // Before the first touch there is no node to inspect.
        if (!mScouted) return;
        mScouter.CleanUp();
        mScouter.EventSystemInspector(*mScouted);
        mScouterTxt->SetText(mScouter.summary());
    }

    // Adds a word to the line, which is emptied half a second after the last one.
    void Say(const engine::Element<Label>& line, const std::string& what) {
        logInfo(line.name(), ": ", what);
        line->SetText(line->text().empty() ? what : std::string(line->text()) + " > " + what);
        // The routine bears the line's name, so each line has its own countdown, and a new word
        // replaces the one that runs. With a click at 0 s and a press at 0.3 s, the line is
        // emptied at 0.8 s; without the stop, the press would vanish at 0.5 s.
        StopRoutine(line.name());
        StartRoutine(line.name(), Clear(line));
    }
    Routine Clear(Label* line) {
        co_await seconds(.5);
        line->SetText("");
    }

    void MakeBlocker() {
        mBlocker = Node::Create("BtnBlocker", &node(), Node::kInactive);
        mBlocker->SetSizeDelta({710, 280});
        mBlocker->AddComponent<Image>()->SetColor({.1f, .15f, .25f, .6f});
    }

    // A blocker that stays there is hidden by a touch. One that slides goes to and fro over the controls.
    static constexpr bool kSlides = true, kStaysThere = false;
    void ShowBlocker(bool slides) {
        mBlocker->SetActive(true);
        mBlocker->SetPosition(mPalvoBtn->node().position());
        // The handler is assigned anew each time, so the button pressed last decides. For a
        // sliding blocker it sets active what is active already, so a touch doesn't hide it.
        EventListener::Get(*mBlocker).mOnPress = bind(this, [this, slides](bool) { mBlocker->SetActive(slides); });

        // Two tweens, of which each starts the other when it ends.
        constexpr std::nullptr_t kSameNode = nullptr;
        // This is read only after SetPosition(), so it is the place over Button 2 in the
        // coordinates that the tweens use.
        Vec3 over = mBlocker->anchoredPosition3D();
        // The blocker is 710 wide, so a shift of 750 to the left clears the place it covered, with
        // 40 to spare.
        Vec3 beside = over - Vec3(750, 0);
        auto& out = TweenPos::Get(*mBlocker, "To0", over, beside);
        auto& in = TweenPos::Get(*mBlocker, "To1", beside, over);
        for (auto* tween : {&out, &in}) {
            tween->mDuration = tween->mDelay = TweenPos::all(1);
            // The names form a ring: To0 leads to To1 and To1 back to To0, so starting one keeps
            // the blocker moving.
            tween->mNextAnims = {{kSameNode, tween == &out ? "To1" : "To0"}};
            tween->SetEnabled(false);
        }
        out.Init(over);
        // Both tweens were switched off above, so a blocker that stays never sets the ring going.
        if (slides) out.PlayFromStart();
    }

    Handle<Node> mBlocker, mScouted;
    EventListenerScouter mScouter;
};

}  // namespace

void openTouches() { CreateFromTemplate<TouchesView>("Tools/touches", Look::Page)->Show(); }
