// Makes templates for views that nobody has drawn, from their elements alone.
#include "engine/T.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"
#include "engine/ui/Inputs.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Template.h"

#include <algorithm>

namespace engine {
namespace {

constexpr Color kInk = Color::hex(0x24324A), kFaint = Color::hex(0x66728A), kBlue = Color::hex(0x2F6FE0);
constexpr Color kWhite, kLine = Color::hex(0xD3DAE3), kTrough = Color::hex(0xDBE2EA);
constexpr Color kPale = Color::hex(0xDCE6F8), kDim = {.12f, .16f, .23f, .66f};
constexpr float kMargin = 20, kGap = 12, kControl = 84, kRound = 14;

using Described = ElementBase::Described;

// An element with those that lie in it.
struct Piece {
    const Described* what;
    std::vector<Piece> inner;
    Ref<Component> sample;               // tells what its class derives from
    const Hints& hints() const { return what->hints; }
    std::string_view name() const { return what->element->name(); }
    template <class T>
    bool is() const { return dynamic_cast<T*>(sample.get()); }
};

// How the texts of a place look.
struct Texts {
    TextStyle title, text, caption, value;
};
constexpr auto kLeft = TextAlign::MiddleLeft, kCenter = TextAlign::MiddleCenter, kRight = TextAlign::MiddleRight;

TextStyle styled(float size, Color color, TextAlign align, FontStyle weight = FontStyle::Normal) {
    TextStyle style;
    style.size = size, style.color = color, style.align = align, style.style = weight;
    return style;
}

const Texts kOnCard = {styled(30, kInk, kLeft, FontStyle::Bold), styled(28, kInk, kLeft), styled(26, kFaint, kLeft), styled(28, kInk, kRight)};
const Texts kOnDialog = {styled(34, kInk, kCenter, FontStyle::Bold), styled(28, kInk, kCenter), styled(26, kFaint, kLeft), styled(28, kInk, kRight)};
const Texts kOnRow = {styled(28, kInk, kLeft, FontStyle::Bold), styled(24, kFaint, kLeft), styled(24, kFaint, kLeft), styled(26, kInk, kRight)};

// Pictures that a name stands for.
constexpr std::pair<const char*, const char*> kIcons[] = {
    {"storage", "archive"}, {"archive", "archive"}, {"money", "money"}, {"coin", "money"}, {"price", "money"}, {"stone", "diamond"},
    {"gem", "diamond"}, {"diamond", "diamond"}, {"ticket", "ticket"}, {"present", "gift"}, {"reward", "gift"}, {"prize", "gift"},
    {"item", "cube"}, {"player", "user"}, {"manager", "user"}, {"coach", "user"}, {"face", "user"}, {"user", "user"}, {"chara", "user"},
    {"team", "users"}, {"member", "users"}, {"club", "shield"}, {"emblem", "shield"}, {"rank", "trophy"}, {"league", "trophy"},
    {"cup", "trophy"}, {"medal", "trophy"}, {"lock", "lock"}, {"new", "star"}, {"star", "star"}, {"check", "check"}, {"select", "check"},
    {"clear", "check"}, {"comp", "check"}, {"calendar", "calendar"}, {"schedule", "calendar"}, {"time", "clock-o"}, {"timer", "clock-o"},
    {"stamina", "bolt"}, {"injury", "medkit"}, {"card", "clone"}, {"match", "futbol-o"}, {"ball", "futbol-o"}, {"photo", "camera"},
    {"flag", "flag"}, {"nation", "flag"}, {"wear", "black-tie"}, {"uniform", "black-tie"}, {"tactic", "sitemap"}, {"formation", "sitemap"},
    {"info", "info"}, {"help", "question"}, {"arrow", "arrow-right"}, {"back", "chevron-left"}, {"next", "chevron-right"},
    {"prev", "chevron-left"}, {"sort", "sort-amount-desc"}, {"search", "search"}, {"edit", "pencil"}, {"share", "share-alt"},
    {"sound", "volume-up"}, {"mail", "envelope"}, {"message", "comment"}, {"shop", "shopping-cart"}, {"gauge", "tachometer"},
};

const char* iconOf(std::string_view name) {
    String lower = String(name).lower();
    for (auto& [word, icon] : kIcons) if (lower.contains(word)) return icon;
    return nullptr;
}

bool has(std::string_view name, std::initializer_list<std::string_view> words) {
    String lower = String(name).lower();
    return std::any_of(words.begin(), words.end(), [&](auto word) { return lower.contains(word); });
}

std::vector<Piece> treeOf(const std::vector<Described>& all, const ElementBase* panel = nullptr) {
    std::vector<Piece> pieces;
    for (auto& d : all) {
        if (d.hints.in != panel || d.hints.optional) continue;
        pieces.push_back({&d, treeOf(all, d.element), d.form.type && d.form.kind != Form::Rows ? d.form.type().make() : nullptr});
    }
    return pieces;
}

bool isControl(const Piece& p) { return p.is<Button>() || p.is<Toggle>(); }
bool isPicture(const Piece& p) { return p.is<Image>() || p.is<RawImage>(); }
bool isList(const Piece& p) { return p.what->form.kind == Form::Rows || p.is<ScrollRect>(); }
bool isTitle(const Piece& p) { return p.is<Label>() && has(p.name(), {"title", "ttl"}); }
bool isFixed(const Piece& p) { return p.hints().text; }
bool isLoose(const Piece& p) { return p.is<Label>() || isPicture(p) || p.hints().span > 0; }

// A fixed text that names the one after it.
bool isPair(const std::vector<Piece>& all, size_t i) {
    return i + 1 < all.size() && all[i].is<Label>() && all[i + 1].is<Label>() && isFixed(all[i]) && !isFixed(all[i + 1]) &&
           !all[i].hints().span && !all[i + 1].hints().span;
}

template <class Group>
Group* arrange(Node& node, LayoutGroup::Padding padding = {}, float spacing = kGap, TextAlign align = TextAlign::UpperLeft) {
    auto* group = node.AddComponent<Group>();
    group->SetPadding(padding);
    group->SetSpacing(spacing);
    group->SetChildAlignment(align);
    return group;
}

LayoutElement* room(Node& node, float width, float height, float flexibleWidth = -1, float flexibleHeight = -1) {
    auto* element = node.AddComponent<LayoutElement>();
    element->preferredWidth = width, element->preferredHeight = height;
    element->flexibleWidth = flexibleWidth, element->flexibleHeight = flexibleHeight;
    return element;
}

Image* paint(Node& node, Color color, const Shape& shape) {
    auto* image = node.AddComponent<Image>();
    image->SetColor(color);
    image->SetShape(shape);
    return image;
}

Label* write(Node& node, const TextStyle& style) {
    auto* label = node.AddComponent<Label>();
    label->SetStyle(style);
    return label;
}

String wordsFor(const Piece& p, const String& missing = nullptr) {
    if (p.hints().say) return p.hints().say;
    return p.hints().text ? T(p.hints().text) : missing;
}

// The control that a window is there for. Only one is filled.
bool confirms(const Piece& p) { return has(p.name(), {"ok", "yes", "decide", "confirm", "exec", "buy", "start", "send", "positive"}); }
bool declines(const Piece& p) { return has(p.name(), {"cancel", "close", "no", "back", "denial", "negative"}); }

const Described* mainOf(const std::vector<Piece>& pieces, bool dialog) {
    for (auto& p : pieces) if (p.is<Button>() && confirms(p) && !declines(p)) return p.what;
    for (auto& p : pieces) if (dialog && p.is<Button>() && !declines(p)) return p.what;
    return nullptr;
}

void attach(const std::vector<Described>& parts, std::string_view name, Node& node) {
    for (auto& part : parts) if (part.element->name() == name) part.element->bind(&node);
}

class Maker {
public:
    Maker(const Texts& texts, const Described* main) : mTexts(texts), mMain(main) {}
    Node& make(Node& box, const Piece& piece, const TextStyle* style = nullptr);
    void fill(Node& box, const std::vector<Piece>& pieces);      // one below the other, what belongs together in a row
    void fillRow(Node& box, const std::vector<Piece>& pieces);   // of a list

private:
    template <class Test>
    size_t line(Node& box, const std::vector<Piece>& pieces, size_t from, Test belongs, bool even);
    void dress(Node& node, const Piece& piece, const TextStyle* style);
    void dressControl(Node& node, const Piece& piece, const std::vector<Described>& parts);
    void dressSlider(Node& node, const std::vector<Described>& parts);
    void dressInput(Node& node, const std::vector<Described>& parts);
    void dressList(Node& node, const Piece& piece);

    const Texts& mTexts;
    const Described* mMain;
};

Node& Maker::make(Node& box, const Piece& piece, const TextStyle* style) {
    Node* node = Node::Create(String(piece.name()), &box);
    piece.what->form.kind == Form::Rows ? dressList(*node, piece) : dress(*node, piece, style);
    auto& hints = piece.hints();
    if (hints.span > 0 || hints.tall > 0) {
        auto* element = node->GetOrAddComponent<LayoutElement>();
        element->span = hints.span;
        if (hints.tall > 0) element->preferredHeight = hints.tall;
    }
    piece.what->element->bind(node);
    if (piece.what->form.kind == Form::Copied) node->SetActive(false);
    return *node;
}

template <class Test>
size_t Maker::line(Node& box, const std::vector<Piece>& pieces, size_t from, Test belongs, bool even) {
    Node* row = Node::Create("Line", &box);
    arrange<FlowLayoutGroup>(*row)->even = even;
    for (; from < pieces.size() && belongs(pieces[from]); ++from) make(*row, pieces[from]);
    return from;
}

void Maker::fill(Node& box, const std::vector<Piece>& pieces) {
    auto spans = [](const Piece& p) { return p.hints().span > 0; };
    for (size_t i = 0; i < pieces.size();) {
        if (spans(pieces[i])) i = line(box, pieces, i, spans, false);
        else if (isControl(pieces[i])) i = line(box, pieces, i, isControl, true);
        else if (isPicture(pieces[i])) i = line(box, pieces, i, isPicture, false);
        else if (isPair(pieces, i)) {
            Node* row = Node::Create("Line", &box);
            arrange<HorizontalLayoutGroup>(*row);
            make(*row, pieces[i], &mTexts.caption);
            make(*row, pieces[i + 1], &mTexts.value).AddComponent<LayoutElement>()->flexibleWidth = 1;
            i += 2;
        } else {
            make(box, pieces[i], isTitle(pieces[i]) ? &mTexts.title : &mTexts.text);
            ++i;
        }
    }
}

// Pictures on the left, controls on the right, the texts between them; the first one is what the row is about.
void Maker::fillRow(Node& box, const std::vector<Piece>& pieces) {
    std::vector<Piece> texts;
    for (auto& p : pieces) if (isPicture(p)) make(box, p);
    for (auto& p : pieces) if (!isPicture(p) && !isControl(p)) texts.push_back(p);
    Node* middle = Node::Create("Texts", &box);
    arrange<VerticalLayoutGroup>(*middle, {}, 4);
    room(*middle, -1, -1, 1);
    if (!texts.empty() && texts[0].is<Label>()) {
        make(*middle, texts[0], &mTexts.title);
        texts.erase(texts.begin());
    }
    fill(*middle, texts);
    for (auto& p : pieces) if (isControl(p)) make(box, p);
}

void Maker::dress(Node& node, const Piece& piece, const TextStyle* style) {
    if (!piece.what->form.type) {
        if (piece.inner.empty()) arrange<FlowLayoutGroup>(node);     // for what the code will put there
        else arrange<VerticalLayoutGroup>(node), fill(node, piece.inner);
        return;
    }
    std::vector<Described> parts;
    Component* made = ElementBase::describe(node, piece.what->form.type(), parts);
    if (auto* label = dynamic_cast<Label*>(made)) {
        label->SetStyle(style ? *style : mTexts.text);
        label->SetText(wordsFor(piece));
    } else if (dynamic_cast<Captioned*>(made)) {
        dressControl(node, piece, parts);
    } else if (dynamic_cast<Slider*>(made)) {
        dressSlider(node, parts);
    } else if (dynamic_cast<InputField*>(made)) {
        dressInput(node, parts);
    } else if (auto* graphic = dynamic_cast<Graphic*>(made)) {
        const char* icon = iconOf(piece.name());
        Shape tile = {.radius = kRound, .icon = icon ? icon : "picture-o", .iconSize = 40, .iconColor = kBlue};
        graphic->SetColor(kPale);
        if (auto* image = dynamic_cast<Image*>(graphic)) image->SetShape(tile);
        if (auto* image = dynamic_cast<RawImage*>(graphic)) image->SetShape(tile);
        room(node, 72, 72);
    } else if (!parts.empty()) {
        arrange<VerticalLayoutGroup>(node);
        fill(node, treeOf(parts));
    }
}

void Maker::dressControl(Node& node, const Piece& piece, const std::vector<Described>& parts) {
    bool main = piece.what == mMain;
    Shape edge = {.radius = kRound, .border = 2, .borderColor = kBlue};
    Image* ground = paint(node, main ? kBlue : kWhite, edge);
    if (piece.is<Toggle>()) {
        Node* on = Node::Create("On", &node);
        on->Fill();
        paint(*on, kPale, edge)->SetCatchesRays(false);
        on->AddComponent<LayoutElement>()->ignoreLayout = true;
        attach(parts, "mCheckmark", *on);
    }
    TextStyle style = styled(26, main ? kWhite : kBlue, kCenter, FontStyle::Bold);
    style.bestFit = true, style.minSize = 18, style.maxSize = 26;
    Node* text = Node::Create("Text", &node);
    auto* label = write(*text, style);
    label->SetText(wordsFor(piece, T(piece.name())));
    room(*text, -1, -1, 1, 1);
    arrange<HorizontalLayoutGroup>(node, {16, 16, 6, 6});
    room(node, -1, kControl, 1);
    attach(parts, "mTargetGraphic", ground->node());
    attach(parts, "mLabel", *text);
}

void Maker::dressSlider(Node& node, const std::vector<Described>& parts) {
    room(node, 200, 64, 1);
    Node* area = Node::Create("Area", &node);
    area->Fill(16);
    Node* track = Node::Create("Track", area);
    track->SetAnchorMin({0, .5f});
    track->SetAnchorMax({1, .5f});
    track->SetSizeDelta({0, 10});
    paint(*track, kTrough, {.radius = 5});
    Node* fill = Node::Create("Fill", track);
    fill->Fill();
    paint(*fill, kBlue, {.radius = 5})->SetCatchesRays(false);
    Node* handle = Node::Create("Handle", area);
    handle->SetSizeDelta({40, 40});
    Image* knob = paint(*handle, kWhite, {.radius = 20, .border = 2, .shadow = 6, .borderColor = kBlue});
    attach(parts, "mArea", *area);
    attach(parts, "mFill", *fill);
    attach(parts, "mHandle", *handle);
    attach(parts, "mTargetGraphic", knob->node());
}

void Maker::dressInput(Node& node, const std::vector<Described>& parts) {
    room(node, 300, kControl, 1);
    paint(node, kWhite, {.radius = kRound, .border = 2, .borderColor = kLine});
    TextStyle style = styled(28, kInk, kLeft);
    style.rich = false;
    Node* text = Node::Create("Text", &node);
    text->Fill(16);
    write(*text, style);
    Node* placeholder = Node::Create("Placeholder", &node);
    placeholder->Fill(16);
    write(*placeholder, styled(28, kFaint, kLeft));
    attach(parts, "mLabel", *text);
    attach(parts, "mPlaceholder", *placeholder);
    attach(parts, "mTargetGraphic", node);
}

void Maker::dressList(Node& node, const Piece& piece) {
    std::vector<Described> listParts, scrollParts, rowParts;
    paint(node, kTrough, {.radius = kRound});
    ElementBase::describe(node, kComponentType<ScrollRect>, scrollParts);
    auto* list = static_cast<ListView*>(ElementBase::describe(node, kComponentType<ListView>, listParts));
    list->columns = piece.hints().columns;
    list->SetRowType(piece.what->form.type());
    room(node, -1, 400, 1, 1)->minHeight = 240;

    Node* window = Node::Create("Viewport", &node);
    window->Fill();
    window->AddComponent<Mask>();
    Node* content = Node::Create("Content", window);
    content->SetPivot({.5f, 1});
    content->SetAnchorMin({0, 1});
    content->SetAnchorMax({1, 1});
    content->SetSizeDelta({0, 0});

    Node* row = Node::Create("Row", window, false);
    paint(*row, kWhite, {.radius = kRound, .border = 2, .borderColor = kLine})->SetCatchesRays(false);
    ElementBase::describe(*row, piece.what->form.type(), rowParts);
    auto pieces = treeOf(rowParts);
    bool spans = std::any_of(pieces.begin(), pieces.end(), [](auto& p) { return p.hints().span > 0; });
    Maker inside(kOnRow, nullptr);
    if (spans || list->columns > 1) arrange<VerticalLayoutGroup>(*row, {12, 12, 10, 10}, 6), inside.fill(*row, pieces);
    else arrange<HorizontalLayoutGroup>(*row, {12, 12, 10, 10}), inside.fillRow(*row, pieces);

    Node* empty = Node::Create("Empty", window, false);
    empty->Fill(kMargin);
    write(*empty, styled(28, kFaint, kCenter))->SetText(wordsFor(piece));

    for (auto* parts : {&listParts, &scrollParts}) {
        attach(*parts, "mScroll", node);
        attach(*parts, "mViewport", *window);
        attach(*parts, "mContent", *content);
        attach(*parts, "mRow", *row);
        attach(*parts, "mEmpty", *empty);
    }
}

// What is left of a window between its title and its buttons. It can be moved when there is too much.
Node& scrollBody(Node& box, const LayoutGroup::Padding& padding, TextAlign align) {
    std::vector<Described> parts;
    Node* scroll = Node::Create("Body", &box);
    room(*scroll, -1, -1, 1, 1);
    auto* rect = static_cast<ScrollRect*>(ElementBase::describe(*scroll, kComponentType<ScrollRect>, parts));
    rect->movementType = ScrollRect::Movement::Clamped;
    Node* window = Node::Create("Viewport", scroll);
    window->Fill();
    window->AddComponent<Mask>();
    Node* content = Node::Create("Content", window);
    content->SetPivot({.5f, 1});
    content->SetAnchorMin({0, 1});
    content->SetAnchorMax({1, 1});
    content->AddComponent<ContentSizeFitter>()->fillsParent = true;
    arrange<VerticalLayoutGroup>(*content, padding, kGap, align);
    attach(parts, "mViewport", *window);
    attach(parts, "mContent", *content);
    return *content;
}

Node& card(Node& box) {
    Node* node = Node::Create("Card", &box);
    paint(*node, kWhite, {.radius = kRound, .border = 2, .borderColor = kLine});
    arrange<VerticalLayoutGroup>(*node, {kMargin, kMargin, 16, 16});
    return *node;
}

// Loose things share a card, panels have one of their own, controls and lists need none.
void cards(Node& box, Maker& maker, const std::vector<Piece>& pieces) {
    for (size_t i = 0; i < pieces.size();) {
        std::vector<Piece> some = {pieces[i++]};
        auto together = [&](auto kind) { return kind(some[0]) && i < pieces.size() && kind(pieces[i]); };
        while (together(isLoose) || together(isControl)) some.push_back(pieces[i++]);
        bool plain = isList(some[0]) || isControl(some[0]);
        maker.fill(plain ? box : card(box), some);
    }
}

struct Parts {
    std::vector<Piece> title, top, body, bottom;
};

Parts split(const std::vector<Piece>& pieces) {
    Parts parts;
    for (auto& p : pieces) {
        auto region = p.hints().region;
        if (region == Region::Any && parts.title.empty() && isTitle(p)) parts.title.push_back(p);
        else if (region == Region::Top) parts.top.push_back(p);
        else if (region == Region::Bottom || (region == Region::Any && isControl(p) && !p.hints().span)) parts.bottom.push_back(p);
        else parts.body.push_back(p);
    }
    return parts;
}

void makePage(Node& root, const std::vector<Piece>& pieces) {
    Parts parts = split(pieces);
    Maker maker(kOnCard, mainOf(parts.bottom, false));
    Node* all = Node::Create("scaller", &root);
    all->Fill();
    arrange<VerticalLayoutGroup>(*all, {kMargin, kMargin, kMargin, kMargin});
    TextStyle title = styled(38, kInk, kLeft, FontStyle::Bold);
    for (auto& p : parts.title) maker.make(*all, p, &title);
    cards(*all, maker, parts.top);
    bool list = std::any_of(parts.body.begin(), parts.body.end(), isList);
    if (list) cards(*all, maker, parts.body);
    else cards(scrollBody(*all, {}, parts.title.empty() ? kCenter : TextAlign::UpperCenter), maker, parts.body);
    maker.fill(*all, parts.bottom);
}

void makeDialog(Node& root, const std::vector<Piece>& pieces) {
    Parts parts = split(pieces);
    Maker maker(kOnDialog, mainOf(parts.bottom, true));
    paint(root, kDim, {});
    Node* all = Node::Create("scaller", &root);
    all->SetAnchorMin({.5f, .5f});
    all->SetAnchorMax({.5f, .5f});
    all->SetSizeDelta({670, 0});
    all->AddComponent<ContentSizeFitter>()->staysInParent = true;
    paint(*all, kWhite, {.radius = 20, .shadow = 24});
    arrange<VerticalLayoutGroup>(*all, {28, 28, 28, 28}, 20);
    for (auto& p : parts.title) maker.make(*all, p, &kOnDialog.title);
    Node& body = scrollBody(*all, {}, TextAlign::UpperCenter);
    maker.fill(body, parts.top);
    maker.fill(body, parts.body);
    maker.fill(*all, parts.bottom);
}

}  // namespace

Node* makeStandIn(const String& name, const ComponentType& type, Look look, Node* parent) {
    Node* root = Node::Create(name, parent, false);
    root->Fill();
    root->AddComponent<Canvas>();
    root->AddComponent<GroupAlpha>();
    root->AddComponent<Animator>()->SetController(AnimatorController::standIn());
    std::vector<Described> parts;
    ElementBase::describe(*root, type, parts);
    auto pieces = treeOf(parts);
    if (look == Look::Page) makePage(*root, pieces);
    else if (look == Look::Dialog) makeDialog(*root, pieces);
    else arrange<VerticalLayoutGroup>(*root), Maker(kOnCard, nullptr).fill(*root, pieces);
    Layout::release(*root);
    return root;
}

}  // namespace engine
