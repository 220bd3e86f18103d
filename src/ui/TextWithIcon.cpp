#include "ui/TextWithIcon.h"

#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "framework/Localize.h"
#include "framework/text/Manager.h"

using RORUR::Ui::TextWithIcon, RORUR::Ui::TextWithRawImage;

WIDGET(TextWithIcon)
WIDGET(TextWithRawImage)

namespace RORUR::Ui {

static constexpr const char* kPlaceholder = "<color=#00000000>[+]</color>";  // keeps the room of a picture, unseen

static const Icon* iconNamed(const String& name) {
    return TextManager::iconArray.find([&](const Icon& icon) { return icon.sprite->name == name; });
}

// The box around `count` letters of the text from the letter `from` on, which stand in one line. The letters of tags count as
// well, though they aren't drawn. None if nothing is drawn.
static std::optional<Rect> roomOf(const TextLayout& layout, size_t from, size_t count) {
    std::optional<Rect> room;
    for (auto& glyph : layout.glyphs) {
        auto character = size_t(glyph.character);
        if (character < from || character >= from + count) continue;
        if (!room) room = glyph.place;
        else room->width += glyph.place.width;
    }
    return room;
}

void TextWithIcon::Clear() {
    for (auto& image : std::exchange(iconList, {}))
        if (image) image->node().Destroy();
}

bool TextWithIcon::hasIcon(const String& name) const { return TextManager::ContainsIcon(name); }

void TextWithIcon::CreateImage(RawImage& image, const String& name) {
    const Icon& icon = *iconNamed(name);
    image.SetTexture(icon.sprite->texture);
    image.SetUvRect(icon.sprite->uv);
    image.node().SetLocalScale({icon.scale, icon.scale, 1});
    TextManager::onCreateImage(*this, image, icon);
}

void TextWithIcon::place(RawImage& image, const Rect& letters) {
    Vec2 picture = {
        image.uvRect().width * float(image.texture()->width()), image.uvRect().height * float(image.texture()->height())};
    // The sides of a mirrored picture may be below 0.
    Vec2 size = Vec2{1, std::abs(picture.y / picture.x)} * (letters.width * IconScale);
    Vec2 corner = {node().rect().x, node().rect().y};
    Vec2 middle = letters.center();

    // The picture goes with slanted letters. They are slanted about the pivot, but `middle` is measured from the corner.
    if (auto& italic = effects().italic) middle = italic->transform() * (corner + middle) - corner;

    Node& imageNode = image.node();
    if (image.enabled() && imageNode.sizeDelta() == size && imageNode.anchoredPosition() == middle) return;
    imageNode.SetSizeDelta(size);
    imageNode.SetAnchoredPosition(middle);
    image.SetEnabled(true);
    TextManager::onUpdateImage(*this, image);
}

void TextWithIcon::OnLateFrame() {
    if (text() != mTextWithIcons) Clear();
    if (iconList.empty()) return;
    std::u32string points = Format::codePoints(text());
    std::u32string placeholder = Format::codePoints(kPlaceholder);
    size_t at = 0;
    for (auto& image : iconList) {
        at = points.find(placeholder, at);
        auto room = roomOf(layout(), at, placeholder.size());
        at += placeholder.size();
        if (room && image->texture()) place(*image, *room);
        else image->SetEnabled(false);
    }
}

void TextWithRawImage::CreateImage(RawImage& image, const String& name) { TextManager::onCreateRawImage(*this, image, name); }

void TextWithRawImage::place(RawImage& image, const Rect& letters) {
    image.SetUvRect(UvRect);
    TextWithIcon::place(image, letters);
}

bool TextManager::ContainsIcon(const String& name) { return iconNamed(name); }

// What takes the place of a keyword; none when it stays.
String TextManager::OnCustomKeyword(const TextWithIcon& label, const String& key, Array<String>& icons) {
    constexpr int kIconName = 5;  // where the name begins in "icon=name"
    if (key.startsWith("icon=") && label.hasIcon(key.substr(kIconName))) {
        icons.add(key.substr(kIconName));
        return kPlaceholder;
    }
    if (key == "color=end") return "</color>";
    auto* named = colorArray.find([&](const Color& color) { return key == "color=" + color.key; });
    if (!named) return nullptr;
    auto byte = [](float share) { return int(std::clamp(share, 0.f, 1.f) * 255); };
    auto& value = named->value;
    return Format::text("<color=#{0:x2}{1:x2}{2:x2}{3:x2}>", byte(value.r), byte(value.g), byte(value.b), byte(value.a));
}

void TextManager::write(TextWithIcon& label, const std::function<String()>& make, bool appends) {
    if (!Text::Manager::IsSetup()) Palvo::Base::Localize::Manager::LoadTexts();

    // While this text is made, the manager asks us what takes the place of a keyword.
    Array<String> icons(0);
    String otherTags = Text::Manager::CustomTag();
    Text::Manager::SetCustomTag("cus");
    Text::Manager::SetOnCustomKeyword(bind(&label, [&](String body, int index, int length, String, String key) {
        String instead = OnCustomKeyword(label, key, icons);
        return instead ? body.substr(0, index) + instead + body.substr(index + length) : body;
    }));
    String text = make();
    Text::Manager::SetOnCustomKeyword({});
    Text::Manager::SetCustomTag(otherTags);

    bool iconsFit = label.text() == label.mTextWithIcons;  // the label shows the text that its icons belong to
    // Equal texts may have different icons, since the same placeholder stands for each.
    auto hasSameIcons = [&] {
        return std::ranges::equal(icons, label.iconList, [](auto& name, auto& image) { return image->node().name() == name; });
    };

    // After SetText(), the label has this text already. Then only `iconsFit` tells whether the text is new.
    if (!appends && iconsFit && text == label.text() && hasSameIcons()) return;
    if (!appends || !iconsFit) label.Clear();

    label.mTextWithIcons = appends ? label.text() + text : text;
    label.SetText(label.mTextWithIcons);

    for (auto& name : icons) {
        Node* node = Node::Create(name, &label.node());
        node->SetAnchorMin({0, 0});
        node->SetAnchorMax({0, 0});
        auto* image = node->AddComponent<RawImage>();
        image->SetCatchesRays(false);
        image->SetEnabled(false);
        label.iconList.emplace_back(image);
        label.CreateImage(*image, name);
    }
}

void TextManager::SetText(TextWithIcon& label, const String& key, const Array<String>& args) {
    auto make = [&] {
        label.SetKey(key, args);  // only the label itself makes a text of a key
        return label.text();
    };
    write(label, make);
}

void TextManager::SetTextRaw(TextWithIcon& label, const String& text) {
    auto make = [&] { return Text::Manager::Process(text); };
    write(label, make);
}

void TextManager::AddTextRaw(TextWithIcon& label, const String& text) {
    auto make = [&] { return Text::Manager::Process(text); };
    write(label, make, kAppends);
}

}  // namespace RORUR::Ui
