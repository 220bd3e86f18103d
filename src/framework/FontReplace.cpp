/*
 * Fits labels and images to the language of the game. ReplaceFont() swaps the design fonts, and
 * replace() then lays the component's own line spacing over the result. FontReplace and
 * SpriteReplace work in OnCreate(), FontReplace2 when it is called; Destroy() follows, so a later
 * change of language needs new components.
 */
#include "framework/FontReplace.h"

#include "engine/Node.h"
#include "engine/ui/Label.h"
#include "framework/Localize.h"

namespace Palvo::Base::Localize {
namespace {

constexpr float kLineSpacing = 1.2f;

void change(Label& text, float lineSpacing, const String& font) {
    TextStyle style = text.style();
    style.lineSpacing = lineSpacing;
    style.font = font;
    text.SetStyle(style);
}

}  // namespace

void ReplaceFont(Label& text) {
    String font = text.style().font;
    // Other fonts keep their style, and so does every text in a language that is not named below.
    if (font != "design-bold" && font != "design-demibold") return;
    if (Manager::Language() == English) change(text, kLineSpacing, "Arial.ttf");
    if (Manager::Language() == TraditionalChinese) change(text, kLineSpacing, "Fonts/design-zh-medium");
}

void FontReplaceBase::replace() {
    auto* text = node().GetComponent<Label>();
    if (!text) return;
    ReplaceFont(*text);

    // Stays disabled in Japanese, so the label then keeps its spacing.
    FontConfiguration own;
    if (Manager::Language() == English) own = m_ConfigEn;
    if (Manager::Language() == TraditionalChinese) own = m_ConfigZhHant;
    // The font is read again here, since ReplaceFont() may just have changed it; an own spacing of
    // 1.5 thus replaces the 1.2 but not the new font.
    if (own.mIsEnable) change(*text, own.mVal_LineSpacing, text->style().font);
}

void FontReplaceBase::CopyFrom(const Component& other) {
    // The cast is unchecked: the other component must be of the same kind.
    auto& from = static_cast<const FontReplaceBase&>(other);
    m_ConfigEn = from.m_ConfigEn;
    m_ConfigZhHant = from.m_ConfigZhHant;
}

void FontReplace::OnCreate() {
    replace();
    if (auto* text = node().GetComponent<Label>(); text && !m_MultilingualKey.empty()) text->SetKey(m_MultilingualKey);
    Destroy();
}

void FontReplace::CopyFrom(const Component& other) {
    FontReplaceBase::CopyFrom(other);
    m_MultilingualKey = static_cast<const FontReplace&>(other).m_MultilingualKey;
}

void FontReplace2::Execute() {
    replace();
    Destroy();
}

void SpriteReplace::OnCreate() {
    int language = Manager::Language();
    Ref<Sprite> sprite;
    if (language == Japanese) sprite = mSpr_JA;
    if (language == English) sprite = mSpr_EN;
    if (language == TraditionalChinese) sprite = mSpr_ZH;
    if (auto* image = node().GetComponent<Image>(); image && sprite) image->SetSprite(sprite);
    Destroy();
}

void SpriteReplace::CopyFrom(const Component& other) {
    auto& from = static_cast<const SpriteReplace&>(other);
    mSpr_JA = from.mSpr_JA;
    mSpr_EN = from.mSpr_EN;
    mSpr_ZH = from.mSpr_ZH;
}

}  // namespace Palvo::Base::Localize

// No component takes part here, so the spacing is the common one.
void engine::useFontOfLanguage(Label& label) { Palvo::Base::Localize::ReplaceFont(label); }
