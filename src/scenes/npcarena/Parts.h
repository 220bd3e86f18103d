#pragma once

#include "api/NpcArena.h"
#include "scenes/tower/StageParts.h"
#include "widgets/Gauge.h"
#include "widgets/NpcArenaDifficultView.h"
#include "widgets/Tag.h"

// What the screens of the arenas against computer-run teams share.
namespace Palvo::Scenes::NpcArena {

using FeverInfo = Ref<HttpRequest::NpcArena::SSvNpcArenaEventFeverInfo>;
using GaugePrizes = Array<Ref<HttpRequest::NpcArena::SSvNpcArenaGaugePrize>>;

String Background(bool isEvent, const FeverInfo& fever);  // the name of the picture

struct ArenaHead : Component, OwnLook {
    ELEMENT(NpcArenaDifficultView, mDifficultView);
    ELEMENT(Tag, mSpecialLblObj, text("npc_arena_special_match"));
    ELEMENT(Label, mMatchNameTxt);
    ELEMENT(Label, mTotalPoint);

    // `points`: what a match has brought; empty on the screens before it.
    void Show(const HttpRequest::NpcArena::SSvNpcArenaInfo& arena, const FeverInfo& fever, const String& points = "");
    void Dress() override;
};

// The points, the prizes on the way, and the special bonus at the end.
struct BonusGauge : Component, OwnLook {
    ELEMENT(Label, mGaugePt);
    ELEMENT(Label, mRemainPt);
    ELEMENT(Shared::CheckPointGauge, mCheckPointGauge);
    ELEMENT(Label, mSpecialBonusTxt, text("npc_arena_special_bonus"));
    ELEMENT(Stage::PrizeSlot, mSpecialBonus);

    // The text `pointKey` tells how many points the user has, and `remainKey` how many he lacks.
    void Show(const GaugePrizes& prizes, int maximum, const char* pointKey, const char* remainKey);
    void SetValue(int points);
    void Dress() override;

private:
    Array<int> mCheckPoints;
    int mMax = 0;
    const char *mPointKey = "", *mRemainKey = "";
};

class FeverGaugeView : public Component, public OwnLook {
public:
    void Show(const FeverInfo& fever);        // hides the gauge when there is no fever
    void ShowBefore(const FeverInfo& fever);  // shows the gauge as it was before the last match
    Routine Play(Callback<> onFeverStart);    // fills the gauge from before that match to its value now
    void Dress() override;

protected:
    ELEMENT(Label, mFeverModeLbl);
    ELEMENT(Image, mTrough);
    ELEMENT(Image, mBar);
    ELEMENT(Label, mRemainFeverCntTxt);

private:
    bool hasFeverBegun() const;     // the last match has filled the gauge, which then began again
    float rateOf(int value) const;  // how full the gauge is with this value, from 0 to 1
    void SetMode(int matchesLeft, bool isJackpot);
    Routine Fill(float to);

    FeverInfo mFeverInfo;
};

struct MissionLabelsView : Component, OwnLook {
    // The screens fill these three themselves.
    ELEMENT(Label, mWinPt);
    ELEMENT(Label, mBonusRate);
    ELEMENT(Button, mBonusInfoBtn);

    ELEMENT(Stage::MissionLine[3], mViewItems);

    void Show(const Array<Ref<HttpRequest::NpcArena::SSvNpcArenaTask>>& tasks);
    void Dress() override;
};

// A row for each prize on the way to the maximum.
void ShowCheckPointRewards(const engine::Element<Template<Stage::PrizeRow>>& row, const GaugePrizes& prizes, int maximum);

}  // namespace Palvo::Scenes::NpcArena
