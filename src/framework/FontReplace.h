#pragma once

#include "engine/Component.h"

class Label;
class Sprite;

namespace Palvo::Base::Localize {

// The line spacing of a text in one language, where it needs one of its own. Texts are designed for Japanese.
struct FontConfiguration {
    bool mIsEnable = false;
    float mVal_LineSpacing = 1.2f;
};

// Gives the text on its node the font of the language.
class FontReplaceBase : public Component {
public:
    FontConfiguration m_ConfigEn, m_ConfigZhHant;
    void CopyFrom(const Component& other) override;

protected:
    void replace();
};

// Replaces the font when the label is made, and may also give it a text.
class FontReplace : public FontReplaceBase {
public:
    String m_MultilingualKey;
    void OnCreate() override;
    void CopyFrom(const Component& other) override;
};

// Replaces the font once code has set the text.
class FontReplace2 : public FontReplaceBase {
public:
    void Execute();  // works only once
    void ExecuteNoDestroy() { replace(); }
};

// Gives an image the picture for the language of the game.
class SpriteReplace : public Component {
public:
    Ref<Sprite> mSpr_JA, mSpr_EN, mSpr_ZH;  // a language without a picture keeps the one that the image has
    void OnCreate() override;
    void CopyFrom(const Component& other) override;
};

// Texts in one of the Japanese design fonts get that of the language, and more room between the lines.
void ReplaceFont(Label& text);

}  // namespace Palvo::Base::Localize
