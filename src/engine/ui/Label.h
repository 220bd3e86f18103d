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
    // Takes the text from this key, in the language of the game at the time of the call.
    void SetKey(const String& key, const Array<String>& arguments = {});
    void SetPlaceholder(const String& text);  // a text that should never be seen: when it is drawn, the log tells
    bool isPlaceholder() const { return mPlaceholder; }
    const TextStyle& style() const { return mStyle; }
    void SetStyle(const TextStyle& style);
    TextEffects& effects() { return mEffects; }
    void SetColor(Color color) override;
    float preferredWidth() const;  // the width of its longest line if no line is broken
    float preferredHeight(float width) const;
    const TextLayout& layout() const;  // where each letter stands in its node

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
    bool mPlaceholder = false;       // there is no text yet, so it shows the name of its element
    mutable bool mReported = false;  // whether the log has told of the placeholder
    mutable TextLayout mLayout;
    mutable Vec2 mBox = {-1, -1};   // the size of the node that mLayout was made for
    mutable float mWidth = -1;      // the preferred width; -1 when it has to be measured
    mutable float mHeight = -1;     // the preferred height, as measured for the width mHeightFor
    mutable float mHeightFor = -1;  // -1 when the height has to be measured
};

namespace engine {

void useFontOfLanguage(Label& label);  // defined upstairs, in framework/FontReplace.cpp, where the language is known

}  // namespace engine
