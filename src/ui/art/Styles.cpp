/*
 * Looks up colours, gradients and sprites by id or name and puts them onto the components of a
 * widget. Components that are absent are passed over, except that image() adds an Image to its
 * node if it has none. CopyFrom takes over the tables and needs an argument of its own class, as
 * the static_cast checks nothing.
 */
#include "ui/art/Styles.h"

#include "engine/Node.h"
#include "engine/ui/Label.h"
#include "ui/art/Effects.h"

void XguiColorCtrl::CopyFrom(const Component& other) { m_ColorMap = static_cast<const XguiColorCtrl&>(other).m_ColorMap; }

void XguiGradientCtrl::SetGameObjectById(const String& id) {
    auto giveGradient = [gradient = GetGradientById(id)](TextEffects::Gradation& effect) {
        // An id without a gradient leaves the old one in place, whereas the outlines below still
        // get a colour, black for an unknown id.
        if (!gradient) return;
        effect.from = gradient->from;
        effect.to = gradient->to;
    };

    // A picture has its gradient and its outlines as components, a label among its effects.
    if (auto* effect = node().GetComponent<GradationText>()) giveGradient(effect->EffectGradient);
    for (auto* outline : node().GetComponents<XguiOutline>()) outline->effect.color = GetOutlineById(id);
    auto* label = node().GetComponent<Label>();
    // Changes only effects the label has already; none is switched on here.
    if (label && label->effects().gradation) giveGradient(*label->effects().gradation);
    if (label && label->effects().outline) label->effects().outline->color = GetOutlineById(id);
}

void XguiGradientCtrl::CopyFrom(const Component& other) {
    m_GradientMap = static_cast<const XguiGradientCtrl&>(other).m_GradientMap;
}

void XguiReplaceSpriteCtrl::Replace(int id) {
    if (auto* image = node().GetComponent<Image>()) image->SetSprite(GetSpriteById(id));
}

void XguiReplaceSpriteCtrl::Replace(Node& other, int id) {
    // The sprite comes from the table of this component, not from one on the other node.
    if (auto* control = other.GetComponent<XguiImageCtrl>()) control->image()->SetSprite(GetSpriteById(id));
}

void XguiReplaceSpriteCtrl::CopyFrom(const Component& other) {
    m_SpriteMap = static_cast<const XguiReplaceSpriteCtrl&>(other).m_SpriteMap;
}

Image* XguiImageCtrl::image() const { return m_Image ? m_Image.get() : node().GetOrAddComponent<Image>(); }

void XguiImageCtrl::SetImageByName(const String& name) {
    // The first sprite of that name wins. The atlas mustn't hold empty entries, as the search
    // dereferences them.
    auto* found = atlas.find([&](auto& sprite) { return sprite->name == name; });
    image()->SetSprite(found ? *found : nullptr);
}

void XguiImageCtrl::ReplaceColorByXguiColorCtrl(const String& key) {
    if (auto* colors = node().GetComponent<XguiColorCtrl>()) image()->SetColor(colors->GetGameObjectById(key));
}

// Without m_Image: a copy works on the image of its own node.
void XguiImageCtrl::CopyFrom(const Component& other) { atlas = static_cast<const XguiImageCtrl&>(other).atlas; }
