#include "tools/debug/GuiSheet.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/ui/Canvas.h"

#include <imgui/imgui_internal.h>

namespace RORUR::Common {
namespace {

constexpr const char* kFontFile = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
constexpr std::pair<Key, ImGuiKey> kKeys[] = {{Key::Erase, ImGuiKey_Backspace}, {Key::Enter, ImGuiKey_Enter},
    {Key::Left, ImGuiKey_LeftArrow}, {Key::Right, ImGuiKey_RightArrow}, {Key::Delete, ImGuiKey_Delete},
    {Key::Home, ImGuiKey_Home}, {Key::End, ImGuiKey_End}, {Key::Back, ImGuiKey_Escape}};

// A picture with all characters of the font. It is made with the first sheet, and serves all.
struct Glyphs {
    ImFontAtlas atlas;
    Ref<engine::Texture> texture;

    Glyphs() {
        ImFontConfig config;
        config.OversampleH = 1;  // by default, the picture would be three times as wide
        atlas.AddFontFromFileTTF(kFontFile, GuiSheet::kFontPixels, &config, atlas.GetGlyphRangesJapanese());
        uint8_t* coverage;
        int width, height;
        atlas.GetTexDataAsAlpha8(&coverage, &width, &height);
        texture = engine::Texture::mask(width, height);
        texture->write(0, 0, width, height, coverage);
        atlas.ClearInputData();
    }
};

Glyphs& glyphs() {
    static auto& one = *new Glyphs;  // never destroyed: sheets may still be there when the program ends
    return one;
}

GuiSheet* gDrawing = nullptr;  // the sheet whose widgets are being made

ImGuiIO& inputOf(ImGuiContext* context) { return context->IO; }

}  // namespace

GuiSheet* GuiSheet::Create(Node* parent, int sortingOrder, const Callback<>& onGUI) {
    Node* node = Node::Create("GuiSheet", parent);
    node->Fill();
    node->AddComponent<Canvas>()->SetSortingOrder(sortingOrder);
    auto* sheet = node->AddComponent<GuiSheet>();
    sheet->mOnGUI = onGUI;
    return sheet;
}

void GuiSheet::OnCreate() {
    mContext = ImGui::CreateContext(&glyphs().atlas);
    ImGuiIO& io = inputOf(mContext);
    io.IniFilename = io.LogFilename = nullptr;  // ImGui writes no files
    for (auto [key, theirs] : kKeys) io.KeyMap[theirs] = int(key);
}

void GuiSheet::OnDestroy() { ImGui::DestroyContext(mContext); }

Vec2 GuiSheet::toPixels(Vec2 local) const {
    Rect area = node().rect();
    return Vec2{local.x - area.x, area.top() - local.y} * Canvas::pixelsPerUnit();
}

Vec2 GuiSheet::toLocal(Vec2 pixels) const {
    Rect area = node().rect();
    return Vec2{area.x, area.top()} + Vec2{pixels.x, -pixels.y} * (1 / Canvas::pixelsPerUnit());
}

void GuiSheet::OnLateFrame() {
    ImGui::SetCurrentContext(mContext);
    ImGuiIO& io = ImGui::GetIO();

    Vec2 size = Canvas::screen() * Canvas::pixelsPerUnit();
    io.DisplaySize = {size.x, size.y};
    io.DeltaTime = std::max(Clock::unscaledDeltaTime(), 1e-4f);  // ImGui doesn't take 0
    io.MouseDown[0] = mWasPressed || mIsHeld;
    mWasPressed = false;

    ImGui::NewFrame();
    gDrawing = this;
    mNamed = 0;
    bool isComplete = engine::guarded([this] { mOnGUI(); });
    if (!isComplete) ImGui::ErrorCheckEndFrameRecover(nullptr);  // closes the windows that a fault has left open
    gDrawing = nullptr;

    ImGui::Render();

    // Hides the nodes of widgets that are no longer there.
    for (int unused = mNamed; unused < node().childCount(); ++unused) node().child(unused)->SetActive(false);

    // Input only tells when a key is pressed, and not when it is let go. So each press lasts for one frame.
    for (auto [key, theirs] : kKeys) io.KeysDown[int(key)] = false;

    if (io.WantTextInput != mIsTyping) {
        mIsTyping = io.WantTextInput;
        Input::SetTypist(mIsTyping ? this : nullptr);
    }
}

void GuiSheet::NameLastItem(const char* name) {
    if (!gDrawing || !ImGui::IsItemVisible()) return;
    Node& sheet = gDrawing->node();
    Node* item = sheet.child(gDrawing->mNamed);
    ++gDrawing->mNamed;
    if (!item) item = Node::Create("", &sheet);
    if (item->name() != name) item->SetName(name);
    item->SetActive(true);

    // Tests press where the node is: at the left end of the widget, since the box of a toggle lies before its caption.
    ImVec2 corner = ImGui::GetItemRectMin();
    float half = ImGui::GetItemRectSize().y / 2;
    item->SetLocalPosition(gDrawing->toLocal({corner.x + half, corner.y + half}));
}

bool GuiSheet::Catches(Vec2 point) const {
    Vec2 at = toPixels(point);
    return std::ranges::any_of(mContext->Windows, [at](const ImGuiWindow* window) {
        return window->Active && !window->Hidden && !(window->Flags & ImGuiWindowFlags_NoMouseInputs) &&
               window->OuterRectClipped.Contains({at.x, at.y});
    });
}

void GuiSheet::Draw(engine::DrawList& list) const {
    ImGui::SetCurrentContext(mContext);
    const ImDrawData* data = ImGui::GetDrawData();
    for (int i = 0; data && i < data->CmdListsCount; ++i) {
        const ImDrawList& theirs = *data->CmdLists[i];
        for (const ImDrawCmd& command : theirs.CmdBuffer) {
            const ImVec4& clip = command.ClipRect;  // its left, top, right and bottom edge
            Vec2 low = toLocal({clip.x, clip.w});
            Vec2 high = toLocal({clip.z, clip.y});
            list.pushClip({low.x, low.y, high.x - low.x, high.y - low.y});

            for (unsigned first = command.IdxOffset; first < command.IdxOffset + command.ElemCount; first += 3) {
                Vec2 corners[4], uv[4];
                Color colors[4];
                for (unsigned corner = 0; corner < 4; ++corner) {  // a triangle is a quad whose last corner is there twice
                    const ImDrawVert& vertex = theirs.VtxBuffer[theirs.IdxBuffer[int(first + std::min(corner, 2u))]];
                    ImVec4 color = ImGui::ColorConvertU32ToFloat4(vertex.col);
                    corners[corner] = toLocal({vertex.pos.x, vertex.pos.y});
                    uv[corner] = {vertex.uv.x, 1 - vertex.uv.y};  // ImGui counts from the upper edge
                    colors[corner] = {color.x, color.y, color.z, color.w};
                }
                list.quad(glyphs().texture, corners, uv, colors);
            }
            list.popClip();
        }
    }
}

void GuiSheet::MoveMouse(const PointerEvent& event) {
    Vec2 at = toPixels((node().world().inverse() * Vec3(event.position)).xy());
    inputOf(mContext).MousePos = {at.x, at.y};
}

void GuiSheet::OnPointerDown(PointerEvent& event) {
    event.useDragThreshold = false;         // ImGui's sliders follow the smallest movement
    if (mIsTyping) Input::SetTypist(this);  // a press elsewhere may have ended the typing, but the text field is still open
    MoveMouse(event);
    mIsHeld = mWasPressed = true;
}

void GuiSheet::OnPointerUp(PointerEvent& event) {
    MoveMouse(event);
    mIsHeld = false;
}

void GuiSheet::OnDrag(PointerEvent& event) { MoveMouse(event); }

void GuiSheet::OnScroll(PointerEvent& event) {
    MoveMouse(event);
    inputOf(mContext).MouseWheel += event.scroll.y;
}

void GuiSheet::OnType(const String& text) { inputOf(mContext).AddInputCharactersUTF8(text.c_str()); }
void GuiSheet::OnKey(Key key) { inputOf(mContext).KeysDown[int(key)] = true; }

Rect GuiSheet::caret() const {
    ImVec2 finger = inputOf(mContext).MousePos;
    Vec2 place = (node().world() * Vec3(toLocal({finger.x, finger.y}))).xy();
    return {place.x, place.y, 1, 1};
}

}  // namespace RORUR::Common
