#pragma once

#include "engine/ui.h"
#include "widgets/Banner.h"
#include "widgets/CountDownTimer.h"
#include "widgets/Emblem.h"
#include "widgets/Marks.h"
#include "widgets/Postit.h"

namespace Palvo::HttpRequest {
struct SSvPvPCSInfo;
namespace PvPArena {
struct SSvPvPArenaInfo;
}
}  // namespace Palvo::HttpRequest

// The panels that the hub shares with the screens of the arena and the championship.
namespace Palvo::Scenes::MatchPvP {

using HttpRequest::SSvPvPCSInfo;
using HttpRequest::PvPArena::SSvPvPArenaInfo;

// What is on, for how long, and where to read about it.
struct EventBanner : Component, OwnLook {
    ELEMENT(Shared::Banner, mBannerImg, banner);
    ELEMENT(Button, mInfoBtnPi);
    ELEMENT(Label, mSectionInfoTxt);
    ELEMENT(Shared::CountDownTimer, mLimitTimer);
    void Dress() override;
    // `ended` is called when the time is up. If it is up already, an arena calls it at once, and a championship doesn't.
    void Show(const SSvPvPArenaInfo& arena, const Callback<>& ended);
    void Show(const SSvPvPCSInfo& championship, const Callback<>& ended);
    void MakeLow();  // for a page with much below the banner
};

// The user's division, and how he stands in it.
struct Standing : Component, OwnLook {
    ELEMENT(Shared::ArenaDivisionIcon, mDivisionIconPi);
    ELEMENT(Label, mDivisionTxt);
    ELEMENT(Label, mCaptionTxt);
    ELEMENT(Image, mRateIconImg);
    ELEMENT(Label, mRankTxt);
    ELEMENT(Label, mLiftTtlTxt);
    ELEMENT(LiftInfomation, mLiftInfoPi);
    ELEMENT(Label, mRemainTxt);
    void Dress() override;
    void Show(const SSvPvPArenaInfo& arena);
    void Show(const SSvPvPCSInfo& championship);
    void SetRateIcon(bool isEvent);  // beside the points: a trophy in an event, else a star

    // For the windows after a match. They don't say how many matches remain.
    void SetCaption(const String& caption);  // stands above the rank or the points
    void SetLiftTitle(const String& title);  // stands before the outlook on the next division or section
};

// What arena matches are paid with. It comes back with time, or for coins.
struct BattlePoint : Component, OwnLook {
    ELEMENT(Label, mTitleTxt, text("pvp_common_bp"));
    ELEMENT(Marks, mGaugeImgs);
    ELEMENT(Shared::CountDownTimer, mRecoveryTimer);
    ELEMENT(Button, mRecoverBtnPi, text("pvp_common_bp_recover"));
    void Dress() override;
    void Show(const SSvPvPArenaInfo& arena, const Callback<>& onClickRecover, const Callback<>& refresh);
};

// Points, wins, draws, defeats, goal difference and goals.
struct MatchScoreTable : Component, OwnLook {
    static constexpr int kFields = 6;
    ELEMENT(Label[kFields], mTitleFieldTxts);
    ELEMENT(Label[kFields], mFieldTxts);
    void Dress() override;
    void Show(const Array<int>& values);  // none before the first match
};

// ---- Sections of a championship

bool IsTournament(const SSvPvPCSInfo& championship);  // whether it is in the play-off or the final
bool HasSectionEnded(const SSvPvPCSInfo& championship);
bool HasDivision(const SSvPvPCSInfo& championship);

}  // namespace Palvo::Scenes::MatchPvP
