#pragma once

#include "engine/Routine.h"
#include "engine/ui.h"
#include "model/ext/LoginStamps.h"

class Tag;

namespace Palvo::Scenes::Shared {
class MultiIcon2;
}
namespace Palvo::HttpRequest::Home {
struct SSvLoginStampAllItem;
}

namespace Palvo::Scenes::LoginBonus::New_ {

// A day of the login bonus, with its prize. What has been received wears a stamp.
class BonusItem : public engine::Visual, public OwnLook {
public:
    enum State { Other, ToCome, Today, Received };  // in the numbers of the server
    using Day = HttpRequest::Home::SSvLoginStampAllItem;
    struct Style {
        Color frame, dayPlate, date;
        bool hasStar = false;
        bool marksToday = true;    // the item of today has a frame
        bool framesStamp = false;  // an item has a frame while its stamp comes down
    };
    static Style StyleOf(const Day& day, HttpRequest::LoginStampKind kind);  // days with a better prize stand out

    void Show(const Day& day, const Style& style);  // until SetTap(), a tap on the prize tells what it is
    void SetTap(const Callback<>& onTap);           // for the day and its prize; with none, neither can be touched
    Routine AnimGet();                              // lets the stamp come down
    void Stamp();                                   // shows the stamp at once

    void End(engine::DrawList& list) const override;
    void Dress() override;

protected:
    ELEMENT(Tag, mDateText);
    ELEMENT(Shared::MultiIcon2, mIcon);

private:
    int mState = Other;
    Style mStyle;
    float mStamp = 0;  // how far the stamp has come down, from 0 to 1
    bool mIsStampOnItsWay = false;
};

}  // namespace Palvo::Scenes::LoginBonus::New_
