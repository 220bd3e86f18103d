#pragma once

#include "engine/Callback.h"
#include "engine/ui/Label.h"

namespace RORUR::Ui {

// A label with pictures in its lines, each over three unseen letters. TextManager gives it its text.
class TextWithIcon : public Label {
public:
    float IconScale = 1;
    void Clear();  // takes its pictures away
    void OnLateFrame() override;

protected:
    friend class TextManager;
    virtual bool hasIcon(const String& name) const;
    virtual void CreateImage(RawImage& image, const String& name);
    virtual void place(RawImage& image, const Rect& letters);

private:
    std::vector<Handle<RawImage>> iconList;
    String mTextWithIcons;  // the text that the icons belong to; any other text has none
};

// A text with pictures of any name. TextManager::onCreateRawImage gives them their textures, at once or later.
class TextWithRawImage : public TextWithIcon {
public:
    Rect UvRect = {0, 0, 1, 1};

private:
    bool hasIcon(const String& name) const override { return !name.empty(); }
    void CreateImage(RawImage& image, const String& name) override;
    void place(RawImage& image, const Rect& letters) override;
};

struct Icon {
    Ref<Sprite> sprite;  // texts call it by its name
    float scale = 1;
};

// Turns "[cus icon=…]" and "[cus color=…]" into the pictures and colours of its tables. What they don't have is left to
// the label, which knows the icon font and the usual colours.
class TextManager {
public:
    struct Color {
        String key;
        ::Color value;
    };
    static inline Array<Icon> iconArray;
    static inline Array<Color> colorArray;
    static inline Callback<TextWithRawImage&, RawImage&, String> onCreateRawImage;
    static inline Callback<TextWithIcon&, RawImage&, Icon> onCreateImage;  // called for each picture that has been made
    static inline Callback<TextWithIcon&, RawImage&> onUpdateImage;        // called for each picture that has been placed

    static void SetText(TextWithIcon& label, const String& key, const Array<String>& args = {});
    static void SetTextRaw(TextWithIcon& label, const String& text);
    static void AddTextRaw(TextWithIcon& label, const String& text);
    static bool ContainsIcon(const String& name);

private:
    static String OnCustomKeyword(const TextWithIcon& label, const String& key, Array<String>& icons);
    static constexpr bool kAppends = true;
    static void write(TextWithIcon& label, const std::function<String()>& make, bool appends = false);
};

}  // namespace RORUR::Ui
