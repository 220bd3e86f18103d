#pragma once

#include "engine/Callback.h"
#include "engine/ui/Visual.h"

namespace engine {
class Texture;
}

namespace Palvo::Base::BG {

// The picture behind the screens. A new one fades in over the old one.
class Manager : public engine::Visual {
public:
    static const String& currentImageName();  // with its ".png"; "" when there is none
    static void Set(const String& name, const Ref<engine::Texture>& texture);
    // Shows a picture from its bundle. One that is there already, or that nobody has, changes nothing. Calls back in any case.
    static void Load(const String& name, const Callback<>& done = {});
    static void SetBgImage(const String& name);         // shows a picture without a fade
    static String pictureOf(std::string_view sceneId);  // the picture that belongs to a screen, or none
    static void Hide();
    static float blur();
    static void SetBlur(float size);  // 0 for a sharp picture
    // Most pages lay a veil over the picture. So that it doesn't light up between two of them, it gets a veil of its own when one
    // page leaves, and loses it when the next one has come. Both pages may be nullptr.
    static void Veil(const Node* leaving);
    static void Unveil(const Node* coming);
    static void EndFades();  // the new picture is there at once, without a veil; for changes that a black sheet hides

    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    static Manager& instance();
    void drawPicture(engine::DrawList& list, const Ref<engine::Texture>& picture, float alpha) const;

    String mName = "";
    Ref<engine::Texture> mOld, mNew;
    float mFade = 1;  // how much of the new picture is seen
    float mBlur = 0;
};

}  // namespace Palvo::Base::BG
