#include "engine/ui/Pieces.h"

#include "engine/ui/Inputs.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Visual.h"

#include <algorithm>

namespace engine {

bool Piece::named(std::initializer_list<std::string_view> words) const {
    return std::any_of(words.begin(), words.end(), [&](auto word) { return speaksOf(name(), word); });
}

bool Piece::plays(Role role, std::initializer_list<std::string_view> words) const {
    return hints().role == Role::Guess ? named(words) : hints().role == role;
}

const char* Piece::icon() const {
    if (!hints().icon) return iconOf(name());
    return *hints().icon ? hints().icon : nullptr;
}

Pieces treeOf(const std::vector<ElementBase::Described>& all, const ElementBase* panel) {
    Pieces pieces;
    for (auto& d : all) {
        if (d.hints.in != panel || d.hints.optional) continue;
        pieces.push_back({&d, treeOf(all, d.element), d.form.type && d.form.kind != Form::Rows ? d.form.type().make() : nullptr});
    }
    return pieces;
}

bool isControl(const Piece& p) { return (p.is<Button>() || p.is<Toggle>()) && !p.is<DropDown>(); }
bool isTile(const Piece& p) { return isControl(p) && p.plays(Role::Tile); }
bool isEntry(const Piece& p) { return isControl(p) && p.plays(Role::Entry); }
bool isArrow(const Piece& p) {
    return isControl(p) && p.hints().icon && std::string_view(p.hints().icon).starts_with("chevron") && p.hints().say &&
           !*p.hints().say;
}
bool isWayOut(const Piece& p) {
    return p.hints().wayOut || (p.hints().role != Role::Plain && p.named({"cancel", "close", "back"}));
}
bool isField(const Piece& p) { return p.is<Slider>() || p.is<InputField>() || p.is<DropDown>(); }
bool isPicture(const Piece& p) { return p.is<Image>() || p.is<RawImage>(); }
bool isBanner(const Piece& p) {
    return isPicture(p) && p.plays(Role::Banner, {"banner", "photo", "lawn", "map"}) && !p.hints().tall;
}
bool isFramed(const Piece& p) { return p.is<Visual>() && static_cast<Visual&>(*p.sample).Framed(); }
bool isDecoration(const Piece& p) {
    return isPicture(p) && p.plays(Role::Decoration, {"bg", "frame", "line", "shadow", "mask", "plate"}) && !p.hints().tall;
}
bool isBackdrop(const Piece& p) {
    return p.hints().behind ||
           (p.is<Button>() && p.hints().role == Role::Guess && p.named({"blackplate", "blackout", "backdrop"}));
}
bool isScenery(const Piece& p) { return p.hints().behind && !p.is<Button>(); }
bool isList(const Piece& p) { return p.what->form.kind == Form::Rows || p.is<ScrollRect>(); }
bool isTitle(const Piece& p) { return p.is<Label>() && (p.plays(Role::Triumph) || p.plays(Role::Heading, {"title", "ttl"})); }
bool isHeading(const Piece& p) { return p.is<Label>() && p.plays(Role::Heading, {"title"}); }
bool isBesideTitle(const Piece& p) { return isControl(p) && p.hints().role == Role::Heading; }
bool isSpan(const Piece& p) { return p.hints().span > 0; }
bool isLoose(const Piece& p) {
    return p.is<Label>() || (isPicture(p) && !isFramed(p)) || isField(p) || (isSpan(p) && !isEntry(p));
}

bool isPair(const Pieces& all, size_t i) {
    if (i + 1 >= all.size() || !all[i].is<Label>() || !all[i + 1].is<Label>()) return false;
    for (auto* p : {&all[i], &all[i + 1]})
        if (p->plays(Role::Large) || p->plays(Role::Note)) return false;
    if (all[i].hints().role == Role::Heading) return false;
    return (all[i].hints().text || all[i].hints().say) && !all[i + 1].hints().text && !isTitle(all[i + 1]) && !isSpan(all[i]) &&
           !isSpan(all[i + 1]);
}

bool isMarked(const Pieces& all, size_t i) {
    if (i + 1 >= all.size() || !isPicture(all[i]) || isBanner(all[i]) || isDecoration(all[i]) || isSpan(all[i])) return false;
    return all[i + 1].is<Label>() && !isTitle(all[i + 1]) && !isSpan(all[i + 1]) && !isPair(all, i + 1);
}

// The first text, unless it only says what the next one is: mRankTtlTxt and mRankValTxt.
bool isHead(const Pieces& all, size_t i) {
    if (!isTitle(all[i]) || isSpan(all[i])) return false;
    for (size_t before = 0; before < i; ++before)
        if (all[before].is<Label>()) return false;
    std::string_view name = all[i].name();
    std::string_view stem = name.substr(0, std::min(name.find("Ttl"), name.find("Title")));
    return stem.size() < 2 || !isPair(all, i) || !all[i + 1].name().starts_with(stem);
}

// An array has lines of its own.
bool shareLine(const Piece& a, const Piece& b) {
    if (isSpan(a) || isSpan(b)) return isSpan(a) && isSpan(b);
    bool oneArray = (a.what->index < 0 && b.what->index < 0) || a.name() == b.name();
    auto both = [&](auto test) { return test(a) && test(b); };
    return oneArray && (both(isControl) || both(isPicture) || both(isFramed));
}

const ElementBase::Described* mainOf(const Pieces& pieces, bool window) {
    auto declines = [](const Piece& p) { return isWayOut(p) || p.named({"denial", "negative", "no"}); };
    auto confirms = [](const Piece& p) {
        return p.named({"ok", "yes", "apply", "decide", "confirm", "exec", "buy", "start", "send", "reload", "positive"});
    };
    for (auto& p : pieces)
        if (p.hints().filled) return p.what;
    for (auto& p : pieces)
        if (p.is<Button>() && p.hints().role != Role::Plain && confirms(p) && !declines(p)) return p.what;
    for (auto& p : pieces)
        if (p.is<Button>() && window && p.hints().role != Role::Plain && !declines(p) && p.what->form.kind == Form::Part)
            return p.what;
    return nullptr;
}

}  // namespace engine
