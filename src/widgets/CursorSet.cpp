#include "widgets/CursorSet.h"

#include "engine/ui.h"
#include "engine/ui/Layout.h"

namespace Palvo::Scenes::Shared {

constexpr float kSize = 16;
constexpr Color kOn = Color::hex(0x2F6FE0), kOff = Color::hex(0xD3DAE3);

void CursorSet::CreateCursor(int num) {
    auto* row = node().GetOrAddComponent<HorizontalLayoutGroup>();
    row->SetSpacing(kSize);
    row->SetChildAlignment(TextAlign::MiddleCenter);
    while (node().childCount() < num) {
        Node* dot = Node::Create("Cursor", &node());
        dot->GetOrAddComponent<LayoutElement>()->SetPreferred({kSize, kSize});
        auto* image = dot->AddComponent<Image>();
        image->SetShape({.radius = kSize / 2});
        image->SetColor(kOff);
    }
    SetCursor(0);
}

void CursorSet::SetCursor(int idx) {
    if (idx < 0 || idx >= node().childCount()) return;
    node().child(std::exchange(mIndex, idx))->GetComponent<Image>()->SetColor(kOff);
    node().child(idx)->GetComponent<Image>()->SetColor(kOn);
}

}  // namespace Palvo::Scenes::Shared

WIDGET(Palvo::Scenes::Shared::CursorSet)
