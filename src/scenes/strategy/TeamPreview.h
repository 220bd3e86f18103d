#pragma once

#include "widgets/EvalRader.h"
#include "widgets/pitch/FormationDiagram.h"

namespace Palvo {
class OrganizationModel;
}

namespace Palvo::Scenes::Strategy {

// The active deck's formation beside its radar.
class TeamPreview : public Component, public OwnLook {
public:
    void Show(const Ref<OrganizationModel>& model);
    // Shows how much better or worse the deck would be with this formation and these tactics.
    void Compare(const OrganizationModel& model, int formationType, int tacticsId);
    static constexpr int kUnchanged = 0;  // for Compare(): the formation or the tactics that the deck has
    void Dress() override;

    ELEMENT(Formation::FormationDiagram, mDiagram);
    ELEMENT(Organization::EvalRader, mEvalRader);
    ELEMENT(Label, mScoreTxt);
};

}  // namespace Palvo::Scenes::Strategy
