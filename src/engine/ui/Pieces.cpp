// Each of these rules holds for all views that don't dress themselves. Which of them a change touches, one sees by the pictures
// that `./test --pictures EveryScreen` leaves before and after it.
#include "engine/ui/Pieces.h"

#include "engine/ui/Inputs.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Visual.h"

namespace engine {

Pieces treeOf(const std::vector<ElementBase::Described>& all, const ElementBase* panel) {
    Pieces pieces;
    for (auto& d : all) {
        if (d.hints.in != panel) continue;
        if (d.hints.optional) continue;  // its class asks whether it is there, and does without it here
        bool isOfAClass = d.form.type && d.form.kind != Form::Rows;
        pieces.push_back({&d, treeOf(all, d.element), isOfAClass ? d.form.type().make() : nullptr});
    }
    return pieces;
}

// ---- Controls

bool isControl(const Piece& p) { return (p.is<Button>() || p.is<Toggle>()) && !p.is<DropDown>(); }
bool isTile(const Piece& p) { return isControl(p) && p.plays(Role::Tile); }
bool isEntry(const Piece& p) { return isControl(p) && p.plays(Role::Entry); }

bool isArrow(const Piece& p) {
    auto& hints = p.hints();
    bool hasNoWords = hints.say && std::string_view(hints.say).empty();  // by say(""); a control without a hint shows its name
    bool hasChevron = hints.icon && std::string_view(hints.icon).starts_with("chevron");
    return isControl(p) && !isTile(p) && hasNoWords && hasChevron;
}

bool isWayOut(const Piece& p) { return p.hints().wayOut; }
bool isBesideTitle(const Piece& p) { return isControl(p) && p.plays(Role::Heading); }
bool isField(const Piece& p) { return p.is<Slider>() || p.is<InputField>() || p.is<DropDown>(); }

// ---- Pictures and lists

bool isPicture(const Piece& p) { return p.is<Image>() || p.is<RawImage>(); }
bool isBanner(const Piece& p) { return isPicture(p) && p.plays(Role::Banner); }
bool isDecoration(const Piece& p) { return isPicture(p) && p.plays(Role::Decoration); }
bool isFramed(const Piece& p) { return p.is<Visual>() && static_cast<Visual&>(*p.sample).Framed(); }
bool isBackdrop(const Piece& p) { return p.hints().behind; }
bool isScenery(const Piece& p) { return isBackdrop(p) && !p.is<Button>(); }
bool isList(const Piece& p) { return p.declared->form.kind == Form::Rows || p.is<ScrollRect>(); }

// ---- Texts

// A name tells what a label is only where no hint does.
static bool isLabelCalled(const Piece& p, std::string_view word) {
    return p.is<Label>() && p.plays(Role::None) && speaksOf(p.name(), word);
}

bool isHeading(const Piece& p) { return (p.is<Label>() && p.plays(Role::Heading)) || isLabelCalled(p, "title"); }

bool isTitle(const Piece& p) {
    bool isTriumph = p.is<Label>() && p.plays(Role::Triumph);
    return isHeading(p) || isTriumph || isLabelCalled(p, "ttl");
}

bool isMainTitle(const Pieces& all, size_t i) {
    bool isFirstLabel = std::none_of(all.begin(), all.begin() + long(i), [](const Piece& p) { return p.is<Label>(); });
    return isFirstLabel && isTitle(all[i]) && !hasSpan(all[i]);
}

// ---- Neighbours

bool hasSpan(const Piece& p) { return p.hints().span > 0; }

bool isLoose(const Piece& p) {
    if (p.is<Label>() || isField(p)) return true;
    if (isPicture(p) && !isFramed(p)) return true;
    return hasSpan(p) && !isEntry(p);  // it shares a row, and so a card, too
}

bool isCaptionOfNext(const Pieces& all, size_t i) {
    if (i + 1 >= all.size()) return false;
    const Piece& caption = all[i];
    const Piece& value = all[i + 1];

    auto isUsual = [](const Piece& p) { return p.is<Label>() && !hasSpan(p) && !p.plays(Role::Large) && !p.plays(Role::Note); };
    if (!isUsual(caption) || !isUsual(value)) return false;

    // Many captions are called title, so that only the hint makes a heading of one.
    bool isHeadingByHint = caption.plays(Role::Heading);
    bool hasFixedWords = caption.hints().text || caption.hints().say;  // or say(""), which is for a caption that code writes
    bool isValueWrittenByCode = !value.hints().text;
    return hasFixedWords && !isHeadingByHint && isValueWrittenByCode && !isTitle(value);
}

bool isPictureOfNext(const Pieces& all, size_t i) {
    if (i + 1 >= all.size()) return false;
    const Piece& picture = all[i];
    const Piece& text = all[i + 1];

    bool isSmallPicture = isPicture(picture) && !isBanner(picture) && !isDecoration(picture) && !hasSpan(picture);
    bool isUsualText = text.is<Label>() && !isTitle(text) && !hasSpan(text);
    return isSmallPicture && isUsualText && !isCaptionOfNext(all, i + 1);  // a caption stands with its value instead
}

bool shareLine(const Piece& a, const Piece& b) {
    if (hasSpan(a) || hasSpan(b)) return hasSpan(a) && hasSpan(b);

    // The elements of an array share a line only with each other.
    bool areSingle = a.declared->index < 0 && b.declared->index < 0;
    bool areOfOneArray = a.name() == b.name();
    if (!areSingle && !areOfOneArray) return false;

    auto both = [&](auto test) { return test(a) && test(b); };
    return both(isControl) || both(isPicture) || both(isFramed);
}

// ---- The control that a view is there for

const ElementBase::Described* mainOf(const Pieces& pieces, bool isWindow) {
    for (auto& p : pieces)
        if (p.hints().filled) return p.declared;
    if (!isWindow) return nullptr;

    for (auto& p : pieces) {
        bool isTemplate = p.declared->form.kind == Form::Copied;  // which is never seen itself
        if (p.is<Button>() && !isTemplate && !p.plays(Role::Plain) && !isWayOut(p)) return p.declared;
    }
    return nullptr;
}

}  // namespace engine
