// Makes templates for views that nobody has drawn, from their elements alone. `Parts` are the elements that a class declares, and
// `Pieces` the same as a tree: Pieces.h tells what each is taken for.
#include "engine/T.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Cover.h"
#include "engine/ui/Inputs.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Pieces.h"
#include "engine/ui/ScreenArea.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Skin.h"
#include "engine/ui/Template.h"

#include <algorithm>
#include <limits>

namespace engine {
namespace {

using namespace skin;

constexpr float kInLine = 190;                // the width of a control beside texts
constexpr float kLarge = 64, kSmall = 22;     // sizes of letters
constexpr int kDeepest = 60;                  // levels of nodes: a class that has itself among its elements would never end
constexpr const char* kAnyIcon = "circle-o";  // on a tile in a bar without an icon of its own, until code sets one
constexpr float kNarrowest = 100;             // the least width of a text that gives way to its neighbours
constexpr float kPictureSide = 48;            // of a small picture that belongs to the text after it
constexpr float kCellGap = 6;                 // between the lines of a narrow part
constexpr size_t kMostInLine = 6;             // pieces that a part shows side by side

TextStyle aligned(TextStyle style, TextAlign align) {
    style.align = align;
    return style;
}

TextStyle styleOf(const Piece& label, TextStyle style, const Place& place) {
    if (label.plays(Role::Large)) return text(kLarge, place.title.color, kCenter, kBold);
    if (label.plays(Role::Note)) return text(kSmall, place.caption.color, style.align);
    return style;
}

// Whether there are only one or two texts, or a text and a picture. These stand on a dark plate, where others have a white card.
bool saysOnly(const Pieces& pieces) {
    auto isText = [](const Piece& p) { return p.is<Label>(); };
    auto isTextOrPicture = [](const Piece& p) { return p.is<Label>() || (isPicture(p) && !isBanner(p)); };
    return pieces.size() < 3 && any(pieces, isText) && std::ranges::all_of(pieces, isTextOrPicture);
}

// Whether these pieces have headings or a list, at any depth: then a window explains something, and is no short question.
bool explains(Node& root, const Pieces& pieces);

// The same for the elements of a part that has a class of its own. To list them, the part has to be made.
bool partExplains(Node& root, const Piece& piece) {
    bool isPart = piece.sample && !piece.is<Visual>() && !dynamic_cast<OwnLook*>(piece.sample.get());
    if (!isPart) return false;
    Node* trial = Node::Create("Trial", &root, Node::kInactive);
    Parts parts;
    ElementBase::describe(*trial, piece.declared->form.type(), parts);
    bool found = explains(root, treeOf(parts));
    trial->DestroyNow();
    return found;
}

bool explains(Node& root, const Pieces& pieces) {
    return any(
        pieces, [&](const Piece& p) { return isHeading(p) || isList(p) || explains(root, p.inner) || partExplains(root, p); });
}

// Writes on a label the words that the view's class gives for this piece. A control without any shows its name.
void speak(Label& label, const Piece& piece) {
    if (piece.hints().text) label.SetKey(piece.hints().text);
    else if (piece.hints().say) label.SetText(piece.hints().say);
    else if (isControl(piece)) label.SetPlaceholder(wordsOf(piece.name()));
}

// The pieces from `first` on are one group for as long as the next one belongs to it. Gives the place behind the last.
template <class Test>
size_t endOfGroup(const Pieces& pieces, size_t first, Test belongs) {
    size_t end = first + 1;
    while (end < pieces.size() && belongs(pieces[end])) ++end;
    return end;
}

class Maker {
public:
    static constexpr bool kMakesCards = true;  // panels become cards, as they do directly on a page
    explicit Maker(const Place& place, const ElementBase::Described* main = nullptr, bool makesCards = false)
        : mPlace(place), mMain(main), mMakesCards(makesCards) {}
    Node& make(Node& box, const Piece& piece, const TextStyle& style);
    Node& make(Node& box, const Piece& piece) { return make(box, piece, isTitle(piece) ? mPlace.title : mPlace.text); }
    void fill(Node& box, const Pieces& pieces);      // one below the other; what belongs together shares a line
    void fillLine(Node& box, const Pieces& pieces);  // pictures, then texts, then controls
    // Makes the elements of a part that has an OwnLook, with words as on a poster, and lets the part dress them. Does nothing and
    // returns false if the part has none.
    static bool leaveToOwnLook(Component* part, const Pieces& pieces);

private:
    void makeCaptionAndValue(Node& box, const Piece& caption, const Piece& value);
    void makePictureAndText(Node& box, const Piece& picture, const Piece& text);
    void makeLine(Node& box, const Pieces& pieces);  // adds a line to the box, where fillLine() takes the box for the line
    void dress(Node& node, const Piece& piece, const TextStyle& style);
    void dressControl(Node& node, const Piece& piece, const Parts& parts);
    void dressPart(Node& node, const Pieces& pieces, float span);
    void fillControl(Label& label, const Pieces& pieces);
    void dressScroll(Node& node, const Piece& piece, const Parts& parts);
    void dressList(Node& node, const Piece& piece);
    bool onDark() const { return mOnPage || mPlace.dark; }
    bool inWindow() const { return &mPlace == &kWindow || &mPlace == &kQuestion; }

    const Place& mPlace;
    const ElementBase::Described* mMain;  // the control that leads on, which stands out among the others; may be null
    bool mMakesCards;
    bool mOnPage = &mPlace == &kPage;
};

Node& Maker::make(Node& box, const Piece& piece, const TextStyle& style) {
    auto& hints = piece.hints();
    Node* node = Node::Create(String(piece.name()), &box);
    if (node->depth() > kDeepest) throwNone("a class has itself among its elements");

    if (piece.declared->form.kind == Form::Rows) dressList(*node, piece);
    else dress(*node, piece, style);

    if (hints.span > 0) node->GetOrAddComponent<LayoutElement>()->SetSpan(hints.span);
    auto* list = node->GetComponent<ListView>();
    bool isAsHighAsItems = list && list->fitsItems;
    if (hints.tall > 0 && isAsHighAsItems) list->maxHeight = hints.tall;
    else if (hints.tall > 0) {
        auto* element = node->GetOrAddComponent<LayoutElement>();
        // The layout hides what asks for no width, and a plain node may still be empty. So it asks for 1, and gets the
        // width of its span.
        bool isPlainNode = !piece.sample;
        float width = hints.span > 0 && isPlainNode ? 1 : element->preferred().x;
        element->SetPreferred({width, hints.tall});
    }

    piece.declared->element->bind(node);
    if (piece.declared->form.kind == Form::Copied) node->SetActive(false);  // only its copies are seen
    return *node;
}

void Maker::fill(Node& box, const Pieces& pieces) {
    size_t end = 0;
    for (size_t i = 0; i < pieces.size(); i = end) {
        const Piece& p = pieces[i];
        end = endOfGroup(pieces, i, [&](const Piece& next) { return shareLine(p, next); });
        bool isAlone = end == i + 1;

        bool standsBeside = !inWindow() || !isHeading(p);  // in a window, a heading stands above what it names
        bool hasRoomBeside = &mPlace != &kCell;            // a cell is narrow: there, a text stands below its picture
        if (isCaptionOfNext(pieces, i) && standsBeside) {
            makeCaptionAndValue(box, p, pieces[i + 1]);
            end = i + 2;
        } else if (isAlone && hasRoomBeside && isPictureOfNext(pieces, i)) {
            makePictureAndText(box, p, pieces[i + 1]);
            end = i + 2;
        } else if (!isAlone || isControl(p) || isPicture(p)) {
            makeLine(box, Pieces(pieces.begin() + long(i), pieces.begin() + long(end)));
        } else {
            Node& node = make(box, p);
            bool isSubtitle = isTitle(p) && i > 0;
            if (isSubtitle) node.GetOrAddComponent<LayoutElement>()->SetMin({kUnasked, 56});  // stands apart from what is above
        }
    }
}

bool Maker::leaveToOwnLook(Component* part, const Pieces& pieces) {
    auto* own = dynamic_cast<OwnLook*>(part);
    if (!own) return false;
    Maker maker(kPoster);
    for (auto& p : pieces) {
        if (p.declared->form.type) maker.make(part->node(), p);
        else p.declared->element->bind(Node::Create(String(p.name()), &part->node()));  // bare: Dress() fills it
    }
    own->Dress();
    return true;
}

// The caption stands at the left end of a line and the value at its right end, or on the next line if it is too long.
void Maker::makeCaptionAndValue(Node& box, const Piece& caption, const Piece& value) {
    Node* line = Node::Create("Line", &box);
    arrange<FlowLayoutGroup>(*line);
    room(make(*line, caption, isHeading(caption) ? mPlace.title : mPlace.caption), {.growX = 1});
    make(*line, value, mPlace.value);
}

void Maker::makePictureAndText(Node& box, const Piece& picture, const Piece& text) {
    Node* line = Node::Create("Line", &box);
    arrange<HorizontalLayoutGroup>(*line, {}, kGap, mPlace.text.align);
    room(make(*line, picture), {.width = kPictureSide, .height = kPictureSide});
    make(*line, text);
}

void Maker::makeLine(Node& box, const Pieces& pieces) {
    Node* line = Node::Create("Line", &box);
    auto& flow = arrange<FlowLayoutGroup>(*line, {}, kGap, mPlace.text.align);
    flow.even = isControl(pieces[0]) && !hasSpan(pieces[0]);
    flow.maxInRow = mPlace.inRow;

    // Two texts in a cell stand at its two ends.
    bool twoTexts = &mPlace == &kCell && pieces.size() == 2 && pieces[0].is<Label>() && pieces[1].is<Label>();
    TextAlign align = twoTexts ? TextAlign::MiddleLeft : mPlace.text.align;

    for (size_t i = 0; i < pieces.size(); ++i) {
        const Piece& p = pieces[i];
        const TextStyle& style = isTitle(p) ? mPlace.title : mPlace.text;
        // A number between the buttons for less and more, for example, stands in the middle.
        bool isBetweenControls = i > 0 && i + 1 < pieces.size() && isControl(pieces[i - 1]) && isControl(pieces[i + 1]);
        make(*line, p, aligned(style, isBetweenControls ? TextAlign::MiddleCenter : align));
        if (twoTexts) align = TextAlign::MiddleRight;
    }
}

void Maker::fillLine(Node& box, const Pieces& pieces) {
    bool saysHowMany = pieces.size() == 3 && pieces[0].is<Label>() && isPictureOfNext(pieces, 1);  // a name, a picture, a number
    if (saysHowMany) {
        room(make(box, pieces[0], mPlace.caption), {.growX = 1});
        room(make(box, pieces[1]), {.width = kPictureSide, .height = kPictureSide});
        make(box, pieces[2], mPlace.value);
        return;
    }

    if (pieces.size() == 1 && !pieces[0].is<Label>()) return void(make(box, pieces[0]));

    for (auto& p : pieces)
        if (isPicture(p)) make(box, p);

    Pieces texts;
    for (auto& p : pieces)
        if (!isPicture(p) && !isControl(p)) texts.push_back(p);

    Node* middle = Node::Create("Texts", &box);
    arrange<VerticalLayoutGroup>(*middle, {}, 4);
    room(*middle, {.growX = 1});
    for (auto& p : texts) {
        bool isFirst = &p == &texts[0];
        make(*middle, p, isFirst ? mPlace.title : mPlace.text);
    }

    for (auto& p : pieces)
        if (isControl(p)) room(make(box, p), {.width = kInLine, .height = kControl});
}

void Maker::dress(Node& node, const Piece& piece, const TextStyle& style) {
    if (!piece.sample) {
        if (!piece.inner.empty()) return dressPart(node, piece.inner, piece.hints().span);
        arrange<FlowLayoutGroup>(node);  // code will put something there
        return;
    }

    Parts parts;
    Component* made = ElementBase::describe(node, piece.declared->form.type(), parts);

    if (auto* label = dynamic_cast<Label*>(made)) {
        label->SetStyle(styleOf(piece, style, mPlace));
        speak(*label, piece);
    } else if (isDecoration(piece)) static_cast<Graphic*>(made)->SetColor(kNothing);  // until code gives it a colour
    else if (isPicture(piece)) {
        picture(node, *static_cast<Graphic*>(made), piece.hints().icon, mPlace);
        float height = isFramed(piece) ? kUnasked : 180;  // a framed one asks for its own
        if (isBanner(piece)) room(node, {.width = 400, .height = height, .growX = 1});
    } else if (piece.is<DropDown>()) dropDown(node, parts);
    else if (isControl(piece)) dressControl(node, piece, parts);
    else if (piece.is<Slider>() && piece.plays(Role::Gauge)) gauge(node, parts);
    else if (piece.is<Slider>()) slider(node, parts);
    else if (piece.is<InputField>()) speak(*inputField(node, parts).GetComponent<Label>(), piece);
    else if (piece.is<ScrollRect>()) dressScroll(node, piece, parts);
    else if (auto* animator = dynamic_cast<Animator*>(made)) animator->SetController(AnimatorController::standIn());
    else if (!parts.empty()) {
        Pieces pieces = treeOf(parts);
        bool dressesItself = leaveToOwnLook(made, pieces);
        if (!dressesItself) dressPart(node, pieces, piece.hints().span);
    }

    bool isFilled = isControl(piece) || piece.is<ScrollRect>();  // by dressControl() or dressScroll()
    if (!isFilled) fill(node, piece.inner);
}

void Maker::dressControl(Node& node, const Piece& piece, const Parts& parts) {
    Weight weight = piece.hints().irreversible                        ? Weight::Irreversible
                    : piece.declared == mMain || piece.hints().filled ? Weight::Filled
                                                                      : Weight::Plain;

    const char* icon = piece.hints().icon;
    if (&mPlace == &kTopBar) pill(node, parts);
    else if (&mPlace == &kBar) tile(node, parts, icon ? icon : kAnyIcon, mPlace);
    else if (isTile(piece)) tile(node, parts, icon, mPlace);
    else if (piece.is<Toggle>() && isEntry(piece)) tick(node, parts);
    else if (piece.is<Toggle>()) toggle(node, parts);
    else if (isEntry(piece)) entry(node, parts, icon, weight);
    else button(node, parts, isArrow(piece) ? nullptr : icon, weight);
    if (isArrow(piece)) face(node, icon, 64);  // it is nothing but its icon, which is larger than beside words

    Label& label = *node.GetComponent<Captioned>()->label();
    speak(label, piece);
    giveClickSound(node, isWayOut(piece));
    fillControl(label, piece.inner);
}

// Puts into a control what lies in it. Pictures stand before its words.
void Maker::fillControl(Label& label, const Pieces& pieces) {
    const Place& place = mOnPage ? kCard : mPlace;  // on a dark page too, controls are white
    for (auto& p : pieces) {
        Node& node = Maker(place).make(*label.node().parent(), p);
        if (isPicture(p)) node.SetSiblingIndex(label.node().siblingIndex());
    }
}

void Maker::dressScroll(Node& node, const Piece& piece, const Parts& parts) {
    bool isInWindow = inWindow();  // which is as high as what it holds
    paint(node, kNothing, {});
    room(node, {.height = isInWindow ? kUnasked : 400.f, .minHeight = 240, .growX = 1, .growY = 1});
    Node& content = scroll(node, parts);
    content.AddComponent<ContentSizeFitter>()->fillsParent = isInWindow;
    arrange<VerticalLayoutGroup>(content);
    bool makesCards = !isInWindow;
    Maker(kRow, nullptr, makesCards).fill(content, piece.inner);
}

// A box of its own. What is narrow is a cell; a few simple things stand in one line.
void Maker::dressPart(Node& node, const Pieces& pieces, float span) {
    if (pieces.size() == 1 && isControl(pieces[0])) {  // a control is a box itself
        arrange<VerticalLayoutGroup>(node);
        return Maker(mPlace, mMain).fill(node, pieces);
    }
    if (pieces.size() == 1 && (isBanner(pieces[0]) || isFramed(pieces[0]))) {  // such a picture has edges of its own
        arrange<VerticalLayoutGroup>(node);
        return void(make(node, pieces[0]));
    }

    bool isDark = mMakesCards && mOnPage && saysOnly(pieces);
    if (isDark) plate(node);
    else if (mMakesCards) card(node);
    else if (!mPlace.dark) paint(node, kPanel, {.radius = kRound});

    float side = mMakesCards ? kMargin : kGap;
    bool isCell = span > 0 && span <= .5f;
    auto isSimple = [](const Piece& p) { return !hasSpan(p) && (p.is<Label>() || isPicture(p) || isControl(p)); };
    bool areFewAndSimple = pieces.size() <= kMostInLine && std::ranges::all_of(pieces, isSimple);
    bool suitsLine = any(pieces, isPicture) || &mPlace == &kRow;  // elsewhere, texts without a picture stand one below the other
    bool isLine = !isCell && suitsLine && areFewAndSimple;

    // How the pieces look: the first that applies decides.
    const Place& place = isDark ? kPage : isCell ? kCell : isLine ? kRow : mOnPage ? kCard : mPlace;
    Maker inside(place, mMain);

    if (isLine) {
        arrange<HorizontalLayoutGroup>(node, {.x = side, .y = kGap});
        inside.fillLine(node, pieces);
    } else {
        arrange<VerticalLayoutGroup>(node, {.x = side, .y = kGap}, isCell ? kCellGap : kGap);
        inside.fill(node, pieces);
    }

    node.GetOrAddComponent<LayoutElement>()->SetFlexible({kUnasked, 0});  // 0: as high as its neighbours, but no higher
}

void Maker::dressList(Node& node, const Piece& piece) {
    Parts listParts, scrollParts, rowParts;
    paint(node, kNothing, {});
    ElementBase::describe(node, kComponentType<ScrollRect>, scrollParts);
    auto* list = static_cast<ListView*>(ElementBase::describe(node, kComponentType<ListView>, listParts));
    list->columns = piece.hints().columns;
    list->across = piece.hints().across;
    list->SetRowType(piece.declared->form.type());
    list->fitsItems = !mOnPage && !list->isSideways();
    if (list->isSideways() || list->fitsItems) room(node, {.growX = 1});
    else room(node, {.height = 400, .minHeight = 240, .growX = 1, .growY = 1});
    Node& content = scroll(node, scrollParts);

    Node* row = Node::Create("Row", content.parent(), Node::kInactive);
    Component* item = ElementBase::describe(*row, piece.declared->form.type(), rowParts);
    auto* shown = dynamic_cast<Visual*>(item);
    bool hasFrame = shown && shown->Framed();  // then the row draws itself, and needs no pieces
    Pieces rowPieces = hasFrame ? Pieces() : treeOf(rowParts);
    bool isDressed = hasFrame || leaveToOwnLook(item, rowPieces);
    if (!isDressed) {
        bool hasNeighbours = list->columns > 1 || list->across > 1;
        float span = hasNeighbours ? .5f : 0;  // dressPart() makes a cell of what has half the width or less
        bool makesCards = onDark();
        Maker(kRow, nullptr, makesCards).dressPart(*row, rowPieces, span);
    }

    // What stands there while the list has no items.
    Node& empty = write(*content.parent(), "Empty", text(28, onDark() ? kSoft : kFaint, kCenter));
    empty.Fill(kMargin);
    bool hasRoomForIcon = !list->isSideways();  // a sideways list is only as high as a row
    if (hasRoomForIcon) sayEmpty(empty, piece.hints().icon ? piece.hints().icon : "folder-open-o", onDark());
    speak(*empty.GetComponent<Label>(), piece);
    empty.SetActive(false);

    attach(listParts, "mScroll", node);
    attach(listParts, "mRow", *row);
    attach(listParts, "mEmpty", empty);
}

// Makes the pieces that lie behind all else.
void makeBackdrops(Node& root, const Pieces& pieces) {
    for (auto& p : pieces) {
        if (!isBackdrop(p)) continue;
        Parts parts;
        Node& node = stretched(root, p.declared->element->name());
        ElementBase::describe(node, p.declared->form.type(), parts);
        paint(node, kNothing, {});
        if (p.is<RawImage>()) node.AddComponent<Cover>();
        p.declared->element->bind(&node);
    }
}

// A page with little on it, in one column. The free height goes first to the parts that ask for it. A third of what is then left
// lies above the column, which so neither sticks to the title nor hangs in the middle.
class ShortPage : public VerticalLayoutGroup {
public:
    void Arrange() override {
        Rect area = node().rect();
        Node& column = *node().children().front();
        float height = Layout::height(column, area.width).preferred;
        float free = std::max(area.height - height, 0.f);
        float grown = std::min(free, growth(column, area.width));
        bool beginsBelowTitle = beginsGrowing(column);
        float above = beginsBelowTitle ? 0 : std::min((free - grown) / 3, kMostAbove);
        height += grown;
        Layout::place(column, {0, area.height - above - height, area.width, height});
    }

private:
    static constexpr float kMostAbove = 120;
    static float shareOf(const Node& part) {
        auto* element = part.GetComponent<LayoutElement>();
        return element ? std::max(element->flexible().y, 0.f) : 0;
    }
    // How much the parts would grow. One that asks for a share of 1 takes all of the free height; one that asks for less, such as
    // a picture, only this share of its own height.
    static float growth(const Node& column, float width) {
        float sum = 0;
        for (auto& part : column.children()) {
            float share = part->active() ? shareOf(*part) : 0;
            if (share >= 1) return std::numeric_limits<float>::max();
            if (share > 0) sum += share * Layout::height(*part, width).preferred;
        }
        return sum;
    }
    static bool beginsGrowing(const Node& column) {
        auto first = std::ranges::find_if(column.children(), [](auto& part) { return part->active(); });
        return first != column.children().end() && shareOf(**first) > 0;
    }
};

// What is left of a window or page between its title and its buttons. It can be moved when there is too much.
template <class Group = VerticalLayoutGroup>
Node& makeBody(Node& box, TextAlign align) {
    Parts parts;
    Node* body = Node::Create("Body", &box);
    auto* rect = static_cast<ScrollRect*>(ElementBase::describe(*body, kComponentType<ScrollRect>, parts));
    rect->movementType = ScrollRect::Movement::Clamped;
    room(*body, {.growX = 1, .growY = 1});
    Node& content = scroll(*body, parts);
    content.AddComponent<ContentSizeFitter>()->fillsParent = true;
    arrange<Group>(content, {}, kGap, align);
    return content;
}

// The foot of a page with a list. Its buttons stay at the bottom even while the list, which takes the free height, is hidden.
Node& makeFoot(Node& box) {
    Node* foot = Node::Create("Foot", &box);
    arrange<VerticalLayoutGroup>(*foot, {}, kGap, TextAlign::LowerCenter);
    room(*foot, {.growX = 1, .growY = .001f});  // so small a share that a list, while there is one, gets the whole height
    return *foot;
}

// Puts the pieces of a page on cards: loose ones share a card, a panel is one itself, controls and lists need none.
void cards(Node& box, const Pieces& pieces, const ElementBase::Described* main) {
    Maker onPage(kPage, main, Maker::kMakesCards);
    Maker onCard(kCard, main);

    size_t end = 0;
    for (size_t i = 0; i < pieces.size(); i = end) {
        bool loose = isLoose(pieces[i]);
        end = endOfGroup(pieces, i, [&](const Piece& next) {
            if (loose) return isLoose(next) && !isHeading(next);  // a heading begins a card of its own
            return shareLine(pieces[i], next);
        });
        Pieces some(pieces.begin() + long(i), pieces.begin() + long(end));

        bool isHeadline = loose && isHeading(pieces[i]) && end == i + 1;  // has nothing below it that would share its card
        if (!loose || isHeadline) {
            onPage.fill(isHeadline ? headline(box) : box, some);
            continue;
        }

        Node* shared = Node::Create("Card", &box);
        bool dark = saysOnly(some);
        if (dark) plate(*shared);
        else card(*shared);
        arrange<VerticalLayoutGroup>(*shared, {.x = kMargin, .y = 16});

        Maker& maker = dark ? onPage : onCard;  // on a dark plate, words look as on the page
        maker.fill(*shared, some);
    }
}

// The pieces of a view, by where they stand in it.
struct Sections {
    Pieces title, top, body, bottom;
    explicit Sections(const Pieces& pieces) {
        for (size_t i = 0; i < pieces.size(); ++i) {
            const Piece& p = pieces[i];
            Region region = p.hints().region;
            if (region == Region::Any && isMainTitle(pieces, i)) title.push_back(p);
            else if (region == Region::Top) top.push_back(p);
            else if (region == Region::Bottom || (region == Region::Any && isControl(p) && !hasSpan(p))) bottom.push_back(p);
            else body.push_back(p);
        }
    }
};

// Of two buttons side by side, the way on is always the right one, and the way out the left one.
void putMainRight(Pieces& pieces, const ElementBase::Described* main) {
    auto isFree = [](const Piece& p) { return isControl(p) && !hasSpan(p); };
    if (std::ranges::count_if(pieces, isFree) != 2) return;

    auto first = std::ranges::find_if(pieces, isFree);
    auto second = first + 1;
    if (second == pieces.end() || !isFree(*second)) return;
    if (first->declared == main || (isWayOut(*second) && second->declared != main)) std::swap(*first, *second);
}

// Beside the title stand the buttons that say how the page's list is shown.
void makeTitleLine(Node& page, Maker& maker, const Pieces& titles, const Pieces& buttons) {
    constexpr float kHeight = 68;
    TextStyle style = text(38, kWhite, kLeft, kBold);
    if (buttons.empty()) {
        for (auto& p : titles) maker.make(headline(page), p, style);
        return;
    }

    Node& line = row(box(headline(page)));
    room(line, {.growX = 1});

    // The title gets the width that the buttons leave, and shrinks if it has to.
    Node& words = box(line);
    room(column(words, {}, 0, kLeft), {.width = 1, .height = kHeight, .growX = 1});
    style.bestFit = true;
    style.minSize = 28;
    style.maxSize = style.size;
    for (auto& p : titles) maker.make(words, p, style);

    for (auto& p : buttons) room(maker.make(line, p), {.height = kHeight, .minHeight = kHeight, .growX = 0, .growY = 0});
}

void makePage(Node& root, Pieces pieces) {
    Pieces besideTitle;
    std::copy_if(pieces.begin(), pieces.end(), std::back_inserter(besideTitle), isBesideTitle);
    std::erase_if(pieces, isBesideTitle);

    Sections sections(pieces);
    auto* main = mainOf(sections.bottom, kOfPage);
    putMainRight(sections.bottom, main);
    Maker maker(kPage, main, Maker::kMakesCards);
    Node& all = page(root);

    makeTitleLine(all, maker, sections.title, besideTitle);
    cards(all, sections.top, main);

    bool isBodyAlone = sections.title.empty() && sections.top.empty();
    bool hasList = any(sections.body, isList);

    if (hasList) cards(all, sections.body, main);
    else if (isBodyAlone) cards(makeBody(all, TextAlign::MiddleCenter), sections.body, main);
    else {
        Node& middle = column(box(makeBody<ShortPage>(all, TextAlign::UpperCenter)), {}, kGap);
        room(middle, {.width = 1, .growX = 1});  // as wide as the page, whatever it holds
        cards(middle, sections.body, main);
    }

    Maker withoutCards(kPage, main);  // what stands at the bottom lies on the page itself
    withoutCards.fill(hasList ? makeFoot(all) : all, sections.bottom);
}

// The blue frame of a window, in the middle of the screen, with the title on it. Gives the white sheet that lies in the frame.
Node& makeFrame(Node& root, const Pieces& title) {
    Node* all = Node::Create("scaller", &root);
    all->SetAnchorMin({.5f, .5f});
    all->SetAnchorMax({.5f, .5f});
    all->SetSizeDelta({670, 0});
    all->AddComponent<ContentSizeFitter>()->staysInParent = true;
    constexpr Color kFoot = {.55f, .55f, .6f};  // darkens the lower edge
    frame(*all, kDusk, kFoot);
    arrange<VerticalLayoutGroup>(*all, {.x = 8, .y = 8}, 2);

    for (auto& p : title) {
        Node& made = Maker(kWindow).make(ribbon(*all), p, text(36, kWhite, kCenter, kBold));
        if (!p.plays(Role::Triumph)) continue;
        shout(*p.declared->element, 60);
        room(made, {.height = 84});
        growsIn(made);
    }

    Node* sheet = Node::Create("Sheet", all);
    paint(*sheet, kWhite, {.radius = 21});
    arrange<VerticalLayoutGroup>(*sheet, {.x = 24, .y = 24}, 20);
    room(*sheet, {.growX = 1, .growY = 1});
    return *sheet;
}

void makeWindow(Node& root, const Pieces& pieces) {
    Sections sections(pieces);
    auto* main = mainOf(sections.bottom, kOfWindow);
    putMainRight(sections.bottom, main);
    paint(root, kDim, {});
    Node& all = makeFrame(root, sections.title);
    bool movesItself = any(sections.body, isList);  // a list needs no body in which it can be moved
    Node& body = movesItself ? all : makeBody(all, TextAlign::UpperCenter);
    Maker maker(explains(root, sections.body) ? kWindow : kQuestion, main);
    maker.fill(body, sections.top);
    maker.fill(body, sections.body);
    maker.fill(all, sections.bottom);
}

// Words on a picture that fills the screen, whoever draws it.
void makePoster(Node& root, const Pieces& pieces) {
    Sections sections(pieces);
    Maker maker(kPoster, mainOf(sections.bottom, kOfWindow));
    Node& all = stretched(root, "scaller");
    all.AddComponent<ScreenArea>();
    arrange<VerticalLayoutGroup>(all, {.x = kMargin, .y = kMargin}, 8, TextAlign::UpperCenter);
    maker.fill(all, sections.top);
    Node* middle = Node::Create("Middle", &all);
    arrange<VerticalLayoutGroup>(*middle, {}, kMargin, TextAlign::MiddleCenter);
    room(*middle, {.growX = 1, .growY = 1});
    maker.fill(*middle, sections.title);
    maker.fill(*middle, sections.body);
    maker.fill(all, sections.bottom);
}

constexpr bool kUpper = true, kLower = false;

Node* makeBar(Node& root, std::string_view name, const Pieces& pieces, bool upper) {
    Node* bar = Node::Create(String(name), &root);
    bar->SetAnchorMin({0, upper ? 1.f : 0.f});
    bar->SetAnchorMax({1, upper ? 1.f : 0.f});
    bar->SetPivot({.5f, upper ? 1.f : 0.f});
    bar->SetSizeDelta({0, upper ? 100.f : 116.f});

    paint(*bar, kNavy, {});
    arrange<HorizontalLayoutGroup>(*bar, {.x = kMargin, .y = upper ? 8.f : 0.f}, kGap, TextAlign::MiddleCenter);
    bar->AddComponent<ScreenBar>()->upper = upper;

    Maker maker(upper ? kTopBar : kBar);
    bool hasText = false;
    for (auto& p : pieces) {
        Node& node = maker.make(*bar, p);

        if (!p.is<Label>()) continue;
        auto* label = node.GetComponent<Label>();
        TextStyle style = label->style();
        // The first text gives way. The others keep to the right, in one line.
        bool givesWay = !hasText;
        hasText = true;
        style.bestFit = givesWay;
        style.wrap = givesWay;
        if (givesWay && upper) style.size = kSmall;
        style.minSize = upper ? kSmall - 3 : 16;
        style.maxSize = style.size;
        label->SetStyle(style);
        if (givesWay) room(node, {.minWidth = kNarrowest, .growX = 1});
    }

    return bar;
}

// Makes a bar for each panel, since panels take turns, and one for all pieces that lie in none.
void makeBars(Node& root, const Pieces& pieces, bool upper) {
    Pieces loose;
    for (auto& p : pieces) {
        bool isPanel = !p.sample && !p.inner.empty();  // a plain node in which others lie
        if (isPanel) p.declared->element->bind(makeBar(root, p.name(), p.inner, upper));
        else loose.push_back(p);
    }
    if (!loose.empty()) makeBar(root, upper ? "Top" : "Bottom", loose, upper);
}

// Lies over a screen and leaves it usable: bars at its edges, and what is said for a moment in its middle.
void makePanel(Node& root, const Pieces& pieces) {
    Pieces top, bottom, middle;

    for (auto& p : pieces) {
        Region region = p.hints().region;
        bool below = region == Region::Bottom || (region == Region::Any && isControl(p));
        Pieces& place = region == Region::Top ? top : below ? bottom : middle;
        place.push_back(p);
    }
    makeBars(root, top, kUpper);
    makeBars(root, bottom, kLower);

    if (middle.empty()) return;
    Node* box = Node::Create("scaller", &root);
    box->SetAnchorMin({.5f, .5f});
    box->SetAnchorMax({.5f, .5f});
    box->AddComponent<ContentSizeFitter>()->horizontal = true;

    paint(*box, kPlate, {.radius = 20}).SetCatchesRays(false);
    arrange<VerticalLayoutGroup>(*box, {.x = 32, .y = 24});
    Maker(kBar).fill(*box, middle);  // the plate is as dark as a bar
}

}  // namespace

Node* makeStandIn(const String& path, const ComponentType& type, Look look, Node* parent) {
    Node* root = Node::Create(path.substr(path.lastIndexOf("/") + 1), parent, Node::kInactive);
    root->Fill();
    root->AddComponent<Canvas>();
    root->AddComponent<GroupAlpha>();
    root->AddComponent<Animator>()->SetController(AnimatorController::standIn());

    Parts parts;
    Component* view = ElementBase::describe(*root, type, parts);
    Pieces pieces = treeOf(parts);
    bool hasScenery = any(pieces, isScenery);
    makeBackdrops(*root, pieces);
    std::erase_if(pieces, isBackdrop);

    bool dressesItself = Maker::leaveToOwnLook(view, pieces);
    if (!dressesItself) {
        if (look == Look::Page && !hasScenery) veil(*root);
        if (look == Look::Page) makePage(*root, pieces);
        else if (look == Look::Dialog) makeWindow(*root, pieces);
        else if (look == Look::Poster) makePoster(*root, pieces);
        else makePanel(*root, pieces);
    }

    // The layout may change all places and sizes that were set here, but none that a view's code sets later.
    Layout::release(*root);
    return root;
}

}  // namespace engine
