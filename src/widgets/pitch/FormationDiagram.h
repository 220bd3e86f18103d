#pragma once

#include "engine/ui.h"

class Lawn;

namespace Palvo::HttpRequest {
struct SSvPosition;
}

namespace Palvo::Scenes::Formation {

// A place in a formation: a disc in the colour of defence, midfield or attack. If the manager uses the place in two ways, each
// half has the colour of one.
class FormationDiagramIcon : public Label {
public:
    void SetIcon(int posDetailId, int headcoachId);
    // `order` is the letter that the combo gives to this place, as a number from 0. It is -1 if the combo doesn't need the place,
    // which is then smaller and has no name. If the right player stands there, it has a golden rim.
    void SetIconWithCombo(int posDetailId, int headcoachId, int order, bool isMet = false);
    void OnCreate() override;
    void Draw(engine::DrawList& list) const override;

private:
    Color mLeft, mRight;
    float mScale = 1;
    bool mIsMet = false;
};

// A formation on a little pitch.
class FormationDiagram : public Component, public OwnLook {
public:
    using Places = Array<Ref<HttpRequest::SSvPosition>>;
    void UpdatePosition(int formationType, int headcoachId) { UpdateEditPosition(formationType, headcoachId, {}); }
    // `places`, if there are any, replace those of the formation. The goalkeeper's comes first.
    void UpdateEditPosition(int formationType, int headcoachId, const Places& places);
    FormationDiagramIcon& IconAt(int posIdx) const { return *mIconList[posIdx - 1]; }
    void Dress() override;

protected:
    ELEMENT(Lawn, mRect);
    ELEMENT(Label, mName);
    ELEMENT(FormationDiagramIcon[11], mIconList);

private:
    void move(Node& disc, Vec2 place);
    bool mHasPlaces = false;  // whether a formation has been shown, from which everybody can walk to the next
};

}  // namespace Palvo::Scenes::Formation
