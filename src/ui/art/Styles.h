#pragma once

#include "engine/Map.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextEffects.h"

// Tables of looks on the node of a widget, so that a screen restyles it by naming an id.

class XguiColorCtrl : public Component {
public:
    Map<String, Color> m_ColorMap;
    Color GetGameObjectById(const String& id) const { return m_ColorMap.get(id, {0, 0, 0, 1}); }  // a colour; black by default
    void CopyFrom(const Component& other) override;
};

class XguiGradientCtrl : public Component {
public:
    struct Gradient {
        Color from = {0, 0, 0, 1}, to;
    };
    struct ExGradient {
        std::optional<Gradient> gradient;
        Color outline = {0, 0, 0, 1};
    };
    Map<String, ExGradient> m_GradientMap;
    std::optional<Gradient> GetGradientById(const String& id) const { return m_GradientMap.get(id, {}).gradient; }
    Color GetOutlineById(const String& id) const { return m_GradientMap.get(id, {}).outline; }
    void SetGameObjectById(const String& id);  // gives its node the gradient and the outline of that id
    void CopyFrom(const Component& other) override;
};

class XguiReplaceSpriteCtrl : public Component {
public:
    Map<int, Ref<Sprite>> m_SpriteMap;
    Ref<Sprite> GetSpriteById(int id) const { return m_SpriteMap.get(id); }
    void Replace(int id);               // changes the picture on this node
    void Replace(Node& other, int id);  // changes the picture on another node that has an XguiImageCtrl
    void CopyFrom(const Component& other) override;
};

// Gives an image another picture of an atlas, or a colour of the XguiColorCtrl beside it.
class XguiImageCtrl : public Component {
public:
    Handle<Image> m_Image;  // if it is not set, the image of its node
    Array<Ref<Sprite>> atlas;
    Image* image() const;
    void SetImageByName(const String& name);
    void ReplaceColorByXguiColorCtrl(const String& key);
    void CopyFrom(const Component& other) override;
};
