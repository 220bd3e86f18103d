#pragma once

#include "engine/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextEffects.h"

// A text. Without one it takes no room.
class Label : public Graphic {
public:
    Label() { mCatchesRays = false; }
    const String& text() const { return mText; }
    void SetText(const String& text);
    const String& key() const { return mKey; }
    // Its text in the language that is on when it is made, or when this is called.
    void SetKey(const String& key, const Array<String>& arguments = {});
    void SetPlaceholder(const String& text);  // should never be seen: whoever sees it is told
    bool isPlaceholder() const { return mPlaceholder; }
    const TextStyle& style() const { return mStyle; }
    void SetStyle(const TextStyle& style);
    TextEffects& effects() { return mEffects; }
    void SetColor(Color color) override;
    float preferredWidth() const;  // of its longest line, unbroken
    float preferredHeight(float width) const;
    const TextLayout& layout() const;  // as it is set in its node

    void OnCreate() override;
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;
    void CopyFrom(const Component& other) override;

private:
    void change();
    void write(const String& text);
    String textOfKey() const;
    String mText, mKey;
    Array<String> mArguments;
    TextStyle mStyle;
    TextEffects mEffects;
    bool mPlaceholder = false;
    mutable bool mReported = false;
    mutable TextLayout mLayout;
    mutable Vec2 mBox = {-1, -1};  // that the layout was made for
    mutable float mWidth = -1, mHeight = -1, mHeightFor = -1;
};

namespace engine {

void useFontOfLanguage(Label& label);  // upstairs knows the language

}  // namespace engine
