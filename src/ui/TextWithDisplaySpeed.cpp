#include "ui/TextWithDisplaySpeed.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"

WIDGET(TextWithDisplaySpeed)

namespace {

// How many bytes of markup the text begins with; 0 when it begins with a letter. Markup goes on to the last tag of the text, with
// the letters between: a tag without its end would be seen as letters.
int markupLength(std::string_view text) {
    size_t end = text.starts_with("[cus icon=") ? text.rfind(']') : text.starts_with("<") ? text.rfind('>') : text.npos;
    return end == text.npos ? 0 : int(end) + 1;
}

// How many bytes the first letter takes. All but the first of them begin with the bits 10.
int letterLength(std::string_view text) {
    int length = 1;
    while (size_t(length) < text.size() && (text[size_t(length)] & 0xC0) == 0x80) ++length;
    return length;
}

}  // namespace

void TextWithDisplaySpeed::SetText(const String& text) {
    Clear();
    mWhole = text;
    if (immidiate || text.empty()) Finish();
}

void TextWithDisplaySpeed::Clear() {
    Label::SetText("");
    mWhole = "";
    mOffset = 0;
    mNextDisplayTime = 0;
    IsFinished = false;
}

void TextWithDisplaySpeed::Finish() {
    RORUR::Ui::TextManager::SetTextRaw(*this, mWhole);
    mOffset = mWhole.size();
    IsFinished = true;
    mOnAnimArrow(true);
    mOnFinishedCb();
}

// One letter a frame at most.
void TextWithDisplaySpeed::OnFrame() {
    if (IsFinished || mOffset >= mWhole.size() || Clock::unscaledTime() < mNextDisplayTime) return;
    std::string_view rest = mWhole.view().substr(size_t(mOffset));

    constexpr double kPause = 4;  // letters that could be said while a sentence or line ends
    double interval = 1.0 / mCharPerSecond;
    double wait = interval;
    int length = markupLength(rest);
    if (length == 0) {
        length = letterLength(rest);
        if (std::string_view("\n!.?").find(rest[0]) != std::string_view::npos) wait = kPause * interval;
    }

    // Markup behind the letter appears together with it.
    if (int markup = markupLength(rest.substr(size_t(length)))) {
        length += markup;
        wait += interval;
    }

    mNextDisplayTime = Clock::unscaledTime() + wait;
    mOffset += length;
    if (mOffset >= mWhole.size()) Finish();
    else RORUR::Ui::TextManager::AddTextRaw(*this, rest.substr(0, size_t(length)));
}

TextLayout TextWithDisplaySpeed::said() const {
    // Of a text with pictures, what is shown is not simply its beginning.
    bool isBeginning = mWhole.view().substr(0, size_t(mOffset)) == text().view();
    if (IsFinished || !isBeginning) return layout();

    Rect area = node().rect();
    TextLayout said = engine::layoutText(mWhole, style(), {area.width, area.height});
    int count = int(Format::codePoints(text()).size());
    said.glyphs = said.glyphs.where([&](const TextGlyph& glyph) { return glyph.character < count; });
    return said;
}

void TextWithDisplaySpeed::Draw(engine::DrawList& list) const {
    if (IsFinished) return Label::Draw(list);
    Rect area = node().rect();
    engine::drawText(list, said(), {area.x, area.y}, mTint, {});
}

void TextWithDisplaySpeed::CopyFrom(const Component& other) {
    Label::CopyFrom(other);
    auto& from = static_cast<const TextWithDisplaySpeed&>(other);
    mCharPerSecond = from.mCharPerSecond;
    immidiate = from.immidiate;
}
