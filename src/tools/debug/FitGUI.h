#pragma once

#include "engine/Geometry.h"
#include "engine/Map.h"

// Widgets for a GuiSheet, in the lengths of a reference screen: they come out the same size in any window.
// A width or height of 0 is the widget's natural one. Widgets stand one below the other unless `Beside` is called.
namespace RORUR::Common::FitGUI {

// The reference screen, on which all lengths are measured.
struct Reference {
    float orgWidth = 640, orgHeight = 1136;
    float fontSize = 15, fontSizeSmall = 10, fontSizeLarge = 20;
    float marginWidth = 24, marginHeight = 0;
};
void Initialize(const Reference& reference);
const Reference& reference();
float width();  // of the reference screen, without its margin
float height();

// From lengths on the reference screen to pixels.
float GetWidth(float width);
float GetHeight(float height);
float GetLength(float length);  // by the smaller of these two scales, but never below 1

constexpr bool kWithTitle = true;
// All widgets stand between BeginWindow and EndWindow. `area` is in shares of the screen, from the top. A window with a title can
// be moved and folded; the answer is false while it is folded.
bool BeginWindow(const char* name, const Rect& area, bool hasTitle = false);
void EndWindow();

void Beside();
Color BoxColor(std::string_view name);  // "red", "gray", "pink" or "green"; any other is blue

void Label(const String& text, float w = 0);
void LabelLarge(const String& text, float w);
bool Button(const String& text, float w, float h);
bool RepeatButton(const String& text, float w, float h);  // true while it is held
bool ButtonSmall(const String& text, float w, float h);
bool ButtonLeft(const String& text, float w, float h);                        // with its text at the left edge
bool ButtonLabel(const String& label, const String& text, float w, float h);  // the label, then a button with this text
void ButtonLabel(const String& label, bool& flag, float w);                   // a button "ON" or "OFF", then the label
bool Toggle(bool value, const String& text);
String TextField(const String& name, const String& text, float w);
String TextFieldLabel(const String& label, const String& text, float w);
bool HasEditEnded();  // whether the text field that was drawn last has just been left
// A button for each step, and a text after them. Tests find a button as "Hair+10". Returns the step that was pressed, or 0.
int Stepper(const String& name, std::initializer_list<int> steps, const String& text);
void Swatch(Color color);
int SelectionGrid(int selected, const Array<String>& texts, int xCount, float h = 30);
int DropDown(const String& label, int selected, const Array<String>& texts);
float HorizontalSlider(const String& name, float value, float min, float max, float w = 0);
void Bar(float share, Color color, const String& text);
void Separator(float height, bool noBar = false);

using Items = Map<int, String>;
// Two buttons that switch all items on or off, and a toggle for each. `w` is the width of a toggle. `xCount` is how many widgets
// stand in a row; with 0, all do. Changes `selections`, and returns them.
Array<bool> SelecMulitList(const String& label, Array<bool>& selections, const Items& items, float w, int xCount);
// Shows one item between two buttons that lead to its neighbours. `pushed` tells whether the item itself was pressed.
int SelectLRPush(const String& label, int index, const Items& items, bool& pushed, float w);
int SelectLR(const String& label, int index, const Items& items, float w);

}  // namespace RORUR::Common::FitGUI
