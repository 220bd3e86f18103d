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
        bool isLeftOut = d.hints.optional;  // views can do without it
        if (d.hints.in != panel || isLeftOut) continue;
        bool isOfAClass = d.form.type && d.form.kind != Form::Rows;
        pieces.push_back({&d, treeOf(all, d.element), isOfAClass ? d.form.type().make() : nullptr});
    }
    return pieces;
}

bool isControl(const Piece& p) { return (p.is<Button>() || p.is<Toggle>()) && !p.is<DropDown>(); }
bool isTile(const Piece& p) { return isControl(p) && p.plays(Role::Tile); }
bool isEntry(const Piece& p) { return isControl(p) && p.plays(Role::Entry); }
bool isArrow(const Piece& p) {
    auto& hints = p.hints();
    bool isWordless = hints.say && !*hints.say;
    return isControl(p) && !isTile(p) && isWordless && hints.icon && std::string_view(hints.icon).starts_with("chevron");
}
bool isWayOut(const Piece& p) { return p.hints().wayOut; }
bool isField(const Piece& p) { return p.is<Slider>() || p.is<InputField>() || p.is<DropDown>(); }
bool isPicture(const Piece& p) { return p.is<Image>() || p.is<RawImage>(); }
bool isBanner(const Piece& p) { return isPicture(p) && p.plays(Role::Banner) && !p.hints().tall; }
bool isFramed(const Piece& p) { return p.is<Visual>() && static_cast<Visual&>(*p.sample).Framed(); }
bool isDecoration(const Piece& p) { return isPicture(p) && p.plays(Role::Decoration) && !p.hints().tall; }
bool isBackdrop(const Piece& p) { return p.hints().behind; }
bool isScenery(const Piece& p) { return p.hints().behind && !p.is<Button>(); }
bool isList(const Piece& p) { return p.declared->form.kind == Form::Rows || p.is<ScrollRect>(); }
static bool isCalled(const Piece& p, std::string_view word) { return p.plays(Role::None) && speaksOf(p.name(), word); }
bool isHeading(const Piece& p) { return p.is<Label>() && (p.plays(Role::Heading) || isCalled(p, "title")); }
bool isTitle(const Piece& p) { return isHeading(p) || (p.is<Label>() && (p.plays(Role::Triumph) || isCalled(p, "ttl"))); }
bool isBesideTitle(const Piece& p) { return isControl(p) && p.plays(Role::Heading); }
bool hasSpan(const Piece& p) { return p.hints().span > 0; }
bool isLoose(const Piece& p) {
    return p.is<Label>() || (isPicture(p) && !isFramed(p)) || isField(p) || (hasSpan(p) && !isEntry(p));
}

bool isCaptionOfNext(const Pieces& all, size_t i) {
    if (i + 1 >= all.size() || !all[i].is<Label>() || !all[i + 1].is<Label>()) return false;
    for (auto* p : {&all[i], &all[i + 1]})
        if (p->plays(Role::Large) || p->plays(Role::Note)) return false;
    if (all[i].plays(Role::Heading)) return false;
    bool isFixed = all[i].hints().text || all[i].hints().say;
    bool isWrittenByCode = !all[i + 1].hints().text;
    return isFixed && isWrittenByCode && !isTitle(all[i + 1]) && !hasSpan(all[i]) && !hasSpan(all[i + 1]);
}

bool isPictureOfNext(const Pieces& all, size_t i) {
    if (i + 1 >= all.size() || !isPicture(all[i]) || isBanner(all[i]) || isDecoration(all[i]) || hasSpan(all[i])) return false;
    return all[i + 1].is<Label>() && !isTitle(all[i + 1]) && !hasSpan(all[i + 1]) && !isCaptionOfNext(all, i + 1);
}

bool isMainTitle(const Pieces& all, size_t i) {
    if (!isTitle(all[i]) || hasSpan(all[i])) return false;
    for (size_t before = 0; before < i; ++before)
        if (all[before].is<Label>()) return false;
    return true;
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

const ElementBase::Described* mainOf(const Pieces& pieces, bool window) {
    for (auto& p : pieces)
        if (p.hints().filled) return p.declared;
    if (!window) return nullptr;

    for (auto& p : pieces) {
        bool isSeen = p.declared->form.kind == Form::Part;  // a template isn't
        if (isSeen && p.is<Button>() && !p.plays(Role::Plain) && !isWayOut(p)) return p.declared;
    }
    return nullptr;
}

}  // namespace engine
