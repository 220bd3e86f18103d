#pragma once

#include "api/Championship.h"
#include "engine/ui.h"
#include "model/open/Championship.h"
#include "widgets/CountDownTimer.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/MultiIcon.h"
#include "widgets/Postit.h"

// How the championship's windows show a division, and a squad against its limits.
namespace Palvo::Scenes::MatchPvP::TROVEX {

using namespace HttpRequest;

struct DivisionInfo : Component, OwnLook {
    ELEMENT(Shared::ArenaDivisionIcon, mDivisionIcon);
    ELEMENT(Label, mDivisionTxt);
    ELEMENT(Label, mLimitTtlTxt);  // only in lists
    ELEMENT(Label, mLimitValTxt);
    void Dress() override;
    void Set(const Ref<SSvPvPCSDivisionInfo>& division);
};

// A division in a list.
struct DivisionCell : Component, OwnLook {
    ELEMENT(DivisionInfo, mDivisionInfo);
    ELEMENT(Label, mRewardTxt, text("trovex_entry_victory_reward"));
    ELEMENT(Shared::MultiIcon2[4], mRewardIcons);
    ELEMENT(Label, mLimitCntTxt);  // a remark, such as who may enter
    ELEMENT(Postit, mEntryMarkTxt);
    void Dress() override;

    struct Shown {
        Ref<SSvPvPCSDivisionInfo> division;
        String limitTitle;
        String remark;
        bool showsPrizes = false;  // whether the cell tells what can be won
        Array<Ref<SSvPrize>> prizes;
        bool isEntered = false;
        Callback<> onClick;
    };
    void Show(const Shown& shown);
    void OnPointerClick(PointerEvent& event) override;

private:
    Callback<> mOnClick;
};

void ShowPrizes(const engine::Element<Shared::MultiIcon2[4]>& icons, const Array<Ref<SSvPrize>>& prizes);

struct LimitInfoCell : Component {
    ELEMENT(Label, mLblTxt, span(.6f));
    ELEMENT(Label, mValTxt, span(.38f));
};

// Counts down to the end of the current section.
void ShowTimeLeft(Shared::CountDownTimer& timer, const SSvPvPCSInfo& championship);

// The main championship limits what a squad is worth, and shows its radar; the extended one lists its rules.
struct SquadLimits : Component {
    ELEMENT(Label, mEvalTxt, text("trovex_entry_cur_team_score"), note);
    ELEMENT(Organization::EvalRader, mEvalRaderPi, span(1), tall(180));
    ELEMENT(Template<LimitInfoCell>, mCellTemp);
    ELEMENT(Label, mNoticeTxt);
    void ShowRadar(const SquadValue& squad);
    // To be called once, since it adds a cell for each limit.
    void Show(bool isExtend, const SquadValue& squad, const Ref<SSvPvPCSLimitOverInfo>& limits);
};

// Whether a squad may enter a division. With any other value it is over a limit.
enum LimitOverType { Fits = 0, Closed = 2 };

SquadValue SquadOf(const SSvPvPCSInfo& championship);

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
