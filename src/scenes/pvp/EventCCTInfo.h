#pragma once

#include "engine/ui.h"
#include "scenes/cupevent/TournamentPoint.h"
#include "ui/Buttons.h"

namespace Palvo {
class MatchTopModel;
}

namespace Palvo::Scenes::PvPMatchTop {

// Before a match of the cup event: the deck's bonus, the first leg, the event's stamina, and its own start buttons.
struct EventCCTInfo : Component {
    struct Builder {
        int mDeckIdx = 0;
        Callback<> mOnClickStartMatch, mOnClickStartAutoMatch, mOnClickRecover;
        bool mChangeTimer = false;  // only the deck has changed: the countdown goes on
    };
    void Show(const MatchTopModel& match, const Builder& builder);

    ELEMENT(Label, mBonusTxt, span(.48f));
    ELEMENT(Label, mScoreTxt, span(.48f));
    ELEMENT(EventCCT::TournamentPoint, mTpInfo, span(1));
    ELEMENT(LockableButton, mStartMatchAutoBtn, span(.42f));
    ELEMENT(Button, mStartMatchBtn, filled, span(.58f));
};

}  // namespace Palvo::Scenes::PvPMatchTop
