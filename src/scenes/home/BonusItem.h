#pragma once

#include "engine/Routine.h"
#include "engine/ui.h"

namespace Palvo::Scenes::Shared {
class MultiIcon2;
}
namespace Palvo::HttpRequest::Home {
struct SSvLoginStampAllItem;
}

namespace Palvo::Scenes::LoginBonus::New_ {

// A day of the login bonus. What has been received wears a stamp; days to look forward to have a colour.
class BonusItem : public engine::Visual {
public:
    enum State { Other, ToCome, Today, Received };
    using Day = HttpRequest::Home::SSvLoginStampAllItem;

    void Show(const Ref<Day>& day, bool isEvent, const Callback<>& onTap);
    void MarkLastDays();  // for the last days of a pass, which should be renewed
    Routine AnimGet();    // puts the stamp on it now

    void End(engine::DrawList& list) const override;

protected:
    ELEMENT(Label, mDateText);
    ELEMENT(Shared::MultiIcon2, mIcon);

private:
    int mState = Other;
    float mStamp = 0;  // the size of the stamp, from 0 to 1
};

}  // namespace Palvo::Scenes::LoginBonus::New_
