/*
 * Translates lengths on a reference screen into pixels and draws ImGui widgets with them, so a
 * menu keeps its proportions in any window. The reference is shared state, read anew by each
 * conversion. ImGui is immediate: a widget is drawn and answers in the same call, and the caller
 * keeps the value for the next frame. Many steps act on the item drawn last, so naming, padding
 * and state queries must follow their widget before another is drawn.
 */
#include "tools/debug/FitGUI.h"

#include "engine/Format.h"
#include "engine/Window.h"
#include "tools/debug/GuiSheet.h"

#include <imgui/imgui.h>

namespace RORUR::Common::FitGUI {
namespace {

constexpr float kLineHeight = 1.45f;  // the height of a line in em, by which ImGui measures fonts
constexpr int kLongestText = 256;
constexpr float kToTheEdge = -1;  // as a width: up to the right edge of the window

// The first row is also what BoxColor falls back to, so blue has to stay first.
constexpr std::pair<std::string_view, uint32_t> kBoxColors[] = {
    {"blue", 0x7092BE}, {"red", 0xFF0000}, {"gray", 0x7F7F7F}, {"pink", 0xFFAEC9}, {"green", 0x27B14F}};

Reference gReference;

// ImGui keeps this scale for the current window until it is set again, so whoever changes it sets
// the ordinary size back. With size 15 in a window twice as large as the reference, it is 30 *
// 1.45 / 32, about 1.36.
void useFont(float size) {
    float pixels = std::trunc(GetLength(size));
    ImGui::SetWindowFontScale(pixels * kLineHeight / GuiSheet::kFontPixels);
}

ImVec4 colorOf(std::string_view name) {
    Color color = BoxColor(name);
    return {color.r, color.g, color.b, 1};
}

// "##button" isn't shown. It tells the button from another widget with the same text.
bool button(const String& text, float w, float h, float fontSize) {
    useFont(fontSize);
    // The text is part of the widget's ID, so two buttons with the same text in one window need a
    // PushID around them.
    bool isPressed = ImGui::Button((text + "##button").c_str(), {GetWidth(w), GetHeight(h)});
    GuiSheet::NameLastItem(text.c_str());
    useFont(gReference.fontSize);
    return isPressed;
}

// Pads the widget drawn last to this width.
void fillTo(float w) {
    // Measures the last item, so nothing may be drawn in between. With w = 50 at double scale, a
    // widget of 80 pixels gets 20 more. A width of 0 adds nothing.
    float missing = GetWidth(w) - ImGui::GetItemRectSize().x;
    if (missing <= 0) return;
    ImGui::SameLine(0, 0);
    ImGui::Dummy({missing, 0});
}

void caption(const String& label) {
    Label(label);
    Beside();
}

// ImGui shows nothing from "##" on, but tells its widgets apart by the whole text.
String hidden(const String& name) { return "##" + name; }

}  // namespace

// orgWidth and orgHeight are divisors in the conversions below, so they must not be 0.
void Initialize(const Reference& reference) { gReference = reference; }
const Reference& reference() { return gReference; }
float width() { return gReference.orgWidth - gReference.marginWidth; }
float height() { return gReference.orgHeight - gReference.marginHeight; }

float GetWidth(float width) { return width * engine::Window::size().x / gReference.orgWidth; }
float GetHeight(float height) { return height * engine::Window::size().y / gReference.orgHeight; }
// In a window half as wide as the reference, the smaller scale is 0.5 and is raised to 1: text
// keeps its size there while widths shrink.
float GetLength(float length) { return length * std::max(std::min(GetWidth(1), GetHeight(1)), 1.f); }

Color BoxColor(std::string_view name) {
    auto* row = std::ranges::find(kBoxColors, name, &std::pair<std::string_view, uint32_t>::first);
    bool isKnown = row != std::end(kBoxColors);
    return Color::hex(isKnown ? row->second : kBoxColors[0].second);
}

// A window with a title is placed only once, or it would jump back each frame after being moved.
// EndWindow has to follow even when the answer is false.
bool BeginWindow(const char* name, const Rect& area, bool hasTitle) {
    Vec2 screen = engine::Window::size();
    ImGui::SetNextWindowPos({area.x * screen.x, area.y * screen.y}, hasTitle ? ImGuiCond_Once : ImGuiCond_Always);
    ImGui::SetNextWindowSize({area.width * screen.x, area.height * screen.y});
    ImGui::GetStyle().FrameRounding = ImGui::GetStyle().GrabRounding = GetLength(4);
    ImGui::GetStyle().GrabMinSize = ImGui::GetStyle().ScrollbarSize = GetLength(20);
    ImGui::GetStyle().FramePadding = {GetLength(6), GetLength(4)};

    ImGuiWindowFlags flags = ImGuiWindowFlags_NoResize;
    if (!hasTitle) flags |= ImGuiWindowFlags_NoTitleBar | ImGuiWindowFlags_NoMove;
    bool* noCloseButton = nullptr;
    bool isOpen = ImGui::Begin(name, noCloseButton, flags);
    // Has to come after Begin, since the font scale belongs to the current window.
    useFont(gReference.fontSize);
    return isOpen;
}

void EndWindow() { ImGui::End(); }
void Beside() { ImGui::SameLine(); }

void Label(const String& text, float w) {
    ImGui::AlignTextToFramePadding();
    constexpr float kWindowEdge = 0;
    // ImGui counts the wrap position from the window's left edge, hence the cursor is added to the
    // width.
    ImGui::PushTextWrapPos(w > 0 ? ImGui::GetCursorPosX() + GetWidth(w) : kWindowEdge);
    ImGui::TextUnformatted(text.c_str());
    ImGui::PopTextWrapPos();
    fillTo(w);
}

void LabelLarge(const String& text, float w) {
    useFont(gReference.fontSizeLarge);
    Label(text, w);
    useFont(gReference.fontSize);
}

bool Button(const String& text, float w, float h) { return button(text, w, h, gReference.fontSizeLarge); }
bool ButtonSmall(const String& text, float w, float h) { return button(text, w, h, gReference.fontSizeSmall); }

bool RepeatButton(const String& text, float w, float h) {
    Button(text, w, h);
    // Still asks about the button, because naming it adds no ImGui item.
    return ImGui::IsItemActive();
}

bool ButtonLeft(const String& text, float w, float h) {
    ImGui::PushStyleVar(ImGuiStyleVar_ButtonTextAlign, {0, .5f});
    bool isPressed = Button(text, w, h);
    ImGui::PopStyleVar();
    return isPressed;
}

bool ButtonLabel(const String& label, const String& text, float w, float h) {
    caption(label);
    return Button(text, w, h);
}

void ButtonLabel(const String& label, bool& flag, float w) {
    // A press changes `flag` between push and pop. The pop must go by the old value, or the color
    // stack would be out of balance.
    bool wasOn = flag;
    if (wasOn) {
        ImGui::PushStyleColor(ImGuiCol_Button, colorOf("red"));
        ImGui::PushStyleColor(ImGuiCol_ButtonHovered, colorOf("red"));
    }
    // Several of these buttons read "ON" or "OFF" at once, and only the label tells their IDs
    // apart.
    ImGui::PushID(label.c_str());
    if (Button(wasOn ? "ON" : "OFF", 50, 40)) flag = !flag;
    ImGui::PopID();
    if (wasOn) ImGui::PopStyleColor(2);
    Beside();
    Label(label, w);
}

bool Toggle(bool value, const String& text) {
    ImGui::Checkbox(text.c_str(), &value);
    GuiSheet::NameLastItem(text.c_str());
    return value;
}

String TextField(const String& name, const String& text, float w) {
    char buffer[kLongestText] = {};
    // Copies at most 255 bytes, so the last zero stays as the terminator. A longer text is shown
    // cut, but returned whole as long as nobody edits it.
    text.view().copy(buffer, sizeof buffer - 1);
    ImGui::SetNextItemWidth(GetWidth(w));
    bool isEdited = ImGui::InputText(hidden(name).c_str(), buffer, sizeof buffer, ImGuiInputTextFlags_AutoSelectAll);
    GuiSheet::NameLastItem(name.c_str());
    return isEdited ? String(buffer) : text;
}

String TextFieldLabel(const String& label, const String& text, float w) {
    caption(label);
    return TextField(label, text, w);
}

// Call it right after the text field, before any other widget.
bool HasEditEnded() { return ImGui::IsItemDeactivatedAfterEdit(); }

int Stepper(const String& name, std::initializer_list<int> steps, const String& text) {
    int pressed = 0;
    for (int step : steps) {
        String words = Format::text("{0:+#;-#}", step);  // "+10" or "-10"
        float w = std::abs(step) < 10 ? 34 : 50;
        // The ID is made of step and name, as in "+10##Hair", so steppers with different names can
        // share steps.
        if (ImGui::Button((words + hidden(name)).c_str(), {GetWidth(w), 0})) pressed = step;
        GuiSheet::NameLastItem((name + words).c_str());
        Beside();
    }
    ImGui::TextUnformatted(text.c_str());
    return pressed;
}

void Swatch(Color color) { ImGui::ColorButton("swatch", {color.r, color.g, color.b, 1}, ImGuiColorEditFlags_NoTooltip); }

int SelectionGrid(int selected, const Array<String>& texts, int xCount, float h) {
    float gaps = ImGui::GetStyle().ItemSpacing.x * float(xCount - 1);
    float pixels = (ImGui::GetContentRegionAvail().x - gaps) / float(xCount);
    // button() multiplies by the scale again. With 1264 pixels, gaps of 8 and 3 columns, a button
    // gets 416 pixels, which is 208 at double scale.
    float w = pixels / GetWidth(1);  // in lengths of the reference screen, as button() takes it
    int chosen = selected;
    for (int i = 0; i < texts.size(); ++i) {
        if (i % xCount) Beside();
        if (i == selected) ImGui::PushStyleColor(ImGuiCol_Button, colorOf("blue"));
        // Goes to `chosen` and leaves `selected` alone, so that the push and pop around it agree.
        if (button(texts[i], w, h, gReference.fontSize)) chosen = i;
        if (i == selected) ImGui::PopStyleColor();
    }
    return chosen;
}

int DropDown(const String& label, int selected, const Array<String>& texts) {
    bool isOpen = ImGui::BeginCombo(label.c_str(), texts.get(selected).c_str());
    if (!isOpen) {  // when it is open, the last item isn't the box but its list
        GuiSheet::NameLastItem(label.c_str());
        return selected;
    }
    useFont(gReference.fontSize);  // the open list is a window of its own
    for (int i = 0; i < texts.size(); ++i) {
        if (ImGui::Selectable(texts[i].c_str(), i == selected)) selected = i;
        GuiSheet::NameLastItem(texts[i].c_str());
    }
    ImGui::EndCombo();
    return selected;
}

float HorizontalSlider(const String& name, float value, float min, float max, float w) {
    // A width of 0 isn't handed on, as ImGui would take it for its default width.
    ImGui::SetNextItemWidth(w > 0 ? GetWidth(w) : kToTheEdge);
    ImGui::SliderFloat(hidden(name).c_str(), &value, min, max, "");
    GuiSheet::NameLastItem(name.c_str());
    return value;
}

void Bar(float share, Color color, const String& text) {
    ImGui::PushStyleColor(ImGuiCol_PlotHistogram, {color.r, color.g, color.b, 1});
    ImGui::ProgressBar(share, {kToTheEdge, 0}, text.c_str());
    ImGui::PopStyleColor();
}

void Separator(float height, bool noBar) {
    ImGui::Dummy({0, GetHeight(height / 2)});
    if (!noBar) ImGui::Separator();
    ImGui::Dummy({0, GetHeight(height / 2)});
}

Array<bool> SelecMulitList(const String& label, Array<bool>& selections, const Items& items, float w, int xCount) {
    ImGui::PushID(label.c_str());
    Label(label);
    for (bool value : {true, false}) {
        Beside();
        // Runs before the toggles are drawn, so they show the new values in this same frame.
        if (ButtonSmall(value ? "AllON" : "AllOFF", 50, 30)) std::ranges::fill(selections, value);
    }
    for (int i = 0; auto& item : items) {
        // With xCount 4, items 0 and 1 stand beside the buttons, and item 2 starts the next row,
        // as (2 + 2) % 4 is 0.
        if (xCount <= 0 || (i + 2) % xCount != 0) Beside();  // the two buttons take places of the first row
        // `selections` goes by the position in `items`, not by the key, and needs an entry for
        // each item.
        selections[i] = Toggle(selections[i], item.value);
        fillTo(w);
        ++i;
    }
    ImGui::PopID();
    return selections;
}

int SelectLRPush(const String& label, int index, const Items& items, bool& pushed, float w) {
    // At least 1, since the steps below divide by it even when there are no items.
    int count = std::max(items.size(), 1);
    ImGui::PushID(label.c_str());
    caption(label);
    // Adding count keeps the left side from going negative: with 3 items, 0 leads to (0 + 3 - 1) %
    // 3 = 2.
    if (Button("＜", 50, 30)) index = (index + count - 1) % count;
    Beside();
    String shown = index < items.size() ? items.values()[index] : String(" ");  // blank when there are no items
    pushed = Button(shown, w, 40);
    Beside();
    // Comes after the item is drawn, so this step shows in the next frame, while a step back shows
    // at once.
    if (Button("＞", 50, 30)) index = (index + 1) % count;
    ImGui::PopID();
    return index;
}

int SelectLR(const String& label, int index, const Items& items, float w) {
    bool pushed;
    return SelectLRPush(label, index, items, pushed, w);
}

}  // namespace RORUR::Common::FitGUI
