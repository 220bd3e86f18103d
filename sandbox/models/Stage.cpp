/*
 * Sets up the scene: one pitch, `count` figures made from a single shared model, a light and a
 * camera. Everything about a figure follows from its index, so the same count gives the same scene
 * each time.
 */
#include "sandbox/models/Figure.h"
#include "sandbox/models/Stage.h"

namespace sandbox {

// Materials are matched by name; one that isn't in the list keeps its colour. Socks take the
// shirt's colour.
static void dress(Node& figure, Color shirt, Color pants) {
    const std::pair<const char*, Color> colors[] = {
        {"skin", Color::hex(0xE3B58F)}, {"hair", Color::hex(0x2B211C)}, {"shirt", shirt}, {"pants", pants}, {"socks", shirt}, {"shoes", Color::hex(0x1C1C22)}};
    for (auto& material : figure.GetComponent<MeshRenderer>()->materials)
        for (auto& [name, color] : colors) if (material->name == name) material->SetColor("_Color", color);
}

Stage::Stage(int count) {
    Ref<engine::Model> model = makeFigure();
    Node* pitch = makePitch()->Instantiate();
    auto& materials = pitch->GetComponent<MeshRenderer>()->materials;
    const uint32_t greens[] = {0x4E9A46, 0x458D3F, 0xF4F7F2};
    // By index: grass, dark grass, lines, as makePitch() orders them.
    for (int i = 0; i < 3; ++i) materials[i]->SetColor("_Color", Color::hex(greens[i]));
    for (int i = 0; i < count; ++i) {
        Node* figure = model->Instantiate();
        figures.push_back(figure);
        // Scatters them without chance: figure 4 stands at x = 28 % 23 - 11 = -6, z = 20 - 12 = 8.
        // No place repeats before 23 * 31 = 713 figures.
        figure->SetPosition({float(i * 7 % 23) - 11, 0, float(i * 5 % 31) - 12});
        figure->SetEulerAngles({0, float(i * 67), 0});
        i % 2 ? dress(*figure, Color::hex(0x2F6FE0), Color::hex(0xF4F7F2)) : dress(*figure, Color::hex(0xD8443C), Color::hex(0x20242C));
        figure->AddComponent<MotionPlayer>()->Play(model->motion(i % 5 ? "run" : "idle"), 0, float(i) * .1f);
    }
    Node* sun = Node::Create("Sun");
    sun->SetEulerAngles({50, -30, 0});
    sun->AddComponent<Light>()->intensity = .7f;
    Node* eye = Node::Create("Camera");
    eye->SetPosition({0, 6, -19});
    eye->SetEulerAngles({16, 0, 0});
    camera = eye->AddComponent<Camera>();
    camera->background = Color::hex(0x9CC9F0);
    camera->fieldOfView = 50;
}

}  // namespace sandbox
