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
    void SetAreaEyeCatch();   // the banner of the areas alone: for when only the places of the players have changed
    void ResetEyeCatchIds();  // for another deck, of which everything is told again
    bool IsPlaying() const { return playing() > 0; }

    void OnFrame() override;
    void Dress() override;

protected:
    static constexpr int kLaneBanners = 6;  // two for each lane of the pitch
    // From top to bottom.
    enum Kind {
        Policy,
        Combo,
        Captain,
        FirstLane,
        Area = FirstLane + kLaneBanners,
        Keyman,
        DefKeyman,
        Bandiera,
        Combination,
        Count,
    };
    ELEMENT(Banner[Count], mBanners);

private:
    using Setup = std::function<void(Banner&)>;  // lets a banner play with what it has to tell
    using Ids = Array<int64_t>;                  // they stand for what a banner tells; none when it has nothing to tell
    // Lets a banner play if it has news, and sends it away if it has nothing to tell. Returns whether `told` differs from what it
    // told last.
    bool announce(int kind, const Ids& told, const Setup& setup);
    bool isNews(int kind, const Ids& told) const;
    void RegisterEyeCatch(int kind, const Setup& setup);  // puts a banner at the end of the queue
    void withdraw(int kind);  // takes a banner out of the queue, or sends it away; what it told last stays in mTold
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
    Ids mTold[Count];                             // what each banner told last
    std::vector<std::pair<int, Setup>> mWaiting;  // the kinds of the banners that are still to play
    int mLaneBannersLeft = 0;                     // once these have played, the lanes light up
    double mEyeCatch_MouseUpTimer = -1;           // when the banners are sent away; -1 while nobody has touched them
};

}  // namespace Palvo::Scenes::OrganizationTop
