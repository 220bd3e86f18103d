#pragma once

#include "engine/ui.h"

class Lawn;

namespace Palvo::HttpRequest {
struct SSvPosition;
}

namespace Palvo::Scenes::Formation {

// A place in a formation: a disc in the colour of its line, or of two where the head coach converts it.
class FormationDiagramIcon : public Label {
public:
    void SetIcon(int posDetailId, int headcoachId);
    // A place that a combo needs has its letter, from 0; the others (-1) are smaller and have no name.
    void SetIconWithCombo(int posDetailId, int headcoachId, int order, bool isMet = false);
    void OnCreate() override;
    void Draw(engine::DrawList& list) const override;

private:
    Color mLeft, mRight;
    float mShare = 1;
    bool mIsMet = false;
};

// A formation on a little pitch.
class FormationDiagram : public Component, public OwnLook {
public:
    using Places = Array<Ref<HttpRequest::SSvPosition>>;
    void UpdatePosition(int formationType, int headcoachId) { UpdateEditPosition(formationType, headcoachId, {}); }
    void UpdateEditPosition(int formationType, int headcoachId, const Places& places);  // the place of the goalkeeper comes first
    FormationDiagramIcon& IconAt(int posIdx) const { return *mIconList[posIdx - 1]; }
    void Dress() override;

protected:
    ELEMENT(Lawn, mRect);
    ELEMENT(Label, mName);
    ELEMENT(FormationDiagramIcon[11], mIconList);

private:
    void move(Node& disc, Vec2 place);
    bool mHasPlaces = false;  // whether a formation has been shown
};

}  // namespace Palvo::Scenes::Formation
