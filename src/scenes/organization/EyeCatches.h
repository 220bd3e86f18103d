#pragma once

#include "scenes/organization/LineUp.h"
#include "widgets/pitch/FormationEyeCatch.h"

#include <functional>
#include <vector>

namespace Palvo::Scenes::OrganizationTop {

// The banners over the pitch that tell which abilities a line-up sets off. Each plays when what it tells has changed; seven are
// seen at once, the others follow, and a touch sends them away.
class EyeCatches : public Component, public OwnLook {
public:
    using Banner = Organization::FormationEyeCatch;

    void Attach(const Ref<LineUp>& lineUp, Organization::Field& field);
    void SetEyeCatches(const Organization::DeckInfo::Contents& contents);
    void SetAreaEyeCatch();   // shows only the banners of areas, once the players stand at other places
    void ResetEyeCatchIds();  // for another deck, of which everything is told again
    bool IsPlaying() const { return playing() > 0; }

    void OnFrame() override;
    void Dress() override;

protected:
    static constexpr int kLanes = 6;
    enum Kind { Policy, Combo, Captain, FirstLane, Area = FirstLane + kLanes, Keyman, DefKeyman, Bandiera, Combination, Count };
    ELEMENT(Banner[Count], mBanners);

private:
    using Setup = std::function<void(Banner&)>;
    using Ids = Array<int64_t>;
    // Registers the banner if `told` differs from what it told last. With nothing to tell, it leaves.
    bool announce(int kind, const Ids& told, const Setup& setup);
    bool isNews(int kind, const Ids& told) const;
    void RegisterEyeCatch(int kind, const Setup& setup);
    void withdraw(int kind);
    void setCombo(const Organization::DeckInfo::Contents& contents);
    void setCaptain(const LineUp::Cards& cards);
    void setKeyman(int kind, int keymanType, const LineUp::Cards& cards);
    void SetLaneEyeCatchAndBuffEffect(const LineUp::Cards& cards);
    int playing() const;
    void PlayEyeCatches();
    void SortEyeCatches();
    void dismissOnTouch();

    Ref<LineUp> mLineUp;
    Handle<Organization::Field> mField;
    Ids mTold[Count];
    std::vector<std::pair<int, Setup>> mWaiting;
    int mLanesLeft = 0;                  // how many banners come before the lanes light up
    double mEyeCatch_MouseUpTimer = -1;  // when the banners are sent away; -1 while nobody has touched them
};

}  // namespace Palvo::Scenes::OrganizationTop
