#pragma once

#include "engine/Text.h"
#include "engine/ui/Visual.h"

#include <vector>

class LayoutGroup;

namespace engine {

// Gives nodes their size and place, when somebody looks or the frame is drawn.
class Layout {
public:
    static void changed(Node& node);  // tells that a node wants more or less room, or is shown or hidden
    static void resized(Node& node);  // tells that code has set its size: what lies in it must fit again
    // Places now what has changed. Whoever reads a place calls it first, so that many changes are laid out together.
    static void settle() {
        if (sWaiting && !sBusy) run();
    }

    // The room that a node wants, as its components say. Its size counts if code has set that, or no component says anything.
    static Extent width(const Node& node);
    static Extent height(const Node& node, float width);

    // Gives a node its place, as seen from its parent's lower left corner. What code has set stays.
    static void place(Node& node, const Rect& area);
    static void setSize(Node& node, Vec2 size);
    static void release(Node& node);  // lets the layout place it and all below it, whatever has been set so far

private:
    static void queue(Node& node);
    static void run();
    static void arrange(Node& node);
    static inline bool sWaiting = false, sBusy = false;
};

}  // namespace engine

// Says what a node wants, in place of what the components before this one say. A negative value leaves it to them.
class LayoutElement : public engine::Visual {
public:
    Vec2 min() const { return mMin; }
    void SetMin(Vec2 size);
    Vec2 preferred() const { return mPreferred; }
    void SetPreferred(Vec2 size);
    Vec2 flexible() const { return mFlexible; }
    void SetFlexible(Vec2 shares);  // how much it takes of the room that is left over, against its neighbours
    float span() const { return mSpan; }
    void SetSpan(float share);                           // the share of its row's width that it takes; 0: as wide as it wants
    bool ignoreLayout() const { return mIgnoreLayout; }  // its parent neither places it nor leaves room for it
    void SetIgnoreLayout(bool ignore);

    engine::Extent Width() const override { return {mMin.x, mPreferred.x, mFlexible.x}; }
    engine::Extent Height(float) const override { return {mMin.y, mPreferred.y, mFlexible.y}; }
    void CopyFrom(const Component& other) override;

private:
    Vec2 mMin = {-1, -1}, mPreferred = {-1, -1}, mFlexible = {-1, -1};
    float mSpan = 0;
    bool mIgnoreLayout = false;
};

// Makes its node as large as what it holds.
class ContentSizeFitter : public engine::Visual {
public:
    bool horizontal = false, vertical = true;
    bool fillsParent = false;    // is at least as high as its parent
    bool staysInParent = false;  // is at most as high as its parent, less a margin
    void Fit() override;
    bool Arranges() const override { return true; }
    void OnEnable() override;
    void CopyFrom(const Component& other) override;
};

// Places the children that are seen, in rows.
class LayoutGroup : public engine::Visual {
public:
    struct Padding {
        float left = 0, right = 0, top = 0, bottom = 0;
        float x = 0, y = 0;  // added on both sides: left and right, top and bottom
    };
    const Padding& padding() const { return mPadding; }
    void SetPadding(const Padding& padding);
    float spacing() const { return mSpacing; }
    void SetSpacing(float spacing);
    void SetChildAlignment(TextAlign alignment);

    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;
    void Arrange() override;
    bool Arranges() const override { return true; }
    void OnEnable() override;
    void OnDisable() override;
    void CopyFrom(const Component& other) override;

protected:
    struct Child {
        Node* node;
        engine::Extent width, height;
        float span, givenWidth = 0;
    };
    // How many children stand in the row that begins with the child number `first`.
    virtual int rowLength(const std::vector<Child>& children, int first, float width) const = 0;
    // Gives each child of a row its width.
    virtual void share(Child* children, int count, float width) const;

private:
    struct Row {
        int first, count;
        engine::Extent height;
        float givenHeight;
    };
    std::vector<Child> seen() const;                                         // those that take room
    std::vector<Row> rows(std::vector<Child>& children, float width) const;  // puts them into rows, and measures these
    // The height of all rows, with gaps and padding. `part` says which: the least (`min`) or the `preferred` one.
    float wanted(const std::vector<Row>& rows, float engine::Extent::*part) const;
    void spread(std::vector<Row>& rows, float height) const;  // gives the rows their heights
    void placeRow(const Row& row, const std::vector<Child>& children, float top, float width) const;
    void hideEmptyGroups() const;

    Padding mPadding;
    float mSpacing = 0;
    TextAlign mAlignment = TextAlign::UpperLeft;
};

class VerticalLayoutGroup : public LayoutGroup {
protected:
    int rowLength(const std::vector<Child>&, int, float) const override { return 1; }
    void share(Child* children, int, float width) const override { children->givenWidth = width; }
};

class HorizontalLayoutGroup : public LayoutGroup {
protected:
    int rowLength(const std::vector<Child>& children, int first, float) const override { return int(children.size()) - first; }
};

// Puts as many children into a row as fit, like words on a page.
class FlowLayoutGroup : public LayoutGroup {
public:
    bool even = false;  // all children are equally wide, in rows of the same length where that works out
    int maxInRow = 3;   // the longest even row; with 2, three children and more stand one below the other
    void CopyFrom(const Component& other) override;

protected:
    int rowLength(const std::vector<Child>& children, int first, float width) const override;
    void share(Child* children, int count, float width) const override;
};
